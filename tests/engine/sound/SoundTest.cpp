/*
 * Tests sound from the recording up to the component that plays it. Wave builds small silent files
 * for clips, and the mixer's volumes are checked as plain numbers. The tests of OpenALDevice use a
 * real OpenAL output that discards what it mixes and keeps its own clock, so they wait for
 * conditions with Comes. The tests of AudioSource use NullSoundDevice instead, where time passes
 * only with the frames they run, and they read from its list of sounds what would be heard.
 */
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <chrono>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <thread>

#include "engine/drawing/Drawing.h"
#include "engine/drawing/null/NullGraphicsDevice.h"
#include "engine/resources/TemplateValues.h"
#include "engine/scene/Host.h"
#include "engine/sound/Sound.h"
#include "engine/sound/null/NullSoundDevice.h"
#include "engine/sound/openal/OpenALDevice.h"
#include "tests/engine/resources/ShippedResources.h"

using namespace GantryEngine;

namespace {

/// A WAV file of silence, at 1000 samples a second.
std::string Wave(int samples, int channels = 1) {
  std::string file;
  const auto number = [&](int value, int bytes) {
    // Lowest byte first, as WAV files want it, whatever the machine's own order.
    for (int i = 0; i < bytes; ++i) file += char(value >> (8 * i));
  };
  const int size = samples * channels * 2;
  // The size in the header leaves out the 8 bytes up to and including itself, hence 36 and not 44.
  file = "RIFF", number(36 + size, 4);
  file += "WAVEfmt ", number(16, 4), number(1, 2), number(channels, 2), number(1000, 4);
  number(2000 * channels, 4), number(2 * channels, 2), number(16, 2);
  file += "data", number(size, 4);
  return file + std::string(std::size_t(size), '\0');
}

TEST(AudioClip, ReadsEverySoundOfTheGame) {
  int count = 0;
  for (const auto& entry : std::filesystem::directory_iterator(SOURCE_FOLDER "/resources/Sounds")) {
    if (entry.path().extension() != ".ogg") continue;
    std::ifstream file(entry.path(), std::ios::binary);
    const AudioClip clip(entry.path().stem(), std::string(std::istreambuf_iterator(file), {}));
    // The samples of all channels lie in one list, so the length is their number divided by
    // channels and rate.
    const float seconds = float(clip.GetSamples().size()) / float(clip.GetChannels() * clip.GetSampleRate());
    EXPECT_GT(seconds, 0.1F) << clip.ToString();
    EXPECT_FLOAT_EQ(clip.GetLength(), seconds) << clip.ToString();
    ++count;
  }
  // Without this the test would pass on a folder in which nothing was found.
  EXPECT_GT(count, 0);
}

TEST(AudioClip, RefusesWhatIsNoSoundAndSurvivesDamage) {
  EXPECT_THROW(AudioClip("text", std::string(100, 'x')), Solvane::FormatException);
  EXPECT_THROW(AudioClip("surround", Wave(10, 6)), Solvane::FormatException);
  auto cut = Wave(1000);
  // 44 bytes of header and 500 of data remain. The clip takes the 250 samples that are there, not
  // the 1000 that the header promises.
  cut.resize(544);
  EXPECT_EQ(AudioClip("cut", cut).GetSamples().size(), 250U);
}

TEST(AudioClip, ReadsFractionsAndCutsOffWhatIsTooLoud) {
  const float fractions[] = {0.5F, -0.25F, 2, -2};
  // Four floats take 16 bytes, the room of 8 samples of 16 bits.
  std::string file = Wave(sizeof fractions / 2);
  file[20] = 3, file[32] = sizeof(float), file[34] = 32;  // the kind of number, its bytes and bits
  std::memcpy(file.data() + 44, fractions, sizeof fractions);
  const AudioClip clip("fractions", file);
  const std::vector<std::int16_t> samples(clip.GetSamples().begin(), clip.GetSamples().end());
  // Scaled by 32767 and rounded: 0.5 gives 16383.5 and so 16384, -0.25 gives -8192. The values 2
  // and -2 are cut to 1 and -1 first instead of wrapping round.
  EXPECT_EQ(samples, (std::vector<std::int16_t>{16384, -8192, 32767, -32767}));
}

const char* const MIXER =
    R"({"Master": {"exposedAs": "MasterVolume"}, "Music": {"parent": "Master", "exposedAs": "MusicVolume"}})";

TEST(AudioMixer, MultipliesVolumesDownTheGroups) {
  AudioMixer mixer("Game", MIXER);
  EXPECT_EQ(mixer.GetGain("Music"), 1);
  mixer.SetVolume("MasterVolume", -20);
  mixer.SetVolume("MusicVolume", -6);
  // No group exposes this name, so it changes nothing in the product below.
  mixer.SetVolume("Other", -6);
  // Volumes are in decibels: -20 is a factor of 0.1 and -6 one of about 0.501, and a group's gain
  // includes its parent's.
  EXPECT_NEAR(mixer.GetGain("Music"), 0.1F * 0.501F, 1e-4F);
  EXPECT_EQ(mixer.GetVolume("MusicVolume"), -6);
  mixer.SetVolume("MasterVolume", -80);
  // By the formula -80 would still leave 0.0001; it counts as full silence.
  EXPECT_EQ(mixer.GetGain("Music"), 0);
  // Following the parents round a circle would not end, so the mixer refuses it when it is made.
  EXPECT_THROW(AudioMixer("Circle", R"({"A": {"parent": "B"}, "B": {"parent": "A"}})"),
               Solvane::FormatException);
}

TEST(Sound, GoesOnInSilenceWithoutAnOutput) {
  Host host;
  std::vector<std::string> logged;
  const auto subscription =
      GetLog().onMessage.Subscribe([&](LogLevel, const std::string& text) { logged.push_back(text); });
  // With null a silent device takes the place of the real one: one message is logged, and Play
  // below still gives out a number other than 0.
  AddSound(host, nullptr);
  EXPECT_EQ(logged, std::vector<std::string>{"No sound: there is no output that works"});
  const AudioClip clip("short", Wave(100));
  EXPECT_NE(GetSound().GetDevice().Play(clip, false, {}), 0U);
}

/// OpenAL on its own silent output: a whole loudspeaker, but for the last step.
class OpenALDeviceTest : public testing::Test {
protected:
  // A fatal failure here keeps the test's body from running with a null device.
  void SetUp() override { ASSERT_NE(device, nullptr); }

  static std::unique_ptr<SoundDevice> Open() {
    // Must be set before the device is opened, because OpenAL Soft reads its choice of drivers
    // when it starts up. Its "null" driver plays to nowhere.
    setenv("ALSOFT_DRIVERS", "null", 1);
    return OpenSoundDevice();
  }

  /// Whether a condition comes true while frames run, since the output has its own clock.
  bool Comes(const std::function<bool()>& condition) const {
    // Ten real seconds are the limit, so a condition that stays false fails the test instead of
    // hanging it.
    const auto latest = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    for (; !condition(); device->Advance(0.005F)) {
      if (std::chrono::steady_clock::now() > latest) return false;
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    return true;
  }

  /// A property of the first sound that the output was given.
  static ALint Get(ALenum property) {
    ALint value = 0;
    // Relies on the output numbering its sources from 1, so a test that asks here has to play the
    // sound in question first.
    alGetSourcei(1, property, &value);
    return value;
  }

  std::unique_ptr<SoundDevice> device = Open();
};

TEST_F(OpenALDeviceTest, PlaysInItsOwnTime) {
  auto clip = std::make_unique<AudioClip>("short", Wave(50));
  const unsigned once = device->Play(*clip, false, {.placed = true, .position = {1, 2, 3}});
  const unsigned again = device->Play(*clip, true, {});
  const unsigned paused = device->Play(*clip, false, {.paused = true});
  EXPECT_TRUE(device->Ready(*clip));
  EXPECT_TRUE(Comes([&] { return !device->Playing(once); }));
  EXPECT_TRUE(device->Playing(again));
  // A paused sound counts as playing, however long it waits; it ends only after the change below
  // lets it go on.
  EXPECT_TRUE(device->Playing(paused));
  device->Change(paused, {});
  EXPECT_TRUE(Comes([&] { return !device->Playing(paused); }));

  // Its recording outlives the clip while somebody plays it.
  clip.reset();
  device->Advance(0);
  EXPECT_TRUE(device->Playing(again));
  for (const unsigned sound : {once, again, paused}) device->Stop(sound);
  device->Advance(0);

  const AudioClip many("many", Wave(1000));
  // An output has a limited number of voices, and Play returns 0 when none is left. The bound of
  // 1000 ends the loop if that does not happen.
  unsigned count = 0;
  while (count < 1000 && device->Play(many, true, {}) != 0) ++count;
  EXPECT_TRUE(count > 30 && count < 1000) << count;
}

TEST_F(OpenALDeviceTest, FadesBeforeAPauseAndGoesOnAfterIt) {
  const AudioClip clip("minute", Wave(60000));
  const unsigned sound = device->Play(clip, false, {});
  device->Change(sound, {.paused = true});
  // Right after the change the source still runs, but at gain 0. It is paused some frames later,
  // because a wave that breaks off abruptly would click.
  EXPECT_EQ(Get(AL_SOURCE_STATE), AL_PLAYING);
  EXPECT_EQ(Get(AL_GAIN), 0);
  EXPECT_TRUE(Comes([&] { return Get(AL_SOURCE_STATE) == AL_PAUSED; }));
  device->Change(sound, {});
  EXPECT_EQ(Get(AL_SOURCE_STATE), AL_PLAYING);
  EXPECT_EQ(Get(AL_GAIN), 1);
}

TEST_F(OpenALDeviceTest, TakesRepeatingSoundsToAnotherOutput) {
  const AudioClip clip("minute", Wave(60000));
  const unsigned music = device->Play(clip, true, {});
  const unsigned effect = device->Play(clip, false, {});
  // Jumps to the middle of the minute, 30 seconds in, so that a restart from the beginning could
  // be told from a resumption.
  alSourcei(1, AL_SAMPLE_OFFSET, 30000);
  EXPECT_TRUE(Comes([] { return Get(AL_SAMPLE_OFFSET) > 30000; }));

  // The output stands still without a word, as some sound servers leave it.
  ALCdevice* output = alcGetContextsDevice(alcGetCurrentContext());
  // An extension of OpenAL Soft, so its address has to be asked for by name.
  reinterpret_cast<LPALCDEVICEPAUSESOFT>(alcGetProcAddress(output, "alcDevicePauseSOFT"))(output);
  // The device notices that its output makes no progress and gives it up; no context is current
  // until it finds another.
  EXPECT_TRUE(Comes([] { return alcGetCurrentContext() == nullptr; }));
  EXPECT_TRUE(device->Playing(music));
  // Without an output the repeating sound is kept for later, while the one that plays once is
  // given up.
  EXPECT_FALSE(device->Playing(effect));
  // The same holds for new sounds: one that plays once is refused with 0, a repeating one is
  // accepted and waits.
  EXPECT_EQ(device->Play(clip, false, {}), 0U);
  const unsigned later = device->Play(clip, true, {.paused = true});

  EXPECT_TRUE(Comes([] { return alcGetCurrentContext() != nullptr; }));
  EXPECT_EQ(Get(AL_SOURCE_STATE), AL_PLAYING);
  // The music is the new output's first source and goes on from where it was, not from 0.
  EXPECT_GE(Get(AL_SAMPLE_OFFSET), 30000);
  for (const unsigned sound : {music, effect, later}) device->Stop(sound);
}

TEST(AudioSource, StandsInTemplates) {
  Host host;
  AddDrawing(host, std::make_unique<NullGraphicsDevice>());
  AddShippedResources(host);
  const auto node = SceneNode::CreateApart("music");
  const auto source = node->AddComponent<AudioSource>();
  const Json fields = Json::parse(
      R"({"clip": "Sounds/MusicMenu", "group": {"mixer": "Sounds/Game", "name": "Music"}, "loop": true})");
  // Sends the fields through the reader that templates use, including the resources they name and
  // the nested group.
  for (const auto& [name, value] : fields.items())
    ReadTemplateField(name, value, TypeOf<AudioSource>(), source.Get(), *node);
  EXPECT_TRUE(source->clip);
  source->group.mixer->SetVolume("MasterVolume", -80);
  // Silence in the group "Music" shows that the mixer was found and that the group hangs below the
  // master volume.
  EXPECT_EQ(source->group.GetGain(), 0);
}

class SoundTest : public testing::Test {
protected:
  SoundTest() {
    AddSound(host, std::make_unique<NullSoundDevice>());
    source->clip = &clip;
  }

  const std::map<unsigned, NullSoundDevice::Sound>& Heard() const {
    // The cast holds because the constructor handed over a NullSoundDevice.
    return static_cast<NullSoundDevice&>(GetSound().GetDevice()).sounds;
  }

  // Members are built in this order: the host must exist before `source` creates a node in its
  // scenes.
  Host host;
  AudioClip clip{"second", Wave(1000)};
  AudioMixer mixer{"Game", MIXER};
  Ref<AudioSource> source = SceneNode::Create("channel")->AddComponent<AudioSource>();
};

TEST_F(SoundTest, EndsInFramesSteppedByHand) {
  GetTime().SetTimeScale(0);  // sounds don't care
  source->pitch = 2;
  source->Play();
  source->volume = 0;  // as a fade does at once: nothing of it must be heard before
  EXPECT_TRUE(source->Playing());
  // This frame hands the sound to the device, and its 5 seconds are not counted against it;
  // otherwise the one-second clip would be over.
  host.RunFrame(5);
  ASSERT_EQ(Heard().size(), 1U);
  EXPECT_EQ(Heard().begin()->second.playback.volume, 0);
  host.RunFrame(0.25F);
  EXPECT_TRUE(source->Playing());
  // At double pitch the second lasts 0.5, which two frames of 0.25 use up exactly.
  host.RunFrame(0.25F);
  EXPECT_FALSE(source->Playing());
  EXPECT_TRUE(Heard().empty());
}

TEST_F(SoundTest, LoopsUntilStoppedDisabledOrUnloaded) {
  source->loop = true;
  source->Play();
  host.RunFrame(1);
  // A hundred times the clip's length, so only the loop can keep it playing.
  host.RunFrame(100);
  EXPECT_TRUE(source->Playing());
  source->Stop();
  EXPECT_TRUE(Heard().empty());

  source->Play();
  host.RunFrame(1);
  source->GetNode().SetActive(false);
  EXPECT_FALSE(source->Playing());
  EXPECT_TRUE(Heard().empty());
  // Refused, since the node is switched off.
  source->Play();
  EXPECT_FALSE(source->Playing());

  source->GetNode().SetActive(true);
  auto other = std::make_unique<AudioClip>("other", Wave(1000));
  source->clip = other.get();
  source->Play();
  host.RunFrame(0.1F);
  other.reset();
  // The source knows at once that its clip is gone, while the device drops the sound in the next
  // frame.
  EXPECT_FALSE(source->Playing());
  host.RunFrame(0.1F);
  EXPECT_TRUE(Heard().empty());
}

TEST_F(SoundTest, FollowsTheNodeTheMixerAndTheApplication) {
  source->placed = true;
  source->group = {&mixer, "Music"};
  source->volume = 0.5F;
  source->Play();
  host.RunFrame(0.1F);
  mixer.SetVolume("MusicVolume", -20);
  source->GetTransform().SetPosition({1, 2, 3});
  host.RunFrame(0.1F);
  // The source's 0.5 times the group's 0.1 for -20 decibels. Changes made during play reach the
  // device with the next frame.
  EXPECT_NEAR(Heard().begin()->second.playback.volume, 0.05F, 1e-6F);
  EXPECT_EQ(Heard().begin()->second.playback.position, (Vector3{1, 2, 3}));

  host.SetPaused(true);
  // Takes effect without a frame, because the application may get no more of them in the
  // background.
  EXPECT_TRUE(Heard().begin()->second.playback.paused);
  // Time in the background does not count for a paused sound, which still plays after the return
  // and ends in the second that follows.
  host.RunFrame(100);
  host.SetPaused(false);
  EXPECT_TRUE(source->Playing());
  host.RunFrame(1);
  EXPECT_FALSE(source->Playing());

  // One that does not hear of the return.
  host.SetPaused(true);
  source->GetNode().SetActive(false);
  host.SetPaused(false);
  source->GetNode().SetActive(true);
  source->Play();
  host.RunFrame(1);
  // The pause from before must not stick to the source and silence what it plays from now on.
  EXPECT_FALSE(Heard().begin()->second.playback.paused);
}

TEST_F(SoundTest, StartsNothingAudibleInTheBackground) {
  host.SetPaused(true);
  source->Play();
  host.RunFrame(0.1F);
  // A sound that plays once would come too late after the return, so it is dropped rather than
  // kept waiting.
  EXPECT_FALSE(source->Playing());
  EXPECT_TRUE(Heard().empty());

  source->loop = true;
  source->Play();
  host.RunFrame(0.1F);
  ASSERT_EQ(Heard().size(), 1U);
  // A repeating one does start, but paused, and is let go as soon as the application returns.
  EXPECT_TRUE(Heard().begin()->second.playback.paused);
  host.SetPaused(false);
  EXPECT_FALSE(Heard().begin()->second.playback.paused);
}

}  // namespace

/*
 * Plays clips through the shipped sound manager and checks what reaches a device that makes no
 * noise. A test starts sounds by way of the manager or of a component, runs a frame with Play, and
 * then reads the number of sounds and their playback settings from the device. Frame lengths
 * matter, since sounds end and channels become free as time passes.
 */
#include "engine/resources/Instantiate.h"
#include "engine/sound/Sound.h"
#include "engine/sound/null/NullSoundDevice.h"
#include "engine/ui/input/EventTrigger.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/sound/SoundPlayers.h"
#include "tests/foundation/FoundationTest.h"

using namespace Solvane;

namespace {

class SoundTest : public FoundationTest {
protected:
  SoundTest() {
    AddShippedResources();
    Instantiate(GetResources().Load<SceneNode>("Managers/Sound"));
  }

  /// So many sounds are heard.
  int Play(float seconds = 0.01F) {
    // Sounds are counted after a frame, so that starts, stops and ended clips have reached the
    // device.
    host.RunFrame(seconds);
    return static_cast<int>(device.sounds.size());
  }

  NullSoundDevice& device = static_cast<NullSoundDevice&>(GetSound().GetDevice());
  Ref<AudioClip> shot, music;
  SoundManager* sound = nullptr;

  void SetUp() override {
    shot = GetResources().Load<AudioClip>("Sounds/Deny");
    music = GetResources().Load<AudioClip>("Sounds/MusicMenu");
    sound = SoundManager::Instance().Get();
  }
};

TEST_F(SoundTest, EachKindHasItsChannels) {
  // Effects have 24 channels, so the next request gets none. The interface click and the two music
  // sounds use other channels, which makes 24 + 1 + 2 = 27 sounds.
  for (int i = 0; i < 24; ++i) EXPECT_TRUE(sound->PlayFxSound(shot, {1, 2, 3}));
  EXPECT_FALSE(sound->PlayFxSound(shot, Vector3::zero));
  EXPECT_FALSE(sound->PlaySoundClip({}));
  const auto click = sound->PlaySoundClip({shot, SoundChannelType::UI});
  const auto track = sound->PlaySoundClip({music, SoundChannelType::Music});
  const auto jingle = sound->PlayMusicSound(shot, false);
  EXPECT_EQ(Play(), 27);
  // Sounds are numbered from 1 in the order they started: 1 is the first effect, placed in the
  // world, and 25 is the click, which has no place.
  EXPECT_EQ(device.sounds[1].playback.position, (Vector3{1, 2, 3}));
  EXPECT_EQ(device.sounds[1].playback.minDistance, 36);
  EXPECT_TRUE(device.sounds[1].playback.placed && !device.sounds[25].playback.placed);

  // Lasts long enough for everything that plays the short clip to end, the jingle included because
  // it was started without looping.
  Play(shot->GetLength());
  EXPECT_TRUE(click->Available() && jingle->Available());
  EXPECT_EQ(Play(music->GetLength()), 1) << "Music goes on for ever";
  EXPECT_FALSE(click->GetNode().Active());
  EXPECT_EQ(track->GetAudioClip(), music);
  track->Stop();
  EXPECT_EQ(Play(), 0);
  EXPECT_FALSE(track->GetAudioClip());
}

TEST_F(SoundTest, AClipPlaysOnTheMixerGroupOfItsKindWithItsOwnSettings) {
  // Pairs each kind with the setter of its mixer group, so one loop body can check that a clip
  // obeys the right volume.
  const std::pair<SoundChannelType, void (SoundManager::*)(float)> kinds[] = {
      {SoundChannelType::Music, &SoundManager::SetMusicVolume},
      {SoundChannelType::FX, &SoundManager::SetFXVolume},
      {SoundChannelType::UI, &SoundManager::SetUIVolume}};
  for (const auto& [kind, setVolume] : kinds) {
    for (const bool looping : {false, true}) {
      SCOPED_TRACE(EnumText(kind));
      SoundClip clip(shot, kind);
      clip.volume = 0.5F;
      clip.pitch = 1.25F;
      const auto channel = sound->PlaySoundClip(clip, Vector3::zero, looping);
      // A frame of no length starts the sound without moving it forward.
      ASSERT_EQ(Play(0), 1);
      const NullSoundDevice::Sound& heard = device.sounds.begin()->second;
      // Music loops even if the caller did not ask for it.
      EXPECT_EQ(heard.loop, looping || kind == SoundChannelType::Music);
      EXPECT_EQ(std::pair(heard.playback.volume, heard.playback.pitch), std::pair(0.5F, 1.25F));
      (sound->*setVolume)(0);
      Play(0);
      // Volume 0 is -80 decibels, a factor of 0.0001 and not true silence: 0.5 * 0.0001 = 0.00005
      // is below the limit.
      EXPECT_LT(heard.playback.volume, 0.001F);
      (sound->*setVolume)(1);
      // The group is back at full volume by now; stopping the channel leaves the next round with
      // exactly one sound.
      channel->Stop();
    }
  }
}

TEST_F(SoundTest, FadesEndWithoutTime) {
  const auto channel = sound->PlayMusicSound(music, true);
  channel->FadeIn(0, 0.5F);
  Play(0);
  EXPECT_EQ(device.sounds[1].playback.volume, 0.5F);
  // Fades run on real time: with scale 0, half of a one-second fade still takes the volume from
  // 0.5 to 0.25.
  GetTime().SetTimeScale(0);
  channel->FadeOut(1);
  Play(0.5F);
  EXPECT_EQ(device.sounds[1].playback.volume, 0.25F);
  // A fade out of no length ends the sound instead of leaving it playing at volume 0.
  channel->FadeOut(0);
  EXPECT_EQ(Play(0), 0);
}

TEST_F(SoundTest, VolumesAreDecibelsOfTheMixer) {
  const auto mixer = GetResources().Load<AudioMixer>("Sounds/Game");
  struct Case {
    float volume, decibels, read;
  };
  // Values outside 0 to 1 are clamped, so 7 reads back as 1 and -1 as 0. The scale is not the
  // usual 20 * log10, which would put 0.5 near -6 decibels.
  for (const Case c : {Case{0, -80, 0}, {0.5F, -15, 0.5F}, {1, 0, 1}, {7, 0, 1}, {-1, -80, 0}}) {
    sound->SetFXVolume(c.volume);
    EXPECT_EQ(mixer->GetVolume("FXVolume"), c.decibels);
    EXPECT_EQ(sound->GetFXVolume(), c.read);
  }
  sound->SetMasterVolume(0.5F);
  sound->SetUIVolume(0);
  // 0.5 for the master, 1 for the untouched music and 0 for the interface: a master volume does
  // not alter what the groups report.
  EXPECT_EQ(sound->GetMasterVolume() + sound->GetMusicVolume() + sound->GetUIVolume(), 1.5F);
}

TEST_F(SoundTest, AComponentStopsOnlyItsOwnSound) {
  const auto add = [&] {
    const auto node = SceneNode::Create("engine");
    const auto player = node->AddComponent<PlaySoundClipOnStart>();
    // The clip is set after the component was added but before the first frame, in which it starts
    // and plays.
    TypeOf<PlaySoundClipOnStart>()
        .FindMember("soundClip")
        ->Set(player, SoundClip(shot, SoundChannelType::UI));
    return node;
  };
  const auto first = add();
  EXPECT_EQ(Play(), 1);
  Play(shot->GetLength());
  Play();
  // Takes over the channel that the first component used. Destroying that component must not
  // silence the new sound.
  const auto other = sound->PlayUISound(shot);
  Destroy(first);
  EXPECT_EQ(Play(), 1) << "Another sound has the channel by now";
  other->Stop();
  const auto second = add();
  EXPECT_EQ(Play(), 1);
  // This time the component's own sound is still playing, so it has to end with it.
  Destroy(second);
  EXPECT_EQ(Play(), 0);
}

TEST_F(SoundTest, SoundsOnStartVary) {
  const auto player = SceneNode::Create("shot")->AddComponent<PlaySoundOnStart>();
  const auto set = [&](const char* name, const Value& value) {
    TypeOf<PlaySoundOnStart>().FindMember(name)->Set(player, value);
  };
  set("audioClip", shot);
  set("minVolume", 0.25F);
  set("maxVolume", 0.5F);
  set("maxPitch", 1.5F);
  // Has no clips to choose from and must start without a sound or an error; the count below stays
  // 1.
  SceneNode::Create("silent")->AddComponent<PlayRandomSoundOnStart>();
  EXPECT_EQ(Play(), 1);
  const PlaybackSettings& heard = device.sounds[1].playback;
  EXPECT_TRUE(heard.volume >= 0.25F && heard.volume <= 0.5F && heard.pitch >= 1 && heard.pitch <= 1.5F);
}

TEST_F(SoundTest, ThePointerIsHeard) {
  const auto node = SceneNode::Create("button");
  const auto player = node->AddComponent<PlaySoundOnClickEvent>();
  TypeOf<PlaySoundOnClickEvent>().FindMember("pointerDown")->Set(player, shot);  // after it has woken
  // The test adds no trigger itself: the sound component brought it along.
  const auto trigger = node->GetComponent<EventTrigger>();
  PointerEvent event;
  // Silent, because only pointerDown was given a clip. The second press is silent too, as the
  // player no longer listens, so one sound remains.
  trigger->OnPointerClick(event);
  trigger->OnPointerDown(event);
  DestroyNow(player);
  trigger->OnPointerDown(event);
  EXPECT_EQ(Play(), 1);
}

TEST_F(SoundTest, AButtonIsSilentIfItWasNotInteractableAtThePress) {
  const auto node = SceneNode::Create("button");
  const auto button = node->AddComponent<Button>();
  TypeOf<PlaySoundOnClickEvent>()
      .FindMember("pointerClick")
      ->Set(node->AddComponent<PlaySoundOnClickEvent>(), shot);
  const auto trigger = node->GetComponent<EventTrigger>();
  PointerEvent event;
  for (int click = 0; click < 2; ++click) {  // the first one switches the button off
    trigger->OnPointerDown(event);
    button->interactable = false;
    trigger->OnPointerClick(event);
    // The second round still counts the sound of the first, which has not ended after two short
    // frames. A second sound would make it 2, but that press came when the button was already off.
    EXPECT_EQ(Play(), 1);
  }
}

class Ship : public Component, public SoundPlayerProxyTarget {
public:
  void PlaySound(const std::string& name) override { played += name; }
  std::string played;
};

TEST_F(SoundTest, AnimationsPlaySoundsThroughTheirShip) {
  const auto ship = SceneNode::Create("ship")->AddComponent<Ship>();
  const auto proxy = ship->GetNode().AddComponent<AnimationEventSoundPlayerProxy>();
  const auto animate = [&] {
    // Called by its described name instead of directly, so the test also fails if the method is no
    // longer described.
    TypeOf<AnimationEventSoundPlayerProxy>().FindMethod("PlaySound")->Call(proxy, "step");
  };
  // The ship sits on the same node, yet the proxy does not look for it: without SetTarget it only
  // warns.
  animate();
  EXPECT_EQ(logged, Lines{"Warning: Missing sound player proxy target"});
  proxy->SetTarget(ship.Get());
  animate();
  EXPECT_EQ(ship->played, "step");
}

}  // namespace

#include "engine/sound/openal/OpenALDevice.h"

#include <AL/al.h>
#include <algorithm>
#include <chrono>
#include <deque>
#include <map>
#include <vector>

#include "engine/scene/Object.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/openal/OpenALOutput.h"

namespace GantryEngine {

namespace {

/// When its output goes away, repeating sounds go on at the next one, and any others are dropped.
class OpenALDevice final : public SoundDevice {
public:
  ~OpenALDevice() override { DeleteAll(); }

  bool Works() const { return output.Opened(); }

  bool Ready(const AudioClip& clip) const override { return clip.Decoded(); }

  unsigned Play(const AudioClip& clip, bool loop, const PlaybackSettings& playback) override {
    Sound sound{.clip = &clip, .loop = loop, .playback = playback};
    if (output.Opened() ? !Start(sound) : !loop) return 0;
    sounds.emplace(++last, sound);
    return last;
  }

  void Change(unsigned number, const PlaybackSettings& playback) override {
    Sound& sound = sounds.at(number);
    if (playback.paused && !sound.playback.paused) sound.pausedAt = Clock::now();
    sound.playback = playback;
    Apply(sound);
  }

  bool Playing(unsigned number) const override {
    const Sound& sound = sounds.at(number);
    return sound.loop || GetState(sound.source) != AL_STOPPED;
  }

  void Stop(unsigned number) override {
    const ALuint source = sounds.at(number).source;
    sounds.erase(number);
    if (GetState(source) != AL_PLAYING) return alDeleteSources(1, &source);
    alSourcef(source, AL_GAIN, 0);  // the mixer glides there, while a cut would click
    fading.push_back({source, Clock::now() + FADE_TIME});
  }

  void SetListener(Vector3 position, Quaternion rotation) override {
    const Vector3 forward = rotation * Vector3::forward, up = rotation * Vector3::up;
    const ALfloat directions[] = {forward.x, forward.y, -forward.z, up.x, up.y, -up.z};
    alListener3f(AL_POSITION, position.x, position.y, -position.z);
    alListenerfv(AL_ORIENTATION, directions);
  }

  void Advance(float seconds) override {
    if (output.Opened() && Lost(seconds)) {
      DeleteAll();
      output.Close();
    }
    if (!output.Opened() && output.Reopened()) StartAgain();
    const auto now = Clock::now();
    for (const auto& [number, sound] : sounds)
      if (sound.playback.paused && sound.pausedAt + FADE_TIME <= now) alSourcePause(sound.source);
    for (; !fading.empty() && fading.front().end <= now; fading.pop_front())
      alDeleteSources(1, &fading.front().source);
    std::erase_if(recordings, [](const Recording& recording) {
      if (recording.clip) return false;
      alGetError();
      alDeleteBuffers(1, &recording.buffer);  // refused while it is still played
      return alGetError() == AL_NO_ERROR;
    });
  }

private:
  using Clock = std::chrono::steady_clock;
  static constexpr std::chrono::milliseconds FADE_TIME{100};  // a few of the mixer's blocks
  static constexpr float WARM_UP = 4;  // seconds for which a new output may leave its first sound waiting

  struct Sound {
    Ref<const AudioClip> clip;
    bool loop = false;
    PlaybackSettings playback;
    Clock::time_point pausedAt = {};
    ALuint source = 0;  // none without an output
    ALint offset = 0;   // the sample that it had reached in the last frame
  };
  struct Fade {
    ALuint source;
    Clock::time_point end;
  };
  struct Recording {
    Ref<const AudioClip> clip;
    ALuint buffer = 0;
  };

  static ALint GetState(ALuint source) {
    ALint state = AL_STOPPED;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    return state;
  }

  /// Gives a sound a source of the output. False when there are no more.
  bool Start(Sound& sound) {
    const ALuint buffer = GetBuffer(*sound.clip);
    alGetError();  // of something earlier
    alGenSources(1, &sound.source);
    if (alGetError() != AL_NO_ERROR) return false;
    alSourcei(sound.source, AL_BUFFER, ALint(buffer));
    alSourcei(sound.source, AL_LOOPING, sound.loop);
    alSourcei(sound.source, AL_SAMPLE_OFFSET, sound.offset);
    Apply(sound);
    return true;
  }

  static void Apply(const Sound& sound) {
    const PlaybackSettings& playback = sound.playback;
    const Vector3 place = playback.placed ? playback.position : Vector3::zero;
    alSourcei(sound.source, AL_SOURCE_RELATIVE, !playback.placed);
    alSource3f(sound.source, AL_POSITION, place.x, place.y, -place.z);  // right-handed
    alSourcef(sound.source, AL_REFERENCE_DISTANCE, playback.minDistance);
    alSourcef(sound.source, AL_MAX_DISTANCE, playback.maxDistance);
    alSourcef(sound.source, AL_GAIN, playback.paused ? 0 : playback.volume);  // it fades before it pauses
    alSourcef(sound.source, AL_PITCH, playback.pitch);
    const ALint state = GetState(sound.source);
    if (!playback.paused && (state == AL_INITIAL || state == AL_PAUSED)) alSourcePlay(sound.source);
  }

  ALuint GetBuffer(const AudioClip& clip) {
    for (const Recording& recording : recordings)
      if (recording.clip.Get() == &clip) return recording.buffer;
    Recording added{&clip};
    alGenBuffers(1, &added.buffer);
    const auto samples = clip.GetSamples();
    alBufferData(added.buffer, clip.GetChannels() == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16,
                 samples.data(), ALsizei(samples.size_bytes()), clip.GetSampleRate());
    recordings.push_back(added);
    return added.buffer;
  }

  /// Whether the output has gone away. Where the sound server does not tell, no sound gets any farther.
  bool Lost(float seconds) {
    constexpr float LONGEST_STEP = 0.1F;  // what held up a longer frame may have held up the mixer too
    if (!output.Connected()) return true;
    bool playing = false, moved = false;
    for (auto& [number, sound] : sounds) {
      if (GetState(sound.source) != AL_PLAYING) continue;
      const ALint before = sound.offset;
      alGetSourcei(sound.source, AL_SAMPLE_OFFSET, &sound.offset);
      playing = true;
      moved |= sound.offset != before;
    }
    if (moved) standstill = 0;
    if (playing && !moved) standstill += std::min(seconds, LONGEST_STEP);
    return standstill > 1;
  }

  void StartAgain() {
    standstill = -WARM_UP;
    for (auto& [number, sound] : sounds)
      if (sound.loop && sound.clip) Start(sound);
  }

  void DeleteAll() {
    for (auto& [number, sound] : sounds) {
      alDeleteSources(1, &sound.source);
      sound.source = 0;
    }
    for (const Fade& fade : fading) alDeleteSources(1, &fade.source);
    for (const Recording& recording : recordings) alDeleteBuffers(1, &recording.buffer);
    fading.clear();
    recordings.clear();
  }

  OpenALOutput output;
  std::map<unsigned, Sound> sounds;  // by their numbers
  unsigned last = 0;
  std::deque<Fade> fading;  // sources of stopped sounds, oldest first
  std::vector<Recording> recordings;
  float standstill = -WARM_UP;  // seconds for which sounds have played without getting any farther
};

}  // namespace

std::unique_ptr<SoundDevice> OpenSoundDevice() {
  auto device = std::make_unique<OpenALDevice>();
  if (!device->Works()) return nullptr;
  return device;
}

}  // namespace GantryEngine

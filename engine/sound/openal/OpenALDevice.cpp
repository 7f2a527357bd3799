#include "engine/sound/openal/OpenALDevice.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <chrono>
#include <deque>
#include <vector>

#include "engine/scene/Object.h"
#include "engine/sound/AudioClip.h"

namespace GantryEngine {

namespace {

struct CloseDevice {
  void operator()(ALCdevice* device) const { alcCloseDevice(device); }
};
struct DestroyContext {
  void operator()(ALCcontext* context) const {
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context);
  }
};

class OpenALDevice final : public SoundDevice {
public:
  /// Check Works before anything else.
  OpenALDevice() : device(alcOpenDevice(nullptr)) {
    // Explosions that coincide add up beyond full scale, and not every output is limited by default.
    const ALCint attributes[] = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};
    if (device != nullptr) context.reset(alcCreateContext(device.get(), attributes));
    if (context != nullptr && !alcMakeContextCurrent(context.get())) context.reset();
  }
  ~OpenALDevice() override {
    for (const ALuint source : sources) alDeleteSources(1, &source);
    for (const Recording& recording : recordings) alDeleteBuffers(1, &recording.buffer);
  }

  bool Works() const { return context != nullptr; }

  bool Ready(const AudioClip& clip) const override { return clip.Decoded(); }

  unsigned Play(const AudioClip& clip, bool loop, const PlaybackSettings& playback) override {
    const ALuint buffer = GetBuffer(clip);
    ALuint source = 0;
    alGetError();  // of something earlier
    alGenSources(1, &source);
    if (alGetError() != AL_NO_ERROR) return 0;
    sources.push_back(source);
    alSourcei(source, AL_BUFFER, ALint(buffer));
    alSourcei(source, AL_LOOPING, loop);
    Change(source, playback);
    if (!playback.paused) alSourcePlay(source);
    return source;
  }

  void Change(unsigned source, const PlaybackSettings& playback) override {
    const Vector3 place = playback.placed ? playback.position : Vector3::zero;
    alSourcei(source, AL_SOURCE_RELATIVE, !playback.placed);
    alSource3f(source, AL_POSITION, place.x, place.y, -place.z);  // right-handed
    alSourcef(source, AL_REFERENCE_DISTANCE, playback.minDistance);
    alSourcef(source, AL_MAX_DISTANCE, playback.maxDistance);
    alSourcef(source, AL_GAIN, playback.volume);
    alSourcef(source, AL_PITCH, playback.pitch);
    if (playback.paused)
      alSourcePause(source);
    else if (GetState(source) == AL_PAUSED)
      alSourcePlay(source);
  }

  bool Playing(unsigned source) const override { return GetState(source) != AL_STOPPED; }

  void Stop(unsigned source) override {
    if (GetState(source) != AL_PLAYING) return Delete(source);
    alSourcef(source, AL_GAIN, 0);  // the mixer glides there, while a cut would click
    fading.push_back({source, Clock::now() + FADE_TIME});
  }

  void SetListener(Vector3 position, Quaternion rotation) override {
    const Vector3 forward = rotation * Vector3::forward, up = rotation * Vector3::up;
    const ALfloat directions[] = {forward.x, forward.y, -forward.z, up.x, up.y, -up.z};
    alListener3f(AL_POSITION, position.x, position.y, -position.z);
    alListenerfv(AL_ORIENTATION, directions);
  }

  void Advance(float /*seconds*/) override {
    for (; !fading.empty() && fading.front().end <= Clock::now(); fading.pop_front())
      Delete(fading.front().source);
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

  void Delete(ALuint source) {
    alDeleteSources(1, &source);
    std::erase(sources, source);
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

  std::unique_ptr<ALCdevice, CloseDevice> device;
  std::unique_ptr<ALCcontext, DestroyContext> context;
  std::vector<ALuint> sources;
  std::deque<Fade> fading;  // stopped sources, oldest first
  std::vector<Recording> recordings;
};

}  // namespace

std::unique_ptr<SoundDevice> OpenSoundDevice() {
  auto device = std::make_unique<OpenALDevice>();
  if (!device->Works()) return nullptr;
  return device;
}

}  // namespace GantryEngine

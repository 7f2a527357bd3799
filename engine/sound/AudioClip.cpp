/*
 * Decodes sound files held in memory into 16-bit samples, through libsndfile. The AudioClip
 * constructor opens the file once to check it and to learn its channels, rate and length, then
 * hands the bytes to Decode on another thread, which opens them again for the samples. Decoded
 * polls for the result, and GetSamples waits for it.
 */
#include "engine/sound/AudioClip.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>
#include <sndfile.h>

namespace GantryEngine {

namespace {

/// A damaged file may claim any length. This is ten minutes at 48 kHz.
constexpr sf_count_t MOST_FRAMES = 10 * 60 * 48000;

/// A sound file in memory.
class SoundFile {
public:
  explicit SoundFile(const std::string& file) : bytes(file) {
    SF_VIRTUAL_IO access{[](void* self) { return sf_count_t(Of(self).bytes.size()); }, &Seek, &Read, nullptr,
                         [](void* self) { return Of(self).position; }};
    handle = sf_open_virtual(&access, SFM_READ, &info, this);
  }
  ~SoundFile() { sf_close(handle); }
  SoundFile(const SoundFile&) = delete;
  SoundFile& operator=(const SoundFile&) = delete;

  bool Readable() const { return handle != nullptr; }
  const SF_INFO& GetInfo() const { return info; }

  /// Decodes up to so many samples, and returns how many there were. The library's own whole numbers wrap
  /// round where a sound is louder than full scale, and are almost 0 for a WAV of fractions.
  sf_count_t ReadSamples(std::int16_t* target, sf_count_t wanted) {
    // The size is a multiple of 1 and of 2, the channel counts that a clip may have, so no read
    // splits a frame.
    std::array<float, 4096> part;
    sf_count_t done = 0;
    // A read of 0 ends the loop: either the file is at its end, or `wanted` is reached and nothing
    // more is asked for.
    while (const sf_count_t count =
               sf_read_float(handle, part.data(), std::min<sf_count_t>(part.size(), wanted - done))) {
      target = std::transform(part.begin(), part.begin() + count, target, [](float sample) {
        // Clamping comes first: 1.5 becomes 32767, where 1.5 * 32767 would not fit into 16 bits.
        return std::int16_t(std::lrint(std::clamp(sample, -1.0F, 1.0F) * 32767));
      });
      done += count;
    }
    return done;
  }

private:
  static SoundFile& Of(void* self) { return *static_cast<SoundFile*>(self); }

  static sf_count_t Seek(sf_count_t offset, int from, void* self) {
    const auto size = sf_count_t(Of(self).bytes.size());
    const sf_count_t base = from == SEEK_SET ? 0 : from == SEEK_CUR ? Of(self).position : size;
    // Keeping the position within the bytes means that Read never computes a negative remainder.
    return Of(self).position = std::clamp<sf_count_t>(base + offset, 0, size);
  }

  static sf_count_t Read(void* target, sf_count_t count, void* self) {
    SoundFile& file = Of(self);
    count = std::min(count, sf_count_t(file.bytes.size()) - file.position);
    std::memcpy(target, file.bytes.data() + file.position, std::size_t(count));
    file.position += count;
    return count;
  }

  // Not a copy, so the string must outlive this object.
  const std::string& bytes;
  sf_count_t position = 0;
  SF_INFO info{};
  SNDFILE* handle;
};

}  // namespace

AudioClip::AudioClip(std::string clipName, std::string file) : name(std::move(clipName)) {
  {
    // Closed at the end of this block, before `file`, which it refers to, is moved away.
    const SoundFile sound(file);
    if (!sound.Readable() || sound.GetInfo().channels > 2)
      throw Solvane::FormatException("No sound that can be played: " + name);
    channels = sound.GetInfo().channels;
    sampleRate = sound.GetInfo().samplerate;
    // A frame holds one sample per channel, so 96000 frames at 48 kHz last 2 s in mono and stereo
    // alike.
    length = float(sound.GetInfo().frames) / float(sampleRate);
  }
  samples = std::async(std::launch::async, Decode, std::move(file));
}

AudioClip::Samples AudioClip::Decode(const std::string& file) {
  SoundFile sound(file);
  const sf_count_t claimed =
      std::clamp<sf_count_t>(sound.GetInfo().frames, 0, MOST_FRAMES) * sound.GetInfo().channels;
  // The buffer starts uninitialised, so the result carries the number of samples really read,
  // which is smaller than claimed for a file cut short.
  auto buffer = std::make_unique_for_overwrite<std::int16_t[]>(std::size_t(claimed));
  const sf_count_t count = sound.ReadSamples(buffer.get(), claimed);
  return {std::move(buffer), std::size_t(count)};
}

bool AudioClip::Decoded() const {
  return samples.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

std::span<const std::int16_t> AudioClip::GetSamples() const {
  // Also rethrows what Decode threw. The span points into the shared result and is valid only as
  // long as that lives.
  const Samples& decoded = samples.get();
  return {decoded.buffer.get(), decoded.count};
}

}  // namespace GantryEngine

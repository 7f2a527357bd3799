#include "engine/sound/AudioClip.h"

#include <cstring>
#include <sndfile.h>

namespace GantryEngine {

namespace {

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

  std::vector<std::int16_t> ReadAll() {
    // Damaged files may claim any length, so the samples are taken as they come.
    std::vector<std::int16_t> samples, block(std::size_t(info.channels) * 65536);
    while (const sf_count_t count = sf_read_short(handle, block.data(), sf_count_t(block.size())))
      samples.insert(samples.end(), block.begin(), block.begin() + count);
    return samples;
  }

private:
  static SoundFile& Of(void* self) { return *static_cast<SoundFile*>(self); }

  static sf_count_t Seek(sf_count_t offset, int from, void* self) {
    const auto size = sf_count_t(Of(self).bytes.size());
    const sf_count_t base = from == SEEK_SET ? 0 : from == SEEK_CUR ? Of(self).position : size;
    return Of(self).position = std::clamp<sf_count_t>(base + offset, 0, size);
  }

  static sf_count_t Read(void* target, sf_count_t count, void* self) {
    SoundFile& file = Of(self);
    count = std::min(count, sf_count_t(file.bytes.size()) - file.position);
    std::memcpy(target, file.bytes.data() + file.position, std::size_t(count));
    file.position += count;
    return count;
  }

  const std::string& bytes;
  sf_count_t position = 0;
  SF_INFO info{};
  SNDFILE* handle;
};

}  // namespace

AudioClip::AudioClip(std::string clipName, std::string file) : name(std::move(clipName)) {
  {
    const SoundFile sound(file);
    if (!sound.Readable() || sound.GetInfo().channels > 2)
      throw Solvane::FormatException("No sound that can be played: " + name);
    channels = sound.GetInfo().channels;
    sampleRate = sound.GetInfo().samplerate;
    length = float(sound.GetInfo().frames) / float(sampleRate);
  }
  samples = std::async(std::launch::async, [file = std::move(file)] { return SoundFile(file).ReadAll(); });
}

bool AudioClip::Decoded() const {
  return samples.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

const std::vector<std::int16_t>& AudioClip::GetSamples() const { return samples.get(); }

}  // namespace GantryEngine

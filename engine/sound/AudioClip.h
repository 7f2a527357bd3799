#pragma once

#include <cstdint>
#include <future>
#include <memory>
#include <span>
#include <string>

#include "engine/registry/Value.h"

namespace GantryEngine {

/// A recording. Its file is decoded on a thread of its own: a track of a minute takes many frames.
class AudioClip final : public Object {
public:
  /// Takes the bytes of a WAV or OGG file. Other formats raise a FormatException.
  AudioClip(std::string name, std::string file);

  int GetChannels() const { return channels; }
  int GetSampleRate() const { return sampleRate; }
  /// The clip's length in seconds.
  float GetLength() const { return length; }
  bool Decoded() const;
  /// Interleaved samples. Blocks until they are decoded.
  std::span<const std::int16_t> GetSamples() const;
  std::string ToString() const override { return name; }

  static void Describe(Class<AudioClip>& c) { c.Name("GantryEngine.AudioClip"); }

private:
  struct Samples {
    std::unique_ptr<std::int16_t[]> buffer;
    std::size_t count;
  };

  static Samples Decode(const std::string& file);

  std::string name;
  int channels = 0;
  int sampleRate = 0;
  float length = 0;
  std::shared_future<Samples> samples;
};

}  // namespace GantryEngine

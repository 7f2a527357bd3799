/*
 * Reads hexadecimal colour text into channels of 0…1, and gives nullopt for anything malformed.
 */
#include "engine/math/ColorText.h"

#include <array>
#include <charconv>

namespace GantryEngine {

std::optional<Color> ReadColor(std::string_view text) {
  if (!text.starts_with('#')) return std::nullopt;
  text.remove_prefix(1);
  // "#F80" has 3 digits, so one a channel; "#FF8800" has 6, so two. Five or seven digits fail the
  // remainder test below, and a lone "#" fails the count.
  const std::size_t digits = text.size() > 4 ? 2 : 1;  // a channel
  const std::size_t count = text.size() / digits;
  if (text.size() % digits != 0 || count < 3 || count > 4) return std::nullopt;

  std::array<float, 4> channels{0, 0, 0, 1};
  for (std::size_t i = 0; i < count; ++i) {
    const std::string_view part = text.substr(i * digits, digits);
    unsigned value = 0;
    const auto [end, error] = std::from_chars(part.data(), part.data() + digits, value, 16);
    // Parsing stops quietly at a foreign character, so "1G" would pass as 1 without the end check.
    if (error != std::errc() || end != part.data() + digits) return std::nullopt;
    channels[i] = static_cast<float>(value) / (digits == 2 ? 255.0F : 15.0F);
  }
  return Color{channels[0], channels[1], channels[2], channels[3]};
}

}  // namespace GantryEngine

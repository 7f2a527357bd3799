/*
 * Writes colours as hexadecimal text digit by digit, and leaves the reverse to ReadColor, whose
 * empty result becomes an exception.
 */
#include "foundation/utils/ColorUtils.h"

#include "engine/math/ColorText.h"

namespace Game::ColorUtils {

std::string ColorToHex(GantryEngine::Color32 color) {
  std::string text;
  // Two digits a channel, the high one first: 200 gives 200 / 16 = 12 and 200 % 16 = 8, so "C8".
  for (const unsigned channel : {color.r, color.g, color.b})
    for (const unsigned digit : {channel / 16, channel % 16}) text += "0123456789ABCDEF"[digit];
  return text;
}

Color HexToColor(const std::string& text) {
  const auto color = GantryEngine::ReadColor(text.empty() || text.starts_with('#') ? text : "#" + text);
  if (!color)
    throw Solvane::FormatException("ColorUtils Error. Can't parse Hex color: " + text +
                                   ". String malformed.");
  return *color;
}

}  // namespace Game::ColorUtils

/*
 * Maps text letter by letter through GLib, with one helper for both directions.
 */
#include "foundation/utils/LetterCase.h"

#include <glib.h>

namespace Solvane {

namespace {

std::string Map(std::string_view text, gunichar (*map)(gunichar)) {
  std::string result;
  result.reserve(text.size());
  for (std::size_t i = 0; i < text.size();) {
    const auto left = static_cast<gssize>(text.size() - i);
    const gunichar letter = text[i] == '\0' ? 0 : g_utf8_get_char_validated(text.data() + i, left);
    // Both of GLib's error values lie above the last code point.
    const bool valid = letter <= 0x10FFFF;
    char bytes[6] = {text[i]};
    // For an invalid byte the count is 1 and the buffer still holds that byte, so it passes
    // through unchanged.
    const int count = valid ? g_unichar_to_utf8(map(letter), bytes) : 1;
    result.append(bytes, static_cast<std::size_t>(count));
    // Advances by the length of the source letter, which may differ from the mapped one: "ı" takes
    // two bytes, its capital "I" one.
    i += valid ? static_cast<std::size_t>(g_unichar_to_utf8(letter, nullptr)) : 1;
  }
  return result;
}

}  // namespace

std::string ToUpper(std::string_view text) { return Map(text, g_unichar_toupper); }
std::string ToLower(std::string_view text) { return Map(text, g_unichar_tolower); }

}  // namespace Solvane

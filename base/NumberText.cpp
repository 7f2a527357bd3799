/*
 * Writes floats and reads numbers and truth values without regard to the locale. The number
 * readers share one template that accepts a text only when all of it is used.
 */
#include "base/NumberText.h"

#include <charconv>
#include <cmath>

#include "base/Strings.h"

namespace Solvane {

std::string FloatText(float value) {
  if (std::isnan(value)) return "NaN";
  if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
  // Catches negative zero as well, which would otherwise come out as -0.
  if (value == 0) return "0";
  char text[32];
  const auto end = std::to_chars(text, text + sizeof text, value, std::chars_format::general, 7).ptr;
  return {text, end};
}

namespace {

template <class T>
Optional<T> ReadWhole(std::string_view text) {
  text = Trim(text);
  // from_chars takes no leading plus, so "+5" is read as "5"; "+-5" keeps its plus and fails.
  if (text.starts_with('+') && text.size() > 1 && text[1] != '-') text.remove_prefix(1);
  T value{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  // "12x" stops before the end and a number too large sets the error; both give nothing, as does
  // an empty text.
  if (error != std::errc() || end != text.data() + text.size()) return Nothing<T>();
  return Just(value);
}

}  // namespace

Optional<double> ReadNumber(std::string_view text) { return ReadWhole<double>(text); }
Optional<long long> ReadInteger(std::string_view text) { return ReadWhole<long long>(text); }
Optional<unsigned long long> ReadUnsigned(std::string_view text) {
  return ReadWhole<unsigned long long>(text);
}

Optional<bool> ReadBool(std::string_view text) {
  text = Trim(text);
  if (EqualsIgnoreCase(text, BoolText(true))) return Just(true);
  if (EqualsIgnoreCase(text, BoolText(false))) return Just(false);
  return Nothing<bool>();
}

}  // namespace Solvane

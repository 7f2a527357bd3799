#include "engine/registry/Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>

#include "base/NumberText.h"

namespace GantryEngine {

namespace {

/// How a number looks.
struct Picture {
  std::string before, after;
  int digits = 1;  // at least, in front of the point
  int leastDecimals = 0, mostDecimals = 0;
  bool groups = false;
};

[[noreturn]] void Fail(std::string_view text) {
  throw Solvane::FormatException("'" + std::string(text) + "' is not a valid format");
}

int ReadCount(std::string_view text, int missing) {
  return text.empty() ? missing
                      : static_cast<int>(std::clamp(Solvane::ReadInteger(text).ValueOr(missing), 0LL, 99LL));
}

/// Nothing for what is no picture.
std::optional<Picture> ReadPicture(std::string_view format) {
  Picture picture;
  const std::string_view count = format.substr(1);
  if (format[0] == 'D' || format[0] == 'd') {
    picture.digits = ReadCount(count, 1);
    return picture;
  }
  if (std::string_view("FfNn").find(format[0]) != std::string_view::npos) {
    picture.leastDecimals = picture.mostDecimals = ReadCount(count, 2);
    picture.groups = format[0] == 'N' || format[0] == 'n';
    return picture;
  }
  const std::size_t first = format.find_first_of("0#");
  if (first == std::string_view::npos) return std::nullopt;
  const std::size_t end = format.find_last_of("0#") + 1;
  picture.before = format.substr(0, first);
  picture.after = format.substr(end);
  const std::string_view places = format.substr(first, end - first);
  const std::string_view whole = places.substr(0, places.find('.'));
  const std::string_view decimals = places.substr(std::min(whole.size() + 1, places.size()));
  picture.digits = static_cast<int>(std::ranges::count(whole, '0'));
  picture.leastDecimals = static_cast<int>(std::ranges::count(decimals, '0'));
  picture.mostDecimals = static_cast<int>(decimals.size());
  return picture;
}

/// The shortest decimal text that gives a number back, without its sign. Rounding this text, not the binary
/// value, makes 0.35 a tie although no float is exactly that.
std::string GetExactDigits(Number number, bool singlePrecision) {
  char digits[400]{};  // a double needs at most 326
  const auto write = [&digits](auto value) {
    if constexpr (std::is_floating_point_v<decltype(value)>)
      return std::to_chars(digits, std::end(digits), value, std::chars_format::fixed).ptr;
    else
      return std::to_chars(digits, std::end(digits), value).ptr;
  };
  char* end = singlePrecision ? write(float(std::get<double>(number))) : std::visit(write, number);
  return {digits + (digits[0] == '-'), end};
}

/// Rounds an unsigned decimal text, ties away from zero, and pads it to so many decimals: "12.50", "3.".
std::string RoundDigits(std::string digits, int decimals) {
  if (digits.find('.') == std::string::npos) digits += '.';
  const std::size_t length = digits.find('.') + 1 + decimals;
  bool carry = digits.size() > length && digits[length] >= '5';
  digits.resize(length, '0');
  for (auto digit = digits.rbegin(); carry && digit != digits.rend(); ++digit) {
    if (*digit == '.') continue;
    carry = *digit == '9';
    *digit = carry ? '0' : char(*digit + 1);
  }
  return carry ? "1" + digits : digits;
}

std::string Show(Number number, bool singlePrecision, const Picture& picture) {
  const std::string text = RoundDigits(GetExactDigits(number, singlePrecision), picture.mostDecimals);
  std::string whole = text.substr(0, text.find('.'));
  std::string decimals = text.substr(std::min(whole.size() + 1, text.size()));
  while (std::ssize(decimals) > picture.leastDecimals && decimals.back() == '0') decimals.pop_back();

  const bool zero = text.find_first_not_of("0.") == std::string::npos;
  const bool negative = !zero && std::visit([](auto any) { return any < 0; }, number);
  if (whole == "0") whole.clear();
  whole.insert(0, std::max<std::ptrdiff_t>(picture.digits - std::ssize(whole), 0), '0');
  if (picture.groups)
    for (auto place = std::ssize(whole) - 3; place > 0; place -= 3) whole.insert(place, ",");
  return picture.before + (negative ? "-" : "") + whole + (decimals.empty() ? "" : "." + decimals) +
         picture.after;
}

std::string Show(const Value& value, std::string_view format) {
  const bool number =
      value.Alive() && value.GetType()->number.get != nullptr && value.GetType()->enumerators.empty();
  const auto picture = number && !format.empty() ? ReadPicture(format) : std::nullopt;
  if (!picture) return value.ToString();
  const Number held = value.GetType()->number.get(value.GetAddress());
  if (std::visit([](auto any) { return !std::isfinite(double(any)); }, held)) return value.ToString();
  return Show(held, value.GetType() == &TypeOf<float>(), *picture);
}

/// "0", "0,5" or "0,5:F1"
std::string ShowItem(std::string_view item, std::span<const Value> values) {
  const std::string_view place = item.substr(0, item.find(':'));
  const std::string_view format = item.substr(std::min(place.size() + 1, item.size()));
  const std::string_view number = place.substr(0, place.find(','));
  const std::string_view width = place.substr(std::min(number.size() + 1, place.size()));
  const auto index = Solvane::ReadInteger(number);
  const auto room = width.empty() ? Solvane::Just(0LL) : Solvane::ReadInteger(width);
  if (!index.IsPresent() || !room.IsPresent() || index.ValueOrDefault() < 0 ||
      std::cmp_greater_equal(index.ValueOrDefault(), values.size()) || std::abs(room.ValueOrDefault()) > 1000)
    Fail("{" + std::string(item) + "}");
  std::string text = Show(values[static_cast<std::size_t>(index.ValueOrDefault())], format);
  const long long missing = std::abs(room.ValueOrDefault()) - std::ssize(text);
  if (missing > 0)
    text.insert(room.ValueOrDefault() > 0 ? 0 : text.size(), static_cast<std::size_t>(missing), ' ');
  return text;
}

}  // namespace

std::string Format(std::string_view text, std::span<const Value> values) {
  std::string result;
  for (std::size_t i = 0; i < text.size(); ++i) {
    const char c = text[i];
    if (c != '{' && c != '}') {
      result += c;
    } else if (i + 1 < text.size() && text[i + 1] == c) {
      result += c;
      ++i;
    } else {
      const std::size_t end = text.find('}', i);
      if (c == '}' || end == std::string_view::npos) Fail(text);
      result += ShowItem(text.substr(i + 1, end - i - 1), values);
      i = end;
    }
  }
  return result;
}

}  // namespace GantryEngine

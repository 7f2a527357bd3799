#include "server/web/SecretMask.h"

#include "base/Strings.h"

namespace Solvane {

namespace {

constexpr std::string_view MASK = "***";
// "str" is the text of a cheat's reply, which can be a new password.
constexpr std::string_view SECRET_KEYS[] = {
    "password", "userPassword", "sessionToken", "Session-Token",
    "token",    "str",          "apiKey",       "realtimeServerSessionKey"};
// Masking a shorter secret wherever it stands would garble the words around it.
constexpr std::size_t SHORTEST_KNOWN_SECRET = 4;

std::size_t SkipAny(std::string_view text, std::size_t at, std::string_view letters) {
  return std::min(text.find_first_not_of(letters, at), text.size());
}

/// Where a JSON string ends. Its quotes have `escapes` backslashes before them: 1 in JSON inside a string.
std::size_t FindClosingQuote(std::string_view text, std::size_t at, std::size_t escapes) {
  for (std::size_t backslashes = 0; at < text.size(); ++at) {
    if (text[at] == '"' && backslashes % (2 * escapes + 2) == escapes) return at - escapes;
    backslashes = text[at] == '\\' ? backslashes + 1 : 0;
  }
  return text.size();
}

/// The value of the key that begins at `at`; empty when no key with a value stands there.
std::string_view GetValueOfKey(std::string_view text, std::size_t at, std::string_view key) {
  if (!EqualsIgnoreCase(text.substr(at, key.size()), key)) return {};
  const std::size_t quote = SkipAny(text, at + key.size(), "\\");
  if (!text.substr(quote).starts_with('"')) return {};
  const std::size_t colon = SkipAny(text, quote + 1, " \t\r\n");
  if (!text.substr(colon).starts_with(':')) return {};

  const std::size_t escapes = quote - at - key.size();
  std::size_t start = SkipAny(text, colon + 1, " \t\r\n\\");
  if (!text.substr(start).starts_with('"'))
    return text.substr(start, text.find_first_of(",}", start) - start);
  ++start;
  return text.substr(start, FindClosingQuote(text, start, escapes) - start);
}

/// The secret values as parts of the text, from left to right.
std::vector<std::string_view> FindSecretValues(std::string_view text) {
  std::vector<std::string_view> values;
  for (std::size_t at = text.find('"'); at != std::string_view::npos; at = text.find('"', at)) {
    ++at;
    for (const std::string_view key : SECRET_KEYS) {
      const std::string_view value = GetValueOfKey(text, at, key);
      if (value.empty() || value == "null") continue;
      values.push_back(value);
      at = value.data() + value.size() - text.data();
      break;
    }
  }
  return values;
}

std::string MaskParts(std::string_view text, const std::vector<std::string_view>& parts) {
  std::string masked;
  const char* rest = text.data();
  for (const std::string_view part : parts) {
    masked.append(rest, part.data()).append(MASK);
    rest = part.data() + part.size();
  }
  return masked.append(rest, text.data() + text.size());
}

std::vector<std::string_view> FindOccurrences(std::string_view text, std::string_view secret) {
  std::vector<std::string_view> places;
  for (auto at = text.find(secret); at != std::string_view::npos; at = text.find(secret, at + secret.size()))
    places.push_back(text.substr(at, secret.size()));
  return places;
}

}  // namespace

std::string MaskSecrets(std::string_view text, const std::vector<std::string>& knownSecrets) {
  std::string masked = MaskParts(text, FindSecretValues(text));
  for (const std::string& secret : knownSecrets)
    if (secret.size() >= SHORTEST_KNOWN_SECRET) masked = MaskParts(masked, FindOccurrences(masked, secret));
  return masked;
}

std::vector<std::string> FindSecrets(std::string_view json) {
  const auto values = FindSecretValues(json);
  return {values.begin(), values.end()};
}

}  // namespace Solvane

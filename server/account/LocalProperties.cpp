/*
 * Keeps one set of text properties for the whole program and reads typed values from it. Each
 * typed getter fetches the text through GetString and parses it anew at each call, so a new set
 * takes effect at once.
 */
#include "server/account/LocalProperties.h"

#include "base/NumberText.h"

namespace GameSettings::LocalProperties {

using namespace Solvane;

namespace {

Game::Properties installedProperties;

}  // namespace

void SetProperties(Game::Properties properties) { installedProperties = std::move(properties); }

Optional<std::string> GetString(std::string_view key) { return installedProperties.GetProperty(key); }

Optional<int> GetInt(std::string_view key) {
  const Optional<long long> number = GetLong(key);
  // A number beyond 32 bits gives nothing instead of a wrapped value: 3000000000 is refused, not
  // read as -1294967296. A missing number passes this test as 0 and stays missing in Map.
  if (!std::in_range<int>(number.ValueOrDefault())) return {};
  return number.Map([](long long value) { return static_cast<int>(value); });
}

Optional<long long> GetLong(std::string_view key) { return ReadInteger(GetString(key).ValueOrDefault()); }

Optional<bool> GetBool(std::string_view key) { return ReadBool(GetString(key).ValueOrDefault()); }

Optional<float> GetFloat(std::string_view key) {
  return ReadNumber(GetString(key).ValueOrDefault()).Map([](double value) {
    return static_cast<float>(value);
  });
}

}  // namespace GameSettings::LocalProperties

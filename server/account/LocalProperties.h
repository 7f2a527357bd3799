#pragma once

// Typed access to the developer properties of "Data/local.properties". A getter gives nothing when the key is
// missing, when its text is no such value, and before loading has installed any properties.

#include "foundation/collections/Properties.h"

namespace GameSettings::LocalProperties {

/// Replaces all properties.
void SetProperties(Game::Properties properties);

Solvane::Optional<std::string> GetString(std::string_view key);
/// A property as a 32-bit decimal integer.
Solvane::Optional<int> GetInt(std::string_view key);
/// A property as a 64-bit decimal integer.
Solvane::Optional<long long> GetLong(std::string_view key);
/// A property that reads "true" or "false", in any letter case.
Solvane::Optional<bool> GetBool(std::string_view key);
Solvane::Optional<float> GetFloat(std::string_view key);

}  // namespace GameSettings::LocalProperties

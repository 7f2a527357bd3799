#pragma once

// The one place that takes passwords, tokens and keys out of texts that people may read.

#include <string>
#include <string_view>
#include <vector>

namespace Solvane {

/// Replaces the values of secret JSON keys with "***", and every one of `knownSecrets` wherever it stands.
/// The text need not be valid JSON: it may be cut off, or quoted inside another text.
std::string MaskSecrets(std::string_view text, const std::vector<std::string>& knownSecrets = {});

/// The values of the secret keys in a JSON text.
std::vector<std::string> FindSecrets(std::string_view json);

}  // namespace Solvane

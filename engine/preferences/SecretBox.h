#pragma once

// Encrypts secrets that are kept on this device, with a random key in a file that only the user can read. A
// copy of the preferences alone, in a backup or a bug report, then gives no secret away.
//
// The key is made when the first secret is sealed. An existing key file is never replaced, even a damaged
// one: it may be all that opens an account.

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace GantryEngine {

class SecretBox {
public:
  /// Uses the key in a profile's folder.
  explicit SecretBox(const std::filesystem::path& folder);

  /// The secret in its encrypted form, as hexadecimal digits; nothing when no key can be read or stored.
  std::optional<std::string> Seal(std::string_view secret) const;
  /// The secret in an encrypted text; nothing when this key did not seal it.
  std::optional<std::string> Open(std::string_view sealed) const;

private:
  std::filesystem::path keyFile;
};

}  // namespace GantryEngine

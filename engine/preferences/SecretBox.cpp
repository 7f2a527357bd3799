#include "engine/preferences/SecretBox.h"

#include <fstream>
#include <sodium.h>
#include <unistd.h>
#include <vector>

#include "base/Exceptions.h"

namespace GantryEngine {

namespace {

using SecretBytes = std::vector<unsigned char>;

// A sealed secret is its nonce, its authentication tag and the encrypted text.
constexpr std::size_t NONCE_BYTES = crypto_secretbox_NONCEBYTES;
constexpr std::size_t SEAL_BYTES = NONCE_BYTES + crypto_secretbox_MACBYTES;

/// Empty when the file is missing or damaged.
SecretBytes ReadSecretKey(const std::filesystem::path& file) {
  SecretBytes key(crypto_secretbox_KEYBYTES);
  std::ifstream stream(file, std::ios::binary);
  return stream.read(reinterpret_cast<char*>(key.data()), std::ssize(key)) ? key : SecretBytes();
}

/// Writes a key to an open file and closes it.
bool WriteSecretKey(int target, const SecretBytes& key) {
  if (target < 0) return false;
  const bool good = write(target, key.data(), key.size()) == std::ssize(key) && fsync(target) == 0;
  return close(target) == 0 && good;
}

/// The key is written aside and then linked: the file appears whole or not at all, and replaces nothing.
/// Where hard links are missing or forbidden, as on some phones, it is renamed instead.
void CreateSecretKey(const std::filesystem::path& file) {
  std::error_code error;
  create_directories(file.parent_path(), error);
  SecretBytes key(crypto_secretbox_KEYBYTES);
  crypto_secretbox_keygen(key.data());

  std::string aside = file.string() + ".XXXXXX";
  const bool written = WriteSecretKey(mkstemp(aside.data()), key);  // for the user alone
  if (written) create_hard_link(aside, file, error);
  if (written && error && !exists(file, error)) rename(aside, file, error);
  unlink(aside.c_str());
}

}  // namespace

SecretBox::SecretBox(const std::filesystem::path& folder) : keyFile(folder / "secret.key") {
  if (sodium_init() < 0)
    throw Solvane::InvalidOperationException("The encryption library could not be started");
}

std::optional<std::string> SecretBox::Seal(std::string_view secret) const {
  if (ReadSecretKey(keyFile).empty()) CreateSecretKey(keyFile);
  const SecretBytes key = ReadSecretKey(keyFile);
  if (key.empty()) return std::nullopt;

  SecretBytes box(SEAL_BYTES + secret.size());
  randombytes_buf(box.data(), NONCE_BYTES);
  crypto_secretbox_easy(box.data() + NONCE_BYTES, reinterpret_cast<const unsigned char*>(secret.data()),
                        secret.size(), box.data(), key.data());
  std::string digits(2 * box.size(), '\0');
  sodium_bin2hex(digits.data(), digits.size() + 1, box.data(), box.size());
  return digits;
}

std::optional<std::string> SecretBox::Open(std::string_view sealed) const {
  const SecretBytes key = ReadSecretKey(keyFile);
  SecretBytes box(sealed.size() / 2);
  if (key.empty() || box.size() < SEAL_BYTES ||
      sodium_hex2bin(box.data(), box.size(), sealed.data(), sealed.size(), nullptr, nullptr, nullptr) != 0)
    return std::nullopt;

  std::string secret(box.size() - SEAL_BYTES, '\0');
  if (crypto_secretbox_open_easy(reinterpret_cast<unsigned char*>(secret.data()), box.data() + NONCE_BYTES,
                                 box.size() - NONCE_BYTES, box.data(), key.data()) != 0)
    return std::nullopt;
  return secret;
}

}  // namespace GantryEngine

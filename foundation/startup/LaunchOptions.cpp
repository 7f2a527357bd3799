/*
 * Reads the game's launch options from the parsed arguments, checking each value before it is
 * stored, and derives the folder for a profile's preferences. Take removes the options it knows
 * and leaves others, such as -help, to the caller. The folder depends on both server and profile,
 * so the same profile name has separate preferences on each server.
 */
#include "foundation/startup/LaunchOptions.h"

#include <algorithm>
#include <arpa/inet.h>
#include <sodium.h>

#include "engine/network/WebAddress.h"
#include "engine/preferences/Preferences.h"
#include "foundation/startup/Arguments.h"

namespace Solvane {

namespace {

// Profile names become a folder name, so separators and dots are excluded. The check for ASCII
// comes first, because isalnum depends on the locale for higher values.
bool IsPlainName(const std::string& text) {
  return !text.empty() && text.size() <= 64 && std::ranges::all_of(text, [](unsigned char letter) {
    return letter < 128 && (std::isalnum(letter) != 0 || letter == '-' || letter == '_');
  });
}

bool IsServerAddress(const std::string& text) {
  // Besides the address check, spaces, control characters and anything outside ASCII are refused.
  return GantryEngine::IsSecureAddress(text) &&
         std::ranges::all_of(text, [](unsigned char letter) { return letter > ' ' && letter < 127; });
}

bool IsListenAddress(const std::string& text) {
  in_addr address{};
  // Empty text is valid because -listen may stand alone; Take then fills in loopback.
  return text.empty() || inet_pton(AF_INET, text.c_str(), &address) == 1;
}

// Gives a server a folder name of fixed length without characters that a path can't hold.
std::string HashAddress(std::string address) {
  if (address.ends_with('/')) address.pop_back();  // it is the same server
  unsigned char hash[crypto_hash_sha256_BYTES];
  crypto_hash_sha256(hash, reinterpret_cast<const unsigned char*>(address.data()), address.size());
  // Room for 32 digits and the closing zero. Half of 33 rounds down to 16, so the first 16 bytes
  // of the hash are written.
  char digits[33];
  return sodium_bin2hex(digits, sizeof digits, hash, sizeof digits / 2);
}

}  // namespace

LaunchOptions LaunchOptions::Take(Arguments& arguments) {
  constexpr const char* NAME = "a name of letters, digits, - and _";
  LaunchOptions options;
  options.profile = arguments.TakeText("profile", IsPlainName, NAME).value_or(options.profile);
  options.server =
      arguments.TakeText("server", IsServerAddress, "an https address, or an http one of this machine")
          .value_or("");
  options.tutorial = arguments.TakeFlag("tutorial");
  // Three cases are kept apart: without the option listen stays as it was, a bare option means
  // loopback, and an address is used as given.
  if (const auto address =
          arguments.TakeText("listen", IsListenAddress, "nothing, or an address like 0.0.0.0"))
    options.listen = address->empty() ? "127.0.0.1" : *address;
  options.port = arguments.TakeInt("port", 0, 65535);
  options.dev = arguments.TakeFlag("dev");
  options.scene = arguments.TakeText("scene", IsPlainName, NAME).value_or(options.scene);
  options.profilesFolder = GantryEngine::Preferences::GetUserFolder() / "ringwake";
  return options;
}

const char* LaunchOptions::GetHelp() {
  return "  -profile NAME      play with preferences of that name\n"
         "  -server ADDRESS    use this game server instead of the offline one\n"
         "  -tutorial          begin with the tutorial on the offline server\n"
         "  -listen [ADDRESS]  run the development battle server, on loopback unless an address is given\n"
         "  -port N            the port of that server and of the offline matchmaking; 0 takes a free one\n"
         "  -dev               switch the developer tools on\n"
         "  -scene NAME        start with this scene\n"
         "  -help              show this list\n";
}

std::filesystem::path LaunchOptions::GetProfileFolder() const {
  // Without a server, a profile named "anna" ends in "offline/anna"; with one, the hash takes the
  // place of "offline".
  return profilesFolder / (server.empty() ? "offline" : HashAddress(server)) / profile;
}

}  // namespace Solvane

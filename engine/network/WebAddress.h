#pragma once

// Questions about web addresses, answered by the same parser that the HTTP client uses.

#include <string>

namespace GantryEngine {

/// Whether an address names this machine: "localhost", 127.x.x.x or [::1].
bool IsLoopbackAddress(const std::string& url);

/// Whether credentials may be sent to an address: https, or http on loopback, and no user name in it.
bool IsSecureAddress(const std::string& url);

/// Percent-encodes a text, so that it is exactly one segment of a path.
std::string EscapePathSegment(const std::string& text);

}  // namespace GantryEngine

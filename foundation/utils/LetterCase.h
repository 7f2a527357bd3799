#pragma once

#include <string>
#include <string_view>

namespace Solvane {

// Changes the case of letters of every script, independent of the locale; "ß", which has no single capital,
// stays. Invalid UTF-8 is copied as it is.
std::string ToUpper(std::string_view text);
std::string ToLower(std::string_view text);

}  // namespace Solvane

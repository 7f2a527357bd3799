#pragma once

#include <string>
#include <string_view>

namespace Solvane {

// Letters of every script, alike in every locale; "ß", which has no single capital, stays. What is no UTF-8
// is copied as it is.
std::string ToUpper(std::string_view text);
std::string ToLower(std::string_view text);

}  // namespace Solvane

#pragma once

// Names of enumeration members, as log lines, scripts and stored data show them. The table stands beside the
// enumeration, in its namespace:
//
//   enum class PlayerTeam { None = 0, Team1 = 1, Team2 = 2 };
//   constexpr auto EnumTable(PlayerTeam) {
//     return Solvane::EnumMembers<PlayerTeam>({{"None", PlayerTeam::None}, {"Team1", PlayerTeam::Team1}, …});
//   }

#include <array>
#include <string>
#include <string_view>
#include <type_traits>

#include "base/Optional.h"

namespace Solvane {

template <class E>
struct EnumMember {
  std::string_view name;
  E value;
};

template <class E, std::size_t N>
constexpr std::array<EnumMember<E>, N> EnumMembers(const EnumMember<E> (&members)[N]) {
  return std::to_array(members);
}

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E e) {
  EnumTable(e);
};

/// An enumerator's name; a value without one reads as its number.
template <NamedEnum E>
std::string EnumText(E value) {
  static constexpr auto table = EnumTable(E{});
  for (const auto& member : table)
    if (member.value == value) return std::string(member.name);
  return std::to_string(static_cast<std::underlying_type_t<E>>(value));
}

/// The member with exactly this name.
template <NamedEnum E>
Optional<E> EnumFromText(std::string_view name) {
  static constexpr auto table = EnumTable(E{});
  for (const auto& member : table)
    if (member.name == name) return Just(member.value);
  return Nothing<E>();
}

}  // namespace Solvane

/*
 * Pairs each battle enumeration with an EnumTable overload that lists its text names next to its
 * values. The unnamed parameter serves only to select the table by type; the value passed is not
 * read. The tables are constexpr, so they can be built at compile time. An enumerator and its row
 * are written separately, so adding or renaming a value takes an edit in both places.
 */
#pragma once

// Enumerations that the rules share with catalogs, records and scripts. Their numbers and names are stored
// data.

#include "base/Enumeration.h"

namespace GameBattle {

using Solvane::EnumMembers;

// Count equals Team2, so the two compare equal and a switch cannot have a case for both. It is the
// highest team number, not one past it: an array indexed directly by team needs Count + 1 slots,
// because None takes slot 0.
enum class PlayerTeam { None = 0, Team1 = 1, Team2 = 2, Count = 2 };
constexpr auto EnumTable(PlayerTeam) {
  // Two rows carry the value 2. A search by value that stops at the first match finds "Team2" as
  // long as that row stands before "_COUNT".
  return EnumMembers<PlayerTeam>({{"None", PlayerTeam::None},
                                  {"Team1", PlayerTeam::Team1},
                                  {"Team2", PlayerTeam::Team2},
                                  {"_COUNT", PlayerTeam::Count}});
}

// There is no None here, so a value-initialized PlayerType is Human.
enum class PlayerType { Human = 0, AI = 1 };
constexpr auto EnumTable(PlayerType) {
  return EnumMembers<PlayerType>({{"Human", PlayerType::Human}, {"AI", PlayerType::AI}});
}

enum class BattleType { Tutorial = 0, Multiplayer = 1 };
constexpr auto EnumTable(BattleType) {
  return EnumMembers<BattleType>(
      {{"Tutorial", BattleType::Tutorial}, {"Multiplayer", BattleType::Multiplayer}});
}

// Value initialization gives None, not Default, which is 1.
enum class UnitType {
  None = 0,
  Default = 1,
  Mothership = 2,
  CompanionShip = 3,
  Stationary = 4,
  Building = 5
};
constexpr auto EnumTable(UnitType) {
  return EnumMembers<UnitType>({{"None", UnitType::None},
                                {"Default", UnitType::Default},
                                {"Mothership", UnitType::Mothership},
                                {"CompanionShip", UnitType::CompanionShip},
                                {"Stationary", UnitType::Stationary},
                                {"Building", UnitType::Building}});
}

enum class UnitLayerType { Ground = 0, Air = 1 };
constexpr auto EnumTable(UnitLayerType) {
  return EnumMembers<UnitLayerType>({{"Ground", UnitLayerType::Ground}, {"Air", UnitLayerType::Air}});
}

enum class TargetTeamType { SameTeam = 0, OpponentTeam = 1 };
constexpr auto EnumTable(TargetTeamType) {
  return EnumMembers<TargetTeamType>(
      {{"SameTeam", TargetTeamType::SameTeam}, {"OpponentTeam", TargetTeamType::OpponentTeam}});
}

enum class CardActionType { None = 0, SpawnUnit = 1, UsePowerUp = 2 };
constexpr auto EnumTable(CardActionType) {
  return EnumMembers<CardActionType>({{"None", CardActionType::None},
                                      {"SpawnUnit", CardActionType::SpawnUnit},
                                      {"UsePowerUp", CardActionType::UsePowerUp}});
}

// Related targets are not neighbours: NearMothership is 2 and NearMothershipNotOnTrack is 5. Test
// for each value by itself, not for a range.
enum class CardTargetType {
  None = 0,
  Anywhere = 1,
  NearMothership = 2,
  MainUnit = 3,
  Track = 4,
  NearMothershipNotOnTrack = 5
};
constexpr auto EnumTable(CardTargetType) {
  return EnumMembers<CardTargetType>(
      {{"None", CardTargetType::None},
       {"Anywhere", CardTargetType::Anywhere},
       {"NearMothership", CardTargetType::NearMothership},
       {"MainUnit", CardTargetType::MainUnit},
       {"Track", CardTargetType::Track},
       {"NearMothershipNotOnTrack", CardTargetType::NearMothershipNotOnTrack}});
}

// COUNT is one past the last rarity, so an array of COUNT elements has the indices 0 to 3, one for
// each rarity. This differs from PlayerTeam::Count. The table lists COUNT as well, so code that
// walks the rows meets the value 4 too.
enum class CardRarity { Common = 0, Rare = 1, Epic = 2, Legendary = 3, COUNT = 4 };
constexpr auto EnumTable(CardRarity) {
  return EnumMembers<CardRarity>({{"Common", CardRarity::Common},
                                  {"Rare", CardRarity::Rare},
                                  {"Epic", CardRarity::Epic},
                                  {"Legendary", CardRarity::Legendary},
                                  {"COUNT", CardRarity::COUNT}});
}

enum class DamageType { None = 0, Default = 1, Heal = 2 };
constexpr auto EnumTable(DamageType) {
  return EnumMembers<DamageType>(
      {{"None", DamageType::None}, {"Default", DamageType::Default}, {"Heal", DamageType::Heal}});
}

// None is -1, so a value-initialized AttackType is Melee and a field that should start empty must
// be set to None explicitly. Rule out None before using the number as an index.
enum class AttackType { None = -1, Melee = 0, Ranged = 1 };
constexpr auto EnumTable(AttackType) {
  return EnumMembers<AttackType>(
      {{"None", AttackType::None}, {"Melee", AttackType::Melee}, {"Ranged", AttackType::Ranged}});
}

// Default is 0 here, while it is 1 in UnitType and DamageType, where None comes first.
enum class AttackBehavior { Default = 0, AttackEmptySpace = 1 };
constexpr auto EnumTable(AttackBehavior) {
  return EnumMembers<AttackBehavior>(
      {{"Default", AttackBehavior::Default}, {"AttackEmptySpace", AttackBehavior::AttackEmptySpace}});
}

// The numbers run from 0 to 11 without a gap. Because they are stored, a new type takes the next
// free number, 12, and does not shift the others.
enum class PowerUpType {
  None = 0,
  Damage = 1,
  SpeedModifier = 2,
  SpawnUnit = 3,
  SpawnMovableTrackObject = 4,
  PowerUpProjectile = 5,
  NestedPowerUps = 6,
  Freeze = 7,
  Laser = 8,
  Boomerang = 9,
  FallingChasers = 10,
  Shield = 11
};
constexpr auto EnumTable(PowerUpType) {
  return EnumMembers<PowerUpType>({{"None", PowerUpType::None},
                                   {"Damage", PowerUpType::Damage},
                                   {"SpeedModifier", PowerUpType::SpeedModifier},
                                   {"SpawnUnit", PowerUpType::SpawnUnit},
                                   {"SpawnMovableTrackObject", PowerUpType::SpawnMovableTrackObject},
                                   {"PowerUpProjectile", PowerUpType::PowerUpProjectile},
                                   {"NestedPowerUps", PowerUpType::NestedPowerUps},
                                   {"Freeze", PowerUpType::Freeze},
                                   {"Laser", PowerUpType::Laser},
                                   {"Boomerang", PowerUpType::Boomerang},
                                   {"FallingChasers", PowerUpType::FallingChasers},
                                   {"Shield", PowerUpType::Shield}});
}

}  // namespace GameBattle

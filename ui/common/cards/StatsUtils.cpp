/*
 * Collects the stats that the view catalogs list for a card and its unit, and reads each value by
 * its property name. ReadStats walks the ids of the chosen list and calls a reader, which differs
 * for cards and units: a marker in the name selects a power-up or a text of the view, and any
 * other name is looked up by reflection. ToStatValue then gives the result its type. PutStat
 * merges the lists so that each definition occurs once, and the level-up function reads both
 * levels and compares them.
 */
#include "ui/common/cards/StatsUtils.h"

#include <algorithm>

#include "foundation/localization/GameLocalizationManager.h"
#include "foundation/reflection/ReflectionHelper.h"
#include "foundation/simulation/FixedPointTypes.h"
#include "model/views/ViewCatalogs.h"

namespace Game::StatsUtils {

namespace {

using DeterministicSimulation::fint;
using GameBattle::IPowerUpDefinition;
using GameCatalog::ViewCatalogs;

/// A member of a definition or, failing that, of its level.
template <class Definition, class Level>
Value ReadMember(const Definition* definition, const Level* level, std::string_view path) {
  using Entry = const GameCatalog::BaseCatalogEntry*;
  const Value own = ReflectionHelper::GetProperty(dynamic_cast<Entry>(definition), path);
  return own.HasValue() ? own : ReflectionHelper::GetProperty(dynamic_cast<Entry>(level), path);
}

// A text, a list or an empty value does not count as zero, so a text found in a power-up ends the
// search there.
bool IsZero(const Value& value) {
  if (const auto* number = value.As<fint>()) return *number == fint();
  if (const auto* number = value.As<int>()) return *number == 0;
  return value.As<float>() != nullptr && value.Get<float>() == 0;
}

/// A member of a power-up. Where it is missing or zero, the nested power-ups are asked instead.
Value ReadPowerUp(const IPowerUpDefinition* powerUp, int level, std::string_view name) {
  if (powerUp == nullptr) return {};
  const Value own = ReadMember(powerUp, powerUp->GetLevelDefinition(level), name);
  // A power-up with 0 whose first nested one has 5 gives 5. Without nested ones the 0 is the
  // result itself and is returned.
  if ((own.HasValue() && !IsZero(own)) || powerUp->GetNestedPowerUps().empty()) return own;
  // The search goes depth first at the same level number, and the first nested power-up that
  // yields a value decides, even if that value is 0.
  for (const IPowerUpDefinition* nested : powerUp->GetNestedPowerUps())
    if (const Value value = ReadPowerUp(nested, level, name); value.HasValue()) return value;
  return {};
}

StatValue ToStatValue(const Value& value, const std::string& name) {
  if (const auto* text = value.As<std::string>()) return StatValue(*text);
  if (const auto* number = value.As<fint>()) return StatValue(*number);
  if (const auto* number = value.As<int>()) return StatValue(*number);
  if (const auto* number = value.As<float>()) return *number;
  // Items of any type become texts here, so numbers in a list are later joined without the stat's
  // number format.
  if (const Type* type = value.GetType(); type != nullptr && type->kind == Kind::List) {
    std::vector<std::string> texts;
    for (std::size_t i = 0; i < type->list.count(value.GetAddress()); ++i)
      texts.push_back(type->item().Read(type->list.at(value.GetAddress(), i)).ToString());
    return StatValue(std::move(texts));
  }
  // A value of no known type is logged, yet the stat stays in the list with a float 0 and the
  // remaining stats are still read.
  GetLog().Error("Unknown value type: " + value.ToString() + " name: " + name);
  return 0.0F;
}

/// Cuts as many characters off a property as the marker has, if it contains the marker.
bool CutMarker(std::string& property, std::string_view marker) {
  if (property.find(marker) == std::string::npos) return false;
  property.erase(0, marker.size());
  return true;
}

// Compares the definition pointers, not ids or values. The parameter is `auto&` so that constant
// and changeable lists both work.
auto FindStat(auto& stats, const StatView& like) {
  return std::ranges::find(stats, like.GetDefinition(), &StatView::GetDefinition);
}

void PutStat(StatViews& stats, const StatView& stat) {
  // Overwriting in place keeps the display order: putting a new B and then C into A, B gives A, B,
  // C with the new B.
  if (const auto place = FindStat(stats, stat); place != stats.end())
    *place = stat;
  else
    stats.push_back(stat);
}

/// The stats that a card's or unit's view lists. `read` gives a property's value and may shorten its name.
template <class View, class Reader>
StatViews ReadStats(const View& view, CardStatType type, Reader read) {
  StatViews stats;
  const auto add = [&](const std::vector<std::string>& ids) {
    for (const std::string& id : ids) {
      const auto definition = ViewCatalogs::Instance().GetStats().FindById(id);
      if (!definition) throw ArgumentException("No StatViewDefinition with Id " + id);
      // This must be a copy, since the reader cuts the marker off it; the shortened name is the
      // one that an error in ToStatValue logs.
      std::string name = definition->GetProperty();
      const Value value = read(name);
      // The gain starts at 0; GetCardLevelUpStatViews is where one is worked out.
      PutStat(stats, {definition, ToStatValue(value, name), 0});
    }
  };
  if (type == CardStatType::Summary) add(view.GetSummaryStats());
  if (type == CardStatType::Info) add(view.GetInfoStats());
  if (type == CardStatType::Tooltip) add(view.GetTooltipStats());
  return stats;
}

StatViews GetOwnStats(const ICardDefinition& card, const ICardLevelDefinition& level, CardStatType type) {
  const auto view = ViewCatalogs::Instance().GetCards().FindById(card.GetId());
  // A card without a view simply has no stats of its own, whereas an unknown stat id in a view
  // throws.
  if (!view) return {};
  return ReadStats(*view, type, [&](std::string& name) -> Value {
    // The dot keeps the two markers apart: "PowerUpStatsView." does not contain "PowerUp.", so the
    // order of the checks does not matter for it.
    if (CutMarker(name, "PowerUp.")) return ReadPowerUp(card.GetPowerUpDefinition(), level.GetLevel(), name);
    // The view turns the rest of the name into the key of a localized text, so such a stat is a
    // text and not a number.
    if (CutMarker(name, "PowerUpStatsView."))
      return GameLocalizationManager::Instance()->GetText(view->GetPowerUpStatView(card, level, name));
    return ReadMember(&card, &level, name);
  });
}

StatViews GetUnitStats(const ICardDefinition& card, const ICardLevelDefinition& cardLevel,
                       CardStatType type) {
  const GameBattle::IUnitDefinition* unit = card.GetUnitDefinition();
  // A unit definition alone is not enough: the card's action must also be to spawn it.
  if (card.GetCardAction() != GameBattle::CardActionType::SpawnUnit || unit == nullptr) return {};
  const auto view = ViewCatalogs::Instance().GetUnits().FindById(unit->GetId());
  if (!view) return {};
  // The card level says which level its unit has, and that number may differ from the card's own.
  const auto* level = unit->GetLevelDefinition(cardLevel.GetUnitsLevel());
  return ReadStats(*view, type, [&](std::string& name) -> Value {
    if (CutMarker(name, "PowerUp.")) {
      // Spawn, attack and death power-ups are asked in this order, and the first that yields a
      // value wins.
      for (const auto* powerUp : {unit->GetSpawnPowerUpDefinition(), unit->GetAttackPowerUpDefinition(),
                                  unit->GetDeathPowerUpDefinition()})
        if (const Value value = ReadPowerUp(powerUp, level->GetLevel(), name); value.HasValue()) return value;
      return {};
    }
    if (CutMarker(name, "UnitStatsView."))
      return GameLocalizationManager::Instance()->GetText(view->GetStatView(*unit, *level, name));
    return ReadMember(unit, level, name);
  });
}

}  // namespace

StatViews GetCardStatViews(const ICardDefinition& card, const ICardLevelDefinition& level,
                           CardStatType type) {
  StatViews stats = GetUnitStats(card, level, type);
  for (const StatView& stat : GetOwnStats(card, level, type)) PutStat(stats, stat);
  return stats;
}

StatViews GetCardLevelUpStatViews(const ICardDefinition& card, const ICardLevelDefinition& oldLevel,
                                  const ICardLevelDefinition& newLevel, bool showNewValues,
                                  bool includeUnchanged, CardStatType type) {
  StatViews stats;
  for (const auto getStats : {GetUnitStats, GetOwnStats}) {
    // Held in a variable because `after` refers into this list until the loop ends.
    const StatViews newStats = getStats(card, newLevel, type);
    for (const StatView& before : getStats(card, oldLevel, type)) {
      const StatValue& after = FindStat(newStats, before)->GetValue();  // both levels list the same stats
      // A stat that rises from 100 to 120 has a gain of 20. Texts that are no numbers give 0, so
      // they are listed only with includeUnchanged.
      const float gain = before.GetValue().GetDifferenceTo(after);
      if (gain != 0 || includeUnchanged)
        PutStat(stats, {before.GetDefinition(), showNewValues ? after : before.GetValue(), gain});
    }
  }
  return stats;
}

}  // namespace Game::StatsUtils

// The game's own data: what the catalogs' validation cannot see, but the game relies on.

#include <set>

#include "base/Strings.h"
#include "engine/registry/Format.h"
#include "engine/registry/Json.h"
#include "foundation/reflection/ReflectionHelper.h"
#include "foundation/simulation/FixedPointTypes.h"
#include "model/RegisterModel.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"
#include "tests/foundation/HeadlessTest.h"
#include "tests/model/ShippedCatalogs.h"

namespace GameCatalog {
namespace {

// Compares the installed game catalogs with the view catalogs, the constants and the localization
// texts by following the ids stored in one into another. The fixture installs the catalogs while
// it is built, and the tests then walk their entries. ExpectStats splits the property path of a
// stat and hands both parts to a reader given by the test; ReadPowerUpStat is the reader for paths
// that lead into a power-up. A wrong id or an unreadable stat in the data thus ends as a failed
// expectation that in many places prints the id at fault.
class ShippedCatalogs : public HeadlessTest {
protected:
  // The base is constructed before the members below, so it has RegisterModel before the catalogs
  // are installed.
  ShippedCatalogs() : HeadlessTest({Game::RegisterModel}) {}

  /// A member of a power-up or its level; where that is zero, the one of its first nested power-up.
  static Value ReadPowerUpStat(const IPowerUpDefinition* powerUp, std::string_view name) {
    // A unit or card without the power-up gives a Value that holds nothing, so there is no null to
    // dereference below.
    if (powerUp == nullptr) return {};
    Value value = ReflectionHelper::GetProperty(powerUp, name);
    // The definition itself goes first; level 0 is asked only for a property that the definition
    // lacks.
    if (!value.HasValue()) value = ReflectionHelper::GetProperty(powerUp->GetLevelDefinition(0), name);
    const bool nested = IsZero(value) && !powerUp->GetNestedPowerUps().empty();
    // The recursion follows first nested power-ups until a value is not zero or nothing is nested,
    // so the nesting must not lead back to itself.
    return nested ? ReadPowerUpStat(powerUp->GetNestedPowerUps().front(), name) : value;
  }
  // Fixed-point values are compared as numbers and the others by their text, so a word such as an
  // enum name does not count as zero.
  static bool IsZero(const Value& value) {
    return value.As<fint>() != nullptr ? value.Get<fint>() == fint::zero : value.ToString() == "0";
  }

  /// Expects each stat of a view to exist and to read as a word or a number other than zero.
  template <class View, class Read>
  void ExpectStats(const View& view, Read read) {
    for (const auto* ids : {&view.GetSummaryStats(), &view.GetInfoStats(), &view.GetTooltipStats()})
      for (const std::string& id : *ids) {
        const auto stat = views.GetStats().FindById(id);
        // A failed ASSERT returns from ExpectStats alone: the other stats of this view are
        // skipped, but the caller's loop goes on to the next entry.
        ASSERT_NE(stat, nullptr) << id;
        const std::string& path = stat->GetProperty();
        // The prefix keeps its dot: "PowerUp.Damage" splits into "PowerUp." and "Damage". Without
        // a dot, npos + 1 wraps to 0, so the prefix is empty and the name is the whole path.
        const std::size_t dot = path.find('.') + 1;
        const Value value = read(path.substr(0, dot), path.substr(dot));
        EXPECT_TRUE(!value.ToString().empty() && !IsZero(value)) << view.GetId() << " " << id;
        // The format is tried with a fixed 1.5, whatever the stat's real value, to catch format
        // strings that throw on a number.
        EXPECT_NO_THROW(Format(stat->GetFormat(), std::vector<Value>(1, Value(1.5F)))) << id;
      }
  }

  // Members are initialized in the order of their declaration, so the catalogs must stay above the
  // views and constants that are fetched after the install.
  Catalogs& catalogs = InstallShippedCatalogs();
  const ViewCatalogs& views = ViewCatalogs::Instance();
  const GameConstants& constants = GamePlayer::GameData::GetGameConstants();
};

TEST_F(ShippedCatalogs, InstallTwiceOverWithoutALineInTheLog) {
  const std::string once = ToJson(catalogs);
  // The same object is installed a second time, so whatever the install adds to it must come out
  // equal to the JSON taken before.
  Catalogs::SetInstance(catalogs.shared_from_this());
  ViewCatalogs::LoadFromResources(catalogs);
  EXPECT_EQ(ToJson(catalogs), once);
  // Links that were appended again instead of replaced would make this more than 2.
  EXPECT_EQ(catalogs.GetPowerUps().FindById("Hailstorm")->GetNestedPowerUps().size(), 2U);
  EXPECT_EQ(logged, Lines());
}

TEST_F(ShippedCatalogs, HoldWhatTheClientNamesById) {
  std::vector<std::string> mainShips = constants.GetCompanionTrackUnitIds();
  mainShips.push_back(constants.GetMainTrackUnitId());
  // The set drops equal values, so a size of 1 at the end means that all main ships share one
  // speed across all their levels.
  std::set<fint> speeds;
  for (const std::string& id : mainShips) {
    const auto levels = catalogs.GetUnitsLevels().FindAllLevelsByUnitId(id);
    // A main ship needs exactly as many levels as the player can reach, so raising the maximum
    // level means adding unit levels too.
    EXPECT_EQ(std::ssize(levels), catalogs.GetPlayerLevels().GetMaxLevel()) << id;
    for (const auto& level : levels) speeds.insert(level->GetMoveSpeed());
  }
  EXPECT_EQ(speeds.size(), 1U);

  EXPECT_NE(catalogs.GetChests().FindById(constants.GetFreeChestId()), nullptr);
  EXPECT_NE(catalogs.GetChests().FindById(constants.GetQuestChestId()), nullptr);
  EXPECT_NE(catalogs.GetTutorialProgress().FindById(constants.GetLastTutorialStepId()), nullptr);
  // The training map must have a view, but one that is not enabled.
  EXPECT_FALSE(views.GetMaps().FindById(constants.GetTrainingMapId())->Enabled());
  const auto startingCards = Split(catalogs.GetGameConstants().FindById("StartingCards")->GetString(), ',');
  // The starting cards have to fill a deck exactly; a change of the deck size needs a change of
  // this list.
  EXPECT_EQ(std::ssize(startingCards), constants.GetNumberOfCardsInDeck());
  for (const std::string_view id : startingCards) EXPECT_NE(catalogs.GetCards().FindById(id), nullptr) << id;
}

TEST_F(ShippedCatalogs, EveryChestOpensAndHoldsCardsOnEveryMap) {
  for (const auto& chest : catalogs.GetChests().GetEntries()) {
    EXPECT_GT(chest->GetDuration(), 0) << chest->GetId();
    for (const auto& map : catalogs.GetMaps().GetEntries()) {
      // Chances are looked up for each pair of chest and map, so a new map needs an entry for all
      // chest types, tutorial chests included.
      const auto chances =
          catalogs.GetChestsChances().FindChancesByChestTypeAndMapNumber(chest->GetId(), map->GetMapNumber());
      EXPECT_TRUE(chances != nullptr && chances->GetMinCards() > 0) << chest->GetId();
    }
  }
  for (const auto& quest : catalogs.GetQuests().GetEntries())
    EXPECT_NE(catalogs.GetChests().FindById(quest->GetChestId()), nullptr);
  for (const auto& step : catalogs.GetTutorialProgress().GetEntries()) {
    EXPECT_TRUE(catalogs.GetChests().FindById(step->GetChestId())->TutorialOnly());
    // A piece may carry more after a colon; only the part before it is the card id.
    for (const std::string_view piece : Split(step->GetCards(), ','))
      EXPECT_NE(catalogs.GetCards().FindById(Split(piece, ':')[0]), nullptr) << piece;
  }
}

TEST_F(ShippedCatalogs, NumbersFitTheScreens) {
  for (const auto& level : catalogs.GetUnitsLevels().GetEntries())
    EXPECT_LE(level->GetHealth().ToInt(), 9999) << level->GetId();
  for (const auto& level : catalogs.GetPowerUpsLevels().GetEntries()) {
    const auto spawned = catalogs.GetUnits().FindById(level->GetPowerUpDefinition()->GetUnitId());
    // A power-up whose unit id finds no unit has no second set of numbers to agree with.
    if (spawned == nullptr) continue;
    // The card's stat lines read the power-up, not its unit.
    EXPECT_EQ(level->GetHealth(), spawned->GetLevelDefinition(level->GetLevel())->GetHealth());
    // The same numbers stand in two catalogs, matched by level number, so a unit's health or
    // attack damage must be changed in both.
    EXPECT_EQ(level->GetDamage(), spawned->GetLevelDefinition(level->GetLevel())->GetAttackDamage());
  }
}

TEST_F(ShippedCatalogs, EverythingHasAViewWhoseStatsCanBeRead) {
  // This looks from the model to the views only; a view without a model entry goes unnoticed.
  const auto expectViews = [](const auto& catalog, const auto& viewCatalog) {
    for (const auto& entry : catalog.GetEntries())
      EXPECT_NE(viewCatalog.FindById(entry->GetId()), nullptr) << entry->GetId();
  };
  expectViews(catalogs.GetUnits(), views.GetUnits());
  expectViews(catalogs.GetCards(), views.GetCards());
  expectViews(catalogs.GetPowerUps(), views.GetPowerUps());
  expectViews(catalogs.GetChests(), views.GetChests());
  expectViews(catalogs.GetMaps(), views.GetMaps());
  expectViews(catalogs.GetShopItems(), views.GetShopItems());
  // The loops below dereference the views of units and cards, so the test stops here if one was
  // not found.
  ASSERT_FALSE(HasFailure());
  for (const auto& powerUp : catalogs.GetPowerUps().GetEntries()) {
    // An empty id is allowed and stands for a power-up without a projectile.
    const std::string& id = powerUp->GetProjectileId();
    EXPECT_TRUE(id.empty() || views.GetProjectiles().FindById(id) != nullptr) << id;
  }
  for (const auto& map : views.GetMaps().GetEntries()) EXPECT_EQ(map->GetScene(), map->GetId());
  for (const auto& reaction : views.GetBotReactions().GetEntries())
    EXPECT_FALSE(reaction->GetReactionTypes().empty());

  // The prefix picks the source: the death power-up, a value worked out by the view, or a property
  // of level 0. In the last case the prefix is put back, since it is part of the path. The stated
  // return type lets the branches return different types.
  for (const auto& unit : catalogs.GetUnits().GetEntries())
    ExpectStats(*unit->GetView(), [&](const std::string& prefix, const std::string& name) -> Value {
      if (prefix == "PowerUp.") return ReadPowerUpStat(unit->GetDeathPowerUpDefinition(), name);
      if (prefix == "UnitStatsView.")
        return unit->GetView()->GetStatView(*unit, *unit->GetLevelDefinition(0), name);
      return ReflectionHelper::GetProperty(unit->GetLevelDefinition(0), prefix + name);
    });
  for (const auto& card : catalogs.GetCards().GetEntries())
    ExpectStats(*card->GetView(), [&](const std::string& prefix, const std::string& name) -> Value {
      if (prefix == "PowerUp.") return ReadPowerUpStat(card->GetPowerUpDefinition(), name);
      // For cards any other prefix is dropped, and the view gets the name alone.
      return card->GetView()->GetPowerUpStatView(*card, *card->GetLevelDefinition(0), name);
    });
}

TEST_F(ShippedCatalogs, EverythingIsNamedInEveryLanguage) {
  const auto lower = [](std::string text) {
    for (char& letter : text) letter = static_cast<char>(std::tolower(letter));
    return text;
  };
  std::vector<std::string> keys;
  const auto addDescribed = [&keys](const std::string& key) {
    keys.insert(keys.end(), {key, key + "_description"});
  };
  for (const auto& card : catalogs.GetCards().GetEntries()) addDescribed("TID_card_" + card->GetId());
  for (const auto& quest : catalogs.GetQuests().GetEntries())
    addDescribed("TID_quest_" + lower(quest->GetId()));
  // Text keys count planets from 1, so map number 0 needs "TID_planet_1".
  for (const auto& map : catalogs.GetMaps().GetEntries())
    addDescribed("TID_planet_" + std::to_string(map->GetMapNumber() + 1));
  for (const auto& map : views.GetMaps().GetEntries()) keys.push_back("TID_map_" + map->GetId());
  for (const auto& chest : catalogs.GetChests().GetEntries()) keys.push_back("TID_chest_" + chest->GetId());
  for (const auto& item : catalogs.GetShopItems().GetEntries())
    keys.push_back("TID_shop_item_" + item->GetId());
  for (const auto& stat : views.GetStats().GetEntries()) {
    keys.push_back("TID_stat_" + lower(stat->GetId()));
    // The replacement is a full text key already, so it gets no prefix.
    if (!stat->GetReplace().empty()) keys.push_back(stat->GetReplace());
  }

  // Without this the loop below would pass on an empty list of languages.
  ASSERT_GE(views.GetLanguages().GetEntries().size(), 2U);
  for (const auto& language : views.GetLanguages().GetEntries()) {
    const std::string& texts =
        GetResources().Load<TextResource>("Localization/" + language->GetId())->GetText();
    // The newline and the semicolon pin the whole key, so "TID_card_X_description;" does not pass
    // for "TID_card_X". A key on the very first line, with no newline before it, would not be
    // found.
    for (const std::string& key : keys)
      EXPECT_NE(texts.find("\n" + key + ";"), std::string::npos) << language->GetId() << " " << key;
  }
}

}  // namespace
}  // namespace GameCatalog

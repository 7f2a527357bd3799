/*
 * Checks how the stats of a card are chosen, read, formatted and compared. A view lists the ids of
 * its stats, the definition of each stat names the property to read, and StatsUtils turns both
 * into StatViews that carry a value and a bonus. Some tests rewrite those lists and property names
 * in the installed catalogs through Set, then ask for the views again. Other tests go through the
 * whole shipped catalog, so an incomplete new card fails here.
 */
#include "foundation/reflection/ReflectionHelper.h"
#include "tests/ui/common/CommonUITest.h"
#include "ui/common/cards/StatsTooltip.h"
#include "ui/common/cards/StatsUtils.h"

namespace Game {

class Stats : public CommonUITest {
protected:
  static auto FindStat(const std::string& id) {
    return GameCatalog::ViewCatalogs::Instance().GetStats().FindById(id);
  }
  /// Changes a member of a catalog entry.
  static void Set(const GameCatalog::BaseCatalogEntry& entry, const char* member, const Value& value) {
    // Writes through reflection into the catalog entry itself, although it is const, so whatever
    // reads the entry later in the test sees the change.
    ReflectionHelper::SetProperty(&entry, member, value);
  }
  static StatViews GetInfo(const std::string& card) {
    return StatsUtils::GetCardStatViews(Definition(card), *Definition(card).GetLevelDefinition(0),
                                        CardStatType::Info);
  }
  // Turns the views into "id value" lines, so that one comparison covers the choice, the order and
  // the values.
  static Lines Describe(const StatViews& stats) {
    Lines lines;
    for (const StatView& stat : stats)
      lines.push_back(stat.GetDefinition()->GetId() + " " + stat.GetFormatted());
    return lines;
  }
};

TEST_F(Stats, EveryListedStatHasAValueAndAnIcon) {
  for (const auto& card : GameCatalog::Catalogs::Instance().GetCards().GetEntries())
    for (const auto type : {CardStatType::Summary, CardStatType::Info, CardStatType::Tooltip}) {
      const StatViews stats = StatsUtils::GetCardStatViews(*card, *card->GetLevelDefinition(0), type);
      EXPECT_FALSE(stats.empty()) << card->GetId();
      for (const StatView& stat : stats) {
        const auto& definition = *stat.GetDefinition();
        SCOPED_TRACE(card->GetId() + " " + definition.GetId() + " " + stat.GetFormatted());
        EXPECT_TRUE(UIAssetsUtils::GetSprite(definition.GetAtlas(), definition.GetIcon()));
        // A text that still starts with "TID_" is an id that found no translation. A stat that is
        // not a text must be above zero, as a listed zero would tell the player nothing.
        if (stat.GetValue().GetValueType() == StatValueType::String)
          EXPECT_FALSE(stat.GetFormatted().empty() || stat.GetFormatted().starts_with("TID_"));
        else
          EXPECT_GT(stat.GetFloatValue(), 0);
      }
    }
}

TEST_F(Stats, ValuesAreFormattedAndCompared) {
  const auto seconds = FindStat("Duration"), health = FindStat("Health");
  Set(*health, "Separator", " & ");
  // One decimal is kept and 1.25 is rounded up. The unit comes from the stat's definition.
  EXPECT_EQ(StatValue(1.25F).GetFormatted(*seconds), "1.3s");
  EXPECT_EQ(StatValue(1234).GetFormatted(*health), "1,234");
  EXPECT_EQ(StatValue(Lines{"a", "b"}).GetFormatted(*health), "a & b");
  EXPECT_EQ(StatValue(Lines{}).GetFormatted(*health), "");
  // A bonus is written without the unit, and a bonus of zero gives no text at all.
  EXPECT_EQ(StatView(seconds, 1.0F, 0.5F).GetFormattedBonus(), "0.5");
  EXPECT_EQ(StatView(seconds, 1.0F, 0).GetFormattedBonus(), "");

  const StatValue two(std::string("2"));
  // Texts are compared as numbers where both can be read as such, so 3.5 - 2 gives 1.5. A word, or
  // a value of another type, gives 0.
  EXPECT_EQ(two.GetDifferenceTo(StatValue(std::string("3.5"))), 1.5F);
  EXPECT_EQ(two.GetDifferenceTo(StatValue(std::string("fast"))), 0);
  EXPECT_EQ(two.GetDifferenceTo(StatValue(5)), 0);
}

TEST_F(Stats, ACardsOwnStatTakesThePlaceOfItsUnits) {
  const auto& card = Definition("Pincer");
  // Points the stats at properties whose values tell the card from its unit. Count reads the id,
  // so the result shows which of the two it was read from.
  Set(*FindStat("Count"), "Property", "Id");
  Set(*FindStat("Shield"), "Property", "UnitsAmount");
  Set(*FindStat("Targets"), "Property", "AttackLayerTargets");
  Set(*card.GetUnitDefinition()->GetView(), "InfoStats", Lines{"Count", "Targets"});
  Set(*card.GetView(), "InfoStats", Lines{"Shield", "Count"});
  // The unit's list comes first. The card's Count takes the place of the unit's Count, and Shield,
  // which the unit does not list, is added at the end.
  EXPECT_EQ(Describe(GetInfo("Pincer")), (Lines{"Count Card_Pincer", "Targets Ground", "Shield 2"}));

  // A property that does not exist gives 0 and an error in the log, whereas a stat id that does
  // not exist, as below, throws.
  Set(*FindStat("Shield"), "Property", "Nothing");
  EXPECT_EQ(Describe(GetInfo("Pincer")).back(), "Shield 0");
  EXPECT_EQ(std::exchange(logged, {}), Lines{"Error: Unknown value type:  name: Nothing"});
  Set(*card.GetView(), "InfoStats", Lines{"Luck"});
  EXPECT_THROW(GetInfo("Pincer"), ArgumentException);
}

TEST_F(Stats, AZeroGivesWayToANestedPowerUp) {
  const auto& powerUp = *Definition("Cannonball").GetPowerUpDefinition();
  // The test needs a power-up without damage of its own. If the catalog changes that, this stops
  // the test before it compares the wrong thing.
  ASSERT_EQ(powerUp.GetLevelDefinition(0)->GetDamage().ToFloat(), 0);
  Set(*Definition("Cannonball").GetView(), "InfoStats", Lines{"GadgetDamage"});
  EXPECT_EQ(GetInfo("Cannonball")[0].GetFloatValue(),
            powerUp.GetNestedPowerUps()[0]->GetLevelDefinition(0)->GetDamage().ToFloat());
}

TEST_F(Stats, ALevelUpListsTheGains) {
  const auto& card = Definition("Pincer");
  Set(*card.GetUnitDefinition()->GetView(), "InfoStats", Lines{"Speed", "Health"});
  // With the card's own list empty, the two stats of the unit are all that is left.
  Set(*card.GetView(), "InfoStats", Lines{});
  const auto compare = [&](bool showNewValues, bool includeUnchanged) {
    return StatsUtils::GetCardLevelUpStatViews(card, *card.GetLevelDefinition(0), *card.GetLevelDefinition(1),
                                               showNewValues, includeUnchanged, CardStatType::Info);
  };
  const float before = card.GetUnitDefinition()->GetLevelDefinition(0)->GetHealth().ToFloat();
  const float after = card.GetUnitDefinition()->GetLevelDefinition(1)->GetHealth().ToFloat();
  // If health rises from 100 to 110, the first list shows 100 and the second shows 110 with a
  // bonus of 10. Speed stays the same between these levels, so it is in the first list with a
  // bonus of 0 and missing from the second.
  const StatViews all = compare(false, true), changed = compare(true, false);
  ASSERT_EQ(all.size(), 2U);
  EXPECT_EQ(all[0].GetBonus(), 0);
  EXPECT_EQ(all[1].GetFloatValue(), before);
  ASSERT_EQ(changed.size(), 1U);
  EXPECT_EQ(changed[0].GetFloatValue(), after);
  EXPECT_EQ(changed[0].GetBonus(), after - before);
}

TEST_F(Stats, EveryUpgradeOfEveryCardShowsAGain) {
  const auto& catalogs = GameCatalog::Catalogs::Instance();
  // A gain so small that it is printed as "0" does not count, because the player would not see it.
  const auto isGain = [](const StatView& stat) {
    return stat.GetBonus() > 0 && stat.GetFormattedBonus() != "0";
  };
  for (const auto& card : catalogs.GetCards().GetEntries()) {
    const int levels = catalogs.GetCardsParametersLevels().GetMaxCardLevelByRarity(card->GetCardRarity());
    // Compares neighbouring levels. With 3 levels these are 0 with 1 and 1 with 2, and one visible
    // gain is enough for each step.
    for (int level = 1; level < levels; level++) {
      const StatViews changed = StatsUtils::GetCardLevelUpStatViews(
          *card, *card->GetLevelDefinition(level - 1), *card->GetLevelDefinition(level), false, false,
          CardStatType::Info);
      EXPECT_TRUE(std::ranges::any_of(changed, isGain)) << card->GetId() << " at level " << level;
    }
  }
}

}  // namespace Game

/*
 * Installs game and view catalogs from JSON and checks what becomes of sound, faulty and hostile
 * numbers and links. The fixture builds documents in which the lists a test does not give are
 * empty, installs them as the shared root, and hands out the lines logged meanwhile. Faults of
 * entries are expected as log lines, faults of structure or size as exceptions. The view catalogs
 * refer to the installed game catalogs, so those have to be installed first. The last tests damage
 * the shipped documents member by member.
 */
#include <nlohmann/json.hpp>

#include "engine/registry/Json.h"
#include "foundation/reflection/ReflectionHelper.h"
#include "model/RegisterModel.h"
#include "model/catalogs/CatalogCache.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"
#include "tests/foundation/HeadlessTest.h"
#include "tests/model/ShippedCatalogs.h"

namespace GameCatalog {
namespace {

// Tests reach the installed root through the static Instance methods, so each Install replaces
// what the one before it left. References into a catalog should therefore be fetched again after
// the next Install, unless a shared pointer holds the entry.
class CatalogsTest : public HeadlessTest {
protected:
  CatalogsTest() : HeadlessTest({Game::RegisterModel}) {}

  /// A document with all these catalogs, empty but for the lists of entries that the text gives.
  static std::string Document(const std::string& entries, const Lines& keys = GAME_KEYS) {
    // A key that the text gives but the list of keys lacks is dropped without notice, so a new
    // catalog has to be added to the lists below before a test can fill it. A listed key that the
    // text lacks gets an empty array, because a document that misses a whole catalog is refused.
    const Json given = ParseJson("{" + entries + "}");
    Json document{{"Id", "test"}};
    for (const std::string& key : keys) document[key]["entries"] = given.value(key, Json::array());
    return document.dump();
  }
  static Catalogs& Install(const std::string& entries) {
    Catalogs::LoadFromJson(Document(entries));
    return Catalogs::Instance();
  }
  // Links the views to the catalogs installed at this moment.
  static const ViewCatalogs& InstallViews(const std::string& entries) {
    ViewCatalogs::LoadFromJson(Document(entries, VIEW_KEYS), Catalogs::Instance());
    return ViewCatalogs::Instance();
  }
  // Moves the lines out and leaves the log empty, so that a later check sees just what came after
  // this call.
  Lines TakeLog() { return std::exchange(logged, {}); }

  inline static const Lines GAME_KEYS{
      "GameConstants",   "PlayerLevels", "Units",    "UnitsLevels",    "CardsParametersLevels",
      "Cards",           "CardsLevels",  "Maps",     "Chests",         "ChestChances",
      "QuestDefinition", "ShopItems",    "PowerUps", "PowerUpsLevels", "TutorialProgress"};
  inline static const Lines VIEW_KEYS{"Units",     "Cards", "PowerUps", "Projectiles", "Stats",
                                      "ShopItems", "Maps",  "Chests",   "Languages",   "BotReactions"};
};

TEST_F(CatalogsTest, TheRootIsEmptyUntilOneIsInstalledAndLivesWhileItIsHeld) {
  // The order matters: asking for the instance creates an empty root, after which IsAvailable
  // answers true although nothing was loaded.
  EXPECT_FALSE(Catalogs::IsAvailable());
  EXPECT_THROW(Catalogs::Instance().GetCards(), NullReferenceException);
  EXPECT_TRUE(Catalogs::IsAvailable());

  const auto card = InstallShippedCatalogs().GetCards().FindById("Card_Cannonball");
  // Weak pointers watch the old root and a card that nobody else holds, while the cannonball card
  // above is held by a shared pointer.
  const std::weak_ptr<Catalogs> old = Catalogs::Instance().shared_from_this();
  const std::weak_ptr<CardDefinition> other = Catalogs::Instance().GetCards().FindById("Card_Barge");
  Install("");
  // Both expire once another root is installed. A ring of owning pointers between definitions
  // would keep them alive and fail here. The held card must still reach its power-up, the nested
  // one and its level, so its links have to own what they lead to.
  EXPECT_TRUE(old.expired() && other.expired());
  EXPECT_GT(card->GetPowerUpDefinition()->GetNestedPowerUps()[0]->GetLevelDefinition(1)->GetDamage(),
            fint::zero);
}

TEST_F(CatalogsTest, FaultsOfEntriesAreLoggedAndTheEntriesStay) {
  // Each entry is faulty in a chosen way. The group h belongs to no unit, while g is the group of
  // u itself. The level x0 has the smallest health above zero, so its one fault is the unknown
  // unit. Both maps lack a number and so share 0. The chests repeat an id and have an empty one.
  const Catalogs& catalogs = Install(R"(
    "Chests": [{"Id": "c", "duration": 1}, {"Id": "c", "Duration": 2}, {"Id": ""}],
    "Maps": [{"Id": "m"}, {"Id": "n"}],
    "Units": [{"Id": "u", "AttackType": "Ranged", "GroupId": "g", "AttackGroupPriorities": ["g", "h"]}, {"Id": "v"}],
    "UnitsLevels": [{"Id": "u0", "UnitId": "u"}, {"Id": "x0", "UnitId": "x", "Health": {"raw": 1}}],
    "CardsParametersLevels": [{"Id": "p", "Level": 1}],
    "Cards": [{"Id": "a", "CardAction": 1}, {"Id": "b", "CardAction": 2, "UnitId": "x"},
              {"Id": "c", "UnitId": "u", "PowerUpId": "x", "Enabled": true}],
    "CardsLevels": [{"Id": "a0", "CardId": "a"}, {"Id": "c0", "CardId": "c"}, {"Id": "x0", "CardId": "x"}],
    "ShopItems": [{"Id": "s", "ItemType": "CHEST", "ItemId": "x"}, {"Id": "t", "ItemType": "CARD", "ItemId": "x"}],
    "PowerUps": [{"Id": "p"}],
    "PowerUpsLevels": [{"Id": "x0", "PowerUpId": "x"}])");
  // The order of the lines is part of the check: faults found in the entries themselves come
  // before those found when levels and links are put together. Card c needs two unit levels
  // because the parameters reach level 1, and levels count from 0, but unit u has just u0.
  EXPECT_EQ(
      TakeLog(),
      (Lines{
          "Error: UnitDefinition u : Attacking group priority not found in any unit: h",
          "Error: UnitLevelDefinition u0 : Invalid health (must be above 0)",
          "Error: UnitLevelDefinition u0 : Invalid projectile speed: " + fint::zero.ToString(),
          "Error: UnitLevelDefinition x0 : Invalid unit id: x",
          "Error: CardDefinition a : Can't have an empty unit id in a SpawnUnit card",
          "Error: CardDefinition b : Invalid unit id: x",
          "Error: CardDefinition b : Can't have an empty power up id in a UsePowerUp card",
          "Error: CardLevelDefinition x0 : Invalid card id: x",
          "Error: Duplicated MapNumber 0 in catalog MapsCatalog",
          "Error: Duplicated Id c in catalog ChestsCatalog", "Error: ChestDefinition: Invalid Id ",
          "Error: ShopItemDefinition s : Invalid chest itemId: x",
          "Error: ShopItemDefinition t : Invalid card itemId: x",
          "Error: UnitDefinition v : Missing level definitions for unit v",
          "Error: CardDefinition b : Missing level definitions for card b",
          "Error: CardDefinition c : No PowerUpDefinition for PowerUpId x for card c",
          "Error: CardDefinition c : Unit u used by card c requires 2 unit levels, but the unit has 1 levels",
          "Error: PowerUpDefinition p : Missing level definitions for power up p",
          "Error: PowerUpLevelDefinition x0 : No PowerUpDefinition for powerUpId x"}));
  // Of two entries with the same id the lookup gives the first, whose duration is 1. Its key is
  // written in lower case and is read all the same.
  EXPECT_EQ(catalogs.GetChests().FindById("c")->GetDuration(), 1);
  EXPECT_NE(catalogs.GetChests().FindById(""), nullptr);
  // Card b was kept without a level, so there is nothing to which the request could be clamped.
  EXPECT_THROW(catalogs.GetCards().FindById("b")->GetLevelDefinition(0), InvalidOperationException);

  // None of these ids exists in the game catalogs. The map view y is not enabled and is therefore
  // not reported, unlike x.
  InstallViews(
      R"("Units": [{"Id": "x"}], "Cards": [{"Id": "x"}], "PowerUps": [{"Id": "x"}], "ShopItems": [{"Id": "x"}],
                  "Maps": [{"Id": "x", "Enabled": true}, {"Id": "y"}], "Chests": [{"Id": "x"}])");
  // What a missing view gives differs by kind: a card and a power-up answer with an empty view, a
  // unit with null. Asking for the card's view is also what logs the warning at the end of the
  // list, which is why cards b and c have none.
  EXPECT_EQ(catalogs.GetCards().FindById("a")->GetView()->GetIcon(), "");
  EXPECT_EQ(catalogs.GetPowerUps().FindById("p")->GetView()->GetBlueprint(), "");
  EXPECT_EQ(catalogs.GetUnits().FindById("u")->GetView(), nullptr);
  EXPECT_EQ(
      logged,
      (Lines{"Error: UnitViewDefinition x : No UnitDefinition with id x found in Units catalog",
             "Error: CardViewDefinition x : No CardDefinition with id x found in Cards catalog",
             "Error: PowerUpViewDefinition x : No PowerUpDefinition with id x found in PowerUps catalog",
             "Error: ShopItemViewDefinition x : No ShopItem with id x found in ShopItems catalog",
             "Error: MapViewDefinition x : No Map with id x found in Maps catalog",
             "Error: ChestViewDefinition x : No Chest with id x found in Chests catalog",
             "Warning: Missing CardViewDefinition for a"}));
}

// FindCardById and FindUnitById hide entries that a battle could not use, whereas FindById returns
// them as they are. The definition named bare has no levels, neither as a unit nor as a power-up,
// and outer has a level of its own but nests bare.
TEST_F(CatalogsTest, TheRulesGetNothingThatLacksLevels) {
  const Catalogs& catalogs = Install(R"(
    "Units": [{"Id": "u", "AttackPowerUpId": "bare", "DeathPowerUpId": "outer"}, {"Id": "bare"}],
    "UnitsLevels": [{"Id": "u0", "UnitId": "u"}],
    "PowerUps": [{"Id": "bare"}, {"Id": "outer", "NestedPowerUpIds": ["gone", "bare"]}],
    "PowerUpsLevels": [{"Id": "outer0", "PowerUpId": "outer"}],
    "Cards": [{"Id": "a", "UnitId": "u"}, {"Id": "b", "UnitId": "bare"}, {"Id": "c", "PowerUpId": "bare"},
              {"Id": "d", "UnitId": "u"}, {"Id": "e", "PowerUpId": "outer"}],
    "CardsLevels": [{"Id": "a0", "CardId": "a"}, {"Id": "b0", "CardId": "b"}, {"Id": "c0", "CardId": "c"},
                    {"Id": "e0", "CardId": "e"}])");
  EXPECT_NE(catalogs.GetCards().FindCardById("a"), nullptr);
  // Card b fails through its unit, c through its power-up, d for want of a card level, and e
  // through a power-up nested in its own.
  for (const char* id : {"b", "c", "d", "e", "unknown"})
    EXPECT_EQ(catalogs.GetCards().FindCardById(id), nullptr) << id;
  EXPECT_EQ(catalogs.GetUnits().FindUnitById("bare"), nullptr);
  const UnitDefinition* unit = catalogs.GetUnits().FindUnitById("u");
  ASSERT_NE(unit, nullptr);
  // The unit stays usable, but its links to power-ups that lack levels, directly or through a
  // nested one, answer null.
  EXPECT_EQ(unit->GetAttackPowerUpDefinition(), nullptr);
  EXPECT_EQ(unit->GetDeathPowerUpDefinition(), nullptr);
}

TEST_F(CatalogsTest, CompletingLevelsCannotExhaustTheMemory) {
  // Each card is filled up to level 999, which makes 1000 levels. Five cards need 5000 and pass, a
  // thousand cards would need a million. The count is not the sole limit: one card with an id of
  // 100,000 characters is refused too, since each added level gets an id built from that of its
  // card.
  const auto install = [](int count, const std::string& prefix) {
    std::string cards, levels;
    for (int i = 0; i < count; ++i) {
      // The id carries its own quotation marks, so it can go straight into the JSON text, and the
      // comma is left out before the first entry.
      const std::string id = '"' + prefix + std::to_string(i) + '"', comma = i > 0 ? "," : "";
      cards += comma + R"({"Id": )" + id + "}";
      levels += comma + R"({"Id": )" + id + R"(, "CardId": )" + id + "}";
    }
    Catalogs::LoadFromJson(Document(R"("CardsParametersLevels": [{"Id": "p", "Level": 999}], "Cards": [)" +
                                    cards + R"(], "CardsLevels": [)" + levels + "]"));
  };
  EXPECT_NO_THROW(install(5, "card"));
  EXPECT_THROW(install(1000, "card"), ArgumentException);
  EXPECT_THROW(install(1, std::string(100'000, 'c')), ArgumentException);
}

TEST_F(CatalogsTest, FaultsOfStructureStopTheInstallationAndLeaveTheRootInstalled) {
  // In order: a root without most of its catalogs, an entry without an id, a null entry, two
  // player levels with the same level, two parameters with the same rarity and level, a rarity of
  // 4, and a level far too high. The pairs clash because both entries leave the level at 0.
  for (const std::string& document :
       {Document("", {"Cards"}), Document(R"("Maps": [{}])"), Document(R"("Maps": [null])"),
        Document(R"("PlayerLevels": [{"Id": "a"}, {"Id": "b"}])"),
        Document(R"("CardsParametersLevels": [{"Id": "a"}, {"Id": "b"}])"),
        Document(R"("CardsParametersLevels": [{"Id": "a", "CardRarity": 4}])"),
        Document(R"("CardsParametersLevels": [{"Id": "a", "Level": 2000000000}])")}) {
    // Earlier documents carry the same id, so without the reset a root left from the round before
    // would satisfy the check of the id.
    Catalogs::Reset();
    EXPECT_THROW(Catalogs::LoadFromJson(document), Exception) << document;
    EXPECT_EQ(Catalogs::Instance().GetId(), "test");
  }
}

TEST_F(CatalogsTest, CardLevelsAreCompletedOnceAndRequestsAreClamped) {
  // Card a is common and has two levels, while the parameters for its rarity reach level 3, so a-2
  // and a-3 are added. Card b is rare, its parameters stop at level 0, and its two levels are kept
  // as they are.
  Catalogs& catalogs = Install(R"(
    "CardsParametersLevels": [{"Id": "c3", "Level": 3}, {"Id": "r0", "CardRarity": "Rare"}],
    "Cards": [{"Id": "a"}, {"Id": "b", "CardRarity": "Rare"}],
    "CardsLevels": [{"Id": "a0", "CardId": "a"}, {"Id": "a1", "CardId": "a", "Level": 7, "UnitsAmount": 3, "UnitsLevel": 5},
                    {"Id": "b0", "CardId": "b"}, {"Id": "b1", "CardId": "b"}])");
  // Install has already completed the levels. A second run must leave the count at 6, which is
  // four for a and two for b.
  catalogs.Init();
  EXPECT_EQ(catalogs.GetCardsLevels().GetEntries().size(), 6U);
  // Added levels are among the entries and can be reached from their card, but not through the
  // lookup by id.
  EXPECT_EQ(catalogs.GetCardsLevels().FindById("a-3"), nullptr);
  EXPECT_EQ(catalogs.GetCardsLevels().FindAllLevelsByCardId("b").size(), 2U);
  EXPECT_EQ(catalogs.GetCardsParametersLevels().FindByRarityAndLevel(CardRarity::Common, 4), nullptr);

  // An unknown id keeps its place in the result, so a is still the second item.
  const auto card = catalogs.GetCards().FindByIds({"x", "a"})[1];
  const CardLevelDefinition& last = *card->GetLevelDefinition(3);
  // The added level copies the units amount of the last given one and raises the units level by
  // one for each step: 5 at position 1 becomes 7 at position 3.
  EXPECT_EQ(std::tuple(last.GetId(), last.GetLevel(), last.GetUnitsAmount(), last.GetUnitsLevel()),
            std::tuple("a-3", 3, 3, 7));
  EXPECT_EQ(last.GetCardDefinition(), card);
  // Requests go by position and not by the Level that an entry states, which stays 7 here.
  EXPECT_EQ(card->GetLevelDefinition(1)->GetLevel(), 7);
  // Requests outside 0 to 3 are moved to the nearest end, and each one leaves a warning.
  EXPECT_EQ(card->GetLevelDefinition(-1)->GetId(), "a0");
  EXPECT_EQ(card->GetLevelDefinition(4), &last);
  EXPECT_EQ(logged, (Lines{"Warning: Invalid level definition request -1 for card a",
                           "Warning: Invalid level definition request 4 for card a"}));
}

TEST_F(CatalogsTest, NumbersThatWouldFreezeABattleAreLoggedAndHeld) {
  // A raw value of 4096 stands for one, so the size of 262145 lies one step above the limit of 64.
  // The health is set to the least valid value to keep its own error out of the log.
  const Catalogs& catalogs = Install(R"(
    "Units": [{"Id": "u", "Size": {"raw": 262145}}],
    "UnitsLevels": [{"Id": "u0", "UnitId": "u", "Health": {"raw": 1}, "MoveSpeed": {"raw": -9000000000000000000}}],
    "Cards": [{"Id": "a"}],
    "CardsLevels": [{"Id": "a0", "CardId": "a", "UnitsAmount": 2000000000},
                    {"Id": "a1", "CardId": "a", "UnitsAmount": -2147483648}],
    "PowerUps": [{"Id": "p", "Amount": 101, "Radius": {"raw": 300000}},
                 {"Id": "b", "PowerUpType": "Boomerang", "Radius": {"raw": 300000}}],
    "PowerUpsLevels": [{"Id": "p0", "PowerUpId": "p"}, {"Id": "b0", "PowerUpId": "b"}])");
  const fint most = fint::CreateFromInt(64);
  EXPECT_EQ(catalogs.GetUnits().FindById("u")->GetSize(), most);
  // The limit holds in both directions and the sign is kept.
  EXPECT_EQ(catalogs.GetUnitsLevels().FindById("u0")->GetMoveSpeed(), -most);
  EXPECT_EQ(catalogs.GetCardsLevels().FindById("a0")->GetUnitsAmount(), 100);
  // A negative amount becomes 0 without a line in the log, unlike the one above the limit.
  EXPECT_EQ(catalogs.GetCardsLevels().FindById("a1")->GetUnitsAmount(), 0);
  EXPECT_EQ(catalogs.GetPowerUps().FindById("p")->GetAmount(), 100);
  EXPECT_EQ(catalogs.GetPowerUps().FindById("p")->GetRadius().raw, 300000) << "Other effects may be as wide";
  EXPECT_EQ(catalogs.GetPowerUps().FindById("b")->GetRadius(), most);
  // Lets the number type write the expected text, so the test does not depend on its format.
  const auto text = [](std::int64_t raw) { return fint::CreateRaw(raw).ToString(); };
  EXPECT_EQ(logged,
            (Lines{"Error: UnitDefinition u : Invalid size: " + text(262145),
                   "Error: UnitLevelDefinition u0 : Invalid move speed: " + text(-9000000000000000000),
                   "Error: CardLevelDefinition a0 : Invalid units amount: 2000000000",
                   "Error: PowerUpDefinition p : Invalid amount: 101",
                   "Error: PowerUpDefinition b : Invalid radius: " + text(300000)}));
}

TEST_F(CatalogsTest, TheLinkThatClosesACircleOfPowerUpsIsLeftOut) {
  // There are two circles. Power-up a nests b, which nests a again, and a also nests c, whose unit
  // u names a as its death power-up. The walk starts at a, so the links back to it, from b and
  // from u, are the ones left out.
  Catalogs& catalogs = Install(R"(
    "PowerUps": [{"Id": "a", "NestedPowerUpIds": ["b", "x", "c", "c"]}, {"Id": "b", "NestedPowerUpIds": ["a", "c"]},
                 {"Id": "c", "UnitId": "u"}, {"Id": "d"}],
    "PowerUpsLevels": [{"Id": "d0", "PowerUpId": "d"}],
    "Units": [{"Id": "u", "SpawnPowerUpId": "d", "DeathPowerUpId": "a"}])");
  // Installing has logged these lines once. Running Init again shows that the links are built
  // afresh and the same two errors return.
  logged.clear();
  catalogs.Init();
  // The entries have no levels because they do not matter here, so the lines about that are taken
  // out.
  std::erase_if(logged,
                [](const std::string& line) { return line.find("Missing level") != std::string::npos; });
  EXPECT_EQ(logged, (Lines{"Error: PowerUpDefinition b : Circular reference to power up a",
                           "Error: UnitDefinition u : Circular reference to power up a"}));

  using PowerUps = std::vector<const IPowerUpDefinition*>;
  const auto find = [&](const char* id) { return catalogs.GetPowerUps().FindById(id).get(); };
  // An unknown id leaves a null in its place, and a repeated id is kept twice. A circular link, by
  // contrast, is removed without a gap, as the list of b shows.
  EXPECT_EQ(find("a")->GetNestedPowerUps(), (PowerUps{find("b"), nullptr, find("c"), find("c")}));
  EXPECT_EQ(find("b")->GetNestedPowerUps(), PowerUps{find("c")});
  // Reflection has to show the same list, without the link that was left out.
  const Value nested = ReflectionHelper::GetProperty(find("b"), "NestedPowerUps");
  EXPECT_EQ(nested.Get<std::vector<std::shared_ptr<PowerUpDefinition>>>().at(0).get(), find("c"));
  // Power-up d leads nowhere else, so the spawn link of the same unit survives.
  EXPECT_EQ(catalogs.GetUnits().FindById("u")->GetSpawnPowerUpDefinition(), find("d"));
  EXPECT_EQ(catalogs.GetUnits().FindById("u")->GetDeathPowerUpDefinition(), nullptr);
}

TEST_F(CatalogsTest, PowerUpsThatLeadToTooManyOthersStopTheInstallation) {
  // Each power-up nests the next one so many times.
  const auto chain = [](int length, int times) {
    Json powerUps = Json::array();
    // The last power-up names an id that does not exist, which ends the chain.
    for (int i = 0; i < length; ++i)
      powerUps.push_back(
          {{"Id", std::to_string(i)}, {"NestedPowerUpIds", Lines(times, std::to_string(i + 1))}});
    return R"("PowerUps": )" + powerUps.dump();
  };
  // Five power-ups nested three times each lead to 1 + 3 + 9 + 27 + 81 = 121 in total, which is
  // accepted.
  EXPECT_NO_THROW(Install(chain(5, 3)));
  // Doubling at each of 40 steps would reach the last power-up in 2 to the power of 39 ways, so
  // the document is small but its effect is not.
  EXPECT_THROW(Install(chain(40, 2)), ArgumentException);
  // Here nothing multiplies, and the length of the chain alone is too much.
  EXPECT_THROW(Install(chain(501, 1)), ArgumentException);
  logged.clear();
}

TEST_F(CatalogsTest, UnitsThatSpawnTooManyOthersStopTheInstallation) {
  // The amount stands on the second level of the card, so the check has to look beyond the first
  // one. Each deployed unit sets off the power-up when it dies, and so the two numbers multiply.
  const auto install = [](int deployed, int spawned) {
    Install(R"("Units": [{"Id": "u", "DeathPowerUpId": "p"}, {"Id": "v"}],
               "Cards": [{"Id": "a", "CardAction": "SpawnUnit", "UnitId": "u"}],
               "CardsLevels": [{"Id": "a0", "CardId": "a"}, {"Id": "a1", "CardId": "a", "UnitsAmount": )" +
            std::to_string(deployed) +
            R"(}], "PowerUps": [{"Id": "p", "PowerUpType": "SpawnUnit", "UnitId": "v", "Amount": )" +
            std::to_string(spawned) + "}]");
  };
  EXPECT_NO_THROW(install(20, 23));  // 20 units, a power-up, and 460 other units
  // One more unit for each death makes 20 + 1 + 480 = 501, against 481 in the accepted case.
  EXPECT_THROW(install(20, 24), ArgumentException);
  EXPECT_THROW(install(100, 100), ArgumentException);
  logged.clear();
}

TEST_F(CatalogsTest, AHugeNumberOfChestSlotsIsRefused) {
  Install(R"("GameConstants": [{"Id": "MaxChests", "Value": "2000000000"}])");
  // The refused value leaves the constant at its default of 4, and the fault is logged instead of
  // stopping the installation.
  EXPECT_EQ(GamePlayer::GameData::GetGameConstants().GetMaxChests(), 4);
  EXPECT_EQ(TakeLog(),
            Lines{"Error: Exception initializing game constant MaxChests: Too many slots: 2000000000"});
}

TEST_F(CatalogsTest, EveryConstantOfTheShippedCatalogIsRead) {
  // The reference stays valid through the installations below. They change the values behind it,
  // which is what the row functions observe.
  const GameConstants& constants = GamePlayer::GameData::GetGameConstants();
  // Builds the expected number from hundredths, so 50 is 0.5 and 4500 is 45, without going through
  // floating point.
  const auto number = [](int hundredths) { return fint::CreateFromBase100(hundredths); };
  // Each row pairs a constant and a text value with a function that tells whether the value has
  // arrived. The value must differ from both the default and the shipped one, or the check before
  // the installation fails. The three AI delays are written in hundredths in the catalog, so 110
  // is expected as 1.1, while the other durations are plain numbers.
  const struct {
    std::string id, value;
    std::function<bool()> taken;
  } rows[] = {
      {"StartingEnergy", "3", [&] { return constants.GetStartingEnergy() == 3; }},
      {"MaxEnergy", "12", [&] { return constants.GetMaxEnergy() == 12; }},
      {"EnergyPerSecond", "0.5", [&] { return constants.GetEnergyPerSecond() == number(50); }},
      {"NumberOfCardsInDeck", "6", [&] { return constants.GetNumberOfCardsInDeck() == 6; }},
      {"LastMinuteDuration", "45", [&] { return constants.GetLastMinuteDuration() == number(4500); }},
      {"LastMinuteEnergyMultiplier", "2.5",
       [&] { return constants.GetLastMinuteEnergyMultiplier() == number(250); }},
      {"MaxChests", "3", [&] { return constants.GetMaxChests() == 3; }},
      {"MaxOpeningChests", "2", [&] { return constants.GetMaxOpeningChests() == 2; }},
      {"CardCastDelay", "1.5", [&] { return constants.GetCardCastDelay() == number(150); }},
      {"BattleDuration", "200", [&] { return constants.GetBattleDuration() == 200; }},
      {"SuddenDeathDuration", "50", [&] { return constants.GetSuddenDeathDuration() == 50; }},
      {"OpeningChestSpeedupCostGems", "4", [&] { return constants.GetOpeningChestSpeedupCostGems() == 4; }},
      {"OpeningChestSpeedupCostSeconds", "500",
       [&] { return constants.GetOpeningChestSpeedupCostSeconds() == 500; }},
      {"FreeChestId", "free", [&] { return constants.GetFreeChestId() == "free"; }},
      {"QuestChestId", "quest", [&] { return constants.GetQuestChestId() == "quest"; }},
      {"TimeBetweenFreeChestsInSeconds", "60",
       [&] { return constants.GetTimeBetweenFreeChestsInSeconds() == 60; }},
      {"MaxFreeChests", "5", [&] { return constants.GetMaxFreeChests() == 5; }},
      {"AIFirstTurnDelay", "110", [&] { return constants.GetAiFirstTurnDelay() == number(110); }},
      {"AIMinDelayBetweenTurns", "120", [&] { return constants.GetAiMinDelayBetweenTurns() == number(120); }},
      {"AIMaxDelayBetweenTurns", "130", [&] { return constants.GetAiMaxDelayBetweenTurns() == number(130); }},
      {"TrainingMapId", "map", [&] { return constants.GetTrainingMapId() == "map"; }},
      {"TutorialAvailable", "false", [&] { return !constants.TutorialAvailable(); }},
  };
  Lines shipped, known{"StartingCards"};  // which only the offline server reads
  for (const auto& constant : InstallShippedCatalogs().GetGameConstants().GetEntries())
    shipped.push_back(constant->GetId());
  for (const auto& [id, value, taken] : rows) {
    known.push_back(id);
    // Must be false first, otherwise the check after the installation would pass without the
    // constant having been read.
    EXPECT_FALSE(taken()) << id;
    Install(R"("GameConstants": [{"Id": ")" + id + R"(", "Value": ")" + value + "\"}]");
    EXPECT_TRUE(taken()) << id;
  }
  // Compares both ways, whatever the order: a shipped constant without a row fails, and so does a
  // row whose constant is no longer shipped.
  EXPECT_TRUE(std::ranges::is_permutation(shipped, known)) << testing::PrintToString(shipped);
}

TEST_F(CatalogsTest, ConstantsKeepTheirValueWhereACatalogHasNoneOrAnUnreadableOne) {
  const GameConstants& constants = GamePlayer::GameData::GetGameConstants();
  // Of the two MaxChests entries the later one takes effect, and its blanks and plus sign are
  // accepted, so the value is 5. The id maxEnergy differs in case and sets nothing. The word yes
  // counts as false and is not reported.
  Install(R"("GameConstants": [{"Id": "MaxChests", "Value": "3"}, {"Id": "MaxChests", "Value": " +5 "},
    {"Id": "AIFirstTurnDelay", "Value": "150"}, {"Id": "EnergyPerSecond", "Value": "0.5"}, {"Id": "maxEnergy", "Value": "1"},
    {"Id": "TutorialAvailable", "Value": "yes"}, {"Id": "FreeChestId", "Value": "f"}])");
  EXPECT_FALSE(constants.TutorialAvailable());
  // Also empties the log, so that the count further down covers the second installation alone.
  EXPECT_EQ(TakeLog(), Lines{"Error: Duplicated Id MaxChests in catalog GameConstantsCatalog"});

  // The number is too large for an int, the delay is not a whole number, and EnergyPerSecond has
  // no value. Each leaves one line in the log and the value of the first installation in place.
  Install(
      R"("GameConstants": [{"Id": "MaxChests", "Value": "3000000000"}, {"Id": "AIFirstTurnDelay", "Value": "2.5"},
    {"Id": "EnergyPerSecond"}, {"Id": "TutorialAvailable", "Value": "TRUE"}])");
  EXPECT_EQ(constants.GetMaxChests(), 5);
  // With 4096 for one, the delay kept from the text 150 is 1.5, or 6144, and the energy kept from
  // 0.5 is 2048.
  EXPECT_EQ(constants.GetAiFirstTurnDelay().raw, 6144);
  EXPECT_EQ(constants.GetEnergyPerSecond().raw, 2048);
  // Still the default, since the first catalog spelled the id differently and this one leaves it
  // out.
  EXPECT_EQ(constants.GetMaxEnergy(), 10);
  EXPECT_EQ(constants.GetFreeChestId(), "f");
  EXPECT_TRUE(constants.TutorialAvailable());
  // Stops the test on another count, because the next line reads the first entry.
  ASSERT_EQ(logged.size(), 3U);
  EXPECT_TRUE(logged[0].starts_with("Error: Exception initializing game constant MaxChests: "));
}

TEST_F(CatalogsTest, LookupsAndDerivedValues) {
  const Catalogs& catalogs = Install(R"(
    "Maps": [{"Id": "c", "MapNumber": 2, "MMR": 400}, {"Id": "a", "MMR": 100}, {"Id": "d", "MapNumber": 3, "MMR": 400}],
    "PlayerLevels": [{"Id": "a", "Level": 29}, {"Id": "b"}],
    "Units": [{"Id": "u", "Layer": "Air"}],
    "UnitsLevels": [{"Id": "u0", "UnitId": "u", "AttackDamage": {"raw": 40960}, "AttackDelay": {"raw": 8192}, "EffectParameters": "a:1,b:2:3,c,a:4,"},
                    {"Id": "u1", "UnitId": "u", "AttackDamage": {"raw": 40960}}],
    "ChestChances": [{"Id": "a", "ChestType": "c", "Gold": 7, "GoldTolerance": 50, "Common": 1, "Rare": 2, "RareAdditionalAmount": 4},
                     {"Id": "b", "ChestType": "c", "MapNumber": 1, "Gems": 2147483647, "GemsTolerance": 20, "Epic": 2147483647, "Rare": 1}],
    "Cards": [{"Id": "a"}, {"Id": "b", "CardRarity": "Rare"}],
    "ShopItems": [{"Id": "a", "ItemQuantity": 1}, {"Id": "b", "ItemQuantity": 1}, {"Id": "c", "ItemType": "CARD", "ItemId": "b"}],
    "TutorialProgress": [{"Id": "t", "ChestId": "c", "Gold": 9, "Cards": "a:2,a:3,b:1,b:x,b,x:1,b:1:1", "RandomEpic": 1}])");
  // A rating below that of every map still gets the lowest map. From 400 on two maps qualify, and
  // d, which has the higher number, wins over c.
  for (const auto& [mmr, id] : {std::pair{50, "a"}, {399, "a"}, {400, "d"}})
    EXPECT_EQ(catalogs.GetMaps().FindByMMR(mmr)->GetId(), id);
  EXPECT_EQ(catalogs.GetMaps().FindByMapNumber(1), nullptr);
  // Levels count from 0, so a highest level of 29 makes 30.
  EXPECT_EQ(catalogs.GetPlayerLevels().GetMaxLevel(), 30);

  const auto unit = catalogs.GetUnits().FindById("u");
  // Air is layer 1, and the mask has the bit of that layer set, which gives 2.
  EXPECT_EQ(unit->GetMovementCollisionMask(), 2);
  // Damage 40960 is 10 and delay 8192 is 2, which makes 5 per second. The other level has no delay
  // and must give zero instead of a division by zero.
  EXPECT_EQ(unit->GetLevelDefinition(0)->GetDPS().ToInt(), 5);
  EXPECT_EQ(unit->GetLevelDefinition(1)->GetDPS(), fint::zero);
  // A pair without a colon is dropped, a second colon ends the value, so b is 2, and a later pair
  // replaces an earlier one, so a is 4.
  EXPECT_EQ(unit->GetLevelDefinition(0)->GetEffectParameters(),
            (std::map<std::string, std::string>{{"a", "4"}, {"b", "2"}}));

  const auto small = catalogs.GetChestsChances().FindChancesByChestTypeAndMapNumber("c", 0);
  // The tolerance is the width of the whole range, half of it on each side: 7 with 50 percent
  // spans 5.25 to 8.75, cut to 5 and 8. The cards add up to 1 + 2 = 3, or 7 with the 4 additional
  // ones.
  EXPECT_EQ(std::tuple(small->GetMinGold(), small->GetMaxGold(), small->GetMinCards(), small->GetMaxCards()),
            std::tuple(5, 8, 3, 7));
  const auto huge = catalogs.GetChestsChances().FindChancesByChestTypeAndMapNumber("c", 1);
  // Both sums would pass the largest int, the gems through their tolerance and the cards through
  // the rare one added, and are held at that limit.
  EXPECT_EQ(std::tuple(huge->GetMaxGems(), huge->GetMinCards()), std::tuple(2147483647, 2147483647));
  // The list of cards is counted by rarity: a appears with 2 and 3, giving 5 common cards, and b
  // with 1, giving one rare card. Pairs with an unknown card, no number or too many colons add
  // nothing. The epic card comes from RandomEpic, and the id is that of the chest.
  const auto fixed = catalogs.GetTutorialProgress().FindById("t")->GetChances();
  EXPECT_EQ(
      std::tuple(fixed->GetId(), fixed->GetMaxGold(), fixed->GetCommon(), fixed->GetRare(), fixed->GetEpic()),
      std::tuple("c", 9, 5, 1, 1));

  const auto& items = catalogs.GetShopItems().GetEntries();
  // The ids differ, yet the items are equal, so equality goes by the other members. Equal items
  // must also have equal hash codes to work as keys.
  EXPECT_TRUE(*items[0] == *items[1] && items[0]->GetHashCode() == items[1]->GetHashCode());
  EXPECT_FALSE(*items[0] == *items[2]);
  EXPECT_EQ(items[2]->GetItemCard()->GetId(), "b");
}

TEST_F(CatalogsTest, StatsThatAreWordsAndReactions) {
  // A speed on a border still belongs to the slower word: 0.59 is slow and 0.591 medium, 1.56 is
  // very fast and 1.561 ultra fast.
  for (const auto& [speed, word] : {std::pair{0.59F, "slow"},
                                    {0.591F, "medium"},
                                    {0.78F, "medium"},
                                    {1.17F, "fast"},
                                    {1.56F, "very_fast"},
                                    {1.561F, "ultra_fast"}})
    EXPECT_EQ(StatViewDefinition::GetSpeedLocalizationId(speed), std::string("TID_speed_") + word);

  const Catalogs& catalogs = Install(
      R"("Units": [{"Id": "none"}, {"Id": "air", "AttackLayerTargets": [1]}, {"Id": "both", "AttackLayerTargets": [1, 0]}])");
  // The unit level is a default one, so the speed is 0 and reads as slow. Property names are
  // matched without regard to case, and a property that has no word, such as Health, gives an
  // empty string.
  const auto word = [&](const char* unit, const char* property) {
    return UnitViewDefinition().GetStatView(*catalogs.GetUnits().FindById(unit), UnitLevelDefinition(),
                                            property);
  };
  EXPECT_EQ((Lines{word("none", "AttackLayerTargets"), word("air", "attacklayertargets"),
                   word("both", "AttackLayerTargets"), word("air", "MOVESPEED"), word("air", "Health")}),
            (Lines{"", "TID_target_air", "TID_target_air_ground", "TID_speed_slow", ""}));

  const auto& reactions =
      InstallViews(
          R"("BotReactions": [{"Id": "a", "ReactionTrigger": 1}, {"Id": "b", "ReactionTrigger": 1, "TargetTeam": 1},
    {"Id": "c", "ReactionTrigger": 1, "TargetTeam": 1}])")
          .GetBotReactions();
  // Entries b and c both match, and the first one is taken. Entry a has the trigger but leaves the
  // team at its default, so it does not match.
  EXPECT_EQ(
      reactions.FindReaction(Game::BotReactionTrigger::BattleWon, TargetTeamType::OpponentTeam)->GetId(),
      "b");
  EXPECT_EQ(reactions.FindReaction(Game::BotReactionTrigger::BattleStarted, TargetTeamType::SameTeam),
            nullptr);
}

TEST_F(CatalogsTest, TheCacheAnswersOnlyItsOwnVersion) {
  EXPECT_EQ(CatalogCache::GetFromCache(""), nullptr);
  CatalogCache::SaveToCache("v1", Document(""));
  EXPECT_EQ(Preferences(options.GetProfileFolder()).GetText("CachedCatalogId"), "v1");
  // The text read back must yield a root with the id that Document writes.
  EXPECT_TRUE(*CatalogCache::GetFromCache("v1") == Catalogs("test"));
  // Versions are compared with regard to case.
  EXPECT_EQ(CatalogCache::GetFromCache("V1"), nullptr);
  // Saving does not check the text. The fault shows when it is read, and then as a missing entry
  // instead of an exception.
  CatalogCache::SaveToCache("v1", "no JSON");
  EXPECT_EQ(CatalogCache::GetFromCache("v1"), nullptr);
  CatalogCache::ClearCache();
  // Opens the preferences anew, so the check sees what was stored and not the state of an object
  // kept from before.
  EXPECT_FALSE(Preferences(options.GetProfileFolder()).Has("CacheCatalogJson"));
}

/// Damages the shipped documents, one kind of member at a time and in all entries of a catalog at once.
class DamagedCatalogs : public CatalogsTest {
protected:
  /// The first entries of each catalog are enough to reach every link, and install much faster than all.
  static Json ReadShortened(const char* resource) {
    Json document = ParseJson(GetResources().Load<TextResource>(resource)->GetText());
    // The document also has members that are not catalogs, such as its id, which are skipped here
    // and in CountErrors.
    for (Json& catalog : document)
      if (catalog.is_object() && catalog["entries"].size() > 2)
        catalog["entries"].erase(catalog["entries"].begin() + 2, catalog["entries"].end());
    return document;
  }

  /// Calls `use` with every damaged copy of the document, and returns how often it threw.
  template <class Use>
  int CountErrors(const Json& document, Use use) {
    int errors = 0;
    for (const auto& catalog : document.items()) {
      if (!catalog.value().is_object()) continue;
      // The members are taken from the first entry, so each catalog needs at least one, and a
      // member that the first entry lacks is not damaged.
      for (const auto& member : catalog.value()["entries"][0].items())
        for (const Json& value : GetDamagedValues(member.value())) {
          // Starts from the sound document each time, so that a single member is wrong in each
          // trial.
          Json damaged = document;
          for (Json& entry : damaged[catalog.key()]["entries"]) {
            entry[member.key()] = value;
            // A null stands for a missing member and is removed, not written as null.
            if (value.is_null()) entry.erase(member.key());
          }
          try {
            // Other kinds of exception are not caught and fail the test, since damaged data may
            // raise no more than the game's own.
            use(damaged.dump());
          } catch (const Exception&) {
            errors++;
          }
        }
    }
    return errors;
  }

  /// Missing, of the wrong kind, and the extremes of its own kind.
  static std::vector<Json> GetDamagedValues(const Json& sound) {
    // An object here is a number with a raw value, so its extremes are those of 64 bits, while
    // plain numbers below get those of 32.
    if (sound.is_object()) return {nullptr, 1, {{"raw", INT64_MAX}}, {{"raw", INT64_MIN}}};
    if (sound.is_array()) return {nullptr, 1, Json::array({nullptr}), Json::array({-7})};
    if (sound.is_string()) return {nullptr, -7, ""};
    return {nullptr, "x", INT32_MAX, INT32_MIN};
  }
};

TEST_F(DamagedCatalogs, GiveLogLinesOrAnErrorAndNeverACrash) {
  // Loading alone would not reach the values worked out on request, so the calls below ask for
  // them with the extreme numbers in place. The lower bound on the errors shows that the damage
  // really reached the loader, for a count of zero would also come from damage that was ignored.
  EXPECT_GT(CountErrors(ReadShortened("Catalogs/Catalogs"),
                        [](const std::string& text) {
                          Catalogs::LoadFromJson(text);
                          const Catalogs& catalogs = Catalogs::Instance();
                          // Divides by the attack delay, which the damage may have set to zero or
                          // to an extreme.
                          for (const auto& level : catalogs.GetUnitsLevels().GetEntries()) level->GetDPS();
                          for (const auto& chances : catalogs.GetChestsChances().GetEntries())
                            std::ignore = std::tuple(chances->GetMinGold(), chances->GetMaxGems(),
                                                     chances->GetMaxCards());
                          for (const auto& step : catalogs.GetTutorialProgress().GetEntries())
                            step->GetChances();
                          catalogs.GetMaps().FindByMMR(0);
                          for (const auto& card : catalogs.GetCards().GetEntries())
                            card->GetLevelDefinition(1);
                        }),
            100);

  // The loop above leaves a damaged root behind, so the sound catalogs are installed again before
  // the views are linked to them.
  const Catalogs& catalogs = InstallShippedCatalogs();
  EXPECT_GT(CountErrors(ReadShortened("Catalogs/ViewCatalogs"),
                        [&](const std::string& text) { ViewCatalogs::LoadFromJson(text, catalogs); }),
            30);
  // Texts without any catalogs: nothing, a null, a list, a cut-off object and an empty one. Each
  // has to raise the game's own exception.
  for (const char* text : {"", "null", "[]", "{", "{}"}) {
    EXPECT_THROW(ViewCatalogs::LoadFromJson(text, catalogs), Exception) << text;
  }
}

}  // namespace
}  // namespace GameCatalog

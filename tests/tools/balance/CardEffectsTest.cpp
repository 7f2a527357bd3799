// A card that does nothing hardly stands out in the balance table, so each one is played here in a small
// scene and compared with the same scene without it.

#include <climits>
#include <map>
#include <sstream>

#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/rules/units/MainShipUnit.h"
#include "model/RegisterModel.h"
#include "tests/foundation/HeadlessTest.h"
#include "tests/model/ShippedCatalogs.h"
#include "tools/balance/BalanceTable.h"

namespace GameBalance {
namespace {

constexpr PlayerTeam OWN = PlayerTeam::Team1, RIVAL = PlayerTeam::Team2;

enum class Aim { Home, OwnCompanion, RivalCompanion, BehindHome };
enum class Outcome { HarmsRivalShips, SavesOwnShips };

// A scene is played twice, with and without its card. The outcome picks whose health is compared,
// and a scene that saves ships also gets a raid by the rival.
struct CardScene {
  std::string card;
  Aim aim;
  Outcome outcome;
  // Counts from the moment the card is played and includes the two seconds that pass before the
  // units are counted, so it must be at least 2.
  int seconds;
  // Stays 0 for a card that adds no unit. In a raid scene it also decides where the raid lands.
  int unitsSpawned = 0;
};

// clang-format off
const CardScene SCENES[] = {
  {"Card_Pincer",     Aim::Home,           Outcome::HarmsRivalShips, 30, 2},
  {"Card_Needle",     Aim::Home,           Outcome::HarmsRivalShips, 30, 2},
  {"Card_Swift",      Aim::Home,           Outcome::HarmsRivalShips, 20, 2},
  {"Card_Shoal",      Aim::Home,           Outcome::HarmsRivalShips, 25, 5},
  {"Card_Barge",      Aim::Home,           Outcome::HarmsRivalShips, 40, 1},
  {"Card_Lighthouse", Aim::Home,           Outcome::HarmsRivalShips, 40, 1},
  {"Card_Narwhal",    Aim::BehindHome,     Outcome::HarmsRivalShips, 45, 1},
  {"Card_Stowaways",  Aim::RivalCompanion, Outcome::HarmsRivalShips,  6, 3},
  {"Card_Cannonball", Aim::RivalCompanion, Outcome::HarmsRivalShips,  6},
  {"Card_Torpedo",    Aim::RivalCompanion, Outcome::HarmsRivalShips, 12},
  {"Card_Squall",     Aim::RivalCompanion, Outcome::HarmsRivalShips,  6},
  {"Card_Anchor",     Aim::RivalCompanion, Outcome::HarmsRivalShips,  6},
  {"Card_Harpoons",   Aim::RivalCompanion, Outcome::HarmsRivalShips,  6},
  {"Card_Sunbeam",    Aim::RivalCompanion, Outcome::HarmsRivalShips,  6},
  {"Card_Hailstorm",  Aim::RivalCompanion, Outcome::HarmsRivalShips,  6},
  {"Card_Mender",     Aim::Home,           Outcome::SavesOwnShips,   25, 1},
  {"Card_Urchin",     Aim::Home,           Outcome::SavesOwnShips,   15, 1},
  {"Card_Bubble",     Aim::Home,           Outcome::SavesOwnShips,   15},
  {"Card_Tailwind",   Aim::OwnCompanion,   Outcome::SavesOwnShips,   15},
  {"Card_ColdSnap",   Aim::OwnCompanion,   Outcome::SavesOwnShips,   15},
};
// clang-format on

/// Finds the fewest steps between two attacks of a ship.
struct AttackClock final : WorldAttackingEntityListener {
  // The unit keeps a pointer to this clock, so the clock must stay at its address for as long as
  // the unit can attack.
  AttackClock(Unit& attacker, int& fewest) : unit(attacker), fewestSteps(fewest) {
    unit.attackingListener = this;
  }

  void OnAttackTarget(WorldEntity*) override {
    const int step = unit.GetSimulationTime().GetStep();
    // A last step of 0 means that no attack has been seen yet. Attacks at steps 40, 70 and 95 give
    // gaps of 30 and 25, which leaves 25.
    if (lastStep > 0) fewestSteps = std::min(fewestSteps, step - lastStep);
    lastStep = step;
  }
  void OnAttackStart(WorldEntity*) override {}
  void OnAttackCanceled() override {}
  void OnSpawnProjectile(Projectile&) override {}
  void OnDamageTarget(WorldEntity&) override {}
  void OnHealTarget(WorldEntity&) override {}

  Unit& unit;
  // Shared by the clocks of units with the same definition, so it ends as the smallest gap among
  // them.
  int& fewestSteps;
  int lastStep = 0;
};

class CardEffects : public HeadlessTest {
protected:
  CardEffects() : HeadlessTest({Game::RegisterModel}) {}

  // Takes the first mothership or companion in a team's list, so that list must not be empty. Home
  // calls this function again to get the companion's place.
  static FVector2 Locate(const WorldEntityManager& entities, Aim aim) {
    switch (aim) {
      case Aim::Home: {
        // Off the ring, between the mothership and the companion ahead of it.
        const FVector2 ring = (entities.GetPlayerTeamMotherships(OWN).front()->GetPosition() +
                               Locate(entities, Aim::OwnCompanion)) *
                              fint::half;
        return FVector2::MoveTowards(ring, {fint::CreateFromInt(5), fint::CreateFromInt(8)}, fint::two);
      }
      case Aim::OwnCompanion: return entities.GetPlayerTeamCompanionShips(OWN).front()->GetPosition();
      case Aim::RivalCompanion:
        return entities.GetPlayerTeamCompanionShips(RIVAL).front()->GetFutureTrackPosition(fint::two);
      // BehindHome ends up here. The negative argument looks back along the track instead of
      // ahead.
      default:
        return entities.GetPlayerTeamMotherships(OWN).front()->GetFutureTrackPosition(
            fint::CreateFromInt(-6));
    }
  }

  /// The health that the scene leaves to the main ships that it is about. Those that are to be saved are
  /// raided.
  fint Play(const CardScene& scene, bool withCard, int level) {
    // Both runs of a scene build the battle from the same arguments, which leaves the card as the
    // difference between them.
    CatalogBattle battle(catalogs, 1, level);
    battle.Run(5);
    const WorldEntityManager& entities = *battle.GetBattle().GetEntitiesManager();
    const bool raid = scene.outcome == Outcome::SavesOwnShips;
    // The raid comes just before the card, with no time between. For Card_Mender, which spawns a
    // unit, it lands at Home, where the card is played. For Card_Bubble, which spawns none, it
    // lands on the companion.
    if (raid)
      battle.PlayCard(RIVAL, "Card_Stowaways", level,
                      Locate(entities, scene.unitsSpawned > 0 ? Aim::Home : Aim::OwnCompanion));
    if (withCard) battle.PlayCard(OWN, scene.card, level, Locate(entities, scene.aim));
    battle.Run(2);
    // The own team has three units without the card, and raiders belong to the rival. Card_Shoal
    // must therefore bring the count to 3 + 5 = 8.
    EXPECT_EQ(std::ssize(entities.GetPlayerTeamUnits(OWN)) - 3, withCard ? scene.unitsSpawned : 0);
    battle.Run(scene.seconds - 2);
    EXPECT_EQ(battle.GetErrors(), Lines());

    fint health;
    // A unit that has left the list adds nothing, so a lost ship counts as zero health.
    for (const Unit* unit : entities.GetPlayerTeamUnits(raid ? OWN : RIVAL))
      if (EntityAs<MainShipUnit>(unit) != nullptr) health += unit->GetHealth();
    return health;
  }

  const Catalogs& catalogs = InstallShippedCatalogs();
};

TEST_F(CardEffects, EveryCardHarmsTheRivalOrSavesItsOwnShips) {
  // Going through the catalog rather than the scenes makes a card without a scene fail at the
  // assertion below instead of being passed over.
  for (const auto& card : catalogs.GetCards().GetEntries()) {
    SCOPED_TRACE(card->GetId());
    const auto scene = std::ranges::find(SCENES, card->GetId(), &CardScene::card);
    ASSERT_NE(scene, std::end(SCENES));
    for (const int level :
         {0, catalogs.GetCardsParametersLevels().GetMaxCardLevelByRarity(card->GetCardRarity()) - 1}) {
      // If the rival keeps 900 health with the card and 1000 without it, the change is -100, and
      // its negative passes the limit of 30. A saving card needs a positive change of at least
      // that size.
      const int change = (Play(*scene, true, level) - Play(*scene, false, level)).ToInt();
      EXPECT_GE(scene->outcome == Outcome::SavesOwnShips ? change : -change, 30) << "at level " << level;
    }
  }
  EXPECT_EQ(logged, Lines());
}

TEST_F(CardEffects, TheComputerCanPlayEveryCard) {
  CatalogBattle battle(catalogs, 1);
  for (const PlayerTeam team : {OWN, RIVAL}) battle.AddComputer(team, GetEnabledCards(catalogs, 0));
  battle.RunToEnd();
  EXPECT_EQ(battle.GetErrors(), Lines());
}

TEST_F(CardEffects, EveryShipAttacksAsOftenAsItsPageSays) {
  DeckConfiguration ships = GetEnabledCards(catalogs, 0);
  std::erase_if(ships.selectedCards,
                [](const DeckCard& card) { return card.definition->GetUnitDefinition() == nullptr; });
  // Must be declared before the clocks, which hold references into it. A std::map leaves its
  // values in place as it grows, so the references stay valid.
  std::map<const IUnitDefinition*, int> fewestSteps;
  // Declared before the battle, so the clocks are destroyed after it and the units' pointers to
  // them hold until the units are gone.
  std::map<const Unit*, AttackClock> clocks;
  CatalogBattle battle(catalogs, 1);
  for (const PlayerTeam team : {OWN, RIVAL}) battle.AddComputer(team, ships);
  while (!battle.GetBattle().BattleFinished()) {
    // Units join while the battle goes on. A new one gets a clock here, and try_emplace leaves a
    // clock that exists, with its last step, untouched.
    for (Unit* unit : battle.GetBattle().GetEntitiesManager()->GetUnits())
      clocks.try_emplace(unit, *unit, fewestSteps.try_emplace(&unit->GetDefinition(), INT_MAX).first->second);
    battle.Run(1);
  }
  // An armed unit whose kind never attacked twice in a row still has INT_MAX here and fails the
  // comparison.
  for (const auto& [unit, steps] : fewestSteps)
    if (unit->GetAttackType() != AttackType::None)
      EXPECT_NEAR(double(steps) / CatalogBattle::STEPS_PER_SECOND,
                  unit->GetLevelDefinition(0)->GetAttackDelay().ToFloat(), 0.01)
          << unit->GetId();
}

TEST_F(CardEffects, TheBalanceTableCountsDecidedBattlesOnly) {
  BattleOutcome outcome = PlayRandomBattle(catalogs, 1, 0);
  const DeckConfiguration all = GetEnabledCards(catalogs, 0);
  outcome.decks = {{{{all.selectedCards[0]}}, {{all.selectedCards[1]}}}};
  BalanceTable table;
  // Own wins three of the four decided battles, which is 75 % and above the target of 58. The
  // undecided battle is left out of that row but counts in the last check, where it is 1 of 5, or
  // 20 %.
  for (const PlayerTeam winner : {OWN, OWN, OWN, RIVAL, PlayerTeam::None}) {
    outcome.result.winningPlayerTeam = winner;
    table.Add(outcome);
  }
  std::ostringstream text;
  EXPECT_FALSE(table.Print(text));
  EXPECT_NE(text.str().find("Card_Pincer                   75.0 % of     4   target 39 to 58   MISSED"),
            std::string::npos)
      << text.str();
  EXPECT_NE(text.str().find("end level                     20.0 % of     5"), std::string::npos)
      << text.str();
}

}  // namespace
}  // namespace GameBalance

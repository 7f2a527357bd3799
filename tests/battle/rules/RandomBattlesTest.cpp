// Battles with random rules, decks, players and events, legal and illegal ones. Each is played step by step
// and again in random frames, with time granted late and in bursts: both must end alike. To play thousands:
//   build/checked/rules_tests --gtest_filter=RandomBattles.* --gtest_shuffle --gtest_repeat=1000

#include "battle/sample/SampleBattle.h"
#include "simulation/kernel/DeterministicRandom.h"

namespace GameBattle::Sample {
namespace {

// One generator feeds the setup, the events and the frames, in the order of the calls. Two objects
// with the same seed therefore start the same battle, and an added or moved draw changes
// everything drawn after it.
class RandomBattle : public SampleBattle {
public:
  explicit RandomBattle(int seed) : random(DeterministicRandom::CreateStandAloneRandom(seed)) {
    configuration.seed = seed;
    // A hash for each step lets the test name the first step that differs.
    configuration.stepsBetweenHashes = 1;
    configuration.durationInSteps = 600 + 20 * Draw(60);
    configuration.suddenDeathDurationInSteps = 20 * Draw(30);
    configuration.startTimeDelay = fint::CreateFromInt(Draw(5));
    configuration.battleSpeedMultiplier = fint::CreateFromBase100(50 + Draw(150));
    configuration.unitsSpeedMultiplier = fint::CreateFromBase100(50 + Draw(500));
    configuration.energyPerSecond = fint::CreateFromInt(Draw(10));
    configuration.aiMaxDelayBetweenTurns = configuration.aiMinDelayBetweenTurns = fint::half;
    for (SamplePlayer& player : configuration.players)
      if (Draw(2) == 0) player.playerType = PlayerType::AI;
    for (DeckConfiguration* cards : {&deck, &opponentDeck}) {
      std::vector<std::string> cardIds(5 + Draw(10));
      for (std::string& id : cardIds) id = DrawCard().id;
      *cards = catalog.MakeDeck(cardIds);
    }
    Start();
    for (int i = Draw(200); i > 0; i--) battle.HandlePlayerEventCommand(MakeEvent());
    // In one battle of four an end is ordered for a step between 1 and the full duration.
    if (Draw(4) == 0) battle.HandleEndBattleCommand(1 + Draw(configuration.durationInSteps));
  }

  void PlayInFrames() {
    int granted = 0;
    while (!battle.BattleFinished()) {
      // The command takes the total of steps granted so far, not an increase, so granted is kept
      // across frames and never falls.
      if (Draw(8) == 0) battle.HandleTimeCommand(granted += Draw(100));
      // Most frames are shorter than a step of 204 raw, some of them zero. One in four may be as
      // long as 490 steps, so that the battle has to catch up or wait for granted time.
      battle.Update(fint::CreateRaw(Draw(Draw(4) == 0 ? 100000 : 200)));
    }
  }

private:
  const CardRecord& DrawCard() { return catalog.cards[Draw(static_cast<int>(catalog.cards.size()))]; }
  // The upper bound is excluded, which DrawCard needs to stay inside the list. Draw(4) gives 0 to
  // 3.
  int Draw(int choices) { return random.Range(0, choices); }

  BattlePlayerEventData MakeEvent() {
    const FVector2 position{fint::CreateFromBase100(Draw(1000)), fint::CreateFromBase100(Draw(1600))};
    // The compiler chooses the order in which these arguments are drawn, so a seed may mean
    // another battle with another compiler. Within one build both battles get the same events.
    BattlePlayerEventData event = UseCard(1 + Draw(configuration.durationInSteps), PlayerTeam(1 + Draw(2)),
                                          DrawCard().id, position, Draw(3) == 0 ? Draw(200) : -1);
    // Eight of the 40 outcomes change one field, so about four events in five stay as they were
    // made.
    switch (Draw(40)) {
      case 0: event.step = -event.step; break;
      case 1: event.playerTeam = PlayerTeam(Draw(9) - 4); break;
      case 2: event.cardId = "Nonsense"; break;
      case 3: event.cardLevel = Draw(9999) - 5000; break;
      case 4: event.position.x = fint::CreateFromInt(Draw(1000) - 500); break;
      // The shift covers all magnitudes. Since 9999 is below 2 to the 14th and the shift is at
      // most 49, the value stays within 63 bits.
      case 5: event.position.y = fint::CreateRaw(std::int64_t{random.Range(-9999, 9999)} << Draw(50)); break;
      case 6: event.entityId = -event.entityId; break;
      case 7: event.type = BattlePlayerEventDataType(Draw(5)); break;
      default: break;
    }
    return event;
  }

  DeterministicRandom random;
};

TEST(RandomBattles, EndAlikeHoweverTimeGoesBy) {
  // The seed is 0 without shuffling, which gives battles 1 to 4. A seed of 7 gives 29 to 32, so
  // repeated runs with different seeds never overlap.
  const int firstSeed = 1 + 4 * testing::UnitTest::GetInstance()->random_seed();
  for (int seed = firstSeed; seed < firstSeed + 4; seed++) {
    SCOPED_TRACE(seed);
    RandomBattle inSteps(seed), inFrames(seed);
    inSteps.RunToEnd();
    inFrames.PlayInFrames();
    ASSERT_EQ(inSteps.battle.GetBattleResult().finishedOnStep,
              inFrames.battle.GetBattleResult().finishedOnStep);
    EXPECT_EQ(inSteps.log, inFrames.log);
    for (const SampleBattle::StoredHash& stored : inSteps.hashes)
      ASSERT_EQ(inFrames.hashes[stored.step].hash, stored.hash) << "in step " << stored.step;
    // The battle has already finished here, so this checks that ending it once more does no harm.
    inFrames.battle.End();
  }
}

}  // namespace
}  // namespace GameBattle::Sample

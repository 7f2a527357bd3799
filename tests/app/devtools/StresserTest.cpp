#include "battle/session/BattleLogic.h"
#include "model/game/GameLogic.h"
#include "tests/app/ClientTest.h"

namespace {

/// With SEARCHES set to a number, the test runs through so many.
class Stresser : public ClientTest {
protected:
  Stresser() : ClientTest({.client = {.scene = "Stress"}}) {}

  static bool Searching() {
    return GameBattle::BattleLogic::Instance()->GetState() == GameBattle::BattleState::Finding;
  }
};

TEST_F(Stresser, SearchesAgainAndAgain) {
  const char* wanted = std::getenv("SEARCHES");
  for (int left = wanted != nullptr ? std::stoi(wanted) : 3; left > 0; --left) {
    robot.WaitUntil(Searching, "a search", 30);
    robot.WaitUntil(std::not_fn(Searching), "the search to end");
  }
}

}  // namespace

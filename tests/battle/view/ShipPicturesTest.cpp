/*
 * Checks in real pictures that the user's ships look blue and the rival's red, whichever team the
 * user plays. Each round starts a battle, makes the units flash as if hit, waits until the flash
 * is over and counts coloured pixels around every unit.
 */
#include "tests/battle/view/BattleViewTest.h"

namespace Game {
namespace {

class ShipPicturesTest : public BattlePictureTest {
protected:
  ShipPicturesTest() : BattlePictureTest(540, 960) {}

  /// By how many pixels around a ship a vivid blue outnumbers a vivid red.
  static int CountBlueOverRed(const Picture& picture, const Unit& unit) {
    const auto view = BattleStage::View().GetWorldEntityView(&unit).ValueOrDefault();
    const Vector3 center =
        BattleCamera::Instance()->cam->WorldToScreen(view->projectilesTarget->GetPosition());
    int balance = 0;
    for (int y = -14; y <= 14; ++y) {
      for (int x = -14; x <= 14; ++x) {
        const Color pixel = picture.GetColor(int(center.x) + x, int(center.y) + y);
        // A pixel adds one if blue leads red by more than half, takes one off in the opposite case
        // and counts nothing if it is greyish. The square holds 29 * 29 = 841 pixels.
        balance += int(pixel.b > pixel.r + 0.5F) - int(pixel.r > pixel.b + 0.5F);
      }
    }
    return balance;
  }
};

TEST_F(ShipPicturesTest, TheUsersShipsAreBlueAndTheRivalsRedFromBothSidesAlsoAfterAHit) {
  stage.rules->dummyMainShips = true;
  for (const PlayerTeam user : {PlayerTeam::Team1, PlayerTeam::Team2}) {
    StartQuietBattle({.user = user});
    // Calling the listener directly shows a hit without taking any health.
    for (Unit* unit : stage.Running().GetEntitiesManager()->GetUnits())
      unit->listener->OnDamaged(nullptr, PlayerTeam::None);
    Pass(0.3);
    const Picture picture = TakePicture();
    // The factor turns the balance round for the rival's units, so both must pass the same limit
    // of 40.
    for (const Unit* unit : stage.Running().GetEntitiesManager()->GetUnits())
      EXPECT_GT(CountBlueOverRed(picture, *unit) * (unit->GetPlayerTeam() == user ? 1 : -1), 40)
          << unit->ToString();
    stage.End();
  }
}

}  // namespace
}  // namespace Game

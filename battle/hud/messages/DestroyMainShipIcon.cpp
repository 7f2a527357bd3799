/*
 * Flies an icon from a destroyed ship to a score label and refreshes the scores when it lands.
 * Create places the template under the screen's top container and calls Launch, which picks the
 * sprite and both ends of the flight. OnUpdate then moves the icon until flyingTime has passed,
 * and destroys its node. Until Launch has set battleScreen, OnUpdate does nothing.
 */
#include "battle/hud/messages/DestroyMainShipIcon.h"

#include "battle/hud/BattleScreen.h"
#include "battle/rules/units/Unit.h"
#include "battle/session/BattleLogic.h"
#include "battle/view/BattleUIUtils.h"
#include "engine/math/Math.h"
#include "engine/resources/Instantiate.h"
#include "engine/resources/Resources.h"

namespace Game {

void DestroyMainShipIcon::Describe(Class<DestroyMainShipIcon>& c) {
  using I = DestroyMainShipIcon;
  c.Name("Game.UI.DestroyMainShipIcon").Extends<Component>();
  c.Field<&I::shipIcon>("shipIcon").Field<&I::flyingTime>("flyingTime");
  c.Field<&I::blueTeamTexture>("blueTeamTexture").Field<&I::redTeamTexture>("redTeamTexture");
  c.Field<&I::movementCurve>("movementCurve").Field<&I::scaleCurve>("scaleCurve");
}

Ref<DestroyMainShipIcon> DestroyMainShipIcon::Create(BattleScreen& battleScreen,
                                                     const GameBattle::Unit& victim, Vector3 position) {
  const auto original = GetResources().Load<SceneNode>("UI/Battle/DestroyMainShipIcon");
  const auto icon = Instantiate(original, &*battleScreen.topUIContainer)->GetComponent<DestroyMainShipIcon>();
  icon->Launch(battleScreen, victim, position);
  return icon;
}

void DestroyMainShipIcon::Launch(BattleScreen& screen, const GameBattle::Unit& victim, Vector3 position) {
  battleScreen = &screen;
  // The loss of a ship on the player's own side is a point for the opponent.
  const bool opponentScores = victim.GetPlayerTeam() == GameBattle::BattleLogic::Instance()->GetPlayerTeam();
  shipIcon->SetSprite(opponentScores ? redTeamTexture : blueTeamTexture);
  initialPosition = screen.GetUIPositionFromWorldPosition(position);
  target = opponentScores ? screen.opponentScoreText : screen.playerScoreText;
  // Read once, so a label that moves during the flight is not followed.
  targetPosition = target->GetTransform().GetPosition();
  GetTransform().SetPosition(initialPosition);
}

void DestroyMainShipIcon::OnUpdate() {
  if (!battleScreen) return;
  elapsedTime += GetTime().GetDeltaTime();
  // Tested before the division below, so a flyingTime of 0 lands at the first update.
  if (elapsedTime >= flyingTime) {
    GetTransform().SetPosition(targetPosition);
    // FliesTo is already false at this point, because elapsedTime has reached flyingTime.
    battleScreen->UpdateScores();
    return Destroy(&GetNode());
  }
  constexpr float SMALLEST_SCALE = 0.6F;
  const float progress = elapsedTime / flyingTime;
  GetTransform().SetPosition(Math::Slerp(initialPosition, targetPosition, movementCurve.Evaluate(progress)));
  // A curve value of 0.5 gives a scale of 0.6 + 0.4 * 0.5 = 0.8.
  GetTransform().SetLocalScale(Vector3::one *
                               Math::Lerp(SMALLEST_SCALE, 1.0F, scaleCurve.Evaluate(progress)));
  BattleUIUtils::KeepBetweenSides(RectTransform::Of(GetNode()));  // which the arc would leave
}

}  // namespace Game

/*
 * Keeps two bars per overlay, one in each side's colours, and runs the one that matches the
 * entity's team. HealthBarUI::OnInit places and scales the pair and gives both the same view with
 * opposite visibility. TeamHealthBarUI::Init then stores the unit's kind and its full bar width,
 * and UpdateBar reads the health again on each update. Three things are decided separately there:
 * the container, the bar, which vanishes at width 0, and the number.
 */
#include "battle/hud/overlays/HealthBarUI.h"

#include "battle/rules/units/MainShipUnit.h"
#include "battle/session/BattleLogic.h"
#include "battle/view/BattleEditor.h"
#include "battle/view/objects/WorldEntityView.h"
#include "ui/common/CountFromOne.h"

namespace Game {

using namespace GameBattle;

namespace {

bool ForceShow() { return BattleEditor::GetDebugSettings().HPBarsVisible(); }
bool ForceShowValue() { return BattleEditor::GetDebugSettings().HPValueVisible(); }

bool IsOfPlayerTeam(const WorldEntityView& view) {
  return view.GetWorldEntity()->GetPlayerTeam() == BattleLogic::Instance()->GetPlayerTeam();
}

// Rounds up, so a ship with 0.2 health left still reads 1, and 0 appears only when nothing is
// left.
std::string GetHealthText(const WorldEntity& entity) {
  return std::to_string(entity.GetHealth().Ceil().ToInt());
}

}  // namespace

void HealthBarUI::Describe(Class<HealthBarUI>& c) {
  c.Name("Game.UI.HealthBarUI").Extends<WorldEntityChildUI>();
  c.Field<&HealthBarUI::container>("container").Field<&HealthBarUI::positionOffset>("positionOffset");
  c.Field<&HealthBarUI::blueHealthBar>("blueHealthBar").Field<&HealthBarUI::redHealthBar>("redHealthBar");
  c.Field<&HealthBarUI::minScale>("minScale");
}

void HealthBarUI::OnInit() {
  GetTransform().SetLocalPosition(positionOffset + worldEntityView->healhtBarPositionOffset);
  // minScale is a floor: at its default of 0.65 a view scale of 0.5 becomes 0.65, while 1.2 stays
  // 1.2.
  container->GetTransform().SetLocalScale(Vector3::one * std::max(minScale, worldEntityView->healhtBarScale));
  const bool isPlayerTeam = IsOfPlayerTeam(*worldEntityView);
  blueHealthBar->Init(worldEntityView, isPlayerTeam);
  redHealthBar->Init(worldEntityView, !isPlayerTeam);
}

void TeamHealthBarUI::Describe(Class<TeamHealthBarUI>& c) {
  using B = TeamHealthBarUI;
  c.Name("Game.UI.TeamHealthBarUI").Extends<Component>();
  c.Field<&B::container>("container").Field<&B::healthbar>("healthbar").Field<&B::fill>("fill");
  c.Field<&B::levelContainer>("levelContainer").Field<&B::levelText>("levelText");
  c.Field<&B::healthText>("healthText");
}

void TeamHealthBarUI::Init(Ref<WorldEntityView> view, bool visible) {
  worldEntityView = view;
  // A null unit stands for both reasons to stay hidden: this is the other team's bar, or the
  // entity is no unit.
  unit = visible ? EntityAs<Unit>(view->GetWorldEntity()) : nullptr;
  // Only units have a bar; every other one costs nothing per frame.
  container->SetActive(unit != nullptr);
  SetEnabled(unit != nullptr);
  if (unit == nullptr) return;

  mothership = EntityAs<MothershipUnit>(unit);
  isCompanionShip = EntityAs<CompanionShipUnit>(unit) != nullptr;
  isPlayerTeam = IsOfPlayerTeam(*view);
  // Must be read before the first SetBarSize, which overwrites totalSize. A size of 100 with a
  // multiplier of 1.5 gives a full width of 150.
  initialTotalSize = fill->totalSize * view->healhtBarSizeMultiplier;
  levelContainer->SetActive(!isCompanionShip);
  levelText->SetText(isCompanionShip ? "" : std::to_string(CountFromOne(unit->GetLevel())));
  healthText->SetText(GetHealthText(*unit));
  SetBarSize(mothership != nullptr ? 0 : initialTotalSize);
  UpdateBar();
}

void TeamHealthBarUI::UpdateBar() {
  if (!worldEntityView || unit == nullptr) return;
  const fint health = unit->GetHealth();
  const fint maxHealth = unit->GetMaxHealth();
  const bool forcedOrDamaged = ForceShow() || health < maxHealth;

  // At full health only the player's own ships other than the mothership lose the whole container,
  // unless the debug setting forces the bars.
  const bool shown =
      worldEntityView->model->Active() && (forcedOrDamaged || mothership != nullptr || !isPlayerTeam);
  container->SetActive(shown);
  // The maximum is the divisor of the fill below, so a zero one stops here and leaves bar and
  // number as they were.
  if (!shown || maxHealth <= fint::zero) return;

  // An undamaged opposing companion ship has its bar from the start. An undamaged mothership gets
  // one as soon as a companion is lost, and until then it shows with width 0.
  const bool barShown = forcedOrDamaged || (isCompanionShip && !isPlayerTeam) ||
                        (mothership != nullptr && !mothership->AllCompanionsAlive());
  SetBarSize(barShown ? initialTotalSize : 0);

  const bool valueShown = ForceShowValue() || (barShown && (isCompanionShip || mothership != nullptr));
  healthText->GetNode().SetActive(valueShown);
  if (valueShown) healthText->SetText(GetHealthText(*unit));
  // With 900 of 1200 health the fill is 0.75 of whatever width was set above.
  fill->fillAmount = (health / maxHealth).ToFloat();
}

void TeamHealthBarUI::SetBarSize(float size) {
  fill->totalSize = size;
  healthbar->SetSize(Axis::Horizontal, size);
}

}  // namespace Game

/*
 * Builds a card's preview and keeps its label in step with it. The factory picks a template by the
 * card's target and action, copies it and calls Init, which binds the battle and the card, makes
 * the label and shows both. From then on the preview forwards showing, hiding, moving and
 * destruction to the label, which may be absent. The label reads the battle's energy again each
 * time it is shown.
 */
#include "battle/view/deploy/DeployFeedback.h"

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/players/Card.h"
#include "battle/session/Battle.h"
#include "battle/view/BattleUIUtils.h"
#include "battle/view/WorldView.h"
#include "battle/view/deploy/BattlefieldWidgets.h"
#include "engine/ui/Canvases.h"
#include "foundation/localization/LocalizationHelper.h"
#include "ui/common/CountFromOne.h"

namespace Game {

// --- The label ---

void DeployFeedbackUI::Describe(Class<DeployFeedbackUI>& c) {
  c.Name("Game.UI.DeployFeedbackUI").Extends<ItemUI>();
  c.Field<&DeployFeedbackUI::costContainer>("costContainer");
  c.Field<&DeployFeedbackUI::cardCost>("cardCost");
}

void DeployFeedbackUI::OnInit() {
  LocalizationHelper::RefreshLabels(GetNode(),
                                    {{"cardId", item->GetDefinition().GetId()},
                                     {"level", CountFromOne(item->GetLevelDefinition().GetLevel())}});
  UpdateCost();
  // Its width counts when it is placed, which is before this frame's layout.
  GetCanvases().RebuildLayout(RectTransform::Of(GetNode()));
}

void DeployFeedbackUI::Show() {
  GetNode().SetActive(true);
  UpdateCost();
}

void DeployFeedbackUI::UpdateCost() {
  const auto& battle = Battle::Instance().GetBattleSimulation();
  if (!battle) return;
  const int energy = battle->GetDeck()->GetEnergyInt(), cost = item->GetDefinition().GetEnergyCost();
  // The badge shows only while the energy is short: 3 of 5 reads "3/5", and at 5 it goes. CardUsed
  // just sets the flag, so a paid card's badge goes at the next update.
  costContainer->SetActive(!cardUsed && energy < cost);
  cardCost->SetText(std::to_string(energy) + "/" + std::to_string(cost));
}

void DeployFeedbackUI::UpdatePosition(Vector3 worldPos) {
  RectTransform& label = RectTransform::Of(GetNode());
  BattlefieldWidgets::Place(label, worldPos);
  // The track runs close to the screen's sides, where a long name would be cut off, and to the scores above.
  BattleUIUtils::KeepBetweenSides(label, SIDE_MARGIN);
  const RectTransform* screen = RectTransform::From(label.GetParent());
  if (screen == nullptr) return;
  // On a screen 1080 high, a label 60 high gets at most 540 - 140 - 60 = 340; a lower offset is
  // kept.
  const float highest = screen->GetSize().y / 2 - TOP_MARGIN - label.GetSize().y;
  const Vector2 position = label.GetOffset();
  label.SetOffset({position.x, std::min(position.y, highest)});
}

// --- The preview ---

void DeployFeedback::Describe(Class<DeployFeedback>& c) {
  c.Name("Game.View.DeployFeedback").Extends<Component>();
  c.Field<&DeployFeedback::uiItemBlueprint>("uiItemBlueprint");
  c.Field<&DeployFeedback::uiOffset>("uiOffset");
}

void DeployFeedback::Init(const Card& previewed, PlayerTeam team) {
  // Bound before the rest, since overriding Init methods dereference the battle after calling this
  // one.
  battle = Battle::Instance().GetBattleSimulation();
  card = &previewed;
  playerTeam = team;
  InitUIItem();
  Show();
}

void DeployFeedback::InitUIItem() {
  if (!uiItemBlueprint) return;
  uiItem = Instantiate(uiItemBlueprint);
  // Placing uses just the label's node, so it can precede the binding of the card.
  UpdateUIPosition(GetTransform().GetPosition());
  uiItem->Init(card);
}

void DeployFeedback::CardUsed() {
  if (uiItem) uiItem->CardUsed();
}

// Also serves as the refresh: DeployFeedbackManager calls it on each update for used cards, so it
// must bear repetition.
void DeployFeedback::Show() {
  GetNode().SetActive(true);
  if (uiItem) uiItem->Show();
}

void DeployFeedback::Hide() {
  GetNode().SetActive(false);
  if (uiItem) uiItem->Hide();
}

void DeployFeedback::UpdatePosition(FVector2 worldPos) {
  const Vector3 position = WorldView::ToVector3(worldPos);
  GetTransform().SetPosition(position);
  UpdateUIPosition(position);
}

void DeployFeedback::UpdateUIPosition(Vector3 worldPos) {
  if (uiItem) uiItem->UpdatePosition(worldPos + uiOffset);
}

void DeployFeedback::Destroy() {
  // The label is a separate copy and needs its own destruction. The qualified name reaches the
  // engine's function, which this method's name hides.
  if (uiItem) GantryEngine::Destroy(&uiItem->GetNode());
  GantryEngine::Destroy(&GetNode());
}

// --- The factory ---

Ref<DeployFeedback> DeployFeedbackFactory::GetDeployFeedback(const Card& card, PlayerTeam playerTeam) {
  const std::string_view name = GetBlueprintName(card.GetDefinition());
  if (name.empty() || !Battle::Instance().GetBattleSimulation()) return nullptr;
  const auto feedback = BattlefieldWidgets::Create<DeployFeedback>("Feedbacks/" + std::string(name));
  if (feedback) feedback->Init(card, playerTeam);
  return feedback;
}

std::string_view DeployFeedbackFactory::GetBlueprintName(const ICardDefinition& card) {
  if (card.GetCardTarget() == CardTargetType::None) return {};
  // Also on the track, where a unit lands at the finger and not at the mothership.
  if (card.GetCardAction() == CardActionType::SpawnUnit) return "DeployUnitFeedback";
  // Tested before the power-up, so a power-up aimed at the track gets this template and not the
  // generic one.
  if (card.GetCardTarget() == CardTargetType::Track) return "DeployMovableTrackObjectFeedback";
  return card.GetCardAction() == CardActionType::UsePowerUp ? "DeployGenericFeedback" : "";
}

}  // namespace Game

#pragma once

// A deploy preview marks on the battlefield where and how a card will act, and has a label on the battle
// screen. The gesture handler owns it while the card is aimed, then the DeployFeedbackManager until the cast.

#include <memory>
#include <string_view>

#include "battle/rules/definitions/BattleEnumerations.h"
#include "battle/view/Namespaces.h"
#include "engine/ui/text/Text.h"
#include "ui/framework/widgets/ItemUI.h"

namespace GameBattle {
class BattleSimulation;
}

namespace Game {

/// The label of a preview: the card's texts and, while the energy is short, how much of it there is.
class DeployFeedbackUI final : public ItemUI<const Card*> {
public:
  static void Describe(Class<DeployFeedbackUI>& c);

  /// Shows the label, with the energy as it is now.
  void Show();
  void Hide() { GetNode().SetActive(false); }
  /// Hides the energy badge for good, since the card has been paid for.
  void CardUsed() { cardUsed = true; }
  void UpdatePosition(Vector3 worldPos);

private:
  static constexpr float SIDE_MARGIN = 24, TOP_MARGIN = 140;  // canvas units

  void OnInit() override;
  void UpdateCost();

  Ref<SceneNode> costContainer;
  Ref<Text> cardCost;
  bool cardUsed = false;
};

/// The base of every kind of preview.
class DeployFeedback : public Component {
public:
  static void Describe(Class<DeployFeedback>& c);

  /// Binds the preview to a card of the running battle, makes its label and shows both.
  virtual void Init(const Card& previewed, PlayerTeam team);
  virtual void CardUsed();
  /// Shows the preview and its label, up to date.
  virtual void Show();
  virtual void Hide();
  /// Moves the preview to its card's target.
  virtual void UpdatePosition(FVector2 worldPos);
  /// Destroys the preview with all that it has made.
  virtual void Destroy();

  const Card& GetCard() const { return *card; }
  /// The side that the card is used for.
  PlayerTeam GetPlayerTeam() const { return playerTeam; }

protected:
  void UpdateUIPosition(Vector3 worldPos);

  std::shared_ptr<const BattleSimulation> battle;  // keeps the card and the ships alive

private:
  void InitUIItem();

  Ref<DeployFeedbackUI> uiItemBlueprint;  // optional
  Vector3 uiOffset;                       // in metres

  Ref<DeployFeedbackUI> uiItem;
  const Card* card = nullptr;
  PlayerTeam playerTeam = PlayerTeam::None;
};

namespace DeployFeedbackFactory {

/// A new preview of a card; none for a card that has none, or whose template is missing.
Ref<DeployFeedback> GetDeployFeedback(const Card& card, PlayerTeam playerTeam);
/// The name of a card's template in "Feedbacks/"; empty for a card without a preview.
std::string_view GetBlueprintName(const ICardDefinition& card);

}  // namespace DeployFeedbackFactory

}  // namespace Game

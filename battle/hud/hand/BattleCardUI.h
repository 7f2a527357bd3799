#pragma once

// One card of the battle hand, or the next card beside it. It is grey while the energy is short, where the
// blocker's fill is the part of the cost that is still missing, and rises when it is selected.

#include "battle/hud/hand/DraggableCardUI.h"
#include "ui/framework/interactables/InteractableId.h"

namespace GameBattle {
class BattleSimulation;
}

namespace Game {

class BattleCardUI final : public DraggableCardUI {
public:
  static void Describe(Class<BattleCardUI>& c);

  /// Ties the view to its hand. A view that is no deck card loses its cost and its button.
  void SetData(Ref<BattleDeckUI> hand, bool isHandCard);
  /// Shows a card of a deck, deselected.
  void Init(Card& shown, const Deck& owner, std::shared_ptr<const BattleSimulation> battle);

  void ResetDrag() override;
  void OnUpdate() override { UpdateStatus(); }

  Ref<InteractableId> buttonId;

private:
  PlayerTeam GetPlayerTeam() const override;
  void MoveToRest() override;
  void OnTap(PointerEvent& event) override;
  void OnSelectionChanged() override;

  void UpdateStatus();
  void ShowSelected();

  Ref<Material> grayscale;
  Curve selectedAnimation;
  float selectionPositionYOffset = 0;  // in canvas units

  const Deck* deck = nullptr;
  std::shared_ptr<const BattleSimulation> battleSimulation;
  bool isDeckCard = false;
  Tween selectScaleTween, selectPositionTween;
};

}  // namespace Game

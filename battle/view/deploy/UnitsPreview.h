#pragma once

#include <optional>
#include <vector>

#include "battle/rules/definitions/BattleEnumerations.h"
#include "battle/view/Namespaces.h"
#include "engine/scene/SceneNode.h"

namespace GameBattle {
class BattleSimulation;
}

namespace Game {

class UnitView;

/// Ghosts of the ships that a card will spawn, in their formation and facing along the track.
class UnitsPreview {
public:
  /// Makes hidden ghosts for a card that spawns units. The card and the battle must outlive the preview.
  UnitsPreview(const Card& spawnCard, PlayerTeam playerTeam, const BattleSimulation& battle);

  /// Lays the ghosts out for where the motherships are now, or hides them when one is gone.
  void Update();
  /// Moves the formation and shows it.
  void UpdatePosition(FVector2 worldPos);
  void SetColor(Color color);
  /// Hides the ghosts until the next move.
  void Hide() { container->SetActive(false); }
  bool Visible() const { return container->Active(); }
  void Destroy();

private:
  /// The direction in which a ship at this place will set out.
  FVector2 GetHeading(FVector2 ghostPosition) const;

  const Card& card;
  const MothershipUnit* playerMothership;
  const MothershipUnit* opponentMothership;
  TrackManager& trackManager;
  FVector2 position;
  Ref<SceneNode> container;
  std::vector<Ref<UnitView>> unitPreviews;
  std::optional<Color> lastColor;
};

}  // namespace Game

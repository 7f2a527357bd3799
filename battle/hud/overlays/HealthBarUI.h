#pragma once

#include "battle/hud/overlays/WorldEntityUI.h"
#include "engine/ui/text/Text.h"
#include "ui/framework/widgets/UIFillBySize.h"

namespace Game {

/// A health bar in one team's colours, which appears with its ship. It shows only what is news: an undamaged
/// ship of the player's has no bar, one of the opponent's only its level, and only main ships have a number.
class TeamHealthBarUI final : public Component {
public:
  static void Describe(Class<TeamHealthBarUI>& c);

  /// Binds the bar to a view. One that is not `visible` stays hidden for good.
  void Init(Ref<WorldEntityView> view, bool visible);

  void OnUpdate() override { UpdateBar(); }

private:
  void UpdateBar();
  void SetBarSize(float size);

  Ref<SceneNode> container;
  Ref<RectTransform> healthbar;
  Ref<UIFillBySize> fill;
  Ref<SceneNode> levelContainer;
  Ref<Text> levelText, healthText;

  Ref<WorldEntityView> worldEntityView;  // keeps the simulation of the two pointers alive
  const GameBattle::Unit* unit = nullptr;
  const GameBattle::MothershipUnit* mothership = nullptr;  // the unit, if it is one
  bool isCompanionShip = false;
  bool isPlayerTeam = false;
  float initialTotalSize = 0;
};

/// The part of an overlay that chooses between the player's bar and the opponent's.
class HealthBarUI final : public WorldEntityChildUI {
public:
  static void Describe(Class<HealthBarUI>& c);

private:
  void OnInit() override;

  Ref<SceneNode> container;
  Vector3 positionOffset;
  Ref<TeamHealthBarUI> blueHealthBar, redHealthBar;
  float minScale = 0.65F;
};

}  // namespace Game

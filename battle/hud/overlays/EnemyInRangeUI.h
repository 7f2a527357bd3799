#pragma once

#include <memory>

#include "battle/hud/overlays/WorldEntityUI.h"
#include "battle/view/Namespaces.h"

namespace Game {

class BattleDeckUI;

/// A warning over an enemy ship that could attack the dragged card's ships where they would land. Ships on
/// the track never warn.
class EnemyInRangeUI final : public WorldEntityChildUI {
public:
  static void Describe(Class<EnemyInRangeUI>& c);

  bool ThreatensDraggedUnit() const;

  void OnUpdate() override;

private:
  void OnInit() override;

  Ref<SceneNode> warningContainer;

  std::shared_ptr<const Unit> unit;  // null for an entity that never warns; keeps its battle alive
  Ref<BattleDeckUI> deckUI;
};

}  // namespace Game

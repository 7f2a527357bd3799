#pragma once

#include <memory>
#include <optional>

#include "model/catalogs/ChestDefinition.h"
#include "model/player/ChestData.h"
#include "ui/common/pictures/ViewFactory.h"
#include "ui/common/widgets/Animable.h"

namespace Game {

/// The animated picture of a chest. It fills the rectangle of its parent, which should be square.
class ChestUIIcon final : public Component {
public:
  static void Describe(Class<ChestUIIcon>& c);

  /// Stores the chest's type and puts the icon at the origin of a parent.
  void Init(Transform& parent, std::shared_ptr<GameCatalog::ChestDefinition> chest);
  const std::shared_ptr<GameCatalog::ChestDefinition>& GetDefinition() const { return definition; }

  /// Plays the animation of a state, unless the icon shows that state already.
  void SetState(GamePlayer::ChestState newState);
  /// Shows the chest ready to open.
  void SetIdle() { SetState(GamePlayer::ChestState::Opened); }
  /// Shows the chest grey and still, until the next SetState.
  void SetDisabled();

  /// Plays the shown state again, since an animator forgets its state while it is hidden.
  void OnEnable() override { PlayState(); }

  Ref<Animable> animable;

private:
  void PlayState();

  std::shared_ptr<GameCatalog::ChestDefinition> definition;
  std::optional<GamePlayer::ChestState> currentState;
  bool disabled = false;
};

/// Makes chest icons by the icon name of a chest's view.
class ChestUIIconFactory final : public ViewFactory<ChestUIIconFactory, ChestUIIcon> {
public:
  static void Describe(Class<ChestUIIconFactory>& c);

protected:
  std::string GetBlueprintsFolder() const override { return "UI/Couriers"; }
};

}  // namespace Game

#pragma once

#include <memory>
#include <vector>

#include "foundation/sound/SoundChannel.h"
#include "model/catalogs/ChestDefinition.h"
#include "ui/common/pictures/ViewFactory.h"
#include "ui/common/widgets/Animable.h"

namespace Game {

/// The animated model of a chest, with its sounds. It is measured in metres, so its parent sets its size.
class ChestUI3D final : public Component {
public:
  static void Describe(Class<ChestUI3D>& c);

  /// The name of a chest type's model; empty without a view.
  static std::string GetModelName(const GameCatalog::ChestDefinition* chest);
  /// Makes the model of a chest type below a parent. None, with an error in the log, when it has no model.
  static Ref<ChestUI3D> Create(Transform& parent, const std::shared_ptr<GameCatalog::ChestDefinition>& chest);

  /// Stores the chest's type and puts the model at the origin of a parent, on that parent's layer.
  void Init(Transform& parent, std::shared_ptr<GameCatalog::ChestDefinition> chest);
  const std::shared_ptr<GameCatalog::ChestDefinition>& GetDefinition() const { return definition; }

  /// Hides the chest until Spawn.
  void SpawnStart() { animable->SetAnimatorTrigger("spawnStart"); }
  /// Lets the chest arrive.
  void Spawn();
  /// Lets the chest toss up a reward.
  void Attack();
  /// Returns the chest to its hovering.
  void Idle() { animable->SetAnimatorTrigger("idle"); }

  void OnCreate() override;
  void OnDestroy() override;

private:
  void OnAnimationEvent(const std::string& eventName);

  Ref<Animable> animable;
  SoundClip loopSFX{nullptr, SoundChannelType::UI};
  SoundClip spawnSFX{nullptr, SoundChannelType::UI};
  SoundClip attackSFX{nullptr, SoundChannelType::UI};
  std::vector<SoundClip> idleActionSFXs;

  Ref<SoundChannel> loopSound;
  std::shared_ptr<GameCatalog::ChestDefinition> definition;
  bool firstIdle = true;
};

/// Makes chest models by the model name of a chest's view.
class ChestUI3DFactory final : public ViewFactory<ChestUI3DFactory, ChestUI3D> {
public:
  static void Describe(Class<ChestUI3DFactory>& c);

protected:
  std::string GetBlueprintsFolder() const override { return "Couriers"; }
};

}  // namespace Game

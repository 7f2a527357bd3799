#pragma once

// The listener of one power-up in the scene. It stands at the power-up's target, plays its sounds and goes
// when the power-up is removed. The kinds that derive from it add effects; the component on the template
// decides which kind a power-up gets.

#include "battle/rules/powerups/PowerUp.h"
#include "battle/view/Namespaces.h"
#include "foundation/sound/SoundChannel.h"
#include "ui/common/pictures/ViewFactory.h"

namespace Game {

class PowerUpView : public Component, public PowerUpListener {
public:
  using Blueprints = std::vector<Ref<SceneNode>>;

  static void Describe(Class<PowerUpView>& c);

  /// Makes this view the listener of a power-up of the running simulation.
  void Init(PowerUp& value);
  /// The templates that this view will copy for a power-up, for preloading; its own is not among them.
  virtual Blueprints GetUsedBlueprints(const IPowerUpDefinition& /*definition*/) const { return {}; }

  // The power-up calls these.
  void OnCasting(const PowerUpUseInfo& useInfo, fint remainingCastTime) final;
  void OnUse(const PowerUpUseInfo& useInfo) final;
  void OnUpdate(const PowerUpUseInfo& useInfo) final;
  void OnTimedOut(const PowerUpUseInfo& useInfo) final;
  void OnRemove() final;

  using Component::OnUpdate;
  void OnCreate() override;
  void OnDestroy() override;

protected:
  // The hooks of the kinds. The view already stands at the target.
  virtual void OnInit() {}
  virtual void OnPowerUpCasting(const PowerUpUseInfo& /*useInfo*/, fint /*remainingCastTime*/) {}
  virtual void OnPowerUpUse(const PowerUpUseInfo& /*useInfo*/) {}
  virtual void OnPowerUpUpdate(const PowerUpUseInfo& /*useInfo*/) {}
  virtual void OnPowerUpTimedOut(const PowerUpUseInfo& /*useInfo*/) {}
  virtual void OnPowerUpRemove() {}

  /// The effect templates of these names, without the empty and the missing ones.
  static Blueprints GetFxBlueprints(std::initializer_list<std::string_view> names);
  /// The name by which an effect template is played; empty for none.
  static std::string_view GetFxName(const Ref<SceneNode>& blueprint);

  std::shared_ptr<PowerUp> powerUp;

private:
  void MoveTo(const PowerUpUseInfo& useInfo);

  Ref<SceneNode> container;  // the visible body; by default the child "container"
  bool hideUntilUse = false;
  SoundClip loopSFX, useSFX, timedOutSFX;
  Ref<SoundChannel> loopSound;
  int loopSoundNumber = 0;
};

class PowerUpViewFactory final : public ViewFactory<PowerUpViewFactory, PowerUpView> {
public:
  static void Describe(Class<PowerUpViewFactory>& c);

protected:
  std::string GetBlueprintsFolder() const override { return "PowerUps"; }
};

}  // namespace Game

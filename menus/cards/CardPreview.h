#pragma once

// The live models of the card info popup. Each is the root of a template of the folder "CardPreviews", and
// frames itself with a camera of its own, which the canvas's camera then replaces.

#include <vector>

#include "engine/drawing/Camera.h"
#include "foundation/sound/SoundChannel.h"
#include "ui/common/pictures/ViewFactory.h"
#include "ui/common/widgets/Animable.h"

namespace Game {

class CardPreview : public Component {
public:
  static void Describe(Class<CardPreview>& c);

  /// Puts the preview on a layer and below a parent, and moves the canvas's camera to the preview's own.
  void Init(int layer, Transform& parent, float scale);
  /// Plays the preview's entrance.
  void Spawn();
  /// Plays the preview's answer to a tap.
  void Clicked();
  /// Plays what the preview does when it is left alone.
  void IdleAction();
  /// Shows the preview in the user's colours or in the rival's.
  void SetTeam(bool user);
  /// The camera that Init found in the template, or none.
  Ref<Camera> GetPreviewCamera() const { return previewCamera; }

  void OnCreate() override;
  void OnDestroy() override;

  bool rotationEnabled = true;  // whether the viewer may spin it
  float spawnDuration = 0;      // seconds before idle actions may start
  SoundClip loopSFX{nullptr, SoundChannelType::UI};
  SoundClip spawnSFX = loopSFX, clickedSFX = loopSFX, idleActionSFX = loopSFX;

protected:
  virtual void OnAwake() {}
  virtual void OnInit() {}
  virtual void OnSpawn() {}
  virtual void OnClicked() {}
  virtual void OnIdleAction() {}
  /// Gives the team's colours to the children of `container`.
  virtual void OnTeamChanged();

  Ref<Transform> container;  // the parent of the models; the preview's own node by default
  bool userTeam = true;

private:
  void ConfigureCanvasCamera();

  Ref<Camera> previewCamera;
  Ref<SoundChannel> loopSound;
};

/// A preview made of effects, which play by themselves.
class ParticlesCardPreview final : public CardPreview {
public:
  static void Describe(Class<ParticlesCardPreview>& c);

protected:
  void OnAwake() override { OnTeamChanged(); }
};

/// A preview of models whose animators have the triggers "cardSpawn", "cardAttack" and "cardIdleAction".
class AnimablesCardPreview : public CardPreview {
public:
  static void Describe(Class<AnimablesCardPreview>& c);

protected:
  /// A child of the container, and the animable at or below it.
  struct AnimatedChild {
    Ref<SceneNode> node;
    Ref<Animable> animable;
  };

  void OnAwake() override;
  void OnSpawn() override { SetTrigger("cardSpawn"); }
  void OnClicked() override { SetTrigger("cardAttack"); }
  void OnIdleAction() override { SetTrigger("cardIdleAction"); }
  /// Sets a trigger on all animated children.
  virtual void SetTrigger(const std::string& trigger);

  std::vector<AnimatedChild> children;

private:
  bool showShadow = false;
};

/// A group of models that act one after another. Each is hidden until its first trigger.
class OffsetedAnimablesCardPreview final : public AnimablesCardPreview {
public:
  static void Describe(Class<OffsetedAnimablesCardPreview>& c);

protected:
  void OnAwake() override;
  void SetTrigger(const std::string& trigger) override;

private:
  Routine SetTriggerLater(AnimatedChild child, std::string trigger, float delay);

  float maxOffset = 0.5F;  // seconds over which the children's triggers are spread
};

/// Models with an effect that plays at every tap and idle action.
class BoomerangCardPreview final : public AnimablesCardPreview {
public:
  static void Describe(Class<BoomerangCardPreview>& c);

protected:
  void OnClicked() override;
  void OnIdleAction() override;

private:
  void RestartActionFx();
  Routine ShowActionFx();

  Ref<SceneNode> actionFx;
  float hideSeconds = 2;
};

/// Models whose projectiles appear only some time after the entrance.
class SniperCardPreview final : public AnimablesCardPreview {
public:
  static void Describe(Class<SniperCardPreview>& c);

protected:
  void OnSpawn() override;

private:
  Routine HideProjectiles();

  std::vector<Ref<SceneNode>> meshProjectiles;
  float projectileHiddenSeconds = 2;
};

class CardPreviewFactory final : public ViewFactory<CardPreviewFactory, CardPreview> {
public:
  static void Describe(Class<CardPreviewFactory>& c);

protected:
  std::string GetBlueprintsFolder() const override { return "CardPreviews"; }
};

}  // namespace Game

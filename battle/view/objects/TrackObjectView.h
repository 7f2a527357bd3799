#pragma once

#include "battle/rules/entities/TrackObject.h"
#include "battle/view/objects/WorldEntityView.h"
#include "ui/common/pictures/ViewFactory.h"

namespace Game {

/// The view of an object on a track. It shows every hit.
class TrackObjectView final : public WorldEntityView, public TrackObjectListener {
public:
  static void Describe(Class<TrackObjectView>& c);

  void Init(WorldObject& object) override;
  /// The track object that is followed; null before Init.
  TrackObject* GetTrackObject() const { return static_cast<TrackObject*>(GetWorldObject()); }

  void OnTrackObjectHit(TrackUnit& /*byTrackUnit*/) override { ShowHit(); }
  void OnMovableTrackObjectHit(MovableTrackObject& /*byMovableTrackObject*/) override { ShowHit(); }
  void OnDestroy() override;

protected:
  void InitModel() override;
  Ref<Material> GetShadowMaterial() const override;
  float GetLookAtCameraRotation() const override;

private:
  void ShowHit() const;

  bool ignoreLookAtCameraRotation = true;
  Ref<SceneNode> hitFx;
  SoundClip hitSFX;
};

/// Makes the views of track objects, by their id.
class TrackObjectViewFactory final : public ViewFactory<TrackObjectViewFactory, TrackObjectView> {
public:
  static void Describe(Class<TrackObjectViewFactory>& c);

protected:
  std::string GetBlueprintsFolder() const override { return "TrackObjects"; }
};

}  // namespace Game

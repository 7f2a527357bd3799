#pragma once

// The base of all views of things in the simulation's world. The node follows the object's position, one step
// late; the model below it turns to the object's heading. Until Init it does nothing, so that the same
// template also serves as a preview.

#include <memory>

#include "battle/rules/entities/WorldObject.h"
#include "battle/view/Gizmos.h"
#include "battle/view/objects/StepInterpolator.h"
#include "ui/common/widgets/Animable.h"

namespace Game {

class WorldObjectView : public Component, public GizmoOwner {
public:
  static void Describe(Class<WorldObjectView>& c);

  /// Binds the view to an object of the class that it is made for.
  virtual void Init(WorldObject& object);
  /// Called once after Init, when the view is registered.
  virtual void AddedToSimulation() {}

  /// The object that is followed; null before Init. It stays readable after its end.
  WorldObject* GetWorldObject() const { return worldObject.get(); }
  /// The direction on the floor that the model faces.
  Vector3 GetForward() const { return forward; }

  /// Shows or hides the model.
  virtual void SetVisible(bool visible);
  void LookAtPosition(Vector3 point);
  void UpdateAnimation() { OnUpdateAnimation(); }
  /// Whether the gizmo of the collision shape is drawn.
  virtual bool ShapeVisible() const;
  /// Whether meshes cast shadows on this device; otherwise the `shadow` node is shown in their place.
  static bool UseRealShadows();

  void OnUpdate() final;
  void OnDebugDraw(Gizmos& gizmos) override;

  Ref<SceneNode> model;          // takes the heading
  Ref<SceneNode> meshContainer;  // optional, below the model: takes the tilt in its place
  Ref<Animable> animable;
  Ref<SceneNode> shadow;  // a flat shadow, which may be empty; without this node nothing casts a shadow

protected:
  virtual Vector3 GetStartingPosition() const { return GetWorldObjectPosition(); }
  virtual void InitModel() {}
  /// The material in which the meshes cast their shadows; none shows the `shadow` node instead.
  virtual Ref<Material> GetShadowMaterial() const { return nullptr; }
  virtual void InitShadow();

  // Every frame, also after the object's end.
  virtual void OnUpdateAnimation() {}
  virtual void OnViewUpdate() {}

  virtual Vector3 GetNewPosition(bool firstTime);
  virtual void OnUpdatePosition(bool /*firstTime*/) {}
  virtual void UpdateRotation(bool firstTime);
  /// Degrees a second.
  virtual float GetRotationSpeed() const { return 720; }
  /// The model's tilt in degrees, the same to the camera of either team.
  virtual float GetLookAtCameraRotation() const { return 33; }

  /// The object's newest position, in the scene.
  Vector3 GetWorldObjectPosition() const;
  Vector3 GetGizmoCenter() const;
  void SetModelRotationXZ(float angleXZ);

  Vector3 startingPosition;
  bool positionChangedInLastUpdatePosition = false;

private:
  void UpdatePosition(bool firstTime);

  std::shared_ptr<WorldObject> worldObject;
  StepInterpolator interpolator;
  float modelRotationXZ = 0;
  Vector3 forward = Vector3::forward;
  bool shapeVisible = true;
};

}  // namespace Game

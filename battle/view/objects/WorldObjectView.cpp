/*
 * Keeps a scene node in line with an object of the simulation. Init shares ownership of the
 * object, places and turns the view at once, then prepares model and shadow; each OnUpdate moves
 * and turns it until the object is destroyed, while the animation and view hooks go on running.
 * Positions pass through GetNewPosition, which subclasses may replace, and headings through
 * SetModelRotationXZ, which splits them among model, mesh container and shadow.
 */
#include "battle/view/objects/WorldObjectView.h"

#include "battle/view/BattleCamera.h"
#include "battle/view/BattleEditor.h"
#include "battle/view/WorldView.h"
#include "engine/device/Device.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/math/Math.h"
#include "engine/scene/Time.h"
#include "simulation/kernel/Simulation.h"

namespace Game {

namespace {

constexpr float FLAT_SHADOW_HEIGHT = 0.01F;  // metres

}  // namespace

void WorldObjectView::Describe(Class<WorldObjectView>& c) {
  c.Name("Game.View.WorldObjectView").Extends<Component>();
  c.Field<&WorldObjectView::model>("model").Field<&WorldObjectView::meshContainer>("meshContainer");
  c.Field<&WorldObjectView::animable>("animable").Field<&WorldObjectView::shadow>("shadow");
  c.Field<&WorldObjectView::shapeVisible>("shapeVisible");
}

void WorldObjectView::Init(WorldObject& object) {
  // Comes first because the steps below read the object. startingPosition must be known before
  // UpdatePosition(true), which places the node there, and InitModel runs before InitShadow so
  // that materials it sets do not drop the appended shadow.
  worldObject = Share(&object);
  GetNode().SetName(std::string(object.GetTypeName()) + "-" + std::to_string(object.GetEntity()->GetId()));
  startingPosition = GetStartingPosition();
  UpdatePosition(true);
  UpdateRotation(true);
  InitModel();
  InitShadow();
}

void WorldObjectView::OnUpdate() {
  if (worldObject == nullptr) return;
  // A destroyed object no longer moves its view, but the hooks below still run, so that a subclass
  // can finish an animation or remove the node.
  if (!worldObject->Destroyed()) {
    UpdatePosition(false);
    UpdateRotation(false);
  }
  OnUpdateAnimation();
  OnViewUpdate();
}

// --- Position and rotation ---

Vector3 WorldObjectView::GetWorldObjectPosition() const {
  return WorldView::ToVector3(worldObject->GetPosition());
}

Vector3 WorldObjectView::GetNewPosition(bool firstTime) {
  if (firstTime) {
    interpolator.Reset(startingPosition);
    return startingPosition;
  }
  // With steps of 0.1 s and frames of 0.05 s, a move from 0 to 1 shows 0 in the frame that notices
  // it, then 0.5, then 1.
  return interpolator.Follow(GetWorldObjectPosition(),
                             worldObject->GetSimulationTime().GetDeltaTime().ToFloat(),
                             GetTime().GetDeltaTime());
}

void WorldObjectView::UpdatePosition(bool firstTime) {
  const Vector3 position = GetNewPosition(firstTime);
  const Vector3 move = position - GetTransform().GetLocalPosition();
  // Compares squares to spare the root. A move of up to 0.001 is still applied below, but does not
  // count as a change.
  positionChangedInLastUpdatePosition = move.GetSqrMagnitude() > 0.001F * 0.001F;
  if (move != Vector3::zero) GetTransform().SetLocalPosition(position);
  OnUpdatePosition(firstTime);
}

void WorldObjectView::UpdateRotation(bool firstTime) {
  const float heading = worldObject->GetTransform().GetRotation().ToFloat();
  // At 720 degrees a second and a frame of 1/60 s this is 12 degrees, so a quarter turn takes 8
  // frames. The first time, the heading is taken over without turning.
  const float maxTurn = GetTime().GetDeltaTime() * GetRotationSpeed();
  SetModelRotationXZ(firstTime ? heading : Math::MoveTowardsAngle(modelRotationXZ, heading, maxTurn));
}

void WorldObjectView::SetModelRotationXZ(float angleXZ) {
  modelRotationXZ = angleXZ;
  const Quaternion yaw = Quaternion::AngleAxis(angleXZ, Vector3::up);
  forward = yaw * Vector3::forward;
  const float angle = GetLookAtCameraRotation();
  // The sign flips with an inverted camera, so that the model leans the same way for either team's
  // view.
  const Quaternion tilt =
      Quaternion::AngleAxis(BattleCamera::IsCameraInverted() ? -angle : angle, Vector3::right);
  // Has to precede the container's rotation, which is computed from its parent's rotation and thus
  // already includes this yaw.
  model->GetTransform().SetLocalRotation(meshContainer ? yaw : tilt * yaw);
  if (meshContainer) {
    Transform& container = meshContainer->GetTransform();
    const Quaternion parent = container.GetParent()->GetRotation();
    // Expresses the tilt in the parent's frame: parent * (inverse * tilt * parent) = tilt *
    // parent. The meshes thus tilt about the scene's x axis, whatever the heading.
    container.SetLocalRotation(parent.GetInverse() * tilt * parent);
  }
  // Set in scene space with the yaw alone, so the shadow turns with the object but does not take
  // the tilt.
  if (shadow) shadow->GetTransform().SetRotation(yaw);
}

void WorldObjectView::LookAtPosition(Vector3 point) {
  Vector3 direction = point - GetTransform().GetPosition();
  direction.y = 0;
  // A point almost straight above, below or at the view gives no usable direction, so the heading
  // stays as it is.
  if (direction.GetMagnitude() > 0.01F)
    SetModelRotationXZ(Quaternion::LookRotation(direction).GetEulerAngles().y);
}

// --- Looks ---

void WorldObjectView::SetVisible(bool visible) {
  model->SetActive(visible);
  if (shadow) shadow->SetActive(visible && !UseRealShadows());
}

bool WorldObjectView::UseRealShadows() { return GetDevice().facts.realShadows; }

void WorldObjectView::InitShadow() {
  if (!shadow) return;
  if (!UseRealShadows()) {
    const Vector3 position = shadow->GetTransform().GetPosition();
    shadow->GetTransform().SetPosition({position.x, FLAT_SHADOW_HEIGHT, position.z});
    return shadow->SetActive(true);
  }
  const Ref<Material> material = GetShadowMaterial();
  // With real shadows, the flat node is the fallback for a view that has no shadow material.
  shadow->SetActive(!material);
  if (!material) return;
  const Transform* flatShadow = &shadow->GetTransform();
  for (const Ref<Renderer>& renderer : GetNode().GetComponentsBelow<Renderer>(true)) {
    const Transform& place = renderer->GetTransform();
    // The flat shadow and its direct children must not cast a shadow themselves.
    if (&place == flatShadow || place.GetParent() == flatShadow) continue;
    if (!renderer.As<MeshRenderer>() && !renderer.As<SkinnedMeshRenderer>()) continue;
    std::vector<Ref<Material>> materials = renderer->GetSharedMaterials();
    // Appended after the renderer's own materials, which stay in their slots.
    materials.push_back(material);
    renderer->SetSharedMaterials(std::move(materials));
  }
}

// --- Gizmos ---

bool WorldObjectView::ShapeVisible() const {
  return BattleEditor::GetDebugSettings().ShapeVisible() || shapeVisible;
}

Vector3 WorldObjectView::GetGizmoCenter() const {
  return GetTransform().GetPosition() + Vector3::up * World::CELL_SIZE.ToFloat();
}

void WorldObjectView::OnDebugDraw(Gizmos& gizmos) {
  if (!IsLive(worldObject.get()) || !ShapeVisible()) return;
  gizmos.DrawCircle(GetGizmoCenter(), worldObject->GetTransform().GetCircleRadius().ToFloat(),
                    BattleEditor::GetDebugSettings().GetShapeColor());
}

}  // namespace Game

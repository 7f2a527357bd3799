/*
 * Shows an object on a track: its team colours, its shadow and an effect with a sound for each
 * hit. Init registers the view as trackObjectListener and then as the entity's listener through
 * the base, so hits arrive by one interface and effects and death by the other. OnDestroy undoes
 * both.
 */
#include "battle/view/objects/TrackObjectView.h"

#include "battle/view/fx/FxFactory.h"
#include "battle/view/fx/FxUtils.h"
#include "battle/view/units/UnitViewFactory.h"

namespace Game {

void TrackObjectView::Describe(Class<TrackObjectView>& c) {
  c.Name("Game.View.TrackObjectView").Extends<WorldEntityView>();
  c.Field<&TrackObjectView::ignoreLookAtCameraRotation>("ignoreLookAtCameraRotation");
  c.Field<&TrackObjectView::hitFx>("hitFx").Field<&TrackObjectView::hitSFX>("hitSFX");
}

void TrackObjectView::Init(WorldObject& object) {
  dynamic_cast<TrackObject&>(object).trackObjectListener = this;
  WorldEntityView::Init(object);
}

void TrackObjectView::OnDestroy() {
  if (TrackObject* object = GetTrackObject(); object && object->trackObjectListener == this)
    object->trackObjectListener = nullptr;
  WorldEntityView::OnDestroy();
}

// The base Init calls this before InitShadow. That order matters, because setting the team
// replaces materials and would drop a shadow material appended earlier.
void TrackObjectView::InitModel() {
  WorldEntityView::InitModel();
  FxUtils::SetTeamables(GetNode(), GetTrackObject()->GetPlayerTeam());
}

Ref<Material> TrackObjectView::GetShadowMaterial() const {
  return UnitViewFactory::Instance()->GetShadowMaterial(false);
}

float TrackObjectView::GetLookAtCameraRotation() const {
  // Ignoring the camera keeps the model upright, without the base's tilt.
  return ignoreLookAtCameraRotation ? 0 : WorldEntityView::GetLookAtCameraRotation();
}

void TrackObjectView::ShowHit() const {
  const Vector3 position = GetWorldObjectPosition();
  if (hitFx) FxFactory::Instance()->PlayFx(hitFx->GetName(), position, GetTrackObject()->GetPlayerTeam());
  SoundManager::Instance()->PlaySoundClip(hitSFX, position);
}

void TrackObjectViewFactory::Describe(Class<TrackObjectViewFactory>& c) {
  c.Name("Game.View.TrackObjectViewFactory").Extends<Component>();
}

}  // namespace Game

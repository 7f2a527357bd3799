// How the battle simulation view makes and removes the views of entities, projectiles and power-ups. What has
// no template gets no view, and the battle runs on without it.

#include "battle/rules/powerups/PowerUp.h"
#include "battle/session/Battle.h"
#include "battle/view/BattleExtensions.h"
#include "battle/view/BattleSimulationView.h"
#include "battle/view/objects/TrackObjectView.h"
#include "battle/view/powerups/PowerUpView.h"
#include "battle/view/units/MainShipViews.h"
#include "battle/view/units/UnitViewFactory.h"

namespace Game {

Optional<Ref<WorldEntityView>> BattleSimulationView::GetWorldEntityView(int entityId) const {
  const auto found = entityViews.find(entityId);
  // An id without an entry gives an empty optional, not one that holds a null view.
  return FromNullable(found == entityViews.end() ? nullptr : found->second);
}

// Hangs a view below this node, where DestroyAllViews will find it, and sets its local scale to
// one whatever scale it came with.
void BattleSimulationView::Adopt(const Component& view) const {
  view.GetTransform().SetParent(&GetTransform());
  view.GetTransform().SetLocalScale(Vector3::one);
}

// An entity with both components gets an entity view, as the world entity is tried first.
// AddedToSimulation is called after the helper has run Init on the view.
void BattleSimulationView::EntityAdded(SimulationEntity& entity) {
  Ref<WorldObjectView> view;
  if (auto* worldEntity = entity.GetComponent<WorldEntity>())
    view = AddEntityView(*worldEntity);
  else if (auto* projectile = entity.GetComponent<Projectile>())
    view = AddProjectileView(*projectile);
  if (view) view->AddedToSimulation();
}

// Units find their template by the blueprint of their definition, track objects by their id. Just
// the failed track object lookup is logged here; other entities quietly get no view.
Ref<WorldObjectView> BattleSimulationView::AddEntityView(WorldEntity& entity) {
  Ref<WorldEntityView> view;
  if (const Unit* unit = EntityAs<Unit>(&entity)) {
    view = UnitViewFactory::Instance()->GetInstance(BattleExtensions::GetBlueprint(unit->GetDefinition()));
  } else if (const TrackObject* trackObject = EntityAs<TrackObject>(&entity)) {
    const std::string& id = trackObject->GetTrackObjectId();
    view = TrackObjectViewFactory::Instance()->GetInstance(id);
    if (!view) GetLog().Error("No trackObjectView found with name [" + id + "] check TrackObjectId.");
  }
  if (!view) return nullptr;
  Adopt(*view);
  view->Init(entity);
  // EntityDestroyed finds the view through this entry. It is made after Init, so a view found here
  // has been initialised, also when the screen is told next.
  entityViews[entity.GetEntity()->GetId()] = view;
  if (IBattleScreen* screen = Battle::Instance().GetBattleScreen()) screen->AddWorldEntityUI(entity);
  return view;
}

// A projectile without an id takes the look that its shooter's view carries; one with an id is
// looked up in the catalog. The view is not entered in entityViews, so EntityDestroyed does not
// remove it.
Ref<WorldObjectView> BattleSimulationView::AddProjectileView(Projectile& projectile) {
  Ref<ProjectileView> view;
  if (projectile.GetId().empty()) {
    const auto shooter = GetWorldEntityView<UnitView>(&projectile.GetOwner()).ValueOrDefault();
    // If the shooter has no view, or that view has no projectile blueprint, the projectile stays
    // without a view.
    if (shooter && shooter->projectileBlueprint) view = Instantiate(shooter->projectileBlueprint);
  } else if (const auto look =
                 GameCatalog::ViewCatalogs::Instance().GetProjectiles().FindById(projectile.GetId())) {
    view = ProjectileViewFactory::Instance()->GetInstance(look->GetBlueprint());
  }
  if (!view) return nullptr;
  Adopt(*view);
  view->Init(projectile);
  return view;
}

void BattleSimulationView::PowerUpCreated(PowerUp& powerUp) {
  const std::string blueprint = BattleExtensions::GetBlueprint(powerUp.GetDefinition());
  // A definition without a blueprint name gets no view, and the factory is not asked.
  if (blueprint.empty()) return;
  if (const auto view = PowerUpViewFactory::Instance()->GetInstance(blueprint)) {
    Adopt(*view);
    view->Init(powerUp);
  }
}

// The screen is told first, while the view is still whole, because it is given the position of the
// view's model. The entry goes next, then the node, and the news of a lost unit comes last.
void BattleSimulationView::EntityDestroyed(SimulationEntity& entity) {
  const Ref<WorldEntityView> view = GetWorldEntityView(entity.GetId()).ValueOrDefault();
  if (!view) return;
  WorldEntity& worldEntity = *view->GetWorldEntity();
  Unit* unit = EntityAs<Unit>(&worldEntity);
  if (IBattleScreen* screen = Battle::Instance().GetBattleScreen()) {
    screen->RemoveWorldEntityUI(worldEntity);
    if (view.As<CompanionShipView>() || view.As<MothershipView>())
      screen->MainShipDestroyed(*unit, view->model->GetTransform().GetPosition());
  }
  entityViews.erase(entity.GetId());
  // A dead unit's view stays for DEAD_UNIT_VIEW_TIME. A unit removed while alive, or another kind
  // of entity, gets a delay of 0.
  GantryEngine::Destroy(&view->GetNode(), unit && !unit->Alive() ? DEAD_UNIT_VIEW_TIME : 0);
  // By now the entry is gone, so a listener that looks up this entity's view gets an empty answer.
  if (unit != nullptr) Battle::Instance().OnUnitDestroyed(*unit);
}

void BattleSimulationView::DestroyAllViews() {
  // Every child is a view: of a dead unit, a projectile, or a power-up that the rules never remove.
  for (const Transform* child : GetTransform().GetChildren()) GantryEngine::Destroy(&child->GetNode());
  // The entries must go along with the nodes, or GetWorldEntityView would still hand out views
  // that are being destroyed.
  entityViews.clear();
}

}  // namespace Game

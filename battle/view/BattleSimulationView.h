#pragma once

// Joins a running battle to the scene. Once a frame it advances the simulation; it makes a view for every
// entity, projectile and power-up, as children of its own node, which must stand at the origin; it hands the
// battle server's commands to the simulation, and compares state hashes with the other player. One instance
// serves all battles.

#include <map>
#include <memory>

#include "battle/session/IBattleView.h"
#include "battle/view/SimulationHashes.h"
#include "battle/view/WorldView.h"
#include "battle/view/objects/WorldEntityView.h"
#include "engine/panels/Panels.h"
#include "foundation/singletons/SceneActorSingleton.h"

namespace GameBattle {
class BattleSimulation;
struct BattleCommand;
struct BattleCommandMessage;
}  // namespace GameBattle

namespace Game {

class DeployFeedbackManager;
class IAutoplay;
class PlayerAIView;

class BattleSimulationView final : public SceneActorSingleton<BattleSimulationView>,
                                   public IBattleView,
                                   public PanelOwner {
public:
  /// Seconds for which the view of a killed unit stays, so that its death can play out.
  static constexpr float DEAD_UNIT_VIEW_TIME = 2.5F;

  BattleSimulationView();
  ~BattleSimulationView() override;
  static void Describe(Class<BattleSimulationView>& c);

  WorldView& GetWorldView() const { return *worldView; }
  /// The views of all units and track objects, by entity id.
  const std::map<int, Ref<WorldEntityView>>& GetEntityViews() const { return entityViews; }
  /// The previews of the cards that were played and are not cast yet.
  DeployFeedbackManager& GetDeployFeedbackManager() const { return *deployFeedbackManager; }
  /// The state hashes of both players in the running battle.
  const SimulationHashes& GetHashes() const { return hashes; }

  /// Ends the running battle, if there is one, and removes all that shows it.
  void EndBattle();
  /// Takes a command of the battle server while the battle is played.
  void OnBattleCommandReceived(const BattleCommand& command);

  Optional<Ref<WorldEntityView>> GetWorldEntityView(int entityId) const;
  /// The view of an entity; nothing when the entity is null or gone, or its view is not a T.
  template <class T = WorldEntityView>
  Optional<Ref<T>> GetWorldEntityView(const WorldEntity* worldTarget) const {
    if (!IsLive(worldTarget)) return {};
    return FromNullable(GetWorldEntityView(worldTarget->GetEntity()->GetId()).ValueOrDefault().As<T>());
  }

  // Where a dragged card may land (DeployQueries.cpp). They need a running battle; a unit may be null.
  /// The position at which units are deployed for a point of the field.
  FVector2 GetClosestAvailableUnitsDeployArea(FVector2 originalWorldPos, const IUnitDefinition* unit) const;
  /// The nearest track unit of any team within five metres, or null.
  TrackUnit* GetClosestAvailableTrackUnit(FVector2 originalWorldPos, const IUnitDefinition* unit) const;
  /// The nearest track unit or mothership of a team at any distance, or null.
  TrackUnit* GetClosestAvailableTrackUnit(FVector2 originalWorldPos, PlayerTeam playerTeam,
                                          bool mustBeMothership) const;
  /// A free position towards a point that will still be within `radius` of the team's mothership when the
  /// card is cast.
  Optional<FVector2> GetClosestAvailableNearMothershipDeployPosition(PlayerTeam playerTeam,
                                                                     FVector2 originalWorldPos,
                                                                     const IUnitDefinition* unit, fint radius,
                                                                     fint castTime, bool excludeTrack) const;

  // The battle facade and the simulation call these.
  void StartBattle() override;
  void SimulationInitialized() override;
  void SimulationHashStored(int step, const std::string& hash,
                            const std::string& objectsDescription) override;
  void EntityAdded(SimulationEntity& entity) override;
  void EntityDestroyed(SimulationEntity& entity) override;
  void PowerUpCreated(PowerUp& powerUp) override;
  void CardActivated(Player& player, ActiveCard& activeCard) override;
  void CardCastFailed(Player& player, ActiveCard& activeCard, int clientEventId) override;
  void CardCasted(Player& player, ActiveCard& activeCard, int clientEventId) override;

  void OnUpdate() override;
  void OnPanel(Panels& panels) override;

protected:
  void Destroy() override;

private:
  void UpdateBattle(BattleSimulation& battle);
  void ShowMessage(const BattleCommandMessage& message) const;
  void ReportMismatch(const std::optional<std::string>& report) const;

  // The making and removing of views (EntityViews.cpp).
  Ref<WorldObjectView> AddEntityView(WorldEntity& entity);
  Ref<WorldObjectView> AddProjectileView(Projectile& projectile);
  /// Makes a new view's node a child of this one.
  void Adopt(const Component& view) const;
  void DestroyAllViews();

  Ref<WorldView> worldView;
  std::map<int, Ref<WorldEntityView>> entityViews;
  std::unique_ptr<IAutoplay> autoplayLogic;
  SimulationHashes hashes;
  std::unique_ptr<DeployFeedbackManager> deployFeedbackManager;
  std::unique_ptr<PlayerAIView> aiView;
};

}  // namespace Game

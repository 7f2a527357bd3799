#pragma once

#include "battle/rules/map/TrackTransform.h"
#include "battle/rules/units/Unit.h"

namespace GameBattle {

struct TrackUnitParameters : UnitParameters {};

/// A unit that flies a track: it queues behind what blocks its lane and picks up track objects.
class TrackUnit : public Unit {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.TrackUnit";
  static constexpr bool Covers(WorldEntityKind kind) { return kind >= WorldEntityKind::TrackUnit; }
  static constexpr fint PickupItemsRadius = fint::half;  // metres

  TrackUnit() : TrackUnit(WorldEntityKind::TrackUnit) {}

  TrackTransform& GetTrackTransform() const { return *trackTransform; }
  TrackDirection GetTrackDirection() const { return trackTransform->GetTrackDirection(); }
  /// The speed of its last move, in metres per second.
  fint GetLastSpeed() const { return lastSpeed; }
  /// True until the unit's first move.
  bool IsSpawning() const { return spawning; }
  /// The track's own direction here, whatever way the unit flies.
  FVector2 GetForward() const;

  /// Where the unit will be after this time at its last speed.
  FVector2 GetFutureTrackPosition(fint deltaTime) const;
  /// Advances the unit one step along its lane.
  void UpdateTrackPosition();

protected:
  explicit TrackUnit(WorldEntityKind entityKind) : Unit(entityKind) {}

  void OnInitDependencies() override;
  void OnInit(const SimulationParameters* parameters) override;
  void OnUpdateSimulationHash(ISimulationHashStream& hashStream) override;
  std::unique_ptr<UnitBrain> GetNewBrain() override;

private:
  /// The position one step further at this speed.
  fint GetNextPosition(fint speed) const;
  void HitTrackObjects();

  bool spawning = true;
  fint lastSpeed;
  TrackTransform* trackTransform = nullptr;
};

}  // namespace GameBattle

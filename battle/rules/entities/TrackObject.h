#pragma once

#include <string>

#include "battle/rules/entities/WorldEntity.h"
#include "battle/rules/map/TrackTransform.h"

namespace GameBattle {

class TrackObjectListener {
public:
  virtual ~TrackObjectListener() = default;
  virtual void OnTrackObjectHit(TrackUnit& byTrackUnit) = 0;
  /// The listener's own object met another one.
  virtual void OnMovableTrackObjectHit(MovableTrackObject& byMovableTrackObject) = 0;
};

struct TrackObjectParameters : WorldEntityParameters {
  std::string trackObjectId;  // the kind of object in the catalog
};

/// An object that lies on a track lane until a track unit flies over it.
class TrackObject : public WorldEntity, public EffectCaster, public EffectOrigin {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.TrackObject";
  static constexpr bool Covers(WorldEntityKind kind) {
    return kind == WorldEntityKind::TrackObject || kind == WorldEntityKind::MovableTrackObject;
  }

  TrackObjectListener* trackObjectListener = nullptr;  // the view; not owned

  TrackObject() : TrackObject(WorldEntityKind::TrackObject) {}

  PlayerTeam GetPlayerTeam() const final { return playerTeam; }
  TrackTransform& GetTrackTransform() const { return *trackTransform; }
  const std::string& GetTrackObjectId() const { return trackObjectId; }

  void HitByTrackUnit(TrackUnit& trackUnit);

  void OnEffectCastedOnTarget(EffectTarget&, Effect&) override {}
  void OnEffectRemovedFromTarget(EffectTarget&, Effect&) override {}

protected:
  explicit TrackObject(WorldEntityKind entityKind) : WorldEntity(entityKind) {}

  void OnInitDependencies() override;
  void OnInit(const SimulationParameters* parameters) override;
  virtual bool IsTrackUnitHitValid(const TrackUnit&) const { return true; }
  /// Destroys the object.
  virtual void OnHitByTrackUnit(TrackUnit& trackUnit);

  TrackTransform* trackTransform = nullptr;

private:
  std::string trackObjectId;
};

/// A track object that the first hit destroys.
class TrackObjectDefault : public TrackObject {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.TrackObjectDefault";

  using TrackObject::TrackObject;
};

struct MovableTrackObjectParameters : TrackObjectParameters {
  fint attackDamage;
  fint mainShipsAttackDamage;
  fint moveSpeed;  // metres per second along the loop; negative flies backward
};

/// Flies along its lane, damages the first enemy it touches, and ends together with another one that it
/// meets.
class MovableTrackObject final : public TrackObjectDefault {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.MovableTrackObject";
  static constexpr bool Covers(WorldEntityKind kind) { return kind == WorldEntityKind::MovableTrackObject; }
  static constexpr fint PickupItemsRadius = fint::half;  // metres

  MovableTrackObject() : TrackObjectDefault(WorldEntityKind::MovableTrackObject) {}

protected:
  void OnInit(const SimulationParameters* parameters) override;
  void OnUpdate() override;
  bool IsTrackUnitHitValid(const TrackUnit& trackUnit) const override;
  void OnHitByTrackUnit(TrackUnit& trackUnit) override;

private:
  void HitMovableTrackObjects();

  fint attackDamage;
  fint mainShipsAttackDamage;
  fint moveSpeed;
};

namespace TrackObjectFactory {
MovableTrackObject* BuildMovableTrackObject(Track& track, const std::string& trackObjectId,
                                            fint trackPositionNormalized, int trackLaneNumber,
                                            PlayerTeam playerTeam, fint attackDamage,
                                            fint mainShipsAttackDamage, fint moveSpeed);
}  // namespace TrackObjectFactory

}  // namespace GameBattle

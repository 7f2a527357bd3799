#pragma once

// The brains of units that do not steer themselves.

#include "battle/rules/units/UnitBrain.h"

namespace GameBattle {

/// Flies its track in every state, and fights whatever comes within range.
class UnitBrainTrackUnit : public UnitBrain {
public:
  explicit UnitBrainTrackUnit(TrackUnit& drivenUnit);

protected:
  void OnUpdateState() override;
  WorldEntity* GetBestTarget() override { return FindClosestEntityInAttackRange(); }

private:
  bool FindTargetInRange();

  TrackUnit& trackUnit;
};

class UnitBrainMothershipUnit final : public UnitBrainTrackUnit {
public:
  explicit UnitBrainMothershipUnit(MothershipUnit& mothership);
};

/// Dies with its mothership, and tells it when it is killed.
class UnitBrainCompanionShipUnit final : public UnitBrainTrackUnit {
public:
  explicit UnitBrainCompanionShipUnit(CompanionShipUnit& companionShip);

  void OnKilled(WorldEntity* killer) override;

protected:
  void OnUpdateState() override;

private:
  bool MainTrackUnitAlive() const;

  CompanionShipUnit& companionTrackUnit;
};

/// Stands still and attacks. With a lifetime it loses health every second until it dies.
class UnitBrainBuilding final : public UnitBrain {
public:
  explicit UnitBrainBuilding(Unit& drivenUnit);

  WorldEntity* GetLookingAtEntity() const override;

protected:
  void OnUpdateState() override;
  WorldEntity* GetBestTarget() override;

private:
  void UpdateLifetime();

  fint elapsedTime;  // since the last loss of health
  fint healthLossPerSecond;
};

/// Neither moves nor attacks, and removes itself at the end of its lifetime.
class UnitBrainStationary final : public UnitBrain {
public:
  explicit UnitBrainStationary(Unit& drivenUnit);

protected:
  void OnUpdateState() override;

private:
  fint elapsedTime;
  fint timeToLive;  // 0: until it is destroyed
};

}  // namespace GameBattle

#pragma once

// The kinds of deploy preview. A template in "Feedbacks/" carries one of them.

#include <optional>

#include "battle/view/deploy/DeployFeedback.h"
#include "battle/view/deploy/UnitsPreview.h"

namespace Game {

/// Ghosts of the ships that a card spawns, in the colour of a free or a blocked spot.
class DeployUnitFeedback final : public DeployFeedback {
public:
  static void Describe(Class<DeployUnitFeedback>& c);

  void Init(const Card& previewed, PlayerTeam team) override;
  void Show() override;
  void Hide() override;
  void UpdatePosition(FVector2 worldPos) override;
  void Destroy() override;

private:
  Color validPositionViewColor{66 / 255.0F, 45 / 255.0F, 225 / 255.0F, 0.4F};
  Color invalidPositionViewColor{248 / 255.0F, 66 / 255.0F, 92 / 255.0F, 0.4F};

  std::optional<UnitsPreview> unitsPreview;
};

/// The area of a power-up.
class DeployGenericFeedback final : public DeployFeedback {
public:
  static void Describe(Class<DeployGenericFeedback>& c);

  void Init(const Card& previewed, PlayerTeam team) override;

private:
  Ref<Transform> rangeFeedback;  // one metre across as authored
};

/// A marker on the player's mothership that points at the target.
class DeploySkillshotFeedback : public DeployFeedback {
public:
  static void Describe(Class<DeploySkillshotFeedback>& c);

  void Init(const Card& previewed, PlayerTeam team) override;
  void UpdatePosition(FVector2 worldPos) override;

protected:
  /// The point that the marker faces, and over which its label stands.
  virtual FVector2 GetLookPoint(const MothershipUnit& /*ship*/, FVector2 target) const { return target; }

private:
  const MothershipUnit* mothership = nullptr;
};

/// A marker on the player's mothership that points along the track, the shorter way to the target.
class DeployMovableTrackObjectFeedback final : public DeploySkillshotFeedback {
public:
  static void Describe(Class<DeployMovableTrackObjectFeedback>& c);

private:
  FVector2 GetLookPoint(const MothershipUnit& ship, FVector2 target) const override;
};

}  // namespace Game

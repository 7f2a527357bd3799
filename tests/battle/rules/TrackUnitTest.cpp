// Ships on the lanes of a track.

#include "battle/rules/entities/TrackObject.h"
#include "battle/rules/map/Track.h"
#include "battle/rules/map/TrackManager.h"
#include "battle/rules/units/TrackUnitFactory.h"
#include "tests/battle/rules/Arena.h"

namespace GameBattle {
namespace {

// The braces take the raw fixed-point value, counted in 4096ths: 204/4096 is about 0.05 s. It has
// to equal the length of a simulation step, because positions are predicted with it below.
constexpr fint STEP{204};  // seconds

/// The inner track, which nobody else flies.
struct Road : Arena {
  Road() {
    configuration.dummyUnits = false;
    Start();
    track = battle.GetTrackManager()->GetDynamicLaneTrack();
  }

  /// At a position in metres, with a speed in hundredths of a metre a second.
  TrackUnit* Add(int position, int speed, TrackDirection direction = TrackDirection::Forward) {
    Sample::UnitRecord& kind = AddKind("Ship");
    kind.levels.front().moveSpeed = fint::CreateFromBase100(speed);
    // The factory takes the place as a fraction of the track, so the metres are divided by its
    // length.
    return TrackUnitFactory::BuildTrackUnit(
        GetSimulation(), *track, TEAM1, kind, kind.levels.front(), fint::zero,
        {fint::CreateFromInt(position) / track->GetLength(), fint::zero, direction});
  }

  Track* track;
};

TEST(Track, FindsTheClosestOfAllItsSegments) {
  const Road road;
  const std::vector<FVector2>& points = road.track->GetMainSpline().GetInterpolatedPoints();
  const std::vector<FVector2>& normals = road.track->GetMainSpline().GetInterpolatedNormals();
  for (const fint offset : {fint::zero, fint::half, -fint::two}) {
    for (int i = 0; i < 1000; i++) {
      // 7 shares no factor with 1000, so the thousand points all differ in x. For i = 143 the
      // point is (1, 1133), in hundredths of a metre.
      const FVector2 position = At(i * 7 % 1000, i * 131 % 1600);
      FVector2 closest;
      fint best = fint::MaxValue;
      for (std::size_t k = 0; k + 1 < points.size(); k++) {
        // Each end moves along its own normal, so neighbouring segments still meet after the
        // shift.
        const FVector2 point = FVector2::ClosestPointToSegment(
            points[k] + normals[k] * offset, points[k + 1] + normals[k + 1] * offset, position);
        const fint distance = (point - position).GetSqrMagnitude();
        // Of equally close points the first one stays. The comparison below is exact, so the track
        // has to settle a tie the same way.
        if (distance >= best) continue;
        best = distance;
        closest = point;
      }
      ASSERT_EQ(road.track->GetClosestTrackPosition(position, offset).worldPosition, closest) << i;
    }
  }
}

TEST(TrackUnit, QueuesBehindASlowerOne) {
  for (const TrackDirection direction : {TrackDirection::Forward, TrackDirection::Backward}) {
    Road road;
    const bool forward = direction == TrackDirection::Forward;
    // The slow one has to start ahead in the direction of flight: at 6 m when flying forward, at 2
    // m when flying backward.
    const TrackUnit* slow = road.Add(forward ? 6 : 2, 40, direction);
    const TrackUnit* fast = road.Add(4, 200, direction);
    const TrackUnit* faster = road.Add(forward ? 2 : 6, 300, direction);
    for (int i = 0; i < 600; i++) {
      road.Run(1);
      for (const auto& [ahead, behind] : {std::pair{slow, fast}, std::pair{fast, faster}}) {
        const fint gap = road.track->TrackPositionsDistance(behind->GetTrackTransform().GetTrackPosition(),
                                                            ahead->GetTrackTransform().GetTrackPosition());
        ASSERT_GE(gap, fint::one) << i;
        // The gaps start at 2 m and shrink by 1.6 m/s behind the slow one, so 100 steps, about 5
        // s, are plenty to close up.
        ASSERT_TRUE(i < 100 || gap < fint::CreateFromBase100(120)) << i;
      }
    }
    EXPECT_FALSE(faster->IsSpawning());
  }
}

TEST(TrackUnit, GivesWayToALaterOneAtTheSamePlace) {
  Road road;
  const TrackUnit* first = road.Add(4, 100);
  const TrackUnit* second = road.Add(4, 100);
  const fint start = first->GetTrackTransform().GetTrackPosition();
  // At 1 m/s ten steps cover 10 * 204/4096, about 0.5 m, which is too little for the first one to
  // enter behind the second.
  road.Run(10);
  EXPECT_EQ(first->GetTrackTransform().GetTrackPosition(), start);
  EXPECT_TRUE(first->IsSpawning());
  EXPECT_EQ(second->GetTrackTransform().GetTrackPosition(), start + STEP * fint::CreateFromInt(10));
  // After 30 steps the second is about 1.5 m ahead, and the first has room.
  road.Run(20);
  EXPECT_FALSE(first->IsSpawning());
}

TEST(TrackUnit, FliesRoundAndKnowsWhereItWillBe) {
  for (const TrackDirection direction : {TrackDirection::Forward, TrackDirection::Backward}) {
    Road road;
    const TrackUnit* unit = road.Add(5, 300, direction);
    for (int i = 0; i < 200; i++) {
      // The forecast is asked for before the step. A step at 3 m/s covers about 0.15 m, so a
      // forecast that stood still would miss the tolerance of 0.02 m.
      const FVector2 next = unit->GetFutureTrackPosition(STEP);
      road.Run(1);
      ASSERT_LT(FVector2::Distance(unit->GetPosition(), next), fint::CreateFromBase100(2)) << i;
      ASSERT_GE(unit->GetTrackTransform().GetTrackPosition(), fint::zero);
      ASSERT_LE(unit->GetTrackTransform().GetTrackPosition(), road.track->GetLength());
    }
  }
}

TEST(TrackUnit, DoesNotStrikeInTheStepInWhichACometKillsIt) {
  // Plays a fresh battle of the given number of steps and returns what the target lost. A
  // cometStep of 0 means that no comet comes.
  const auto lostTo = [](int cometStep, int steps) {
    Road road;
    const TrackUnit* unit = road.Add(4, 0);
    const Unit* target = road.AddTarget(Arena::TEAM2, unit->GetPosition() + At(70, 0));
    for (int step = 1; step <= steps; step++) {
      if (step == cometStep) {
        TrackObjectFactory::BuildMovableTrackObject(
            *road.track, "Comet", unit->GetTrackTransform().GetTrackPositionNormalized(), 0, Arena::TEAM2,
            fint::CreateFromInt(5000), fint::zero, fint::zero);
      }
      road.Run(1);
    }
    EXPECT_EQ(unit->Destroyed(), cometStep > 0);
    return Lost(*target);
  };
  // Finds the step of the first strike by playing ever longer battles without a comet; the
  // assertion ends the search after 100.
  int steps = 1;
  while (lostTo(0, steps) == 0) ASSERT_LT(steps++, 100);
  EXPECT_EQ(lostTo(steps, steps), 0);
}

TEST(TrackUnit, CompanionsFlyThroughEverything) {
  Arena arena;
  arena.configuration.dummyMainShips = false;
  arena.catalog.GetUnit("CompanionShip").levels.front().moveSpeed = fint::two;
  arena.Start();
  std::vector<std::pair<const TrackTransform*, fint>> starts;
  for (const Unit* unit : arena.battle.GetEntitiesManager()->GetUnits()) {
    // The cast holds because no unit was added: mother ships and their companions are all there
    // is, and they fly on tracks.
    const TrackTransform& place = static_cast<const TrackUnit*>(unit)->GetTrackTransform();
    // The distance of an undisturbed flight: at 2 m/s, 400 steps make about 39.8 m. A ship that
    // had to queue would fall short of it.
    starts.emplace_back(&place,
                        place.GetTrackPosition() + unit->GetMoveSpeed() * STEP * fint::CreateFromInt(400));
  }
  arena.Run(400);
  ASSERT_EQ(starts.size(), 6);
  for (const auto& [place, expected] : starts)
    EXPECT_EQ(place->GetTrack().ClampedTrackPosition(place->GetTrackPosition()),
              place->GetTrack().ClampedTrackPosition(expected));
}

TEST(TrackUnit, AnyNumberOfLapsInAStepIsCountedAtOnce) {
  Arena arena;
  arena.configuration.dummyMainShips = false;
  // With such a speed, taking off one lap after another would hardly come to an end. Reaching step
  // 10 is therefore the whole check.
  arena.configuration.mainshipSpeedMultiplier = fint::MaxValue;
  arena.Start();
  arena.Run(10);
  EXPECT_EQ(arena.GetSimulation().GetSimulationTime().GetStep(), 10);
}

TEST(TrackUnit, MothershipsFlyAloneWithoutAKindOfCompanion) {
  Arena arena;
  arena.configuration.companionTrackUnitIds.clear();
  arena.Start();
  arena.Run(10);
  EXPECT_EQ(arena.battle.GetEntitiesManager()->GetUnits().size(), 2);
  // One message for the battle, not one for each team.
  EXPECT_EQ(arena.log.size(), 1);
}

}  // namespace
}  // namespace GameBattle

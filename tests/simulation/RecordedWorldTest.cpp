// Some forty bodies live on a field for 1,000 steps: they seek paths, walk, push each other, look around, die
// and are born. RecordedWorld.txt holds the state's hash after every step; every compiler and build must give
// the same. A change of rules that is meant needs a new record, which the failed test leaves behind.

#include <fstream>

#include "tests/simulation/WorldScene.h"

namespace DeterministicSimulation {
namespace {

/// Follows paths to places of its own choice, and hashes all that it learns from the world.
struct Scout final : SimulationBehavior {
  static constexpr std::string_view NAME = "DeterministicSimulation.Scout";

  void OnInitDependencies() override {
    transform = GetComponent<WorldTransform>();
    world = GetManager<World>();
    random = GetManager<DeterministicRandom>();
    pathFinder = GetManager<WorldPathFinder>();
  }

  // Walk goes first: LookAround then sees the new position and target. Both draw from the same
  // random numbers, so swapping them changes the record.
  void OnUpdate() override {
    Walk();
    LookAround();
  }

  void OnUpdateSimulationHash(ISimulationHashStream& hashStream) override {
    hashStream.SetFieldValue("learnt", static_cast<int>(learnt));
  }

  void Walk() {
    const FVector2 position = transform->GetPosition();
    if (path.empty()) {
      // Braces fix the order of evaluation, so x is drawn before y with every compiler.
      target = {random->Range(0, world->GetSize().x), random->Range(0, world->GetSize().y)};
      SimulationEntity* self = GetEntity();
      pathFinder->FindPathTo(transform->GetCellPosition(), target, transform->GetShape(), path,
                             transform->GetCollisionMask(), {&self, 1}, true);
      std::reverse(path.begin(), path.end());
      for (const WorldCell* cell : path) Learn(cell->GetPosition());
      if (path.empty()) return;
    }
    const FVector2 next = World::CellPositionToWorldPositionCenter(path.back()->GetPosition());
    transform->LookAt(next);
    const fint distance = fint::two * GetSimulationTime().GetDeltaTime();
    const bool moved = transform->Move(transform->GetForward() * distance, random->Range(0, 2) == 0);
    // The draw is made only after a failed move, so whether a scout gets through decides which
    // random numbers are left for the draws that follow.
    if (!moved && random->Range(0, 10) == 0) path.clear();
    // Measured from the position before the move. The path may have been cleared just above.
    if (FVector2::Distance(position, next) < fint::half && !path.empty()) path.pop_back();
  }

  // Feeds the answers into learnt in the order given, so a list with the same members in another
  // order changes the hash as well.
  void LookAround() {
    const FVector2 position = transform->GetPosition();
    const FVector2 goal = World::CellPositionToWorldPositionCenter(target);
    const WorldShape& shape = transform->GetShape();
    const int mask = transform->GetCollisionMask();

    world->GetTransformsInRadius(position, fint::two, transforms);
    for (const WorldTransform* found : transforms) Learn(transform->DistanceTo(*found));
    world->GetComponentsInRadius(goal, fint::three, scouts);
    for (const Scout* scout : scouts) Learn(scout->GetEntity()->GetId());
    world->GetTransformsInPath(position, goal, transforms);
    for (const WorldTransform* found : transforms) Learn(found->GetEntity()->GetId());

    SimulationEntity* self = GetEntity();
    WorldRaycastHitInfo hit;
    if (world->Raycast(position, goal, shape, hit, mask, {&self, 1}, random->Range(0, 2) == 0)) {
      Learn(hit.hitPoint);
      // A hit without a transform, such as one on a closed cell, is learnt as -1.
      Learn(hit.hitTransform ? hit.hitTransform->GetEntity()->GetId() : -1);
    }
    Learn(world->Collides(mask, mask, goal, shape, false));
    Learn(world->GetClosestWalkablePositionToCenter(mask, mask, goal, shape, false, 4));
  }

  // Order counts: from 0, the facts 5 and 7 give 5 * 31 + 7 = 162, but 7 and 5 give 222. Unsigned
  // arithmetic wraps at overflow, where signed would be undefined.
  void Learn(int fact) { learnt = learnt * 31 + static_cast<unsigned>(fact); }
  void Learn(fint fact) { Learn(static_cast<int>(fact.raw)); }
  void Learn(FVector2 fact) { Learn(fact.x), Learn(fact.y); }
  void Learn(IntVector2 fact) { Learn(fact.x), Learn(fact.y); }

  WorldTransform* transform = nullptr;
  World* world = nullptr;
  DeterministicRandom* random = nullptr;
  WorldPathFinder* pathFinder = nullptr;

  IntVector2 target;
  std::vector<WorldCell*> path;  // the next cell last
  std::vector<WorldTransform*> transforms;
  std::vector<Scout*> scouts;
  unsigned learnt = 0;
};

struct Record : ISimulationListener {
  void EntityAdded(SimulationEntity&) override {}
  void EntityDestroyed(SimulationEntity&) override {}
  void SimulationInitialized() override {}
  void SimulationHashStored(int step, const std::string& hash, const std::string&) override {
    lines.push_back(std::to_string(step) + " " + hash);
  }
  std::vector<std::string> lines;
};

// The index sets the kinds in a cycle of six: 0 is a circle that blocks its cell, 3 a rectangle
// that does, 1 and 5 are plain rectangles, 2 and 4 plain circles.
void AddObstacle(WorldScene& scene, int index) {
  WorldTransformParameters body;
  body.position = scene.RandomPosition();
  body.canMove = body.dynamic = false;
  body.blockCell = index % 3 == 0;
  body.shape = index % 2 == 0 ? WorldShape(fint::half) : WorldShape(FVector2{fint::one, fint::two});
  WorldTransform* obstacle = scene.Add(body);
  if (body.blockCell) obstacle->DisconnectCellsBelow();
}

SimulationEntity* AddScout(WorldScene& scene) {
  WorldTransformParameters body;
  body.position = scene.RandomPosition();
  body.shape = WorldShape(scene.random->Range(fint::CreateFromFraction(1, 10), fint::half));
  // Masks 1 and 2 share no bit, so such scouts don't hinder each other, while 3 meets both.
  body.collisionMask = scene.random->Range(1, 4);
  EntityTemplate more;
  more.AddComponent<Scout>();
  return scene.Add(body, more)->GetEntity();
}

TEST(World, LivesAsRecorded) {
  // Declared before the scene, which is given a pointer to it, so that it is destroyed after the
  // scene.
  Record record;
  WorldScene scene({20, 32}, 20, &record);
  for (int i = 0; i < 12; i++) AddObstacle(scene, i);
  std::vector<SimulationEntity*> scouts;
  for (int i = 0; i < 30; i++) scouts.push_back(AddScout(scene));
  for (int step = 1; step <= 1000; step++) {
    scene.Step();
    if (step % 20 != 0) continue;
    // A reference to the slot, so the newcomer takes the place of the dead. Step 20 picks slot 1,
    // step 580 slot 29, step 600 slot 0; by step 1,000 fifty have been replaced.
    SimulationEntity*& oldest = scouts[step / 20 % scouts.size()];
    scene.simulation.DestroyEntity(oldest);
    oldest = AddScout(scene);
  }

  std::ifstream recorded(SOURCE_FOLDER "/tests/simulation/RecordedWorld.txt");
  std::string expected;
  for (const std::string& line : record.lines) {
    // If the record is missing or too short, expected keeps its old text. As lines begin with
    // their step, the comparison fails then too.
    std::getline(recorded, expected);
    if (line == expected) continue;
    const std::string path = testing::TempDir() + "RecordedWorld.txt";
    std::ofstream now(path);
    for (const std::string& each : record.lines) now << each << '\n';
    FAIL() << "Step and hash are " << line << ", recorded is " << expected << ". All of this run: " << path;
  }
}

}  // namespace
}  // namespace DeterministicSimulation

/*
 * Checks the world against PlainWorld, a second implementation that must give the same answers,
 * and then checks limits, failed starts and blocked cells. The comparisons run on seeded random
 * bodies, and a trace of seed and round or step tells where the two part. Lists are compared in
 * order, and positions exactly. In these tests the order of random draws matters, since it decides
 * which bodies and queries a seed produces.
 */
#include "simulation/world/World.h"
#include "tests/simulation/PlainWorld.h"
#include "tests/simulation/WorldScene.h"

namespace DeterministicSimulation {
namespace {

/// Any kind of body, often half outside and now and then wholly.
WorldTransformParameters RandomBody(WorldScene& scene) {
  DeterministicRandom& random = *scene.random;
  WorldTransformParameters body;
  // Stretches the position by a twentieth, so on a field 20 metres wide x can come close to 21.
  // Only the far edges are passed, as the draw starts at zero.
  body.position = scene.RandomPosition() * fint::CreateFromFraction(21, 20);
  body.canMove = random.Range(0, 4) != 0;
  body.solid = random.Range(0, 4) != 0;
  body.dynamic = random.Range(0, 3) != 0;
  // The upper bound is exclusive, so this gives 0 to 7, which is each combination of the three
  // lowest bits.
  body.collisionMask = random.Range(0, 8);
  const fint size = random.Range(fint::zero, fint::two);
  // One body in three is a rectangle with a second side drawn here. The others are circles, whose
  // radius is half the size, so size is a diameter for them.
  body.shape = random.Range(0, 3) == 0 ? WorldShape(FVector2{size, random.Range(fint::zero, fint::two)})
                                       : WorldShape(size.DivideByTwo());
  return body;
}

// Ids can be compared between two scenes, where the pointers to matching bodies differ. The order
// of the list is kept and is thus part of the comparison.
std::vector<int> Ids(const std::vector<WorldTransform*>& transforms) {
  std::vector<int> ids;
  for (const WorldTransform* transform : transforms) ids.push_back(transform->GetEntity()->GetId());
  return ids;
}

TEST(World, AnswersAsAWalkThroughItsCellsWould) {
  for (int seed = 1; seed <= 20; seed++) {
    SCOPED_TRACE(seed);
    // The fields run from 3 by 24 for seed 1 to 22 by 5 for seed 20, so narrow and flat ones are
    // both covered.
    WorldScene scene({seed + 2, 25 - seed}, seed);
    World& world = *scene.world;
    DeterministicRandom& random = *scene.random;
    PlainWorld plain(world);
    WorldRaycast plainRaycast;
    std::vector<WorldTransform*> bodies, found;
    for (int i = 0; i < 60; i++) bodies.push_back(scene.Add(RandomBody(scene)));
    for (int i = 0; i < 5; i++) world.GetCell(scene.RandomPosition()).Disconnect();

    for (int round = 0; round < 300; round++) {
      SCOPED_TRACE(round);
      // A reference to the slot in the list, so that a replacement below also takes the place of
      // the destroyed body's pointer.
      WorldTransform*& body = bodies[random.Range(0, static_cast<int>(bodies.size()))];
      const FVector2 from = scene.RandomPosition();
      // An eighth of the way to the random point: from x = 4 towards 12 this is 5. Short moves are
      // tried beside long ones.
      const FVector2 near =
          body->GetPosition() + (from - body->GetPosition()) * fint::CreateFromFraction(1, 8);
      const FVector2 to = random.Range(0, 2) == 0 ? from : near;
      const bool ignoreDynamic = random.Range(0, 2) == 0;
      // Asked before MoveTo, which may change the position that the answer depends on.
      const bool canMove = plain.CanMoveTo(*body, to, ignoreDynamic);
      ASSERT_EQ(body->MoveTo(to, ignoreDynamic), canMove);
      // Happens in rounds 0, 20, 40 and so on, 15 times in 300 rounds, so the later queries also
      // meet a world from which bodies have gone.
      if (round % 20 == 0) {
        scene.simulation.DestroyEntity(body->GetEntity());
        body = scene.Add(RandomBody(scene));
      }
      ASSERT_EQ(Ids(world.GetRegisteredTransforms()), Ids(plain.registered));

      // The range starts below zero, so negative radii must get the same answer from both as well.
      const fint radius = random.Range(-fint::quarter, fint::CreateFromInt(4));
      world.GetTransformsInRadius(from, radius, found);
      ASSERT_EQ(Ids(found), Ids(plain.GetTransformsInRadius(from, radius)));

      const FVector2 target = scene.RandomPosition();
      world.GetTransformsInPath(from, target, found);
      ASSERT_EQ(Ids(found), Ids(plain.GetTransformsInPath(from, target)));

      WorldRaycastHitInfo hit, plainHit;
      const WorldShape ray(random.Range(fint::zero, fint::one));
      // The ray ignores the body that was moved or replaced in this round. It is passed as a
      // pointer and a count of one.
      SimulationEntity* ignored = body->GetEntity();
      const int mask = random.Range(0, 8);
      ASSERT_EQ(world.Raycast(from, target, ray, hit, mask, {&ignored, 1}, ignoreDynamic),
                plainRaycast.Raycast(plain, from, target, ray, plainHit, mask, {&ignored, 1}, ignoreDynamic));
      // Compared after a miss too, so both must leave the same hit info when nothing is struck.
      ASSERT_EQ(hit.hitPoint, plainHit.hitPoint);
      ASSERT_EQ(hit.hitTransform, plainHit.hitTransform);
    }
  }
}

TEST(World, PushesAsOnePairAfterTheOtherWould) {
  for (int seed = 1; seed <= 20; seed++) {
    SCOPED_TRACE(seed);
    // Equal seeds and equal calls fill both scenes with the same 80 bodies, which lets them be
    // compared by index.
    WorldScene scene({12, 12}, seed), plainScene({12, 12}, seed);
    for (WorldScene* each : {&scene, &plainScene}) {
      for (int i = 0; i < 80; i++) each->Add(RandomBody(*each));
    }
    for (int step = 0; step < 100; step++) {
      SCOPED_TRACE(step);
      scene.Step();
      // The second scene is never stepped: its bodies move only through PushApart and the throws
      // below.
      PlainWorld::PushApart(plainScene.world->GetComponents());
      for (std::size_t i = 0; i < 80; i++) {
        ASSERT_EQ(scene.world->GetComponents()[i]->GetPosition(),
                  plainScene.world->GetComponents()[i]->GetPosition())
            << "body " << i;
      }
      ASSERT_EQ(Ids(scene.world->GetRegisteredTransforms()),
                Ids(plainScene.world->GetRegisteredTransforms()));
      // Somebody is thrown back into the crowd.
      const int thrown = scene.random->Range(0, 80);
      const FVector2 place = scene.RandomPosition();
      // Body and place are drawn once, from the first scene, and used for both. Drawing them from
      // each scene would tie the test to the two generators staying in step.
      scene.world->GetComponents()[thrown]->MoveTo(place, true);
      plainScene.world->GetComponents()[thrown]->MoveTo(place, true);
    }
  }
}

/// The error of an action, as "parameter = value: message".
template <class Action>
std::string ErrorOf(Action&& action) {
  // Only an out-of-range error becomes text. Another exception passes through and fails the test.
  try {
    action();
  } catch (const Solvane::ArgumentOutOfRangeException& error) {
    return error.GetParameter() + " = " + error.GetActualValue() + ": " + error.what();
  }
  return "none";
}

TEST(World, NamesWhatIsOutOfRange) {
  const auto create = [](int x, int y) { return ErrorOf([&] { WorldScene({x, y}); }); };
  EXPECT_EQ(create(128, 128), "none");
  EXPECT_EQ(create(129, 1), "size = 129,1: Invalid size (size > MAX_SIZE)");
  // Here one side is negative and the other too large, and the negative one is reported. In the
  // same way GetCell names x when both x and y are wrong.
  EXPECT_EQ(create(-1, 200), "size = -1,200: Invalid size (size < 0) ");
  EXPECT_EQ(create(3, 2), "y = 2: Invalid position");  // too small for the path finder

  WorldScene scene({20, 32});
  const auto get = [&](int x, int y) { return ErrorOf([&] { scene.world->GetCell(x, y); }); };
  EXPECT_EQ(get(19, 31), "none");
  EXPECT_EQ(get(-1, 32), "x = -1: Invalid position");
  EXPECT_EQ(get(3, 32), "y = 32: Invalid position");

  WorldTransformParameters outside;
  outside.position = -FVector2::one;
  scene.Add(outside);
  // The body outside is added without an exception and leaves one line in the log. Comparing the
  // whole list shows that nothing else was logged.
  EXPECT_EQ(scene.log.lines,
            std::vector<std::string>{"The WorldTransform Entity[0]->WorldTransform is outside the world!!"});
}

// Throws while the components of its entity are being initialised, so that a start is broken off
// with a WorldTransform beside it.
struct Broken final : SimulationComponent {
  static constexpr std::string_view NAME = "DeterministicSimulation.Broken";
  void OnInitDependencies() override { throw Solvane::InvalidOperationException("broken"); }
};

TEST(World, LetsGoOfBodiesThatFailedToStart) {
  WorldScene scene({20, 32});
  EntityTemplate wrongParameters, brokenSibling;
  // The parameters belong to World and not to WorldTransform, which is what the cast fails on.
  wrongParameters.AddComponent<WorldTransform>(std::make_shared<WorldParameters>());
  brokenSibling.AddComponent<Broken>();
  brokenSibling.AddComponent<WorldTransform>(std::make_shared<WorldTransformParameters>());
  EXPECT_THROW(scene.simulation.AddEntity(wrongParameters), Solvane::InvalidCastException);
  EXPECT_THROW(scene.simulation.AddEntity(brokenSibling), Solvane::InvalidOperationException);
  // Destroying after both failed starts must work and leave no entities behind.
  scene.simulation.Destroy();
  EXPECT_TRUE(scene.simulation.GetEntities().empty());
}

// A space follows each position, the last one included, which is why the expected texts end with a
// space.
std::string Positions(const auto& cells) {
  std::string text;
  for (const WorldCell* cell : cells) text += cell->GetPosition().ToString() + " ";
  return text;
}

TEST(World, BlocksTheCellsBelowABody) {
  WorldScene scene({20, 32});
  EXPECT_EQ(Positions(scene.world->GetCell(4, 4).GetNeighbors()), "3,3 4,3 5,3 3,4 5,4 3,5 4,5 5,5 ");
  WorldTransformParameters decoration;
  decoration.position = World::CellPositionToWorldPosition(4, 4);
  decoration.shape = WorldShape(World::CellDistanceToWorldDistance(IntVector2{3, 1}));
  WorldTransform* transform = scene.Add(decoration);

  std::vector<WorldCell*> below;
  transform->GetCellsBelow(below);
  EXPECT_EQ(Positions(below), "3,4 4,4 ");  // an odd size covers one cell less, but for a single one
  transform->DisconnectCellsBelow();
  EXPECT_TRUE(scene.world->GetCell(4, 4).IsSolid(1, 1));
  // The last neighbour has taken each gap.
  EXPECT_EQ(Positions(scene.world->GetCell(3, 3).GetNeighbors()), "2,2 3,2 4,2 2,3 4,3 2,4 ");
  // The full list was 3,4 4,4 5,4 3,5 5,5 3,6 4,6 5,6. Removing 3,4 puts the last entry, 5,6, in
  // its place; removing 4,4 then puts 4,6 there. Code that relies on the order of neighbours has
  // to expect this.
  EXPECT_EQ(Positions(scene.world->GetCell(4, 5).GetNeighbors()), "5,6 4,6 5,4 3,5 5,5 3,6 ");
}

}  // namespace
}  // namespace DeterministicSimulation

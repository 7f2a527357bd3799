#include "simulation/World.h"
#include "tests/simulation/PlainWorld.h"
#include "tests/simulation/WorldScene.h"

namespace DeterministicSimulation {
namespace {

/// Any kind of body, often half outside and now and then wholly.
WorldTransformParameters RandomBody(WorldScene& scene) {
  DeterministicRandom& random = *scene.random;
  WorldTransformParameters body;
  body.position = scene.RandomPosition() * fint::CreateFromFraction(21, 20);
  body.canMove = random.Range(0, 4) != 0;
  body.solid = random.Range(0, 4) != 0;
  body.dynamic = random.Range(0, 3) != 0;
  body.collisionMask = random.Range(0, 8);
  const fint size = random.Range(fint::zero, fint::two);
  body.shape = random.Range(0, 3) == 0 ? WorldShape(FVector2{size, random.Range(fint::zero, fint::two)})
                                       : WorldShape(size.DivideByTwo());
  return body;
}

std::vector<int> Ids(const std::vector<WorldTransform*>& transforms) {
  std::vector<int> ids;
  for (const WorldTransform* transform : transforms) ids.push_back(transform->GetEntity()->GetId());
  return ids;
}

TEST(World, AnswersAsAWalkThroughItsCellsWould) {
  for (int seed = 1; seed <= 20; seed++) {
    SCOPED_TRACE(seed);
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
      WorldTransform*& body = bodies[random.Range(0, static_cast<int>(bodies.size()))];
      const FVector2 from = scene.RandomPosition();
      const FVector2 near =
          body->GetPosition() + (from - body->GetPosition()) * fint::CreateFromFraction(1, 8);
      const FVector2 to = random.Range(0, 2) == 0 ? from : near;
      const bool ignoreDynamic = random.Range(0, 2) == 0;
      const bool canMove = plain.CanMoveTo(*body, to, ignoreDynamic);
      ASSERT_EQ(body->MoveTo(to, ignoreDynamic), canMove);
      if (round % 20 == 0) {
        scene.simulation.DestroyEntity(body->GetEntity());
        body = scene.Add(RandomBody(scene));
      }
      ASSERT_EQ(Ids(world.GetRegisteredTransforms()), Ids(plain.registered));

      const fint radius = random.Range(-fint::quarter, fint::CreateFromInt(4));
      world.GetTransformsInRadius(from, radius, found);
      ASSERT_EQ(Ids(found), Ids(plain.GetTransformsInRadius(from, radius)));

      const FVector2 target = scene.RandomPosition();
      world.GetTransformsInPath(from, target, found);
      ASSERT_EQ(Ids(found), Ids(plain.GetTransformsInPath(from, target)));

      WorldRaycastHitInfo hit, plainHit;
      const WorldShape ray(random.Range(fint::zero, fint::one));
      SimulationEntity* ignored = body->GetEntity();
      const int mask = random.Range(0, 8);
      ASSERT_EQ(world.Raycast(from, target, ray, hit, mask, {&ignored, 1}, ignoreDynamic),
                plainRaycast.Raycast(plain, from, target, ray, plainHit, mask, {&ignored, 1}, ignoreDynamic));
      ASSERT_EQ(hit.hitPoint, plainHit.hitPoint);
      ASSERT_EQ(hit.hitTransform, plainHit.hitTransform);
    }
  }
}

TEST(World, PushesAsOnePairAfterTheOtherWould) {
  for (int seed = 1; seed <= 20; seed++) {
    SCOPED_TRACE(seed);
    WorldScene scene({12, 12}, seed), plainScene({12, 12}, seed);
    for (WorldScene* each : {&scene, &plainScene}) {
      for (int i = 0; i < 80; i++) each->Add(RandomBody(*each));
    }
    for (int step = 0; step < 100; step++) {
      SCOPED_TRACE(step);
      scene.Step();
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
      scene.world->GetComponents()[thrown]->MoveTo(place, true);
      plainScene.world->GetComponents()[thrown]->MoveTo(place, true);
    }
  }
}

}  // namespace
}  // namespace DeterministicSimulation

/*
 * Checks the arithmetic of nested transforms and the upkeep of the tree. World placements are
 * derived from the local ones of the whole chain of parents, so the tests change a parent after a
 * child was read and expect the child to follow. Changing the parent is tried with the world
 * placement kept and with the local one kept, and ordering and lookup by path are tried among
 * siblings of equal name.
 */
#include "engine/scene/Host.h"
#include "engine/scene/Transform.h"

using namespace GantryEngine;

namespace {

// Allows for the rounding of floats; angles in degrees are compared the same way.
void ExpectNear(Vector3 actual, Vector3 expected) {
  EXPECT_LT(Vector3::Distance(actual, expected), 1e-4F)
      << actual.ToString() << " for " << expected.ToString();
}

TEST(Transform, PlacesInTheWorldAndBack) {
  Host host;
  auto& parent = SceneNode::Create("parent")->GetTransform();
  auto& child = SceneNode::Create("child", &parent)->GetTransform();
  auto& tip = SceneNode::Create("tip", &child)->GetTransform();
  tip.SetLocalPosition({0, 0, 1});
  ExpectNear(tip.GetPosition(), {0, 0, 1});

  // What is cached below follows every change above.
  parent.SetLocalPosition({10, 0, 0});
  parent.SetLocalEulerAngles({0, 90, 0});
  child.SetLocalScale({2, 2, 2});
  // The tip's (0, 0, 1) doubles to (0, 0, 2) by the child's scale, the parent's quarter turn makes
  // it (2, 0, 0), and its position adds 10.
  ExpectNear(tip.GetPosition(), {12, 0, 0});
  ExpectNear(tip.GetForward(), Vector3::right);
  ExpectNear(tip.GetRight(), -Vector3::forward);
  ExpectNear(tip.PointToLocal(tip.PointToWorld({3, -4, 5})), {3, -4, 5});

  tip.SetPosition({1, 2, 3});
  tip.SetRotation(Quaternion::Euler({10, 20, 30}));
  ExpectNear(tip.GetPosition(), {1, 2, 3});
  ExpectNear(tip.GetEulerAngles(), {10, 20, 30});
  tip.LookAt({1, 2, 0});
  ExpectNear(tip.GetForward(), -Vector3::forward);
  // A zero vector has no direction, so the rotation stays as LookAt left it.
  tip.SetForward(Vector3::zero);
  ExpectNear(tip.GetForward(), -Vector3::forward);
}

TEST(Transform, MovesToAnotherParentWithOneOfItsPlacements) {
  Host host;
  auto& from = SceneNode::Create("from")->GetTransform();
  auto& to = SceneNode::Create("to")->GetTransform();
  auto& child = SceneNode::Create("child", &from)->GetTransform();
  to.SetLocalPosition({5, 0, 0});
  to.SetLocalEulerAngles({0, 180, 0});
  to.SetLocalScale({2, 2, 2});
  child.SetLocalPosition({1, 0, 0});

  child.SetParent(&to);
  ExpectNear(child.GetPosition(), {1, 0, 0});
  // In the world (1, 0, 0) is (-4, 0, 0) from the new parent; its half turn makes that (4, 0, 0)
  // and its scale of 2 halves it.
  ExpectNear(child.GetLocalPosition(), {2, 0, 0});
  ExpectNear(child.GetLocalScale(), {0.5F, 0.5F, 0.5F});
  ExpectNear(child.GetForward(), Vector3::forward);

  // With false the local placement is kept, so the local (2, 0, 0) becomes the position in the
  // world.
  child.SetParent(nullptr, false);
  ExpectNear(child.GetPosition(), {2, 0, 0});
  EXPECT_THROW(child.SetParent(&child), Solvane::InvalidOperationException);
  to.SetParent(&child);
  // The child is now above `to`, so this would close a circle, just like a node that is its own
  // parent.
  EXPECT_THROW(child.SetParent(&to), Solvane::InvalidOperationException);
}

TEST(Transform, KeepsItsChildrenInOrder) {
  Host host;
  auto& parent = SceneNode::Create("parent")->GetTransform();
  for (const char* name : {"a", "b", "c", "b"}) SceneNode::Create(name, &parent);
  SceneNode::Create("deep", parent.GetChildren()[3]);
  const auto names = [&] {
    std::string text;
    for (const Transform* child : parent.GetChildren()) text += child->GetNode().GetName();
    return text;
  };
  // The index counts after the node was taken out: "bcb" without a, which then goes in at 2.
  // Indices beyond either end are moved to that end.
  parent.Find("a")->SetSiblingIndex(2);
  EXPECT_EQ(names(), "bcab");
  parent.Find("c")->SetSiblingIndex(99);
  EXPECT_EQ(names(), "babc");
  parent.Find("c")->SetSiblingIndex(-1);
  EXPECT_EQ(names(), "cbab");
  EXPECT_EQ(parent.Find("a")->GetSiblingIndex(), 2);
  // The first "b" has no such child. The search must go on to the second, which stands at 3 again
  // after the moves.
  EXPECT_EQ(parent.Find("b/deep")->GetParent(), parent.GetChildren()[3]);
  // A name without a path finds direct children, not deeper ones.
  EXPECT_EQ(parent.Find("deep"), nullptr);
  EXPECT_EQ(parent.Find(""), nullptr);
}

}  // namespace

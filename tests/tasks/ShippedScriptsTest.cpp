/*
 * Checks the scripts that ship with the program for mistakes, then runs one of them frame by frame
 * and watches the scene nodes that it creates and removes. A second test feeds faulty scripts to
 * the same checker.
 */
#include "engine/drawing/Drawing.h"
#include "tests/tasks/ScriptCheck.h"
#include "tests/tasks/TaskTest.h"

namespace {

TEST_F(TaskTest, ShippedScripts) {
  AddShippedResources();
  LoadTasks("Data/task-config");
  EXPECT_EQ(ScriptCheck().Run(), Lines());

  // The one that shows the language really does what it says.
  const auto status = Execute("ShowShip");
  EXPECT_TRUE(GetScenes().FindNode("Fighter"));
  // A frame lasts 0.25 seconds here, so 7 frames are 1.75 seconds and the 10 further down another
  // 2.5.
  RunFrames(7);
  EXPECT_TRUE(status->Succeeded());
  EXPECT_FALSE(GetScenes().FindNode("Fighter"));
  EXPECT_EQ(GetScenes().FindNode("Explosion")->GetTransform().GetPosition(), (Vector3{-3, 0, 0}));
  RunFrames(10);
  EXPECT_FALSE(GetScenes().FindNode("Explosion"));
  // Nothing may have been logged during the whole run.
  EXPECT_EQ(logged, Lines());
}

TEST_F(TaskTest, ScriptsAreChecked) {
  Load(R"(
    task A { params { int a; } group consecutive if b { Fly(); WaitFrames(); WaitFrames(frames: c, text: 1); } }
    task B { params { int a required; } group other { Include(taskName: "B"); Include(taskName: "C", x: 1); } }
    task C { }
  )");
  EXPECT_EQ(ScriptCheck().Run(),
            (Lines{"A has no parameter b", "A has an unknown step Fly", "A gives WaitFrames no frames",
                   "A has no parameter c", "A gives WaitFrames an unknown text",
                   "B has a group of no known kind", "B gives B no a", "C has no steps"}));
}

}  // namespace

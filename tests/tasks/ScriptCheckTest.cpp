/*
 * Feeds three faulty tasks to the script checker and compares its complaints, order included; the
 * extra x passed to task C draws none.
 */
#include "tests/tasks/ScriptCheck.h"
#include "tests/tasks/TaskTest.h"

namespace {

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

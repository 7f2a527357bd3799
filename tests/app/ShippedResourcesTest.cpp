#include "engine/resources/Resources.h"
#include "tasks/runtime/TaskConfiguredManager.h"
#include "tasks/script/TaskSettings.h"
#include "tests/app/ClientTest.h"
#include "tests/tasks/ScriptCheck.h"

using namespace Solvane;

namespace {

/// Tests read every file, so that a mistake in one is found before a player finds it.
class ShippedResources : public ClientTest {};

TEST_F(ShippedResources, CanBeRead) {
  EXPECT_EQ(GetResources().CheckAll(), std::vector<std::string>()) << "These files are of no known kind";
}

TEST_F(ShippedResources, ScriptsAreSound) {
  TaskSettingsParser parser("Data/task-config");
  for (Routine routine = parser.Parse(); routine.Advance();) {
  }
  EXPECT_EQ(ScriptCheck().Run(), std::vector<std::string>());

  // The one that shows the language really does what it says.
  robot.Pass(0.1);
  const auto status = TaskConfiguredManager::Instance().Execute("ShowShip", {}, "");
  EXPECT_TRUE(GetScenes().FindNode("Needle"));
  robot.WaitUntil([&] { return status->Succeeded(); }, "the task's end", 2);
  robot.WaitUntilGone("Needle", 0.1);
  EXPECT_EQ(GetScenes().FindNode("Blast")->GetTransform().GetPosition(), (Vector3{-3, 0, 0}));
  robot.WaitUntilGone("Blast", 3);
}

}  // namespace

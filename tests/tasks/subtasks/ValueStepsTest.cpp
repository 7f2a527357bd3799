#include "tasks/runtime/TaskUtils.h"
#include "tasks/subtasks/FlagTrigger.h"
#include "tests/tasks/TaskTest.h"

namespace {

TEST_F(TaskTest, ValueSteps) {
  const Ref<SceneNode> node = SceneNode::Create("Ship");
  SceneNode::Create("Engine", &SceneNode::Create("Body", &node->GetTransform())->GetTransform());
  const auto flag = std::make_shared<FlagTrigger>();
  const NamedValues values = {{"a", node}, {"b", flag}, {"c", std::vector<Value>{1, "x"}}};
  const std::pair<const char*, const char*> cases[] = {
      {"Calc(result: result);", "0"},
      {"Calc(a: 7, b: 2, result: result);", "9"},
      {"Calc(a: 7, b: 2, op: \"subtract\", result: result);", "5"},
      {"Calc(a: 7, b: 2, op: \"multiply\", result: result);", "14"},
      {"Calc(a: 7, b: 2, op: \"divide\", result: result);", "3.5"},
      {"Calc(a: 7, b: 0, op: \"divide\", result: result);", "0"},
      {"Calc(a: 7, b: 0.5, op: \"Divide\", result: result);",
       "7"},  // 0.5 is no whole number, so it counts as 0
      {"CompareIntegers(intA: 2, intB: \"2\", result: result);", "True"},
      {"CompareObjects(result: result);", "True"},
      {"CompareObjects(objectA: a, objectB: a, result: result);", "True"},
      {"CompareObjects(objectA: \"a\", objectB: \"a\", result: result);", "False"},
      {"ConcatStrings(prefix: \"a\", suffix: 1, result: result);", "a1"},
      {"CreateDictionary(keys: \"x, y,x\", x: 1, output: result);", ""},  // there is no " y"
      {"CreateDictionary(keys: \"x,y,x\", x: 1, y: a, output: result);", "[x: 1, y: Ship]"},
      {"FormatStrings(format: \"{0}, {1}!\", replace: c, result: result);", "1, x!"},
      {"FormatStrings(format: \"a{0}\", result: result);", "a"},
      {"FormatStrings(format: \"a{1}\", result: result);", ""},
      {"GetValue(target: a, propertyName: \"transform\", output: b); "
       "GetChild(target: b, propertyName: \"Body/Engine\", output: result);",
       "Engine (GantryEngine.Transform)"},
      {"GetValue(target: a, propertyName: \"name\", output: result);", "Ship"},
      {"GetValue(propertyName: \"name\", output: result);", ""},
      {"GetValue(target: a, propertyName: \"nothing\", output: result);", ""},
      {"SetValue(target: b, propertyName: \"Flag\", value: \"true\"); WaitForTrigger(flagTrigger: b); "
       "GetValue(target: b, propertyName: \"Flag\", output: result);",
       "True"},
      {"IsNull(result: result);", "True"},
      {"IsNull(target: a, result: result);", "False"},
  };
  for (const auto& [steps, expected] : cases) EXPECT_EQ(Run(steps, values).ToString(), expected) << steps;

  // A destroyed node is something, but nothing can be read from it.
  DestroyNow(node);
  EXPECT_EQ(Run("IsNull(target: a, result: result);", values).ToString(), "False");
  EXPECT_EQ(Run("GetValue(target: a, propertyName: \"name\", output: result);", values).ToString(), "");
}

TEST_F(TaskTest, ArgumentsAreReadAsWhatAStepNeeds) {
  Run("WaitFrames(frames: \"x\");");
  EXPECT_EQ(
      logged.back(),
      "The T Type [int] provided by the client mismatch with the object Type [string] for the parameter with "
      "name: [frames] asked by subtask [[AbstractSubTask--> Name: "
      "Solvane.Tasks.Subtasks.Misc.WaitFramesSubTask]  - Error-> 'x' can't be read as int");
  Run("WaitFrames(frames: a);");
  EXPECT_EQ(logged.back().substr(0, 40), "No value for parameter with key [frames]");

  EXPECT_EQ(TaskUtils::GetEnum<TaskState>("skipped"), TaskState::Skipped);
  EXPECT_EQ(TaskUtils::GetEnum<TaskState>(4), TaskState::Skipped);
  EXPECT_THROW(TaskUtils::GetEnum<TaskState>("jumped"), ArgumentException);
  EXPECT_THROW(TaskUtils::GetEnum<TaskState>(7), ArgumentException);
  EXPECT_THROW(TaskUtils::GetEnum<TaskState>({}), ArgumentException);
}

TEST_F(TaskTest, WaitingStepsTakeTheirFrames) {
  const std::pair<const char*, int> cases[] = {
      {"IsNull(result: result); IsNull(result: result);", 0},
      {"Calc();", 1},
      {"WaitFrames(frames: 3);", 3},
      {"WaitFrames(frames: -3);", 0},
      {"Wait(duration: 0);", 1},
      {"Wait(duration: -1);", 0},
      {"Wait(duration: 0.5);", 3},
      {"WaitForTrigger();", 0},
      {"CancelTask();", 0},
      {"CancelTask(task: 5);", 1},
      {"group concurrent { Wait(duration: 0.5); IsNull(result: result); }", 3},
  };
  for (const auto& [steps, expected] : cases) {
    Run(steps);
    EXPECT_EQ(frames, expected) << steps;
  }
  host.RunFrame(0);
  GetTime().SetTimeScale(0);
  Run("Wait(duration: 0);");
  EXPECT_EQ(frames, 100);
}

}  // namespace

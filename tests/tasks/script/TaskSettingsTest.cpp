#include "tests/tasks/TaskTest.h"

namespace {

std::string Mistake(const std::function<void()>& action) {
  try {
    action();
    return "none";
  } catch (const std::exception& error) {
    return error.what();
  }
}

TEST_F(TaskTest, OverridesAndDuplicates) {
  Load(R"(
    task Greet { params { string name = "you"; string greeting = "Hello"; } group consecutive { Note(text: name); } }
    task GreetAnn override Greet { params { string name = "Ann"; } }
    task GreetAll override Greet { }
    task Greet { }
  )");
  EXPECT_EQ(logged, Lines{"Error: Duplicate TaskName [Greet]"});
  for (const char* task : {"Greet", "GreetAnn", "GreetAll"}) Execute(task);
  EXPECT_EQ(notes, (Lines{"you", "Ann", "you"}));
  EXPECT_EQ(TaskSettings::Instance().GetDefinition("GreetAnn")->parameters.size(), 2);
}

TEST_F(TaskTest, MistakesLeaveTheSettingsEmpty) {
  Load("task A { group consecutive { } }");
  EXPECT_EQ(Mistake([] { LoadTasks("missing"); }), "Resource missing not found");
  EXPECT_EQ(Mistake([] { Execute("A"); }), "No TaskDefinition with the name [A]");

  const std::pair<const char*, const char*> cases[] = {
      {"task A override B { }", "Overridden task 'B' does not exist."},
      {"task A override A { group consecutive { } }",
       "Derived task 'A' mustn't have defined a main subtask."},
      {"task A { } task B {",
       "Parse error at 'script' (1,70): '}', 'params' or 'group' was expected instead of ''."},
  };
  for (const auto& [script, expected] : cases) {
    EXPECT_EQ(Mistake([&, &script = script] { Load(script); }), expected);
    EXPECT_EQ(Mistake([] { Execute("A"); }), "No TaskDefinition with the name [A]");
  }
}

TEST_F(TaskTest, WhatWasLoadedAgainRunsFromThenOn) {
  Load(R"(task A { group consecutive { WaitFrames(frames: 1); Note(text: "old"); } })");
  const auto old = Execute("A");
  Load(R"(task A { group consecutive { Note(text: "new"); } })");
  RunFrames(2);
  EXPECT_TRUE(old->Succeeded());
  Execute("A");
  EXPECT_EQ(notes, (Lines{"old", "new"}));
}

}  // namespace

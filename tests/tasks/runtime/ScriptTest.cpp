/*
 * Loads task scripts, runs them frame by frame through the manager, and compares what they did
 * with what was expected. The tests start tasks with Execute or Run, advance them with RunFrames,
 * and then read the notes left by the steps, the logged lines, the frames taken and the status.
 * Execute already carries a task through its first step, so a parameter such as "self", which
 * needs the finished status, must be set before the step that reads it comes up.
 */
#include "tests/tasks/TaskTest.h"

namespace {

TEST_F(TaskTest, AWholeScript) {
  Load(R"(
    task Main {
      params { object guests; object self; object arguments; string greeting; }
      group consecutive {
        Note(text: "begins");
        WaitFrames(frames: 2);
        CreateDictionary(keys: "text", text: guests, output: arguments);
        ConsecutiveIterator(subTaskName: "Test.Note", iterators: "text", parameters: arguments);
        Include(taskName: "Greet", saveResult: true, name: "Ann", greeting: greeting);
        Note(text: greeting);
        group concurrent {
          group consecutive { WaitFrames(frames: 2); Note(text: "left"); }
          group consecutive { WaitFrames(frames: 1); Note(text: "right"); }
        }
        CancelTask(task: self);
        Note(text: "not cancelled");
      }
    }
    task Greet {
      params { string name required; string greeting; }
      group consecutive {
        Wait(duration: 0.5);
        FormatStrings(format: "Hello {0}", replace: name, result: greeting);
      }
    }
  )");
  const NamedValues parameters = {{"guests", Lines{"Ann", "Bob"}}};
  const auto task = TaskConfiguredManager::Instance().Create("Main", parameters);
  const auto first = task->GetStatus();
  // The status exists only after Create, so it can't be among the parameters passed in. It goes in
  // as a raw pointer, because a shared one kept in its own parameters would make the status own
  // itself.
  first->GetParameters()["self"] = first.get();
  std::shared_ptr<TaskStatus> second;
  // Starts the same task again while its first run is still ending. The state is noted before
  // that, as Execute takes the first step at once: "Cancelled" comes before the second "begins".
  // The second run is given no "self", so its CancelTask has nothing to cancel and the last note
  // is reached.
  first->AddEndCallback([&](AbstractTask& ended) {
    notes.push_back(EnumText(ended.GetStatus()->GetState()));
    second = Execute("Main", parameters);
  });
  manager->Execute(task, "");
  RunFrames(20);

  // "right" waits one frame and "left" two, so they appear in the reverse of their written order.
  // "Hello Ann" is there because saveResult brings the text that Greet formatted back into the
  // caller's own parameter.
  const Lines firstRun = {"begins", "Ann", "Bob", "Hello Ann", "right", "left"};
  Lines expected = firstRun;
  expected.push_back("Cancelled");
  expected.insert(expected.end(), firstRun.begin(), firstRun.end());
  expected.push_back("not cancelled");
  EXPECT_EQ(notes, expected);
  EXPECT_TRUE(second->Succeeded());
  EXPECT_EQ(logged, Lines());
}

TEST_F(TaskTest, GroupsFollowTheirConditionAndStopWithTheirTask) {
  Load(R"(
    task A {
      params { bool sure; object self; }
      group consecutive {
        group concurrent if sure { Note(text: "sure"); }
        group concurrent if not sure { Note(text: "unsure"); }
        WaitFrames(frames: 1);
        group concurrent if sure { CancelTask(task: self); Note(text: "beside"); }
        CancelTask(task: self);
        Note(text: "after");
      }
    }
  )");
  // With sure, the run notes "sure", and after the wait the concurrent group cancels the task, so
  // neither "beside" nor "after" comes. Without it, that group is left out and the plain
  // CancelTask ends the run. Each round therefore leaves exactly one note.
  for (const bool sure : {true, false}) {
    const auto status = Execute("A", {{"sure", sure}});
    // Execute has already run up to WaitFrames, but "self" is first read after that wait, so it is
    // still in time.
    status->GetParameters()["self"] = status.get();
    RunFrames(5);
    EXPECT_TRUE(status->Cancelled());
  }
  EXPECT_EQ(notes, (Lines{"sure", "unsure"}));
}

TEST_F(TaskTest, AConsecutiveIteratorWaitsForEachStepInTurn) {
  // The steps wait for 2 and 3 frames: one after the other they take 2 + 3 = 5, side by side only
  // as long as the longer one, 3.
  for (const auto& [kind, expected] : {std::pair{"Consecutive", 5}, {"Concurrent", 3}}) {
    // The kind is joined to "Iterator(" from the next literal, which gives ConsecutiveIterator or
    // ConcurrentIterator.
    Run(std::string(R"(CreateDictionary(keys: "frames", frames: a, output: b); )") + kind +
            R"(Iterator(subTaskName: "Solvane.Tasks.Subtasks.Misc.WaitFramesSubTask", iterators: "frames",
                        parameters: b);)",
        {{"a", std::vector{2, 3}}});
    EXPECT_EQ(frames, expected) << kind;
  }
}

TEST_F(TaskTest, AnIncludePassesOnItsScopeAndTakesResultsOnlyWhenAsked) {
  Load(R"(
    task Outer {
      params { bool save; string word = "old"; object inner; }
      group consecutive {
        WaitFrames(frames: 1);  // a task has no scope during its first step
        Include(taskName: "Inner", saveResult: save, taskStatus: inner, word: word);
        Note(text: word);
      }
    }
    task Inner {
      params { string word; }
      group consecutive { WaitFrames(frames: 1); FormatStrings(format: "new", result: word); }
    }
  )");
  // The inner task changes its word to "new" in both rounds. Without saveResult the outer one
  // keeps "old", with it the outer one takes over "new".
  for (const bool save : {false, true}) {
    const auto outer = TaskConfiguredManager::Instance().Execute("Outer", {{"save", save}}, "battle");
    // One frame ends the outer wait and starts Inner, which then waits itself, so its status can
    // be examined while it runs. The frames further down let both tasks finish.
    RunFrames(1);
    const TaskStatus* inner = outer->GetParameterValue<Value>("inner").As<TaskStatus>();
    ASSERT_TRUE(inner != nullptr && inner != outer.get());
    EXPECT_EQ(inner->GetScope(), "battle");
    RunFrames(5);
  }
  EXPECT_EQ(notes, (Lines{"old", "new"}));
}

TEST_F(TaskTest, AFailingStepEndsItsTaskAndThoseThatWaitForIt) {
  Load(R"(
    task Outer {
      params { object hook; }
      group consecutive {
        SetTaskCancelHook(action: hook);
        group concurrent {
          Include(taskName: "Endless");
          Include(taskName: "Failing");
        }
        Note(text: "never");
      }
    }
    task Failing { group consecutive { WaitFrames(frames: 1); Note(); } }
    task Endless { group consecutive { WaitFrames(frames: 1000); } }
    task Wrong { group consecutive { Note(text: "first"); Note(); } }
  )");
  // The type is spelled out because a parameter is read back by its exact type, and a bare lambda
  // has a type of its own.
  const std::function<void()> hook = [] { notes.push_back("hook"); };
  const auto status = Execute("Outer", {{"hook", hook}});
  // Outer, Endless and Failing: both includes have started within the first step of Outer.
  EXPECT_EQ(manager->GetRunning().size(), 3);
  RunFrames(3);
  EXPECT_TRUE(status->Failed());
  EXPECT_TRUE(manager->GetRunning().empty());
  // The cancel hook runs for a failure as well, and the step after the group is not reached.
  EXPECT_EQ(notes, Lines{"hook"});
  // The message names Failing, where the error arose, and yet it is read from the status of Outer:
  // an include hands on the error of the task it waits for.
  const std::string message =
      "There is no parameter with the key [text] asked by subtask [[AbstractSubTask--> Name: Test.Note] for "
      "task: "
      "[TaskContainer ---> Name [Failing], Parameters: [[TaskParameterList: []]]]";
  EXPECT_EQ(status->GetErrorMsg(), message);
  // Both log lines carry the same message. Only the task and the step in which the error surfaced
  // differ.
  const auto line = [&](const std::string& task, const std::string& step) {
    return "Error: Error updating task with id '" + task + "', Exception: " + message +
           ". \nStackTrace: [AbstractSubTask--> Name: " + step;
  };
  // The inner failure is logged first, then that of the task that included it.
  EXPECT_EQ(logged, (Lines{line("Failing", "Test.Note"),
                           line("Outer", "Solvane.Tasks.Subtasks.Misc.IncludeSubTask")}));

  // Here the error comes in the very first step, inside Execute, so the caller gets it as an
  // exception and no running task is left behind.
  EXPECT_THROW(Execute("Wrong"), NullReferenceException);
  EXPECT_TRUE(manager->GetRunning().empty());
}

TEST_F(TaskTest, WhatATaskStartedFollowsIt) {
  Load(R"(
    task Outer {
      params { object names; object arguments; }
      group consecutive {
        CreateDictionary(keys: "taskName", taskName: names, output: arguments);
        group concurrent {
          ConcurrentIterator(subTaskName: "Solvane.Tasks.Subtasks.Misc.IncludeSubTask", iterators: "taskName",
                             parameters: arguments);
          Include(taskName: "Inner");
          group consecutive { Include(taskName: "Short"); WaitFrames(frames: 1000); }
        }
      }
    }
    task Inner { group consecutive { WaitFrames(frames: 1000); } }
    task Short { group consecutive { } }
  )");
  // One word for each running task, so the string shows both how many there are and what state
  // they are in.
  const auto states = [&] {
    std::string text;
    for (const auto& task : manager->GetRunning()) text += EnumText(task->GetStatus()->GetState()) + " ";
    return text;
  };
  // Two names for the iterator, one further include of Inner and Outer itself make the four
  // running tasks expected below.
  const NamedValues parameters = {{"names", Lines{"Inner", "Inner"}}};
  const auto status = Execute("Outer", parameters);
  RunFrames(1);
  EXPECT_EQ(states(), "Running Running Running Running ");
  status->Pause();
  EXPECT_EQ(states(), "Paused Paused Paused Paused ");
  status->Resume();
  EXPECT_EQ(states(), "Running Running Running Running ");

  // "Short" has ended there, and now runs for somebody else.
  const auto other = Execute("Inner");
  status->Cancel();
  EXPECT_EQ(states(), "Running ");
  // Skipped before a single frame has passed: the tasks started during the first step must end
  // with it, too.
  const auto skipped = Execute("Outer", parameters);
  skipped->Skip();
  EXPECT_EQ(states(), "Running ");
  EXPECT_TRUE(other->Running());

  // What has ended in its own way stays so, even if this is not yet known to the one that waits for it.
  const auto last = Execute("Outer", parameters);
  // The included task is cancelled on its own first, so skipping the outer one must leave it
  // Cancelled and not turn it into Skipped.
  const auto inner = manager->GetRunning().back()->GetStatus();
  inner->Cancel();
  last->Skip();
  EXPECT_TRUE(inner->Cancelled());
}

TEST_F(TaskTest, ADefinitionCanAskForInstancesAndAResource) {
  Load("task A { params { object unit; } group consecutive { WaitFrames(frames: 1000); } }");
  // Works on a copy, so that the changes below don't reach the definition loaded as "A".
  const auto definition = std::make_shared<TaskDefinition>(*TaskSettings::Instance().GetDefinition("A"));
  definition->cacheInstances = 2;
  // The placeholder is filled from the parameter "unit": a node called "drone" gives the resource
  // "unit drone".
  definition->resource = {"unit {0}", {{"name", {}, "unit"}}};
  TaskSettings::Instance().Merge({{"Move", definition}});
  // Counted after Merge, so that whatever the settings hold is part of the base and only instances
  // made later add to it.
  const auto holders = definition.use_count();
  auto& tasks = TaskConfiguredManager::Instance();
  tasks.Init();
  // Init has built the two instances asked for by cacheInstances, and each of them holds the
  // definition.
  EXPECT_EQ(definition.use_count(), holders + 2);

  const NamedValues ship = {{"unit", SceneNode::Create("ship")}},
                    drone = {{"unit", SceneNode::Create("drone")}};
  const auto first = Execute("Move", ship), second = Execute("Move", drone);
  // Both runs use the instances made in advance. A newly built one would have raised the count.
  EXPECT_EQ(definition.use_count(), holders + 2);
  EXPECT_TRUE(first->Running() && second->Running());
  // The first run still has "unit ship", so a third one for the same ship has to wait, while the
  // drone's run has a resource of its own.
  EXPECT_TRUE(Execute("Move", ship)->NotStarted());
  manager->ClearAllTasks();
  RunFrames(1);

  // Each run has only its own resource, and gives it back even if its end clears everything.
  const auto other = tasks.Create("Move", drone);
  // An instance that has run before must not keep the resource of that run, such as "unit ship".
  EXPECT_EQ(other->GetResources(), std::set<std::string>{"unit drone"});
  // The hook clears all tasks in the middle of this task's own cancellation. Had the resource not
  // been given back, the next run for the drone would wait instead of running.
  other->SetCancelHook([&] { manager->ClearAllTasks(); });
  manager->Execute(other, "")->Cancel();
  EXPECT_TRUE(Execute("Move", drone)->Running());
}

TEST_F(TaskTest, ATaskThatIncludesItselfFails) {
  // There is no wait before the include, so the nesting happens entirely within Execute and the
  // refusal reaches the caller as an exception.
  Load("task A { group consecutive { Include(taskName: \"A\"); } }");
  EXPECT_THROW(Execute("A"), InvalidOperationException);
  EXPECT_TRUE(manager->GetRunning().empty());

  // The wait moves the nesting into later frames. The refusal then shows in the status of the
  // outermost task, and the whole chain has ended with it.
  Load("task B { group consecutive { WaitFrames(frames: 1); Include(taskName: \"B\"); } }");
  const auto afterAWait = Execute("B");
  RunFrames(70);
  EXPECT_TRUE(afterAWait->Failed());
  EXPECT_TRUE(manager->GetRunning().empty());
}

TEST_F(TaskTest, StepsStopWhenTheirOwnTaskIsCancelledFromInside) {
  Load(R"(
    task Iterates {
      params { object self; object names; object arguments; bool inTurn; }
      group consecutive {
        WaitFrames(frames: 1);
        CreateDictionary(keys: "taskName,outer", taskName: names, outer: self, output: arguments);
        group consecutive if inTurn {
          ConsecutiveIterator(subTaskName: "Solvane.Tasks.Subtasks.Misc.IncludeSubTask", iterators: "taskName",
                              parameters: arguments);
        }
        ConcurrentIterator(subTaskName: "Solvane.Tasks.Subtasks.Misc.IncludeSubTask", iterators: "taskName",
                           parameters: arguments);
      }
    }
    task Cancels {
      params { object outer; }
      group consecutive { Note(text: "cancels"); CancelTask(task: outer); WaitFrames(frames: 1); Note(text: "survives"); }
    }
  )");
  // True goes through the consecutive iterator, false skips its group and reaches the concurrent
  // one, so both kinds meet a cancellation from inside.
  for (const bool inTurn : {true, false}) {
    notes.clear();
    const auto status = Execute("Iterates", {{"names", Lines{"Cancels", "Cancels"}}, {"inTurn", inTurn}});
    status->GetParameters()["self"] = status.get();
    RunFrames(5);
    EXPECT_TRUE(status->Cancelled());
    // There are two names to include, but the first one cancels the outer task: the second must
    // not start, and the first is stopped before "survives".
    EXPECT_EQ(notes, Lines{"cancels"});
  }
}

TEST_F(TaskTest, ACallbackOfAnotherSignatureIsLogged) {
  static constexpr StepRow CALL_STEPS[] = {
      {"Call", "callback", +[](SubTask& step) {
         // A function taking int could be called in the same way, but std::function<void(const
         // int&)> is another type, so the value isn't converted and comes back empty.
         EXPECT_FALSE(step.TryGetParameterValue<std::function<void(const int&)>>("callback"));
       }}};
  // Steps stay registered after a test ends, so a repeated run in the same process must not add
  // them twice.
  if (FindStep("Test.Call") == nullptr) AddSteps("Test", CALL_STEPS);
  Run("Test.Call(callback: a);", {{"a", std::function<void(int)>([](int) {})}});
  // Asserted rather than expected, as the next line reads the first entry.
  ASSERT_EQ(logged.size(), 1);
  EXPECT_TRUE(logged[0].ends_with("the signatures differ")) << logged[0];
}

struct Cargo {
  virtual ~Cargo() = default;
  static void Describe(Class<Cargo>& c) { c.Name("Test.Cargo"); }
};
// Derives from Cargo in C++ but doesn't say so in Describe. Reading it as a Cargo goes by the
// description and therefore gives null.
struct CargoWithoutExtends : Cargo {
  static void Describe(Class<CargoWithoutExtends>& c) { c.Name("Test.Crate"); }
};

TEST_F(TaskTest, ARecordThatIsNotDescribedAsDerivedIsLogged) {
  static constexpr StepRow CARGO_STEPS[] = {
      {"Carry", "cargo", +[](SubTask& step) {
         EXPECT_EQ(step.TryGetParameterValue<std::shared_ptr<Cargo>>("cargo"), nullptr);
       }}};
  if (FindStep("Test.Carry") == nullptr) AddSteps("Test", CARGO_STEPS);
  Run("Test.Carry(cargo: a);", {{"a", std::make_shared<CargoWithoutExtends>()}});
  ASSERT_EQ(logged.size(), 1);
  for (const char* words : {"Test.Cargo", "Test.Crate", "not described as extending"})
    EXPECT_NE(logged[0].find(words), std::string::npos) << logged[0];
}

TEST_F(TaskTest, CancellingAnEndedTaskLeavesTheRunThatItsHookStarts) {
  Load(
      R"(task A { params { object hook; } group consecutive { SetTaskCancelHook(action: hook); WaitFrames(frames: 2); } })");
  std::shared_ptr<TaskStatus> second;
  // The second run gets an empty hook, so that it doesn't start a third.
  const std::function<void()> hook = [&] { second = Execute("A", {{"hook", std::function<void()>([] {})}}); };
  const auto first = Execute("A", {{"hook", hook}});
  RunFrames(5);
  ASSERT_TRUE(first->Succeeded());
  // The task has succeeded already, but cancelling still changes its state and calls the hook,
  // which starts the same task anew. That new run must not be swept away by the cancellation in
  // progress.
  first->Cancel();
  ASSERT_NE(second, nullptr);
  EXPECT_EQ(manager->GetRunning().size(), 1);
  RunFrames(5);
  EXPECT_TRUE(first->Cancelled());
  EXPECT_TRUE(second->Succeeded());
}

TEST_F(TaskTest, EachRunBeginsAnew) {
  Load(R"(
    task A {
      params { int count = 1; string text = "default"; bool again; object hook; }
      group consecutive {
        group consecutive if again { Include(taskName: "B"); SetTaskCancelHook(action: hook); }
        Note(text: text);
        Calc(a: count, b: 1, result: count);
        WaitFrames(frames: 1);
      }
    }
    task B { group consecutive { } }
  )");
  // The exception from the hook must not stop the cancellation: the first run still ends as
  // Cancelled and the task can run again.
  const std::function<void()> hook = [] {
    notes.push_back("hook");
    throw Exception("of the hook");
  };
  // "unknown" is not a declared parameter, and passing it is not an error.
  const auto first = Execute("A", {{"text", "given"}, {"hook", hook}, {"again", true}, {"unknown", 1}});
  RunFrames(1);
  first->Cancel();
  RunFrames(1);
  // Gives no parameters, so text and count must come from their defaults, and the group that sets
  // the hook is left out.
  const auto second = Execute("A");
  first->Cancel();  // no longer reaches it
  EXPECT_TRUE(second->Running());
  RunFrames(1);
  second->Cancel();
  // A single "hook": cancelling the second run doesn't call what the first one had set.
  EXPECT_EQ(notes, (Lines{"given", "hook", "default"}));
  // Each run counts 1 + 1 = 2. A value left over from the first run would make the second one 3.
  EXPECT_EQ(first->GetParameterValue<float>("count"), 2);
  EXPECT_EQ(second->GetParameterValue<float>("count"), 2);
  EXPECT_GT(second->GetId(), first->GetId());
  EXPECT_TRUE(first->Cancelled());
}

TEST_F(TaskTest, WhatCannotBeBuilt) {
  // Load accepts all of these, and the faults show only when a task is executed. Forgets doesn't
  // pass "a" at all, while GivesNone passes a parameter that has no value, which has a message of
  // its own.
  Load(R"(
    task Nothing { }
    task Unknown { group consecutive { Fly(); } }
    task Group { group sometimes { } }
    task Reference { group consecutive { Note(text: missing); } }
    task Twice { group consecutive { Note(text: "a", text: "b"); } }
    task Needs { params { int a required; } group consecutive { } }
    task Forgets { group consecutive { Include(taskName: "Needs"); } }
    task GivesNone { params { object a; } group consecutive { Include(taskName: "Needs", a: a); } }
  )");
  // The texts are compared character by character, including their spelling and the space at the
  // end of the last two.
  const std::pair<const char*, const char*> cases[] = {
      {"Nothing", "The task 'Nothing' has nothing to do"},
      {"Unknown", "The task 'Unknown' has a subtask that there isn't: Fly"},
      {"Group", "A group of the task 'Group' is neither consecutive nor concurrent"},
      {"Reference", "Cant find parameter ref: [missing] on parameters list."},
      {"Twice", "Attempts to insert 2 parameters with the same Name: [text]"},
      {"Forgets", "The required param with name:[a] was not provieded by the client: [Needs] "},
      {"GivesNone", "The required param with name:[a] was not provieded value by the client: [Needs] "},
  };
  for (const auto& [task, expected] : cases) {
    try {
      Execute(task);
      // Reached only if nothing was thrown. The loop goes on, so one run reports every case that
      // fails.
      ADD_FAILURE() << task;
    } catch (const ArgumentException& error) {
      EXPECT_STREQ(error.what(), expected);
    }
  }
}

}  // namespace

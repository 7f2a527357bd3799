/*
 * Checks how the manager orders, pauses, ends and queues tasks, using workers that record each
 * step. Start adds a callback that records the end in the same list, so a single comparison covers
 * the order of steps and ends across several tasks. A task takes its first step inside Start
 * unless it is paused or has to wait for a resource.
 */
#include <algorithm>

#include "tests/tasks/TaskTest.h"

namespace {

/// Adds a line at each of its steps, until its last one.
class Worker final : public AbstractTask {
public:
  // The default of 100 steps is more than the tests run frames, so such a worker goes on until
  // something ends it.
  explicit Worker(std::string workerName, int stepCount = 100, std::string resource = "")
      : name(std::move(workerName)), steps(stepCount) {
    id = name;
    if (!resource.empty()) Require(resource);
  }
  Routine Update() override {
    for (int step = 1; step <= steps; ++step) {
      lines.push_back(name + std::to_string(step));
      // Called after the line is added, so a step that throws or ends the task still leaves its
      // line.
      if (onStep) onStep(step);
      // There is no yield after the last step: the worker succeeds in the same frame in which it
      // adds its last line.
      if (step < steps) co_yield Frame{};
    }
  }
  std::string ToString() const override { return name; }

  // Shared by all workers to keep the order between them. It outlives a test, hence the clearing
  // in the fixture's constructor.
  inline static Lines lines;
  std::function<void(int step)> onStep;

private:
  std::string name;
  int steps;
};

class TaskManagerTest : public TaskTest {
protected:
  TaskManagerTest() { Worker::lines.clear(); }

  std::shared_ptr<TaskStatus> Start(const std::shared_ptr<Worker>& worker, TaskExecutionOption option = {},
                                    TaskExecutionLoop loop = {}) {
    const auto noteEnd = [this](AbstractTask& task) {
      lines.push_back(task.ToString() + " " + EnumText(task.GetStatus()->GetState()));
    };
    return manager->Execute(worker, noteEnd, "", option, loop);
  }
  std::shared_ptr<Worker> Make(auto... arguments) { return std::make_shared<Worker>(arguments...); }

  Lines& lines = Worker::lines;
};

TEST_F(TaskManagerTest, TasksTakeOneStepAFrame) {
  const auto a = Make("a", 3), b = Make("b", 2), late = Make("late", 2), paused = Make("paused", 1);
  a->onStep = [&](int step) {
    if (step == 2) Start(b);  // its second step still comes in this frame
  };
  const auto status = Start(a);
  Start(late, {}, TaskExecutionLoop::LateUpdate);
  // Takes no step until it is resumed, so "paused1" is missing from the first lines.
  const auto waiting = Start(paused, TaskExecutionOption::StartPaused);
  EXPECT_TRUE(waiting->Paused());
  EXPECT_EQ(lines, (Lines{"a1", "late1"}));
  lines.clear();
  RunFrames(1);
  EXPECT_EQ(lines, (Lines{"a2", "b1", "b2", "b Succeeded", "late2", "late Succeeded"}));
  lines.clear();
  status->Pause();
  waiting->Resume();
  // Only the resumed worker moves in these two frames. The paused one continues afterwards with
  // its third step and has lost none.
  RunFrames(2);
  status->Resume();
  RunFrames(1);
  EXPECT_EQ(lines, (Lines{"paused1", "paused Succeeded", "a3", "a Succeeded"}));
  EXPECT_TRUE(manager->GetRunning().empty());
}

TEST_F(TaskManagerTest, AFailureEndsTheTask) {
  const auto a = Make("a"), b = Make("b");
  const auto fail = [](int step) {
    if (step == 2) throw Exception("no fuel");
  };
  a->onStep = fail;
  const auto status = Start(a);
  RunFrames(2);
  EXPECT_EQ(lines, (Lines{"a1", "a2", "a Failed"}));
  EXPECT_EQ(status->GetErrorMsg(), "no fuel");
  EXPECT_EQ(logged, Lines{"Error: Error updating task with id 'a', Exception: no fuel. \nStackTrace: "});
  EXPECT_TRUE(manager->GetRunning().empty());

  b->onStep = [](int) { throw Exception("no ship"); };
  // The first step runs inside Start, so the exception reaches the caller, but the task still
  // fails and its callback is called.
  EXPECT_THROW(Start(b), Exception);
  EXPECT_TRUE(b->GetStatus()->Failed());
  EXPECT_EQ(lines.back(), "b Failed");
}

TEST_F(TaskManagerTest, AnEndReachesEachTaskOnce) {
  const auto a = Make("a");
  const auto status = Start(a);
  // Ends the task again, in two ways, while it is ending. The first end counts, so there is one "a
  // Skipped" and no "a Cancelled".
  status->AddEndCallback([&](AbstractTask& task) {
    task.Cancel();
    manager->ClearAllTasks();
  });
  const int removed = status->AddEndCallback([&](AbstractTask&) { lines.push_back("removed"); });
  status->RemoveEndCallback(removed);
  a->onStep = [&](int) { status->Skip(); };
  RunFrames(3);
  EXPECT_EQ(lines, (Lines{"a1", "a2", "a Skipped"}));
  EXPECT_THROW(a->Success(), InvalidOperationException);

  // One that has ended can be ended in another way: all but the last callback hear of that, too.
  status->Cancel();
  EXPECT_TRUE(status->Cancelled());
  EXPECT_EQ(lines.back(), "a Cancelled");
}

TEST_F(TaskManagerTest, OneTaskAtATimeHasAResource) {
  const auto a = Make("a", 2, "camera"), b = Make("b", 1, "camera"), c = Make("c", 1, "camera"),
             d = Make("d");
  for (const auto& task : {a, b, c, d}) Start(task);
  b->Cancel();
  // The cancelled b is still counted beside c. It is passed over when the camera becomes free, so
  // c1 follows a2.
  EXPECT_EQ(manager->GetPending().size(), 2);
  RunFrames(1);
  // The next one starts before the callbacks of the one that made room for it.
  EXPECT_EQ(lines, (Lines{"a1", "d1", "a2", "c1", "c Succeeded", "a Succeeded", "d2"}));

  const auto e = Make("e", 5, "camera"), f = Make("f", 1, "camera");
  Start(e);
  Start(f);
  // Cancelling e frees the camera, but f must not take it, as it is cleared as well.
  manager->ClearAllTasks();
  RunFrames(2);
  EXPECT_EQ(lines.back(), "e Cancelled");
  EXPECT_TRUE(f->GetStatus()->NotStarted());
  EXPECT_TRUE(manager->GetRunning().empty() && manager->GetPending().empty());

  // However many there are, each has its turn.
  lines.clear();
  Start(Make("first", 2, "camera"));
  for (int i = 0; i < 50; ++i) Start(Make("short", 1, "camera"));
  // Each short worker ends in its first step and makes room for the next, so all 50 fit into a few
  // frames.
  RunFrames(3);
  EXPECT_EQ(std::ranges::count(lines, "short Succeeded"), 50);
}

TEST_F(TaskManagerTest, TasksAreFoundByTheirTags) {
  const auto a = Make("a", 5, "camera"), b = Make("b", 5, "camera"), c = Make("c"), d = Make("d");
  for (const auto& task : {a, b, d}) task->AddTag("hint");
  for (const auto& task : {a, b, c, d}) Start(task);
  using Tasks = std::vector<std::shared_ptr<AbstractTask>>;
  // b is still waiting for the camera, and waiting tasks come after the running ones.
  EXPECT_EQ(manager->GetTasksByTag("hint"), (Tasks{a, d, b}));
  b->Cancel();
  d->Cancel();
  EXPECT_EQ(manager->GetTasksByTag("hint"), Tasks{a});
}

TEST_F(TaskManagerTest, TasksOfOnePurposeEndTogether) {
  const auto a = Make("a"), b = Make("b");
  manager->Execute(a, "battle");
  manager->Execute(b, "menu");
  manager->ClearAllScopeTasks("battle");
  EXPECT_TRUE(a->GetStatus()->Cancelled());
  EXPECT_TRUE(b->GetStatus()->Running());
}

TEST_F(TaskManagerTest, WaitsForTheStartOfAnother) {
  const auto a = Make("a", 5, "camera"), b = Make("b", 5, "camera");
  Start(a);
  const auto waiting = manager->Execute(std::make_shared<WaitForTaskStart>(Start(b)), "");
  RunFrames(1);
  EXPECT_TRUE(waiting->Running());
  // Frees the camera, so b starts, which is what the waiting task looks for at its next step.
  a->Cancel();
  RunFrames(1);
  EXPECT_TRUE(waiting->Succeeded());
  EXPECT_TRUE(manager->Execute(std::make_shared<Dummy>(), "")->Succeeded());
}

}  // namespace

// Triggers and locks, from their settings file to the tasks that they start.

#include "tasks/triggers/ParserContext.h"
#include "tasks/triggers/TaskTriggersManager.h"
#include "tasks/triggers/TaskTriggersSettingsParser.h"
#include "tests/tasks/TaskTest.h"

namespace {

// Gives the tests a few short tasks, a way to install triggers from XML text, and the service and
// manager that run them. Echo notes the event arguments it was started with, Long stays busy for a
// second, and the two failing tasks include a task that does not exist.
class Triggers : public TaskTest {
protected:
  Triggers() {
    Write("triggers.xml", "");
    Load(R"(
      task Short { group consecutive { Note(text: "short"); } }
      task Echo { params { object eventArgs; } group consecutive { Note(text: eventArgs); } }
      task Long { group consecutive { Note(text: "long"); Wait(duration: 1); } }
      task FailsAtOnce { group consecutive { Include(taskName: "Nothing"); } }
      task FailsLater { group consecutive { Wait(duration: 0.1); Include(taskName: "Nothing"); } })");
  }

  /// Reads a file, and returns the frames that it took.
  int Parse(const std::string& document) {
    Write("triggers.xml", document);
    TaskTriggersSettingsParser<MultipleUnlockDto> parser("triggers");
    int waits = 0;
    // Drives the parser to its end, counting the times it pauses. An error in the file leaves this
    // loop as an exception.
    for (Routine parsing = parser.Parse(); parsing.Advance();) ++waits;
    return waits;
  }
  static std::string InConfig(const std::string& triggers) {
    return "<config><taskTriggers>" + triggers + "</taskTriggers></config>";
  }
  int Install(const std::string& triggers) { return Parse(InConfig(triggers)); }
  // Clears the locks along with the triggers, so that a test can install several files in turn
  // without meeting the lock ids of the previous one.
  static void Uninstall() {
    TaskTriggersSettings::Instance().SetDefinitions({});
    LockSettings::Instance().Clear();
  }
  int Runs(const std::string& name) const { return service.GetTaskTriggersTimesCompleted(name); }

  TaskTriggersService& service = TaskTriggersService::Instance();
  const Ref<TaskTriggersManager> triggers =
      SceneNode::Create("Triggers")->AddComponent<TaskTriggersManager>();
};

TEST_F(Triggers, TheFileGivesDefaultsAndSharesLocks) {
  EXPECT_EQ(Install(R"(
    <taskTrigger name="Plain" taskName="Short"/>
    <taskTrigger name="Early" priority="-3" ignorable="FALSE" onlyOnce="false"><lock id-ref="7"/></taskTrigger>
    <taskTrigger name="Owner">
      <lock id="7"><taskTriggerId id="Plain" equals="1"/><unknown/><device processorCount="4"/></lock>
    </taskTrigger>)"),
            3 + 3);
  // The triggers come in the order of the file, not by priority: Early has -3 and still stands
  // second.
  const auto all = TaskTriggersSettings::Instance().GetTaskTriggersDefinitions();
  ASSERT_EQ(all.size(), 3);
  EXPECT_EQ(all[0]->ToString(), "Trigger: Plain - Task: Short - OnlyOnce: True");
  EXPECT_TRUE(all[0]->priority == 0 && all[0]->ignorable && all[0]->lock == nullptr);
  // The value "FALSE" is read as false in spite of its capitals.
  EXPECT_TRUE(all[1]->priority == -3 && !all[1]->ignorable && !all[1]->onlyOnce);
  // Early refers to lock 7 before Owner defines it, and both must end up with the same lock
  // object.
  EXPECT_EQ(all[1]->lock, all[2]->lock);
  const Lock& lock = *all[1]->lock;
  // Of the three children the unknown element is skipped, which leaves two conditions.
  EXPECT_EQ(lock.ToString(), "[Lock: Id=7, UnlockConditionsLength=2]");
  EXPECT_EQ(lock.GetUnlockDefinitions()[0]->GetParamsStr(),
            "SystemMemory  - GraphicsMemory  - MaxTextureSize  - ProcessorCount 4 - ProcessorFrequency ");
  EXPECT_EQ(lock.GetUnlockCondition<TaskTriggerIdUnlockDefinition>()->GetParamsStr(),
            "TaskTriggerId Plain - IsEquals 1");
}

TEST_F(Triggers, AFaultyFileInstallsNothing) {
  // Starts with the bracket that closes the opening tag, so it completes the unfinished
  // taskTrigger before it. Used twice, it gives two locks with id 1.
  const std::string locked = R"(><lock id="1"/></taskTrigger>)";
  const std::pair<std::string, std::string> cases[] = {
      {"", "TaskTriggersSettingsParser must be loaded before deserialize"},
      {"<config a=1>", "TaskTriggersSettingsParsererror, "},
      {InConfig(R"(<taskTrigger taskName="Short"/>)"), "has no name"},
      {InConfig(R"(<taskTrigger name="Twice"/><taskTrigger name="Twice"/>)"), "Twice"},
      {InConfig(R"(<taskTrigger name="A" priority="high"/>)"), "high"},
      {InConfig(R"(<taskTrigger name="A")" + locked + R"(<taskTrigger name="B")" + locked),
       "Duplicated Lock with id 1"},
  };
  for (const auto& [document, message] : cases) {
    try {
      Parse(document);
      ADD_FAILURE() << document;
    } catch (const Exception& error) {
      EXPECT_NE(std::string(error.what()).find(message), std::string::npos) << error.what();
    }
    // Checked after each faulty file, since even a file whose first trigger is good must not
    // install a part of itself.
    EXPECT_TRUE(TaskTriggersSettings::Instance().GetDefinitions().empty());
  }
}

TEST_F(Triggers, AParserContextTakesEachKeyOnce) {
  ParserContext context(nullptr);
  EXPECT_EQ(context.GetSettingsModel(), nullptr);
  EXPECT_FALSE(context.Get("depth").HasValue());
  context.Set("depth", 2);
  // The second Set throws and leaves the first value, 2, in place.
  EXPECT_THROW(context.Set("depth", 3), DuplicateKeyException);
  EXPECT_EQ(context.Get("depth").Get<int>(), 2);
}

TEST_F(Triggers, ALockIsOpenWhenAllItsConditionsHold) {
  // The device rows below ask for exactly these values and pass, or for one more and fail: 2048 of
  // system memory opens the lock, 2049 does not. The facts are thus minimums to reach.
  device.facts = {.systemMemory = 2048,
                  .graphicsMemory = 512,
                  .maxTextureSize = 4096,
                  .processorCount = 4,
                  .processorFrequency = 1800};
  // Gives Once a count of one, while Never stays at zero for the rows that compare counts.
  service.MarkTaskTriggerAsCompleted("Once");
  // A trigger without a lock is available, but an empty lock stays closed, and so does a reference
  // to an id that is not defined, even with a condition inside. With several conditions, one that
  // fails is enough to close the lock.
  const std::pair<std::string, bool> cases[] = {
      {"", true},
      {"<lock/>", false},
      {R"(<lock id-ref="9"><device/></lock>)", false},
      {"<lock><device/></lock>", true},
      {R"(<lock><device systemMemory="2048" graphicsMemory="512" maxTextureSize="4096" processorCount="4"
                        processorFrequency="1800"/></lock>)",
       true},
      {R"(<lock><device systemMemory="2049"/></lock>)", false},
      {R"(<lock><device graphicsMemory="513"/></lock>)", false},
      {R"(<lock><device maxTextureSize="4097"/></lock>)", false},
      {R"(<lock><device processorCount="5"/></lock>)", false},
      {R"(<lock><device processorFrequency="1801"/></lock>)", false},
      {R"(<lock><taskTriggerId id="Once" equals="1"/><taskTriggerId id="Never" equals="0"/></lock>)", true},
      {R"(<lock><device/><taskTriggerId id="Once" equals="0"/></lock>)", false},
      {R"(<lock><taskTriggerId id="Never"/></lock>)", true},
  };
  for (const auto& [lock, open] : cases) {
    // Each row installs a trigger of the same name, so the previous one has to go first.
    Uninstall();
    Install(R"(<taskTrigger name="A">)" + lock + "</taskTrigger>");
    EXPECT_EQ(service.GetAvailableTaskTriggers({}).size(), open ? 1 : 0) << lock;
  }
}

TEST_F(Triggers, CheckersAreFoundByNameAndGetTheContext) {
  struct Paid : IUnlockDefinition {
    std::string GetName() const override { return "paid"; }
    std::string GetParamsStr() const override { return ""; }
  };
  struct PaidChecker : UnlockChecker<Paid> {
    bool CheckCondition(const Paid&, const IOperationContext* context) const override {
      // The order matters: the context may be null, and Get throws when there is no cost, so the
      // flag is tested before it.
      return context != nullptr && context->HasFlag(OperationFlag::PayBribe) && context->Get<int>("cost") > 0;
    }
  };
  LockService& locks = LockService::Instance();
  Lock lock(3);
  lock.AddUnlockCondition(std::make_shared<Paid>());
  // Without a checker for "paid" the lock cannot be judged, and this is an error rather than a
  // closed lock.
  EXPECT_THROW(locks.CheckLock(&lock), KeyNotFoundException);

  locks.AddChecker("paid", std::make_shared<PaidChecker>());
  locks.AddChecker("paid", std::make_shared<DeviceUnlockChecker>());  // the first one stays
  BasicOperationContext context({OperationFlag::GetByName("replace_cost")});
  // The checker is registered now, and the exception comes from the missing cost. It shows that
  // the flag was found, since without it the checker would have returned false.
  EXPECT_THROW(locks.CheckLock(&lock, &context), KeyNotFoundException);
  context.Put(BasicOperationContext::CostKey, 5);
  locks.ValidateLock(&lock, "Gate", "Open", &context);
  try {
    // With no context the checker returns false, and ValidateLock turns that into an exception
    // naming the action, the object and the lock.
    locks.ValidateLock(&lock, "Gate", "Open");
    ADD_FAILURE();
  } catch (const InvalidOperationException& error) {
    EXPECT_STREQ(error.what(),
                 "Can not execute Open on Gate because is locked by [Lock: Id=3, UnlockConditionsLength=1]");
  }
}

TEST_F(Triggers, RunOneAtATimeByPriorityAndAreCounted) {
  Install(R"(
    <taskTrigger name="Last" taskName="Short" priority="5"/>
    <taskTrigger name="First" taskName="Echo" priority="10"/>
    <taskTrigger name="Second" taskName="Long" priority="10"/>
    <taskTrigger name="Instant" taskName="Echo" priority="99" ignorable="false"/>)");
  // A check while paused starts nothing, and its event is not kept for later: "while paused" never
  // shows up in the notes.
  service.Pause();
  service.CheckTriggers("while paused");
  service.Resume();
  // First and Second have the same priority, so the order in the file decides. Echo ends at once,
  // which lets Second start within the same call; Long then waits, and the next check finds it
  // running.
  service.CheckTriggers("the event");
  service.CheckTriggers("while running");
  EXPECT_EQ(notes, (Lines{"the event", "long"}));
  EXPECT_EQ(triggers->GetCurrentTaskTriggerName(), "Second");

  // Instant has the highest priority, yet the checks above passed it over because it is not
  // ignorable. This call runs it even though Second is still busy.
  service.TryExecuteNotIgnorableMessages("at once");
  // Ten frames of 0.25 seconds outlast the one second that Long waits.
  RunFrames(10);
  service.CheckTriggers();
  EXPECT_EQ(notes, (Lines{"the event", "long", "at once", "short"}));
  EXPECT_FALSE(triggers->IsExecutingTask());
  // Instant has run, as its note shows, but such a run is not counted.
  EXPECT_EQ(Runs("Instant"), 0);
  // The count is also kept in the preferences, under the trigger's name with a prefix.
  EXPECT_EQ(Preferences(options.GetProfileFolder()).GetInt("taskTrigger-Last"), 1);

  // Triggers run only once by default, so First can start again only after its count is reset.
  service.ResetTriggers({TaskTriggersSettings::Instance().GetTaskTriggerDefinition("First")});
  service.CheckTriggers("again");
  EXPECT_EQ(notes.back(), "again");
}

TEST_F(Triggers, OnlyACancellationByOthersCountsAsARun) {
  Install(R"(<taskTrigger name="A" taskName="Long"/>)");
  service.CheckTriggers();
  // Cancelled with false, the run is not counted, and the trigger does not start again by itself
  // during the ten frames.
  triggers->CancelCurrentTask(false);
  RunFrames(10);
  EXPECT_EQ(Runs("A"), 0);
  service.CheckTriggers();
  RunFrames(1);
  triggers->CancelCurrentTask(true);
  // One note came from each of the two checks, and the third shows that cancelling with true
  // started the trigger again at once.
  EXPECT_EQ(notes.size(), 3);
  // This cancellation does not go through the triggers manager, and it is the one that counts as a
  // run.
  manager->ClearAllTasks();
  RunFrames(1);
  EXPECT_EQ(Runs("A"), 1);
  EXPECT_FALSE(service.IgnoreEvents());
}

TEST_F(Triggers, ARepeatableTaskThatEndsAtOnceRunsOnceAFrame) {
  Install(R"(<taskTrigger name="A" taskName="Short" onlyOnce="false"/>)");
  service.CheckTriggers();
  // The second check in the same frame must not run the task again. The three frames that follow
  // add one run each, which makes 4.
  service.CheckTriggers();
  EXPECT_EQ(Runs("A"), 1);
  RunFrames(3);
  EXPECT_EQ(Runs("A"), 4);
}

TEST_F(Triggers, AFailingTaskIsSetAsideAndSilencesNoOther) {
  // The three ways to fail: the task does not exist, it fails while starting, or it fails after a
  // wait of 0.1 seconds.
  for (const std::string task : {"Unknown", "FailsAtOnce", "FailsLater"}) {
    SCOPED_TRACE(task);
    Uninstall();
    logged.clear();
    // Bad has the higher priority and is tried first. The name of the other trigger differs for
    // each task, so a run counted in an earlier turn cannot keep it from starting or be mistaken
    // for a new one.
    Install(R"(<taskTrigger name="Bad" priority="1" onlyOnce="false" taskName=")" + task + R"("/>)" +
            R"(<taskTrigger taskName="Short" name="After)" + task + R"("/>)");
    // The log is not cleared between the two turns, so the counts add up to 1 and then 2.
    // ForgetFailures allows one new start per turn, and the second check in a turn must not add
    // another.
    for (const int starts : {1, 2}) {
      service.ForgetFailures();
      service.CheckTriggers();
      RunFrames(10);
      service.CheckTriggers();
      EXPECT_EQ(std::ranges::count(logged, "Log: Start controlled task: Bad"), starts);
      EXPECT_EQ(std::ranges::count_if(logged, [](const auto& line) { return line.starts_with("Error"); }),
                starts);
    }
    // A failed run is not counted, and the trigger that comes after it still gets its turn.
    EXPECT_EQ(Runs("Bad"), 0);
    EXPECT_EQ(Runs("After" + task), 1);
  }
}

}  // namespace

/*
 * Tests coroutines both advanced by hand and run by a component in a Host. A Local in a routine's
 * frame writes "~name" into the shared `journal` when the frame is freed, so the journal shows how
 * far a routine ran and also when it was let go. Advance by hand stops at a pause and leaves it to
 * the caller to wait or to advance what was yielded; StartRoutine leaves that to the host's
 * frames.
 */
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Host.h"
#include "engine/scene/Routine.h"

using namespace GantryEngine;

namespace {

using Lines = std::vector<std::string>;
Lines journal;

/// Tells when a routine's frame is freed: exactly once, and never while it runs.
struct Local {
  explicit Local(std::string text) : name(std::make_unique<std::string>(std::move(text))) {}
  Local(Local&&) = default;
  ~Local() {
    // A Local that was moved from holds null and stays silent, so passing one into a routine's
    // frame reports one end, not several.
    if (name) journal.push_back("~" + *name);
  }
  std::unique_ptr<std::string> name;
};

struct Countdown : Stepper {
  int left = 2;
  // With 2 to begin with, the first call gives 1 and true, the second 0 and false: one more pause,
  // then the end.
  bool Advance() override { return --left > 0; }
};

// The parameter is moved into the coroutine's frame and lives as long as it, even if the routine
// is never advanced.
Routine Inner(Local parameter, int pauses) {
  for (int i = 0; i < pauses; ++i) co_yield Frame{};
  journal.push_back(*parameter.name + " done");
}

Routine Outer(std::string text) {
  const Local local(text + " local");
  co_yield Seconds{0.25F};
  co_yield Inner(Local(text + " inner"), 1);
  Routine named = Inner(Local(text + " named"), 0);
  co_yield std::move(named);
  const auto countdown = std::make_shared<Countdown>();
  co_yield countdown;
  journal.push_back(text + " done");
}

TEST(Routine, AdvancedByHandTellsItsPauses) {
  journal.clear();
  Routine routine = Outer("a");
  EXPECT_EQ(journal, Lines{});
  ASSERT_TRUE(routine.Advance());
  EXPECT_EQ(std::get<Seconds>(routine.GetPause()).count, 0.25F);
  ASSERT_TRUE(routine.Advance());
  auto& inner = std::get<Routine>(routine.GetPause());
  EXPECT_TRUE(inner.Advance());
  EXPECT_FALSE(inner.Advance());
  // Yields `named`, which nobody advances here. That is why the journal ends up with "~a named"
  // but no "a named done".
  ASSERT_TRUE(routine.Advance());
  EXPECT_EQ(journal, (Lines{"a inner done", "~a inner"}));
  ASSERT_TRUE(routine.Advance());
  EXPECT_TRUE(std::get<std::shared_ptr<Stepper>>(routine.GetPause())->Advance());
  EXPECT_FALSE(routine.Advance());
  EXPECT_TRUE(routine.Finished());
  // Advancing a finished routine is allowed and does nothing; its frame was freed already, as "~a
  // local" shows.
  EXPECT_FALSE(routine.Advance());
  EXPECT_EQ(journal, (Lines{"a inner done", "~a inner", "~a named", "a done", "~a local"}));
}

class Runner : public Component {
public:
  Routine Member(std::string text) {
    const Local local(text);
    for (;;) co_yield Frame{};
  }
  Routine Failing() {
    const Local local("failing");
    co_yield Frame{};
    throw Solvane::InvalidOperationException("on purpose");
  }
  Routine EndsItself(int how) {
    const Local local("how " + std::to_string(how));
    co_yield Frame{};
    if (how == 0) StopRoutine(handle);
    if (how == 1) StopAllRoutines();
    if (how == 2) DestroyNow(&GetNode());
    if (how == 3) GetNode().SetActive(false);
    // Reached in all four cases: ending a running routine takes effect at its next pause, so the
    // line after that pause is not.
    journal.emplace_back("ran on");
    co_yield Frame{};
    journal.emplace_back("never");
  }
  Routine Waits(Routine other) {
    const Local local("waits");
    co_yield std::move(other);
    journal.emplace_back("waited");
  }

  RoutineHandle handle;
};

TEST(Routine, MayEndItselfInEveryWayWhileItRuns) {
  for (const bool nested : {false, true}) {
    for (int how = 0; how < 4; ++how) {
      journal.clear();
      Host host;
      const auto runner = SceneNode::Create("runner")->AddComponent<Runner>();
      Routine work = runner->EndsItself(how);
      runner->handle = runner->StartRoutine(nested ? runner->Waits(std::move(work)) : std::move(work));
      // Copied because case 2 destroys the runner, after which its own member cannot be read.
      const RoutineHandle handle = runner->handle;
      host.RunFrame(0.1F);
      host.RunFrame(0.1F);
      EXPECT_FALSE(handle.Running());
      Lines expected = {"ran on", "~how " + std::to_string(how)};
      // The waiting routine is freed at once, in the middle of the inner one's run; the inner
      // frame has to last until its next pause.
      if (nested) expected.insert(expected.begin(), "~waits");
      EXPECT_EQ(journal, expected) << how;
    }
  }
}

TEST(Routine, WaitsAsLongAsItSays) {
  journal.clear();
  Host host;
  GetTime().SetTimeScale(0.5F);
  const auto runner = SceneNode::Create("runner")->AddComponent<Runner>();
  const auto run = [&](Routine routine) {
    const auto handle = runner->StartRoutine(std::move(routine));
    int frames = 0;
    // A routine that ends without a pause is over when StartRoutine returns and counts 0 frames.
    for (; handle.Running(); ++frames) host.RunFrame(0.1F);
    return frames;
  };
  const auto scaled = []() -> Routine { co_yield Seconds{0.3F}; };
  const auto real = []() -> Routine { co_yield RealSeconds{0.3F}; };
  const auto none = []() -> Routine { co_yield Seconds{}; };
  const auto ends = []() -> Routine {
    co_yield EndOfFrame{};
    co_yield EndOfFrame{};
  };
  // At half speed a frame of 0.1 gives 0.05 scaled seconds, so 0.3 takes 6 frames; in real seconds
  // it takes 3.
  EXPECT_EQ(run(scaled()), 6);
  EXPECT_EQ(run(real()), 3);
  EXPECT_EQ(run(none()), 1);
  EXPECT_EQ(run(ends()), 2);
  EXPECT_EQ(run(Inner(Local("x"), 0)), 0);
  // Waiting for a routine costs a frame even if that one has no pause of its own.
  EXPECT_EQ(run(runner->Waits(Inner(Local("x"), 0))), 1);
  // 0.25 scaled seconds at 0.05 a frame make 5, then come 1 for the inner pause, 1 for the named
  // routine without pauses and 2 for the countdown.
  EXPECT_EQ(run(Outer("b")), 5 + 1 + 1 + 2);
}

TEST(Routine, EndsWithItsComponentAndItsNode) {
  journal.clear();
  Host host;
  const auto runner = SceneNode::Create("runner")->AddComponent<Runner>();
  const auto other = SceneNode::Create("other")->AddComponent<Runner>();
  Routine byHand = other->Member("by hand");
  EXPECT_TRUE(byHand.Advance());
  // Runs on the runner but waits for a routine of the other component, so the two lifetimes are
  // tested against each other.
  const auto waiting = runner->StartRoutine(runner->Waits(other->Member("of other")));
  const auto failing = runner->StartRoutine(runner->Failing());
  host.RunFrame(0.1F);
  // The exception ends just the routine that threw it; RunFrame returns normally and the waiting
  // one goes on.
  EXPECT_FALSE(failing.Running());
  EXPECT_TRUE(waiting.Running());
  // Switching off the component does not stop its routines; switching off its node, further down,
  // does.
  runner->SetEnabled(false);
  Destroy(other);
  host.RunFrame(0.1F);
  // The routine belongs to the destroyed component and refuses to go on, though it was started by
  // hand. `byHand` still holds its frame, so the journal has no "~by hand".
  EXPECT_FALSE(byHand.Advance());
  EXPECT_TRUE(waiting.Running());
  // The component it waited for was destroyed in the last frame. That counts as the end of the
  // wait, so the runner's routine goes on to "waited".
  host.RunFrame(0.1F);
  EXPECT_FALSE(waiting.Running());
  EXPECT_EQ(journal, (Lines{"~failing", "~of other", "waited", "~waits"}));

  const auto hidden = runner->StartRoutine(runner->Member("hidden"));
  runner->GetNode().SetActive(false);
  EXPECT_FALSE(hidden.Running());
  EXPECT_FALSE(runner->StartRoutine(runner->Member("refused")).Running());
}

}  // namespace

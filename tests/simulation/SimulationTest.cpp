// The step kernel. Test components and managers write every call into a journal, in their own text form; a
// test can attach an action to a line of it, to try what happens when something is destroyed, added or fails
// there.

#include <functional>
#include <map>
#include <set>

#include "simulation/kernel/DeterministicRandom.h"
#include "simulation/kernel/Simulation.h"
#include "simulation/kernel/SimulationBehaviorManager.h"

namespace DeterministicSimulation {
namespace {

// The record of calls, shared by all test types below through one global. Note writes the line
// first and runs the action after, so whatever the action causes appears below its line.
struct Journal {
  std::vector<std::string> lines;
  std::map<std::string, std::function<void()>> actions;

  void Note(const std::string& line) {
    lines.push_back(line);
    // extract takes the action out of the map before it runs. So it runs once, may reach the same
    // line again without a loop, and may itself change the map.
    if (auto action = actions.extract(line)) action.mapped()();
  }
  int Count(const std::string& line) const {
    return static_cast<int>(std::count(lines.begin(), lines.end(), line));
  }
};
Journal journal;

struct Hull : SimulationBehavior {
  static constexpr std::string_view NAME = "Test.Hull";

  void OnInitDependencies() override { Note(".OnInitDependencies"); }
  void OnInit(const SimulationParameters*) override { Note(".OnInit"); }
  void OnUpdate() override { Note(".OnUpdate"); }
  void OnDestroy() override { Note(".OnDestroy"); }
  // The text names the entity as it is at this moment: "Entity[0]->Hull" in life,
  // "Entity[DESTROYED]->Hull" after. A call that comes too late thus gives itself away.
  void Note(const char* call) const { journal.Note(ToString() + call); }
};

// Also a Hull, so a search for Hull matches it as well; on an entity with both, the one added
// first is found.
struct Gun final : Hull {
  static constexpr std::string_view NAME = "Test.Gun";
};

// Reports its own life and the components that come and go. Late inherits all this, and
// GetTypeName puts the right name before the lines of both.
struct Early : SimulationComponentManager {
  static constexpr std::string_view NAME = "Test.Early";

  void OnInitDependencies() override { Note(".OnInitDependencies"); }
  void OnInit(const SimulationParameters*) override { Note(".OnInit"); }
  void OnUpdate() override { Note(".OnUpdate"); }
  void OnDestroy() override { Note(".OnDestroy"); }
  void OnComponentAdded(SimulationComponent& component) override { Note(" + " + component.ToString()); }
  void OnComponentRemoved(SimulationComponent& component) override { Note(" - " + component.ToString()); }
  void Note(const std::string& call) const { journal.Note(std::string(GetTypeName()) + call); }
};

struct Late final : Early {
  static constexpr std::string_view NAME = "Test.Late";
};

// What the simulation reports to: listener, log and profiler in one. Warnings, errors and samples
// go straight into lines and not through Note, so no action can be attached to them.
struct Outside : ISimulationListener, ISimulationLog, ISimulationProfiler {
  void EntityAdded(SimulationEntity& entity) override { journal.Note("view + " + entity.ToString()); }
  void EntityDestroyed(SimulationEntity& entity) override { journal.Note("view - " + entity.ToString()); }
  void SimulationInitialized() override { journal.Note("view initialized"); }
  void SimulationHashStored(int step, const std::string& hash, const std::string& text) override {
    lastHash = hash;
    lastDescription = text;
    journal.Note("view hash " + std::to_string(step));
  }
  void Warning(const std::string& message) override { journal.lines.push_back("warning: " + message); }
  void Error(const std::string& message) override { journal.lines.push_back("error: " + message); }
  void BeginSample(std::string_view id) override { journal.lines.push_back("{ " + std::string(id)); }
  void EndSample(std::string_view id) override { journal.lines.push_back("} " + std::string(id)); }

  std::string lastHash, lastDescription;
};

class SimulationTest : public testing::Test {
protected:
  SimulationTest() {
    // The journal is global and would otherwise carry lines and actions over from the test before.
    journal = {};
    managers.simulationListener = &outside;
    managers.stepsBetweenHashes = 2;
    // The order of adding is the order of updates, so behaviours run between Early and Late. At
    // the end the managers go the other way round.
    managers.AddManager<Early>();
    managers.AddManager<DeterministicRandom>(std::make_shared<DeterministicRandomParameters>(7));
    managers.AddManager<SimulationBehaviorManager>();
    managers.AddManager<Late>();
    hull.AddComponent<Hull>();
    armed.AddComponent<Hull>();
    armed.AddComponent<Gun>();
  }

  // Exactly one step's time, so that no rest builds up between calls.
  void Step() { simulation->Update(simulation->GetSimulationTime().GetDeltaTime()); }

  /// A whole life: two entities, one of them born inside the other's start; two steps; the end. Errors that
  /// come out of a call end that call only.
  void LiveOnce() {
    // try_emplace leaves an action alone that a test has already put on this line; entity 1 is
    // then not born here.
    journal.actions.try_emplace("Entity[0]->Gun.OnInit", [this] { simulation->AddEntity(hull); });
    const std::function<void()> calls[] = {
        [this] { simulation->Init(managers); },
        [this] { simulation->AddEntity(armed); },
        [this] { Step(); },
        [this] { simulation->DestroyEntity(simulation->GetEntityById(0)); },
        [this] { Step(); },
        [this] { simulation->Destroy(); },
    };
    // Later calls run even if one fails, so Destroy is reached after a failed Init too.
    for (const auto& call : calls) {
      try {
        call();
      } catch (const std::exception&) {
      }
    }
  }

  // Declared before the simulation, which is built on it: members are destroyed in reverse order,
  // so outside is still there when the fixture lets go of the simulation.
  Outside outside;
  SimulationTemplate managers;
  EntityTemplate hull, armed;
  std::shared_ptr<Simulation> simulation = std::make_shared<Simulation>(outside, outside);
};

TEST_F(SimulationTest, CallsEverythingInItsOrder) {
  LiveOnce();
  // Entity 0 gets its id first but is announced last, because entity 1 is added whole inside the
  // start of its Gun. That is also why entity 1 updates first. The random and the behaviour
  // manager write no lines of their own here.
  const char* expected[] = {
      // Init
      "Early.OnInitDependencies",
      "Late.OnInitDependencies",
      "Early.OnInit",
      "Late.OnInit",
      "view initialized",
      "view hash 0",
      // AddEntity, with another one in the start of its last component
      "Entity[0]->Hull.OnInitDependencies",
      "Entity[0]->Gun.OnInitDependencies",
      "Entity[0]->Hull.OnInit",
      "Entity[0]->Gun.OnInit",
      "Entity[1]->Hull.OnInitDependencies",
      "Entity[1]->Hull.OnInit",
      "Early + Entity[1]->Hull",
      "Late + Entity[1]->Hull",
      "view + [SimulationEntity: Id=1, Destroyed=False]",
      "Early + Entity[0]->Hull",
      "Late + Entity[0]->Hull",
      "Early + Entity[0]->Gun",
      "Late + Entity[0]->Gun",
      "view + [SimulationEntity: Id=0, Destroyed=False]",
      // a step without a hash
      "Early.OnUpdate",
      "Entity[1]->Hull.OnUpdate",
      "Entity[0]->Hull.OnUpdate",
      "Entity[0]->Gun.OnUpdate",
      "Late.OnUpdate",
      // DestroyEntity
      "view - [SimulationEntity: Id=0, Destroyed=False]",
      "Early - Entity[0]->Hull",
      "Late - Entity[0]->Hull",
      "Early - Entity[0]->Gun",
      "Late - Entity[0]->Gun",
      "Entity[0]->Hull.OnDestroy",
      "Entity[0]->Gun.OnDestroy",
      // a step with a hash
      "Early.OnUpdate",
      "Entity[1]->Hull.OnUpdate",
      "Late.OnUpdate",
      "view hash 2",
      // Destroy
      "view - [SimulationEntity: Id=1, Destroyed=False]",
      "Early - Entity[1]->Hull",
      "Late - Entity[1]->Hull",
      "Entity[1]->Hull.OnDestroy",
      "Late.OnDestroy",
      "Early.OnDestroy",
  };
  EXPECT_EQ(journal.lines, std::vector<std::string>(std::begin(expected), std::end(expected)));
}

// Whatever is called may end an entity or the simulation, or fail. Nothing hangs, nothing is ended twice or
// called after its end, and the simulation can be destroyed and started again.
TEST_F(SimulationTest, SurvivesAnythingAnywhere) {
  LiveOnce();
  // The places are the lines of an undisturbed life, repeated ones taken once. With an action
  // attached, a life runs just the same up to its place, so the action is reached.
  const std::set<std::string> places(journal.lines.begin(), journal.lines.end());
  const std::map<std::string, std::function<void()>> actions = {
      {"destroy entity 0", [this] { simulation->DestroyEntity(simulation->GetEntityById(0)); }},
      {"destroy entity 1", [this] { simulation->DestroyEntity(simulation->GetEntityById(1)); }},
      {"destroy the simulation", [this] { simulation->Destroy(); }},
      {"fail", [] { throw std::runtime_error("on purpose"); }},
  };
  for (const std::string& place : places) {
    for (const auto& [name, action] : actions) {
      SCOPED_TRACE(name + " at " + place);
      journal = {};
      simulation = std::make_shared<Simulation>(outside, outside);
      journal.actions[place] = action;
      LiveOnce();
      simulation->Destroy();
      EXPECT_TRUE(simulation->GetEntities().empty());
      bool ended = false;
      for (const std::string& line : journal.lines) {
        EXPECT_FALSE(line.ends_with(".OnDestroy") && journal.Count(line) > 1) << line;
        EXPECT_FALSE(line.starts_with("Entity[DESTROYED]")) << line;
        // Early was added first and so ends last. Its OnDestroy marks the end of the whole
        // simulation, after which no update or hash may follow.
        EXPECT_FALSE(ended && (line.ends_with(".OnUpdate") || line.starts_with("view hash"))) << line;
        ended = ended || line == "Early.OnDestroy";
      }
      simulation->Init(managers);
      EXPECT_EQ(simulation->AddEntity(hull)->GetId(), 0);
    }
  }
}

// An error in a start comes out of AddEntity, and the entity can't be found any more. Hull, whose
// start had finished, gets its OnDestroy; Gun, whose start failed, does not. Its memory must last
// long enough for the call of Destroyed.
TEST_F(SimulationTest, LeavesNothingOfAnEntityThatFailed) {
  simulation->Init(managers);
  Gun* gun = nullptr;
  journal.actions["Entity[0]->Gun.OnInit"] = [&] {
    gun = simulation->GetEntityById(0)->GetComponent<Gun>();
    throw std::runtime_error("no shells");
  };
  EXPECT_THROW(simulation->AddEntity(armed), std::runtime_error);
  EXPECT_EQ(simulation->GetEntityById(0), nullptr);
  EXPECT_TRUE(gun->Destroyed());
  EXPECT_EQ(journal.Count("Entity[0]->Hull.OnDestroy"), 1);
  EXPECT_EQ(journal.Count("Entity[0]->Gun.OnDestroy"), 0);  // it never started
}

TEST_F(SimulationTest, EndsAStepThatEndsTheSimulation) {
  simulation->Init(managers);
  SimulationEntity* entity = simulation->AddEntity(hull);
  const Hull* component = entity->GetComponent<Hull>();
  // Drops the hash line of the first Init, so that the one counted below can only come from the
  // second.
  journal.lines.clear();
  // Ended, started anew and let go of, all inside one update.
  std::weak_ptr<Simulation> remains = simulation;
  journal.actions["Entity[0]->Hull.OnUpdate"] = [&] {
    simulation->Destroy();
    simulation->Init(managers);
    simulation.reset();
    EXPECT_EQ(component->ToString(), "Entity[DESTROYED]->Hull");
    EXPECT_EQ(component->GetSimulationTime().GetStep(), 0);
  };
  // Time enough for twenty steps, but the first one ends it all. What was left of the update must
  // not go on in the simulation started anew: nothing may follow its hash at step 0, not even
  // Late.OnUpdate. With the test's pointer gone, Update must also keep its own object alive until
  // it returns, and no longer.
  simulation->Update(fint::one);
  EXPECT_EQ(journal.lines.back(), "view hash 0");
  EXPECT_EQ(journal.Count("view hash 0"), 1);
  EXPECT_TRUE(remains.expired());
}

TEST_F(SimulationTest, ListsEveryManagerUntilTheLastDestroyHookHasRun) {
  simulation->Init(managers);
  const Late* last = simulation->GetManager<Late>();
  const Late* found = nullptr;
  // Early ends last, when Late has already had its OnDestroy; GetManager must find Late all the
  // same.
  journal.actions["Early.OnDestroy"] = [&] { found = simulation->GetManager<Late>(); };
  simulation->Destroy();
  EXPECT_EQ(found, last);
}

TEST_F(SimulationTest, TakesWholeStepsOnly) {
  simulation->Init(managers);
  // At 20 steps a second, 4096 / 20 is cut to 204. 205 gives one step and leaves 1; 123 makes that
  // 124, too little for a step; -123 takes it back to 1; 4096 makes 4097, which is 20 * 204 with
  // 17 left.
  const struct {
    int time, steps, rest;  // times in raw units: a step has 204
  } updates[] = {{205, 1, 1}, {123, 0, 124}, {-123, 0, 1}, {4096, 20, 17}};
  int steps = 0;
  for (const auto& update : updates) {
    simulation->Update(fint::CreateRaw(update.time));
    steps += update.steps;
    EXPECT_EQ(simulation->GetSimulationTime().GetStep(), steps);
    EXPECT_EQ(simulation->GetSimulationTime().GetTime().raw, 204 * steps);
    EXPECT_EQ(simulation->GetSubstepDeltaTime().raw, update.rest);
  }
}

TEST_F(SimulationTest, LetsBehavioursJoinAndLeaveAfterTheirUpdate) {
  simulation->Init(managers);
  simulation->AddEntity(hull);
  simulation->AddEntity(hull);
  const auto& listed = simulation->GetManager<SimulationBehaviorManager>()->GetComponents();
  journal.actions["Entity[0]->Hull.OnUpdate"] = [&] {
    // Entity 1 dies before its turn, and entity 2 is born and dies within the update, so neither
    // is ever updated. Entity 3 joins after the update and gets its first call in the second step.
    // The list counts 2 throughout: 0 and 1 at first, 0 and 3 later.
    simulation->DestroyEntity(simulation->GetEntityById(1));
    simulation->DestroyEntity(simulation->AddEntity(hull));
    simulation->AddEntity(hull);
    EXPECT_EQ(listed.size(), 2);
  };
  Step();
  EXPECT_EQ(listed.size(), 2);
  Step();
  EXPECT_EQ(simulation->GetEntityById(1), nullptr);
  for (const auto& [id, updates] : {std::pair(0, 2), {1, 0}, {2, 0}, {3, 1}})
    EXPECT_EQ(journal.Count("Entity[" + std::to_string(id) + "]->Hull.OnUpdate"), updates) << id;
}

TEST_F(SimulationTest, KeepsTheDestroyedReadable) {
  simulation->Init(managers);
  SimulationEntity* entity = simulation->AddEntity(armed);
  // Holds on to the gun past the end of its entity and, further down, of the simulation.
  const std::shared_ptr<Gun> gun = Share(entity->GetComponent<Gun>());
  EXPECT_EQ(entity->GetComponent<Hull>(), entity->GetComponents()[0]);
  EXPECT_TRUE(IsLive(entity) && IsLive(gun.get()));
  gun->LogError("jammed");
  gun->DestroySelfEntity();
  gun->DestroySelfEntity();
  gun->LogError("jammed");
  EXPECT_FALSE(IsLive(entity) || IsLive(gun.get()) || IsLive<Gun>(nullptr));
  EXPECT_EQ(entity->ToString(), "[SimulationEntity: Id=0, Destroyed=True]");
  EXPECT_EQ(gun->GetComponent<Hull>(), nullptr);
  simulation->GetManager<Late>()->LogError("asleep");
  // Asking for a manager that isn't there gives nullptr and an error in the log, not an exception.
  EXPECT_EQ(simulation->GetManager<Gun>(), nullptr);
  for (const char* line : {"error: Entity[0]->Gun -> jammed", "error: Entity[DESTROYED]->Gun -> jammed",
                           "error: Test.Late -> asleep", "error: Manager not found: Gun"})
    EXPECT_EQ(journal.Count(line), 1) << line;
  simulation.reset();
  EXPECT_EQ(gun->GetTypeName(), "Gun");
}

TEST_F(SimulationTest, RefusesWhatItCannotDo) {
  const auto expectError = [](const std::string& message, const std::function<void()>& call) {
    try {
      call();
      ADD_FAILURE() << "no error: " << message;
    } catch (const std::exception& error) {
      EXPECT_EQ(error.what(), message);
    }
  };
  expectError("Can't add entities to simulations that haven't been initialized",
              [&] { simulation->AddEntity(hull); });
  expectError("Can't remove entities from simulations that haven't been initialized",
              [&] { simulation->DestroyEntity(nullptr); });
  // The values just outside the range. At 4096 a step lasts one raw unit, the shortest there is;
  // at 4097 the division would give zero.
  for (const int wrong : {0, 4097}) {
    managers.stepsPerSecond = wrong;
    expectError("stepsPerSecond is " + std::to_string(wrong) + ", allowed is 1 to 4096",
                [&] { simulation->Init(managers); });
  }
  managers.stepsPerSecond = 4096;
  simulation->Init(managers);
  simulation->AddEntity(hull);
  auto* behaviours = simulation->GetManager<SimulationBehaviorManager>();
  behaviours->ShuffleComponents();
  // The same call has just worked between updates. Inside one it throws, and the error passes
  // through the behaviour's update and out of Step.
  journal.actions["Entity[0]->Hull.OnUpdate"] = [&] { behaviours->ShuffleComponents(); };
  expectError("Can't shuffle components while SimulationBehaviorManager.Update() is being called",
              [&] { Step(); });
  // An error in a listener, unlike one in a component's start, ends in the log: AddEntity returns
  // as usual.
  journal.actions["view + [SimulationEntity: Id=1, Destroyed=False]"] = [] {
    throw std::runtime_error("lost");
  };
  simulation->AddEntity(hull);
  EXPECT_EQ(journal.lines.back(), "error: Error in a listener: lost");
}

TEST_F(SimulationTest, SamplesUpdatesWhenProfiling) {
  simulation = std::make_shared<Simulation>(outside, outside, SimulationDebugConfiguration{.profile = true});
  simulation->Init(managers);
  simulation->AddEntity(hull);
  journal.lines.clear();
  // The first step has no hash, so nothing follows Late's sample. A manager without a journal line
  // still gets its sample, and the component's own lies inside that of the behaviour manager.
  Step();
  const std::vector<std::string> expected = {"{ Early",
                                             "Early.OnUpdate",
                                             "} Early",
                                             "{ DeterministicRandom",
                                             "} DeterministicRandom",
                                             "{ SimulationBehaviorManager",
                                             "{ Hull",
                                             "Entity[0]->Hull.OnUpdate",
                                             "} Hull",
                                             "} SimulationBehaviorManager",
                                             "{ Late",
                                             "Late.OnUpdate",
                                             "} Late"};
  EXPECT_EQ(journal.lines, expected);
}

TEST_F(SimulationTest, HashesItsState) {
  const SimulationDebugConfiguration described{.includeDescriptionInHashes = true};
  managers.managerTemplates.clear();
  managers.AddManager<Early>();
  simulation->Init(managers);
  EXPECT_EQ(outside.lastHash, "df7bc0c8");
  // Without includeDescriptionInHashes a fixed notice stands in place of the description, while
  // the hash is there as usual.
  EXPECT_EQ(outside.lastDescription, "Objects Description Generation Disabled");

  managers.managerTemplates.clear();
  managers.AddManager<DeterministicRandom>(std::make_shared<DeterministicRandomParameters>());
  simulation = std::make_shared<Simulation>(outside, outside, described);
  simulation->Init(managers);
  EXPECT_EQ(outside.lastHash, "2132a474");
  EXPECT_EQ(
      outside.lastDescription,
      "Simulation.nextEntityId = 0\nSimulation.stepsPerSecond = 20\nDeterministicRandom.state = 31415\n");
}

TEST_F(SimulationTest, HashesEveryKindOfValue) {
  SimulationHashStream stream(outside, true);
  EXPECT_EQ(stream.GetHashFinalHex(), "00000000");
  // The checksum starts at zero, so zeros that come before anything else leave it as it is; the
  // description still lists them.
  stream.SetFieldValue("leading zeros", 0);
  EXPECT_EQ(stream.GetHashFinalHex(), "00000000");
  stream.PushObject("Ship");
  // A line bears just the name of the innermost open object: "Gun.loaded", not "Ship.Gun.loaded".
  // Outside any object it begins with a dot. Fixed-point values go in as raw units, so half is
  // 2048.
  stream.PushObject("Gun");
  stream.SetFieldValue("loaded", true);
  stream.SetFieldValue("heat", fint::half);
  stream.PopObject();
  stream.SetFieldValue("position", FVector2::right);
  stream.SetFieldValue("cell", IntVector2{3, -4});
  EXPECT_EQ(stream.GetHashFinalHex(), "023ed8d9");
  EXPECT_EQ(stream.GetObjectsDescription(),
            ".leading zeros = 0\nGun.loaded = True\nGun.heat = 2048\nShip.position.x = 4096\n"
            "Ship.position.y = 0\nShip.cell.x = 3\nShip.cell.y = -4\n");
  const std::string unbalanced =
      "error: SimulationHashStream() : Unbalanced calls to PushObject() / PopObject()";
  // Ship is still open, which makes the first error. Reset drops it all the same, or the PopObject
  // that follows would find it and make no second one.
  stream.Reset();
  EXPECT_EQ(journal.Count(unbalanced), 1);
  stream.PopObject();
  EXPECT_EQ(journal.Count(unbalanced), 2);

  CRC32 checksum;
  for (const char letter : {'a', 'b', 'c'}) checksum.HashByte(letter);
  EXPECT_EQ(checksum.HashFinalHex(), "ca6598d0");
}

}  // namespace
}  // namespace DeterministicSimulation

/*
 * Checks the engine side of the simulation: log calls end up in the engine log, engine vectors
 * turn into fixed-point numbers and back, and the benchmark reports only inside an editor.
 */
#include "foundation/simulation/FTestBenchmark.h"
#include "foundation/simulation/SimulationGantry.h"
#include "tests/foundation/FoundationTest.h"

using namespace DeterministicSimulation;
using namespace GantryEngine;

namespace {

class SimulationGantryTest : public FoundationTest {};

TEST_F(SimulationGantryTest, WritesToTheLogOfTheEngine) {
  SimulationLogGantry log;
  log.Info("a");
  static_cast<ISimulationLog&>(log).Warning("b");
  static_cast<ISimulationLog&>(log).Error("c");
  EXPECT_EQ(logged, (Lines{"Log: a", "Warning: b", "Error: c"}));
}

TEST_F(SimulationGantryTest, RoundsToTheNearestStep) {
  using namespace SimulationExtensions;
  EXPECT_EQ(FromVector3_Warning({0.5F, -1 / 8192.0F, 1000}), (FVector3{{2048}, {0}, {4'096'000}}));
  EXPECT_EQ(FromVector3_Warning({3 / 8192.0F, 0, 0}).x.raw, 2);
  EXPECT_EQ(ToVector2(FVector2{{1}, {0}}), (Vector2{0.00024414063F, 0}));
  EXPECT_EQ(ToVector3(IntVector3{1, -2, 3}), (Vector3{1, -2, 3}));
}

TEST_F(SimulationGantryTest, MeasuresOnlyInsideAnEditor) {
  // Makes a fresh runner for each call and reads its result after one frame. The first call must
  // log nothing, or the last check would find two lines.
  const auto start = [&] {
    const auto runner = SceneNode::Create("runner")->AddComponent<BenchmarkRunner>();
    host.RunFrame(0.01F);
    return runner->benchmarkResult;
  };
  EXPECT_EQ(start(), "");
  device.facts.insideEditor = true;
  const std::string report = start();
  EXPECT_EQ(std::ranges::count(report, '\n'), 3) << report;
  EXPECT_TRUE(report.starts_with("sqrt and plus - float: ")) << report;
  EXPECT_EQ(logged, Lines{"Log: " + report});
}

}  // namespace

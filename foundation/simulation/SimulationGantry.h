#pragma once

// Where the simulation meets the engine: its log, its profiler, and its vectors as those of the scene.

#include "engine/math/Vector.h"
#include "simulation/kernel/Interfaces.h"
#include "simulation/math/FVector3.h"
#include "simulation/math/IntVectors.h"

namespace DeterministicSimulation {

class SimulationLogGantry : public ISimulationLog {
public:
  void Warning(const std::string& message) override;
  void Error(const std::string& message) override;
  virtual void Info(const std::string& message);
};

/// A profiler that does nothing.
class SimulationProfilerGantry : public ISimulationProfiler {
public:
  void BeginSample(std::string_view /*id*/) override {}
  void EndSample(std::string_view /*id*/) override {}
};

/// Converts vectors component by component; World says how the battle's plane lies in the scene.
namespace SimulationExtensions {

inline GantryEngine::Vector3 ToVector3(IntVector3 obj) {
  return {static_cast<float>(obj.x), static_cast<float>(obj.y), static_cast<float>(obj.z)};
}
inline GantryEngine::Vector2 ToVector2(IntVector2 obj) {
  return {static_cast<float>(obj.x), static_cast<float>(obj.y)};
}
inline GantryEngine::Vector3 ToVector3(FVector3 obj) {
  return {obj.x.ToFloat(), obj.y.ToFloat(), obj.z.ToFloat()};
}
inline GantryEngine::Vector2 ToVector2(FVector2 obj) { return {obj.x.ToFloat(), obj.y.ToFloat()}; }
/// Not deterministic: only for values that one phone decides and sends to the other as fixed-point numbers.
inline FVector3 FromVector3_Warning(GantryEngine::Vector3 vector) {
  return {fint::CreateFromFloat_Warning(vector.x), fint::CreateFromFloat_Warning(vector.y),
          fint::CreateFromFloat_Warning(vector.z)};
}

}  // namespace SimulationExtensions

}  // namespace DeterministicSimulation

// Filling 5,000 records of a parsed catalog, without the parsing.
//
//   by hand                1.4 ms
//   through the registry   1.5 ms
//
// Writing and reading a map of 50,000 keys: 20 ms.

#include <benchmark/benchmark.h>
#include <nlohmann/json.hpp>

#include "engine/registry/Json.h"
#include "engine/registry/Registry.h"

using namespace GantryEngine;

namespace {

// Times two ways of filling the same Unit records from one shared Json document. ByHand looks up
// each key itself, while ThroughTheRegistry hands the whole array to ReadJson together with the
// type that the Describe functions lay out. The key names in Unit's Describe, in ByHand and in the
// generated text have to agree, or the two no longer do the same work. The map benchmark at the
// end stands apart and uses none of these records.
enum class UnitType { None = 0, Default = 1, Mothership = 2 };
constexpr auto EnumTable(UnitType) {
  return Solvane::EnumMembers<UnitType>(
      {{"None", UnitType::None}, {"Default", UnitType::Default}, {"Mothership", UnitType::Mothership}});
}

struct Fixed {
  std::int64_t raw = 0;
};
// Matches the nested form in the document, so that {"raw":2048} fills raw with 2048.
void Describe(Class<Fixed>& c) { c.Struct().Field<&Fixed::raw>("raw"); }

struct Unit {
  static void Describe(Class<Unit>& c) {
    c.JsonOptIn().Field<&Unit::id>("Id").JsonKey().Field<&Unit::unitType>("UnitType").JsonKey();
    c.Field<&Unit::targets>("AttackTargets").JsonKey().Field<&Unit::groupId>("GroupId").JsonKey();
    c.Field<&Unit::size>("Size").JsonKey().Field<&Unit::health>("Health").JsonKey();
    c.Field<&Unit::level>("Level").JsonKey().Field<&Unit::amount>("UnitsAmount").JsonKey();
    c.Field<&Unit::powerUpId>("SpawnPowerUpId").JsonKey().Field<&Unit::enabled>("Enabled").JsonKey();
  }
  std::string id, groupId, powerUpId;
  UnitType unitType = UnitType::None;
  std::vector<UnitType> targets;
  Fixed size, health;
  int level = 0, amount = 0;
  bool enabled = false;
};
using Units = std::vector<std::shared_ptr<Unit>>;

// Built on the first call and kept. Both benchmarks fetch it before their loops, so neither times
// the making of the text or its parsing.
const Json& Document() {
  static const Json document = [] {
    std::string text = "[";
    // The records differ only in their Id, from unit-0 to unit-4999.
    for (int i = 0; i < 5000; ++i)
      text +=
          (i == 0 ? "" : ",") + std::string(R"({"Id":"unit-)") + std::to_string(i) +
          R"(","UnitType":1,"AttackTargets":[1,2],"GroupId":"interceptors of the fleet","Size":{"raw":2048},)"
          R"("Health":{"raw":409600},"Level":3,"UnitsAmount":2,"SpawnPowerUpId":null,"Enabled":true})";
    return ParseJson(text + "]");
  }();
  return document;
}

// A missing key and a null both give an empty string. The null needs its own test because get
// would throw on it, and SpawnPowerUpId is null in every record.
std::string TextOr(const Json& record, const char* key) {
  const auto place = record.find(key);
  return place == record.end() || place->is_null() ? "" : place->get<std::string>();
}

void ByHand(benchmark::State& state) {
  const Json& document = Document();
  for (auto _ : state) {
    Units units;
    for (const Json& record : document) {
      auto unit = std::make_shared<Unit>();
      unit->id = TextOr(record, "Id");
      // The document holds the number, so 1 becomes Default; without the key it would be None.
      unit->unitType = static_cast<UnitType>(record.value("UnitType", 0));
      if (const auto targets = record.find("AttackTargets"); targets != record.end())
        for (const Json& target : *targets) unit->targets.push_back(static_cast<UnitType>(target.get<int>()));
      unit->groupId = TextOr(record, "GroupId");
      // Unlike value with its default, at throws if the key is missing.
      unit->size.raw = record.at("Size").at("raw").get<std::int64_t>();
      unit->health.raw = record.at("Health").at("raw").get<std::int64_t>();
      unit->level = record.value("Level", 0);
      unit->amount = record.value("UnitsAmount", 0);
      unit->powerUpId = TextOr(record, "SpawnPowerUpId");
      unit->enabled = record.value("Enabled", false);
      units.push_back(std::move(unit));
    }
    // The records are freed at the end of each pass, so their release is timed as well, here and
    // in ThroughTheRegistry.
    benchmark::DoNotOptimize(units.data());
  }
}
BENCHMARK(ByHand)->Unit(benchmark::kMicrosecond);

void ThroughTheRegistry(benchmark::State& state) {
  const Json& document = Document();
  for (auto _ : state) {
    Units units;
    ReadJson(document, TypeOf<Units>(), &units, JsonTarget::New);
    benchmark::DoNotOptimize(units.data());
  }
}
BENCHMARK(ThroughTheRegistry)->Unit(benchmark::kMicrosecond);

void ReadAndWriteALargeMap(benchmark::State& state) {
  OrderedMap<int> map;
  // Filled once, outside the timing.
  for (int i = 0; i < 50'000; ++i) map["key" + std::to_string(i)] = i;
  for (auto _ : state) benchmark::DoNotOptimize(FromJson<OrderedMap<int>>(ToJson(map)));
}
BENCHMARK(ReadAndWriteALargeMap)->Unit(benchmark::kMillisecond);

}  // namespace

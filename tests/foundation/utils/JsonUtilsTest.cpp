/*
 * Checks that JSON helpers give back an empty result and log an error where parsing or writing
 * fails, instead of throwing.
 */
#include "foundation/utils/JsonUtils.h"
#include "tests/foundation/HeadlessTest.h"

namespace Solvane {
namespace {

using DeterministicSimulation::FVector2;
using JsonUtilsTest = HeadlessTest;

TEST_F(JsonUtilsTest, ErrorsAreLoggedAndGiveNothing) {
  const std::string json = R"({"x":{"raw":6144},"y":{"raw":-1}})";
  EXPECT_EQ(JsonUtils::ToJson(*JsonUtils::ToObject<FVector2>(json)), Just(json));
  // Empty text and "null" count as no object, not as errors, so nothing is logged.
  EXPECT_EQ(JsonUtils::ToObject<FVector2>(""), nullptr);
  EXPECT_EQ(JsonUtils::ToObject<FVector2>("null"), nullptr);
  EXPECT_EQ(logged, Lines{});

  EXPECT_EQ(JsonUtils::ToObject<FVector2>(json + json), nullptr);
  EXPECT_FALSE(JsonUtils::ToJson(std::nan("")).IsPresent());
  FVector2 target;
  EXPECT_FALSE(JsonUtils::FillObject(R"({"x": {"raw": 5}, "y": "no"})", target));
  // Filling is not undone on failure: x was already set when y turned out to be wrong.
  EXPECT_EQ(target.x.raw, 5);
  EXPECT_EQ(logged.size(), 3U);
}

}  // namespace
}  // namespace Solvane

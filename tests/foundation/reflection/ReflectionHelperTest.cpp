/*
 * Reads and writes members of sample records by name, along dotted paths, and looks up methods
 * that take no arguments. Reading a path that leads nowhere gives an empty value and writing to it
 * does nothing, while a value that cannot be converted throws on writing.
 */
#include <algorithm>

#include "foundation/reflection/ReflectionHelper.h"
#include "tests/engine/registry/Records.h"
#include "tests/foundation/FoundationTest.h"

using namespace Solvane;
using namespace Sample;

namespace {

class ReflectionHelperTest : public FoundationTest {};

TEST_F(ReflectionHelperTest, WalksMemberPaths) {
  const auto player = std::make_shared<Player>(WithToken("secret"));
  const auto get = [&](const char* path) { return ReflectionHelper::GetProperty(player, path); };
  EXPECT_EQ(get("best.slot").Get<int>(), 3);
  EXPECT_EQ(get("Best.kind").ToString(), "wood");
  EXPECT_EQ(ReflectionUtils::GetProperty<int>(player, "best.nothing"), 0);
  // Empty steps, unknown names and steps beyond a plain value all end the walk without a value.
  // The token is missing too because a plain read does not see non-public members.
  for (const char* none : {"", "nothing", "best.", ".best", "title.x", "token", "best.slot.x"})
    EXPECT_FALSE(get(none).HasValue()) << none;

  // The text is converted to the member's type, so slot becomes the number 12.
  ReflectionHelper::SetProperty(player, "best.slot", "12");
  // Writing does reach the non-public member; the lookup with NonPublic below finds 5.
  ReflectionHelper::SetProperty(player, "token", 5);
  ReflectionHelper::SetProperty(player, "best.nothing", 5);
  EXPECT_EQ(player->best.slot, 12);
  const auto token = ReflectionHelper::GetObjectMemberInfo(
      player, "token", ReflectionHelper::Instance | ReflectionHelper::NonPublic);
  EXPECT_EQ(token.Map([](const auto& found) { return found.memberInfo->Get(found.obj).ToString(); }),
            Just<std::string>("5"));
  EXPECT_THROW(ReflectionHelper::SetProperty(player, "best.slot", "x"), FormatException);

  const auto names = ReflectionHelper::GetPropertiesNames(player);
  EXPECT_EQ(names[0], "Best");
  EXPECT_EQ(names[1], "name");
  EXPECT_EQ(std::ranges::count(names, "token"), 0);
}

TEST_F(ReflectionHelperTest, ConvertsWithoutThrowingForScripts) {
  EXPECT_EQ(ReflectionHelper::ConvertTo<float>("2.5"), 2.5F);
  // Unlike SetProperty, a failed conversion here logs an error and returns zero.
  EXPECT_EQ(ReflectionHelper::ConvertTo<float>("x"), 0);
  EXPECT_EQ(logged, Lines{"Error: Error converting value x to float. 'x' can't be read as float"});
}

TEST_F(ReflectionHelperTest, FindsMethodsWithoutArguments) {
  Ship ship;
  ASSERT_NE(ReflectionHelper::FindEmptyMethod(&ship, "Fire"), nullptr);
  ReflectionHelper::FindEmptyMethod(&ship, "Fire")->Call(&ship);
  EXPECT_EQ(ship.heard, "!");
  // Say exists but takes an argument, and Fire is public, so the private search misses it.
  EXPECT_EQ(ReflectionHelper::FindEmptyMethod(&ship, "Say"), nullptr);
  EXPECT_EQ(ReflectionHelper::FindPrivateEmptyMethod(&ship, "Fire"), nullptr);
}

}  // namespace

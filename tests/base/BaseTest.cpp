/*
 * Pins down the edge cases of four small helpers: optional values, a state machine, numbers as
 * text and the names of enumerations. The tests share nothing but the small enumeration below, and
 * each builds the objects it needs.
 */
#include <limits>
#include <memory>

#include "base/Enumeration.h"
#include "base/FiniteStateMachine.h"
#include "base/NumberText.h"
#include "base/Optional.h"

using namespace Solvane;

namespace {

// The gap between 1 and 4 leaves 3 as a value without a name for the last test.
enum class Colour { Red = 1, Blue = 4 };
// The unnamed parameter only selects this table by the type of the enumeration.
constexpr auto EnumTable(Colour) {
  return EnumMembers<Colour>({{"Red", Colour::Red}, {"Blue", Colour::Blue}});
}

TEST(Optional, TellsAMissingReferenceFromAMissingValue) {
  const std::shared_ptr<int> none;
  // Three ways to treat a null pointer: FromNullable makes it an absence, Just keeps it as a
  // present value, and FromValue refuses it with an exception.
  EXPECT_FALSE(FromNullable(none).IsPresent());
  EXPECT_TRUE(Just(none).IsPresent());
  EXPECT_EQ(Just(none).ValueOrDefault(), nullptr);
  EXPECT_TRUE(FromValue(0).IsPresent());
  EXPECT_TRUE(FromValue(std::string_view("text")).IsPresent());
  try {
    FromValue(none);
    FAIL();
  } catch (const ArgumentException& error) {
    EXPECT_STREQ(error.what(), "FromValue() requires non-null values");
  }
}

TEST(Optional, CallsFunctionsOnlyWhenNeeded) {
  int calls = 0;
  const auto count = [&] { return ++calls; };
  const auto twice = [&](int x) { return ++calls, x * 2.5; };
  EXPECT_EQ(Just(3).ValueOr(count), 3);
  EXPECT_FALSE(Nothing<int>().Map(twice).IsPresent());
  Nothing<int>().IfPresent([&](int) { ++calls; });
  EXPECT_EQ(calls, 0);
  EXPECT_EQ(Just(3).Map(twice).ValueOrDefault(), 7.5);
  // Map has raised the count to 1 on the line before, so this first call of the function returns
  // 2.
  EXPECT_EQ(Nothing<int>().ValueOr(count), 2);
  EXPECT_EQ(Nothing<int>().ValueOr(9), 9);
  EXPECT_FALSE(Nothing<bool>().ValueOr([] { return false; }));  // the function itself would read as true
}

TEST(FiniteStateMachine, ChangesAtTheStartOfTheNextUpdate) {
  FiniteStateMachine machine;
  std::string seen;
  // Writes a capital in the first update of a state and a small letter later; 32 is the distance
  // between the two in ASCII.
  const auto note = [&](char state) { seen += machine.FirstTimeInState() ? char(state - 32) : state; };
  machine.AddState(0, "a").SetInStateMethod([&] {
    note('a');
    if (seen.size() == 2) machine.ChangeToState(1);
    note('a');
  });
  machine.AddState(1, "b").SetInStateMethod([&] { note('b'); });
  machine.Update();
  EXPECT_EQ(seen, "");
  EXPECT_TRUE(machine.SetInitialState(0));
  EXPECT_TRUE(machine.SetTrigger("mine"));
  machine.Update();
  machine.Update();
  // A trigger can be set once in a state. It is refused the second time and accepted again at the
  // end, after the change of state.
  EXPECT_FALSE(machine.SetTrigger("mine"));
  machine.ChangeToState(1);
  EXPECT_FALSE(machine.ChangeToState(7));
  machine.Update();
  machine.ChangeToState(1);
  machine.Update();
  machine.Update();
  // The five updates with a state write AA, aa, aa, B and b. The third is still in state 0,
  // although 1 was asked for, because the refused change to 7 came after it; so 1 is asked for
  // again.
  EXPECT_EQ(seen, "AAaaaaBb");
  EXPECT_TRUE(machine.SetTrigger("mine"));
  EXPECT_THROW(machine.AddState(0, "again"), ArgumentException);
}

TEST(NumberText, ReadsAndWritesWithoutLocale) {
  EXPECT_EQ(FloatText(0.1F), "0.1");
  EXPECT_EQ(FloatText(-0.0F), "0");
  // Three decimals at most, rounded, and none that are not needed: 12 stays "12".
  EXPECT_EQ(FloatText(1234.5678F), "1234.568");
  EXPECT_EQ(FloatText(12), "12");
  EXPECT_EQ(FloatText(std::numeric_limits<float>::infinity()), "Infinity");
  EXPECT_EQ(ReadNumber(" -2.5 ").ValueOrDefault(), -2.5);
  EXPECT_EQ(ReadInteger("+12").ValueOrDefault(), 12);
  // Refused are an empty text, a comma, a trailing letter, two signs and a number too large for 64
  // bits.
  for (const char* wrong : {"", "1,5", "2x", "+-3", "99999999999999999999"})
    EXPECT_FALSE(ReadInteger(wrong).IsPresent()) << wrong;
}

TEST(Enumeration, HasNamesBothWays) {
  EXPECT_EQ(EnumText(Colour::Blue), "Blue");
  // A value without a name is written as its number, and names are matched with their case.
  EXPECT_EQ(EnumText(Colour(3)), "3");
  EXPECT_EQ(EnumFromText<Colour>("Red").ValueOrDefault(), Colour::Red);
  EXPECT_FALSE(EnumFromText<Colour>("red").IsPresent());
}

}  // namespace

/*
 * Checks the container and text helpers one group at a time, with small literal data whose
 * expected results can be worked out by hand. The tests share no state, so they can run in any
 * order. The range set is the exception in method: it is compared after each of 2000 random
 * changes with a plain array of flags, then pushed to the limits of int. The reward type exists to
 * make the order of merging visible.
 */
#include <gtest/gtest.h>

#include "foundation/collections/ArrayUtils.h"
#include "foundation/collections/CollectionsExtension.h"
#include "foundation/collections/CsvHelper.h"
#include "foundation/collections/MultiDictionary.h"
#include "tests/engine/registry/Records.h"

using namespace Solvane;
using namespace GantryEngine;

namespace {

using Ints = std::vector<int>;

TEST(MultiDictionary, KeepsOrderAndDropsWhatIsEmpty) {
  MultiDictionary<std::string, int> tasks;
  tasks.Add("b", 1);
  tasks.AddRange("a", {2, 3, 4, 3});
  tasks.Add("b", 5);
  EXPECT_EQ(tasks.GetValues(), (Ints{1, 5, 2, 3, 4, 3}));
  EXPECT_TRUE(tasks.Remove("a", 3));
  // The calls ask for a missing value, a missing key, an index one past the end (three values are
  // left in a) and a negative index. Each must return false for the next to run, because || stops
  // at the first true.
  EXPECT_FALSE(tasks.Remove("a", 9) || tasks.Remove("c", 9) || tasks.RemoveAt("a", 3) ||
               tasks.RemoveAt("a", -1));
  EXPECT_EQ(tasks["a"], (Ints{2, 4, 3}));
  // Pop takes from the end and Shift from the front, so 2, 4, 3 gives 3, 2, 4. A further Shift
  // finds nothing and returns 0, and the key has gone together with its last value.
  EXPECT_EQ(tasks.Pop("a"), 3);
  EXPECT_EQ(tasks.Shift("a"), 2);
  EXPECT_EQ(tasks.Shift("a"), 4);
  EXPECT_EQ(tasks.Shift("a"), 0);
  EXPECT_FALSE(tasks.ContainsKey("a"));

  tasks.AddRange("c", {6, 7});
  // The moved values go behind those already there, 6, 7 and then 1, 5. The second move returns
  // false because b no longer exists.
  EXPECT_TRUE(tasks.Move("b", "c"));
  EXPECT_FALSE(tasks.Move("b", "c"));
  EXPECT_EQ(tasks.Get("c"), (Ints{6, 7, 1, 5}));
  tasks.RemoveRange("c", 1, 2);
  EXPECT_EQ(tasks.Get("c"), (Ints{6, 5}));
  EXPECT_EQ(tasks.GetTotalCount(), 2);
  // A range reaching past the end is cut to what is there, and a key left without values is
  // dropped.
  tasks.RemoveRange("c", 0, 9);
  EXPECT_EQ(tasks.GetCount(), 0);
}

TEST(RangeDictionary, FindsTheNearestKey) {
  // The flag picks the neighbour used for a key that is absent: the next lower one when true, the
  // next higher one when false. So 15 finds 10 or 20, while 9 has nothing below it and 21 nothing
  // above, which gives an empty text.
  for (const bool lower : {true, false}) {
    RangeDictionary<int, std::string> names(lower);
    names.Add(20, "twenty");
    names.Add(10, "ten");
    EXPECT_THROW(names.Add(10, "again"), DuplicateKeyException);
    EXPECT_EQ(names.Get(10), "ten");
    EXPECT_EQ(names.Get(15), lower ? "ten" : "twenty");
    EXPECT_EQ(names.Get(lower ? 9 : 21), "");
    // With no neighbour on the wanted side the index lies just outside the keys: -1 below the
    // first, or 2, the number of keys, above the last.
    EXPECT_EQ(names.GetIndex(5), lower ? -1 : 0);
    EXPECT_EQ(names.GetIndex(25), lower ? 1 : 2);
  }
}

/// Random changes beside a plain list of truths, and the largest numbers.
TEST(RangeSet, HoldsWhatWasPutIn) {
  // A fixed seed repeats the same changes on each run with the same library, so a failure can be
  // reproduced.
  std::srand(1);
  RangeSet set;
  std::vector<char> truth(40);
  for (int step = 0; step < 2000; ++step) {
    // Ranges cover one to six numbers and are cut at 39, the last index of the list of truths.
    const int low = std::rand() % 40, high = std::min(39, low + std::rand() % 6);
    const bool add = std::rand() % 2 == 0;
    add ? set.AddRange(low, high) : set.RemoveRange(low, high);
    // The set's ranges include their upper end but std::fill stops before its end, hence the + 1.
    std::fill(truth.begin() + low, truth.begin() + high + 1, add);
    Ints expected, values;
    for (int i = 0; i < 40; ++i)
      if (truth[static_cast<std::size_t>(i)] != 0) expected.push_back(i);
    for (const int value : set.GetValues()) values.push_back(value);
    ASSERT_EQ(values, expected);
    ASSERT_EQ(set.GetCount(), std::ssize(expected));
    ASSERT_EQ(set.Contains(low), add);
    if (!expected.empty()) {
      // The index counts single numbers in rising order, not ranges, so the last index must give
      // the largest number held.
      ASSERT_EQ(set[std::ssize(expected) - 1], expected.back());
    }
  }
  constexpr int smallest = std::numeric_limits<int>::min(), largest = std::numeric_limits<int>::max();
  set.AddRange(smallest, largest);
  // All values of a 32 bit int make 4294967296 numbers, which no int can hold, so the count has to
  // be 64 bits wide.
  EXPECT_EQ(set.GetCount(), std::int64_t{1} << 32);
  // At the largest int, computing the number after the end of a range would overflow; removing it
  // exercises that edge.
  EXPECT_TRUE(set.Remove(largest));
  EXPECT_FALSE(set.Remove(largest));
  EXPECT_EQ(set[0], smallest);
  EXPECT_THROW(set.AddRange(2, 1), ArgumentException);
  EXPECT_THROW(set[set.GetCount()], IndexOutOfRangeException);
}

// Merging is deliberately not symmetrical: amount * 10 + other makes 31 of 1 and 3, but 13 the
// other way round, so the result tells which reward was the receiver. A new object is returned and
// both inputs keep their amounts.
struct Reward : IConsolidable<Reward> {
  Reward(std::string name, int number) : kind(std::move(name)), amount(number) {}
  std::string GetConsolidationKey() const override { return kind; }
  std::shared_ptr<Reward> Consolidate(const std::shared_ptr<Reward>& other) override {
    return std::make_shared<Reward>(kind, amount * 10 + other->amount);
  }
  std::string kind;
  int amount;
};

TEST(CollectionsExtension, WritesMergesAndPicks) {
  using namespace CollectionsExtension;
  const std::map<std::string, int> one{{"a", 1}, {"b", 2}};
  EXPECT_EQ(ToString(one), "{a=1, b=2}");
  EXPECT_EQ(ToString(one, "; "), "a=1; b=2");
  // An empty value at the start leaves neither text nor separator, while one in the middle leaves
  // its gap between two separators.
  EXPECT_EQ(ToString(std::vector<Value>{{}, "x", {}, 2}), "[x, , 2]");
  // On a shared key the right-hand map wins, so b becomes 3.
  EXPECT_EQ(ToString(MergeLeft(one, std::map<std::string, int>{{"b", 3}, {"c", 4}})), "{a=1, b=3, c=4}");
  // The pairs keep the order in which they were given, unlike those of a std::map.
  EXPECT_EQ(ToString(ToDictionary<int>({{"b", 1}, {"a", 2}})), "{b=1, a=2}");
  EXPECT_EQ(GetValueOrDefault(one, std::string("b"), 7), 2);
  EXPECT_EQ(GetValueOrDefault(one, std::string("c"), [] { return 7; }), 7);
  // A single element makes the random pick predictable.
  EXPECT_EQ(RandomElement(Ints{5}), 5);
  EXPECT_EQ(RandomElementOrDefault(Ints{}), 0);
  EXPECT_THROW(RandomElement(Ints{}), IndexOutOfRangeException);

  const auto make = [](const char* kind, int amount) { return std::make_shared<Reward>(kind, amount); };
  std::string merged;
  // Null entries are skipped, and each kind keeps the place of its first appearance, so gold comes
  // before gem although its second part arrives last.
  for (const auto& reward : Consolidate<Reward>({make("gold", 1), nullptr, make("gem", 2), make("gold", 3)}))
    merged += reward->kind + std::to_string(reward->amount) + " ";
  EXPECT_EQ(merged, "gold31 gem2 ");
}

TEST(ArrayUtils, ComparesAndJoins) {
  EXPECT_TRUE(ArrayUtils::Equals(Ints{1, 2}, Ints{1, 2}));
  EXPECT_FALSE(ArrayUtils::Equals(Ints{1, 2}, Ints{1}));
  // The comparer receives the left element first: 3 is 1 + 2 and 4 is 2 + 2. Swapped arguments
  // would fail.
  EXPECT_TRUE(ArrayUtils::Equals(Ints{1, 2}, Ints{3, 4}, [](int a, int b) { return b == a + 2; }));
  EXPECT_EQ(ArrayUtils::Join(std::vector<std::shared_ptr<Sample::Chest>>{nullptr, nullptr}, "-"),
            "null-null");
  EXPECT_EQ(ArrayUtils::Join(Ints{1, 2, 3}, ", "), "1, 2, 3");
}

TEST(CsvHelper, ReadsCommaLists) {
  using namespace CsvHelper;
  // Entries are trimmed and an empty one between commas is kept, but a text of nothing but white
  // space gives an empty list rather than a list with one empty entry.
  EXPECT_EQ(GetStrings("a,, b "), (std::vector<std::string>{"a", "", "b"}));
  EXPECT_EQ(GetStrings(" \n"), std::vector<std::string>());
  // Lower case reaches beyond ASCII, and the two spellings of foo fall together in the set.
  EXPECT_EQ(GetLowerStringsSet("Foo, \u00c9T\u00c9,foo"), (std::set<std::string>{"foo", "\u00e9t\u00e9"}));
  EXPECT_EQ(GetIntegers("1, -2 ,+3"), (Ints{1, -2, 3}));
  // Numbers after the third are ignored, while fewer than three throw, as checked below.
  EXPECT_EQ(GetVector3("1, 2.5, 3, 4"), (Vector3{1, 2.5F, 3}));
  // An unknown name yields a null entry instead of being left out, so the results stay in step
  // with the names.
  EXPECT_EQ(GetTypes("int,Nobody"), (std::vector<const Type*>{&TypeOf<int>(), nullptr}));
  // Both ends of a range count: 3, 4, 5 and 9 make four numbers.
  EXPECT_EQ(GetRangeSet("3-5, 9").GetCount(), 4);
  EXPECT_THROW(GetVector3("1,2"), IndexOutOfRangeException);
  // An empty entry is an error for numbers, although the list of strings accepts it.
  for (const char* wrong : {"1,,2", "x", "1.5"}) EXPECT_THROW(GetIntegers(wrong), FormatException) << wrong;
  // The dash separates the two ends of a range, so a leading one is not read as a minus sign.
  for (const char* wrong : {"3-5-7", "-1", "1-"}) EXPECT_THROW(GetRangeSet(wrong), FormatException) << wrong;
}

}  // namespace

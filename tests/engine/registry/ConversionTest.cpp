#include <gtest/gtest.h>

#include "engine/scene/Log.h"
#include "tests/engine/registry/Records.h"

using namespace GantryEngine;
using namespace Sample;

namespace {

class ConversionTest : public testing::Test {
protected:
  ConversionTest() { currentService<Log> = &log; }
  ~ConversionTest() override { currentService<Log> = nullptr; }

  Log log;
  std::string logged;
  Subscription listener =
      log.onMessage.Subscribe([this](LogLevel, const std::string& text) { logged = text; });
};

TEST_F(ConversionTest, MakesLooseValuesFit) {
  const auto card = std::make_shared<Card>();
  struct Case {
    Value value;
    const Type* type;
    const char* text;
  };
  const Case cases[] = {
      {" 12 ", &TypeOf<int>(), "12"},
      {"18446744073709551615", &TypeOf<std::uint64_t>(), "18446744073709551615"},
      {"2.5", &TypeOf<float>(), "2.5"},
      {3, &TypeOf<float>(), "3"},
      {2.5F, &TypeOf<int>(), "2"},
      {3.5F, &TypeOf<int>(), "4"},
      {true, &TypeOf<int>(), "1"},
      {"TRUE", &TypeOf<bool>(), "True"},
      {0.0F, &TypeOf<bool>(), "False"},
      {5, &TypeOf<std::string>(), "5"},
      {Rarity::Rare, &TypeOf<std::string>(), "Rare"},
      {Rarity::Rare, &TypeOf<int>(), "1"},
      {"Rare", &TypeOf<Rarity>(), "Common"},
      {{}, &TypeOf<int>(), "0"},
      {{}, &TypeOf<Quaternion>(), "GantryEngine.Quaternion"},
      {{}, &TypeOf<std::string>(), ""},
      {"7", &TypeOf<Solvane::Optional<int>>(), "7"},
      {{}, &TypeOf<Solvane::Optional<int>>(), ""},
      {" 1, 2.5 ,3,4", &TypeOf<Vector3>(), "(1, 2.5, 3)"},
      {"int", &TypeOf<const Type*>(), "int"},
      {std::vector<Value>{"1", 2}, &TypeOf<std::vector<int>>(), "[1, 2]"},
      {NamedValues{{"b", "1"}, {"a", 2}}, &TypeOf<std::map<std::string, int>>(), "[a: 2, b: 1]"},
      {card, &TypeOf<Chest>(), ""},
      {card, &TypeOf<Value>(), "Sample.Card"},
  };
  for (const Case& c : cases)
    EXPECT_EQ(Convert(c.value, *c.type).ToString(), c.text)
        << c.value.ToString() << " to " << c.type->GetText();
  EXPECT_EQ(logged, "");
  EXPECT_TRUE(Convert(card, TypeOf<ICard>()).SameObject(card));
  EXPECT_EQ(Convert<Quaternion>({}).w, 0);
}

TEST_F(ConversionTest, RaisesWhatIsNoNumber) {
  EXPECT_THROW(Convert<int>("x"), Solvane::FormatException);
  EXPECT_THROW(Convert<int>("2.5"), Solvane::FormatException);
  EXPECT_THROW(Convert<bool>("yes"), Solvane::FormatException);
  EXPECT_THROW(Convert<int>(std::make_shared<Card>()), Solvane::FormatException);
  EXPECT_THROW(Convert<int>("3000000000"), Solvane::OverflowException);
  EXPECT_THROW(Convert<std::uint8_t>(-1), Solvane::OverflowException);
  EXPECT_THROW(Convert<int>(std::numeric_limits<float>::quiet_NaN()), Solvane::OverflowException);
}

TEST_F(ConversionTest, LogsWhatFailsInsideAndGoesOn) {
  EXPECT_EQ(Convert<Vector3>("1,2"), Vector3::zero);
  EXPECT_EQ(logged, "Error converting value 1,2 to GantryEngine.Vector3. Index 2 is outside a list of 2");
  EXPECT_FALSE(Convert(std::vector<Value>{1, "x"}, TypeOf<std::vector<int>>()).HasValue());
  EXPECT_EQ(logged, "Error converting value [1, x] to int[]. 'x' can't be read as int");
}

}  // namespace

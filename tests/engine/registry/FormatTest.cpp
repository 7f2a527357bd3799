#include "engine/registry/Format.h"

using namespace GantryEngine;

namespace {

TEST(Format, PutsValuesIntoTexts) {
  const std::vector<Value> values = {7, 2.5F, "Ann", Value(), -1234567, 0.0F, 9007199254740993};
  const std::pair<const char*, const char*> cases[] = {
      {"", ""},
      {"{2} has {0}", "Ann has 7"},
      {"{{0}} {3}.", "{0} ."},
      {"[{2,5}|{2,-5}|{2,2}]", "[  Ann|Ann  |Ann]"},
      {"{0:D2} {0:00} {0:F1} {0:N0} {0}", "07 07 7.0 7 7"},
      {"{1:0.#} {0:0.#} {1:0.00s} {1:#.#} {5:0.#}", "2.5 7 2.50s 2.5 0"},
      {"{4:N0} {4:N1} {4:D9}", "-1,234,567 -1,234,567.0 -001234567"},
      {"{6:D2} {6:F1}", "9007199254740993 9007199254740993.0"},
      {"{2:D2}", "Ann"},
  };
  for (const auto& [text, expected] : cases) EXPECT_EQ(Format(text, values), expected) << text;
  const std::vector<Value> ties = {0.25F, 0.35F, -2.5, 99.95F, 0.04F};
  EXPECT_EQ(Format("{0:0.#} {1:0.#} {2:0} {3:F1} {4:0.#}", ties), "0.3 0.4 -3 100.0 0");
  for (const char* text : {"{", "}", "{0", "{7}", "{-1}", "{}", "{a}", "{0,b}", "{0,99999999}", "0}"})
    EXPECT_THROW(Format(text, values), Solvane::FormatException) << text;
}

}  // namespace

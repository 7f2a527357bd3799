/*
 * Checks the helpers that turn seconds, colours and comma-separated lists into text and back. The
 * time cases sit in tables, so a new case is one more row.
 */
#include <gtest/gtest.h>

#include "foundation/utils/ColorUtils.h"
#include "foundation/utils/DateTimeHelper.h"
#include "foundation/utils/StringUtils.h"

using namespace Solvane;
using namespace Game;

namespace {

TEST(DateTimeHelper, WritesDurations) {
  struct Clock {
    float seconds;
    bool minutes, hours;
    const char* text;
  };
  // The flags force fields that a short time would lack. A part of a second counts as a whole one,
  // so 4.2 gives 5, and hours start again after a day, so 90000 seconds, which are 25 hours, give
  // 1:00:00.
  const Clock clocks[] = {
      {65, false, false, "1:05"},       {5, false, false, "5"},          {5, true, false, "0:05"},
      {5, false, true, "0:00:05"},      {3725, false, false, "1:02:05"}, {3620, false, false, "1:00:20"},
      {90000, false, false, "1:00:00"}, {4.2F, false, false, "5"},       {-1, true, false, "0:00"}};
  for (const Clock& c : clocks) EXPECT_EQ(DateTimeHelper::FormatClock(c.seconds, c.minutes, c.hours), c.text);

  struct Duration {
    float seconds;
    const char *text, *rounded;
  };
  // Format drops whole days: 93784 seconds are 1 day, 2h, 3m and 4s, yet its text starts at 2h.
  const Duration durations[] = {{0, "0s", "0s "},        {65, "1m 05s", "1m "},
                                {3605, "1h 05s", "1h "}, {93784, "2h 03m 04s", "1days 2h "},
                                {86400, "", "1days "},   {59.5F, "1m", "1m "}};
  for (const Duration& d : durations) {
    EXPECT_EQ(DateTimeHelper::Format(d.seconds), d.text);
    EXPECT_EQ(DateTimeHelper::RoundFloorFormat(d.seconds), d.rounded);
  }
}

TEST(ColorUtils, ReadsAndWritesHex) {
  EXPECT_EQ(ColorUtils::HexToColor("ff0000"), ColorUtils::HexToColor("#FF0000"));
  EXPECT_EQ(ColorUtils::HexToColor("f00"), ColorUtils::Create(255, 0, 0));
  EXPECT_EQ(ColorUtils::Create(0.5F, 0.0F, 1.0F), (GantryEngine::Color{0.5F, 0, 1, 1}));
  EXPECT_EQ(ColorUtils::ColorToHex({255, 160, 9, 3}), "FFA009");
  try {
    ColorUtils::HexToColor("");
    FAIL();
  } catch (const FormatException& error) {
    EXPECT_STREQ(error.what(), "ColorUtils Error. Can't parse Hex color: . String malformed.");
  }
}

TEST(StringUtils, SplitsAndJoins) {
  // The blank between two commas survives as an empty string, while the empty fields at the end
  // vanish.
  EXPECT_EQ(StringUtils::SplitCSV("a, ,b,,"), (std::vector<std::string>{"a", "", "b"}));
  EXPECT_EQ(StringUtils::JoinCSV({"a", "b"}), "a,b");
}

}  // namespace

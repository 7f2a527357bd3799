/*
 * Loads key and value lines with awkward quotes and comments, saves them again in key order, and
 * compares maps regardless of order.
 */
#include <gtest/gtest.h>
#include <sstream>

#include "foundation/collections/CollectionUtils.h"
#include "foundation/collections/Properties.h"

namespace Game {
namespace {

TEST(PropertiesTest, LoadsAndSavesLines) {
  // The later a wins and splits at its first equals sign. A # before the equals sign leaves no
  // property, so e vanishes; one right after it leaves f empty. A lone quote stays.
  std::istringstream text("a = 0\nb='two words'\r\nc=\"x\" # note\n# d=4\ne#=5\nf=#6\ng\n\nh='\nz=9\na=1=2");
  Properties properties;
  properties.Load(text);
  // Setting null removes the property.
  properties.SetProperty("z", nullptr);
  properties.SetProperty("n", 7);
  std::ostringstream saved;
  properties.Save(saved, "one\ntwo");
  EXPECT_EQ(saved.str(), "# one\n# two\na=1=2\nb=two words\nc=x\nf=\nh='\nn=7\n");
  EXPECT_FALSE(properties.GetProperty("g").IsPresent());
}

TEST(CollectionUtilsTest, MapsAreEqualInAnyOrder) {
  using Map = GantryEngine::OrderedMap<int>;
  EXPECT_TRUE(CollectionUtils::DictionariesEqual(Map{{"x", 1}, {"y", 2}}, Map{{"y", 2}, {"x", 1}}));
  EXPECT_FALSE(CollectionUtils::DictionariesEqual(Map{{"x", 1}}, Map{{"x", 2}}));
  EXPECT_FALSE(CollectionUtils::DictionariesEqual(Map{{"x", 1}}, Map{{"x", 1}, {"y", 2}}));
}

}  // namespace
}  // namespace Game

#include "foundation/collections/CsvHelper.h"

#include "foundation/reflection/ReflectionHelper.h"
#include "foundation/utils/LetterCase.h"

namespace Solvane::CsvHelper {

namespace {

template <class T>
T Number(std::string_view item) {
  return Convert<T>(std::string(item));
}

template <class T>
std::set<T> Set(const std::vector<T>& items) {
  return {items.begin(), items.end()};
}

}  // namespace

std::vector<std::string> GetStrings(std::string_view csv) {
  return Split(csv, [](std::string_view item) { return std::string(item); });
}
std::vector<std::string> GetLowerStrings(std::string_view csv) { return Split(csv, ToLower); }
std::set<std::string> GetStringsSet(std::string_view csv) { return Set(GetStrings(csv)); }
std::set<std::string> GetLowerStringsSet(std::string_view csv) { return Set(GetLowerStrings(csv)); }
std::vector<int> GetIntegers(std::string_view csv) { return Split(csv, Number<int>); }
std::set<int> GetIntegersSet(std::string_view csv) { return Set(GetIntegers(csv)); }
std::vector<float> GetFloats(std::string_view csv) { return Split(csv, Number<float>); }
std::vector<double> GetDoubles(std::string_view csv) { return Split(csv, Number<double>); }
std::vector<const Type*> GetTypes(std::string_view csv) {
  return Split(csv, ReflectionHelper::GetCustomType);
}

Vector3 GetVector3(std::string_view csv) {
  const std::vector<float> floats = GetFloats(csv);
  if (floats.size() < 3) throw IndexOutOfRangeException(std::ssize(floats), floats.size());
  return {floats[0], floats[1], floats[2]};
}

RangeSet GetRangeSet(std::string_view csv) {
  RangeSet set;
  for (const std::string& item : GetStrings(csv)) {
    const std::vector<int> ends = Split(item, '-', Number<int>);
    if (ends.empty() || ends.size() > 2) throw FormatException("Invalid range format: " + std::string(csv));
    set.AddRange(ends.front(), ends.back());
  }
  return set;
}

}  // namespace Solvane::CsvHelper

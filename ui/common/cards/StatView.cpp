/*
 * Turns a stat's value into the text players read and into a number that can be compared. Numbers
 * pass through the definition's format and the digit grouping, while texts and lists are taken as
 * they are. If the definition names a replace text, the result goes into that localized text last,
 * as its parameter.
 */
#include "ui/common/cards/StatView.h"

#include "base/NumberText.h"
#include "engine/registry/Format.h"
#include "foundation/localization/GameLocalizationManager.h"
#include "foundation/localization/LocalizationUtils.h"

namespace Game {

namespace {

std::string FormatStatNumber(const GameCatalog::StatViewDefinition& definition, const Value& number) {
  return LocalizationUtils::LocalizeDigitGroups(Format(definition.GetFormat(), {&number, 1}));
}

}  // namespace

std::string StatValue::GetFormatted(const GameCatalog::StatViewDefinition& definition) const {
  std::string text = stringVal;
  // A value fills either the text or the list, so this appends to an empty text: "a" and "b" with
  // the separator "/" give "a/b".
  for (std::size_t i = 0; i < stringArrayVal.size(); ++i)
    text += (i == 0 ? "" : definition.GetSeparator()) + stringArrayVal[i];
  if (valueType == StatValueType::Int) text = FormatStatNumber(definition, intVal);
  if (valueType == StatValueType::Float || valueType == StatValueType::Fint)
    text = FormatStatNumber(definition, GetFloatValue());
  if (definition.GetReplace().empty()) return text;
  return GameLocalizationManager::Instance()->GetText(definition.GetReplace(), {text});
}

float StatValue::GetFloatValue() const {
  switch (valueType) {
    case StatValueType::String: return float(ReadNumber(stringVal).ValueOrDefault());
    case StatValueType::Int: return float(intVal);
    case StatValueType::Fint: return fintVal.ToFloat();
    default: return floatVal;
  }
}

float StatValue::GetDifferenceTo(const StatValue& other) const {
  if (valueType != other.valueType) return 0;
  // Subtracting in fixed point first keeps the rounding of two separate float conversions out of
  // the gain.
  if (valueType == StatValueType::Fint) return (other.fintVal - fintVal).ToFloat();
  // "10" against "12" gives 2, but "10" against a word gives 0 instead of a false loss of 10.
  if (valueType == StatValueType::String &&
      !(ReadNumber(stringVal).IsPresent() && ReadNumber(other.stringVal).IsPresent()))
    return 0;
  return other.GetFloatValue() - GetFloatValue();
}

std::string StatView::GetFormattedBonus() const {
  // The gain is a float even where the stat's value is an int, so the format must suit both.
  return bonus == 0 ? "" : FormatStatNumber(*definition, bonus);
}

}  // namespace Game

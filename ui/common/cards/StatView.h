#pragma once

#include <memory>
#include <string>
#include <vector>

#include "model/views/StatViewDefinition.h"
#include "ui/common/Namespaces.h"

namespace Game {

enum class StatValueType { String, StringArray, Int, Float, Fint };

/// The value of a stat: a text, a list of texts or a number. The fields of the other types are empty or zero.
class StatValue {
public:
  using fint = DeterministicSimulation::fint;

  explicit StatValue(std::string value) : valueType(StatValueType::String), stringVal(std::move(value)) {}
  explicit StatValue(std::vector<std::string> value)
      : valueType(StatValueType::StringArray), stringArrayVal(std::move(value)) {}
  explicit StatValue(int value) : valueType(StatValueType::Int), intVal(value) {}
  explicit StatValue(fint value) : valueType(StatValueType::Fint), fintVal(value) {}
  StatValue(float value) : valueType(StatValueType::Float), floatVal(value) {}

  StatValueType GetValueType() const { return valueType; }
  const std::string& GetStringVal() const { return stringVal; }
  const std::vector<std::string>& GetStringArrayVal() const { return stringArrayVal; }
  int GetIntVal() const { return intVal; }
  float GetFloatVal() const { return floatVal; }
  fint GetFintVal() const { return fintVal; }

  /// The value as players read it, in the stat's format and unit.
  std::string GetFormatted(const GameCatalog::StatViewDefinition& definition) const;
  /// The value as a number; 0 for a list and for a text that is none.
  float GetFloatValue() const;
  /// How much greater another value is; 0 when the two cannot be compared.
  float GetDifferenceTo(const StatValue& other) const;

private:
  StatValueType valueType;
  std::string stringVal;
  std::vector<std::string> stringArrayVal;
  int intVal = 0;
  float floatVal = 0;
  fint fintVal;
};

/// One stat of a card, with its gain at the next level.
class StatView {
public:
  StatView(std::shared_ptr<GameCatalog::StatViewDefinition> stat, StatValue statValue, float gain)
      : definition(std::move(stat)), value(std::move(statValue)), bonus(gain) {}

  const std::shared_ptr<GameCatalog::StatViewDefinition>& GetDefinition() const { return definition; }
  const StatValue& GetValue() const { return value; }
  /// The gain at the next level; 0 when there is none.
  float GetBonus() const { return bonus; }

  /// The stat's value as players read it.
  std::string GetFormatted() const { return GetFormatted(value); }
  /// Another value in this stat's format, as while it counts up.
  std::string GetFormatted(const StatValue& other) const { return other.GetFormatted(*definition); }
  /// The gain in the stat's format, without a unit; empty when there is none.
  std::string GetFormattedBonus() const;
  float GetFloatValue() const { return value.GetFloatValue(); }
  static float GetFloatValue(const StatValue& other) { return other.GetFloatValue(); }

private:
  std::shared_ptr<GameCatalog::StatViewDefinition> definition;
  StatValue value;
  float bonus;
};

/// Stats in display order; no definition occurs twice.
using StatViews = std::vector<StatView>;

}  // namespace Game

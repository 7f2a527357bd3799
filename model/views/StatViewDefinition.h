#pragma once

#include "model/catalogs/BaseCatalog.h"

namespace GameCatalog {

/// One stat line of the card screens: what it reads and how it is written.
class StatViewDefinition final : public BaseCatalogEntry {
public:
  // The highest speed that each label stands for.
  static constexpr float SPEED_SLOW = 0.59F;
  static constexpr float SPEED_MEDIUM = 0.78F;
  static constexpr float SPEED_FAST = 1.17F;
  static constexpr float SPEED_VERY_FAST = 1.56F;

  static void Describe(Class<StatViewDefinition>& c);

  /// A member path on the definition or its level, or one behind "PowerUp.", "UnitStatsView." or
  /// "PowerUpStatsView.".
  const std::string& GetProperty() const { return property; }
  const std::string& GetAtlas() const { return atlas; }
  const std::string& GetIcon() const { return icon; }
  /// The format of a number, with the placeholder {0}.
  const std::string& GetFormat() const { return format; }
  /// The id of a text that the formatted value is put into; may be empty.
  const std::string& GetReplace() const { return replace; }
  /// What stands between the items of a list.
  const std::string& GetSeparator() const { return separator; }

  /// The text id of the word for a speed.
  static std::string GetSpeedLocalizationId(float speed);

private:
  std::string property;
  std::string atlas;
  std::string icon;
  std::string format;
  std::string replace;
  std::string separator;
};

class StatsViewCatalog final : public BaseCatalog<StatViewDefinition> {
public:
  StatsViewCatalog() : BaseCatalog("StatsViewCatalog") {}
};

}  // namespace GameCatalog

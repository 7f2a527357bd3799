#pragma once

#include "model/catalogs/BaseCatalog.h"

namespace GameCatalog {

class ChestViewDefinition;

/// A type of chest; the player sees it as a courier.
class ChestDefinition final : public BaseCatalogEntry {
public:
  static void Describe(Class<ChestDefinition>& c);

  const std::string& GetName() const { return name; }
  /// Seconds that a chest of this type takes to open.
  int GetDuration() const { return duration; }
  /// Whether only the tutorial gives it; its contents are then those of the tutorial step.
  bool TutorialOnly() const { return tutorialOnly; }

  /// The chest's view, or null.
  std::shared_ptr<ChestViewDefinition> GetView() const;

private:
  std::string name;
  int duration = 0;
  bool tutorialOnly = false;
};

class ChestsCatalog final : public BaseCatalog<ChestDefinition> {
public:
  ChestsCatalog() : BaseCatalog("ChestsCatalog") {}
};

}  // namespace GameCatalog

#pragma once

#include "model/catalogs/BaseCatalog.h"

namespace GameCatalog {

/// One tunable number or text; its id is the key that GameConstants knows it by.
class GameConstantDefinition final : public BaseCatalogEntry {
public:
  static void Describe(Class<GameConstantDefinition>& c);

  /// The value as it is written.
  const std::string& GetString() const { return value; }
  /// The value as a 32-bit integer; any other text raises a FormatException.
  int GetInt() const;
  /// The value as a decimal number; an empty or malformed text raises a FormatException.
  fint GetFint() const;
  /// Whether the value is the word true, in any letter case.
  bool GetBoolean() const;

private:
  std::string value;
};

/// Initialising this catalog overwrites the session's GameConstants.
class GameConstantsCatalog final : public BaseCatalog<GameConstantDefinition> {
public:
  GameConstantsCatalog() : BaseCatalog("GameConstantsCatalog") {}

private:
  void OnInit(const Catalogs& catalogs) override;
};

}  // namespace GameCatalog

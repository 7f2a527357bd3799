#pragma once

#include "engine/resources/Resources.h"
#include "engine/resources/TextResource.h"
#include "model/catalogs/Catalogs.h"
#include "model/views/ViewCatalogs.h"

/// Installs the game's own catalogs and view catalogs until the host ends. For a HeadlessTest that has
/// registered the model.
inline GameCatalog::Catalogs& InstallShippedCatalogs() {
  using namespace GameCatalog;
  Catalogs::LoadFromJson(GetResources().Load<TextResource>("Catalogs/Catalogs")->GetText());
  ViewCatalogs::LoadFromResources(Catalogs::Instance());
  return Catalogs::Instance();
}

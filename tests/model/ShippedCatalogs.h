#pragma once

#include "engine/registry/Json.h"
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

/// The same with what only a game server can keep, so that the packaged catalogs leave it out: a courier of
/// three hours, which a gem shortens by ten minutes, and quests of every kind.
inline GameCatalog::Catalogs& InstallOnlineCatalogs() {
  using namespace GameCatalog;
  Catalogs& catalogs = InstallShippedCatalogs();
  FillFromJson(R"({"Duration": 10800})", *catalogs.GetChests().FindById("courier_Parcel"));
  FillFromJson(R"({"Value": "600"})",
               *catalogs.GetGameConstants().FindById("OpeningChestSpeedupCostSeconds"));
  FillFromJson(R"({"QuestDefinition": {"entries": [
    {"Id": "Victories", "QuestType": "SimpleVictoriesQuest", "GoalAmount": 3, "ChestId": "courier_Quest"},
    {"Id": "FullScore", "QuestType": "FullScoreVictoriesQuest", "GoalAmount": 1, "ChestId": "courier_Quest"},
    {"Id": "Ships", "QuestType": "ShipsDestroyedQuest", "GoalAmount": 6, "ChestId": "courier_Quest"}]}})",
               catalogs);
  Catalogs::SetInstance(catalogs.shared_from_this());
  return catalogs;
}

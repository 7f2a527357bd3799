#include "model/RegisterModel.h"

#include "model/catalogs/RegisterCatalogs.h"

namespace Game {

void RegisterModel(GantryEngine::Registry& registry) { GameCatalog::RegisterCatalogs(registry); }

}  // namespace Game

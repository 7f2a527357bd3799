#include "foundation/localization/GameLocalizationManager.h"

namespace Game {

void GameLocalizationManager::Describe(GantryEngine::Class<GameLocalizationManager>& c) {
  c.Name("Game.Localization.GameLocalizationManager");
}

std::string GameLocalizationManager::GetText(std::string_view tid,
                                             const std::vector<std::string>& param) const {
  return localizationManager->GetText(tid, std::vector<GantryEngine::Value>(param.begin(), param.end()));
}

}  // namespace Game

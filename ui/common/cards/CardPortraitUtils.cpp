#include "ui/common/cards/CardPortraitUtils.h"

#include "engine/resources/Resources.h"
#include "model/views/ViewCatalogs.h"

namespace Game::CardPortraitUtils {

Ref<Texture> GetCardImage(const std::string& iconName) {
  return GetResources().Load<Texture>(CARD_TEXTURES_FOLDER + iconName);
}

Ref<Texture> GetCardImage(const ICardDefinition& card) {
  const auto view = GameCatalog::ViewCatalogs::Instance().GetCards().FindById(card.GetId());
  return view ? GetCardImage(view->GetIcon()) : nullptr;
}

Ref<Texture> GetChestImage(const std::string& iconName) {
  return GetResources().Load<Texture>(CARD_CHESTS_FOLDER + iconName);
}

Ref<Texture> GetChestImage(const GameCatalog::ChestDefinition& chest) {
  const auto view = chest.GetView();
  return view ? GetChestImage(view->GetIcon()) : nullptr;
}

Ref<Texture> GetTextureImage(const std::string& iconName) {
  return GetResources().Load<Texture>(TEXTURES_FOLDER + iconName);
}

}  // namespace Game::CardPortraitUtils

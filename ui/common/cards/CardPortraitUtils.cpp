/*
 * Turns a card, a chest or a bare icon name into a texture by putting a folder before the name and
 * loading that path. The overloads for definitions take the icon name from a view and pass it to
 * the overloads for names. The loads meet in LoadPicture, which logs a failed one.
 */
#include "ui/common/cards/CardPortraitUtils.h"

#include "engine/resources/Resources.h"
#include "model/views/ViewCatalogs.h"

namespace Game::CardPortraitUtils {

namespace {

Ref<Texture> LoadPicture(const std::string& path) {
  const auto picture = GetResources().Load<Texture>(path);
  if (!picture) GetLog().Error("There is no picture " + path);
  return picture;
}

}  // namespace

Ref<Texture> GetCardImage(const std::string& iconName) {
  return LoadPicture(CARD_TEXTURES_FOLDER + iconName);
}

// The icon is found in the view catalog under the card's id; a chest hands out its own view
// instead.
Ref<Texture> GetCardImage(const ICardDefinition& card) {
  const auto view = GameCatalog::ViewCatalogs::Instance().GetCards().FindById(card.GetId());
  if (view) return GetCardImage(view->GetIcon());
  GetLog().Error("Missing view of card " + card.GetId());
  return nullptr;
}

Ref<Texture> GetChestImage(const std::string& iconName) { return LoadPicture(CARD_CHESTS_FOLDER + iconName); }

Ref<Texture> GetChestImage(const GameCatalog::ChestDefinition& chest) {
  const auto view = chest.GetView();
  return view ? GetChestImage(view->GetIcon()) : nullptr;
}

Ref<Texture> GetTextureImage(const std::string& iconName) { return LoadPicture(TEXTURES_FOLDER + iconName); }

}  // namespace Game::CardPortraitUtils

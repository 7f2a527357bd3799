#pragma once

// The pictures of cards, chests and goods. One that is missing gives none, with an error in the log.

#include "engine/drawing/assets/Texture.h"
#include "model/catalogs/ChestDefinition.h"
#include "ui/common/cards/CardTypes.h"

namespace Game::CardPortraitUtils {

inline constexpr const char* TEXTURES_FOLDER = "UI/Textures/";
inline constexpr const char* CARD_TEXTURES_FOLDER = "UI/Textures/Cards/";
inline constexpr const char* CARD_CHESTS_FOLDER = "UI/Textures/Chests/";

Ref<Texture> GetCardImage(const std::string& iconName);
Ref<Texture> GetCardImage(const ICardDefinition& card);
Ref<Texture> GetChestImage(const std::string& iconName);
Ref<Texture> GetChestImage(const GameCatalog::ChestDefinition& chest);
/// Any other picture, by its path below the textures folder.
Ref<Texture> GetTextureImage(const std::string& iconName);

}  // namespace Game::CardPortraitUtils

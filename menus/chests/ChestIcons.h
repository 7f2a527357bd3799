#pragma once

#include "ui/common/pictures/ChestUIIcon.h"

namespace Game {

/// Makes a chest's icon below a parent. None, with an error in the log, when the client has no picture of it.
Ref<ChestUIIcon> CreateChestIcon(Transform& parent,
                                 const std::shared_ptr<GameCatalog::ChestDefinition>& definition);

}  // namespace Game

/*
 * Gets the icon that a chest's view names and sets it up; a chest without a view and a name
 * without an icon both end in the logged error and a null result.
 */
#include "menus/chests/ChestIcons.h"

#include "model/views/ChestViewDefinition.h"

namespace Game {

Ref<ChestUIIcon> CreateChestIcon(Transform& parent,
                                 const std::shared_ptr<GameCatalog::ChestDefinition>& definition) {
  const auto view = definition->GetView();
  const std::string name = view ? view->GetIcon() : "";
  const Ref<ChestUIIcon> icon = view ? ChestUIIconFactory::Instance()->GetInstance(name) : nullptr;
  if (icon)
    icon->Init(parent, definition);
  else
    GetLog().Error("Missing chest icon " + name + " required by chest id " + definition->GetId());
  return icon;
}

}  // namespace Game

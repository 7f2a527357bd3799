/*
 * Builds the scene node that shows a map's planet below a given parent and returns its holder.
 */
#include "menus/planets/PlanetUtils.h"

#include "engine/scene/Log.h"
#include "engine/ui/RectTransform.h"

namespace Game {

Ref<PlanetHolderUI> CreatePlanet(const GameCatalog::MapDefinition& map, Transform& parent) {
  const Ref<SceneNode> node = SceneNode::Create(map.GetId() + " (PlanetHolderUI)");
  RectTransform::Of(*node).SetParent(&parent, false);
  const Ref<PlanetHolderUI> holder = node->AddComponent<PlanetHolderUI>();
  // Only logged: the holder below still gets the null view.
  if (!map.GetView()) GetLog().Error("Missing view of map " + map.GetId());
  holder->ShowPlanet(map.GetView());
  return holder;
}

}  // namespace Game

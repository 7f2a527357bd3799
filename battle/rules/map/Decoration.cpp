/*
 * Disconnects the cells below a decoration once, at initialisation, if its transform is static and
 * blocks cells.
 */
#include "battle/rules/map/Decoration.h"

#include "simulation/world/WorldTransform.h"

namespace GameBattle {

void Decoration::OnInit(const SimulationParameters* parameters) {
  WorldObject::OnInit(parameters);
  WorldTransform& transform = GetTransform();
  if (!transform.IsDynamic() && transform.BlockCell()) transform.DisconnectCellsBelow();
}

}  // namespace GameBattle

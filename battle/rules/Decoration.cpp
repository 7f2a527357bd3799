/*
 * Lets a non-dynamic decoration block its cell at initialisation; the cells below are disconnected
 * only when BlockCell returns true.
 */
#include "battle/rules/Decoration.h"

#include "simulation/WorldTransform.h"

namespace GameBattle {

void Decoration::OnInit(const SimulationParameters* parameters) {
  WorldObject::OnInit(parameters);
  WorldTransform& transform = GetTransform();
  if (!transform.IsDynamic() && transform.BlockCell()) transform.DisconnectCellsBelow();
}

}  // namespace GameBattle

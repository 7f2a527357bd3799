/*
 * Gives each new object a slot and copies that slot's current number; ending the object raises the
 * number, so older handles to the slot stop matching.
 */
#include "engine/scene/Object.h"

namespace GantryEngine {

namespace {
std::vector<std::uint32_t> freeSlots;
}

std::vector<std::uint32_t> Object::generations;

Object::Object() {
  if (freeSlots.empty()) {
    slot = static_cast<std::uint32_t>(generations.size());
    generations.push_back(0);
  } else {
    slot = freeSlots.back();
    freeSlots.pop_back();
  }
  generation = generations[slot];
}

Object::~Object() { EndLife(); }

void Object::EndLife() {
  // The destructor may follow an earlier end, and the slot must not be freed twice.
  if (!Alive()) return;
  ++generations[slot];
  freeSlots.push_back(slot);
}

}  // namespace GantryEngine

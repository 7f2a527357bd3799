/*
 * Keeps a graphic's mesh in step with its settings. Setters and changes of the rectangle call
 * Rebuild, which marks the graphic as outdated and queues it in Canvases. Build then clears the
 * mark, has the subclass make the triangles, passes them through the active mesh effects and
 * measures what came out.
 */
#include "engine/ui/Graphic.h"

#include <algorithm>

#include "engine/registry/Class.h"
#include "engine/scene/Log.h"
#include "engine/scene/SceneNode.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/MeshEffect.h"

namespace GantryEngine {

void Graphic::SetColor(Color value) {
  if (color == value) return;
  color = value;
  Rebuild();
}

void Graphic::Rebuild() {
  // The flag keeps an active graphic from being queued again for each change. An inactive one is
  // only marked; OnEnable queues it.
  if (!std::exchange(outdated, true) && ActiveAndEnabled()) GetCanvases().outdatedGraphics.emplace_back(this);
}

void Graphic::OnEnable() {
  Ref<Graphic>& shown = GetRectTransform().parts.graphic;
  if (shown) GetLog().Error(GetNode().GetName() + " has two graphics, but shows only one");
  shown = this;
  outdated = true;  // its rectangle may have changed meanwhile
  GetCanvases().outdatedGraphics.emplace_back(this);
}

void Graphic::OnDisable() {
  Ref<Graphic>& shown = GetRectTransform().parts.graphic;
  // Another graphic on the node may have taken the place since, and must keep it.
  if (shown == Ref<Graphic>(this)) shown = nullptr;
}

void Graphic::Build() {
  // Cleared before building, so that a Rebuild from within is queued and not lost.
  outdated = false;
  mesh.vertices.clear();
  mesh.indices.clear();
  BuildMesh(mesh);
  for (const auto& component : GetNode().GetComponents())
    if (auto* effect = dynamic_cast<MeshEffect*>(component.get());
        effect != nullptr && effect->ActiveAndEnabled())
      GetLog().Guard(effect, [&] { effect->ModifyMesh(mesh); });
  // Areas that only take touches are not drawn: they would cost a phone as much as a picture of their size.
  if (std::ranges::all_of(mesh.vertices, [](const Vertex& vertex) { return vertex.color.a == 0; }))
    mesh.indices.clear();
  mesh.Touch();

  Vector2 low, high;
  // Starts from a real vertex: a mesh from 50 to 80 would otherwise get bounds that reach back to
  // the origin.
  if (!mesh.vertices.empty()) low = high = {mesh.vertices[0].position.x, mesh.vertices[0].position.y};
  for (const Vertex& vertex : mesh.vertices) {
    low = {std::min(low.x, vertex.position.x), std::min(low.y, vertex.position.y)};
    high = {std::max(high.x, vertex.position.x), std::max(high.y, vertex.position.y)};
  }
  bounds = {low.x, low.y, high.x - low.x, high.y - low.y};
}

void Graphic::Describe(Class<Graphic>& c) {
  c.Name("GantryEngine.Graphic").Extends<Component>();
  c.Property<&Graphic::GetColor, &Graphic::SetColor>("color").Authored();
  c.Property<&Graphic::GetMaterial, &Graphic::SetMaterial>("material").Authored();
  c.Field<&Graphic::takesPointer>("takesPointer");
}

}  // namespace GantryEngine

/*
 * Holds what renderers share: their materials, their place in Drawing's list while enabled, and
 * the drawing of a mesh. Each place has a shared material and perhaps an own copy, which GetDrawn
 * prefers. Copies come into being in GetMaterials and go when SetSharedMaterials puts another
 * material in their place.
 */
#include "engine/drawing/Renderer.h"

#include <algorithm>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/assets/Mesh.h"
#include "engine/registry/Class.h"
#include "engine/scene/Transform.h"

namespace GantryEngine {

namespace {

/// How far a flattened shadow may lie from what throws it.
constexpr float SHADOW_REACH = 5;

}  // namespace

// Compares with the old list, so materials must be replaced last. Setting the same material again
// keeps the own copy.
void Renderer::SetSharedMaterials(std::vector<Ref<Material>> value) {
  own.resize(value.size());
  for (std::size_t i = 0; i < own.size(); ++i)
    if (i >= materials.size() || materials[i] != value[i]) own[i] = nullptr;
  materials = std::move(value);
}

// Places without a shared material yield an empty Ref, so the result keeps the same places.
std::vector<Ref<Material>> Renderer::GetMaterials() {
  own.resize(materials.size());
  std::vector<Ref<Material>> copies;
  for (std::size_t i = 0; i < own.size(); ++i) {
    if (!own[i] && materials[i]) own[i] = materials[i]->Copy();
    copies.emplace_back(own[i].get());
  }
  return copies;
}

Ref<Material> Renderer::GetMaterial() {
  const auto copies = GetMaterials();
  return copies.empty() ? nullptr : copies.front();
}

const Material* Renderer::GetDrawn(std::size_t place) const {
  if (place < own.size() && own[place]) return own[place].get();
  return place < materials.size() ? materials[place].Get() : nullptr;
}

void Renderer::OnEnable() {
  if (currentService<Drawing> != nullptr) GetDrawing().renderers.push_back(this);
}

void Renderer::OnDisable() {
  if (currentService<Drawing> != nullptr) std::erase(GetDrawing().renderers, this);
}

void Renderer::DrawMesh(DrawList& list, Mesh& mesh) const {
  const Matrix& place = GetTransform().GetMatrix();
  const Vector3 x = place.MultiplyDirection(Vector3::right);
  const Vector3 y = place.MultiplyDirection(Vector3::up);
  const Vector3 z = place.MultiplyDirection(Vector3::forward);
  // The largest axis scale keeps the sphere around an unevenly scaled mesh: radius 2 at scales 1,
  // 2 and 3 becomes 6, and 11 with the shadow's reach.
  const float scale = std::sqrt(std::max({x.GetSqrMagnitude(), y.GetSqrMagnitude(), z.GetSqrMagnitude()}));
  if (!list.Sees(place.MultiplyPoint(mesh.GetCenter()), mesh.GetRadius() * scale + SHADOW_REACH)) return;
  for (std::size_t i = 0; i < materials.size(); ++i)
    if (const Material* material = GetDrawn(i)) list.AddMesh(mesh, int(i), *material, place);
}

void Renderer::Describe(Class<Renderer>& c) {
  c.Name("GantryEngine.Renderer").Extends<Component>();
  c.Field<&Renderer::materials>("materials");
}

}  // namespace GantryEngine

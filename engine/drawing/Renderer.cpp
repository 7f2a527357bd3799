#include "engine/drawing/Renderer.h"

#include <algorithm>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/Mesh.h"
#include "engine/scene/Transform.h"

namespace GantryEngine {

namespace {

/// How far a flattened shadow may lie from what throws it.
constexpr float SHADOW_REACH = 5;

}  // namespace

void Renderer::SetSharedMaterials(std::vector<Ref<Material>> value) {
  materials = std::move(value);
  std::erase_if(own, [this](const auto& copy) {
    return std::ranges::find(materials, copy.get(), &Ref<Material>::Get) == materials.end();
  });
}

const std::vector<Ref<Material>>& Renderer::GetMaterials() {
  for (Ref<Material>& material : materials) {
    if (!material || std::ranges::find(own, material.Get(), &std::unique_ptr<Material>::get) != own.end())
      continue;
    own.push_back(material->Copy());
    material = own.back().get();
  }
  return materials;
}

Ref<Material> Renderer::GetMaterial() {
  GetMaterials();
  return GetSharedMaterial();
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
  const float scale = std::sqrt(std::max({x.GetSqrMagnitude(), y.GetSqrMagnitude(), z.GetSqrMagnitude()}));
  if (!list.Sees(place.MultiplyPoint(mesh.GetCenter()), mesh.GetRadius() * scale + SHADOW_REACH)) return;
  for (std::size_t i = 0; i < materials.size(); ++i)
    if (const Material* material = materials[i].Get()) list.AddMesh(mesh, int(i), *material, place);
}

}  // namespace GantryEngine

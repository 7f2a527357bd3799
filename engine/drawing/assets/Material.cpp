/*
 * Copies materials and maps property names to their fields. The colour accessors by name go
 * through the vector ones, with r, g, b, a as x, y, z, w, so the rules for names stand in one
 * place.
 */
#include "engine/drawing/assets/Material.h"

#include "engine/registry/Class.h"

namespace GantryEngine {

Material::Material(const Shader& shader, std::string name) : shader(&shader), name(std::move(name)) {}

// The optional queue is copied as it is, so a copy without one of its own still follows its
// shader. The copy refers to the same texture.
std::unique_ptr<Material> Material::Copy() const {
  auto copy = std::make_unique<Material>(*shader, name);
  copy->color = color;
  copy->shadowOffset = shadowOffset;
  copy->mainTexture = mainTexture;
  copy->renderQueue = renderQueue;
  return copy;
}

Color Material::GetColor(std::string_view property) const {
  const Vector4 value = GetVector(property);
  return {value.x, value.y, value.z, value.w};
}

void Material::SetColor(std::string_view property, Color value) {
  SetVector(property, {value.r, value.g, value.b, value.a});
}

Vector4 Material::GetVector(std::string_view property) const {
  if (property == "_Color") return {color.r, color.g, color.b, color.a};
  // The shadow offset counts only while the shader has it; a value set earlier survives a change
  // of shader and reads again with a fitting one.
  if (property == "_ShadowOffset" && HasProperty(property)) return shadowOffset;
  return {};
}

void Material::SetVector(std::string_view property, Vector4 value) {
  if (property == "_Color") color = {value.x, value.y, value.z, value.w};
  if (property == "_ShadowOffset" && HasProperty(property)) shadowOffset = value;
}

void Material::Describe(Class<Material>& c) { c.Name("GantryEngine.Material").Extends<Object>(); }

}  // namespace GantryEngine

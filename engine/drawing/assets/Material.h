#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/drawing/assets/Shader.h"
#include "engine/drawing/assets/Texture.h"
#include "engine/math/Vector.h"

namespace GantryEngine {

template <class T>
class Class;

/// A shader with its settings. Renderers share materials; each makes a copy of its own where code asks for
/// one. Who makes a material in code keeps it; everybody else holds a Ref.
class Material final : public Object {
public:
  explicit Material(const Shader& shader, std::string name = "");
  std::unique_ptr<Material> Copy() const;

  const Shader& GetShader() const { return *shader; }
  /// Changes the shader and keeps the properties; the render queue follows the shader unless it was set.
  void SetShader(const Shader& value) { shader = &value; }
  std::string ToString() const override { return name; }
  static void Describe(Class<Material>& c);

  // "_Color" and "_MainTex".
  Color GetColor() const { return color; }
  void SetColor(Color value) { color = value; }
  Ref<Texture> GetMainTexture() const { return mainTexture; }
  void SetMainTexture(Ref<Texture> value) { mainTexture = value; }

  /// Whether the shader has a property: "_Color", "_MainTex", "_ShadowOffset".
  bool HasProperty(std::string_view property) const { return shader->HasProperty(property); }
  // Properties by name. One that the shader lacks reads as zeros and ignores writes.
  Color GetColor(std::string_view property) const;
  void SetColor(std::string_view property, Color value);
  Vector4 GetVector(std::string_view property) const;
  void SetVector(std::string_view property, Vector4 value);

  /// The render queue, drawn in ascending order: opaque up to 2500, then blended from back to front.
  int GetRenderQueue() const { return renderQueue.value_or(shader->renderQueue); }
  void SetRenderQueue(int value) { renderQueue = value; }

private:
  const Shader* shader;
  std::string name;
  Color color = WHITE;
  Vector4 shadowOffset;
  Ref<Texture> mainTexture;
  std::optional<int> renderQueue;
};

}  // namespace GantryEngine

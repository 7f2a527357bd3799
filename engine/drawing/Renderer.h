#pragma once

#include <memory>
#include <vector>

#include "engine/drawing/assets/Material.h"
#include "engine/scene/Component.h"

namespace GantryEngine {

template <class T>
class Class;
class DrawList;
class Mesh;

/// The base of everything in the scene that has a surface: models, particles and trails.
class Renderer : public Component {
public:
  // The shared materials: one for each part of the mesh; each further one draws the last part again.
  const std::vector<Ref<Material>>& GetSharedMaterials() const { return materials; }
  void SetSharedMaterials(std::vector<Ref<Material>> value);
  Ref<Material> GetSharedMaterial() const { return materials.empty() ? nullptr : materials.front(); }
  void SetSharedMaterial(Ref<Material> value) { SetSharedMaterials({value}); }

  // The renderer's own material instances, copied on first access and used from then on. An instance lives
  // until another shared material replaces it.
  std::vector<Ref<Material>> GetMaterials();
  /// The renderer's own instance of its first material, or none.
  Ref<Material> GetMaterial();

  void OnEnable() override;
  void OnDisable() override;

  /// Advances the renderer by a frame's scaled time.
  virtual void Advance(float /*seconds*/) {}
  /// Adds the renderer's visible surfaces to a camera's draw list.
  virtual void Draw(DrawList& list) = 0;

  static void Describe(Class<Renderer>& c);

protected:
  /// The material that is drawn in this place, own or shared, or null.
  const Material* GetDrawn(std::size_t place) const;
  void DrawMesh(DrawList& list, Mesh& mesh) const;

private:
  std::vector<Ref<Material>> materials;
  std::vector<std::unique_ptr<Material>> own;  // by the same places, where there are any
};

}  // namespace GantryEngine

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
  // What it is drawn with, shared with others: one material for each part of the mesh, and each further one
  // draws the last part once more.
  const std::vector<Ref<Material>>& GetSharedMaterials() const { return materials; }
  void SetSharedMaterials(std::vector<Ref<Material>> value);
  Ref<Material> GetSharedMaterial() const { return materials.empty() ? nullptr : materials.front(); }
  void SetSharedMaterial(Ref<Material> value) { SetSharedMaterials({value}); }

  // Its own copies, made on first access, which it is drawn with from then on. A copy lives until another
  // shared material takes that place.
  std::vector<Ref<Material>> GetMaterials();
  /// Its copy of the first one, or none when it has no material.
  Ref<Material> GetMaterial();

  void OnEnable() override;
  void OnDisable() override;

  /// Once a frame, with its scaled time.
  virtual void Advance(float /*seconds*/) {}
  /// Adds what a camera sees of it.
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

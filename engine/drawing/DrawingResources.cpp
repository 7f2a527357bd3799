/*
 * Two separate steps make drawing known to the engine: one registers its types, the other ties
 * file endings to the functions that load them. Most of the code reads materials, where the shader
 * is settled first, because it decides which of the other keys are allowed. Problems with names
 * are logged and reading goes on.
 */
#include "engine/drawing/DrawingResources.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/drawing/Collider.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/TrailRenderer.h"
#include "engine/drawing/assets/MeshReader.h"
#include "engine/math/ColorText.h"
#include "engine/registry/Class.h"
#include "engine/registry/Registry.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Log.h"

namespace GantryEngine {

namespace {

constexpr float AUTHORED_HEIGHT = 1920;

/// What it names and is not there costs a line in the log and no more than that part of its look.
std::unique_ptr<Material> ReadMaterial(const ResourceFile& file) {
  const Json document = ParseJson(file.ReadText());
  const auto complain = [&file](const std::string& what) {
    GetLog().Error(file.path + ".material: " + what);
  };

  const std::string shaderName = document.value("shader", "Solid");
  const Shader* shader = Shader::Find(shaderName);
  if (shader == nullptr) {
    complain("there is no shader " + shaderName);
    // The result is used without a test, so a shader named Solid must always exist.
    shader = Shader::Find("Solid");
  }
  auto material = std::make_unique<Material>(*shader, file.GetName());
  for (const auto& [key, value] : document.items()) {
    // This key and the render queue are no shader properties, so they are handled before the
    // property test.
    if (key == "shader") continue;
    if (key == "renderQueue") {
      material->SetRenderQueue(value);
    } else if (!material->HasProperty(key)) {
      complain("the shader " + std::string(shader->name) + " has no property " + key);
    } else if (key == "_MainTex") {
      material->SetMainTexture(GetResources().Load<Texture>(value.get<std::string>()));
      if (!material->GetMainTexture()) complain("there is no picture " + value.get<std::string>());
    } else if (value.is_string()) {
      const auto color = ReadColor(value.get<std::string>());
      if (!color) complain(value.get<std::string>() + " is no colour");
      // Text that is no colour still sets the property, to white.
      material->SetColor(key, color.value_or(WHITE));
    } else {
      // Needs an array of four numbers: at() throws when one is missing, and further ones are
      // ignored.
      material->SetVector(key, {value.at(0), value.at(1), value.at(2), value.at(3)});
    }
  }
  return material;
}

}  // namespace

// Bases stand before the types that extend them, such as Collider before PlaneCollider.
void RegisterDrawing(Registry& registry) {
  registry.Add<Texture>();
  registry.Add<Mesh>();
  registry.Add<Material>();
  registry.Add<Camera>();
  registry.Add<Renderer>();
  registry.Add<MeshFilter>();
  registry.Add<MeshRenderer>();
  registry.Add<SkinnedMeshRenderer>();
  registry.Add<ParticleSystem>();
  registry.Add<TrailRenderer>();
  registry.Add<Collider>();
  registry.Add<PlaneCollider>();
}

void AddDrawingKinds(Resources& resources, int displayHeight) {
  // These pictures load without a density, so the display's height does not matter to them.
  resources.AddKind<Texture>("png", [](const ResourceFile& file) {
    return std::make_unique<Texture>(file.GetName(), Picture::Load(file.file.string()));
  });
  // A display 2880 pixels high gives 1.5. One of 1280 gives 1, so pictures are never rasterised
  // below their authored size.
  const float density = std::max(1.0F, float(displayHeight) / AUTHORED_HEIGHT);
  // The density is captured by value, because the local variable is gone when the loader runs.
  resources.AddKind<Texture>("svg", [density](const ResourceFile& file) {
    return std::make_unique<Texture>(file.GetName(), Picture::Load(file.file.string(), density));
  });
  resources.AddKind<Mesh>(
      "mesh", [](const ResourceFile& file) { return ReadMesh(ParseJson(file.ReadText()), file.GetName()); });
  resources.AddKind<Material>("material", ReadMaterial);
}

}  // namespace GantryEngine

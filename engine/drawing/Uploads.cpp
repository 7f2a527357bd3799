/*
 * Mirrors meshes and textures on the graphics device. Get creates the device's object on first
 * use, sends what has changed and returns its id; Forget and the destructor delete it. Entries are
 * keyed by address, so an object must be forgotten before another can take its address, or that
 * one would get the old id.
 */
#include "engine/drawing/Uploads.h"

#include <algorithm>

#include "engine/drawing/assets/Mesh.h"
#include "engine/drawing/assets/Texture.h"

namespace GantryEngine {

Uploads::~Uploads() {
  for (const auto& [mesh, number] : meshes) device.DeleteMesh(number);
  for (const auto& [texture, number] : textures) device.DeleteTexture(number);
}

unsigned Uploads::Get(Mesh& mesh) {
  // A new entry starts at 0, which marks it as not yet created. A mesh just created is uploaded
  // whatever its changed flag says.
  unsigned& number = meshes[&mesh];
  if (number == 0)
    number = device.CreateMesh();
  else if (!mesh.changed)
    return number;
  mesh.changed = false;

  vertices.resize(mesh.vertices.size());
  for (std::size_t i = 0; i < vertices.size(); ++i) {
    vertices[i] = {mesh.vertices[i], i < mesh.uvs.size() ? mesh.uvs[i] : Vector2{},
                   i < mesh.colors.size() ? mesh.colors[i] : Color32{255, 255, 255, 255}};
  }
  indices.clear();
  // An incomplete mesh is written without indices, so none points past its vertices.
  if (mesh.Complete())
    for (const auto& part : mesh.parts) indices.insert(indices.end(), part.begin(), part.end());
  device.WriteMesh(number, vertices, indices);
  return number;
}

unsigned Uploads::Get(Texture* texture) {
  if (texture == nullptr) return 0;
  unsigned& number = textures[texture];
  const Picture& picture = texture->picture;
  if (number == 0) {
    number = device.CreateTexture(picture.width, picture.height, texture->mipLevels);
    texture->changedRows.assign(picture.height, true);
  }
  std::vector<bool>& changed = texture->changedRows;
  // Sends each run of changed rows in one write: rows 2, 3 and 7 make two, of two rows from 2 and
  // of one row from 7.
  for (auto end = changed.begin(); end != changed.end();) {
    const auto first = std::find(end, changed.end(), true);
    end = std::find(first, changed.end(), false);
    if (first != end) device.WriteTexture(number, picture, int(first - changed.begin()), int(end - first));
  }
  changed.clear();
  return number;
}

void Uploads::Forget(const Mesh& mesh) {
  // Extracting an unknown key gives an empty handle, so what was never uploaded is ignored.
  if (const auto found = meshes.extract(&mesh)) device.DeleteMesh(found.mapped());
}

void Uploads::Forget(const Texture& texture) {
  if (const auto found = textures.extract(&texture)) device.DeleteTexture(found.mapped());
}

}  // namespace GantryEngine

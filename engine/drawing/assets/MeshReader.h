#pragma once

// The text form of meshes, written by people:
//
//   {
//     "bodies": [
//       {"plate": [[0, 1.2], [0.4, -0.6], [-0.4, -0.6]], "height": 0.2, "bevel": 0.05, "color": "#6f7fa8"},
//       {"box": [0.1, 0.1, 0.6], "bevel": 0.02, "color": "#3a4052", "at": [0.5, 0.1, -0.2], "mirror": true},
//       {"turned": [[0.1, 0], [0.14, 0.3]], "sides": 10, "color": "#222222", "turn": [-90, 0, 0]},
//       {"ball": 0.1, "color": "#ffd890", "shining": true, "part": 0, "rim": 0.02}
//     ]
//   }
//
// Sizes are in metres, forward is z. A body stands "at" a point, after it was scaled and turned (degrees);
// "mirror" adds its counterpart on the other side of x = 0, and "rim" a dark outline of that width. Bodies
// without a "part" and all rims are the mesh's last part. MeshBuilder tells about the bodies: box, ball,
// turned, plate, square.

#include <memory>
#include <string>

#include "engine/drawing/assets/Mesh.h"
#include "engine/registry/Json.h"

namespace GantryEngine {

/// Builds a mesh from its description. Throws a Solvane::Exception that names the body at fault.
std::unique_ptr<Mesh> ReadMesh(const Json& document, std::string name);

}  // namespace GantryEngine

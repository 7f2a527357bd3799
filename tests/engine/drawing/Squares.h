/*
 * Builds a flat scene whose pixels can be worked out by hand. The camera looks straight down, so x
 * runs to the right and z upwards in the picture, while y decides what covers what: a square at
 * (-4, 0, 4) has its middle at pixel (10, 90). Squares added later share one mesh but get a
 * material each.
 */
#pragma once

// The simplest scene: coloured squares, seen from above.

#include <gtest/gtest.h>
#include <memory>
#include <vector>

#include "engine/drawing/Camera.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/assets/MeshBuilder.h"
#include "engine/scene/SceneNode.h"

namespace GantryEngine {

inline constexpr Color RED{1, 0, 0, 1};
inline constexpr Color GREEN{0, 1, 0, 1};
inline constexpr Color BLUE{0, 0, 1, 1};

// Alpha isn't compared. The tolerance is about five steps of a colour channel with 256 of them.
inline void ExpectColor(const Picture& picture, int x, int y, Color expected, const char* what) {
  const Color found = picture.GetColor(x, y);
  EXPECT_NEAR(found.r, expected.r, 0.02F) << what;
  EXPECT_NEAR(found.g, expected.g, 0.02F) << what;
  EXPECT_NEAR(found.b, expected.b, 0.02F) << what;
}

/// A camera that looks down on 10 by 10 metres, and coloured squares of 2 metres.
class Squares {
public:
  Squares() {
    MeshBuilder builder;
    builder.shining = true;
    builder.AddSquare({2, 2});
    square = builder.Build("Square");
    camera = SceneNode::Create("Camera")->AddComponent<Camera>();
    camera->GetTransform().SetPosition({0, 10, 0});
    camera->GetTransform().SetEulerAngles({90, 0, 0});
    camera->orthographic = true;
  }

  Ref<MeshRenderer> Add(const char* shader, Color color, Vector3 position) {
    Material& material = *materials.emplace_back(std::make_unique<Material>(*Shader::Find(shader)));
    material.SetColor(color);
    const auto node = SceneNode::Create(shader);
    node->GetTransform().SetPosition(position);
    node->AddComponent<MeshFilter>()->mesh = square.get();
    const auto renderer = node->AddComponent<MeshRenderer>();
    renderer->SetSharedMaterial(&material);
    return renderer;
  }

  /// Ten pixels a metre; (50, 50) is the origin.
  Picture Take() const { return camera->Capture(100, 100); }

  Ref<Camera> camera;
  std::unique_ptr<Mesh> square;
  // Held by pointer, so that a material keeps its address when the list grows; the renderers refer
  // to it.
  std::vector<std::unique_ptr<Material>> materials;
};

}  // namespace GantryEngine

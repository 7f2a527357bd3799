/*
 * Checks what a canvas paints among models and how much it sends to the graphics device.
 * TestCanvas hands its painting to a function that the test sets, so a test decides which meshes
 * and models are listed and in what order. The first test reads pixels of captured pictures; the
 * second runs frames on a null device and compares its counts of bytes and draw calls.
 */
#include <functional>

#include "engine/drawing/CanvasPicture.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/null/NullGraphicsDevice.h"
#include "engine/scene/Host.h"
#include "tests/engine/drawing/PictureStage.h"
#include "tests/engine/drawing/Squares.h"

using namespace GantryEngine;

namespace {

/// A canvas that shows what a test lists.
class TestCanvas : public CanvasContent {
public:
  // Registers itself with the drawing service and leaves it in the destructor, so that service
  // must be there before the canvas is made and until it is gone.
  explicit TestCanvas(Ref<Camera> camera) : camera(camera) { GetDrawing().AddCanvas(*this); }
  ~TestCanvas() override { GetDrawing().RemoveCanvas(*this); }

  const Transform& GetRoot() const override { return node->GetTransform(); }
  Ref<Camera> GetCamera() const override { return camera; }
  bool Visible() const override { return visible; }
  void Paint(CanvasPicture& picture) override { paint(picture); }

  Ref<SceneNode> node = SceneNode::Create("Canvas");
  Ref<Camera> camera;
  bool visible = true;
  // Must be set before the canvas is first painted, since calling an empty std::function throws.
  std::function<void(CanvasPicture&)> paint;
};

// Makes a square that lies flat in x and z around the center, with the corners doubling as texture
// coordinates. Touch marks the mesh as changed, which the picture needs to notice new content.
CanvasMesh MakeQuad(Vector3 center, float size, Color color) {
  CanvasMesh mesh;
  for (const Vector2 corner : {Vector2{0, 0}, {0, 1}, {1, 1}, {1, 0}}) {
    const Vector3 position = center + Vector3{corner.x - 0.5F, 0, corner.y - 0.5F} * size;
    mesh.vertices.push_back({position, corner, Color32::From(color)});
  }
  mesh.indices = {0, 1, 2, 2, 3, 0};
  mesh.Touch();
  return mesh;
}

TEST(CanvasPicture, DrawsModelsAtTheirPlaceAmongTheGraphics) {
  PictureStage stage;
  Squares squares;  // its camera is the world's
  const auto canvasCamera = SceneNode::Create("Canvas camera")->AddComponent<Camera>();
  canvasCamera->GetTransform().SetPosition({0, 10, 0});
  canvasCamera->GetTransform().SetEulerAngles({90, 0, 0});
  canvasCamera->orthographic = true;
  TestCanvas canvas(canvasCamera);

  const auto low = squares.Add("Solid", GREEN, {0, -4, 0});
  const auto high = squares.Add("Solid", BLUE, {0, 4, 0});
  // Belonging to the canvas's node is what keeps these two out of the world camera's picture.
  for (const auto& model : {low, high}) model->GetTransform().SetParent(&canvas.node->GetTransform());
  squares.Add("Solid", WHITE, {4, 0, 0});  // of the world
  const CanvasMesh back = MakeQuad({}, 8, RED);
  const CanvasMesh popup = MakeQuad({0.5F, 0, 0}, 1, {1, 1, 0, 0.5F});
  // The order of the calls decides what covers what, not the depth: low lies deepest but is added
  // last and covers the others. Its clip ends at row 50, so the rows above still show the popup
  // and the blue model.
  canvas.paint = [&](CanvasPicture& picture) {
    picture.Add(back, {}, {});
    picture.Add(*high);
    picture.Add(popup, Matrix::Place({}, {}, Vector3::one), {}, {1, 1, 1, 0.5F});
    picture.Add(*low, Rect{0, 0, 1000, 50});  // cut off above the middle
  };

  Picture picture = canvasCamera->Capture(100, 100);
  ExpectColor(picture, 20, 50, RED, "a graphic");
  ExpectColor(picture, 45, 55, BLUE, "a model on it");
  // The popup's alpha of 0.5 is multiplied by the tint's 0.5. A quarter of (1, 1, 0) over three
  // quarters of blue gives (0.25, 0.25, 0.75).
  ExpectColor(picture, 55, 54, {0.25F, 0.25F, 0.75F, 1}, "a quarter of yellow over the model");
  ExpectColor(picture, 55, 45, GREEN, "the last one covers all, though it is the farthest");
  ExpectColor(picture, 90, 50, {0, 0, 0, 1}, "nothing of the world");

  ExpectColor(squares.Take(), 50, 50, {0, 0, 0, 1}, "the world's camera shows nothing of the canvas");
  ExpectColor(squares.Take(), 90, 50, WHITE, "but the rest");
  canvas.visible = false;
  ExpectColor(canvasCamera->Capture(100, 100), 50, 50, {0, 0, 0, 1}, "a covered canvas");
}

TEST(CanvasPicture, RewritesOnlyWhatChanged) {
  Host host;
  AddDrawing(host, std::make_unique<NullGraphicsDevice>());
  TestCanvas canvas(SceneNode::Create("Camera")->AddComponent<Camera>());
  std::vector<CanvasMesh> graphics;
  for (int i = 0; i < 20; ++i) graphics.push_back(MakeQuad({float(i), 0, 0}, 1, WHITE));
  Texture texture("Icon", Picture(4, 4));
  canvas.paint = [&](CanvasPicture& picture) {
    // Neighbours with the same texture share a draw call: ten with the icon and ten without make
    // two.
    for (std::size_t i = 0; i < graphics.size(); ++i)
      picture.Add(graphics[i], {}, {.texture = i < 10 ? &texture : nullptr});
  };
  const auto& counts = GetDrawing().GetDevice().GetCounts();
  const auto frame = [&] {
    host.RunFrame(0.1F);
    // One Instance is sent for every draw call even if nothing changed, so it is taken off to
    // leave the bytes of meshes and textures.
    return counts.uploadedBytes - counts.drawCalls * sizeof(Instance);
  };
  const std::size_t all = 20 * (4 * sizeof(Vertex) + 6 * sizeof(std::uint32_t));
  // The first frame also sends the icon, 4 by 4 pixels of 4 bytes.
  EXPECT_EQ(frame(), all + 4 * 4 * 4);
  EXPECT_EQ(counts.drawCalls, 2);
  EXPECT_EQ(frame(), 0U) << "nothing changed";
  graphics[3].vertices[0].color = Color32::From(RED);
  EXPECT_EQ(frame(), 0U) << "a change that was not told";
  graphics[3].Touch();
  // One touched mesh makes the whole content go out again, not only its own part.
  EXPECT_EQ(frame(), all);
  graphics.erase(graphics.begin());
  // Removing a graphic touches none of the others, yet the remaining 19 have to be written anew.
  EXPECT_EQ(frame(), all * 19 / 20);
  graphics.clear();
  frame();
  EXPECT_EQ(counts.drawCalls, 0);
}

}  // namespace

#pragma once

// Where the UI toolkit and the cameras meet.
//
// What stands below a canvas, models and particles included, is drawn by that canvas's camera alone, at its
// place among the siblings; all other cameras draw what stands below no canvas. So a canvas tells the drawing
// service that it exists (Drawing::AddCanvas), and once a frame it is asked to list what it shows, the lowest
// first: graphics as meshes, models as renderers. Graphics that follow each other with the same look become
// one draw call; the depth buffer is cleared before each run of models.
//
// Listing everything every frame is cheap: the picture keeps last frame's vertices and rewrites only what
// differs.

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/drawing/GraphicsDevice.h"
#include "engine/drawing/assets/Material.h"
#include "engine/drawing/assets/Vertex.h"
#include "engine/math/Matrix.h"

namespace GantryEngine {

class Camera;
class CanvasContent;
class DrawList;
class Renderer;
class Transform;
class Uploads;
struct View;

/// The triangles of one graphic, which keeps them from frame to frame.
struct CanvasMesh {
  std::vector<Vertex> vertices;        // in the space of the graphic's node
  std::vector<std::uint32_t> indices;  // three a triangle

  /// Marks the mesh as changed; call it after editing the vertices or indices.
  void Touch() { version = ++lastVersion; }

private:
  friend class CanvasPicture;
  static std::uint64_t lastVersion;  // over all meshes, so that a new one is never taken for one that is gone
  std::uint64_t version = 0;
};

/// What graphics must have in common to be drawn together.
struct CanvasLook {
  Ref<Texture> texture = {};      // none is plain white
  Ref<Material> material = {};    // none is the default material
  std::optional<Rect> clip = {};  // in pixels of the window: nothing is drawn outside
  bool grey = false;              // without its colours, unless the material says how it looks
  friend bool operator==(const CanvasLook&, const CanvasLook&) = default;
};

/// What a canvas shows, in drawing order.
class CanvasPicture {
public:
  /// Adds a graphic at its node's placement; `tint` comes from canvas groups and controls.
  void Add(const CanvasMesh& mesh, const Matrix& place, const CanvasLook& look, Color tint = WHITE);
  /// Adds a model, particle system or trail.
  void Add(Renderer& model, const std::optional<Rect>& clip = {});

  CanvasPicture(GraphicsDevice& device, Uploads& uploads, DrawList& list);
  ~CanvasPicture();
  CanvasPicture(const CanvasPicture&) = delete;
  CanvasPicture& operator=(const CanvasPicture&) = delete;

  /// Between Begin and End of a pass: asks the canvas what it shows, and draws that.
  void Draw(CanvasContent& canvas, const View& view);

private:
  /// A graphic's range in the vertex and index buffers.
  struct Graphic {
    std::uint64_t version = 0;
    Matrix place;
    Color tint = WHITE;
    int firstVertex = 0, vertexCount = 0, firstIndex = 0, indexCount = 0;
    friend bool operator==(const Graphic&, const Graphic&) = default;
  };
  struct Model {
    Renderer* renderer;
    std::optional<Rect> clip;
  };
  /// A batch: graphics that share a draw call, or consecutive models.
  struct Run {
    DrawCall call = {};
    Color color = WHITE;
    int firstModel = 0, modelCount = 0;

    bool Joins(const Run& next) const;
  };

  void Write(const Graphic& graphic, const CanvasMesh& added);
  void Upload();
  void DrawGraphics(std::span<const Run> some);
  void DrawModels(const Run& run, const View& view);

  GraphicsDevice& device;
  Uploads& uploads;
  DrawList& list;
  unsigned mesh;

  std::vector<Graphic> graphics;  // this frame's up to `count`, behind them what is left of the last one's
  std::size_t count = 0;
  std::vector<Vertex> vertices;  // in the world
  std::vector<std::uint32_t> indices;
  bool changed = false;

  std::vector<Run> runs;
  std::vector<Model> models;
  std::vector<DrawCall> calls;
  std::vector<Instance> instances;
};

/// Implemented by canvases, for the drawing service.
class CanvasContent {
public:
  virtual ~CanvasContent() = default;

  /// The canvas's node; the canvas draws everything below it.
  virtual const Transform& GetRoot() const = 0;
  /// The camera that draws it. It draws nothing else, even while the canvas is not visible.
  virtual Ref<Camera> GetCamera() const = 0;
  /// False for a canvas that is disabled or covered: what stands below it is not drawn at all.
  virtual bool Visible() const = 0;
  /// Adds the canvas's content to the picture, back to front.
  virtual void Paint(CanvasPicture& picture) = 0;
};

}  // namespace GantryEngine

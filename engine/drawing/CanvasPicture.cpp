/*
 * Collects what a canvas shows and draws it in that order. Draw has the canvas call the two Add
 * methods, which fill the list of runs; then Upload sends the vertices if need be, and the runs
 * are drawn, graphics batched and models through the draw list. The graphics, vertices and indices
 * outlast the frame, so that Add can compare with them; runs and models are listed anew.
 */
#include "engine/drawing/CanvasPicture.h"

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Uploads.h"
#include "engine/scene/Log.h"

namespace GantryEngine {

// The first Touch gives 1, so 0 is a mesh that was never touched.
std::uint64_t CanvasMesh::lastVersion = 0;

CanvasPicture::CanvasPicture(GraphicsDevice& device, Uploads& uploads, DrawList& list)
    : device(device), uploads(uploads), list(list), mesh(device.CreateMesh()) {}

CanvasPicture::~CanvasPicture() { device.DeleteMesh(mesh); }

void CanvasPicture::Add(const CanvasMesh& added, const Matrix& place, const CanvasLook& look, Color tint) {
  if (added.indices.empty() || tint.a <= 0) return;
  Graphic next{.version = added.version,
               .place = place,
               .tint = tint,
               .vertexCount = int(added.vertices.size()),
               .indexCount = int(added.indices.size())};
  if (count > 0) {
    const Graphic& previous = graphics[count - 1];
    // Ranges follow each other without gaps: after a first graphic of 4 vertices and 6 indices,
    // the next starts at 4 and 6. If one changes its counts, those behind it shift, differ and are
    // written again.
    next.firstVertex = previous.firstVertex + previous.vertexCount;
    next.firstIndex = previous.firstIndex + previous.indexCount;
  }
  // What was at the same position with the same content last time still stands there.
  if (count == graphics.size()) graphics.emplace_back();
  // A slot just added always differs, for its index count is 0.
  if (graphics[count] != next) Write(graphics[count] = next, added);
  ++count;

  static const Shader& plain = *Shader::Find("Graphic");
  static const Shader& grey = *Shader::Find("GreyGraphic");
  const Material* material = look.material.Get();
  Run run;
  run.call = {.shader = material != nullptr ? &material->GetShader()
                        : look.grey         ? &grey
                                            : &plain,
              .texture = uploads.Get(look.texture.Get()),
              .clip = look.clip,
              .mesh = mesh,
              .firstIndex = next.firstIndex};
  if (material != nullptr) run.color = material->GetColor();
  if (runs.empty() || !runs.back().Joins(run)) runs.push_back(run);
  // Joined graphics have adjoining indices, so adding the counts is enough: two of 6 become one
  // call of 12.
  runs.back().call.indexCount += next.indexCount;
}

bool CanvasPicture::Run::Joins(const Run& next) const {
  return modelCount == 0 && call.shader == next.call.shader && call.texture == next.call.texture &&
         call.clip == next.call.clip && color == next.color;
}

// Placement and tint go into the vertices themselves, which lets graphics that differ in them
// share a call.
void CanvasPicture::Write(const Graphic& graphic, const CanvasMesh& added) {
  changed = true;
  if (vertices.size() < std::size_t(graphic.firstVertex + graphic.vertexCount))
    vertices.resize(graphic.firstVertex + graphic.vertexCount);
  if (indices.size() < std::size_t(graphic.firstIndex + graphic.indexCount))
    indices.resize(graphic.firstIndex + graphic.indexCount);

  for (int i = 0; i < graphic.vertexCount; ++i) {
    Vertex& vertex = vertices[graphic.firstVertex + i];
    vertex = added.vertices[i];
    vertex.position = graphic.place.MultiplyPoint(vertex.position);
    if (graphic.tint != WHITE) vertex.color = Color32::From(vertex.color.ToColor() * graphic.tint);
  }
  // Indices count from the start of the shared buffer: index 2 of a graphic whose first vertex is
  // 4 becomes 6.
  for (int i = 0; i < graphic.indexCount; ++i)
    indices[graphic.firstIndex + i] = std::uint32_t(graphic.firstVertex + added.indices[i]);
}

void CanvasPicture::Add(Renderer& model, const std::optional<Rect>& clip) {
  if (runs.empty() || runs.back().modelCount == 0) runs.push_back({.firstModel = int(models.size())});
  ++runs.back().modelCount;
  models.push_back({&model, clip});
}

void CanvasPicture::Draw(CanvasContent& canvas, const View& view) {
  count = 0;
  runs.clear();
  models.clear();
  canvas.Paint(*this);
  Upload();

  // Graphics, graphics, models, graphics: the first pass draws runs 0 and 1 together and then the
  // models of run 2, the second pass run 3.
  for (std::size_t i = 0; i < runs.size();) {
    std::size_t end = i;
    while (end < runs.size() && runs[end].modelCount == 0) ++end;
    DrawGraphics(std::span(runs).subspan(i, end - i));
    if (end < runs.size()) DrawModels(runs[end], view);
    i = end + 1;
  }
}

void CanvasPicture::Upload() {
  // All or nothing: writing into a part of what the graphics processor still reads would make it wait or
  // copy.
  if (!changed && count == graphics.size()) return;
  // All three shrink together. A graphic left without its vertices could match in a later frame,
  // and Add would not write it.
  graphics.resize(count);
  vertices.resize(count == 0 ? 0 : graphics.back().firstVertex + graphics.back().vertexCount);
  indices.resize(count == 0 ? 0 : graphics.back().firstIndex + graphics.back().indexCount);
  device.WriteMesh(mesh, vertices, indices);
  changed = false;
}

void CanvasPicture::DrawGraphics(std::span<const Run> some) {
  if (some.empty()) return;
  calls.clear();
  instances.clear();
  for (const Run& run : some) {
    calls.push_back(run.call);
    // Each call has one instance, which carries its colour; the third call gets number 2.
    calls.back().firstInstance = int(instances.size());
    instances.push_back({.color = run.color});
  }
  device.Draw(calls, instances);
}

void CanvasPicture::DrawModels(const Run& run, const View& view) {
  // Models that are all cut off at one rectangle need only that part of the depth buffer.
  std::optional<Rect> clip = models[run.firstModel].clip;
  for (int i = run.firstModel; i < run.firstModel + run.modelCount; ++i)
    if (models[i].clip != clip) clip.reset();
  device.ClearDepth(clip);
  list.Start(view);
  for (int i = run.firstModel; i < run.firstModel + run.modelCount; ++i) {
    list.SetClip(models[i].clip);
    // Guarded one by one, so that a model whose drawing throws doesn't keep the others from being
    // drawn.
    GetLog().Guard(models[i].renderer, [&] { models[i].renderer->Draw(list); });
  }
  // The list is shared, so the last model's clip must not stay behind.
  list.SetClip({});
  list.Finish();
}

}  // namespace GantryEngine

/*
 * Turns Dear ImGui's draw data into one mesh and one pass on the graphics device, and builds the
 * font texture its draw calls use. SetFontSize has to come before the first Draw, because it
 * creates that texture, and a new size makes earlier GetFont pointers invalid. The device must
 * outlive the object, whose destructor deletes mesh and texture through it.
 */
#include "engine/panels/imgui/ImGuiPicture.h"

#include <filesystem>
#include <imgui/imgui.h>

namespace GantryEngine {

namespace {

ImFont* AddFont(const std::string& name, int size) {
  const std::string file = "/usr/share/fonts/truetype/dejavu/" + name + ".ttf";
  ImFontAtlas& atlas = *ImGui::GetIO().Fonts;
  // Without the file, text still appears in Dear ImGui's built-in font, which ignores the
  // requested size.
  if (!std::filesystem::exists(file)) return atlas.AddFontDefault();
  ImFontConfig sharp;
  sharp.OversampleH = 1;
  sharp.PixelSnapH = true;
  return atlas.AddFontFromFileTTF(file.c_str(), float(size), &sharp, atlas.GetGlyphRangesCyrillic());
}

}  // namespace

ImGuiPicture::ImGuiPicture(GraphicsDevice& graphics) : device(graphics), mesh(graphics.CreateMesh()) {
  // Allows lists of more than 65,536 vertices despite 16-bit indices; in return, Draw must add
  // VtxOffset.
  ImGui::GetIO().BackendFlags |= ImGuiBackendFlags_RendererHasVtxOffset;
}

ImGuiPicture::~ImGuiPicture() {
  device.DeleteMesh(mesh);
  if (letters != 0) device.DeleteTexture(letters);
}

void ImGuiPicture::SetFontSize(int pixels) {
  if (std::exchange(fontSize, pixels) == pixels) return;
  ImFontAtlas& atlas = *ImGui::GetIO().Fonts;
  atlas.Clear();
  plainFont = AddFont("DejaVuSans", pixels);
  boldFont = AddFont("DejaVuSans-Bold", pixels);

  unsigned char* alpha = nullptr;
  int width = 0, height = 0;
  atlas.GetTexDataAsAlpha8(&alpha, &width, &height);
  Picture picture(width, height);
  // Puts the coverage into all four channels, so 0x80 becomes 0x80808080.
  for (std::size_t i = 0; i < picture.pixels.size(); ++i) picture.pixels[i] = 0x01010101U * alpha[i];
  if (letters != 0) device.DeleteTexture(letters);
  letters = device.CreateTexture(width, height, 1);
  device.WriteTexture(letters, picture, 0, height);
}

void ImGuiPicture::Draw(const ImDrawData& drawn) {
  if (drawn.TotalIdxCount == 0) return;
  const float width = drawn.DisplaySize.x, height = drawn.DisplaySize.y;
  std::vector<Vertex> vertices;
  std::vector<std::uint32_t> indices;
  std::vector<DrawCall> calls;
  for (const ImDrawList* list : std::span(&drawn.CmdLists[0], std::size_t(drawn.CmdListsCount))) {
    const auto firstVertex = std::uint32_t(vertices.size());
    const auto firstIndex = int(indices.size());
    for (const ImDrawVert& vertex : list->VtxBuffer) {
      const auto channel = [&](int shift) { return std::uint8_t(vertex.col >> shift); };
      vertices.push_back({.position = {vertex.pos.x, vertex.pos.y, 0},
                          .uv = {vertex.uv.x, vertex.uv.y},
                          .color = {channel(IM_COL32_R_SHIFT), channel(IM_COL32_G_SHIFT),
                                    channel(IM_COL32_B_SHIFT), channel(IM_COL32_A_SHIFT)}});
    }
    for (const ImDrawCmd& command : list->CmdBuffer) {
      // All lists share one mesh, so indices move by the list's start: index 3 in a list starting
      // at vertex 100 becomes 103 if VtxOffset is 0.
      for (unsigned i = 0; i < command.ElemCount; ++i)
        indices.push_back(firstVertex + command.VtxOffset + list->IdxBuffer[int(command.IdxOffset + i)]);
      const ImVec4& clip = command.ClipRect;
      // ClipRect holds left, top, right and bottom, counted from the top; the call takes a corner
      // counted from the bottom, and a size. With height 600, (10, 20, 110, 70) becomes (10, 530,
      // 100, 50).
      calls.push_back({.shader = Shader::Find("Graphic"),
                       .texture = letters,
                       .clip = Rect{clip.x, height - clip.w, clip.z - clip.x, clip.w - clip.y},
                       .mesh = mesh,
                       .firstIndex = firstIndex + int(command.IdxOffset),
                       .indexCount = int(command.ElemCount)});
    }
  }
  device.WriteMesh(mesh, vertices, indices);

  Pass pass;
  pass.area = {0, 0, width, height};
  pass.clearDepth = false;
  // Maps x from 0..width to -1..1 and y from 0..height to 1..-1, so y grows downwards.
  pass.viewProjection.m = {2 / width, 0, 0, 0, 0, -2 / height, 0, 0, 0, 0, 1, 0, -1, 1, 0, 1};
  const Instance instance;
  device.Begin(pass);
  device.Draw(calls, {&instance, 1});
  device.End();
}

}  // namespace GantryEngine

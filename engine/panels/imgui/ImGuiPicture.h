#pragma once

#include "engine/drawing/GraphicsDevice.h"

struct ImDrawData;
struct ImFont;

namespace GantryEngine {

/// Brings what Dear ImGui has drawn onto the screen, and has its fonts.
class ImGuiPicture {
public:
  explicit ImGuiPicture(GraphicsDevice& graphics);
  ~ImGuiPicture();
  ImGuiPicture(const ImGuiPicture&) = delete;
  ImGuiPicture& operator=(const ImGuiPicture&) = delete;

  /// Makes the fonts sharp at this size. Not while Dear ImGui draws.
  void SetFontSize(int pixels);
  ImFont* GetFont(bool bold) const { return bold ? boldFont : plainFont; }

  void Draw(const ImDrawData& drawn);

private:
  GraphicsDevice& device;
  unsigned mesh;
  unsigned letters = 0;
  int fontSize = 0;
  ImFont* plainFont = nullptr;
  ImFont* boldFont = nullptr;
};

}  // namespace GantryEngine

#pragma once

#include "engine/ui/Image.h"
#include "foundation/Engine.h"

namespace Solvane {

/// An image whose sprite is one half or quarter of a symmetric picture. A change shows at the next rebuild.
class UIImageExtended final : public Image {
public:
  static void Describe(Class<UIImageExtended>& c);

  /// Whether the sprite fills the left half, and its mirror image the right one.
  bool MirrorHorizontal() const { return mirrorHorizontal; }
  void SetMirrorHorizontal(bool value) { mirrorHorizontal = value; }
  /// Whether the sprite fills the upper half, and its mirror image the lower one.
  bool MirrorVertical() const { return mirrorVertical; }
  void SetMirrorVertical(bool value) { mirrorVertical = value; }

  /// Squeezes a mesh into its half or quarter and adds the mirror images.
  void UpdateMirror(CanvasMesh& mesh) const;

protected:
  void BuildMesh(CanvasMesh& built) override;

private:
  bool mirrorHorizontal = false;
  bool mirrorVertical = false;
};

}  // namespace Solvane

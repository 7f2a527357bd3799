/*
 * Draws a region of a texture as one quad over the whole rectangle. The mesh depends on region,
 * colour and rectangle but not on the texture, so SetTexture leaves it alone.
 */
#include "engine/ui/RawImage.h"

#include "engine/registry/Class.h"
#include "engine/ui/MeshEffect.h"

namespace GantryEngine {

void RawImage::SetUVRect(Rect value) {
  uvRect = value;
  Rebuild();
}

void RawImage::BuildMesh(CanvasMesh& built) {
  AddQuad(built, GetRectTransform().GetRect(), uvRect, Color32::From(GetColor()));
}

void RawImage::Describe(Class<RawImage>& c) {
  c.Name("GantryEngine.RawImage").Extends<Graphic>();
  c.Property<&RawImage::GetTexture, &RawImage::SetTexture>("texture").Authored();
  c.Property<&RawImage::GetUVRect, &RawImage::SetUVRect>("uvRect").Authored();
}

}  // namespace GantryEngine

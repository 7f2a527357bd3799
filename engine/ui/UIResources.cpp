/*
 * Makes the UI toolkit known to the engine: one function registers its types, the other ties file
 * extensions to the loaders of sprites and fonts.
 */
#include "engine/ui/UIResources.h"

#include <algorithm>

#include "engine/registry/Registry.h"
#include "engine/resources/Resources.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/text/Text.h"

namespace GantryEngine {

void RegisterUI(Registry& registry) {
  registry.Add<Sprite>();
  registry.Add<Font>();
  registry.Add<RectTransform>();
  registry.Add<Canvas>();
  registry.Add<CanvasGroup>();
  registry.Add<RectMask>();
  registry.Add<Graphic>();
  registry.Add<Image>();
  registry.Add<RawImage>();
  registry.Add<Text>();
  registry.Add<MeshEffect>();
  registry.Add<ContentSize>();
  registry.Add<LayoutSize>();
  registry.Add<LayoutGroup>();
  registry.Add<LinearLayout>();
  registry.Add<HorizontalLayout>();
  registry.Add<VerticalLayout>();
  registry.Add<GridLayout>();
}

void AddUIKinds(Resources& resources, int displayHeight) {
  // Never below 1: for a HEIGHT of 1920, a display of 2880 gives 1.5, but one of 1280 gives 1
  // instead of 0.67.
  const float density = std::max(1.0F, float(displayHeight) / Canvas::HEIGHT);
  // The loader copies density, as it may run after this function has returned. For a PNG,
  // Sprite::Read replaces it with 1.
  for (const char* const extension : {"svg", "png"})
    resources.AddKind<Sprite>(extension,
                              [density](const ResourceFile& file) { return Sprite::Read(file, density); });
  resources.AddKind<Font>("font", Font::Read);
}

}  // namespace GantryEngine

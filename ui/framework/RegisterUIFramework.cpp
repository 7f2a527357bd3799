#include "ui/framework/RegisterUIFramework.h"

#include "ui/framework/UIPanel.h"
#include "ui/framework/effects/TessellationVertexEffect.h"
#include "ui/framework/effects/UIGradient.h"
#include "ui/framework/effects/UIImageExtended.h"
#include "ui/framework/effects/UIMeshMask.h"
#include "ui/framework/effects/UIStroke.h"
#include "ui/framework/tweens/Tweeners.h"

namespace Solvane {

void RegisterUIFramework(Registry& r) {
  r.Add<UIPanel>();

  r.Add<Tweener>();
  r.Add<TweenAlpha>();
  r.Add<TweenCanvasGroupAlpha>();
  r.Add<TweenPosition>();
  r.Add<TweenRotation>();
  r.Add<TweenScale>();

  r.Add<UIStroke>();
  r.Add<UIGradient>();
  r.Add<TessellationVertexEffect>();
  r.Add<UIImageExtended>();
  r.Add<UIMeshMask>();
}

}  // namespace Solvane

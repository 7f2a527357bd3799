/*
 * Enters the types of the UI framework in the registry, group by group: the manager and the
 * elements, their parameters and event arguments, the widgets, the tweens and the graphic effects.
 * UIBase comes before AnimatedUIBase, which names it as its base.
 */
#include "ui/framework/RegisterUIFramework.h"

#include "ui/framework/UIManager.h"
#include "ui/framework/effects/TessellationVertexEffect.h"
#include "ui/framework/effects/UIGradient.h"
#include "ui/framework/effects/UIImageExtended.h"
#include "ui/framework/effects/UIMeshMask.h"
#include "ui/framework/effects/UIStroke.h"
#include "ui/framework/interactables/InteractableId.h"
#include "ui/framework/tweens/Tweeners.h"
#include "ui/framework/widgets/AnimationEventHandler.h"
#include "ui/framework/widgets/PixelDragThreshold.h"
#include "ui/framework/widgets/TutorialTargetWidget.h"
#include "ui/framework/widgets/UIDoubleButtons.h"
#include "ui/framework/widgets/UIFillBySize.h"
#include "ui/framework/widgets/UIUnscaled.h"

namespace Solvane {

void RegisterUIFramework(Registry& r) {
  r.Add<UIManager>();
  r.Add<UIManagerFactory>();
  r.Add<UIPanel>();
  r.Add<UIBase>();
  r.Add<AnimatedUIBase>();
  r.Add<UIScreen>();
  r.Add<UIPopup>();
  r.Add<UITooltip>();
  r.Add<UIMessage>();
  r.Add<UITutorialWidget>();

  // UIManager hands the parameters of popups, tooltips, messages and tutorial widgets to
  // UIBase::Init as pointers to UIBaseParameters; ParametersAs casts them back to the class that
  // an element expects.
  r.Add<UIBaseParameters>();
  r.Add<UIPopupParameters>();
  r.Add<UITooltipParameters>();
  r.Add<UIMessageParameters>();
  r.Add<UITutorialWidgetParameters>();
  // Messages have no arguments here, because UIManager::ShowMessage raises no event.
  r.Add<ShowScreenEventArgs>();
  r.Add<ShowPopupEventArgs>();
  r.Add<ShowTooltipEventArgs>();
  r.Add<ShowTutorialWidgetEventArgs>();
  r.Add<ClosePopupEventArgs>();
  // UIState is an enum and has no Describe function in which to set its name, as UIBase does, so
  // the name is passed here.
  r.Add<UIState>("Solvane.UI.UIState");
  r.Add<UIScreenShowMode>("Solvane.UI.UIScreenShowMode");
  r.Add<UIPopupResult>("Solvane.UI.UIPopupResult");

  r.Add<InteractableId>();
  r.Add<ClickEventListener>();
  r.Add<DragEventsListener>();
  r.Add<UIDoubleButtonSelect>();
  r.Add<UIDoubleButtonToggle>();
  r.Add<UIFillBySize>();
  r.Add<UIUnscaled>();
  r.Add<AnimationEventHandler>();
  r.Add<TutorialTargetWidget>();
  // This one lives in the namespace Game, hence the qualified name.
  r.Add<Game::PixelDragThreshold>();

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

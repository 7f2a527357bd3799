/*
 * Hands the shared widget, popup, card and picture classes to the given registry, one Add for a
 * class. It keeps no state of its own. Names and fields are set in a class's own Describe, as
 * CardUI and CardRarityUI show, so a new field is added there and a new class here.
 */
#include "ui/common/RegisterCommonUI.h"

#include "ui/common/cards/CardRarityUI.h"
#include "ui/common/cards/CardUI.h"
#include "ui/common/cards/CardUIData.h"
#include "ui/common/cards/StatsTooltip.h"
#include "ui/common/pictures/ChestUIIcon.h"
#include "ui/common/pictures/Globe.h"
#include "ui/common/pictures/PlanetHolderUI.h"
#include "ui/common/popups/CharacterDialogPopup.h"
#include "ui/common/popups/FloatingMessage.h"
#include "ui/common/popups/MessagePopup.h"
#include "ui/common/popups/UpdateGamePopup.h"
#include "ui/common/popups/WaitingServerPopup.h"
#include "ui/common/widgets/ButtonHitarea.h"
#include "ui/common/widgets/ColorByButtonState.h"
#include "ui/common/widgets/ContainerTabUI.h"
#include "ui/common/widgets/HideableUIElement.h"
#include "ui/common/widgets/Shaker.h"

namespace Game {

void RegisterCommonUI(Registry& r) {
  r.Add<Animable>();
  r.Add<ButtonHitarea>();
  r.Add<ColorByButtonState>();
  r.Add<ContainerTabUI>();
  r.Add<HideableUIElement>();
  r.Add<Shaker>();

  r.Add<CharacterDialogPopup>();
  r.Add<CharacterDialogPopupParameters>();
  r.Add<FloatingMessage>();
  r.Add<MessagePopup>();
  r.Add<MessagePopupButton>();
  r.Add<UpdateGamePopup>();
  r.Add<WaitingServerPopup>();

  r.Add<CardUI>();
  r.Add<CardUIData>();
  r.Add<CardsContainerUI>();
  r.Add<CardProgressBarUI>();
  // The abstract base goes in beside the four widgets that name it in Extends; it has a
  // description but cannot be instantiated.
  r.Add<CardRarityUI>();
  r.Add<CardRarityColor>();
  r.Add<CardRaritySprite>();
  r.Add<CardRarityContainer>();
  r.Add<CardRarityText>();
  r.Add<StatsTooltip>();
  r.Add<StatsTooltipItem>();

  r.Add<ChestUIIcon>();
  r.Add<ChestUIIconFactory>();
  r.Add<Globe>();
  r.Add<PlanetHolderUI>();
}

}  // namespace Game

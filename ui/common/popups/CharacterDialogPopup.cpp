/*
 * Shows a queue of dialog lines in a balloon, one per tap, and closes the popup after the last.
 * Enter waits with the balloon hidden and then shows the first line, and each tap on the blocker
 * asks for the next. Once none is left, Exit hides the balloon, waits and closes. A queue that is
 * still empty when Enter's wait ends leads straight to Exit.
 */
#include "ui/common/popups/CharacterDialogPopup.h"

#include "foundation/localization/GameLocalizationManager.h"
#include "foundation/sound/SoundManager.h"

namespace Game {

void CharacterDialogPopupParameters::Describe(Class<CharacterDialogPopupParameters>& c) {
  c.Name("Game.UI.CharacterDialogPopupParameters").Extends<UIPopupParameters>();
  c.Field<&CharacterDialogPopupParameters::dialogs>("dialogs");
}

void CharacterDialogPopup::Describe(Class<CharacterDialogPopup>& c) {
  using Self = CharacterDialogPopup;
  c.Name("Game.UI.CharacterDialogPopup").Extends<UIPopup>();
  c.Field<&Self::balloonContainer>("balloonContainer").Field<&Self::text>("text");
  c.Field<&Self::lineSound>("lineSound").Field<&Self::tapSound>("tapSound");
  c.Field<&Self::enterDuration>("enterDuration").Field<&Self::exitDuration>("exitDuration");
}

// The values are not matched to the ids one by one: every line gets the whole list.
void CharacterDialogPopup::SetDialogs(std::vector<std::string> ids, std::vector<std::string> values) {
  dialogIds = std::move(ids);
  parameters = std::move(values);
}

void CharacterDialogPopup::OnBlockerClicked() {
  // A tap while the balloon is away would skip a line that nobody has seen.
  if (!balloonContainer->Active()) return;
  SoundManager::Instance()->PlayUISound(tapSound);
  ShowNextDialog();
}

Routine CharacterDialogPopup::Enter() {
  balloonContainer->SetActive(false);
  co_yield Seconds{enterDuration};
  balloonContainer->SetActive(true);
  ShowNextDialog();
}

Routine CharacterDialogPopup::Exit() {
  // With the balloon hidden, OnBlockerClicked ignores taps during the wait, so they cannot start a
  // second Exit.
  balloonContainer->SetActive(false);
  co_yield Seconds{exitDuration};
  ClosePopup(UIPopupResult::Cancel);
}

void CharacterDialogPopup::ShowNextDialog() {
  if (dialogIds.empty()) {
    StartRoutine(Exit());
    return;
  }
  text->SetText(GameLocalizationManager::Instance()->GetText(dialogIds.front(), parameters));
  SoundManager::Instance()->PlayUISound(lineSound);
  dialogIds.erase(dialogIds.begin());
}

}  // namespace Game

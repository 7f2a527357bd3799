#pragma once

#include "engine/sound/AudioClip.h"
#include "engine/ui/text/Text.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/UIPopup.h"

namespace Game {

class CharacterDialogPopupParameters : public UIPopupParameters {
public:
  static void Describe(Class<CharacterDialogPopupParameters>& c);

  std::vector<std::string> dialogs;  // not read by the popup: see SetDialogs
};

/// The captain's speech balloon. Each tap shows the next line, and the tap after the last one closes it.
class CharacterDialogPopup final : public UIPopup {
public:
  static void Describe(Class<CharacterDialogPopup>& c);

  /// Sets the text keys of the lines, and the values of @%1, @%2 … in all of them. Call it right after
  /// opening.
  void SetDialogs(std::vector<std::string> ids, std::vector<std::string> values = {});

  Ref<SceneNode> balloonContainer;
  Ref<Text> text;
  Ref<AudioClip> lineSound, tapSound;  // when a line appears, and when it is tapped away
  float enterDuration = 0;             // seconds before the first line
  float exitDuration = 0;              // seconds between the last tap and the closing

protected:
  void OnPopupInit(const UIPopupParameters* /*parameters*/) override { StartRoutine(Enter()); }
  void OnBlockerClicked() override;

private:
  Routine Enter();
  Routine Exit();
  void ShowNextDialog();

  std::vector<std::string> dialogIds;  // still to be shown
  std::vector<std::string> parameters;
};

}  // namespace Game

#pragma once

#include "devtools/CyclicSelection.h"
#include "engine/ui/text/Text.h"
#include "menus/cards/CardInfoPreview.h"
#include "ui/framework/UIPopup.h"
#include "ui/framework/UIScreen.h"
#include "ui/framework/widgets/UIDoubleButtons.h"

namespace Game {

/// Steps through the previews of all cards and plays their animations, in either team's colours. Card and
/// team are remembered between runs.
class AnimationsTestCardInfoPopup final : public UIPopup {
public:
  static constexpr const char* POPUP_NAME = "AnimationsTestCardInfoPopup";

  static void Describe(Class<AnimationsTestCardInfoPopup>& c);

private:
  void OnPopupAwake() override;
  void OnPopupInit(const UIPopupParameters* parameters) override;
  /// The preview that is shown, or none.
  Ref<CardPreview> GetPreview() const { return model3D ? model3D->GetCardPreview() : nullptr; }
  void StepCard(int step);
  void ShowSelectedCard();
  void OnTeamChanged(bool user);
  void Play(void (CardPreview::*animation)());
  /// Copies the view's camera into the preview's loaded template, which lasts until the client ends.
  void SaveCamera();

  Ref<CardInfoPreview> model3D;
  Ref<Button> buttonPrev, buttonNext, spawnBtn, idleActionBtn, saveCameraBtn;
  Ref<UIDoubleButtonToggle> teamToggle;
  Ref<SceneNode> unitsAmountContainer;
  Ref<Text> unitsAmountTxt;

  CyclicSelection<GameCatalog::CardDefinition> cards;
  bool userTeam = true;
};

/// The screen behind the popup, which it opens once.
class AnimationsTestScreen final : public UIScreen {
public:
  static void Describe(Class<AnimationsTestScreen>& c);

private:
  void OnInit(const UIBaseParameters* parameters) override;

  Ref<AnimationsTestCardInfoPopup> popup;
};

}  // namespace Game

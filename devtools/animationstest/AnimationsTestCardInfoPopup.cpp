/*
 * Shows one card at a time as a 3D preview with its rarity, unit count and labels, and keeps the
 * chosen card and team in the preferences. Opening the popup restores both before it draws. The
 * buttons then either change the selection and redraw through ShowSelectedCard, or act on the live
 * preview, which may be missing. SaveCamera works the other way and carries the view's camera into
 * the preview's blueprint. The screen at the end only opens the popup.
 */
#include "devtools/animationstest/AnimationsTestCardInfoPopup.h"

#include "engine/preferences/Preferences.h"
#include "engine/ui/Canvas.h"
#include "foundation/localization/LocalizationHelper.h"
#include "foundation/utils/LetterCase.h"
#include "model/views/CardViewDefinition.h"
#include "ui/common/cards/CardRarityUI.h"
#include "ui/common/popups/FloatingMessage.h"
#include "ui/framework/UIManager.h"

namespace Game {

namespace {

constexpr const char* PREVIEW_CARD_KEY = "selectedAnimationTestCardId";
constexpr const char* PREVIEW_TEAM_KEY = "animationTestUserTeam";

}  // namespace

void AnimationsTestCardInfoPopup::Describe(Class<AnimationsTestCardInfoPopup>& c) {
  using P = AnimationsTestCardInfoPopup;
  c.Name("Game.UI.AnimationsTestCardInfoPopup").Extends<UIPopup>().Field<&P::model3D>("model3D");
  c.Field<&P::buttonPrev>("buttonPrev").Field<&P::buttonNext>("buttonNext");
  c.Field<&P::spawnBtn>("spawnBtn").Field<&P::idleActionBtn>("idleActionBtn");
  c.Field<&P::saveCameraBtn>("saveCameraBtn").Field<&P::teamToggle>("teamToggle");
  c.Field<&P::unitsAmountContainer>("UnitsAmountContainer").Field<&P::unitsAmountTxt>("UnitsAmountTxt");
}

void AnimationsTestCardInfoPopup::OnPopupAwake() {
  buttonPrev->onClick.Add(this, [this] { StepCard(-1); });
  buttonNext->onClick.Add(this, [this] { StepCard(1); });
  teamToggle->onValueChanged.Add(this, [this](bool user) { OnTeamChanged(user); });
  idleActionBtn->onClick.Add(this, [this] { Play(&CardPreview::IdleAction); });
  spawnBtn->onClick.Add(this, [this] { Play(&CardPreview::Spawn); });
  saveCameraBtn->onClick.Add(this, [this] { SaveCamera(); });
}

void AnimationsTestCardInfoPopup::OnPopupInit(const UIPopupParameters*) {
  // A saved id that matches no card in the list selects the first one.
  cards.Reset(GetCardsSortedById(), GetPreferences().GetText(PREVIEW_CARD_KEY));
  // Without a stored value the team is the user's. A stored number other than 1 means the other
  // team.
  userTeam = GetPreferences().GetInt(PREVIEW_TEAM_KEY, 1) == 1;
  teamToggle->ForceValue(userTeam);
  ShowSelectedCard();
}

void AnimationsTestCardInfoPopup::StepCard(int step) {
  cards.Step(step);
  // Stored at each step, so that the popup opens with this card next time.
  GetPreferences().SetText(PREVIEW_CARD_KEY, cards.Get().GetId());
  GetPreferences().Save();
  ShowSelectedCard();
}

void AnimationsTestCardInfoPopup::ShowSelectedCard() {
  const GameCatalog::CardDefinition& card = cards.Get();
  // Index 0 is the level that the labels below call 1. The pointer is dereferenced unchecked,
  // which relies on GetCardsSortedById leaving out cards without levels.
  const GameCatalog::CardLevelDefinition& level = *card.GetLevelDefinition(0);
  model3D->Init({&card, &level});
  // The team is applied after Init for each card, since it is set on the preview and not on the
  // model that holds it.
  if (const auto preview = GetPreview()) preview->SetTeam(userTeam);

  UIUtils::SetRarityUI(*this, card.GetCardRarity());
  unitsAmountContainer->SetActive(level.GetUnitsAmount() > 1);
  unitsAmountTxt->SetText(std::to_string(level.GetUnitsAmount()));
  const NamedValues values{{"cardId", card.GetId()},
                           {"level", 1},
                           {"energyCost", card.GetEnergyCost()},
                           {"cardRarity", ToLower(EnumText(card.GetCardRarity()))}};
  for (const auto& panel : GetPanelNodes()) LocalizationHelper::RefreshLabels(*panel, values);
}

void AnimationsTestCardInfoPopup::OnTeamChanged(bool user) {
  const auto preview = GetPreview();
  // Without a preview, neither userTeam nor the stored team changes.
  if (!preview) return;
  userTeam = user;
  preview->SetTeam(userTeam);
  GetPreferences().SetInt(PREVIEW_TEAM_KEY, userTeam ? 1 : 0);
  GetPreferences().Save();
}

// Takes a pointer to a member function, so that one null check serves both buttons:
// &CardPreview::Spawn ends up as a call of Spawn on the current preview.
void AnimationsTestCardInfoPopup::Play(void (CardPreview::*animation)()) {
  const auto preview = GetPreview();
  if (!preview) return;
  model3D->ResetIdleActionTime();
  std::invoke(animation, *preview);
}

// Looks up all it needs before it changes anything, so an early return leaves the blueprint as it
// was.
void AnimationsTestCardInfoPopup::SaveCamera() {
  const Ref<Camera> previewCamera = GetPreview() ? GetPreview()->GetPreviewCamera() : nullptr;
  if (!previewCamera) return GetLog().Error("No camera found for current card preview.");
  const auto blueprint = CardPreviewFactory::Instance()->GetBlueprint(cards.Get().GetView()->GetPreview());
  if (!blueprint) return GetLog().Error("No blueprint found for current card preview.");
  const auto stored = blueprint->GetComponentBelow<Camera>(true);
  if (!stored) return;
  const auto canvas = model3D->GetNode().GetComponentInParents<Canvas>();
  const Ref<Camera> view = canvas ? canvas->GetCamera() : nullptr;
  if (!view) return GetLog().Info("NO CANVAS");

  model3D->ResetRotation();
  // The preview's camera converts the pose: it takes the view's world position and rotation, and
  // its local values are then stored. With an unrotated, unscaled parent at x = 10 and the view at
  // x = 12, the stored x is 2.
  Transform& place = previewCamera->GetTransform();
  place.SetPosition(view->GetTransform().GetPosition());
  place.SetRotation(view->GetTransform().GetRotation());
  stored->GetTransform().SetLocalPosition(place.GetLocalPosition());
  stored->GetTransform().SetLocalRotation(place.GetLocalRotation());
  // These values don't depend on a parent, so they are copied directly.
  stored->fieldOfView = view->fieldOfView;
  stored->nearClipPlane = view->nearClipPlane;
  stored->farClipPlane = view->farClipPlane;

  GetLog().Info("Camera settings saved! Blueprint changes will be saved after leaving playmode");
  FloatingMessage::ShowFloatingMessage("FloatingMessage", "TTID_camera_settings_saved",
                                       Vector3{0, 20, 0} * Canvas::SCALE);
}

void AnimationsTestScreen::Describe(Class<AnimationsTestScreen>& c) {
  c.Name("Game.UI.AnimationsTestScreen").Extends<UIScreen>().Field<&AnimationsTestScreen::popup>("popup");
}

void AnimationsTestScreen::OnInit(const UIBaseParameters* parameters) {
  UIScreen::OnInit(parameters);
  using Popup = AnimationsTestCardInfoPopup;
  // A popup from an earlier OnInit is kept, so that no second one opens over it.
  if (!popup) popup = UIManager::Instance()->ShowPopup<Popup>(Popup::POPUP_NAME);
}

}  // namespace Game

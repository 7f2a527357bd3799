/*
 * Builds the reaction panel with one button per message type, and runs the captains' bubbles. A
 * click passes from the button through the callback that the selector gave it to the selector's
 * own callback, and then the panel closes. Label and face both follow from the message type: the
 * label through its lower-case text, the face through its number as an index.
 */
#include "battle/hud/Reactions.h"

#include "engine/resources/Instantiate.h"
#include "foundation/localization/LocalizationHelper.h"
#include "foundation/sound/SoundManager.h"
#include "foundation/utils/LetterCase.h"
#include "ui/framework/widgets/GantryUIUtils.h"

namespace Game {

using GameBattle::BattleMessageType;

namespace {

// Supplies both the buttons of the panel and the upper limit that ShowReaction checks.
constexpr auto ALL_REACTIONS = EnumTable(BattleMessageType{});

void RefreshReactionLabels(const SceneNode& node, BattleMessageType type) {
  LocalizationHelper::RefreshLabels(node, NamedValues{{"messageType", ToLower(EnumText(type))}});
}

}  // namespace

void ReactionFace::Describe(Class<ReactionFace>& c) {
  c.Name("Game.UI.ReactionFace").Extends<Component>();
  c.Field<&ReactionFace::image>("image").Field<&ReactionFace::faces>("faces");
}

void ReactionFace::Show(BattleMessageType type) {
  // A type beyond the end of the list leaves the sprite as it was. With four faces, index 3 is
  // shown and index 4 changes nothing.
  if (const auto index = std::size_t(type); index < faces.size()) image->SetSprite(faces[index]);
}

void ReactionButton::Describe(Class<ReactionButton>& c) {
  c.Name("Game.UI.ReactionButton").Extends<Component>();
  c.Field<&ReactionButton::button>("button").Field<&ReactionButton::interactableId>("interactableId");
  c.Field<&ReactionButton::face>("face");
}

void ReactionButton::OnCreate() {
  button->onClick.Add(this, [this] {
    // Both members are read at the click, so the handler can be bound before Init has set them.
    if (onClick) onClick(messageType);
  });
}

void ReactionButton::Init(BattleMessageType type, ReactionCallback callback) {
  messageType = type;
  onClick = std::move(callback);
  // Adds to the id that is already there, so a second Init would append a second suffix.
  interactableId->id += interactableId->GetComponentId() + " [" + EnumText(type) + "]";
  RefreshReactionLabels(GetNode(), type);
  face->Show(type);
}

void ReactionsSelector::Describe(Class<ReactionsSelector>& c) {
  c.Name("Game.UI.ReactionsSelector").Extends<Component>();
  c.Field<&ReactionsSelector::toggleReactionsButton>("toggleReactionsButton");
  c.Field<&ReactionsSelector::blocker>("blocker").Field<&ReactionsSelector::container>("container");
  c.Field<&ReactionsSelector::buttonBlueprint>("buttonBlueprint").Field<&ReactionsSelector::grid>("grid");
  c.Property<&ReactionsSelector::Visible>("Visible");
}

void ReactionsSelector::OnCreate() {
  toggleReactionsButton->onClick.Add(this, [this] { SetVisible(!visible); });
  SetVisible(false);
  for (const auto& reaction : ALL_REACTIONS) {
    const Ref<ReactionButton> button = Instantiate(buttonBlueprint, &*grid);
    button->Init(reaction.value, Bound(this, [this](BattleMessageType type) { OnReactionChosen(type); }));
  }
}

void ReactionsSelector::SetVisible(bool value) {
  visible = value;
  blocker->SetActive(visible);
  container->SetActive(visible);
}

void ReactionsSelector::OnReactionChosen(BattleMessageType type) {
  if (onReactionClicked) onReactionClicked(type);
  SetVisible(false);
}

void CaptainReaction::Describe(Class<CaptainReaction>& c) {
  c.Name("Game.UI.CaptainReaction").Extends<Component>();
  c.Field<&CaptainReaction::container>("container").Field<&CaptainReaction::face>("face");
  c.Field<&CaptainReaction::sound>("sound").Property<&CaptainReaction::Visible>("Visible");
}

void CaptainReaction::ShowReaction(BattleMessageType type) {
  // Returns before anything changes, so a bubble that is already showing keeps its own timer.
  if (std::size_t(type) >= ALL_REACTIONS.size()) return;
  // Ends the wait of the previous reaction. Otherwise one shown 2 seconds after another would
  // vanish 1 second later, when the first 3 seconds ran out.
  StopAllRoutines();
  SetVisible(false);
  GantryUIUtils::ResetTweens(*container, true);
  RefreshReactionLabels(GetNode(), type);
  face->Show(type);
  SetVisible(true);
  SoundManager::Instance()->PlayUISound(sound);
  StartRoutine(HideLater());
}

Routine CaptainReaction::HideLater() {
  co_yield Seconds{SHOWN_SECONDS};
  SetVisible(false);
}

}  // namespace Game

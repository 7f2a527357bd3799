// Steps that find things in the menus, for other steps to wait on, change or point at. A card, chest or
// button that is not found leaves its output as it was.

#include "battle/hud/BattleScreen.h"
#include "battle/hud/LoadingBattleScreen.h"
#include "foundation/utils/LetterCase.h"
#include "menus/deck/MainScreenTabDeck.h"
#include "menus/home/MainScreenTabHome.h"
#include "menus/main/LoadingScreen.h"
#include "menus/shop/MainScreenTabShop.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "scripting/steps/GameSteps.h"
#include "scripting/steps/StepUtils.h"

namespace Game {

namespace {

/// Writes the deck tab's first widget whose card passes a test: of the deck, or else of the other owned
/// cards.
template <class F>
void WriteFirstDeckTabCard(SubTask& step, F passes) {
  // No tab was found, so the step ends and "card" keeps the value it had.
  const auto tab = FindMainScreenTab<MainScreenTabDeck>();
  if (!tab) return;
  // The deck is searched to its end before the other owned cards, so a card in the deck wins even
  // if an owned one would pass too. The return inside the loops leaves both of them at the first
  // match.
  for (const auto& list : {tab->deckCardsContainer, tab->ownedCardsContainer})
    for (const Ref<DeckCardUI>& card : list->GetUIItems())
      if (card && passes(*card->GetItem().GetDefinition())) return step.SetParameterValue("card", card);
}

void GetDeckCard(SubTask& step) {
  // The id is optional and read once, before the search; the test refers to it by reference, which
  // holds because the search is over before this function returns.
  const auto id = step.TryGetParameterValue<std::string>("cardId");
  WriteFirstDeckTabCard(step, [&id](const ICardDefinition& card) { return MatchesOrAny(id, card.GetId()); });
}

void GetUpgradeableCard(SubTask& step) {
  // This step takes no id, so the card written is simply the first in display order that has
  // enough parts.
  WriteFirstDeckTabCard(
      step, [](const ICardDefinition& card) { return CardUtils::HasEnoughCardPartsToUpgrade(card); });
}

void GetHomeChest(SubTask& step) {
  // The chest is matched by its type, not by an id of the single chest, so with two chests of one
  // type in the slots the earlier slot is written.
  const auto id = step.TryGetParameterValue<std::string>("chestId");
  const auto tab = FindMainScreenTab<MainScreenTabHome>();
  if (!tab) return;
  for (const Ref<ChestUI>& slot : tab->chestsContainer->GetUIItems())
    if (slot && MatchesOrAny(id, slot->GetItem()->GetChestType()))
      return step.SetParameterValue("chest", slot);
}

void GetMainScreenTab(SubTask& step) {
  const std::string name = ToLower(step.GetParameterValue<std::string>("tabName"));
  // Without a main screen the output stays untouched. With one, the lookup's result is written as
  // it is, even if it is null. An unknown tab name matches no line below and writes nothing.
  if (!FindActiveScreen<MainScreen>()) return;
  if (name == "home") step.SetParameterValue("tab", FindMainScreenTab<MainScreenTabHome>());
  if (name == "deck") step.SetParameterValue("tab", FindMainScreenTab<MainScreenTabDeck>());
  if (name == "shop") step.SetParameterValue("tab", FindMainScreenTab<MainScreenTabShop>());
}

void GetPlayerName(SubTask& step) {
  step.SetParameterValue("playerName", GamePlayer::GameData::GetPlayer()->GetName());
}

void GetScreen(SubTask& step) {
  // Lower case makes "LoadingBattle" and "loadingbattle" the same name; the names compared below
  // must therefore stay in lower case.
  const std::string name = ToLower(step.GetParameterValue<std::string>("screenName"));
  // The result is written without a test, so asking for a screen that is not active replaces the
  // old output. Only an unknown name leaves it alone.
  if (name == "main") step.SetParameterValue("screen", FindActiveScreen<MainScreen>());
  if (name == "battle") step.SetParameterValue("screen", FindActiveScreen<BattleScreen>());
  if (name == "loading") step.SetParameterValue("screen", FindActiveScreen<LoadingScreen>());
  if (name == "loadingbattle") step.SetParameterValue("screen", FindActiveScreen<LoadingBattleScreen>());
}

void GetUIButton(SubTask& step) {
  const auto buttonId = step.TryGetParameterValue<std::string>("buttonId");
  // The clickable's id is read only when there is no button id, so a script must give one of the
  // two; if it gives both, the button id wins.
  const auto clickableId = buttonId.empty() ? step.GetParameterValue<std::string>("clickableId") : "";
  for (const UIInteractablesContainer* controls : GetInteractablesInScope(step)) {
    const Value found =
        buttonId.empty() ? Value(controls->GetClickListener(clickableId)) : controls->GetButton(buttonId);
    // A miss in one container moves on to the next, so the order of the containers decides between
    // controls that share an id.
    if (found.Alive()) return step.SetParameterValue("button", found);
  }
}

// Each row gives the step's name, its parameters and its function. A "!" marks a parameter that
// the function reads or writes without the Try variant; clickableId has none because it is needed
// only when buttonId is empty.
constexpr StepRow UI_LOOKUP_STEPS[] = {
    {"GetDeckCardSubTask", "cardId card!", GetDeckCard},
    {"GetHomeChestSubTask", "chestId chest!", GetHomeChest},
    {"GetMainScreenTabSubTask", "tabName! tab!", GetMainScreenTab},
    {"GetPlayerNameSubTask", "playerName!", GetPlayerName},
    {"GetScreenSubTask", "screenName! screen!", GetScreen},
    {"GetUIButtonSubTask", "buttonId clickableId screen popup button!", GetUIButton},
    {"GetUpgradeableCardSubTask", "card!", GetUpgradeableCard},
};

}  // namespace

void AddUILookupSteps() { AddSteps("Game.Tasks", UI_LOOKUP_STEPS); }

}  // namespace Game

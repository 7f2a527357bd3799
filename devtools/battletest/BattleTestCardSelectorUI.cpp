/*
 * Lets a tester step through the card catalog and each card's levels, and drag the shown card into
 * the battle. A click on a step button writes the choice to the preferences and then calls
 * UpdateSelection, which reads the level back from there, finds or builds the Card and refreshes
 * the view and its labels. Init must come before any step, since it fills the list that the click
 * handlers work on.
 */
#include "devtools/battletest/BattleTestCardSelectorUI.h"

#include "battle/hud/hand/BattleDeckUI.h"
#include "battle/rules/players/Card.h"
#include "battle/rules/powerups/PowerUpFactory.h"
#include "engine/preferences/Preferences.h"
#include "foundation/localization/LocalizationHelper.h"
#include "foundation/utils/LetterCase.h"
#include "ui/common/CountFromOne.h"

namespace Game {

// --- The card ---

void BattleTestCardUI::Describe(Class<BattleTestCardUI>& c) {
  c.Name("Game.UI.BattleTestCardUI").Extends<DraggableCardUI>();
}

void BattleTestCardUI::OnCreate() {
  DraggableCardUI::OnCreate();
  SetInitialPosition(GetTransform().GetPosition());
}

void BattleTestCardUI::SetData(Ref<BattleDeckUI> hand, PlayerTeam team) {
  deckUI = hand;
  playerTeam = team;
}

// The selection is cleared only after the base class has ended the drag, so whatever it does with
// the drop still comes first.
void BattleTestCardUI::OnEndDrag(PointerEvent& event) {
  DraggableCardUI::OnEndDrag(event);
  deckUI->ClearSelectedCard();
}

// --- The selector ---

void BattleTestCardSelectorUI::Describe(Class<BattleTestCardSelectorUI>& c) {
  using S = BattleTestCardSelectorUI;
  c.Name("Game.UI.BattleTestCardSelectorUI").Extends<Component>();
  c.Field<&S::cardUI>("cardUI").Field<&S::playerTeam>("playerTeam");
  c.Field<&S::buttonPrevCard>("buttonPrevCard").Field<&S::buttonNextCard>("buttonNextCard");
  c.Field<&S::buttonPrevLevel>("buttonPrevLevel").Field<&S::buttonNextLevel>("buttonNextLevel");
}

void BattleTestCardSelectorUI::OnCreate() {
  buttonPrevCard->onClick.Add(this, [this] { StepCard(-1); });
  buttonNextCard->onClick.Add(this, [this] { StepCard(1); });
  buttonPrevLevel->onClick.Add(this, [this] { StepLevel(-1); });
  buttonNextLevel->onClick.Add(this, [this] { StepLevel(1); });
}

void BattleTestCardSelectorUI::Init(Ref<BattleDeckUI> deckUI) {
  cardUI->SetData(deckUI, playerTeam);
  // The key begins with "Player" for Team1 and with "Opponent" otherwise, so two selectors of
  // different teams don't overwrite each other's choice.
  cards.Reset(GetCardsSortedById(), GetPreferences().GetText(GetCardKey()));
  UpdateSelection();
}

int BattleTestCardSelectorUI::CountLevels() const {
  return int(
      GameCatalog::Catalogs::Instance().GetCardsLevels().FindAllLevelsByCardId(cards.Get().GetId()).size());
}

void BattleTestCardSelectorUI::StepCard(int step) {
  cards.Step(step);
  GetPreferences().SetText(GetCardKey(), cards.Get().GetId());
  GetPreferences().Save();
  // The level is not carried over from the previous card: it is read from the new card's own key.
  UpdateSelection();
}

void BattleTestCardSelectorUI::StepLevel(int step) {
  GetPreferences().SetInt(GetLevelKey(), StepAround(selectedCardLevel, step, CountLevels()));
  GetPreferences().Save();
  UpdateSelection();
}

void BattleTestCardSelectorUI::UpdateSelection() {
  const GameCatalog::CardDefinition& definition = cards.Get();
  // The stored level may lie beyond the levels that the card has now. With 10 levels, a stored 12
  // becomes 9, the last index.
  selectedCardLevel = std::clamp(GetPreferences().GetInt(GetLevelKey()), 0, CountLevels() - 1);
  const ICardLevelDefinition& level = *definition.GetLevelDefinition(selectedCardLevel);

  // The lookup inserts a null pointer for a level that is shown for the first time. A build that
  // yields nothing leaves it null, so it is tried again on the next visit.
  std::shared_ptr<Card>& card = builtCards[&level];
  PowerUpFactory powerUpFactory;
  if (card == nullptr) card = CardFactory::GetCardFromDefinition(definition, level, powerUpFactory);
  cardUI->SetVisible(card != nullptr);  // an unfinished card may have no rule
  if (card != nullptr) cardUI->Init(*card);

  // Levels count from 0 in the code and from 1 on the label, so index 0 reads as level 1.
  LocalizationHelper::RefreshLabels(GetNode(),
                                    {{"cardId", definition.GetId()},
                                     {"level", selectedCardLevel + 1},
                                     {"energyCost", definition.GetEnergyCost()},
                                     {"rarity", ToLower(EnumText(definition.GetCardRarity()))},
                                     {"stadiumNumber", CountFromOne(definition.GetAvailableFromMapId())}});
}

}  // namespace Game

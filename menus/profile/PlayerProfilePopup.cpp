/*
 * Fills a popup with the public record of one player. Show wraps the player in parameters and
 * hands them to the UIManager; OnPopupInit later unwraps them and passes the same PlayerData to
 * one Init method for each section. The sections write to separate widgets, but several draw on
 * the same two values: the MMR picks both the trophies and the planet, and the level picks both
 * the number shown and the stats of the main ships. ShowFavoriteCard stands apart from this path
 * and can be called again to replace its card.
 */
#include "menus/profile/PlayerProfilePopup.h"

#include <algorithm>

#include "engine/registry/Format.h"
#include "foundation/localization/LocalizationHelper.h"
#include "menus/main/MenuUtils.h"
#include "model/catalogs/Catalogs.h"
#include "ui/common/CountFromOne.h"
#include "ui/framework/UIManager.h"

namespace Game {

using GamePlayer::PlayerData;

void PlayerProfilePopupUnitStats::Describe(Class<PlayerProfilePopupUnitStats>& c) {
  using Self = PlayerProfilePopupUnitStats;
  c.Name("Game.UI.PlayerProfilePopupUnitStats").Extends<Component>().Field<&Self::hp>("Hp");
  c.Field<&Self::attackSpeed>("AttackSpeed").Field<&Self::range>("Range").Field<&Self::damage>("Damage");
}

// Health and damage print in their own number format, while delay and range pass through float so
// that a pattern can limit their decimals.
void PlayerProfilePopupUnitStats::Init(const GameBattle::IUnitLevelDefinition& unitLevelDefinition) {
  hp->SetText(unitLevelDefinition.GetHealth().ToString());
  // One decimal is kept even when it is zero, so a delay of 2 reads "2.0". The figure is a delay,
  // so the smaller number belongs to the faster ship.
  attackSpeed->SetText(Format("{0:0.0}", std::array{Value(unitLevelDefinition.GetAttackDelay().ToFloat())}));
  // Rounded, since the fixed-point form of 2.4 reads "2.399902".
  range->SetText(Format("{0:0.##}", std::array{Value(unitLevelDefinition.GetAttackRange().ToFloat())}));
  damage->SetText(unitLevelDefinition.GetAttackDamage().ToString());
}

void PlayerProfilePopupCardUI::Describe(Class<PlayerProfilePopupCardUI>& c) {
  c.Name("Game.UI.PlayerProfilePopupCardUI").Extends<CardUI>();
}

void PlayerProfilePopup::Describe(Class<PlayerProfilePopup>& c) {
  using Self = PlayerProfilePopup;
  c.Name("Game.UI.PlayerProfilePopup").Extends<UIPopup>().Field<&Self::playerName>("playerName");
  c.Field<&Self::playerID>("playerID").Field<&Self::copyPlayerIdTextButton>("copyPlayerIdTextButton");
  c.Field<&Self::trophiesText>("trophiesText").Field<&Self::playerLevel>("playerLevel");
  c.Field<&Self::victories>("victories").Field<&Self::threePointsVictories>("threePointsVictories");
  c.Field<&Self::highestTrophies>("highestTrophies").Field<&Self::cardsFound>("cardsFound");
  c.Field<&Self::averageEnergyCost>("averageEnergyCost").Field<&Self::deckContainer>("deckContainer");
  c.Field<&Self::mothershipStats>("mothershipStats").Field<&Self::companionsStats>("companionsStats");
  c.Field<&Self::planetHolder>("planetHolder").Field<&Self::cardBlueprint>("cardBlueprint");
  c.Field<&Self::favoriteCardContainer>("favoriteCardContainer");
}

// The player must not be null, because OnPopupInit dereferences the pointer without a check.
// Moving it into the parameters keeps it alive for the popup without another copy here.
void PlayerProfilePopup::Show(std::shared_ptr<PlayerData> playerData,
                              OnPopupClosedDelegate popupClosedCallback) {
  PlayerProfilePopupParameters parameters;
  parameters.playerData = std::move(playerData);
  UIManager::Instance()->ShowPopup<PlayerProfilePopup>(POPUP_NAME, parameters,
                                                       std::move(popupClosedCallback));
}

void PlayerProfilePopup::OnPopupAwake() {
  copyPlayerIdTextButton->onClick.Add(this, [] { CopyPlayerId(); });
}

void PlayerProfilePopup::OnPopupInit(const PlayerProfilePopupParameters& parameters) {
  const PlayerData& player = *parameters.playerData;
  InitPlayerInfo(player);
  InitCurrentPlanet(player);
  InitHistoricStats(player);
  InitMainshipsStats(player);
  InitDeck(player);
}

void PlayerProfilePopup::InitPlayerInfo(const PlayerData& player) {
  playerName->SetText(player.GetName());
  playerID->SetText(GetPlayerIdText());
  trophiesText->SetText(std::to_string(player.GetMMR()));
}

// The planet follows from the current MMR, not from the highest one reached. The lookup must find
// a map, since the result is used at once.
void PlayerProfilePopup::InitCurrentPlanet(const PlayerData& player) {
  const auto map = GameCatalog::Catalogs::Instance().GetMaps().FindByMMR(player.GetMMR());
  planetHolder->ShowPlanet(map->GetView());
  LocalizationHelper::RefreshLabels(GetNode(), {{"stadiumNumber", CountFromOne(map->GetMapNumber())}});
}

void PlayerProfilePopup::InitHistoricStats(const PlayerData& player) {
  const GamePlayer::PlayerStatsData& stats = player.GetPlayerStats();
  victories->SetText(std::to_string(stats.GetMatchStats().GetMultiplayerWon()));
  threePointsVictories->SetText(std::to_string(stats.GetMatchStats().GetMultiplayerWonFullScore()));
  highestTrophies->SetText(std::to_string(stats.GetMaxMmr()));
  // Only enabled cards count towards the total, so a card that is switched off in the catalog does
  // not make a collection look incomplete. With 12 cards owned and 40 enabled, the text reads
  // "12/40".
  const auto allCards = std::ranges::count_if(GameCatalog::Catalogs::Instance().GetCards().GetEntries(),
                                              &GameCatalog::CardDefinition::Enabled);
  cardsFound->SetText(std::to_string(player.GetDeck()->GetOwnedCards().size()) + "/" +
                      std::to_string(allCards));
  playerLevel->SetText(std::to_string(CountFromOne(player.GetProgress().GetLevel())));
}

// The level goes in as stored, without the CountFromOne that InitHistoricStats applies for
// display.
void PlayerProfilePopup::InitMainshipsStats(const PlayerData& player) {
  mothershipStats->Init(MainShips::GetMothership(player.GetProgress().GetLevel()));
  companionsStats->Init(MainShips::GetCompanion(player.GetProgress().GetLevel()));
}

// One pass collects both the cards to show and their total cost. A card that the catalog lacks
// joins neither, so the average covers exactly the cards on screen.
void PlayerProfilePopup::InitDeck(const PlayerData& player) {
  const GameCatalog::CardsCatalog& catalog = GameCatalog::Catalogs::Instance().GetCards();
  std::vector<CardUIData> cards;
  float totalCost = 0;
  for (const auto& card : player.GetDeck()->GetSelectedCards()) {
    if (const auto* definition = catalog.FindCardById(card->GetCardType())) {
      cards.emplace_back(card);
      totalCost += float(definition->GetEnergyCost());
    } else {
      GetLog().Warning("The profile leaves out a card that the catalog lacks: " + card->GetCardType());
    }
  }
  deckContainer->ShowWithItems(cards, nullptr);
  // There is room for two rows of four; a larger deck has longer rows, which shrink.
  const auto grid = deckContainer->GetNode().GetComponent<GridLayout>();
  // Half the cards, rounded up, go in a row: 9 or 10 cards need 5 columns. With a template of 4
  // columns, decks of up to 8 keep those 4.
  const int columns = std::max(grid->columns, (int(cards.size()) + 1) / 2);
  Transform& place = deckContainer->GetTransform();
  // Going from 4 columns to 5 scales by 0.8, which keeps the row as wide as before. This must come
  // before the new column count is stored, as it needs the old one. Filling the grid again with
  // the same deck gives a factor of 1, so it does not shrink twice.
  place.SetLocalScale(place.GetLocalScale() * (float(grid->columns) / float(columns)));
  grid->columns = columns;
  // An empty deck shows 0 instead of dividing by zero. Eight cards that cost 27 together average
  // 3.375, which reads "3.4".
  const float average = cards.empty() ? 0 : totalCost / float(cards.size());
  averageEnergyCost->SetText(Format("{0:0.#}", std::array{Value(average)}));
}

void PlayerProfilePopup::ShowFavoriteCard(CardUIData card) {
  // The whole node goes, not just the component, or the old card would remain under the container.
  // On the first call there is nothing to remove.
  if (favoriteCardUI) Destroy(&favoriteCardUI->GetNode());
  favoriteCardUI = Instantiate(cardBlueprint, favoriteCardContainer.Get());
  favoriteCardUI->Init(std::move(card), [](const CardUIData&) {});
}

}  // namespace Game

#pragma once

#include "menus/profile/MainShips.h"
#include "model/player/PlayerData.h"
#include "ui/common/cards/CardUI.h"
#include "ui/common/pictures/PlanetHolderUI.h"
#include "ui/framework/UIPopup.h"

namespace Game {

class PlayerProfilePopupParameters : public UIPopupParameters {
public:
  std::shared_ptr<GamePlayer::PlayerData> playerData;
};

/// The stats of one kind of main ship.
class PlayerProfilePopupUnitStats final : public Component {
public:
  static void Describe(Class<PlayerProfilePopupUnitStats>& c);

  void Init(const GameBattle::IUnitLevelDefinition& unitLevelDefinition);

private:
  Ref<Text> hp, attackSpeed, range, damage;
};

/// A card of the profile's deck.
class PlayerProfilePopupCardUI final : public CardUI {
public:
  static void Describe(Class<PlayerProfilePopupCardUI>& c);
};

/// Sums a player up: name, planet, record, main ships and deck.
class PlayerProfilePopup final : public UIPopupWith<PlayerProfilePopupParameters> {
public:
  static constexpr const char* POPUP_NAME = "PlayerProfilePopup";

  static void Describe(Class<PlayerProfilePopup>& c);

  /// Opens a player's profile. The id that it shows and copies is always the session's.
  static void Show(std::shared_ptr<GamePlayer::PlayerData> playerData,
                   OnPopupClosedDelegate popupClosedCallback = {});

  /// Shows a card in the place of the player's favourite, instead of the one before. The place is empty until
  /// something chooses a favourite.
  void ShowFavoriteCard(CardUIData card);

private:
  void OnPopupAwake() override;
  void OnPopupInit(const PlayerProfilePopupParameters& parameters) override;

  void InitPlayerInfo(const GamePlayer::PlayerData& player);
  void InitCurrentPlanet(const GamePlayer::PlayerData& player);
  void InitHistoricStats(const GamePlayer::PlayerData& player);
  void InitMainshipsStats(const GamePlayer::PlayerData& player);
  void InitDeck(const GamePlayer::PlayerData& player);

  Ref<Text> playerName, playerID, trophiesText, playerLevel;
  Ref<Text> victories, threePointsVictories, highestTrophies, cardsFound, averageEnergyCost;
  Ref<Button> copyPlayerIdTextButton;
  Ref<PlanetHolderUI> planetHolder;
  Ref<CardsContainerUI> deckContainer;
  Ref<PlayerProfilePopupUnitStats> mothershipStats, companionsStats;
  Ref<PlayerProfilePopupCardUI> cardBlueprint;  // of the favourite card
  Ref<Transform> favoriteCardContainer;

  Ref<PlayerProfilePopupCardUI> favoriteCardUI;
};

}  // namespace Game

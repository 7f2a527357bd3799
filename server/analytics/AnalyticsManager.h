#pragma once

// The one entry point for reports of what the player does. Reports never change the game's state.
//
//   AnalyticsManager::IfAvailable([&](AnalyticsManager& analytics) { analytics.InfoPlanet(player); });
//
// There are two streams: the client events get every report, most of them after the user's properties; the
// engine's analytics get some. On the desktop both go into a file of the profile. Event names and keys keep
// their spelling, since dashboards rely on them.

#include "battle/rules/Forward.h"
#include "battle/rules/definitions/BattleEnumerations.h"
#include "foundation/singletons/SceneActorSingleton.h"
#include "model/battle/BattleConnectionConnectorType.h"
#include "model/battle/BattleMessageType.h"
#include "model/player/DynamicShopData.h"
#include "model/player/RewardData.h"
#include "server/analytics/AnalyticsFile.h"
#include "server/analytics/CardUpgradeInfo.h"
#include "server/web/AsyncActionErrorType.h"

namespace GameBattle {
class BattleInfoData;
struct BattleStats;
}  // namespace GameBattle

namespace GameAnalytics {

/// A step of the tutorial, as a script reports it.
struct TutorialProgressEventData {
  std::string eventName = {};
  bool eventStatus = false;
};

class AnalyticsManager : public Solvane::SceneActorSingleton<AnalyticsManager> {
public:
  using PlayerData = GamePlayer::PlayerData;
  using ConnectorType = GameBattle::BattleConnectionConnectorType;

  static void Describe(GantryEngine::Class<AnalyticsManager>& c);

  /// Loading has ended.
  void PlayerLogin(const std::string& id, const std::string& role, const std::string& server,
                   const PlayerData& player);
  /// A login has failed.
  void PlayerLoginError(const std::string& id, int clientVersion, const std::string& server,
                        Solvane::AsyncActionErrorType errorType, const std::string& errorMessage);
  void TutorialProgress(const PlayerData& player, const TutorialProgressEventData& step);
  /// The information about the planets was opened.
  void InfoPlanet(const PlayerData& player);

  void ChestOpening(const PlayerData& player, const GamePlayer::ChestData& chest);
  /// A chest was opened for gems.
  void SpeedUpOpeningChest(const GamePlayer::ChestData& chest);
  void UpgradeCard(const Game::CardUpgradeInfo& upgrade);
  /// A card was swapped into the deck.
  void UseCard(const GameBattle::ICardDefinition& card);
  /// A new quest is shown.
  void QuestStarted(const std::string& questNumber, int remainingTime);
  /// A battle has completed the active quest. The state is not reported.
  void QuestFinished(const std::string& completedState, const std::string& id, int progress,
                     int remainingTime);

  /// A part was bought from a card offer.
  void BuyCard(const PlayerData& player, const GameShop::ShopCardData& item);
  /// Gems were bought. The price is not reported.
  void BuyGems(int amount, int gemPrice, const std::string& name, const PlayerData& player);
  /// Gold was bought.
  void BuyGold(int amount, int gemPrice, const std::string& name, const PlayerData& player);
  /// A chest was bought.
  void BuyChest(int gemPrice, const std::string& name, const PlayerData& player);

  void SearchBattle(const PlayerData& player, ConnectorType battleType);
  /// The player has cancelled the search for an opponent.
  void UserCanceled(const PlayerData& player);
  void BattleStarted(const PlayerData& player, ConnectorType battleType,
                     const GameBattle::BattleInfoData& battle);
  void BattlePlayerReaction(const PlayerData& player, GameBattle::PlayerTeam playerTeam,
                            ConnectorType battleType, const GameBattle::BattleInfoData& battle,
                            GameBattle::BattleMessageType reaction);
  /// A multiplayer battle has ended.
  void BattleTeamStats(const GameBattle::BattleStats& stats, const PlayerData& player,
                       const std::string& userId);
  /// A battle against the computer has ended.
  void BattleTrainingStats(const GameBattle::BattleStats& stats, const PlayerData& player,
                           const std::string& userId);
  /// A battle has earned a reward.
  void ApplyReward(const GamePlayer::RewardData& reward);

private:
  using Properties = GantryEngine::NamedValues;

  /// Reports an event to both streams, the engine's first.
  void Report(const std::string& event, const Properties& properties, const PlayerData* user = nullptr);
  /// Reports an event to the client events, after the user's properties if a user is given.
  void ReportToClientEvents(const std::string& event, const Properties& properties,
                            const PlayerData* user = nullptr);
  void SetUserProperties(const PlayerData& player);

  AnalyticsFile engineEvents{"engine"};
  AnalyticsFile clientEvents{"client"};
};

}  // namespace GameAnalytics

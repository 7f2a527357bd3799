/*
 * Turns what happens in the game into named events with property maps and appends them to two
 * streams. Each public reporting method builds its properties and hands them to Report, which
 * writes to both streams, or to ReportToClientEvents, which writes to the client stream alone.
 * When a player is passed along, a line with that player's properties goes to the client stream
 * just before the event. The two files are the only state, and the order of their lines is what
 * ties an event to its user.
 */
#include "server/analytics/AnalyticsManager.h"

#include "battle/rules/BattleStats.h"
#include "battle/rules/definitions/BattleDefinitions.h"
#include "engine/registry/Json.h"
#include "model/battle/BattleInfoData.h"
#include "model/catalogs/CardParameterLevel.h"
#include "model/catalogs/MapDefinition.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "server/Server.h"
#include "server/account/SocialManager.h"

namespace GameAnalytics {

using namespace GameBattle;
using namespace GamePlayer;
using GantryEngine::NamedValues;
using Solvane::EnumText;

namespace {

// Reported card ids lack their prefix, "Card_".
constexpr std::size_t CARD_ID_PREFIX = 5;

// Builds the properties shared by both reports of a finished battle. The player's level, name and
// MMR are read at the call, while playerId is the id the caller passes and not the one held by the
// player. Each selected card must have a definition, since it is dereferenced without a test.
NamedValues MapBattleStats(const BattleStats& stats, const PlayerData& player, const std::string& userId) {
  std::vector<std::string> selectedCardsIds;
  for (const DeckCard& card : stats.deckConfiguration.selectedCards) {
    const std::string& id = card.definition->GetId();
    // The minimum keeps the start within the text, because substr throws when it lies past the
    // end. "Card_Knight" becomes "Knight", and an id of three characters becomes an empty text
    // instead of an exception.
    selectedCardsIds.push_back(id.substr(std::min(CARD_ID_PREFIX, id.size())));
  }
  std::vector<std::string> cards;
  // Each unit is turned into JSON text of its own, so "cards" is a list of strings and not of
  // nested objects. Whoever reads the event has to parse every entry a second time.
  for (const UnitStats& unit : stats.units)
    cards.push_back(GantryEngine::ToJson(NamedValues{{"Id", unit.id},
                                                     {"Level", unit.level},
                                                     {"Usages", unit.usages},
                                                     {"DamageReceived", unit.damageReceived},
                                                     {"DamageCaused", unit.damageCaused}}));
  return {{"battleId", stats.battleId},
          {"duration", stats.duration},
          {"playingSuddenDeath", stats.playingSuddenDeath},
          {"playingLastMinute", stats.playingLastMinute},
          {"remainingSuddenDeathTime", stats.remainingSuddenDeathTime},
          {"winnerTeam", EnumText(stats.winningTeam)},
          {"playerTeam", EnumText(stats.mainPlayerTeam)},
          {"playerId", userId},
          {"playerLevel", player.GetProgress().GetLevel()},
          {"playerName", player.GetName()},
          {"playerRank", player.GetMMR()},
          {"causedDamage", stats.causedDamage},
          {"receivedDamage", stats.receivedDamage},
          {"mapNumber", stats.mapId},
          {"isBotBattle", stats.isBotBattle},
          {"battleType", EnumText(stats.battleType)},
          {"selectedCardsIds", selectedCardsIds},
          {"cards", cards}};
}

}  // namespace

void AnalyticsManager::Describe(GantryEngine::Class<AnalyticsManager>& c) {
  c.Name("GameAnalytics.AnalyticsManager");
}

// The user's properties reach the client stream only; the engine's stream gets the bare event even
// when a user is given.
void AnalyticsManager::Report(const std::string& event, const Properties& properties,
                              const PlayerData* user) {
  engineEvents.LogEvent(event, properties);
  ReportToClientEvents(event, properties, user);
}

void AnalyticsManager::ReportToClientEvents(const std::string& event, const Properties& properties,
                                            const PlayerData* user) {
  // The properties must come before the event, since they describe the user of the lines that
  // follow them.
  if (user != nullptr) SetUserProperties(*user);
  clientEvents.LogEvent(event, properties);
}

// Writes a snapshot of the player as it is at the call, so a change to gold, gems or XP shows up
// only if it was applied before the report. Nothing is compared with the previous snapshot; a full
// line is written each time.
void AnalyticsManager::SetUserProperties(const PlayerData& player) {
  using GameServer::Server;
  using GameSocial::SocialManager;
  std::shared_ptr<GameCatalog::MapDefinition> map;  // a catalog without maps must not fail whoever reports
  // If the lookup throws, map keeps its null and "mapNumber" below is reported as an empty text.
  GantryEngine::GetLog().Guard(this, [&] { map = GameData::GetCurrentMap(); });
  // Both singletons are asked whether they are available before Instance() is used, so a report
  // also works while either is absent: the server is then an empty text and isSocial is false.
  clientEvents.SetUserProperties(
      {{"server", Server::IsAvailable() ? Server::Instance()->GetUrl() : ""},
       {"name", player.GetName()},
       {"gold", player.GetInventory().GetGold().GetAmount()},
       {"gems", player.GetInventory().GetGems().GetAmount()},
       {"mmr", player.GetMMR()},
       {"level", player.GetProgress().GetLevel()},
       {"playerXp", player.GetProgress().GetXp()},
       {"isSocial", SocialManager::IsAvailable() && SocialManager::Instance()->HasServices() &&
                        SocialManager::Instance()->IsAuthenticated()},
       {"userId", player.GetUserId()},
       {"mapNumber", map != nullptr ? map->GetId() : ""},
       {"ab_test_group", player.GetAbTag()}});
}

// The session.

void AnalyticsManager::PlayerLogin(const std::string& id, const std::string& role, const std::string& server,
                                   const PlayerData& player) {
  // Both streams must know the id before the event is written, so Report comes last. It gets no
  // user here, because the properties have just been written and would otherwise appear twice.
  engineEvents.SetUserId(id);
  SetUserProperties(player);
  clientEvents.SetUserId(id);
  Report("Login", {{"UserId", id}, {"UserRole", role}, {"Server", server}});
}

void AnalyticsManager::PlayerLoginError(const std::string& id, int clientVersion, const std::string& server,
                                        Solvane::AsyncActionErrorType errorType,
                                        const std::string& errorMessage) {
  // With an empty id neither stream gets a new user line, so a user named earlier stays in force.
  // The event itself is still reported, with an empty "UserId".
  if (!id.empty()) {
    engineEvents.SetUserId(id);
    clientEvents.SetUserId(id);
  }
  Report("LoginError", {{"UserId", id},
                        {"ClientVersion", clientVersion},
                        {"Server", server},
                        {"ErrorType", EnumText(errorType)},
                        {"ErrorMesssage", errorMessage}});
}

// The step's own name becomes the name of the event. Only the three finished battles carry a
// status: "SecondBattleFinished" with true gives status = true, while a step of another name goes
// out without properties.
void AnalyticsManager::TutorialProgress(const PlayerData& player, const TutorialProgressEventData& step) {
  Properties properties;
  for (const char* battle : {"FirstBattleFinished", "SecondBattleFinished", "ThirdBattleFinished"})
    if (step.eventName == battle) properties["status"] = step.eventStatus;
  Report(step.eventName, properties, &player);
}

void AnalyticsManager::InfoPlanet(const PlayerData& player) {
  ReportToClientEvents("InfoPlanetButtonPress", {}, &player);
}

// Chests, cards and quests.

void AnalyticsManager::ChestOpening(const PlayerData& player, const ChestData& chest) {
  // Gold, gems, level and XP are read at the call, so they include the contents of the chest only
  // if the caller has already applied them.
  Report("ChestOpenning",
         {{"PlayerName", player.GetName()},
          {"PlayerLevel", player.GetProgress().GetLevel()},
          {"PlayerXp", player.GetProgress().GetXp()},
          {"PlayerGold", player.GetInventory().GetGold().GetAmount()},
          {"PlayerGems", player.GetInventory().GetGems().GetAmount()},
          {"ChestOpeningStartTime", chest.GetChestOpeningStartServerTime()},
          {"ChestOpeningEndTime", chest.GetChestOpeningEndServerTime()},
          {"ChestType", chest.GetChestType()},
          {"ChestId", chest.GetId()}},
         &player);
}

// No user is passed, so no properties line precedes this event. Its keys begin in lower case,
// unlike those of ChestOpening, and the two events can't be read with the same keys.
void AnalyticsManager::SpeedUpOpeningChest(const ChestData& chest) {
  Report("SpeedUpOpeningChest", {{"id", chest.GetId()},
                                 {"mapNumber", chest.GetMapNumber()},
                                 {"chestType", chest.GetChestType()},
                                 {"openingStartServerTime", chest.GetChestOpeningStartServerTime()},
                                 {"openingEndServerTime", chest.GetChestOpeningEndServerTime()}});
}

// The old level is looked up in the player's deck by card type and not taken from the card in the
// upgrade. It is therefore the old one only while the deck has not yet taken over the upgraded
// card. The card, the player and the deck must not be null.
void AnalyticsManager::UpgradeCard(const Game::CardUpgradeInfo& upgrade) {
  const CardData& card = *upgrade.GetCardData();
  Properties properties{
      {"cardId", card.GetId()},
      {"cardType", card.GetCardType()},
      {"cardOldLevel", upgrade.GetPlayerData()->GetDeck()->GetCardLevelFromCardType(card.GetCardType())}};
  // The level parameters may be null. The three cost and reward keys are then left out, not
  // reported as zero.
  if (const auto& level = upgrade.GetCardParameterLevel()) {
    properties["upgradeCostGold"] = level->GetUpgradeCostGold();
    properties["upgradeRewardXP"] = level->GetUpgradeRewardXP();
    properties["upgradeCostCardParts"] = level->GetUpgradeCostCardParts();
  }
  Report("CardUpgrade", properties);
}

void AnalyticsManager::UseCard(const ICardDefinition& card) { Report("UseCard", {{"cardId", card.GetId()}}); }

void AnalyticsManager::QuestStarted(const std::string& questNumber, int remainingTime) {
  ReportToClientEvents("QuestStarted", {{"questNumber", questNumber}, {"remainingTime", remainingTime}});
}

void AnalyticsManager::QuestFinished(const std::string& /*completedState*/, const std::string& id,
                                     int progress, int remainingTime) {
  // "completed" is a constant, so it tells nothing about the state the caller passed.
  ReportToClientEvents("QuestFinished", {{"completed", "Completed"},
                                         {"questNumber", id},
                                         {"progress", progress},
                                         {"remainingTime", remainingTime}});
}

// The shop.

void AnalyticsManager::BuyCard(const PlayerData& player, const GameShop::ShopCardData& item) {
  // Price and remaining count go out as text, so a price of 50 is written as "50", whereas BuyGold
  // and BuyChest report their gem price as a number.
  Report("BuyCard",
         {{"cardId", item.GetId()},
          {"cardType", item.GetCardType()},
          {"priceType", item.GetPriceType()},
          {"price", std::to_string(item.GetBasePrice())},
          {"remaining", std::to_string(item.GetRemaining())}},
         &player);
}

void AnalyticsManager::BuyGems(int amount, int /*gemPrice*/, const std::string& name,
                               const PlayerData& player) {
  Report("BuyGems", {{"name", name}, {"amount", amount}}, &player);
}

void AnalyticsManager::BuyGold(int amount, int gemPrice, const std::string& name, const PlayerData& player) {
  Report("BuyGold", {{"name", name}, {"amount", amount}, {"gemPrice", gemPrice}}, &player);
}

void AnalyticsManager::BuyChest(int gemPrice, const std::string& name, const PlayerData& player) {
  Report("BuyChest", {{"name", name}, {"gemPrice", gemPrice}}, &player);
}

// Battles.

void AnalyticsManager::SearchBattle(const PlayerData& player, ConnectorType battleType) {
  ReportToClientEvents("SearchBattle", {{"battleType", EnumText(battleType)}}, &player);
}

void AnalyticsManager::UserCanceled(const PlayerData& player) {
  ReportToClientEvents("CancelBattleSearch", {}, &player);
}

void AnalyticsManager::BattleStarted(const PlayerData& player, ConnectorType battleType,
                                     const BattleInfoData& battle) {
  // The battle id is the link to the later reports: BattlePlayerReaction and the battle statistics
  // carry it under the same key, "battleId".
  ReportToClientEvents(
      "BattleStarted",
      {{"battleType", EnumText(battleType)}, {"battleId", battle.battleId}, {"playerId", player.GetUserId()}},
      &player);
}

void AnalyticsManager::BattlePlayerReaction(const PlayerData& player, PlayerTeam playerTeam,
                                            ConnectorType battleType, const BattleInfoData& battle,
                                            BattleMessageType reaction) {
  // Unlike the search, the start and the statistics of a battle, a reaction goes to both streams.
  Report("BattlePlayerReaction",
         {{"playerTeam", EnumText(playerTeam)},
          {"battleType", EnumText(battleType)},
          {"battleId", battle.battleId},
          {"playerId", player.GetUserId()},
          {"reactionId", EnumText(reaction)}},
         &player);
}

void AnalyticsManager::BattleTeamStats(const BattleStats& stats, const PlayerData& player,
                                       const std::string& userId) {
  // Multiplayer and training battles report the same keys and differ only in the name of the
  // event, so a key added to MapBattleStats appears in both.
  ReportToClientEvents("MultiplayerBattleStats", MapBattleStats(stats, player, userId), &player);
}

void AnalyticsManager::BattleTrainingStats(const BattleStats& stats, const PlayerData& player,
                                           const std::string& userId) {
  ReportToClientEvents("SingleBattleStats", MapBattleStats(stats, player, userId), &player);
}

void AnalyticsManager::ApplyReward(const RewardData& reward) {
  Properties properties{{"RewardType", reward.GetRewardType()}, {"RewardAmount", reward.GetAmount()}};
  // The type is searched for the chest text, not compared with it, so a longer type that contains
  // it counts too. The null test keeps a chest reward without its chest reportable, just without
  // "RewardChest".
  if (reward.GetRewardType().find(RewardType::Chest) != std::string::npos && reward.GetChest() != nullptr)
    properties["RewardChest"] = reward.GetChest()->GetChestType();
  Report("ApplyReward", properties);
}

}  // namespace GameAnalytics

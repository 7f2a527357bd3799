#pragma once

// The client of the game server. Operations run one at a time, in the order in which they were asked for:
//
//   Server::Instance()->OpenFreeChest(OpenFreeChestActionParameter(player),
//                                     Bound(this, [this](const auto& reply) { Show(reply.GetRewards()); }));
//
// Each ends exactly once, in one of its two callbacks; either may be null, and what they throw is logged.
// When an operation fails, all others are cancelled and the application reloads, except after matchmaking and
// while nobody is logged in. The request records, in server/operations/, say what each operation does.

#include "foundation/singletons/SceneActorSingleton.h"
#include "model/game/ServerTimeData.h"
#include "server/ActionsFactory.h"
#include "server/GameActionsQueue.h"

namespace GameServer {

enum class ServerType { Staging = 0, Dev = 1, Test = 2, Fake = 3, Production = 4 };
constexpr auto EnumTable(ServerType) {
  using enum ServerType;
  return Solvane::EnumMembers<ServerType>(
      {{"Staging", Staging}, {"Dev", Dev}, {"Test", Test}, {"Fake", Fake}, {"Production", Production}});
}

template <class Response>
using OnSuccess = std::function<void(const Response&)>;
using OnError = std::function<void(Solvane::AsyncActionErrorType, const std::string& message)>;

class Server : public Solvane::SceneActorSingleton<Server> {
public:
  static void Describe(GantryEngine::Class<Server>& c);
  /// The address in the template "Managers/Server", for choosing the profile before any manager exists.
  static std::string ReadAuthoredUrl();

  /// Production with an address; Fake, the offline server, without one.
  ServerType GetServerType() const {
    return productionUrl.empty() ? ServerType::Fake : ServerType::Production;
  }
  /// The game server's address: that of -server, or else the authored one.
  const std::string& GetUrl() const { return productionUrl; }
  /// Whether requests and replies are written to the log.
  bool LogActions() const { return logActions; }
  /// The server's clock; the device's until the first login.
  const GamePlayer::ServerTimeData& GetServerTime() const { return *serverTime; }
  /// Whether a login has succeeded and no failure has ended the session since.
  bool IsLoggedIn() const { return loggedIn; }
  /// The session's token; empty before a login has succeeded. Keep it out of the log.
  std::string GetSessionToken() const;
  /// Whether no operation runs and none waits.
  bool IsIdle() const { return !queue.IsRunningAction() && !queue.HasPendingActions(); }

  /// Fails every running and waiting operation with UserCancel.
  void CancelAllActions() { queue.CancelAllActions(); }

  /// Cancels everything, ends the session and starts a new one, whose headers all later operations carry.
  /// A reply that only announces the server's status starts none.
  void Login(GamePlayer::LoginActionParameter request,
             OnSuccess<GamePlayer::LoginActionResponse> onSuccess = nullptr, OnError onError = nullptr);
  /// Downloads the catalogs. The cache callback gets their text before `onSuccess` runs.
  void GetCatalog(GameCatalog::GetCatalogActionParameter request,
                  OnSuccess<std::shared_ptr<GameCatalog::Catalogs>> onSuccess = nullptr,
                  OnError onError = nullptr, CatalogCacheCallback customCacheCallback = nullptr);
  /// Starts matchmaking. Returns a function that cancels the latest search, if that has not ended.
  std::function<void()> FindOpponent(GameBattle::FindOpponentActionParameter request,
                                     OnSuccess<GameBattle::FindOpponentActionResponse> onSuccess = nullptr,
                                     OnError onError = nullptr);
  /// Upgrades a card. One without a next level is refused at once, with no reload.
  void UpgradeCard(GamePlayer::UpgradeCardActionParameter request,
                   OnSuccess<GamePlayer::UpgradeCardActionResponse> onSuccess = nullptr,
                   OnError onError = nullptr);

  // The other operations, as their request records describe them.
  void SelectDeckCards(GamePlayer::SelectDeckCardsActionParameter request,
                       OnSuccess<GamePlayer::SelectDeckCardsActionResponse> onSuccess = nullptr,
                       OnError onError = nullptr);
  void Cheat(GamePlayer::CheatActionParameter request,
             OnSuccess<GamePlayer::CheatActionResponse> onSuccess = nullptr, OnError onError = nullptr);
  void ApplyBattleRewards(GameBattle::ApplyBattleRewardsActionParameter request,
                          OnSuccess<GameBattle::ApplyBattleRewardsActionResponse> onSuccess = nullptr,
                          OnError onError = nullptr);
  void StartOpeningChest(GamePlayer::StartOpeningChestActionParameter request,
                         OnSuccess<GamePlayer::StartOpeningChestActionResponse> onSuccess = nullptr,
                         OnError onError = nullptr);
  void FinishOpeningChest(GamePlayer::FinishOpeningChestActionParameter request,
                          OnSuccess<GamePlayer::FinishOpeningChestActionResponse> onSuccess = nullptr,
                          OnError onError = nullptr);
  void SpeedupOpeningChest(GamePlayer::SpeedupOpeningChestActionParameter request,
                           OnSuccess<GamePlayer::SpeedupOpeningChestActionResponse> onSuccess = nullptr,
                           OnError onError = nullptr);
  void OpenFreeChest(GamePlayer::OpenFreeChestActionParameter request,
                     OnSuccess<GamePlayer::OpenFreeChestActionResponse> onSuccess = nullptr,
                     OnError onError = nullptr);
  void ShopBuyItem(GameShop::ShopBuyItemActionParameter request,
                   OnSuccess<GameShop::ShopBuyItemActionResponse> onSuccess = nullptr,
                   OnError onError = nullptr);
  void ShopBuyCard(GameShop::ShopBuyCardActionParameter request,
                   OnSuccess<GameShop::ShopBuyCardActionResponse> onSuccess = nullptr,
                   OnError onError = nullptr);
  void ShopRefreshCards(GameShop::ShopRefreshCardsActionParameter request,
                        OnSuccess<GameShop::ShopRefreshCardsActionResponse> onSuccess = nullptr,
                        OnError onError = nullptr);
  void ChangePlayerName(GamePlayer::ChangePlayerNameActionParameter request,
                        OnSuccess<GamePlayer::ChangePlayerNameActionResponse> onSuccess = nullptr,
                        OnError onError = nullptr);
  void StartTutorial(GamePlayer::StartTutorialActionParameter request,
                     OnSuccess<GamePlayer::StartTutorialActionResponse> onSuccess = nullptr,
                     OnError onError = nullptr);
  void EndTutorial(GamePlayer::EndTutorialActionParameter request,
                   OnSuccess<GamePlayer::EndTutorialActionResponse> onSuccess = nullptr,
                   OnError onError = nullptr);
  void LinkGooglePlayGameServices(
      GamePlayer::LinkGooglePlayGameServicesActionParameter request,
      OnSuccess<GamePlayer::LinkGooglePlayGameServicesActionResponse> onSuccess = nullptr,
      OnError onError = nullptr);
  void QueryGooglePlayGameServicesUser(
      GamePlayer::QueryGooglePlayGameServicesUserActionParameter request,
      OnSuccess<GamePlayer::QueryGooglePlayGameServicesUserActionResponse> onSuccess = nullptr,
      OnError onError = nullptr);
  void RefreshActiveQuest(GameQuest::RefreshActiveQuestActionParameter request,
                          OnSuccess<GameQuest::RefreshActiveQuestActionResponse> onSuccess = nullptr,
                          OnError onError = nullptr);
  void ClaimActiveQuest(GameQuest::ClaimActiveQuestActionParameter request,
                        OnSuccess<GameQuest::ClaimActiveQuestActionResponse> onSuccess = nullptr,
                        OnError onError = nullptr);

  void OnUpdate() override { queue.Update(); }

protected:
  void Initialize() override;

private:
  /// Queues an operation with the session's headers, the log lines and the caller's callbacks.
  template <class Request>
  std::shared_ptr<IGameAction> Run(std::shared_ptr<OperationAction<Request>> action, Request request,
                                   OnSuccess<typename Request::Response> onSuccess, OnError onError,
                                   bool reloadGameOnFail = true);
  /// Wraps an operation's error callback, which may be null, in what every failure entails.
  OnError ReportError(OnError onError, bool reloadGameOnFail);
  void StartSession(const GamePlayer::LoginActionResponse& reply);
  void OnGameActionError(Solvane::AsyncActionErrorType type, const std::string& message);
  /// The packaged catalogs, initialised, from which the offline server answers.
  static std::shared_ptr<GameCatalog::Catalogs> GetFakeCatalog();

  std::string productionUrl;
  // Where the other environments are, and which one a build is meant for. The client only notes them down.
  std::string stagingUrl, devUrl, testUrl;
  ServerType serverType = ServerType::Production;
  bool logActions = true;
  bool fakeServerSkipTutorial = true;
  std::string fakeServerPassword;  // of the offline server's new accounts

  std::unique_ptr<ActionsFactory> factory;
  GameActionsQueue queue;
  std::unique_ptr<GamePlayer::ServerTimeData> serverTime;
  std::shared_ptr<const Solvane::AsyncActionOptions> options;  // the session's headers
  bool loggedIn = false;
  std::string matchmakingServerUrl;
  std::weak_ptr<IGameAction> lastFindOpponentAction;
};

}  // namespace GameServer

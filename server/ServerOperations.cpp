// The operations of Server: how each is queued, logged and reported. The session is in Server.cpp.

#include "model/catalogs/Catalogs.h"
#include "server/GameAction.h"
#include "server/Server.h"

namespace GameServer {

using namespace GameBattle;
using namespace GameCatalog;
using namespace GamePlayer;
using namespace GameQuest;
using namespace GameShop;
using GantryEngine::TypeOf;
using Solvane::AsyncActionErrorType;

namespace {

/// Wraps a callback that may be null, so that what it throws is logged and holds nothing up.
template <class... A>
auto Guarded(std::function<void(A...)> callback) {
  // The null test happens when the callback is called, not when it is wrapped, so the result can
  // be called in any case and a null callback simply does nothing.
  return [callback = std::move(callback)](A... arguments) {
    if (callback) GantryEngine::GetLog().Guard(nullptr, [&] { callback(arguments...); });
  };
}

// The record arrives as a bare pointer, so the compiler cannot check that the type fits it. Pass
// TypeOf of the very class that the pointer leads to, as Run does for its request and its reply.
void LogRecord(const char* prefix, const GantryEngine::Type& type, const void* record) {
  GantryEngine::GetLog().Info(prefix + type.Read(record).ToString());
}

}  // namespace

// Builds the error listener that Run attaches to an action. The caller's callback is wrapped once,
// here, so the listener calls it without a null test.
OnError Server::ReportError(OnError onError, bool reloadGameOnFail) {
  // The flag is fixed when the listener is made, while logActions is read when the error arrives,
  // so switching the log on also covers actions already under way.
  return [this, reloadGameOnFail, failed = Guarded(std::move(onError))](AsyncActionErrorType type,
                                                                        const std::string& message) {
    // The game's own error handling runs before the caller's callback and under its own guard. If
    // OnGameActionError throws, the exception is logged, and the lines below still log the action
    // error and tell the caller.
    if (reloadGameOnFail) GantryEngine::GetLog().Guard(this, [&] { OnGameActionError(type, message); });
    if (logActions) GantryEngine::GetLog().Warning("Action Error: " + EnumText(type) + " " + message);
    failed(type, message);
  };
}

// Every operation in this namespace that reaches the factory passes through here: the factory's
// action is wrapped for the queue, gets its listeners and options, and is then executed. The
// request type decides the response type, so an operation names neither. The returned action lets
// a caller cancel it later, which FindOpponent uses.
template <class Request>
std::shared_ptr<IGameAction> Server::Run(std::shared_ptr<OperationAction<Request>> action, Request request,
                                         OnSuccess<typename Request::Response> onSuccess, OnError onError,
                                         bool reloadGameOnFail) {
  using Response = typename Request::Response;
  using Queued = GameAction<Request, Response>;
  // The proxy takes over the factory's action, so the parameter is empty from here on.
  const auto gameAction =
      std::make_shared<Queued>(queue, typename Queued::RealActionProxy(std::move(action)));
  // The listeners are attached before Execute, so that an action which ends at once still finds
  // them. Exactly one of the two callbacks belongs to success; the other comes from ReportError.
  gameAction->Listen(
      [this, succeeded = Guarded(std::move(onSuccess))](const Response& reply) {
        // The reply is logged before the caller sees it, so the log keeps it even when the
        // callback throws.
        if (logActions) LogRecord("Action OK: ", TypeOf<Response>(), &reply);
        succeeded(reply);
      },
      ReportError(std::move(onError), reloadGameOnFail));
  // An action gets the options that are set at this moment. Login clears them first, so its own
  // action runs with none.
  gameAction->SetOptions(options);
  // This must stay above Execute, which moves the request away and would leave nothing to log.
  if (logActions) LogRecord("Calling: ", TypeOf<Request>(), &request);
  gameAction->Execute(std::move(request));
  return gameAction;
}

// Starts over: what is pending is cancelled and the session's state is reset before the login
// action is run. Until a reply without a server status arrives, no session is started.
void Server::Login(LoginActionParameter request, OnSuccess<LoginActionResponse> onSuccess, OnError onError) {
  CancelAllActions();
  options = nullptr;
  loggedIn = false;
  // The session starts before the caller's callback, which can therefore rely on it. A reply that
  // carries a server status starts none but still counts as a success, so the caller has to look
  // at the status. Run guards this function as a whole: if StartSession throws, onSuccess is not
  // called.
  const auto onLoggedIn = [this, onSuccess](const LoginActionResponse& reply) {
    if (reply.GetServerStatus() == nullptr) StartSession(reply);
    // The null test is needed here because Run's wrapper sees only the outer function, which is
    // never null.
    if (onSuccess) onSuccess(reply);
  };
  Run(factory->Login(), request, onLoggedIn, onError);
}

void Server::GetCatalog(GetCatalogActionParameter request, OnSuccess<std::shared_ptr<Catalogs>> onSuccess,
                        OnError onError, CatalogCacheCallback customCacheCallback) {
  // The cache callback goes to the factory's action and not through Run, so it gets its own guard
  // here and may be null as well.
  Run(factory->GetCatalog(Guarded(std::move(customCacheCallback))), request, onSuccess, onError);
}

// Runs the search and returns a function that cancels it.
std::function<void()> Server::FindOpponent(FindOpponentActionParameter request,
                                           OnSuccess<FindOpponentActionResponse> onSuccess, OnError onError) {
  // With false as the last argument, a failed search is reported to the caller without going
  // through OnGameActionError.
  lastFindOpponentAction = Run(factory->FindOpponent(matchmakingServerUrl), request, onSuccess, onError,
                               /*reloadGameOnFail=*/false);
  return GantryEngine::Bound(this, [this] {
    // The member does not keep the action alive. Once the action is gone, lock gives null and the
    // cancel does nothing. The member is read at the time of the call, so the search stored last
    // is the one cancelled.
    if (const auto search = lastFindOpponentAction.lock()) search->CancelGameAction();
  });
}

void Server::UpgradeCard(UpgradeCardActionParameter request, OnSuccess<UpgradeCardActionResponse> onSuccess,
                         OnError onError) {
  // A card without parameters for a next level is refused before anything is queued. The error
  // callback then runs before this method returns, and neither the action log nor
  // OnGameActionError hears of it.
  if (request.GetNextLevelParameters() == nullptr)
    return Guarded(onError)(AsyncActionErrorType::Error, "The card has no next level");
  Run(factory->UpgradeCard(), request, onSuccess, onError);
}

// From here on, each operation only picks its action from the factory and leaves the rest to Run.
// None of them hands the action back, so their callers cannot cancel it singly.
void Server::SelectDeckCards(SelectDeckCardsActionParameter request,
                             OnSuccess<SelectDeckCardsActionResponse> onSuccess, OnError onError) {
  Run(factory->SelectDeckCards(), request, onSuccess, onError);
}

void Server::Cheat(CheatActionParameter request, OnSuccess<CheatActionResponse> onSuccess, OnError onError) {
  Run(factory->Cheat(), request, onSuccess, onError);
}

void Server::ApplyBattleRewards(ApplyBattleRewardsActionParameter request,
                                OnSuccess<ApplyBattleRewardsActionResponse> onSuccess, OnError onError) {
  Run(factory->ApplyBattleRewards(), request, onSuccess, onError);
}

void Server::StartOpeningChest(StartOpeningChestActionParameter request,
                               OnSuccess<StartOpeningChestActionResponse> onSuccess, OnError onError) {
  Run(factory->StartOpeningChest(), request, onSuccess, onError);
}

void Server::FinishOpeningChest(FinishOpeningChestActionParameter request,
                                OnSuccess<FinishOpeningChestActionResponse> onSuccess, OnError onError) {
  Run(factory->FinishOpeningChest(), request, onSuccess, onError);
}

void Server::SpeedupOpeningChest(SpeedupOpeningChestActionParameter request,
                                 OnSuccess<SpeedupOpeningChestActionResponse> onSuccess, OnError onError) {
  Run(factory->SpeedupOpeningChest(), request, onSuccess, onError);
}

void Server::OpenFreeChest(OpenFreeChestActionParameter request,
                           OnSuccess<OpenFreeChestActionResponse> onSuccess, OnError onError) {
  Run(factory->OpenFreeChest(), request, onSuccess, onError);
}

// DefaultItemPurchaseStrategy buys through this method and passes on the rewards from the reply.
void Server::ShopBuyItem(ShopBuyItemActionParameter request, OnSuccess<ShopBuyItemActionResponse> onSuccess,
                         OnError onError) {
  Run(factory->ShopBuyItem(), request, onSuccess, onError);
}

void Server::ShopBuyCard(ShopBuyCardActionParameter request, OnSuccess<ShopBuyCardActionResponse> onSuccess,
                         OnError onError) {
  Run(factory->ShopBuyCard(), request, onSuccess, onError);
}

void Server::ShopRefreshCards(ShopRefreshCardsActionParameter request,
                              OnSuccess<ShopRefreshCardsActionResponse> onSuccess, OnError onError) {
  Run(factory->ShopRefreshCards(), request, onSuccess, onError);
}

void Server::ChangePlayerName(ChangePlayerNameActionParameter request,
                              OnSuccess<ChangePlayerNameActionResponse> onSuccess, OnError onError) {
  Run(factory->ChangePlayerName(), request, onSuccess, onError);
}

void Server::StartTutorial(StartTutorialActionParameter request,
                           OnSuccess<StartTutorialActionResponse> onSuccess, OnError onError) {
  Run(factory->StartTutorial(), request, onSuccess, onError);
}

void Server::EndTutorial(EndTutorialActionParameter request, OnSuccess<EndTutorialActionResponse> onSuccess,
                         OnError onError) {
  Run(factory->EndTutorial(), request, onSuccess, onError);
}

void Server::LinkGooglePlayGameServices(LinkGooglePlayGameServicesActionParameter request,
                                        OnSuccess<LinkGooglePlayGameServicesActionResponse> onSuccess,
                                        OnError onError) {
  Run(factory->LinkGooglePlayGameServices(), request, onSuccess, onError);
}

void Server::QueryGooglePlayGameServicesUser(
    QueryGooglePlayGameServicesUserActionParameter request,
    OnSuccess<QueryGooglePlayGameServicesUserActionResponse> onSuccess, OnError onError) {
  Run(factory->QueryGooglePlayGameServicesUser(), request, onSuccess, onError);
}

void Server::RefreshActiveQuest(RefreshActiveQuestActionParameter request,
                                OnSuccess<RefreshActiveQuestActionResponse> onSuccess, OnError onError) {
  Run(factory->RefreshActiveQuest(), request, onSuccess, onError);
}

void Server::ClaimActiveQuest(ClaimActiveQuestActionParameter request,
                              OnSuccess<ClaimActiveQuestActionResponse> onSuccess, OnError onError) {
  Run(factory->ClaimActiveQuest(), request, onSuccess, onError);
}

}  // namespace GameServer

/*
 * Makes the action for each operation by joining the server's address with the operation's path.
 * Most methods return an Endpoint, which turns into the action type that the method declares, so
 * the path and the return type are all that sets them apart. The catalog is fetched by a GET with
 * a callback, and matchmaking may go to a server of its own. The factory keeps only the base
 * address and builds a new action on each call.
 */
#include "server/online/DefaultActionsFactory.h"

#include "model/catalogs/Catalogs.h"

namespace GameServer {

namespace {

using namespace GameBattle;
using namespace GameCatalog;
using namespace GamePlayer;
using namespace GameQuest;
using namespace GameShop;

/// An operation's address that converts to whichever operation's action is asked for.
struct Endpoint {
  // Request is deduced from the type wanted: Login returns std::shared_ptr<LoginAction>, and that
  // picks the request whose action this is. The conversion has to stay implicit, because the
  // return statements below rely on it, and it fits only types that are an OperationAction of some
  // request.
  template <class Request>
  operator std::shared_ptr<OperationAction<Request>>() const {
    return std::make_shared<OperationAction<Request>>(BuildWebJsonEndpoint<Request>(url));
  }

  std::string url;
};

class DefaultActionsFactory final : public ActionsFactory {
public:
  explicit DefaultActionsFactory(std::string url) : serverUrl(std::move(url)) {}

  std::shared_ptr<GetCatalogAction> GetCatalog(CatalogCacheCallback customCacheCallback) override {
    // Only the address is taken from the Endpoint here, since its conversion would build a POST
    // without the cache callback.
    return std::make_shared<GetCatalogAction>(
        BuildWebJsonQueryEndpointWithCustomPreComplete<GetCatalogActionParameter>(
            At("catalog").url, std::move(customCacheCallback)));
  }
  std::shared_ptr<FindOpponentAction> FindOpponent(const std::string& matchmakingServerUrl) override {
    // An empty matchmaking address falls back to the game server; the version and path are added
    // in both cases.
    return Endpoint{
        CombineServerUrl(matchmakingServerUrl.empty() ? serverUrl : matchmakingServerUrl, "matchmaking")};
  }

  std::shared_ptr<LoginAction> Login() override { return At("login"); }
  std::shared_ptr<SelectDeckCardsAction> SelectDeckCards() override {
    return At("player/deck/cards/selected");
  }
  std::shared_ptr<CheatAction> Cheat() override { return At("cheat"); }
  std::shared_ptr<ApplyBattleRewardsAction> ApplyBattleRewards() override {
    return At("battle/applyRewards");
  }
  std::shared_ptr<StartOpeningChestAction> StartOpeningChest() override {
    return At("player/chest/startOpening");
  }
  std::shared_ptr<FinishOpeningChestAction> FinishOpeningChest() override {
    return At("player/chest/finishOpening");
  }
  std::shared_ptr<SpeedupOpeningChestAction> SpeedupOpeningChest() override {
    return At("player/chest/speedupOpening");
  }
  std::shared_ptr<OpenFreeChestAction> OpenFreeChest() override { return At("player/chest/openFree"); }
  std::shared_ptr<UpgradeCardAction> UpgradeCard() override { return At("player/deck/cards/upgrade"); }
  std::shared_ptr<ShopBuyItemAction> ShopBuyItem() override { return At("shop/buyItem"); }
  std::shared_ptr<ShopBuyCardAction> ShopBuyCard() override { return At("shop/buyCard"); }
  std::shared_ptr<ShopRefreshCardsAction> ShopRefreshCards() override { return At("shop/refreshCards"); }
  std::shared_ptr<ChangePlayerNameAction> ChangePlayerName() override { return At("player/name"); }
  std::shared_ptr<StartTutorialAction> StartTutorial() override { return At("player/tutorial/start"); }
  std::shared_ptr<EndTutorialAction> EndTutorial() override { return At("player/tutorial/end"); }
  std::shared_ptr<LinkGooglePlayGameServicesAction> LinkGooglePlayGameServices() override {
    return At("link_google_play_services");
  }
  std::shared_ptr<QueryGooglePlayGameServicesUserAction> QueryGooglePlayGameServicesUser() override {
    return At("query_google_play_services");
  }
  std::shared_ptr<RefreshActiveQuestAction> RefreshActiveQuest() override { return At("quest/refresh"); }
  std::shared_ptr<ClaimActiveQuestAction> ClaimActiveQuest() override { return At("quest/claim"); }

private:
  Endpoint At(const char* path) const { return {CombineServerUrl(serverUrl, path)}; }

  // May end in a slash or not, as CombineServerUrl evens that out.
  std::string serverUrl;
};

}  // namespace

// Puts exactly one slash before the version when the address has one or none at its end: "base"
// and "base/" with "login" both give "base/v1/login". The path must not begin with a slash, or the
// result has two in a row.
std::string CombineServerUrl(std::string_view serverUrl, std::string_view extra) {
  std::string url(serverUrl);
  if (!url.ends_with('/')) url += '/';
  return url.append("v1/").append(extra);
}

std::unique_ptr<ActionsFactory> MakeDefaultActionsFactory(std::string serverUrl) {
  return std::make_unique<DefaultActionsFactory>(std::move(serverUrl));
}

}  // namespace GameServer

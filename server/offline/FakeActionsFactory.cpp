/*
 * Answers the game's server actions locally, without a remote server. Each method of the factory
 * creates an action around a FakeServerAction, whose reply function calls the FakeReply overload
 * that fits the request's type. The replies are put together from the settings' catalogs, the
 * player in the request, random numbers and the fake server time. Some depend on shared state
 * instead: the player held by GameData, who must be logged in for battles, rewards and cheats, and
 * the port function, which must be set before an opponent is searched for.
 */
#include "server/offline/FakeActionsFactory.h"

#include "foundation/collections/CollectionsExtension.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"
#include "model/player/QuestProgressCalculator.h"
#include "server/offline/FakeCheats.h"
#include "server/offline/FakePlayer.h"
#include "server/offline/FakeRewards.h"
#include "server/offline/FakeServerAction.h"
#include "simulation/kernel/DeterministicRandom.h"

namespace GameServer {

using namespace GameBattle;
using namespace GameCatalog;
using namespace GamePlayer;
using namespace GameQuest;
using namespace GameShop;

namespace {

// Null until SetFakeBattleServerPort is called. While it is null, a search for an opponent is
// refused.
int (*getBattleServerPort)() = nullptr;

// A draw of 42 with the prefix "RandomUser" gives "RandomUser42". Nothing checks for repeats, so
// the result is unlikely to occur twice but not guaranteed to be unique.
std::string WithRandomNumber(const char* prefix) {
  return prefix + std::to_string(Random::Int(1, 999999999));
}

// Gives the replies whose requests carry no player the one from GameData. It throws when there is
// none, so callers can use the reference without a test.
const PlayerData& SessionPlayer() {
  if (GameData::GetPlayer() == nullptr) throw Solvane::InvalidOperationException("Nobody is logged in");
  return *GameData::GetPlayer();
}

/// Whether the player of the last login has finished or skipped the tutorial, which is not played twice.
bool TutorialIsOver() {
  // Before the first login there is no player, and the tutorial counts as not over.
  const auto& player = GameData::GetPlayer();
  return player && std::ranges::count(player->GetTutorialProgress().GetFinishedTutorials(),
                                      GameData::GetGameConstants().GetLastTutorialStepId()) > 0;
}

// The replies, one overload of FakeReply for each kind of request.

/// The reply of the operations that only need to be acknowledged.
template <class Request>
requires std::is_empty_v<typename Request::Response>
auto FakeReply(const Request&, const FakeServerSettings&) { return typename Request::Response(); }

// An empty login id asks for a new account, which gets a random id and the password from the
// settings. Otherwise the id and password of the request are sent back as they came. The tutorial
// is left out if the settings say so, or if a returning user has finished it. That test reads the
// player GameData still holds, so the reply has to be made before that player is replaced.
LoginActionResponse FakeReply(const LoginActionParameter& request, const FakeServerSettings& server) {
  const bool newAccount = request.GetLoginId().empty();
  // The time is read once, so the login time in the reply and the player built for it agree.
  const std::int64_t now = GetFakeServerTimeNow();
  return {newAccount ? WithRandomNumber("RandomUser") : request.GetLoginId(),
          WithRandomNumber("stub_sesn_was_stub"),
          newAccount ? server.password : request.GetPassword(),
          UserRoles::Admin,
          "ABCD",
          now,
          BuildFakePlayer(*server.catalogs, server.skipTutorial || (!newAccount && TutorialIsOver()), now)};
}

std::shared_ptr<Catalogs> FakeReply(const GetCatalogActionParameter&, const FakeServerSettings& server) {
  return server.catalogs;
}

QueryGooglePlayGameServicesUserActionResponse FakeReply(const QueryGooglePlayGameServicesUserActionParameter&,
                                                        const FakeServerSettings& server) {
  // The false stands where the login passes its test of the tutorial, so neither the skipTutorial
  // setting nor earlier progress has an effect on this player.
  return {true, WithRandomNumber("RandomUser"),
          BuildFakePlayer(*server.catalogs, false, GetFakeServerTimeNow())};
}

LinkGooglePlayGameServicesActionResponse FakeReply(const LinkGooglePlayGameServicesActionParameter&,
                                                   const FakeServerSettings& server) {
  return {WithRandomNumber("RandomUser"), server.password};
}

// Replies with a new chest that keeps the type, map and slot of the requested one and adds the
// opening times. The request must hold a chest.
StartOpeningChestActionResponse FakeReply(const StartOpeningChestActionParameter& request,
                                          const FakeServerSettings&) {
  const ChestData& chest = *request.GetChest();
  const auto definition = chest.GetDefinition(request.GetChestsCatalog());
  // A chest type missing from the request's catalog has no duration, so no end time could be
  // worked out; the action fails with the type as the missing key.
  if (definition == nullptr) throw Solvane::KeyNotFoundException(chest.GetChestType());
  const std::int64_t now = GetFakeServerTimeNow();
  // Start and end come from the same reading of the clock, so they lie exactly one duration apart:
  // with now at 1000 and a duration of 300, the chest opens from 1000 to 1300.
  return StartOpeningChestActionResponse(
      std::make_shared<ChestData>(request.GetChestId(), chest.GetChestType(), chest.GetMapNumber(), now,
                                  now + definition->GetDuration(), chest.GetSlotNumber()));
}

FinishOpeningChestActionResponse FakeReply(const FinishOpeningChestActionParameter& request,
                                           const FakeServerSettings& server) {
  return FinishOpeningChestActionResponse(
      GetOpenedChestRewards(*request.GetPlayer(), server.catalogs->GetCards()));
}

SpeedupOpeningChestActionResponse FakeReply(const SpeedupOpeningChestActionParameter& request,
                                            const FakeServerSettings&) {
  // The price in gems is worked out for the server time in the request, not for the clock at the
  // reply, so a delay between the two does not change it.
  return {GetSpeedupRewards(*request.GetPlayer()), request.GetChest()->GetOpeningSpeedupCostInGems(
                                                       request.GetServerTime(), request.GetChestsCatalog())};
}

OpenFreeChestActionResponse FakeReply(const OpenFreeChestActionParameter& request,
                                      const FakeServerSettings& server) {
  // Works on a copy: Open is called only to obtain the new opening time for the reply, and the
  // free chest of the request's player is left for the receiver of the reply to update.
  FreeChestData opened = request.GetPlayer()->GetFreeChest();
  opened.Open(GetFakeServerTimeNow());
  return {GetOpenedChestRewards(*request.GetPlayer(), server.catalogs->GetCards()),
          opened.GetLastChestOpeningServerTime()};
}

UpgradeCardActionResponse FakeReply(const UpgradeCardActionParameter& request, const FakeServerSettings&) {
  // The card is copied before it is upgraded. Raising the request's own card would change the
  // caller's object before the reply arrives, and applying the reply could then no longer tell the
  // old level from the new.
  const auto card = std::make_shared<CardData>(*request.GetCard());
  card->Upgrade();
  return UpgradeCardActionResponse(card);
}

ShopBuyItemActionResponse FakeReply(const ShopBuyItemActionParameter& request,
                                    const FakeServerSettings& server) {
  return ShopBuyItemActionResponse(GetShopItemRewards(*request.GetShopItem(), *request.GetPlayer(),
                                                      server.catalogs->GetChestsChances(),
                                                      server.catalogs->GetCards()));
}

ShopBuyCardActionResponse FakeReply(const ShopBuyCardActionParameter& request, const FakeServerSettings&) {
  return ShopBuyCardActionResponse(
      BuildUnlockedCardIfUnlocked(request.GetShopCard()->GetCardType(), *request.GetPlayer(), {}));
}

ShopRefreshCardsActionResponse FakeReply(const ShopRefreshCardsActionParameter&,
                                         const FakeServerSettings& server) {
  return ShopRefreshCardsActionResponse(
      BuildFakeShopCardsData(GetFakeServerTimeNow(), server.catalogs->GetCards()));
}

/// Without any quest in the catalog it is the empty one, which lasts the day like the others.
RefreshActiveQuestActionResponse FakeReply(const RefreshActiveQuestActionParameter& request,
                                           const FakeServerSettings& server) {
  // An empty catalog yields no quest, which is why each use below tests for it first.
  const auto quest =
      Solvane::CollectionsExtension::RandomElementOrDefault(server.catalogs->GetQuests().GetEntries());
  // The quest starts from what its calculator reads off the player now, not from zero. If that is
  // 12 when the quest is handed out, 12 is stored as the start, so earlier achievements can be
  // told from new ones.
  const int startProgress =
      quest ? QuestProgressCalculatorFactory::BuildProgressCalculator(*quest)->GetProgress(
                  *quest, *request.GetPlayer())
            : 0;
  return RefreshActiveQuestActionResponse(std::make_shared<QuestData>(
      quest ? quest->GetId() : "", RoundToEndOfDay(GetFakeServerTimeNow()), startProgress, false));
}

ClaimActiveQuestActionResponse FakeReply(const ClaimActiveQuestActionParameter& request,
                                         const FakeServerSettings& server) {
  return ClaimActiveQuestActionResponse(GetChestRewards(*request.GetPlayer(), server.catalogs->GetCards()));
}

// Makes up an opponent and points the game at the development battle server. It needs both the
// port function and a logged-in player, and throws if either is missing. The map id and the extra
// data are handed back as they came.
FindOpponentActionResponse FakeReply(const FindOpponentActionParameter& request, const FakeServerSettings&) {
  if (getBattleServerPort == nullptr)
    throw Solvane::InvalidOperationException("There is no development battle server");
  FindOpponentActionResponse reply;
  reply.battleId = "4321";
  reply.playerCards = SessionPlayer().GetDeck()->GetSelectedCards();
  // The shuffle draws a seed of its own, separate from reply.seed below. The order of the cards
  // therefore can't be worked out from the seed in the reply, and has to be taken from
  // playerCards.
  DeterministicSimulation::DeterministicRandom::CreateStandAloneRandom(Random::Int(0, MAX_AMOUNT))
      .Shuffle(reply.playerCards);
  reply.opponent = std::make_shared<OpponentData>();
  reply.opponent->id = "fake_id";
  reply.opponent->name = "fake opponent";
  reply.seed = Random::Int(0, MAX_AMOUNT);
  reply.mapId = request.GetMapId();
  // The host is this machine. The port is asked for at each search, so a battle server that has
  // changed its port is found without a new factory.
  reply.realtimeServerUrl = "127.0.0.1:" + std::to_string(getBattleServerPort());
  reply.realtimeServerSessionKey = std::to_string(Random::Int(0, MAX_AMOUNT));
  reply.extraData = request.GetExtraData();
  return reply;
}

/// The offline server has not seen the battle, and lets the player win each one.
ApplyBattleRewardsActionResponse FakeReply(const ApplyBattleRewardsActionParameter&,
                                           const FakeServerSettings&) {
  ApplyBattleRewardsActionResponse reply;
  // The chests come from the global catalogs and not from the settings, so Catalogs::Instance()
  // must be usable by the time a battle ends.
  reply.rewards = GetBattleRewards(SessionPlayer(), Catalogs::Instance().GetChests());
  reply.winnerId = SessionPlayer().GetUserId();
  return reply;
}

CheatActionResponse FakeReply(const CheatActionParameter& request, const FakeServerSettings&) {
  return BuildFakeCheatResponse(request, SessionPlayer());
}

// Each call creates a fresh action, and no action is kept here. The text passed to Answered is
// only the name given to the FakeServerAction; the type of the action alone decides which reply it
// gets.
class FakeActionsFactory final : public ActionsFactory {
public:
  explicit FakeActionsFactory(FakeServerSettings serverSettings) : settings(std::move(serverSettings)) {}

  std::shared_ptr<LoginAction> Login() override { return Answered<LoginAction>("FakeServerActionLogin"); }
  // The cache callback is ignored, since the catalogs are already in memory and are handed out as
  // the same shared object each time.
  std::shared_ptr<GetCatalogAction> GetCatalog(CatalogCacheCallback /*customCacheCallback*/) override {
    return Answered<GetCatalogAction>("FakeServerActionGetCatalog");
  }
  std::shared_ptr<SelectDeckCardsAction> SelectDeckCards() override {
    return Answered<SelectDeckCardsAction>("FakeServerActionSelectDeckCards");
  }
  // The matchmaking address is ignored; the battle server's address is made in the reply, from the
  // port function.
  std::shared_ptr<FindOpponentAction> FindOpponent(const std::string& /*matchmakingServerUrl*/) override {
    return Answered<FindOpponentAction>("FakeServerActionFindOpponent");
  }
  std::shared_ptr<CheatAction> Cheat() override { return Answered<CheatAction>("FakeServerActionCheat"); }
  std::shared_ptr<ApplyBattleRewardsAction> ApplyBattleRewards() override {
    return Answered<ApplyBattleRewardsAction>("FakeServerActionApplyBattleRewards");
  }
  std::shared_ptr<StartOpeningChestAction> StartOpeningChest() override {
    return Answered<StartOpeningChestAction>("FakeServerActionStartOpeningChest");
  }
  std::shared_ptr<FinishOpeningChestAction> FinishOpeningChest() override {
    return Answered<FinishOpeningChestAction>("FakeServerActionFinishOpeningChest");
  }
  std::shared_ptr<SpeedupOpeningChestAction> SpeedupOpeningChest() override {
    return Answered<SpeedupOpeningChestAction>("FakeServerActionSpeedupOpeningChest");
  }
  std::shared_ptr<OpenFreeChestAction> OpenFreeChest() override {
    return Answered<OpenFreeChestAction>("FakeServerActionOpenFreeChest");
  }
  std::shared_ptr<UpgradeCardAction> UpgradeCard() override {
    return Answered<UpgradeCardAction>("FakeServerActionUpgradeCard");
  }
  std::shared_ptr<ShopBuyItemAction> ShopBuyItem() override {
    return Answered<ShopBuyItemAction>("FakeServerActionShopBuyItem");
  }
  std::shared_ptr<ShopBuyCardAction> ShopBuyCard() override {
    return Answered<ShopBuyCardAction>("FakeServerActionShopBuyCard");
  }
  std::shared_ptr<ShopRefreshCardsAction> ShopRefreshCards() override {
    return Answered<ShopRefreshCardsAction>("FakeServerActionShopRefreshCards");
  }
  std::shared_ptr<ChangePlayerNameAction> ChangePlayerName() override {
    return Answered<ChangePlayerNameAction>("FakeServerActionChangePlayerName");
  }
  std::shared_ptr<StartTutorialAction> StartTutorial() override {
    return Answered<StartTutorialAction>("FakeServerActionStartTutorial");
  }
  std::shared_ptr<EndTutorialAction> EndTutorial() override {
    return Answered<EndTutorialAction>("FakeServerActionEndTutorial");
  }
  std::shared_ptr<LinkGooglePlayGameServicesAction> LinkGooglePlayGameServices() override {
    return Answered<LinkGooglePlayGameServicesAction>("FakeServerActionLinkGooglePlayerGameServices");
  }
  std::shared_ptr<QueryGooglePlayGameServicesUserAction> QueryGooglePlayGameServicesUser() override {
    return Answered<QueryGooglePlayGameServicesUserAction>("FakeServerActionQueryGooglePlayGameServicesUser");
  }
  std::shared_ptr<RefreshActiveQuestAction> RefreshActiveQuest() override {
    return Answered<RefreshActiveQuestAction>("FakeServerActionRefreshActiveQuest");
  }
  std::shared_ptr<ClaimActiveQuestAction> ClaimActiveQuest() override {
    return Answered<ClaimActiveQuestAction>("FakeServerActionClaimActiveQuest");
  }

private:
  // Ties an action to its reply at compile time through the action's Parameter type. Requests
  // without an overload of their own, such as those of SelectDeckCards or StartTutorial, fall to
  // the template, which accepts only empty responses; for others the build fails. A new overload
  // has to stand above this class, because the lookup does not find functions declared later in
  // the unnamed namespace.
  template <class Action>
  std::shared_ptr<Action> Answered(const char* name) const {
    using Request = typename Action::Parameter;
    // The settings are copied into the function, so an action still works after the factory is
    // gone. The copy shares the catalogs, as they are held by a shared pointer.
    const auto reply = [server = settings](const Request& request) { return FakeReply(request, server); };
    return std::make_shared<Action>(std::make_shared<FakeServerAction<Request>>(name, reply));
  }

  FakeServerSettings settings;
};

}  // namespace

// The class stays hidden in this source, and callers see only the ActionsFactory interface, which
// they own through the returned pointer.
std::unique_ptr<ActionsFactory> MakeFakeActionsFactory(FakeServerSettings settings) {
  return std::make_unique<FakeActionsFactory>(std::move(settings));
}

// The function is shared by all fake factories, including those made earlier, as it is read when a
// reply is made. Passing null makes searches for an opponent fail again.
void SetFakeBattleServerPort(int (*getPort)()) { getBattleServerPort = getPort; }

}  // namespace GameServer

/*
 * Fits chests, gold and gems to the purchase that ShopItemUI runs. For a chest or gold, a tap
 * opens a popup whose button leads to BuyShopItem, while gems go there directly. After a success
 * the base class calls OnShopBuyComplete, which hands the rewards to the chest popup or to
 * CelebratePack. Gold and gems share that function and differ only in the PackCurrency that they
 * pass.
 */
#include "menus/shop/ShopGoods.h"

#include "foundation/localization/LocalizationUtils.h"
#include "menus/chests/ChestIcons.h"
#include "menus/main/FlyingRewardsManager.h"
#include "menus/rewards/ChestInfoPopup.h"
#include "menus/rewards/ChestRewardPopup.h"
#include "menus/shop/ShopGoldInfoPopup.h"
#include "model/catalogs/Catalogs.h"
#include "model/game/GameData.h"
#include "model/views/ShopItemViewDefinition.h"
#include "ui/common/CountFromOne.h"
#include "ui/common/popups/FloatingMessage.h"
#include "ui/framework/UIManager.h"

namespace Game {

namespace {

/// What a pack holds, and how its purchase is announced.
struct PackCurrency {
  // Selects the rewards that count towards the announced amount.
  const char* rewardType;
  FlyingRewardType flyingType;
  const char* messageId;
  // The placeholder in the message's text that the amount fills; it has to match the one used
  // there.
  const char* replaceKey;
};

constexpr PackCurrency PACK_OF_GOLD{GamePlayer::RewardType::Gold, FlyingRewardType::Gold,
                                    "TID_now_you_have_more_coins", "coins"};
constexpr PackCurrency PACK_OF_GEMS{GamePlayer::RewardType::Gems, FlyingRewardType::Gems,
                                    "TID_now_you_have_more_gems", "gems"};

/// Lets a bought pack fly from its button into the top bar, and says how much it was.
void CelebratePack(const PackCurrency& currency, const GameCatalog::ShopItemDefinition& pack,
                   const Button& button, const GamePlayer::Rewards& rewards) {
  // Rewards of other types are skipped: gold 100, gems 5 and gold 50 make 150 for a pack of gold.
  // The sum has 64 bits so that several large amounts can't overflow it before it is cut to the
  // range of an int.
  std::int64_t sum = 0;
  for (const auto& reward : rewards)
    if (reward->GetRewardType() == currency.rewardType) sum += reward->GetAmount();
  const int amount = GamePlayer::ClampToInt(sum);

  // The message comes first: it closes all open floating messages, and the reward's amount is one.
  FloatingMessageParameters message;
  message.messageId = currency.messageId;
  message.replaceObj = {{currency.replaceKey, LocalizationUtils::FormatNumber(amount)}};
  message.replaceKeys = {currency.replaceKey};
  FloatingMessage::ShowFloatingMessage("FloatingMessage", message, Vector3::zero, true);

  const auto view = pack.GetView();
  const RectTransform& rect = RectTransform::Of(button.GetNode());
  // The centre is in the button's own coordinates and must be turned into a world position, where
  // the flight starts.
  const Vector2 centre = rect.GetRect().GetCenter();
  // A pack without a view flies at the medium size.
  FlyingRewardsManager::Instance()->ShowFlyingReward(currency.flyingType, amount,
                                                     view ? view->GetFlyingRewardSize() : FlyingRewardSize::M,
                                                     rect.PointToWorld({centre.x, centre.y, 0}));
}

}  // namespace

void ShopChestUI::Describe(Class<ShopChestUI>& c) {
  c.Name("Game.UI.ShopChestUI").Extends<ShopItemUI>();
  c.Field<&ShopChestUI::chestIconContainer>("chestIconContainer");
}

void ShopChestUI::OnInit() {
  chestDefinition = GameCatalog::Catalogs::Instance().GetChests().FindById(GetDefinition().GetItemId());
  // A missing chest is logged and gets no icon, but the base class still fills in the labels.
  if (!chestDefinition)
    GetLog().Error("Missing chest of shop item " + GetDefinition().GetId());
  else if (const auto chestIcon = CreateChestIcon(*chestIconContainer, chestDefinition))
    chestIcon->SetIdle();
  ShopItemUI::OnInit();
}

// The base class calls this on every refresh. It extends the base values, so the labels can still
// use id, quantity and price.
NamedValues ShopChestUI::GetLocalizationReplaceObj() const {
  NamedValues values = ShopItemUI::GetLocalizationReplaceObj();
  // Maps are numbered from zero, but players see the first one as 1.
  values["stadiumNumber"] = CountFromOne(GamePlayer::GameData::GetCurrentMap()->GetMapNumber());
  values["chestId"] = GetDefinition().GetItemId();
  return values;
}

void ShopChestUI::OnButtonClicked() {
  ChestInfoPopupParameters parameters;
  parameters.chestDefinition = chestDefinition;
  parameters.planetDefinition = GamePlayer::GameData::GetCurrentMap();
  parameters.buyFromShop = true;
  parameters.shopGemsPrice = GetDefinition().GetItemGemPrice();
  // Runs when the player confirms in the popup, not now.
  parameters.onActionClicked = Bound(this, [this] { BuyShopItem(); });
  // The popup is kept in infoPopup so that BuyShopItem can close it once the purchase goes ahead.
  infoPopup = UIManager::Instance()->ShowPopup<ChestInfoPopup>(ChestInfoPopup::POPUP_NAME, parameters);
}

void ShopChestUI::OnShopBuyComplete(const GamePlayer::Rewards& rewards) {
  ChestRewardPopup::Show(chestDefinition, rewards);
}

void ShopGoldUI::Describe(Class<ShopGoldUI>& c) { c.Name("Game.UI.ShopGoldUI").Extends<ShopItemUI>(); }

void ShopGoldUI::OnButtonClicked() {
  ShopGoldInfoPopupParameters parameters;
  parameters.item = item;
  parameters.onBuyClicked = Bound(this, [this] { BuyShopItem(); });
  // As with a chest, BuyShopItem closes this popup, and only after the price check: a player short
  // of gems finds it still open.
  infoPopup = UIManager::Instance()->ShowPopup<ShopGoldInfoPopup>(ShopGoldInfoPopup::POPUP_NAME, parameters);
}

void ShopGoldUI::OnShopBuyComplete(const GamePlayer::Rewards& rewards) {
  // The reward takes off from the button, so a pack needs one, although ShopItemUI treats it as
  // optional.
  CelebratePack(PACK_OF_GOLD, GetDefinition(), *button, rewards);
}

void ShopGemsUI::Describe(Class<ShopGemsUI>& c) { c.Name("Game.UI.ShopGemsUI").Extends<ShopItemUI>(); }

void ShopGemsUI::OnShopBuyComplete(const GamePlayer::Rewards& rewards) {
  CelebratePack(PACK_OF_GEMS, GetDefinition(), *button, rewards);
}

// Replaces the usual refusal with a text for players who lack the gems to buy gems, and passes it
// the price.
void ShopGemsUI::Refuse() const {
  Prices::ShowNotEnoughGems("TID_short_on_gems_for_gems",
                            {std::to_string(GetDefinition().GetItemGemPrice())});
}

}  // namespace Game

/*
 * Polls the player's free chests about once a second and shows how many are ready.
 * FreeChestsUI::Refresh counts them at the server's time, switches between the two state nodes and
 * hands each icon widget a ready flag by its index. FreeChestUI tries to create its icon on the
 * first such call and afterwards only moves and restyles it. Taps are passed on through
 * onOpenClicked.
 */
#include "menus/chests/FreeChestsUI.h"

#include "engine/registry/Class.h"
#include "foundation/localization/LocalizationUtils.h"
#include "menus/chests/ChestIcons.h"
#include "menus/main/MenuUtils.h"
#include "model/catalogs/Catalogs.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"

namespace Game {

using GamePlayer::GameData;

void FreeChestUI::Describe(Class<FreeChestUI>& c) {
  c.Name("Game.UI.FreeChestUI").Extends<Component>();
  c.Field<&FreeChestUI::readyPosY>("readyPosY").Field<&FreeChestUI::notReadyPosY>("notReadyPosY");
}

void FreeChestUI::Refresh(bool ready) {
  // The flag is set before the lookup, so a chest id that the catalog lacks is tried once and not
  // at every refresh.
  if (!std::exchange(iconRequested, true)) {
    const std::string& id = GameData::GetGameConstants().GetFreeChestId();
    if (const auto definition = GameCatalog::Catalogs::Instance().GetChests().FindById(id))
      chestIcon = CreateChestIcon(GetTransform(), definition);
  }
  Vector3 position = GetTransform().GetLocalPosition();
  position.y = float(ready ? readyPosY : notReadyPosY);
  GetTransform().SetLocalPosition(position);
  if (chestIcon) ready ? chestIcon->SetIdle() : chestIcon->SetDisabled();
}

void FreeChestsUI::Describe(Class<FreeChestsUI>& c) {
  using Self = FreeChestsUI;
  c.Name("Game.UI.FreeChestsUI").Extends<Component>().Field<&Self::button>("button");
  c.Field<&Self::openingState>("openingState").Field<&Self::openState>("openState");
  c.Field<&Self::chests>("chests").Field<&Self::timeToNextFreeChestText>("timeToNextFreeChestText");
}

void FreeChestsUI::OnCreate() {
  button->onClick.Add(this, [this] { onOpenClicked.Raise(); });
}

void FreeChestsUI::OnUpdate() {
  if (GetTime().GetUnscaledTime() > nextRefreshTime) Refresh();
}

void FreeChestsUI::Refresh() {
  nextRefreshTime = GetTime().GetUnscaledTime() + 1;
  const GamePlayer::FreeChestData& freeChest = GameData::GetPlayer()->GetFreeChest();
  const std::int64_t now = GetServerNow();
  const int available = freeChest.GetAvailableChests(now);
  openingState->SetActive(available == 0);
  openState->SetActive(available > 0);
  // With 2 chests available and 3 widgets, indices 0 and 1 are ready and 2 is not; when chests
  // outnumber widgets, all widgets are ready.
  for (int index = 0; index < int(chests.size()); ++index) chests[index]->Refresh(index < available);
  timeToNextFreeChestText->SetText(
      LocalizationUtils::FormatTimeSpan(freeChest.GetSecondsToNextFreeChest(now)));
}

}  // namespace Game

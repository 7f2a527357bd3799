/*
 * Presents a new player level by counting each ship's health and damage up from the old level's
 * values. OnPopupInit reads the level and starts PlayLevelUp, which runs the mothership's
 * animation to its end, then the companion's, then waits for a tap to close. Each ship fades in
 * its title, then plays its health line and its damage line. A tap sets a flag in both ships and
 * in the popup, and the routines check these flags frame by frame, so a tap skips the ship in
 * progress or, at the end, closes the popup.
 */
#include "menus/profile/PlayerLevelUpPopup.h"

#include <algorithm>
#include <cmath>

#include "base/NumberText.h"
#include "engine/math/Math.h"
#include "engine/registry/Class.h"
#include "engine/scene/Time.h"
#include "menus/main/IdleActionsQueue.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "ui/common/CountFromOne.h"

namespace Game {

// --- One ship ---

void PlayerLevelUpPopupStatsItem::Describe(Class<PlayerLevelUpPopupStatsItem>& c) {
  using Self = PlayerLevelUpPopupStatsItem;
  c.Name("Game.UI.PlayerLevelUpPopupStatsItem").Extends<Component>();
  c.Field<&Self::titleContainer>("TitleContainer").Field<&Self::hpContainer>("HpContainer");
  c.Field<&Self::damageContainer>("DamageContainer").Field<&Self::hp>("Hp").Field<&Self::hpBonus>("HpBonus");
  c.Field<&Self::damage>("Damage").Field<&Self::damageBonus>("DamageBonus");
}

Routine PlayerLevelUpPopupStatsItem::AnimateStats(const Level* oldLevel, const Level* newLevel,
                                                  float titleTime, float statAlphaTime, float statValueTime) {
  // Drops a tap made before this ship's turn. A tap goes to both ships, so without the reset,
  // skipping the mothership would skip the companion too.
  popupClicked = false;
  for (float elapsed = 0; elapsed <= titleTime && !popupClicked;) {
    elapsed += GetTime().GetDeltaTime();
    titleContainer->alpha = Math::Clamp01(elapsed / titleTime);
    co_yield Frame{};
  }
  titleContainer->alpha = 1;

  const Line hpLine{hpContainer, hp, hpBonus}, damageLine{damageContainer, damage, damageBonus};
  if (!popupClicked)
    co_yield AnimateStat(hpLine, oldLevel->GetHealth().ToInt(), newLevel->GetHealth().ToInt(), statAlphaTime,
                         statValueTime);
  // A tap during the title or the health line jumps straight to the end values of both stats.
  // During the damage line, AnimateStat finishes by itself.
  if (popupClicked)
    ShowFinalState(*oldLevel, *newLevel);
  else
    co_yield AnimateStat(damageLine, oldLevel->GetAttackDamage().ToInt(), newLevel->GetAttackDamage().ToInt(),
                         statAlphaTime, statValueTime);
}

Routine PlayerLevelUpPopupStatsItem::AnimateStat(Line line, int oldValue, int newValue, float alphaTime,
                                                 float valueTime) {
  for (float elapsed = 0;;) {
    elapsed += GetTime().GetDeltaTime();
    // The line lasts as long as the slower of fade and count; a tap ends it at the next check.
    const bool done = popupClicked || elapsed >= std::max(alphaTime, valueTime);
    // 64 bits keep the difference of two ints from overflowing.
    const std::int64_t gain = std::int64_t{newValue} - oldValue;
    // From 1000 to 1100, halfway through valueTime gives floor(100 * 0.5) = 50, shown as "1050"
    // and "+50". The last step uses the gain itself, so no float rounding remains.
    const std::int64_t shown =
        done ? gain : std::int64_t(std::floor(float(gain) * Math::Clamp01(elapsed / valueTime)));
    line.container->alpha = done ? 1 : Math::Clamp01(elapsed / alphaTime);
    line.value->SetText(std::to_string(oldValue + shown));
    line.bonus->SetText("+" + std::to_string(shown));
    // Left only after the texts are written, so the final values are on display.
    if (done) break;
    co_yield Frame{};
  }
}

void PlayerLevelUpPopupStatsItem::ShowFinalState(const Level& oldLevel, const Level& newLevel) {
  SetAlpha(1);
  hp->SetText(FloatText(newLevel.GetHealth().ToFloat()));
  hpBonus->SetText("+" + FloatText((newLevel.GetHealth() - oldLevel.GetHealth()).ToFloat()));
  damage->SetText(FloatText(newLevel.GetAttackDamage().ToFloat()));
  damageBonus->SetText("+" + FloatText((newLevel.GetAttackDamage() - oldLevel.GetAttackDamage()).ToFloat()));
}

void PlayerLevelUpPopupStatsItem::SetAlpha(float alpha) {
  for (const auto& container : {titleContainer, hpContainer, damageContainer}) container->alpha = alpha;
}

// --- The popup ---

void PlayerLevelUpPopup::Describe(Class<PlayerLevelUpPopup>& c) {
  using Self = PlayerLevelUpPopup;
  c.Name("Game.UI.PlayerLevelUpPopup").Extends<UIPopup>().Field<&Self::level>("Level");
  c.Field<&Self::mothershipStatsItem>("mothershipStatsItem")
      .Field<&Self::companionsStatsItem>("companionsStatsItem");
  c.Field<&Self::clickListener>("clickListener").Field<&Self::continueHint>("continueHint");
  c.Field<&Self::initialDelay>("initialDelay").Field<&Self::statTitleTime>("statTitleTime");
  c.Field<&Self::statAlphaTime>("statAlphaTime").Field<&Self::statValueTime>("statValueTime");
  c.Field<&Self::finalDelay>("finalDelay");
}

void PlayerLevelUpPopup::OnPopupInit(const UIPopupParameters* /*parameters*/) {
  clickListener->onPointerUp.Add(this, [this](PointerEvent&) { OnPopupPointerUp(); });
  const int newLevel = GamePlayer::GameData::GetPlayer()->GetProgress().GetLevel();
  level->SetText(std::to_string(CountFromOne(newLevel)));
  // A missing ship closes the popup here; in the routine it would leave one that no tap closes.
  MainShips::GetMothership(newLevel);
  MainShips::GetCompanion(newLevel);
  // Level 5 animates from 4. Level 0 has none below it, so it runs from 0 to 0 with no gain.
  StartRoutine(PlayLevelUp(std::max(newLevel, 1) - 1, newLevel));
}

void PlayerLevelUpPopup::PlayOutroAnimation() {
  // The menu would show between the two, and give away the planet that the next one flies to.
  if (IdleActionsQueue::Instance().HasPendingActions()) return OnClosingComplete();
  UIPopup::PlayOutroAnimation();
}

void PlayerLevelUpPopup::OnPopupPointerUp() {
  mothershipStatsItem->PopupClicked();
  companionsStatsItem->PopupClicked();
  popupClicked = true;
}

Routine PlayerLevelUpPopup::PlayLevelUp(int oldLevel, int newLevel) {
  using namespace MainShips;
  co_yield Seconds{initialDelay};
  co_yield mothershipStatsItem->AnimateStats(&GetMothership(oldLevel), &GetMothership(newLevel),
                                             statTitleTime, statAlphaTime, statValueTime);
  co_yield companionsStatsItem->AnimateStats(&GetCompanion(oldLevel), &GetCompanion(newLevel), statTitleTime,
                                             statAlphaTime, statValueTime);
  // Forgets taps made while the ships were animated, so they do not close the popup. A tap during
  // finalDelay is kept, and closes it as soon as the delay is over.
  popupClicked = false;
  co_yield Seconds{finalDelay};
  continueHint->SetActive(true);
  while (!popupClicked) co_yield Frame{};
  ClosePopup(UIPopupResult::Close);
  IdleActionsQueue::Instance().Update();  // here, since a reload also closes the popup, and must open none
}

}  // namespace Game

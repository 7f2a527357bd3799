/*
 * Draws a number in the top bar and counts it up when a reward arrives. AnimateTo stores the start
 * and the gain, then starts Count, which passes AnimateValue a growing share of the time, ending
 * with 1. currentValue is the number on display, which may lag behind what the player has. The XP
 * counter adds a level, drawn by levelResource, and carries XP over from level to level.
 */
#include "menus/main/TopBarPlayerResource.h"

#include <cmath>

#include "engine/registry/Class.h"
#include "engine/scene/Time.h"
#include "foundation/localization/LocalizationManager.h"
#include "foundation/localization/LocalizationUtils.h"
#include "foundation/sound/SoundManager.h"
#include "model/catalogs/Catalogs.h"
#include "model/player/Records.h"
#include "ui/common/CountFromOne.h"
#include "ui/framework/widgets/GantryUIUtils.h"

namespace Game {

using LocalizationUtils::FormatNumber;

void TopBarPlayerResource::Describe(Class<TopBarPlayerResource>& c) {
  using Self = TopBarPlayerResource;
  c.Name("Game.UI.TopBarPlayerResource").Extends<Component>();
  c.Field<&Self::icon>("icon").Field<&Self::text>("text");
  c.Field<&Self::animationTweeners>("animationTweeners").Field<&Self::countingSound>("countingSound");
}

void TopBarPlayerResource::OnCreate() {
  LocalizationManager::Instance()->AddLanguageChangedListener(this, &TopBarPlayerResource::OnLanguageChanged);
}

void TopBarPlayerResource::OnLanguageChanged(const LanguageChangedEventArgs& /*args*/) {
  // Drawn directly, because UpdateValue would skip an unchanged number.
  text->SetText(FormatNumber(currentValue));
}

void TopBarPlayerResource::UpdateValue(int newValue) {
  if (newValue == currentValue) return;
  currentValue = newValue;
  text->SetText(FormatNumber(newValue));
}

void TopBarPlayerResource::UpdateConsumption(int newValue) {
  if (newValue < currentValue) TopBarPlayerResource::UpdateValue(newValue);
}

void TopBarPlayerResource::AnimateValueChange() {
  if (icon) GantryUIUtils::ResetTweens(animationTweeners);
}

void TopBarPlayerResource::AnimateTo(int amount, float initialDelay, float totalTime) {
  // Completes a running count first, or the rest of its gain would be lost: a start of 100 and a
  // gain of 50 end at 150, where the next count begins.
  if (counting.Running()) AnimateValue(1);
  StopAllRoutines();
  startingAnimationValue = currentValue;
  // A gain to add to the start, not the total to reach.
  animationValueTarget = amount;
  OnAnimateTo();
  counting = StartRoutine(Count(initialDelay, totalTime));
}

Routine TopBarPlayerResource::Count(float initialDelay, float totalTime) {
  co_yield Seconds{initialDelay};
  if (countingSound) SoundManager::Instance()->PlayUISound(countingSound);
  for (float elapsed = 0; elapsed < totalTime; elapsed += GetTime().GetDeltaTime()) {
    AnimateValue(elapsed / totalTime);
    co_yield Frame{};
  }
  // The loop stops short of a share of 1, and does not run at all when totalTime is 0; this brings
  // the full amount.
  AnimateValue(1);
}

int TopBarPlayerResource::GetCountedValue(float t) const {
  // Rounded down: a gain of 7 at half time counts 3. The sum is made in 64 bits and clamped
  // afterwards, so it cannot overflow.
  const auto counted = std::int64_t(std::floor(double(animationValueTarget) * double(t)));
  return GamePlayer::ClampToInt(startingAnimationValue + counted);
}

void TopBarPlayerResourceXP::Describe(Class<TopBarPlayerResourceXP>& c) {
  using Self = TopBarPlayerResourceXP;
  c.Name("Game.UI.TopBarPlayerResourceXP").Extends<TopBarPlayerResource>();
  c.Field<&Self::levelResource>("levelResource").Field<&Self::progressBar>("progressBar");
}

void TopBarPlayerResourceXP::OnLanguageChanged(const LanguageChangedEventArgs& /*args*/) {
  const int shown = std::exchange(currentValue, -1);  // or the same value would not be drawn again
  UpdateValue(levelResource->GetCurrentValue() - 1, shown);
}

bool TopBarPlayerResourceXP::HasNextLevel(int level) {
  // Levels count from zero here: with a maximum of 10, level 8 has a next one and level 9 is the
  // last.
  return level < GameCatalog::Catalogs::Instance().GetPlayerLevels().GetMaxLevel() - 1;
}

int TopBarPlayerResourceXP::GetNextLevelRequiredXp(int level) {
  if (!HasNextLevel(level)) return 0;
  const auto next = GameCatalog::Catalogs::Instance().GetPlayerLevels().FindByLevel(level + 1);
  return next ? next->GetXP() : 0;
}

void TopBarPlayerResourceXP::UpdateValue(int level, int newValue) {
  if (newValue == currentValue && CountFromOne(level) == levelResource->GetCurrentValue()) return;
  currentValue = newValue;
  const int required = GetNextLevelRequiredXp(level);
  text->SetText(HasNextLevel(level) ? FormatNumber(newValue) + " / " + FormatNumber(required)
                                    : LocalizationManager::Instance()->GetText("TID_level_complete"));
  // The last level requires 0 XP and gets a full bar instead of a division by zero.
  progressBar->fillAmount = required > 0 ? float(newValue) / float(required) : 1;
  levelResource->UpdateValue(CountFromOne(level));
}

void TopBarPlayerResourceXP::UpdateConsumption(int level, int newValue) {
  // Pairs compare the level first: going from level 4 with 90 XP to level 5 with 10 is a gain, and
  // is left for the animation.
  if (std::pair(CountFromOne(level), newValue) < std::pair(levelResource->GetCurrentValue(), currentValue))
    UpdateValue(level, newValue);
}

void TopBarPlayerResourceXP::AnimateValue(float t) {
  std::int64_t value = GetCountedValue(t);
  int level = startingAnimationLevel;
  // Each level passed takes its XP off the sum: 80 XP plus a gain of 50, where 100 are required,
  // become 30 XP one level higher. Exactly 100 also moves up, with 0 left.
  while (HasNextLevel(level) && value >= GetNextLevelRequiredXp(level))
    value -= GetNextLevelRequiredXp(level++);
  UpdateValue(level, GamePlayer::ClampToInt(value));
}

}  // namespace Game

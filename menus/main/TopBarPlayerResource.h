#pragma once

#include "engine/sound/AudioClip.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/text/Text.h"
#include "foundation/localization/LocalizationManager.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/tweens/Tweener.h"
#include "ui/framework/widgets/UIFillBySize.h"

namespace Game {

/// One counter of the top bar.
class TopBarPlayerResource : public Component {
public:
  static void Describe(Class<TopBarPlayerResource>& c);

  /// The number that the counter shows; -1 before the first.
  int GetCurrentValue() const { return currentValue; }
  /// Shows a number at once.
  virtual void UpdateValue(int newValue);
  /// Shows a number only if it is lower than the one shown.
  void UpdateConsumption(int newValue);
  /// Bumps the icon.
  void AnimateValueChange();
  /// Counts an amount on to the number shown, after finishing a count that is still running.
  void AnimateTo(int amount, float initialDelay, float totalTime);

  void OnCreate() override;

  Ref<Graphic> icon;  // what rewards fly to

protected:
  /// Called when a count has been set up.
  virtual void OnAnimateTo() {}
  /// Shows the count at a point from 0 to 1.
  virtual void AnimateValue(float t) { UpdateValue(GetCountedValue(t)); }
  int GetCountedValue(float t) const;
  /// Writes the number shown again, in the new language.
  virtual void OnLanguageChanged(const LanguageChangedEventArgs& args);

  Ref<Text> text;
  int currentValue = -1;

private:
  Routine Count(float initialDelay, float totalTime);

  std::vector<Ref<Tweener>> animationTweeners;
  Ref<AudioClip> countingSound;
  int startingAnimationValue = 0;
  int animationValueTarget = 0;  // the amount that the count adds
  RoutineHandle counting;
};

/// The counter of experience within the player's level, with its bar and that level. Levels count from 0 and
/// are shown from 1.
class TopBarPlayerResourceXP final : public TopBarPlayerResource {
public:
  static void Describe(Class<TopBarPlayerResourceXP>& c);

  /// Whether the catalog has a level above this one.
  static bool HasNextLevel(int level);
  /// The experience that leads from a level to the next; 0 at the last.
  static int GetNextLevelRequiredXp(int level);

  using TopBarPlayerResource::UpdateValue;
  /// Shows a level and the experience within it, unless that experience is shown already.
  void UpdateValue(int level, int newValue);
  using TopBarPlayerResource::UpdateConsumption;
  /// Shows a level and the experience within it only if they are lower than those shown.
  void UpdateConsumption(int level, int newValue);

protected:
  void OnAnimateTo() override { startingAnimationLevel = levelResource->GetCurrentValue() - 1; }
  void AnimateValue(float t) override;
  void OnLanguageChanged(const LanguageChangedEventArgs& args) override;

private:
  Ref<TopBarPlayerResource> levelResource;
  Ref<UIFillBySize> progressBar;
  int startingAnimationLevel = 0;
};

}  // namespace Game

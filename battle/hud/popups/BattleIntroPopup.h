#pragma once

#include "engine/animation/Animator.h"
#include "engine/ui/text/Text.h"
#include "foundation/sound/SoundClip.h"
#include "model/battle/BattleInfoData.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/UIPopup.h"

namespace Game {

/// One player's plate in the intro.
class BattleIntroPlayerInfo final : public Component {
public:
  static void Describe(Class<BattleIntroPlayerInfo>& c);

  /// Shows a player's name and rank; the rank is 0 without a player.
  void Show(const GameBattle::BattlePlayerData* player, std::string playerName);

private:
  Ref<Text> nameText, rankingText;
};

struct BattleIntroPopupParameters : UIPopupParameters {
  explicit BattleIntroPopupParameters(std::shared_ptr<const GameBattle::BattleInfoData> info)
      : battleInfo(std::move(info)) {}

  std::shared_ptr<const GameBattle::BattleInfoData> battleInfo;
};

/// Presents both players during a battle's start delay, in place of the finding popup. Its blocker is what
/// keeps cards from being played early.
class BattleIntroPopup final : public UIPopupWith<BattleIntroPopupParameters> {
public:
  static constexpr const char* POPUP_NAME = "BattleIntroPopup";

  static void Describe(Class<BattleIntroPopup>& c);

  static Ref<BattleIntroPopup> Show(std::shared_ptr<const GameBattle::BattleInfoData> battleInfo);
  /// Lets the intro leave; after `hideDuration` it calls back and closes.
  void HideIntro(std::function<void()> onHideCompleted);

  float showDuration = 0;  // seconds until the finding popup is covered and can close
  float hideDuration = 0;

private:
  void OnPopupInit(const BattleIntroPopupParameters& parameters) override;
  void OnClosing() override;
  Routine Enter();
  Routine Leave(std::function<void()> onHideCompleted);

  Ref<BattleIntroPlayerInfo> playerInfo, opponentInfo;
  Ref<Animator> animator;
  SoundClip introSFX, outroSFX;
};

}  // namespace Game

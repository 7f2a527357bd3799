#pragma once

#include "battle/rules/definitions/BattleEnumerations.h"
#include "engine/ui/text/Text.h"
#include "foundation/sound/SoundClip.h"
#include "model/player/RewardData.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/UIPopup.h"

namespace Game {

class BattleEndedPopupRewardItemsContainerUI;

struct BattleEndedPopupParameters : UIPopupParameters {
  BattleEndedPopupParameters() = default;
  BattleEndedPopupParameters(GameBattle::PlayerTeam winner, int ownScore, int otherScore,
                             GamePlayer::Rewards givenRewards, int trophies)
      : winningTeam(winner),
        playerScore(ownScore),
        opponentScore(otherScore),
        rewards(std::move(givenRewards)),
        deltaMMR(trophies) {}
  static void Describe(Class<BattleEndedPopupParameters>& c);

  GameBattle::PlayerTeam winningTeam = GameBattle::PlayerTeam::None;  // None for a draw
  int playerScore = 0, opponentScore = 0;  // the main ships that each has destroyed
  GamePlayer::Rewards rewards;
  int deltaMMR = 0;  // the trophies won; negative when lost
};

/// One captain's plate in the result.
class BattleEndedPopupCaptain final : public Component {
public:
  static void Describe(Class<BattleEndedPopupCaptain>& c);

  /// Shows whether the captain has won, the name, and a ship for each point.
  void Init(bool win, std::string name, int score);

private:
  Ref<Text> playerName;
  std::vector<Ref<SceneNode>> winContainers, loseContainers;
  std::vector<Ref<CanvasGroup>> scoreShips;
};

/// Shows a battle's outcome and score, and after a network battle its trophies and rewards.
class BattleEndedPopup final : public UIPopupWith<BattleEndedPopupParameters> {
public:
  static constexpr const char* POPUP_NAME = "BattleEndedPopup";

  static void Describe(Class<BattleEndedPopup>& c);

  bool PlayerWon() const { return won; }
  /// Closes the popup after a second in autoplay.
  void OnUpdate() override;

private:
  void OnPopupInit(const BattleEndedPopupParameters& parameters) override;
  void OnClosing() override;
  /// Fades to the night from which the next screen rises.
  Tween GetOutroTweenAnimation() override { return Tween::Alpha(*curtain, 1, outroDuration); }
  void ShowRewards(const GamePlayer::Rewards& rewards);

  Ref<BattleEndedPopupCaptain> playerCaptain, opponentCaptain;
  Ref<SceneNode> victoryContainer, victoryTrophiesContainer, defeatContainer;
  Ref<Text> trophiesWon, trophiesLost;
  Ref<BattleEndedPopupRewardItemsContainerUI> rewardsContainer;
  Ref<CanvasGroup> curtain;
  SoundClip victoryMusic, defeatMusic, tieMusic;

  bool won = false;
  float time = 0;  // unscaled seconds since it opened
};

}  // namespace Game

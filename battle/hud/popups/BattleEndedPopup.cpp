/*
 * Fills the result popup from its parameters: outcome labels, both captains' plates, trophies,
 * rewards and music. OnPopupInit reduces the winning team to won, lost or neither, and the labels,
 * panels and music follow from those two flags. ShowRewards builds the reward cells after a
 * multiplayer win. OnUpdate can close the popup by itself in autoplay, and OnClosing hands the
 * music back.
 */
#include "battle/hud/popups/BattleEndedPopup.h"

#include "battle/hud/popups/BattleEndedPopupRewardItem.h"
#include "battle/session/BattleLogic.h"
#include "foundation/localization/LocalizationHelper.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "server/services/MusicManager.h"

namespace Game {

void BattleEndedPopupParameters::Describe(Class<BattleEndedPopupParameters>& c) {
  using P = BattleEndedPopupParameters;
  c.Name("Game.UI.BattleEndedPopupParameters").Extends<UIPopupParameters>();
  c.Field<&P::winningTeam>("winningTeam").Field<&P::rewards>("rewards").Field<&P::deltaMMR>("deltaMMR");
  c.Field<&P::playerScore>("playerScore").Field<&P::opponentScore>("opponentScore");
}

void BattleEndedPopupCaptain::Describe(Class<BattleEndedPopupCaptain>& c) {
  using C = BattleEndedPopupCaptain;
  c.Name("Game.UI.BattleEndedPopupCaptain").Extends<Component>();
  c.Field<&C::playerName>("playerName").Field<&C::scoreShips>("scoreShips");
  c.Field<&C::winContainers>("winContainers").Field<&C::loseContainers>("loseContainers");
}

void BattleEndedPopupCaptain::Init(bool win, std::string name, int score) {
  playerName->SetText(std::move(name));
  for (const auto& node : winContainers) node->SetActive(win);
  for (const auto& node : loseContainers) node->SetActive(!win);
  // Lights as many ships as there are points: with three ships and a score of 2, ships 0 and 1 get
  // alpha 1 and ship 2 gets 0. Unlit ships keep their nodes active, and a score above the number
  // of ships just lights them all.
  for (int i = 0; i < std::ssize(scoreShips); ++i) scoreShips[i]->alpha = i < score ? 1 : 0;
}

void BattleEndedPopup::Describe(Class<BattleEndedPopup>& c) {
  using P = BattleEndedPopup;
  c.Name("Game.UI.BattleEndedPopup").Extends<UIPopup>();
  c.Field<&P::playerCaptain>("playerCaptain").Field<&P::opponentCaptain>("opponentCaptain");
  c.Field<&P::victoryContainer>("victoryContainer").Field<&P::rewardsContainer>("rewardsContainer");
  c.Field<&P::victoryTrophiesContainer>("victoryTrophiesContainer").Field<&P::trophiesWon>("trophiesWon");
  c.Field<&P::defeatContainer>("defeatContainer").Field<&P::trophiesLost>("trophiesLost");
  c.Field<&P::victoryMusic>("victoryMusic")
      .Field<&P::defeatMusic>("defeatMusic")
      .Field<&P::tieMusic>("tieMusic");
  c.Field<&P::curtain>("curtain").Property<&P::PlayerWon>("PlayerWon");
}

void BattleEndedPopup::OnPopupInit(const BattleEndedPopupParameters& parameters) {
  const auto logic = GameBattle::BattleLogic::Instance();
  const bool multiplayer = !logic->IsSinglePlayer();
  const bool decided = parameters.winningTeam != GameBattle::PlayerTeam::None;
  won = decided && parameters.winningTeam == logic->GetPlayerTeam();
  // won and lost can both be false, and that is the tie which the labels and the music choose
  // last.
  const bool lost = decided && parameters.winningTeam == logic->GetOpponentPlayerTeam();

  const NamedValues values{{"result", won ? "victory" : lost ? "defeat" : "tie"}};
  for (const auto& panel : GetPanelNodes()) LocalizationHelper::RefreshLabels(*panel, values);
  playerCaptain->Init(won, logic->GetPlayerName(), parameters.playerScore);
  // The opponent has won exactly when the player has lost, so lost serves as the win flag. After a
  // draw both plates get false and show their loseContainers.
  opponentCaptain->Init(lost, logic->GetOpponentName(), parameters.opponentScore);

  victoryContainer->SetActive(won && multiplayer);
  victoryTrophiesContainer->SetActive(parameters.deltaMMR != 0);
  defeatContainer->SetActive(lost && multiplayer);
  if (won && multiplayer) {
    // std::to_string writes a minus but no plus, so the sign is added by hand: 30 becomes "+30"
    // and -5 stays "-5".
    trophiesWon->SetText((parameters.deltaMMR < 0 ? "" : "+") + std::to_string(parameters.deltaMMR));
    ShowRewards(parameters.rewards);
  }
  // A loss arrives negative and brings its own minus, so -30 reads "-30". The text is also set
  // after a single-player loss, where defeatContainer stays off.
  if (lost) trophiesLost->SetText(std::to_string(parameters.deltaMMR));

  GameMusic::MusicManager::Instance()->PlayOnce(won ? victoryMusic : lost ? defeatMusic : tieMusic);
}

void BattleEndedPopup::ShowRewards(const GamePlayer::Rewards& rewards) {
  std::vector<BattleEndedPopupRewardItemData> cells;
  bool hasChest = false;
  for (const auto& reward : rewards) {
    // A null reward has a meaning of its own in a cell, the notice that the chest slots are full,
    // so a null from the list must not get through.
    if (!reward) continue;
    cells.push_back({reward});
    hasChest |= reward->GetRewardType() == GamePlayer::RewardType::Chest;
  }
  const auto& player = GamePlayer::GameData::GetPlayer();
  // The notice is added only when no chest was won and the inventory can take no more. With full
  // slots, gold alone gives two cells, gold and the notice; gold and a chest also give two,
  // without it.
  if (!hasChest && player && !player->GetInventory().GetChests().CanAddChest()) cells.push_back({nullptr});
  rewardsContainer->ShowWithItems(cells);
}

void BattleEndedPopup::OnUpdate() {
  constexpr float AUTOPLAY_SECONDS = 1;
  // Unscaled time keeps the count running when the game's time is slowed or stopped.
  time += GetTime().GetUnscaledDeltaTime();
  if (time > AUTOPLAY_SECONDS && GameBattle::BattleLogic::Instance()->AutoPlay())
    ClosePopup(UIPopupResult::Ok);
}

void BattleEndedPopup::OnClosing() {
  // The counterpart of PlayOnce in OnPopupInit, so it has to run on each way of closing, not just
  // in autoplay.
  GameMusic::MusicManager::Instance()->ResumeDefaultMusic();
  UIPopup::OnClosing();
}

}  // namespace Game

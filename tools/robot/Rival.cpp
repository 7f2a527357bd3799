#include "tools/robot/Rival.h"

#include "battle/session/testserver/BattleTestServerBehavior.h"
#include "foundation/collections/CollectionsExtension.h"
#include "model/catalogs/Catalogs.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"
#include "model/game/GameLogic.h"
#include "model/player/PlayerData.h"
#include "tools/robot/BattleSight.h"
#include "tools/robot/Robot.h"
#include "tools/robot/Sight.h"

namespace Robots {

using namespace GamePlayer;

namespace {

constexpr const char* BATTLE_BUTTON = "StartMultiplayerBattleButton";
constexpr double RIVALS_TURN = 0.25;  // seconds between two looks at the display
constexpr int HIGHEST_RANK = 7;       // the last level of a card
constexpr float HASTE_PER_RANK = 2;   // seconds

constexpr const char* CAPTAINS[] = {"Isolde", "Barnaby", "Ines",   "Thorne", "Odalys", "Finn",
                                    "Greta",  "Mateo",   "Winona", "Corwin", "Nerea",  "Silas",
                                    "Ximena", "Jasper",  "Paloma", "Dov"};
constexpr const char* SHIPS[] = {"Card_Pincer", "Card_Needle", "Card_Swift", "Card_Shoal", "Card_Barge"};

/// What lasts from battle to battle, unlike the profile, which the offline server forgets with each reload.
struct Rival {
  int rank = 0;
  std::size_t captain = std::size_t(GantryEngine::Random::Int(0, std::size(CAPTAINS)));
};

const char* GetCaptain(const Rival& rival) { return CAPTAINS[rival.captain % std::size(CAPTAINS)]; }

/// Gives the player the captain's name, a deck of the ships and other random cards, and the rank as the level
/// of all cards and main ships.
void PrepareForBattle(const Rival& rival, PlayerData& player) {
  using Solvane::CollectionsExtension::RandomElement;
  player.SetName(GetCaptain(rival));
  player.GetProgress().CheatSetLevel(rival.rank);

  DeckData deck;
  for (const char* ship : SHIPS) deck.AddNewCard(ship);
  while (std::ssize(deck.GetOwnedCards()) < GameData::GetGameConstants().GetNumberOfCardsInDeck()) {
    const auto card = RandomElement(GameCatalog::Catalogs::Instance().GetCards().GetEntries());
    if (card->Enabled() && !deck.FindOwnedCardByCardType(card->GetId())) deck.AddNewCard(card->GetId());
  }
  for (const auto& card : deck.GetOwnedCards()) card->CheatSetLevel(rival.rank);
  deck.SetSelectedCards(0, deck.GetOwnedCards());
  *player.GetDeck() = std::move(deck);
}

/// Whether the rival may ask for a battle. The first to ask chooses the planet, and that is the player,
/// unless the server that pairs them runs elsewhere.
bool IsWanted() {
  const auto server = GameBattle::BattleTestServerBehavior::Instance();
  return !server->Listening() || server->HasWaitingPlayer();
}

void TakeRivalsTurn(Rival& rival, Robot& robot) {
  if (BattleSight::IsPlaying()) {
    robot.Spar(RIVALS_TURN, HASTE_PER_RANK * float(rival.rank));
    if (!BattleSight::IsPlaying()) {
      rival.rank = std::clamp(rival.rank - BattleSight::GetOutcome(), 0, HIGHEST_RANK);
      ++rival.captain;
    }
    return;
  }
  if (IsReachable("BtnOk")) {
    robot.Tap("BtnOk");
  } else if (IsReachable(BATTLE_BUTTON)) {
    PlayerData& player = *GameData::GetPlayer();
    // Before anybody waits, since the new level's popup covers the button for a while.
    if (player.GetName() != GetCaptain(rival))
      PrepareForBattle(rival, player);
    else if (IsWanted())
      robot.Tap(BATTLE_BUTTON);
  } else if (Game::GameLogic::Instance()->GetState() == Game::GameState::Main) {
    robot.Back();  // a popup of the menu that has no such button
  }
  robot.Pass(RIVALS_TURN);
}

}  // namespace

void PlayAsRival(Robot& robot, const std::function<bool()>& wanted) {
  robot.Allow("");
  robot.Pass(RIVALS_TURN);
  Rival rival;
  while (wanted()) GantryEngine::GetLog().Guard(nullptr, [&] { TakeRivalsTurn(rival, robot); });
}

void StandBy(Robot& robot, const std::function<bool()>& wanted) {
  robot.Allow("");
  while (wanted()) robot.Pass(RIVALS_TURN);
}

}  // namespace Robots

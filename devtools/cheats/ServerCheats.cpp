/*
 * Turns a cheat's id and text parameters into a request and hands it to the server. Both forms of
 * CallCheat end in the same call, and the button helpers connect them to the panel's editors.
 */
#include "devtools/cheats/ServerCheats.h"

#include "devtools/cheats/CheatControls.h"
#include "model/catalogs/Catalogs.h"
#include "model/game/GameData.h"

namespace Game::CheatMenu {

// The player and the catalogs are those of this moment, so a request should be built when it is
// sent, not kept for later.
CheatActionParameter BuildCheatActionParameter(std::string cheatId, std::vector<std::string> parameters) {
  return {GamePlayer::GameData::GetPlayer(), GameCatalog::Catalogs::Instance(), std::move(cheatId),
          std::move(parameters)};
}

void CallCheat(CheatActionParameter parameter,
               GameServer::OnSuccess<GamePlayer::CheatActionResponse> onSuccess) {
  GameServer::Server::Instance()->Cheat(std::move(parameter), std::move(onSuccess));
}

void CallCheat(std::string cheatId, std::vector<std::string> parameters,
               GameServer::OnSuccess<GamePlayer::CheatActionResponse> onSuccess) {
  CallCheat(BuildCheatActionParameter(std::move(cheatId), std::move(parameters)), std::move(onSuccess));
}

void CheatButton(const std::string& cheatName, int value, int min, int max, const std::vector<int>& deltas,
                 const std::function<CheatActionParameter(int)>& build) {
  // The row is drawn in every pass, so an unchanged number must send nothing.
  if (const int edited = EditNumber(value, cheatName, min, max, deltas); edited != value)
    CallCheat(build(edited));
}

std::string CheatButton(const std::string& cheatName, const std::string& selectedId,
                        const std::vector<std::string>& ids,
                        const std::function<CheatActionParameter(const std::string&)>& build) {
  // The ids serve both as the values and as the texts shown.
  return ButtonSelector(cheatName, selectedId, ids, ids,
                        [&](const std::string& id) { CallCheat(build(id)); });
}

}  // namespace Game::CheatMenu

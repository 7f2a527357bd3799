/*
 * Sets up the popup of the opponent search: the map id picks the planet, the server type decides
 * whether the progress text is seen, and button and escape key both lead to CancelFinding.
 */
#include "battle/hud/popups/BattleFindingPopup.h"

#include "model/views/ViewCatalogs.h"
#include "server/Server.h"
#include "ui/common/pictures/PlanetHolderUI.h"

namespace Game {

void BattleFindingPopup::Describe(Class<BattleFindingPopup>& c) {
  using P = BattleFindingPopup;
  c.Name("Game.UI.BattleFindingPopup").Extends<UIPopup>();
  c.Field<&P::title>("title").Field<&P::stateText>("stateText");
  c.Field<&P::planetHolder>("planetHolder").Field<&P::cancelButton>("cancelButton");
}

void BattleFindingPopup::OnPopupInit(const BattleFindingPopupParameters& parameters) {
  cancelButton->onClick.Add(this, [this] { CancelFinding(); });
  using enum GameServer::ServerType;
  const auto server = GameServer::Server::Instance()->GetServerType();
  stateText->GetNode().SetActive(server == Fake || server == Dev || server == Test);
  // An unknown map id only leaves the planet out; the popup still opens.
  if (const auto map = GameCatalog::ViewCatalogs::Instance().GetMaps().FindById(parameters.mapId))
    planetHolder->ShowPlanet(map);
}

void BattleFindingPopup::OnEscapePressed() {
  // Escape obeys the button: code that hides or disables the public cancelButton closes this way
  // out as well.
  if (cancelButton->ActiveAndEnabled() && cancelButton->interactable) CancelFinding();
}

}  // namespace Game

/*
 * Loads the map's scene and turns the agreed battle data into a running simulation with its
 * screen. OnEnterState starts the loading, and OnUpdateState waits for it, calls BuildBattle and
 * moves on to Playing. Helpers report a missing scene, node or view by throwing, and OnUpdateState
 * turns such an exception into a log entry and a cancelled battle. Within BuildBattle the order
 * matters: the map objects and the screen are initialised from a simulation that has to be started
 * first.
 */
#include "battle/flow/BattleStateStarting.h"

#include "battle/rules/BattleSimulationException.h"
#include "battle/rules/map/Track.h"
#include "battle/rules/map/TrackManager.h"
#include "battle/rules/players/Card.h"
#include "battle/session/Battle.h"
#include "battle/session/BattleLogic.h"
#include "battle/view/map/TrackView.h"
#include "battle/view/map/WorldMapView.h"
#include "engine/drawing/Drawing.h"
#include "model/catalogs/Catalogs.h"
#include "model/views/ViewCatalogs.h"
#include "ui/framework/UIManager.h"

namespace GameBattle {

namespace {

DeckConfiguration BuildDeckConfigurationFromCards(const GamePlayer::CardList& cards) {
  const GameCatalog::CardsCatalog& catalog = GameCatalog::Catalogs::Instance().GetCards();
  DeckConfiguration deck;
  for (const auto& card : cards) {
    const DeckCard selected{catalog.FindCardById(card->GetCardType()), card->GetLevelDefinition(catalog)};
    // A card that fails this test is skipped and the battle goes on without it, so a list of eight
    // with one such card gives a deck of seven.
    if (CardFactory::CanBeBuilt(selected))
      deck.selectedCards.push_back(selected);
    else
      GetLog().Error("The battle leaves out a card that cannot be built: " + card->ToString());
  }
  return deck;
}

Game::WorldMapView& FindMapView(const Ref<Scene>& scene, const std::string& mapId) {
  if (!scene) throw BattleSimulationException("There is no scene for the map " + mapId);
  for (Transform* root : scene->GetRoots()) {
    // Only the roots of the scene are searched. The first one named Map decides: if it has no
    // WorldMapView, the search fails without looking at later roots.
    if (root->GetNode().GetName() != "Map") continue;
    if (const auto view = root->GetNode().GetComponent<Game::WorldMapView>()) return *view;
    throw BattleSimulationException("The node Map has no WorldMapView in the map " + mapId);
  }
  throw BattleSimulationException("There is no node Map in the map " + mapId);
}

}  // namespace

void BattleStateStarting::OnEnterState() {
  const std::string& mapId = BattleLogic::Instance()->GetBattleInfo()->GetMapId();
  const auto map = GameCatalog::ViewCatalogs::Instance().GetMaps().FindById(mapId);
  // A map that is not in the catalog leaves no scene. OnUpdateState then does not wait, and
  // FindMapView throws, which cancels the battle.
  mapScene = map == nullptr ? nullptr : GetScenes().Load(map->GetScene());
}

void BattleStateStarting::OnUpdateState() {
  if (mapScene && !mapScene->Loaded()) return;
  try {
    BuildBattle();
  } catch (const std::exception& error) {
    GetLog().Error(std::string("The battle cannot start: ") + error.what());
    // Returning here also skips the switch to Playing below.
    return BattleLogic::Instance()->CancelBattle();
  }
  // A script that the new screen has started may have left the battle already.
  if (stateMachine->GetState() == BattleState::Starting) stateMachine->SwitchToState(BattleState::Playing);
}

Ref<Game::BattleScreen> BattleStateStarting::CreateBattleScreen() {
  return UIManager::Instance()->ShowScreen<Game::BattleScreen>(Game::BattleScreen::SCREEN_NAME,
                                                               UIScreenShowMode::ClosePrevious);
}

void BattleStateStarting::BuildBattle() {
  const BattleLogic& flow = *BattleLogic::Instance();
  Game::WorldMapView& mapView = FindMapView(mapScene, flow.GetBattleInfo()->GetMapId());
  // Checked before the screen is shown and the simulation started, so an incomplete battle fails
  // before either has begun.
  if (flow.GetPlayerBattleInfo() == nullptr || flow.GetOpponentBattleInfo() == nullptr)
    throw BattleSimulationException("The battle lacks the local player or an opponent");
  GetDrawing().SetAmbientLight(mapView.ambientColor);
  const DeckConfiguration playerDeck = BuildDeckConfigurationFromCards(flow.GetPlayerCards());
  const DeckConfiguration opponentDeck = BuildDeckConfigurationFromCards(flow.GetOpponentCards());

  const Ref<Game::BattleScreen> screen = CreateBattleScreen();
  Battle::Instance().StartBattle(flow.GetBattleInfo(), playerDeck, flow.GetPlayerTeam(), opponentDeck,
                                 flow.GetBattleConfiguration());
  const TrackManager& tracks = *Battle::Instance().GetBattleSimulation()->GetTrackManager();
  // Every object gets its call. One that is not a track view, or whose track the simulation does
  // not have, receives null instead of an entity.
  for (WorldMapObject* object : mapView.GetWorldMapObjects()) {
    const auto* trackView = dynamic_cast<Game::TrackView*>(object);
    const Track* track = trackView == nullptr ? nullptr : tracks.GetTrack(trackView->trackType);
    object->InitFromEntity(track == nullptr ? nullptr : track->GetEntity());
  }
  // The screen was created before the simulation existed, so it can take its data from the battle
  // only now.
  screen->InitFromBattle();
}

}  // namespace GameBattle

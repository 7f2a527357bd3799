#pragma once

// A real battle with its views on the game's own catalogs and resources, for tests and benchmarks. The stage
// plays the parts of the battle server and the battle flow.
//
//   BattleStage stage(host);
//   stage.Start({.computers = false});
//   stage.Cast(PlayerTeam::Team1, "Card_Pincer", {4, 5});
//   …run frames…

#include "battle/hud/BattleScreen.h"
#include "battle/hud/RegisterBattleHud.h"
#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/rules/map/Track.h"
#include "battle/rules/map/TrackManager.h"
#include "battle/session/Battle.h"
#include "battle/session/BattleLogic.h"
#include "battle/session/RegisterBattleSession.h"
#include "battle/session/commands/BattleClock.h"
#include "battle/session/connection/BattleConnectionClient.h"
#include "battle/view/BattleCamera.h"
#include "battle/view/BattleSimulationView.h"
#include "battle/view/RegisterBattleView.h"
#include "battle/view/map/TrackView.h"
#include "battle/view/map/WorldMapView.h"
#include "engine/drawing/Drawing.h"
#include "engine/resources/Instantiate.h"
#include "engine/scene/Host.h"
#include "model/RegisterModel.h"
#include "server/RegisterServer.h"
#include "tests/engine/RegisterOnce.h"
#include "tests/model/ShippedCatalogs.h"
#include "ui/common/RegisterCommonUI.h"
#include "ui/framework/RegisterUIFramework.h"
#include "ui/framework/UIManager.h"

namespace Game {

struct BattleSetup {
  PlayerTeam user = PlayerTeam::Team1;
  bool computers = true;  // play both sides; otherwise only Cast does
  std::string map = {};   // the id of the map whose scene is shown, if any
  bool screen = false;    // the battle screen, with its intro
  int seed = 1;
  std::vector<std::string> deck = {};  // the card ids of both sides; by default all cards
};

class BattleStage {
public:
  /// The host has its engine, foundation, preferences and resources, and must run no frame after the stage.
  explicit BattleStage(Host& host) {
    RegisterOnce({RegisterUIFramework, RegisterModel, RegisterCommonUI, RegisterServer, RegisterBattleSession,
                  RegisterBattleView, RegisterBattleHud});
    for (const std::string name : {"Localization", "GameLocalization", "Sound", "Settings", "UIRoot",
                                   "BattleConnection", "BattleLogic", "BattleView"})
      Instantiate(GetResources().Load<SceneNode>("Managers/" + name));
    InstallShippedCatalogs();
    rules = BattleLogic::GetRulesOrDefault();
    host.AddToFrame(FrameStep::Input, [this] { GrantTime(); });
    runFrame = [&host] { host.RunFrame(1 / 60.0F); };
  }

  static BattleSimulationView& View() { return *BattleSimulationView::Instance(); }
  static BattleSimulation& Running() { return *Battle::Instance().GetBattleSimulation(); }

  /// Starts a battle; the one before must have been ended.
  void Start(const BattleSetup& setup = {}) {
    clock.emplace(rules->battleDuration, rules->suddenDeathDuration);
    const auto info = clock->CreateBattleInfo({}, setup.seed);
    info->mapId = Just(setup.map);
    info->players = Just(
        BattleInfoData::Players{MakePlayer(PlayerTeam::Team1, setup), MakePlayer(PlayerTeam::Team2, setup)});
    rules->useAI = setup.computers;
    BattleLogic::Instance()->SetBattleRules(rules);
    BattleLogic::Instance()->StartBattle({}, info, {}, {});
    if (!setup.map.empty()) mapScene = GetScenes().Load(setup.map);
    runFrame();

    Ref<BattleScreen> screen;
    if (setup.screen)
      screen = UIManager::Instance()->ShowScreen<BattleScreen>(BattleScreen::SCREEN_NAME,
                                                               UIScreenShowMode::ClosePrevious);
    const DeckConfiguration deck = MakeDeck(setup.deck);
    Battle::Instance().StartBattle(info, deck, setup.user, deck, rules);
    if (mapScene) BindMap();
    BattleLogic::Instance()->SwitchToState(BattleState::Playing);
    if (screen) return screen->InitFromBattle();
    runFrame();
    BattleCamera::Instance()->ZoomIn();
  }

  /// Ends the battle and unloads its map.
  void End() {
    View().EndBattle();
    if (mapScene) GetScenes().Unload(std::exchange(mapScene, nullptr));
    runFrame();
  }

  /// Plays a card for free, a few steps from now. Ships must be deployed near their mothership or on the
  /// ring.
  void Cast(PlayerTeam team, const std::string& cardId, Vector2 position) {
    const FVector2 target{fint::CreateFromFloat_Warning(position.x),
                          fint::CreateFromFloat_Warning(position.y)};
    const auto command = BattleCommandPlayerEvent::UseCard(team, target, -1, cardId, 0, ++lastEventId);
    command->timeStep = clock->GetCurrentStep();
    View().OnBattleCommandReceived(*command);
  }

  /// The living units of a kind, the oldest first.
  static std::vector<Unit*> FindUnits(std::string_view unitId) {
    std::vector<Unit*> units = Running().GetEntitiesManager()->GetUnits();
    std::erase_if(units, [&](const Unit* unit) { return unit->GetDefinition().GetId() != unitId; });
    return units;
  }

  std::shared_ptr<BattleConfigurationData> rules;  // may be changed before and during a battle

private:
  static std::shared_ptr<BattlePlayerData> MakePlayer(PlayerTeam team, const BattleSetup& setup) {
    const auto player = std::make_shared<BattlePlayerData>();
    player->id = team == setup.user ? BattleConnectionClient::Instance()->GetCurrentPlayerId() : "rival";
    player->name = team == setup.user ? "Marisol" : "Old Barnaby";
    player->playerTeam = team;
    player->playerType = setup.computers ? PlayerType::AI : PlayerType::Human;
    return player;
  }

  static DeckConfiguration MakeDeck(const std::vector<std::string>& ids) {
    DeckConfiguration deck;
    for (const auto& card : GameCatalog::Catalogs::Instance().GetCards().GetEntries())
      if (ids.empty() || std::ranges::count(ids, card->GetId()) > 0)
        deck.selectedCards.push_back({card.get(), card->GetLevelDefinition(0)});
    return deck;
  }

  static void BindMap() {
    WorldMapView& map = *GetScenes().FindComponent<WorldMapView>();
    GetDrawing().SetAmbientLight(map.ambientColor);
    for (WorldMapObject* object : map.GetWorldMapObjects()) {
      const auto* trackView = dynamic_cast<TrackView*>(object);
      const Track* track = trackView ? Running().GetTrackManager()->GetTrack(trackView->trackType) : nullptr;
      object->InitFromEntity(track == nullptr ? nullptr : track->GetEntity());
    }
  }

  void GrantTime() {
    if (Battle::Instance().GetBattleSimulation() == nullptr || Running().BattleFinishing()) return;
    if (const auto due = clock->Update(GetTime().GetUnscaledDeltaTime()))
      View().OnBattleCommandReceived(*due);
  }

  std::function<void()> runFrame;
  std::optional<BattleClock> clock;
  Ref<Scene> mapScene;
  int lastEventId = 0;
};

}  // namespace Game

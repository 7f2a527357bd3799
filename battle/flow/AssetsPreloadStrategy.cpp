/*
 * Fills a queue with closures, one for each card, unit or template to warm up, and runs them one
 * per call of Update. InitPreLoadPlayerCards only looks up definitions and queues the work, so the
 * loading itself happens later, in queue order. Once the queue has run dry, the next Update logs
 * the elapsed time.
 */
#include "battle/flow/AssetsPreloadStrategy.h"

#include "battle/view/PreLoadUtils.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Log.h"
#include "engine/scene/Time.h"
#include "model/catalogs/Catalogs.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"

namespace GameBattle {

using namespace GantryEngine;

namespace {

/// Reading their pictures and music at the first use would hold up a frame of the battle.
constexpr const char* HEAVY_TEMPLATES[] = {"Feedbacks/DeployUnitFeedback", "Feedbacks/DeployGenericFeedback",
                                           "Feedbacks/DeployMovableTrackObjectFeedback",
                                           "UI/Popups/BattleEndedPopup"};

}  // namespace

void AssetsPreloadStrategy::InitPreLoadPlayerCards() {
  preloading = true;
  startTime = GetTime().GetUnscaledTime();
  // Drops what an earlier call left waiting, so that a repeated search starts over with the
  // current deck.
  pending = {};

  const GameCatalog::Catalogs& catalogs = GameCatalog::Catalogs::Instance();
  for (const auto& card : GamePlayer::GameData::GetPlayer()->GetDeck()->GetSelectedCards())
    if (const auto definition = card->GetDefinition(catalogs.GetCards()))
      pending.push([definition] { Game::PreLoadUtils::PreLoadCard(*definition); });

  const GameCatalog::GameConstants& constants = GamePlayer::GameData::GetGameConstants();
  std::vector<std::string> unitIds = constants.GetCompanionTrackUnitIds();
  // The main unit goes in front: main M with companions A and B is queued as M, A, B.
  unitIds.insert(unitIds.begin(), constants.GetMainTrackUnitId());
  for (const std::string& id : unitIds)
    if (const auto unit = catalogs.GetUnits().FindById(id))
      pending.push([unit] { Game::PreLoadUtils::PreLoadUnit(unit.get()); });

  pending.push([] {
    if (const auto feedback = GetResources().Load<SceneNode>("Feedbacks/ValidTargetUnitFeedback"))
      Game::PreLoadUtils::PreLoadEverythingFromBlueprint(feedback);
  });

  for (const char* path : HEAVY_TEMPLATES) pending.push([path] { GetResources().Load<SceneNode>(path); });
}

void AssetsPreloadStrategy::Update() {
  if (!pending.empty()) {
    // The item leaves the queue before it runs, so one that throws is not tried again in the next
    // frame.
    const auto warmUp = std::move(pending.front());
    pending.pop();
    warmUp();
  } else if (std::exchange(preloading, false)) {
    // Reached one call after the last item, so three items are logged in the fourth call. Clearing
    // the flag in the condition keeps later calls silent.
    const Value seconds = float(GetTime().GetUnscaledTime() - startTime);
    GetLog().Info("Preloading Assets Finished in " + seconds.ToString() + " seconds");
  }
}

}  // namespace GameBattle

/*
 * Switches nodes, materials, particle colours and trail gradients between the user's look and the
 * opponent's. Both SetPlayerTeam overloads end in the private ShowTeam, which each component
 * implements for what it controls. Teams can be switched repeatedly, since each call sets the full
 * state for the given side and does not build on the previous one.
 */
#include "battle/view/fx/FxTeamables.h"

#include <algorithm>

#include "battle/session/BattleLogic.h"
#include "engine/registry/MathTypes.h"

namespace Game {

// A team may be set while a node is still inactive, so nothing here relies on OnCreate having run.

void IFxTeamable::SetPlayerTeam(PlayerTeam playerTeam) {
  // The comparison is with the local player's team, so the same team can appear as the user's on
  // one device and as the opponent's on another.
  ShowTeam(playerTeam == BattleLogic::Instance()->GetPlayerTeam());
}

void FxPlayerTeamContainer::Describe(Class<FxPlayerTeamContainer>& c) {
  c.Name("Game.View.FxPlayerTeamContainer").Extends<Component>();
  c.Field<&FxPlayerTeamContainer::userTeam>("UserTeam");
  c.Field<&FxPlayerTeamContainer::opponentTeam>("OpponentTeam");
}

void FxPlayerTeamContainer::ShowTeam(bool isUserTeam) {
  userTeam->SetActive(isUserTeam);
  opponentTeam->SetActive(!isUserTeam);
}

void FxPlayerTeamContainers::Describe(Class<FxPlayerTeamContainers>& c) {
  c.Name("Game.View.FxPlayerTeamContainers").Extends<Component>();
  c.Field<&FxPlayerTeamContainers::userTeam>("UserTeam");
  c.Field<&FxPlayerTeamContainers::opponentTeam>("OpponentTeam");
}

// Empty entries are skipped. A node listed in both groups ends up in the opponent's state, because
// that loop runs last.
void FxPlayerTeamContainers::ShowTeam(bool isUserTeam) {
  for (const Ref<SceneNode>& node : userTeam)
    if (node) node->SetActive(isUserTeam);
  for (const Ref<SceneNode>& node : opponentTeam)
    if (node) node->SetActive(!isUserTeam);
}

void FxPlayerTeamMaterial::Describe(Class<FxPlayerTeamMaterial>& c) {
  c.Name("Game.View.FxPlayerTeamMaterial").Extends<Component>();
  c.Field<&FxPlayerTeamMaterial::blueMaterials>("BlueMaterials");
  c.Field<&FxPlayerTeamMaterial::redMaterials>("RedMaterials");
}

void FxPlayerTeamMaterial::OnCreate() {
  // This only reports a setup without a single blue material to swap; it changes no renderer, but
  // it does fill the cache of authored materials.
  const bool anyBlue = std::ranges::any_of(GetOriginalMaterials(), [this](const auto& entry) {
    return std::ranges::find_first_of(entry.second, blueMaterials) != entry.second.end();
  });
  if (!anyBlue)
    GetLog().Error("No Blue material found for FxPlayerTeamMaterial in SceneNode: " + GetNode().GetName());
}

const FxPlayerTeamMaterial::MaterialsByRenderer& FxPlayerTeamMaterial::GetOriginalMaterials() {
  // The cache is filled on first use, by OnCreate or by an earlier SetMaterials. It has to happen
  // before the first swap, or replaced materials would be recorded as the authored ones.
  if (originalMaterials.empty()) {
    for (const Ref<Renderer>& renderer : GetNode().GetComponentsBelow<Renderer>(true))
      originalMaterials.emplace_back(renderer, renderer->GetSharedMaterials());
  }
  return originalMaterials;
}

void FxPlayerTeamMaterial::SetMaterials(const Materials& materials) {
  // Blue materials without a partner stay as they are: with three blue materials and two
  // replacements, the third is left alone.
  const std::size_t pairs = std::min(blueMaterials.size(), materials.size());
  for (const auto& [renderer, authored] : GetOriginalMaterials()) {
    // The list is kept between calls, so a renderer in it may have been destroyed since.
    if (!renderer) continue;
    // Each swap starts from the authored set. Starting from the current one would fail after a
    // change to red, since red materials are not found in blueMaterials.
    Materials swapped = authored;
    for (Ref<Material>& material : swapped) {
      // A material that is not in the list gets the index blueMaterials.size(), which is never
      // below pairs, so it is kept.
      const std::size_t index = std::ranges::find(blueMaterials, material) - blueMaterials.begin();
      if (index < pairs) material = materials[index];
    }
    renderer->SetSharedMaterials(std::move(swapped));
  }
}

void FxPlayerTeamTinter::Describe(Class<FxPlayerTeamTinter>& c) {
  c.Name("Game.View.FxPlayerTeamTinter").Extends<Component>();
  c.Field<&FxPlayerTeamTinter::userTeam>("UserTeam").Field<&FxPlayerTeamTinter::opponentTeam>("OpponentTeam");
}

void FxPlayerTeamTinter::OnCreate() {
  if (!GetNode().GetComponent<ParticleSystem>()) GetLog().Error("Missing ParticleSystem on " + ToString());
}

void FxPlayerTeamTinter::ShowTeam(bool isUserTeam) {
  // The particle system is looked up on each call, because OnCreate may not have run yet.
  if (const auto ps = GetNode().GetComponent<ParticleSystem>())
    ps->startColor = isUserTeam ? userTeam : opponentTeam;
}

void FxTrailPlayerTeamTinter::Describe(Class<FxTrailPlayerTeamTinter>& c) {
  c.Name("Game.View.FxTrailPlayerTeamTinter").Extends<Component>();
  c.Field<&FxTrailPlayerTeamTinter::userTeam>("UserTeam");
  c.Field<&FxTrailPlayerTeamTinter::opponentTeam>("OpponentTeam");
}

void FxTrailPlayerTeamTinter::OnCreate() {
  if (!GetNode().GetComponent<TrailRenderer>()) GetLog().Error("Missing TrailRenderer on " + ToString());
}

void FxTrailPlayerTeamTinter::ShowTeam(bool isUserTeam) {
  if (const auto trail = GetNode().GetComponent<TrailRenderer>())
    trail->colorGradient = isUserTeam ? userTeam : opponentTeam;
}

}  // namespace Game

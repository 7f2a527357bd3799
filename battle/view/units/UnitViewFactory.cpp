/*
 * Chooses shadows and team colours by the side that the user plays. Initialize has to run before
 * GetShadowMaterial, which hands a Team2 user the mirrored copies made there; the factory keeps
 * owning them.
 */
#include "battle/view/units/UnitViewFactory.h"

#include "battle/session/BattleLogic.h"

namespace Game {

namespace {

std::unique_ptr<Material> MirrorShadow(const Material& shadow) {
  auto mirrored = shadow.Copy();
  const Vector4 offset = shadow.GetVector("_ShadowOffset");
  // Half a turn about the vertical axis: an offset of (1, 2, 3, 4) becomes (-1, 2, -3, 4).
  mirrored->SetVector("_ShadowOffset", {-offset.x, offset.y, -offset.z, offset.w});
  return mirrored;
}

}  // namespace

void UnitViewFactory::Describe(Class<UnitViewFactory>& c) {
  c.Name("Game.View.UnitViewFactory").Extends<Component>();
  c.Field<&UnitViewFactory::unitPreviewMaterial>("unitPreviewMaterial");
  c.Field<&UnitViewFactory::shadowFlyingMaterial>("shadowFlyingMaterial");
  c.Field<&UnitViewFactory::shadowOnFloorMaterial>("shadowOnFloorMaterial");
}

void UnitViewFactory::Initialize() {
  team2ShadowFlyingMaterial = MirrorShadow(*shadowFlyingMaterial);
  team2ShadowOnFloorMaterial = MirrorShadow(*shadowOnFloorMaterial);
}

Ref<Material> UnitViewFactory::GetShadowMaterial(bool flying) const {
  const PlayerTeam user = BattleLogic::Instance()->GetPlayerTeam();
  if (user == PlayerTeam::Team2)
    return (flying ? team2ShadowFlyingMaterial : team2ShadowOnFloorMaterial).get();
  // A user without a team gets the floor shadow even for flying ships.
  return flying && user == PlayerTeam::Team1 ? shadowFlyingMaterial : shadowOnFloorMaterial;
}

PlayerTeam UnitViewFactory::TranslatePlayerTeam(PlayerTeam playerTeam) {
  const PlayerTeam user = BattleLogic::Instance()->GetPlayerTeam();
  if (playerTeam == PlayerTeam::None) return playerTeam;
  if (playerTeam == user) return PlayerTeam::Team1;
  // For a user in Team2, Team2 has become Team1 above, and Team1 becomes Team2 here. For a user in
  // Team1 nothing changes.
  return playerTeam == PlayerTeam::Team1 ? user : playerTeam;
}

Color UnitViewFactory::GetPlayerTeamColor(PlayerTeam playerTeam) {
  // Indexed by the translated team, so the order has to match the enum: none, Team1, Team2.
  static constexpr std::array<Color, 3> TEAM_COLORS{{{0.5F, 0.5F, 0.5F, 1}, {0, 0, 1, 1}, {1, 0, 0, 1}}};
  return TEAM_COLORS.at(static_cast<std::size_t>(TranslatePlayerTeam(playerTeam)));
}

}  // namespace Game

#pragma once

#include "battle/view/units/UnitView.h"

namespace Game {

/// Makes the views of units, and holds the materials that they share.
class UnitViewFactory final : public ViewFactory<UnitViewFactory, UnitView> {
public:
  static void Describe(Class<UnitViewFactory>& c);

  /// A team as the user sees it: the user's own is Team1, the opponent's Team2.
  static PlayerTeam TranslatePlayerTeam(PlayerTeam playerTeam);
  /// Blue for the user's team, red for the opponent's, grey for none.
  static Color GetPlayerTeamColor(PlayerTeam playerTeam);

  /// The translucent material of ghosts.
  Ref<Material> GetUnitPreviewMaterial() const { return unitPreviewMaterial; }
  /// The material of shadows, which fall the same way on the screen for either team.
  Ref<Material> GetShadowMaterial(bool flying) const;

protected:
  void Initialize() override;
  std::string GetBlueprintsFolder() const override { return "Units"; }

private:
  Ref<Material> unitPreviewMaterial;
  Ref<Material> shadowFlyingMaterial, shadowOnFloorMaterial;                        // for the first team
  std::unique_ptr<Material> team2ShadowFlyingMaterial, team2ShadowOnFloorMaterial;  // mirrored
};

}  // namespace Game

#pragma once

// The components that give ships and effects the colours of a side: blue for the user, red for the opponent.

#include "battle/rules/definitions/BattleEnumerations.h"
#include "battle/view/Namespaces.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/TrailRenderer.h"

namespace Game {

/// Implemented by components that show a team.
class IFxTeamable {
public:
  virtual ~IFxTeamable() = default;

  /// Shows the user's variant for the local player's team, and the opponent's for any other.
  void SetPlayerTeam(PlayerTeam playerTeam);
  /// Shows the user's variant or the opponent's.
  void SetPlayerTeam(bool isUserTeam) { ShowTeam(isUserTeam); }

private:
  virtual void ShowTeam(bool isUserTeam) = 0;
};

/// Shows one of two nodes.
class FxPlayerTeamContainer final : public Component, public IFxTeamable {
public:
  static void Describe(Class<FxPlayerTeamContainer>& c);

private:
  void ShowTeam(bool isUserTeam) override;

  Ref<SceneNode> userTeam, opponentTeam;
};

/// Shows one of two groups of nodes.
class FxPlayerTeamContainers final : public Component, public IFxTeamable {
public:
  static void Describe(Class<FxPlayerTeamContainers>& c);

private:
  void ShowTeam(bool isUserTeam) override;

  std::vector<Ref<SceneNode>> userTeam, opponentTeam;
};

/// Swaps the materials of the renderers on and below its node, which are authored in blue.
class FxPlayerTeamMaterial final : public Component, public IFxTeamable {
public:
  using Materials = std::vector<Ref<Material>>;
  using MaterialsByRenderer = std::vector<std::pair<Ref<Renderer>, Materials>>;

  static void Describe(Class<FxPlayerTeamMaterial>& c);

  /// Replaces each authored blue material by the one with the same index in `materials`.
  void SetMaterials(const Materials& materials);
  /// The renderers with their materials as authored.
  const MaterialsByRenderer& GetOriginalMaterials();

  void OnCreate() override;

  Materials blueMaterials, redMaterials;  // paired by index

private:
  void ShowTeam(bool isUserTeam) override { SetMaterials(isUserTeam ? blueMaterials : redMaterials); }

  MaterialsByRenderer originalMaterials;
};

/// Sets the start colour of the particle system on its node.
class FxPlayerTeamTinter final : public Component, public IFxTeamable {
public:
  static void Describe(Class<FxPlayerTeamTinter>& c);

  void OnCreate() override;

private:
  void ShowTeam(bool isUserTeam) override;

  Color userTeam{0, 0, 1, 0.5F}, opponentTeam{1, 0, 0, 0.5F};
};

/// Sets the colour gradient of the trail on its node.
class FxTrailPlayerTeamTinter final : public Component, public IFxTeamable {
public:
  static void Describe(Class<FxTrailPlayerTeamTinter>& c);

  void OnCreate() override;

private:
  void ShowTeam(bool isUserTeam) override;

  Gradient userTeam, opponentTeam;
};

}  // namespace Game

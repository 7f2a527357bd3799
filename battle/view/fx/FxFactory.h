#pragma once

// Plays the visual effects of the battle, which are the templates of the folder "Fx":
//
//   FxFactory::Instance()->PlayFxWithRadius("Freeze", position, 2.4F);
//
// The factory only places a copy and configures the components that it carries. An effect ends itself, is
// destroyed by whoever kept it, or goes with DestroyAllFxs.

#include "battle/rules/definitions/BattleEnumerations.h"
#include "battle/view/Namespaces.h"
#include "ui/common/pictures/ViewFactory.h"

namespace Game {

/// How an effect is played. A field at its default leaves the template's own value.
struct FxCastParameters {
  static constexpr float DefaultRadius = -1, DefaultDuration = -1, DefaultScale = 1;

  Vector3 position{};
  Quaternion rotation{};
  Ref<Transform> transformToFollow{};
  float radius = DefaultRadius;
  float duration = DefaultDuration;  // seconds
  PlayerTeam playerTeam = PlayerTeam::None;
  float scale = DefaultScale;
};

class FxFactory final : public ViewFactory<FxFactory> {
public:
  static void Describe(Class<FxFactory>& c);

  /// Plays an effect and returns its root; none, with an error in the log, when there is no such template.
  Ref<SceneNode> PlayFx(std::string_view name, const FxCastParameters& parameters);

  // Shorthands. An effect stands at a position, or follows a transform.
  Ref<SceneNode> PlayFx(std::string_view name, Vector3 position, PlayerTeam team = PlayerTeam::None) {
    return PlayFx(name, {.position = position, .playerTeam = team});
  }
  Ref<SceneNode> PlayFx(std::string_view name, Vector3 position, Quaternion rotation,
                        PlayerTeam team = PlayerTeam::None) {
    return PlayFx(name, {.position = position, .rotation = rotation, .playerTeam = team});
  }
  Ref<SceneNode> PlayFx(std::string_view name, Ref<Transform> followed, PlayerTeam team = PlayerTeam::None) {
    return Follow(name, followed, {.playerTeam = team});
  }
  Ref<SceneNode> PlayFx(std::string_view name, Ref<Transform> followed, Quaternion rotation,
                        PlayerTeam team = PlayerTeam::None) {
    return Follow(name, followed, {.rotation = rotation, .playerTeam = team});
  }
  Ref<SceneNode> PlayFxWithScale(std::string_view name, Vector3 position, float scale,
                                 PlayerTeam team = PlayerTeam::None) {
    return PlayFx(name, {.position = position, .playerTeam = team, .scale = scale});
  }
  Ref<SceneNode> PlayFxWithScale(std::string_view name, Ref<Transform> followed, float scale,
                                 PlayerTeam team = PlayerTeam::None) {
    return Follow(name, followed, {.playerTeam = team, .scale = scale});
  }
  Ref<SceneNode> PlayFxWithRadius(std::string_view name, Vector3 position, float radius,
                                  PlayerTeam team = PlayerTeam::None) {
    return PlayFx(name, {.position = position, .radius = radius, .playerTeam = team});
  }
  Ref<SceneNode> PlayFxWithRadiusAndDuration(std::string_view name, Vector3 position, float radius,
                                             float duration, PlayerTeam team = PlayerTeam::None) {
    return PlayFx(name, {.position = position, .radius = radius, .duration = duration, .playerTeam = team});
  }
  Ref<SceneNode> PlayFxWithDuration(std::string_view name, Vector3 position, float duration,
                                    PlayerTeam team = PlayerTeam::None) {
    return PlayFx(name, {.position = position, .duration = duration, .playerTeam = team});
  }
  Ref<SceneNode> PlayFxWithDuration(std::string_view name, Ref<Transform> followed, float duration,
                                    PlayerTeam team = PlayerTeam::None) {
    return Follow(name, followed, {.duration = duration, .playerTeam = team});
  }

  void DestroyAllFxs();
  Ref<Transform> GetFxsRoot() const { return fxsRoot; }

protected:
  void Initialize() override;
  void Destroy() override;
  std::string GetBlueprintsFolder() const override { return "Fx"; }

private:
  Ref<SceneNode> Follow(std::string_view name, Ref<Transform> followed, FxCastParameters parameters);

  Ref<Transform> fxsRoot;
};

}  // namespace Game

#pragma once

#include "battle/view/Namespaces.h"

namespace Game {

/// What developers have drawn over a battle. Only administrators and testers get their stored settings back.
class BattleEditor {
public:
  static void Describe(Class<BattleEditor>& c);

  /// The shared settings, loaded at their first use.
  static BattleEditor& GetDebugSettings();
  /// Reads these settings and those of single-player battles from the preferences.
  static void LoadDebugSettings();
  /// Writes both to the preferences.
  static void SaveDebugSettings();
  /// Call after a login. A developer's settings are loaded anew at their next use; any other player gets the
  /// defaults, also those of single-player battles.
  static void ResetDebugSettings();

  // Health bars and their numbers, also over unhurt units.
  bool HPBarsVisible() const { return hpBarsVisible; }
  void SetHPBarsVisible(bool value) { hpBarsVisible = value; }
  bool HPValueVisible() const { return hpValueVisible; }
  void SetHPValueVisible(bool value) { hpValueVisible = value; }

  // Collision shapes.
  bool ShapeVisible() const { return shapeVisible; }
  void SetShapeVisible(bool value) { shapeVisible = value; }
  Color GetShapeColor() const { return shapeColor; }
  void SetShapeColor(Color value) { shapeColor = value; }
  bool ProjectileShapeVisible() const { return projectileShapeVisible; }
  void SetProjectileShapeVisible(bool value) { projectileShapeVisible = value; }

  // The three circles around a unit.
  bool AttackRangeVisible() const { return attackRangeVisible; }
  void SetAttackRangeVisible(bool value) { attackRangeVisible = value; }
  Color GetAttackRangeColor() const { return attackRangeColor; }
  void SetAttackRangeColor(Color value) { attackRangeColor = value; }
  bool ViewRangeVisible() const { return viewRangeVisible; }
  void SetViewRangeVisible(bool value) { viewRangeVisible = value; }
  Color GetViewRangeColor() const { return viewRangeColor; }
  void SetViewRangeColor(Color value) { viewRangeColor = value; }
  bool SplashRadiusVisible() const { return splashRadiusVisible; }
  void SetSplashRadiusVisible(bool value) { splashRadiusVisible = value; }
  Color GetSplashRadiusColor() const { return splashRadiusColor; }
  void SetSplashRadiusColor(Color value) { splashRadiusColor = value; }

  /// Whether the map's bounds, blocked cells, obstacles and waypoints are drawn.
  bool MapVisible() const { return mapVisible; }

private:
  bool hpBarsVisible = false;
  bool hpValueVisible = false;
  bool shapeVisible = true;
  Color shapeColor{0, 1, 0, 1};
  bool projectileShapeVisible = false;
  bool attackRangeVisible = false;
  Color attackRangeColor{1, 0, 0, 1};
  bool viewRangeVisible = false;
  Color viewRangeColor{0, 0, 1, 1};
  bool splashRadiusVisible = false;
  Color splashRadiusColor{1, 0, 1, 1};
  bool mapVisible = false;
};

}  // namespace Game

/*
 * Keeps one shared set of debug drawing options and moves it, together with the single-player
 * debug settings, to and from the preferences. The set is created and loaded at its first access.
 * A reset throws it away, so that the next access builds it again under the role the player has by
 * then.
 */
#include "battle/view/BattleEditor.h"

#include "battle/session/connection/BattleConnectionClientConnectorSingleplayer.h"
#include "foundation/utils/JsonPreferences.h"
#include "model/game/GameData.h"

namespace Game {

namespace {

constexpr const char* BATTLE_EDITOR_KEY = "BattleEditorDebugSettings";

std::optional<BattleEditor> sharedBattleEditor;

}  // namespace

void BattleEditor::Describe(Class<BattleEditor>& c) {
  c.Name("Game.View.BattleEditor");
  c.Field<&BattleEditor::hpBarsVisible>("HPBarsVisible");
  c.Field<&BattleEditor::hpValueVisible>("HPValueVisible");
  c.Field<&BattleEditor::shapeVisible>("ShapeVisible");
  c.Field<&BattleEditor::shapeColor>("ShapeColor");
  c.Field<&BattleEditor::projectileShapeVisible>("ProjectileShapeVisible");
  c.Field<&BattleEditor::attackRangeVisible>("AttackRangeVisible");
  c.Field<&BattleEditor::attackRangeColor>("AttackRangeColor");
  c.Field<&BattleEditor::viewRangeVisible>("ViewRangeVisible");
  c.Field<&BattleEditor::viewRangeColor>("ViewRangeColor");
  c.Field<&BattleEditor::splashRadiusVisible>("SplashRadiusVisible");
  c.Field<&BattleEditor::splashRadiusColor>("SplashRadiusColor");
  c.Field<&BattleEditor::mapVisible>("MapVisible");
}

BattleEditor& BattleEditor::GetDebugSettings() {
  if (!sharedBattleEditor) {
    // Must exist before the load: LoadDebugSettings calls GetDebugSettings itself, and with the
    // optional still empty the two would call each other without end.
    sharedBattleEditor.emplace();
    LoadDebugSettings();
  }
  return *sharedBattleEditor;
}

void BattleEditor::LoadDebugSettings() {
  // Without the role nothing is read, and both sets of settings stay as they are.
  if (!GamePlayer::GameData::IsRoleAdminOrTester()) return;
  JsonUtils::FillFromPreference(SinglePlayerDebugSettings::PREFERENCE_KEY,
                                BattleConnectionClientConnectorSingleplayer::debugSettings);
  JsonUtils::FillFromPreference(BATTLE_EDITOR_KEY, GetDebugSettings());
}

void BattleEditor::SaveDebugSettings() {
  JsonUtils::SetPreference(SinglePlayerDebugSettings::PREFERENCE_KEY,
                           BattleConnectionClientConnectorSingleplayer::debugSettings);
  JsonUtils::SetPreference(BATTLE_EDITOR_KEY, GetDebugSettings());
  GetPreferences().Save();
}

void BattleEditor::ResetDebugSettings() {
  // Ends the life of the shared object, so no reference from GetDebugSettings may be kept across
  // this call.
  sharedBattleEditor.reset();
  if (!GamePlayer::GameData::IsRoleAdminOrTester())
    BattleConnectionClientConnectorSingleplayer::debugSettings = {};
}

}  // namespace Game

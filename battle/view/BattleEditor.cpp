#include "battle/view/BattleEditor.h"

#include "battle/session/connection/BattleConnectionClientConnectorSingleplayer.h"
#include "engine/preferences/Preferences.h"
#include "foundation/utils/JsonUtils.h"
#include "model/game/GameData.h"

namespace Game {

namespace {

constexpr const char* BATTLE_EDITOR_KEY = "BattleEditorDebugSettings";
constexpr const char* SINGLE_PLAYER_KEY = "SinglePlayerDebugSettings";

std::optional<BattleEditor> sharedBattleEditor;

template <class T>
void LoadEditorPreference(const char* key, T& settings) {
  if (const std::string json = GetPreferences().GetText(key); !json.empty())
    JsonUtils::FillObject(json, settings);
}

template <class T>
void SaveEditorPreference(const char* key, const T& settings) {
  JsonUtils::ToJson(settings).IfPresent(
      [&](const std::string& json) { GetPreferences().SetText(key, json); });
}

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
}

BattleEditor& BattleEditor::GetDebugSettings() {
  if (!sharedBattleEditor) {
    sharedBattleEditor.emplace();
    LoadDebugSettings();
  }
  return *sharedBattleEditor;
}

void BattleEditor::LoadDebugSettings() {
  if (!GamePlayer::GameData::IsRoleAdminOrTester()) return;
  LoadEditorPreference(SINGLE_PLAYER_KEY, BattleConnectionClientConnectorSingleplayer::debugSettings);
  LoadEditorPreference(BATTLE_EDITOR_KEY, GetDebugSettings());
}

void BattleEditor::SaveDebugSettings() {
  SaveEditorPreference(SINGLE_PLAYER_KEY, BattleConnectionClientConnectorSingleplayer::debugSettings);
  SaveEditorPreference(BATTLE_EDITOR_KEY, GetDebugSettings());
  GetPreferences().Save();
}

void BattleEditor::ResetDebugSettings() {
  sharedBattleEditor.reset();
  if (!GamePlayer::GameData::IsRoleAdminOrTester())
    BattleConnectionClientConnectorSingleplayer::debugSettings = {};
}

}  // namespace Game

#pragma once

#include "battle/rules/units/MainShipUnit.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "tests/battle/view/BattleViewTest.h"
#include "ui/common/pictures/ChestUIIcon.h"

namespace Game {

/// A battle under the battle screen, in which ships neither move nor shoot. The base is BattleViewTest, or
/// BattlePictureTest for a display that draws.
template <class Base>
class BattleScreenFixture : public Base {
protected:
  template <class... A>
  explicit BattleScreenFixture(A&&... arguments) : Base(std::forward<A>(arguments)...) {
    for (const std::string manager : {"Server", "Music"}) Base::Place("Managers/" + manager);
    SceneNode::Create("ChestIcons")->AddComponent<ChestUIIconFactory>();
    GamePlayer::GameData::Init("id", "token", "USER", player);
    rules.dummyMainShips = rules.dummyUnits = true;
    rules.startTimeDelay = fint::zero;
  }
  void TearDown() override { EXPECT_EQ(this->GetErrors(), Lines{}); }

  /// Makes the next battle a network one, as far as the screen can tell without a link.
  static void PlayOverNetwork() {
    BattleConnectionClient::Instance()->SetConnectorType(BattleConnectionConnectorType::Multiplayer);
  }
  /// Starts the battle and runs its first frame.
  void Start(BattleSetup setup = {}) {
    setup.screen = true;
    setup.computers = false;
    this->stage.Start(setup);
    screen = FindActiveScreen<BattleScreen>();
    this->Pass(1 / 60.0);
  }

  static Unit& Mothership(PlayerTeam team) {
    return *BattleStage::Running().GetEntitiesManager()->GetPlayerTeamMotherships(team).at(0);
  }
  static Unit& Companion(PlayerTeam team) {
    return *BattleStage::Running().GetEntitiesManager()->GetPlayerTeamCompanionShips(team).at(0);
  }
  /// Takes health from a unit in the name of the other team.
  static void Hurt(Unit& unit, fint amount) {
    const auto other = unit.GetPlayerTeam() == PlayerTeam::Team1 ? PlayerTeam::Team2 : PlayerTeam::Team1;
    unit.ReceiveDamage({.amount = amount, .mainShipsAmount = amount}, other);
  }
  static void Sink(Unit& unit) { Hurt(unit, unit.GetHealth()); }

  /// The node at a path below a component's node; throws when there is none.
  static SceneNode& NodeAt(const Component& top, const std::string& path) {
    const Transform* found = top.GetTransform().Find(path);
    if (found == nullptr) throw KeyNotFoundException(path);
    return found->GetNode();
  }
  /// The texts that are shown at and below a node, with a bar between them.
  static std::string Read(const SceneNode& node) {
    std::string texts;
    for (const auto& label : node.GetComponentsBelow<Text>())
      if (label->ActiveAndEnabled() && !label->GetText().empty())
        texts += (texts.empty() ? "" : "|") + label->GetText();
    return texts;
  }
  /// The same for a part of the battle screen.
  std::string Read(const std::string& path) const { return Read(NodeAt(*screen, "Hud/" + path)); }

  /// Taps where a node is seen, and so meets whatever covers it.
  void Tap(SceneNode& node) {
    const RectTransform& rect = RectTransform::Of(node);
    const Vector2 middle = rect.GetRect().GetCenter();
    const auto camera = node.GetComponentInParents<Canvas>()->GetCamera();
    const Vector3 pixel = camera->WorldToScreen(rect.PointToWorld({middle.x, middle.y, 0}));
    for (const auto kind : {WindowEvent::Kind::PointerDown, WindowEvent::Kind::PointerUp})
      this->window.events.push_back({.kind = kind, .touch = true, .position = {pixel.x, pixel.y}});
    this->Pass(0.4);
  }
  void Tap(const std::string& path) { Tap(NodeAt(*screen, "Hud/" + path)); }

  const std::shared_ptr<GamePlayer::PlayerData> player = std::make_shared<GamePlayer::PlayerData>();
  BattleConfigurationData& rules = *this->stage.rules;
  Ref<BattleScreen> screen;
};

}  // namespace Game

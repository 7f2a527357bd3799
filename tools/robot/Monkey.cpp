#include "tools/robot/Monkey.h"

#include <random>

#include "engine/drawing/Drawing.h"
#include "foundation/localization/LocalizationManager.h"
#include "model/game/GameLogic.h"
#include "tools/robot/BattleSight.h"
#include "tools/robot/GuideSight.h"
#include "tools/robot/Robot.h"
#include "tools/robot/Sight.h"
#include "ui/framework/UIManager.h"

namespace Robots {

using namespace GantryEngine;
using Solvane::UIManager;

namespace {

/// The buttons that lead towards the menu, the surest first.
constexpr const char* WAYS_OUT[] = {"BtnOk", "BtnCancel", "MessagePopup/Yes", "BtnExit"};

constexpr const char* MONKEYS_WORDS[] = {"Ada", " ", "Ñandú 宇宙", "<b>{0}</b>",
                                         "A name that is far too long"};

bool IsInMenu() {
  return Game::GameLogic::Instance()->GetState() == Game::GameState::Main &&
         !UIManager::Instance()->ShowingAnyPopup();
}

bool IsAskedToQuit() {
  const auto popup = UIManager::Instance()->GetTopPopup();
  if (!popup) return false;
  const std::string question = Solvane::LocalizationManager::Instance()->GetText("TID_exit_pelmora");
  return std::ranges::count(ReadTexts(popup->GetNode()), question) > 0;
}

bool IsForbidden(Vector2 pixel) {
  const SceneNode* node = FindTouchTakerAt(pixel);
  if (node == nullptr) return false;
  const std::string name = node->GetName();
  return name == "CheatsButton" || name == "SkipTutorialButton" || (name == "Yes" && IsAskedToQuit());
}

/// The first of some nodes that takes touches and that a finger may press, as a pixel.
std::optional<Vector2> FindPermittedPoint(const Nodes& nodes) {
  for (const auto& node : nodes)
    if (const auto pixel = TakesTouches(*node) ? FindTouchPoint(*node) : std::nullopt;
        pixel && !IsForbidden(*pixel))
      return pixel;
  return std::nullopt;
}

class Monkey {
public:
  Monkey(Robot& driven, unsigned seed, double longestWayHome)
      : robot(driven), patience(longestWayHome), chance(seed) {}

  /// Does one thing, and waits for a moment: mostly too short a one for what that has set in motion.
  void Act() {
    struct Action {
      double weight;
      void (*run)(Monkey& monkey);
    };
    static constexpr Action ACTIONS[] = {
        {55, [](Monkey& m) { m.Touch(m.PickControl(), m.Pick(0, 0.1)); }},
        {6, [](Monkey& m) { m.Touch(m.PickPixel(), m.Pick(0, 0.1)); }},
        {4, [](Monkey& m) { m.Touch(m.PickControl(), m.Pick(0.3, 2)); }},
        {14, [](Monkey& m) { m.Drag(m.PickControl()); }},
        {4, [](Monkey& m) { m.Drag(m.PickPixel()); }},
        {5, [](Monkey& m) { m.robot.Back(); }},
        {6, [](Monkey& m) { m.PlayOrWait(); }},
        {1.5, [](Monkey& m) { m.robot.Pause(m.Pick(0, 20)); }},
        {0.5, [](Monkey& m) { m.robot.Pause(m.Pick(0, 12 * 60 * 60)); }},
        {0.5, [](Monkey&) { Game::GameLogic::Instance()->Reload(); }},
        {1, [](Monkey& m) { m.GoHome(); }},
    };
    double total = 0;
    for (const Action& action : ACTIONS) total += action.weight;
    const Action* action = ACTIONS;
    for (double left = Pick(0, total); (left -= action->weight) > 0;) ++action;
    action->run(*this);
    robot.Pass(Pick(0, 1) < 0.4 ? Robot::FRAME : Pick(0, 0.8));
  }

  /// Takes the ways out, and tries anything where there is none, until the menu stands free.
  void GoHome() {
    for (const double end = GetTime().GetUnscaledTime() + patience; !IsInMenu(); robot.Pass(0.5)) {
      if (GetTime().GetUnscaledTime() > end) throw StepFailure("the menu cannot be reached");
      std::optional<Vector2> wayOut;
      for (const char* name : WAYS_OUT)
        if (!wayOut) wayOut = FindPermittedPoint(FindShown(name));
      if (wayOut)
        Touch(*wayOut, 0);
      else if (GuideSight::IsGuiding())
        robot.Follow();
      else if (BattleSight::IsPlaying() && !UIManager::Instance()->ShowingAnyPopup())
        robot.PlayBattle(2);
      else if (Pick(0, 1) < 0.5)
        robot.Back();
      else
        Touch(PickControl(), 0);
    }
  }

private:
  double Pick(double low, double high) { return std::uniform_real_distribution(low, high)(chance); }
  Vector2 PickShare() { return {float(Pick(0, 1)), float(Pick(0, 1))}; }

  Vector2 PickPixel() {
    const Rect screen = GetDrawing().GetScreenRect();
    const Vector2 share = PickShare();
    return {screen.x + share.x * screen.width, screen.y + share.y * screen.height};
  }

  /// A pixel of something that takes touches; any pixel when there is nothing.
  Vector2 PickControl() {
    Nodes nodes = GetActiveNodes();
    std::ranges::shuffle(nodes, chance);
    return FindPermittedPoint(nodes).value_or(PickPixel());
  }

  void Touch(Vector2 pixel, double seconds) {
    if (IsForbidden(pixel)) return;
    robot.PressAt(pixel);
    robot.Pass(seconds);
    robot.Release();
    if (robot.CanType()) robot.Type(MONKEYS_WORDS[chance() % std::size(MONKEYS_WORDS)]);
  }

  void Drag(Vector2 pixel) {
    if (IsForbidden(pixel)) return;
    robot.PressAt(pixel);
    robot.MoveTo(PickShare());
    robot.Release();
  }

  void PlayOrWait() {
    if (BattleSight::IsPlaying())
      robot.PlayBattle(Pick(1, 20));
    else
      robot.Pass(Pick(1, 3));
  }

  Robot& robot;
  double patience;
  std::mt19937 chance;  // its own, so that a seed means the same moves whatever the client draws
};

}  // namespace

void PlayAsMonkey(Robot& robot, unsigned seed, double seconds, double patience) {
  robot.Allow("Could not buy shop item");  // the shop says so when a reload cancels a purchase
  Monkey monkey(robot, seed, patience);
  robot.Pass(Robot::FRAME);
  // Counted in frames, since a pause makes hours pass by the clocks.
  const auto end = GetTime().GetFrameCount() + std::lround(seconds / Robot::FRAME);
  while (GetTime().GetFrameCount() < end) monkey.Act();
  monkey.GoHome();
}

}  // namespace Robots

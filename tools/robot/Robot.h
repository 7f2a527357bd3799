#pragma once

// The whole client with a finger, and without a display:
//
//   Robot robot;
//   robot.Wait("MainScreen");
//   robot.Tap("Settings");
//   robot.Expect("SettingsPopup", "Language");
//
// It touches the game only through pointer and key events, and steps the frames by hand, as fast as it can. A
// step that fails throws a StepFailure, and so does one during which the client logs an error. Sight.h and
// PanelSight.h say what names mean. No frame runs before the first step, so a test can first set up what a
// finger cannot reach.

#include <chrono>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Host.h"
#include "engine/window/null/NullWindow.h"
#include "foundation/startup/LaunchOptions.h"
#include "foundation/startup/TemporaryFolder.h"
#include "tools/robot/Partner.h"

namespace GantryEngine {
class EnetUdp;
}

namespace Robots {

/// A step could not be done, or the client logged an error.
class StepFailure : public Solvane::Exception {
public:
  using Exception::Exception;
};

struct RobotOptions {
  Solvane::LaunchOptions client = {};   // without a folder of profiles, the profile is a fresh one
  int width = 1080, height = 1920;      // of the window, in pixels
  unsigned seed = 1;                    // of all the client's chance
  bool pictures = false;                // whether it can take any, which needs the graphics driver
  bool realTime = false;                // whether frames keep the pace of the real clock
  std::optional<Partner> partner = {};  // the robot of another process that Meet joins
  std::optional<std::chrono::sys_seconds> start = {};  // of its calendar clock; none for now
};

class Robot {
public:
  static constexpr float FRAME = 1 / 60.0F;      // seconds
  static constexpr double PATIENCE = 10;         // seconds
  static constexpr double LONGEST_BATTLE = 600;  // seconds

  explicit Robot(RobotOptions options = {});

  /// Runs frames until a node is shown.
  void Wait(const std::string& name, double seconds = PATIENCE);
  /// Runs frames until no node of that name is shown.
  void WaitUntilGone(const std::string& name, double seconds = PATIENCE);
  /// Runs frames until a condition holds. It fails, naming `what`, when the time is up by the game's clock,
  /// and with a server or an open UDP host also by the real one, since sockets keep real time.
  void WaitUntil(const std::function<bool()>& condition, const std::string& what, double seconds = PATIENCE);
  /// Lets game time pass.
  void Pass(double seconds);
  /// Sends the application to the background, from where it returns that much later by its clocks.
  void Pause(double seconds);
  /// Runs frames until the partner has called this as often. From the first meeting on, the two step frame
  /// for frame, and each frame waits until the network has delivered what the one before has sent.
  void Meet();

  /// Taps a node, or a control of a developer panel. A node that is still moving in or locked is given two
  /// seconds to settle.
  void Tap(const std::string& name) { Hold(name, 3 * FRAME); }
  /// Taps a node again and again until it is gone, such as a popup that shows one thing after another.
  void Dismiss(const std::string& name);
  /// Presses a node for some time, then lets go.
  void Hold(const std::string& name, double seconds);
  /// Drags from a node to a point given in fractions of the display from its lower left, and lets go there.
  void Drag(const std::string& name, GantryEngine::Vector2 target);
  /// Writes into the text input that has the focus.
  void Type(const std::string& text);
  /// Whether a text input has the focus.
  bool CanType() const { return window->textInput; }
  /// Presses the phone's back key.
  void Back();
  /// Waits for a battle to start, then drags affordable cards to sensible places until it is over or the time
  /// is up. A network battle needs a partner, or real time.
  void PlayBattle(double seconds = LONGEST_BATTLE);
  /// The same as a slow opponent for beginners, who pauses between cards and takes any of the hand. Haste
  /// shortens the wait for the first card and each pause by so many seconds.
  void Spar(double seconds = LONGEST_BATTLE, float haste = 0);
  /// Waits for the tutorial to ask for something, and does it: taps the captain's line away, taps where the
  /// hand points, or drags as it does. With a file, it first saves a picture of the lesson.
  void Follow(const std::filesystem::path& picture = {});

  // The parts of a gesture, for tests that look at the game in the middle of one.
  /// Puts the finger down on a node.
  void Press(const std::string& name) { PressAt(Aim(name)); }
  /// Puts the finger down on a pixel of the window.
  void PressAt(GantryEngine::Vector2 pixel);
  /// Slides the finger to a point, given as for Drag.
  void MoveTo(GantryEngine::Vector2 target);
  void Release();

  /// Fails unless a shown text on or below a node reads so.
  void Expect(const std::string& name, const std::string& text);
  /// What can be tapped and read now, as lines.
  std::string List();
  /// Draws one frame and saves it as a PNG file.
  void TakePicture(const std::filesystem::path& file);
  /// Shows a template by itself, in place of the game or the template shown before.
  void Show(const std::string& resource);

  /// Lets error lines that contain a text pass from now on.
  void Allow(std::string_view text) { allowed.emplace_back(text); }
  /// Meets the partner a last time, ends the client, and fails if that logs an error. No step may follow.
  void End();

private:
  void RunFrame(float seconds = FRAME);
  /// Waits for the partner or the real clock, and returns the seconds that the next frame takes.
  float KeepPace(float seconds);
  /// Runs the first frame, if that is still to come.
  void Begin();
  void CheckLog();
  /// Hands the window an event, and runs the frame that takes it.
  void Send(GantryEngine::WindowEvent event, float seconds = FRAME);
  void SendFinger(GantryEngine::WindowEvent::Kind kind);
  GantryEngine::Vector2 Aim(const std::string& name);
  /// Scrolls a panel's control into view, and returns its middle.
  GantryEngine::Vector2 AimAtPanel(const std::string& name);
  void SlideTo(GantryEngine::Vector2 pixel);
  /// Waits for a battle to start, then calls `think` several times a second until it is over or the time is
  /// up.
  void FollowBattle(double seconds, const std::function<void()>& think);
  /// Drags the card of a slot, or of the next one that a finger can reach, to a sensible place. Gives the
  /// slot that it took, or nothing while that card is too dear.
  std::optional<int> PlayCard(int firstSlot);
  /// Watches the dragging hand to the end of its stroke, and does the same.
  void ImitateDrag();

  const RobotOptions options;
  const Solvane::TemporaryFolder freshProfiles;
  std::vector<std::string> allowed, errors;
  GantryEngine::Subscription listening;
  std::optional<GantryEngine::Host> host;
  GantryEngine::NullWindow* window = nullptr;  // the host's
  GantryEngine::EnetUdp* udp = nullptr;        // the host's
  std::chrono::steady_clock::time_point lastFrame;
  int meetings = 0, partnersMeetings = 0;
  int nextSlot = 0;     // of the hand
  double nextCard = 0;  // when sparring, in game time
  GantryEngine::Vector2 finger;
  GantryEngine::Ref<GantryEngine::SceneNode> stage;
};

}  // namespace Robots

/*
 * Drives a whole client from outside by queueing window events and running its frames one by one.
 * Taps, drags and waits all come down to RunFrame, which keeps pace with real time or a partner
 * and then fails on any logged error that is not allowed. To act on a name, Aim first finds a
 * pixel where the touch will arrive, on a panel or in the scene, and the finger's methods then
 * press, slide and release. The battle and tutorial methods repeat this loop of looking, acting
 * and letting frames pass.
 */
#include "tools/robot/Robot.h"

#include <thread>

#include "app/StartClient.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/gles/GlesGraphicsDevice.h"
#include "engine/math/Random.h"
#include "engine/network/curl/CurlHttp.h"
#include "engine/network/enet/EnetUdp.h"
#include "engine/panels/imgui/ImGuiPanels.h"
#include "engine/resources/Resources.h"
#include "engine/scene/FrameClock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/input/EventSystem.h"
#include "engine/window/sdl/SdlWindow.h"
#include "tools/robot/BattleSight.h"
#include "tools/robot/GuideSight.h"
#include "tools/robot/PanelSight.h"
#include "tools/robot/Showcase.h"
#include "tools/robot/Sight.h"

namespace Robots {

using namespace GantryEngine;
using Kind = WindowEvent::Kind;

namespace {

// How long Aim waits for a node to come to rest before it makes do with one that still moves.
constexpr int SETTLING_FRAMES = 120;
constexpr int SLIDING_FRAMES = 20;
constexpr int MOST_TAPS = 100;
constexpr int PANEL_FRAMES = 2;  // until a panel has laid out what changed
constexpr int MOST_WHEEL_TURNS = 200;
constexpr double THINKING_TIME = 0.1;  // seconds between two looks at the hand
constexpr double READING_TIME = 1.2;   // seconds before it follows the tutorial
constexpr int HAND_SLOTS = 4;
// A sparring partner's pace, in seconds: the first card, and the pause after each. Who has just left the
// tutorial has time to read, and loses only by doing nothing.
constexpr float SPARRING_START = 15, SHORTEST_SPARRING_PAUSE = 10, LONGEST_SPARRING_PAUSE = 14;
/// The pipe tells when a partner is gone, so their link may outlast any stall of a busy machine.
constexpr std::chrono::seconds PARTNERS_LINK_TIMEOUT{60};

/// Error lines that are normal on the offline server, and only there.
const std::vector<std::string> ALLOWED_OFFLINE = {"Action already done",
                                                  "Mismatch between battle result sent to realtime"};

Backends MakeRobotBackends(const RobotOptions& options) {
  Backends backends = Backends::Headless(options.width, options.height);
  // Its network is the real one.
  backends.http = std::make_unique<CurlHttp>();
  backends.udp =
      options.partner ? std::make_unique<EnetUdp>(PARTNERS_LINK_TIMEOUT) : std::make_unique<EnetUdp>();
  if (options.pictures) {
    // Only its graphics context is wanted, which outlives it. A surface without a display never grows, so the
    // first one leaves room for the later robots of a test program.
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    const SdlWindow surface("Robot", std::max(options.width, 1920), std::max(options.height, 2520));
    backends.graphics = std::make_unique<GlesGraphicsDevice>(*backends.window);
  }
  backends.panels = MakeImGuiPanels(*backends.graphics, *backends.window);
  return backends;
}

/// Whether the game would take a tap at a pixel for the second half of a double click.
bool ComesTooSoon(Vector2 pixel) {
  const auto events = EventSystem::GetCurrent();
  return events && events->WithholdsPress(EventSystem::GetNodeAt(pixel), pixel);
}

}  // namespace

Robot::Robot(RobotOptions given) : options(std::move(given)), host(std::in_place) {
  // Subscribed before the client starts, so that errors of the start are collected too. They are
  // judged later, by CheckLog.
  listening = GetLog().onMessage.Subscribe([this](LogLevel level, const std::string& message) {
    if (level >= LogLevel::Error) errors.push_back(message);
  });
  // Seed and clock must be set before the client starts, since it may draw numbers and read the
  // time while starting.
  Random::Seed(options.seed);
  RunClockWithFrames(options.start ? *options.start : std::chrono::system_clock::now());
  Solvane::LaunchOptions client = options.client;
  if (client.profilesFolder.empty()) client.profilesFolder = freshProfiles.GetPath();
  Backends backends = MakeRobotBackends(options);
  // Taken before the backends are moved into the client; moving the owning pointers leaves the
  // objects where they are.
  window = static_cast<NullWindow*>(backends.window.get());
  udp = static_cast<EnetUdp*>(backends.udp.get());
  Game::StartClient(*host, std::move(backends), std::move(client));
  if (Solvane::GetLaunchOptions().server.empty()) allowed = ALLOWED_OFFLINE;
  GetDrawing().rendering = false;
  lastFrame = std::chrono::steady_clock::now();
}

// --- Time ---

void Robot::RunFrame(float seconds) {
  if (host->Quitting()) throw StepFailure("the game has quit");
  host->RunFrame(KeepPace(seconds));
  CheckLog();
}

// Returns the length that the coming frame shall have. Until the first meeting a partner has no
// influence; from then on each frame waits for the partner's.
float Robot::KeepPace(float seconds) {
  if (meetings > 0) {
    // What this robot has sent must arrive before the partner is released into its next frame.
    udp->WaitUntilDelivered();
    partnersMeetings = options.partner->Exchange(meetings);
  }
  if (!options.realTime) return seconds;
  using Duration = std::chrono::duration<float>;
  // For a frame of 0.05 s, of which 0.02 s have gone by, it sleeps 0.03 s; a negative rest does
  // not sleep. The measured time is returned, so after a stall the game sees one longer frame.
  std::this_thread::sleep_for(Duration(seconds) - (std::chrono::steady_clock::now() - lastFrame));
  const auto before = std::exchange(lastFrame, std::chrono::steady_clock::now());
  return Duration(lastFrame - before).count();
}

// The counts tell who is behind: a robot at meeting 2 whose partner still sends 1 goes on running
// frames with it until it sends 2. The loop runs at least one frame, because the partner learns of
// the new count only through an exchange.
void Robot::Meet() {
  if (!options.partner) throw StepFailure("this robot has no partner");
  ++meetings;
  do RunFrame();
  while (partnersMeetings < meetings);
}

// Before the first frame there is nothing on display to find.
void Robot::Begin() {
  if (GetTime().GetFrameCount() == 0) RunFrame();
}

void Robot::CheckLog() {
  // The list is emptied before it is judged, so an error that throws is not reported again. An
  // allowed text need only occur somewhere in the message, and an empty one allows everything.
  for (const std::string& error : std::exchange(errors, {}))
    if (std::ranges::none_of(allowed,
                             [&](const std::string& text) { return error.find(text) != std::string::npos; }))
      throw StepFailure("the client logged an error: " + error);
}

void Robot::End() {
  // Without a last meeting one robot could leave while the other still counts on its exchanges.
  if (meetings > 0) Meet();
  host.reset();
  // Destroying the host may log errors as well, so the log is read once more afterwards.
  CheckLog();
}

void Robot::Wait(const std::string& name, double seconds) {
  WaitUntil([&] { return !FindShown(name).empty(); }, name, seconds);
}

void Robot::WaitUntilGone(const std::string& name, double seconds) {
  WaitUntil([&] { return FindShown(name).empty(); }, name + " to go", seconds);
}

// The time limit is in game time, which may run far faster than real time. A network answer takes
// real time, so online both clocks must run out: with a limit of 10 s that the frames use up in 1
// s, it goes on at no more than real pace until 10 real seconds are over. A condition that already
// holds costs no further frame.
void Robot::WaitUntil(const std::function<bool()>& condition, const std::string& what, double seconds) {
  using Duration = std::chrono::duration<double>;
  Begin();
  const double gameEnd = GetTime().GetUnscaledTime() + seconds;
  const auto realEnd = std::chrono::steady_clock::now() + Duration(seconds);
  while (!condition()) {
    if (GetTime().GetUnscaledTime() >= gameEnd) {
      const bool online = !Solvane::GetLaunchOptions().server.empty() || udp->HasHosts();
      if (!online || std::chrono::steady_clock::now() >= realEnd)
        throw StepFailure("waited in vain for " + what);
      std::this_thread::sleep_for(Duration(FRAME));
    }
    RunFrame();
  }
}

// Rounds to whole frames, so less than half a frame runs none.
void Robot::Pass(double seconds) {
  for (long left = std::lround(seconds / FRAME); left > 0; --left) RunFrame();
}

void Robot::Pause(double seconds) {
  Begin();
  Send({.kind = Kind::Pause});
  // The whole pause is one long frame, so hours cost no more work than a moment unless the robot
  // keeps real time.
  Send({.kind = Kind::Resume}, float(seconds));
}

// --- The finger ---

void Robot::Send(WindowEvent event, float seconds) {
  window->events.push_back(std::move(event));
  RunFrame(seconds);
}

void Robot::SendFinger(Kind kind) { Send({.kind = kind, .touch = true, .position = finger}); }

// A point counts once it has moved less than a pixel since the frame before and its canvas groups
// are interactable, because a tap on a sliding popup would miss. In the last frame both demands
// are dropped, but not the one against a double click. A panel's control goes before a node of the
// same name.
Vector2 Robot::Aim(const std::string& name) {
  Begin();
  std::optional<Vector2> before;
  for (int frame = 0;; ++frame) {
    if (PanelSight::FindControl(name)) return AimAtPanel(name);
    const Nodes shown = FindShown(name);
    const auto node =
        std::ranges::find_if(shown, [](const auto& one) { return FindTouchPoint(*one).has_value(); });
    const auto point = node != shown.end() ? FindTouchPoint(**node) : std::nullopt;
    const bool last = frame == SETTLING_FRAMES;
    if (point && !ComesTooSoon(*point) &&
        (last || (before && (*point - *before).GetMagnitude() < 1 && CanvasGroup::Interactable(**node))))
      return *point;
    if (last)
      throw StepFailure(name + (shown.empty() ? " is not shown" : " is covered, or takes no touches"));
    before = point;
    RunFrame();
  }
}

Vector2 Robot::AimAtPanel(const std::string& name) {
  // Panels count y from the top and the window from the bottom: at a height of 1000, y 300 becomes
  // 700.
  const auto toWindow = [this](Vector2 point) { return Vector2{point.x, float(options.height) - point.y}; };
  for (int turns = 0; turns < MOST_WHEEL_TURNS; ++turns) {
    // Lets the panel lay out the last turn of the wheel; otherwise the control's old place would
    // be read.
    Pass(PANEL_FRAMES * FRAME);
    const auto control = PanelSight::FindControl(name);
    if (!control) throw StepFailure(name + " is not shown");
    if (!control->enabled) throw StepFailure(name + " is locked");
    const Vector2 middle = control->place.GetCenter();
    if (control->view.Contains(middle)) return toWindow(middle);
    finger = toWindow(control->view.GetCenter());
    // The pointer has to be over the panel's view before the wheel turns, or the scroll would not
    // reach it.
    SendFinger(Kind::PointerMove);
    Send(
        {.kind = Kind::Scroll, .position = finger, .scroll = {0, middle.y < control->view.y ? 2.0F : -2.0F}});
  }
  throw StepFailure(name + " cannot be scrolled into view");
}

void Robot::PressAt(Vector2 pixel) {
  finger = pixel;
  SendFinger(Kind::PointerDown);
}

void Robot::MoveTo(Vector2 target) {
  const Rect screen = GetDrawing().GetScreenRect();
  SlideTo({screen.x + target.x * screen.width, screen.y + target.y * screen.height});
}

// Going from x 100 to 300 in 20 frames moves the finger 10 pixels a frame, and the last step lands
// on the target. The start is copied because the finger itself changes on the way.
void Robot::SlideTo(Vector2 pixel) {
  const Vector2 from = finger;
  for (int frame = 1; frame <= SLIDING_FRAMES; ++frame) {
    finger = from + (pixel - from) * (float(frame) / SLIDING_FRAMES);
    SendFinger(Kind::PointerMove);
  }
}

void Robot::Release() {
  // Looked up before the release, since that may close the panel.
  const bool onPanel = !GetPanels().GetControls().empty();
  SendFinger(Kind::PointerUp);
  if (onPanel) Pass(PANEL_FRAMES * FRAME);
}

void Robot::Hold(const std::string& name, double seconds) {
  Press(name);
  Pass(seconds);
  Release();
}

void Robot::Dismiss(const std::string& name) {
  for (int taps = 0; taps < MOST_TAPS; ++taps) {
    // The first tap is made in any case, the later ones only while the node can be reached, so one
    // that is fading out is just waited for.
    if (taps == 0 || IsReachable(name)) Tap(name);
    Pass(1);  // longer than a popup takes to fade out, since it answers no taps then
    if (FindShown(name).empty()) return;
  }
  throw StepFailure(name + " does not go");
}

void Robot::Drag(const std::string& name, Vector2 target) {
  Press(name);
  MoveTo(target);
  Release();
}

void Robot::Type(const std::string& text) {
  if (!CanType()) throw StepFailure("no text input has the focus");
  Send({.kind = Kind::Text, .text = text});
}

void Robot::Back() {
  Begin();
  Send({.kind = Kind::KeyDown, .key = Key::Back});
  // Only queued: the key comes up in whichever frame runs next.
  window->events.push_back({.kind = Kind::KeyUp, .key = Key::Back});
}

void Robot::PlayBattle(double seconds) {
  FollowBattle(seconds, [this] {
    // The slot moves on only after a card was played, so the robot keeps waiting for one that is
    // too dear. It may point one past the hand, which FindMove wraps.
    if (const auto slot = PlayCard(nextSlot)) nextSlot = *slot + 1;
  });
}

// Haste shortens both the start and the pauses: with 6 the first card comes after 9 s and the
// pauses last 4 to 8 s. When no card can be played the next time stays as it is, and another
// random slot is tried at the next look.
void Robot::Spar(double seconds, float haste) {
  FollowBattle(seconds, [this, haste] {
    const double now = GetTime().GetUnscaledTime();
    if (BattleSight::GetBattleTime() < SPARRING_START - haste || now < nextCard) return;
    if (PlayCard(Random::Int(0, HAND_SLOTS)))
      nextCard = now + Random::Float(SHORTEST_SPARRING_PAUSE, LONGEST_SPARRING_PAUSE) - haste;
  });
}

void Robot::FollowBattle(double seconds, const std::function<void()>& think) {
  WaitUntil(BattleSight::IsPlaying, "a battle to start", 3 * PATIENCE);
  // Counted from the start of the battle, not from the call. A card under way is finished, so the
  // time may be overrun a little.
  const double end = GetTime().GetUnscaledTime() + seconds;
  while (BattleSight::IsPlaying() && GetTime().GetUnscaledTime() < end) {
    think();
    Pass(THINKING_TIME);
  }
}

// Returns the slot it dragged from, whether or not the game accepted the card.
std::optional<int> Robot::PlayCard(int firstSlot) {
  const auto move = BattleSight::FindMove(firstSlot);
  if (!move) return std::nullopt;
  PressAt(move->card);
  MoveTo(move->target);
  Release();
  return move->slot;
}

void Robot::Follow(const std::filesystem::path& picture) {
  WaitUntil(GuideSight::IsGuiding, "the captain or his hand", 3 * PATIENCE);
  Pass(READING_TIME);
  if (!picture.empty()) TakePicture(picture);
  // The dragging hand is asked for first, since any other prompt is answered by a tap: on the
  // pointing hand, or in the middle for the balloon, which takes one anywhere.
  if (GuideSight::FindDraggingHand()) return ImitateDrag();
  const Rect screen = GetDrawing().GetScreenRect();
  PressAt(GuideSight::FindPointingHand().value_or(
      Vector2{screen.x + screen.width / 2, screen.y + screen.height / 2}));
  Release();
  Pass(THINKING_TIME);
}

// Expects the hand to be on display, as Follow has just made sure.
void Robot::ImitateDrag() {
  // The hand only ever drags upwards, and leaps back to the card for its next stroke.
  std::optional<Vector2> end, start = GuideSight::FindDraggingHand();
  // Each look shifts the last place into end and reads a new one into start. With y at 300, 500,
  // 700 and then 300 again, the leap leaves 300 as the start and 700 as the end of the stroke. The
  // margin of one pixel keeps a slight tremble from passing for a leap.
  const auto hasLeapt = [&] {
    end = std::exchange(start, GuideSight::FindDraggingHand());
    return !start || start->y < end->y - 1;
  };
  WaitUntil(hasLeapt, "the hand to finish its stroke");
  // The hand has vanished, so there is nothing left to imitate.
  if (!start) return;
  PressAt(*start);
  SlideTo(*end);
  Release();
  Pass(THINKING_TIME);
}

// --- The eye ---

void Robot::Expect(const std::string& name, const std::string& text) {
  Begin();
  const Nodes shown = FindShown(name);
  if (shown.empty()) throw StepFailure(name + " is not shown");
  std::string read;
  for (const auto& node : shown) {
    for (const std::string& found : ReadTexts(*node)) {
      // One node with exactly this text is enough; what the others read is kept for the failure's
      // message.
      if (found == text) return;
      read += " \"" + found + '"';
    }
  }
  throw StepFailure(name + " does not read \"" + text + "\" but" + (read.empty() ? " nothing" : read));
}

std::string Robot::List() {
  Begin();
  return DescribeDisplay();
}

void Robot::TakePicture(const std::filesystem::path& file) {
  if (!options.pictures) throw StepFailure("this robot was made without pictures");
  GetDrawing().rendering = true;
  // Not RunFrame, which would check the log at once: this way the picture is saved even when the
  // frame logs an error. The pace is still kept, since a partner waits for an exchange in this
  // frame too.
  host->RunFrame(KeepPace(FRAME));
  GetDrawing().rendering = false;
  if (file.has_parent_path()) create_directories(file.parent_path());
  GetDrawing().GetDevice().Read(0, options.width, options.height).SavePng(file);
  CheckLog();
}

void Robot::Show(const std::string& resource) {
  Begin();
  const auto original = GetResources().Load<SceneNode>(resource);
  // Comes before the test for null, so that an error logged while loading is reported rather than
  // a plain absence.
  CheckLog();
  if (!original) throw StepFailure("there is no template " + resource);
  DestroyNow(stage);
  stage = ShowAlone(original);
  RunFrame();
}

}  // namespace Robots

#include "engine/window/sdl/SdlWindow.h"

#include <SDL.h>
#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "base/Exceptions.h"
#include "engine/drawing/assets/Picture.h"
#include "engine/drawing/gles/SoftwareRenderer.h"
#include "engine/window/sdl/Platform.h"

/// The leak checker's suppressions, one a line: system libraries that keep memory until the process ends.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libdbus-1.so\nleak:libfontconfig.so\n"
         "leak:swrast_dri.so\nleak:libgallium\nleak:libEGL_mesa.so\n";
}
/// The checker guesses where a loaded driver's thread-local storage lies, and crashes when it guesses wrong.
extern "C" const char* __lsan_default_options() { return "print_suppressions=0:intercept_tls_get_addr=0"; }

namespace GantryEngine {

namespace {

constexpr std::int64_t NO_FINGER = -1;
constexpr float DESKTOP_SHARE = 0.85F;  // of the display's height

SDL_Window* window = nullptr;

[[noreturn]] void Fail(const std::string& what) { throw Solvane::Exception(what + ": " + SDL_GetError()); }

/// Replaces the window and its context with hidden ones of so many samples per pixel. False when there are
/// none.
bool CreateHidden(const std::string& title, int width, int height, int samples) {
  if (SDL_GLContext context = SDL_GL_GetCurrentContext()) SDL_GL_DeleteContext(context);
  if (window != nullptr) SDL_DestroyWindow(window);
  SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, samples > 0 ? 1 : 0);
  SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples);
  Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_HIDDEN;
  if (Mobile()) flags |= SDL_WINDOW_FULLSCREEN;
  window =
      SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, flags);
  if (window != nullptr && SDL_GL_CreateContext(window) == nullptr)
    SDL_DestroyWindow(std::exchange(window, nullptr));
  return window != nullptr;
}

/// Without a display SDL falls back on a window that nobody sees, which is only right when it was asked for.
void ConnectToDisplay() {
  const bool chosen = SDL_getenv("SDL_VIDEODRIVER") != nullptr;
  const bool named = SDL_getenv("DISPLAY") != nullptr || SDL_getenv("WAYLAND_DISPLAY") != nullptr;
  if (!chosen && !named && OnLinux())
    throw Solvane::Exception("There is no display: neither DISPLAY nor WAYLAND_DISPLAY is set");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) Fail("There is no display");
  if (!chosen && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen")
    throw Solvane::Exception("There is no display that answers");
}

void Open(const std::string& title, int width, int height) {
  // Each touch comes once, as a touch.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // the click that gives the window the focus counts
  SDL_SetHint(SDL_HINT_ORIENTATIONS, "Portrait");
  SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");  // else the system closes the application
  // Some Wayland compositors name a protocol for window borders, but draw none.
  SDL_SetHint(SDL_HINT_VIDEO_WAYLAND_PREFER_LIBDECOR, "1");
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");  // else KDE ends its desktop's effects
  ConnectToDisplay();

  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_ALPHA_SIZE, 8);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
  SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);

  if (width == 0 || height == 0) {
    SDL_DisplayMode display{};
    SDL_GetCurrentDisplayMode(0, &display);
    height = display.h > 0 ? int(float(display.h) * DESKTOP_SHARE) : 960;
    width = height * 9 / 16;
  }
  // Multisampling is chosen with the window, but only an open window tells which renderer there is. Phones
  // have no software renderer, and are spared the second window.
  if (Mobile() || !CreateHidden(title, width, height, 0) || !SoftwareRenderer())
    if (!CreateHidden(title, width, height, 4) && !CreateHidden(title, width, height, 0))
      Fail("There is no window with OpenGL ES 3.0");
  SDL_ShowWindow(window);
  SDL_GL_SetSwapInterval(1);
  SDL_StopTextInput();  // which desktops start by themselves
}

constexpr std::array<std::pair<SDL_Keycode, Key>, 21> KEYS{{
    {SDLK_LEFT, Key::Left},     {SDLK_RIGHT, Key::Right},       {SDLK_UP, Key::Up},
    {SDLK_DOWN, Key::Down},     {SDLK_HOME, Key::Home},         {SDLK_END, Key::End},
    {SDLK_PAGEUP, Key::PageUp}, {SDLK_PAGEDOWN, Key::PageDown}, {SDLK_LSHIFT, Key::Shift},
    {SDLK_RSHIFT, Key::Shift},  {SDLK_LCTRL, Key::Control},     {SDLK_RCTRL, Key::Control},
    {SDLK_LGUI, Key::Control},  {SDLK_RGUI, Key::Control},      {SDLK_LALT, Key::Alt},
    {SDLK_RALT, Key::Alt},      {SDLK_AC_BACK, Key::Back},      {SDLK_KP_ENTER, Key::Enter},
    {SDLK_RETURN2, Key::Enter}, {SDLK_KP_PLUS, Key{'+'}},       {SDLK_KP_MINUS, Key{'-'}},
}};

Key GetKey(SDL_Keycode code) {
  const auto* const found = std::ranges::find(KEYS, code, &std::pair<SDL_Keycode, Key>::first);
  if (found != KEYS.end()) return found->second;
  return code > 0 && code < 128 ? Key{code} : Key::None;
}

/// The left button is the first finger.
int GetPointer(Uint8 button) { return button == SDL_BUTTON_LEFT ? 0 : button == SDL_BUTTON_RIGHT ? -1 : -2; }

}  // namespace

SdlWindow::SdlWindow(const std::string& title, int width, int height) {
  if (window == nullptr) {
    Open(title, width, height);
    return;
  }
  SDL_SetWindowTitle(window, title.c_str());
  if (width > 0 && height > 0) SDL_SetWindowSize(window, width, height);
}

SdlWindow::~SdlWindow() = default;

void SdlWindow::MoveAside(bool toTheRight) {
  constexpr int GAP = 12;  // from the middle, for the window's frame
  SDL_Rect display{};
  if (SDL_GetDisplayBounds(SDL_GetWindowDisplayIndex(window), &display) != 0) return;
  int width = 0, height = 0;
  SDL_GetWindowSize(window, &width, &height);
  const int middle = display.x + display.w / 2;
  SDL_SetWindowPosition(window, toTheRight ? middle + GAP : middle - GAP - width,
                        display.y + (display.h - height) / 2);
}

void SdlWindow::SetIcon(const Picture& picture) {
  std::vector<Uint8> bytes;  // the top row first, and the colours not multiplied by alpha
  for (int y = picture.height - 1; y >= 0; --y) {
    for (int x = 0; x < picture.width; ++x) {
      const Color color = picture.GetColor(x, y);
      const float full = color.a > 0 ? 255 / color.a : 0;
      for (const float channel : {color.r * full, color.g * full, color.b * full, color.a * 255})
        bytes.push_back(Uint8(std::lround(channel)));
    }
  }
  SDL_Surface* const icon = SDL_CreateRGBSurfaceWithFormatFrom(bytes.data(), picture.width, picture.height,
                                                               32, 4 * picture.width, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(window, icon);
  SDL_FreeSurface(icon);
}

int SdlWindow::GetWidth() const {
  int width = 0;
  SDL_GL_GetDrawableSize(window, &width, nullptr);
  return width;
}

int SdlWindow::GetHeight() const {
  int height = 0;
  SDL_GL_GetDrawableSize(window, nullptr, &height);
  return height;
}

void SdlWindow::Present() { SDL_GL_SwapWindow(window); }

float SdlWindow::GetDpi() const {
  float dpi = 0;
  return SDL_GetDisplayDPI(std::max(0, SDL_GetWindowDisplayIndex(window)), &dpi, nullptr, nullptr) == 0 ? dpi
                                                                                                        : 0;
}

void SdlWindow::StartTextInput() { SDL_StartTextInput(); }

void SdlWindow::StopTextInput() {
  SDL_StopTextInput();
  composition.Drop();
}

int SdlWindow::GetFinger(std::int64_t id) {
  auto found = std::ranges::find(fingers, id);
  if (found == fingers.end()) found = std::ranges::find(fingers, NO_FINGER);
  if (found == fingers.end()) found = fingers.insert(found, id);
  *found = id;
  return int(found - fingers.begin());
}

std::vector<WindowEvent> SdlWindow::TakeEvents() {
  std::vector<WindowEvent> events;
  SDL_Event event;
  while (SDL_PollEvent(&event) != 0) Take(event, events);
  return events;
}

void SdlWindow::Take(const SDL_Event& event, std::vector<WindowEvent>& events) {
  using enum WindowEvent::Kind;
  // Some systems tell of the same pause twice, as the application's and as the window's.
  const auto pause = [&](bool value) {
    if (std::exchange(paused, value) != value) events.push_back({.kind = value ? Pause : Resume});
  };

  composition.Take(event, events);  // adds all texts
  switch (event.type) {
    case SDL_QUIT: events.push_back({.kind = Quit}); break;
    case SDL_APP_WILLENTERBACKGROUND: pause(true); break;
    case SDL_APP_DIDENTERFOREGROUND: pause(false); break;
    case SDL_WINDOWEVENT:
      if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) events.push_back({.kind = Resize});
      if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) pause(true);
      if (event.window.event == SDL_WINDOWEVENT_RESTORED) pause(false);
      break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      events.push_back({.kind = event.type == SDL_MOUSEBUTTONDOWN ? PointerDown : PointerUp,
                        .pointer = GetPointer(event.button.button),
                        .position = GetMousePosition(event.button.x, event.button.y)});
      break;
    case SDL_MOUSEMOTION:
      events.push_back({.kind = PointerMove, .position = GetMousePosition(event.motion.x, event.motion.y)});
      break;
    case SDL_MOUSEWHEEL:
      events.push_back({.kind = Scroll,
                        .position = GetMousePosition(event.wheel.mouseX, event.wheel.mouseY),
                        .scroll = {event.wheel.preciseX, event.wheel.preciseY}});
      break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: events.push_back(TakeTouch(event.tfinger)); break;
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      events.push_back(
          {.kind = event.type == SDL_KEYDOWN ? KeyDown : KeyUp, .key = GetKey(event.key.keysym.sym)});
      break;
    default: break;
  }
}

Vector2 SdlWindow::GetMousePosition(int x, int y) const {
  int width = 0, height = 0;
  SDL_GetWindowSize(window, &width, &height);
  return {(float(x) + 0.5F) * float(GetWidth()) / float(width),
          float(GetHeight()) - (float(y) + 0.5F) * float(GetHeight()) / float(height)};
}

WindowEvent SdlWindow::TakeTouch(const SDL_TouchFingerEvent& touch) {
  using enum WindowEvent::Kind;
  const int finger = GetFinger(touch.fingerId);
  if (touch.type == SDL_FINGERUP) fingers[finger] = NO_FINGER;
  return {.kind = touch.type == SDL_FINGERDOWN ? PointerDown
                  : touch.type == SDL_FINGERUP ? PointerUp
                                               : PointerMove,
          .pointer = finger,
          .touch = true,
          .position = {touch.x * float(GetWidth()), (1 - touch.y) * float(GetHeight())}};
}

}  // namespace GantryEngine

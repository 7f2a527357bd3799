#include <SDL.h>

#include "engine/window/sdl/SdlWindow.h"
#include "tests/engine/drawing/PictureStage.h"

using namespace GantryEngine;

namespace {

void PushFinger(Uint32 type, SDL_FingerID id, float x, float y) {
  SDL_Event event{};
  event.type = type;
  event.tfinger.fingerId = id;
  event.tfinger.x = x;
  event.tfinger.y = y;
  SDL_PushEvent(&event);
}

void PushKey(SDL_Keycode code) {
  SDL_Event event{};
  event.type = SDL_KEYDOWN;
  event.key.keysym.sym = code;
  SDL_PushEvent(&event);
}

void PushWindow(Uint8 what) {
  SDL_Event event{};
  event.type = SDL_WINDOWEVENT;
  event.window.event = what;
  SDL_PushEvent(&event);
}

TEST(SdlWindow, TellsWhatHappened) {
  using Kind = WindowEvent::Kind;
  const PictureStage stage;
  SdlWindow window("Events");
  window.TakeEvents();
  const float height = float(window.GetHeight());
  const float width = float(window.GetWidth());

  PushFinger(SDL_FINGERDOWN, 700, 0.5F, 0.25F);
  PushFinger(SDL_FINGERDOWN, 900, 0, 1);
  PushFinger(SDL_FINGERUP, 700, 0.5F, 0.25F);
  PushFinger(SDL_FINGERDOWN, 800, 1, 0);
  PushFinger(SDL_FINGERMOTION, 900, 0, 0.5F);
  for (const SDL_Keycode key : {SDLK_w, SDLK_ESCAPE, SDLK_AC_BACK, SDLK_F5}) PushKey(key);
  for (const Uint8 what : {SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED})
    PushWindow(what);

  const auto events = window.TakeEvents();
  const struct {
    Kind kind;
    int pointer;
    Vector2 position;
    Key key;
  } expected[] = {
      {Kind::PointerDown, 0, {width / 2, height * 0.75F}, Key::None},
      {Kind::PointerDown, 1, {0, 0}, Key::None},
      {Kind::PointerUp, 0, {width / 2, height * 0.75F}, Key::None},
      {Kind::PointerDown, 0, {width, height}, Key::None},  // the first number is free again
      {Kind::PointerMove, 1, {0, height / 2}, Key::None},
      {Kind::KeyDown, 0, {}, Key{'w'}},
      {Kind::KeyDown, 0, {}, Key::Escape},
      {Kind::KeyDown, 0, {}, Key::Back},
      {Kind::KeyDown, 0, {}, Key::None},
      {Kind::Pause, 0, {}, Key::None},  // once
      {Kind::Resume, 0, {}, Key::None},
  };
  ASSERT_EQ(events.size(), std::size(expected));
  for (std::size_t i = 0; i < events.size(); ++i) {
    EXPECT_EQ(events[i].kind, expected[i].kind) << i;
    EXPECT_EQ(events[i].pointer, expected[i].pointer) << i;
    EXPECT_EQ(events[i].position, expected[i].position) << i;
    EXPECT_EQ(events[i].key, expected[i].key) << i;
  }
}

TEST(SdlWindow, APressWritesOnceWhatAnInputMethodStillComposes) {
  const PictureStage stage;
  SdlWindow window("Composition");
  window.StartTextInput();
  const auto compose = [](const char* text, int start = 0) {
    SDL_Event event{};
    event.type = SDL_TEXTEDITING;
    SDL_strlcpy(event.edit.text, text, sizeof(event.edit.text));
    event.edit.start = start;
    SDL_PushEvent(&event);
  };
  const auto write = [](const char* text) {
    SDL_Event event{};
    event.type = SDL_TEXTINPUT;
    SDL_strlcpy(event.text.text, text, sizeof(event.text.text));
    SDL_PushEvent(&event);
  };
  const auto press = [] { PushFinger(SDL_FINGERDOWN, 700, 0, 0); };
  const auto take = [&window] {
    std::string written;
    for (const WindowEvent& event : window.TakeEvents())
      written += event.kind == WindowEvent::Kind::PointerDown ? "|" : event.text;
    return written;
  };
  take();

  compose("ㄱ");
  compose("간");
  compose("다", 1);  // a long text comes in pieces
  press();
  EXPECT_EQ(take(), "간다|");
  compose("");
  write("간");
  write("다");
  EXPECT_EQ(take(), "") << "the method has written it, too";
  write("간");
  press();
  EXPECT_EQ(take(), "간|");

  compose("가");
  press();
  EXPECT_EQ(take(), "가|");
  compose("가");
  write("가");
  EXPECT_EQ(take(), "가") << "the player has written the same again";
  window.StopTextInput();
  press();
  EXPECT_EQ(take(), "|");
}

}  // namespace

/*
 * Hands made-up SDL events to an SdlWindow and checks the engine events that come out: fingers,
 * keys, pauses and, above all, texts from input methods. The Push functions collect events in one
 * shared list, and TakePushed empties it through the window as a single frame. What is being
 * composed is remembered by the window between frames, so the order of pushes and takes is part of
 * each test.
 */
#include <SDL.h>

#include "engine/window/sdl/SdlWindow.h"
#include "tests/engine/drawing/PictureStage.h"

using namespace GantryEngine;

namespace {

/// The events of one frame. SDL's own queue is left out: on top of SDL 3 it crashes on texts that a program
/// pushes.
std::vector<SDL_Event> pushed;

std::vector<WindowEvent> TakePushed(SdlWindow& window) {
  std::vector<WindowEvent> events;
  // The list is emptied before the loop starts, so nothing is left for the next frame or test. All
  // events of a frame add to the same result, which lets a later one affect the order of what is
  // already there.
  for (const SDL_Event& event : std::exchange(pushed, {})) window.Take(event, events);
  return events;
}

// SDL gives fingers as fractions of the window from 0 to 1, with y counted downwards.
void PushFinger(Uint32 type, SDL_FingerID id, float x, float y) {
  SDL_Event event{};
  event.type = type;
  event.tfinger.fingerId = id;
  event.tfinger.x = x;
  event.tfinger.y = y;
  pushed.push_back(event);
}

void PushKey(SDL_Keycode code) {
  SDL_Event event{};
  event.type = SDL_KEYDOWN;
  event.key.keysym.sym = code;
  pushed.push_back(event);
}

/// What an input method composes.
void PushEdit(const char* text, int start = 0) {
  // Zeroed first, so that fields not set here have a known value. The copy is cut to the size of
  // SDL's field and always ends in a zero.
  SDL_Event event{};
  event.type = SDL_TEXTEDITING;
  SDL_strlcpy(event.edit.text, text, sizeof(event.edit.text));
  event.edit.start = start;
  pushed.push_back(event);
}

void PushText(const char* text) {
  SDL_Event event{};
  event.type = SDL_TEXTINPUT;
  SDL_strlcpy(event.text.text, text, sizeof(event.text.text));
  pushed.push_back(event);
}

void PushWindow(Uint8 what) {
  SDL_Event event{};
  event.type = SDL_WINDOWEVENT;
  event.window.event = what;
  pushed.push_back(event);
}

/// The texts that arrive, with "|" for each press and "_" for each key.
std::string TakeTyped(SdlWindow& window) {
  std::string typed;
  // The mark goes before the event's own text, so the string shows the exact order of texts,
  // presses and keys.
  for (const WindowEvent& event : TakePushed(window)) {
    if (event.kind == WindowEvent::Kind::PointerDown) typed += '|';
    if (event.kind == WindowEvent::Kind::KeyDown) typed += '_';
    typed += event.text;
  }
  return typed;
}

TEST(SdlWindow, TellsWhatHappened) {
  using Kind = WindowEvent::Kind;
  // Made before the window, so that it also outlives it.
  const PictureStage stage;
  SdlWindow window("Events");
  const float height = float(window.GetHeight());
  const float width = float(window.GetWidth());

  // SDL's finger ids can be any numbers, the engine's count from 0. 700 and 900 become 0 and 1;
  // once 700 is lifted, 800 gets the 0. Heights are turned over: 0.25 from the top is 0.75 of the
  // height from the bottom.
  PushFinger(SDL_FINGERDOWN, 700, 0.5F, 0.25F);
  PushFinger(SDL_FINGERDOWN, 900, 0, 1);
  PushFinger(SDL_FINGERUP, 700, 0.5F, 0.25F);
  PushFinger(SDL_FINGERDOWN, 800, 1, 0);
  PushFinger(SDL_FINGERMOTION, 900, 0, 0.5F);
  // F5 has no key of its own in the engine, but still arrives as a press of Key::None.
  for (const SDL_Keycode key : {SDLK_w, SDLK_ESCAPE, SDLK_AC_BACK, SDLK_F5}) PushKey(key);
  for (const Uint8 what : {SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED})
    PushWindow(what);

  const auto events = TakePushed(window);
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
  // Must stop the test when it fails, because the loop uses the same index for both lists.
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
  const auto press = [] { PushFinger(SDL_FINGERDOWN, 700, 0, 0); };
  const auto take = [&window] { return TakeTyped(window); };

  // An edit that starts at 0 replaces the one before it, so "ㄱ" is gone. The one that starts at 1
  // continues it, which makes "간다".
  PushEdit("ㄱ");
  PushEdit("간");
  PushEdit("다", 1);  // a long text comes in pieces
  press();
  EXPECT_EQ(take(), "간다|");
  // The method now ends its composition and delivers the same text in two pieces. Both are
  // swallowed, since the press has already written them, but the "간" after that is new and counts.
  PushEdit("");
  PushText("간");
  PushText("다");
  EXPECT_EQ(take(), "") << "the method has written it, too";
  PushText("간");
  press();
  EXPECT_EQ(take(), "간|");

  PushEdit("가");
  press();
  EXPECT_EQ(take(), "가|");
  // A new composition ends the wait for the late text, so the same syllable is taken as written
  // again.
  PushEdit("가");
  PushText("가");
  EXPECT_EQ(take(), "가") << "the player has written the same again";
  window.StopTextInput();
  press();
  EXPECT_EQ(take(), "|");

  window.StartTextInput();
  PushEdit("가");
  take();
  // Closing drops the composition, and opening again at once must not let its late text into the
  // next text box.
  window.StopTextInput();
  window.StartTextInput();
  PushText("가");
  EXPECT_EQ(take(), "") << "it was meant for a text box that has closed";
}

TEST(SdlWindow, TextsComeInTheOrderOfTheirKeys) {
  constexpr Uint32 KEY = SDL_KEYDOWN, EDIT = SDL_TEXTEDITING, TEXT = SDL_TEXTINPUT,
                   FOCUS_LOST = SDL_WINDOWEVENT;
  // The default text lets a key or a loss of focus stand in the table without one.
  struct Reported {
    Uint32 type;
    const char* text = "";
  };
  // In the first row the space arrives before the syllable that it ended, yet the syllable must
  // come first, even before the key: "동_ ". In the row with shift the key ends nothing, so only
  // "_" arrives while the composition goes on.
  const struct {
    const char* what;
    std::vector<Reported> reported;
    std::string typed;
  } rows[] = {
      {"space ends a syllable", {{EDIT, "동"}, {KEY}, {TEXT, " "}, {TEXT, "동"}, {EDIT, ""}}, "동_ "},
      {"in the order of another method",
       {{EDIT, "동"}, {KEY}, {TEXT, " "}, {EDIT, ""}, {TEXT, "동"}},
       "동_ "},
      {"Enter ends it", {{EDIT, "동"}, {KEY}, {TEXT, "동"}, {EDIT, ""}}, "동_"},
      {"two keys in one frame", {{EDIT, "도"}, {KEY}, {TEXT, " "}, {EDIT, "동"}, {TEXT, "동"}}, "동_ "},
      {"shift does not end it", {{EDIT, "까"}, {KEY}, {EDIT, "깎"}}, "_"},
      {"the method writes something else", {{EDIT, "ni hao"}, {KEY}, {EDIT, ""}, {TEXT, "你好"}}, "_你好"},
      {"the same syllable twice", {{EDIT, "동"}, {TEXT, "동"}, {EDIT, "동"}, {TEXT, "동"}}, "동동"},
      {"another window ends it", {{EDIT, "동"}, {FOCUS_LOST}, {EDIT, ""}}, "동"},
      {"and the method writes it, too", {{EDIT, "동"}, {FOCUS_LOST}, {EDIT, ""}, {TEXT, "동"}}, "동"},
  };
  const PictureStage stage;
  for (const auto& row : rows) {
    // A new window for each row, so that no composition is carried over. The whole row is then
    // taken as one frame.
    SdlWindow window("Texts");
    for (const auto& [type, text] : row.reported) {
      if (type == KEY) PushKey(SDLK_SPACE);
      if (type == EDIT) PushEdit(text);
      if (type == TEXT) PushText(text);
      if (type == FOCUS_LOST) PushWindow(SDL_WINDOWEVENT_FOCUS_LOST);
    }
    EXPECT_EQ(TakeTyped(window), row.typed) << row.what;
  }
}

}  // namespace

/*
 * Keeps one composition and its state while SDL's events pass through: Edit gathers it, Finish
 * writes it early, and Write compares the method's texts with it. Take runs before the window adds
 * its own event, so a text finished by a press stands ahead of that PointerDown.
 */
#include "engine/window/sdl/Composition.h"

#include <SDL_events.h>
#include <SDL_keyboard.h>
#include <algorithm>

#include "engine/window/sdl/Platform.h"

namespace GantryEngine {

void Composition::Take(const SDL_Event& event, std::vector<WindowEvent>& events) {
  switch (event.type) {
    case SDL_MOUSEBUTTONDOWN:
    case SDL_FINGERDOWN:
      if (!Finish(events)) break;
      SDL_StopTextInput();  // the method starts anew; on Linux, SDL_ClearComposition does nothing
      SDL_StartTextInput();
      break;
    case SDL_WINDOWEVENT:
      if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST && OnLinux()) Finish(events);
      break;
    case SDL_KEYDOWN:
      if (state != State::Open) text.clear();  // this key's own text may read the same
      break;
    case SDL_TEXTEDITING:
      if (!Mobile()) Edit(event.edit);  // phones write it themselves
      break;
    case SDL_TEXTINPUT: Write(event.text.text, events); break;
    default: break;
  }
}

// The text stays, so that Write can still recognise and skip a late copy.
void Composition::Drop() {
  if (state == State::Open) state = State::Settled;
}

void Composition::Edit(const SDL_TextEditingEvent& edit) {
  // Settled must survive an empty edit, or the copy that follows would be written twice.
  if (*edit.text == '\0') {
    if (state == State::Open) state = State::Ended;
    return;
  }
  if (edit.start == 0) text.clear();  // a long text comes in pieces
  text += edit.text;
  state = State::Open;
}

void Composition::Write(const std::string& written, std::vector<WindowEvent>& events) {
  auto place = events.end();
  if (text.starts_with(written)) {
    // The method may write in parts: of "abc", a written "ab" leaves "c" to match next.
    text.erase(0, written.size());
    if (state == State::Settled) return;
    // Without a waiting KeyDown, find gives the end, and the text is appended as usual.
    if (OnLinux()) place = std::ranges::find(events, WindowEvent::Kind::KeyDown, &WindowEvent::kind);
  }
  events.insert(place, {.kind = WindowEvent::Kind::Text, .text = written});
}

bool Composition::Finish(std::vector<WindowEvent>& events) {
  if (state != State::Open || text.empty()) return false;
  events.push_back({.kind = WindowEvent::Kind::Text, .text = text});
  state = State::Settled;
  return true;
}

}  // namespace GantryEngine

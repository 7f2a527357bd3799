#pragma once

#include <string>
#include <vector>

#include "engine/window/WindowEvent.h"

union SDL_Event;
struct SDL_TextEditingEvent;

namespace GantryEngine {

/// Puts typed text in its place among the window's events, also what an input method composes.
///
/// A method shows its composition as SDL_TEXTEDITING and writes it as SDL_TEXTINPUT, which can come too late:
/// - In Korean, space ends the composition "동" and is a key for the window, too. On Linux, SDL reports such
///   keys before the texts of the method, and " 동" would come out. So the method's texts move ahead of them.
/// - A press or another window can end the typing, whereupon some methods drop the composition. So the window
///   writes it at once, and skips the method's copy if one follows.
class Composition {
public:
  /// Adds the text that an event brings or ends. Takes every SDL event, before the window does.
  void Take(const SDL_Event& event, std::vector<WindowEvent>& events);
  /// Drops what is being composed. Call when text input stops.
  void Drop();

private:
  void Edit(const SDL_TextEditingEvent& edit);
  void Write(const std::string& written, std::vector<WindowEvent>& events);
  /// Writes what is being composed. False when there is nothing.
  bool Finish(std::vector<WindowEvent>& events);

  enum class State {
    Open,     // the method still changes it
    Ended,    // by the method, which may write it next
    Settled,  // by the window, which skips the method's copy
  };
  State state = State::Ended;
  std::string text;  // the latest composition, without what the method has written of it
};

}  // namespace GantryEngine

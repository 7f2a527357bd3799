// The program `ringwake`: the game.

#include <iostream>

#include "app/StartClient.h"
#include "engine/MainLoop.h"
#include "engine/drawing/assets/Picture.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Host.h"
#include "engine/window/sdl/SdlWindow.h"
#include "foundation/startup/Arguments.h"

constexpr const char* OWN_OPTIONS =
    "  -side left|right   open the window on that side of the display's middle\n";

int main(int count, char** words) try {
  Solvane::Arguments arguments({words, words + count});
  if (arguments.GetBool("help")) {
    std::cout << "Options:\n" << OWN_OPTIONS << Solvane::LaunchOptions::GetHelp();
    return 0;
  }
  const auto options = Solvane::LaunchOptions::Take(arguments);
  const auto side = arguments.TakeText(
      "side", [](const std::string& text) { return text == "left" || text == "right"; }, "left or right");
  // Refuses whatever is left over, so each option has to be taken before this line.
  arguments.RefuseRest();

  GantryEngine::CatchStopSignals();
  GantryEngine::Host host;
  auto backends = GantryEngine::Backends::OfSystem("Ringwake");
  // The window is owned by the backends, so it is placed and given its icon through this reference
  // before they are moved into StartClient. The cast throws, and ends the start, if the window is
  // of another type.
  auto& window = dynamic_cast<GantryEngine::SdlWindow&>(*backends.window);
  if (side) window.MoveAside(side == "right");
  window.SetIcon(GantryEngine::Picture::Load(GantryEngine::Resources::FindFolder() / "UI/Loading/Icon.png"));
  Game::StartClient(host, std::move(backends), options);
  RunMainLoop(host);
  return 0;
} catch (const std::exception& error) {  // frames log what is thrown in them, so this was the start
  std::cerr << "ringwake: " << error.what() << '\n';
  // The try spans the whole body of main, so the host is already destroyed when this runs.
  return 2;
}

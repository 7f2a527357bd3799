// The program `ringwake`: the game.

#include <iostream>

#include "app/StartClient.h"
#include "engine/MainLoop.h"
#include "engine/scene/Host.h"
#include "foundation/startup/Arguments.h"

int main(int count, char** words) try {
  Solvane::Arguments arguments({words, words + count});
  if (arguments.GetBool("help")) {
    std::cout << "Keys:\n" << Solvane::LaunchOptions::GetHelp();
    return 0;
  }
  const auto options = Solvane::LaunchOptions::Take(arguments);
  arguments.RefuseRest();

  GantryEngine::CatchStopSignals();
  GantryEngine::Host host;
  Game::StartClient(host, GantryEngine::Backends::OfSystem("Ringwake"), options);
  RunMainLoop(host);
  return 0;
} catch (const std::exception& error) {  // frames log what is thrown in them, so this was the start
  std::cerr << "ringwake: " << error.what() << '\n';
  return 2;
}

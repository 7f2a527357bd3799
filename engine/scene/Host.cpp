/*
 * Builds the services, drives them through each frame and takes them down again. The constructor
 * registers the host first and then adds the log, clock, routines, lifecycle and scenes. RunFrame
 * calls these directly, with the functions registered through AddToFrame in between. The
 * destructor closes the scenes while all services still exist, then removes the services from the
 * back, so that the log goes last.
 */
#include "engine/scene/Host.h"

#include "engine/scene/Lifecycle.h"
#include "engine/scene/RoutineScheduler.h"
#include "engine/scene/Statics.h"

namespace GantryEngine {

Host::Host() {
  if (currentService<Log> != nullptr) throw Solvane::InvalidOperationException("There is a host already");
  currentService<Host> = this;
  Add(std::make_unique<Log>());
  Add(std::make_unique<Time>());
  Add(std::make_unique<RoutineScheduler>());
  Add(std::make_unique<Lifecycle>());
  Add(std::make_unique<Scenes>());
}

Host::~Host() {
  GetScenes().Tell([](Component& component) { component.OnQuit(); });
  GetScenes().Close();
  ResetStatics();
  while (!services.empty()) services.pop_back();
  currentService<Host> = nullptr;
}

void Host::AddToFrame(FrameStep step, std::function<void()> function) {
  steps[step].push_back(std::move(function));
}

void Host::Run(FrameStep step) {
  // Each function has its own guard, so one that throws does not keep the others of its step from
  // running.
  for (const auto& function : steps[step]) GetLog().Guard(nullptr, function);
}

void Host::RunFrame(float seconds) {
  if (running) throw Solvane::InvalidOperationException("A frame cannot run inside another one");
  running = true;
  auto& lifecycle = GetService<Lifecycle>();
  auto& routines = GetService<RoutineScheduler>();
  auto& scenes = GetScenes();

  GetTime().Advance(seconds);
  scenes.ReadRequested();
  Run(FrameStep::Input);
  lifecycle.Start();
  // This follows Start, so in the first frame OnStart comes before the first OnPaused.
  if (GetTime().GetFrameCount() == 1) scenes.Tell([](Component& component) { component.OnPaused(false); });
  lifecycle.Update();
  routines.Run(false);
  Run(FrameStep::Tweens);
  Run(FrameStep::Animators);
  // Updates, routines and animators may have activated components, which need their OnStart before
  // LateUpdate.
  lifecycle.Start();
  lifecycle.LateUpdate();
  lifecycle.Start();
  Run(FrameStep::Layout);
  Run(FrameStep::Meshes);
  scenes.Clean();
  if (!paused) {
    Run(FrameStep::Cameras);
    Run(FrameStep::Panels);
  }
  Run(FrameStep::Sound);
  routines.Run(true);
  running = false;
}

void Host::SetPaused(bool value) {
  // The new value is stored and the old one compared, so reporting the same state twice tells the
  // components nothing.
  if (std::exchange(paused, value) == value) return;
  GetScenes().Tell([value](Component& component) { component.OnPaused(value); });
}

}  // namespace GantryEngine

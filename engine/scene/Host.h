#pragma once

// The host owns the services and runs the frames. main creates one, and so does every test that needs nodes:
//
//   Host host;
//   host.Add(std::make_unique<Resources>());  // from now on GetResources() works
//   AddInput(host, window);                   // a service that also takes part in the frames
//   host.RunFrame(1 / 60.0F);
//
// One frame:
//   1  the clock advances; scenes that were asked for are read and wake; Input
//   2  OnStart of what became active, unless it is marked for destruction
//   3  OnUpdate, in the order in which the components were made
//   4  scheduled routines, then Tweens, Animators
//   5  OnStart again, then OnLateUpdate
//   6  OnStart again, then Layout, Meshes
//   7  destructions, until nothing is marked any more
//   8  Cameras and Panels, unless the application is in the background; then Sound
//   9  routines that wait for the end of the frame

#include <functional>
#include <list>
#include <map>
#include <memory>
#include <vector>

#include "engine/scene/Log.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Service.h"
#include "engine/scene/Time.h"

namespace GantryEngine {

/// The phases of a frame in which services run, in order.
enum class FrameStep { Input, Tweens, Animators, Layout, Meshes, Cameras, Panels, Sound };

class Host {
public:
  /// There is at most one host at a time.
  Host();
  /// Tells the components that the application quits, destroys them, then the services, the last one added
  /// first.
  ~Host();
  Host(const Host&) = delete;
  Host& operator=(const Host&) = delete;

  /// Owns a service, which GetService<T>() then finds. T may be the interface of several backends. A second
  /// service of one kind is refused.
  template <class T>
  T& Add(std::unique_ptr<T> service);

  /// Calls a function in every frame; those of one step in the order in which they were added.
  void AddToFrame(FrameStep step, std::function<void()> function);

  void RunFrame(float seconds);

  /// Reports that the application goes to the background or returns. Nothing is drawn in the background.
  void SetPaused(bool value);
  bool Paused() const { return paused; }
  /// Asks the main loop to end.
  void Quit() { quitting = true; }
  bool Quitting() const { return quitting; }

private:
  struct Owned {
    virtual ~Owned() = default;
  };
  template <class T>
  struct OwnedService;

  void Run(FrameStep step);

  std::vector<std::unique_ptr<Owned>> services;
  std::map<FrameStep, std::list<std::function<void()>>> steps;  // lists, since they may grow while they run
  bool running = false;                                         // a frame is in progress
  bool paused = false;
  bool quitting = false;
};

template <class T>
struct Host::OwnedService : Owned {
  explicit OwnedService(std::unique_ptr<T> held) : service(std::move(held)) {
    currentService<T> = service.get();
  }
  ~OwnedService() override {
    service.reset();
    currentService<T> = nullptr;
  }
  std::unique_ptr<T> service;
};

template <class T>
T& Host::Add(std::unique_ptr<T> service) {
  if (currentService<T> != nullptr)
    throw Solvane::InvalidOperationException(std::string("The host has this service already: ") +
                                             typeid(T).name());
  T& added = *service;
  services.push_back(std::make_unique<OwnedService<T>>(std::move(service)));
  return added;
}

/// The running host: GetHost().Quit() ends the application.
inline Host& GetHost() { return GetService<Host>(); }

}  // namespace GantryEngine

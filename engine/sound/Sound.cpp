/*
 * Runs the audio sources once a frame: it places the listener, advances the device, and only then
 * updates the sources, which thereby see what has just ended.
 */
#include "engine/sound/Sound.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/Drawing.h"
#include "engine/scene/Host.h"
#include "engine/sound/null/NullSoundDevice.h"

namespace GantryEngine {

Sound::Sound(std::unique_ptr<SoundDevice> output) : device(std::move(output)) {}

void Sound::Update(float seconds) {
  // A host may have no drawing service, and then the listener stays where it is.
  const auto camera = currentService<Drawing> == nullptr ? nullptr : Camera::GetMain();
  if (camera) device->SetListener(camera->GetTransform().GetPosition(), camera->GetTransform().GetRotation());
  device->Advance(seconds);
  const auto sources = playing;  // those that have ended leave it
  for (const Ref<AudioSource>& source : sources)
    if (source) source->Update(*device);
}

Sound& AddSound(Host& host, std::unique_ptr<SoundDevice> device) {
  if (device == nullptr) {
    GetLog().Warning("No sound: there is no output that works");
    device = std::make_unique<NullSoundDevice>();
  }
  Sound& sound = host.Add(std::make_unique<Sound>(std::move(device)));
  // Unscaled time lets sounds go on while the time scale is 0.
  host.AddToFrame(FrameStep::Sound, [&sound] { sound.Update(GetTime().GetUnscaledDeltaTime()); });
  return sound;
}

}  // namespace GantryEngine

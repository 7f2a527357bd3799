#pragma once

// Plays the music of the application's state and crossfades when that changes: the splash track once while
// loading, a loop in the menus and one in battles. It also applies the stored volumes at the start.

#include "foundation/singletons/SceneActorSingleton.h"
#include "foundation/sound/SoundChannel.h"
#include "model/game/GameLogic.h"

namespace GameMusic {

class MusicManager : public Solvane::SceneActorSingleton<MusicManager> {
public:
  using Clip = GantryEngine::Ref<GantryEngine::AudioClip>;

  static void Describe(GantryEngine::Class<MusicManager>& c);

  /// Plays a track once in place of the state's music, which returns after it. A missing clip does nothing.
  void PlayOnce(const Clip& clip, float volume);
  void PlayOnce(const Solvane::SoundClip& soundClip) { PlayOnce(soundClip.audioClip, soundClip.volume); }
  /// Brings the state's music back before the one-off track has ended.
  void ResumeDefaultMusic() { playingOnce = nullptr; }

  /// Sets the sound to the stored volumes.
  static void ApplySoundSettings();

  void OnUpdate() override;

private:
  using Channel = GantryEngine::Ref<Solvane::SoundChannel>;

  void UpdateStateMusic(Game::GameState state);
  /// Makes a clip the current track, unless it is. None for a missing clip, or when no channel is free.
  Channel PlayMusic(const Clip& clip, float volume, bool looping);

  float splashAudioVolume = 1;
  Clip splashAudioClip;
  float mainMenuAudioVolume = 1;
  Clip mainMenuAudioClip;
  float battleAudioVolume = 1;
  Clip battleAudioClip;
  float fadeOutTime = 0;  // seconds; 0 stops at once
  float fadeInTime = 0;   // seconds; 0 starts at full volume

  Channel playingSoundChannel;
  Channel playingOnce;
  bool firstUpdate = true;
  Solvane::Optional<Game::GameState> lastGameState;
};

}  // namespace GameMusic

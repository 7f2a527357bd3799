/*
 * Polls the game state on each update and asks for the matching track again and again; PlayMusic
 * makes this harmless by returning early while that clip still plays. playingSoundChannel is the
 * current track, and playingOnce refers to that same channel while a one-off track holds the
 * state's music back.
 */
#include "server/services/MusicManager.h"

#include "foundation/sound/SoundManager.h"
#include "server/account/Settings.h"

namespace GameMusic {

using namespace Solvane;
using Game::GameLogic;
using Game::GameState;

void MusicManager::Describe(Class<MusicManager>& c) {
  c.Name("GameMusic.Model.MusicManager");
  c.Field<&MusicManager::splashAudioVolume>("splashAudioVolume");
  c.Field<&MusicManager::splashAudioClip>("splashAudioClip");
  c.Field<&MusicManager::mainMenuAudioVolume>("mainMenuAudioVolume");
  c.Field<&MusicManager::mainMenuAudioClip>("mainMenuAudioClip");
  c.Field<&MusicManager::battleAudioVolume>("battleAudioVolume");
  c.Field<&MusicManager::battleAudioClip>("battleAudioClip");
  c.Field<&MusicManager::fadeOutTime>("fadeOutTime");
  c.Field<&MusicManager::fadeInTime>("fadeInTime");
}

void MusicManager::PlayOnce(const Clip& clip, float volume) {
  // If no channel is free, playingOnce becomes null and the state's music goes on being requested.
  if (clip) playingOnce = PlayMusic(clip, volume, false);
}

void MusicManager::OnUpdate() {
  if (std::exchange(firstUpdate, false)) ApplySoundSettings();
  // Clearing a finished one-off first lets the state's music return within the same update.
  if (playingOnce && playingOnce->Available()) playingOnce = nullptr;
  if (!playingOnce && GameLogic::IsReady()) UpdateStateMusic(GameLogic::Instance()->GetState());
}

void MusicManager::ApplySoundSettings() {
  const GameSettings::Settings& settings = *GameSettings::Settings::Instance();
  SoundManager& sound = *SoundManager::Instance();
  sound.SetMasterVolume(1);
  sound.SetMusicVolume(settings.GetMusicVolume());
  sound.SetFXVolume(settings.GetSFXVolume());
  sound.SetUIVolume(settings.GetSFXVolume());
}

void MusicManager::UpdateStateMusic(GameState state) {
  // lastGameState starts out absent, so the first state seen counts as entered.
  const bool entered = std::exchange(lastGameState, Just(state)) != Just(state);
  // Without the entry check, the splash track would start again on the next update after its end.
  if (state == GameState::Loading && entered) PlayMusic(splashAudioClip, splashAudioVolume, false);
  if (state == GameState::Main) PlayMusic(mainMenuAudioClip, mainMenuAudioVolume, true);
  if (state == GameState::Battle) PlayMusic(battleAudioClip, battleAudioVolume, true);
}

MusicManager::Channel MusicManager::PlayMusic(const Clip& clip, float volume, bool looping) {
  // An available channel has finished, so asking for the same clip again starts it anew.
  if (playingSoundChannel && !playingSoundChannel->Available()) {
    if (playingSoundChannel->GetAudioClip() == clip) return playingSoundChannel;
    if (fadeOutTime > 0)
      playingSoundChannel->FadeOut(fadeOutTime);
    else
      playingSoundChannel->Stop();
  }
  // A missing clip still ends the previous track and leaves none current.
  playingSoundChannel = clip ? SoundManager::Instance()->PlayMusicSound(clip, looping) : nullptr;
  if (!playingSoundChannel) return nullptr;
  playingSoundChannel->SetVolume(volume);
  if (fadeInTime > 0) playingSoundChannel->FadeIn(fadeInTime, volume);
  return playingSoundChannel;
}

}  // namespace GameMusic

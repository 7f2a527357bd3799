/*
 * Connects node events to the sound manager: a start, a pointer event or an animation event leads
 * to a request for a channel. The request may yield none, so each component that uses the channel
 * checks it first. Channels are shared and reused, which is why a component that keeps one also
 * remembers the number of its sound.
 */
#include "foundation/sound/SoundPlayers.h"

#include "engine/math/Random.h"
#include "engine/ui/widgets/Control.h"
#include "foundation/collections/CollectionsExtension.h"
#include "foundation/utils/EventTriggerHelper.h"

namespace Solvane {

void PlayRandomSoundOnStart::Describe(Class<PlayRandomSoundOnStart>& c) {
  c.Name("Solvane.Sound.PlayRandomSoundOnStart");
  c.Field<&PlayRandomSoundOnStart::audioClips>("audioClips");
  c.Field<&PlayRandomSoundOnStart::minVolume>("minVolume");
  c.Field<&PlayRandomSoundOnStart::maxVolume>("maxVolume");
  c.Field<&PlayRandomSoundOnStart::minPitch>("minPitch");
  c.Field<&PlayRandomSoundOnStart::maxPitch>("maxPitch");
}

void PlayRandomSoundOnStart::OnStart() {
  if (audioClips.empty()) return;
  const auto clip = CollectionsExtension::RandomElement(audioClips);
  // An empty entry in the list is allowed and plays nothing.
  const auto channel = clip ? SoundManager::Instance()->PlayFxSound(clip, GetTransform()) : nullptr;
  if (!channel) return;
  // Volume and pitch have to be set after the start, because starting a sound overwrites both with
  // the clip's own settings.
  channel->SetVolume(Random::Float(minVolume, maxVolume));
  channel->SetPitch(Random::Float(minPitch, maxPitch));
}

void PlaySoundOnStart::Describe(Class<PlaySoundOnStart>& c) {
  c.Name("Solvane.Sound.PlaySoundOnStart").Extends<PlayRandomSoundOnStart>();
  c.Field<&PlaySoundOnStart::audioClip>("audioClip");
}

void PlaySoundOnStart::OnStart() {
  // Replaces the inherited list, so whatever was stored in audioClips is ignored and the random
  // choice has one candidate.
  audioClips = {audioClip};
  PlayRandomSoundOnStart::OnStart();
}

void PlaySoundClipOnStart::Describe(Class<PlaySoundClipOnStart>& c) {
  c.Name("Solvane.Sound.PlaySoundClipOnStart").Field<&PlaySoundClipOnStart::soundClip>("soundClip");
  c.Field<&PlaySoundClipOnStart::looping>("looping");
  c.Field<&PlaySoundClipOnStart::stopOnDestroy>("stopOnDestroy");
}

void PlaySoundClipOnStart::OnStart() {
  channel = SoundManager::Instance()->PlaySoundClip(soundClip, looping);
  // Remembered so that OnDestroy can tell this sound from a later one on the same channel.
  if (channel) soundNumber = channel->GetSoundNumber();
}

void PlaySoundClipOnStart::OnDestroy() {
  // A looping sound is stopped even when stopOnDestroy is off, since it would otherwise go on
  // without an owner. If the sound was number 4 and the channel now reports 5, another sound is
  // using it and is left alone.
  if ((looping || stopOnDestroy) && channel && channel->GetSoundNumber() == soundNumber) channel->Stop();
}

void PlaySoundOnClickEvent::Describe(Class<PlaySoundOnClickEvent>& c) {
  c.Name("PlaySoundOnClickEvent");
  c.Field<&PlaySoundOnClickEvent::pointerClick>("pointerClick");
  c.Field<&PlaySoundOnClickEvent::pointerDown>("pointerDown");
  c.Field<&PlaySoundOnClickEvent::pointerUp>("pointerUp");
  c.Field<&PlaySoundOnClickEvent::pointerEnter>("pointerEnter");
  c.Field<&PlaySoundOnClickEvent::pointerExit>("pointerExit");
}

void PlaySoundOnClickEvent::OnCreate() {
  const auto listen = [this](PointerEventKind kind, const Ref<AudioClip>& clip) {
    // The clip is captured as a reference to the member, so a clip assigned after creation is used
    // too.
    EventTriggerHelper::AddEventTriggerListener(*this, kind, Bound(this, [this, kind, &clip](PointerEvent&) {
      // Decided at the press, since a click may switch its own button off.
      if (kind == PointerEventKind::PointerDown) {
        const auto control = GetNode().GetComponent<Control>();
        // A node without a Control is never refused. The result holds until the next press, so the
        // release and the click that follow share it.
        refused = control && !control->interactable;
      }
      // Hover sounds ignore the refusal and play on a disabled control as well.
      const bool hovers = kind == PointerEventKind::PointerEnter || kind == PointerEventKind::PointerExit;
      if (clip && (hovers || !refused)) SoundManager::Instance()->PlayUISound(clip);
    }));
  };
  listen(PointerEventKind::PointerClick, pointerClick);
  // This listener is needed even when pointerDown has no clip, because it updates the refusal that
  // the click and release sounds depend on.
  listen(PointerEventKind::PointerDown, pointerDown);
  listen(PointerEventKind::PointerUp, pointerUp);
  listen(PointerEventKind::PointerEnter, pointerEnter);
  listen(PointerEventKind::PointerExit, pointerExit);
}

void AnimationEventSoundPlayerProxy::Describe(Class<AnimationEventSoundPlayerProxy>& c) {
  c.Name("Solvane.Sound.AnimationEventSoundPlayerProxy");
  c.Callable<&AnimationEventSoundPlayerProxy::PlaySound>("PlaySound");
}

void AnimationEventSoundPlayerProxy::PlaySound(const std::string& name) {
  if (target)
    target->PlaySound(name);
  else
    GetLog().Warning("Missing sound player proxy target");
}

}  // namespace Solvane

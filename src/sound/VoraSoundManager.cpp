/*
 * Plays music and effects through copies of three template sources, one for each volume group.
 * Music lies on a stack: a new tune covers the top one, which fades and pauses, and LeaveStack
 * brings it back when its cover goes. Scene objects that ask for music are counted, and the last
 * to be destroyed ends it. Effects live in two lists: loops stay until they are stopped, one-shots
 * are removed by a routine once their time is up. Fades go through FadeTo and starts through
 * StartSource, where the debugger can hold a clip back.
 */
#include "sound/VoraSoundManager.h"

#include <boost/describe/enum_to_string.hpp>

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Job.h"
#include "engine/motion/Tween.h"
#include "engine/platform/Preferences.h"
#include "sound/SoundComponents.h"
#include "sound/SoundsVolumeConfig.h"

REGISTER_COMPONENT(VoraSoundDebugger);
REGISTER_COMPONENT(VoraSoundManager);

bool VoraSoundDebugger::CanPlay(const std::string& clipName) const {
  // An empty list lets every clip through; one entry is enough to silence all the others.
  return debugSoundsArray.empty() ||
         std::find(debugSoundsArray.begin(), debugSoundsArray.end(), clipName) != debugSoundsArray.end();
}

namespace Controller {
namespace {

using Vora::Audio::MusicStackAudio;
using Vora::Audio::MusicStackAudioPtr;

// FadeTo marks its tweens with this, so that StopFades finds them and no others.
constexpr const char* Fades = "VoraSoundManager.Fades";
constexpr double SameMoment = 0.04;  // seconds
constexpr float SamePitch = 0.055f;  // less than a half tone

void Report(const std::string& problem) {
  log::Error(problem);
}

void Tell(const std::string& what, const std::string& name) {
  log::logMsg(LogLevel::Log,
              fmt::format("<color=yellow>VoraSoundManager:</color> {} <color=yellow>{}</color>", what, name));
}

float ToDecibels(float volume) {
  // The lower bound keeps the logarithm finite: 0 becomes -80 dB, 0.5 about -6 dB and 1 exactly 0
  // dB.
  return 20 * std::log10(std::clamp(volume, 0.0001f, 1.0f));
}

// The volume that the table of overrides wants for this name, else the given one.
float OverriddenVolume(const std::string& name, float volume) {
  float wanted = SoundsVolumeConfig::CheckSoundVolumeConfig(name);
  // Written as a negation so that NaN is turned away together with the -1 that stands for no
  // override.
  if (!(wanted >= 0) || wanted == volume) return volume;
  log::logMsg(LogLevel::Log,
              fmt::format("<color=yellow>{}:</color><color=white> Updated volume for <color=yellow>{}</color> FROM -> "
                          "<color=yellow>{}</color> TO -> <color=yellow>{}</color></color>",
                          "VoraSoundManager", name, volume, wanted));
  return wanted;
}

// Changes the caller's control itself, so that later fades back to control->volume use the
// override as well.
void ApplyOverride(SoundControl& control) {
  control.volume = OverriddenVolume(control.name, control.volume);
}

// In place of the fade that is under way.
void FadeTo(const Ref<SoundSource>& source, float volume, Action<> done = {}, float share = 1,
            Ease ease = Ease::Linear) {
  if (!source) return;
  // Two tweens on one source would pull its volume both ways. The new one sets out from the
  // present volume, so there is no jump.
  Tweens::KillOf(source);
  Tween::Value(source, source->Volume(), volume, share * VoraSoundManager::FADE,
               [source](double now) { source->SetVolume(static_cast<float>(now)); })
      .Id(Fades)
      .Ease(ease)
      .OnDone(std::move(done));
}

void Remove(const Ref<SoundSource>& source) {
  if (source) source->GetObject().Destroy();
}

Ref<SoundSource> CopySource(const Ref<SoundSource>& original, EAudioType type, const SoundClipPtr& clip) {
  // The copy takes over the template's group, and with it the group's volume, and hangs beside it
  // under the same parent.
  auto source = Object::Copy(original, original->GetObject().Parent());
  source->clip = clip;
  source->GetObject().name =
      fmt::format("{} -> {}", boost::describe::enum_to_string(type, ""), clip ? clip->name : "EMPTY");
  return source;
}

SoundControlPtr MusicOf(const SoundClipPtr& clip, float volume = 1) {
  auto control = std::make_shared<SoundControl>();
  // With the clip's name as its own, a control made later for the same clip equals this one;
  // StopMusicClip by clip relies on that.
  control->name = clip->name;
  control->audioclip = clip;
  control->volume = volume;
  control->AudioType = EAudioType::Music;
  control->loop = true;
  return control;
}

constexpr const char* NeedsClip =
    "VoraSoundManager: Need to provide a clip, if you want an empty sound, use the SourceControl API instead";

}  // namespace

void VoraSoundManager::OnCreated() {
  VoraMonoton::OnCreated();
  if (!IsTheInstance()) return;
  auto make = [this](Ref<SoundSource>& source, const char* group) {
    // A source that has been set already is kept; only missing ones are made.
    if (source) return;
    source = Object::Make(group, GetObject())->Add<SoundSource>();
    source->group = group;
  };
  make(_musicSource, MUSIC_VOLUME);
  make(_backgroundSource, BACKGROUND_VOLUME);
  make(_sfxSource, EFFECTS_VOLUME);
}

void VoraSoundManager::OnStart() {
  if (debugSounds) ActivateDebugger();
  SetStoredVolumes();
}

void VoraSoundManager::ActivateDebugger() {
  // Loops and music that already play would escape the filter, which is asked only at a start, so
  // they are ended first. One-shots may ring out.
  ClearLoopSfx();
  _musicStack.ResetAppLogic();
  _voraSoundDebugger = GetObject().GetOrAdd<VoraSoundDebugger>();
}

// ---- Music

void VoraSoundManager::PlayMusicClip(const SoundControlPtr& control, const Ref<Object>& sceneObject,
                                     std::source_location caller) {
  if (!control) {
    log::Error(std::string("<color=yellow>VoraSoundManager:</color> Playing null music control is not allowed.\n"
                           "StackTrace -> ") +
               caller.function_name());
    return;
  }
  Tell("Play Music", control->name);
  ApplyOverride(*control);
  auto top = _musicStack.Top();
  if (top && *top->Control == *control) {
    // Music that began without an object has no askers and must outlast this one, so it is not
    // counted here. Otherwise the object joins those that keep the tune going.
    if (top->Askers > 0) EndWith(sceneObject, top);
    return FadeIn(*top, control->volume);
  }

  // A source taken back from its fade-out goes on at its present volume and place; only a new one
  // has to begin at 0.
  auto audio = std::make_shared<MusicStackAudio>(MusicStackAudio{TakeEndingMusic(*control), control});
  if (!audio->Source) {
    audio->Source = MakeSource(*control);
    audio->Source->SetVolume(0);
  }
  _musicStack.AddAudio(audio);
  EndWith(sceneObject, audio);
  // A non-removable tune slips in below the removable ones and may not be on top. Then it is the
  // new tune that is put to rest, and the one on top plays on.
  bool isHeard = _musicStack.Top() == audio;
  // It only rests: a tune that began anew after each big win would never be heard to its end.
  if (auto covered = isHeard ? top : audio) FadeTo(covered->Source, 0, [source = covered->Source] { source->Pause(); });
  if (isHeard) FadeIn(*audio, control->volume);
}

// Begun anew beside its own end, a tune would be heard twice, out of step: so it goes on.
Ref<SoundSource> VoraSoundManager::TakeEndingMusic(const SoundControl& control) {
  // Sources whose fade is over have been destroyed, and their references are empty by now.
  std::erase_if(_endingMusic, [](auto& source) { return !source || !source->clip; });
  auto found = std::ranges::find_if(_endingMusic, [&](auto& source) {
    return control.audioclip && source->clip->name == control.audioclip->name && source->Pitch() == control.pitch;
  });
  if (found == _endingMusic.end()) return {};
  // Copied before the erase, which makes the iterator invalid.
  auto source = *found;
  _endingMusic.erase(found);
  return source;
}

// The object may have ended its music itself by then, and another may be playing the same.
void VoraSoundManager::EndWith(const Ref<Object>& sceneObject, const MusicStackAudioPtr& audio) {
  // Without an object nothing is counted, and the music stays until it is stopped by a call.
  if (!sceneObject) return;
  ++audio->Askers;
  sceneObject->GetOrAdd<AudioDestroyCallback>()->OnDestroyedEvent.Add(this, [this, asked = std::weak_ptr(audio)] {
    auto still = asked.lock();
    // With two askers, the first to go leaves 1 and the tune plays on; the second leaves 0 and
    // ends it. If the entry was dropped from the stack in the meantime, the weak pointer is empty
    // and nothing happens.
    if (!still || --still->Askers > 0) return;
    Tell("Stop Music", still->Control->name);
    // Must be read before the removal, as LeaveStack compares it with the top that is left.
    auto top = _musicStack.Top();
    if (_musicStack.RemoveAudio(still)) LeaveStack(still, top);
  });
}

void VoraSoundManager::PlayMusicClip(const SoundClipPtr& clip, const Ref<Object>& sceneObject, float volume) {
  if (!clip) return Report(NeedsClip);
  PlayMusicClip(MusicOf(clip, volume), sceneObject);
}

void VoraSoundManager::StopMusicClip(const SoundControlPtr& control) {
  if (!control) return Report("VoraSoundManager: Can't remove null music control");
  Tell("Stop Music", control->name);
  auto top = _musicStack.Top();
  if (!top) return Report("VoraSoundManager: No Top, This should never happen");
  // A tune that is covered can be stopped as well: it is then taken out of the stack without a
  // change to what is heard.
  bool isHeard = *top->Control == *control && top->Source && top->Source->IsPlaying();
  if (isHeard && top->Control->NonRemovable)
    return Report(fmt::format("VoraSoundManager: Trying to remove a non removable Music Clip {}, this is an error",
                              top->Control->ToString()));

  if (auto removed = _musicStack.RemoveAudio(control)) LeaveStack(removed, top);
}

void VoraSoundManager::LeaveStack(const MusicStackAudioPtr& removed, const MusicStackAudioPtr& formerTop) {
  // Only music that is heard needs a fade. Its source is also noted as ending, so that
  // TakeEndingMusic can hand it out again if the tune is asked for before the fade is done.
  if (removed == formerTop && removed->Source && removed->Source->IsPlaying()) {
    FadeTo(removed->Source, 0, [source = removed->Source] { Remove(source); });
    _endingMusic.push_back(removed->Source);
  } else {
    Remove(removed->Source);
  }

  auto uncovered = _musicStack.Top();
  // If the top is the same as before, the removed entry lay below it and nothing was uncovered.
  if (!uncovered || uncovered == formerTop || uncovered->Control->NoTopResume) return;
  // The rise starts from silence, and with InCubic it has reached only an eighth of the volume at
  // half time.
  if (uncovered->Source) uncovered->Source->SetVolume(0);
  // Often the next screen covers it again at once: until then it is hardly heard.
  FadeTo(uncovered->Source, uncovered->Control->volume, {}, 1, Ease::InCubic);
  StartSource(uncovered->Source);
}

void VoraSoundManager::StopMusicClip(const SoundClipPtr& clip) {
  if (!clip) return Report(NeedsClip);
  StopMusicClip(MusicOf(clip));
}

void VoraSoundManager::Hush(const Ref<Object>& sceneObject) {
  // Silence is an entry without a clip: it covers the music like a tune, but StartSource has
  // nothing to start. When the scene object goes, the music below comes back.
  auto silence = SoundControl{.name = "silence", .AudioType = EAudioType::Music};
  PlayMusicClip(std::make_shared<SoundControl>(silence), sceneObject);
}

void VoraSoundManager::FadeIn(const MusicStackAudio& audio, float volume) const {
  // A source that plays already only changes its volume; one that was paused is started again as
  // well.
  FadeTo(audio.Source, volume);
  StartSource(audio.Source);
}

// ---- Either

void VoraSoundManager::PlayClip(const SoundControlPtr& control, const Ref<Object>& sceneObject) {
  if (!control) return Report("VoraSoundManager: Can't play null clip");
  if (control->AudioType == EAudioType::Effect) PlayEffect(control);
  if (control->AudioType == EAudioType::Music) PlayMusicClip(control, sceneObject);
}

void VoraSoundManager::StopClip(const SoundControlPtr& control) {
  if (!control) return;
  if (control->AudioType == EAudioType::Effect) StopEffect(control->audioclip);
  if (control->AudioType == EAudioType::Music) StopMusicClip(control);
}

void VoraSoundManager::PauseClip(const SoundControlPtr& control) {
  if (!control) return Report("VoraSoundManager: Can't pause a null control");
  // isMusic counts here too, because AudioType is brought in line with it only when MakeSource
  // runs.
  if (control->AudioType != EAudioType::Music && !control->isMusic) {
    if (control->AudioType == EAudioType::Effect) PauseEffect(control);
    return;
  }
  // Only the tune on top can be heard, so only that is paused. It keeps its place, and
  // PlayMusicClip with the same control finds it there and fades it in again.
  auto top = _musicStack.Top();
  if (top && *top->Control == *control && top->Source && top->Source->IsPlaying())
    FadeTo(top->Source, 0, [source = top->Source] { source->Pause(); });
}

// ---- Effects

void VoraSoundManager::PlayEffect(const SoundControlPtr& control) {
  if (!control) return Report("VoraSoundManager: Can't play null clip effect");
  // A negative delay counts as none. The control's values are read when the delay is over, so
  // changes made until then still count.
  After(std::max(0.0f, control->soundEffectDelay), this,
        [this, control] { PlayEffect(control->audioclip, control->volume, control->loop, control->pitch); });
}

void VoraSoundManager::PlayEffect(const SoundClipPtr& clip, float volume, bool loop, float pitch) {
  if (!clip) return Report("VoraSoundManager: Can't play null clip effect");
  // Loops are exempt: each call starts another one.
  if (!loop && HasJustStarted(clip, pitch)) return;
  log::logMsg(LogLevel::Log, fmt::format("<color=yellow>{}:</color> Play Effect <color=yellow>{}</color> loop: {}",
                                         "VoraSoundManager", clip->name, loop ? "True" : "False"));
  auto source = CopySource(_sfxSource, EAudioType::Effect, clip);
  // Effects look up their override by the clip's name, music by the control's name.
  source->SetVolume(OverriddenVolume(clip->name, volume));
  source->loop = loop;
  source->SetPitch(pitch);
  StartSource(source);
  if (loop) {
    _loopEffects.push_back(source);
    return;
  }
  _oneShotEffects.push_back(source);
  // A one-second clip at pitch 2 is over after half a second. A pitch of 0 or less falls back to
  // the plain length, which avoids a division by zero.
  RemoveOncePlayed(source, clip->Seconds() / (pitch > 0 ? pitch : 1));
}

// A button's click and its press reaction both ask for the same sound, as do a jackpot's coin and, a frame later, its
// pop-up. Twice would be louder, and out of step.
bool VoraSoundManager::HasJustStarted(const SoundClipPtr& clip, float pitch) const {
  // Beside a clip at pitch 1, one at 1.05 is dropped within the first 0.04 seconds, while one at
  // 1.06 is heard as a sound of its own.
  return std::any_of(_oneShotEffects.begin(), _oneShotEffects.end(), [&](auto& source) {
    return source && source->clip == clip && std::abs(source->Pitch() - pitch) < SamePitch && source->IsPlaying() &&
           source->Position() < SameMoment;
  });
}

// Sounds keep their own time, however fast the game runs.
Routine VoraSoundManager::RemoveOncePlayed(Ref<SoundSource> source, double seconds) {
  // The manager may be destroyed during the wait, so it is held by a reference that can be checked
  // afterwards.
  Ref<VoraSoundManager> manager = this;
  co_await UnscaledSeconds(seconds);
  if (manager) std::erase(manager->_oneShotEffects, source);
  Remove(source);
}

void VoraSoundManager::ResumeEffect(const SoundControlPtr& control) {
  if (!control || !control->audioclip) return Report("VoraSoundManager: Can't resume a null control or clip effect");
  auto source = FindLoopEffect(*control);
  // Only loops can be found again; anything else is played from its beginning, with its delay.
  if (!source) return PlayEffect(control);
  FadeTo(source, control->volume);
  StartSource(source);
}

void VoraSoundManager::PauseEffect(const SoundControlPtr& control) {
  if (!control || !control->audioclip) return Report("VoraSoundManager: Can't pause a null control or clip");
  Tell("Pause Effect", control->name);
  auto source = FindLoopEffect(*control);
  // One-shots are not kept for a resume: the first one with this clip is stopped and removed.
  if (!source) return StopFirst(_oneShotEffects, control->audioclip);
  float left = source->Volume() / control->volume;  // paused again as it fades, it is heard no longer for that
  // The fade takes the share of its time that the volume still has to fall: 0.25 left of 0.5 gives
  // half of it. The cap holds when an override made the source louder than the control says, and
  // also when the control's volume is 0.
  FadeTo(source, 0, {source.Get(), &SoundSource::Pause}, std::min(1.0f, left));
}

void VoraSoundManager::StopEffect(const SoundClipPtr& clip) {
  if (!clip) return Report("VoraSoundManager: Can't stop a null clip");
  Tell("Stop Effect", clip->name);
  // One source goes from each list, even if the clip plays several times.
  StopFirst(_loopEffects, clip);
  StopFirst(_oneShotEffects, clip);
}

void VoraSoundManager::StopEffect(const SoundControlPtr& control) {
  if (!control || !control->audioclip) return Report("VoraSoundManager: Can't stop a null control or clip");
  StopEffect(control->audioclip);
}

bool VoraSoundManager::IsPlayingSound(const std::string& soundName) const {
  // Only loops are asked; a one-shot does not count, nor does a loop that is paused.
  return std::any_of(_loopEffects.begin(), _loopEffects.end(), [&](auto& source) {
    return source && source->clip && source->clip->name == soundName && source->IsPlaying();
  });
}

void VoraSoundManager::ClearLoopSfx() {
  StopAll(_loopEffects);
}

// What has just started belongs to the next pop-up, which comes up as the last one goes.
void VoraSoundManager::FadeEffect(const SoundClipPtr& clip) {
  // A source 0.02 seconds in is spared, one 0.3 seconds in fades. It plays on in silence until
  // RemoveOncePlayed takes it away.
  for (auto& source : _oneShotEffects)
    if (source && source->clip == clip && source->Position() >= SameMoment) FadeTo(source, 0);
}

void VoraSoundManager::FadeEffects() {
  for (auto& source : _oneShotEffects) FadeTo(source, 0);
}

Ref<SoundSource> VoraSoundManager::FindLoopEffect(const SoundControl& control) const {
  // Reads control.audioclip unchecked, so callers must have made sure that there is one.
  for (auto& source : _loopEffects)
    if (source && source->clip && (source->clip->name == control.name || source->clip->name == control.audioclip->name))
      return source;
  return {};
}

void VoraSoundManager::StopFirst(Sources& sources, const SoundClipPtr& clip) {
  auto found =
      std::find_if(sources.begin(), sources.end(), [&](auto& source) { return source && source->clip == clip; });
  // The same clip object is needed here, whereas FindLoopEffect is content with an equal name.
  if (found == sources.end()) return;
  (*found)->Stop();
  Remove(*found);
  sources.erase(found);
}

void VoraSoundManager::StopAll(Sources& sources) {
  // The list is emptied before the first source is stopped, so it never holds sources that are
  // already on their way out.
  for (auto& source : std::exchange(sources, {})) {
    if (!source) continue;
    source->Stop();
    Remove(source);
  }
}

// ---- Sources

Ref<SoundSource> VoraSoundManager::MakeSource(SoundControl& control) {
  // isMusic overrules AudioType and is written back to the control, since StopClip goes by
  // AudioType alone.
  if (control.isMusic) control.AudioType = EAudioType::Music;
  auto type = control.AudioType;
  auto source = CopySource(type == EAudioType::Music        ? _musicSource
                           : type == EAudioType::Background ? _backgroundSource
                                                            : _sfxSource,
                           type, control.audioclip);
  // Music loops whatever its control says.
  source->loop = control.loop || type == EAudioType::Music;
  source->SetPitch(control.pitch);
  return source;
}

void VoraSoundManager::StartSource(const Ref<SoundSource>& source) const {
  // Returning for a source that plays keeps a tune from starting over when it is only faded in
  // again.
  if (!source || !source->clip || source->IsPlaying()) return;
  if (!_voraSoundDebugger || _voraSoundDebugger->CanPlay(source->clip->name)) source->Play();
}

// ---- Volumes

void VoraSoundManager::StopFades() {
  Tweens::CompleteById(Fades);
}

void VoraSoundManager::SetMasterVolume(float volume) {
  SoundGroup::SetVolume(MASTER_VOLUME, ToDecibels(volume));
}

void VoraSoundManager::SetMasterVolume(bool on) {
  SetMasterVolume(on ? 1.0f : 0.0f);
}

void VoraSoundManager::SetMusicVolume(float volume) {
  SoundGroup::SetVolume(MUSIC_VOLUME, ToDecibels(volume));
  // The background has no setting of its own and follows the music.
  SoundGroup::SetVolume(BACKGROUND_VOLUME, ToDecibels(volume));
}

void VoraSoundManager::SetEffectsVolume(float volume) {
  SoundGroup::SetVolume(EFFECTS_VOLUME, ToDecibels(volume));
}

void VoraSoundManager::SetStoredVolumes() {
  // With nothing stored, both stand at 1, which is 0 dB.
  SetMusicVolume(Preferences::GetFloat("SOUND_MUSIC_VOLUME", 1));
  SetEffectsVolume(Preferences::GetFloat("SOUND_EFFECTS_VOLUME", 1));
}

void VoraSoundManager::ResetAppLogic() {
  // Everything on the stack and in both lists stops at once, without a fade.
  _musicStack.ResetAppLogic();
  StopAll(_loopEffects);
  StopAll(_oneShotEffects);
}

}  // namespace Controller

void PlayEffect(const SoundClipPtr& clip, float volume) {
  // Without a clip or a manager this does nothing, where the manager itself would report a missing
  // clip.
  if (clip && VoraSoundManager::Instance) VoraSoundManager::Instance->PlayEffect(clip, volume);
}

void PlayEffect(const SoundControlPtr& sound) {
  // Goes by the control, so its delay, pitch and loop count as well.
  if (sound && VoraSoundManager::Instance) VoraSoundManager::Instance->PlayEffect(sound);
}

/*
 * Keeps a list of named sounds and has VoraSoundManager play and stop them. The first object
 * created becomes the general one and adds the default sounds. Others created while it lives lend
 * it their sounds and take them back when destroyed. Playing searches the list from its end, so a
 * lent sound hides an older one of the same name. The lists share their controls, and the taking
 * back relies on that.
 */
#include "sound/GameSounds.h"

#include <boost/describe/enum_to_string.hpp>
#include "core/log.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "sound/VoraSoundManager.h"

REGISTER_COMPONENT(GameSounds);

namespace {

// The defaults describe a plain effect at full volume, so the table spells out just what differs.
struct DefaultSound {
  const char* name;
  const char* path;
  float volume = 1;
  bool loop = false;
  bool isMusic = false;
};

const DefaultSound DefaultSounds[] = {
    {"reel_ant", "Slots/Sounds/long_drum_roll"},
    {"crowd", "Slots/Sounds/crowd_large"},
    {"coins_use", "Sounds/coins_use"},
    {"special_win_1", "Sounds/special_sound_1"},
    {"special_win_2", "Sounds/special_sound_2"},
    {"special_win_3", "Sounds/special_sound_3"},
    {"poke", "Slots/Sounds/Bubbles/poke"},
    {"like", "Slots/Sounds/Bubbles/like"},
    {"message", "Slots/Sounds/Bubbles/message_sound"},
    {"big_win_coins", "Slots/Sounds/big_win", 0.2f, true},
    {"big_win_bg", "Slots/Sounds/big_win_bg", 0.35f, true, true},
    {"big_win", "Slots/Sounds/big_win_1"},
    {"mega_win", "Slots/Sounds/big_win_2"},
    {"legendary", "Slots/Sounds/legendary"},
    {"big_win_end", "Slots/Sounds/boop"},
    {"free_spins_speech_1", "Slots/Sounds/free_spins_1"},
    {"free_spins_speech_2", "Slots/Sounds/free_spins_2"},
    {"encourage_1", "Slots/Sounds/Encourage/amazing"},
    {"encourage_2", "Slots/Sounds/Encourage/wonderful"},
    {"encourage_3", "Slots/Sounds/Encourage/marvellous"},
    {"encourage_4", "Slots/Sounds/Encourage/brilliant"},
    {"encourage_5", "Slots/Sounds/Encourage/superb"},
    {"encourage_6", "Slots/Sounds/Encourage/this_is_your_lucky_day"},
    {"encourage_7", "Slots/Sounds/Encourage/we_have_a_winner"},
    {"bonus_game_speech_1", "Slots/Sounds/bonus_game_1", 0.3f},
    {"bonus_game_speech_2", "Slots/Sounds/bonus_game_2", 0.3f},
    {"bonus_game_speech_3", "Slots/Sounds/bonus_game_3", 0.3f},
    {"bonus_game_speech_4", "Slots/Sounds/bonus_game_4", 0.3f},
    {"bonus_game_speech_5", "Slots/Sounds/bonus_game_5", 0.3f},
    // Played everywhere, and brought by no machine.
    {"press", "Sounds/press"},
    {"hover", "Sounds/hover", 0.6f},
    {"bling", "Sounds/bling", 0.6f},
    {"LoadingWinner", "Sounds/LoadingWinner"},
    {"bg_music", "Sounds/bg_music", 1, true, true},
    {"LargeCrowd", "Sounds/LargeCrowd"},
};

// Reels stop hundreds of times in ten minutes: that tires less when no two stops are quite alike.
float PitchOf(const SoundControl& control) {
  static Random::Generator chance(1);  // its own: what is drawn for the game doesn't depend on what is heard
  // Goes by the control's type, not its name. A pitch of 1.2 comes out between 1.17 and 1.23.
  return control.type == SOUNDS_NAMES::reelStop ? control.pitch * Random::Float(0.975f, 1.025f, chance) : control.pitch;
}

std::string KeyName(SOUNDS_NAMES key) {
  // A value that isn't described gives an empty name, which PlaySound passes over silently.
  return boost::describe::enum_to_string(key, "");
}

// Any key but "other" stands for its own spelling, and soundName is then ignored. The spelling
// therefore has to match the name in the list.
std::string ResolveName(SOUNDS_NAMES key, const std::string& soundName) {
  return key == SOUNDS_NAMES::other ? soundName : KeyName(key);
}

// The newest entry wins: with a "press" of the general object and one of a machine, the machine's
// is found. Entries must not be null, which OnCreated and AddSound see to.
SoundControlPtr FindLast(const std::vector<SoundControlPtr>& sounds, const std::string& name) {
  auto found = std::find_if(sounds.rbegin(), sounds.rend(), [&](auto& each) { return each->name == name; });
  return found == sounds.rend() ? nullptr : *found;
}

// Finds the oldest entry and returns its position, so that callers can also erase it. It takes
// constant lists as well as changeable ones.
auto FindFirst(auto& sounds, const std::string& name) {
  return std::find_if(sounds.begin(), sounds.end(), [&](auto& each) { return each->name == name; });
}

void StopControl(const SoundControlPtr& control) {
  // Music is stopped by its control, an effect by its clip.
  if (control->isMusic)
    VoraSoundManager::Instance->StopMusicClip(control);
  else
    VoraSoundManager::Instance->StopEffect(control->audioclip);
}

void Warn(const char* doing, SOUNDS_NAMES key, const std::string& name, const std::exception& error) {
  log::Warning("{0}: Error {1} sound with key: {2} or name: {3}, ex -> {4}", "GameSounds", doing, KeyName(key), name,
               ExceptionText(error));
}

}  // namespace

void GameSounds::OnCreated() {
  // Comes before anything else, as the searches look into the entries without testing them and the
  // general object may copy the list next.
  std::erase(soundsList, nullptr);
  // A later object adds no defaults and doesn't become the instance. Calls through the instance
  // reach its sounds in the general list.
  if (GeneralSoundsInstance && GeneralSoundsInstance.Get() != this) {
    GeneralSoundsInstance->LoadSoundsFromLoadedGameSounds(*this);
    return;
  }
  instance = GeneralSoundsInstance = this;
  AddDefaultSounds();
}

void GameSounds::OnDestroyed() {
  // The general object just gives up its role. The next one created takes over and loads the
  // defaults anew.
  if (GeneralSoundsInstance.GetEvenIfDying() == this) {
    instance = GeneralSoundsInstance = nullptr;
    return;
  }
  // From here on, a name shared with the general object leads to its own sound again. This
  // object's list keeps its entries, so they can still be stopped below.
  if (GeneralSoundsInstance) GeneralSoundsInstance->UnloadSoundsFromLoadedGameSounds(*this);
  // The sound manager may be gone already, and stopping needs it.
  if (!VoraSoundManager::Instance) return;
  StopAllSounds(soundsList);
  VoraSoundManager::Instance->ClearLoopSfx();
  VoraSoundManager::Instance->FadeEffects();  // a machine's crowd would cheer on in the lobby
}

void GameSounds::AddDefaultSounds() {
  for (auto& sound : DefaultSounds) {
    auto control = std::make_shared<SoundControl>();
    control->name = sound.name;
    // An entry is made even if the clip isn't found. PlaySound then reports the missing clip, and
    // AddSound can supply one later.
    control->audioclip = Resources::Load<SoundClip>(sound.path);
    control->volume = sound.volume;
    control->loop = sound.loop;
    control->isMusic = sound.isMusic;
    // Appended after the sounds the object came with, so a default hides one of those with the
    // same name.
    soundsList.push_back(std::move(control));
  }
}

// ---- Playing

void GameSounds::PlaySound(SOUNDS_NAMES key, const std::string& soundName) const {
  std::string name = ResolveName(key, soundName);
  // A sound that fails ends in a warning and doesn't disturb the game code that asked for it.
  try {
    auto control = FindLast(soundsList, name);
    if (!control) {
      // An empty name counts as a wish for no sound, and isn't reported.
      if (!name.empty()) log::Warning("GameSounds: No sound is called " + name);
    } else if (!control->audioclip) {
      log::Error("GameSounds: Missing AudioClip for " + name + "!");
    } else if (control->isMusic) {
      // Loop and pitch of the control aren't passed on for music, just the volume.
      VoraSoundManager::Instance->PlayMusicClip(control->audioclip, nullptr, control->volume);
      log::logMsg(LogLevel::Log,
                  fmt::format("{}: Playing Music Sound {} With Volume {}", "GameSounds", name, control->volume));
    } else {
      VoraSoundManager::Instance->PlayEffect(control->audioclip, control->volume, control->loop, PitchOf(*control));
    }
  } catch (const std::exception& error) {
    Warn("Playing", key, name, error);
  }
}

void GameSounds::PlayRandomSound(const std::vector<std::string>& names, SOUNDS_NAMES key) const {
  // The picked name matters only with the key "other". With another key, that key's own sound
  // plays whatever was picked.
  if (!names.empty()) PlaySound(key, Random::Pick(names));
}

void GameSounds::Stop(SOUNDS_NAMES key, const std::string& soundName) const {
  std::string name = ResolveName(key, soundName);
  try {
    // Searches as PlaySound does, so both settle on the same entry while the list is unchanged. An
    // unknown name is passed over without a warning.
    if (auto control = FindLast(soundsList, name)) StopControl(control);
  } catch (const std::exception& error) {
    Warn("Stopping", key, name, error);
  }
}

void GameSounds::Stop(SOUNDS_NAMES key, const std::vector<std::string>& names) const {
  for (auto& name : names) Stop(key, name);
}

void GameSounds::StopAllSounds(const std::vector<SoundControlPtr>& sounds) const {
  try {
    for (auto& control : sounds) StopControl(control);
  } catch (const std::exception& error) {
    log::Warning("{0}: Error Stopping all sounds! ex -> {1}", "GameSounds", ExceptionText(error));
  }
}

// ---- The list

SoundControlPtr GameSounds::GetControl(SOUNDS_NAMES name, const std::string& id) const {
  auto control = FindLast(soundsList, ResolveName(name, id));
  // Marks the music when it is handed out. The method is constant but the control is shared, so
  // the mark shows wherever that control is used.
  if (control && control->isMusic) control->AudioType = EAudioType::Music;
  return control;
}

SoundControlPtr GameSounds::GetControl(const std::string& name, const SoundClipPtr& clip) const {
  auto found = std::find_if(soundsList.rbegin(), soundsList.rend(),
                            [&](auto& each) { return each->name == name || (clip && each->audioclip == clip); });
  return found == soundsList.rend() ? nullptr : *found;
}

bool GameSounds::HasSound(SOUNDS_NAMES key, const std::string& soundName) const {
  return HasSound(ResolveName(key, soundName));
}

bool GameSounds::HasSound(const std::string& soundName) const {
  return FindFirst(soundsList, soundName) != soundsList.end();
}

void GameSounds::AddSound(SOUNDS_NAMES key, const std::string& soundName, const std::string& path, bool isMusic,
                          float volume) {
  // Asks first, so that no clip is loaded for a known name. A known entry without a clip therefore
  // stays as it is, unlike in the next overload. Music added this way loops, effects don't.
  if (!HasSound(soundName)) AddSound(key, soundName, Resources::Load<SoundClip>(path), isMusic, volume, isMusic);
}

// The key plays no part here. For a known name the old control is returned with its volume, loop
// and kind unchanged, whatever was passed.
SoundControlPtr GameSounds::AddSound(SOUNDS_NAMES, const std::string& soundName, const SoundClipPtr& clip, bool isMusic,
                                     float volume, bool isLoop) {
  auto known = FindFirst(soundsList, soundName);
  if (known != soundsList.end()) {
    // Fills a gap but never replaces a clip.
    if (!(*known)->audioclip) (*known)->audioclip = clip;
    return *known;
  }
  auto control = std::make_shared<SoundControl>();
  control->name = soundName;
  control->audioclip = clip;
  control->volume = volume;
  control->isMusic = isMusic;
  control->loop = isLoop;
  return AddSound(control);
}

SoundControlPtr GameSounds::AddSound(const SoundControlPtr& control) {
  // Doesn't look for the name, so a second entry may join the list and is the one played from then
  // on. Null isn't added and comes back as it is.
  if (control) soundsList.push_back(control);
  return control;
}

void GameSounds::RemoveSoundByName(const std::string& name) {
  // Removes the oldest entry, one a call. A newer one with the same name stays and is still
  // played.
  auto found = FindFirst(soundsList, name);
  if (found != soundsList.end()) soundsList.erase(found);
}

void GameSounds::LoadSoundsFromLoadedGameSounds(const GameSounds& loaded) {
  // Copies the pointers, not the controls, so a change to a control shows in both lists. Their
  // place at the end puts them ahead of older sounds in a search.
  soundsList.insert(soundsList.end(), loaded.soundsList.begin(), loaded.soundsList.end());
}

// Only what it brought: a sound of ours with the same name is heard again.
void GameSounds::UnloadSoundsFromLoadedGameSounds(const GameSounds& loaded) {
  std::erase_if(soundsList, [&](auto& each) {
    // Compares pointers, not names, which tells the lent control from one that is merely called
    // the same.
    return std::find(loaded.soundsList.begin(), loaded.soundsList.end(), each) != loaded.soundsList.end();
  });
}

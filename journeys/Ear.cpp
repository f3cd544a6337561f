#include "journeys/Ear.h"

#include "engine/basics/Clock.h"
#include "engine/platform/Preferences.h"
#include "records/ShownScene.h"
#include "slots/engine/Slot.h"
#include "ui/PopupBase.h"

using namespace engine;

namespace {

constexpr float Inaudible = 0.02f;

// Where music is, other than in lobby and machines, and the effects that belong to a place for as long as it is open.
const std::map<std::string, std::string> MusicOfScenes = {{"HighRollersLounge", "HighRollersTheme"},
                                                          {"Lounge", "theme"}};
const std::set<std::string> Ambiences = {"HighRollersGuests", "hall", "survivor_fire"};

bool IsMusic(const SoundSource& source) {
  return source.group != "Effects";
}

bool IsHeard(const SoundSource& source) {
  return source.IsPlaying() && source.clip && source.Volume() > Inaudible;
}

std::string MusicOfPlace() {
  if (Slot::instance) return Slot::instance->mode == SlotMode::none ? "tune" : "tune_free";
  if (ShownScene::IsLobby()) return "bg_music";
  auto found = MusicOfScenes.find(ShownScene::currentSceneName);
  return found == MusicOfScenes.end() ? "" : found->second;
}

bool IsSpinning() {
  if (!Slot::instance) return false;
  auto state = Slot::instance->GetSlotState();
  return state == SlotState::spinning || state == SlotState::snapping ||
         Slot::instance->SpinMode == SlotSpinMode::autoSpin;
}

std::string WhereThePlayerIs() {
  std::string place = ShownScene::currentSceneName.empty() ? "start" : ShownScene::currentSceneName;
  for (const auto& popup : World::FindAll<PopupBase>())
    if (!popup->popupName.empty()) place += ", " + popup->popupName;
  return place;
}

}  // namespace

std::vector<std::string> Ear::Faults() {
  std::vector<std::string> music, faults;
  for (const auto& source : World::FindAll<SoundSource>()) {
    if (!IsHeard(*source)) continue;
    const std::string& name = source->clip->name;
    if (IsMusic(*source))
      music.push_back(name);
    else if (source->loop && !Ambiences.contains(name) && !IsSpinning())
      faults.push_back(name + " goes on and on");
  }
  if (std::string wanted = MusicOfPlace(); music != std::vector{wanted})
    faults.push_back(fmt::format("The music is {}, and not {}", fmt::join(music, " with "), wanted));
  return faults;
}

void Ear::Note(const std::string& what) {
  _diary += fmt::format("{:8.2f}  {}\n", Clock::Steady(), what);
}

void Ear::Listen() {
  if (auto place = WhereThePlayerIs(); place != _place) Note("in " + (_place = place));
  std::map<const SoundSource*, Heard> playing;
  for (const auto& source : World::FindAll<SoundSource>()) {
    if (!IsHeard(*source)) continue;
    auto& heard = playing[source.Get()] = {source->clip->name, source->loop || IsMusic(*source)};
    auto before = _playing.find(source.Get());
    if (before != _playing.end() && before->second.name == heard.name) continue;
    Note(fmt::format("  {} {}{}{}", IsMusic(*source) ? "music" : "sound", heard.name,
                     source->Pitch() == 1 ? "" : fmt::format(" at pitch {:.2f}", source->Pitch()),
                     heard.goesOn ? " begins" : ""));
  }
  for (auto& [source, heard] : _playing) {
    auto still = playing.find(source);
    if (heard.goesOn && (still == playing.end() || still->second.name != heard.name)) Note("  " + heard.name + " ends");
  }
  _playing = std::move(playing);
}

void Ear::Write(const std::string& file) const {
  Files::WriteSafely(file, _diary);
}

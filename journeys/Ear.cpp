/*
 * Keeps a diary of what can be heard and judges what is heard while the player does nothing.
 * Listen compares the sounds that play now with those of the call before and writes down what has
 * begun, changed or ended, so it must be called again and again. Faults needs no such memory: it
 * looks at one moment, at the music and at the effects that ForgottenLoops finds. The diary stays
 * in memory until Write.
 */
#include "journeys/Ear.h"

#include "engine/basics/Clock.h"
#include "engine/platform/Preferences.h"
#include "engine/widgets/Aim.h"
#include "engine/widgets/Widgets.h"
#include "journeys/ForgottenLoops.h"
#include "records/ShownScene.h"
#include "slots/engine/Slot.h"
#include "ui/PopupBase.h"

using namespace engine;

namespace {

constexpr float Inaudible = 0.02f;
constexpr double Unnoticed = 0.3;  // seconds that a sound lacks at its end

bool IsMusic(const SoundSource& source) {
  return source.group != "Effects";
}

bool IsHeard(const SoundSource& source) {
  return source.IsPlaying() && source.clip && source.Volume() > Inaudible;
}

// In the middle of its features a machine plays what it likes.
bool IsMachineBusy() {
  // Without a machine this is false, so callers may ask anywhere.
  return Slot::instance && !Slot::instance->IsAtRest();
}

// The machine is asked about first, then the lobby; whatever remains is the lounge or the high
// rollers' place, each with a single theme.
bool BelongsHere(const std::string& music) {
  if (Slot::instance) return IsMachineBusy() || music == "tune" || music == "under_water";
  if (ShownScene::IsLobby()) return music == "bg_music" || music == "lobbyMusic";  // the server's
  return music == (ShownScene::currentSceneName == "Lounge" ? "theme" : "HighRollersTheme");
}

std::string WhereThePlayerIs() {
  std::string place = ShownScene::currentSceneName.empty() ? "lobby" : ShownScene::currentSceneName;
  for (const auto& popup : World::FindAll<PopupBase>())
    if (!popup->popupName.empty()) place += ", " + popup->popupName;
  return place;
}

}  // namespace

std::vector<std::string> Ear::Faults() {
  std::vector<std::string> music, faults;
  for (const auto& source : World::FindAll<SoundSource>())
    if (IsHeard(*source) && IsMusic(*source)) music.push_back(source->clip->name);
  for (auto& name : ForgottenLoops()) faults.push_back(name + " goes on and on");
  // Exactly one piece should play. Silence is a fault too and gives '' in the message, while two
  // pieces give 'a' with 'b'.
  if (music.size() != 1 || !BelongsHere(music[0]))
    faults.push_back(fmt::format("The music in {} is '{}'", WhereThePlayerIs(), fmt::join(music, "' with '")));
  return faults;
}

void Ear::Note(const std::string& what) {
  _diary += fmt::format("{:8.2f}  {}\n", Clock::Steady(), what);
}

void Ear::Feel(const std::string& button) {
  if (Aim::Find(button).Get<Button>()) Note("  tap on " + button);
}

void Ear::Listen() {
  // A new sound may have the place of one that has just ended, in memory as well.
  auto isStill = [](const Heard& before, const Heard& now) {
    // An effect that plays once can only come nearer to its end. If 0.4 seconds were left and now
    // it is 0.9, it is a new sound of the same name.
    return before.name == now.name && (now.goesOn || now.left <= before.left);
  };
  if (auto place = WhereThePlayerIs(); place != _place) Note("in " + (_place = place));
  std::map<const SoundSource*, Heard> playing;
  std::set<std::string> begun;
  for (const auto& source : World::FindAll<SoundSource>()) {
    if (!IsHeard(*source)) continue;
    double left = source->clip->Seconds() - source->Position();
    // A reference into the map, so what is set in noted below is what the next call will find.
    auto& heard =
        playing[source.Get()] = {source->clip->name, source->loop || IsMusic(*source), left, source->Volume()};
    auto before = _playing.find(source.Get());
    if (before != _playing.end() && isStill(before->second, heard)) {
      heard.noted = before->second.noted;
      // A volume is written down once two calls in a row agree on it. A fade over 1, 0.7, 0.5 and
      // 0.5 thus gives one line, at 0.50, instead of one for each step.
      bool isFading = heard.volume != before->second.volume;
      if (!isFading && heard.volume != heard.noted)
        Note(fmt::format("  {} is at volume {:.2f}", heard.name, heard.noted = heard.volume));
      continue;
    }
    if (heard.goesOn) begun.insert(heard.name);
    if (!IsMusic(*source)) heard.noted = heard.volume;  // music fades in
    Note(fmt::format("  {} {}{}{}{}", IsMusic(*source) ? "music" : "sound", heard.name,
                     source->Pitch() == 1 ? "" : fmt::format(" at pitch {:.2f}", source->Pitch()),
                     heard.noted == 1 ? "" : fmt::format(" at volume {:.2f}", heard.noted),
                     heard.goesOn ? " begins" : ""));
  }
  // Looked for after all sources are known, and from a set, so that two loops of one name that
  // begin together give one line.
  for (auto& name : begun)
    if (std::ranges::count_if(playing, [&](auto& each) { return each.second.goesOn && each.second.name == name; }) > 1)
      Note("  " + name + " is heard twice");
  for (auto& [source, heard] : _playing) {
    auto still = playing.find(source);
    if (still != playing.end() && isStill(heard, still->second)) continue;
    if (heard.goesOn) Note("  " + heard.name + " ends");
    // What was left is as old as the last call. A sound last heard 0.2 seconds before its end
    // counts as finished; with 1.2 seconds left it was cut off.
    if (!heard.goesOn && heard.left > Unnoticed)
      Note(fmt::format("  {} is cut off, {:.1f} s early", heard.name, heard.left));
  }
  // Must come last: the loop above still needs the sounds of the previous call.
  _playing = std::move(playing);
}

void Ear::Write(const std::string& file) const {
  Files::WriteSafely(file, _diary);
}

/*
 * Keeps the entries in one vector whose end is the top. Entries that may not be removed gather at
 * the bottom, and removal by sound searches downwards from the top.
 */
#include "sound/MusicStack.h"

#include "core/log.h"

namespace Vora::Audio {

void MusicStack::AddAudio(MusicStackAudioPtr audio) {
  auto place = _stack.end();
  // The new entry goes in before the first removable one: N2 added to [N1, a, b] gives [N1, N2, a,
  // b], and the top stays b.
  if (audio->Control->NonRemovable)
    place = std::ranges::find_if(_stack, [](auto& each) { return !each->Control->NonRemovable; });
  _stack.insert(place, std::move(audio));
}

MusicStackAudioPtr MusicStack::RemoveAudio(const SoundControlPtr& control) {
  for (size_t i = _stack.size(); i-- > 0;) {
    auto audio = _stack[i];
    if (!SoundControl::Equals(audio->Control, control)) continue;
    if (audio->Control->NonRemovable) {
      log::Error("Trying to remove a non removable Music Clip {0}, this is an error", audio->Control->ToString());
      // The search goes on, as a removable entry of the same sound may lie further down.
      continue;
    }
    _stack.erase(_stack.begin() + static_cast<std::ptrdiff_t>(i));
    return audio;
  }
  return nullptr;
}

void MusicStack::StopAllSounds() {
  for (auto& audio : _stack) {
    if (!audio->Source) continue;
    audio->Source->Stop();
    audio->Source->GetObject().Destroy();
  }
}

void MusicStack::ResetAppLogic() {
  StopAllSounds();
  _stack.clear();
}

}  // namespace Vora::Audio

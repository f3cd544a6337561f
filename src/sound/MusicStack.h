// The layers of music: the one on top is heard, and those below come back when it ends.
#pragma once

#include "sound/SoundControl.h"

namespace Vora::Audio {

struct MusicStackAudio {
  Ref<SoundSource> Source;
  SoundControlPtr Control;
  int Askers = 0;  // objects that have asked for it: it ends with the last one
};
using MusicStackAudioPtr = std::shared_ptr<MusicStackAudio>;

// Only keeps the order: its owner starts and fades what is on it.
class MusicStack {
 public:
  MusicStackAudioPtr Top() const { return _stack.empty() ? nullptr : _stack.back(); }
  void AddAudio(MusicStackAudioPtr audio);  // on top; what always stays, below all that comes and goes
  // The topmost one of this sound that may be removed; none when there is none.
  MusicStackAudioPtr RemoveAudio(const SoundControlPtr& control);
  bool RemoveAudio(const MusicStackAudioPtr& audio) { return std::erase(_stack, audio) > 0; }
  void StopAllSounds();  // ends the sources; the entries stay
  void ResetAppLogic();

 private:
  std::vector<MusicStackAudioPtr> _stack;  // the bottom first
};

}  // namespace Vora::Audio

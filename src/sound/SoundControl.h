// One sound as the game knows it: its name, its clip, and how it is to be played.
#pragma once

#include <memory>
#include <string>

#include "core/Names.h"
#include "engine/platform/Sound.h"

namespace Vora::Audio {

BOOST_DEFINE_ENUM_CLASS(EAudioType, Effect, Music, Background)

}  // namespace Vora::Audio

using Vora::Audio::EAudioType;

// The kind of a sound. Every kind but "other" is also the name of the sound that it stands for.
BOOST_DEFINE_ENUM_CLASS(SOUNDS_NAMES, bgMusic, spreadedWild, welcome, pbFill, spinMusic, reelStop, scatterSymbolWinAnim,
                        freeSpinsBg, bonusGameIntro, bonusWin, fireworks, win, other, freeSpinsIntro,
                        freeSpinsStartPopup, bonusGameBg, bonusFail, scatterLanded, jackpotPopup, jackpotSymbolWinAnim,
                        reelStart, bonusClickItem, bonusSymbolWinAnim, freeSpinsEndPopup)

struct SoundControl;
using SoundControlPtr = std::shared_ptr<SoundControl>;

struct SoundControl {
  std::string name;
  SOUNDS_NAMES type = SOUNDS_NAMES::other;
  SoundClipPtr audioclip;
  float volume = 1;
  float pitch = 1;
  bool NoTopResume = false;   // as music: stays silent when what lay over it ends
  bool NonRemovable = false;  // as music: may not be taken off the stack
  float soundEffectDelay = 0;
  bool isMusic = false;
  EAudioType AudioType = EAudioType::Effect;
  bool loop = false;

  // The same sound: by name, or else by the name of the clip.
  bool operator==(const SoundControl& other) const;
  static bool Equals(const SoundControlPtr& a, const SoundControlPtr& b);  // two missing ones are equal
  std::string ToString() const;

  BOOST_DESCRIBE_CLASS(SoundControl, (),
                       (name, type, audioclip, volume, pitch, NoTopResume, NonRemovable, soundEffectDelay, isMusic,
                        AudioType, loop),
                       (), ())
};

template <>
struct std::hash<SoundControl> {
  size_t operator()(const SoundControl& control) const;
};

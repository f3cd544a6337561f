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
enum class SOUNDS_NAMES : int {
  bgMusic = 0,
  spreadedWild = 1,
  welcome = 2,
  pbFill = 3,
  spinMusic = 4,
  reelStop = 5,
  scatterSymbolWinAnim = 6,
  freeSpinsBg = 7,
  bonusGameIntro = 8,
  bonusWin = 9,
  fireworks = 10,
  win = 11,
  other = 12,
  freeSpinsIntro = 13,
  freeSpinsStartPopup = 14,
  bonusGameBg = 15,
  bonusFail = 16,
  scatterLanded = 17,
  jackpotPopup = 18,
  jackpotSymbolWinAnim = 19,
  reelStart = 20,
  bonusClickItem = 21,
  bonusSymbolWinAnim = 22,
  freeSpinsEndPopup = 23
};
BOOST_DESCRIBE_ENUM(SOUNDS_NAMES, bgMusic, spreadedWild, welcome, pbFill, spinMusic, reelStop, scatterSymbolWinAnim,
                    freeSpinsBg, bonusGameIntro, bonusWin, fireworks, win, other, freeSpinsIntro, freeSpinsStartPopup,
                    bonusGameBg, bonusFail, scatterLanded, jackpotPopup, jackpotSymbolWinAnim, reelStart,
                    bonusClickItem, bonusSymbolWinAnim, freeSpinsEndPopup)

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

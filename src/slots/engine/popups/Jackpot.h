// A jackpot counts up. The first press skips to the end, the second collects it and lets the machine go on.
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "sound/SoundControl.h"
#include "ui/PopupBase.h"

namespace objectLogic {
struct personalJackpotClassicWin;
}

namespace UIlogic {

class Jackpot : public PopupBase {
 public:
  // Takes a 64-bit amount, a JackpotObject, a ProgressBar, a personalJackpotClassicWin or a personalJackpot.
  void initPopup(const AnyData& data) override;
  void DestroyPopup() override;
  void ClosePopup() override { OnClose(); }
  void OnClose();

  void AnimAmount();
  void completeTween();
  virtual void updateCollectText();
  void StopEmittingParticles();
  void PlayJackpotWinMusic();

 protected:
  Ref<Text> WinAmount, SymbolMultiplierText;
  std::vector<std::string> ranks;  // what the jackpots are called, from that for leastSymbols on; none: only the number
  int leastSymbols = 3;
  std::string afterNumber;                       // "X" makes it "5X"
  Ref<Text> CollectBtnText, CollectBtnTextMesh;  // the second is written in capitals
  bool UpdateUserCoins = true;                   // for those that derive from it
  Ref<Animator> Anim;                            // its clip for "Exit" must end with DestroyPopup
  Ref<engine::Particles> Particles;
  std::vector<SoundControlPtr> _jackpotWinTracks;
  bool UseJackpotSound = false;
  std::vector<SoundClipPtr> JackpotAudioClips;
  bool AnimateAmountOnStart = false;
  float maxTweenTime = 10;

  std::int64_t winAmount = 0;
  std::string winAmountStr, voraCoinsStr;
  bool isFromBonusGame = false;
  bool isSkip = true;  // the next press skips

  virtual void Read(const AnyData& data);
  virtual void PlayOpeningSounds();
  virtual void Pay();    // adds the jackpot to the balance
  virtual void Leave();  // once it is collected

 private:
  std::string NameOf(int symbols) const;
  void ReadClassicWin(const objectLogic::personalJackpotClassicWin& win);
  void OfferCollect();
  void Collect();

  SoundControlPtr _currentPlayingTrack;
  Tween amountTween;
  bool _isCounting = false, _isCollected = false;
  BOOST_DESCRIBE_CLASS(Jackpot, (PopupBase), (OnClose, AnimAmount),
                       (WinAmount, SymbolMultiplierText, ranks, leastSymbols, afterNumber, CollectBtnText,
                        CollectBtnTextMesh, UpdateUserCoins, Anim, Particles, _jackpotWinTracks, UseJackpotSound,
                        JackpotAudioClips, AnimateAmountOnStart, maxTweenTime),
                       ())
};

}  // namespace UIlogic

// What the survivor tournament's pop-ups share: their music, the way home, and how they read a list of gifts.
#pragma once

#include "engine/motion/Animator.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "sound/SoundControl.h"
#include "ui/PopupBase.h"

namespace Vora::TournamentRoyal {

class SurvivorPopup : public PopupBase {
 protected:
  void PlayTheme(const SoundControlPtr& theme);  // in place of the one before, until the pop-up goes
  static void ReturnToLobby();
  void CloseWith(const std::string& outroClip, Action<> insteadOfEnding = {});
  void OnRemoved() override { PlayTheme(nullptr); }

  Ref<Animator> _animator;
  bool _isClosing = false;

 private:
  SoundControlPtr _playingTheme;

  BOOST_DESCRIBE_CLASS(SurvivorPopup, (PopupBase), (), (_animator), ())
};

// The first of the largest; none when there are no coins among them. Empty entries go, too.
AvailablePrizesUtils::Prize TakeBiggestCoinGift(AvailablePrizesUtils::Prizes& gifts);

}  // namespace Vora::TournamentRoyal

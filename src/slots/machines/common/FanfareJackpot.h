// A jackpot pop-up with an entrance of its own, and a jingle for which the machine's music falls silent.
#pragma once

#include "slots/machines/common/CountedJackpot.h"

// A silent piece of music keeps the real one away, at the longest until its owner goes. Nothing unless both are there.
void PlayOverSilence(const SoundControlPtr& fanfare, const SoundControlPtr& silence, const Ref<Object>& owner);
void StopFanfare(const SoundControlPtr& fanfare, const SoundControlPtr& silence);

class FanfareJackpot : public CountedJackpot {
 protected:
  void Read(const AnyData& data) override;
  void PlayOpeningSounds() override;
  void Leave() override;

  Ref<Animator> popupAnimator;
  SoundControlPtr _jackpotPopupSound, _emptyMusicPlaceholderSound;

  BOOST_DESCRIBE_CLASS(FanfareJackpot, (CountedJackpot), (),
                       (popupAnimator, _jackpotPopupSound, _emptyMusicPlaceholderSound), ())
};

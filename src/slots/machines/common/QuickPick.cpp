/*
 * Shows what a picked box holds, with the lid left to the derived game, whose Open also decides
 * between the winning and the empty look.
 */
#include "slots/machines/common/QuickPick.h"

#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "slots/engine/SlotSounds.h"

REGISTER_COMPONENT(QuickPick);

void QuickPick::OnStart() {
  doFadeForPrize = false;
  discoverAllDelay = 1;
  OnDiscoverResult.Add(this, &QuickPick::Reveal);
}

void QuickPick::Reveal(const DiscoverPrizeData& prize) {
  if (!prize.ObjData) return;
  BonusGameContainer& box = *prize.ObjData;
  if (!Open(box, prize.Sucess)) {
    // Only the sound waits; the effect for an empty box shows at once.
    After(timeToDiscover, this, [] { SlotSounds::Play(SOUNDS_NAMES::bonusFail); });
    return box.FailedEffectObj->SetActive(true);
  }
  SlotSounds::Play(SOUNDS_NAMES::bonusClickItem);
  box.SucessEffectObj->SetActive(true);
  // A box can succeed without an amount, and then its text is cleared instead of showing 0.
  box.WinPrizeAmount->Set(prize.WinAmount >= 1 ? ToText(prize.WinAmount, "N0") : "");
  if (prize.WinAmount < 1) return;
  Ref<Object> amount = box.WinPrizeAmount->GetObject();
  amount->SetActive(true);
  if (prize.AnimateText) FlyAmount(amount, prize);
}

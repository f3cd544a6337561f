/*
 * Shows a lamp in place of the symbols on the reels that triggered the bonus, then tells the slot
 * that the animation is over and brings the symbols back.
 */
#include "slots/machines/1101/SlotGame_1101.h"

#include "engine/content/Describe.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"

REGISTER_COMPONENT(SlotGame_1101);

namespace {
constexpr double LampSeconds = 4.15;
}

void SlotGame_1101::OnSlotReady() {
  SlotCallbacks::OnSlotReady();
  slot->ReelAnticipationOffsetY = 0.35f;
}

void SlotGame_1101::OnAnimatingBonusSymbol() {
  if (!slot || !slot->SpinResponse || slot->SpinResponse->bonusGameCombo.empty()) return;
  // A copy, because the delayed call must darken the same reels even if the slot holds another
  // response by then.
  auto triggers = slot->SpinResponse->bonusGameCombo;
  for (const auto& trigger : triggers) ShowLamp(trigger.col, true);
  SlotSounds::Play(SOUNDS_NAMES::bonusFail);
  After(LampSeconds, this, [this, triggers] {
    slot->SpecialSymbolAnimEnd();
    for (const auto& trigger : triggers) ShowLamp(trigger.col, false);
  });
}

void SlotGame_1101::ShowLamp(int reelKey, bool isShown) {
  auto reel = slot->ReelAt(reelKey);
  // Checked before anything is hidden, so a reel without a lamp keeps its symbols.
  if (!reel || std::cmp_greater_equal(reelKey, SymbolBonusAnim.size())) return;
  reel->EnableAllSymbols(!isShown);
  SymbolBonusAnim[reelKey]->GetObject().SetActive(isShown);
  if (isShown) SymbolBonusAnim[reelKey]->SetTrigger("playAnim");
}

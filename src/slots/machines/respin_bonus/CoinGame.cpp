/*
 * Holds the pop-ups, the panel move and the symbol steps that the coin games share, as free
 * functions without state of their own. Those that need the reels reach them through
 * Slot::instance, so a slot must exist by then.
 */
#include "slots/machines/respin_bonus/CoinGame.h"

#include "slots/engine/Slot.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/jackpots/JackpotHandler.h"
#include "ui/PopupManager.h"

namespace CoinGame {

void ShowStart(const Ref<Object>& bonus, const Ref<Object>& popup, const AnyData& data, Action<> onAnswer) {
  PopupManager::showChildPopup(Popup::New()
                                   ->WithName("BONUS_JACKPOT_START_POPUP")
                                   ->WithParent(bonus)
                                   ->WithPrefab(popup)
                                   ->WithData(data)
                                   ->WithNotification(PopupShowNotification::All)
                                   ->WithDialogResponse([onAnswer](bool) { onAnswer(); }));
}

void ShowJackpot(const Ref<Object>& popup, AnyData data, const Action<>& goOn) {
  // Still calls goOn, or the bonus would wait for a pop-up that never comes.
  if (!popup) return goOn();
  SlotSounds::Play(SOUNDS_NAMES::jackpotSymbolWinAnim);
  PopupManager::showChildPopup(
      SlotPendingPopups::MakePopup("BONUS_JACKPOT", popup, SlotsPopupPriority::Jackpot, std::move(data))
          ->WithPopupDestroyed(goOn));
}

// The null for any other symbol fits ShowJackpot, which then goes on at once.
Ref<Object> ChooseJackpot(int symbol, Ref<Object> mini, Ref<Object> minor, Ref<Object> major) {
  switch (static_cast<JackpotID>(symbol)) {
    case JackpotID::MINI:
      return mini;
    case JackpotID::MINOR:
      return minor;
    case JackpotID::MAJOR:
      return major;
    default:
      return nullptr;
  }
}

// Returns the tween, so the caller can wait for its end.
Tween SlideAway(const Ref<Object>& panel) {
  return Tween::MoveLocalY(panel, 1500, 0.5).Ease(Ease::InBack);
}

void RemoveStickySymbols() {
  for (auto& [key, reel] : Slot::instance->reels) reel->RemoveStickySymbols();
}

void AnimateScatters() {
  Slot& slot = *Slot::instance;
  // Outside free spins the slot animates its own symbols; during them only row 0 of the huge reel
  // moves, and the sound is played here.
  if (slot.mode != SlotMode::freeSpins) return slot.AnimateFreeSpinsSymbols();
  slot.ReelAt(ReelOfHugeSymbols)->AnimateSymbol(0, true, true, true);
  SlotSounds::Play(SOUNDS_NAMES::scatterSymbolWinAnim);
}

}  // namespace CoinGame

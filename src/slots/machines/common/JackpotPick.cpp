/*
 * Looks up results in the answer to a pick and closes the game. The lookups need an answer, while
 * End also accepts none and then just stops the music and resets the mode.
 */
#include "slots/machines/common/JackpotPick.h"

#include "player/balance/header.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"

namespace JackpotPick {

const objectLogic::BonusGameRevealed* EntryOf(const Picks::Answer& answer, int index) {
  auto found = std::ranges::find(answer->revealed, index, &objectLogic::BonusGameRevealed::index);
  // Points into the answer's own list, so the caller has to keep the answer while using it.
  return found == answer->revealed.end() ? nullptr : &*found;
}

const objectLogic::PersonalJackpot* WonJackpot(const Picks::Answer& answer) {
  auto& jackpots = answer->personalJackpot;
  // The winning index is matched against each jackpot's value, not against its place in the list.
  auto found = std::ranges::find(jackpots, answer->jackpotIndexWin, &objectLogic::PersonalJackpot::value);
  return found == jackpots.end() ? nullptr : &*found;
}

void ShowJackpot(PopupBase& game, const Ref<Object>& jackpotTemplate, AnyData win, const Action<>& onCollected) {
  Picks::EndWith(game, Popup::New()
                           ->WithName("BONUS_JACKPOT")
                           ->WithParent(game.GetObject())
                           ->WithPopupManagerType(PopupManagerType::Slots)
                           ->WithPrefab(jackpotTemplate)
                           ->WithData(std::move(win))
                           ->WithPriority(SlotsPopupPriority::Jackpot)
                           ->WithNotification(PopupShowNotification::Parent)
                           ->WithPopupDestroyed(onCollected));
}

void End(const Picks::Answer& last, bool wasCollected) {
  SlotSounds::Stop(SOUNDS_NAMES::bonusGameBg);
  // The new total is shown only for a completed game whose win hasn't been collected already.
  if (last && last->isCompleted && !wasCollected && header::instance)
    Slot::ShowBalance(last->newTotal, last->voraCoinsStr);
  if (Ref<Slot> slot = Slot::instance) slot->setMode(slot->IsInFreeSpinsMode() ? SlotMode::freeSpins : SlotMode::none);
}

}  // namespace JackpotPick

/*
 * Carries a bonus game from the server's answer to its last pop-up: Ask fetches the answer,
 * TurnWheel can act it out, and ShowJackpot or ShowFreeSpins ends the game. JackpotOf makes the
 * data for a jackpot out of the same answer.
 */
#include "slots/machines/common/DrawnBonus.h"

#include "slots/engine/Slot.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/popups/FreeSpinsPopups.h"
#include "slots/engine/popups/Picks.h"
#include "slots/machines/common/ReSpinRound.h"

namespace DrawnBonus {

void LeaveBonusMode() {
  Slot& slot = *Slot::instance;
  if (slot.IsInBonusMode()) slot.setMode(slot.IsFreeSpins() ? SlotMode::freeSpins : SlotMode::none);
}

void Ask(Action<Answer> onAnswer) {
  ReSpinRound::Ask(std::move(onAnswer), {.wrongType = WrongType});
}

Tween TurnWheel(const Ref<Object>& wheel, float degrees) {
  auto turn = [wheel](double now) { wheel->place.SetLocalRotation(static_cast<float>(now)); };
  // Whole turns are dropped from the starting angle, which looks the same. A wheel left at 1085
  // degrees starts from 5, so another turn to 1085 runs three full rounds instead of standing
  // still.
  return Tween::Value(wheel, std::fmod(wheel->place.LocalRotation(), 360), degrees, 6, turn).Ease(Ease::InOutCirc);
}

Shared<objectLogic::JackpotObject> JackpotOf(const Answer& answer, const Shared<objectLogic::personalJackpot>& meters) {
  // The meters may be absent. If they are there, the shared object itself is changed, and whoever
  // else holds it sees that.
  if (meters) {
    meters->isFromBonusGame = true;
    meters->totalWin = answer->totalWin;
  }
  auto win = std::make_shared<objectLogic::personalJackpotClassicWin>();
  win->personalJackpot = meters;
  win->totalWin = static_cast<double>(answer->totalWin);
  auto jackpot = std::make_shared<objectLogic::JackpotObject>();
  jackpot->voraCoinStr = answer->voraCoinsStr;
  jackpot->totalWinStr = win->totalWinStr = answer->totalWinStr;
  jackpot->personalJackpotClassicWin = win;
  return jackpot;
}

void ShowJackpot(PopupBase& game, const Ref<Object>& popup, AnyData jackpot) {
  Picks::EndWith(game,
                 SlotPendingPopups::MakePopup("BONUS_JACKPOT", popup, SlotsPopupPriority::Jackpot, std::move(jackpot)));
}

void ShowFreeSpins(PopupBase& game, const Ref<Object>& popup, const Answer& answer, std::string description) {
  FreeSpinsData won{answer->freeSpinAmount, std::move(description), answer->freeSpinsMultiplier};
  Picks::EndWith(game, SlotPendingPopups::MakePopup("FREE_SPINS", popup, SlotsPopupPriority::FreeSpins, won));
}

}  // namespace DrawnBonus

// What the games share in which the player turns things over until three show the same jackpot.
#pragma once

#include "slots/engine/popups/Picks.h"

namespace JackpotPick {

constexpr int StartState = -1;  // asked for in place of a pick
constexpr int LowestValue = 6, HighestValue = 9;

const objectLogic::BonusGameRevealed* EntryOf(const Picks::Answer& answer, int index);  // none when it has none
const objectLogic::PersonalJackpot* WonJackpot(const Picks::Answer& answer);

void ShowJackpot(PopupBase& game, const Ref<Object>& jackpotTemplate, AnyData win, const Action<>& onCollected);

// However the game ends, the machine leaves its bonus mode, and a jackpot that nobody has collected is in the balance.
void End(const Picks::Answer& last, bool wasCollected);

}  // namespace JackpotPick

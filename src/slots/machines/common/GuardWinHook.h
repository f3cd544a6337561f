// Keeps what goes wrong in a machine's own win display inside that hook.
//
//   void SlotGame_1128::OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) {
//     GuardWinHook(1128, [&] { Blink(); SlotCallbacks::OnAllWinsComputed(win, timesBet); });
//   }
#pragma once

#include <functional>

void GuardWinHook(int gameId, const std::function<void()>& hook);

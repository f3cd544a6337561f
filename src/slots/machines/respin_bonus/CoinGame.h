// Steps that all games with coins that stay have in common.
#pragma once

#include "engine/motion/Tween.h"
#include "ui/Popup.h"

namespace CoinGame {

constexpr int ReelOfHugeSymbols = 1;  // in free spins they hang on its first row, and cover three reels

void ShowStart(const Ref<Object>& bonus, const Ref<Object>& popup, const AnyData& data, Action<> onAnswer);
// Goes on when the pop-up has gone; at once without one.
void ShowJackpot(const Ref<Object>& popup, AnyData data, const Action<>& goOn);
// None for a coin that is no jackpot.
Ref<Object> ChooseJackpot(int symbol, Ref<Object> mini, Ref<Object> minor, Ref<Object> major);
Tween SlideAway(const Ref<Object>& panel);

void RemoveStickySymbols();
void AnimateScatters();  // that have won free spins; during free spins it is the huge one

}  // namespace CoinGame

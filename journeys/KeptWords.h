// Whatever coins the server pays, but for spins, a screen has named or tells at once: that very amount, in full or
// shortened. And no press buys anything whose price no screen has named.
#pragma once

#include "desk/game/Casino.h"

std::set<std::string> NumbersThatShow();  // all words with one in them
bool Names(const std::string& words, double coins);
bool HaveScreensNamed(double coins, double since);  // on Clock::Steady
void ReadScreens();                                 // for who taps away a sum as soon as it stands there

void WatchForBrokenWords(desk::Casino& casino);

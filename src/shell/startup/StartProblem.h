// What stands between the player and the game when it can't start. Each kind is a pop-up that says so, and offers
// another attempt. There is one at a time: the latest tells how things stand.
#pragma once

#include "core/Names.h"

enum class StartProblem { NoInternet, UnderMaintenance, LoginFailed };

void ShowStartProblem(StartProblem problem, Action<> tryAgain);
void HideStartProblem();  // it is being dealt with

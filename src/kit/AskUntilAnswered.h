// A lost answer keeps nothing shut until the next login: what nobody would ask for again is asked again after each
// failure, for as long as the asker lives and the login lasts.
//
//   AskUntilAnswered({this, [this](Action<> onFailed) {
//     New<GetPetsCommand>()->WithResponseHandler({this, &Pets::Show}).WithErrorHandler(onFailed).Execute();
//   }});
#pragma once

#include "core/Names.h"

void AskUntilAnswered(const Action<Action<>>& ask, double secondsToNextTry = 0.5);  // twice as many each time

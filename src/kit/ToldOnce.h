// A result comes as a push, and again with a login's documents when they were written before it was paid. Its pop-up
// comes once in a login:
//
//   if (IsToldBefore("LEAGUE_SCORE", result->uniqID)) return;
#pragma once

#include <string>

bool IsToldBefore(const std::string& popup, const std::string& uniqID);

// Effects that run in a circle, such as the hum of the reels, end with what is seen of them. One that goes on while the
// machine rests is told in the log, as what should never be.
#pragma once

#include <string>
#include <vector>

std::vector<std::string> ForgottenLoops();
void WatchForForgottenLoops();

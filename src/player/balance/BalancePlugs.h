#pragma once

// The top bar's answers to the rooms below it, and the prizes that need no feature.
void PlugBalance();

// What a button opens that the server describes, for as long as there is something to open. The button may be older
// than its end: then whoever presses it reads that it leads nowhere.
//
//   SetActionWhile(&IsEventOn, BtnActionType::OPEN_SQUADS, &OpenEvent);
#pragma once

#include <functional>

#include "core/Names.h"

enum class BtnActionType;

void SetActionWhile(std::function<bool()> isThere, BtnActionType type, std::function<void()> open);

// What the game asks before it knows its server: once more when the answer is lost, before the player hears of it.
#pragma once

#include "core/Names.h"
#include "engine/network/Http.h"

void AskAtStart(HttpRequest question, Action<const HttpAnswer&> done);

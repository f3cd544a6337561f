// What every file above the engine starts with: the engine's names without a prefix.
#pragma once

#include "engine/Action.h"
#include "engine/Clock.h"
#include "engine/Console.h"
#include "engine/Object.h"
#include "engine/Ref.h"

using namespace engine;

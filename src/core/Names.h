// What every file above the engine starts with: the engine's names without a prefix.
#pragma once

#include "engine/basics/Action.h"
#include "engine/basics/Clock.h"
#include "engine/basics/Console.h"
#include "engine/scene/Object.h"
#include "engine/scene/Ref.h"

using namespace engine;

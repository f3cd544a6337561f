// What nearly every test needs.
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/scene/Game.h"
#include "prelude/Rooms.h"

// The pictures that ./test --pictures asks for: each test that shows a screen takes its own here.
#pragma once

#include "engine/scene/Game.h"

namespace pictures {

engine::GameOptions Options();  // the game draws only when pictures are wanted
void Take(engine::TestGame& game, const std::string& screen);
std::string FileNameOfTest();

}  // namespace pictures

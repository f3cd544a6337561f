// Reads the screen for what no player may see: a placeholder such as "{0}" that nobody has filled, the word "MISSING",
// letters that are too small for a phone, and whatever still stands on the default layout, where the names of fields
// show.
#pragma once

#include <string>
#include <vector>

#include "engine/drawing/Graphic.h"
#include "engine/text/Text.h"

std::vector<std::string> UnfinishedThingsOnScreen();  // one line for each, with its path
std::vector<std::string> SmallLettersOnScreen();      // those of a screen that comes or goes have another size soon

bool Shows(const engine::Graphic& graphic);  // as far as what fades it tells

// Their size on the screen, in units of a canvas. A sign that folds is as large as its longer side says.
float LettersOf(const engine::Text& text);

// Half-way through the button's press. Nothing opens once the player has gone on, or pressed another button.
#pragma once

#include "core/Names.h"

void OpenAfterPress(const Ref<Object>& look, Component* button, Action<> open);

// An answer or a push may have been lost: the server can have done something of which the game knows nothing.
#pragma once

#include "core/Names.h"

inline Event<> OnLineTrouble;

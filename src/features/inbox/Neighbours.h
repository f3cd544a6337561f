// What the inbox asks of the rooms above it.
#pragma once

#include "core/Hook.h"

namespace neighbours {

inline Hook<bool()> isAlbumOverInbox;  // while the album is up, the inbox stays shut

}  // namespace neighbours

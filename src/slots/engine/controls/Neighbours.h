// What the controls and the pop-ups of a machine ask of the features above them.
#pragma once

#include "core/Hook.h"
#include "core/Names.h"
#include "engine/drawing/Sprite.h"

// When the server may offer something to a player who is happy.
enum class BigWinKind { OfASpin, AfterFreeSpins };

namespace neighbours {

inline Event<BigWinKind, int> onBigWinClosed;  // with the machine's id, or -1

// ---- The missions of the season pass

inline Hook<bool()> areMissionsEnabled;
inline Hook<int()> countUncollectedMissions;
inline Hook<void()> openMissionsTab;
inline Hook<void(bool isPremium, Action<SpritePtr> onLoaded)> loadMissionBackground;
inline Event<> onMissionsActive, onMissionsPopupOpened;
inline Event<int> onUncollectedMissionsChanged;

}  // namespace neighbours

// What a machine is doing, and in which kind of game.
#pragma once

#include <boost/describe.hpp>

BOOST_DEFINE_ENUM_CLASS(SlotState, ready, spinning,
                        snapping,                // the reels were told to stop at once
                        playingwins,             // line by line; the next spin may start
                        playingwinsWithDisable,  // the same, while a pop-up waits for its turn
                        playingAllwins, dirty, showingPopup,
                        showingSpecialSymbols,  // those that have won a feature
                        disabled)               // the controls are locked

// In the two bonus modes a spin asks nothing of the server: the bonus game supplies the result.
BOOST_DEFINE_ENUM_CLASS(SlotMode, none, autoSpin, freeSpins, bonusFeature, bonusAndFreeSpins)

BOOST_DEFINE_ENUM_CLASS(SlotSpinMode, none, autoSpin)

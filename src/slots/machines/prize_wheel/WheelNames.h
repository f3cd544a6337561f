// What the scenes of the wheel machines call their triggers and sounds.
#pragma once

namespace wheelNames {

// ---- Triggers. Those of the camera also end the names of its clips.
inline constexpr const char* CAMERA_UP = "Up";
// MoveCamera fires this and looks up the clip by the same ending. Change the trigger without the
// clip and the wait no longer fits the move.
inline constexpr const char* CAMERA_DOWN = "Down";
inline constexpr const char* CAMERA_INTRO = "Intro";
// Fired by Celebrate for a wide wedge, while the win button is on offer.
inline constexpr const char* JACKPOT_WIN = "JPWin";
// The way down after the win button; other wedges use CAMERA_DOWN.
inline constexpr const char* JACKPOT_DOWN = "JPWinDown";
inline constexpr const char* AT_REGULAR_WIN = "RegularWin";
inline constexpr const char* AT_REGULAR_WIN_DOWN = "RegularDown";
inline constexpr const char* AT_PAYLINE_JACKPOT = "PaylineJP";
// StopOnWedge picks one of these three masks; addPrizeToUser takes it off again with "Reset".
inline constexpr const char* WIN_MASK_NARROW = "Narrow";
inline constexpr const char* WIN_MASK_WIDE_LEFT = "WideL";
inline constexpr const char* WIN_MASK_WIDE_RIGHT = "WideR";
inline constexpr const char* LOOP = "Loop";
inline constexpr const char* LOOPQUALIFY = "LoopQualify";
inline constexpr const char* SYMBOL_PLAY = "playWin";

// ---- Sounds
inline constexpr const char* CAMERA_UP_SOUND = "Up";
// The same word as CAMERA_DOWN, but this one goes to the sounds, so either can change without the
// other.
inline constexpr const char* CAMERA_DOWN_SOUND = "Down";
inline constexpr const char* AMBIANT_SOUND = "AmbiantLoop";
inline constexpr const char* WELCOME_VOCALS = "Welcome Vocals";
inline constexpr const char* CHERRY_STOP = "CherryStop";
inline constexpr const char* ANTICIPATOR_SPIN = "AnticipatorSpin";
inline constexpr const char* ANTICIPATOR_STOP = "AnticipatorStop";
inline constexpr const char* LINE_PAYOUT = "LinePayout";
inline constexpr const char* JACKPOT_BELL = "JackpotBell";
inline constexpr const char* JACKPOT_SOUND = "JackpotSound";
inline constexpr const char* JACKPOT_VOCLAS_SOUND = "JackpotVocalsSound";
inline constexpr const char* WOW_TEXT = "WowText";
inline constexpr const char* WHEEL_BUTTON_CLICK = "WheelSpinButtonClick";
inline constexpr const char* WHEEL_SPIN_SOUND = "WheelSpin";
inline constexpr const char* WHEEL_SPIN_VOCALS_SOUND = "WheelSpinVocals";
inline constexpr const char* WHEEL_WIN = "WheelWin";
inline constexpr const char* WHEEL_WIN_VOCALS_SOUND = "WheelWinVocals";
// Started by Celebrate and stopped by name in onWinButtonClicked, so both must use this constant.
inline constexpr const char* WHEEL_JACKPOT_WIN = "WheelJackpotWin";
inline constexpr const char* FLYING_COINS = "FlyingCoins";
// Only the capital tells it from the "crowd" that Celebrate also plays.
inline constexpr const char* CROWD = "Crowd";
inline constexpr const char* SPIN_SOUNDS[] = {"Spin1", "Spin2"};
inline constexpr const char* WIN_SLOT_SOUNDS[] = {"WinSlot1", "WinSlot2", "WinSlot3"};

// ---- Sounds whose names end in a number
inline constexpr const char* REEL_STOP = "ReelStop";
inline constexpr const char* WILD_STOP = "WildStop";
// The number follows with nothing between, as in "WoW_Announcement3".
inline constexpr const char* WoW_ANNOUNCEMENT = "WoW_Announcement";

}  // namespace wheelNames

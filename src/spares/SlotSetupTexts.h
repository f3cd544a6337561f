// What a tool can say to those who set a machine up, beside SlotErrors.
#pragma once

namespace SlotGlobals {
inline constexpr const char* PRODUCT_NAME = "Voralia";
// Text, not a number: read as a number, 1.12 would lie below 1.9.
inline constexpr const char* PRODUCT_VERSION = "1.12";
inline constexpr const char* COMPANY = "Vora";
// Ends in its slash, so a file name can follow directly.
inline constexpr const char* MATH_PATH = "SlotMath/";
}  // namespace SlotGlobals

namespace SlotHelp {
inline constexpr const char* NUMBER_OF_REELS = "How many reels the machine has.";
// A count in spite of its name, not a length. It goes with the next text: 5 symbols with 1 row
// hidden at each end leave 5 - 2 * 1 = 3 in sight.
inline constexpr const char* SYMBOL_HEIGHT = "How many symbols a reel holds, the hidden ones included.";
inline constexpr const char* VERTICAL_INDENT = "How many rows are hidden at each end of a reel.";
// Both paddings are relative and so grow with the symbol: 0.1 leaves a tenth of its size free.
inline constexpr const char* REEL_PADDING = "The room between two reels, as a share of a symbol.";
inline constexpr const char* SYMBOL_PADDING = "The room between two rows, as a share of a symbol.";
inline constexpr const char* ANT_REEL_PADX = "Moves the anticipation effect sideways.";
inline constexpr const char* ANT_REEL_Y = "The height of the anticipation effect.";
inline constexpr const char* SYMBOL_EXAMPLE = "The symbol by which the reels are measured.";
inline constexpr const char* BACKGROUND_PREFAB = "What lies behind this symbol.";
// The bets here are for one line: 2 on each of 20 lines makes 40 in all.
inline constexpr const char* MAX_BET_PER_LINE = "The highest bet on one line.";
inline constexpr const char* VALID_BETS = "The bets per line that the player can choose.";
inline constexpr const char* INITIAL_BET_PER_LINE = "The bet per line with which the machine opens.";
inline constexpr const char* INITIAL_LINES_PLAYED = "The lines with which the machine opens.";
inline constexpr const char* PERSIST = "Counters go on where the player left them.";
inline constexpr const char* REEL_TIMING = "How long and how fast the reels turn.";
// This time and STOP_TIME_EACH_REEL add up: with 1 second here and 0.25 there, the last of 5 reels
// stops after 1 + 4 * 0.25 = 2 seconds.
inline constexpr const char* INITIAL_REEL_STOP_TIME =
    "This is the time from the moment you spin to the first reel coming to a stop.";
// A divider, so more means shorter: 2 turns 2 seconds into 1, and 1 changes nothing.
inline constexpr const char* FAST_MODE_DIVIDER = "This will divide the total spinning time on fast mode.";
inline constexpr const char* STOP_TIME_EACH_REEL =
    "This amount of time will elapse before each remaining reel will stop.";
// Goes with the pause below: three lines shown for 1 second each, with 0.5 between them, take 3 +
// 2 * 0.5 = 4 seconds.
inline constexpr const char* WIN_DISPLAY_TIME = "How long each winning line is shown.";
inline constexpr const char* TIMEOUT_BETWEEN_WINS = "The pause between two winning lines.";
// Seconds for one symbol in spite of the name, so a larger value is slower: 0.05 lets 20 symbols
// pass in a second.
inline constexpr const char* SPIN_SPEED = "Seconds in which a reel moves on by one symbol.";
inline constexpr const char* EASE_TIME = "How long a reel takes to settle.";
inline constexpr const char* AUTO_SPIN_INTERVAL =
    "This is the time to fire the spin in auto spin mode or free spins mode.";
inline constexpr const char* EASE_TYPE = "How a reel settles.";
inline constexpr const char* USE_PREFAB_POOL = "Symbols are made once and used again.";
inline constexpr const char* LINE_DRAWING = "How winning lines are drawn.";
inline constexpr const char* REEL_LINEBOX_DRAWING = "How many boxes a winning line shows.";
inline constexpr const char* LINE_ZORDER = "How far in front the lines lie.";
inline constexpr const char* PAYLINE_WIDTH = "The width of a line.";
inline constexpr const char* PAYLINE_COLOR = "The colour of a line.";
inline constexpr const char* PAYLINE_STROKE_WIDTH = "The width of a line's outline.";
inline constexpr const char* PAYLINE_STROKE_COLOR = "The colour of a line's outline.";
inline constexpr const char* SYMBOL_PRECISION = "How finely frequencies can be set.";
inline constexpr const char* SYMBOL_DECLARATIONS = "All symbols of the machine.";
inline constexpr const char* PREFABS = "The template of each symbol.";
inline constexpr const char* WINBOXES = "The frame around a symbol that pays.";
inline constexpr const char* SYMBOL_PROPERTIES = "Whether a symbol is wild, sticky, long or empty.";
inline constexpr const char* SYMBOL_OCCURENCE = "How often a symbol passes by.";
// This limit is for one reel and CAP for all of them together: at 1 a reel, 5 reels could hold 5,
// and a cap of 3 leaves only 3.
inline constexpr const char* SYMBOL_CLAMP = "At most so many of this symbol on one reel.";
inline constexpr const char* CAP = "At most so many of this symbol on all reels.";
// The four link texts belong together: a tall symbol is made of several symbols that share a name,
// each with its place and its follower.
inline constexpr const char* LINK_SYMBOL = "This symbol is a part of a taller one.";
inline constexpr const char* LINK_IDENTIFIER = "The name that the parts share.";
inline constexpr const char* LINK_POSITION = "Whether it is the top, the middle or the bottom.";
inline constexpr const char* LINK_NEXT = "The part that follows this one.";
inline constexpr const char* PB_FILL = "The symbol that fills the progress bar.";
inline constexpr const char* SET_NAME = "What the remarks call this set.";
inline constexpr const char* SET_TYPE = "Normal, scatter, bonus, jackpot or wild.";
inline constexpr const char* SET_SYMBOLS = "The symbols that count for this set.";
inline constexpr const char* SET_PAYS = "What each number of matches pays.";
inline constexpr const char* SET_ANTICIPATION = "After how many matches the next reels anticipate.";
// One row for each reel of each line: 20 lines on 5 reels need 100 entries.
inline constexpr const char* PAYLINES = "The row of each line on each reel.";
inline constexpr const char* ACTIVE_RNG = "What chooses the symbols that pass by.";
inline constexpr const char* CALLBACKS = "The class that takes over steps of the machine.";
// The work grows with this number and with each run: under AUTOCOMPUTE, ten changes at a million
// spins play ten million.
inline constexpr const char* ITERATIONS = "How many spins a test of the return plays.";
inline constexpr const char* COMPUTE = "Plays the test of the return now.";
inline constexpr const char* AUTOCOMPUTE = "Plays the test after each change.";
inline constexpr const char* CSV = "Writes the results of the test as a table.";
}  // namespace SlotHelp

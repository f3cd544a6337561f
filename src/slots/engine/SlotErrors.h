// What is wrong with a machine's setup.
#pragma once

namespace SlotErrors {
// These texts have no placeholders: they tell the kind of mistake, but not which symbol or set has
// it. Being inline, each constant is a single object shared by all sources that include this
// header.
inline constexpr const char* MISSING_SYMBOL =
    "ERROR: Missing Game Object on Symbol. You must assign a Game Object to all symbols in Symbol Setup.";
inline constexpr const char* NO_SYMBOLS = "ERROR: You must specify at least one reel symbol in Symbol Setup.";
inline constexpr const char* MISSING_RENDERER =
    "ERROR: One of your symbol prefabs is missing a SpriteRenderer or MeshFilter.";
inline constexpr const char* NO_LINES = "ERROR: You must define at least 1 payline in Payline Setup";
inline constexpr const char* NO_SYMBOLSETS =
    "ERROR: To award pays, you must have at least one symbol set (create in Symbol Sets Setup).";
inline constexpr const char* CLAMP_SCATTER =
    "ERROR: You must clamp scatter symbols.  See notification area for more info.";
}  // namespace SlotErrors

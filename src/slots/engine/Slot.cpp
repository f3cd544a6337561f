// The machine's state, and what others look up in it.
#include "slots/engine/Slot.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "records/PlayState.h"
#include "records/slots/GameDataRecords.h"
#include "slots/engine/SlotCallbacks.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSymbol.h"

REGISTER_COMPONENT(Slot);

// The walk ends at the first row of the grid without a second column, so an empty grid covers
// nothing.
bool BigRandomSymbol::Covers(int row, int reelKey) const {
  for (size_t cell = 0; position.Has(cell, 1); ++cell)
    if (position(cell, 0) == row && position(cell, 1) == reelKey) return true;
  return false;
}

// ---- State

void Slot::setState(SlotState newState) {
  if (log::IsConsoleOn()) {
    auto name = [](SlotState each) { return boost::describe::enum_to_string(each, ""); };
    log::WriteToConsole(LogLevel::Log,
                        fmt::format("{0} = Slot state change {1} => {2}", "Slot", name(state), name(newState)));
  }
  // Listeners of the first event still read the old state from GetSlotState, those of the second
  // the new one. Both events are raised even when the state stays the same.
  OnSlotStateChangeFrom(state);
  state = newState;
  OnSlotStateChangeTo(newState);
}

void Slot::setMode(SlotMode newMode) {
  // Set before the event, so that listeners who ask IsInFreeSpinsMode or IsInBonusMode get the new
  // answer.
  mode = newMode;
  OnSlotModeChanged(newMode);
}

bool Slot::IsWinLinesActive() const {
  return Settings && !Settings->winningLines.empty();
}

bool Slot::IsVoraStoryMode() {
  return PlayState::isInStory;
}

// The order decides when several flags are set: the preference beats everything, then come the
// high rollers' lounge, the lounge or quest, and last the tournament.
std::string Slot::CheckSlotsFeatureKey() const {
  if (Preferences::Has(HIGH_ROLLER_OVERRIDE_KEY)) return FEATURE_KEY_HIGH_ROLLER;
  if (PlayState::isInHighRollersLounge) {
    // The credits are asked only once the machine is built; until then the bet counts as high
    // enough. Later, a total bet below the qualifying one gives an empty key.
    bool isBetTooLow = _isBuilt && refs.credits->totalBet() < Settings->celebLeagueQulifiedBet;
    return isBetTooLow ? "" : FEATURE_KEY_HIGH_ROLLER;
  }
  if (PlayState::isInLounge || PlayState::isInQuestSlot) return FEATURE_KEY_LOUNGE;
  return PlayState::isInSurvivorSlot ? FEATURE_KEY_TOURNAMENT : "";
}

// ---- Rules of single machines

Ref<SlotCallbacks> Slot::Plugin() const {
  // Looked up afresh on each call and possibly none, which is why the callers test it before use.
  return Get<SlotCallbacks>();
}

bool Slot::CheckIfUnderWaterSpin() const {
  return Plugin() && Plugin()->IsUnderWaterSpin();
}

std::int64_t Slot::GetMaxBetBySlot() const {
  return CheckIfUnderWaterSpin() ? Plugin()->MaxBetPerLine() : -1;
}

// Static, so it has to allow for there being no machine at all as well as for one without
// callbacks.
int Slot::GetParticipatingRows() {
  return instance && instance->Plugin() ? instance->Plugin()->ParticipatingRows() : -1;
}

// ---- Reels and cells

Ref<SlotReel> Slot::ReelAt(int reelKey) const {
  auto found = reels.find(reelKey);
  return found == reels.end() ? nullptr : found->second;
}

Ref<SlotSymbol> Slot::SymbolAt(int reelKey, int row) const {
  auto reel = ReelAt(reelKey);
  return reel ? reel->SymbolAt(row) : nullptr;
}

Ref<Object> Slot::GetMPFSymbol(int reelKey, int row) const {
  if (auto symbol = SymbolAt(reelKey, row)) return symbol->GetObject();
  // The log names the row first and the reel second, the reverse of the parameters.
  log::Error("{0}: SlotGame -> {1}, Couldn't find symbol in position of [{2},{3}]!", "Slot", gameId, row, reelKey);
  return nullptr;
}

Ref<Object> Slot::GetMPFSymbol(const objectLogic::Position& cell) const {
  return GetMPFSymbol(cell.col, cell.row);
}

Ref<Object> Slot::GetMPFSymbol(const objectLogic::WinPosition& cell) const {
  return GetMPFSymbol(cell.col, cell.row);
}

Vec2 Slot::GetSymbolTransformPosition(const objectLogic::Position& cell) const {
  return GetSymbolTransformPosition(cell.col, cell.row);
}

Vec2 Slot::GetSymbolTransformPosition(int reelKey, int row) const {
  auto found = symbolsPositionsDictionary.find({reelKey, row});
  // A cell without a saved place gives a zero vector, not the machine's origin in the world, and
  // nothing is logged.
  return found == symbolsPositionsDictionary.end() ? Vec2{} : GetPlace().LocalToWorld(found->second);
}

Vec2 Slot::LocalPlaceOf(const Object& object) const {
  return GetPlace().WorldToLocal(object.place.WorldPosition());
}

std::pair<float, float> Slot::GetGameMaskValues() const {
  // Without a mask both values come from a default box.
  Box window = SymbolsMask ? SymbolsMask->place.WorldBox() : Box{};
  return {window.max.y, window.min.y};
}

// Adds up what each reel counts at this moment. ReelFiller::Fits compares the sum with clampTotal
// while it draws.
int Slot::getSymbolCountCurrentlyTotal(int symbolIndex) const {
  int count = 0;
  for (auto& [key, reel] : reels) count += reel->CountSymbols(symbolIndex);
  return count;
}

void Slot::TintAllSymbols(bool isActive) {
  for (auto& [key, reel] : reels) reel->TintAllSymbols(isActive);
}

void Slot::ToggleTintBackgroundMask(bool isDark) {
  // Without a colour of its own the machine darkens to half grey. Either mask may be absent, and
  // lighting sets white whatever the dark colour was.
  Color dark = UseSpecificGameMaskColor ? GameMaskColor : Color{0.5f, 0.5f, 0.5f, 1};
  for (auto& mask : {GameMask, GameMaskFreeSpins})
    if (mask) mask->color = isDark ? dark : Color::White();
}

void Slot::logError(const std::string& text) const {
  // Silent unless debugMode is on, unlike LogFailure, which writes in any case.
  if (debugMode) log::Error(text);
}

void Slot::LogFailure(std::string_view text) const {
  log::Error("{0}: SlotGame -> {1}, {2}", "Slot", gameId, text);
}

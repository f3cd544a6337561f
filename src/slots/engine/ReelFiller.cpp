/*
 * Picks the next symbol to scroll onto a reel. Prepare turns the slot's weights into running sums
 * for that reel; after it, Draw first asks FollowUp whether the previous symbol dictates the next
 * one, and otherwise draws candidates with DrawAny until Fits accepts one. lastSelected and
 * lastSelectedTimes carry over between calls, so the order of draws matters. Prepare has to come
 * first, because drawing goes through _slot and _reel unchecked.
 */
#include "slots/engine/ReelFiller.h"

#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"

namespace {

// Draw gives up after 200 rejected candidates, so a set-up in which nothing fits cannot hang it.
// Index 1 is then returned without asking Fits.
constexpr int Attempts = 200, LastResort = 1;
constexpr int CellsAboveLongSymbol = 2, StepsForLongSymbol = 5;

// Any index out of range, such as the initial lastSelected of -1, gets default info. It is static
// because a reference is returned.
const SlotSymbolInfo& InfoOf(const Slot& slot, int symbolIndex) {
  static const SlotSymbolInfo plain;
  return symbolIndex >= 0 && symbolIndex < std::ssize(slot.symbolInfo) ? slot.symbolInfo[symbolIndex] : plain;
}

// Each symbol's weight, added to those before it.
std::vector<int> RunningSums(const Slot& slot, int reelKey, const std::vector<int>& weights,
                             const std::vector<FrequencyWrapper>& byReel, bool SlotSymbolInfo::*isByReel) {
  std::vector<int> sums;
  int sum = 0;
  for (int symbol = 0; symbol < std::ssize(weights) && symbol < std::ssize(slot.symbolPrefabs); ++symbol) {
    bool hasOwn =
        InfoOf(slot, symbol).*isByReel && symbol < std::ssize(byReel) && reelKey < std::ssize(byReel[symbol].freq);
    // A symbol without a prefab adds nothing but still gets an entry, so that a position in sums
    // stays a symbol index. Weights 5, 0, 3 give 5, 5, 8.
    if (slot.symbolPrefabs[symbol]) sum += std::max(hasOwn ? byReel[symbol].freq[reelKey] : weights[symbol], 0);
    sums.push_back(sum);
  }
  return sum > 0 ? sums : std::vector<int>();
}

}  // namespace

void ReelFiller::Prepare(Slot& slot, const SlotReel& reel) {
  _slot = slot;
  _reel = reel;
  int key = std::max(reel.reelIndex - 1, 0);
  cumulativeFrequencyList =
      RunningSums(slot, key, slot.symbolFrequencies, slot.reelFrequencies, &SlotSymbolInfo::perReelFrequency);
  cumulativeFrequencyListFreeSpins =
      RunningSums(slot, key, slot.symbolFreeSpinsFrequencies, slot.reelFreeSpinsFrequencies,
                  &SlotSymbolInfo::perReelFreeSpinsFrequency);
  if (cumulativeFrequencyListFreeSpins.empty()) cumulativeFrequencyListFreeSpins = cumulativeFrequencyList;
}

int ReelFiller::Draw(int stepsLeft, bool final) {
  if (auto next = FollowUp()) return *next;
  for (int attempt = 0; attempt < Attempts; ++attempt)
    if (int symbol = DrawAny(); Fits(symbol, stepsLeft, final)) return lastSelected = symbol;
  return lastSelected = LastResort;
}

bool ReelFiller::IsInsideLongSymbol() const {
  return InfoOf(*_slot, lastSelected).isLong && lastSelectedTimes < CellsAboveLongSymbol;
}

void ReelFiller::GoOnFrom(int symbolIndex) {
  lastSelected = symbolIndex;
  lastSelectedTimes = 0;
}

// What has to lie above the last one, if anything.
std::optional<int> ReelFiller::FollowUp() {
  auto& last = InfoOf(*_slot, lastSelected);
  if (last.linked && last.linkPosition != LinkPosition::Top && last.link >= 1) return lastSelected = last.link;
  // lastSelected stays on the long symbol while its empty cells go out: the counter passes 0 and
  // 1, and at 2 the draw is free again.
  if (IsInsideLongSymbol()) {
    ++lastSelectedTimes;
    return _slot->emptySymbolIndex;
  }
  lastSelectedTimes = 0;
  if (_slot->isClassic && lastSelected != _slot->emptySymbolIndex) return lastSelected = _slot->emptySymbolIndex;
  return {};
}

int ReelFiller::DrawAny() const {
  const Slot& slot = *_slot;
  int table = slot.UseCustomTableIndex;
  if (table >= 1 && table < std::ssize(slot.CustomReels) && !slot.CustomReels[table].empty()) {
    auto& strip = slot.CustomReels[table];
    size_t position = RNGManager::getRandomRange(slot.activeRNG, 0, static_cast<int>(strip.size()));
    return strip[std::min(position, strip.size() - 1)];
  }
  auto& sums = slot.IsInFreeSpinsMode() ? cumulativeFrequencyListFreeSpins : cumulativeFrequencyList;
  if (sums.empty()) return -1;
  // With sums 5, 5, 8 the point is 1 to 8: 1 to 5 finds symbol 0, 6 to 8 symbol 2, and symbol 1
  // with its zero weight is never found.
  int point = static_cast<int>(RNGManager::getRandomRange(slot.activeRNG, 1, sums.back() + 1));
  return static_cast<int>(std::lower_bound(sums.begin(), sums.end(), point) - sums.begin());
}

bool ReelFiller::Fits(int symbol, int stepsLeft, bool final) const {
  const Slot& slot = *_slot;
  if (symbol < 0 || symbol >= std::ssize(slot.symbolPrefabs)) return false;
  auto& info = InfoOf(slot, symbol);
  if (!info.active || (info.isLong && (final || stepsLeft < StepsForLongSymbol))) return false;
  if (info.clampPerReel >= 1) {
    if (_reel->CountSymbols(symbol) >= info.clampPerReel) return false;
    if (info.clampTotal >= 1 && slot.getSymbolCountCurrentlyTotal(symbol) >= info.clampTotal) return false;
  }
  // A linked symbol may only start with its bottom piece, and only with enough steps left: height
  // 3 and indent 1 need 5.
  return !info.linked ||
         (info.linkPosition == LinkPosition::Bottom && stepsLeft >= slot.reelHeight + 2 * slot.reelIndent);
}

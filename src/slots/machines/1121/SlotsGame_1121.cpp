/*
 * Converts the wild long symbols of a finished spin, and if at least one conversion worked, sets
 * the slot's win time and plays a sound. Converted symbols are turned back on their way to the
 * pool.
 */
#include "slots/machines/1121/SlotsGame_1121.h"

#include "core/log.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"

REGISTER_COMPONENT(SlotsGame_1121);

void SlotsGame_1121::OnSpinDone(std::int64_t, std::int64_t) {
  if (!slot->SpinResponse) return;
  bool isAnyWild = false;
  for (int reelKey = 0; const auto& poles : slot->SpinResponse->longSymbols) {
    // The |= still evaluates its right side after a first success, so the remaining wild poles are
    // converted too.
    for (const auto& pole : poles) isAnyWild |= pole.isWild && slot->ReelAt(reelKey) && TurnWild(reelKey, pole);
    ++reelKey;
  }
  if (!isAnyWild) return;
  slot->ShowWinTime = 1;
  PlayWildSound();
}

// A long symbol stands on its lowest cell.
bool SlotsGame_1121::TurnWild(int reelKey, const objectLogic::LongSymbol& pole) {
  try {
    // Position 2 with length 3 means cell 4.
    slot->SymbolAt(reelKey, pole.position + pole.length - 1)->ConvertToWild(true, true);
    return true;
  } catch (const std::exception& error) {
    log::Warning(std::string("error while converting long symbol to wild, ex: ") + error.what());
    return false;
  }
}

void SlotsGame_1121::PlayWildSound() {
  int drawn = static_cast<int>(Random::Int(1, 4));
  // A draw equal to the last sound takes the next number, 3 after 2 and 2, so no sound comes twice
  // running.
  lastSound = drawn == lastSound ? drawn + 1 : drawn;
  SlotSounds::Play("wild" + std::to_string(lastSound));
}

// Pooled symbols are used again, and one left wild would carry that into a later spin.
void SlotsGame_1121::OnSymbolReturningToPool(const Ref<SlotSymbol>& symbol) {
  if (symbol->isLong && symbol->IsWildConverted) symbol->ConvertToWild(false, true);
}

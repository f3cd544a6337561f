/*
 * Decides from each answer whether the coins are to be collected, and keeps further spins back
 * until that is over. OnSuppliedResults fills _collectData and takes the hold, OnShowWin passes
 * control to the machine's own Collect, and ResumeSlots gives the hold back. The steps in between
 * ask IsCollecting, so the table has to stay filled until the next spin begins.
 */
#include "slots/machines/common/LinkAndCollect.h"

#include "engine/content/Describe.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/SpinHold.h"
#include "slots/engine/controls/slotController.h"
#include "slots/machines/common/GuardWinHook.h"

REGISTER_COMPONENT(LinkAndCollect);

namespace {

// Winning lines with this number are not pay lines; OnAllWinsComputed leaves them out when it
// decides on the tint.
constexpr int CollectLine = 777;

}  // namespace

void LinkAndCollect::OnPlayIntroSounds() {
  SlotCallbacks::OnPlayIntroSounds();
  After(0.5, this, [] { SlotSounds::Play("logo_1"); });
}

void LinkAndCollect::OnSpinBegin(const SlotWinDataPtr&) {
  _collectData.clear();
  if (!slot->IsInBonusMode()) slot->TintAllSymbols(true);
}

void LinkAndCollect::OnSuppliedResults() {
  // Without an answer the table is empty, which counts as no collect.
  _collectData = slot->SpinResponse ? slot->SpinResponse->onCollect : linkCoins::Table();
  // Taken as soon as the result is known, so that no spin can slip in between the reels' stop and
  // Collect.
  if (IsCollecting()) HoldSpins(this);
}

// Only now that the reels have told it: until then they can be stopped as in any other spin.
void LinkAndCollect::OnShowWin(const SlotWinSpin& win, const Shared<objectLogic::SpinResponse>& answer) {
  if (!IsCollecting()) return SlotCallbacks::OnShowWin(win, answer);
  slot->setState(SlotState::showingPopup);
  Start(this, Collect(win, answer));
}

void LinkAndCollect::BeginCollect() {
  slotController::ClearWin();
  slot->TintAllSymbols(false);
}

void LinkAndCollect::ResumeSlots() {
  // Lets OnSpinDoneNoWins call this after a plain spin, where no hold was taken and none may be
  // released.
  if (!IsCollecting()) return;
  ReleaseSpins(this);
  slot->setState(SlotState::ready);
}

void LinkAndCollect::OnSpinDoneNoWins() {
  // The machine is ready again before the usual handling runs.
  ResumeSlots();
  SlotCallbacks::OnSpinDoneNoWins();
}

void LinkAndCollect::OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) {
  GuardWinHook(slot->gameId, [&] {
    auto isPayLine = [](const objectLogic::WinningLine& line) { return line.line != CollectLine; };
    if (slot->SpinResponse && std::ranges::any_of(slot->SpinResponse->winningLine, isPayLine))
      slot->TintAllSymbols(false);
    SlotCallbacks::OnAllWinsComputed(win, timesBet);
  });
}

void LinkAndCollect::OnFreeSpinsEnd() {
  slot->setMode(SlotMode::none);
  slot->setState(SlotState::ready);
}

bool LinkAndCollect::IsBonusGameWin() const {
  return slot->SpinResponse && slot->SpinResponse->isBonusGameWin;
}

// Goes by the supplied result, not by the symbols on the reels. With three rows, asking for two
// reels looks at six cells.
int LinkAndCollect::CountCoins(int reels) const {
  int count = 0;
  for (int reel = 0; reel < reels; ++reel)
    for (int row = 0; row < slot->reelViewHeight(); ++row)
      count += linkCoins::IsCoin(objectLogic::SymbolAt(slot->suppliedResult, {row, reel}));
  return count;
}

Ref<SlotSymbol> LinkAndCollect::SymbolOf(const objectLogic::WinTable& entry) const {
  return slot->SymbolAt(entry.At().reel, entry.At().row);
}

void LinkAndCollect::TriggerAll(std::string_view trigger) const {
  for (auto& [key, reel] : slot->reels)
    for (auto& symbol : reel->symbols) linkCoins::Trigger(symbol, trigger);
}

void LinkAndCollect::TriggerCoins(std::string_view trigger) const {
  // Goes by the symbols the reels hold now, unlike CountCoins.
  for (auto& [key, reel] : slot->reels)
    for (auto& symbol : reel->symbols)
      if (linkCoins::IsCoin(symbol->symbolIndex)) linkCoins::Trigger(symbol, trigger);
}

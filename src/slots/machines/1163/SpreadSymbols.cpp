/*
 * Lays one huge symbol over the reels when a spin's answer asks for it, and clears it when the
 * next spin begins. The slot's events drive it: a shown win or a spin without a win leads to the
 * check, which copies a template onto the start cell, plays its entry clip, then its win
 * animation, and after a delay announces the end. The current view is the shared state that keeps
 * a second symbol from being stacked on the first.
 */
#include "slots/machines/1163/SpreadSymbols.h"

#include "engine/content/Describe.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "sound/VoraSoundManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(SpreadSymbolView);
REGISTER_COMPONENT(SpreadSymbols);

namespace {

constexpr const char* BIG_SYMBOL_IN_ANIMATION_NAME = "Medusa_BigSymbols_In";
constexpr const char* BIG_SYMBOL_OUT_ANIMATION_NAME = "Medusa_BigSymbols_Out";

// The seconds that the clip takes.
float Play(const SpreadSymbolView& view, const char* trigger, const char* clip) {
  auto animator = view.Get<Animator>();
  if (animator) animator->SetTrigger(trigger);
  return Utils::GetAnimationDuration(animator, clip);
}

}  // namespace

void SpreadSymbolView::PlayWinAnimation() {
  if (_symbolAnimator) _symbolAnimator->SetTrigger("playwin");
}

void SpreadSymbolView::StopWinAnimation() {
  if (_symbolAnimator) _symbolAnimator->SetTrigger("Stop");
}

void SpreadSymbols::OnStart() {
  Slot::OnSpinBegin.AddOnly(this, [this](const SlotWinDataPtr&) { RemoveExistingSpreadedSymbols(); });
  Slot::OnShowWin.AddOnly(this, [this](const SlotWinSpin&, const auto& answer) { CheckForSpreadedSymbols(answer); });
  Slot::OnSpinDone.AddOnly(this, [this](std::int64_t won, std::int64_t) {
    // A spin that won something is handled by OnShowWin, so only a spin with nothing won is
    // checked here.
    if (won < 1) CheckForSpreadedSymbols(Slot::instance->SpinResponse);
  });
}

void SpreadSymbols::CheckForSpreadedSymbols(const Shared<objectLogic::SpinResponse>& answer) {
  auto huge = answer ? answer->hugeSymbolUI : nullptr;
  if (!huge || !huge->startPosition || _currentSpreadSymbol) return;
  auto known = std::ranges::find(_spreadSymbolObjectsList, huge->symbol, &SpreadSymbol::symbolID);
  if (known == _spreadSymbolObjectsList.end() || !known->symbolObject) return;
  auto cell = Slot::instance->GetMPFSymbol(huge->startPosition->col, huge->startPosition->row);
  if (!cell) return;
  // Announced only after all the checks have passed, so a listener that waits for the end isn't
  // left with a start that had no symbol.
  OnShowSpreadSymbolsStart();
  CreateSpreadSymbol(known->symbolObject, cell);
  if (known->symbolSound && VoraSoundManager::Instance) VoraSoundManager::Instance->PlayClip(known->symbolSound);
}

void SpreadSymbols::CreateSpreadSymbol(const Ref<Object>& original, const Ref<Object>& cell) {
  auto view = _currentSpreadSymbol = Object::Copy(original, cell)->Get<SpreadSymbolView>();
  After(Play(*view, "Start", BIG_SYMBOL_IN_ANIMATION_NAME), this, [this, view] {
    // The timer belongs to this component, not to the view, so the view may be gone by now while
    // the end must still be announced.
    if (view) view->PlayWinAnimation();
    _spreadSymbolsDelayJob.Kill();
    _spreadSymbolsDelayJob = After(_spreadSymbolsDelayTime, this, [] { OnShowSpreadSymbolsEnd(); });
  });
}

void SpreadSymbols::RemoveExistingSpreadedSymbols() {
  // The member is emptied before the exit clip plays, so a new symbol can be created while the old
  // one is still leaving.
  if (auto view = std::exchange(_currentSpreadSymbol, nullptr))
    After(Play(*view, "End", BIG_SYMBOL_OUT_ANIMATION_NAME), view, [view] { view->GetObject().Destroy(); });
}

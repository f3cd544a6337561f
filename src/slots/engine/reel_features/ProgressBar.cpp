/*
 * Moves a bar and its amount toward what the server reports, and shows the jackpot pop-up once a
 * complete bar has filled. After a normal spin OnSpinDone flies the symbols and calls Animate; a
 * complete bar is left to OnProgressBarCompleted, which empties the bar and fills it again from
 * zero. That path, and a bar found complete on entry, hold the machine until PayJackpot, which
 * runs at the end of the filling tween. _fill keeps the share now shown, so that a new move goes
 * on from there.
 */
#include "slots/engine/reel_features/ProgressBar.h"

#include "core/NumberText.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "services/BigNumberService.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"

REGISTER_COMPONENT(ProgressBar);

namespace {

constexpr double MoveSeconds = 1;  // of each of its moves
constexpr std::int64_t LongestAmount = 999'999;

Shared<objectLogic::ProgressBar> BarOfSpin() {
  auto answer = Slot::instance->SpinResponse;
  return answer ? answer->progressBar : nullptr;
}

}  // namespace

void ProgressBar::OnEnabled() {
  GoToStart();  // the curtain opens before the machine says how full it is
  Slot::OnInitializing.Add(this, &ProgressBar::OnInitializing);
  Slot::OnSpinBegin.Add(this, [this](const SlotWinDataPtr&) {
    if (Hint) Hint->SetActive(false);
  });
  Slot::OnSpinDone.Add(this, [this](std::int64_t, std::int64_t) { OnSpinDone(); });
  Slot::OnProgressBarCompleted.Add(this, &ProgressBar::OnProgressBarCompleted);
}

void ProgressBar::OnDisabled() {
  Slot::OnInitializing.RemoveAllOf(this);
  Slot::OnSpinBegin.RemoveAllOf(this);
  Slot::OnSpinDone.RemoveAllOf(this);
  Slot::OnProgressBarCompleted.RemoveAllOf(this);
}

void ProgressBar::OnHintClicked() {
  if (Hint) Hint->SetActive(!Hint->IsActive());
}

// ---- Following the machine

void ProgressBar::OnInitializing() {
  GoToStart();
  if (!Slot::instance->Settings) return log::Error("No Progress bar settings to initialize!");
  auto& bar = Slot::instance->Settings->progressBar;
  if (bar && bar->isComplete) {
    Slot::instance->SetDisable();
    HoldMachine();
  }
  Animate(bar);
}

// Until its jackpot shows, no pop-up that happens to close sends the machine on.
void ProgressBar::HoldMachine() {
  // The job itself does nothing; its tag is what counts, and PayJackpot kills it by that tag.
  // Three moves outlast the longer way there, which is one second of darkening and one of filling
  // after a completed spin.
  After(3 * MoveSeconds, this, [] {}).Tag(Slot::END_OF_SPIN_JOB);
}

void ProgressBar::OnSpinDone() {
  auto bar = BarOfSpin();
  if (!bar || bar->isComplete) return;
  bool hasAnyFlown = false;
  for (auto& [key, reel] : Slot::instance->reels) {
    for (auto& symbol : reel->GetProgressBarSymbols()) {
      Fly(*symbol);
      hasAnyFlown = true;
    }
  }
  // Once for the spin, however many symbols fly.
  if (hasAnyFlown) SlotSounds::Play(SOUNDS_NAMES::pbFill);
  Animate(bar);
}

void ProgressBar::Fly(SlotSymbol& symbol) const {
  Slot& slot = *Slot::instance;
  symbol.AnimateSymbol(false, false, true);
  if (!slot.ProgressBarFillingSprite) return;
  // A copy flies, so the symbol stays on its reel. Its parent is the machine because
  // FillingIconDestination is a local place there.
  auto copy = Object::CopyAt(slot.ProgressBarFillingSprite, symbol.GetPlace().WorldPosition(), slot.GetObject());
  copy->SetActive(true);
  Tween::MoveLocal(copy, FillingIconDestination, MoveSeconds).OnDone([copy] { copy->Destroy(); });
}

void ProgressBar::OnProgressBarCompleted() {
  auto bar = BarOfSpin();
  if (!bar) {
    log::Error("Trying to animate progress bar completed action but no spin response available");
    return Slot::instance->CheckForSpecialSymbolsAnim();
  }
  GoToStart();
  if (BlackBg) {
    BlackBg->GetObject().SetActive(true);
    Tween::Fade(BlackBg, 0.7f, MoveSeconds);
  }
  After(MoveSeconds, this, [this, bar] { Animate(bar); });
  HoldMachine();
}

// ---- What it shows

void ProgressBar::GoToStart() {
  // A tween still running would write over the zeros at its next step.
  _counting.Kill();
  _filling.Kill();
  ShowFill(0);
  ShowAmount(0);
}

void ProgressBar::Animate(const Record& bar) {
  if (auto animator = PB_Icon ? PB_Icon->Get<Animator>() : nullptr) animator->SetTrigger("playAnim");
  if (!bar) return;
  _counting.Kill();
  // The server's own text is shown at once, without counting, and currentProgressAmount then keeps
  // its old value.
  if (!BigNumberService::IsEnabled() || bar->amountStr.empty())
    _counting = Tween::Number(this, currentProgressAmount, bar->amount, MoveSeconds,
                              [this](std::int64_t coins) { ShowAmount(coins); });
  else if (pb_Text)
    pb_Text->Set(bar->amountStr);

  // A bar that is complete ends in its jackpot, whatever its percent says: the machine waits for that.
  double share = bar->isComplete ? 1 : std::min(bar->percent, 100.f) / 100;
  // A percent of 45 gives 0.45 and one of 130 gives 1. At zero or below the bar stays where it is,
  // and a filling already under way goes on.
  if (share <= 0) return;
  _filling.Kill();
  _filling = Tween::Value(this, _fill, share, MoveSeconds, [this](double now) { ShowFill(now); }).OnDone([this, bar] {
    if (bar->isComplete) PayJackpot(bar);
  });
}

void ProgressBar::ShowAmount(std::int64_t coins) {
  currentProgressAmount = coins;
  // 999,999 is still written out in full; 1,000,000 is the first to go through ToNumberFormatted.
  if (pb_Text) pb_Text->Set(coins > LongestAmount ? Utils::ToNumberFormatted(coins, 2) : ToText(coins, "N0"));
}

void ProgressBar::ShowFill(double share) {
  // Kept even when there is no graphic, since the next Animate starts from it.
  _fill = share;
  if (!ProgressBarBg) return;
  if (!ProgressBarBg->material) ProgressBarBg->material = std::make_shared<Material>();
  ProgressBarBg->material->Set("_Fill", static_cast<float>(share));
}

void ProgressBar::PayJackpot(const Record& bar) {
  // Ends what HoldMachine began, now that the pop-up itself is about to be added.
  Jobs::KillByTag(Slot::END_OF_SPIN_JOB);
  if (BlackBg) {
    BlackBg->SetAlpha(0);
    BlackBg->GetObject().SetActive(false);
  }
  SlotPendingPopups::Instance().AddAndShowPopup(
      SlotPendingPopups::MakePopup("PROGRESS_BAR_JACKPOT", jp, SlotsPopupPriority::Jackpot, bar)
          ->WithParent(GetObject()));
  After(MoveSeconds, this, {this, &ProgressBar::GoToStart});
}

/*
 * Carries a card from the first rub to the next card, while derived screens supply the covers, the
 * data and the display of wins. AllowScratching opens a card to the finger and starts the wait
 * after which the coin runs. The reveal goes through CompleteFullScratch, which the coin's end
 * calls and derived screens can call too; it leads by way of OnEndScratch to ShowEndPopup. The
 * answer there closes the screen or resets the covers and asks for new data. From reveal to reset,
 * isEnded blocks a second reveal or coin run.
 */
#include "features/scratch/ScratchCardScreen.h"

#include "core/NumberText.h"
#include "core/log.h"
#include "engine/widgets/StayPressed.h"
#include "features/scratch/ScratchEffect.h"
#include "screens/ConnectionPopups.h"
#include "selling/purchase/Buy.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(ScratchCardScreen);

namespace {
// Counted from the reveal, the wins appear at 0.45 s, just after the covers' 0.4 s fade, and
// OnEndScratch runs at 3.45 s.
constexpr double CoverFadesFor = 0.45, WinsShowFor = 3;
constexpr double SecondsOfScratching = 3;
constexpr const char* ScratchingSound = "scratchAudio";
}  // namespace

void ScratchCardScreen::SetCovers(const SpritePtr& picture) {
  _autoScratchCoin->SetActive(false);
  ShowAutoScratchButton(false);
  for (auto& cover : Covers()) cover->SetCover(this, picture);
}

// From now on a voucher waits, whose claim would clear the card away.
void ScratchCardScreen::AllowScratching() {
  KeepFromPassing(PopupData);
  StartAutoScratchTimer();
  ShowAutoScratchButton(true);
  CanScratch = true;
}

void ScratchCardScreen::StartAutoScratchTimer() {
  StopAutoScratchTimer();
  _autoScratchWait = After(_autoScratchTimerValue, this, {this, &ScratchCardScreen::StartAutoScratchProcess});
}

// Nothing is scratched unseen.
void ScratchCardScreen::onChildPopupStart() {
  // Or-ing keeps the mark when a second pop-up opens: by then the timer is already stopped, and a
  // plain assignment would forget that it had been running.
  _isWaitHeld |= _autoScratchWait.IsPending();
  StopAutoScratchTimer();
}

void ScratchCardScreen::onChildPopupEnd() {
  if (std::exchange(_isWaitHeld, false)) StartAutoScratchTimer();
}

void ScratchCardScreen::ForbidScratching() {
  StopAutoScratchTimer();
  ShowAutoScratchButton(false);
  CanScratch = false;
}

void ScratchCardScreen::ShowAutoScratchButton(bool isShown) {
  AutoScratchBtn->SetInteractable(isShown);
  AutoScratchBtn->GetObject().SetActive(isShown);
}

// ---- From the first rub to the next card

void ScratchCardScreen::StartAutoScratchProcess() {
  StopAutoScratchTimer();
  if (_isAutoScratching || isEnded) return;
  auto coin = _autoScratchCoin->Get<Animator>();
  OnAutoScratch();
  ShowAutoScratchButton(false);
  _autoScratchCoin->SetActive(true);
  _isAutoScratching = true;
  coin->SetTrigger(START);
  Utils::PlaySound(ScratchingSound, ScratchingSound);
  After(Utils::GetAnimationDuration(coin, "AutoScratchAnimation"), this, [this] {
    // The flag must fall before CompleteFullScratch, which returns at once while it is set.
    _isAutoScratching = false;
    _autoScratchCoin->SetActive(false);
    Utils::StopSound(ScratchingSound);
    CompleteFullScratch();
  });
}

void ScratchCardScreen::HearScratching() {
  if (_scratchingSound) return;
  Utils::PlaySound(ScratchingSound, ScratchingSound);
  // This job does nothing when it ends; holding it marks the sound as started, so that the calls
  // from each frame of a rub don't restart it.
  _scratchingSound = After(SecondsOfScratching, this, [] {});
}

void ScratchCardScreen::StopScratchingSound() {
  if (_scratchingSound) Utils::StopSound(ScratchingSound);
  _scratchingSound.Kill();
}

// While the coin runs, its end reveals the card.
void ScratchCardScreen::CompleteFullScratch() {
  // The order of the two tests matters: with the coin running, isEnded must stay false, or the
  // coin's own call would find it true and reveal nothing.
  if (_isAutoScratching || std::exchange(isEnded, true)) return;
  ForbidScratching();
  OnReveal();
  for (auto& cover : Covers()) cover->FadeTo(0);
  After(CoverFadesFor, this, [this] { ShowWinResults(); });
  After(CoverFadesFor + WinsShowFor, this, [this] { OnEndScratch(); });
}

void ScratchCardScreen::ShowEndPopup(const AnyData& data) {
  Utils::PlaySound("scratchWin", "scratchWin");
  auto request = Popup::New()->WithName("SCRATCH END")->WithPrefab(EndPopupPrefab)->WithData(data);
  // A weak pointer, because the request stores this handler and a shared one would keep the
  // request alive through itself.
  auto onAnswer = [this, asked = std::weak_ptr(request)](bool wantsAnother) {
    if (auto end = asked.lock(); end && end->script) OnEndPopupAnswered(end->script->GetObject());
    wantsAnother ? scratchAgain() : OnExit();
  };
  // One that could not show its prize gives no answer.
  auto keepWayOut = [this] {
    if (isEnded) CloseButton->GetObject().SetActive(true);
  };
  PopupManager::showChildPopup(request->WithDialogResponse({this, onAnswer})->WithPopupDestroyed({this, keepWayOut}));
}

void ScratchCardScreen::scratchAgain() {
  BuyButton->SetInteractable(true);
  for (auto& cover : Covers()) {
    cover->ResetCard();
    cover->FadeTo(1);
  }
  // Cleared before the data is asked for, as the coin and the reveal both refuse to run while it
  // is set.
  isEnded = false;
  GetScratchCardData();
}

// The next card is asked for until it comes, and the player may leave meanwhile.
void ScratchCardScreen::TellOfDelay() {
  auto hasCome = [this] { return CanScratch || BuyWrapper->IsActive() || UpgradeWrapper->IsActive(); };
  if (!CloseButton->GetObject().IsActive()) ShowWaitOn(AutoScratchBtn->GetObject(), hasCome);
  CloseButton->GetObject().SetActive(true);
}

void ScratchCardScreen::TakeWonCard() {
  if (BuyWrapper->IsActive() && BuyButton->IsInteractable()) GetScratchCardData();
}

// ---- Small steps of both

void ScratchCardScreen::BuyCard(PurchaseRequest purchase) {
  purchase.onWaiting = {this, &PopupBase::OnExit};
  Buy(std::move(purchase));
}

void ScratchCardScreen::Abandon(const std::string& why) {
  log::Error(ClassNameOf(*this) + why);
  UIlogic::TellOfRefusal();  // the player may have tapped for another card
  DestroyPopup();
}

// False also when the step closed the screen without an error, so callers must stop touching it
// then.
bool ScratchCardScreen::TryTo(const char* doing, const std::function<void()>& step) {
  try {
    step();
  } catch (const std::exception& error) {
    Abandon(Format(": Error {0} data for scratch card - ex: {1}", doing, ExceptionText(error)));
  }
  return !IsDestroyed();
}

std::string ScratchCardScreen::ShortAmount(std::int64_t coins) {
  return Utils::ToNumberFormatted(coins, 2);
}

#include "features/store/PurchaseCardPopup.h"

#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/widgets/StayPressed.h"
#include "engine/widgets/Widgets.h"
#include "features/store/StoreCommands.h"
#include "features/store/StoreWidgets.h"
#include "features/store/classic/CoinsStoreController.h"
#include "player/balance/CollectCoins.h"
#include "records/GameState.h"
#include "records/User.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(PurchaseCardPopup);

using UIlogic::CoinsStoreController;

void PurchaseCardPopup::initPopup(const AnyData& data) {
  Shared card = data.As<objectLogic::PunchCardData>();
  if (!card) return DestroyPopup();
  _needed = PunchRow::Needed(card);
  _punches = std::clamp(card->counter, 0, std::max(_needed, 0));
  PunchesObjects->Show(0, _needed);
  _captionText->Set(IsFull() ? "Your card is full!"
                             : fmt::format("{} more, and these are yours for free:", _needed - _punches));
  SetTimerText(card->endDate);
  ClaimButton->GetObject().SetActive(false);
  ClaimButton->OnPress.Add(this, &PurchaseCardPopup::Claim);

  Get<Animator>()->SetTrigger(IsFull() ? "Complete" : "Progression");
  float intro = LengthOf("PurchaseCardPopup_Intro");
  Play(IntroCoinClip, 0.15f);
  Play(ShineClip, 2.5f);
  After(intro, this, [this, prize = card->totalAmount] {
    Utils::TweenTextEffect(TotalPrizeText, prize, 4);
    DrawPunches();
  });
  if (!IsFull()) {
    After(intro + LengthOf("PurchaseCardPopup_InProgress_Outro"), this, {this, &PopupBase::DestroyPopup});
    return;
  }
  Play(PrizeIntroClip, intro + 2);
  AskForPrize();
  ShowWaitOn(ClaimButton->GetObject(), [popup = Ref(this)] { return !popup || popup->_win; });
}

void PurchaseCardPopup::SetTimerText(const DateTime& endDate) {
  auto left = endDate ? MillisecondsUntil(endDate) : 0;
  timerParent->SetActive(left > 0);  // a full card outlives its end
  if (left <= 0) return;
  TimerUtils::SetTimer({.timerName = "Punch Card End Date",
                        .timerType = TimerUtils::EVENT,
                        .timeLeftInterval = left,
                        .text = timerText,
                        .onTimerEnded = {this, &PopupBase::DestroyPopup},
                        .includeDays = true,
                        .amountOfTimeParams = 2});
}

// There is nothing to claim until the server has paid. Only its answer may have been lost, so it is asked twice; after
// that the card stays full for the next login.
void PurchaseCardPopup::AskForPrize(bool isFirstTry) {
  auto take = [popup = Ref(this)](std::shared_ptr<objectLogic::VoraCoinsWin> win) {
    GameState::user->UpdatePunchesCount(0, 0);
    if (!popup) return PayWin(*win, {});
    popup->_win = win;
    popup->ClaimButton->GetObject().SetActive(true);
  };
  auto fail = [this, isFirstTry] { isFirstTry ? AskForPrize(false) : DestroyPopup(); };
  New<CollectLoyaltyPunchCardCommand>()->WithResponseHandler(take).WithErrorHandler({this, fail}).Execute();
}

void PurchaseCardPopup::DrawPunches() {
  if (auto store = CoinsStoreController::Instance) store->UpdatePunchesCard(_punches);
  if (_punches == 0) return;
  Play(PunchClip, 0.3f);
  PunchesObjects->Show(_punches - 1, _needed);
  After(LAST_PUNCH_DELAY, this, {this, &PurchaseCardPopup::HandleLastPunch});
}

void PurchaseCardPopup::HandleLastPunch() {
  PunchesObjects->Show(_punches, _needed);
  if (IsFull()) BigFreeRewardObject->Get<Animator>()->SetTrigger("Activate");
}

void PurchaseCardPopup::Claim() {
  ClaimButton->SetInteractable(false);
  Play(CollectPrizeClip, 0.5f);
  Play(CrowdCheerClip, 1);
  After(Utils::DoPressAnimation(ClaimButton), this, [this] {
    Pay();
    Get<Animator>()->SetTrigger("Claim");
    After(LengthOf("PurchaseCardPopup_Completed_Outro"), this, {this, &PopupBase::DestroyPopup});
  });
}

void PurchaseCardPopup::Pay() {
  if (!_win || !World::IsRunning()) return;
  PayWin(*std::exchange(_win, nullptr), BigFreeRewardObject);
  if (auto store = CoinsStoreController::Instance) store->ResetPunchCards();
}

void PurchaseCardPopup::Play(const Clip& clip, float delay) {
  if (clip) Utils::PlaySoundWithDelay(delay, this, clip->name, {}, clip, SOUNDS_NAMES::other, 1);
}

float PurchaseCardPopup::LengthOf(const char* clip) const {
  return Utils::GetAnimationDuration(Get<Animator>(), clip);
}

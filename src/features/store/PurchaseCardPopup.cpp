/*
 * Shows the punch card after a purchase, counts up its prize and stamps the newest punch. An
 * unfinished card closes by itself, while a full one asks the server for payment and then offers
 * the claim button. The win is held in _win until Pay hands it out, on the claim or when the popup
 * is removed. If a new login cuts in, the open question or the unclaimed win is carried over to a
 * popup shown afterwards.
 */
#include "features/store/PurchaseCardPopup.h"

#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "core/VoraEventSystem.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/widgets/StayPressed.h"
#include "engine/widgets/Widgets.h"
#include "features/store/StoreCommands.h"
#include "features/store/StoreWidgets.h"
#include "features/store/classic/CoinsStoreController.h"
#include "kit/AskOnceMore.h"
#include "kit/ShowUntilSeen.h"
#include "network/httpAPICommand.h"
#include "player/balance/CollectCoins.h"
#include "records/GameState.h"
#include "records/User.h"
#include "screens/ConnectionPopups.h"
#include "ui/PopupManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(PurchaseCardPopup);

using objectLogic::PunchCardData;
using UIlogic::CoinsStoreController;

namespace {

// The server has paid it, but a new login came before the player had claimed the prize.
struct PaidCard {
  Shared<PunchCardData> card;
  std::shared_ptr<objectLogic::VoraCoinsWin> win;
};

}  // namespace

void PurchaseCardPopup::initPopup(const AnyData& data) {
  auto paid = data.As<PaidCard>();
  // The popup takes two kinds of data: a plain card, or a PaidCard whose prize the server has
  // already granted. Anything else closes it.
  Shared card = paid ? paid->card : data.As<PunchCardData>();
  if (!card) return DestroyPopup();
  _needed = PunchRow::Needed(card);
  // A counter of 7 on a card of 5 shows 5 and is full. The inner max keeps the upper bound from
  // falling below 0, which std::clamp does not allow.
  _punches = std::clamp(card->counter, 0, std::max(_needed, 0));
  PunchesObjects->Show(0, _needed);
  _captionText->Set(IsFull() ? "Your card is full!"
                             : fmt::format("{} more, and these are yours for free:", _needed - _punches));
  SetTimerText(card->endDate);
  ClaimButton->GetObject().SetActive(!IsFull());  // a full one has to be paid first
  if (!IsFull()) ClaimButton->GetInChildren<Text>()->Set("OK");
  ClaimButton->OnPress.Add(this, &PurchaseCardPopup::Claim);

  Get<Animator>()->SetTrigger(IsFull() ? "Complete" : "Progression");
  float intro = LengthOf("PurchaseCardPopup_Intro");
  Play(IntroCoinClip, 0.15f);
  Play(ShineClip, 2.5f);
  _prize = card->totalAmount;
  // A player may claim during the intro. The prize is then already shown in full and must not
  // start again from 0.
  After(intro, this, [this] {
    if (!_isClaimed) CountPrize(0, 4);
    DrawPunches();
  });
  if (!IsFull()) {
    After(intro + LengthOf("PurchaseCardPopup_InProgress_Outro"), this, {this, &PopupBase::DestroyPopup});
    return;
  }
  Play(PrizeIntroClip, intro + 2);
  // The card is copied, because a paid answer resets the user's punches, and the popup after the
  // login still has to show a full card.
  VoraEventSystem::Instance().AboutToRelogin.AddListener({this, [this, full = *card] { ComeAfterLogin(full); }});
  // A paid card must not ask again, so it goes straight to the offer.
  if (paid) return OfferPrize(paid->win);
  AskForPrize();
  ShowWaitOn(ClaimButton->GetObject(), [popup = Ref(this)] { return !popup || popup->_win; });
}

// A full card outlives its end.
void PurchaseCardPopup::SetTimerText(const DateTime& endDate) {
  // A card without an end date counts as having no time left, which hides the timer but does not
  // close the popup.
  auto left = endDate ? MillisecondsUntil(endDate) : 0;
  timerParent->SetActive(left > 0);
  if (left <= 0) return;
  TimerUtils::SetTimer({.timerName = "Punch Card End Date",
                        .timerType = TimerUtils::EVENT,
                        .timeLeftInterval = left,
                        .text = timerText,
                        .onTimerEnded = {this, [this] { IsFull() ? timerParent->SetActive(false) : DestroyPopup(); }},
                        .includeDays = true,
                        .amountOfTimeParams = 2});
}

void PurchaseCardPopup::CountPrize(std::int64_t from, float seconds) {
  _count.Kill();
  _count = Utils::TweenTextEffect(TotalPrizeText, _prize, seconds, from);
}

// There is nothing to claim until the server has paid. Only its answer may have been lost, so it is asked twice; after
// that the card stays full, and comes again after the store, on the way home and with the next login.
void PurchaseCardPopup::AskForPrize(bool isFirstTry) {
  // Holds a Ref and not a bare this, because the server has paid even if the popup is gone by now.
  // The user's card is reset in both cases, and without a popup the win is paid at once.
  auto take = [popup = Ref(this)](Win win) {
    GameState::user->UpdatePunchesCount(0, 0);
    GameState::user->punches->endDate = {};  // the next card has a week of its own, which a login will name
    GameState::user->punches->resetDate.clear();
    popup ? popup->OfferPrize(win) : PayWin(*win, {});
  };
  // The first failure asks again with isFirstTry false. The second one tells the player and
  // closes, so there is no endless round.
  auto fail = [this, isFirstTry] {
    if (isFirstTry) return AskForPrize(false);
    UIlogic::TellOfRefusal();
    DestroyPopup();
  };
  // Kept in a member so that ComeAfterLogin can repeat the same question if a login comes before
  // the answer.
  _question = std::make_shared<objectLogic::EmptyRequest>();
  New<CollectLoyaltyPunchCardCommand>(_question)->WithResponseHandler(take).WithErrorHandler({this, fail}).Execute();
}

// Another purchase may have raised it since.
void PurchaseCardPopup::OfferPrize(const Win& win) {
  _win = win;
  _question = nullptr;
  // The exchange returns the old prize. If 1000 is shown and the server added 1500, the text
  // counts on from 1000 to 1500; an answer of 900 leaves 1000 standing.
  std::int64_t told = std::exchange(_prize, std::max(_prize, win->voraCoinsAdded));
  if (told != _prize) CountPrize(told, 1);
  ClaimButton->GetObject().SetActive(true);
}

void PurchaseCardPopup::ComeAfterLogin(const PunchCardData& card) {
  auto tell = [request = PopupData, card](const Win& win) {
    PopupManager::AddAndShowPopup(request->WithData(PaidCard{std::make_shared<PunchCardData>(card), win}));
  };
  // A win in hand is just shown again after the login. With only a question open, it is asked once
  // more below, and with neither there is nothing to carry over.
  if (_win) return ShowAfterLogin(PopupData->PopupName, [tell, win = _win] { tell(win); });
  if (!_question) return;
  // Compares the user's card with the full count from before. If 5 was full and the counter is now
  // 0, or there is no card, the payment went through and only its answer was lost.
  auto wasPaid = [full = card.counter] {
    auto& now = GameState::user->punches;
    return !now || now->counter < full;
  };
  ShowAfterLogin(PopupData->PopupName, AskOnceMore<objectLogic::VoraCoinsWin>(
                                           httpAPICommand::COLLECT_LOYALTY_PUNCH_CARD, _question, tell, wasPaid));
}

void PurchaseCardPopup::DrawPunches() {
  if (auto store = CoinsStoreController::Instance) store->UpdatePunchesCard(_punches);
  if (_punches == 0) return;
  Play(PunchClip, 0.3f);
  // Draws all but the newest punch, and HandleLastPunch adds that one after the delay. With 3
  // punches the row shows 2, then 3.
  PunchesObjects->Show(_punches - 1, _needed);
  After(LAST_PUNCH_DELAY, this, {this, &PurchaseCardPopup::HandleLastPunch});
}

void PurchaseCardPopup::HandleLastPunch() {
  PunchesObjects->Show(_punches, _needed);
  if (IsFull()) BigFreeRewardObject->Get<Animator>()->SetTrigger("Activate");
}

void PurchaseCardPopup::Claim() {
  ClaimButton->SetInteractable(false);
  _isClaimed = true;
  // Starting a count of no length replaces one that may be running, and Complete then puts the
  // full prize on the text.
  CountPrize(_prize, 0);  // also before it has begun to count
  _count.Complete();
  if (IsFull()) {
    Play(CollectPrizeClip, 0.5f);
    Play(CrowdCheerClip, 1);
  }
  // If the popup is removed during the press animation, this step may not run; OnRemoved then pays
  // instead.
  After(Utils::DoPressAnimation(ClaimButton), this, [this] {
    Pay();
    Get<Animator>()->SetTrigger("Claim");
    After(LengthOf("PurchaseCardPopup_Completed_Outro"), this, {this, &PopupBase::DestroyPopup});
  });
}

void PurchaseCardPopup::Pay() {
  if (!_win || !World::IsRunning()) return;
  // The exchange empties _win before paying, so the later call from OnRemoved finds nothing and
  // the prize is paid once.
  PayWin(*std::exchange(_win, nullptr), BigFreeRewardObject);
  if (auto store = CoinsStoreController::Instance) store->ResetPunchCards();
}

void PurchaseCardPopup::Play(const Clip& clip, float delay) {
  // A clip that is not set is skipped without a sound.
  if (clip) Utils::PlaySoundWithDelay(delay, this, clip->name, {}, clip, SOUNDS_NAMES::other, 1);
}

float PurchaseCardPopup::LengthOf(const char* clip) const {
  return Utils::GetAnimationDuration(Get<Animator>(), clip);
}

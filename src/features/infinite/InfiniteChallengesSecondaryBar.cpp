/*
 * Draws the points of the secondary bar and runs the present that a full bar earns. Collect asks
 * the server and opens the panel at once, while the prizes arrive separately as prize messages and
 * inbox pushes. Claim plays the outro and HandBack then passes the kept messages on. The flag
 * showingPrizesPopup ties this together: it decides which messages are accepted, whether the
 * collect button may change and whether disabling has something to hand back.
 */
#include "features/infinite/InfiniteChallengesSecondaryBar.h"

#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "features/infinite/InfiniteChallengesEvents.h"
#include "kit/OnePress.h"
#include "kit/ShowUntilSeen.h"
#include "network/socketProvidor.h"
#include "player/prizes/IconsManager.h"
#include "records/design/ManagerDesignUnity.h"
#include "records/inbox/Message.h"
#include "records/prizes/AvailablePrizes.h"
#include "screens/ConnectionPopups.h"
#include "sound/VoraSoundManager.h"
#include "ui/EmptyPopup.h"

using objectLogic::ManagerDesignUnity;

namespace Features::InfiniteChallenges {

REGISTER_COMPONENT(InfiniteChallengesSecondaryBar);

namespace {

using Bar = InfiniteChallengesSecondaryBar;

socketAPI::SocketDelegate& InboxPushes() {
  return socketProvidor::socketDelegate(socketDelegateEnum::SEND_MULTI_MESSAGES);
}

// Reaching the maximum exactly is no completion, so the bar stays full: with a maximum of 10, 8 +
// 2 gives false and 8 + 3 gives true. A maximum below 1 gives false too, which keeps the caller
// from dividing by zero.
bool CheckForSecondaryBarCompletion(int current, int earned, int maximum) {
  return maximum >= 1 && current + earned > maximum;
}

}  // namespace

bool Bar::IsSwitchedOn() {
  return ManagerDesignUnity::Current(&ManagerDesignUnity::infinitiChallengesDesign).toggleSecondaryBar;
}

void Bar::Init(const InfiniteChallengesData& state, int earned) {
  Get<FadeGroup>()->SetAlpha(IsSwitchedOn() ? 1 : 0);
  Get<FadeGroup>()->interactable = IsSwitchedOn();
  // Hidden until the replay is over, when OnShownAllCompletedTasksHandler offers it.
  ShowCollectButton(0);
  _collectButton->OnPress.Add(this, &Bar::Collect);
  OnOnePress(_claimPrizesButton, this, {this, &Bar::Claim});
  InfiniteChallengesListener::OnInfiniteChallengesDataUpdatedEvent.Add(this,
                                                                       &Bar::OnInfiniteChallengesDataUpdatedHandler);
  InfiniteChallengesListener::OnSecondaryBarUpdated.Add(this, &Bar::OnInfiniteChallengesDataUpdatedHandler);
  PrizeMessageService::Instance().SubscribeForMessages(this);
  _mainIcon->SetSprite(IconsManager::Instance->GetSecondaryBarSprite());
  int before = std::max(InfiniteChallengesListener::Instance->PreviousSecondaryBarPoints(), 0);
  // With something earned, the bar starts at the points before it, so that the replay can count up
  // from there.
  Show(earned < 1 ? state.pointsRewardSecondaryBar : before, state.maxPointsOnSecondaryBar);
  VoraEventSystem::Instance().AboutToRelogin.AddListener({this, &Bar::ComeAfterLogin});
  // Comes last, since it may open the present at once and that needs the subscriptions and the
  // button above.
  ShowUntold();
}

// It may be cleared away under the open panel.
void Bar::OnDisabled() {
  // Does nothing when the world is shutting down or no present is open. After a finished Claim the
  // flag is already down, so messages are not handed back twice.
  if (!World::IsRunning() || !showingPrizesPopup) return;
  HandBack();
  for (auto& clip : {onShowPrizesSound, onShowPrizesEndSound})
    if (clip) VoraSoundManager::Instance->StopEffect(clip);
}

// ---- The bar

void Bar::Show(std::int64_t points, int maximum) {
  _progressBarProgressionText->Set(Format("{0:N0} / <color=#00F6FF>{1:N0}", points, maximum));
  // TaskProgress is given the remainder, not the points reached: 3 of 10 passes 10 and 7.
  _progressBarImage->SetFill(objectLogic::TaskProgress{maximum, maximum - points}.Fill());
}

int Bar::PointsInBar(int points, int maximum) {
  // Shifting by one keeps a full bar full: with a maximum of 10, 10 stays 10, 13 becomes 3 and 20
  // becomes 10. Points or a maximum below 1 return the points unchanged.
  return maximum < 1 || points < 1 ? points : (points - 1) % maximum + 1;
}

void Bar::SetSecondaryProgressBar(int current, int earned, int maximum) {
  auto count = [this, maximum](int from, int to, double seconds) {
    return Tween::Number(this, from, to, seconds, [this, maximum](std::int64_t points) { Show(points, maximum); });
  };
  int total = current + earned, rest = PointsInBar(total, maximum);
  double whole = maximum;
  // A count still running would write to the same text and image as the new one.
  _counting.Kill();
  if (!CheckForSecondaryBarCompletion(current, earned, maximum))
    _counting = count(current, total, 1);
  else
    _counting = Sequence(this)
                    .Append(count(current, maximum, std::max(maximum - current, 0) / whole))
                    .Append(count(0, rest, rest / whole));
}

void Bar::OnShownAllCompletedTasksHandler() {
  // Until this is set, new states leave the collect button alone, so it cannot appear in the
  // middle of the first replay.
  isInit = true;
  IsClaimingRewardsAvailable();
}

void Bar::IsClaimingRewardsAvailable() {
  ShowCollectButton(InfiniteChallengesListener::Instance->GetUpdatedData()->secondaryBarRewardsToCollect);
}

void Bar::ShowCollectButton(int count) {
  _secondaryPrizeCountText->Set(std::to_string(count));
  _collectButton->GetObject().SetActive(count >= 1);
  _secondaryNotification->SetActive(count >= 1);
}

void Bar::OnInfiniteChallengesDataUpdatedHandler(const InfiniteChallengesListener::State& state) {
  if (isInit && !showingPrizesPopup) ShowCollectButton(state->secondaryBarRewardsToCollect);
  ShowUntold();
}

// ---- The present

void Bar::Collect() {
  // Listens before asking, so that no push can slip in between the request and the subscription.
  InboxPushes().Add(this, &Bar::HandleInboxSocket);
  ClientEventsHandler::SendEvent(InfiniteChallengesEvents::PresentClickEvent);
  ShowCollectButton(0);
  InfiniteChallengesListener::Instance->SendCollectSecondaryBarRewardsToServer({this, &Bar::OnRefused});
  PlayEffect(prizeCollectButtonClickSound);
  ShowPresent();
}

// The present is offered anew.
void Bar::OnRefused() {
  // While CLAIM is not yet offered the player could not close the panel, so it is closed for them.
  // Once it is offered, that is left to the player.
  if (_claimOffer.IsRunning()) {
    _claimOffer.Stop();
    Claim();
  }
  UIlogic::TellOfRefusal();
}

void Bar::ShowPresent() {
  showingPrizesPopup = true;
  EmptyPopupsManager::Instance->CreateEmptyPopup(EMPTY_POPUP_IDENTIFIER);
  _prizesPopupAnimator->GetObject().SetActive(true);
  _prizesPopupAnimator->SetTrigger("Start");
  _claimPrizesButton->SetInteractable(false);
  _claimOffer = Start(this, OfferClaim());
  PlayEffect(onShowPrizesSound);
  After(4, this, [this] { PlayEffect(onShowPrizesEndSound); });
  ClientEventsHandler::SendEvent(InfiniteChallengesEvents::PresentImpressionEvent);
}

// CLAIM waits for the prizes, ten seconds at most.
Routine Bar::OfferClaim() {
  constexpr double LongestWait = 10;
  // The limit runs from the opening and includes the animation: if that takes 2 seconds, at most 8
  // remain for the prizes. Then CLAIM is enabled even without any, so the panel cannot stay
  // locked.
  double end = Clock::Time() + LongestWait;
  co_await Seconds(Utils::GetAnimationDuration(_prizesPopupAnimator, "TopPrize_Collect"));
  co_await Until([this, end] { return !_shownPrizes.empty() || Clock::Time() > end; });
  _claimPrizesButton->SetInteractable(true);
}

void Bar::ComeAfterLogin() {
  // The prizes are copied into the callback, which calls a static method, because this bar may be
  // gone after the login.
  if (showingPrizesPopup && !_shownPrizes.empty())
    ShowAfterLogin(InfiniteChallengesListener::PopupName, [prizes = _shownPrizes] { ShowAgain(prizes); });
}

void Bar::ShowAgain(const Prizes& present) {
  _untold = present;
  InfiniteChallengesListener::Instance->OpenAfterLogin();
}

void Bar::ShowUntold() {
  if (_untold->empty() || showingPrizesPopup) return;
  // The exchange empties the stored present, so it opens only once.
  _rewardsContainer->Show(_shownPrizes = std::exchange(*_untold, {}));
  // The list is already complete. Messages that still arrive are kept for HandBack but not drawn a
  // second time.
  _areAllShown = true;
  ShowPresent();
}

bool Bar::CanHandle(const PrizeMessage& message) {
  return showingPrizesPopup && (message->couponSource == InfiniteChallengesListener::PresentsSource ||
                                message->giftType == AvailablePrizes::ENVELOPE);
}

void Bar::Handle(const PrizeMessage& message) {
  _rewardedMessages.push_back(message);
  if (!_areAllShown) ShowPrize(message);
}

// Prizes that come as messages are only shown: the inbox pays them.
void Bar::HandleInboxSocket(std::shared_ptr<convertableObjects> push,
                            std::shared_ptr<objectLogic::SocketAPIerror> error) {
  if (error) return log::Error(error->ToString());
  for (auto& message : InfiniteChallengesListener::LettersOfPresent(push)) ShowPrize(message);
}

void Bar::ShowPrize(const PrizeMessage& message) {
  // Filling this list is also what lets OfferClaim enable CLAIM. The container gets the whole list
  // each time.
  _shownPrizes.push_back(AvailablePrizesUtils::ConvertMessageToAvailablePrizesData(message));
  _rewardsContainer->Show(_shownPrizes);
}

void Bar::Claim() {
  _prizesPopupAnimator->SetTrigger("End");
  After(Utils::GetAnimationDuration(_prizesPopupAnimator, "TopPrize_Claim_Outro"), this, [this] {
    // Waits for the outro so that the prizes do not vanish while the panel is still visible.
    _shownPrizes.clear();
    _areAllShown = false;
    _rewardsContainer->Show(_shownPrizes);
    _prizesPopupAnimator->GetObject().SetActive(false);
    OnPrizesPopupEndEvent();
    IsClaimingRewardsAvailable();
    HandBack();
  });
}

void Bar::HandBack() {
  // Lowered before the messages go out, as CanHandle would otherwise still accept them for this
  // panel.
  showingPrizesPopup = false;
  InboxPushes().RemoveAllOf(this);
  // The list is emptied before the loop, so a message is handed on once even if the loop leads
  // back here.
  for (auto& message : std::exchange(_rewardedMessages, {})) {
    PrizeMessageService::ShowEnvelopeBy(message, SHOW_POPUP_STATE::OPEN_IMMEDIATELY);
    PrizeMessageService::Instance().HandleExternalMessage(message);
  }
  EmptyPopupsManager::Instance->DestroyEmptyPopup(EMPTY_POPUP_IDENTIFIER);
}

}  // namespace Features::InfiniteChallenges

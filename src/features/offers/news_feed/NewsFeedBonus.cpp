/*
 * Runs the feed's timed bonus as a circle of question, countdown and collecting. Each answer of
 * the server sets the whole display: either the bonus is there, and the button waits until the
 * player has seen all pop-ups, or a countdown runs to the next one. Collecting plays its animation
 * first and sends the request afterwards; whether that succeeds or fails, the server is asked
 * again. Two flags, one for an available bonus and one for a running collection, decide whether
 * the button may change.
 */
#include "features/offers/news_feed/NewsFeedBonus.h"

#include "core/NumberText.h"
#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "engine/widgets/StayPressed.h"
#include "features/offers/news_feed/NewsFeedListener.h"
#include "kit/AskUntilAnswered.h"
#include "kit/Collect.h"
#include "network/httpAPICommand.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "player/prizes/PrizeCell.h"
#include "records/bonuses/TimedBonusRecords.h"
#include "sound/VoraSoundManager.h"
#include "ui/Utils.h"

namespace Features::NewsFeed {

REGISTER_COMPONENT(NewsFeedBonus);

namespace {
constexpr const char* COLLECT_TRIGGER = "Collect";
constexpr const char* COLLECT_AVAILABLE_PRIZE_TRIGGER = "CollectJuice";
constexpr const char* WIN_COLLECT_TRIGGER = "Win";
}  // namespace

// Also called when the countdown ends and after each collection, so it has to bear being repeated.
void NewsFeedBonus::Init() {
  AskUntilAnswered({this, &NewsFeedBonus::Ask});
}

void NewsFeedBonus::Ask(Action<> onFailed) {
  static constexpr auto Endpoint = httpAPICommand::CHECK_USER_BONUS_SALES_FEED;
  auto request = HttpProvider::PostData<SalesFeedBonusResponse>(
      Endpoint, std::make_shared<objectLogic::BonusRequest>(REQUEST_NAME));
  // Nobody pressed anything for this question, so a bad connection is not reported; onFailed
  // leaves the next try to AskUntilAnswered.
  request->disableNetworkPopup();
  request->onResult({this, [this, onFailed](std::shared_ptr<SalesFeedBonusResponse> bonus,
                                            std::shared_ptr<objectLogic::HttpAPIError> error) {
                       IsGoodAnswer(Endpoint, bonus.get(), error.get()) ? Show(*bonus) : onFailed();
                     }});
  request->Send();
}

void NewsFeedBonus::Show(const SalesFeedBonusResponse& bonus) {
  _isHttpAvailable = bonus.isAvailable;
  // Just the first available prize is shown. With one present the coins are written short to leave
  // it room, and collecting uses the other animation.
  _isCollectingAvailablePrize = !bonus.availablePrizes.empty();
  _availablePrizeContainer->Show(_isCollectingAvailablePrize ? bonus.availablePrizes.front() : nullptr);
  rewardText->Set(_isCollectingAvailablePrize ? Utils::ToNumberFormatted(bonus.reward, 2) : ToText(bonus.reward, "N0"));
  _isHttpAvailable ? SetBonusIfAvailableAndWatchedAllPopups() : SetTimerAndAnimation(bonus.dateToCollectNextTime);
  // Comes last, so that listeners find the button and the timer already set. Later answers change
  // the display but do not raise the event again.
  if (!std::exchange(_isKnown, true)) OnKnown();
}

void NewsFeedBonus::SetBonusIfAvailableAndWatchedAllPopups() {
  // May be called at any time as pages are viewed. During a collection it must not touch the
  // animator, or the running clip would be reset.
  if (!_isHttpAvailable || _isCollecting) return;
  bool isReady = NewsFeedListener::Instance->IsUserSeenAllPopups();
  timerText->GetObject().SetActive(false);
  hint->SetActive(!isReady);
  collectBtn->GetObject().SetActive(isReady);
  collectBtn->SetInteractable(true);
  Get<Animator>()->SetTrigger(isReady ? WIN_COLLECT_TRIGGER : "Reset");
}

void NewsFeedBonus::SetTimerAndAnimation(const DateTime& next) {
  collectBtn->GetObject().SetActive(false);
  Get<Animator>()->SetTrigger("Reset");
  // Each answer brings its own date; an old job left alive would ask a second time.
  _nextBonus.Kill();
  _nextBonus = OnDate(TimeToAsk(next), this, {this, &NewsFeedBonus::Init});
  auto left = MillisecondsUntil(next);
  // A date already past shows no countdown, and the job above brings the next question.
  timerText->GetObject().SetActive(left > 0);
  if (left <= 0) return;
  // The timer writes the bare time on each tick and this wraps it, so "05:00" becomes "Bonus In
  // 05:00 To Win More Coins" and the words do not pile up.
  auto frame = [this](auto) {  // the time that the timer has just written
    timerText->Set("Bonus In " + Utils::TrimSpaces(timerText->Value()) + " To Win More Coins");
  };
  // Two timers would write into the same text by turns.
  if (_timer) TimerUtils::RemoveTimer(_timer);
  _timer = TimerUtils::SetTimer({.timerName = "News Feed timer",
                                 .timerType = TimerUtils::EVENT,
                                 .timeLeftInterval = left,
                                 .text = timerText,
                                 .includeDays = true,
                                 .onTimerTick = {this, frame},
                                 .pauseOnDisable = true});
}

// ---- Collecting

void NewsFeedBonus::OnCollect() {
  _isCollecting = true;
  // Blocks touches while the clip plays, so that the feed stays put until the request is sent.
  ToggleRaycastBlocker(true);
  PlayEffect(bonusCollectSound);
  Get<Animator>()->SetTrigger(_isCollectingAvailablePrize ? COLLECT_AVAILABLE_PRIZE_TRIGGER : COLLECT_TRIGGER);
  // The clip has to be the one that the trigger above starts, since its length sets the moment of
  // sending.
  auto clip = _isCollectingAvailablePrize ? "VoraSpecials_Prize_CollectWithJuice" : "VoraSpecials_Prize_Collect";
  After(Utils::GetAnimationDuration(Get<Animator>(), clip), this, {this, &NewsFeedBonus::SendCollect});
}

void NewsFeedBonus::SendCollect() {
  ToggleRaycastBlocker(false);  // the news can be read on, or closed, however long the answer takes
  // Ends when AskAnew clears the flag, which happens after success and failure alike.
  ShowWaitOn(collectBtn->GetObject(), [this] { return !_isCollecting; });
  // Holds the button's object and not this component, as the coins are due even when the feed has
  // been closed meanwhile.
  auto pay = [from = Ref<Object>(collectBtn->GetObject())](std::shared_ptr<SalesFeedCollectBonusResponse> answer) {
    New<SetVoraCoinsCommand>()
        ->WithDeltaVoraCoins(answer->totalWin)
        .WithVoraCoinsStr(answer->voraCoinsStr)
        .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(from))
        .Execute();
  };
  Collect<SalesFeedCollectBonusResponse>({.endpoint = httpAPICommand::COLLECT_USER_BONUS_SALES_FEED,
                                          .body = std::make_shared<objectLogic::BonusRequest>(REQUEST_NAME),
                                          .buttons = {collectBtn},
                                          .showsNetworkPopups = false,
                                          .isValid = &SalesFeedCollectBonusResponse::isSucceeded,
                                          .pay = pay,
                                          .onCollected = {this, &NewsFeedBonus::OnCollected},
                                          .onFailed = {this, &NewsFeedBonus::AskAnew}});
}

void NewsFeedBonus::OnCollected(std::shared_ptr<SalesFeedCollectBonusResponse> answer) {
  // Cleared before the new question, so that a page viewed in the meantime does not bring the
  // button back.
  _isHttpAvailable = false;
  SetTimerAndAnimation(answer->dateToCollectNextTime);
  AskAnew();
  PlayEffect(hoverAudioClip, 0.6f);
}

// The next one may bring other prizes; one that is refused may have been collected on another phone.
void NewsFeedBonus::AskAnew() {
  // Has to come before the question: while the flag is set, an answer with a new bonus would leave
  // the button untouched.
  _isCollecting = false;
  Init();
}

}  // namespace Features::NewsFeed

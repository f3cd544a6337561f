/*
 * Keeps the lobby's button in step with what the server says about the hourly bonus. Bind asks for
 * the offer, CheckForHourlyBonus writes its time into the user's record, and SetHourlyBonusTimer
 * turns that time into either a countdown or a ready button. A tap on the ready button sends a
 * collect request; its answer brings the time of the next bonus, and CountDownToNext starts again
 * from there. Checks and collects can overlap, so their answers pass through _latest, and
 * _isCollecting keeps the button disabled while a collect is under way.
 */
#include "features/bonuses/LobbyHourlyBonus.h"

#include "core/NumberText.h"
#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/notifications/NotificationManager.h"
#include "kit/AskUntilAnswered.h"
#include "network/HttpProvider.h"
#include "network/httpAPICommand.h"
#include "player/adverts/VoraAdsService.h"
#include "player/analytics/ClientEventManager.h"
#include "player/balance/Neighbours.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "player/balance/header.h"
#include "player/prizes/PrizeCell.h"
#include "player/vip/VipPointsService.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/bonuses/TimedBonusRecords.h"
#include "records/design/ManagerDesignUnity.h"
#include "screens/ConnectionPopups.h"
#include "selling/sales/DynamicPopupTriggers.h"
#include "slots/tiles/LobbyStage.h"
#include "ui/Utils.h"

using objectLogic::HourlyBonusResponse;
using objectLogic::ManagerDesignUnity;

namespace Lobby::Footer {

REGISTER_COMPONENT(LobbyHourlyBonus);

namespace {

constexpr const char* Me = "LobbyHourlyBonus";
// Being above 0, it makes a failed check end in a countdown, not in a collect button the server
// has not offered.
constexpr std::int64_t TimeLeftWithoutAnswer = 10'762'242;

auto Ask(const char* endpoint, http::requestType type) {
  auto question = std::make_shared<objectLogic::BonusRequest>(NameOf(objectLogic::LobbyGiftType::HourlyBonus));
  return HttpProvider::PostData<HourlyBonusResponse>(endpoint, question, type);
}

// Gives a reference into the user's record, which is created if missing, so that an assignment to
// TimeLeft() changes the record itself. It needs a logged-in user.
std::int64_t& TimeLeft() {
  auto& bonus = GameState::user->hourlyBonus;
  if (!bonus) bonus = Shared<objectLogic::HourlyBonus>::New();
  return bonus->timeLeft;
}

// An empty error text counts as no error.
bool IsRefusal(const HourlyBonusResponse& answer) {
  return answer.error && !answer.error->empty();
}

}  // namespace

void LobbyHourlyBonus::OnCreated() {
  LobbyStage::OnFirstEntry.Add(this, &LobbyHourlyBonus::Bind);
  header::OnLevelUp.Add(this, [this](auto&) { ShowAmount(); });  // a purchase may bring one
  // Only the amount is taken from this answer, so a new rank leaves the countdown and the gift as
  // they are.
  VipPointsService::OnVipRankUpEvent.Add(this, [this](auto&) {
    AskForOffer({this, [this](Answer answer, Failure) {
                   if (answer) TakeAmount(*answer);
                 }});
  });
}

// The level may have risen in a machine, and the bonus with it.
void LobbyHourlyBonus::OnEnabled() {
  // The button may be enabled before there is a user.
  if (GameState::user) ShowAmount();
}

void LobbyHourlyBonus::Bind() {
  _isCollecting = false;  // an earlier login's answer may never come
  AskForOffer({this, &LobbyHourlyBonus::CheckForHourlyBonus});
  checkForVoraPower();
  _collectButton->OnPress.AddOnly(this, &LobbyHourlyBonus::OnCollectHourlyBonusClicked);
  for (auto& button : _voraPowerTooltipButtons) button->OnPress.AddOnly(this, &LobbyHourlyBonus::ShowVorapowerTooltip);
}

// ---- What the server offers

void LobbyHourlyBonus::AskForOffer(const Action<Answer, Failure>& take) {
  // The caller's handler runs for each attempt, with a null answer when one fails, so it must cope
  // with null. The second handler reports that failure to AskUntilAnswered. A refusal is an answer
  // too and is not reported as a failure.
  AskUntilAnswered({this, [take](Action<> onFailed) {
                      auto request = Ask(httpAPICommand::CHECK_USER_BONUS, http::requestType::Regular);
                      request->sharesAnswer = false;  // the one under way may be older than a new VIP rank
                      request->onResult(take)
                          ->onResult([onFailed](auto answer, auto) {
                            if (!answer) onFailed();
                          })
                          ->Send();
                    }});
}

// The next one may have a gift beside its coins. Until the server has told, the countdown goes on as it is.
void LobbyHourlyBonus::CountDownToNext() {
  // Starts from the time the collect's answer has just stored, without waiting for the new offer.
  SetHourlyBonusTimer();
  AskForOffer({this, [this](Answer answer, Failure) {
                 // A failure or refusal must not get through: CheckForHourlyBonus would replace
                 // the running time with TimeLeftWithoutAnswer.
                 if (answer && !IsRefusal(*answer)) CheckForHourlyBonus(answer, {});
               }});
}

void LobbyHourlyBonus::CheckForHourlyBonus(Answer answer, Failure error) {
  if (answer && !_latest.Take(*answer)) return;  // the bonus was collected meanwhile
  if (auto& design = ManagerDesignUnity::Current().hourlyBonusDesign)
    _maxAmountBeforeFormatting = design->maxAmountBeforeFormatting;

  // Set first, so that only a good offer replaces it, in ShowOffer. An error, a refusal and a
  // missing answer all keep it.
  TimeLeft() = TimeLeftWithoutAnswer;
  if (error)
    log::Error("{0}: API error , ex -> {1}", Me, error->ToString());
  else if (answer && IsRefusal(*answer))
    log::Error("LobbyHourlyBonus: error , ex -> " + *answer->error);
  else if (answer)
    ShowOffer(*answer);

  // With the old timer gone, the next call starts a new one for the new time, or makes the button
  // ready.
  ResetTimer();
  SetHourlyBonusTimer();
}

void LobbyHourlyBonus::ShowOffer(const HourlyBonusResponse& offer) {
  // Stands outside the try block, so the time is right even if showing the prize throws.
  TimeLeft() = offer.timeLeft;
  try {
    auto prize = offer.availablePrizes.empty() ? nullptr : offer.availablePrizes.front();
    // Must be set before TakeAmount, because ShowAmount reads it to choose the short form.
    _isCollectingAvailablePrize = bool(prize);
    if (prize) {
      _availablePrizeAmountText->Set(PrizeCell::AmountOf(prize));
      for (auto& image : _availablePrizeImages) image->SetSprite(AvailablePrizesUtils::GetAvailablePrizeSprite(prize));
    }
    TakeAmount(offer);
    _availablePrizeContainer->SetActive(_isCollectingAvailablePrize);
    _availablePrizeCollectAnimator->SetTrigger(_isCollectingAvailablePrize ? JUICE : NONE);
  } catch (const std::exception& error) {
    log::Error("{0}: Error in 'CheckForHourlyBonus' , ex -> {1}", Me, ExceptionText(error));
  }
}

// A new VIP rank or club enhances it, which no level tells.
void LobbyHourlyBonus::TakeAmount(const HourlyBonusResponse& offer) {
  // The stored amount only rises: with 1,000 stored, an offer of 1,500 replaces it and one of 800
  // does not.
  if (auto& level = GameState::user->levelInfo) level->HourlyBonus = std::max(level->HourlyBonus, offer.bonusAmount);
  ShowAmount();
}

void LobbyHourlyBonus::ShowAmount() {
  auto& level = GameState::user->levelInfo;
  std::int64_t amount = level ? level->HourlyBonus : 0;
  // Next to a gift the amount is shortened whatever its size. Alone it is written in full up to
  // and including the limit: with 999,999,999, that amount is still spelled out and 1,000,000,000
  // is shortened.
  bool isShort = _isCollectingAvailablePrize || amount > _maxAmountBeforeFormatting;
  CollectHourlyAmountText->Set(isShort ? Utils::ToNumberFormatted(amount, 2) : ToText(amount, "N0"));
}

// ---- Ready, or counting down

void LobbyHourlyBonus::SetCollectBonusReady() {
  // From here a tap collects; while this is true it opens the coin store.
  isHourlyBonusCollected = false;
  ResetTimer();
  _collectButton->SetInteractable(!_isCollecting);  // an offer may come late
  CollectHourlyBonusText->Set("COLLECT");
  ShowAmount();
  readyState->SetActive(true);
}

void LobbyHourlyBonus::SetHourlyBonusTimer() {
  // A time of 0 or below means the bonus is due now.
  if (TimeLeft() < 1) return SetCollectBonusReady();
  isHourlyBonusCollected = true;
  readyState->SetActive(false);
  // A timer that is still running is given the new time. Another is set only if there is none or
  // the update returns false.
  if (_timerGuid && TimerUtils::UpdateTimer(*_timerGuid, TimeLeft())) return;
  _timerGuid = TimerUtils::SetTimer({.timerName = "Lobby Hourly Bonus timer",
                                     .timerType = TimerUtils::SHORT,
                                     .timeLeftInterval = TimeLeft(),
                                     .text = collectHourlyTimerText,
                                     .onTimerEnded = {this, &LobbyHourlyBonus::SetCollectBonusReady}});
}

void LobbyHourlyBonus::ResetTimer() {
  // The id is cleared along with the timer, so a second reset does nothing and SetHourlyBonusTimer
  // does not try to update a removed timer.
  if (auto running = std::exchange(_timerGuid, std::nullopt)) TimerUtils::RemoveTimer(*running);
}

// ---- Collecting

void LobbyHourlyBonus::OnCollectHourlyBonusClicked() {
  if (!_pressAnimator) return;
  // Set before the animation, so that a countdown ending during it can't enable the button for a
  // second tap.
  _isCollecting = true;
  _collectButton->SetInteractable(false);
  After(Utils::DoPressAnimation(_pressAnimator), this, [this] {
    // Looked up after the animation, so a bonus that became due in the meantime is collected.
    if (!isHourlyBonusCollected) return CollectHourlyBonus();
    _isCollecting = false;
    _collectButton->SetInteractable(true);
    neighbours::openCoinStore();
  });
}

void LobbyHourlyBonus::CollectHourlyBonus() {
  Utils::PlaySound("select_sound", "Sounds/bling");
  // With a gift, the request goes out only when its animation has played.
  if (!_isCollectingAvailablePrize) return SendCollectRequest();
  _availablePrizeCollectAnimator->SetTrigger(COLLECT);
  After(Utils::GetAnimationDuration(_availablePrizeCollectAnimator, "HourlyBonus_Juice_CollectAnimation"), this,
        {this, &LobbyHourlyBonus::SendCollectRequest});
}

void LobbyHourlyBonus::SendCollectRequest() {
  Ask(httpAPICommand::COLLECT_USER_BONUS, http::requestType::Cached)
      ->onResult({this, &LobbyHourlyBonus::CollectHourlyBonusRes})
      ->Send();
}

void LobbyHourlyBonus::CollectHourlyBonusRes(Answer answer, Failure error) {
  _isCollecting = false;
  // A refusal with time left, say 1,800, is handled as collected and leads to the countdown. A
  // refusal with 0 left is a failure, and the bonus can be tapped again.
  bool isDueLater = answer && answer->timeLeft > 0;  // it was collected on another phone
  if (error || !answer || (IsRefusal(*answer) && !isDueLater)) {
    _collectButton->SetInteractable(true);
    // The collect animation has already played, so the gift is put back on show.
    if (_isCollectingAvailablePrize) _availablePrizeCollectAnimator->SetTrigger(JUICE);
    UIlogic::TellOfRefusal();
    if (error) return log::Error("{0}: NetworkError , ex -> {1}", Me, error->ToString());
    // An answer that reaches this line is a refusal, so it has an error text to read.
    return log::Error("LobbyHourlyBonus: error -> " + (answer ? *answer->error : "no answer"));
  }
  // Registers this answer with _latest, against which CheckForHourlyBonus then tests the answer to
  // a check still under way.
  _latest.Take(*answer);
  if (answer->isSucceeded) {
    ClientEventManager::SendEvent("COLLECT_HOURLY_BONUS", AnalyticType::AnalyticsService | AnalyticType::PushEvents);
    Utils::PlaySound("crowd");
  }
  TimeLeft() = answer->timeLeft;
  isHourlyBonusCollected = true;
  _isCollectingAvailablePrize = false;
  _availablePrizeContainer->SetActive(false);
  // An answer without success or with less than 1 coin skips the celebration and goes straight to
  // the countdown.
  answer->isSucceeded && answer->bonusAmount >= 1 ? Celebrate(*answer) : CountDownToNext();
}

void LobbyHourlyBonus::Celebrate(const HourlyBonusResponse& collected) {
  New<SetVoraCoinsCommand>()
      ->WithTotalVoraCoins(collected.bonusAmount)
      .WithDeltaVoraCoins(collected.bonusAmount)
      .WithVoraCoinsStr(collected.voraCoinsStr)
      .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(_collectButton->GetObject()))
      .Execute();
  CollectHourlyBonusText->Set("+" + ToText(collected.bonusAmount, "N0"));
  CollectHourlyAmountText->Set("");  // a booster has paid more
  // Leaves the collected amount on the button for two seconds before the countdown replaces it.
  After(2, this, {this, &LobbyHourlyBonus::CountDownToNext});
  NotificationManager::Instance().SetLocalHourlyNotifications(collected);
  auto& adverts = VoraAdsService::Instance();
  constexpr auto Source = VoraAdsModel::AdSource::HourlyBonus;
  // Either an advert or the sales pop-up follows a collect, not both.
  adverts.CanWatchAd(Source, true) ? adverts.ShowAd(Source) : DynamicPopupTriggers::ShowHourlyBonusPopup();
}

// ---- The power booster

void LobbyHourlyBonus::checkForVoraPower() {
  // Drops the job for the earlier end before planning another. When the end comes, this method
  // runs again: it hides the icon, or plans anew if the power has been extended.
  _powerEnd.Kill();
  powerIcon->SetActive(GameState::user->IsVoraPower());
  if (GameState::user->IsVoraPower())
    _powerEnd = OnDate(GameState::user->voraPower->expirationDate.Utc(DateTime::Unmarked::IsUtc), this,
                       {this, &LobbyHourlyBonus::checkForVoraPower});
}

void LobbyHourlyBonus::ShowVorapowerTooltip() {
  // Taps are ignored while the tooltip is moving or showing, about five seconds in all: half a
  // second in, four waiting and half a second out.
  if (vorapowerTooltipSequence.IsPlaying()) return;
  VoraPowerTooltip->SetActive(true);
  vorapowerTooltipSequence = Sequence(this)
                                 .Append(Tween::MoveLocalY(VoraPowerTooltip, 220, 0.5).Ease(Ease::OutBack))
                                 .Wait(4)
                                 .Append(Tween::MoveLocalY(VoraPowerTooltip, -100, 0.5).Ease(Ease::InBack))
                                 .OnDone({this, [this] { VoraPowerTooltip->SetActive(false); }});
}

}  // namespace Lobby::Footer

/*
 * Shows the membership screens and keeps some of them current while they are up. initPopup stores
 * the state, then the screen's Fill writes texts, bars and gift cells from it. Screens that call
 * ShowMembership also run a countdown and listen to PlatinumClubUpdated; on a new state the old
 * one goes to ShowChange, so that a screen can compare the two. A gift claim is sent from the
 * daily gift screen, and its result is drawn through that same update.
 */
#include "features/clubs/PlatinumPopups.h"

#include <boost/algorithm/string/replace.hpp>

#include "core/NumberText.h"
#include "core/TimerUtils.h"
#include "core/VoraEventSystem.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/platform/Preferences.h"
#include "features/clubs/PlatinumClubService.h"
#include "features/clubs/PlatinumCommands.h"
#include "player/analytics/ClientEventsHandler.h"
#include "player/prizes/PrizeCell.h"
#include "screens/ConnectionPopups.h"

namespace Vora::Clubs {

REGISTER_COMPONENT(PlatinumPopup);
REGISTER_COMPONENT(PlatinumClubMainPopup);
REGISTER_COMPONENT(PlatinumClubBenefitsPopup);
REGISTER_COMPONENT(PlatinumClubExtendedPopup);
REGISTER_COMPONENT(PlatinumClubTimeupPopup);
REGISTER_COMPONENT(WelcomePlatinumClubPopup);
REGISTER_COMPONENT(PlatinumClubAboutToDropPopup);
REGISTER_COMPONENT(PlatinumClubDailyGiftPopup);
REGISTER_COMPONENT(DailyGiftUI);

using Events = PlatinumClubAnalyticEvents;
const GameEvent Events::JoinClubImpression{"platinum_club", "join_club", EventNameTypes::impression};
const GameEvent Events::AboutToDropImpression{"platinum_club", "about_drop_club", EventNameTypes::impression};
const GameEvent Events::DropClubImpression{"platinum_club", "dropped_club", EventNameTypes::impression};
const GameEvent Events::DailyGiftImpression{"platinum_club", "daily_gift", EventNameTypes::impression};
const GameEvent Events::DailyGiftClick{"platinum_club", "daily_gift", EventNameTypes::click};

// ---- What they share

void PlatinumPopup::initPopup(const AnyData& data) {
  _state = data.As<PlatinumClubData>();
  // Filled and the progress bars read _state unchecked, so no Fill may run without one.
  if (!_state) return DestroyPopup();
  Get<Animator>()->SetTrigger(START);
  if (_perkWithoutAdverts) _perkWithoutAdverts->SetActive(OwnClub() >= ClubType::BILLIONAIRE);  // below there are none
  Fill(Texts());
}

// Without a design the texts come from a default-constructed designer, so the screens need no null
// check.
PlatinumClubDesigner PlatinumPopup::Texts() {
  auto design = PlatinumDesign();
  return design ? *design : PlatinumClubDesigner();
}

// _isClosing is set before the outro starts, so that OpenDailyGift refuses a tap that lands while
// the screen is still leaving.
void PlatinumPopup::CloseClubPopup() {
  _isClosing = true;
  DestroyAfterOutro(Get<Animator>(), "Leave");
}

// Replaces every {DAYS}, then every {VIP}. With a period of 7 days and points "500", "{VIP} points
// in {DAYS} days" becomes "500 points in 7 days". A text without these marks comes back unchanged.
std::string PlatinumPopup::Filled(const std::string& text, const std::string& points) const {
  return boost::replace_all_copy(boost::replace_all_copy(text, "{DAYS}", ToText(_state->clubPeriodInDays)), "{VIP}",
                                 points);
}

// Shortens the points with BigNumbersFormatter. The time-up screen calls the other overload
// instead, to show its number in full with N0.
std::string PlatinumPopup::Filled(const std::string& text, std::int64_t points) const {
  return Filled(text, Utils::BigNumbersFormatter(static_cast<float>(points)));
}

// 1500 points of a target of 5000 read "1,500 / 5,000". Members pass Extending(), those outside
// the club Joining().
void PlatinumPopup::ShowProgress(PlatinumClubData::Progress progress) {
  _barText->Set(Format("{0:N0} / {1:N0}", progress.points, progress.target));
  _fillImage->SetFill(progress.Share());
}

// Call it once, from Fill. Later states go through ShowTimeAndProgress alone, or the listener
// would be added again with each update.
void PlatinumPopup::ShowMembership() {
  ShowTimeAndProgress();
  VoraEventSystem::Instance().PlatinumClubUpdated.AddListener({this, &PlatinumPopup::TakeNewState});
}

void PlatinumPopup::ShowTimeAndProgress() {
  ShowProgress(_state->Extending());
  // A new state comes here while the old countdown still runs; without the kill two jobs would
  // write the same text.
  _timer.Kill();
  _timer = Every({.every = 1}, this, {this, &PlatinumPopup::TimerCountRoutine});
}

// While a screen is up, the next gift may come free, or an extended membership begin again.
void PlatinumPopup::TakeNewState() {
  auto now = PlatinumClubService::PlatinumClubData();
  if (!now || !now->IsMember()) return;  // the timer closes it
  // _state is already the new one when ShowChange runs, and the old one stays alive in before for
  // the comparison.
  auto before = std::exchange(_state, now);
  ShowTimeAndProgress();
  ShowChange(*before);
}

// At zero the text is blanked and the job stops. An extended membership keeps its screen open, and
// the next accepted state starts the countdown again with the new End().
void PlatinumPopup::TimerCountRoutine() {
  auto left = _state->End() - Clock::Utc();
  _timerText->Set(left.count() > 0 ? TimerUtils::GetTimeString(left) : "");
  if (left.count() > 0) return;
  _timer.Kill();
  if (!PlatinumClubService::IsPlatinumExtended()) CloseClubPopup();  // what follows tells that it has ended
}

void PlatinumPopup::ShowInvitationToExtend(const PlatinumClubDesigner& texts) {
  _extendText->Set("Want to extend your Platinum experience?\n" +
                   Filled(texts.WelcomeDescriptionText, _state->purchaseToExtend));
}

// Invitation and success share the place: both texts are written each time and just one is shown.
// A screen that calls this needs _extendText, _extendedText and _checkmark in its template.
void PlatinumPopup::ShowExtension() {
  auto texts = Texts();
  bool isExtended = PlatinumClubService::IsPlatinumExtended();
  ShowInvitationToExtend(texts);
  _extendedText->Set(Filled(texts.WelcomeExtendedText, _state->purchaseToExtend));
  _extendText->GetObject().SetActive(!isExtended);
  _extendedText->GetObject().SetActive(isExtended);
  _checkmark->SetActive(isExtended);
}

// ---- The screens

void PlatinumClubMainPopup::Fill(const PlatinumClubDesigner& texts) {
  _headText->Set(Filled(texts.WelcomeHeadText, _state->purchaseToExtend));
  ShowMembership();
  ShowOffer();
}

// Runs on filling and on each accepted update, so COLLECT turns into CLOSE once the gift has been
// taken.
void PlatinumClubMainPopup::ShowOffer() {
  ShowExtension();
  bool hasGift = PlatinumClubService::IsDailyGiftAvailable();
  _buttonText->Set(hasGift ? "COLLECT" : "CLOSE");
  _dailyNotification->SetActive(hasGift);
}

void PlatinumClubMainPopup::OnAccept() {
  CheckDailyGift();
  CloseClubPopup();
}

void PlatinumClubMainPopup::CheckDailyGift() {
  if (PlatinumClubService::IsDailyGiftAvailable()) OpenDailyGift();
}

void PlatinumClubMainPopup::OpenDailyGift() {
  // CheckDailyGift isn't the only way in, as the method is also described by name, so the guard
  // against a second opening stands here.
  if (_isClosing) return;
  New<OpenPlatinumDailyGiftPopupCommand>()->With(PlatinumClubService::PlatinumClubData()).Execute();
  CloseClubPopup();
}

// Speaks to someone outside the club, hence the price and progress of joining. It starts no
// countdown and takes no updates.
void PlatinumClubBenefitsPopup::Fill(const PlatinumClubDesigner& texts) {
  _headText->Set(Filled(texts.WelcomeHeadText, _state->purchaseToJoin));
  _extendText->Set("Want to join the Platinum experience?\n" + Filled(texts.JoinBenefitsText, _state->purchaseToJoin));
  ShowProgress(_state->Joining());
}

void PlatinumClubExtendedPopup::Fill(const PlatinumClubDesigner& texts) {
  _headText->Set(Filled(texts.ExtendedHeadText, _state->purchaseToExtend));
}

void PlatinumClubTimeupPopup::Fill(const PlatinumClubDesigner& texts) {
  Preferences::Delete(PlatinumClubService::KnownMember);
  _extendText->Set("In order to enter the <color=#FFB83D>PLATINUM CLUB<color=#FFFF> again,\n" +
                   Filled(texts.TimeoutText, ToText(_state->purchaseToJoin, "N0")));
  ShowProgress(_state->Joining());
  ClientEventsHandler::SendEvent(Events::DropClubImpression);
}

void WelcomePlatinumClubPopup::Fill(const PlatinumClubDesigner& texts) {
  _headText->Set(Filled(texts.WelcomeHeadText, _state->purchaseToExtend));
  ShowExtension();  // points beyond the first week's price may have won the next one
  ShowMembership();
  ClientEventsHandler::SendEvent(Events::JoinClubImpression);
}

void PlatinumClubAboutToDropPopup::Fill(const PlatinumClubDesigner&) {
  ShowMembership();
  ClientEventsHandler::SendEvent(Events::AboutToDropImpression);
}

// Whoever has extended it meanwhile is warned of nothing.
void PlatinumClubAboutToDropPopup::ShowChange(const PlatinumClubData&) {
  if (PlatinumClubService::IsPlatinumExtended()) CloseClubPopup();
}

// ---- The daily gifts

void PlatinumClubDailyGiftPopup::Fill(const PlatinumClubDesigner&) {
  ShowExtension();
  ShowMembership();
  InitDailyGifts();
  ClientEventsHandler::SendEvent(Events::DailyGiftImpression);
}

// Skips cells that are already open, so a running Collect animation isn't overwritten. If gift 0
// was just collected and gift 1 unlocked, cell 0 is left alone and cell 1, still showing its lock,
// is set up anew. This holds for the first filling too: a cell whose template hides the lock icon
// stays unfilled unless isNewWeek is set.
void PlatinumClubDailyGiftPopup::InitDailyGifts(bool isNewWeek) {
  for (size_t day = 0; day < std::min(_dailyGifts.size(), _state->dailyBonus.size()); ++day)
    if (_dailyGifts[day]->IsLocked() || isNewWeek)
      _dailyGifts[day]->Initialize(_state->dailyBonus[day], {this, [this, day] { OnDailyGiftClicked(day); }});
}

// The server says which gift a claim has brought, also one of an earlier visit, and whether it has unlocked the next.
void PlatinumClubDailyGiftPopup::ShowChange(const PlatinumClubData& before) {
  ShowExtension();
  // Only a change from uncollected to collected plays the animation. The smallest of the three
  // sizes keeps the index valid in the cells and in both states.
  for (size_t day = 0; day < std::min({_dailyGifts.size(), _state->dailyBonus.size(), before.dailyBonus.size()}); ++day)
    if (_state->dailyBonus[day].isCollected && !before.dailyBonus[day].isCollected)
      _dailyGifts[day]->ActivateCollected();
  InitDailyGifts(_state->End() != before.End());  // an extended membership begins again with the first gift
}

void PlatinumClubDailyGiftPopup::OnDailyGiftClicked(size_t day) {
  ClientEventsHandler::SendEvent(Events::DailyGiftClick);
  // Both handlers carry a copy of end, so the cell takes clicks again after success as well as
  // after a refusal.
  Action<> end{this, [this, day] { _dailyGifts[day]->UndoClicked(); }};
  Action<> fail{this, [end] {
                  end();
                  UIlogic::TellOfRefusal();
                }};
  New<HttpClaimPlatinumDailyGift>()->WithResponseHandler([end](auto) { end(); }).WithErrorHandler(fail).Execute();
}

void DailyGiftUI::Initialize(const PlatinumClubDailyBonus& gift, Action<> onClicked) {
  // The cell has room for one prize: the first of the list, or an empty one when the list is
  // empty.
  _prize->Show(gift.availablePrizes.empty() ? AvailablePrizesUtils::Prize() : gift.availablePrizes.front());
  _lockedIcon->SetActive(!gift.isUnlocked);
  _collectButton->GetObject().SetActive(gift.IsReady());
  _tick->SetActive(gift.isCollected);
  Get<Animator>()->SetTrigger(!gift.isUnlocked ? "Locked" : gift.isCollected ? "Collected" : "Ready");
  // Initialize may run again on the same cell; without this, one press would reach the old handler
  // as well as the new.
  _collectButton->OnPress.RemoveAllOf(this);
  _collectButton->OnPress.Add(this, [this, onClicked] {
    // The first press passes and sets the mark; further presses are dropped until UndoClicked
    // clears it.
    if (!std::exchange(_isClicked, true)) onClicked();
  });
}

void DailyGiftUI::ActivateCollected() {
  Get<Animator>()->SetTrigger("Collect");
  _collectButton->GetObject().SetActive(false);
  // The button goes at once, but the tick waits 0.7 seconds while the Collect animation plays.
  After(0.7, this, [this] { _tick->SetActive(true); });
}

}  // namespace Vora::Clubs

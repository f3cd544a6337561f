/*
 * Takes a player from the stars to either the store's review or a message to support. A star press
 * fixes the choice and picks the next page, and the green button there acts on it. However the
 * popup ends, ClosePopup records the outcome through SendRateUsCommand. The flags _isSent and
 * _isClosing keep the message and the record from going out twice, since buttons, a timer and a
 * new login can all lead to the end.
 */
#include "player/settings/RateUsPopup.h"

#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "kit/EmailSender.h"
#include "player/analytics/ClientEventManager.h"
#include "player/settings/RateUsCommands.h"
#include "player/settings/StoreReview.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/design/AppDesign.h"

using std::chrono::days;
using std::chrono::floor;

REGISTER_COMPONENT(RateUsPopup);

namespace {

// The number becomes part of the event's name, and events without one of their own end in 0.
void Tell(const char* event, int number = 0) {
  ClientEventManager::SendEvent(fmt::format("{0} {1}", event, number),
                                AnalyticType::Attribution | AnalyticType::AnalyticsService);
}

// An unreadable date counts as now. No days have passed then, so the player isn't asked as long as
// the settings are 0 or more.
UtcTime LocalTimeOrNow(const std::string& text) {
  if (auto date = DateTime::Parse(text)) return date->Local();
  log::Error("{0}: Error in '{1}', date -> {2}, ex -> {3}", "RateUsPopup", "CheckForShowRateUs", text, "it is no date");
  return Clock::Local();
}

}  // namespace

bool RateUsPopup::CheckForShowRateUs() {
  const auto& user = GameState::user;
  if (!user) return false;
  auto settings = objectLogic::ManagerSettingsUnity::Current().RateUs();
  // Without an earlier rating, full 24-hour spans since the user's creation count, and they must
  // exceed the setting: with 3 it takes 4 full days.
  if (!user->rating || user->rating->date.empty())
    return floor<days>(Clock::Local() - LocalTimeOrNow(user->create_date)).count() > settings.daysFromUserCreation;
  // Here calendar days count: from 23:00 to 01:00 the next morning is one day.
  auto daysSince = floor<days>(Clock::Local()) - floor<days>(LocalTimeOrNow(user->rating->date));
  // A rate of -1 means closed without stars; those who gave stars are not due again.
  return user->rating->rate == -1 && daysSince.count() > settings.daysFromLastRating;
}

void RateUsPopup::OnCreated() {
  Tell(ClientEvents::RATEUS_POPUP_IMPRESSIONS);
}

void RateUsPopup::initPopup(const AnyData&) {
  try {
    popupAnimator->SetTrigger(START);
    closeButton->OnPress.Add(this, &RateUsPopup::ClosePopup);
    greenButtonThankYou->OnPress.Add(this, &RateUsPopup::OnGreenButtonPressed);
    greenButtonFeedBack->OnPress.Add(this, &RateUsPopup::OnGreenButtonPressed);
    // Off until something is typed, and off again when the field is emptied.
    greenButtonFeedBack->SetInteractable(false);
    _feedbackInputField->OnChange.Add(
        this, [this](const std::string& text) { greenButtonFeedBack->SetInteractable(!text.empty()); });
    for (int i = 0; i < std::ssize(starsButton); ++i)
      starsButton[i]->OnPress.Add(this, [this, i] { OnStarPressed(i); });
  } catch (const std::exception& error) {
    log::Error("{0}: try using trigger or button and get an error, ex → {1}", "RateUsPopup", ExceptionText(error));
  }
}

void RateUsPopup::OnStarPressed(int index) {
  _rateChosen = index;
  VoraEventSystem::Instance().AboutToRelogin.AddListener({this, &RateUsPopup::EndWithLogin});  // or they are lost
  Tell(ClientEvents::STARS_FEEDBACK, index + 1);
  for (int i = 0; i < std::ssize(starsButton); ++i) {
    // One choice is final, so the whole row is locked. Index 2 lights the stars 0 to 2 and is
    // reported as 3.
    starsButton[i]->SetInteractable(false);
    starsButton[i]->GetObject().Find("lit")->SetActive(i <= index);
  }
  popupAnimator->SetTrigger(index == _minToRate ? "ThankYou" : "HelpUs");
}

void RateUsPopup::OnGreenButtonPressed() {
  constexpr double SecondsOfThanks = 2;
  // During the two seconds of thanks the button is still there; _isSent makes further presses do
  // nothing.
  if (_isClosing || _isSent) return;
  Tell(ClientEvents::RATE_US_ON_STORE_BUTTON);
  if (_rateChosen != _minToRate) {
    SendFeedback();
    popupAnimator->SetTrigger("Sent");
    return void(After(SecondsOfThanks, this, {this, &RateUsPopup::ClosePopup}));
  }
  StoreReview::Begin();
  ClosePopup();
}

void RateUsPopup::SendFeedback() {
  _isSent = true;
  EmailSender::SendMailToSupport("", _feedbackInputField->Value(), "");
}

// Nobody who has given stars is asked again, so what was being written goes along.
void RateUsPopup::EndWithLogin() {
  if (!_isClosing && !_isSent && !_feedbackInputField->Value().empty()) SendFeedback();
  ClosePopup();
}

void RateUsPopup::ClosePopup() {
  // The first call wins. The close button may come before the timer of the thanks, which then
  // finds the flag set.
  if (std::exchange(_isClosing, true)) return;
  // Turns the index into stars, 4 into 5, and keeps -1 for no choice.
  New<SendRateUsCommand>()->With(_rateChosen < 0 ? -1 : _rateChosen + 1).Execute();
  closeButton->SetInteractable(false);
  if (!popupAnimator) return DestroyPopup();
  DestroyAfterOutro(popupAnimator, "Popup_RateUs_Outro");
}

/*
 * Lets the player claim the day's free cookies from two places, and shows signs while a portion is
 * ready. Both places share the base's press, timer and failure handling, and add their own request
 * and look. An answer is stored in the service first and then announced through PetCollectFreebie,
 * which has the places read the service anew. One claim at a time is open across both. The signs
 * follow PetsDataUpdatedEvent and a job set for the next portion.
 */
#include "features/pets/main_screen/FreeCookies.h"

#include "core/OfLogin.h"
#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/widgets/StayPressed.h"
#include "features/notifications/NotificationManager.h"
#include "features/pets/PetsHttpCommands.h"
#include "features/pets/PetsService.h"
#include "network/httpAPICommand.h"
#include "screens/ConnectionPopups.h"
#include "sound/VoraSoundManager.h"

namespace Vora::Pets {

REGISTER_COMPONENT(FreeCookiesClaim);
REGISTER_COMPONENT(FreebiCookiesMainScreenButtonView);
REGISTER_COMPONENT(FreebiCookiesViewController);
REGISTER_COMPONENT(FreebieCookiesNotificationViewController);
REGISTER_COMPONENT(FreebieLobbyNotificationViewController);

namespace {

bool IsPortionReady() {
  return !Service().IsCollectedDailyReward();
}

// The shelf and the screen below it offer the same portion. It lives as long as the question.
std::weak_ptr<void> claimUnderWay;

// claimUnderWay owns nothing: the token lives in the response handler that captures it and expires
// with that handler's last copy, so no path has to clear a flag.
std::shared_ptr<void> BeginClaim() {
  auto claim = std::make_shared<int>();
  claimUnderWay = claim;
  return claim;
}

// Call it after the service has taken the answer: the listeners refresh from the service at once,
// and the notification is set from its new duration.
void TellCollected(const SoundControlPtr& sound) {
  Events().PetCollectFreebie.Invoke();
  PlayEffect(sound);
  Notifications::NotificationManager::Instance().SetLocalPetsStoreFreeCookiesNotification(
      Service().GetFreeCookiesDuration(), Service().GetPetsNotificationsDesign());
}

}  // namespace

// ---- Claiming

void FreeCookiesClaim::OnStart() {
  _claimButton->OnPress.Add(this, [this] {
    // With a claim open from either place, the press sends nothing and the button is held until
    // the token expires.
    if (!claimUnderWay.expired()) return StayPressedUntil([] { return claimUnderWay.expired(); });
    _claimButton->SetInteractable(false);
    Claim();
  });
  Refresh();
}

void FreeCookiesClaim::Refresh() {
  bool isReady = IsPortionReady();
  Show(isReady);
  _claimButton->SetInteractable(isReady);
  // The guid is emptied as it is handed over, so a later refresh cannot remove the same timer
  // twice.
  TimerUtils::RemoveTimer(std::exchange(_timerGuid, {}));
  if (isReady) return;
  auto offer = [this] {
    Show(true);
    _claimButton->SetInteractable(true);
  };
  // When it runs out, offer turns the button on without another look at the service.
  _timerGuid = TimerUtils::SetTimer({.timerName = "Freebie Cookies Timer",
                                     .timerType = TimerUtils::EVENT,
                                     .timeLeftInterval = Service().GetFreeCookiesDuration(),
                                     .text = _timerText,
                                     .onTimerEnded = {this, offer},
                                     .pauseOnDisable = true,
                                     .amountOfTimeParams = TimeParts()});
}

// The answer alone may be lost, and this place closed by then: the other one must not offer the same portion.
Action<> FreeCookiesClaim::OnFailure(const std::string& endpoint) {
  // Tied to the login rather than to this place, so it runs even when the place is gone; hence the
  // copied name and the tests of here. Refresh gives the button back if the portion still seems
  // ready. If the service then finds it taken, the event refreshes the places that listen;
  // otherwise the refusal is told.
  return {PresentLogin::Get(), [here = Ref(this), name = ClassNameOf(*this), endpoint] {
            log::Error("{0}: - Error Received On {1} Http Response", name, endpoint);
            if (here) here->Refresh();
            Service().LookHowItStands([here] {
              if (!IsPortionReady()) return Events().PetCollectFreebie.Invoke();
              if (here) UIlogic::TellOfRefusal();
            });
          }};
}

void FreebiCookiesMainScreenButtonView::Show(bool isReady) {
  // A reward of 5 reads "FREE x5" here and "5x" on the shelf.
  _cookiesAmountText->Set(Format("FREE x{0}", Service().DailyCookiesReward));
  _claimButton->GetObject().Parent()->SetActive(isReady);
  _timerObject->SetActive(!isReady);
}

// The portion may also be taken from the store's shelf, which opens over this screen.
void FreebiCookiesMainScreenButtonView::OnCreated() {
  Events().PetCollectFreebie.AddListener({this, [this] { Refresh(); }});
}

void FreebiCookiesMainScreenButtonView::Claim() {
  auto take = [claim = BeginClaim(),
               sound = _collectFreebieCookieSound](std::shared_ptr<UsePetDailyRewardResponse> answer) {
    Service().UpdateData(*answer);
    TellCollected(sound);
  };
  New<UsePetDailyRewardCommand>()
      ->WithResponseHandler(take)
      .WithErrorHandler(OnFailure(httpAPICommand::USE_PET_DAILY_REWARD))
      .Execute();
}

// The main screen's answer may arrive while the store is open. A claim made here keeps the button off, and refreshes
// the shelf itself.
void FreebiCookiesViewController::OnCreated() {
  Events().PetCollectFreebie.AddListener({this, [this] {
                                            if (_claimButton->IsInteractable()) Refresh();
                                          }});
}

void FreebiCookiesViewController::Show(bool isReady) {
  _cookiesAmountText->Set(Format("{0}x", Service().DailyCookiesReward));
  Get<Animator>()->SetTrigger(isReady ? "Ready" : "Timer");
}

void FreebiCookiesViewController::Claim() {
  // Refresh waits for the length of the clip, as its own trigger would cut into the collecting
  // animation.
  Action<> animate(this, [this] {
    Get<Animator>()->SetTrigger("Collect");
    After(Get<Animator>()->ClipLength("FreeCookies_Collect"), this, [this] { Refresh(); });
  });
  auto take = [claim = BeginClaim(), animate,
               sound = _collectFreebieCookieSound](std::shared_ptr<CollectPetDailyRewardResponse> answer) {
    Service().UpdateDailyCookieData(*answer);
    TellCollected(sound);
    animate();
  };
  constexpr auto Endpoint = httpAPICommand::COLLECT_PET_DAILY_REWARD;
  New<HttpCollectPetDailyRewardCommand>()
      ->WithEndpoint(Endpoint)
      .WithResponseHandler(take)
      .WithErrorHandler(OnFailure(Endpoint))
      .Execute();
}

// ---- Signs

// Nothing else tells a sign that the next portion is there.
void FreeCookiesSign::OnCreated() {
  Events().PetsDataUpdatedEvent.AddListener({this, &FreeCookiesSign::Update});
}

void FreeCookiesSign::Update() {
  // Kills the last call's job, so repeated updates leave a single one waiting. With 60000
  // milliseconds left, Update runs again in a minute, and sets another job if the portion is still
  // not ready.
  _nextPortion.Kill();
  if (!IsPortionReady())
    _nextPortion = OnDate(Clock::Utc() + std::chrono::milliseconds(Service().GetFreeCookiesDuration()), this,
                          {this, &FreeCookiesSign::Update});
  Check();
}

void FreebieCookiesNotificationViewController::Check() {
  if (!_freeCookiesSign || !_cookiesAmountText)
    return log::Error("FreebieCookiesNotificationViewController : Serialized Field Null On Inspector");
  _freeCookiesSign->SetActive(IsPortionReady());
  _cookiesAmountText->Set(Format("{0}x", Service().DailyCookiesReward));
}

void FreebieLobbyNotificationViewController::Check() {
  if (!_freeCookiesNotification)
    return log::Error("FreebieLobbyNotificationViewController: Serialized Field Null On Inspector");
  // Without a selected pet the lobby's sign stays off, even when a portion is ready.
  _freeCookiesNotification->SetActive(Service().SelectedPet && IsPortionReady());
}

}  // namespace Vora::Pets

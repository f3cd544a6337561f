/*
 * Runs the genie's visit over the album, from the intro to its end. Taps on stamps are heard once
 * the intro has played, and Select keeps the one chosen stamp, its mark, the buttons and the
 * bubble in step. Confirming posts that stamp with the genie's id, and the answer leads to Grant,
 * to a farewell or straight to End. End gives the album its buttons back and calls the callback
 * from Init, while OnAlbumClosing only plays the genie out.
 */
#include "features/albums/genie/WildGenieController.h"

#include "core/Replaced.h"
#include "core/TimeLeft.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Graphic.h"
#include "engine/records/Record.h"
#include "features/albums/AlbumHelp.h"
#include "features/albums/screens/AlbumController.h"
#include "features/albums/screens/AlbumStamp.h"
#include "features/albums/screens/AlbumStampCollection.h"
#include "kit/Collect.h"
#include "kit/PlayerWaits.h"
#include "network/HttpProvider.h"
#include "network/httpAPICommand.h"
#include "records/GameState.h"
#include "records/User.h"
#include "screens/ConnectionPopups.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(WildGenieController);
REGISTER_COMPONENT(DiamondGenieController);
REGISTER_RECORD(WildGenieController::WildGenieStampSelected);

void WildGenieController::Init(bool albumIsCompleted, Action<const Wish&> onEnd, std::string genieId,
                               const DateTime& end) {
  isAlbumCompleted = albumIsCompleted;
  onWildGenieEndCallback = std::move(onEnd);
  _genieId = std::move(genieId);

  // Rich text goes off before the player's name is filled in, so that characters in the name
  // aren't read as markup.
  WelcomeText->rich = false;
  WelcomeText->Set(Replaced(WelcomeText->Value(), "{Name}", GameState::user->fname));

  AlbumController::OnAlbumCloseEvent.Add(this, &WildGenieController::OnAlbumClosing);
  // Moving to another page drops the choice and ends the tap pause, so a stamp there can be tapped
  // at once.
  AlbumController::OnPageMovedEvent.Add(this, [this] {
    _tapPause.Kill();
    Select({}, WELCOME_TEXT);
  });
  ConfirmButton->OnPress.Add(this, &WildGenieController::OnConfirm);
  CancelButton->OnPress.Add(this, [this] {
    ToggleButtons(false);
    After(Utils::DoPressAnimation(CancelButton) / 2, this, [this] { Select({}, WELCOME_TEXT); });
  });
  Select({}, WELCOME_TEXT);
  // A date without a time zone mark is read as UTC. Without a date no job is set, and the genie
  // has no time limit here.
  if (end) _timeOut = OnDate(end.Utc(DateTime::Unmarked::IsUtc), this, {this, &WildGenieController::OnTimeOut});
  PlayIntro();
}

void WildGenieController::PlayIntro() {
  ControllerAnimator->SetTrigger(START);
  After(Utils::GetAnimationDuration(ControllerAnimator, "WildGenie_AlbumExperience_Outro"), this, [this] {
    GenieAnimator->SetTrigger(START);
    After(Utils::GetAnimationDuration(GenieAnimator, "WildGenie_Character_Intro"), this,
          [this] { AlbumStamp::OnStampButtonClicked.Add(this, &WildGenieController::OnStampButtonClickedHandler); });
  });
}

// ---- Choosing

void WildGenieController::OnStampButtonClickedHandler(AlbumStamp& stamp) {
  if (_tapPause || _farewell) return;
  // The job does nothing itself. While it runs, the check above turns further taps away, so a
  // quick double tap doesn't choose a stamp and drop it again.
  _tapPause = After(1, this, [] {});
  bool isOfItsKind = AlbumController::GetGenieTypeForStampType(stamp.GetStampData()->stampType) == GenieType();
  // In an unfinished album the stamp must suit this kind of genie and still be missing. A finished
  // album lifts both rules, so there a collected stamp can be chosen too.
  if (!isAlbumCompleted && (!isOfItsKind || stamp.IsCollected())) return Select({}, ALREADY_OWN_STAMP_TEXT);
  // A second tap on the chosen stamp takes the choice back.
  selectedAlbumStamp.Get() == &stamp ? Select({}, WELCOME_TEXT) : Select(stamp, CONFIRM_TEXT);
}

// The old mark goes before the new one is set, so at most one stamp carries it. An empty stamp
// means no choice and turns both buttons off.
void WildGenieController::Select(const Ref<AlbumStamp>& stamp, std::string_view bubble) {
  if (selectedAlbumStamp) selectedAlbumStamp->ToggleGenieMarkOnStamp(false);
  selectedAlbumStamp = stamp;
  if (stamp) stamp->ToggleGenieMarkOnStamp(true);
  ToggleButtons(bool(stamp));
  // A trigger left from a quick change of choice could otherwise bring up an older bubble after
  // this one.
  BubbleTextAnimator->ResetAllTriggers();
  BubbleTextAnimator->SetTrigger(bubble);
}

void WildGenieController::ToggleButtons(bool areOn) {
  SetButtonsInteractable({ConfirmButton, CancelButton}, areOn);
}

// ---- The wish

void WildGenieController::OnConfirm() {
  // From here the server's answer decides, so the time limit must not send the genie away while
  // the wish is under way.
  _timeOut.Kill();
  ToggleButtons(false);
  AlbumController::ToggleButtonsInteractionEvent(false);
  After(Utils::DoPressAnimation(ConfirmButton) / 2, this, {this, &WildGenieController::RequestGenieWish});
}

void WildGenieController::RequestGenieWish() {
  // A tap during the request could otherwise change the choice, and Grant would add the wish to
  // the wrong stamp.
  AlbumStamp::OnStampButtonClicked.RemoveAllOf(this);
  // The choice can still be dropped between the press and this call, by a page move or another tap
  // on the stamp. Then nothing is posted.
  if (!selectedAlbumStamp) {
    log::Error("WildGenieController: Can't request GenieWish since 'selectedAlbumStamp' is NULL!!!");
    return End(nullptr);
  }
  selectedAlbumStamp->ToggleSelectedByWildGenie(true);
  selectedAlbumStamp->ToggleGenieMarkOnStamp(false);
  auto body = std::make_shared<WildGenieStampSelected>();
  body->stampId = selectedAlbumStamp->GetStampID();
  body->genieId = _genieId;
  // The handler owns the PlayerWaits object, so the wait lasts as long as the handler does.
  auto take = [this, wait = PlayerWaits()](auto wish, auto error) { onGenieStampUsedResponse(wish, error); };
  HttpProvider::PostData<objectLogic::GenieStampUsedResponse>(httpAPICommand::USE_GENIE_STAMP_NEW, body,
                                                              http::requestType::Cached)
      ->onResult({this, take})
      ->Send();
}

// An HTTP error comes before the answer's own error text. An answer with no error text and
// isSuccess false is a plain no and gets a farewell. With neither answer nor error the problem is
// empty, but wish is null, so both early returns are passed over and the visit ends as a failure.
void WildGenieController::onGenieStampUsedResponse(Wish wish, std::shared_ptr<objectLogic::HttpAPIError> error) {
  std::string problem = error ? error->ToString() : wish ? wish->error.value_or("") : "";
  if (problem.empty() && wish && wish->isSuccess) return Grant(wish);
  if (problem.empty() && wish) {  // an envelope that waits to be opened holds it
    // End gives the buttons back as well, but it comes only after the seconds of the farewell.
    AlbumController::ToggleButtonsInteractionEvent(true);
    return SayFarewell("That one you have, or it is beyond my magic. Call me again!");
  }
  log::Error("WildGenieController: Error in 'onGenieStampUsedResponse' -> ex: " + problem);
  End(nullptr);
  // A refusal is shown for an answer that carries an error text, or for an error marked
  // isHttpAPIError. Other failures end without it.
  if (wish || (error && error->isHttpAPIError)) UIlogic::TellOfRefusal();
  AlbumHelp::Refresh();  // only the answer may have been lost
}

void WildGenieController::Grant(const Wish& wish) {
  // Emptying the field first keeps a later Select from touching the granted stamp.
  if (auto stamp = std::exchange(selectedAlbumStamp, {})) {
    ++stamp->GetStampData()->count;
    stamp->GetInParents<AlbumStampCollection>()->SendDisplayedStampsIDsToServer({wish->stampId});
    // The job is tied to the stamp and not to the genie, whose own end is timed separately below.
    After(1.5, stamp, [stamp] {
      stamp->setForStampDisplay(true);
      stamp->PlayCollectAnimation();
    });
  }
  GenieAnimator->SetTrigger(WISH);
  AlbumHelp::PlayAfter(0.5, this, WildGenieConfirmSound, 0.6f);
  After(Utils::GetAnimationDuration(GenieAnimator, "WildGenie_Character_MakeAWish"), this, [this, wish] { End(wish); });
}

// CloseGenie marks the visit as closing, so a late time-out, farewell or album close does nothing
// more. The callback comes last, when the album's buttons work again.
void WildGenieController::End(const Wish& wish) {
  AlbumController::OnPageMovedEvent.RemoveAllOf(this);
  CloseGenie(0);
  AlbumController::ToggleButtonsInteractionEvent(true);
  onWildGenieEndCallback(wish);
}

// The wish is lost, and the player is looking for a stamp.
void WildGenieController::OnTimeOut() {
  if (!isClosingGenie) SayFarewell("Time's up! My magic has faded.");
}

// The words replace the welcome text, which the Text1 bubble then shows. While _farewell waits,
// taps on stamps are ignored.
void WildGenieController::SayFarewell(const char* words) {
  constexpr double SecondsToRead = 4;
  WelcomeText->Set(words);
  Select({}, WELCOME_TEXT);
  _farewell = After(SecondsToRead, this, [this] {
    // The album may have closed while the words were being read, and the outro must not start
    // twice.
    if (isClosingGenie) return;
    AlbumStamp::OnStampButtonClicked.RemoveAllOf(this);
    GenieAnimator->SetTrigger(END);
    End(nullptr);
    AlbumHelp::Refresh();
  });
}

void WildGenieController::OnAlbumClosing() {
  if (isClosingGenie) return;
  ToggleButtons(false);
  GenieAnimator->SetTrigger(END);
  CloseGenie(Utils::GetAnimationDuration(GenieAnimator, "WildGenie_Character_Outro"));
}

void WildGenieController::CloseGenie(float delay) {
  isClosingGenie = true;
  // Touches stop at once, even when the fade waits for the character's outro.
  Get<FadeGroup>()->takesTouches = false;
  After(delay, this, [this] { ControllerAnimator->SetTrigger(END); });
}

/*
 * Shows the rank a player reached and counts up the prize, which is collected on the way out.
 * ClosePopup therefore runs in two passes: the first sends the collect command, and that command's
 * success or error handler calls it again to play the outro. The button and a failed start lead
 * into the same ClosePopup.
 */
#include "features/tournaments/TournamentResultsPopup.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "features/tournaments/CollectTournamentScoreCommand.h"
#include "player/balance/CollectCoins.h"
#include "records/sales/PrizePopups.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(TournamentResultsPopup);

namespace {

constexpr const char* RANK_STRING_FORMAT =
    "You are ranked<color=#00F0FF> #<size=160%><voffset=-0.1em>{0} <size=100%><voffset=-00em><color=#fff>in the "
    "Tournament!";
constexpr float CountSeconds = 3;

}  // namespace

void CollectTournamentPrizeAndClose(const std::string& uniqID, const Ref<PopupBase>& popup) {
  Action<> close(popup.Get(), &PopupBase::ClosePopup);
  auto ShowWiningAndClosePopup = [close,
                                  from = Ref<Object>(popup->GetObject())](CollectTournamentScoreCommand::Win win) {
    // Pays before closing; the source object was captured when the request began.
    PayWin(*win, from);
    close();
  };
  New<CollectTournamentScoreCommand>()
      ->With(uniqID)
      .WithResponseHandler(ShowWiningAndClosePopup)
      .WithErrorHandler(close)
      .Execute();
}

// The catch covers the whole body, so an exception from any step closes the pop-up instead of
// leaving it half filled.
void TournamentResultsPopup::initPopup(const AnyData& data) try {
  // Connected before the data is looked at, so a pop-up without data can still be closed by its
  // button.
  _amazingButton->OnPress.AddOnly(this, &TournamentResultsPopup::ClosePopup);
  _tournamentPrizeData = data.As<objectLogic::TournamentPrizePopup>();
  if (!_tournamentPrizeData) return;
  Get<Animator>()->SetTrigger(START);
  SetTournamentPopupData();
  ActivateRunningCoins();
} catch (const std::exception& failure) {
  log::Error("{0}: Failed init popup winner tournament, ex -> {1}", "TournamentResultsPopup", ExceptionText(failure));
  ClosePopup();
}

void TournamentResultsPopup::SetTournamentPopupData() {
  _rankText->Set(Format(RANK_STRING_FORMAT, _tournamentPrizeData->rank));
  if (_tournamentName) _tournamentName->Set(_tournamentPrizeData->tournamentName);
}

void TournamentResultsPopup::ActivateRunningCoins() {
  Utils::TweenTextEffect(_coinsAmount, _tournamentPrizeData->prize, CountSeconds, 0,
                         {this, [this] { CheckForAutoClose(); }});
}

// The prize is the player's, also when it closes by itself.
void TournamentResultsPopup::ClosePopup() {
  _amazingButton->SetInteractable(false);
  // std::exchange gives the old value: false on the first pass, which sends the request and
  // returns, and true on the next, which goes on to the outro. Without the flag each close would
  // send another request.
  if (!std::exchange(_isCollecting, true))
    return CollectTournamentPrizeAndClose(_tournamentPrizeData ? _tournamentPrizeData->uniqID : "", this);
  DestroyAfterOutro(Get<Animator>(), "TournamentsResults_Outro");
}

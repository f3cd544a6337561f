#include "features/tournaments/TournamentResultsPopup.h"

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
  auto pay = [close, from = Ref<Object>(popup->GetObject())](CollectTournamentScoreCommand::Win win) {
    PayWin(*win, from);
    close();
  };
  New<CollectTournamentScoreCommand>()->With(uniqID).WithResponseHandler(pay).WithErrorHandler(close).Execute();
}

void TournamentResultsPopup::initPopup(const AnyData& data) {
  _amazingButton->OnPress.AddOnly(this, &TournamentResultsPopup::OnCloseButtonClicked);
  auto result = data.As<objectLogic::TournamentPrizePopup>();
  if (!result) return;
  _uniqID = result->uniqID;
  Get<Animator>()->SetTrigger(START);
  _rankText->Set(Format(RANK_STRING_FORMAT, result->rank));
  if (_tournamentName) _tournamentName->Set(result->tournamentName);
  Utils::TweenTextEffect(_coinsAmount, result->prize, CountSeconds, 0, {this, [this] { CheckForAutoClose(); }});
}

void TournamentResultsPopup::OnCloseButtonClicked() {
  _amazingButton->SetInteractable(false);
  CollectTournamentPrizeAndClose(_uniqID, this);
}

void TournamentResultsPopup::ClosePopup() {
  _amazingButton->SetInteractable(false);
  DestroyAfterOutro(Get<Animator>(), "TournamentsResults_Outro");
}

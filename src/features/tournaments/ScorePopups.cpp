/*
 * Shows a prize and collects it, in three variants over one base. Each variant unpacks its own
 * data, passes amount and id to the base, and destroys itself when the data is of another kind.
 * The button later sends the stored id; the league and champion variants go through the base's
 * request, the tournament one through a shared function. Leaving is a slide upwards, after which
 * the pop-up exits.
 */
#include "features/tournaments/ScorePopups.h"

#include "core/Replaced.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"
#include "features/tournaments/TournamentResultsPopup.h"
#include "network/httpAPICommand.h"
#include "player/balance/CollectCoins.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/sales/PrizePopups.h"

REGISTER_COMPONENT(ScorePopup);
REGISTER_COMPONENT(TournamentScoreController);
REGISTER_COMPONENT(LeagueScoreController);
REGISTER_COMPONENT(CofdScoreController);

void ScorePopup::ShowPrize(std::int64_t coins, const std::string& id) {
  // Kept for the button press, which sends it to name the prize being collected.
  uniqID = id;
  Prize->Set(ToText(coins, "N0"));
  // The text comes from the title itself, so it must still hold the "{name}" mark.
  Title->Set(Replaced(Title->Value(), "{name}", GameState::user->fname));
}

void ScorePopup::CollectFrom(const char* endpoint, const char* complaint) {
  CollectCoins({.endpoint = endpoint,
                .body = std::make_shared<objectLogic::UniqueIdData>(uniqID),
                .buttons = {GetButton},
                .untilPaid = true,
                .onCollected = {this, [this](auto) { ClosePopup(); }},
                .onFailed = {this, &ScorePopup::ClosePopup},
                .failureTexts = {.transport = "Error -> ", .noAnswer = complaint, .refused = complaint}},
               BgImage->GetObject());
}

void ScorePopup::PlayParticles() {
  if (Particles) Particles->Play();
}

void ScorePopup::ClosePopup() {
  // A second call while the pop-up is already sliding away returns here, so OnExit isn't scheduled
  // twice.
  if (std::exchange(_isLeaving, true)) return;
  GetButton->SetInteractable(false);
  if (Particles) Particles->Stop();
  Tween::MoveLocalBy(BgImage->GetObject(), {0, 1300}, 0.5).Ease(Ease::InBack).OnDone({this, &ScorePopup::OnExit});
}

// The try covers the whole body: whatever throws while the texts are set, the pop-up is destroyed
// and not left half filled.
void TournamentScoreController::initPopup(const AnyData& data) try {
  auto tournamentPrizePopup = data.As<objectLogic::TournamentPrizePopup>();
  if (!tournamentPrizePopup) {
    log::Error("TournamentScoreController: Error opening popup, 'TournamentPrizePopup' is NULL!!!");
    return DestroyPopup();
  }
  ShowPrize(tournamentPrizePopup->prize, tournamentPrizePopup->uniqID);
  Rank->Set(Format("#{0}", tournamentPrizePopup->rank));
  TournamentName->Set("You won your first LEAGUE OF STARS Points! " + tournamentPrizePopup->tournamentName);
} catch (const std::exception& failure) {
  log::Error("{0}: Error opening popup! ex -> {1}", "TournamentScoreController", ExceptionText(failure));
  DestroyPopup();
}

void TournamentScoreController::CollectTournamentPrize() {
  // Turned off before the request, so a second press can't send the same id again.
  GetButton->SetInteractable(false);
  CollectTournamentPrizeAndClose(uniqID, this);
}

void LeagueScoreController::initPopup(const AnyData& data) {
  auto result = data.As<objectLogic::leagueScorePopup>();
  result ? ShowPrize(result->totalWin, result->uniqID) : DestroyPopup();
}

void LeagueScoreController::CollectLeaguePrize() {
  // Without an id no request is sent; the pop-up just logs and closes.
  if (!uniqID.empty()) return CollectFrom(httpAPICommand::COLLECT_LEAGUE_SCORE, "Error Collecting League prize. ex: ");
  log::Error("LeagueScoreController: Can't collect rewards for LeagueOfStars since 'uniqID' is missing!");
  ClosePopup();
}

void CofdScoreController::initPopup(const AnyData& data) {
  auto cotdPrizePopup = data.As<objectLogic::CotdPrizePopup>();
  cotdPrizePopup ? ShowPrize(cotdPrizePopup->totalWin, cotdPrizePopup->uniqID) : DestroyPopup();
}

void CofdScoreController::CollectCotdPrize() {
  CollectFrom(httpAPICommand::COLLECT_COTD_SCORE, "Error Collecting cotd prize. ex: ");
}

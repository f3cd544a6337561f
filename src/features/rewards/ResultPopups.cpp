/*
 * Turns result records from the server into pop-ups, by two ways. Socket pushes arrive as a base
 * record that a handler casts to its own type, while results that came with the login arrive
 * through the kinds set on ServerPopups. Both ways end in the same helpers and differ mainly in
 * the SHOW_POPUP_STATE that they pass. Tournament, champion and plain promotion results are first
 * checked by name and uniqID, so that one told before is not shown again.
 */
#include "features/rewards/ResultPopups.h"

#include "core/Extensions.h"
#include "core/log.h"
#include "features/league/LeagueOfStarsService.h"
#include "features/rewards/RafflePopup.h"
#include "features/survivor/TournamentRoyalCommands.h"
#include "kit/ToldOnce.h"
#include "network/socketProvidor.h"
#include "records/ShownScene.h"
#include "selling/sales/ServerPopups.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

using objectLogic::CotdPrizePopup;
using objectLogic::leagueScoreData;
using objectLogic::leagueScorePopup;
using objectLogic::PromoScorePopup;
using objectLogic::TournamentPrizePopup;
using enum SHOW_POPUP_STATE;

namespace {

template <class Result>
void Show(const char* name, const std::string& templateName, const Shared<Result>& result, SHOW_POPUP_STATE state) {
  // Asked before the pop-up is built, so a repeated result adds nothing to the queue. The name is
  // part of the question, which keeps the ids of one kind apart from those of another.
  if (IsToldBefore(name, result->uniqID)) return;
  PopupManager::ShowPopupByState(Won(Popup::New()
                                         ->WithName(name)
                                         ->WithPrefabResourcePath("prefab/popups/" + templateName)
                                         ->WithData(result)
                                         ->WithNotification(PopupShowNotification::All)
                                         ->WithBlackBackground(true)),
                                 state);
}

void ShowChampion(const Shared<CotdPrizePopup>& result, SHOW_POPUP_STATE state) {
  Show("CHAMPION_OF_THE_DAY_SCORE", "CollectCoinsPopup", result, state);
}

// Takes two states because the raffle opens through a command that fetches its package, while the
// others go straight to Show. The lobby, for example, passes ADD_AND_SHOW for the raffle and
// ADD_POPUP for the rest.
void ShowPromotion(const Shared<PromoScorePopup>& result, SHOW_POPUP_STATE ofRaffle, SHOW_POPUP_STATE ofOthers) {
  // The record holds the type as a plain number, hence the cast; a number other than this one gets
  // the coin pop-up.
  if (result->promoyType == static_cast<int>(objectLogic::PROMO_TYPE::MULTIPLE_YOUR_WIN))
    New<OpenRaffleSalePopupCommand>(result)->WithPopupOpenState(ofRaffle).Execute();
  else
    Show("SCORE", "CollectCoinsPopup", result, ofOthers);
}

void ShowLeague(const objectLogic::LeagueResult& result) {
  auto data = Shared<leagueScoreData>::New();
  // Assigns just the LeagueResult part of the new record; what leagueScoreData adds to it keeps
  // its initial values.
  static_cast<objectLogic::LeagueResult&>(*data) = result;
  LeagueOfStarsService::Instance().OpenResultsPopup(data);
}

void Complain(const char* what, const std::string& reason) {
  log::Error("{0}: Error showing {1} result popup, ex -> {2}", "DynamicPopup", what, reason);
}

}  // namespace

void ResultPopups::ListenToPushes() {
  // The slots are assigned and not added to, so running this again does not pile up handlers that
  // would show a result twice.
  socketProvidor::socketDelegate(socketDelegateEnum::SEND_TOURNAMENT_SCORE) = &ShowTournamentScore;
  socketProvidor::socketDelegate(socketDelegateEnum::SEND_COTD_SCORE) = &ShowCotdScore;
  socketProvidor::socketDelegate(socketDelegateEnum::SEND_LEAGUE_SCORE) = &ShowLeagueOfStarsResultPopup;
  socketProvidor::socketDelegate(socketDelegateEnum::SEND_SALES_PROMO_COLLECT_TO_CLIENT) = &ShowPromoScore;
}

void ResultPopups::AddKindsOfLobby() {
  ServerPopups::SetKind<TournamentPrizePopup>(PopupKind::TournamentPrize, [](auto result) {
    // The royal pop-ups take no state, so ADD_POPUP reaches the ordinary tournaments alone.
    result->isTournamentRoyal ? ShowTournamentRoyalResultPopup(result) : ShowTournamentResultsPopup(result, ADD_POPUP);
  });
  ServerPopups::SetKind<CotdPrizePopup>(PopupKind::CotdPrizePopup,
                                        [](auto result) { ShowChampion(result, ADD_POPUP); });
  // The raffle's package may come when the queue has run dry.
  ServerPopups::SetKind<PromoScorePopup>(PopupKind::PromoScore,
                                         [](auto result) { ShowPromotion(result, ADD_AND_SHOW, ADD_POPUP); });
  ServerPopups::SetKind<leagueScorePopup>(PopupKind::LeagueScore, [](auto) {});  // the league has its own in the login
}

void ResultPopups::ShowTournamentScore(Payload payload, Error) {
  auto result = std::dynamic_pointer_cast<TournamentPrizePopup>(payload);
  // The cast gives null both for an empty payload and for a record of another type, and either is
  // dropped silently.
  if (!result) return;
  result->isTournamentRoyal ? ShowTournamentRoyalResultPopup(result)
                            : ShowTournamentResultsPopup(result, ADD_GLOBAL_POPUP);
}

void ResultPopups::ShowTournamentRoyalResultPopup(const Shared<TournamentPrizePopup>& result) {
  using namespace Vora::TournamentRoyal;
  // This path does not pass through Show, so it has to ask for itself whether the result was told.
  if (IsToldBefore("TOURNAMENT_ROYAL_END", result->uniqID)) return;
  // Rank 1 is the win; every other number opens the lose pop-up.
  if (result->rank == 1)
    New<OpenTournamentRoyalWinPopupCommand>()->With(result).Execute();
  else
    New<OpenTournamentRoyalLosePopupCommand>()->With(result).Execute();
}

void ResultPopups::ShowTournamentResultsPopup(const Shared<TournamentPrizePopup>& result, SHOW_POPUP_STATE showState) {
  if (result->isWildTournament)
    Show("WILD_TOURNAMENT_SCORE", "WildTournamentResultsPopup", result, showState);
  else
    Show("TOURNAMENT_SCORE", "TournamentResultsPopup", result, showState);
}

void ResultPopups::ShowCotdScore(Payload payload, Error) {
  if (auto result = std::dynamic_pointer_cast<CotdPrizePopup>(payload)) ShowChampion(result, ADD_GLOBAL_POPUP);
}

void ResultPopups::ShowPromoScore(Payload payload, Error error) {
  if (error) return Complain("PromoScore", error->ToString());
  // In a slot a plain promotion is added as a global pop-up, and in other scenes it opens at once.
  // The raffle is added globally in both cases.
  if (auto result = std::dynamic_pointer_cast<PromoScorePopup>(payload))
    ShowPromotion(result, ADD_GLOBAL_POPUP, ShownScene::IsSlot() ? ADD_GLOBAL_POPUP : OPEN_IMMEDIATELY);
}

void ResultPopups::ShowLeagueOfStarsResultPopup(Payload payload, Error error) {
  if (error) return Complain("LeagueOfStars", error->ToString());
  // The payload may be null here, so it is tested before its error is read, and the text is tested
  // for content before it is dereferenced.
  if (payload && StringExtensions::HasContent(payload->error)) return Complain("LeagueOfStars", *payload->error);
  if (auto result = std::dynamic_pointer_cast<objectLogic::LeagueResult>(payload)) ShowLeague(*result);
}

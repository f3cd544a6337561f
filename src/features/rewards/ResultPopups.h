// Turns the results of tournaments, leagues and promotions into pop-ups: at once when they are pushed, or in the lobby
// when they came with the login.
#pragma once

#include "records/sales/PrizePopups.h"
#include "ui/Popup.h"

class ResultPopups {
 public:
  static void ListenToPushes();
  static void AddKindsOfLobby();

  static void ShowTournamentRoyalResultPopup(const Shared<objectLogic::TournamentPrizePopup>& result);
  static void ShowTournamentResultsPopup(const Shared<objectLogic::TournamentPrizePopup>& result,
                                         SHOW_POPUP_STATE showState);

 private:
  using Payload = std::shared_ptr<convertableObjects>;
  using Error = std::shared_ptr<objectLogic::SocketAPIerror>;

  static void ShowTournamentScore(Payload payload, Error error);
  static void ShowCotdScore(Payload payload, Error error);
  static void ShowPromoScore(Payload payload, Error error);
  static void ShowLeagueOfStarsResultPopup(Payload payload, Error error);
};

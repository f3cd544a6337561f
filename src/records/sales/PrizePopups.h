// Prizes that the server has decided, and that wait in a pop-up until they are collected.
#pragma once

#include "records/design/PopupDesign.h"
#include "records/sales/PopupObject.h"

namespace objectLogic {

// The name is enough here, because prizes are held only through Shared.
struct AvailablePrizesData;

// Numbered by position from NOT_SET = 0 to GENERAL = 8, so an entry put in between shifts those
// after it. The names count too, since CollectCoinsPopup::subType holds one as text.
BOOST_DEFINE_ENUM_CLASS(COLLECT_COINS_POPUP_TYPE, NOT_SET, TOURNAMENT_PRIZE, LEAGUE_SCORE, COTD_SCORE,
                        PROMO_BUX_X_GET_Y, PROMO_MULTIPLE_TOUR_WIN, WELCOME_POPUP, PUNCHES_CARD, GENERAL)

enum class PROMO_TYPE {
  // The numbers are written out and have a gap from 3 to 7. They are compared with the plain int
  // promoyType, so they must stay as they are: 8 is the claw.
  BUY_X_GET_Y = 1,
  MULTIPLE_YOUR_WIN = 2,
  BUY_X_GET_Y_CLAW = 8,
  BUY_X_GET_Y_GUARANTEED_STAMP = 9,
  BUY_X_GET_Y_ORNAMENT = 10
};

// Names the prize that is collected.
struct UniqueIdData : convertableObjects {
  // The text is taken by value and moved in. Without an argument the id is empty and names no
  // prize.
  explicit UniqueIdData(std::string uniqID = {}) : uniqID(std::move(uniqID)) {}
  std::string uniqID;
  BOOST_DESCRIBE_CLASS(UniqueIdData, (convertableObjects), (uniqID), (), ())
};

// Champion of the day.
struct CotdPrizePopup : PopupObject {
  // Sets the kind that PopupObject would otherwise leave at general.
  CotdPrizePopup() : PopupObject(objectLogic::PopupType::CotdPrizePopup) {}
  std::string groupID, groupName;
  std::int64_t totalWin = 0;
  std::string uniqID;
  int club = 0;
  BOOST_DESCRIBE_CLASS(CotdPrizePopup, (PopupObject), (groupID, groupName, totalWin, uniqID, club), (), ())
};

// Can bring a coin amount in prize and further prizes in availablePrizes; the list may be empty,
// so neither stands in for the other.
struct TournamentPrizePopup : PopupObject {
  TournamentPrizePopup() : PopupObject(objectLogic::PopupType::TournamentPrize) {}
  int guid = 0;
  std::string tournamentID, tournamentByLevelID, tournamentName;
  int rank = 0;
  std::int64_t prize = 0;
  std::string uniqID;
  bool isWildTournament = false, isTournamentRoyal = false;
  std::vector<Shared<AvailablePrizesData>> availablePrizes;
  BOOST_DESCRIBE_CLASS(TournamentPrizePopup, (PopupObject),
                       (guid, tournamentID, tournamentByLevelID, tournamentName, rank, prize, uniqID, isWildTournament,
                        isTournamentRoyal, availablePrizes),
                       (), ())
};

// A league's result comes as a pop-up with the login, and as a push.
struct LeagueResult {
  // There is no convertableObjects base here on purpose of the two types below: each already gets
  // one by its other base, and a second would make the conversion to it ambiguous.
  std::string leagueName;
  int leagueID = 0, rank = 0;
  std::int64_t totalWin = 0;
  int prizeUSD = 0;
  std::string uniqID;
  std::vector<Shared<AvailablePrizesData>> availablePrizes;
  // A separate list from availablePrizes; nothing here keeps the two equally long.
  std::vector<int> availablePrizesIds;
  BOOST_DESCRIBE_CLASS(LeagueResult, (),
                       (leagueName, leagueID, rank, totalWin, prizeUSD, uniqID, availablePrizes, availablePrizesIds),
                       (), ())
};

// Adds no fields of its own: the kind and the content come from PopupObject, the result from
// LeagueResult. Both bases must stay in the description, or their fields drop out of it.
struct leagueScorePopup : PopupObject, LeagueResult {
  leagueScorePopup() : PopupObject(objectLogic::PopupType::LeagueScore) {}
  BOOST_DESCRIBE_CLASS(leagueScorePopup, (PopupObject, LeagueResult), (), (), ())
};

// The same result without the pop-up envelope, so it has neither PopupType nor object. Code that
// takes a LeagueResult can handle both forms.
struct leagueScoreData : convertableObjects, LeagueResult {
  BOOST_DESCRIBE_CLASS(leagueScoreData, (convertableObjects, LeagueResult), (), (), ())
};

// What a sale's promotion has brought.
struct PromoScorePopup : PopupObject {
  // No constructor sets the kind, so PopupType stays general; tell this record by its type.
  std::string promoName, promoId;
  std::int64_t totalWin = 0, orginalWin = 0;
  int multiple = 0;
  std::string uniqID;
  int promoyType = 0;  // one of PROMO_TYPE
  BOOST_DESCRIBE_CLASS(PromoScorePopup, (PopupObject),
                       (promoName, promoId, totalWin, orginalWin, multiple, uniqID, promoyType), (), ())
};

// Made by the game itself.
struct GeneralPopup : PopupObject {
  // With one argument the type stays NOT_SET: GeneralPopup(500) has totalWin 500, and PopupType is
  // general in either case. explicit stops a bare amount from becoming a pop-up.
  explicit GeneralPopup(std::int64_t totalWin = 0, COLLECT_COINS_POPUP_TYPE type = COLLECT_COINS_POPUP_TYPE::NOT_SET)
      : totalWin(totalWin), CollectCoinsPopupType(type) {}
  std::int64_t totalWin;
  COLLECT_COINS_POPUP_TYPE CollectCoinsPopupType;
  BOOST_DESCRIBE_CLASS(GeneralPopup, (PopupObject), (totalWin, CollectCoinsPopupType), (), ())
};

// How the pop-up looks for one kind of prize.
struct CollectCoinsPopup : PopupObject {
  // The kind is fixed here, while type and subType say which prize the look is for.
  CollectCoinsPopup() : PopupObject(objectLogic::PopupType::CollectCoins) {}
  std::string type;
  std::string subType;  // the name of a COLLECT_COINS_POPUP_TYPE
  std::vector<Shared<GeneralText>> texts;
  // The image and both buttons are null until filled in, so test each before drawing it.
  Shared<PopupBackgroundImage> image;
  Shared<BuyButton> buttonAction;
  Shared<GeneralText> buttonClose;
  BOOST_DESCRIBE_CLASS(CollectCoinsPopup, (PopupObject), (type, subType, texts, image, buttonAction, buttonClose), (),
                       ())
};

}  // namespace objectLogic

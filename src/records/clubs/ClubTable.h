// The server's table of the coin clubs, and what is asked about them over the socket.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

// The declaration is enough here, because GetUserPopup holds no more than a pointer to it.
struct SalePopup;

// With the default id of 0 this stands for no subscription, whatever endTime says.
struct CurrentClubSubscription {
  std::int64_t endTime = 0;
  int id = 0;  // from 1 on, the player holds one
  BOOST_DESCRIBE_CLASS(CurrentClubSubscription, (), (endTime, id), (), ())
};

}  // namespace objectLogic

namespace PqnClubs {

// A band of balances, both ends left out, whose entering brings a pop-up.
struct UserClubNotification {
  std::string type;  // "rise" or "drop"
  // With 100 and 200, a balance of 150 is inside the band, while 100 and 200 themselves are not.
  std::int64_t voraCoinsStart = 0, voraCoinsEnd = 0;
  std::string text, popupKeyUnity;
  BOOST_DESCRIBE_CLASS(UserClubNotification, (), (type, voraCoinsStart, voraCoinsEnd, text, popupKeyUnity), (), ())
};

// Carries no band and no text, unlike UserClubNotification, just the key of the pop-up.
struct UserDropNotification {
  std::string popupKeyUnity;
  BOOST_DESCRIBE_CLASS(UserDropNotification, (), (popupKeyUnity), (), ())
};

// One benefit.
struct UserClubClientData {
  // The value is text as well, so it is for showing and not for calculating.
  std::string title, value, text;
  BOOST_DESCRIBE_CLASS(UserClubClientData, (), (title, value, text), (), ())
};

struct UserClubs {
  int id = 0;
  std::string type, storeStyle;
  // With 1000 and 5000, balances from 1000 to 4999 belong to this club and 5000 no longer does.
  std::int64_t minVoraCoins = 0, maxVoraCoins = 0;  // the second is outside
  // These default to 0 and not to 1, so one that the table leaves out would turn a product into 0.
  int multiple = 0, levelUpMultiple = 0, minBetMultiple = 0, maxBetMultiple = 0, slotsDefaultBetMultiple = 0;
  std::int64_t retentionDailyBonus = 0;
  int daysToOfferDeal = 0;
  std::vector<UserClubNotification> notifications;
  // Null when the table gives this club no such pop-up.
  Shared<UserDropNotification> dropNotification;
  std::vector<UserClubClientData> clientData;
  BOOST_DESCRIBE_CLASS(UserClubs, (),
                       (id, type, storeStyle, minVoraCoins, maxVoraCoins, multiple, levelUpMultiple, minBetMultiple,
                        maxBetMultiple, slotsDefaultBetMultiple, retentionDailyBonus, daysToOfferDeal, notifications,
                        dropNotification, clientData),
                       (), ())
};

struct ManagerClubsDataForClient : convertableObjects {
  std::vector<UserClubs> clubs;
  // Three of these are named for seconds and the last for hours, so convert before comparing them.
  int clubRiseNotificationLimitSeconds = 0, clubDropNotificationLimitSeconds = 0,
      clubChangeNotificationLimitSeconds = 0, currentTTL_equalsInHRS = 0;
  bool openToAll = false;
  BOOST_DESCRIBE_CLASS(ManagerClubsDataForClient, (convertableObjects),
                       (clubs, clubRiseNotificationLimitSeconds, clubDropNotificationLimitSeconds,
                        clubChangeNotificationLimitSeconds, currentTTL_equalsInHRS, openToAll),
                       (), ())
};

// The question and its answer.
struct GetUserPopup : convertableObjects {
  std::string popupKey;
  // Stays null in the question, which needs popupKey alone; test it in the answer too.
  Shared<objectLogic::SalePopup> popup;
  BOOST_DESCRIBE_CLASS(GetUserPopup, (convertableObjects), (popupKey, popup), (), ())
};

struct UserClub {
  int id = 0, maxClubId = 0;
  // Two things mean that there is no subscription: a null pointer, and a record whose id is below
  // 1. Check both.
  Shared<objectLogic::CurrentClubSubscription> currentClubSubscription;
  BOOST_DESCRIBE_CLASS(UserClub, (), (id, maxClubId, currentClubSubscription), (), ())
};

// Wraps the club in the common base, which gives the answer an error text and an arrival order
// that UserClub lacks.
struct UserClubResponse : convertableObjects {
  Shared<UserClub> club;
  BOOST_DESCRIBE_CLASS(UserClubResponse, (convertableObjects), (club), (), ())
};

}  // namespace PqnClubs

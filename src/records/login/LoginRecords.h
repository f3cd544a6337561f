// How the game and its server agree on who is playing: first who the device or account is, then everything about the
// player.
#pragma once

#include "records/clubs/Club.h"
#include "records/login/LoginPref.h"
#include "records/player/BalanceRecords.h"
#include "records/player/LevelRecords.h"

namespace objectLogic {

// Parts that belong to features. Until a feature registers its type, the part only keeps its JSON.
struct DynamicPopup;
struct IAPstore;
struct User;

// ---- What the attribution service knows of the installation ----

struct AttributionData {
  std::string adid, network, adgroup, campaign, creative, clickLabel, trackerName, trackerToken, costType;
  std::optional<double> costAmount;
  std::string costCurrency, fbInstallReferrer;
  BOOST_DESCRIBE_CLASS(AttributionData, (),
                       (adid, network, adgroup, campaign, creative, clickLabel, trackerName, trackerToken, costType,
                        costAmount, costCurrency, fbInstallReferrer),
                       (), ())
};
struct AdjustDataChange : convertableObjects {
  Shared<AttributionData> adjustData;
  BOOST_DESCRIBE_CLASS(AdjustDataChange, (convertableObjects), (adjustData), (), ())
};
// Goes along with every later event.
struct AttributionParameter {
  std::string key, value;
  BOOST_DESCRIBE_CLASS(AttributionParameter, (), (key, value), (), ())
};

// ---- The first step: who is there? ----

struct mobileGuest {
  std::string uid;      // the device's id
  double timezone = 0;  // hours ahead of UTC
  BOOST_DESCRIBE_CLASS(mobileGuest, (), (uid, timezone), (), ())
};
struct appleData {
  std::string email, first_name, appleID;
  bool isFirstInit = true;
  BOOST_DESCRIBE_CLASS(appleData, (), (email, first_name, appleID, isFirstInit), (), ())
};
struct facebookProfile {
  std::string email, first_name;
  std::optional<std::string> gender;
  std::string last_name;
  std::optional<std::string> locale, link;
  double timezone = 0;
  std::string updated_time;
  bool verified = false;
  std::string id;
  int mobileGuestUserGuid = 0;  // the guest that is to be connected to it; 0: none
  std::string appleID;
  BOOST_DESCRIBE_CLASS(facebookProfile, (),
                       (email, first_name, gender, last_name, locale, link, timezone, updated_time, verified, id,
                        mobileGuestUserGuid, appleID),
                       (), ())
};

struct login : convertableObjects {
  std::optional<std::string> appsFlyerData;  // the server wants to see it, though it never holds anything
  Shared<AttributionData> adjustData;
  Shared<::objectLogic::facebookProfile> facebookProfile;
  Shared<::objectLogic::appleData> appleData;
  Shared<::objectLogic::mobileGuest> mobileGuest;
  LoginPref loginType = LoginPref::LOCAL;
  std::string mobileUID;  // the device's id
  BOOST_DESCRIBE_CLASS(login, (convertableObjects),
                       (appsFlyerData, adjustData, facebookProfile, appleData, mobileGuest, loginType, mobileUID), (),
                       ())
};

struct UserBasic : convertableObjects {
  int guid = 0;
  std::string socket_guid, loginToken;
  std::optional<DateTime> fb_updated_time;
  Decimal timezone;
  Shared<Vora::Clubs::Club> club;
  std::string last_action_time;
  Shared<Winnings> winnings;
  Shared<Level> level;
  std::string create_date;
  BOOST_DESCRIBE_CLASS(UserBasic, (convertableObjects),
                       (guid, socket_guid, loginToken, fb_updated_time, timezone, club, last_action_time, winnings,
                        level, create_date),
                       (), ())
};

// The servers to talk to from now on.
struct managerAPI {
  std::string HTTP_PREFIX_UNITY, SOCKET_PREFIX_UNITY;
  std::string TOURNAMENT_HOST_UNITY;  // empty: as before
  BOOST_DESCRIBE_CLASS(managerAPI, (), (HTTP_PREFIX_UNITY, SOCKET_PREFIX_UNITY, TOURNAMENT_HOST_UNITY), (), ())
};

struct loginResponse : convertableObjects {
  Shared<UserBasic> user;
  Shared<::objectLogic::managerAPI> managerAPI;
  bool userDoesNotExist = false;  // nobody plays with this account of the social network yet
  Shared<::objectLogic::facebookProfile> facebookProfile;
  bool doReset = false;  // log in from the beginning
  BOOST_DESCRIBE_CLASS(loginResponse, (convertableObjects),
                       (user, managerAPI, userDoesNotExist, facebookProfile, doReset), (), ())
};

// ---- The second step: the whole player ----

struct finishLoginRequest : convertableObjects {
  Shared<AttributionData> adjustData;
  std::string mobileUID;
  Decimal timezone;
  std::optional<DateTime> fb_updated_time;
  std::string loginToken;
  std::string unity_install_date;  // when the game first ran here
  bool isRelogin = false;

  finishLoginRequest() = default;
  // From here on every request tells that it comes from this player.
  finishLoginRequest(const UserBasic& user, Shared<AttributionData> adjustData);
  BOOST_DESCRIBE_CLASS(finishLoginRequest, (convertableObjects),
                       (adjustData, mobileUID, timezone, fb_updated_time, loginToken, unity_install_date, isRelogin),
                       (), ())
};

struct loginCompleteResponse : convertableObjects {
  bool isDeprecated = false;
  Shared<User> user;
  Shared<DynamicPopup> dynamicPopup;  // what may pop up
  Shared<IAPstore> IAPManager;        // what the store sells
  std::vector<AttributionParameter> adjustSessionPartnerParameters, adjustSessionCallbackParameters;
  BOOST_DESCRIBE_CLASS(loginCompleteResponse, (convertableObjects),
                       (isDeprecated, user, dynamicPopup, IAPManager, adjustSessionPartnerParameters,
                        adjustSessionCallbackParameters),
                       (), ())
};

}  // namespace objectLogic

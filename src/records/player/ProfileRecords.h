// What players see of each other, and what they change about their accounts.
#pragma once

#include "records/player/LevelRecords.h"
#include "records/vip/VipRecords.h"

namespace objectLogic {

// Declared only, because SelectProfile just holds Shared handles to them. Code that looks inside a
// User or UserBasic has to include the full definition itself.
struct User;
struct UserBasic;

// Asks for another player's card: "get_user_profile_by_id".
struct UserProfileRequest : convertableObjects {
  int guid = 0;
  // Explicit, so that a plain number does not pass for a request by accident. The default argument
  // also allows a request to be made empty, with guid 0.
  explicit UserProfileRequest(int guid = 0) : guid(guid) {}
  BOOST_DESCRIBE_CLASS(UserProfileRequest, (convertableObjects), (guid), (), ())
};

struct UserGamesData {
  std::int64_t totalWinsSlots = 0, highestWinSlots = 0;
  BOOST_DESCRIBE_CLASS(UserGamesData, (), (totalWinsSlots, highestWinSlots), (), ())
};

// The card mixes plain fields with nested records. level and the levelNumber inside levelObject
// are separate values, and nothing here keeps them equal, so a display should stick to one of
// them.
struct userProfileResponse : convertableObjects {
  std::string name;
  std::int64_t coins = 0;
  int level = 0;
  std::string userFbImageUrl, userImageUrl;
  std::string userStatus;
  std::string customStatus;  // what the player wrote
  int club = 0, friendsAmount = 0;
  bool isCurrentUser = false;
  Shared<UserGamesData> userGamesData;
  Shared<LevelObject> levelObject;
  // The member has the same name as its type. The leading :: names the type through its namespace;
  // without it, VIPinfo would change its meaning inside the class, which the language forbids.
  Shared<::objectLogic::VIPinfo> VIPinfo;
  BOOST_DESCRIBE_CLASS(userProfileResponse, (convertableObjects),
                       (name, coins, level, userFbImageUrl, userImageUrl, userStatus, customStatus, club, friendsAmount,
                        isCurrentUser, userGamesData, levelObject, VIPinfo),
                       (), ())
};

// ---- The status line and the name ----

struct ChangeProfileStatus : convertableObjects {
  std::string userStatus;
  // Parameter and member share a name: outside the parentheses it is the member, inside them the
  // parameter. The parameter has been moved from afterwards, so a constructor body should read
  // this->userStatus instead.
  explicit ChangeProfileStatus(std::string userStatus = {}) : userStatus(std::move(userStatus)) {}
  BOOST_DESCRIBE_CLASS(ChangeProfileStatus, (convertableObjects), (userStatus), (), ())
};
struct ChangeProfileName : convertableObjects {
  std::string newName;
  explicit ChangeProfileName(std::string newName = {}) : newName(std::move(newName)) {}
  BOOST_DESCRIBE_CLASS(ChangeProfileName, (convertableObjects), (newName), (), ())
};

// ---- Avatars ----

struct UserAvatar {
  std::string id, name, description;
  int order = 0;
  bool enable = false;
  // The price is a number and frameLevel a text here, but in AvatarFullDataResponse it is the
  // reverse: price is text and frameLevel an int. Copying from one to the other needs a conversion
  // for both.
  float price = 0;
  std::string frameLevel;
  bool isPremium = false, isOnSale = false;
  bool isFbAvatar = false;  // the picture of the social network
  BOOST_DESCRIBE_CLASS(UserAvatar, (),
                       (id, name, description, order, enable, price, frameLevel, isPremium, isOnSale, isFbAvatar), (),
                       ())
};

// The catalogue: the answer of "player/get_avatars".
struct Avatars : convertableObjects {
  bool isXmas = false;
  std::vector<UserAvatar> avatars;
  // The inner lists may differ in length, so check each row's size before indexing into it.
  std::vector<std::vector<std::string>> avatarsDesign;
  BOOST_DESCRIBE_CLASS(Avatars, (convertableObjects), (isXmas, avatars, avatarsDesign), (), ())
};

// Names an avatar by id alone. The id is text, as in UserAvatar, so it needs no conversion.
struct AvatarID : convertableObjects {
  std::string avatarId;
  explicit AvatarID(std::string avatarId = {}) : avatarId(std::move(avatarId)) {}
  BOOST_DESCRIBE_CLASS(AvatarID, (convertableObjects), (avatarId), (), ())
};

struct AvatarFullDataResponse : convertableObjects {
  std::string id, name, description;
  int order = 0, frameLevel = 0;
  bool isPremium = false, isOnSale = false, enable = false;
  std::string price, newImagePath;
  BOOST_DESCRIBE_CLASS(AvatarFullDataResponse, (convertableObjects),
                       (id, name, description, order, frameLevel, isPremium, isOnSale, enable, price, newImagePath), (),
                       ())
};

// ---- The account ----

// A guest who connects an account that has played before keeps one of the two.
struct SelectProfile : convertableObjects {
  Shared<UserBasic> fb_user;
  Shared<User> guest_user;
  // Has to be written out, because the two-argument constructor below suppresses the implicit
  // default one.
  SelectProfile() = default;
  // The order matters: the connected account comes first, the guest second. Their types differ,
  // UserBasic against a full User, so swapped arguments are not silently accepted as the same
  // thing.
  SelectProfile(Shared<UserBasic> fb_user, Shared<User> guest_user)
      : fb_user(std::move(fb_user)), guest_user(std::move(guest_user)) {}
  BOOST_DESCRIBE_CLASS(SelectProfile, (convertableObjects), (fb_user, guest_user), (), ())
};

// How the device may be notified. A missing text differs from an empty one.
struct NotificationSetting : convertableObjects {
  bool subscribed = false;
  // An unset text and an empty one compare as unequal, which IsChanged relies on.
  std::optional<std::string> pushToken, userId;
  std::string OSexternalUserId;
  NotificationSetting() = default;
  // status ends up in subscribed. OSexternalUserId is not among the parameters and stays empty
  // until it is set separately.
  NotificationSetting(bool status, std::optional<std::string> pushToken, std::optional<std::string> userId)
      : subscribed(status), pushToken(std::move(pushToken)), userId(std::move(userId)) {}
  // True as soon as one of the three values differs from the stored one. With no stored token, a
  // newToken of "" already counts as a change, while another unset one does not. OSexternalUserId
  // is not compared, so a change in it alone goes unreported.
  bool IsChanged(bool status, const std::optional<std::string>& newToken,
                 const std::optional<std::string>& newUserId) const {
    return pushToken != newToken || subscribed != status || userId != newUserId;
  }
  BOOST_DESCRIBE_CLASS(NotificationSetting, (convertableObjects), (subscribed, pushToken, userId, OSexternalUserId), (),
                       ())
};

// The application's version whose privacy policy was accepted.
struct PrivacyAuthorization : convertableObjects {
  // Kept as text, so comparing with < goes character by character: "10.0" would sort before "9.0".
  // A test for equality is not affected.
  std::string version;
  explicit PrivacyAuthorization(std::string version = {}) : version(std::move(version)) {}
  BOOST_DESCRIBE_CLASS(PrivacyAuthorization, (convertableObjects), (version), (), ())
};
struct PrivacyAuthorizationResponse : convertableObjects {
  bool isSuccess = false;
  BOOST_DESCRIBE_CLASS(PrivacyAuthorizationResponse, (convertableObjects), (isSuccess), (), ())
};

// The player's last answer to "rate us".
struct UserRating : convertableObjects {
  // Being local time, it shifts when the device changes its time zone, so two dates are comparable
  // only within the same zone.
  std::string date;  // local time
  // A fresh record holds 0, not -1, so "none given" has to be set explicitly.
  int rate = 0;      // -1: none given
  BOOST_DESCRIBE_CLASS(UserRating, (convertableObjects), (date, rate), (), ())
};

}  // namespace objectLogic

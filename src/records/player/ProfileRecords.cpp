/*
 * Registers the records for profile cards, avatars and account settings, requests and answers
 * alike. None has a required field, so absent ones have to be recognised by their defaults.
 */
#include "records/player/ProfileRecords.h"

namespace objectLogic {

REGISTER_RECORD(UserProfileRequest);
REGISTER_RECORD(UserGamesData);
REGISTER_RECORD(userProfileResponse);
REGISTER_RECORD(ChangeProfileStatus);
REGISTER_RECORD(ChangeProfileName);
REGISTER_RECORD(UserAvatar);
REGISTER_RECORD(Avatars);
REGISTER_RECORD(AvatarID);
REGISTER_RECORD(AvatarFullDataResponse);
REGISTER_RECORD(SelectProfile);
REGISTER_RECORD(NotificationSetting);
REGISTER_RECORD(PrivacyAuthorization);
REGISTER_RECORD(PrivacyAuthorizationResponse);
REGISTER_RECORD(UserRating);

}  // namespace objectLogic

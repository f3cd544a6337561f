/*
 * Registers the login records, reads the player's first balance out of the completed login and
 * builds the request for the second step.
 */
#include "records/login/LoginRecords.h"

#include "core/applicationInfo.h"
#include "records/Money.h"
#include "records/User.h"

namespace objectLogic {

REGISTER_RECORD(AttributionData);
REGISTER_RECORD(AdjustDataChange);
REGISTER_RECORD(AttributionParameter);
REGISTER_RECORD(mobileGuest);
REGISTER_RECORD(appleData);
REGISTER_RECORD(facebookProfile);
REGISTER_RECORD(login);
REGISTER_RECORD(UserBasic);
REGISTER_RECORD(managerAPI);
REGISTER_RECORD(loginResponse);
REGISTER_RECORD(finishLoginRequest);
REGISTER_RECORD(loginCompleteResponse);

// Without a user or wallet the result is an empty Money that isn't marked as coming from a login.
// The text of the balance is passed on only when voraCoinsQuintillion is above 0.
static Money CoinsOf(const loginCompleteResponse& login) {
  auto wallet = login.user ? login.user->winnings : nullptr;
  if (!wallet) return {};
  auto balance = Balance::Of(wallet->voraCoins, wallet->voraCoinsQuintillion > 0 ? wallet->voraCoinsStr : "");
  return {.total = balance.value_or(Balance()), .isOfLogin = true};
}
// A missing user or level counts as 0 points.
REGISTER_MONEY(loginCompleteResponse,
               CoinsOf(it).With({{Stock::VipPoints, it.user&& it.user->level ? it.user->level->vipPoints : 0}}));

finishLoginRequest::finishLoginRequest(const UserBasic& user, Shared<AttributionData> adjustData)
    : adjustData(std::move(adjustData)),
      timezone(user.timezone),
      fb_updated_time(user.fb_updated_time),
      loginToken(user.loginToken) {
  // The request is complete without applicationInfo; only the two ids shared with later requests
  // stay unset.
  if (!applicationInfo) return;
  applicationInfo->userGuid = user.guid;
  applicationInfo->socket_guid = user.socket_guid;
}

}  // namespace objectLogic

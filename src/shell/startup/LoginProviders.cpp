/*
 * Gathers what each way to log in has to tell and passes it to loginByHttp, from where the base
 * class carries on. The local and the guest login need only the device, while the other two first
 * wait for an outside account. The social network has a longer path when its mode asks for a
 * check: the server is asked about the account, and the answer leads to a connection, to a choice
 * by the player, or to the news that the account is already theirs. Callbacks hold a shared
 * pointer to the login, since the wait may outlast its creator.
 */
#include "shell/startup/LoginProviders.h"

#include "core/log.h"
#include "network/HttpProvider.h"
#include "network/Neighbours.h"
#include "network/httpAPICommand.h"
#include "records/player/ProfileRecords.h"
#include "services/ServerAnswers.h"
#include "shell/startup/GameManager.h"
#include "shell/startup/Neighbours.h"
#include "shell/startup/facebookSDKLogin.h"
#include "ui/PopupManager.h"

using http::HttpAPIError;
using objectLogic::facebookProfile;
using objectLogic::loginResponse;
using objectLogic::NetworkError;

namespace Providers::Login {

void LocalLogin::getLoginInformation() {
  auto data = MakeLogin(LoginPref::LOCAL);
  data->mobileGuest = DescribeDevice();
  loginByHttp(data, httpAPICommand::LOCAL_LOGIN);
}

// Differs from LocalLogin in the endpoint and in the blank appleData record; the login type is
// LOCAL in both.
void GuestLogin::getLoginInformation() {
  auto data = MakeLogin(LoginPref::LOCAL);
  data->mobileGuest = DescribeDevice();
  data->appleData = Shared<objectLogic::appleData>::New();
  loginByHttp(data, httpAPICommand::LOGIN_AS_GUEST);
}

void AppleSingIn::getLoginInformation() {
  log::logMsg(LogLevel::Log, "AppleSignIn getLoginInformation");
  SocialService::Get().PlatformSignIn([self = shared_from_this()](SocialOutcome outcome, const SocialAccount& account) {
    // shared_from_this yields a pointer to the base, hence the cast. It holds because this lambda
    // is made only inside an AppleSingIn.
    static_cast<AppleSingIn&>(*self).OnSignupFirstTime(outcome, account);
  });
}

void AppleSingIn::OnSignupFirstTime(SocialOutcome outcome, const SocialAccount& account) {
  // Every outcome but Done, a cancelled sign-in included, gets the code ComesAsGuest, so that the
  // receiver can tell it from an error of the server.
  if (outcome != SocialOutcome::Done) {
    auto comesAsGuest = std::make_shared<NetworkError>("The platform's sign-in has failed");
    comesAsGuest->code = ComesAsGuest;
    return baseLoginError(comesAsGuest);
  }
  auto data = MakeLogin(LoginPref::APPLE);
  data->mobileGuest = DescribeDevice();
  data->appleData = Shared<objectLogic::appleData>::New();
  data->appleData->email = account.email;
  data->appleData->first_name = account.name;
  data->appleData->appleID = account.id;
  loginByHttp(data, httpAPICommand::APPLE_LOGIN);
}

// ---- The social network ----

void FacebookLogin::getLoginInformation() {
  facebookSDKLogin::Start([self = shared_from_this()](Shared<facebookProfile> profile, const std::string& problem) {
    auto& login = static_cast<FacebookLogin&>(*self);
    // A null error means that the login ended without a message, as when facebookSDKLogin passes
    // on neither a profile nor a problem.
    if (!profile) return login.baseLoginError(problem.empty() ? nullptr : std::make_shared<NetworkError>(problem));
    profile->timezone = HoursAheadOfUtc();
    auto data = MakeLogin(LoginPref::FACEBOOK);
    data->facebookProfile = profile;
    login.getDataFromFacebookComplete(data);
  });
}

void FacebookLogin::getDataFromFacebookComplete(const LoginPtr& data) {
  if (!baseLoginCompleteEvent) return;  // the player took so long that another login has come
  // The mode given to the constructor decides here: either the account is only looked up first, or
  // it is used for a login at once.
  if (FACEBOOK_LOGIN_TYPE == FACEBOOK_LOGIN_TYPE_ENUM::CHECK_USER_ALREADY_EXIST) return checkFBProfileExist(data);
  loginByHttp(data, httpAPICommand::LOGIN_BY_FACEBOOK);
}

// Posts the request itself instead of through loginByHttp, because the answer must go to
// OnAccountChecked and must not start the second step of a login.
void FacebookLogin::checkFBProfileExist(const LoginPtr& data) {
  _cover = neighbours::coverScreen();
  HttpProvider::PostData<loginResponse>(httpAPICommand::CHECK_FACEBOOK_ACCOUNT_EXIST, data)
      ->disableNetworkPopup()
      ->onResult(
          [self = shared_from_this()](std::shared_ptr<loginResponse> answer, std::shared_ptr<HttpAPIError> error) {
            static_cast<FacebookLogin&>(*self).OnAccountChecked(answer, error);
          })
      ->Send();
}

void FacebookLogin::OnAccountChecked(const std::shared_ptr<loginResponse>& answer, const Error& error) {
  // Uncovers before any branch, since the player may have to answer a pop-up next. Connect covers
  // the screen again if it comes to that.
  _cover.reset();
  if (!Utils::CheckConvertibleObjectResponse<loginResponse>(answer, error)) return Fail(answer.get(), error);
  if (answer->userDoesNotExist && answer->facebookProfile)
    return Connect(answer->facebookProfile, httpAPICommand::CONNECT_GUEST_TO_FACEBOOK_UNITY);
  // The account already belongs to the player at play. Only the id is noted and the event raised;
  // no login follows, and neither baseLoginCompleteEvent nor baseLoginError is called.
  if (answer->user && GameState::user && answer->user->guid == GameState::user->guid) {
    if (answer->facebookProfile) GameState::user->facebookID = answer->facebookProfile->id;
    return OnFacebookLoginCompleted.Invoke();
  }
  if (!answer->user || !answer->facebookProfile)
    return baseLoginError(std::make_shared<NetworkError>("The server tells nothing of the account"));
  AskWhichProfile(*answer);
}

// The account belongs to another player: one of the two has to give way.
void FacebookLogin::AskWhichProfile(const loginResponse& answer) {
  auto choice = std::make_shared<objectLogic::SelectProfile>(answer.user, GameState::user);
  // The answer is gone by the time the player chooses, so the profile and the other player's guid
  // are captured by value. The captured self keeps the login alive while the pop-up is open.
  auto connect = [self = shared_from_this(), profile = answer.facebookProfile,
                  other = answer.user->guid](bool takesSocialAccount) {
    // Listeners hear of the change before the request goes out, while GameState::user is still the
    // player who is given up.
    if (takesSocialAccount && GameState::user) neighbours::onGameGivenUp(GameState::user->guid, other);
    profile->appleID = GameState::user ? GameState::user->appleID : "";
    static_cast<FacebookLogin&>(*self).Connect(
        profile, takesSocialAccount ? httpAPICommand::CONNECT_FACEBOOK_TO_GUEST
                                    : httpAPICommand::CONNECT_GUEST_TO_FACEBOOK_WHEN_FACEBOOK_EXIST_UNITY);
  };
  PopupManager::OpenSystemPopup(Popup::New()
                                    ->WithName("CHOOSE_PROFILE")
                                    ->WithPrefabResourcePath("Prefab/ConnectToFacebook")
                                    ->WithParent(neighbours::mainCanvas())
                                    ->WithNotification(PopupShowNotification::All)
                                    ->WithData(choice)
                                    ->WithDialogResponse(connect));
}

void FacebookLogin::Connect(Shared<facebookProfile> profile, const std::string& endpoint) {
  // Nothing here resets this cover: it goes when the login object itself does, and so stays
  // through both requests of the base class.
  _cover = neighbours::coverScreen();
  // Tells the server which guest the account is to be joined to; 0 stands for nobody at play.
  profile->mobileGuestUserGuid = GameState::user ? GameState::user->guid : 0;
  auto data = MakeLogin(LoginPref::FACEBOOK);
  data->facebookProfile = profile;
  loginByHttp(data, endpoint);
}

}  // namespace Providers::Login

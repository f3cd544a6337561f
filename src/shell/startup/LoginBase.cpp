/*
 * Carries a login from the first question to the server as far as the connected socket.
 * loginByHttp posts what was gathered, LoginToMasterComplete takes the hosts and the player from
 * the answer and posts a second request, and LoginComplete hands its result to BeginPlaying, which
 * connects and then reports success. Failures end in baseLoginError, a wish to begin anew in
 * baseLoginReset. All four steps first look whether baseLoginCompleteEvent is still set, so
 * clearing it stops an attempt between two steps.
 */
#include "shell/startup/LoginBase.h"

#include "core/TimeText.h"
#include "core/applicationInfo.h"
#include "engine/basics/CorrectClock.h"
#include "engine/motion/Routine.h"
#include "engine/network/WebAddress.h"
#include "engine/platform/Preferences.h"
#include "network/HttpProvider.h"
#include "network/httpAPICommand.h"
#include "network/socketProvidor.h"
#include "services/ServerAnswers.h"
#include "services/playerSettings.h"
#include "shell/startup/GameManager.h"
#include "shell/startup/InitScript.h"
#include "shell/startup/Neighbours.h"
#include "shell/startup/loginUI.h"

using http::HttpAPIError;
using objectLogic::finishLoginRequest;
using objectLogic::loginCompleteResponse;
using objectLogic::loginResponse;

namespace Providers::Login {

// A new login never joins the request of an older one, whose token is stale.
constexpr bool CanBeSentTwice = true;

double LoginBase::HoursAheadOfUtc() {
  // Dividing seconds by 36 gives hundredths of an hour, which are rounded before the last
  // division. An offset of 20700 seconds becomes 575 and then 5.75, so zones with quarter hours
  // keep their fraction.
  return std::nearbyint(Clock::LocalOffset(Clock::Utc()).count() / 36.0) / 100;
}

Shared<objectLogic::mobileGuest> LoginBase::DescribeDevice() {
  auto device = Shared<objectLogic::mobileGuest>::New();
  device->uid = playerSettings::getDeviceGuid();
  device->timezone = HoursAheadOfUtc();
  return device;
}

LoginBase::LoginPtr LoginBase::MakeLogin(LoginPref type) {
  auto data = std::make_shared<objectLogic::login>();
  data->loginType = type;
  data->mobileUID = playerSettings::getDeviceGuid();
  data->adjustData = neighbours::attributionOfInstallation();
  return data;
}

void LoginBase::loginByHttp(const LoginPtr& data, const std::string& endpoint) {
  if (!baseLoginCompleteEvent) return;
  // Taken from the steady clock, which the correction of the date can't shift.
  // LoginToMasterComplete measures the wait from here.
  _askedAt = Clock::Steady();
  HttpProvider::PostData<loginResponse>(endpoint, data, http::requestType::Regular, CanBeSentTwice)
      ->disableNetworkPopup()
      ->AsLogin()
      ->onResult(
          [self = shared_from_this()](std::shared_ptr<loginResponse> answer, std::shared_ptr<HttpAPIError> error) {
            // The captured pointer keeps this object alive until the answer comes, even if nobody
            // else holds it by then.
            self->LoginToMasterComplete(answer, error);
          })
      ->Send();
}

namespace {

// Reading the longest of all answers takes its time: what begins with it gets a frame of its own.
Routine BeginPlaying(std::shared_ptr<LoginBase> login, std::shared_ptr<loginCompleteResponse> answer,
                     std::string socketHost) {
  co_await NextFrame();
  // A frame has passed since LoginComplete looked, and the attempt may have been dropped
  // meanwhile. Without this second look the socket would connect for it.
  if (!login->baseLoginCompleteEvent) co_return;
  socketProvidor::connect(socketHost);
  login->baseLoginCompleteEvent(answer);
}

// What is no address would lock the player out. The one that has answered holds as well.
void TakeHost(std::string& host, const std::string& named) {
  if (WebAddress::Parse(named)) host = named;
}

}  // namespace

void LoginBase::LoginToMasterComplete(const std::shared_ptr<loginResponse>& answer, const Error& error) {
  if (!baseLoginCompleteEvent) return;
  if (!Utils::CheckConvertibleObjectResponse<loginResponse>(answer, error)) {
    // An answer that is lost may have been a good one: then the server has ended the present login.
    auto failure = std::dynamic_pointer_cast<HttpAPIError>(error);
    // This holds for a missing answer whose error is of another type or has isHttpAPIError unset.
    // A refusal that did arrive leaves the present login alone.
    if (GameState::user && !answer && (!failure || !failure->isHttpAPIError)) UIlogic::loginUI::EndLogin();
    return Fail(answer.get(), error);
  }
  if (answer->doReset) return baseLoginReset();
  constexpr double WholeSecond = 1;  // the date has no fractions
  // The second argument grows with the wait: an answer that took 2.5 seconds passes 3.5.
  if (answer->ServerResponseDate) CorrectClock(*answer->ServerResponseDate, WholeSecond + Clock::Steady() - _askedAt);

  if (!answer->user) return baseLoginError(nullptr);

  const auto servers = answer->managerAPI ? *answer->managerAPI : objectLogic::managerAPI();
  TakeHost(HttpProvider::HTTP_HOST, servers.HTTP_PREFIX_UNITY);
  TakeHost(HttpProvider::TOURNAMENT_HTTP_HOST, servers.TOURNAMENT_HOST_UNITY);
  if (GameState::user) {
    // The present login is ended and its token reset before the second request is made, so that
    // the old session doesn't overlap the new one.
    UIlogic::loginUI::EndLogin();
    GameState::user->resetLoginToken();
    config::applicationInfo::setData();
  }
  auto request = std::make_shared<finishLoginRequest>(*answer->user, neighbours::attributionOfInstallation());
  request->mobileUID = playerSettings::getDeviceGuid();
  request->unity_install_date = Preferences::GetText("FIRST_APPEARANCE_PREF");
  request->isRelogin = InitScript::Instance && InitScript::Instance->IsReLogin();
  HttpProvider::PostData<loginCompleteResponse>(httpAPICommand::FINISH_LOGIN, request, http::requestType::Cached,
                                                CanBeSentTwice)
      ->disableNetworkPopup()
      ->AsLogin()
      ->onResult([self = shared_from_this(), host = servers.SOCKET_PREFIX_UNITY](
                     std::shared_ptr<loginCompleteResponse> answer, std::shared_ptr<HttpAPIError> error) {
        self->LoginComplete(answer, error, host);
      })
      ->Send();
}

void LoginBase::LoginComplete(const std::shared_ptr<loginCompleteResponse>& answer, const Error& error,
                              const std::string& socketHost) {
  if (!baseLoginCompleteEvent) return;
  if (!Utils::CheckConvertibleObjectResponse<loginCompleteResponse>(answer, error)) {
    auto failure = std::dynamic_pointer_cast<HttpAPIError>(error);
    bool isLineLost = failure && !failure->isHttpAPIError;  // the player is told which of the two it was
    // An error with isHttpAPIError set is replaced by null, so Fail then reports the answer's own
    // text if there is an answer, and otherwise no error at all.
    return Fail(answer.get(), isLineLost ? error : nullptr);
  }
  if (!answer->user) return baseLoginError(nullptr);
  TimeUtils::UpdateClientServerDifferenceOffset(*answer);
  BeginPlaying(shared_from_this(), answer, socketHost);
}

void LoginBase::Fail(const convertableObjects* answer, const Error& error) {
  // A given error wins over the answer. Only an answer without one becomes a Refused error, with
  // an empty text if the server gave none.
  if (error || !answer) return baseLoginError(error);
  auto refusal = std::make_shared<objectLogic::NetworkError>(answer->error.value_or(""));
  refusal->code = Refused;
  baseLoginError(refusal);
}

}  // namespace Providers::Login

#include "network/HttpProvider.h"

#include "core/OfLogin.h"
#include "core/StartState.h"
#include "core/applicationInfo.h"
#include "core/configurationManager.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/motion/Routine.h"
#include "network/ConnectionWarnings.h"
#include "network/LostAnswers.h"
#include "network/Neighbours.h"
#include "network/TrafficLog.h"
#include "network/httpAPICommand.h"
#include "records/GameState.h"
#include "records/User.h"

namespace http {
namespace {

using RequestPtr = HttpProvider::RequestPtr;
using objectLogic::EmptyRequest;

// Seconds, unless they are statuses or numbers of attempts.
constexpr double HTTP_TIME_OUT = 10;
constexpr int RETRIES_LIMITS = 3;
constexpr double HTTP_RETRIES[] = {4, 4};
constexpr int RETRIES_LIMITS_TRY_AGAIN = 8;
constexpr double HTTP_RETRIES_TRY_AGAIN[] = {0, 0.125, 0.25, 0.5, 1, 2, 4};
constexpr int TRY_AGAIN_ERRORS[] = {502, 503};
constexpr int ACCEPTED_ERRORS[] = {500, 401, 555, 556};  // asking again would not help

// Each attempt of a cached request has until the same moment.
constexpr double HTTP_TIME_OUT_CACHE[] = {20, 15, 10, 5};
constexpr double HTTP_RETRIES_CACHE = 5;
constexpr int RETRIES_LIMITS_CACHE = 4;

template <size_t Count>
bool IsOneOf(const int (&statuses)[Count], int status) {
  return std::find(std::begin(statuses), std::end(statuses), status) != std::end(statuses);
}

bool IsSuccess(const HttpAnswer& answer) {
  return (answer.status >= 200 && answer.status < 300) || answer.status == 304;
}

bool IsLoggedInElsewhere(const HttpRequestBase& request, const HttpAnswer& answer) {
  return answer.status == HttpRequestBase::LoggedInElsewhere && !request.isLogin;
}

// Whatever was asked and has no answer yet. Where several ask one endpoint, only the first was sent.
std::vector<RequestPtr>& UnderWay() {
  static auto& requests = *new std::vector<RequestPtr>;
  return requests;
}

RequestPtr FirstInTurn(const std::string& endpoint) {
  for (const auto& each : UnderWay()) {
    if (each->apiCommand == endpoint && !each->canBeSentTwice) return each;
  }
  return nullptr;
}

// When the player's last change was answered, as AnswerOrder counts.
std::int64_t lastChange = 0;

// Its answer may tell how things stood before that.
bool MayBeOutdated(const HttpRequestBase& request) {
  return request.asked > 0 && request.asked < lastChange && !LostAnswers::IsChange(request);
}

// Nobody knows which of several attempts the server has acted on: what was asked between them may miss the change. Only
// questions are asked anew, as a regular request may change something, too.
void DoubtAnswersBeside(const HttpRequestBase& change) {
  if (change.retryRequests < 2) return;
  for (const auto& each : UnderWay())
    each->mayMissChange |=
        each->asked > change.asked && each->Family() == change.Family() && LostAnswers::IsQuestion(*each);
}

bool isLoggedIn = true;

void EndAllOfLogin() {
  auto isOfLogin = [](const RequestPtr& request) { return !request->isLogin; };
  auto requests = UnderWay();
  std::erase_if(UnderWay(), isOfLogin);
  for (const auto& request : requests)
    if (isOfLogin(request)) Guard("telling that a login has ended", [&] { request->EndWithLogin(); });
}

// Testers can have a spin answered late: the server is told how long to wait, for each attempt.
int DelayForSpin(int attempt) {
  if (!GameState::user || !GameState::user->dataForTestSpinCacheMobile) return 0;
  const auto& delays = *GameState::user->dataForTestSpinCacheMobile;
  switch (attempt) {
    case 0:
      return delays.DELAY_FOR_SPIN_TEST_ONE;
    case 1:
      return delays.DELAY_FOR_SPIN_TEST_TWO;
    case 2:
      return delays.DELAY_FOR_SPIN_TEST_THREE;
    case 3:
      return delays.DELAY_FOR_SPIN_TEST_FOUR;
    default:
      return 0;
  }
}

std::string AddRequestData(HttpRequestBase& request, int attempt) {
  request.data->RequestID = Guid::New();
  request.data->tse = request.tse;
  std::string body = request.data->convertToJSON();
  int delay = request.apiCommand == httpAPICommand::SPIN ? DelayForSpin(attempt) : 0;
  if (delay != 0) body.replace(body.size() - 1, 1, fmt::format(",\"delayForSpin\":{}}}", delay));
  LogTraffic(fmt::format("<color=green>>>> REQUEST >>></color> URI - {0}\nbody - ", request.uri), body);
  return body;
}

void SendAttempt(HttpRequestBase& request, int attempt, double timeLimit, Action<const HttpAnswer&> done) {
  HttpRequest post{.method = request.methodType, .address = request.uri, .body = AddRequestData(request, attempt)};
  post.headers = {{"Content-Type", "application/json; charset=UTF-8"}};
  post.timeLimit = timeLimit;
  if (request.retryRequests == 0 || request.requestType == requestType::Regular) {
    request.asked = objectLogic::AnswerOrder::Next();
    request.mayMissChange = false;
  }
  ++request.retryRequests;
  Http::Send(std::move(post), std::move(done));
}

std::shared_ptr<HttpAPIError> MakeError(const HttpRequestBase& request, const HttpAnswer& answer) {
  auto error = std::make_shared<HttpAPIError>();
  error->isHttpAPIError = answer.answered;
  error->code = answer.answered ? answer.status : 404;
  error->msg = answer.answered ? answer.message : fmt::format("cant reach host, {0}", request.uri);
  error->data = answer.body;
  return error;
}

// How often the pop-ups about a bad connection were called off.
int timesCalledOff = 0;

void Tell(const RequestPtr& request, const HttpAnswer& answer) {
  if (!answer.answered) {
    log::logMsg(LogLevel::Log, Format("Http response error: could not reach host Uri - {0}", request->uri));
    return request->SetNetworkError(MakeError(*request, answer));
  }
  LogTraffic(
      fmt::format("<color=green><<< RESPONSE <<< </color>URI - {0}\nCode - {1}, Success - {2}, Message - {3}\nData - ",
                  request->uri, answer.status, IsSuccess(answer) ? "True" : "False", answer.message),
      answer.body);
  if (IsLoggedInElsewhere(*request, answer)) {
    // Who connects an account ends the former login by that, and its answer is still on its way.
    if (std::ranges::any_of(UnderWay(), &HttpRequestBase::isLogin)) return request->EndWithLogin();
    neighbours::showLoginToMultiPlatformAlert();
    HttpProvider::EndLogin();
    return request->EndWithLogin();
  }
  KillSlowPopup();  // a refusal is an answer, too
  if (IsSuccess(answer)) {
    ++timesCalledOff;
    EndLostConnectionPopup();
    request->mayMissChange ? request->SendAnew() : request->SetResult(answer);
  } else {
    request->SetError(MakeError(*request, answer));
  }
}

// What is asked while nobody is logged in only waits for its end.
void Start(const RequestPtr& request) {
  if (!isLoggedIn && !request->isLogin) return;
  LostAnswers::GoOn(*request);
  if (request->requestType == requestType::Cached)
    HttpProvider::SendParallelHttpRequests(request);
  else
    HttpProvider::sendMultipleHttpRequests(request);
}

// The last word on a request: no other attempt counts from here on, and whoever waits for its endpoint has his turn.
void handelHttpResponse(const RequestPtr& request, const HttpAnswer& answer) {
  std::erase(UnderWay(), request);
  if (LostAnswers::IsChange(*request)) {
    lastChange = objectLogic::AnswerOrder::Next();
    DoubtAnswersBeside(*request);
  }
  Tell(request, answer);
  auto next = FirstInTurn(request->apiCommand);
  if (next && next->retryRequests == 0) Start(next);
}

// How long to wait before another attempt; none when this one was the last.
std::optional<double> WaitAfter(const HttpRequestBase& request, int attempt, const HttpAnswer& answer) {
  bool isBusy = IsOneOf(TRY_AGAIN_ERRORS, answer.status);
  int limit = isBusy ? RETRIES_LIMITS_TRY_AGAIN : RETRIES_LIMITS;
  if (!request.retry || !answer.answered || attempt >= limit || IsOneOf(ACCEPTED_ERRORS, answer.status)) return {};
  return (isBusy ? HTTP_RETRIES_TRY_AGAIN : HTTP_RETRIES)[attempt - 1];
}

Routine TryOneByOne(RequestPtr request) {
  for (int attempt = 1;; ++attempt) {
    auto answer = std::make_shared<HttpAnswer>();
    Job exchange = Job::Make();
    SendAttempt(*request, attempt, HTTP_TIME_OUT, [answer, exchange](const HttpAnswer& received) mutable {
      *answer = received;
      exchange.Complete();
    });
    co_await exchange;
    if (request->HasEnded()) co_return;

    auto wait = IsSuccess(*answer) ? std::nullopt : WaitAfter(*request, attempt, *answer);
    bool showsPopups = !request->disablePopup && !IsLoggedInElsewhere(*request, *answer);
    if (!wait) {
      if (!IsSuccess(*answer)) {
        if (showsPopups) OpenNetworkErrorPopup(*request);
        log::logMsg(LogLevel::Log, Format("fail http request tried {0} times: uri - {1}", attempt, request->uri));
      }
      handelHttpResponse(request, *answer);
      co_return;
    }
    log::logMsg(LogLevel::Log,
                Format("{0}: Retry fail http request: uri - {1}, retry - {2}", "HttpProvider", request->uri, attempt));
    if (showsPopups && attempt == 1) ShowPopupIfRequestTakeSomeTime(request, 0);
    co_await UnscaledSeconds(*wait);
    if (request->HasEnded()) co_return;
  }
}

void TakeParallelAnswer(const RequestPtr& request, int attempt, const HttpAnswer& answer, bool isPopupDue) {
  if (request->HasEnded()) return;
  bool isFinal = IsSuccess(answer) || IsOneOf(ACCEPTED_ERRORS, answer.status);
  if (!isFinal && attempt < RETRIES_LIMITS_CACHE) {
    log::logMsg(LogLevel::Log, Format("retry fail http request: uri - {0}, retry - {1}", request->uri, attempt));
    return;
  }
  if (!isFinal) {
    log::logMsg(LogLevel::Log,
                Format("fail http request tried {0} times: uri - {1}", RETRIES_LIMITS_CACHE, request->uri));
    LostAnswers::Note(*request);
    // The pop-up was due at this very moment; it must not depend on which of the two comes first.
    if (!answer.answered && !request->disablePopup && isPopupDue) OpenNetworkErrorPopup(*request);
  }
  handelHttpResponse(request, answer);
}

// Refused, a request may have become another one meanwhile: then its stamp is a new one.
bool SendParallelAttempt(const std::weak_ptr<HttpRequestBase>& asked, std::int64_t tse, int attempt, int before) {
  auto request = asked.lock();
  if (!request || request->HasEnded() || request->tse != tse) return false;
  SendAttempt(*request, attempt, HTTP_TIME_OUT_CACHE[attempt], [=](const HttpAnswer& answer) {
    auto waiting = asked.lock();
    if (waiting && waiting->tse == tse) TakeParallelAnswer(waiting, attempt + 1, answer, timesCalledOff == before);
  });
  return true;
}

// Once it has ended, nothing that its callbacks hold waits for the other attempts.
Routine TryInParallel(std::weak_ptr<HttpRequestBase> request, std::int64_t tse) {
  int before = timesCalledOff;
  for (int i = 0; i < RETRIES_LIMITS_CACHE && SendParallelAttempt(request, tse, i, before); ++i)
    co_await UnscaledSeconds(HTTP_RETRIES_CACHE);
}

// The server keeps the session for HTTP as well.
void SaveSession() {
  constexpr double SecondsToAskAgain = 5;
  config::applicationInfo::setData();
  auto askAgain = [](auto) { After(SecondsToAskAgain, nullptr, {PresentLogin::Get(), [] { SaveSession(); }}); };
  HttpProvider::PostData<EmptyRequest>(httpAPICommand::save_session, std::make_shared<EmptyRequest>())
      ->disableNetworkPopup()
      ->onNetworkError(askAgain)
      ->Send();
}

std::string RequiredValue(const char* key) {
  auto value = configurationManager::GetConfigValue(key);
  if (!value) throw std::runtime_error(fmt::format("The configuration lacks {}", key));
  return *value;
}

}  // namespace

void HttpProvider::Setup() {
  UnderWay().clear();
  LostAnswers::Forget();
  isLoggedIn = true;
  getConfigData();
  StartState::OnUserLoginComplete.AddSingle(&SaveSession);
}

void HttpProvider::getConfigData() {
  HTTP_HOST = RequiredValue("httpHost");
  HTTP_API_VERSION = RequiredValue("httpAPIversion");
  if (auto host = configurationManager::GetConfigValue("tournamentRoyalHost")) TOURNAMENT_HTTP_HOST = *host;
}

std::string HttpProvider::GetCommandUri(const std::string& endpoint) {
  if (endpoint == httpAPICommand::TOURNAMENT_ROYAL_STATUS || endpoint == httpAPICommand::TOURNAMENT_ROYAL_JOIN)
    return TOURNAMENT_HTTP_HOST + endpoint;
  return HTTP_HOST + "v" + HTTP_API_VERSION + "/" + endpoint;
}

void HttpProvider::CreatHttpRequest(const RequestPtr& request, const std::string& endpoint, const std::string& method,
                                    std::shared_ptr<convertableObjects> body, requestType type) {
  request->uri = GetCommandUri(endpoint);
  request->methodType = method;
  request->requestType = type;
  request->apiCommand = endpoint;
  request->SetData(std::move(body));
}

void HttpProvider::Send(const RequestPtr& request) {
  for (const auto& other : UnderWay()) {
    if (!request->CanShareAnswerOf(*other) || MayBeOutdated(*other)) continue;
    log::logMsg(LogLevel::Log, "Preventing Request " + request->apiCommand +
                                   " for being sent twice, please locate and fix the source");
    return other->Join(request);
  }
  UnderWay().push_back(request);
  if (request->canBeSentTwice || FirstInTurn(request->apiCommand) == request) Start(request);
}

void HttpProvider::sendMultipleHttpRequests(const RequestPtr& request) {
  TryOneByOne(request);
}

void HttpProvider::SendParallelHttpRequests(const RequestPtr& request) {
  if (!request->disablePopup) {
    ShowPopupIfRequestTakeSomeTime(request, 2 * HTTP_RETRIES_CACHE);
    ShowNetworkErrorPopup(request, HTTP_TIME_OUT_CACHE[0]);
  }
  if (request->retry)
    TryInParallel(request, request->tse);
  else
    TryOneByOne(request);
}

bool HttpProvider::IsAwaitingAnswers() {
  return !UnderWay().empty();
}

bool HttpProvider::IsAwaitingChange(const std::string& family) {
  return std::ranges::any_of(UnderWay(), [&](const RequestPtr& request) {
    return request->apiCommand.starts_with(family) && LostAnswers::IsChange(*request);
  });
}

void HttpProvider::EndLogin() {
  if (!std::exchange(isLoggedIn, false)) return;
  killPopups();
  EndAllOfLogin();
}

void HttpProvider::BeginLogin() {
  isLoggedIn = true;
  EndAllOfLogin();
  LostAnswers::Forget();  // the login tells how things stand
}

void HttpProvider::killPopups() {
  ++timesCalledOff;
  KillSlowPopup();
  KillLostConnectionPopup();
}

}  // namespace http

/*
 * Takes a request from sending to its outcome. Send fills in what is missing and hands the request
 * to HttpProvider, and the answer comes back through SetResult, SetError, SetNetworkError or
 * EndWithLogin. A good answer is turned into a record, and LostAnswers may have it asked once more
 * under an earlier stamp before any callback hears of it. The outcome then goes to this request's
 * callbacks first and to those of the joined requests after it.
 */
#include "network/HttpRequestWrapper.h"

#include "core/ExpectedErrors.h"
#include "core/applicationInfo.h"
#include "core/log.h"
#include "engine/widgets/StayPressed.h"
#include "network/HttpProvider.h"
#include "network/LineTrouble.h"
#include "network/LostAnswers.h"
#include "network/NobodyWaits.h"
#include "network/SameQuestion.h"
#include "records/Money.h"
#include "records/ReadingAnswer.h"

namespace http {
namespace {

// Answers that bring no record.
constexpr const char* OK_STATUS = "OK";
constexpr const char* NULL_STATUS = "null";

// Empty when the header is missing, comes more than once or can't be parsed.
std::optional<UtcTime> DateOf(const HttpAnswer& answer) {
  if (answer.headers.Count("date") != 1) return {};
  auto date = DateTime::Parse(answer.headers.First("date"));
  return date ? std::optional(date->Utc()) : std::nullopt;
}

}  // namespace

void HttpRequestBase::Send() {
  if (_isSent) return;
  if (!data) SetData(std::make_shared<objectLogic::EmptyRequest>());
  data->applicationInfo = config::applicationInfo::GetApplicationInfo();  // the record may be older than the login
  _isSent = true;
  // Holds the request weakly, so waiting for its end doesn't keep it alive; a destroyed request
  // counts as over.
  auto isOver = [self = weak_from_this()] { return self.expired() || self.lock()->HasEnded(); };
  NobodyWaits::Holds() ? void(disablePopup = true) : StayPressedUntil(isOver);
  if (!disablePopup) OnPlayerWaits.Raise(apiCommand, isOver);
  HttpProvider::Send(shared_from_this());
}

void HttpRequestBase::SetData(std::shared_ptr<convertableObjects> body) {
  if (_isSent) return;  // all attempts ask the same
  data = std::move(body);
  if (!data) return;
  data->SetTSE(requestType);
  tse = data->tse;
}

// Bypasses Send, which would return at once since _isSent stays true. Needs data, which Send has
// made sure of.
void HttpRequestBase::SendAnew() {
  data->SetTSE(requestType);
  tse = data->tse;
  retryRequests = 0;
  HttpProvider::Send(shared_from_this());
}

std::string HttpRequestBase::Family() const {
  // "teams/get_x" gives "teams/". Without a slash, find returns npos, npos + 1 wraps to 0, and the
  // family is empty.
  return apiCommand.substr(0, apiCommand.find('/') + 1);
}

bool HttpRequestBase::CanShareAnswerOf(const HttpRequestBase& other) const {
  // The equal typeid matters: TellSuccess casts the shared record to its own T without a check.
  return sharesAnswer && !canBeSentTwice && !other.canBeSentTwice && apiCommand == other.apiCommand &&
         typeid(*this) == typeid(other) && IsSameQuestion(*data, *other.data);
}

// Who is asked anew may have others with it already.
void HttpRequestBase::Join(std::shared_ptr<HttpRequestBase> other) {
  disablePopup &= other->disablePopup;
  // Success is passed on one level deep only, so those who had joined the other must move into
  // this list or they would never hear of it.
  for (auto& each : std::exchange(other->_joined, {})) _joined.push_back(std::move(each));
  _joined.push_back(std::move(other));
}

// Throws when the text is no record.
std::shared_ptr<convertableObjects> HttpRequestBase::ReadBody(const HttpAnswer& answer) {
  if (answer.body == OK_STATUS || answer.body == NULL_STATUS) return nullptr;
  std::string failure;
  // The server may tell once more what it has answered long ago: then the balance in it is as old.
  objectLogic::AnswerOrder order{mayBeAnsweredSince > 0 ? mayBeAnsweredSince : asked, objectLogic::AnswerOrder::Next()};
  auto record = [&] {
    objectLogic::ReadingAnswer reading({.arrived = order.arrived});
    return ReadAnswer(answer.body, failure);
  }();
  if (!record) throw std::runtime_error(failure);
  record->answerOrder = order;
  record->ServerResponseDate = DateOf(answer);
  if (data) record->tse = tse;
  objectLogic::TellMoney(*record, objectLogic::Road::Http, data.get());
  // An older time served only for the money: with asked 12 and mayBeAnsweredSince 5, TellMoney
  // sees 5 and the callbacks find 12.
  record->answerOrder.asked = asked;
  return record;
}

void HttpRequestBase::SetResult(const HttpAnswer& answer) {
  OnAnswer(apiCommand, answer);
  std::shared_ptr<convertableObjects> record;
  try {
    record = ReadBody(answer);
  } catch (const std::exception& failure) {
    log::Error("{0}: Error parsing JSON! -> {1}", "HttpRequestWrapper", ExceptionText(failure));
    LostAnswers::Note(*this);
    return SetError(nullptr);
  }
  // Explain gives the request the lost question's stamp. If that is refused too, the stamps are
  // equal and Explain returns false, so this can't go round forever.
  if (record && !record->error.value_or("").empty() && LostAnswers::Explain(*this)) {
    retryRequests = 0;
    return HttpProvider::Send(shared_from_this());
  }
  LostAnswers::EndWith(*this);
  // Emptied before the callbacks run: if one throws, Succeed ends in Fail, which would otherwise
  // fail the joined requests too.
  auto joined = std::exchange(_joined, {});
  Succeed(record);
  for (const auto& other : joined) other->Succeed(record);
}

void HttpRequestBase::Succeed(const std::shared_ptr<convertableObjects>& record) {
  try {
    _outcome = Outcome::Success;
    TellSuccess(record);
  } catch (const std::exception& failure) {
    log::Error("HttpRequestWrapper: http SetResult error -> " + ExceptionText(failure));
    SetError(nullptr);
  }
}

void HttpRequestBase::SetError(std::shared_ptr<HttpAPIError> failure) {
  OnLineTrouble();
  Fail(Outcome::Error, failure);
}

void HttpRequestBase::EndWithLogin() {
  auto failure = std::make_shared<HttpAPIError>();
  failure->isHttpAPIError = true;
  failure->code = LoggedInElsewhere;
  failure->msg = "the login has ended";
  ExpectedErrors quiet;
  Fail(Outcome::Error, failure);
}

void HttpRequestBase::SetNetworkError(std::shared_ptr<HttpAPIError> failure) {
  OnLineTrouble();
  Fail(Outcome::NetworkError, failure);
}

void HttpRequestBase::Fail(Outcome outcome, const std::shared_ptr<HttpAPIError>& failure) {
  _outcome = outcome;
  error = failure;
  TellFailure();
  (outcome == Outcome::Error ? _onError : _onNetworkError).Raise(error);
  // Calls Fail directly, so line trouble is raised once for the whole group.
  for (const auto& other : std::exchange(_joined, {})) other->Fail(outcome, failure);
}

}  // namespace http

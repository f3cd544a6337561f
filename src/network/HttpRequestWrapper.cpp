#include "network/HttpRequestWrapper.h"

#include "core/applicationInfo.h"
#include "core/log.h"
#include "network/HttpProvider.h"
#include "network/LineTrouble.h"

namespace http {
namespace {

// Answers that bring no record.
constexpr const char* OK_STATUS = "OK";
constexpr const char* NULL_STATUS = "null";

std::optional<UtcTime> DateOf(const HttpAnswer& answer) {
  if (answer.headers.Count("date") != 1) return {};
  auto date = DateTime::Parse(answer.headers.First("date"));
  return date ? std::optional(date->Utc()) : std::nullopt;
}

}  // namespace

void HttpRequestBase::Send() {
  if (requestType == http::requestType::Cached)
    HttpProvider::SendParallelHttpRequests(shared_from_this());
  else
    HttpProvider::sendMultipleHttpRequests(shared_from_this());
}

void HttpRequestBase::SetData(std::shared_ptr<convertableObjects> body) {
  if (retryRequests > 0) return;  // all attempts ask the same
  data = std::move(body);
  if (!data) return;
  data->applicationInfo = config::applicationInfo::GetApplicationInfo();  // the record may be older than the login
  data->SetTSE(requestType);
  tse = data->tse;
}

void HttpRequestBase::SetCanBeSentTwice(bool can) {
  HttpProvider::blockRepeatedRequest(shared_from_this(), can);
}

// Throws when the text is no record.
std::shared_ptr<convertableObjects> HttpRequestBase::ReadBody(const HttpAnswer& answer) {
  if (answer.body == OK_STATUS || answer.body == NULL_STATUS) return nullptr;
  std::string failure;
  auto record = ReadAnswer(answer.body, failure);
  if (!record) throw std::runtime_error(failure);
  record->ServerResponseDate = DateOf(answer);
  record->answerOrder = {asked, objectLogic::AnswerOrder::Next()};
  if (data) record->tse = tse;
  return record;
}

void HttpRequestBase::SetResult(const HttpAnswer& answer) {
  OnAnswer(apiCommand, answer);
  std::shared_ptr<convertableObjects> record;
  try {
    record = ReadBody(answer);
  } catch (const std::exception& failure) {
    log::logMsg(LogLevel::Error,
                fmt::format("{}: Error parsing JSON! -> {}", "HttpRequestWrapper", ExceptionText(failure)));
    return SetError(nullptr);
  }
  try {
    _outcome = Outcome::Success;
    TellSuccess(record);
  } catch (const std::exception& failure) {
    log::logMsg(LogLevel::Error, "HttpRequestWrapper: http SetResult error -> " + ExceptionText(failure));
    SetError(nullptr);
  }
}

void HttpRequestBase::SetError(std::shared_ptr<HttpAPIError> failure) {
  OnLineTrouble();
  _outcome = Outcome::Error;
  error = std::move(failure);
  TellFailure();
  _onError.Raise(error);
}

void HttpRequestBase::SetNetworkError(std::shared_ptr<HttpAPIError> failure) {
  OnLineTrouble();
  _outcome = Outcome::NetworkError;
  error = std::move(failure);
  TellFailure();
  _onNetworkError.Raise(error);
}

}  // namespace http

// The base of everything that the game and its server tell each other.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "core/Names.h"
#include "engine/records/Record.h"

namespace socketAPI {

enum class socketDelegateEnum : int;  // core/socketAPIcommand.h: its list grows, and nearly every file knows this one

}  // namespace socketAPI

namespace http {

// Regular requests are tried one after the other, cached ones in overlapping attempts that the server knows as one.
enum class requestType { Regular = 0, Cached = 1 };

}  // namespace http

namespace config {
class applicationInfo;
}

namespace objectLogic {

struct EmptyRequest;

// When an answer was asked for and when it came: one count goes through all questions, answers and pushes of the game,
// whatever their road. Nobody has asked for a push.
struct AnswerOrder {
  std::int64_t asked = 0, arrived = 0;
  static std::int64_t Next();
};

class convertableObjects {
 public:
  convertableObjects();  // takes the shared information block along
  virtual ~convertableObjects() = default;
  convertableObjects(const convertableObjects&) = default;
  convertableObjects& operator=(const convertableObjects&) = default;

  std::shared_ptr<config::applicationInfo> applicationInfo;
  Guid RequestID;        // of one attempt
  std::int64_t tse = 0;  // when a cached request was made, in milliseconds
  std::optional<std::string> error;
  socketAPI::socketDelegateEnum socketDelegateEnum{};

  // Of the answer that brought this record; they never travel.
  std::optional<UtcTime> ServerResponseDate;
  AnswerOrder answerOrder;

  void SetTSE(http::requestType type);
  std::string convertToJSON() const;  // with the members of the class that it really is

  static std::shared_ptr<objectLogic::EmptyRequest> EmptyRequest();  // a shared one
  static void OnError(const RecordError& error);                     // a member could not be read: log it and go on

  BOOST_DESCRIBE_CLASS(convertableObjects, (), (applicationInfo, RequestID, tse, error, socketDelegateEnum), (), ())
};

// A record read from an answer; none when the text is no JSON object. Members that can't be read keep their defaults.
// Who asks for the failure logs it himself.
template <class T>
std::shared_ptr<T> convertFromJSON(std::string_view json, std::string* failure = nullptr) {
  auto record = std::make_shared<T>();
  bool isRead = ReadRecord(json, *record, [failure](const RecordError& error) {
    if (failure && error.member.empty())
      *failure = error.reason;
    else
      convertableObjects::OnError(error);
  });
  return isRead ? record : nullptr;
}

struct EmptyRequest : convertableObjects {
  BOOST_DESCRIBE_CLASS(EmptyRequest, (convertableObjects), (), (), ())
};

struct NetworkError : convertableObjects {
  std::string msg;
  int code = 0;

  NetworkError() = default;
  explicit NetworkError(std::string msg) : msg(std::move(msg)) {}
  virtual std::string ToString() const;
  BOOST_DESCRIBE_CLASS(NetworkError, (convertableObjects), (msg, code), (), ())
};

struct HttpAPIError : NetworkError {
  bool isHttpAPIError = false;  // the server answered
  std::string data;
  std::string ToString() const override;
  BOOST_DESCRIBE_CLASS(HttpAPIError, (NetworkError), (isHttpAPIError, data), (), ())
};

struct SocketAPIerror : NetworkError {
  std::string customMsg;
  bool isSocketAPIerror = false;
  std::string trace;
  using NetworkError::NetworkError;
  BOOST_DESCRIBE_CLASS(SocketAPIerror, (NetworkError), (customMsg, isSocketAPIerror, trace), (), ())
};

struct UnityError : convertableObjects {
  std::string title, errorMsg, email;
  BOOST_DESCRIBE_CLASS(UnityError, (convertableObjects), (title, errorMsg, email), (), ())
};

// Asks for one configuration document by name.
class GeneralManagerRequest : public convertableObjects {
 public:
  static inline std::string AccessValue;  // a setting; none is built in

  explicit GeneralManagerRequest(std::string managerName = {});

 private:
  std::string managerName, authentication;
  BOOST_DESCRIBE_CLASS(GeneralManagerRequest, (convertableObjects), (), (), ())
};

// The texts of an error pop-up.
struct ErrorPopupObj {
  std::string Title, Content, BtnText;
};

}  // namespace objectLogic

using objectLogic::convertableObjects;

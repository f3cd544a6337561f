#include "network/socketProvidor.h"

#include "core/ExpectedErrors.h"
#include "core/applicationInfo.h"
#include "core/configurationManager.h"
#include "core/log.h"
#include "engine/motion/Job.h"
#include "engine/network/WebAddress.h"
#include "engine/widgets/StayPressed.h"
#include "network/NobodyWaits.h"
#include "network/SameQuestion.h"
#include "network/SocketAnswers.h"
#include "network/TrafficLog.h"

namespace socketAPI {
namespace {

using Names = socketAPIcommand;

constexpr double TTL_PENDING_EMITS = 4;
constexpr double SecondsToRefusal = 0.1;
constexpr double SecondsOfPatience = 3;  // then whoever asks anew does not wait for an answer that may be lost
constexpr int MULTIPLE_FOR_LONG_SOCKET_REQUEST = 10;

struct SocketState {
  std::unique_ptr<SocketIo> socketManager;
  std::vector<SocketRequestPtr> requestList;  // one that was sent again stands there once more
  std::vector<SocketRequestPtr> PendingRequestList;
  std::vector<SocketRequestPtr> waitingForTurn;              // for the answer to another question of the same name
  std::vector<std::pair<Guid, SocketRequestPtr>> askedAnew;  // what seemed lost, and who waits for it now
  std::map<socketDelegateEnum, SocketDelegate> socketDelegate;

  std::map<std::string, int> emitCount;
  double emitCountReset = Clock::Steady();

  std::string SOCKET_HOST;
  int RESET_EMIT_COUNTR_SEC = 5;
  int MAX_EMIT_ALLOWD = 10;
  int SOCKET_TIME_OUT = 4;
};
SocketState& State() {
  static auto& state = *new SocketState;
  return state;
}

bool IsOpen() {
  return State().socketManager && State().socketManager->IsOpen();
}

void getConfigData() {
  auto read = [](const char* key) {
    auto value = configurationManager::GetConfigValue(key);
    if (!value) throw std::runtime_error(fmt::format("The configuration lacks {}", key));
    return *value;
  };
  auto readNumber = [&](const char* key) {
    read(key);
    return configurationManager::GetConfigNumber(key).value_or(0);
  };
  auto& state = State();
  state.RESET_EMIT_COUNTR_SEC = readNumber("resetEmitCounter");
  state.MAX_EMIT_ALLOWD = readNumber("maxEmitAllowd");
  state.SOCKET_TIME_OUT = readNumber("socketTimeOut");
  state.SOCKET_HOST = read("socketHost");
}

// Reports of errors: what goes wrong with them must not lead to further reports.
bool IsErrorReport(const std::string& Event) {
  return Event == Names::LOG_ERROR;
}

bool IsRequestsShouldPendingPerSocketCommand(const std::string& Event) {
  return Event == Names::UNITY_VERIFY_PURCHASE_REQUEST || Event == Names::EXCUTE_RECIPT ||
         Event == Names::BUY_COINS_COMPLETE || Event == Names::RESTORE_PURCHASE || Event == Names::LOG_ERROR ||
         Event == Names::TEAMS_JOIN_TEAM_CHAT_AND_NOTIFY_ACTIVITY;
}

int GetTimeOutPerSocketCommand(const std::string& Event) {
  bool isLong = Event == Names::UNITY_VERIFY_PURCHASE_REQUEST || Event == Names::BUY_COINS_COMPLETE ||
                Event == Names::RESTORE_PURCHASE;
  return State().SOCKET_TIME_OUT * (isLong ? MULTIPLE_FOR_LONG_SOCKET_REQUEST : 1);
}

// Each name may be sent so many times in a window that all names share.
bool isEmitAllow(const std::string& Event) {
  auto& state = State();
  if (Clock::Steady() - state.emitCountReset >= state.RESET_EMIT_COUNTR_SEC) {
    state.emitCountReset = Clock::Steady();
    state.emitCount.clear();
  }
  if (++state.emitCount[Event] <= state.MAX_EMIT_ALLOWD) return true;
  if (!IsErrorReport(Event)) {
    log::Error("Event {0} reached the maximum ({1}) call per sec allowed", Event, state.MAX_EMIT_ALLOWD);
  }
  return false;
}

SocketRequestPtr FindRequestInProcess(const std::string& Event) {
  auto& list = State().requestList;
  auto found = std::find_if(list.begin(), list.end(), [&](const SocketRequestPtr& each) {
    return each->Event == Event && each->RequestStatus != RequestStatus::Complete;
  });
  if (found == list.end()) return nullptr;
  bool hasTimedOut = (*found)->RequestStatus == RequestStatus::TimeOut;  // one that was sent twice is left over
  if (!hasTimedOut && Clock::Steady() - (*found)->date <= GetTimeOutPerSocketCommand(Event)) return *found;
  list.erase(found);
  if (!hasTimedOut && !IsErrorReport(Event)) {
    log::Error("Event {0} was removed without the timer (extra protection remove)", Event);
  }
  return nullptr;
}

SocketRequestPtr FindRequest(const Guid& RequestID) {
  auto& list = State().requestList;
  auto newest = std::find_if(list.rbegin(), list.rend(), [&](auto& each) { return each->RequestID == RequestID; });
  return newest == list.rend() ? nullptr : *newest;
}

void RemoveOnce(const SocketRequestPtr& request) {
  auto& list = State().requestList;
  list.erase(std::find(list.begin(), list.end(), request));
}

void ShowAsAsked(const SocketRequestPtr& request) {
  if (NobodyWaits::Holds() || !socketProvidor::socketDelegate(request->socketDelegateEnum).HasListeners()) return;
  auto isOver = [asked = std::weak_ptr(request)] {
    auto waiting = asked.lock();
    return !waiting || waiting->RequestStatus >= RequestStatus::Complete;
  };
  StayPressedUntil(isOver);
  OnPlayerWaits.Raise(request->Event, isOver);
}

void Send(const SocketRequestPtr& request);

bool IsAwaited(const SocketRequestPtr& request) {
  return request->RequestStatus < RequestStatus::Complete &&
         socketProvidor::socketDelegate(request->socketDelegateEnum).HasListeners();
}

// Whoever has lost the answer sends the same record again. The server knows it by its id, and tells the same once more.
bool IsGivenOnce(const std::string& Event) {
  return Event.starts_with("spin_wheel_of_") || Event == Names::CHECK_FOR_SCRATCH_CARD;
}

// What changes something may have reached the server, though its answer went with the connection. To advance to a page
// twice leads no further than once, a wheel that was won turns once, and a card is dealt once. Support rather reads a
// message twice than never.
bool MayBeAskedTwice(const std::string& Event) {
  return Event.starts_with("get_") || Event.starts_with("join_") || Event.starts_with("advance_to_") ||
         IsGivenOnce(Event) || Event == Names::REPORTE_UNITY_BUG || Event.find("league_state") != Event.npos;
}

// Its handlers hear of the answer to the question under way, when that asks the same. Otherwise it takes its turn.
void WaitForTurn(const SocketRequestPtr& request, const SocketRequestPtr& underWay) {
  if (request->socketDelegateEnum != underWay->socketDelegateEnum || !IsSameQuestion(*request->obj, *underWay->obj)) {
    State().waitingForTurn.push_back(request);
    return ShowAsAsked(request);
  }
  bool seemsLost = Clock::Steady() - underWay->date > SecondsOfPatience;
  if (!seemsLost || !MayBeAskedTwice(request->Event)) return ShowAsAsked(underWay);
  underWay->RequestStatus = RequestStatus::Complete;  // or its end would be taken for that of the new one
  if (IsGivenOnce(request->Event)) request->RequestID = underWay->RequestID;
  auto& askedAnew = State().askedAnew;
  std::erase_if(askedAnew, [](auto& each) { return each.second->RequestStatus == RequestStatus::TimeOut; });
  for (auto& [before, now] : askedAnew)
    if (now == underWay) now = request;
  askedAnew.emplace_back(underWay->RequestID, request);
  ShowAsAsked(request);
  Send(request);
}

// The question was counted when it was asked.
void EmitNext(const std::string& Event) {
  auto& waiting = State().waitingForTurn;
  auto found = std::ranges::find(waiting, Event, [](const SocketRequestPtr& each) { return each->Event; });
  if (found == waiting.end()) return;
  auto next = *found;
  waiting.erase(found);
  next->date = Clock::Steady();
  Send(next);
}

void CheckForSocketTimeOut(const SocketRequestPtr& request) {
  if (std::ranges::count(State().requestList, request) == 0) return;  // all are forgotten
  switch (request->RequestStatus) {
    case RequestStatus::Padding:
    case RequestStatus::WaitForReconnect:
      request->RequestStatus = RequestStatus::TimeOut;
      RemoveOnce(request);
      EmitNext(request->Event);
      InvokeSlot(request->socketDelegateEnum, nullptr, std::make_shared<SocketAPIerror>("Request Time Out"));
      return log::Warning("Request Event {0} (ID :{1}) Was Timed Out ", request->Event, request->RequestID.ToText());
    case RequestStatus::Complete:
      return RemoveOnce(request);
    case RequestStatus::TimeOut:
      return;
  }
}

// Whoever has asked is not logged in any more, and hears of it.
void EndWithLogin(std::vector<SocketRequestPtr>&& questions) {
  auto requests = std::exchange(questions, {});
  ExpectedErrors quiet;
  for (const auto& request : requests) {
    auto status = std::exchange(request->RequestStatus, RequestStatus::TimeOut);  // it may stand here twice
    if (status == RequestStatus::Padding || status == RequestStatus::WaitForReconnect)
      InvokeSlot(request->socketDelegateEnum, nullptr, std::make_shared<SocketAPIerror>("the login has ended"));
  }
}

void Emit(const std::string& Event, const convertableObjects& obj) {
  std::string json = obj.convertToJSON();
  LogTraffic("<color=cyan>>>> SOCKET >>> </color>CMD: " + Event + " \nData: ", json);
  State().socketManager->Emit(Event + socketProvidor::socketAPIversion, json);
}

void Send(const SocketRequestPtr& request) {
  if (!socketProvidor::isConnected && IsRequestsShouldPendingPerSocketCommand(request->Event)) {
    State().PendingRequestList.push_back(request);
    return;
  }

  // The same record may have been sent for another request since.
  auto& record = *request->obj;
  record.RequestID = request->RequestID;
  record.socketDelegateEnum = request->socketDelegateEnum;
  State().requestList.push_back(request);
  if (IsOpen()) {
    request->asked = objectLogic::AnswerOrder::Next();
    Emit(request->Event, record);
  } else {
    request->RequestStatus = RequestStatus::WaitForReconnect;
    if (socketProvidor::isConnected) socketProvidor::Reconnect();  // after Disconnect only a login brings it back
  }
  After(GetTimeOutPerSocketCommand(request->Event), nullptr, [request] { CheckForSocketTimeOut(request); });
}

// Events that can't be sent yet wait for the next time.
void emitPendingEvents() {
  for (const auto& each : std::exchange(State().PendingRequestList, {})) {
    socketProvidor::emitSocket(each->Event, each->obj, each->socketDelegateEnum, each);
  }
}

void AskLostQuestionsAgain() {
  for (const auto& each : State().requestList)
    if (each->RequestStatus == RequestStatus::Padding && MayBeAskedTwice(each->Event))
      each->RequestStatus = RequestStatus::WaitForReconnect;
  socketProvidor::InvokeSocketRequestAfterReconnect();
}

void OnConnect(const SocketMessage&) {
  if (socketProvidor::isConnected) {
    AskLostQuestionsAgain();
    return socketProvidor::OnReconnected();
  }
  log::logMsg(LogLevel::Log, "socket connected");
  socketProvidor::isConnected = true;
  socketProvidor::InvokeSocketRequestAfterReconnect();  // what was asked while it was being opened
  After(TTL_PENDING_EMITS, nullptr, &emitPendingEvents);
}

}  // namespace

SocketDelegate& socketProvidor::socketDelegate(socketDelegateEnum slot) {
  return State().socketDelegate[slot];
}

Ref<SocketIo> socketProvidor::socketProvider() {
  return State().socketManager.get();
}

void socketProvidor::connect(const std::string& overriddenSocketHost) {
  auto& state = State();
  getConfigData();
  if (!overriddenSocketHost.empty()) state.SOCKET_HOST = overriddenSocketHost;
  if (!WebAddress::Parse(state.SOCKET_HOST)) getConfigData();

  // The former connection would come back by itself.
  isConnected = false;
  EndWithLogin(std::move(state.requestList));
  EndWithLogin(std::move(state.waitingForTurn));
  state.socketManager.reset();
  state.socketManager = std::make_unique<SocketIo>(state.SOCKET_HOST);
  state.socketManager->On("connect", &OnConnect);
  socketIn(*state.socketManager);
  IOin(*state.socketManager);
  state.socketManager->Open();
}

void socketProvidor::Disconnect() {
  if (State().socketManager) State().socketManager->Close();
  isConnected = false;
}

void socketProvidor::EndLogin() {
  Disconnect();
  EndWithLogin(std::move(State().requestList));
  EndWithLogin(std::move(State().waitingForTurn));
  // Reports of errors wait for the next connection.
  auto pending = std::exchange(State().PendingRequestList, {});
  auto others =
      std::stable_partition(pending.begin(), pending.end(), [](auto& each) { return IsErrorReport(each->Event); });
  State().PendingRequestList.assign(pending.begin(), others);
  EndWithLogin({others, pending.end()});
}

void socketProvidor::Reconnect() {
  if (State().socketManager && !IsOpen()) State().socketManager->Open();
}

void socketProvidor::resetList() {
  State().emitCount.clear();
  State().requestList.clear();
  State().waitingForTurn.clear();
}

std::string socketProvidor::GetSocketHost() {
  getConfigData();
  return State().SOCKET_HOST;
}

void socketProvidor::emitSocket(const std::string& Event, std::shared_ptr<convertableObjects> obj,
                                socketDelegateEnum slot, SocketRequestPtr _socketRequest) {
  if (!isEmitAllow(Event)) {
    if (IsErrorReport(Event)) return;
    auto refusal = fmt::format("SOCKET EMIT - {0} is not allowed due max emits per seconds", Event);
    After(SecondsToRefusal, nullptr,
          [=] { InvokeSlot(slot, nullptr, std::make_shared<SocketAPIerror>(refusal)); });  // never within this call
    return log::Warning(refusal);
  }
  obj->applicationInfo = config::applicationInfo::GetApplicationInfo();  // it may be older than the login
  auto request = _socketRequest;
  if (!request) {
    bool isAskedAgain = IsGivenOnce(Event) && obj->RequestID;
    auto id = isAskedAgain ? obj->RequestID : Guid::New();
    for (const auto& each : State().requestList)
      if (each->RequestID == id) each->RequestStatus = RequestStatus::Complete;  // its end is no longer waited for
    std::erase_if(State().PendingRequestList, [&](auto& each) { return each->obj == obj; });  // it goes now
    request =
        std::make_shared<SocketRequest>(SocketRequest{Event, id, RequestStatus::Padding, obj, slot, Clock::Steady()});
    auto underWay = Event == Names::EXCUTE_RECIPT ? nullptr : FindRequestInProcess(Event);
    if (underWay) {
      if (IsErrorReport(Event)) return;
      log::Warning("SOCKET EMIT - {0} is already in progress ", Event);
      return WaitForTurn(request, underWay);
    }
    ShowAsAsked(request);
  }
  Send(request);
}

bool socketProvidor::IsAwaitingAnswers() {
  return std::ranges::any_of(State().requestList, &IsAwaited);
}

bool socketProvidor::IsAwaitingChange() {
  return std::ranges::any_of(State().requestList, [](const SocketRequestPtr& each) {
    return IsAwaited(each) && !each->Event.starts_with("get_");
  });
}

void socketProvidor::emitDirectSocket(const std::string& Event, std::shared_ptr<convertableObjects> obj,
                                      socketDelegateEnum) {
  if (IsOpen()) Emit(Event, *obj);
}

Guid WhoWaitsFor(const Guid& RequestID) {
  auto& askedAnew = State().askedAnew;
  auto found = std::ranges::find(askedAnew, RequestID, [](auto& each) { return each.first; });
  return found == askedAnew.end() ? RequestID : found->second->RequestID;
}

bool socketProvidor::CompleteRequest(const Guid& RequestID) {
  auto request = FindRequest(WhoWaitsFor(RequestID));
  if (!request || request->RequestStatus != RequestStatus::Padding) return false;
  request->RequestStatus = RequestStatus::Complete;
  EmitNext(request->Event);
  return true;
}

std::int64_t socketProvidor::AskedAt(const Guid& RequestID) {
  auto request = FindRequest(RequestID);
  return request ? request->asked : 0;
}

void socketProvidor::InvokeSocketRequestAfterReconnect() {
  auto requests = State().requestList;
  for (const auto& each : requests) {
    if (each->RequestStatus != RequestStatus::WaitForReconnect) continue;
    if (each->Event == Names::LOGIN) {
      each->RequestStatus = RequestStatus::TimeOut;
    } else {
      each->RequestStatus = RequestStatus::Padding;
      each->date = Clock::Steady();
      emitSocket(each->Event, each->obj, each->socketDelegateEnum, each);
    }
  }
}

}  // namespace socketAPI

/*
 * Turns the named events of a socket into records and hands them to the listeners of a slot.
 * Replies, subscribed in socketIn, first settle the request that waits for them, then are checked
 * for an error, and only then are read in full. Pushes, subscribed in IOin, may feed several slots
 * from one message. Both ways end in InvokeSlot. News of a spin is kept in HeldNews while the
 * reels turn, and stays there until TellHeldNews is called.
 */
#include "network/SocketAnswers.h"

#include "core/ComesByItself.h"
#include "core/OfLogin.h"
#include "core/log.h"
#include "network/LineTrouble.h"
#include "network/Neighbours.h"
#include "network/SocketEvents.h"
#include "network/TrafficLog.h"
#include "records/Money.h"
#include "records/ReadingAnswer.h"

namespace socketAPI {
namespace {

using objectLogic::EmptyRequest;

// Most of a payload is none of its business; its errors are for the one who reads all of it.
template <class T>
T Peek(const std::string& payload) {
  T record;
  std::string reason;
  bool isRead = ReadRecord(payload, record, [&](const RecordError& error) { reason = error.reason; });
  if (!isRead) throw std::runtime_error(reason);
  return record;
}

std::shared_ptr<convertableObjects> Read(const SocketEvent& event, const std::string& payload) {
  auto record = [&] {
    objectLogic::ReadingAnswer reading({.arrived = objectLogic::AnswerOrder::Next()});
    return MakeRecord<convertableObjects>(payload, *event.record);
  }();
  // Looked up under the id that came with the answer, so it must stand before the next line, which
  // may put another id in its place.
  record->answerOrder.asked = socketProvidor::AskedAt(record->RequestID);
  record->RequestID = WhoWaitsFor(record->RequestID);
  return record;
}

void LogArrival(const std::string& name, const std::string& payload) {
  LogTraffic("<color=cyan><<< SOCKET <<< </color>CMD - " + name + "\ndata - ", payload);
}

// Whether nobody waits for this answer: it is late, came before, or was never asked for.
bool CheckRequestTimeOut(const std::string& data) {
  if (data == "null") {
    log::logMsg(LogLevel::Warning, "CheckRequestTimeOut == >Data Could not Parse", false);
    return true;
  }
  // Throws if the text can't be read; HandleSocketResponse then tells the error to the slot of the
  // event.
  Guid question = Peek<EmptyRequest>(data).RequestID;
  if (socketProvidor::CompleteRequest(question)) return false;
  OnUnawaitedAnswer(question, data);
  return true;
}

// For log lines without a label. A slot that isn't among the replies comes out as its number, such
// as "1000" for the first one that AddPush gives.
std::string NameOf(socketDelegateEnum slot) {
  auto found = std::find_if(Replies.begin(), Replies.end(), [&](const SocketEvent& each) { return each.slot == slot; });
  return found == Replies.end() ? std::to_string(static_cast<int>(slot)) : found->label;
}

void TellError(const SocketEvent& event, const std::shared_ptr<SocketAPIerror>& error) {
  log::logSocketAPIerror(event.name, error->msg, error->customMsg, error->trace);
  InvokeSlot(event.slot, nullptr, error);
}

void HandleSocketResponse(const SocketEvent& event, const std::string& data) {
  LogArrival(event.name, data);
  std::shared_ptr<convertableObjects> record;
  try {
    if (CheckRequestTimeOut(data)) return;
    // Any payload is first read as an error, and isSocketAPIerror decides whether it was one.
    auto error = std::make_shared<SocketAPIerror>(Peek<SocketAPIerror>(data));
    if (error->isSocketAPIerror) return TellError(event, error);
    record = Read(event, data);
    // Stands before InvokeSlot, so the money is told before the listeners run. If it throws, they
    // get an error in place of the record.
    objectLogic::TellMoney(*record, objectLogic::Road::Socket);
  } catch (const std::exception& failure) {
    // The request is settled by now or its id couldn't be read, so the listeners learn of the
    // failure here instead of hearing nothing.
    return TellError(event, std::make_shared<SocketAPIerror>(failure.what()));
  }
  // The answer may say itself who waits for it.
  auto named = record->socketDelegateEnum;
  // A named slot without listeners falls back to the slot of the event.
  InvokeSlot(socketProvidor::socketDelegate(named).HasListeners() ? named : event.slot, record, nullptr);
}

std::shared_ptr<convertableObjects> ReadPush(const SocketEvent& event, const SocketMessage& message) {
  const std::string& payload = message.payload;
  bool isNull = payload == "null" || payload.empty();
  switch (event.reading) {
    case Reading::NullIsEmptyRecord:
      return Read(event, isNull ? "{}" : payload);
    case Reading::NullIsNoRecord:
      return isNull ? nullptr : Read(event, payload);
    case Reading::WholeFrame: {
      // Cuts from the first opening brace to the last closing one: 42["e",{"a":1}] has them at 7
      // and 13, so 7 characters are taken, {"a":1}. Without braces, first is the size of the frame
      // and the text is empty; npos as a start would make substr throw.
      size_t first = std::min(message.frame.find('{'), message.frame.size());
      return Read(event, message.frame.substr(first, message.frame.rfind('}') + 1 - first));
    }
    case Reading::IsAnAnswer:
      // Called to settle the request; the result is left aside, so the record is told even if
      // nobody waits for it.
      CheckRequestTimeOut(payload);
      return Read(event, payload);
    case Reading::Usual:
      break;
  }
  // An event without a record type is a bare signal: its payload isn't parsed and its listeners
  // get null.
  return event.record ? Read(event, payload) : nullptr;
}

OfLogin<std::vector<std::function<void()>>>& HeldNews() {
  // Made on first use and never destroyed, so it can still be reached while other statics are torn
  // down at exit.
  static auto& news = *new OfLogin<std::vector<std::function<void()>>>;
  return news;
}

// Set only while tell in HandlePush runs the listeners. Whoever copies it there keeps the receipt
// alive beyond the reset.
std::shared_ptr<void> receiptOfPresentPush;

void HandlePush(std::span<const SocketEvent> events, const SocketMessage& message) {
  LogArrival(events.front().name, message.payload);
  try {
    for (const auto& event : events) {
      auto record = ReadPush(event, message);
      // What waits for the reels isn't heard yet: a new login may come before it is told.
      bool waits = event.tellsOfSpin && neighbours::areReelsTurning();
      // Money is told at once even if the news has to wait; the receipt goes along in that case.
      if (record)
        objectLogic::TellMoney(*record, objectLogic::Road::Socket, nullptr, waits ? message.receipt : nullptr);
      // Takes its own copies of record and receipt, because it may run long after this message has
      // been handled.
      auto tell = [&event, record, receipt = message.receipt] {
        ComesByItself news(event.reading != Reading::IsAnAnswer);
        receiptOfPresentPush = receipt;
        InvokeSlot(event.slot, record, nullptr, event.label);
        receiptOfPresentPush.reset();
      };
      event.tellsOfSpin ? TellOnceReelsStand(tell) : tell();
    }
  } catch (const std::exception& failure) {
    log::logMsg(LogLevel::Error, failure, fmt::format("Execute command {0} error", events.front().label));
  }
}

}  // namespace

void InvokeSlot(socketDelegateEnum slot, const std::shared_ptr<convertableObjects>& record,
                const std::shared_ptr<SocketAPIerror>& error, const std::string& label) {
  // An error for a slot that nobody listens to doesn't count as trouble with the line.
  if (error && socketProvidor::socketDelegate(slot).HasListeners()) OnLineTrouble();  // reports have no answer
  auto guard = [&](const auto& call) {
    try {
      call();
    } catch (const std::exception& failure) {
      log::logMsg(LogLevel::Error, failure,
                  fmt::format("Execute command {0} error", label.empty() ? NameOf(slot) : label));
    }
  };
  socketProvidor::socketDelegate(slot).RaiseUnder(guard, record, error);
}

std::shared_ptr<void> ReceiptOfPresentPush() {
  return receiptOfPresentPush;
}

void TellOnceReelsStand(std::function<void()> tell) {
  neighbours::areReelsTurning() ? HeldNews()->push_back(std::move(tell)) : tell();
}

void TellHeldNews() {
  // The list is taken out first, so news that is held back anew during the telling goes into a
  // fresh list and not into the one being walked through.
  for (auto& tell : std::exchange(*HeldNews(), {})) Guard("telling what a spin has done", tell);
}

void socketIn(SocketIo& socket) {
  const std::string& version = socketProvidor::socketAPIversion;
  socket.On(socketAPIcommand::SOCKET_RECONNECT + version, [](const SocketMessage& message) {
    log::logMsg(LogLevel::Log, "<color=cyan>||| SOCKET RECONNECT ||| </color>");
    // Goes on only if this answer was awaited; a late or unreadable "null" one changes nothing
    // here.
    if (!CheckRequestTimeOut(message.payload)) socketProvidor::InvokeSocketRequestAfterReconnect();
  });
  socket.On("disconnect", [](const SocketMessage&) {
    log::logMsg(LogLevel::Log, "<color=cyan>||| SOCKET DISCONNECT ||| </color>");
    OnLineTrouble();
  });
  for (const auto& event : Replies) {
    // With version "_v2", the reply "get_story" would be heard as "get_story_v2"; "disconnect"
    // above comes without a suffix.
    socket.On(event.name + version,
              [&event](const SocketMessage& message) { HandleSocketResponse(event, message.payload); });
  }
}

void IOin(SocketIo& socket) {
  auto hasOtherName = [](const SocketEvent& a, const SocketEvent& b) { return std::string_view(a.name) != b.name; };
  auto pushes = Pushes();
  for (auto first = pushes.begin(); first != pushes.end();) {
    // Finds the last entry of a run with one name, and the step after it makes that the end of the
    // run. Two neighbours named "mini_game_win_keys" thus share one handler. Entries of the same
    // name that stand apart aren't joined.
    auto last = std::adjacent_find(first, pushes.end(), hasOtherName);
    if (last != pushes.end()) ++last;
    // A push that is an answer carries the version like a reply; the first entry decides for its
    // whole run.
    std::string version = first->reading == Reading::IsAnAnswer ? socketProvidor::socketAPIversion : "";
    socket.On(first->name + version,
              [events = std::span(first, last)](const SocketMessage& message) { HandlePush(events, message); });
    first = last;
  }
}

}  // namespace socketAPI

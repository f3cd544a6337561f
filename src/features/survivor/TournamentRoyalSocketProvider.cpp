/*
 * Connects to the tournament's socket host and turns its messages into events for the rest of the
 * game. Connect drops the earlier connection, reads the host, registers the handlers and sends the
 * join record when the socket reports that it is connected. An incoming message is parsed into its
 * record and, unless that fails or carries an error, handed to a function that raises the matching
 * event. Outgoing records pass through EmitSocket, which gives them a new id and logs them.
 */
#include "features/survivor/TournamentRoyalSocketProvider.h"

#include "core/configurationManager.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/network/WebAddress.h"
#include "features/survivor/TournamentRoyalModel.h"
#include "network/TrafficLog.h"

namespace Vora::TournamentRoyal {
namespace {

// The callback keeps event as a bare pointer, so the name must outlive the socket. Record needs
// the error fields that are read after parsing.
template <class Record>
void HandleSocketResponse(SocketIo& socket, const char* event, void (*handle)(const Record&)) {
  socket.On(event, [event, handle](const SocketMessage& message) {
    LogTraffic(Format("<color=cyan><<< SOCKET <<< </color>CMD - {0}\ndata - ", event), message.payload);
    std::string failure;
    auto record = objectLogic::convertFromJSON<Record>(message.payload, &failure);
    if (!record) return log::WriteToConsole(LogLevel::Warning, failure);
    if (record->isSocketAPIerror) return log::logSocketAPIerror(event, record->msg, record->customMsg, record->trace);
    handle(*record);
  });
}

// A listener that fails is logged, and the next one is told all the same.
template <class Record>
void Tell(const Event<const Record&>& event, std::string_view complaint, const Record& record) {
  auto guard = [complaint](const auto& call) {
    try {
      call();
    } catch (const std::exception& error) {
      log::Error(complaint, ExceptionText(error));
    }
  };
  event.RaiseUnder(guard, record);
}

// A player comes as an array of id, rank, score and burnt flag: ["a", 3, 1200, false] is player a
// at rank 3 with 1200 points, still in. One row with fewer than four values drops the whole
// update, as listeners are told only after the last row.
void OnPlayersUpdate(const TournamentPlayersDataIO& update) {
  TournamentRoyalGroup group;
  for (const Json& element : update.players.Elements()) {
    const auto& values = element.Elements();
    if (values.size() < 4) return log::Error("Failed to parse Tournament Update data " + element.Write());
    group.players.push_back({.guid = values[0].Text(),
                             .isBurn = values[3].Bool(),
                             .rank = static_cast<int>(values[1].Int()),
                             .score = values[2].Int()});
  }
  Tell(Events().GotPlayersUpdateIO, "Failed to handle Tournament Update data {0}", group);
}

constexpr const char* CircleComplaint = "Failed to parse Circle's data, error -> {0}";

void OnCircleStart(const TournamentRoyalCircle& circle) {
  Tell(Events().GotCircleStartedDataUpdateIO, CircleComplaint, circle);
}

void OnCircleEnd(const TournamentRoyalCircleEnded& end) {
  Tell(Events().GotCircleEndedDataUpdateIO, CircleComplaint, end);
}

// The information block holds the login's token.
std::string WithoutSecrets(const std::string& json) {
  // Works on a parsed copy, so the text that is sent keeps the block. Text that can't be parsed is
  // logged as an empty record, not as it stands.
  Json record = Json::Parse(json).value_or(Json());
  record.MakeObject().erase("applicationInfo");
  return record.Write();
}

}  // namespace

void TournamentRoyalSocketProvider::Connect(const TournamentRoyalJoinIO& join) {
  Disconnect();
  getConfigData();
  // An address that can't be parsed ends the attempt without a new socket.
  if (!WebAddress::Parse(SOCKET_HOST)) return;
  _socketProvider = std::make_unique<SocketIo>(SOCKET_HOST);
  SetupCallbacks();
  _socketProvider->On("connect", [this, join](const SocketMessage&) {
    // EmitSocket writes an id into the record, so each connect event sends its own copy of the
    // join.
    auto request = join;
    EmitSocket(JOIN_TOURNAMENT_ROOM, request);
  });
  // Opened last, so that the handlers are in place before the first message.
  _socketProvider->Open();
}

void TournamentRoyalSocketProvider::getConfigData() {
  // Without a configured host only the path is left, and it is up to Connect to check the result.
  SOCKET_HOST = configurationManager::GetConfigValue("tournamentRoyalSocketHost").value_or("") + "/socket.io/";
}

void TournamentRoyalSocketProvider::SetupCallbacks() {
  HandleSocketResponse(*_socketProvider, PLAYER_UPDATE_IO, &OnPlayersUpdate);
  HandleSocketResponse(*_socketProvider, CIRCLE_START, &OnCircleStart);
  HandleSocketResponse(*_socketProvider, CIRCLE_END, &OnCircleEnd);
}

void TournamentRoyalSocketProvider::EmitSocket(const std::string& event, convertableObjects& record) {
  if (!_socketProvider) return;
  record.RequestID = Guid::New();
  std::string json = record.convertToJSON();
  LogTraffic("<color=cyan>>>> SOCKET >>> </color>CMD: " + event + " \nData: ", WithoutSecrets(json));
  _socketProvider->Emit(event, json);
}

void TournamentRoyalSocketProvider::EmitUpdateSocket() {
  // Sends an empty request under the same event name on which the players' updates arrive.
  objectLogic::EmptyRequest request;
  EmitSocket(PLAYER_UPDATE_IO, request);
}

}  // namespace Vora::TournamentRoyal

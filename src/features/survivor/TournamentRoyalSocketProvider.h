// The survivor tournament's own Socket.IO connection, beside the game's: it joins the room of the player's group, and
// hands ranks and circles on to the tournament's events.
#pragma once

#include "core/VoraSingleton.h"
#include "engine/network/SocketIo.h"
#include "records/survivor/TournamentRoyalRecords.h"

namespace Vora::TournamentRoyal {

class TournamentRoyalSocketProvider : public VoraSingleton<TournamentRoyalSocketProvider>, public IResetable {
 public:
  static constexpr const char* JOIN_TOURNAMENT_ROOM = "join_tr_room";
  static constexpr const char* PLAYER_UPDATE_IO = "tr_players_update";
  static constexpr const char* CIRCLE_START = "tr_circle_start";
  static constexpr const char* CIRCLE_END = "tr_circle_end";

  void Connect(const TournamentRoyalJoinIO& join);  // without a usable host, nothing happens
  void Disconnect() { _socketProvider = nullptr; }  // also while it is still connecting
  bool IsConnected() const { return _socketProvider && _socketProvider->IsOpen(); }
  Ref<SocketIo> Socket() const { return _socketProvider.get(); }
  void ResetAppLogic() override { Disconnect(); }

  void EmitSocket(const std::string& event, convertableObjects& record);
  void EmitUpdateSocket();

 private:
  void getConfigData();
  void SetupCallbacks();

  std::unique_ptr<SocketIo> _socketProvider;
  std::string SOCKET_HOST;
};

}  // namespace Vora::TournamentRoyal

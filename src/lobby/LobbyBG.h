// The server's picture in place of the hall, for the players to whom it gives one.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Graphic.h"

namespace Vora::Lobby {

// Stands with the hall, which is hidden whenever the player is elsewhere.
class LobbyBG : public Component {
 public:
  void LoadLobbyDynamicBackground();

 protected:
  void OnStart() override;

 private:
  void Show(bool hasCome);

  std::string _address;
  Ref<Image> _lobbyImage;
  BOOST_DESCRIBE_CLASS(LobbyBG, (Component), (), (), (_lobbyImage))
};

}  // namespace Vora::Lobby

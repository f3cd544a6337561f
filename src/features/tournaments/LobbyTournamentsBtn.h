// The footer's way to the tournaments, for who has no teams in its place.
#pragma once

#include "player/buttons/LobbyPackageButton.h"
#include "records/BtnActionType.h"

namespace Lobby::Footer {

class LobbyTournamentsBtn : public LobbyPackageButton {
 public:
  LobbyTournamentsBtn() : LobbyPackageButton(BtnActionType::OPEN_TOURNAMENTS) {}

 private:
  void Open() override;
  BOOST_DESCRIBE_CLASS(LobbyTournamentsBtn, (LobbyPackageButton), (), (), ())
};

}  // namespace Lobby::Footer

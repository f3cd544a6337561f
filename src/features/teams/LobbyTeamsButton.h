// The teams' button in the lobby's footer. Its badge counts the chat's unread messages.
#pragma once

#include "player/buttons/LobbyPackageButton.h"
#include "records/BtnActionType.h"

class LobbyTeamsButton : public LobbyPackageButton {
 public:
  LobbyTeamsButton() : LobbyPackageButton(BtnActionType::OPEN_TEAMS) {}

 protected:
  void OnStart() override;
  void OnEnabled() override;

 private:
  void Open() override;
  void CheckBadge();

  BOOST_DESCRIBE_CLASS(LobbyTeamsButton, (LobbyPackageButton), (), (), ())
};

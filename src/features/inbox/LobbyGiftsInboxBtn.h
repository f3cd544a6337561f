// The inbox's button in the lobby's footer. Its badge counts the messages that were not looked at.
#pragma once

#include "player/buttons/LobbyPackageButton.h"
#include "records/BtnActionType.h"

namespace Lobby::Footer {

class LobbyGiftsInboxBtn : public LobbyPackageButton {
 public:
  LobbyGiftsInboxBtn() : LobbyPackageButton(BtnActionType::OPEN_INBOX) {}
  void BindData(const Shared<objectLogic::DynamicButtonData>& entry) override;
  void UpdateNotifications();

 protected:
  void OnStart() override;

 private:
  void Open() override;
  BOOST_DESCRIBE_CLASS(LobbyGiftsInboxBtn, (LobbyPackageButton), (), (), ())
};

}  // namespace Lobby::Footer

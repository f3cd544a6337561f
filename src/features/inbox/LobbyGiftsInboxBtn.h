// The inbox's button in the lobby's footer. Its badge counts the messages that were not looked at.
#pragma once

#include "player/buttons/LobbyDynamicButtonBase.h"

class DownloadSign;

namespace Lobby::Footer {

class LobbyGiftsInboxBtn : public LobbyDynamicButtonBase {
 public:
  void BindData(const Shared<objectLogic::DynamicButtonData>& entry) override;
  void OnButtonClicked() override;
  void UpdateNotifications();

 protected:
  void OnStart() override;

 private:
  void OnLoginComplete();

  Ref<DownloadSign> _downloadObject;
  BOOST_DESCRIBE_CLASS(LobbyGiftsInboxBtn, (LobbyDynamicButtonBase), (), (), ())
};

}  // namespace Lobby::Footer

// The scratch cards in the lobby's footer, with the number of those that wait.
#pragma once

#include "player/buttons/LobbyDynamicButtonBase.h"

class DownloadSign;

namespace Lobby::Footer {

class LobbyScratchCardBtn : public LobbyDynamicButtonBase {
 public:
  void OnButtonClicked() override;
  void UpdateButtonNotification(int count) { SetNotification(std::to_string(count), count > 0); }

 private:
  void OnStart() override;
  void ShowDownloadSign();

  Ref<DownloadSign> _downloadObject;
  BOOST_DESCRIBE_CLASS(LobbyScratchCardBtn, (LobbyDynamicButtonBase), (), (), ())
};

}  // namespace Lobby::Footer

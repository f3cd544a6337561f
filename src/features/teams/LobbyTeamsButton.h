// The teams' button in the lobby's footer. Its badge counts the chat's unread messages.
#pragma once

#include "kit/DownloadSign.h"
#include "player/buttons/LobbyDynamicButtonBase.h"

class LobbyTeamsButton : public LobbyDynamicButtonBase {
 public:
  void OnButtonClicked() override;

 protected:
  void OnStart() override;
  void OnEnabled() override;

 private:
  void CheckPackages();
  void CheckBadge();

  Ref<DownloadSign> _downloadObject;

  BOOST_DESCRIBE_CLASS(LobbyTeamsButton, (LobbyDynamicButtonBase), (), (), ())
};

// The footer's way to the tournaments, for who has no teams in its place.
#pragma once

#include "player/buttons/LobbyDynamicButtonBase.h"

class DownloadSign;

namespace Lobby::Footer {

class LobbyTournamentsBtn : public LobbyDynamicButtonBase {
 public:
  void OnButtonClicked() override;

 private:
  void OnStart() override;
  void ShowDownloadSign();

  Ref<DownloadSign> _downloadObject;
  BOOST_DESCRIBE_CLASS(LobbyTournamentsBtn, (LobbyDynamicButtonBase), (), (), ())
};

}  // namespace Lobby::Footer

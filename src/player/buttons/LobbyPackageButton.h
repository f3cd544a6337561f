// A lobby button whose screen comes with content packages: it wears a sign while they are missing, and the first tap
// fetches them.
#pragma once

#include "player/buttons/LobbyDynamicButtonBase.h"

class DownloadSign;

namespace Lobby::Base {

class LobbyPackageButton : public LobbyDynamicButtonBase {
 public:
  void OnButtonClicked() final;

 protected:
  explicit LobbyPackageButton(BtnActionType action) : _action(action) {}
  void OnStart() override;
  virtual void Open() = 0;

 private:
  void ShowDownloadSign();

  BtnActionType _action;  // whose packages they are
  Ref<DownloadSign> _downloadObject;
  BOOST_DESCRIBE_CLASS(LobbyPackageButton, (LobbyDynamicButtonBase), (), (), ())
};

}  // namespace Lobby::Base

using Lobby::Base::LobbyPackageButton;

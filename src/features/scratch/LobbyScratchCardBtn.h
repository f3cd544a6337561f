// The scratch cards in the lobby's footer, with the number of those that wait.
#pragma once

#include "player/buttons/LobbyPackageButton.h"
#include "records/BtnActionType.h"

namespace Lobby::Footer {

class LobbyScratchCardBtn : public LobbyPackageButton {
 public:
  LobbyScratchCardBtn() : LobbyPackageButton(BtnActionType::SHOW_SCRATCH_CARD) {}
  void UpdateButtonNotification(int count) { SetNotification(std::to_string(count), count > 0); }

  void BindData(const Shared<objectLogic::DynamicButtonData>& entry) override;

 private:
  void OnStart() override;
  void Open() override;
  void ShowHeldCards();
  BOOST_DESCRIBE_CLASS(LobbyScratchCardBtn, (LobbyPackageButton), (), (), ())
};

}  // namespace Lobby::Footer

// Opening the two screens of the VIP programme.
#pragma once

#include "core/BasicCommand.h"
#include "ui/Popup.h"

namespace objectLogic {
struct VipStatus;
}

namespace Features::VIP {

// Opens the charts, which fetch their own data, so the command carries only the show state.
class OpenVipChartsPopupCommand : public BasicCommand<> {
 public:
  OpenVipChartsPopupCommand& SetPopupShowState(SHOW_POPUP_STATE state);

 protected:
  void InternalExecute() override;

 private:
  // Used unless SetPopupShowState is called. The celebration sets another state, to have the
  // charts come after it.
  SHOW_POPUP_STATE _showPopupState = SHOW_POPUP_STATE::OPEN;
};

class OpenVipTierUpPopupCommand : public BasicCommand<> {
 public:
  OpenVipTierUpPopupCommand& WithData(std::shared_ptr<objectLogic::VipStatus> status);
  OpenVipTierUpPopupCommand& SetPopupShowState(SHOW_POPUP_STATE state);

 protected:
  void InternalExecute() override;

 private:
  // Becomes the pop-up's data. VipTierUpPopup shows nothing of a rank without it, so call WithData
  // before Execute.
  std::shared_ptr<objectLogic::VipStatus> _popupData;
  SHOW_POPUP_STATE _showPopupState = SHOW_POPUP_STATE::ADD_AND_SHOW;
};

}  // namespace Features::VIP

using Features::VIP::OpenVipChartsPopupCommand;
using Features::VIP::OpenVipTierUpPopupCommand;

// The current welcome mission in the side bar. It opens the panel, and from the lobby it leads to a machine.
#pragma once

#include "features/welcome/WelcomeMissionsManager.h"
#include "player/buttons/SideButtonBase.h"

namespace Vora::WelcomeMissons {

class WelcomeMissionsSideButton : public SideButtonBase {
 public:
  void OnButtonClickedHandler() override;

 protected:
  void OnStart() override;

 private:
  void Show(const Mission& mission);

  BOOST_DESCRIBE_CLASS(WelcomeMissionsSideButton, (SideButtonBase), (), (), ())
};

}  // namespace Vora::WelcomeMissons

// Gives the developers' panel to developers, and only to them.
#pragma once

#include "shell/devtools/VoraDevToolsManager.h"

class VoraDevRunTimeDetector : public Component {
 protected:
  void OnCreated() override;

 private:
  void OnUserLoginComplete();

  Ref<VoraDevToolsManager> voraDevToolsManager;  // the template
  Ref<VoraDevToolsManager> _devToolsRef;         // none until a developer has logged in
  BOOST_DESCRIBE_CLASS(VoraDevRunTimeDetector, (Component), (), (), (voraDevToolsManager))
};

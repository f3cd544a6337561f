// Lets a developer choose, inside a machine, which of the server's scripted spins comes next.
#pragma once

#include <vector>

#include "core/VoraMonoton.h"
#include "engine/widgets/DropDown.h"

namespace objectLogic {
struct ScriptedSpin;
}

class HeaderScriptedSpins : public VoraMonoton<HeaderScriptedSpins> {
 public:
  void SetScriptedScripts(const std::vector<objectLogic::ScriptedSpin>& spins);  // only developers get any

 protected:
  void OnStart() override;

 private:
  void OnChangeScripted(int index);

  Ref<Object> ScriptedScriptsUIPanel;
  Ref<DropDown> ScriptedScriptsDDL;
  BOOST_DESCRIBE_CLASS(HeaderScriptedSpins, (Component), (), (), (ScriptedScriptsUIPanel, ScriptedScriptsDDL))
};

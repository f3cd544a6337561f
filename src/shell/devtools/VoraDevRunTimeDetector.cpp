#include "shell/devtools/VoraDevRunTimeDetector.h"

#include "core/StartState.h"
#include "engine/content/Describe.h"
#include "records/GameState.h"
#include "records/User.h"
#include "shell/devtools/DebugConsole.h"

REGISTER_COMPONENT(VoraDevRunTimeDetector);

void VoraDevRunTimeDetector::OnCreated() {
  StartState::OnUserLoginComplete.AddListener({this, &VoraDevRunTimeDetector::OnUserLoginComplete});
}

void VoraDevRunTimeDetector::OnUserLoginComplete() {
  if (_devToolsRef || !GameState::user || !GameState::user->isDev) return;
  _devToolsRef = Object::Copy(voraDevToolsManager, GetObject());
  DebugConsole::Initialize();
}

/*
 * Decides at each completed login whether the panel should exist: it is copied from its template
 * for a developer and destroyed for anybody else.
 */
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
  bool isDeveloper = GameState::user && GameState::user->isDev;
  if (!isDeveloper && _devToolsRef) _devToolsRef->GetObject().Destroy();  // somebody else plays on this device now
  // A developer who logs in again keeps the panel that is there.
  if (!isDeveloper || _devToolsRef) return;
  _devToolsRef = Object::Copy(voraDevToolsManager, GetObject());
  DebugConsole::Initialize();
}

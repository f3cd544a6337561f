#include "services/VoraSdkApiKeys.h"

#include "core/VoraAppBuildDataManager.h"

void VoraSdkApiKeys::SetApiKeys() {
  auto app = VoraAppBuildDataManager::Instance().GetCurrentAppDataForBuild();
  if (!app) return Console::Error("<color=red>Critical Error! - {}</color>", "AppData is Null");
  _attributionTokenId = app->AttributionTokenId;
  _screenRecorderKey = app->ScreenRecorderKey;
}

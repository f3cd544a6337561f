#include "services/VoraSdkApiKeys.h"

#include "core/VoraAppBuildDataManager.h"
#include "core/log.h"

void VoraSdkApiKeys::SetApiKeys() {
  auto app = VoraAppBuildDataManager::Instance().GetCurrentAppDataForBuild();
  if (!app) return log::Error("<color=red>Critical Error! - {0}</color>", "AppData is Null");
  _attributionTokenId = app->AttributionTokenId;
  _screenRecorderKey = app->ScreenRecorderKey;
}

/*
 * Reads the branding entries of the application once and tells which entry, name and template
 * folder belong to this build. The choice rests on the constant AppTypes::Voralia: its name goes
 * into the folder path, and the path goes before a template's name.
 */
#include "core/VoraAppBuildDataManager.h"

#include "engine/content/Resources.h"

namespace VoraScriptedBuild {

REGISTER_RECORD(VoraAppBuildData);
REGISTER_RECORD(VoraAppBuildDataManager);

VoraAppBuildDataManager& VoraAppBuildDataManager::Instance() {
  static auto* manager = [] {
    auto* read = new VoraAppBuildDataManager;
    // Without the text the manager stays as constructed, with no entries, and
    // GetCurrentAppDataForBuild gives null.
    if (auto document = Resources::LoadText("config/VoraAppDataManager.json")) ReadRecord(*document, *read);
    return read;
  }();
  return *manager;
}

const VoraAppBuildData* VoraAppBuildDataManager::GetCurrentAppDataForBuild() const {
  for (const auto& app : appBuildDatas)
    if (app.AppType == AppTypes::Voralia) return &app;
  return nullptr;
}

std::string VoraAppBuildDataManager::GetCurrentAppTypeName() {
  return NameOf(AppTypes::Voralia);
}

std::string VoraAppBuildDataManager::GetCurrentAppRrcPath() {
  return "AppsResourcesDatas/" + GetCurrentAppTypeName() + "/Prefabs/";
}

Ref<Object> VoraAppBuildDataManager::LoadTOutOfCurrentAppRscFolder(const std::string& name) {
  return Resources::LoadTemplate(GetCurrentAppRrcPath() + name);
}

}  // namespace VoraScriptedBuild

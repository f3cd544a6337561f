// What is fixed when the application is built: one build can be branded as one of several applications.
#pragma once

#include <string>
#include <vector>

#include "core/Names.h"
#include "engine/records/Record.h"

namespace VoraScriptedBuild {

BOOST_DEFINE_ENUM_CLASS(AppTypes, Voralia)

struct VoraAppBuildData {
  AppTypes AppType = AppTypes::Voralia;
  std::string StageUrl, ProductionUrl, PreProductionUrl;  // of the content servers
  std::string ProductName = "Voralia";
  std::string FacebookAppName, FacebookAppId;
  std::string AttributionTokenId, ScreenRecorderKey;
  OrderedMap<std::string, std::string> AttributionEventTokens;  // by the event's name
  std::string AdvertKey, AndroidDefaultAdUnitId, IosDefaultAdUnitId;
  std::string DynamicAppLinkUrl;
  std::string GooglePlayUrl, AppStoreUrl;
  std::string ProductionPushApplicationCode, StagePushApplicationCode;

  // For the tools that build the application.
  std::string AndroidIcon, IOSAppIcon;
  std::string AndroidPackageName, IosPackageName, AppVersionNumber;
  int IosBuildNumber = 0, AndroidBundleVersionNumber = 0;
  bool StageBuild = false, ExportAab = false, CreateSymbolsFile = false, UploadAndroidFileToSlack = false,
       ExportBuildReportFile = false;

  BOOST_DESCRIBE_CLASS(VoraAppBuildData, (),
                       (AppType, StageUrl, ProductionUrl, PreProductionUrl, StageBuild, ProductName, AndroidIcon,
                        IOSAppIcon, AndroidPackageName, IosPackageName, AppVersionNumber, FacebookAppName,
                        FacebookAppId, AttributionTokenId, ScreenRecorderKey, DynamicAppLinkUrl, GooglePlayUrl,
                        AppStoreUrl, IosBuildNumber, AndroidBundleVersionNumber, ExportAab, CreateSymbolsFile,
                        UploadAndroidFileToSlack, ExportBuildReportFile, ProductionPushApplicationCode,
                        StagePushApplicationCode, AttributionEventTokens, AdvertKey, AndroidDefaultAdUnitId,
                        IosDefaultAdUnitId),
                       (), ())
};

class VoraAppBuildDataManager {
 public:
  static VoraAppBuildDataManager& Instance();  // read from the content when first asked for

  const VoraAppBuildData* GetCurrentAppDataForBuild() const;  // none when there is no entry for this application
  static std::string GetCurrentAppTypeName();
  static std::string GetCurrentAppRrcPath();
  static Ref<Object> LoadTOutOfCurrentAppRscFolder(const std::string& name);  // a template of this application's own

  std::vector<VoraAppBuildData> appBuildDatas;
  bool BuildAfterFinishedSwitch = false;  // for the tools that build the application
  BOOST_DESCRIBE_CLASS(VoraAppBuildDataManager, (), (appBuildDatas, BuildAfterFinishedSwitch), (), ())
};

}  // namespace VoraScriptedBuild

using VoraScriptedBuild::VoraAppBuildDataManager;

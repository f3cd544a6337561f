// The client's time-outs, intervals and switches, as the server sets them.
#pragma once

#include "records/convertableObjects.h"

namespace Features::PerspctiveCamera {
struct SlotsCameraDesign;
}

namespace objectLogic {

// How long the start waits for the store, in seconds, and whether it then goes on without it.
struct TimeoutSettings {
  struct StoreTimeoutConfig {
    int storeInitTimeout = 10;
    bool bypassAfterTimeout = false;
    BOOST_DESCRIBE_CLASS(StoreTimeoutConfig, (), (storeInitTimeout, bypassAfterTimeout), (), ())
  };
  Shared<StoreTimeoutConfig> storeTimeoutConfig;
  BOOST_DESCRIBE_CLASS(TimeoutSettings, (), (storeTimeoutConfig), (), ())
};

struct IosNotificationSettings {
  int showNotificationForOldUserAfterDays = 0, showNotificationForDeniedUserAfterDays = 0;
  BOOST_DESCRIBE_CLASS(IosNotificationSettings, (),
                       (showNotificationForOldUserAfterDays, showNotificationForDeniedUserAfterDays), (), ())
};

// Messages with coupons from these sources are announcements.
struct InboxSettings {
  std::vector<std::string> couponSources;
  BOOST_DESCRIBE_CLASS(InboxSettings, (), (couponSources), (), ())
};

// The levels that the analytics hear of; empty: all.
struct AdjustEventsData {
  std::vector<int> levelsToSend;
  BOOST_DESCRIBE_CLASS(AdjustEventsData, (), (levelsToSend), (), ())
};

struct SideButtonWidgetSettings {
  int widgetOpenPercentageInterval = -1;  // the step at which a task's widget opens by itself
  BOOST_DESCRIBE_CLASS(SideButtonWidgetSettings, (), (widgetOpenPercentageInterval), (), ())
};

struct RateUsSettings {
  int daysFromUserCreation = 0, daysFromLastRating = 0;
  BOOST_DESCRIBE_CLASS(RateUsSettings, (), (daysFromUserCreation, daysFromLastRating), (), ())
};

struct CacheManagerSettings {
  int maxParallelDownloads = 0;
  BOOST_DESCRIBE_CLASS(CacheManagerSettings, (), (maxParallelDownloads), (), ())
};

// How long pop-ups stay up while the machine spins by itself, in seconds.
struct AutoSpinTimeouts {
  int defaultTimeout = 7;
  OrderedMap<std::string, int> Keys;  // by the pop-up's class, in any letter case
  int Find(const std::string& popupName) const;
  BOOST_DESCRIBE_CLASS(AutoSpinTimeouts, (), (defaultTimeout, Keys), (), ())
};

// ---- Devices that get no adverts ----

struct TargetDevice {
  std::string name, model, uid;
  BOOST_DESCRIBE_CLASS(TargetDevice, (), (name, model, uid), (), ())
};
struct DeviceBlacklist {
  bool enableLogs = false;
  std::vector<TargetDevice> devices;

  bool IsBlacklisted() const;  // the device that the game runs on
  bool FindByUid(const std::string& uid) const { return Has(&TargetDevice::uid, uid); }
  bool FindByName(const std::string& name) const { return Has(&TargetDevice::name, name); }
  bool FindByModel(const std::string& model) const { return Has(&TargetDevice::model, model); }

 private:
  bool Has(std::string TargetDevice::*key, const std::string& value) const;
  BOOST_DESCRIBE_CLASS(DeviceBlacklist, (), (enableLogs, devices), (), ())
};

// ---- The whole ----

struct ManagerSettingsUnity {
  Shared<::objectLogic::IosNotificationSettings> IosNotificationSettings;
  int timeToLogin = 0;
  float maxTimeForLoadingScreen = 0;  // in seconds; read LoadingScreenLimit
  bool disconnectSocket = false;      // whether DisconnectNow counts
  std::vector<std::string> ignoredErrorMessages;
  int facebookLoginIncentiveInterval = 0;  // in days; read DaysBetweenLoginBenefits
  Shared<TimeoutSettings> timeoutSettings;
  bool UseSupportSimpleFormatMessage = false;  // instead of a form
  Shared<::objectLogic::AutoSpinTimeouts> AutoSpinTimeouts;
  int SocialBubbleNotificationInterval = 5;  // in minutes
  float WatchdogANRTimeout = 9;
  float TimeOutSalePopupImageDownload = 5;  // in seconds
  float ResetCarouselTime = 3;              // in minutes
  bool UseIconsManagerAssetBundle = false;  // icons of prizes come with packages
  Shared<InboxSettings> inboxSettings;
  Shared<AdjustEventsData> adjustEventsData;
  Shared<SideButtonWidgetSettings> sideButtonWidgetSettings;
  Shared<Features::PerspctiveCamera::SlotsCameraDesign> slotsCameraDesign;
  Shared<RateUsSettings> rateUsSettings;
  Shared<::objectLogic::DeviceBlacklist> DeviceBlacklist;
  Shared<::objectLogic::CacheManagerSettings> CacheManagerSettings;

  // Those of the current design. Before there is one, and when it brings none, everything has its default.
  static const ManagerSettingsUnity& Current();

  float LoadingScreenLimit() const { return maxTimeForLoadingScreen > 0 ? maxTimeForLoadingScreen : 15; }
  int DaysBetweenLoginBenefits() const {
    return facebookLoginIncentiveInterval > 0 ? facebookLoginIncentiveInterval : 3;
  }
  RateUsSettings RateUs() const { return rateUsSettings ? *rateUsSettings : RateUsSettings{3, 7}; }
  int AutoSpinTimeout(const std::string& popupName) const;
  bool IsDeviceBlacklisted() const { return DeviceBlacklist && DeviceBlacklist->IsBlacklisted(); }

  BOOST_DESCRIBE_CLASS(ManagerSettingsUnity, (),
                       (IosNotificationSettings, timeToLogin, maxTimeForLoadingScreen, disconnectSocket,
                        ignoredErrorMessages, facebookLoginIncentiveInterval, timeoutSettings,
                        UseSupportSimpleFormatMessage, AutoSpinTimeouts, SocialBubbleNotificationInterval,
                        WatchdogANRTimeout, TimeOutSalePopupImageDownload, ResetCarouselTime,
                        UseIconsManagerAssetBundle, inboxSettings, adjustEventsData, sideButtonWidgetSettings,
                        slotsCameraDesign, rateUsSettings, DeviceBlacklist, CacheManagerSettings),
                       (), ())
};

// ---- Kin of the protocol ----

// Pushed when the account is in use elsewhere, or a login token is no longer good.
struct DisconnectNow : convertableObjects {
  std::string message, loginToken;
  BOOST_DESCRIBE_CLASS(DisconnectNow, (convertableObjects), (message, loginToken), (), ())
};

struct UnityManagersData : convertableObjects {
  std::vector<std::string> managerNames;
  explicit UnityManagersData(std::vector<std::string> managerNames = {}) : managerNames(std::move(managerNames)) {}
  BOOST_DESCRIBE_CLASS(UnityManagersData, (convertableObjects), (managerNames), (), ())
};

}  // namespace objectLogic

// The server's document about the game itself: the looks and switches of every feature, the client's settings, the list
// of content packages, and what a few features offer. It comes before the first login.
#pragma once

#include "records/design/ManagerDesignUnity.h"
#include "records/design/ManagerSettingsUnity.h"

// Sections that belong to features. Until a feature registers its type, the section only keeps its JSON.
namespace Scripts::Features::SpecialsCarousel {
struct SpecialsCarouselData;
}
namespace objectLogic::TaskIconsDynamicDataObjects {
struct ManagerUnityTaskIcons;
}

namespace objectLogic {

struct ManagerIAP;
struct ManagerMilestoneSales;
struct SceneBundle;

// ---- Content packages ----

struct Bundle {
  std::string bundleName;              // the name of its kind
  bool isLoadOnDemand = false;         // not before a feature asks
  bool canBeRemovedFromCache = false;  // withdrawn: a stored copy goes, and nothing is loaded
  bool disableCaching = false;
  std::string androidUrl, iosUrl;
  int androidVersion = 0, iosVersion = 0;
  BOOST_DESCRIBE_CLASS(Bundle, (),
                       (bundleName, isLoadOnDemand, canBeRemovedFromCache, disableCaching, androidUrl, iosUrl,
                        androidVersion, iosVersion),
                       (), ())
};
struct RootObjectBundle {
  std::vector<Shared<Bundle>> bundles;
  BOOST_DESCRIBE_CLASS(RootObjectBundle, (), (bundles), (), ())
};

// ---- Sections that nobody reads ----

struct VoraStoryDesign {
  std::string image;
  Shared<SceneBundle> voraStoryMainScene, voraStoryInSlot;
  BOOST_DESCRIBE_CLASS(VoraStoryDesign, (), (image, voraStoryMainScene, voraStoryInSlot), (), ())
};
struct SmartLookSettings {
  bool enabled = false, includeOldUsers = false;
  BOOST_DESCRIBE_CLASS(SmartLookSettings, (), (enabled, includeOldUsers), (), ())
};

// ---- The whole ----

struct AppDesign : convertableObjects {
  Shared<VoraStoryDesign> voraStoryDesign;
  Shared<RootObjectBundle> managerAssetsBundle;
  Shared<SmartLookSettings> smartLookSettings;
  Shared<ManagerDesignUnity> managerDesignUnity;
  Shared<ManagerSideButtons> managerSideButtons;
  Shared<ManagerSettingsUnity> managerSettingsUnity;  // of the first document, for as long as the game runs
  Shared<ManagerMilestoneSales> managerMilestoneSales;
  Shared<Scripts::Features::SpecialsCarousel::SpecialsCarouselData> managerCarousel;
  Shared<TaskIconsDynamicDataObjects::ManagerUnityTaskIcons> managerUnityTaskIcons;
  Shared<ManagerIAP> managerIAP;

  // The pets rely on their section: it gets its defaults when the server left it out.
  void SupplyPetsDesign();
  // A new login brings a document too, but only its design and its packages count.
  void UpdateAfterReLogin(const AppDesign& fetched);

  BOOST_DESCRIBE_CLASS(AppDesign, (convertableObjects),
                       (voraStoryDesign, managerAssetsBundle, smartLookSettings, managerDesignUnity, managerSideButtons,
                        managerSettingsUnity, managerMilestoneSales, managerCarousel, managerUnityTaskIcons,
                        managerIAP),
                       (), ())
};

}  // namespace objectLogic

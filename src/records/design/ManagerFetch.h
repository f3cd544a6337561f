// Once a player has logged in, the server is asked for the parts of the design that may differ from player to player.
#pragma once

#include "records/design/AppDesign.h"

namespace objectLogic {

struct RequestManagersFromServer : convertableObjects {
  std::vector<std::string> managerNames;
  explicit RequestManagersFromServer(std::vector<std::string> managerNames = {})
      : managerNames(std::move(managerNames)) {}
  BOOST_DESCRIBE_CLASS(RequestManagersFromServer, (convertableObjects), (managerNames), (), ())
};

// One section for each name that was asked for.
struct RequestManagersResponse : convertableObjects {
  Shared<ManagerSideButtons> managerSideButtons;
  Shared<ManagerSettingsUnity> managerSettingsUnity;
  Shared<ManagerMilestoneSales> managerMilestoneSales;
  Shared<Scripts::Features::SpecialsCarousel::SpecialsCarouselData> managerCarousel;
  Shared<TaskIconsDynamicDataObjects::ManagerUnityTaskIcons> managerUnityTaskIcons;
  Shared<ManagerIAP> managerIAP;
  BOOST_DESCRIBE_CLASS(RequestManagersResponse, (convertableObjects),
                       (managerSideButtons, managerSettingsUnity, managerMilestoneSales, managerCarousel,
                        managerUnityTaskIcons, managerIAP),
                       (), ())
};

}  // namespace objectLogic

// Asks for them, and puts what comes into the current design. The game manager derives from it.
class ManagerFetch {
 public:
  static void GetManagers();  // all; they are on their way already when this is called again
  // Calls back once there is a new carousel, whichever request brings it. A failed request calls nobody.
  static void GetCarouselManager(const Action<>& callback);

  static bool IsFetching() { return _running != Wanted::Nothing; }

  static inline bool _gotManagers = false;  // GetManagers has had its answer

 private:
  enum class Wanted { Nothing, Carousel, Everything };

  static void Ask(Wanted wanted);
  static void onManagerRequestResponse(Wanted wanted, const objectLogic::RequestManagersResponse& answer);

  static inline Wanted _running = Wanted::Nothing;
  static inline Event<> _onCarousel;
};

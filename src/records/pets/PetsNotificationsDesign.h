// The reminder that the pet's free cookies are ready.
#pragma once

#include <boost/describe.hpp>
#include <string>

namespace objectLogic {

// The initialisers give a default-made record a complete set of texts. Members are described under
// their own names, so renaming one also changes the name by which record code knows it.
struct PetsNotificationsDesign {
  std::string FreeCookiesNotificationTitleText = "Don’t miss out...";
  std::string FreeCookiesNotificationMsgText = "You received free cookies. Feed your pet and spin!";
  std::string FreeCookiesNotificationTickerText = "Free Cookies Here, Tap & Collect it now!";
  BOOST_DESCRIBE_CLASS(PetsNotificationsDesign, (),
                       (FreeCookiesNotificationTitleText, FreeCookiesNotificationMsgText,
                        FreeCookiesNotificationTickerText),
                       (), ())
};

}  // namespace objectLogic

// Hands an invitation link to another application, or to the phone's share sheet.
#pragma once

#include "screens/Neighbours.h"

using neighbours::ShareType;

class SocialShareService {
 public:
  static void ShareCouponLink(ShareType type, const std::string& link);

 private:
  static constexpr const char* shareTitle = "Join%20Me%20in%20playing%20Voralia!";
  static constexpr const char* shareTxt = "Click%20this%20link%20to%20join%20me";
  static inline bool iosGeneralShare = false;  // as the last share left it
};

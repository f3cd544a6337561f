// Sections of the design document that have defaults of their own: what the server sends replaces them.
#pragma once

#include "engine/basics/DateTime.h"
#include "records/design/PopupDesign.h"

namespace Vora::Design {

struct LoungeDesign {
  bool shouldShowSideButton = true;
  bool isCollectableItemAnimatable = true, isCollectableItemClickable = false;
  std::vector<std::string> collectionsNames{"INDIA", "LONDON", "HAWAII", "NEW YORK", "PARIS"};  // by room
  BOOST_DESCRIBE_CLASS(LoungeDesign, (),
                       (shouldShowSideButton, isCollectableItemAnimatable, isCollectableItemClickable,
                        collectionsNames),
                       (), ())
};

}  // namespace Vora::Design

namespace Vora::Features::LeagueOfStars {

// An empty address keeps the built-in background.
struct LeagueOfStarsDesign {
  std::string mainPopupBackgroundURL, qualificationPopupBackgroundURL;
  BOOST_DESCRIBE_CLASS(LeagueOfStarsDesign, (), (mainPopupBackgroundURL, qualificationPopupBackgroundURL), (), ())
};

}  // namespace Vora::Features::LeagueOfStars

namespace Vora::PremiumSupport {

struct PremiumSupportDesign {
  int VIPLevelToShowPopup = 5;  // counted from 1
  std::string EmailLink = "mailto:vip@voralia.example";
  std::string FacebookLink = "https://voralia.example/messages";
  BOOST_DESCRIBE_CLASS(PremiumSupportDesign, (), (VIPLevelToShowPopup, EmailLink, FacebookLink), (), ())
};

}  // namespace Vora::PremiumSupport

namespace Scripts::Features::SpecialsCarousel {

// One page.
struct SpecialsCarouselLotData {
  Shared<DynamicPopups::GeneralPopup::Objects::GeneralActionClickData> clickActionData;
  std::string imgUrl;
  DateTime endDate;
  BOOST_DESCRIBE_CLASS(SpecialsCarouselLotData, (), (clickActionData, imgUrl, endDate), (), ())
};

struct SpecialsCarouselData {
  float autoSlideDurationRepeat = 0;  // in seconds
  std::vector<Shared<SpecialsCarouselLotData>> lots;
  bool enable = false;
  BOOST_DESCRIBE_CLASS(SpecialsCarouselData, (), (autoSlideDurationRepeat, lots, enable), (), ())
};

}  // namespace Scripts::Features::SpecialsCarousel

/*
 * Registers the record types of these sections, with their names in full because no namespace is
 * open here.
 */
#include "records/design/DesignSections.h"

REGISTER_RECORD(Vora::Design::LoungeDesign);
REGISTER_RECORD(Vora::Features::LeagueOfStars::LeagueOfStarsDesign);
REGISTER_RECORD(Vora::PremiumSupport::PremiumSupportDesign);
REGISTER_RECORD(Scripts::Features::SpecialsCarousel::SpecialsCarouselLotData);
REGISTER_RECORD(Scripts::Features::SpecialsCarousel::SpecialsCarouselData);

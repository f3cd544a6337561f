// What the server's statistics hear of adverts. Every event carries the id of the current advert.
#pragma once

#include "player/analytics/GameEvents.h"
#include "records/adverts/VoraAdsData.h"

namespace AdReports {

void Click(const std::string& placement);
void Impression(const std::string& placement, const char* step);
void Step(const VoraAdsData::AdData& ad, const char* step, const std::string& unit,
          EventNameTypes name = EventNameTypes::impression);  // with the details of the advert

std::string GetEventExtraData(int adsItemId, const std::string& adUnitsID, VoraAdsData::AdData::ClientData::Type type);

}  // namespace AdReports

#include "player/adverts/AdReports.h"

#include "core/log.h"
#include "player/adverts/VoraAdsModel.h"

namespace {

int CurrentAdId() {
  return VoraAdsModel::Instance().GetCurrentAdId();
}

std::string DetailsOf(const VoraAdsData::AdData& ad, const std::string& unit) {
  if (const auto& info = VoraAdsModel::Instance().AdsClientInfo())
    return AdReports::GetEventExtraData(info->adsItemId, unit, ad.clientData.type);
  log::Error("{0}: Error creating JSON extra event data, ex -> {1}", "VoraAdsService", "there are no placements");
  return {};
}

}  // namespace

void AdReports::Click(const std::string& placement) {
  ClientEventsHandler::SendEvent({AdsEvents::ADS, placement, EventNameTypes::click, CurrentAdId()});
}

void AdReports::Impression(const std::string& placement, const char* step) {
  ClientEventsHandler::SendEvent({AdsEvents::ADS, placement, step, EventNameTypes::impression, CurrentAdId()});
}

void AdReports::Step(const VoraAdsData::AdData& ad, const char* step, const std::string& unit, EventNameTypes name) {
  ClientEventsHandler::SendEvent({AdsEvents::ADS, ad.placement, step, name, CurrentAdId(), {}, DetailsOf(ad, unit)});
}

std::string AdReports::GetEventExtraData(int adsItemId, const std::string& adUnitsID,
                                         VoraAdsData::AdData::ClientData::Type type) {
  return Json(Json::Object{{"adUnitsID", adUnitsID}, {"adsItemId", adsItemId}, {"type", NameOf(type)}}).Write();
}

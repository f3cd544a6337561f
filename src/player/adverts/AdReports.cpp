/*
 * Turns clicks, impressions and steps of an advert into client events of the ADS group. The id of
 * the advert is read from VoraAdsModel when the event is sent, so a report has to go out before
 * the model moves on.
 */
#include "player/adverts/AdReports.h"

#include "player/adverts/VoraAdsModel.h"

namespace {

int CurrentAdId() {
  return VoraAdsModel::Instance().GetCurrentAdId();
}

}  // namespace

void AdReports::Click(const std::string& placement) {
  ClientEventsHandler::SendEvent({AdsEvents::ADS, placement, EventNameTypes::click, CurrentAdId()});
}

void AdReports::Impression(const std::string& placement, const char* step) {
  ClientEventsHandler::SendEvent({AdsEvents::ADS, placement, step, EventNameTypes::impression, CurrentAdId()});
}

// Placement and details come from the given advert but the id from the model, so both must mean
// the same advert.
void AdReports::Step(const VoraAdsData::AdData& ad, const char* step, const std::string& unit, EventNameTypes name) {
  ClientEventsHandler::SendEvent({AdsEvents::ADS,
                                  ad.placement,
                                  step,
                                  name,
                                  CurrentAdId(),
                                  {},
                                  GetEventExtraData(ad.adsItemId, unit, ad.clientData.type)});
}

std::string AdReports::GetEventExtraData(int adsItemId, const std::string& adUnitsID,
                                         VoraAdsData::AdData::ClientData::Type type) {
  // Unit "u1" and item 12 give an object with adUnitsID "u1", adsItemId 12 and the name of the
  // type.
  return Json(Json::Object{{"adUnitsID", adUnitsID}, {"adsItemId", adsItemId}, {"type", NameOf(type)}}).Write();
}

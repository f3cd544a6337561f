/*
 * Tests the model's pacing and its choice of a unit, with placements read from JSON and a clock
 * that the test moves. Both tests use the model's singleton, which Place fills first.
 */
#include "player/adverts/VoraAdsModel.h"

#include "player/adverts/AdsManager.h"
#include "services/ServicesRoomTest.h"

namespace {

class AdsModel : public ServicesRoomTest {
 protected:
  void Place(const std::string& placement) {
    auto info = Shared<VoraAdsData::AdsClientInfo>::New();
    // The list begins with a null, which reading has to drop: the model dereferences each
    // placement unchecked.
    ASSERT_TRUE(ReadRecord(R"({"placements": [null, )" + placement + "]}", *info));
    model.UpdateAdsClientInfo(info);
  }
  VoraAdsModel& model = VoraAdsModel::Instance();
};

TEST_F(AdsModel, APlacementOpensJustAfterItsDateAndAnInterstitialThenPauses) {
  Place(
      R"({"placement": "bigWin", "nextDate": "2026-01-05T12:00:00", "clientData": {"type": 2, "minutesInterval": 2.5}})");
  EXPECT_FALSE(model.CanWatchAd(AdSource::BigWin));
  game.Time().Pass(1);
  EXPECT_TRUE(model.CanWatchAd(AdSource::BigWin));
  model.UpdateCurrentAdDataBySource(AdSource::BigWin);
  model.UpdateAdView();
  model.ResetModel();
  // 2.5 minutes are 150 seconds, so 149 are too few and one more is enough. ResetModel before it
  // shows that the pause outlasts the current advert.
  game.Time().Pass(149);
  EXPECT_FALSE(model.CanWatchAd(AdSource::BigWin));
  game.Time().Pass(1);
  EXPECT_TRUE(model.CanWatchAd(AdSource::BigWin));
}

TEST_F(AdsModel, OfSeveralUnitsTheFirstLoadedOneServes) {
  GameState::user->enableBySwitch->adUnitsArray = true;
  Place(R"({"placement": "daily:2", "adUnitsID": "plain", "adUnitsIDArray": ["a", "b"]})");
  auto ad = model.GetAllAdsDataByPlacement(VoraAdsModel::DAILY).at(0);
  EXPECT_FALSE(model.IsAdAvailable(AdSource::DailyBonus, ad));
  // Neither "a" nor "b" is loaded, so the plain unit is the fallback.
  EXPECT_EQ(model.GetAdUnitIdFromAdData(ad), "plain");

  AdsManager::Instance().SetRewardedAdsUnitIds({"b"});
  game.Run(1);
  EXPECT_TRUE(model.IsAdAvailable(AdSource::DailyBonus, ad));
  model.UpdateCurrentAdDataBySource(ad);
  EXPECT_EQ(model.GetCurrentAdUnitId(), "b");
  EXPECT_EQ(model.CurrentAdSource(), AdSource::DailyBonus);
  // The JSON has no clientData, so these are its defaults.
  EXPECT_TRUE(ad->clientData.openClaimPopup && ad->clientData.autoShowAd);
}

}  // namespace

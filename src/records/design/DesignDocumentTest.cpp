/*
 * Feeds JSON texts to the design records and checks which mistakes are reported, which members
 * keep their defaults, and what the getters make of the settings. Where the code looks up the
 * design itself, the tests put theirs into GameState::AppDesign. The fetch tests catch outgoing
 * requests in a list and answer or fail them by hand, so each test decides the order of events.
 */
#include "core/ConstPlayerPrefs.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/Neighbours.h"
#include "records/RecordsTest.h"
#include "records/clubs/PlatinumRecords.h"
#include "records/design/DesignSections.h"
#include "records/design/MachineCatalogue.h"
#include "records/design/ManagerFetch.h"
#include "records/pets/PetsFeatureDesign.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/prizes/PrizeRecords.h"
#include "records/store/Products.h"

namespace objectLogic {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class DesignDocumentTest : public RecordsTest {
 protected:
  static std::shared_ptr<AppDesign> Read(const std::string& json) { return RecordsTest::Read<AppDesign>(json); }
};

TEST_F(DesignDocumentTest, TravelsWithEveryMember) {
  ExpectRoundTrip<AppDesign>();
  ExpectRoundTrip<RequestManagersResponse>();
  ExpectRoundTrip<RequestManagersFromServer>();
  ExpectRoundTrip<AvailablePrizesData>();
  ExpectRoundTrip<LobbyAnnouncement>();
  ExpectRoundTrip<DisconnectNow>();
  EXPECT_THAT(errors, IsEmpty());
}

// A value of the wrong kind costs only its own member: it is reported and the default stays, while
// the rest is still read. A null or an unknown name such as newSection is passed over without a
// report.
TEST_F(DesignDocumentTest, IsReadAsFarAsItGoes) {
  auto design = Read(R"({
    "managerAssetsBundle": {"bundles": [{"bundleName": "STAMPS", "androidVersion": "new", "isLoadOnDemand": true}]},
    "managerSideButtons": null, "voraStoryDesign": "none", "managerMilestoneSales": {"pages": [1]}, "newSection": {},
    "managerDesignUnity": {
      "newUserDays": 7, "stampsAlbum": null, "bigWinPopupDesign": {"megaWinPercentage": 0.5},
      "lobbyDesign": {"footerButtons": "all", "CoinStoreButtonRibbon": {"imgURL": "ribbon.png"}},
      "dynamicLobbyIcons": [{"buttonActionType": 5}, null],
      "availablePrizeImagesOverrideDataDesign": [{"prizeType": 9999}, {"prizeType": -1}],
      "PlatinumClubDesign": {"TimeoutText": "Come in"}, "loungeDesign": {"shouldShowSideButton": false}},
    "managerSettingsUnity": {"ResetCarouselTime": 1.5, "AutoSpinTimeouts": {"Keys": {"WinPopup": 12}}}})");

  const auto& bundle = *design->managerAssetsBundle->bundles.at(0);
  EXPECT_TRUE(bundle.isLoadOnDemand);
  EXPECT_EQ(bundle.androidVersion, 0);
  EXPECT_FALSE(design->managerSideButtons || design->voraStoryDesign);
  EXPECT_TRUE(design->managerMilestoneSales);

  const auto& looks = *design->managerDesignUnity;
  EXPECT_FALSE(looks.stampsAlbum || looks.shareSettings);
  EXPECT_EQ(looks.bigWinPopupDesign->megaWinPercentage, 0.5f);
  EXPECT_EQ(looks.bigWinPopupDesign->dovededoWinPercentage, 0.75f);
  EXPECT_EQ(looks.lobbyDesign->CoinStoreButtonRibbon->imgURL, "ribbon.png");
  EXPECT_EQ(looks.dynamicLobbyIcons.at(0)->buttonActionType, BtnActionType::OPEN_STORE);
  // The JSON lists two icons, but the null one leaves no empty pointer behind.
  EXPECT_EQ(looks.dynamicLobbyIcons.size(), 1u);
  EXPECT_EQ(looks.availablePrizeImagesOverrideDataDesign.at(0).prizeType, AvailablePrizes::WANTED_STAMPS);
  EXPECT_EQ(looks.availablePrizeImagesOverrideDataDesign.at(1).prizeType,
            AvailablePrizes::MESSAGE_HAS_BEEN_READ_ON_SERVER);
  EXPECT_EQ(design->managerSettingsUnity->ResetCarouselTime, 1.5f);
  EXPECT_EQ(design->managerSettingsUnity->SocialBubbleNotificationInterval, 5);

  // Exactly three reports, in the order of the document. The prize type 9999 is not among them.
  EXPECT_THAT(errors, ElementsAre(HasSubstr("Bundle.androidVersion"), HasSubstr("AppDesign.voraStoryDesign"),
                                  HasSubstr("LobbyDesign.footerButtons")));
}

// Looks that are there but empty already hold the sections for the platinum club and the
// notifications. The pets section stays null until SupplyPetsDesign, so that call has to precede
// its use.
TEST_F(DesignDocumentTest, SomeSectionsHaveDefaultsInAnyCase) {
  auto bare = Read(R"({"managerDesignUnity": {}})");
  const auto& looks = *bare->managerDesignUnity;
  EXPECT_THAT(looks.PlatinumClubDesign->WelcomeHeadText, HasSubstr("Exclusive"));
  EXPECT_EQ(looks.NotificationsFeatureDesign->TimeInMinutesForRegisterReTry, 5);
  EXPECT_FALSE(looks.PetsFeatureDesign);
  bare->SupplyPetsDesign();
  EXPECT_EQ(looks.PetsFeatureDesign->UnlocksAtLevel, 99);

  auto tuned = Read(R"({"managerDesignUnity": {"PlatinumClubDesign": {"TimeoutText": "Come in"},
                                               "PetsFeatureDesign": {"UnlocksAtLevel": 3}}})");
  // A section that was sent is left as it is: the level stays 3 and doesn't become 99.
  tuned->SupplyPetsDesign();
  EXPECT_THAT(tuned->managerDesignUnity->PlatinumClubDesign->WelcomeHeadText, HasSubstr("Exclusive"));
  EXPECT_EQ(tuned->managerDesignUnity->PlatinumClubDesign->TimeoutText, "Come in");
  EXPECT_EQ(tuned->managerDesignUnity->PetsFeatureDesign->UnlocksAtLevel, 3);

  Read("{}")->SupplyPetsDesign();  // without any looks there are none for pets
}

TEST_F(DesignDocumentTest, AReLoginReplacesLooksAndPackagesOnly) {
  // Both documents come from this pattern and differ only in the text put for {0}, so each member
  // tells which login it came from. The doubled braces are how fmt writes single ones.
  const char* document = R"({{"managerAssetsBundle": {{"bundles": [{{"bundleName": "{0}"}}]}},
    "managerDesignUnity": {{"termsOfUseUrl": "{0}"}}, "managerSettingsUnity": {{"ignoredErrorMessages": ["{0}"]}},
    "managerSideButtons": {{"sideButtons": [{{"featureID": "{0}"}}]}}, "managerIAP": {{"IAPlist": [{{"ProductID": "{0}"}}]}}}})";
  auto design = Read(fmt::format(fmt::runtime(document), "first"));
  design->UpdateAfterReLogin(*Read(fmt::format(fmt::runtime(document), "second")));
  EXPECT_EQ(design->managerAssetsBundle->bundles.at(0)->bundleName, "second");
  EXPECT_EQ(design->managerDesignUnity->termsOfUseUrl, "second");
  // Neither document names the pets, so the 99 shows that the update supplies the new looks too.
  EXPECT_EQ(design->managerDesignUnity->PetsFeatureDesign->UnlocksAtLevel, 99);
  EXPECT_THAT(design->managerSettingsUnity->ignoredErrorMessages, ElementsAre("first"));
  EXPECT_EQ(design->managerSideButtons->sideButtons.at(0)->featureID, "first");
  EXPECT_EQ(design->managerIAP->IAPlist.at(0)->ProductID, "first");
}

// ---- Settings ----

TEST_F(DesignDocumentTest, SettingsFallBackToDefaults) {
  struct Case {
    const char* settings;
    float loadingScreenLimit;
    int loginBenefits, daysFromUserCreation, daysFromLastRating, winPopupTime;
  };
  // In the third row a 0 counts as not set for the first two values, giving 15 and 3. Yet
  // rateUsSettings is present, so its own zeros are taken instead of 3 and 7, and the 0 for
  // WinPopup falls back to defaultTimeout, 4. In the last row winpopup matches in spite of its
  // letter case, and its 12 is expected rather than the 13 after it.
  const Case cases[] = {
      {"null", 15, 3, 3, 7, 7},
      {"{}", 15, 3, 3, 7, 7},
      {R"({"maxTimeForLoadingScreen": 0, "facebookLoginIncentiveInterval": 0, "rateUsSettings": {},
           "AutoSpinTimeouts": {"defaultTimeout": 4, "Keys": {"WinPopup": 0}}})",
       15, 3, 0, 0, 4},
      {R"({"maxTimeForLoadingScreen": 2.5, "facebookLoginIncentiveInterval": 1,
           "rateUsSettings": {"daysFromUserCreation": 5, "daysFromLastRating": 6},
           "AutoSpinTimeouts": {"Keys": {"Other": 3, "winpopup": 12, "WinPopup": 13}}})",
       2.5, 1, 5, 6, 12},
  };
  // Has to run before the loop, which puts a design into GameState.
  EXPECT_EQ(ManagerSettingsUnity::Current().LoadingScreenLimit(), 15) << "before there is a design";
  for (const auto& [json, loadingScreenLimit, loginBenefits, fromCreation, fromRating, winPopupTime] : cases) {
    SCOPED_TRACE(json);
    GameState::AppDesign = Read(fmt::format(R"({{"managerSettingsUnity": {}}})", json));
    const auto& settings = ManagerSettingsUnity::Current();
    EXPECT_EQ(settings.LoadingScreenLimit(), loadingScreenLimit);
    EXPECT_EQ(settings.DaysBetweenLoginBenefits(), loginBenefits);
    EXPECT_EQ(settings.RateUs().daysFromUserCreation, fromCreation);
    EXPECT_EQ(settings.RateUs().daysFromLastRating, fromRating);
    EXPECT_EQ(settings.AutoSpinTimeout("WinPopup"), winPopupTime);
    EXPECT_FALSE(settings.IsDeviceBlacklisted());
  }
}

TEST_F(DesignDocumentTest, ADeviceIsBlacklistedByAnyOfItsNames) {
  DeviceBlacklist list;
  list.devices = {{.name = "", .model = "Tab 3", .uid = ""}, {.name = "Kitchen", .model = "", .uid = "id"}};
  EXPECT_TRUE(list.FindByModel("Tab 3") && list.FindByName("Kitchen") && list.FindByUid("id"));
  EXPECT_FALSE(list.FindByModel("tab 3") || list.FindByName("Tab 3"));
  EXPECT_FALSE(list.FindByModel("") || list.FindByName("") || list.FindByUid("")) << "absent ones are never equal";
  EXPECT_FALSE(list.IsBlacklisted());
  // The entry gives only the uid: one matching field is enough to turn the answer to true.
  list.devices.push_back({.uid = Device::Id()});
  EXPECT_TRUE(list.IsBlacklisted());
}

// ---- The lobby ----

TEST_F(DesignDocumentTest, TheLobbyChangesWithTheAgeOfTheAccount) {
  struct Case {
    const char* created;
    int newUserDays;
    const char* logo;
  };
  // The first account is 9 days and 18 hours old: old for a limit of 7, new for 30. The one of the
  // 3rd has lived 42 hours but counts as 2 days, so it is old at a limit of 2 and new at 3. A date
  // that can't be read, such as "soon", makes the player new. Two billion days are over five
  // million years, and that limit must still come out as new.
  const Case cases[] = {
      // it is the 5th of January, noon
      {"2025-12-26T18:00:00Z", 7, "old"},
      {"2025-12-26T18:00:00Z", 30, "new"},
      {"2026-01-03T18:00:00Z", 2, "old"},
      {"2026-01-03T18:00:00Z", 3, "new"},
      {"", 7, "new"},
      {"soon", 7, "new"},
      {"2025-12-26T18:00:00Z", 2'000'000'000, "new"},
  };
  auto design = Read(R"({"managerDesignUnity": {"userLobbyDesign": {"oldUser": {"logoDynamicImage": "old"},
                                                                    "newUser": {"logoDynamicImage": "new"}}}})");
  auto& looks = *design->managerDesignUnity;
  for (const auto& [created, newUserDays, logo] : cases) {
    Preferences::SetText(ConstPlayerPrefs::USER_CREATED_DATE, created);
    looks.newUserDays = newUserDays;
    EXPECT_EQ(looks.GetCurrentUserLobbyDesignData()->logoDynamicImage, logo) << created << " " << newUserDays;
  }
  EXPECT_FALSE(ManagerDesignUnity().GetCurrentUserLobbyDesignData());
}

TEST_F(DesignDocumentTest, SideButtonsAreFoundByTheirType) {
  auto design =
      Read(R"({"managerSideButtons": {"sideButtons": [null, {"featureID": "tournament", "lobbyOrder": 4}]}})");
  EXPECT_EQ(design->managerSideButtons->Find("Tournament")->lobbyOrder, 4);
  // No button has this type, so the search falls back to Tournament. Squads has no such fallback
  // and yields null.
  EXPECT_EQ(design->managerSideButtons->Find("WildTournament")->lobbyOrder, 4);
  EXPECT_FALSE(design->managerSideButtons->Find("Squads"));
}

// ---- The fetch of single documents ----

class ManagerFetchTest : public DesignDocumentTest {
 protected:
  struct Request {
    std::vector<std::string> names;
    Action<neighbours::ManagersAnswer> onAnswer;
    Action<> onError;
    void Answer(const char* json) const { onAnswer(convertFromJSON<RequestManagersResponse>(json)); }
  };

  void SetUp() override {
    DesignDocumentTest::SetUp();
    // The arguments are copied into the list, since they are used after this call has returned.
    // Nothing is answered here, which leaves the request open.
    neighbours::askForManagers.Plug([this](const auto& names, const auto& onAnswer, const auto& onError) {
      requests.push_back({names, onAnswer, onError});
    });
    GameState::AppDesign =
        Read(R"({"managerIAP": {"IAPlist": [{"ProductID": "old"}]}, "managerCarousel": {"autoSlideDurationRepeat": 1},
                                    "managerSideButtons": {"sideButtons": [{}]},
                                    "managerSettingsUnity": {"timeToLogin": 1}})");
  }
  // Gives 0 for a missing carousel. The fixture starts with 1, so a 0 after an answer without a
  // carousel means that the section went.
  float Carousel() {
    auto& carousel = GameState::AppDesign->managerCarousel;
    return carousel ? carousel->autoSlideDurationRepeat : 0;
  }

  std::vector<Request> requests;
  int carousels = 0;
  const Action<> countCarousel{this, [this] { ++carousels; }};
};

// Sections missing from an answer keep their old content and are reported, with two exceptions. A
// missing carousel is dropped without a report, and the settings stay those of the first document:
// timeToLogin remains 1 although the answer says 2.
TEST_F(ManagerFetchTest, KeepsWhatTheServerLeftOut) {
  ManagerFetch::GetManagers();
  ManagerFetch::GetManagers();
  // The second call came while the first request was still open, so it sent nothing.
  ASSERT_EQ(requests.size(), 1u);
  EXPECT_THAT(requests[0].names, ElementsAre("managerSideButtons", "managerSettingsUnity", "managerMilestoneSales",
                                             "managerCarousel", "managerUnityTaskIcons", "managerIAP"));
  EXPECT_FALSE(ManagerFetch::_gotManagers);
  requests[0].Answer(R"({"managerSettingsUnity": {"timeToLogin": 2}, "managerMilestoneSales": {"vipSales": []}})");
  EXPECT_TRUE(ManagerFetch::_gotManagers);

  const auto& design = *GameState::AppDesign;
  EXPECT_EQ(Carousel(), 0);
  EXPECT_TRUE(design.managerMilestoneSales);
  EXPECT_EQ(design.managerIAP->IAPlist.at(0)->ProductID, "old");
  EXPECT_EQ(design.managerSideButtons->sideButtons.size(), 1u);
  EXPECT_EQ(design.managerSettingsUnity->timeToLogin, 1);
  EXPECT_THAT(errors, ElementsAre(HasSubstr("GameManager: Error getting managerIAP from Server!"),
                                  HasSubstr("GameManager: Error getting managerSideButtons from Server!"),
                                  HasSubstr("GameManager: Error getting managerUnityTaskIcons from Server!")));

  ManagerFetch::GetManagers();
  requests.at(1).Answer(R"({"managerIAP": {"IAPlist": [{"ProductID": "new"}]}, "managerSideButtons": {}})");
  // The reference still holds, because an answer changes the design in GameState in place.
  EXPECT_EQ(design.managerIAP->IAPlist.at(0)->ProductID, "new");
  // An empty section is not a missing one: it replaces the list of one button with an empty list.
  EXPECT_TRUE(design.managerSideButtons->sideButtons.empty());
}

// A call for the carousel joins an open request for all sections, and its callback runs with that
// answer. With nothing open it sends a request of its own.
TEST_F(ManagerFetchTest, TheCarouselComesWithWhateverIsOnItsWay) {
  ManagerFetch::GetManagers();
  ManagerFetch::GetCarouselManager(countCarousel);
  EXPECT_EQ(requests.size(), 1u);
  requests[0].Answer(R"({"managerCarousel": {"autoSlideDurationRepeat": 2}})");
  EXPECT_EQ(Carousel(), 2);
  EXPECT_EQ(carousels, 1);

  ManagerFetch::GetCarouselManager(countCarousel);
  ManagerFetch::GetCarouselManager(countCarousel);
  // Two calls make one new request, and the callback they share runs once, taking the count from 1
  // to 2.
  ASSERT_EQ(requests.size(), 2u);
  EXPECT_THAT(requests[1].names, ElementsAre("managerCarousel"));
  requests[1].Answer(
      R"({"managerCarousel": {"autoSlideDurationRepeat": 3}, "managerIAP": {"IAPlist": [{"ProductID": "uncalled for"}]}})");
  EXPECT_EQ(Carousel(), 3);
  EXPECT_EQ(carousels, 2);
  // Only sections that were asked for are taken from an answer, so the extra product is ignored.
  EXPECT_EQ(GameState::AppDesign->managerIAP->IAPlist.at(0)->ProductID, "old");
}

// An open request for the carousel doesn't stop GetManagers, as its answer would bring too little.
TEST_F(ManagerFetchTest, NoRequestKeepsTheNextOneBack) {
  ManagerFetch::GetCarouselManager(countCarousel);
  ManagerFetch::GetManagers();  // the start-up waits for it
  ASSERT_EQ(requests.size(), 2u);
  // The callback outlives this failure because the request for everything is still open. That
  // answer then brings the count to 1, even with an empty document.
  requests[0].onError();
  requests[1].Answer("{}");
  EXPECT_EQ(carousels, 1);

  // This time no other request is open when the first one fails. The callback is gone by the time
  // requests[4] is answered, so the count stays at 1.
  ManagerFetch::GetCarouselManager(countCarousel);
  requests.at(2).onError();
  ManagerFetch::GetManagers();
  requests.at(3).onError();  // as when its login has ended
  ManagerFetch::GetManagers();
  // Two for the carousel and three for everything: a failed request is no longer open, so the next
  // call asks again.
  ASSERT_EQ(requests.size(), 5u);
  EXPECT_EQ(requests[4].names, requests[3].names);
  requests[4].Answer("{}");
  EXPECT_FALSE(ManagerFetch::IsFetching());
  EXPECT_EQ(carousels, 1) << "a failed request calls nobody";
}

}  // namespace
}  // namespace objectLogic

#include "services/playerSettings.h"

#include "engine/platform/Preferences.h"
#include "services/ServicesRoomTest.h"

namespace {

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::HasSubstr;

using PlayerSettingsTest = ServicesRoomTest;

TEST_F(PlayerSettingsTest, DaysAreCountedInBothDirections) {
  EXPECT_EQ(playerSettings::daysFromInstall(), 0);
  EXPECT_EQ(playerSettings::DaysFromLastShownNotificationPopup(), -1);

  playerSettings::SaveDayfFromInstall("2025-12-06 12:00:00");
  EXPECT_EQ(playerSettings::daysFromInstall(), 30);
  playerSettings::SaveDayfFromInstall(DateTime(Clock::Utc() + 30 * 24h));
  EXPECT_EQ(playerSettings::daysFromInstall(), 30);
  playerSettings::SaveDayfFromInstall("yesterday");
  playerSettings::SaveLastShownNotificationPopup();
  game.Time().SetUtc(Clock::Utc() + 47h);
  EXPECT_EQ(playerSettings::daysFromInstall(), 1);
  EXPECT_EQ(playerSettings::DaysFromLastShownNotificationPopup(), 1);

  Preferences::SetText("installDate", "5. Januar");
  Preferences::SetText("notification_pop_up", "5. Januar");
  EXPECT_EQ(playerSettings::daysFromInstall(), 0);
  EXPECT_EQ(playerSettings::DaysFromLastShownNotificationPopup(), -1);
  EXPECT_FALSE(Preferences::Has("installDate"));
  EXPECT_THAT(written, ElementsAre(HasSubstr("Could not get days from install from player ")));
}

TEST_F(PlayerSettingsTest, LoginIsRemembered) {
  Preferences::SetText("LoginPref", "FACEBOOK");
  EXPECT_TRUE(playerSettings::isLoggedByFacebook());
  playerSettings::deleteLoginPref();
  EXPECT_FALSE(playerSettings::isLoggedByFacebook());

  std::string id = playerSettings::getDeviceGuid();
  EXPECT_FALSE(id.empty());
  EXPECT_EQ(Preferences::GetText("deviceUniqueIdentifier"), id);
  Preferences::SetText("deviceUniqueIdentifier", "an earlier one");
  EXPECT_EQ(playerSettings::getDeviceGuid(), "an earlier one");

  playerSettings::setFacebookToken("secret");
  EXPECT_EQ(ProtectedStore::Get("fb_token"), "secret");
  EXPECT_FALSE(Preferences::Has("fb_token"));
}

TEST_F(PlayerSettingsTest, PurchaseIdsOutliveABrokenStore) {
  playerSettings::saveUserProdcutIdForRestore("coins", "a");
  playerSettings::saveUserProdcutIdForRestore("gems", "b");
  playerSettings::saveUserProdcutIdForRestore("coins", "c");
  EXPECT_EQ(playerSettings::getUserUniqIdForRestore("coins"), "c");
  EXPECT_THAT(written, ElementsAre());

  playerSettings::DeleteUserUniqIdForRestore("coins");
  playerSettings::DeleteUserUniqIdForRestore("coins");
  EXPECT_EQ(playerSettings::getUserUniqIdForRestore("coins"), "");
  EXPECT_THAT(
      TakeWritten(),
      ElementsAre("DeleteUserUniqIdForRestor == > There is no UniqID payment in user prefs for transaction coins",
                  "There is no UniqID payment in user prefs for transaction coins"));
  EXPECT_EQ(playerSettings::getUserUniqIdForRestore("gems"), "b");

  Preferences::SetText("payments_uniq_id", "{\"gems\":");
  playerSettings::saveUserProdcutIdForRestore("coins", "d");
  EXPECT_THAT(TakeWritten(), ElementsAre(HasSubstr("Could not parse payments_uniq_id ")));
  EXPECT_EQ(Preferences::GetText("payments_uniq_id"), R"({"coins":"d"})");
  Preferences::SetText("payments_uniq_id", "[]");
  playerSettings::DeleteUserUniqIdForRestore("coins");
  EXPECT_EQ(Preferences::GetText("payments_uniq_id"), "{}");
}

}  // namespace

/*
 * Checks how long keys stay, which stored texts can be read and what clearing the preferences
 * leaves behind. Where a test plants a stored text, it does so before its first call on
 * LocalStorage, because that call does the reading.
 */
#include "core/LocalStorage.h"

#include "core/ConstPlayerPrefs.h"
#include "core/CoreTest.h"
#include "engine/platform/Preferences.h"

class LocalStorageTest : public CoreTest {
 protected:
  // Looks at the preference and not at the memory, so it shows what was really saved.
  static std::string Stored() { return Preferences::GetText(LocalStorage::PrefsKey); }
};

TEST_F(LocalStorageTest, AKeyStaysForItsTime) {
  LocalStorage::SetStorageByKey("sale", 60);
  LocalStorage::SetStorageByKey("", 60);
  // As many minutes as the type can hold: the stay has to be cut to the limit, or the sum would
  // overflow and the key might seem expired.
  LocalStorage::SetStorageByKey("for ever", std::numeric_limits<std::int64_t>::max());
  EXPECT_TRUE(LocalStorage::GetStorageBykey("sale"));
  EXPECT_FALSE(LocalStorage::GetStorageBykey(""));
  game.Run(1800, 60);
  LocalStorage::SetStorageByKey("sale", 60);  // keeps its time
  game.Run(1801, 60);
  EXPECT_FALSE(LocalStorage::GetStorageBykey("sale"));
  // The lookup that found the key expired has also removed it from the saved record.
  EXPECT_THAT(Stored(), testing::Not(testing::HasSubstr("sale")));
  EXPECT_TRUE(LocalStorage::GetStorageBykey("for ever"));
}

TEST_F(LocalStorageTest, ReadsOlderFormsAndDropsTheUnreadable) {
  // One date ends half an hour after noon, one has a form that is not read, and one is over
  // already.
  Preferences::SetText(LocalStorage::PrefsKey,
                       R"({"old":"01/05/2026 12:30:00 PM","strange":"05.01.2026 12:30","past":"01/04/2026 12:30:00"})");
  EXPECT_TRUE(LocalStorage::GetStorageBykey("old"));  // it is noon in UTC
  EXPECT_FALSE(LocalStorage::GetStorageBykey("past"));
  EXPECT_FALSE(LocalStorage::GetStorageBykey("strange"));
  // Works because the unreadable entry was dropped on loading; had it kept its place, the key
  // would count as stored and this call would do nothing.
  LocalStorage::SetStorageByKey("strange", 10);
  EXPECT_TRUE(LocalStorage::GetStorageBykey("strange"));
}

TEST_F(LocalStorageTest, ABrokenStoreStartsAfresh) {
  Preferences::SetText(LocalStorage::PrefsKey, "{\"old");
  LocalStorage::SetStorageByKey("new", 10);
  EXPECT_TRUE(LocalStorage::GetStorageBykey("new"));
  // One error for the broken text, though two calls went through Initialize.
  EXPECT_EQ(uploaded.size(), 1u);
}

TEST_F(LocalStorageTest, ClearingThePreferencesLeavesTheStore) {
  // Has to be changed along with the list whenever a preference is added or removed.
  EXPECT_EQ(ConstPlayerPrefs::GetAllKeys().size(), 66u);
  LocalStorage::SetStorageByKey("sale", 60);
  Preferences::SetText(ConstPlayerPrefs::INVITE_COUPON_LINK, "link");
  ConstPlayerPrefs::ClearAllPrefs();
  EXPECT_FALSE(Preferences::Has("ShareCouponLink"));
  // The store's key is not on the list, so what was shown stays remembered.
  EXPECT_TRUE(Preferences::Has("POPUP_KEYS_STORAGE"));
}

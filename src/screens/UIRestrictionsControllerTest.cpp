/*
 * Drives the controller through logins, taps, spins and scene changes on a footer built from text.
 * The listeners of OnLockedUI and OnUnlockedUI write a story, and the tests compare it to see both
 * which features changed and in what order. Since a visible lock shakes before it opens, tests run
 * the game for a while before they ask for the result.
 */
#include "screens/UIRestrictionsController.h"

#include "engine/content/Template.h"
#include "engine/platform/Preferences.h"
#include "records/ShownScene.h"
#include "screens/ScreensRoomTest.h"

namespace {

using Type = UIRestrictionsType;

// The lobby's footer, as far as locks go.
class LocksTest : public ScreensRoomTest {
 protected:
  // Each entry refers to its button and lock parts by their path below the footer. Only three
  // features get an entry, so VIP and SCRATCHCARDS show what the controller answers without one.
  LocksTest() {
    std::string buttons, entries;
    for (std::string feature : {"ENVELOPES", "PIGGYBANK", "TOURNAMENTS"}) {
      buttons += fmt::format(R"(<button name="{0}" width="300"><object extends="FeatureLock" name="lock"/></button>)",
                             feature);
      entries += fmt::format(
          R"(<entry ObjType="{0}" Btn="{0}" Img="{0}" LockIcon="{0}/lock/LockIcon" OldEconomyUnlockLevel="7"
             LockSmallPopup="{0}/lock/LockSmallPopup" BreakingLockObj="{0}/lock/BreakingLockObj"
             UnlockLevelText="{0}/lock/LockIcon/UnlockLevelText"/>)",
          feature);
    }
    auto footer = Object::Copy(
        Template::FromText(fmt::format(R"(<row name="footer" component="UIRestrictionsController" width="1200"
                                          height="200">{}<uiRestrictionObjs>{}</uiRestrictionObjs></row>)",
                                       buttons, entries),
                           "test"),
        neighbours::mainCanvas());
    locks = footer->Get<UIRestrictionsController>();
    locks->OnLockedUI.Add([this](Type type) { Tell("locked " + NameOf(type)); });
    locks->OnUnlockedUI.Add([this](Type type) { Tell("unlocked " + NameOf(type)); });
    game.Frame();
  }

  // The shared user is changed before Setup because the controller reads the level from there, and
  // not from its argument. A single frame is too short for a shake to end.
  void LogIn(int level, std::vector<std::string> restrictions) {
    GameState::user->levelInfo->levelNum = level;
    GameState::user->uiRestrictions = std::move(restrictions);
    locks->Setup(*GameState::user);
    game.Frame();
  }
  // The scene's name is set directly, without telling MovedScene. The spin thus happens outside
  // the lobby, and no lock breaks before a test moves the scene or answers the popup.
  void Spin(const std::vector<std::string>& unlocked) {
    ShownScene::currentSceneName = "slotGame_1101";
    UIRestrictionsEvents::OnFeaturesReached(unlocked);
    game.Run(1);
  }

  Ref<UIRestrictionsController> locks;
};

TEST_F(LocksTest, TheServerLocksFeaturesOfNewPlayers) {
  // Level 11 is the last with locks. "nonsense" and "VIP" fit no entry and leave no trace in the
  // story.
  LogIn(11, {"Tournaments", "nonsense", "VIP"});
  EXPECT_EQ(TakeStory(), "locked TOURNAMENTS");
  EXPECT_FALSE(locks->IsTypeUnlocked(Type::TOURNAMENTS));
  EXPECT_TRUE(locks->IsTypeUnlocked(Type::ENVELOPES));
  EXPECT_FALSE(locks->IsTypeUnlocked(Type::VIP));
  EXPECT_EQ(game.Read("TOURNAMENTS/lock/LockIcon"), "Unlocks at level 7");
  EXPECT_FALSE(locks->CheckIfBreaked("TOURNAMENTS"));
  EXPECT_TRUE(locks->CheckIfBreaked("SCRATCHCARDS"));

  // Taps come 0.9 seconds apart, so the first hint's one-second wait would run out 0.1 seconds
  // into the second hint if it weren't killed.
  for (int taps = 0; taps < 3; ++taps) {
    game.Tap("TOURNAMENTS");
    game.Run(0.9);
    EXPECT_TRUE(game.Shows("TOURNAMENTS/lock/LockSmallPopup")) << "each shows it for a second";
  }
  game.Run(1);
  EXPECT_FALSE(game.Shows("TOURNAMENTS/lock/LockSmallPopup"));

  // The list still names TOURNAMENTS, but above level 11 it isn't asked.
  LogIn(12, {"TOURNAMENTS"});
  game.Run(2);
  EXPECT_EQ(TakeStory(), "unlocked ENVELOPES, unlocked PIGGYBANK, unlocked TOURNAMENTS");
  EXPECT_FALSE(game.Shows("TOURNAMENTS/lock/LockIcon"));
  EXPECT_EQ(Preferences::GetText("TOURNAMENTS"), "TOURNAMENTS");
  // Unlock took the hint's handler off the button, so this tap shows nothing.
  game.Tap("TOURNAMENTS");
  game.Run(0.5);
  EXPECT_FALSE(game.Shows("TOURNAMENTS/lock/LockSmallPopup"));
}

TEST_F(LocksTest, ALoginRefreshesTheAlbumIconOnlyWhenItsPackagesAreThere) {
  int refreshes = 0;
  Plug(neighbours::refreshAlbumIcon, [&] { ++refreshes; });
  LogIn(12, {});
  EXPECT_EQ(refreshes, 0);
  Plug(neighbours::areStampsAndAlbumDownloaded, [] { return true; });
  LogIn(12, {});
  // Three entries pass through Setup, yet only ENVELOPES refreshes the icon.
  EXPECT_EQ(refreshes, 1);
}

TEST_F(LocksTest, TheNextPlayerHasLocksOfTheirOwn) {
  LogIn(5, {"TOURNAMENTS"});
  // Another guid is all that makes Setup see another player. The old lock opens within the one
  // frame of LogIn, since its icon is hidden first and nothing shakes.
  ++GameState::user->guid;
  LogIn(9, {"PIGGYBANK"});
  EXPECT_EQ(TakeStory(), "locked TOURNAMENTS, unlocked TOURNAMENTS, locked PIGGYBANK");
  ++GameState::user->guid;
  // Level 12 leaves every entry broken and shown so. The next player's hint proves that IsBreaked
  // was cleared, and the break after the spin proves it for DidBreakAnimation.
  LogIn(12, {});
  ++GameState::user->guid;
  LogIn(5, {"TOURNAMENTS"});
  game.Tap("TOURNAMENTS");
  game.Run(0.5);
  EXPECT_TRUE(game.Shows("TOURNAMENTS/lock/LockSmallPopup"));
  Spin({"TOURNAMENTS"});
  ShownScene::MovedScene("lobby");
  game.Run(2);
  EXPECT_TRUE(locks->IsTypeUnlocked(Type::TOURNAMENTS));
}

TEST_F(LocksTest, ALoginOpensWhatWasReachedOnAnotherDevice) {
  LogIn(5, {"TOURNAMENTS", "PIGGYBANK"});
  // The guid is the same, so the locks aren't forgotten: TOURNAMENTS opens because the new list
  // lacks it.
  LogIn(7, {"PIGGYBANK"});
  game.Run(2);
  EXPECT_TRUE(locks->IsTypeUnlocked(Type::TOURNAMENTS));
  EXPECT_FALSE(game.Shows("TOURNAMENTS/lock/LockIcon"));
  EXPECT_FALSE(locks->IsTypeUnlocked(Type::PIGGYBANK));
}

TEST_F(LocksTest, ASpinBreaksThem) {
  Plug(neighbours::refreshGameplayPanels, [this] { Tell("panels"); });
  LogIn(5, {"TOURNAMENTS", "PIGGYBANK", "ENVELOPES"});
  // Drops the news of the locking, so that what follows tells of the spins alone.
  TakeStory();
  Spin({});
  EXPECT_EQ(PopupManager::CheckForPopupsCount(), 0);

  // Tournaments open quietly, the next time that the scene changes.
  Spin({"tournaments"});
  EXPECT_EQ(PopupManager::CheckForPopupsCount(), 0);
  EXPECT_EQ(TakeStory(), "panels");
  ShownScene::MovedScene("lobby");
  game.Run(2);
  EXPECT_EQ(TakeStory(), "unlocked TOURNAMENTS");

  // The others are announced, and break when the player has seen it.
  Spin({"PiggyBank"});
  EXPECT_EQ(PopupManager::GetNextPopupName(), "UNLOCKED_UI_RESTRICTION");
  EXPECT_FALSE(Preferences::Has("PIGGYBANK"));
  PopupManager::CheckForPopups();
  game.Run(1);
  EXPECT_EQ(game.Read("Unlocked_Features_Popup(Clone)/panel/text"), "Piggy Coin Saver");
  game.Tap("_greatButton");
  game.Run(3);
  EXPECT_EQ(TakeStory(), "unlocked PIGGYBANK");
  // The lock was already shown to break, so another scene change must tell nothing.
  ShownScene::MovedScene("lobby");
  game.Run(2);
  EXPECT_EQ(TakeStory(), "");

  // Also when the news is only closed.
  Spin({"envelopes"});
  PopupManager::CheckForPopups();
  game.Run(1);
  game.Tap("_closeButton");
  game.Run(3);
  EXPECT_EQ(TakeStory(), "unlocked ENVELOPES");
  // CheckForNewResults catches exceptions and only logs them, so the story alone might not give a
  // failure away.
  EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace

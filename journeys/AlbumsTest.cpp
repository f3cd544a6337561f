/*
 * Plays the stamp album from a player's side: the cases start the game with a prepared player, tap
 * through lobby, album, pages, envelopes, genies and claw, and then compare the screen with the
 * server's record and with the requests it has received. Player() is the server's record, so a
 * change made before Start arrives with the login, while a later one reaches the game only when it
 * asks for the album again, by opening it or after a break. Faults are set on an endpoint just
 * before the step that calls it. Screens lie on top of one another and are closed from the top
 * down, and many cases end with no popup left so that nothing unexpected remains.
 */
#include "core/ConstPlayerPrefs.h"
#include "desk/game/Albums.h"
#include "desk/game/Documents.h"
#include "desk/game/Gifts.h"
#include "desk/game/Prizes.h"
#include "desk/game/Store.h"
#include "desk/game/Wallet.h"
#include "engine/drawing/Spotlight.h"
#include "engine/platform/Preferences.h"
#include "engine/widgets/Aim.h"
#include "engine/widgets/ScrollView.h"
#include "features/albums/AlbumButtons.h"
#include "features/albums/AlbumHelp.h"
#include "features/albums/redeem/StampRedeemGrid.h"
#include "features/albums/screens/AlbumStamp.h"
#include "features/albums/screens/StampAlbumMainScreen.h"
#include "journeys/Journey.h"
#include "kit/PlayerWaits.h"
#include "player/balance/PrizeMessageService.h"
#include "player/prizes/StampRules.h"
#include "records/AssetBundleControllerType.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/inbox/Message.h"
#include "records/slots/GameDataRecords.h"
#include "services/GameUtils.h"
#include "shell/startup/InitScript.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/controls/EnvelopeIndicator.h"
#include "ui/PopupManager.h"

namespace {

// A stamp's id is its collection times 100 plus its place. Collections 1 to 6 hold nine stamps and
// the glossy ones, 7 and 8, hold six, which gives the totals read on screen: 6 * 9 = 54 without
// glossy stamps and 54 + 12 = 66 with them.
class Albums : public Journey {
 protected:
  // Once Cookie is granted, Fries is the last gap in collection 1, so a wish for it fills the
  // page.
  static constexpr int Fries = 102, Cookie = 105;  // the veteran's diner lacks 102 and 105

  void OpenAlbum() { OpenBy("AlbumButton/btn", "OPEN_STAMPS_ALBUM"); }
  // The tap is tied to its outcome, the popup manager naming the popup, so a button that is not
  // ready yet does not fail the case.
  void OpenBy(const std::string& button, const std::string& popup) {
    TapUntil(button, [&] { return PopupManager::IsPopupDisplaying(popup); });
    WaitForPopup(popup);
  }
  // Needs a regular genie in the player's record, granted before the album is fetched; without one
  // its button is not in the album.
  void OpenGenie() {
    OpenAlbum();
    Tap("_regularWildGenieButton/Button");
    WaitFor("WelcomeText");
    Run(1.5);  // until it can be asked
  }
  void ClosePage() { Tap("book/CloseButton"); }
  // The album's close button sits under "parentObject", while the envelope and several other
  // popups use "parentObj". Mixing up the two paths closes the wrong screen or finds none. A page
  // lies over the album, so ClosePage comes first.
  void CloseAlbum() { Tap("parentObject/CloseButton"); }
  // Sets the count to exactly 1, so it also wipes out duplicates: call it before granting extra
  // copies. Own(7, 7) covers 701 to 706, Own(1, 1) covers 101 to 109.
  void Own(int first, int last) {
    for (int collection = first; collection <= last; ++collection)
      for (int id = collection * 100 + 1; id <= collection * 100 + (collection > 6 ? 6 : 9); ++id)
        desk::SetCountOfStamp(Player(), id, 1);
  }
  // Multiplies before dividing by 5 and drops the fraction once, at the end. With a usual bet of
  // 1,001, 18 tickets give 18,018 / 5 = 3,603; dividing first in whole numbers would give 3,600.
  std::int64_t PriceOfDuplicates(int tickets) { return tickets * desk::UsualBet(desk::LevelOf(Player())) / 5; }
  // Lowers spare copies to one and leaves missing stamps missing. An album that ends pays for
  // duplicates with a letter, which would open the inbox in the lobby or upset a count of letters,
  // so cases about an ending call this first.
  void ForgetDuplicates() {
    for (int collection = 1; collection <= 8; ++collection)
      for (int id = collection * 100 + 1; id <= collection * 100 + 9; ++id)
        if (desk::CountOfStamp(Player(), id) > 1) desk::SetCountOfStamp(Player(), id, 1);
  }
  // Negative pixels drag to the left, which turns to the next page; positive ones turn back. The
  // three seconds let the turn finish before the page is looked at.
  void Swipe(Vec2 from, float pixels) {
    game.Drag(from, from + Vec2{pixels, 0});
    Run(3);
  }
  // Counts the requests since the start or since the last server.ForgetAsked(), so an expected 1
  // also proves that nothing was sent twice.
  size_t Asked(const std::string& endpoint) { return server.Asked("album/" + endpoint).size(); }
  // Envelopes that the server still holds as unopened; it falls to 0 once the game has reported
  // them as opened.
  size_t Pending() { return Player()["album"]["pending"].Size(); }
};

TEST_F(Albums, EnvelopesAreOpenedOneByOneOrAllAtOnceAndLeadToTheAlbum) {
  Prepare(Veteran());
  // Marks the glossy tutorial as done; a player with glossy stamps would otherwise get it over the
  // album, where it would be in the way of the taps.
  Preferences::SetInt(ConstPlayerPrefs::COMPLETED_GLOSSY_ALBUM_TUTORIAL, 1);
  Start();
  OpenAlbum();  // brings the pictures of all stamps: else the glossy ones come when the others are open
  CloseAlbum();
  WaitForNoPopup();
  desk::SendEnvelopes(*casino, {14, 17, 22, 4}, "payment");
  WaitForPopup("OPEN_STAMPS_ENVELOPE");
  WaitFor("OpenAllButton");
  Look("stamps");
  // Four envelopes were sent and the first is already open, which leaves three for the button.
  EXPECT_EQ(game.Read("OpenAllButton/label"), "OPEN ALL (3)");
  EXPECT_EQ(game.Read("EnvelopeSourceText"), "- FROM A COIN PURCHASE -");
  Tap("NextButton");
  Run(1);
  Tap("OpenAllButton");
  WaitFor("OpenAlbumButton");
  Run(1);
  Look("all");
  Tap("OpenAlbumButton");
  WaitForPopup("OPEN_STAMPS_ALBUM");
  // Opening the rest in one go has to be reported for them too, not just for the two that were
  // opened singly.
  EXPECT_EQ(Pending(), 0u);
  CloseAlbum();
}

TEST_F(Albums, TheNextEnvelopeOpensOverTheSameScreen) {
  Start(Veteran({"no glossy"}));
  Tap("CoinStoreButton");
  WaitForPopup("OPEN_STORE");
  desk::SendEnvelopes(*casino, {14}, "payment");  // waits for the store's end
  Run(2);
  // This one does not wait for the store as the payment's does, but opens over it. Its NextButton
  // then leads to the one that was still waiting, which the source text proves.
  desk::SendEnvelopes(*casino, {17}, "piggy");
  Tap("NextButton");
  WaitForText("EnvelopeSourceText", "- FROM A COIN PURCHASE -");
  Tap("parentObj/CloseButton");
  Tap("CoinStore_Modular(Clone)/closeButton");
}

TEST_F(Albums, AnEnvelopeOverTheEndlessSaleLeadsToIt) {
  Start(Veteran({"endless sale", "no glossy"}));
  OpenBy("EndlessSaleSideButton/Button", "ENDLESS_SALE_POPUP");
  desk::SendEnvelopes(*casino, {14}, "promo");
  Tap("OpenAlbumButton");
  WaitForPopup("OPEN_STAMPS_ALBUM");
  CloseAlbum();
  // The sale is dropped on the way to the album and does not return, unlike the advert's reward in
  // the next case.
  WaitForNoPopup();
}

// The reward has to be collected, so it is set aside for the album and must be there again once
// the album is closed.
TEST_F(Albums, AnEnvelopeOverAScreenThatHasToBeFinishedLeadsToItAndBack) {
  Start(Veteran({"adverts", "no glossy"}));
  WaitFor("WatchAdSideButton");
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_AD);
  WaitForPopup("COLLECT_AD_REWARD_POPUP");
  desk::SendEnvelopes(*casino, {14}, "promo");
  Tap("OpenAlbumButton");
  WaitForPopup("OPEN_STAMPS_ALBUM");
  CloseAlbum();
  Tap("CollectAdRewardPopup(Clone)/_collectButton");
  WaitForNoPopup();
}

TEST_F(Albums, AWishOverAScreenThatHasToBeFinishedWaitsForTheClawThatCameWithIt) {
  Start(Veteran({"adverts", "no glossy"}));
  WaitFor("WatchAdSideButton");
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_AD);
  WaitForPopup("COLLECT_AD_REWARD_POPUP");
  // Both prizes arrive together. The claw is played first, then the advert's reward is collected,
  // and the genie greets only after that, so the taps below follow this order.
  desk::SendPrizes(*casino, {desk::GeniePrize(1), desk::ClawPrize(2)}, "season_inbox_reward");
  Tap("OpenAlbumButton");
  Tap("claim", 40);
  Tap("CollectAdRewardPopup(Clone)/_collectButton");
  WaitFor("WelcomeText");
  ClosePage();
  CloseAlbum();
}

TEST_F(Albums, AGlossyEnvelopeWhosePicturesAreOnTheirWayCoversNothing) {
  Start();
  // Without Times the delay holds for every request for this package, so a second try does not
  // bring the pictures sooner.
  server.Misbehave("packages/STAMPS_GLOSSY", desk::Fault::Delay(5));
  desk::SendEnvelopes(*casino, {22}, "payment");
  Run(5);
  // An envelope that waits for its pictures must not lay anything over the lobby in the meantime.
  EXPECT_TRUE(TakesTouches());
  WaitForPopup("OPEN_STAMPS_ENVELOPE");
  Tap("parentObj/CloseButton");
  WaitForNoPopup();
}

TEST_F(Albums, AnAlbumThatWaitsForItsAnswerKeepsItsPackages) {
  Start(Veteran({"no glossy"}));
  // The first visit loads the album's packages, so the second has only the delayed answer to wait
  // for.
  OpenAlbum();
  CloseAlbum();
  WaitForNoPopup();
  Run(1);
  server.Misbehave("album/get_active_album", desk::Fault::Delay(2).Times(1));
  Tap("AlbumButton/btn");
  Run(1);
  // The waiting album has to count as wanting its package. If it were unloaded here, the answer
  // would come with nothing to build the album from.
  AlbumHelp::UnloadUnlessWanted({AssetBundleControllerType::STAMP_ALBUM_BASE});  // as a screen does that goes meanwhile
  WaitForPopup("OPEN_STAMPS_ALBUM", 5);
  CloseAlbum();
}

TEST_F(Albums, ASpinWinsAnEnvelope) {
  Prepare(Veteran({"envelopes", "no glossy"}));
  // One spin short of the threshold, so that the single spin below wins the envelope.
  desk::At(Player()["album"], "spins") = desk::gifts::SpinsPerEnvelope - 1;
  Start();
  EnterMachine(1101);
  Tap("SpinBtn");
  WaitForPopup("OPEN_STAMPS_ENVELOPE");
  EXPECT_EQ(game.Read("EnvelopeSourceText"), "- FROM SLOT SPINS -");
  Tap("parentObj/CloseButton");
  WaitForNoPopup();
  EXPECT_TRUE(game.Shows("StampAlbumSideButton"));
}

TEST_F(Albums, ASpinWinsTheEnvelopeThatTheBarHasShown) {
  Prepare(Veteran({"envelopes", "no glossy"}));
  desk::At(Player()["album"], "spins") = desk::gifts::SpinsPerEnvelope - 1;
  Start();
  EnterMachine(1130);  // its 30 lines come to a little less than the usual bet
  auto& machine = *Slot::instance;
  // Has to be read before the spin, from the same settings and bet that the bar uses. A negative
  // index would turn into a huge one in the cast and fail in at().
  int shown =
      EnvelopeIndicator::QualifiedIndex(machine.Settings->albumsQulifiedBets, machine.refs.credits->getCurrentBet());
  int stars = StampRules::GetStarsCount(machine.Settings->albumsQualifiedEnvelopes.at(static_cast<size_t>(shown)));
  Tap("SpinBtn");
  // The list has to be filled before back() is called on it in the next line, which has no meaning
  // on an empty list.
  WaitUntil("the envelope", [this] { return Player()["album"]["pending"].Size() > 0; });
  auto won = Player()["album"]["pending"].Elements().back()["typeId"].Int();
  WaitForPopup("OPEN_STAMPS_ENVELOPE");
  // Compares stars rather than type ids, since the promise that has to hold is the envelope's
  // worth.
  EXPECT_EQ(StampRules::GetStarsCount(static_cast<int>(won)), stars);
  Tap("parentObj/CloseButton");
  WaitForNoPopup();
}

TEST_F(Albums, AnEnvelopeThatWasNeverShownComesAtTheNextStart) {
  // Granted before the start, so no push announces it and the game can learn of it only from the
  // login's answer.
  desk::GrantPrize(Prepare(Veteran({"envelopes"})), desk::EnvelopePrize(7), "albumClawMachine");
  casino->OnLogin([](Json& answer, desk::Player&) {  // beside one that is no more
    auto& pending = desk::At(answer, "user/pedingEnvelope").MakeList();
    // Puts an empty entry in front of the real one. The game has to pass over it, or the envelope
    // behind it would never open.
    pending.insert(pending.begin(), Json());
  });
  Start();
  WaitForText("EnvelopeSourceText", "- FROM THE ENVELOPES MACHINE -");
  Tap("parentObj/CloseButton");
  WaitForNoPopup();
  EXPECT_EQ(Pending(), 0u);
}

TEST_F(Albums, EnvelopesThatWereClearedAwayOpenOnTheWayHome) {
  Start();
  // Runs once as an unlinked player and once after linking an account, because the envelopes have
  // to survive being cleared away in both states.
  for (bool isConnected : {false, true}) {
    if (isConnected) {
      Tap("SettingsButton");
      Tap("SocialConnectButton");
      WaitUntil("the link", [] { return !GameState::user->facebookID.empty(); });
      Run(3);
    }
    desk::SendEnvelopes(*casino, {14, 17}, "payment");
    WaitForPopup("OPEN_STAMPS_ENVELOPE");
    // Takes the envelope off the screen without the player closing it; the return from the machine
    // has to bring it up again.
    PopupManager::removeAllPopupAndCloseCurrent();
    EnterMachine(1101);
    LeaveMachine();
    WaitForPopup("OPEN_STAMPS_ENVELOPE");
    Tap("parentObj/CloseButton");
    WaitForNoPopup();
  }
}

TEST_F(Albums, AnEnvelopeThatComesAtTheEndOfALongBreakIsSeen) {
  Start(Veteran({"envelopes", "no glossy"}));
  desk::SendEnvelopes(*casino, {14}, "piggy");
  WaitForPushes();
  Run(0.5);  // its pictures are on their way
  // After 601 seconds away the game goes through a new login and the lobby. Breaks of a few
  // seconds, used in other cases, keep the open screens and just fetch the album again.
  TakeBreak(601);
  WaitForLobby();
  Tap("parentObj/CloseButton");
}

TEST_F(Albums, AnEnvelopeThatIsGivenDuringALoginOpensOnce) {
  Start(Veteran({"envelopes", "no glossy"}));
  // Covers pictures that arrive well after the login and pictures that are there at once. The
  // prize can be named both by the login and by its own push, yet may open one envelope only.
  for (double secondsToLoad : {5, 0}) {
    server.Misbehave("packages/ENVELOPES", desk::Fault::Delay(secondsToLoad).Times(1));
    TakeBreak(601);
    Run(0.5);
    desk::SendPrizes(*casino, {desk::EnvelopePrize(3)}, "gift");
    WaitForPopup("OPEN_STAMPS_ENVELOPE");
    Tap("parentObj/CloseButton");
    WaitForNoPopup();
    // Longer than the five seconds of the slow package, so a second envelope would have shown
    // itself by now.
    Run(8);
    EXPECT_THAT(NamesOfPopups(), testing::IsEmpty()) << secondsToLoad;
  }
}

TEST_F(Albums, AnEnvelopeIsOpenedOnceThoughTheWordOfItGotLost) {
  Start(Veteran({"envelopes", "no glossy"}));
  // The break comes once long after the lost report and once right behind it, when the game may
  // still be waiting for its answer.
  for (double rest : {60, 1}) {
    // The report that the envelope was opened gets no answer once. The game has to remember the
    // envelope as opened through the next login and see to it that the server's list is empty in
    // the end.
    server.Misbehave("delete_peding_envlope", desk::Fault::Silence().Times(1));
    desk::SendEnvelopes(*casino, {14}, "piggy");
    Tap("parentObj/CloseButton");
    WaitForNoPopup();
    Run(rest);
    TakeBreak(601);
    WaitForLobby();
    Run(5);
    EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
    EXPECT_EQ(Player()["album"]["pending"].Size(), 0);
  }
}

TEST_F(Albums, ItIsLockedForANewPlayer) {
  Start(Newcomer());
  // A plain tap instead of OpenAlbum, which would wait for a popup that a locked album does not
  // show.
  Tap("AlbumButton/btn");
  Run(1);
  EXPECT_TRUE(game.Shows("AlbumLock/LockSmallPopup"));
}

TEST_F(Albums, PagesTurnAndAFullCollectionPaysOnce) {
  Prepare(Veteran({"no glossy"}));
  Own(1, 1);
  Start();
  auto before = desk::Coins(Player());
  OpenAlbum();
  Tap("InfoButton");
  Run(1);
  Look("info");
  Tap("panel/_closeButton");
  Tap("StampCollection_1/Button");
  // Leaves time for the celebration to play. The page is then turned away and back, and showing it
  // again must neither score nor report it a second time.
  Run(7.5);
  Look("completed");
  Tap("ArrowRightButton");
  Run(0.55);
  Look("turning");
  Tap("ArrowLeftButton");
  ClosePage();
  CloseAlbum();
  EXPECT_EQ(Asked("score_stamps_collection"), 1u);
  EXPECT_EQ(Asked("set_stamps_is_displayed"), 1u);
  EXPECT_GT(desk::Coins(Player()), before);
}

TEST_F(Albums, AStampThatWasSeenIsNotNewAgainThoughItsReportWasLost) {
  Prepare(Veteran({"no glossy"}));
  desk::At(Player()["album"], "seen/101") = false;
  Start();
  OpenAlbum();
  // The first report of the seen stamp is left unanswered, so the server learns of it only if the
  // game sends it again.
  server.Misbehave("album/set_stamps_is_displayed", desk::Fault::Silence().Times(1));
  Tap("StampCollection_1/Button");
  ClosePage();
  CloseAlbum();
  WaitUntil("the server to know", [&] { return Player()["album"]["seen"]["101"].Bool(); });
}

TEST_F(Albums, ACollectionsCoinsShowOnceItsNewStampsAreIn) {
  Prepare(Veteran({"no glossy"}));
  Own(1, 1);
  for (auto* stamp : {"seen/101", "seen/102", "seen/103"}) desk::At(Player()["album"], stamp) = false;
  Start();
  OpenAlbum();
  auto before = ShownBalance();
  Tap("StampCollection_1/Button");
  WaitUntil("the score", [&] { return Asked("score_stamps_collection") == 1; });
  Run(1.5);
  // The server has been asked to pay, but the balance on screen must hold still until the new
  // stamps are in and the coins fly. Only then does it match the server's.
  EXPECT_EQ(ShownBalance(), before);
  WaitFor("CoinsParticles");
  ExpectServersBalance();
  ClosePage();
  CloseAlbum();
}

TEST_F(Albums, AfterABreakTheRewardIsClaimedOnlyOnceItsCoinsHaveBurst) {
  Prepare(Veteran({"no glossy"}));
  Own(1, 1);
  Start();
  OpenAlbum();
  // The answer takes 3 seconds and the break begins after 1.5, so it falls into the time away and
  // the celebration has to start after the return.
  server.Misbehave("album/score_stamps_collection", desk::Fault::Delay(3).Times(1));
  Tap("StampCollection_1/Button");
  Run(1.5);
  EXPECT_TRUE(PlayerWaits::DoesAny()) << "the page is blank until then";
  TakeBreak(20);
  WaitFor("CoinsParticles");
  // The order matters here: the coins burst first, and the mark of a claimed reward follows.
  EXPECT_FALSE(game.Shows("claimed"));
  WaitFor("claimed");
  ClosePage();
  CloseAlbum();
}

TEST_F(Albums, TheNextAlbumBeginsUnderThePlayersEyes) {
  Prepare(Veteran({"no glossy"}));
  ForgetDuplicates();
  Start();
  // Written after the start, so the opening of the album below fetches the new end. Twenty seconds
  // are enough to have a page open when it comes.
  desk::At(Player()["album"], "ends") = desk::Now() + 20 * desk::Second;
  OpenAlbum();
  Tap("StampCollection_1/Button");
  WaitFor("book/CloseButton");
  WaitForText("TotalStampsProgressionText", "0 / 54");
  WaitUntil("the old page to go", [&] { return !game.Shows("book/CloseButton"); });
  Tap("TimeIsUpPopup(Clone)/panel/answer");

  // The short break makes the game fetch this second end, which then passes in the lobby with the
  // album closed.
  desk::At(Player()["album"], "ends") = desk::Now() + 10 * desk::Second;
  TakeBreak(5);
  Run(1);
  CloseAlbum();
  WaitForNoPopup();
  // Announces an error that the case brings about on purpose, so that it does not count as a
  // failure.
  Provoke("rror getting");
  server.Misbehave("album/get_active_album", desk::Fault::CutOff().Times(1));
  // The first request for the new album is cut off, so the button reaches this text only if the
  // game asks again. A fresh album shows just under 60 days.
  WaitUntil("the lobby's button to count to the next end",
            [&] { return game.Read("AlbumButton/timer/timeLeft").starts_with("59d"); });
}

TEST_F(Albums, AnAlbumThatEndsWhileItOpensMakesRoomForTheNext) {
  Prepare();
  ForgetDuplicates();
  Preferences::SetInt(ConstPlayerPrefs::COMPLETED_GLOSSY_ALBUM_TUTORIAL, 1);
  Start();
  Run(5);
  // When the glossy part ends, the 37 ordinary stamps stay and only the glossy ones are emptied.
  // When the album ends, everything goes back to 0.
  for (auto [end, next] : {std::pair{"glossyEnds", "37 / 66"}, {"ends", "0 / 66"}}) {
    desk::At(Player()["album"], end) = desk::Now() + desk::Second;
    // The end is one second away and the answer takes two, so the album runs out while its request
    // is on the way.
    server.Misbehave("album/get_active_album", desk::Fault::Delay(2).Times(1));
    OpenAlbum();
    WaitForText("TotalStampsProgressionText", next, 5);
    // Wrapping the name in a std::string compares the text; two char pointers would compare
    // addresses. Only the end of the whole album brings this popup here.
    if (end == std::string("ends")) Tap("TimeIsUpPopup(Clone)/panel/answer");
    CloseAlbum();
    WaitForNoPopup();
  }
}

TEST_F(Albums, AFullAlbumIsScoredPageByPageAndBeginsAGoldenRound) {
  Prepare(Veteran({"no glossy"}));
  Own(1, 6);
  // Four of six full pages are scored already, so two remain to be scored, which is the count
  // expected at the end.
  for (auto* id : {"1", "2", "3", "4"}) desk::At(Player()["album"], std::string("scored/") + id) = true;
  // Has to come after Own, which would set it back to 1. Three copies are two duplicates, and
  // those are what the letter below pays for.
  desk::SetCountOfStamp(Player(), 101, 3);
  Json inEnvelope = Json::Object{{"stampId", 201}};
  // An envelope not yet opened when the album restarts. Its stamp belongs to the new round, hence
  // 1 of 54 and not 0.
  desk::Append(desk::At(Player()["album"], "pending"), Json::Object{{"stamps", Json::List{inEnvelope}}});
  Start();
  OpenAlbum();
  Tap("book/CloseButton", 40);
  WaitForPopup("STAMP_ALBUM_COMPLETED_POPUP");
  Tap("parentObj/CloseButton");
  WaitForPopup("STAMP_ALBUM_GOLDEN_ROUND_POPUP");
  Tap("_popupAnimator/_button");
  WaitFor("GoldenRoundIndicatorAnimator");
  WaitForText("TotalStampsProgressionText", "1 / 54");  // of the envelope that is still closed
  CloseAlbum();
  WaitUntil("the letter",
            [] { return !GameState::user->messages.empty() && !PopupManager::IsPopupDisplaying("OPEN_STAMPS_ALBUM"); });
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_INBOX);  // it opens by itself if the album has closed by then
  WaitForPopup("NEW_INBOX");
  EXPECT_EQ(Player()["messages"].Elements().back()["title"].Text(), "For your duplicates");
  PopupManager::removeAllPopupAndCloseCurrent();
  EXPECT_EQ(Asked("score_stamps_collection"), 2u);
  EXPECT_EQ(Asked("score_stamps_album"), 1u);
}

TEST_F(Albums, ThePagesBehindTheCelebrationOfTheAlbumClaimNoReward) {
  Prepare(Veteran({"no glossy"}));
  Own(1, 6);
  // Leaves one page to score; that score also completes the album, so the celebration follows
  // without a tap on a page.
  for (auto* id : {"1", "2", "3", "4", "5"}) desk::At(Player()["album"], std::string("scored/") + id) = true;
  Start();
  OpenAlbum();
  WaitForPopup("STAMP_ALBUM_COMPLETED_POPUP", 40);
  Tap("parentObj/CloseButton");
  // Behind the celebration the album has begun again, so its page must invite the player to
  // collect and not offer the old reward.
  WaitForText("Collection_6/HeadlineText", "COMPLETE TO WIN");
  Look("golden");
  Tap("book/CloseButton");
  Tap("_popupAnimator/_button");
  CloseAlbum();
}

TEST_F(Albums, ABadgeCountsNoPrizeThatWasCollectedBeforeTheWayToTheStore) {
  Prepare(Veteran({"no glossy"}));
  Own(1, 2);
  Start();
  WaitForText("AlbumButton/badge/count", "2");
  OpenAlbum();
  Tap("StampCollection_1/Button");
  WaitUntil("its score", [this] { return Asked("score_stamps_collection") == 1; });
  Tap("book/StoreEnvelopeButton", 10);
  WaitForPopup("OPEN_STORE");
  // Two full collections made the badge 2. One has been scored, and the badge must know that
  // although the album was left through the store and not by its own button.
  EXPECT_EQ(game.Read("AlbumButton/badge/count"), "1");
  Tap("CoinStore_Modular(Clone)/closeButton");
}

TEST_F(Albums, TheGoldenRoundIsAnnouncedThoughALongBreakBeganBeforeIt) {
  Prepare(Veteran({"no glossy"}));
  Own(1, 6);
  // With the pages scored in advance, the opening goes straight to scoring the album itself.
  for (int id = 1; id <= 6; ++id) desk::At(Player()["album"], "scored/" + std::to_string(id)) = true;
  Start();
  // Goes on as soon as the server has been asked to score the album, so the long break can begin
  // before the golden round is announced.
  TapUntil("AlbumButton/btn", [this] { return !server.Asked("album/score_stamps_album").empty(); });
  server.Misbehave("album/get_active_album", desk::Fault::Delay(3).Times(1));  // nobody waits for it
  WaitFor("parentObj/CloseButton");
  Run(2);
  TakeBreak(601);
  Tap("_popupAnimator/_button", 40);
  WaitForNoPopup();
}

TEST_F(Albums, AFullPageAndAlbumAreCelebratedThoughTheFirstAnswersWereLost) {
  Prepare(Veteran({"no glossy"}));
  Own(1, 6);
  for (auto* id : {"1", "2", "3", "4", "5"}) desk::At(Player()["album"], std::string("scored/") + id) = true;
  Start();
  OpenAlbum();
  Provoke("score_stamps_album");
  Provoke("Error parsing JSON");
  // Spoils the first answer to each of the two questions, so both celebrations depend on the game
  // asking again.
  for (auto* question : {"album/score_stamps_collection", "album/score_stamps_album"})
    server.Misbehave(question, desk::Fault::Broken().Times(1));
  Tap("CompletedAlbumPopup(Clone)/parentObj/CloseButton", 40);
  ClosePage();
  Tap("_popupAnimator/_button");
  WaitForText("TotalStampsProgressionText", "0 / 54");
  CloseAlbum();
}

TEST_F(Albums, NoRoundIsAnnouncedThatHasNotBegun) {
  Prepare(Veteran({"no glossy"}));
  Own(1, 6);
  for (int id = 1; id <= 6; ++id) desk::At(Player()["album"], "scored/" + std::to_string(id)) = true;
  Start();
  Provoke("score_stamps_album");
  // Without Times the refusal also meets the second try. The round has then not begun on the
  // server, and announcing it would promise something the album does not show.
  server.Misbehave("album/score_stamps_album", desk::Fault::Refusal(500));
  OpenAlbum();
  WaitUntil("the second refusal", [this] { return Asked("score_stamps_album") == 2; });
  Run(3);
  EXPECT_FALSE(game.Shows("GoldenRoundPopup(Clone)"));
  Tap("NetworkErrorPopup(Clone)/answer");
  CloseAlbum();
}

TEST_F(Albums, AGlossyCollectionIsExplainedAndPaysOnce) {
  Prepare();
  Own(7, 7);
  Start();
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_ALBUM);
  WaitFor("albumCollectionButton");
  Run(0.4);
  Tap("albumCollectionButton");  // which moves the row on
  WaitFor("GlossyTutorial(Clone)");
  // The new album rebuilds the row under the tutorial, whose light must still fit the collection
  // afterwards.
  TakeBreak(10);  // after which the album is fetched again
  Run(3);
  Look("tutorial_collection");
  auto light = World::Find("GlossyTutorial(Clone)")->GetInChildren<engine::Spotlight>();
  Vec2 collection = World::Find("StampCollection_1")->place.WorldBox().Center();
  // The collection's centre is brought into the light's own space first, as that is what IsHit
  // measures in. No hit there means that the tutorial leaves the collection free.
  EXPECT_FALSE(light->IsHit(light->GetPlace().WorldToLocal(collection)));
  Tap("next");
  Run(1);
  Look("tutorial");
  Tap("skipButton");
  Tap("StampCollection_1/Button");
  Run(7);
  Look("glossy");
  Tap("parentObj/CloseButton");  // of the envelope that it has paid
  Tap("ArrowRightButton");
  Tap("ArrowLeftButton");
  ClosePage();
  Tap("albumCollectionButton");
  Run(1);
  Look("regular");
  CloseAlbum();
  // The page was turned away and back after it had paid, which must not make it ask again.
  EXPECT_EQ(Asked("score_sticky_stamps_collection"), 1u);
}

TEST_F(Albums, AGenieKeepsItsMagicWhenAClosedEnvelopeHoldsWhatIsWishedFor) {
  Prepare(Veteran({"no glossy"}));
  desk::SetCountOfStamp(Player(), Cookie, 1);
  Start();
  desk::SendPrizes(*casino, {desk::GeniePrize(1)}, "gift");
  WaitForPopup("WILD_GENIE_POPUP");
  Run(2);
  Look("genie");
  Tap("OpenAlbumButton");
  WaitFor("WelcomeText");
  // Given on the server after the game has fetched the album, so the page still shows a gap while
  // the server already counts one. The wish is then refused, the genie stays, and the count must
  // end at 1, not 2.
  desk::SetCountOfStamp(Player(), Fries, 1);
  Run(1.5);
  Tap("Fries/StampButton");
  Run(0.5);
  Look("wish");
  Tap("ConfirmButton");
  WaitForText("WelcomeText", "That one you have, or it is beyond my magic. Call me again!");
  Run(1);
  Look("refused");
  WaitUntil("the stamp", [] { return World::Find("Fries")->Get<AlbumStamp>()->IsCollected(); });
  WaitFor("_regularWildGenieButton/Button");
  ClosePage();
  CloseAlbum();
  EXPECT_EQ(desk::CountOfStamp(Player(), Fries), 1);
}

TEST_F(Albums, AGenieThatIsAnnouncedOverAPageFindsItsStamps) {
  Start(Veteran({"no glossy"}));
  OpenAlbum();
  for (auto* button : {"StampCollection_3/Button", "_stampMastersButton", "NewRedeemerMachineButton/_button"}) {
    SCOPED_TRACE(button);
    // The album itself is one popup, so more than one means that the page, ranking or claw now
    // lies over it.
    TapUntil(button, [] { return PopupManager::CheckForExitingPopupsCount() > 1; });
    Run(3);
    desk::SendPrizes(*casino, {desk::GeniePrize(1)}, "gift");
    WaitForPopup("WILD_GENIE_POPUP");
    Tap("OpenAlbumButton");
    WaitFor("WildGenieController(Clone)");
    ClosePage();
    Run(3);
  }
  CloseAlbum();
}

TEST_F(Albums, AnAlbumThatIsFullComesUnseenBehindItsEnvelope) {
  Start(Veteran({"no glossy"}));
  Run(3);
  // Slow enough that the envelope is on screen before the album behind it is ready; that wait must
  // not block the envelope.
  server.Misbehave("album/get_active_album", desk::Fault::Delay(7).Times(1));
  Json stamp = Json::Object{{"stampId", 601},     {"stampType", 11}, {"name", "Coin"},
                            {"fileName", "Coin"}, {"count", 1},      {"reColorHex", "#0E8C8C"}};
  // The server's record is not full at all: albumCompletedNow in the pushed envelope is what makes
  // the album follow when it is closed.
  Json envelope = Json::Object{{"uniqId", "last"},
                               {"envelopeId", 11},
                               {"typeId", 11},
                               {"stamps", Json::List{stamp}},
                               {"albumCompletedNow", true},
                               {"albumEnvelopeEmitType", "payment"}};
  casino->Push("open_multiple_stamps_envelop", Json::Object{{"envelops", Json::List{envelope}}});
  WaitForPopup("OPEN_STAMPS_ENVELOPE");
  Run(0.5);
  EXPECT_FALSE(PlayerWaits::DoesAny());
  Tap("parentObj/CloseButton", 5);
  WaitForPopup("OPEN_STAMPS_ALBUM");
  CloseAlbum();
}

TEST_F(Albums, AGeniesAlbumComesBeforeWhatElseWasWon) {
  Start(Veteran({"no glossy"}));
  desk::SendPrizes(*casino, {desk::GeniePrize(1)}, "gift");
  WaitForPopup("WILD_GENIE_POPUP");
  desk::SendEnvelopes(*casino, {14}, "payment");
  Run(4);
  // Clears the list so that the count below holds only what the tap on the genie's button has
  // caused.
  server.ForgetAsked();
  Tap("OpenAlbumButton");
  WaitFor("WelcomeText");
  EXPECT_EQ(server.Asked("album/get_active_album").size(), 1u) << "another would be awaited over a dead lobby";
  EXPECT_FALSE(PopupManager::IsPopupDisplaying("OPEN_STAMPS_ENVELOPE"));
  ClosePage();
  CloseAlbum();
  // The envelope was won while the genie was announced and has to wait until the album is left.
  WaitForPopup("OPEN_STAMPS_ENVELOPE");
  Tap("parentObj/CloseButton");
  WaitForNoPopup();
}

TEST_F(Albums, OfTwoGeniesTheSecondComesOnceTheAlbumIsLeft) {
  Start(Veteran({"no glossy"}));
  desk::SendPrizes(*casino, {desk::GeniePrize(1), desk::GeniePrize(2)}, "gift");
  for (int i = 0; i < 2; ++i) {
    WaitFor("OpenAlbumButton");
    // The two genies may come in either order, so the one on screen decides which controller is
    // expected in the album.
    std::string genie = game.Shows("WildGeniePopup(Clone)") ? "Wild" : "Diamond";  // whose template comes first
    Tap("OpenAlbumButton");
    WaitFor("WelcomeText");
    EXPECT_TRUE(game.Shows(genie + "GenieController(Clone)"));
    ClosePage();
    CloseAlbum();
  }
}

TEST_F(Albums, AStampWhoseWishLostItsAnswerIsInTheAlbum) {
  Prepare(Veteran({"no glossy"}));
  desk::GrantPrize(*casino, desk::GeniePrize(1), "gift");
  Start();
  OpenGenie();
  // Only the answer is spoilt; the wish itself has been carried out on the server. The game has to
  // learn of the stamp in another way.
  server.Misbehave("album/use_genie_stamp_new", desk::Fault::Broken().Times(1));
  Provoke("Error parsing JSON");
  Provoke("onGenieStampUsedResponse");
  Tap("Fries/StampButton");
  Tap("ConfirmButton");
  WaitUntil("the stamp", [] { return World::Find("Fries")->Get<AlbumStamp>()->IsCollected(); });
  Run(3);
  Look("stamp");
  ClosePage();
  CloseAlbum();
}

TEST_F(Albums, AWishCompletesACollection) {
  Prepare(Veteran({"no glossy"}));
  desk::SetCountOfStamp(Player(), Cookie, 1);
  desk::GrantPrize(*casino, desk::GeniePrize(1), "gift");
  Start();
  OpenGenie();
  // Burger is owned already, so the genie declines it and is not used up; the wish for Fries
  // afterwards still works.
  Tap("Burger/StampButton");
  Run(1.1);
  EXPECT_TRUE(game.Shows("refusal"));
  Tap("Fries/StampButton");
  Tap("ConfirmButton");
  WaitFor("claimed");
  // The only genie is spent, so its button has to be gone.
  EXPECT_FALSE(game.Shows("_regularWildGenieButton/Button"));
  ClosePage();
  CloseAlbum();
  EXPECT_EQ(desk::CountOfStamp(Player(), Fries), 1);
  EXPECT_EQ(Asked("score_stamps_collection"), 1u);
}

TEST_F(Albums, InACompleteAlbumAWishAddsADuplicate) {
  Prepare(Veteran({"no glossy"}));
  desk::GrantPrize(*casino, desk::GeniePrize(1), "gift");
  // Answers with a bare success and leaves the record alone, so the extra duplicate on screen
  // comes from the game's own handling.
  casino->On("album/use_genie_stamp_new", [](auto& wish, auto&) {
    return Json::Object{{"isSuccess", true}, {"stampId", wish.Record()["stampId"]}};
  });
  Start();
  OpenAlbum();
  auto& album = *World::FindAll<StampAlbumMainScreen>()[0]->GetData();
  album.completed = album.collected = true;  // the stand-in's begins anew
  Tap("_regularWildGenieButton/Button");
  WaitFor("WelcomeText");
  Run(1.5);
  const int before = album.collections[0]->CountDuplicates();
  Tap("Shake/StampButton");
  Tap("ConfirmButton");
  WaitForText("Collection_1/AmountOfStampsText", std::to_string(before + 1));
  ClosePage();
  CloseAlbum();
}

TEST_F(Albums, AGenieWhoseStampsHaveBeenFoundMeanwhileGrantsOthers) {
  constexpr int Palace = 209;  // with diamonds
  Prepare(Veteran({"no glossy"}));
  desk::GrantPrize(*casino, desk::GeniePrize(1), "gift");
  Own(1, 6);
  // Every ordinary stamp but this one is owned, and it takes a diamond genie. The regular genie
  // would have nothing left to grant, so the album has to offer it as a diamond one.
  desk::SetCountOfStamp(Player(), Palace, 0);
  Start();
  OpenAlbum();
  WaitFor("_diamondWildGenieButton/Button");
  EXPECT_FALSE(game.Shows("_regularWildGenieButton/Button"));
  CloseAlbum();
}

TEST_F(Albums, WhatEndsUnderThePlayersEyesTakesNoMoreWishes) {
  Prepare();
  Preferences::SetInt(ConstPlayerPrefs::COMPLETED_GLOSSY_ALBUM_TUTORIAL, 1);
  desk::GrantPrize(*casino, desk::GeniePrize(1), "gift");
  Start();
  auto end = desk::Now() + 20 * desk::Second;
  Json& genie = desk::At(Player()["album"], "genies").MakeList()[0];
  desk::At(genie, "ends") = end;
  // The end is stored twice, as a number and as a date text; both have to be changed together or
  // they contradict each other.
  desk::At(genie, "endDateToUse") = desk::DateText(end);
  OpenGenie();
  WaitForText("WelcomeText", "Time's up! My magic has faded.", 30);
  Run(1);
  Look("farewell");
  WaitUntil("the genie to leave", [&] { return !game.Shows("WelcomeText"); });
  ClosePage();
  WaitUntilGone("_regularWildGenieButton/Button");
  CloseAlbum();
  WaitForNoPopup();

  desk::At(Player()["album"], "glossyEnds") = desk::Now() + 20 * desk::Second;
  OpenAlbum();
  Tap("StampCollection_1/Button");
  WaitFor("Collection_1/leaves/right/timerParent/timerText");
  Look("glossy");
  // Compares text, not numbers: a time that begins with "00" sorts below "09d", while one of ten
  // days or more, such as "29d", sorts above it. The wait thus ends when the new term appears.
  WaitUntil("the next one", [&] { return game.Read("Collection_1/leaves/right/timerParent/timerText") > "09d"; });
  ClosePage();
  CloseAlbum();
}

TEST_F(Albums, TheSecondGenieStaysWhenTheFirstRunsOutUnderThePlayersEyes) {
  Prepare();
  Preferences::SetInt(ConstPlayerPrefs::COMPLETED_GLOSSY_ALBUM_TUTORIAL, 1);
  for (int genie = 0; genie < 2; ++genie) desk::GrantPrize(*casino, desk::GeniePrize(1), "gift");
  Start();
  auto end = desk::Now() + 20 * desk::Second;
  Json& first = desk::At(Player()["album"], "genies").MakeList()[0];
  desk::At(first, "ends") = end;
  desk::At(first, "endDateToUse") = desk::DateText(end);
  OpenAlbum();
  // Goes past the first genie's 20 seconds; the button must stay because the second has not run
  // out.
  Run(25);
  EXPECT_TRUE(game.Shows("_regularWildGenieButton/Button"));
  CloseAlbum();
}

TEST_F(Albums, AGenieOpensAPageThatLacksAStampOfItsKind) {
  constexpr int Palace = 209, Fish = 303;
  Prepare(Veteran({"no glossy"}));
  Own(1, 2);  // three of the desert's are new
  // Collection 2 now lacks nothing but a stamp for diamond genies and collection 3 lacks Fish. A
  // regular genie therefore has to open on page 3, where Fish can be tapped without turning pages.
  desk::SetCountOfStamp(Player(), Palace, 0);
  desk::SetCountOfStamp(Player(), Fish, 0);
  desk::GrantPrize(*casino, desk::GeniePrize(1), "gift");
  Start();
  OpenGenie();
  Tap("Fish/StampButton");
  Tap("ConfirmButton");
  WaitUntil("the stamp", [&] { return desk::CountOfStamp(Player(), Fish) == 1; });
  Run(5);
  ClosePage();
  CloseAlbum();
}

TEST_F(Albums, TheAlbumsOwnButtonCountsItsNewStampsOnceTheGlossyOnesHaveEnded) {
  Prepare();
  desk::SetCountOfStamp(Player(), Fries, 1);
  desk::At(Player()["album"], "glossyEnds") = desk::Now() + 60 * desk::Second;
  Start();
  EnterMachine(1101);
  WaitFor("StampAlbum_GlossySideButton");
  // Until the glossy stamps end, their own side button is shown. The ordinary one with its count
  // takes over after that, hence the long limit.
  WaitFor("StampAlbumSideButton/notificationObject/count", 60);
  EXPECT_EQ(game.Read("StampAlbumSideButton/notificationObject/count"), "1");
}

TEST_F(Albums, AWishThatIsPutOffCountsOnceWhateverAnswerIsOnItsWay) {
  Prepare(Veteran({"no glossy"}));
  server.Misbehave("album/get_active_album", desk::Fault::Delay(9).Times(1));
  Start();
  desk::SendPrizes(*casino, {desk::GeniePrize(1)}, "gift");
  Tap("PopupAnimator/CloseButton");
  WaitForNoPopup();
  // Outlasts the nine seconds of the delayed answer, which was asked for before the genie came.
  // Neither losing the genie nor counting it twice is allowed, so the badge stays at 1.
  Run(12);
  EXPECT_EQ(game.Read("AlbumButton/badge/count"), "1");
}

TEST_F(Albums, AWishThatRunsOutLeavesTheLobbysBadge) {
  Prepare(Veteran({"no glossy"}));
  desk::GrantPrize(*casino, desk::GeniePrize(1), "gift");
  auto end = desk::Now() + 60 * desk::Second;
  Json& genie = desk::At(Player()["album"], "genies").MakeList()[0];
  desk::At(genie, "ends") = end;
  desk::At(genie, "endDateToUse") = desk::DateText(end);
  Start();
  WaitFor("AlbumButton/badge");
  // The limit of 70 leaves some room beyond the 60 seconds that the genie lasts.
  WaitUntil(
      "it to go", [&] { return !game.Shows("AlbumButton/badge"); }, 70);
}

TEST_F(Albums, WhatWasCompletedIsPaidThoughItEndsUnopened) {
  Prepare();
  ForgetDuplicates();
  Own(7, 7);
  Start();
  auto letters = GameState::user->messages.size();
  // Set after the start and followed by a long break, so the full glossy collection ends without
  // its page ever having been opened.
  desk::At(Player()["album"], "glossyEnds") = desk::Now() + 20 * desk::Second;
  TakeBreak(601);
  // Asks for exactly three more letters. A fourth one for duplicates would break it, which is why
  // they were removed above.
  WaitUntil("its three prizes", [&] { return GameState::user->messages.size() == letters + 3; });
  EXPECT_EQ(desk::CountOfStamp(Player(), 701), 0);
  Tap("InboxPopup(Clone)/panel/close");
}

TEST_F(Albums, AnEnvelopeStaysWithItsPlayer) {
  Start(Veteran({"no glossy"}));
  server.Misbehave("packages/ENVELOPES", desk::Fault::Delay(8).Times(1));
  desk::SendEnvelopes(*casino, {14}, "payment");
  WaitUntil("it is on its way", [&] { return !server.Asked("packages/ENVELOPES").empty(); });
  // Empties the album while the envelope's pictures are loading, as if another player took over.
  // The login that follows must drop the envelope that was on its way.
  Player()["album"] = Json::Object{};
  InitScript::Instance->ReLogin();
  Run(15);
  EXPECT_FALSE(PopupManager::IsPopupDisplaying("OPEN_STAMPS_ENVELOPE"));
}

TEST_F(Albums, TheRankingKeepsTheOwnRowInSight) {
  Start(Veteran({"no glossy"}));
  OpenAlbum();
  OpenBy("_stampMastersButton", "STAMPS_MASTER");
  Run(0.5);
  auto list = World::Find("_myScrollView")->Get<ScrollView>();
  for (int pull = 0; pull < 2; ++pull) {  // on a tablet the first one pins the own row, which makes the list shorter
    list->SetVertical(0);
    Run(0.2);
  }
  EXPECT_EQ(game.Read("_localPlayerContainer/CollectorRow(Clone)/_playerNameText"), "Lucky");
  auto last = list->content->Child(list->content->ChildCount() - 1),
       own = World::Find("_localPlayerContainer")->Child(0);
  // The last row must end above the pinned own row, with one unit of tolerance: if that row
  // reaches up to 100, the last one may not go below 99.
  EXPECT_GT(last->place.WorldBox().min.y, own->place.WorldBox().max.y - 1);
  Tap("board/info");
  Run(1);
  Look("points");
  Tap("_animator/_closeButton");
  Tap("board/close");
  CloseAlbum();
}

TEST_F(Albums, DuplicatesBuyAGrabOfTheClawWhichPaysOnce) {
  Start(Veteran({"no glossy"}));
  auto before = desk::Coins(Player());
  OpenAlbum();
  OpenBy("NewRedeemerMachineButton/_button", "STAMP_REDEEM_POPUP");
  Tap("_infoPopupButton/_button");
  Run(1);
  Look("tickets");
  Tap("_closeBtn");
  Tap("_secondClaw/claw");
  Run(0.2);
  Tap("_convertButton");
  // The first tap brings up a warning, and its button refuses touches for a moment so that a
  // double tap cannot confirm it unread.
  EXPECT_THROW(game.Tap("_convertButton"), std::runtime_error) << "too soon to have read the warning";
  Run(0.5);
  Look("chosen");
  // Fewer duplicates no longer reach the chosen claw, so the choice drops to a lesser one and has
  // to be confirmed again with two taps.
  for (int i = 0; i < 2; ++i) Tap("Pyramid/_minusButton");
  Tap("_convertButton");  // the lesser claw is asked about anew
  Run(0.5);
  Tap("_convertButton");
  WaitForPopup("LUCKY_CLAW_POPUP");
  Tap("dashboard/right");
  Tap("_goButton");
  Run(3);
  Look("grab");
  WaitFor("claim");
  Run(1);
  Look("prize");
  Tap("claim");
  WaitFor("_timerBlockBillboard");
  auto isClawOpen = [] { return Aim::Find("NewRedeemerMachineButton/_button").Get<Button>()->IsInteractable(); };
  EXPECT_FALSE(isClawOpen());
  // Shortens the claw's rest on the server; the break afterwards makes the game fetch the new
  // time.
  desk::At(Player()["album"], "clawRestsUntil") = desk::Now() + 10 * desk::Second;
  TakeBreak(3);
  WaitUntil("the claw has rested", [this] { return !game.Shows("_timerBlockBillboard"); });
  EXPECT_TRUE(isClawOpen());
  CloseAlbum();
  EXPECT_GT(desk::Coins(Player()), before);
  EXPECT_EQ(Asked("convert_stamps_to_random_prize"), 1u);
}

TEST_F(Albums, AClawThatIsSwitchedOffIsNotAskedForAgainAndAgain) {
  Prepare(Veteran({"no glossy"}));
  desk::At(Player()["album"], "clawIsOff") = true;
  Start();
  OpenAlbum();
  WaitForText("_notReadyLabel", "Opening Soon");
  // From here on each request counts: a claw that is switched off must not be polled for.
  server.ForgetAsked();
  Run(10);
  EXPECT_EQ(Asked("get_active_album"), 0u) << "each answer builds the row anew, under the finger";
  CloseAlbum();
}

TEST_F(Albums, TheClawsDuplicatesGoWithTheirCollectionOrAlbum) {
  Prepare();
  Preferences::SetInt(ConstPlayerPrefs::COMPLETED_GLOSSY_ALBUM_TUTORIAL, 1);
  Start();
  std::size_t letters = GameState::user->messages.size();
  for (auto [end, next] : {std::pair{"glossyEnds", "37 / 66"}, {"ends", "0 / 66"}}) {
    // Thirty seconds leave time to open the claw before the end comes, which then has to close it
    // without a tap.
    desk::At(Player()["album"], end) = desk::Now() + 30 * desk::Second;
    OpenAlbum();
    OpenBy("NewRedeemerMachineButton/_button", "STAMP_REDEEM_POPUP");
    server.Misbehave("album/get_active_album", desk::Fault::Delay(3).Times(1));
    WaitUntil("they are gone", [] { return !PopupManager::IsPopupDisplaying("STAMP_REDEEM_POPUP"); });
    Tap("TimeIsUpPopup(Clone)/panel/answer");
    WaitForText("TotalStampsProgressionText", next);
    // The capture is worked out once, when the lambda is made. Each pass therefore waits for one
    // letter more than the last: start + 1, then start + 2.
    WaitUntil("the letter for them, which would open the inbox in the lobby",
              [now = ++letters] { return GameState::user->messages.size() >= now; });
    CloseAlbum();
    WaitForNoPopup();
  }
}

TEST_F(Albums, TheClawTakesNoDuplicatesThatGoWhileItOpens) {
  Prepare();
  Preferences::SetInt(ConstPlayerPrefs::COMPLETED_GLOSSY_ALBUM_TUTORIAL, 1);
  Start();
  auto end = desk::Now() + 40 * desk::Second;
  desk::At(Player()["album"], "glossyEnds") = end;
  OpenAlbum();
  OpenBy("NewRedeemerMachineButton/_button", "STAMP_REDEEM_POPUP");
  Tap("board/close");
  // Waits until less than two seconds are left. The claw's answer takes five, so the glossy
  // duplicates are gone by the time it arrives.
  WaitUntil("the last moment", [=] { return desk::Now() > end - 2 * desk::Second; });
  server.Misbehave("album/get_claw_machine", desk::Fault::Delay(5).Times(1));
  OpenBy("NewRedeemerMachineButton/_button", "STAMP_REDEEM_POPUP");
  for (auto& podium : World::FindAll<Vora::Albums::StampDuplicatePodium>())
    EXPECT_GT(desk::CountOfStamp(Player(), podium->Stamp().stampId), 1) << podium->Stamp().name;
  Tap("board/close");
  WaitForPushes();  // the letter for the others, which would open the inbox in the lobby
  CloseAlbum();
}

TEST_F(Albums, TheClawCoversTheScreenUntilItsAnswerComes) {
  Start(Veteran({"no glossy"}));
  OpenAlbum();
  OpenBy("NewRedeemerMachineButton/_button", "STAMP_REDEEM_POPUP");
  server.Misbehave("album/convert_stamps_to_random_prize", desk::Fault::Delay(14));
  Tap("_firstClaw/claw");
  Tap("_convertButton");
  Run(0.5);
  Tap("_convertButton");
  // The answer takes 14 seconds, so after 12 it is still out and the screen has to stay covered to
  // keep the player from starting anything else.
  Run(12);
  EXPECT_FALSE(TakesTouches());
  Tap("claim", 40);
  CloseAlbum();
}

TEST_F(Albums, TheClawDropsThoughItsPrizeComesLongAfterTheAnswer) {
  Start(Veteran({"no glossy"}));
  const Json prize = Json::Object{{"giftType", 8}, {"voraCoins", 7'500'000}};
  casino->On("album/convert_stamps_to_random_prize", [&](const desk::Request&, desk::Player&) {
    // Pushes the prize 15 seconds after the answer that names it. The lambda refers to the local
    // prize, which therefore has to live until the push has gone out; the wait for "claim" below
    // sees to that.
    server.Later(15, [&] { desk::SendPrizes(*casino, {prize}, "albumClawMachine"); });
    return Json::Object{{"packageId", 1}, {"rewardMessages", Json::List{prize}}};
  });
  OpenAlbum();
  OpenBy("NewRedeemerMachineButton/_button", "STAMP_REDEEM_POPUP");
  Tap("_firstClaw/claw");
  Tap("_convertButton");
  Run(0.5);
  Tap("_convertButton");
  Run(5);
  EXPECT_FALSE(TakesTouches());
  Tap("claim", 60);
  CloseAlbum();
}

TEST_F(Albums, WithoutTheClawDuplicatesAreOnlyValued) {
  Start(Veteran({"no glossy", "no claw"}));
  OpenAlbum();
  Look("without_claw");
  Tap("InfoButton");
  for (int page = 1; page < 3; ++page) {
    Run(1);
    Tap("_nextButton");
  }
  Run(1);
  Look("guide");
  Tap("panel/_closeButton");
  Tap("StampCollection_1/Button");
  Tap("Burger/StampButton");
  WaitForPopup("CONVERT_STAMP");
  // One spare Burger is worth one ticket.
  EXPECT_EQ(game.Read("CoinsContainer/CoinsAmountText"), ToText(PriceOfDuplicates(1), "N0"));
  Tap("parentObj/CloseButton");
  // Without the claw this button leads to the value of all duplicates; with it, the same button
  // opens the claw.
  Tap("ConvertDuplicationButton");
  WaitForPopup("CONVERT_ALL_STAMPS");
  Tap("parentObj/CloseButton");
  ClosePage();
  CloseAlbum();
}

TEST_F(Albums, GlossyDuplicatesAreBoughtToo) {
  Prepare(Veteran({"no claw"}));
  Preferences::SetInt(ConstPlayerPrefs::COMPLETED_GLOSSY_ALBUM_TUTORIAL, 1);
  Start();
  OpenAlbum();
  Tap("StampCollection_1/Button");
  Run(2);  // the page turns
  Tap("ConvertDuplicationButton");
  WaitForPopup("CONVERT_ALL_STAMPS");
  // The first glossy collection's duplicates come to 18 tickets together.
  EXPECT_EQ(game.Read("CoinsContainer/CoinsAmountText"), ToText(PriceOfDuplicates(18), "N0"));
  Tap("parentObj/CloseButton");
  ClosePage();
  CloseAlbum();
}

TEST_F(Albums, TheCollectionsOfferIsOpenedOverItsPage) {
  Start(Veteran({"no glossy", "collection offer"}));
  OpenAlbum();
  Tap("StampCollection_1/Button");
  WaitFor("_purchaseButton");
  Run(1);
  Look("offer");
  EXPECT_EQ(game.Read("_purchaseButton/label"), "$4.99") << "as the phone's store says it";
  auto before = desk::Coins(Player());
  Tap("_purchaseButton");
  WaitFor("collect");
  // Half as much again as the price alone would buy. Divides before multiplying, so in whole
  // numbers anything below a hundred is lost: 1,050 / 100 * 150 is 1,500, not 1,575.
  EXPECT_EQ(desk::Coins(Player()) - before, desk::CoinsFor(Player(), 499) / 100 * 150) << "as the store gives";
  Run(8);
  // The purchase has filled the page, but its celebration has to wait until the player can see it.
  EXPECT_FALSE(game.Shows("claimed")) << "the thanks for the purchase cover the page";
  Tap("collect");
  WaitForPopup("OPEN_STAMPS_ENVELOPE");
  Tap("OpenAlbumButton");
  WaitFor("claimed");
  for (auto* stamp : {"Fries", "Cookie"}) EXPECT_TRUE(World::Find(stamp)->Get<AlbumStamp>()->IsCollected());
  ClosePage();
  CloseAlbum();
}

TEST_F(Albums, ALuckyClawWonElsewhereDropsByItselfAndOpensItsEnvelope) {
  Start(Veteran({"no glossy"}));
  Json prize = desk::GrantPrize(*casino, desk::EnvelopePrize(12), "wheel");
  desk::At(prize, "clawId") = 3;
  desk::At(prize, "packageId") = 7;
  desk::At(prize, "title") = "Stamp Envelope";
  // Hands the prize straight to the service as the game's own message type, converted by way of
  // its text, instead of having the server push it.
  PrizeMessageService::Instance().HandleExternalMessage(
      objectLogic::convertFromJSON<objectLogic::Message>(prize.Write()));
  WaitFor("claim", 30);
  EXPECT_EQ(game.Read("_otherText"), "You won a Stamp Envelope!");
  Tap("claim");
  WaitForPopup("OPEN_STAMPS_ENVELOPE");
  Tap("parentObj/CloseButton");
  WaitForNoPopup();
  desk::SendPrizes(*casino, {desk::ClawPrize(2)}, "season_inbox_reward");
  Tap("claim", 30);
  WaitForNoPopup();
}

TEST_F(Albums, AClawThatALongBreakHasClosedComesAgain) {
  Start(Veteran({"no glossy"}));
  desk::SendPrizes(*casino, {desk::ClawPrize(2)}, "season_inbox_reward");
  Tap("_goButton");
  // The claw was set going but its prize not yet claimed, so it has to come back after the login.
  TakeBreak(601);
  WaitForLobby();
  Tap("claim", 30);
  WaitForNoPopup();
}

TEST_F(Albums, AClawThatWaitsForTheReelsComesAfterALongBreak) {
  Start(Veteran({"no glossy"}));
  EnterMachine(1101);
  // Keeps the reels turning for nine seconds; the claw that arrives meanwhile must not cover them.
  server.Misbehave("slot/spin", desk::Fault::Delay(9).Times(1));
  Tap("SpinBtn");
  desk::SendPrizes(*casino, {desk::ClawPrize(2)}, "season_inbox_reward");
  WaitForPushes();
  Run(2);
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
  TakeBreak(601);
  WaitForLobby();
  Tap("_goButton", 30);
  Tap("claim", 30);
  WaitForNoPopup();
}

TEST_F(Albums, ARefusedAlbumOrScoreLeavesAWayOn) {
  Prepare(Veteran({"no glossy"}));
  Own(1, 1);
  Start();
  OpenAlbum();
  Provoke("rror");
  server.On("album/score_stamps_collection", [](auto&, auto&) { return Json::Object{{"error", "no"}}; });
  Tap("StampCollection_1/Button");
  Tap("NetworkErrorPopup(Clone)/answer");
  // The page goes with the refused score, so the album is the next thing to close and ClosePage
  // would find nothing.
  CloseAlbum();
  WaitForNoPopup();
  // Refuses the album itself, which then does not open; confirming the error is all that is left
  // to do.
  server.On("album/get_active_album", [](auto&, auto&) { return Json::Object{{"error", "no"}}; });
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_ALBUM);
  Tap("NetworkErrorPopup(Clone)/answer");
}

TEST_F(Albums, SwipesTurnPagesButAShakyTapDoesNot) {
  Start(Veteran({"no glossy"}));
  OpenAlbum();
  Tap("StampCollection_1/Button");
  Run(3);
  // Swipe drags in screen pixels, so the logo's place has to be taken on the screen and not in the
  // world.
  Vec2 logo = game.ScreenPlaceOf(*World::Find("Collection_1")->FindDeep("CollectionLogo"));
  // Three pixels are a finger's tremble and must not turn the page, while two hundred are a swipe.
  Swipe(logo, -3);
  EXPECT_FALSE(game.Shows("Collection_2"));
  Swipe(logo, -200);
  EXPECT_TRUE(game.Shows("Collection_2"));
  Swipe(logo, 200);
  EXPECT_FALSE(game.Shows("Collection_2"));
  Tap("book/StoreEnvelopeButton");
  WaitForPopup("OPEN_STORE");
  Run(2);
  Look("store");
  Tap("CoinStore_Modular(Clone)/closeButton");
}

TEST_F(Albums, ADiamondGenieWonOverTheOpenAlbumGrantsOnlyDiamonds) {
  constexpr int Palace = 209;
  Prepare(Veteran({"no glossy"}));
  Own(2, 2);
  desk::SetCountOfStamp(Player(), Palace, 0);
  desk::At(Player()["album"], "seen/209") = false;
  Start();
  OpenAlbum();
  desk::SendPrizes(*casino, {desk::GeniePrize(2)}, "gift");
  Tap("OpenAlbumButton");
  WaitFor("WelcomeText");
  Run(1.5);
  Tap("Palm/StampButton");
  Run(1.1);
  EXPECT_TRUE(game.Shows("refusal"));
  Tap("Palace/StampButton");
  Run(0.5);
  Look("wish");
  Tap("ConfirmButton");
  WaitUntil("the score", [&] { return Asked("score_stamps_collection") == 1; });
  // The arrow must not take a tap between the score and its celebration, or the player would leave
  // before it plays.
  EXPECT_THROW(game.Tap("ArrowRightButton"), std::runtime_error) << "the page stays until it has been celebrated";
  ClosePage();
  CloseAlbum();
  EXPECT_EQ(desk::CountOfStamp(Player(), Palace), 1);
}

TEST_F(Albums, AnOpenPageGoesWithAnAlbumThatCanNotBeRefreshed) {
  Start(Veteran({"no glossy"}));
  OpenAlbum();
  Tap("StampCollection_1/Button");
  Run(3);
  Provoke("rror getting");
  // A refused refresh takes the page and the album with it, so the player does not stay in an
  // album that may be out of date.
  server.On("album/get_active_album", [](auto&, auto&) { return Json::Object{{"error", "no"}}; });
  TakeBreak(5);
  WaitForNoPopup();
}

TEST_F(Albums, AnOpenPageGoesWithItsCollection) {
  Start(Veteran({"no glossy"}));
  OpenAlbum();
  Tap("StampCollection_1/Button");
  Run(3);
  // The answer names the album but no collections. The open page has lost its subject and must
  // close, while the album stays.
  server.On("album/get_active_album", [](auto&, auto& player) {
    return Json::Object{{"albumId", player["album"]["id"]}};
  });
  TakeBreak(5);
  WaitUntil("only the album is left", [] { return PopupManager::CheckForExitingPopupsCount() == 1; });
  CloseAlbum();
}

TEST_F(Albums, ItStaysOpenForWhoIsBackBeforeTheConnection) {
  Start(Veteran({"no glossy"}));
  OpenAlbum();
  Run(3);
  Provoke("rror getting");
  Provoke("Lost Connection");
  // Being offline is treated differently from a refusal: no answer comes at all, and the album has
  // to stay open until the connection returns.
  server.SetOnline(false);
  TakeBreak(90);
  Run(12);
  server.SetOnline(true);
  Run(6);
  CloseAlbum();
}

TEST_F(Albums, TheVideoAndTheRankingOpenOverIt) {
  Start(Veteran({"no glossy", "album video"}));
  OpenAlbum();
  Provoke("video");
  // Fails once, so the second tap on the same button shows that the video can be tried again.
  server.Misbehave("films/video_album.mp4", desk::Fault::Refusal(404).Times(1));
  Tap("_videoButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Tap("_videoButton");
  Run(1);
  Tap("_closeBtn");
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_ALBUM);  // as news above it may
  WaitForPopup("OPEN_STAMPS_ALBUM");
  CloseAlbum();
  // The album was asked for while it was already open. One close has to be enough, or a second
  // album lies underneath.
  WaitForNoPopup();
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_STAMPS_MASTER);
  WaitForPopup("STAMPS_MASTER");
  Tap("board/close");
}

TEST_F(Albums, ItOpensInAMachineAndAPageLeadsToTheClaw) {
  Start(Veteran({"no glossy"}));
  EnterMachine(1101);
  Run(2);
  Look("machine");
  Tap("StampAlbumSideButton");
  WaitForPopup("OPEN_STAMPS_ALBUM");
  Tap("StampCollection_1/Button");
  Run(3);
  Tap("ConvertDuplicationButton");
  WaitForPopup("STAMP_REDEEM_POPUP");
  Provoke("convert_stamps");
  server.On("album/convert_stamps_to_random_prize", [](auto&, auto&) { return Json::Object{{"error", "no"}}; });
  Tap("_autoSelectButton");
  Tap("_convertButton");
  // The first tap asks, the second confirms. The refusal then takes the claw and the page away, so
  // CloseAlbum comes next.
  Tap("_convertButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  CloseAlbum();
  WaitForNoPopup();
  LeaveMachine();
  OpenAlbum();
  CloseAlbum();
}

TEST_F(Albums, TheNextAlbumBeginsWithAnOrdinaryRound) {
  Prepare(Veteran({"no glossy"}));
  Json& album = Player()["album"];
  // The list's type is written out because nested braces alone give the compiler nothing to deduce
  // it from; it also turns the plain numbers into 64-bit ones. Round 1 is the golden one, which
  // the next album must not carry over.
  for (auto [key, value] : std::initializer_list<std::pair<const char*, std::int64_t>>{
           {"id", 3}, {"round", 1}, {"ends", desk::Now() + 30 * desk::Second}})
    desk::At(album, key) = value;
  Start();
  OpenAlbum();
  EXPECT_TRUE(game.Shows("GoldenRoundIndicatorAnimator"));
  WaitUntil(
      "the next album", [&] { return !game.Shows("GoldenRoundIndicatorAnimator"); }, 60);
  Tap("TimeIsUpPopup(Clone)/panel/answer");
  CloseAlbum();
}

TEST_F(Albums, TheNextPlayerInheritsNothing) {
  Start(Veteran({"no glossy"}));
  desk::At(Player()["album"], "round") = 1;
  OpenAlbum();
  EXPECT_TRUE(game.Shows("GoldenRoundIndicatorAnimator"));
  Tap("StampCollection_1/Button");
  Run(2);

  // An emptied record followed by a long break acts as a change of player. The open page and the
  // golden round belong to the one before and must leave no trace.
  Player()["album"] = Json::Object{};
  TakeBreak(601);
  WaitForLobby();
  Run(2);
  EXPECT_FALSE(game.Shows("goldenRound"));
  OpenAlbum();
  EXPECT_FALSE(game.Shows("GoldenRoundIndicatorAnimator"));
  EXPECT_EQ(game.Read("TotalStampsProgressionText"), "0 / 54");

  // Level 1 locks the album, so the lobby's button has to hide the timer that it showed before.
  Player()["level"] = 1;
  TakeBreak(601);
  WaitForLobby();
  Run(6);
  Look("locked");
  EXPECT_FALSE(World::FindFirst<Lobby::Footer::LobbyAlbumBtn>()->GetObject().FindDeep("timer")->IsActive());
}

}  // namespace

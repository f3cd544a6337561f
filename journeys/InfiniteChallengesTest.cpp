// The infinite challenges: a completion is replayed, the present opened, and the room bonus collected.
#include "core/ConstPlayerPrefs.h"
#include "desk/game/Albums.h"
#include "desk/game/PrizeMessages.h"
#include "desk/game/Store.h"
#include "engine/platform/Preferences.h"
#include "features/infinite/InfiniteChallengesListener.h"
#include "features/infinite/Neighbours.h"
#include "journeys/machines/MachineJourney.h"
#include "services/GameUtils.h"
#include "ui/PopupManager.h"

namespace {

// The name under which PopupManager knows the popup; the waits and queue checks below all ask for
// it by this name.
constexpr const char* Screen = InfiniteChallengesListener::PopupName;

// Gives the tests a purchase made from the popup and a way into the server's record of the
// player's challenges. Most tests rig that record, cause one event, then read the screen or the
// record again.
class InfiniteChallengesJourney : public MachineJourney {
 protected:
  // Opens the popup without its lesson, goes on to the sale and buys the first offer. The callback
  // runs after the buy tap and before the reward is collected, so a test can disturb the screen
  // while the payment is under way. It is called unconditionally, also when the default empty
  // action is passed.
  void BuyItsSale(Action<> meanwhile = {}) {
    // With this preference set the popup opens without its lesson steps, which would otherwise
    // have to be tapped through before its own buttons.
    Preferences::SetInt(ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL, 1);
    Start(Veteran({"infinite challenges", "challenge_deal"}));
    Run(1);
    InfiniteChallengesListener::Instance->OpenPopupWithUpdatedData();
    WaitForPopup(Screen);
    Tap("TopRightButton");
    Run(2);
    Look("infinite_sale");
    Tap("BuyButton0");
    meanwhile();
    Tap("collect");
    WaitForNoPopup();
  }
  // Returns a reference into the player's record, so an assignment through it changes what the
  // server will answer next. The tests look the member up afresh for each use and don't keep the
  // reference across a spin or an answer.
  engine::Json& Today(const char* member) { return desk::At(Player()["infinite"], member); }
};

// The tutorial preference is left unset here, so the lesson appears and its three steps must be
// tapped through in order. Finishing it is what stores the preference checked further down.
TEST_F(InfiniteChallengesJourney, TheFirstVisitIsExplainedAndTheRoomBonusSurvivesAFailure) {
  Start(Veteran({"infinite challenges", "lounge", "lobby column"}));
  Run(1);
  server.Misbehave("vorastore/check_user_bonus_infi", desk::Fault::Refusal(500).Times(1));  // it is asked again
  Provoke("check_user_bonus_infi");
  TapUntil("LoungeButton/btn", [] { return PopupManager::IsPopupDisplaying(Screen); });
  Run(1);
  for (std::string step : {"tasksStep", "chestStep", "presentStep"}) Tap(step + "/note/next");
  Provoke("collect_user_bonus_infi");
  // The button is already on screen when the server's due time moves 4 seconds ahead, so the first
  // tap comes too early. A second later the button must be hidden, and the next tap needs it to
  // have come back.
  Player()["infiniteBonusAt"] = desk::Now() + 4 * desk::Second;
  Tap("RoomBonusCollectButton");
  Run(1);
  EXPECT_FALSE(game.Shows("RoomBonusCollectButton"));
  Tap("RoomBonusCollectButton");  // once the countdown has ended
  Tap("UltimateRewardButton");
  Run(2);
  Look("infinite_challenges");
  EXPECT_FALSE(game.Shows("RoomBonusCollectButton"));
  EXPECT_TRUE(Preferences::Has(ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL));
  Tap("InfoButton");
  Run(1.5);
  Tap("closeRules");
  Tap("CloseButton");
}

TEST_F(InfiniteChallengesJourney, WhatTheTopBarOpensComesUpOverIt) {
  Preferences::SetInt(ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL, 1);
  Start(Veteran({"infinite challenges", "hot_sale"}));
  Run(1);
  InfiniteChallengesListener::Instance->OpenPopupWithUpdatedData();
  WaitForPopup(Screen);
  Tap("SettingsButton");
  WaitForPopup("SETTINGS");
  Tap("SettingsPopup(Clone)/panel/close");
  // The next button belongs to the top bar of the popup beneath, so the settings have to be gone
  // before it is tapped.
  WaitUntil("it to close", [] { return !PopupManager::IsPopupDisplaying("SETTINGS"); });
  Tap("HotSaleButton");
  WaitForPopup("COINS_MULTIPLE_POPUP");
  Tap("closePopupBtn");
  // The path names the popup because other popups have a node called CloseButton as well.
  Tap("InfiniteChallengesPopup(Clone)/CloseButton");
}

TEST_F(InfiniteChallengesJourney, WhoTapsForThemDuringFreeSpinsNeedNotWaitForTheEnd) {
  Preferences::SetInt(ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL, 1);
  StartAt(1101, Veteran({"infinite challenges"}));
  Spin("free spins");
  // Waits until one free spin has been played, so that the popup is asked for in the middle of the
  // round. The limit of 5 on the wait for it is there so that the end of the free spins can't
  // satisfy it.
  PlayUntil("a free spin", [this] { return Seat()["played"].Int() == 1; });
  InfiniteChallengesListener::Instance->OpenPopupWithUpdatedData();
  WaitForPopup(Screen, 5);
  Tap("InfiniteChallengesPopup(Clone)/CloseButton");
  PlayToTheEnd();
}

TEST_F(InfiniteChallengesJourney, WhatASpinCompletesWhileTheyAreOpenIsReplayedThere) {
  Preferences::SetInt(ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL, 1);
  StartAt(1101, Veteran({"infinite challenges"}));
  int rewardsShown = 0;
  // Stands in for the lounge's reward popup: it counts the call and reports itself closed at once,
  // so the replay can go on without a tap.
  neighbours::showLoungeRewardPopup.Plug([&](auto&, Action<> onClosed) { ++rewardsShown, onClosed(); });
  for (double ahead : {0.0, 1.0}) {  // the answer that opens them may know of it, or not
    // Read anew in each pass, because the first pass has already raised it by 40. From 0 the two
    // passes would end at 40 and 80.
    int before = static_cast<int>(Today("pointsRewardSecondaryBar").Int());
    // One step short of completion, so the next spin completes the task. It is set again in each
    // pass.
    desk::At(Today("tasksList").MakeList().front(), "numLeft") = 1;
    Today("pointsRewardMainBar") = ahead == 0 ? 180 : 400;
    Tap("SpinBtn");
    Run(ahead);
    InfiniteChallengesListener::Instance->OpenPopupWithUpdatedData();
    WaitForPopup(Screen);
    WaitUntil("the replay", [] { return IsHeard("challengeComplete"); });
    WaitForText("_progressBarProgressionText", Format("{0} / 100", before + 40));
    // The text is read again after 5 more seconds, so points that were added twice, once by the
    // replay and once by a later answer, would show.
    Run(5);
    EXPECT_EQ(game.Read("_progressBarProgressionText"), Format("{0} / 100", before + 40));
    Tap("InfiniteChallengesPopup(Clone)/CloseButton");
    WaitForNoPopup();
    PlayToTheEnd();
  }
  EXPECT_EQ(rewardsShown, 2);
}

TEST_F(InfiniteChallengesJourney, WhoTapsForThemNeedNotWaitForACompletionThatFreeSpinsHoldBack) {
  Preferences::SetInt(ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL, 1);
  StartAt(1101, Veteran({"infinite challenges", "lounge"}));
  TapUntil("LoungeSideButton/Button", [] { return PopupManager::IsPopupDisplaying(Screen); });
  Tap("InfiniteChallengesPopup(Clone)/CloseButton");
  Spin("free spins");
  PlayUntil("a free spin", [this] { return Seat()["played"].Int() == 1; });
  // Set in the middle of the free spins, so one of them completes the task. Playing on to the
  // third gives the completion time to happen and be held back before the button is tapped.
  desk::At(Today("tasksList").MakeList().back(), "numLeft") = 1;
  PlayUntil("another", [this] { return Seat()["played"].Int() == 3; });
  Tap("LoungeSideButton/Button");
  WaitForPopup(Screen, 5);
  Tap("InfiniteChallengesPopup(Clone)/CloseButton");
  PlayToTheEnd();
}

TEST_F(InfiniteChallengesJourney, TheRoomBonusIsPaidThoughItsFirstAnswerWasLost) {
  Preferences::SetInt(ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL, 1);
  Start(Veteran({"infinite challenges"}));
  Run(1);
  InfiniteChallengesListener::Instance->OpenPopupWithUpdatedData();
  server.Misbehave("vorastore/collect_user_bonus_infi", desk::Fault::CutOff().Times(1));
  Tap("RoomBonusCollectButton");
  // Nothing taps the button again: it has to vanish although the first answer was cut off.
  WaitUntil("it is collected", [&] { return !game.Shows("RoomBonusCollectButton"); });
  Run(4);
  Tap("CloseButton");
}

TEST_F(InfiniteChallengesJourney, ARoomBonusThatWasPaidOnceThePopupWasOpenedAnewIsNotOfferedAgain) {
  Preferences::SetInt(ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL, 1);
  Start(Veteran({"infinite challenges"}));
  Run(1);
  server.Misbehave("vorastore/collect_user_bonus_infi", desk::Fault::Silence().Times(1));
  InfiniteChallengesListener::Instance->OpenPopupWithUpdatedData();
  Tap("RoomBonusCollectButton");
  Tap("CloseButton");
  WaitForNoPopup();
  // The first collect request got no answer, so the popup opened anew still offers the bonus. The
  // button must then go away without a second tap.
  InfiniteChallengesListener::Instance->OpenPopupWithUpdatedData();
  WaitFor("RoomBonusCollectButton");
  WaitUntil("it is paid", [this] { return !game.Shows("RoomBonusCollectButton"); });
  Tap("CloseButton");
}

TEST_F(InfiniteChallengesJourney, ItsRulesGoWithTheDay) {
  Preferences::SetInt(ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL, 1);
  Start(Veteran({"infinite challenges"}));
  Run(1);
  // The day ends 12 seconds from now, which leaves time to open the rules. No close button is
  // tapped afterwards, so the final wait passes only if the end of the day removes the rules and
  // the popup.
  Today("ends") = desk::Now() + 12 * desk::Second;
  InfiniteChallengesListener::Instance->OpenPopupWithUpdatedData();
  Tap("InfoButton");
  WaitFor("closeRules");
  WaitForNoPopup();
}

TEST_F(InfiniteChallengesJourney, AVoucherLiesOverItsLesson) {
  Start(Veteran({"infinite challenges"}));
  Run(1);
  InfiniteChallengesListener::Instance->OpenPopupWithUpdatedData();
  // The preference is unset, so the lesson is up when the server sends the voucher, and the
  // voucher must still be claimable on top of it.
  WaitFor("tasksStep");
  desk::SendPrizes(*casino, {desk::StoreVoucherPrize(25)}, "test");
  WaitForPopup("VOUCHER");
  Run(2);
  Look("voucher");
  Tap("_claimButton");
  WaitForPopup("OPEN_STORE");
  Tap("CoinStore_Modular(Clone)/closeButton");
}

TEST_F(InfiniteChallengesJourney, ItsWaitDoesNotCoverAPopupThatHasComeFirst) {
  Preferences::SetInt(ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL, 1);
  Start(Veteran({"infinite challenges"}));
  Run(1);
  Tap("SettingsButton");
  WaitForPopup("SETTINGS");
  InfiniteChallengesListener::Instance->OpenPopupWithUpdatedData();
  // Time for the requested popup to get in the way. The settings' close button must still take a
  // tap within the short limit given, and only then may the popup appear.
  Run(2);
  Tap("SettingsPopup(Clone)/panel/close", 1);
  WaitForPopup(Screen);
  Tap("CloseButton");
}

TEST_F(InfiniteChallengesJourney, WhoBuysItsSaleGoesBackToPlaying) {
  BuyItsSale();
}

// As one does whose pictures come too late.
TEST_F(InfiniteChallengesJourney, ASaleThatClosesDuringThePaymentLeadsBackToPlayingToo) {
  // Closes the child popups, the sale among them, between the buy tap and the collect tap. The
  // reward must still be offered, and no popup may remain.
  BuyItsSale(&PopupManager::CloseChildPopups);
}

TEST_F(InfiniteChallengesJourney, ASpinCompletesATaskAndBothBarsPay) {
  StartAt(1101, Veteran({"infinite challenges"}));
  int rewardsShown = 0;
  neighbours::showLoungeRewardPopup.Plug([&](auto&, Action<> onClosed) { ++rewardsShown, onClosed(); });
  // One completion is worth 60 points on the main bar and 40 on the secondary one. From 180 and 80
  // they reach 240 and 120, which passes one prize of the main bar and fills the secondary bar of
  // 100, so a present is due.
  desk::At(Today("tasksList").MakeList().front(), "numLeft") = 1;
  Today("pointsRewardMainBar") = 180;
  Today("pointsRewardSecondaryBar") = 80;
  Spin("nothing");
  WaitForPopup(Screen);
  // The popup opens with the points from before the completion and counts up from there, so 180 is
  // read first and 240 later.
  EXPECT_EQ(game.Read("progressionText"), "180 / 1,000 pts.");
  server.Misbehave("infi_challenges/collect_secondary_bar_reward", desk::Fault::Silence().Times(1));
  Tap("_collectButton");
  EXPECT_EQ(game.Read("progressionText"), "240 / 1,000 pts.");
  EXPECT_EQ(rewardsShown, 1);
  Tap("_claimPrizesButton");
  Look("present");
  EXPECT_TRUE(game.Shows("_rewardsContainer/PrizeCell(Clone)")) << "it isn't claimed before it is there";
  Run(1);
  EXPECT_FALSE(game.Shows("_collectButton"));
  // An empty list in the player's record shows that the main bar's prize has been paid, not merely
  // displayed.
  EXPECT_TRUE(Today("mainBarRewards").Elements().empty());
  Tap("CloseButton");
}

TEST_F(InfiniteChallengesJourney, CompletionsThatWaitedAreReplayedFromTheFirstAndPaid) {
  StartAt(1101, Veteran({"infinite challenges"}));
  desk::At(Today("tasksList").MakeList().front(), "completedTimes") = 1;
  Today("mainBarRewards") = Today("mainBar").MakeList().front()["availablePrizes"].Elements();
  // Two completions are pushed without a spin and before the popup is waited for: 200 and 40
  // points, then 260 and 80. The final 80 / 100 shows that the second was replayed as well.
  for (int times : {1, 2}) {
    Today("pointsRewardMainBar") = 140 + 60 * times;
    Today("pointsRewardSecondaryBar") = 40 * times;
    casino->Push("get_infi_challenges", Player()["infinite"]);
  }
  WaitForPopup(Screen);
  Tap("popupAnimator/CloseButton");
  WaitUntil("the prize is paid", [this] { return Today("mainBarRewards").Elements().empty(); });
  WaitForText("_progressBarProgressionText", "80 / 100");
  Tap("CloseButton");
}

TEST_F(InfiniteChallengesJourney, TheBarOfThePresentEndsAtTheServersPointsOnANewDayToo) {
  StartAt(1101, Veteran({"infinite challenges"}));
  for (int day = 0; day < 2; ++day) {
    desk::At(Today("tasksList").MakeList().front(), "numLeft") = 1;
    // On the first pass 30 + 40 gives 70. On the second the server starts from 0, so the bar must
    // end at 40, without carrying over the 70 that the client showed last.
    Today("pointsRewardSecondaryBar") = day == 0 ? 30 : 0;
    Spin("nothing");
    WaitForPopup(Screen);
    WaitForText("_progressBarProgressionText", day == 0 ? "70 / 100" : "40 / 100");
    Tap("CloseButton");
    WaitForNoPopup();
  }
}

TEST_F(InfiniteChallengesJourney, ACompletionThatWaitsComesAfterWhatThePlayerOpensMeanwhile) {
  StartAt(1101, Veteran({"infinite challenges"}));
  desk::At(Today("tasksList").MakeList().front(), "numLeft") = 1;
  Spin("nothing");
  Tap("SettingsButton");
  // The completion has to be in the queue before the piggy bank is opened; otherwise the test
  // would not show that the piggy bank overtakes it.
  WaitUntil("it to wait", [] { return PopupManager::CheckForPopupInQueueCountByName(Screen) > 0; });
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_PIGGY);
  WaitForPopup("PIGGY_BANK");
  Tap("_closeButton");
  WaitForPopup(Screen);
  Tap("CloseButton");
}

TEST_F(InfiniteChallengesJourney, AFullBarIsShownBeforeTheNextRoundBeginsWithWhatIsLeftOver) {
  Preferences::SetInt(ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL, 1);
  StartAt(1101, Veteran({"infinite challenges", "lounge"}));
  desk::At(Today("tasksList").MakeList().front(), "numLeft") = 1;
  // 980 + 60 makes 1,040: 20 points fill the bar to 1,000, and the other 40 are where the next
  // round starts. The full bar must be seen before the text changes to 40.
  Today("pointsRewardMainBar") = 980;
  Spin("nothing");
  WaitForPopup(Screen);
  EXPECT_EQ(game.Read("progressionText"), "980 / 1,000 pts.");
  WaitForPopup("LOUNGE_POPUPS");
  WaitForText("progressionText", "1,000 / 1,000 pts.");
  for (int popup = 0; popup < 2; ++popup) {  // the chest, and the next round
    Run(2.5);
    Tap("popupAnimator/CloseButton");
  }
  WaitForText("progressionText", "40 / 1,000 pts.");
  Run(1);
  EXPECT_FALSE(game.Shows("BalanceOnTop")) << "the top bar itself is in sight again";
  Look("second round");
  Tap("CloseButton");
}

TEST_F(InfiniteChallengesJourney, AfterTheLastRoundTheBarStaysFull) {
  Preferences::SetInt(ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL, 1);
  StartAt(1101, Veteran({"infinite challenges"}));
  desk::At(Today("tasksList").MakeList().front(), "numLeft") = 1;
  Today("mainBarRound") = 2;
  Spin("nothing");
  WaitForPopup(Screen);
  // Reads the text every 0.1 seconds for 6 seconds, since a single look could miss a brief reset
  // to a new round.
  for (double end = Clock::Steady() + 6; Clock::Steady() < end; Run(0.1))
    EXPECT_EQ(game.Read("progressionText"), "1,000 / 1,000 pts.");
  Tap("CloseButton");
}

TEST_F(InfiniteChallengesJourney, APresentThatIsOpenWhenTheDayEndsIsPaidAllTheSame) {
  Preferences::SetInt(ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL, 1);
  Start(Veteran({"infinite challenges"}));
  Run(1);
  Today("secondaryBarRewardsToCollect") = 1;
  Today("ends") = desk::Now() + 12 * desk::Second;
  InfiniteChallengesListener::Instance->OpenPopupWithUpdatedData();
  // The present is opened but its claim button is never tapped, so the popup has to go by itself
  // when the day ends.
  Tap("card/_collectButton");
  WaitForNoPopup();
}

TEST_F(InfiniteChallengesJourney, TheNextPresentIsOfferedOnceTheAnswerToTheFirstHasCome) {
  Preferences::SetInt(ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL, 1);
  Start(Veteran({"infinite challenges"}));
  Run(1);
  Today("secondaryBarRewardsToCollect") = 2;
  InfiniteChallengesListener::Instance->OpenPopupWithUpdatedData();
  server.Misbehave("infi_challenges/collect_secondary_bar_reward", desk::Fault::Delay(12).Times(1));
  // The first collect answer is held back for 12 seconds, so the second tap on the card has to
  // wait for it. The server's count goes from 2 to 1 to 0, one for each claim.
  for (int left : {1, 0}) {
    Tap("card/_collectButton");
    Tap("_claimPrizesButton");
    EXPECT_EQ(Today("secondaryBarRewardsToCollect").Int(), left);
  }
  Run(2);
  Tap("CloseButton");
}

TEST_F(InfiniteChallengesJourney, APresentThatALongBreakHasClosedIsToldAfterIt) {
  Preferences::SetInt(ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL, 1);
  Start(Veteran({"infinite challenges"}));
  Run(1);
  Today("secondaryBarRewardsToCollect") = 1;
  InfiniteChallengesListener::Instance->OpenPopupWithUpdatedData();
  Tap("card/_collectButton");
  Run(2);
  // The break comes while the present is open and unclaimed. After the new login its prizes must
  // appear without another tap on the card.
  TakeBreak(601);
  Run(3);  // until the new login has begun
  WaitForLobby();
  WaitFor("_rewardsContainer/PrizeCell(Clone)");
  Run(1.5);
  Look("told");
  Tap("_claimPrizesButton");
  Tap("CloseButton");
  WaitForNoPopup();
}

TEST_F(InfiniteChallengesJourney, APrizeOfTheBarThatALongBreakHasClosedComesAgain) {
  Preferences::SetInt(ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL, 1);
  StartAt(1101, Veteran({"infinite challenges", "lounge"}));
  desk::At(Today("tasksList").MakeList().front(), "numLeft") = 1;
  Today("pointsRewardMainBar") = 180;
  Spin("nothing");
  WaitForPopup("LOUNGE_POPUPS");
  Provoke("get_challenges");
  server.Misbehave("infi_challenges/get_challenges", desk::Fault::Refusal(500).Times(1));  // it is asked again
  TakeBreak(601);
  // Needed before the next wait, which the reward popup from before the break could otherwise
  // satisfy.
  WaitUntil("it has closed", [] { return !PopupManager::IsPopupDisplaying(Screen); });
  WaitForPopup("LOUNGE_POPUPS");
  Tap("LoungeGift(Clone)/popupAnimator/CloseButton");
  // The prize stays in the record until its popup has been closed, which is why it can be shown
  // again after the break.
  WaitUntil("it is paid", [this] { return Today("mainBarRewards").Elements().empty(); });
  Tap("InfiniteChallengesPopup(Clone)/CloseButton");
}

TEST_F(InfiniteChallengesJourney, AnEnvelopeOfThePresentOpensAsSoonAsItIsClaimed) {
  Preferences::SetInt(ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL, 1);
  Start(Veteran({"infinite challenges"}));
  Run(1);
  Today("secondaryBarRewardsToCollect") = 1;
  InfiniteChallengesListener::Instance->OpenPopupWithUpdatedData();
  Tap("_secondaryBar/card/_collectButton");
  // Sent after the present is opened and before it is claimed. The envelope must come up right
  // after the claim, while the challenges popup is still displayed beneath it, so the two are
  // closed from the top down.
  desk::SendEnvelopes(*casino, {14}, "slotsspins");
  Tap("_claimPrizesButton");
  WaitForPopup("OPEN_STAMPS_ENVELOPE");
  EXPECT_TRUE(PopupManager::IsPopupDisplaying(Screen)) << "it lies over it";
  Tap("parentObj/CloseButton");
  Tap("CloseButton");
  WaitForNoPopup();
}

}  // namespace

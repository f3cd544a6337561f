/*
 * Plays the slot hunt and the story book from end to end, as a player would, against a casino
 * server that the tests can steer. A test writes the player's record, queues outcomes or server
 * faults, then taps and spins and checks both the screen and the server's books. Hunt tests follow
 * the items, the gift and the side button; Story tests go from the lobby tile through the book's
 * pages into a machine and back for the chapter's prize. Records, handlers and faults that shape
 * the login or the first load have to be in place before Start or StartAt.
 */
#include "desk/game/Prizes.h"
#include "engine/platform/Preferences.h"
#include "features/hunt/SlotHuntService.h"
#include "features/hunt/SlotHuntViews.h"
#include "journeys/KeptWords.h"
#include "journeys/machines/MachineJourney.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/GameState.h"
#include "records/PlayState.h"
#include "records/User.h"
#include "shell/scenes/VoraSceneManager.h"
#include "slots/engine/Slot.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "slots/tiles/LobbySlotIcons.h"
#include "slots/tiles/LobbyStage.h"
#include "ui/PopupManager.h"

namespace {

class Hunt : public MachineJourney {};

TEST_F(Hunt, ThreeItemsWinAGift) {
  Start(Veteran({"slot hunt"}));
  WaitFor("SlotHuntIndicator(Clone)");
  EnterMachine(machine = 1101);
  Tap("SlotHuntSideButton/Button");
  // Has to be written before the spin, whose answer then carries three items; the wait below
  // counts exactly three collectibles on the reels before it looks for their flight.
  Player()["huntItemsNext"] = 3;
  Spin("nothing");
  WaitUntil("the items", [] { return World::FindAll<SlotHuntItemCollectible>().size() == 3; });
  WaitUntil("their flight", [] { return World::Find("_itemIconSprite(Clone)") != nullptr; });
  Run(0.7);
  Look("items");
  WaitForPopup("SLOT_HUNT_COLLECT_GIFTS_POPUP");
  Run(2);
  Look("gift");
  Tap("_claimButton");
  Run(0.6);
  EXPECT_FALSE(game.Shows("BalanceOnTop")) << "the gift has faded away: the top bar itself is in sight again";
  WaitForNoPopup();
  LeaveMachine();
  EXPECT_FALSE(World::Find("SlotHuntSideButton"));
}

TEST_F(Hunt, ItsGiftHasTheScreenBeforeItShows) {
  StartAt(1101, Veteran({"slot hunt"}));
  WaitFor("SlotHuntSideButton");
  Run(2);
  Player()["huntItemsNext"] = 3;
  Spin("nothing");
  WaitForReels();
  // Thirty taps, 0.05 seconds apart, cover about a second and a half between the stop of the reels
  // and the gift. They go to a place on the screen and not to the button by name, so whatever lies
  // on top receives them. One spin request in total shows that none of them started another spin.
  for (int tap = 0; tap < 30; ++tap) {
    game.TapAt(game.ScreenPlaceOf(*World::Find("SpinBtn")));
    Run(0.05);
  }
  EXPECT_EQ(server.Asked("slot/spin").size(), 1u);
  Tap("_claimButton");
  PlayToTheEnd();
}

TEST_F(Hunt, ItsButtonStaysBehindOnTheWayToAMachineWithoutIt) {
  StartAt(1101, Veteran({"slot hunt"}));
  WaitFor("SlotHuntSideButton");
  VoraSceneManager::MoveToSlot("1128");
  // Slot::instance is tested first, as the old machine may be gone before the new one exists;
  // reading gameId without that test would go through a null pointer.
  WaitUntil("the other machine", [] { return Slot::instance && Slot::instance->gameId == 1128; });
  Run(3);
  EXPECT_FALSE(World::Find("SlotHuntSideButton"));
}

TEST_F(Hunt, OneThatBeginsWithALaterLoginMarksItsMachines) {
  Prepare(Veteran({"slot hunt"}));
  // The hunt shows no mark at level 11 and shows it at level 13. The new level is written while
  // the game runs, and the break of 601 seconds brings the login that tells the client of it.
  Player()["level"] = 11;
  Start();
  EXPECT_FALSE(World::Find("SlotHuntIndicator(Clone)"));
  Player()["level"] = 13;
  TakeBreak(601);
  WaitFor("SlotHuntIndicator(Clone)");
}

TEST_F(Hunt, ItsMarksGoWithIt) {
  // The end is worked out once, when the handler is made, and kept in the capture. Worked out
  // inside the handler, it would move on by another 20 seconds with each login.
  Prepare(Veteran({"slot hunt"})).OnLogin([end = desk::Now() + 20 * desk::Second](desk::Json& answer, desk::Player&) {
    desk::At(answer, "user/slotsHuntData/endDate") = desk::DateText(end);
  });
  Start();
  WaitFor("SlotHuntIndicator(Clone)");
  WaitUntil("its end", [] { return !World::Find("SlotHuntIndicator(Clone)"); });
}

TEST_F(Hunt, ASpinAfterItsEndWinsNoGift) {
  constexpr std::int64_t Week = 7 * desk::Day;
  // Moves the clock to 40 seconds before the next full week, when the hunt ends. With Now two days
  // into its week, five days or 432,000 seconds remain, and 431,960 of them pass. This comes
  // before StartAt so that the player still meets a running hunt, and the wait of 45 seconds below
  // reaches just past its end.
  game.Time().Pass(static_cast<double>(Week - desk::Now() % Week) / desk::Second - 40);
  StartAt(1101, Veteran({"slot hunt"}));
  WaitFor("SlotHuntSideButton");
  WaitUntil(
      "its end", [this] { return !game.Shows("SlotHuntSideButton"); }, 45);
  Player()["huntItemsNext"] = 3;
  auto before = desk::Coins(Player());
  Spin("nothing");
  // The bet has been taken and no gift has made up for it, although three items were asked for.
  EXPECT_LT(desk::Coins(Player()), before);
  WaitForReels();
}

TEST_F(Hunt, AGiftOutlivesAScreenThatClearsOthersAway) {
  StartAt(1101, Veteran({"slot hunt"}));
  WaitFor("SlotHuntSideButton");
  for (int gift = 0; gift < 2; ++gift) {
    desk::SendPrizes(*casino, {desk::CoinsPrize(1000)}, "slotsHuntSpin");
    WaitForPopup("SLOT_HUNT_COLLECT_GIFTS_POPUP");
    // Clears the screen while the gift is up. The claim button must be there again after 1.5
    // seconds, and the balance shown must then agree with the server's. The second round proves
    // that the first left nothing behind that blocks the next gift.
    PopupManager::removeAllPopupAndCloseCurrent();
    Run(1.5);
    Tap("_claimButton");
    WaitForNoPopup();
    Run(6);
    EXPECT_EQ(ShownBalance(), desk::Balance(Player()).ToText());
  }
}

TEST_F(Hunt, AGiftThatALongBreakHasClosedComesAgainUntilItIsClaimed) {
  StartAt(1101, Veteran({"slot hunt"}));
  WaitFor("SlotHuntSideButton");
  desk::SendPrizes(*casino, {desk::CoinsPrize(1000)}, "slotsHuntSpin");
  // Twice the gift is shown and left unclaimed through a break, so it has to come a third time for
  // the claim below. After that claim one more break must bring nothing.
  for (int login = 0; login < 2; ++login) {
    WaitForPopup("SLOT_HUNT_COLLECT_GIFTS_POPUP");
    Run(2);
    TakeBreak(601);
    WaitForLobby();
  }
  Tap("_claimButton");
  WaitForNoPopup();
  TakeBreak(601);
  WaitForLobby();
  Run(3);
  EXPECT_FALSE(PopupManager::AnyPopupsLeft());
}

TEST_F(Hunt, ItsButtonComesThoughTheFirstAnswerIsLost) {
  Prepare(Veteran({"slot hunt"}));
  Provoke("slots_hunt_reward_list");
  Provoke("SetSlotHuntAvailableRewards");
  // The fault is set before StartAt, as the list may be asked for while the game loads. It strikes
  // once, so the button can come only if the client asks again.
  server.Misbehave("lounge/get_slots_hunt_reward_list", desk::Fault::CutOff().Times(1));
  StartAt(1101);
  WaitFor("SlotHuntSideButton");
}

TEST_F(Hunt, TheMeterFollowsTheBetAndManyPrizesTakeTwoGifts) {
  StartAt(1101, Veteran({"slot hunt"}));
  WaitFor("SlotHuntSideButton");
  Tap("BetIncrease");
  Run(1);
  Look("meter");
  // The number of steps down to the lock depends on the bets on offer, so the loop stops at the
  // label. The limit of 30 keeps it from running forever, and the wait that follows fails if the
  // label never came.
  for (int step = 0; step < 30 && !Shows("_raiseYourBetLockLabel"); ++step) Tap("BetDecrease");
  WaitFor("_raiseYourBetLockLabel");
  Run(1);
  Look("too_low");
  Spin("nothing");
  // Five prizes are too many for one gift and are spread over two, each with its own claim. Once
  // both are claimed the service must no longer hold its mark of a pop-up already added, or a
  // later gift could be held back.
  desk::SendPrizes(*casino, Json::List(5, desk::CoinsPrize(1000)), "slotsHuntSpin");
  for (int gift = 0; gift < 2; ++gift) {
    Tap("_claimButton");
    Run(1.2);
  }
  WaitForNoPopup();
  EXPECT_FALSE(SlotHuntService::Instance().AlreadyAddedPopup());
}

TEST_F(Hunt, TheServersRangesDecideOverTheQualifiedBets) {
  Prepare(Veteran({"slot hunt"})).OnLogin([](Json& answer, auto&) {
    for (std::string name : {"bets_groups", "slotHuntBetsWeight"})
      desk::At(answer, "user/enableBySwitch/" + name) = true;
  });
  // The one range starts at 900,000,000, far above the player's bet even after a step up. The lock
  // label can therefore appear only if this range outweighs the qualified bets that would
  // otherwise decide.
  casino->OnDocument("game data", [](Json& data, auto&) {
    desk::At(data, "slotHuntBetsByRange") = Json::List(1, Json::Object{{"betFrom", 900'000'000}, {"betTo", -1}});
  });
  StartAt(1101);
  WaitFor("SlotHuntSideButton");
  Tap("BetIncrease");
  WaitFor("_raiseYourBetLockLabel");
}

TEST(HuntMeter, FillsBetweenTheQualifiedBets) {
  // The qualified bets are given unsorted and with a zero that does not count: the meter runs from
  // 100 to 500. A bet of 50 lies below and has no value at all, 100 gives 0, 300 gives (300 - 100)
  // / (500 - 100) = 0.5, and 900 is held at 1.
  std::pair<int, std::optional<float>> cases[] = {{50, {}}, {100, 0}, {300, 0.5f}, {900, 1}};
  for (auto [bet, chance] : cases) EXPECT_EQ(SlotHuntSideButtonWidget::ChanceOf(bet, {500, 0, 100}), chance) << bet;
}

class Story : public MachineJourney {
 protected:
  // Slides the whole row sideways until the book's tile stands at world x 0, wherever it was in
  // the row. With the tile at x 7 and the row at 3, the row goes to -4 and the tile to 0. Without
  // this the tile could lie beyond the screen's edge, where no tap reaches it.
  void OpenBook() {
    WaitFor("DynamicLobbyIcon(Clone)");
    Place& row = LobbyStage::Instance->GetSlotsContainer()->place;
    row.SetWorldPosition(row.WorldPosition() -
                         Vec2{World::Find("DynamicLobbyIcon(Clone)")->place.WorldPosition().x, 0});
    Tap("DynamicLobbyIcon(Clone)/_button");
    WaitForPopup("VORA_STORY");
  }
  // The record is written between Prepare and Start, so the first login already finds a story
  // under way at this page and the book skips the choice of difficulty.
  void OpenBookAt(int page) {
    Prepare();
    Player()["storyDifficulty"] = 0;
    Player()["storyPage"] = page;
    Start();
    OpenBook();
  }
  void Turn(const std::string& button) {
    Tap(button);
    Run(0.25);
    if (button == "easy" || button == "backBtn") Look("turning");
    Run(1);
    Look("page");
  }

  // The first tap may only end the writing.
  void AskForNextPage() {
    // Ends on the server's count of requests, not on what the page shows. It therefore needs a
    // test in which this endpoint has not been asked before; otherwise it would be satisfied at
    // once.
    TapUntil("nextBtn", [this] { return !server.Asked("advance_to_story_page").empty(); });
  }

  // Whoever collects the chapter's prize leaves the machine.
  void EndChapterWith(const std::string& outcome, int page, int id) {
    OpenBookAt(page);
    Tap("startBtn");
    Tap("playButton", 40);
    // Cuts the chapter down to its first task with one step left, so that a single spin ends it.
    // The change must wait until the greeting is closed, when the tasks exist, and come before the
    // spin.
    Json spins = Player()["storyTasks"][0];
    desk::At(spins, "numLeft") = 1;
    Player()["storyTasks"] = Json::List(1, spins);
    machine = id;
    Spin(outcome);
    // The spin's own feature has to open a pop-up first, and that must not be the chapter's end.
    // Play then goes on through the feature, and by the time the end is told the machine must be
    // back in its plain mode.
    WaitUntil("a pop-up", [] { return PopupManager::currentShownPopup != nullptr; });
    EXPECT_FALSE(PopupManager::IsPopupDisplaying("FINISHED_CHAPTER"));
    PlayUntil("the end", [] { return PopupManager::IsPopupDisplaying("FINISHED_CHAPTER"); });
    EXPECT_EQ(Slot::instance->mode, SlotMode::none);
    Tap("chapterCollect");
    WaitForPopup("VORA_STORY");
    Tap("leaveBook");
  }

  // The first answer goes wrong.
  void CollectTheEnd(const desk::Fault& fault, bool isTold = false) {
    // Collects the story's prize at its last page while the first request meets the given fault.
    // With isTold the player sees the error and has to collect again; without it the game must get
    // there with no further tap. Either way the inbox opens with two messages, and the server
    // counts one finished story and not two.
    Prepare();
    Player()["storyDifficulty"] = 2;
    Player()["storyPage"] = 15;
    Player()["storyPrize"] = 9'000'000;
    Start();
    OpenBook();
    Provoke("story");
    server.Misbehave("collect_story_finish", fault.Times(1));
    Turn("finishPage/collectButton");
    if (isTold) {
      Tap("NetworkErrorPopup(Clone)/panel/answer");
      Turn("finishPage/collectButton");
    }
    WaitForPopup("NEW_INBOX");
    WaitUntil("the envelope and the card are there", [] { return GameState::user->messages.size() == 2; });
    Tap("panel/close");
    WaitForNoPopup();
    EXPECT_EQ(Player()["storiesFinished"].Int(), 1);
    ExpectServersBalance();
  }
  // Leaves with the last spin still under way and waits for nothing, so that each caller can
  // decide what comes between the spin and the news of the chapter's end.
  void SpinToTheEndOfAChapter() {
    OpenBookAt(2);
    Tap("startBtn");
    Tap("playButton", 40);
    machine = 1101;
    for (auto& task : Player()["storyTasks"].MakeList()) desk::At(task, "numLeft") = 1;
    Spin("win");
  }
};

TEST_F(Story, AChapterIsReadPlayedAndPaid) {
  Start();
  OpenBook();
  Run(1);
  Look("cover");
  for (auto button : {"beginButton", "easy", "nextBtn", "nextBtn", "nextBtn"}) Turn(button);
  WaitUntilGone("WaitingSign(Clone)");
  Tap("startBtn");
  machine = 1101;
  WaitForPopup("HI_DETECTIVE", 40);
  // game.Tap throws when its target cannot be reached, which makes it the test for a button that
  // is covered.
  EXPECT_ANY_THROW(game.Tap("SpinBtn")) << "nobody bets under a greeting";
  Tap("playButton");
  EXPECT_EQ(PlayState::storyId, "the-missing-crown");
  for (auto& task : Player()["storyTasks"].MakeList()) desk::At(task, "numLeft") = 1;
  Look("tasks");
  Spin("win");
  WaitForPopup("FINISHED_CHAPTER");
  EXPECT_ANY_THROW(game.Tap("SpinBtn"));
  Tap("chapterCollect");
  WaitForPopup("VORA_STORY");
  Turn("backBtn");
  EXPECT_FALSE(PlayState::isInStory);
  EXPECT_FALSE(World::Find("startBtn")->IsActive());
  Tap("leaveBook");
}

TEST_F(Story, AChaptersEndThatIsToldAfterTheReelsHaveStoppedWaitsForNoFurtherSpin) {
  Prepare();
  Player()["storyDifficulty"] = 0;
  Player()["storyPage"] = 2;
  Start();
  OpenBook();
  Tap("startBtn");
  Tap("playButton", 40);
  machine = 1101;
  Spin("big win");
  WaitForReels();
  // Does by hand what the server would do with a finishing spin, but after the reels have stopped:
  // marks the tasks, pays a tenth of the story's prize, then pushes the news. The payment comes
  // before the push, so the balance is already right when the client hears of it.
  for (auto& task : Player()["storyTasks"].MakeList()) desk::At(task, "isComplete") = true;
  desk::Pay(Player(), Player()["storyPrize"].Int() / 10);
  casino->Push("update_story_challenges_data", Json::Object{{"completedAll", true}});
  PlayUntil("the end", [] { return PopupManager::IsPopupDisplaying("FINISHED_CHAPTER"); });
  Tap("chapterCollect");
  WaitForPopup("VORA_STORY");
  Tap("leaveBook");
}

TEST_F(Story, AChaptersEndIsToldAlsoAfterALongBreak) {
  SpinToTheEndOfAChapter();
  WaitForPopup("FINISHED_CHAPTER");
  TakeBreak(601);
  WaitForLobby();
  Tap("chapterCollect");
  WaitForNoPopup();
}

TEST_F(Story, AChaptersPrizeIsNamedThoughALongBreakHasOvertakenItsNews) {
  mayLosePushes = true;
  SpinToTheEndOfAChapter();
  // Taken before the break, so that the prize counts whether a screen named it just before the
  // connection went or after the new login.
  const double since = Clock::Steady();
  TakeBreak(601);
  WaitForLobby();
  WaitUntil("its prize", [&] { return HaveScreensNamed(Player()["storyPrize"].Number() / 10, since); });
}

TEST_F(Story, AChaptersEndIsToldInTheLobbyToWhoLeavesInItsLastSpin) {
  SpinToTheEndOfAChapter();
  Run(0.4);
  LeaveMachine();
  WaitForPopup("FINISHED_CHAPTER");
  Tap("chapterCollect");
  WaitForNoPopup();
}

TEST_F(Story, AChallengeWaitsForWhoThinksLongAboutHighRollers) {
  Preferences::SetInt("CLUBS_TUTORIAL", 1);
  Prepare(Veteran({"high roller play", "clubs"}));
  Player()["storyDifficulty"] = 0;
  Player()["storyPage"] = 5;
  Start();
  OpenBook();
  Tap("startBtn");
  WaitForPopup("HIGH_ROLLERS_LOUNGE_POPUP");
  Run(20);
  Tap("_playRegularContainerButton");
  Tap("playButton", 40);
  EXPECT_TRUE(PlayState::isInStory);
  LeaveMachine();
}

TEST_F(Story, AChallengeThatWasOnlyReadGreetsInItsMachineAllTheSame) {
  OpenBookAt(2);
  WaitFor("startBtn");
  Tap("leaveBook");
  WaitForNoPopup();
  EnterMachine(machine = 1101);
  Tap("playButton");
  Look("tasks");
  for (auto& task : Player()["storyTasks"].MakeList()) desk::At(task, "numLeft") = 1;
  Spin("win");
  Tap("chapterCollect", 30);
  WaitForPopup("VORA_STORY");
  Tap("leaveBook");
}

TEST_F(Story, AChallengeWaitsForAMachineThatIsLongOnItsWay) {
  Provoke("Failed downloading slot bundle");
  Provoke("Failed to load scene in 18 seconds!");
  // The two faults take turns: the refusal is used up by the first request, and the later ones
  // wait 14 seconds. Tap therefore gets up to 60 seconds for the greeting.
  server.Misbehave("packages/machines/1119", desk::Fault::Refusal(500).Times(1));  // so the book offers it all the same
  server.Misbehave("packages/machines/1119", desk::Fault::Delay(14));
  OpenBookAt(5);
  Tap("startBtn");
  Tap("playButton", 60);
  LeaveMachine();
}

TEST_F(Story, AChallengeWhoseMachineDoesNotArriveCanBeStartedAllTheSame) {
  Prepare();
  Player()["storyDifficulty"] = 0;
  Player()["storyPage"] = 2;
  Start();
  for (auto* complaint : {"1101", "CacheManager"}) Provoke(complaint);
  // Has no Times, so the machine stays out of reach until Behave. The tap on its tile starts a
  // trip that must fail while the book is already open, and the start button has to survive that
  // failure.
  server.Misbehave("packages/machines/1101", desk::Fault::CutOff());
  LobbySlotIcons::Instance->GetSlotIcon(1101)->ClickOnGame();
  OpenBook();
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitFor("startBtn");
  server.Behave();
  Tap("leaveBook");
  WaitForNoPopup();
}

TEST_F(Story, ItsTasksKeepTheirPlaceFromASideButtonThatComesLater) {
  OpenBookAt(2);
  Tap("startBtn");
  Tap("playButton", 40);
  auto bar = SideButtonsManager::Instance;
  // Adds a side button while the story's tasks hold the bar. The strip must stay hidden then and
  // come back once the machine is left.
  bar->CreateRetentionBoxButton();
  EXPECT_FALSE(bar->IsStripShown());
  LeaveMachine();
  EXPECT_TRUE(bar->IsStripShown());
}

TEST_F(Story, AChapterEndsAfterTheFreeSpinsThatItsLastSpinHasWon) {
  EndChapterWith("free spins", 5, 1119);
}

TEST_F(Story, AChapterEndsAfterTheBonusGameThatItsLastSpinHasWon) {
  EndChapterWith("bonus", 2, 1101);
}

TEST_F(Story, AChallengeIsReachedAfterARefusalAndItsChapterReadAgain) {
  Prepare();
  Player()["storyDifficulty"] = 0;
  Player()["storyPage"] = 13;
  Player()["storyPrize"] = 9'000'000;
  Start();
  OpenBook();
  Provoke("story");
  // Catches the text while it is still being written. The first tap then ends the writing and the
  // second asks for the next page, which is the request that gets refused; with a finished text
  // the first tap would already ask.
  WaitUntil("the page's text", [&] { return World::Find("textWriter") && game.Read("textWriter").starts_with("One"); });
  server.Misbehave("advance_to_story_page", desk::Fault::Refusal(500).Times(1));
  for (int tap = 0; tap < 2; ++tap) Turn("nextBtn");  // the first ends the text
  WaitFor("startBtn");
  Turn("rewatch");
  EXPECT_EQ(game.Read("chapterTitle"), "CHAPTER 5");
  EXPECT_FALSE(World::Find("rewatch"));
  Tap("leaveBook");
  WaitForNoPopup();
}

TEST_F(Story, AChallengeInALockedMachineLeadsToTheTileThatSaysSo) {
  Prepare();
  Player()["level"] = 12;
  Player()["storyDifficulty"] = 0;
  Player()["storyPage"] = 2;
  casino->On("get_story_page", [](auto&, auto&) {
    return Json::Object{{"currentPage", Json::Object{{"pageId", 2}, {"pageType", "challenge"}, {"gameId", 1166}}}};
  });
  Start();
  OpenBook();
  Tap("startBtn");
  WaitForNoPopup();
  Run(0.5);
  // The tap throws if the tile of the locked machine is not in sight, so passing means that the
  // lobby has moved to it after the book closed.
  EXPECT_NO_THROW(game.Tap("1166/SlotButton"));
}

TEST_F(Story, NothingIsWrittenOrCountedBehindItsCover) {
  OpenBookAt(1);
  WaitFor("frontCover");
  Run(1);
  EXPECT_EQ(game.Read("textWriter"), "");
  WaitUntil("the page's text", [&] { return !game.Read("textWriter").empty(); });
  Tap("leaveBook");
  Player()["storyPage"] = 15;
  // Larger than a 32-bit integer can hold (2,147,483,647 at most), so the counter must carry the
  // amount in a wider type to reach its last figure.
  Player()["storyPrize"] = 9'000'000'000;
  OpenBook();
  WaitFor("frontCover");
  Run(1);
  EXPECT_EQ(game.Read("finishPage/prizeText"), "");
  WaitForText("finishPage/prizeText", "9,000,000,000");
  Tap("leaveBook");
}

TEST_F(Story, OnASlowLineItsPagesTakeTheirTurn) {
  Prepare();
  Player()["storyDifficulty"] = Player()["storyPage"] = 0;
  Start();
  OpenBook();
  // Each answer takes three seconds while Turn goes on after about 1.25, so the taps run ahead of
  // the pages. The button must stay pressed while it waits.
  server.Misbehave("advance_to_story_page", desk::Fault::Delay(3));
  for (int page = 0; page < 3; ++page) Turn("nextBtn");
  EXPECT_EQ(World::Find("nextBtn")->Get<Button>()->State(), ButtonState::Pressed) << "it waits";
  WaitFor("startBtn");
  Tap("leaveBook");
  WaitForNoPopup();
}

TEST_F(Story, OnASlowLineItOpensAtItsChallenge) {
  Prepare();
  Player()["storyDifficulty"] = 0;
  Player()["storyPage"] = 2;
  for (auto* question : {"get_all_stories", "get_story", "get_story_page"})
    server.Misbehave(question, desk::Fault::Delay(2));
  Start();
  OpenBook();
  Tap("startBtn");
  Tap("playButton", 40);
  LeaveMachine();
}

TEST_F(Story, AConnectionThatIsLostOnTheWayToAChallengeHoldsNobodyUp) {
  OpenBookAt(1);
  // A lost connection is made good without a word to the player: the start button has to come with
  // no error pop-up answered. The next test has silence instead, where the player is told and must
  // tap again.
  server.Misbehave("advance_to_story_page", desk::Fault::LostSockets().Times(1));
  AskForNextPage();
  WaitFor("startBtn");
  Run(1);
  Tap("leaveBook");
  WaitForNoPopup();
}

TEST_F(Story, WhoseAnswerIsLostInTheOpenBookIsToldOfIt) {
  OpenBookAt(1);
  server.Misbehave("advance_to_story_page", desk::Fault::Silence().Times(1));
  AskForNextPage();
  WaitForPopup("network_error_popup");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Tap("nextBtn");
  WaitFor("startBtn");
  Tap("leaveBook");
  WaitForNoPopup();
}

TEST_F(Story, TheEndPaysAfterARefusal) {
  CollectTheEnd(desk::Fault::Refusal(500));
}

TEST_F(Story, AnEndWhoseAnswerWasLostCountsOnce) {
  CollectTheEnd(desk::Fault::Broken(), true);
}

}  // namespace

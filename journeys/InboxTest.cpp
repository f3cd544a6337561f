/*
 * Drives the inbox from the lobby button through its tabs for updates, gifts, invitations and
 * support, and checks each step against the server's own record of the player. Most of the trouble
 * is set up through faults on single endpoints, to show that a prize is paid once and a ticket
 * sent once even when an answer is late or lost. The fixture opens, reopens and closes the inbox,
 * so a test can leave it in the middle of a request and see what it finds on its return. Data
 * needed at login is written between Prepare and Start; messages and faults for a later step are
 * set just before that step.
 */
#include "desk/game/Prizes.h"
#include "engine/platform/Device.h"
#include "engine/platform/OutsideServices.h"
#include "engine/platform/Preferences.h"
#include "engine/widgets/ScrollView.h"
#include "features/inbox/InboxCommands.h"
#include "features/inbox/InboxItems.h"
#include "journeys/Journey.h"
#include "journeys/TopPopup.h"
#include "journeys/machines/MachineJourney.h"
#include "kit/OpenPopupCommand.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/inbox/Message.h"
#include "slots/engine/Slot.h"
#include "ui/PopupManager.h"

namespace {

using testing::HasSubstr;

class Inbox : public Journey {
 protected:
  static constexpr int WithSupport = 20'000;  // VIP points
  // The VIP points for the support tab are written before Start, so that the login already carries
  // them. Other tabs leave the player's points as they are.
  void Open(const std::string& tab, std::set<std::string> switches = {"inbox"}) {
    Prepare(Veteran(std::move(switches)));
    if (tab == "supportTab") Player()["vipPoints"] = WithSupport;
    Start();
    OpenAgain(tab);
  }
  void OpenAgain(const std::string& tab) {
    TapUntil("InboxButton/btn", [] { return PopupManager::IsPopupDisplaying("NEW_INBOX"); });
    Tap(tab);
    Run(0.6);
    Look(tab);
  }
  // Faults are counted by request, so this belongs right before the action that should fail: an
  // earlier request to the same endpoint would use it up.
  void FailOnce(const std::string& endpoint, desk::Fault fault = desk::Fault::Refusal(500)) {
    Provoke(endpoint);
    server.Misbehave(endpoint, fault.Times(1));
  }
  // The first tap fails, the second does not.
  void TapTwice(const std::string& button, const std::string& endpoint, desk::Fault fault = desk::Fault::Refusal(500)) {
    FailOnce(endpoint, fault);
    Tap(button);
    Tap("NetworkErrorPopup(Clone)/panel/answer");
    Tap(button);
    Run(1.5);
    // Counts since the game began, so the endpoint must not have been asked earlier in the test.
    // Two requests mean that one tap sent one request each time, with no hidden repeat.
    EXPECT_EQ(server.Asked(endpoint).size(), 2u) << endpoint;
  }
  void Close() {
    Tap("panel/close");
    WaitForNoPopup();
  }
  // Stops short of Start, so that the caller can still set a handler or a fault for the picture's
  // address before anything loads it.
  void PrepareTicketWith(const Json& picture) {
    Prepare(Veteran({"inbox"}));
    Player()["vipPoints"] = WithSupport;
    Json reply = Json::Object{{"id", 1}, {"body", "Like this?"}, {"attachments", Json::List{picture}}};
    Player()["tickets"] =
        Json::List{Json::Object{{"id", "ticket-1"}, {"zendeskTicketId", 1}, {"comments", Json::List{reply}}}};
  }
};

// The player picks the picture that they are given.
struct Gallery : ShareService {
  std::string picture;
  // Answers within the call itself, with no picker shown, so the path must be set before the
  // attach button is tapped.
  void PickPicture(Action<const std::string&> path) override { path(picture); }
  void Share(const std::string&, const std::string&, const std::string&, Action<bool>) override {}
  void AskForReview(Action<bool>) override {}
  void ShowReview(Action<bool>) override {}
};

TEST_F(Inbox, ALetterThatComesAtAMachineCountsInTheLobby) {
  Start(Veteran({"inbox"}));
  EnterMachine(1101);
  int before = GameState::user->GetRelevantMessageCounter();
  desk::SendLetters(*casino, {desk::CoinsPrize(1000)}, "The lounge has closed", "This is your reward.");
  WaitUntil("the letter", [=] { return GameState::user->GetRelevantMessageCounter() > before; });
  Run(2);
  // At a machine the letter may raise the counter but must not interrupt the play with a pop-up.
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
  LeaveMachine();
  EXPECT_GT(GameState::user->GetRelevantMessageCounter(), before);
  WaitForLobby();
  Run(1);
  Look("badge");
}

TEST_F(MachineJourney, ALetterWhoseInboxComesAndGoesInAutoSpinStaysNew) {
  StartAt(1101, Veteran({"inbox"}));
  Play("nothing");
  // Sixty empty results are queued so that auto spin has nothing to celebrate for a while, and the
  // pop-up that the test waits for is the inbox.
  for (int spin = 0; spin < 60; ++spin) desk::AskFor(Player(), "nothing");
  HoldSpinButton();
  const Json letter = desk::With(desk::CoinsPrize(2'000'000), {{"id", "letter"}, {"couponSource", "levelLetter"}});
  // The letter goes both into the server's record and into the push. With the push alone the
  // client would know a message that the server does not, and the comparison of the two counts at
  // the end would fail.
  Player()["messages"].MakeList().push_back(letter);
  casino->Push("send_multi_messages", Json::Object{{"messageArray", Json::List{letter}}});
  WaitForPopup("NEW_INBOX", 180);
  int unread = GameState::user->GetRelevantMessageCounter();
  // Nobody taps here: the inbox has to close by itself during auto spin, and a letter that has
  // merely been on show that way must still count as unread.
  WaitForNoPopup(60);
  EXPECT_EQ(GameState::user->GetRelevantMessageCounter(), unread);
  EXPECT_EQ(unread, static_cast<int>(Player()["messages"].Size()));
  // Ends auto spin, which would otherwise go on and never let the play come to its end.
  Slot::instance->SpinMode = SlotSpinMode::none;
  PlayToTheEnd();
}

TEST_F(Inbox, APrizeIsPaidOnceAndAnAnnouncementIsDeleted) {
  Open("updatesTab");
  auto before = desk::Coins(Player());
  EXPECT_EQ(GameState::user->GetRelevantMessageCounter(), 1);
  Tap("_readButton");
  WaitFor("_deleteMessageButton");
  EXPECT_THROW(game.Tap("_readButton"), std::runtime_error) << "the second tap on the prize";
  Look("announcement");
  EXPECT_GT(desk::Coins(Player()), before);
  Tap("_deleteMessageButton");
  WaitFor("_noMessagesPanel");
  EXPECT_EQ(Player()["messages"].Size(), 0u);
  Tap("inviteTab");
  Run(0.5);
  Look("invite");
  Close();
}

TEST_F(Inbox, APrizeThatHasExpiredIsNotOfferedAgain) {
  Start(Veteran({"inbox"}));
  // Gives the first prize one minute to live, after the login but before the inbox opens. It has
  // to be offered at first, give way to the next message within the wait while the list lies open,
  // and stay away when the inbox is opened again.
  desk::At(Player()["messages"].MakeList()[0], "endDate") = desk::DateText(desk::Now() + desk::Minute);
  OpenAgain("updatesTab");
  EXPECT_EQ(game.Read("_titleText"), "Today's treat");
  WaitForText("_titleText", "Welcome to your inbox", 60);
  Close();
  OpenAgain("updatesTab");
  EXPECT_EQ(game.Read("_titleText"), "Welcome to your inbox");
  Close();
}

TEST_F(Inbox, ALetterOpensItAndItsFreeSpinsLeadToTheirMachine) {
  Open("updatesTab", {"letters"});
  Close();
  // Four minutes in the lobby give the letter time to come; the inbox must then open without a tap
  // on its button.
  Run(240);
  WaitForPopup("NEW_INBOX");
  Tap("updatesTab");
  Run(1);
  Look("letter");
  EXPECT_EQ(game.Read("_prizeItemObject/_amountText"), "x5");
  Tap("_readButton");
  WaitForPopup("FREE_SPINS");
  Tap(OnTop("Button"));
  // The letter promised five free spins, so four left on the server means that the first has been
  // played in machine 1101.
  WaitUntil("the first free spin", [this] { return Player()["seats"]["1101"]["left"].Int() == 4; });
  LeaveMachine();
}

TEST_F(Inbox, ALetterThatOpensItInVainTurnsNobodyOut) {
  Start(Veteran({"inbox", "letters"}));
  Provoke("cant reach host");
  Provoke("OpenNewInboxCommand");
  server.Misbehave("coupon/get_inbox", desk::Fault::CutOff().Times(1));
  WaitUntil(
      "the letter", [this] { return !server.Asked("coupon/get_inbox").empty(); }, 300);
  // The request behind the letter has failed. Since the player asked for nothing, neither the
  // inbox nor an error pop-up may appear.
  Run(3);
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
}

TEST_F(Inbox, TheWeeklyPrizesOfTheVipChartsArriveEachWeek) {
  Open("updatesTab", {"weekly prizes", "envelopes"});
  int cards = GameState::user->newScratchCardAmount, envelopes = 0;
  // Collects three prizes in whatever order they lie. Each round first waits until the server's
  // list has shrunk to 3, 2 and then 1, so a tap cannot hit the prize before it. A card just
  // raises the counter, while an envelope opens over the inbox and must be closed before the next
  // tap.
  for (size_t left = 3; left > 0; --left) {
    WaitUntil("the last is paid", [&] { return Player()["messages"].Size() == left; });
    // Read before the tap; afterwards the new card might already be counted and the wait would
    // miss the change.
    int hadCards = GameState::user->newScratchCardAmount;
    auto isEnvelope = [] { return PopupManager::IsPopupDisplaying("OPEN_STAMPS_ENVELOPE"); };
    Tap("_readButton");
    WaitUntil("its prize", [&] { return isEnvelope() || GameState::user->newScratchCardAmount > hadCards; });
    if (!isEnvelope()) continue;
    Run(2);
    ++envelopes;
    Tap("parentObj/CloseButton");
    Run(1);
  }
  EXPECT_EQ(envelopes, 2) << "over the inbox";
  WaitUntil("the card is there", [&] { return GameState::user->newScratchCardAmount == cards + 1; });
  Close();
  TakeBreak(7 * 24 * 3600);
  WaitForLobby();
  WaitUntil("the next week's are there", [] { return GameState::user->messages.size() == 3; });
}

TEST_F(Inbox, EachPrizeTellsItsAmountAndLongNewsHaveRoom) {
  Prepare(Veteran({"inbox"}));
  // Marks today's mail as done. The rows are compared with the prizes by position below, so one
  // more message in the list would shift every pair after it.
  Player()["lastMailDay"] = desk::Now() / desk::Day;
  // Each prize is paired with the text its row has to show. A voucher shows what its rate adds to
  // the price's worth: 1.05 becomes 5%. The last is a mere announcement with no amount, and the
  // loop over the rows skips the reading for it.
  std::pair<const char*, const char*> prizes[] = {{R"({"giftType": 4, "freeSpins": {"num": 10}})", "x10"},
                                                  {R"({"giftType": 5, "hours": 3})", "3h"},
                                                  {R"({"giftType": 14, "amountOfGameKeys": 5})", "x5"},
                                                  {R"({"giftType": 15, "amount": 3, "scratchCardId": 1})", "x3"},
                                                  {R"({"giftType": 21, "juice": 40})", "x40"},
                                                  {R"({"giftType": 22, "cookies": 25})", "x25"},
                                                  {R"({"giftType": 23, "pointsReward": 100})", "x100"},
                                                  {R"({"giftType": 30, "storeVoucher": {"multipleRate": 1.05}})", "5%"},
                                                  {R"({"giftType": 0, "couponSource": "announcement"})", ""}};
  for (auto& [prize, amount] : prizes) {
    Json message = *Json::Parse(prize);
    // The kinds of gift all differ here, so their numbers serve as unique ids.
    desk::At(message, "id") = message["giftType"].Text();
    desk::At(message, "title") = "News";
    // Forty times 22 characters make a text of 880, more than the body can show at once; the
    // list's room to scroll, checked at the end, must then be above zero.
    for (int i = 0; i < 40; ++i)
      desk::At(message, "mobileDesc") = message["mobileDesc"].Text() + "So much has happened! ";
    desk::Append(Player()["messages"], message);
  }
  Open("updatesTab");
  auto rows = World::FindAll<Features::NewInbox::UpdatesTabMessageItem>();
  for (size_t i = 0; i < rows.size(); ++i) {
    rows[i]->Get<Button>()->Press();
    if (*prizes[i].second) EXPECT_EQ(game.Read("_prizeItemObject/_amountText"), prizes[i].second);
  }
  Run(0.2);
  Look("long");
  EXPECT_GT(World::Find("_body")->Get<ScrollView>()->Room().y, 0);
  Close();
}

TEST_F(Inbox, AGiftWaitsForTheAnswerToTheOneBefore) {
  Open("giftsTab");
  // Holds back the first gift's answer for a second while the player already collects the rest and
  // sends gifts too. The label must still end at 5, with the first gift counted once.
  server.Misbehave("coupon/collect_gift", desk::Fault::Delay(1).Times(1));
  Tap("friends/_collectButton");
  Tap("_collectAllButton");
  Tap("_sendAllButton");
  WaitUntil("all are sent", [&] { return Player()["giftsSent"].Size() == 4; });
  WaitUntil("all are collected", [&] { return game.Read("collected/label") == "5 / 50"; });
  Tap("_editButton");
  Tap("_modeEdit");
  Tap("yes");
  WaitUntil("the friend is gone", [&] { return Player()["formerFriends"].Size() == 1; });
  Close();
}

TEST_F(Inbox, AGiftPaysWhatItPromisesAlsoToWhoHasRisenSince) {
  Start(Veteran({"inbox"}));
  OpenAgain("giftsTab");
  // Raises the level on the server after the page has been shown, so that screen and server would
  // now name different amounts. The gift must pay the 7,000,000 that was promised, and the new
  // level shows in the offers of the next opening, 14,000,000.
  desk::Add(Player()["level"], 60);
  EXPECT_EQ(game.Read("friends/_playerNameText"), "Anna sent you 7,000,000 coins!");
  auto before = desk::Coins(Player());
  Tap("friends/_collectButton");
  WaitUntil("it is collected", [&] { return game.Read("collected/label") == "1 / 50"; });
  EXPECT_EQ(desk::Coins(Player()) - before, 7'000'000);
  Close();
  OpenAgain("giftsTab");
  EXPECT_EQ(game.Read("friends/_playerNameText"), "Anna sent you 14,000,000 coins!") << "as the next ones are";
  Close();
}

TEST_F(Inbox, TheGiftsThatAreShownCanBeHadAlsoAfterMidnight) {
  // Moves the clock to 20 seconds before midnight. At 18:00, 21,600 seconds remain and 21,580 of
  // them pass. The gifts are thus listed on one day and collected on the next.
  game.Time().Pass(static_cast<double>(desk::Day - desk::Now() % desk::Day) / desk::Second - 20);
  Open("giftsTab");
  // Just before midnight the remainder is close to a whole day, and just after it close to zero,
  // so being under an hour marks the new day.
  WaitUntil("midnight", [] { return desk::Now() % desk::Day < desk::Hour; });
  Tap("_collectAllButton");
  WaitUntil("all are collected", [this] { return Player()["giftsCollected"].Size() == 5; });
  Close();
}

TEST_F(Inbox, EveryFailureLeavesAWayOn) {
  Open("updatesTab");
  Provoke("Error parsing JSON!");
  FailOnce("social/read_message");
  Tap("_readButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  // The failed prize must not block the list: the next message is already open and can be deleted.
  // The prize itself is still unpaid and is collected at the end, after the inbox has been opened
  // anew.
  WaitFor("_deleteMessageButton");
  TapTwice("_deleteMessageButton", "social/delete_message_by_user");
  Tap("giftsTab");
  TapTwice("_collectAllButton", "coupon/collect_gift");
  TapTwice("_sendAllButton", "coupon/send_gift", desk::Fault::Broken());
  FailOnce("social/delete_friend", desk::Fault::Broken());
  Tap("_editButton");
  Tap("_modeEdit");
  Tap("yes");
  WaitForPopup("REFUSAL_POPUP");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Close();

  // This time the inbox itself cannot be loaded. The refusal takes its place, and once that is
  // answered no half-open pop-up may remain that would keep the next opening away.
  FailOnce("coupon/get_inbox", desk::Fault::Broken());
  Provoke("Received Response Error On Get Inbox Data Request");
  Tap("InboxButton/btn");
  WaitForPopup("REFUSAL_POPUP");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
  OpenAgain("updatesTab");
  auto before = desk::Coins(Player());
  Tap("_readButton");
  WaitFor("_noMessagesPanel");
  EXPECT_GT(desk::Coins(Player()), before) << "the prize whose reading failed";
  Close();
}

TEST_F(Inbox, WhatIsUnderWayCountsAfterItHasClosedAndAfterANewLogin) {
  Open("giftsTab");
  // Four seconds are enough for the inbox to be closed and opened again before the answer comes.
  // Collecting the rest must neither pay the first gift twice nor leave it out, hence five on the
  // label and five on the server.
  server.Misbehave("coupon/collect_gift", desk::Fault::Delay(4).Times(1));
  Tap("friends/_collectButton");
  Close();
  OpenAgain("giftsTab");
  Tap("_collectAllButton");
  WaitUntil("all are collected", [&] { return game.Read("collected/label") == "5 / 50"; });
  EXPECT_EQ(Player()["giftsCollected"].Size(), 5u);

  Tap("updatesTab");
  server.Misbehave("social/read_message", desk::Fault::Delay(1).Times(1));
  Tap("_readButton");
  // The break cuts off a prize whose answer is still on its way. After the new login a pop-up
  // tells of it, and the inbox must offer just the other message, whose reading empties the list.
  TakeBreak(601);
  Tap("UntoldPrizesPopup(Clone)/panel/answer");
  WaitForLobby();
  OpenAgain("updatesTab");
  Tap("_readButton");
  WaitFor("_noMessagesPanel");
  Close();
}

TEST_F(Inbox, WhatIsPaidIsGoneAlsoInAnInboxThatWasOpenedAnew) {
  Open("updatesTab");
  // The faults are used up in order: the first reading gets no answer, the second gets one after
  // two seconds. Each is copied since the list's elements are const and Times is called on a fresh
  // Fault.
  for (auto& fault : {desk::Fault::Silence(), desk::Fault::Delay(2)})
    server.Misbehave("social/read_message", desk::Fault(fault).Times(1));
  Tap("_readButton");
  Close();
  OpenAgain("updatesTab");
  // The reopened inbox cannot know yet that the prize is paid and offers it again. The second tap
  // shows the waiting sign, and the late answer has to turn the button to OK, not to a second
  // payment.
  EXPECT_EQ(game.Read("_readButton"), "Collect");
  Tap("_readButton");
  WaitFor("_readButton/WaitingSign(Clone)", 3);
  WaitForText("_readButton", "OK");

  Tap("giftsTab");
  server.Misbehave("coupon/collect_gift", desk::Fault::Silence().Times(1));
  Tap("_collectAllButton");
  Close();
  OpenAgain("giftsTab");
  EXPECT_EQ(game.Read("collected/label"), "0 / 50");
  // No second tap is made: the label has to go from 0 to 5 by itself once the lost request is
  // cleared up.
  WaitForText("collected/label", "5 / 50");

  Tap("inviteTab");
  server.Misbehave("coupon/collect_friends_invite_rewards", desk::Fault::Silence().Times(1));
  Tap("button_collectRewards");
  Close();
  OpenAgain("inviteTab");
  // Measured after the inbox was reopened, with nothing tapped since, so a rise can come only from
  // the request made before it was closed.
  auto before = desk::Coins(Player());
  WaitUntil("they are paid", [&] { return desk::Coins(Player()) > before; });
  Run(1);
  if (game.Shows("button_collectRewards")) {  // on a slow line the page may have asked after that
    Provoke("There is no gift to collect");
    Tap("button_collectRewards");
  }
  WaitFor("button_inviteShare");
  Close();
}

// Starts with two messages; the letter makes three and the gift from the push makes four. Neither
// may move the player away from the announcement being read, which its title proves.
TEST_F(Inbox, ALetterThatComesMeanwhileJoinsTheListWhileThePlayerReadsOn) {
  Open("updatesTab");
  Tap("InboxAnnouncementLine(Clone)");
  std::string reading = game.Read("_titleText");
  casino->TellNews("letter", Json::Object{{"title", "News"}});
  auto lines = [] { return World::FindAll<Features::NewInbox::UpdatesTabMessageItem>().size(); };
  WaitUntil("the letter", [&] { return lines() == 3; });
  // Raises the event that a tap on a notification would raise, carrying the gift's code with it.
  NotificationService::Get().OnPushClicked.Raise({{"gift_coupon", "spring"}});
  WaitUntil("the push's gift", [&] { return lines() == 4; });
  EXPECT_EQ(game.Read("_titleText"), reading);
  Close();
}

TEST_F(Inbox, OfHundredsOfLettersThoseNearbyHaveARow) {
  Prepare(Veteran({"inbox"}));
  for (int letter = 1; letter <= 500; ++letter)
    desk::Append(Player()["messages"],
                 Json::Object{{"id", Format("old-{0}", letter)}, {"title", "News"}, {"couponSource", "letter"}});
  Start();
  OpenAgain("updatesTab");
  auto lines = [] { return World::FindAll<Features::NewInbox::UpdatesTabMessageItem>().size(); };
  EXPECT_LT(lines(), 40u);
  auto list = World::FindFirst<Features::NewInbox::UpdatesTabMessageItem>()->GetInParents<ScrollView>();
  // Each jump to the bottom must make further rows appear until there are at least 500. ASSERT_GT
  // leaves the test when a jump adds none; with an EXPECT the loop would then run forever.
  for (auto before = lines(); before < 500; before = lines()) {
    list->SetVertical(0);
    Run(0.1);
    ASSERT_GT(lines(), before);
  }
  Close();
}

TEST_F(Inbox, APrizeCountsThoughThePlayerHasTurnedToAnotherTab) {
  Open("updatesTab");
  auto before = desk::Coins(Player());
  // The delay lets the other tab open before the answer arrives, so the payment must reach the
  // balance without the page that asked for it.
  server.Misbehave("social/read_message", desk::Fault::Delay(1).Times(1));
  Tap("_readButton");
  Tap("inviteTab");
  WaitUntil("it is paid", [&] { return desk::Coins(Player()) > before; });
  WaitUntil(
      "it shows", [&] { return ShownBalance() == std::to_string(desk::Coins(Player())); }, 5);
  Close();
}

TEST_F(Inbox, ItOpensOnceItsPackageCanBeHad) {
  Provoke("NEW_INBOX");
  Prepare(Veteran({"inbox"}));
  // The package stays refused until Behave, so the first opening has to give up by itself and
  // clear its mark of being under way. If that mark remained, the second call could find an
  // opening in progress and do nothing.
  server.Misbehave("packages/NEW_INBOX", desk::Fault::Refusal(500));
  Start();
  Provoke("OpenNewInboxCommand: Failed To Download Bundle");
  Features::NewInbox::OpenInbox(true, false);
  WaitUntil(
      "it gives up", [] { return !PopupOpener::IsOpening("NEW_INBOX"); }, 40);
  EXPECT_THAT(errors, testing::Contains(HasSubstr("Failed To Download Bundle")));
  server.Behave();
  Features::NewInbox::OpenInbox(true, false);
  WaitForPopup("NEW_INBOX");
  Close();
}

TEST_F(Inbox, ItsAdvertClosesItAndPays) {
  Open("updatesTab", {"inbox", "adverts"});
  EXPECT_THAT(game.Read("InboxWatchAd(Clone)/_text"), testing::MatchesRegex("Watch a Video and get [0-9].* Coins"));
  Tap("InboxRewardLine(Clone)");
  Tap("_readButton");
  WaitFor("_watchAdButton");
  EXPECT_THROW(game.Tap("_watchAdButton"), std::runtime_error) << "the second tap on the prize";
  auto before = desk::Coins(Player());
  Tap("_watchAdButton");
  WaitForPopup("COLLECT_AD_REWARD_POPUP");
  Tap("CollectAdRewardPopup(Clone)/panel/_collectButton");
  WaitForNoPopup();
  EXPECT_GT(desk::Coins(Player()), before);
}

TEST_F(Inbox, WhatWasReadWithoutAConnectionIsNotNewTheNextTime) {
  Open("updatesTab");
  FailOnce("social/set_message_displayed", desk::Fault::CutOff());
  Tap("InboxRewardLine(Clone)");
  // The first report of the reading was cut off, so the server's mark can come only from a further
  // attempt, made while the inbox is open.
  WaitUntil(
      "the mark", [this] { return Player()["messages"][0]["isDisplayed"].Bool(); }, 5);
  Close();
}

TEST_F(Inbox, APrivateMessageIsShownWithoutItsEntities) {
  Open("updatesTab");
  Close();
  auto message = std::make_shared<objectLogic::Message>();
  // Covers named, decimal and hexadecimal entities. Decoding goes over the text once: &amp;lt;
  // becomes &lt; and not a bare <, and the unknown &what; stays as it was written.
  message->mobileDesc = "Tom &amp; Zo&#235; say &quot;hi&#x21;&quot; &amp;lt; &what;";
  OpenPopupFromPackage({.package = AssetBundleControllerType::NEW_INBOX,
                        .templateName = "PrivateMessagePopup",
                        .request = Popup::New()->WithName("PRIVATE_MESSAGE")->WithData(message)});
  WaitForPopup("PRIVATE_MESSAGE");
  EXPECT_EQ(game.Read("MessageText"), "Tom & Zoë say \"hi!\" &lt; &what;");
  Tap("MessageBg/close");
  WaitForNoPopup();
}

TEST_F(Inbox, TheTicketThatLiesOpenCountsAsReadAndNobodyNeedsFriends) {
  Prepare(Veteran({"inbox"}));
  // Replaces the whole answer by one ticket, with no friends and no other messages in it. The
  // inbox must open all the same, and its count of one can come from nothing but that ticket.
  casino->On("coupon/get_inbox", [](auto&, auto&) {
    Json ticket = Json::Object{{"id", "ticket-1"}, {"title", "My coins"}, {"date", desk::DateText(desk::Now())}};
    return Json::Object{{"inboxData", Json::Object{{"zendeskMessages", Json::List{ticket}}}}};
  });
  casino->On("social/get_zendesk_ticket_comments", [](auto&, auto&) { return Json::Object{}; });
  FailOnce("social/get_zendesk_ticket_comments", desk::Fault::Silence());
  Start();
  OpenAgain("updatesTab");
  // Longer than the game should hold a player for the thread that never answers: just the inbox
  // itself may be open. The ticket still counts as unread until its tab is shown, and then no
  // more.
  Run(12);
  EXPECT_EQ(NamesOfPopups().size(), 1u) << "nobody waits for the thread";
  EXPECT_EQ(GameState::user->GetRelevantMessageCounter(), 1);
  Tap("supportTab");
  EXPECT_EQ(GameState::user->GetRelevantMessageCounter(), 0);
  WaitFor("copyThread");
  Close();
}

TEST_F(Inbox, WhatSupportHasGotIsNotSentAgainThoughItsAnswerWasLost) {
  Provoke("SendMessageToSupport() -> Error Received");
  Open("supportTab");
  constexpr const char* Comments = "social/get_zendesk_ticket_comments";
  auto tapInVain = [this](const char* button, const char* endpoint) {
    FailOnce(endpoint);
    Tap(button);
    Tap("NetworkErrorPopup(Clone)/panel/answer");
  };
  // Runs the same course for a new ticket and for a reply. The text reaches support but its answer
  // is lost; the next send first looks up whether it arrived, and that look-up fails as well; the
  // third finds it. The sending endpoint must have been asked once.
  for (auto [button, endpoint, whereItLies] :
       {std::tuple{"newTicket", "social/send_ticket_to_support", "coupon/get_inbox"},
        {"_replyButton", "social/replay_zendesk_ticket", Comments}}) {
    Tap(button);
    if (game.Shows("_titleInput")) {
      Tap("_titleInput");
      game.Type("My coins");
    }
    Tap("_bodyInput");
    game.Type("Where are they?");
    server.Misbehave(endpoint, desk::Fault::CutOff().Times(1));
    Tap("send");
    Tap("NetworkErrorPopup(Clone)/panel/answer");
    tapInVain("send", whereItLies);
    Tap("send");
    WaitFor("OwnComment(Clone)");
    EXPECT_EQ(server.Asked(endpoint).size(), 1u);
  }
  // Two texts from the player and an answer to each make four; a text sent twice would have made
  // more.
  EXPECT_EQ(Player()["tickets"][0]["comments"].Size(), 4u);
  tapInVain("InboxTicketLine(Clone)", Comments);
  Close();
}

TEST_F(Inbox, ATicketThatWasSentBeforeALongBreakIsNoDraftForTheNext) {
  Open("supportTab");
  Tap("newTicket");
  Tap("_titleInput");
  game.Type("My coins");
  Tap("_bodyInput");
  game.Type("Where are they?");
  server.Misbehave("social/send_ticket_to_support", desk::Fault::Delay(3).Times(1));
  Tap("send");
  // The break must not begin before support has the ticket, yet must come before the delayed
  // answer, so that the client leaves without knowing that its draft has been sent.
  WaitUntil("support to have it", [this] { return Player()["tickets"].Size() == 1; });
  TakeBreak(601);
  WaitForLobby();
  OpenAgain("supportTab");
  Tap("_premiumSupportButton");
  Tap("newTicket");
  EXPECT_EQ(game.Read("_titleInput/text") + game.Read("_bodyInput/text"), "");
  Close();
}

TEST_F(Inbox, ATicketGoesOutWithItsPictureAndIsAnswered) {
  // The picture is SVG text saved under a .png name. What matters is that the upload carries these
  // very bytes with the file's name and type.
  const std::string Picture =
      R"(<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30"><circle cx="20" cy="15" r="14" fill="gold"/></svg>)";
  auto gallery = std::make_shared<Gallery>();
  gallery->picture = Files::DataFolder() + "shot.png";
  Files::WriteSafely(gallery->picture, Picture);
  ShareService::Replace(gallery);
  Provoke("SendMessageToSupport() -> Error Received");
  Open("supportTab");
  Tap("newTicket");
  // Sent while still empty: the form has to ask for a title and make no request.
  Tap("send");
  EXPECT_THAT(game.Read("_titleInput/text"), HasSubstr("Add title"));
  Tap("_titleInput");
  game.Type("My coins");
  Tap("_bodyInput");
  // The unclosed tag must be treated as plain text, so the clipboard and the thread both have to
  // give it back exactly as typed.
  game.Type("Where are <b>they?");
  Tap("copyText");
  EXPECT_EQ(game.Read("copyText"), "COPIED");
  EXPECT_EQ(Device::Clipboard(), "Where are <b>they?");
  Tap("attach");
  Look("compose");
  FailOnce("social/send_ticket_to_support");
  Tap("send");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Tap("send");
  WaitFor("comments/_collectButton");
  Run(0.5);
  Look("thread");
  EXPECT_EQ(World::Find("comments")->Get<ScrollView>()->Position().y, 0) << "the last answer is in sight";
  // Looks at the second request, as the first was refused. The retry must therefore carry the
  // picture again and not just the text.
  EXPECT_THAT(server.Asked("social/send_ticket_to_support").at(1).body,
              HasSubstr("filename=\"shot.png\"\r\nContent-Type: image/png\r\n\r\n" + Picture));
  EXPECT_EQ(game.Read("OwnComment(Clone)/_bodyText"), "Where are <b>they?");
  EXPECT_FALSE(game.Shows("InboxTicketLine(Clone)/_messageNotReadLight"));
  Tap("_viewButton");
  WaitFor("_largeImage");
  Look("picture");
  Tap("closePicture");
  FailOnce("social/collect_zendesk_ticket_comment_rewards");
  Tap("comments/_collectButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Tap("comments/_collectButton");
  WaitUntil("it is collected", [&] { return game.Read("comments/_collectButton") == "Collected"; });
  for (const char* reply : {"Thanks", "One more thing"}) {
    Tap("_replyButton");
    Tap("_bodyInput");
    game.Type(reply);
    // The first reply is sent and, with its answer, brings the thread from two comments to four.
    // The second is then typed but not sent, which leaves an open draft that the late thread of
    // the first must not replace.
    if (Player()["tickets"][0]["comments"].Size() == 4) break;
    Tap("send");
    WaitFor("_messageSentObject");
    Tap("InboxTicketLine(Clone)");
  }
  Run(4);
  EXPECT_TRUE(game.Shows("_bodyInput")) << "the thread of the first reply would take its place";
  Close();
}

TEST_F(Inbox, ALostPictureOfATicketHoldsNobodyUpForLong) {
  PrepareTicketWith(Json::Object{{"file_name", "Your picture"}, {"content_url", server.Address() + "support/lost"}});
  server.Misbehave("support/lost", desk::Fault::Silence());
  Start();
  OpenAgain("supportTab");
  WaitFor("SupportComment(Clone)");
  // Eleven seconds go by with the picture still silent; after that the inbox must respond to its
  // close button as usual.
  Run(11);
  Close();
}

TEST_F(Inbox, APictureThatIsGoneSaysSo) {
  PrepareTicketWith(Json::Object{{"file_name", "Your picture"}, {"content_url", server.Address() + "support/gone"}});
  server.Misbehave("support/gone", desk::Fault::Refusal(404));
  Start();
  OpenAgain("supportTab");
  Tap("_viewButton");
  WaitForPopup("REFUSAL_POPUP");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Close();
}

TEST_F(Inbox, ALatePictureOfATicketCoversNoOtherTab) {
  // Both pictures are served, but the large one comes 13 seconds late while its small version is
  // there for the thread at once. The player turns to another tab meanwhile, and the 14 seconds of
  // waiting let the late picture arrive there. Closing works only if it has not covered that tab.
  for (const char* file : {"support/small", "support/large"})
    server.On(file, [](auto&, auto&) { return R"(<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>)"; });
  Json small = Json::Object{{"content_url", server.Address() + "support/small"}};
  PrepareTicketWith(
      Json::Object{{"content_url", server.Address() + "support/large"}, {"thumbnails", Json::List{small}}});
  server.Misbehave("support/large", desk::Fault::Delay(13).Times(4));
  Start();
  OpenAgain("supportTab");
  Tap("_viewButton");
  Tap("updatesTab");
  Run(14);
  Close();
}

}  // namespace

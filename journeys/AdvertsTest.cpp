/*
 * Plays adverts from the tap to the payment and checks what is paid when the network, the line or
 * the player gets in the way. A test sets the film with SetDeskAdverts and the server's faults
 * with Misbehave, taps an offer and collects. Coins are compared in the server's own Player(), and
 * the requests to Collect show how often the game asked. WatchedAdverts holds what is still owed
 * and outlasts a login, so some tests fill it before Start, as if an earlier program had ended too
 * soon.
 */
#include "desk/game/Albums.h"
#include "desk/game/Prizes.h"
#include "engine/content/Resources.h"
#include "engine/platform/OutsideServices.h"
#include "journeys/TopPopup.h"
#include "journeys/machines/MachineJourney.h"
#include "player/adverts/InboxWatchAd.h"
#include "player/adverts/VoraAdsService.h"
#include "records/BtnActionType.h"
#include "screens/Neighbours.h"
#include "services/GameUtils.h"
#include "shell/startup/GameManager.h"
#include "slots/engine/Slot.h"

using testing::ElementsAre;

namespace {

constexpr const char* Collect = "vorastore/collect_ads_placement";
constexpr const char* CollectButton = "CollectAdRewardPopup(Clone)/panel/_collectButton";
constexpr const char* SideButton = "WatchAdSideButton";

// The constructor only prepares the player, so a test can still change level, balance or debts
// before it starts the game.
class Adverts : public MachineJourney {
 protected:
  Adverts() { Prepare(Veteran({"adverts"})); }
  static VoraAdsService& Service() { return VoraAdsService::Instance(); }
  void StartWithAdverts() {
    Start();
    WaitFor(SideButton);
  }
  void RefreshAdverts() {
    // Shared with the listener, which stays registered after this method has returned; a plain
    // local would be gone by the next refresh.
    auto areThere = std::make_shared<bool>(false);
    Service().OnAdsRefreshedPlacements.AddListener([areThere] { *areThere = true; });
    Service().RequestAdsFromServer();
    WaitUntil("the adverts", [&] { return *areThere; });
    Run(0.5);  // they are loaded
  }
  void TapSideButton() { Tap(std::string(SideButton) + "/Button"); }
  std::vector<std::string> ReportedSteps() {
    std::vector<std::string> steps;
    // The batch is named in the loop's own initialiser so that it lives as long as the references
    // to its events. An event without an st3 is listed as "click".
    for (const auto& request : server.Asked("player/client_events"))
      for (const Json batch = request.Record(); const Json& event : batch["events"].Elements())
        if (event["data"]["st1"].Text() == "ads_monetization")
          steps.push_back(event["data"]["st3"].IsNull() ? "click" : event["data"]["st3"].Text());
    return steps;
  }
};

TEST_F(Adverts, AWatchedAdvertPaysOnceAndComesBackAfterItsRest) {
  StartWithAdverts();
  // The levels come after the offer was made: the pay must stay at the 30 million that the button
  // shows.
  desk::Add(Player()["level"], 60);
  Look("side_button");
  EXPECT_THAT(game.Read(std::string(SideButton) + "/_rewardText"), testing::StartsWith("30"));
  TapSideButton();
  WaitFor("countdown");
  EXPECT_TRUE(GameManager::BlockPauseTimeOut);
  Look("advert");
  WaitForPopup("COLLECT_AD_REWARD_POPUP");
  EXPECT_FALSE(game.Shows("_singleAvailablePrizeContainer")) << "coins need no cell";
  server.Misbehave(Collect, desk::Fault::Delay(3).Times(1));
  Tap(CollectButton);  // which asks after its press animation
  Run(0.25);
  // Asks a second time while the tapped request is under way; only one may reach the server. The
  // delay of 3 seconds leaves time to see the waiting sign.
  Service().CollectRewards();
  Run(1);
  Look("waits");
  EXPECT_TRUE(game.Shows("WaitingSign(Clone)"));
  WaitForNoPopup();
  EXPECT_EQ(server.Asked(Collect).size(), 1);
  EXPECT_EQ(desk::Coins(Player()), 2'530'000'000) << "what the button has promised, though levels have come since";
  EXPECT_FALSE(GameManager::BlockPauseTimeOut);
  EXPECT_FALSE(game.Shows(SideButton));
  EXPECT_THAT(ReportedSteps(), ElementsAre("click", "applicable", "view_ad_started", "view_ad_completed",
                                           "view_collect_popup", "collect_reward"));
  // Stays under the 605 seconds that bring a login in the tests below, so the button must come
  // back without one.
  TakeBreak(595);
  WaitFor(SideButton);
}

TEST_F(Adverts, OneThatIsClosedEarlyOrFailsPaysNothingAndLeavesTheGameRunning) {
  StartWithAdverts();
  int failures = 0;
  Service().ViewingAdFailed.Add([&] { ++failures; });
  // Each way to fail raises ViewingAdFailed once: closing early makes 1, and a film that can't be
  // shown makes 2 and also brings a refusal.
  TapSideButton();
  Tap("closeAdvert");
  EXPECT_EQ(failures, 1);
  EXPECT_FALSE(GameManager::BlockPauseTimeOut);

  Provoke("Error showing ad!");
  SetDeskAdverts(DeskAdvert::FailToShow);
  Run(4);
  TapSideButton();
  WaitForPopup("REFUSAL_POPUP");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  EXPECT_EQ(failures, 2);
  EXPECT_FALSE(GameManager::BlockPauseTimeOut);
  EXPECT_TRUE(server.Asked(Collect).empty());
}

TEST_F(Adverts, IsPaidWheneverTheNetworkTellsOfItsReward) {
  StartWithAdverts();
  auto before = desk::Coins(Player());
  for (auto [reward, secondsLate] :
       {std::pair(DeskAdvert::RewardEarly, 0.), {DeskAdvert::RewardLate, 0.2}, {DeskAdvert::RewardLate, 100.}}) {
    SetDeskAdverts(reward, secondsLate);
    // Ends the rest on the server's side, so that the next film can be had at once; the game
    // learns of it by asking again.
    Player()["advertsRestUntil"] = {};
    Service().RequestAdsFromServer();
    WaitFor(SideButton);
    TapSideButton();
    Run(4);
    EXPECT_FALSE(reward == DeskAdvert::RewardLate && GameManager::BlockPauseTimeOut);
    Tap(CollectButton, 110);
    WaitForNoPopup();
    // The expectation grows with the loop: 30, 60, then 90 million above the start. A film paid
    // twice would spoil this or the next comparison.
    EXPECT_EQ(desk::Coins(Player()), before += 30'000'000) << secondsLate;
    ExpectServersBalance();
  }
  EXPECT_EQ(server.Asked(Collect).size(), 3);
}

TEST_F(Adverts, OneWhoseEndIsNeverToldBlocksNothing) {
  StartWithAdverts();
  SetDeskAdverts(DeskAdvert::NoEnd);
  TapSideButton();
  Run(4);
  TakeBreak(20);
  Run(6);
  EXPECT_FALSE(GameManager::BlockPauseTimeOut);
  TapSideButton();
  Run(4);
  // Counted while a film without an end is on, so that the wait below needs a new login, which the
  // open film mustn't hold up.
  auto logins = Player()["logins"].Int();
  TakeBreak(26 * 3600);
  WaitUntil("the next login", [&] { return Player()["logins"].Int() > logins; });
  WaitForLobby();
}

// The first film's reward is late, which looks as if it had been closed early, so the player watches another.
TEST_F(Adverts, TwoFilmsOfOnePlaceAreBothPaidAndTheSecondOnlyAfterTheRest) {
  enum class Meanwhile { Plays, LogsIn, ClosesThePage };
  struct Case {
    double secondsLate;  // the second film ends after some 5
    Meanwhile meanwhile = Meanwhile::Plays;
  };
  StartWithAdverts();
  for (auto [secondsLate, meanwhile] : {Case{3}, Case{20}, Case{3, Meanwhile::LogsIn}, Case{20, Meanwhile::LogsIn},
                                        Case{3, Meanwhile::ClosesThePage}}) {
    SCOPED_TRACE(fmt::format("{} seconds late, {}", secondsLate, int(meanwhile)));
    auto before = desk::Coins(Player());
    // Counts films since the start of the case, so a second expect(1) after 20 seconds shows that
    // the other film hasn't been paid yet.
    auto expect = [&](int films) {
      WaitUntil("the reward", [&] { return desk::Coins(Player()) == before + films * 30'000'000; });
    };
    SetDeskAdverts(DeskAdvert::RewardLate, secondsLate);
    TapSideButton();
    Run(3.5);
    SetDeskAdverts(DeskAdvert::Play);
    TapSideButton();
    WaitFor(CollectButton);
    if (meanwhile == Meanwhile::ClosesThePage)
      PopupManager::removeAllPopupAndCloseCurrent();
    else
      Tap(CollectButton);
    expect(1);
    Run(20);
    EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
    EXPECT_FALSE(game.Shows(SideButton));
    expect(1);
    // 605 seconds bring a login, which pays the second film without a tap; 590 don't, and the
    // player has to collect it.
    TakeBreak(meanwhile == Meanwhile::LogsIn ? 605 : 590);
    if (meanwhile != Meanwhile::LogsIn) Tap(CollectButton, 75);
    WaitForLobby();
    expect(2);
    WaitForNoPopup();
    // The next case begins with a tap on the side button, so the rest after the second payment has
    // to be over first.
    TakeBreak(599);
    WaitFor(SideButton);
    ExpectServersBalance();
  }
}

// A login ends the program's knowledge of it as a closed program does, but for what lies on the device.
TEST_F(Adverts, WhoLeavesOnTheThanksIsPaidByTheNextLogin) {
  StartWithAdverts();
  auto before = desk::Coins(Player());
  TapSideButton();
  WaitFor(CollectButton);
  // Holds until Behave, so the reward is still unpaid when the player leaves. The second break
  // then shows that a later login doesn't pay it again.
  server.Misbehave(Collect, desk::Fault::Silence());
  TakeBreak(3 * 3600);
  Run(4);
  server.Behave();
  WaitForLobby();
  WaitUntil("the reward", [&] { return desk::Coins(Player()) == before + 30'000'000; });
  ExpectServersBalance();
  TakeBreak(3 * 3600);
  WaitForLobby();
  Run(5);
  EXPECT_EQ(desk::Coins(Player()), before + 30'000'000) << "once";
}

TEST_F(Adverts, ARewardWhoseAnswerWasLostWithTheProgramIsPaidOnce) {
  WatchedAdverts::Keep({.player = static_cast<int>(Player()["guid"].Int()),
                        .adsItemId = 57,
                        .currentAdId = 12'345,
                        .placement = "lobby"});
  // The server has already paid this one, though the device still lists it as owed. The game asks
  // once and the balance stays.
  Player()["advertsPaid"] = Json::List{12'345};
  auto before = desk::Coins(Player());
  StartWithAdverts();
  EXPECT_EQ(server.Asked(Collect).size(), 1);
  EXPECT_EQ(desk::Coins(Player()), before);
}

TEST_F(Adverts, SeveralThatAnEndedProgramOwesArePaidOneAfterTheOther) {
  constexpr int Owed = 4;
  // Ids 1, 3 and 4 share the lobby, 2 belongs to the inbox. The first login pays one of each
  // place, which makes 2; the others wait for the lobby's rest.
  for (int id = 1; id <= Owed; ++id)
    WatchedAdverts::Keep({.player = static_cast<int>(Player()["guid"].Int()),
                          .adsItemId = 60,
                          .currentAdId = id,
                          .placement = id == 2 ? "inbox" : "lobby",
                          .adUnitsID = "desk-rewarded"});
  auto paid = [&] { return Player()["advertsPaid"].Size(); };
  Start();
  WaitUntil("one of each place", [&] { return paid() == 2; });
  // 15 minutes are 900 seconds. The break of 605 and the 10 after it end before that; with the 595
  // of the loop's first round it is 1210, and the third can be paid.
  Player()["advertsRestUntil"] = Json::Object{{"lobby", desk::Now() + 15 * desk::Minute}};
  TakeBreak(605);  // so the next login comes too early
  WaitForLobby();
  Run(10);
  EXPECT_EQ(paid(), 2u);
  for (size_t next = 3; next <= Owed; ++next) {
    TakeBreak(595);
    Tap(CollectButton, 75);
    WaitUntil("the next one", [&] { return paid() == next; });
  }
  WaitUntil("the end", [] { return WatchedAdverts::Of(GameState::user->guid).empty(); });
}

TEST_F(Journey, TheAdvertsOfAGameThatWasGivenUpArePaidInTheOneThatIsKept) {
  Start(Veteran({"adverts", "two-profiles"}));
  WatchedAdverts::Keep({.player = GameState::user->guid, .adsItemId = 57, .currentAdId = 12'345, .placement = "lobby"});
  // Silence keeps the advert owed across the change of profile. It was kept under the first
  // player's guid and must be found under 2002 afterwards.
  server.Misbehave(Collect, desk::Fault::Silence());
  neighbours::logInWithSocialNetwork();
  WaitForPopup("CHOOSE_PROFILE");
  Tap("socialCard/apply");
  WaitUntil("the other game", [] { return GameState::user->guid == 2002; });
  WaitForLobby();
  EXPECT_EQ(WatchedAdverts::Of(2002).size(), 1u) << "else the program's end would take it";
  server.Behave();
  WaitUntil("the reward", [&] { return WatchedAdverts::Of(2002).empty(); });
  EXPECT_EQ(Player()["advertsPaid"].Size(), 1u);
  Run(4);
  ExpectServersBalance();
}

TEST_F(Adverts, ALateAnswerBringsNoRestingOneBack) {
  StartWithAdverts();
  Run(3);
  // This list is asked for before the film and arrives when the button is already resting. The
  // loop looks each second, so even a short return of the button is caught.
  server.Misbehave("vorastore/get_ads_item", desk::Fault::Delay(9).Times(1));
  Service().RequestAdsFromServer();
  TapSideButton();
  Tap(CollectButton);
  WaitForNoPopup();
  for (int second = 0; second < 10; ++second, Run(1)) EXPECT_FALSE(game.Shows(SideButton)) << second;
}

TEST_F(Adverts, ASpinMayOfferTwoAndEachPaysItsOwn) {
  casino->OnDocument("advert placements", [](Json& placements, desk::Player&) {
    // Gives the level's prize an amount of its own, so that the two offers show different sums and
    // a mix-up would be seen.
    for (Json& each : placements.MakeList())
      if (each["placement"].Text() == "levelUp")
        desk::At(desk::At(each, "availablePrizes").MakeList()[0], "voraCoins") = 7'000'000;
  });
  // One spin is enough for level 49, a multiple of seven, and its big win brings the other offer.
  Player()["level"] = 48;
  Player()["experience"] = 1'000'000'000;
  StartAt(1101);
  Spin("big win");
  std::set<std::string> offers;
  for (int offer = 0; offer < 2; ++offer) {
    PlayUntil("the offer", [&] { return Shows("WATCH_AD_POPUP"); });
    Run(3.5);
    auto shown = game.Read("_rewardAmountText");
    offers.insert(shown);
    auto before = desk::Coins(Player());
    Tap("_watchAdButton");
    Tap(CollectButton);
    WaitUntil("its reward", [&] { return desk::Coins(Player()) > before; });
    EXPECT_EQ(ToText(desk::Coins(Player()) - before, "N0"), shown);
    Run(3);
  }
  EXPECT_EQ(offers.size(), 2);
  WaitForNoPopup();
}

TEST_F(Adverts, ARefusedRewardIsToldAndAClearedPopupStillPays) {
  StartWithAdverts();
  Provoke("Error collecting ad reward");
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_AD);
  // The rest is set on the server after the film was opened, so the collecting is refused. It
  // names dynamicAds alone, and the side button can still be used below.
  Player()["advertsRestUntil"] = Json::Object{{"dynamicAds", desk::Now() + desk::Hour}};
  Tap(CollectButton);
  WaitForPopup("REFUSAL_POPUP");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
  EXPECT_FALSE(GameManager::BlockPauseTimeOut);

  auto before = desk::Balance(Player());
  TapSideButton();
  WaitForPopup("COLLECT_AD_REWARD_POPUP");
  PopupManager::removeAllPopupAndCloseCurrent();
  WaitUntil("the reward", [&] { return desk::Balance(Player()) > before; });
}

TEST_F(Adverts, OneThatWasPaidWithoutAWordIsNotOfferedAgain) {
  StartWithAdverts();
  Provoke("Error parsing JSON");
  Provoke("Error collecting ad reward");
  // The answer can't be read, so the game doesn't learn from it what was paid. It must still take
  // the offer away.
  server.Misbehave(Collect, desk::Fault::Broken().Times(1));
  TapSideButton();
  Tap(CollectButton);
  WaitUntil("its rest", [&] { return !game.Shows(SideButton); });
}

TEST_F(Adverts, AnOfferThatHasGoneMeanwhileSaysSo) {
  StartWithAdverts();
  // The push empties the offers, but the button is still there to be tapped. Both it and the link
  // then meet the refusal.
  casino->Push("ads_item_update", Json::Object{});
  WaitForPushes();
  Run(1);
  TapSideButton();
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
  EXPECT_FALSE(game.Shows(SideButton));
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_AD);
  Tap("NetworkErrorPopup(Clone)/panel/answer");
}

TEST_F(Adverts, OneThatWasWatchedIsPaidOnceTheLineIsBack) {
  Provoke("Error collecting ad reward");
  Provoke("collect_ads_placement");
  StartWithAdverts();
  for (auto fault : {desk::Fault::Silence(), desk::Fault::CutOff()}) {
    Player()["advertsRestUntil"] = {};
    Service().RequestAdsFromServer();
    auto before = desk::Coins(Player());
    // Without Times the fault lasts until Behave, so repeated attempts fail too. The pop-up has to
    // close before that, and the coins are awaited after it.
    server.Misbehave(Collect, fault);
    WaitFor(SideButton);
    TapSideButton();
    Tap(CollectButton);
    WaitUntil(
        "the pop-up has closed", [this] { return !game.Shows(CollectButton); }, 60);
    server.Behave();
    WaitForNoPopup(60);
    WaitUntil(
        "its coins", [&] { return ShownBalance() == std::to_string(before + 30'000'000); }, 60);
    ExpectServersBalance();
  }
}

TEST_F(Adverts, ThoseThatAskFirstMayBeDeclined) {
  casino->OnDocument("advert placements", [](Json& placements, desk::Player&) {
    for (Json& each : placements.MakeList())
      if (each["placement"].Text() == "bigWin") desk::Append(desk::At(each, "availablePrizes"), desk::CoinsPrize(5));
  });
  StartWithAdverts();
  for (auto source : {AdSource::HourlyBonus, AdSource::LevelUp}) {
    Service().ShowAd(source);
    WaitForPopup("WATCH_AD_POPUP");
    Tap(OnTop("panel/close"));
    WaitForNoPopup();
    EXPECT_FALSE(VoraAdsModel::Instance().HasCurrentAd());
  }
  Service().ShowAd(AdSource::BigWin);
  WaitForPopup("WATCH_AD_POPUP");
  Tap("_watchAdButton");
  WaitForPopup("COLLECT_AD_REWARD_POPUP");
  // bigWin was given a second prize above, hence two children.
  EXPECT_EQ(World::Find("_multiPrizesTransformContainer")->ChildCount(), 2);
  Tap(CollectButton);
}

TEST_F(Adverts, APlayerWithoutCoinsIsOfferedOneAtTheMachine) {
  desk::SetBalance(Player(), 0);
  StartAt(1101);
  Tap("SpinBtn");
  WaitForPopup("WATCH_AD_POPUP");
  Tap("_watchAdButton");
  Tap(CollectButton);
  WaitUntil("the reward", [&] { return desk::Coins(Player()) > 0; });
}

TEST_F(Adverts, AutoSpinWaitsForTheEndOfOne) {
  StartWithAdverts();
  EnterMachine(1101);
  Run(2);
  HoldSpinButton();
  auto spins = [this] { return server.Asked("slot/spin").size(); };
  WaitUntil("the second spin", [&] { return spins() == 2; });
  WaitForReels();
  TapSideButton();
  WaitFor("countdown");
  size_t before = spins();
  // Auto spin is still switched on during the film. It must hold back here and go on by itself
  // once the reward is collected.
  Run(2.8);
  EXPECT_EQ(spins(), before);
  Tap(CollectButton);
  WaitUntil("the next spin", [&] { return spins() > before; });
  Slot::instance->SpinMode = SlotSpinMode::none;
  WaitForReels();
}

TEST_F(Adverts, EverySeventhLevelOffersOneAfterItsSpin) {
  Player()["level"] = 48;
  Player()["experience"] = 1'000'000'000;
  StartAt(1101);
  // A spin without a win, so that the offer comes from reaching level 49 and not from a big win.
  Spin("nothing");
  WaitForPopup("WATCH_AD_POPUP");
  auto before = desk::Balance(Player());
  Tap("_watchAdButton");
  Tap(CollectButton);
  WaitForNoPopup();
  EXPECT_GT(desk::Balance(Player()), before);
  Play("nothing");
}

TEST_F(Adverts, AnOfferThatIsTakenAfterAWhilePaysAllTheSame) {
  StartAt(1101);
  Spin("big win");
  PlayUntil("the offer", [&] { return Shows("WATCH_AD_POPUP"); });
  Run(150);
  auto before = desk::Balance(Player());
  Tap("_watchAdButton");
  Tap(CollectButton);
  WaitForNoPopup();
  EXPECT_GT(desk::Balance(Player()), before);
}

TEST_F(Adverts, InterstitialsKeepTheirPace) {
  StartWithAdverts();
  std::string shown;
  for (int back = 1; back <= 9; ++back) {
    // The sixth return comes three after the first film, yet too soon, hence its dash. The 15
    // minutes before the seventh clear the way, and the ninth shows a film again.
    if (back == 7) game.Time().Pass(15 * 60);
    RefreshAdverts();
    Service().CheckForBackToLobbyAd();
    Run(0.1);
    shown += game.Shows("countdown") ? "A" : "-";
    if (game.Shows("countdown")) Tap("closeAdvert");
    EXPECT_FALSE(GameManager::BlockPauseTimeOut);
  }
  EXPECT_EQ(shown, "--A-----A");
  EXPECT_TRUE(server.Asked(Collect).empty());
}

TEST_F(Adverts, WhatWasWonIsShownAfterTheOneOfTheWayHome) {
  Start(Veteran({"adverts", "envelopes"}));
  EnterMachine(1101);
  for (int back = 0; back < 3; ++back) {
    RefreshAdverts();
    // Two returns are counted by hand, and the tap on the back button makes the third, which shows
    // the film. The last round only loads an advert for it.
    if (back < 2) Service().CheckForBackToLobbyAd();
  }
  desk::SendEnvelopes(*casino, {14}, "slotsspins");
  Tap("_backButton");
  WaitFor("countdown");
  Run(2);
  EXPECT_FALSE(PopupManager::IsPopupDisplaying("OPEN_STAMPS_ENVELOPE"));
  WaitForPopup("OPEN_STAMPS_ENVELOPE");
  Tap("CloseButton");
  WaitForNoPopup();
}

TEST_F(Adverts, TheInboxsOfferGoesOnceItWasWatched) {
  StartWithAdverts();
  // The item is built from its template without the inbox around it. Its handle turns false once
  // the object is gone, which the last line relies on.
  auto item = Object::Copy(Resources::LoadTemplate("InboxWatchAd"), PopupManager::GetCanvas(PopupType::UI));
  bool isTold = false;
  item->Get<InboxWatchAd>()->AddViewingCompleteCallback([&] { isTold = true; });
  Run(0.1);
  Look("inbox_item");
  EXPECT_THAT(game.Read("InboxWatchAd(Clone)/_text"), testing::MatchesRegex("Watch a Video and get [0-9].* Coins"));
  Tap("_watchAdButton");
  Tap(CollectButton);
  EXPECT_TRUE(isTold);
  EXPECT_FALSE(item);
}

TEST_F(Adverts, LoadingBacksOffUntilItWorks) {
  SetDeskAdverts(DeskAdvert::FailToLoad);
  int attempts = 0;
  AdvertService::Get().OnLoadFailed.Add([&](AdvertKind kind, auto) { attempts += kind == AdvertKind::Rewarded; });
  Start();
  Run(30);
  // Failures of other kinds of advert aren't counted. Retrying every few seconds would exceed 5 in
  // this half minute, and giving up early would stay under 3.
  EXPECT_THAT(attempts, testing::AllOf(testing::Ge(3), testing::Le(5)));
  EXPECT_FALSE(game.Shows(SideButton));
  SetDeskAdverts(DeskAdvert::Play);
  WaitFor(SideButton, 65);
}

TEST_F(Journey, ConsentComesBeforeAnyAdvert) {
  Start(Newcomer({"adverts", "privacy"}));
  WaitForPopup("PRIVACY_POLICY");
  auto links = World::Find("descHyper")->Get<Text>()->Links();
  ASSERT_EQ(links.size(), 2);
  EXPECT_EQ(links[0].id + " " + links[1].id, "TERMS PRIVACY");
  server.Misbehave("player/privacy_authorization", desk::Fault::Refusal(500).Times(1));
  Provoke("OnRepsonseCompleted");
  Tap("acceptBtn");
  WaitForNoPopup();
  Run(2);
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty()) << "the next login asks again";
  // Each break of 1000 seconds brings a login. The first one asks for consent again, and only
  // after the second does the game ask for placements.
  TakeBreak(1000);
  server.Misbehave("player/privacy_authorization", desk::Fault::Silence().Times(1));
  Tap("acceptBtn", 40);
  WaitForNoPopup();
  Run(12);
  EXPECT_TRUE(server.Asked("vorastore/get_ads_item").empty());

  TakeBreak(1000);
  WaitUntil("the placements", [&] { return !server.Asked("vorastore/get_ads_item").empty(); });
  WaitForLobby();
}

}  // namespace

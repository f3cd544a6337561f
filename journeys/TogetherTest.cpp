// All features at once, as ./play has them: what comes up unasked, and a new player's first quarter of an hour.
#include "core/deviceType.h"
#include "desk/game/Gifts.h"
#include "desk/game/slots/Levels.h"
#include "desk/game/slots/Machine.h"
#include "engine/basics/Words.h"
#include "engine/content/PackageCache.h"
#include "engine/platform/Preferences.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/ScrollView.h"
#include "features/lounge/LoungeListener.h"
#include "features/pets/PetsService.h"
#include "journeys/Life.h"
#include "journeys/machines/MachineJourney.h"
#include "kit/AfterGifts.h"
#include "kit/PlayerWaits.h"
#include "player/balance/header.h"
#include "records/AssetBundleControllerType.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/PlayState.h"
#include "records/User.h"
#include "services/GameUtils.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "slots/engine/Slot.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "slots/tiles/LobbyStage.h"
#include "ui/PopupManager.h"

namespace {

using desk::At;
using testing::AnyOf, testing::Each, testing::ElementsAre, testing::IsEmpty, testing::IsSupersetOf, testing::Le;
using testing::SizeIs;
using testing::StartsWith, testing::UnorderedElementsAre;
using Names = std::vector<std::string>;

// Counted anew from each pop-up's creation and from each tap, so a pop-up that appears while
// another is being read puts the tap off again.
constexpr double SecondsToRead = 2;
constexpr const char* Wheel = "DAILY_FORTUNE_WHEEL";

// Maps each unlock level to a machine and takes the highest level not above the player's. With
// machines at levels 1, 5 and 9 and a player at 7, upper_bound finds 9 and the step back gives 5.
// Of machines that share a level, the last listed wins. Some machine must unlock at or below the
// given level, as there is nothing to step back to otherwise.
int NewestMachineAt(int level) {
  std::map<int, int> byLevel;
  for (auto& machine : desk::slots::Machine::All()) byLevel[machine->about.unlockLevel] = machine->about.id;
  return std::prev(byLevel.upper_bound(level))->second;
}

// A player who reads each pop-up, takes what is free and closes the rest. He buys nothing, even where his tap has
// missed a close button that was still coming in.
class Together : public MachineJourney {
 protected:
  // Listening starts with the fixture, before a test calls Start, so what comes up at the very
  // first login is in the list too.
  Together() {
    PopupManager::OnPopupDataCreated.Add([this](PopupBase& popup) {
      _met.push_back(popup.popupName);
      _nextTap = Clock::Steady() + SecondsToRead;
    });
  }

  // Asking empties the list. Calls that drop the result do so on purpose: what came before shall
  // not count in the next expectation.
  Names Met() { return std::exchange(_met, {}); }  // since it was last asked
  static bool IsPopupUp() { return PopupManager::CheckForExitingPopupsCount() > 0; }

  // Plays on in steps of a quarter of a second and answers pop-ups between them, whereas a bare
  // Run leaves them untouched. The work comes before the step, so even Watch(0.25) looks once.
  void Watch(double seconds) {
    for (double end = Clock::Steady() + seconds; Clock::Steady() < end; Run(0.25)) {
      auto up = World::FindAll<PopupBase>();
      // Nameless pop-ups can be parts of a named one. Counted here, they would make a single page
      // look like two.
      std::erase_if(up, [](auto& popup) { return popup->popupName.empty() || popup->IsDestroyed(); });
      // Stacked is a set of names, so two pop-ups of the same name leave one entry, as the wheel
      // and its summary do.
      if (up.size() > 1)
        for (auto& popup : up) stacked.insert(popup->popupName);
      if (Clock::Steady() >= _nextTap) AnswerPopup();
    }
  }
  // The condition is asked again after each quarter of a second, while pop-ups are being answered.
  // The closing WaitUntil has no time left to wait: it judges the outcome under the name given in
  // what.
  void WatchUntil(const std::string& what, const std::function<bool()>& condition, double seconds = 120) {
    for (double end = Clock::Steady() + seconds; !condition() && Clock::Steady() < end;) Watch(0.25);
    WaitUntil(what, condition, 0);
  }
  // Returns once more than four seconds have passed in a row without a pop-up, without something
  // the player waits for and, at a machine, with the reels at rest. Each busy moment moves busyAt
  // forward: if the last page goes at second 10, peace comes just after second 14. Two pages with
  // a shorter gap between them are therefore both met within one call.
  void Settle() {
    double busyAt = Clock::Steady();
    WatchUntil(
        "peace",
        [&] {
          bool isPageComing = PopupManager::AnyPopupsLeft() || PlayerWaits::DoesAny();
          // Rest is asked about just where there is a machine; in the lobby the pages alone
          // decide.
          if (isPageComing || (Slot::instance && !IsAtRest())) busyAt = Clock::Steady();
          return Clock::Steady() - busyAt > 4;
        },
        300);
  }

  // Replaces the whole squads record, so nothing of an earlier event remains. The end lies 49
  // hours ahead, which leaves a day to run after a night of 25 hours. Names met so far are
  // dropped, so the next Met tells of what follows.
  void LetSquadsBegin() {
    Met();
    Player()["squads"] =
        engine::Json::Object{{"counter", 1}, {"ends", desk::Now() + 2 * desk::Day + desk::Hour}, {"hasWaited", true}};
  }
  // Gives the squads and the quest the same end. The caller has to stay away longer than the given
  // time for both to be over on return: a day goes with a break of 25 hours, an hour with one of
  // two. The squads record is replaced, while the quest keeps all but its end.
  void LetSquadsAndQuestEndIn(std::int64_t time) {
    Met();
    Player()["squads"] = engine::Json::Object{{"ends", desk::Now() + time}, {"points", 300}, {"isPlaced", true}};
    At(Player()["quest"], "ends") = desk::Now() + time;
  }

  // Needs a machine. Auto-spin may stop on the way, for instance for a page, so the button is held
  // again whenever the reels rest and no spin mode is on.
  void AutoSpinUntil(double end) {
    for (; Clock::Steady() < end; Watch(0.25))
      if (IsAtRest() && Slot::instance->SpinMode == SlotSpinMode::none) HoldSpinButton();
    // Has to come before Settle, since reels that keep spinning would never give it its four quiet
    // seconds.
    Slot::instance->SpinMode = SlotSpinMode::none;
    Settle();
  }
  // Leads through the lobby when the player is at a machine, even if it is the same one. A second
  // GoTo(1101) is thus one way home and back, and what the way home brings is answered by the
  // first Settle, before the machine is entered.
  void GoTo(int id) {
    if (Slot::instance) LeaveMachine();
    Settle();
    Look("on_the_way");
    EnterMachine(machine = id);
    Settle();
    Look("machine");
  }

  // Asks what a tap at the thing's place would hit and climbs from there through the parents. A
  // label on a button counts as the button, while something that covers it leads elsewhere and
  // gives false, as does an empty place.
  bool IsUnderFinger(const Object& thing) {
    auto hit = Input::ObjectAt(game.ScreenPlaceOf(thing));
    while (hit && hit.Get() != &thing) hit = hit->Parent();
    return hit != nullptr;
  }

  // A gallery with all its pages.
  static std::vector<std::string> MachinesInSight() {
    // The corners of the screen are turned into world places, because the tiles' boxes are
    // compared in world coordinates.
    Box screen{ScreenToWorld({}), ScreenToWorld(Screen::Size())};
    std::vector<std::string> machines;
    for (auto& item : LobbyStage::Instance->GetSlotsContainer()->Children()) {
      // What overlaps the screen even partly stays in. Ids are listed as often as they are seen,
      // which lets the caller find doubles.
      if (item->place.WorldBox().Intersect(screen).IsEmpty()) continue;
      for (auto& tile : item->GetAllInChildren<LobbySlotIcon>()) machines.push_back(tile->GetSlotId());
    }
    return machines;
  }

  // Grows through the whole test and isn't emptied by Met.
  std::set<std::string> stacked;  // pop-ups that were up together with another

 private:
  // Ranks a button by the first word of the list that its name contains: "leave" gives 9,
  // "collect" 7, "close" 3, "later" 1 and a name with none of them 0. The order of the list
  // decides, not the order within the name, so "CloseAndCollect" gets 7. Gifts are thereby taken
  // before a page is closed.
  static int Appeal(const Button& button) {
    static const Names words{"leave", "skip", "collect", "claim", "accept", "spin", "close", "exit", "later"};
    std::string name = SmallLetters(button.Name());
    return static_cast<int>(words.end() -
                            std::ranges::find_if(words, [&](auto& word) { return name.find(word) != name.npos; }));
  }

  static bool IsInPopup(const Object& thing) {  // a pop-up may have nameless ones of its own
    auto popup = thing.GetInParents<PopupBase>();
    // Climbs from a nameless pop-up to the one around it until a name is found. The search goes on
    // from the parent, so it can't stop at the same pop-up again. A nameless one with nothing
    // around it doesn't count.
    while (popup && popup->popupName.empty() && popup->GetObject().Parent())
      popup = popup->GetObject().Parent()->GetInParents<PopupBase>();
    return popup && !popup->popupName.empty();
  }

  // What has been tapped in vain loses its appeal.
  void AnswerPopup() {
    Ref<Button> best;
    // Each earlier tap costs 4. A "collect" button falls from 7 to 3, level with an untapped
    // "close", and after a second tap to -1, below a button whose name says nothing. There is no
    // lower limit, so a lone button goes on being tapped.
    auto appeal = [&](const Ref<Button>& button) { return Appeal(*button) - 4 * std::ranges::count(_tapped, button); };
    for (auto& button : World::FindAll<Button>()) {
      if (SmallLetters(button->Name()).starts_with("buy")) continue;
      // A skipButton may be tapped outside a pop-up; all other buttons have to belong to a named
      // one.
      if (!button->IsInteractable() || !(IsInPopup(button->GetObject()) || button->Name() == "skipButton")) continue;
      // A covered button is left out, since the tap would land on what covers it. Among equals the
      // first found stays.
      if (IsUnderFinger(button->GetObject()) && (!best || appeal(button) > appeal(best))) best = button;
    }
    // The time of the next tap isn't moved here, so Watch tries again a quarter of a second later,
    // when a button may have come in.
    if (!best) return;
    _tapped.push_back(best);
    game.TapAt(game.ScreenPlaceOf(best->GetObject()));
    _nextTap = Clock::Steady() + SecondsToRead;
  }

  Names _met;
  std::vector<Ref<Button>> _tapped;
  double _nextTap = 0;
};

class InAutoSpin : public Together, public testing::WithParamInterface<desk::PlayerKind> {};
// Nobody taps while the spins are counted: the loop uses Run, not Watch. A page that doesn't go by
// itself therefore holds up the loop until the time limit ends the test.
TEST_P(InAutoSpin, FewPagesComeByThemselvesAndTheyGoByThemselves) {
  constexpr double SecondsForSome = 60;
  constexpr int Spins = 150, SpinsPerPage = 25;
  const Names won{"BIG_WIN", "SLOT_HUNT_COLLECT_GIFTS_POPUP"};  // these come with the spin
  // Starting at -25 lets the first page come at any spin, even before the first: 0 - (-25) is
  // already 25.
  int spins = 0, lastPage = -SpinsPerPage;
  Start({.player = GetParam()});
  Settle();
  if (!Slot::instance) GoTo(1101);  // a newcomer is led to one
  casino->OnSpin([&](auto&, auto&) { ++spins; });
  PopupManager::OnPopupDataCreated.Add([&](PopupBase& popup) {
    // Pages that belong to a win neither count nor move lastPage. From spin 150 on nothing is
    // judged, which leaves out what Settle meets at the end.
    if (std::ranges::count(won, popup.popupName) > 0 || spins >= Spins) return;
    // The exchange notes this page's spin and gives back the one before. After a page at spin 30,
    // one at 55 is 25 spins later and passes, while one at 54 fails unless it may come along.
    int since = spins - std::exchange(lastPage, spins);
    // With a level's news, or as what the lounge's page holds.
    bool comesAlong = since == 0 && (GetParam() == desk::PlayerKind::New || popup.popupName == "LOUNGE_POPUPS");
    EXPECT_TRUE(since >= SpinsPerPage || comesAlong) << popup.popupName << " after " << since;
  });
  HoldSpinButton();
  double freeAt = Clock::Steady();
  for (; spins < Spins; Run(0.5)) {
    // Wins and losses alternate by the spin count. A new wish is made just when none is left, so
    // they don't pile up during a spin.
    if (Player()["wishes"].Size() == 0) desk::AskFor(Player(), spins % 2 ? "nothing" : "win");
    // Moves on as long as nothing is up, so the limit below measures how long pop-ups have been up
    // without a gap, not how long the test has run.
    if (!IsPopupUp()) freeAt = Clock::Steady();
    ASSERT_LT(Clock::Steady() - freeAt, SecondsForSome) << testing::PrintToString(NamesOfPopups());
  }
  Slot::instance->SpinMode = SlotSpinMode::none;
  Settle();
}
INSTANTIATE_TEST_SUITE_P(Players, InAutoSpin, testing::Values(desk::PlayerKind::Veteran, desk::PlayerKind::New));

TEST_F(Together, AVeteranMeetsFewPopupsAndOneAtATime) {
  Start({.player = desk::PlayerKind::Veteran});
  Settle();
  // The wheel stands here twice because its summary has the same name.
  EXPECT_THAT(Met(), UnorderedElementsAre(Wheel, Wheel, "BILLIONAIRES_DAILY_BONUS")) << "gifts alone";
  EXPECT_THAT(stacked, ElementsAre(Wheel)) << "with its own summary";
  Look("lobby");

  GoTo(1101);
  Met();
  // The first GoTo started in the lobby. This one leaves the machine and comes back, so it holds
  // the first way home.
  GoTo(1101);
  EXPECT_THAT(Met(), ElementsAre("FB_INCENTIVE_POPUP")) << "what isn't one comes on the way home";
  for (int visit = 0; visit < 3; ++visit) GoTo(1101);
  LeaveMachine();
  Settle();
  EXPECT_THAT(Met(), SizeIs(Le(2))) << "on five ways back";

  for (int login = 0; login < 3; ++login) {
    // 601 seconds stand for a new login on the same day in these tests; a new morning takes 24
    // hours or more.
    TakeBreak(601);
    WaitForLobby();
    Settle();
    EXPECT_THAT(Met(), SizeIs(Le(4))) << "at a later login";
  }
}

TEST_F(Together, SquadsThatBeganOvernightLetTheMorningsGiftsComeFirst) {
  constexpr const char* Greeting = "SQUADS_EVENT_START_POPUP";
  mayLosePushes = true;  // what the team has done by night
  Start({.player = desk::PlayerKind::Veteran});
  Settle();
  // Unlike in LetSquadsBegin, hasWaited isn't set. The greeting may then stay out of the morning's
  // first round, but has to come within the ten minutes watched below.
  Player()["squads"] = engine::Json::Object{{"counter", 1}, {"ends", desk::Now() + 2 * desk::Day + desk::Hour}};
  TakeBreak(24 * 3600);
  WaitForLobby();
  Met();
  Settle();
  EXPECT_THAT(Met(), testing::AllOf(testing::Contains(Wheel), testing::Not(testing::Contains(Greeting))));
  WatchUntil(
      "the squads", [&] { return PopupManager::IsPopupDisplaying(Greeting); }, 10 * 60);
  Settle();
}

TEST_F(Together, WhoOnlyLooksInEveryThirdMorningMeetsTheSquadsToo) {
  mayLosePushes = true;
  Start({.player = desk::PlayerKind::Veteran});
  Settle();
  Player()["squads"] = engine::Json::Object{{"counter", 1}, {"ends", desk::Now()}};
  Names met;
  // Each visit overwrites met, so what counts is the second return, six days after the evening.
  for (int visit = 0; visit < 2; ++visit) {
    TakeBreak(3 * 24 * 3600);
    WaitForLobby();
    Met();
    Settle();
    met = Met();
  }
  EXPECT_THAT(met, testing::Contains("SQUADS_EVENT_START_POPUP"));
}

class Tours : public Together {
 protected:
  // With everything but the first evening's welcome ahead.
  void StartAtLevel25() {
    // Prepare makes the player's record available before the login, so the game starts with level
    // 25 and never sees the three marks forgotten here.
    Prepare({.player = desk::PlayerKind::New});
    for (auto* greeting : {"welcomeMissions", "awaitsGreeting", "awaitsTutorial"}) Player().Forget(greeting);
    Player()["level"] = 25;
    Start({.player = desk::PlayerKind::New});
  }
  // Takes all names from Met and keeps the tours, so the others are gone afterwards. A tour met
  // twice between two calls counts once.
  std::set<std::string> MetTours() {
    const std::set<std::string> tours{"TEAM_WELCOME_JOIN_CREATE_POPUP", "QUEST_CHALLENGES_MAIN_SCREEN",
                                      "SHOW_LEAGUE_TUTORIAL_POPUP",     "PETS_HATCH_POPUP",
                                      "MAZE_MAIN_SCREEN_POPUP",         "MG_PROGRESSION_SCREEN"};
    std::set<std::string> met;
    for (auto& name : Met())
      if (tours.contains(name)) met.insert(name);
    return met;
  }
};

// Each day has a first login with four further openings, then a second login that must bring no
// tour. Five days with at most one tour each have to give four different ones, which leaves room
// for one day that brings none or repeats one.
TEST_F(Tours, EachDayBringsOneAndOnlyOnce) {
  StartAtLevel25();
  std::set<std::string> all;
  for (int day = 0; day < 5; ++day) {
    Settle();
    for (int wayHome = 0; wayHome < 4; ++wayHome) {
      OpenNextAfterGifts();
      Settle();
    }
    auto today = MetTours();
    EXPECT_THAT(today, SizeIs(Le(1))) << "on day " << day;
    all.merge(today);
    TakeBreak(601);
    WaitForLobby();
    Settle();
    EXPECT_THAT(MetTours(), IsEmpty()) << "at the second start of day " << day;
    TakeBreak(24 * 3600);
    WaitForLobby();
  }
  Settle();  // the last morning greets, too
  EXPECT_THAT(all, SizeIs(testing::Ge(4)));
}

TEST_F(Tours, WaitForTheWayHomeButNoLongerThanADay) {
  StartAtLevel25();
  // Leaves while the wheel is still up, so the gifts are interrupted and not finished.
  WatchUntil("the gifts", [] { return PopupManager::IsPopupDisplaying(Wheel); });
  TakeBreak(601);
  WaitForLobby();
  Settle();
  EXPECT_THAT(MetTours(), IsEmpty()) << "gifts come first, also to who was called away from them";
  GoTo(1101);
  TakeBreak(24 * 3600);
  WaitForLobby();
  std::set<std::string> met;
  // The condition gathers the names itself, since each MetTours empties the list. What comes up
  // after the first tour is added below, and the total since the check above must be exactly one.
  WatchUntil("a tour after the gifts", [&] {
    met.merge(MetTours());
    return !met.empty();
  });
  Settle();
  met.merge(MetTours());
  EXPECT_THAT(met, SizeIs(1));
}

TEST_F(Tours, LeaveAMorningToItsGiftsAfterADayThatHadOne) {
  mayLosePushes = true;  // what the team has done by night
  Start({.player = desk::PlayerKind::Veteran});
  Settle();
  // The first round is a short break on the same day and counts all since the start, which must
  // hold one tour. The second is a new morning and must bring none.
  for (int tours : {1, 0}) {
    GoTo(1101);
    TakeBreak(tours == 1 ? 601 : 24 * 3600);
    WaitForLobby();
    Settle();
    EXPECT_THAT(MetTours(), SizeIs(tours));
  }
}

TEST_F(Together, WhoGoesToAMachineBeforeAGiftMeetsItThereAndTheRestOnTheWaysHome) {
  constexpr const char* Question = "FB_INCENTIVE_POPUP";
  mayLosePushes = true;
  Start({.player = desk::PlayerKind::Veteran});
  Settle();
  GoTo(1101);
  // The late answer lets the bonus come and go before the wheel is there, which gives the player
  // time to enter the machine in between.
  server.Misbehave("vorastore/get_daily_wheel", desk::Fault::Delay(9).Times(1));
  TakeBreak(25 * 3600);
  WaitForLobby();
  WatchUntil("the bonus", &IsPopupUp);
  WatchUntil("its end", [] { return !IsPopupUp(); });
  EnterMachine(1101);
  WatchUntil("the wheel", [] { return PopupManager::IsPopupDisplaying(Wheel); });
  Settle();
  // Met is asked for the first time here, so the question must not have come since the very start,
  // neither in the evening nor at the machine.
  EXPECT_THAT(Met(), testing::Not(testing::Contains(Question)));
  for (int wayHome = 0; wayHome < 2; ++wayHome) GoTo(1101);
  EXPECT_THAT(Met(), testing::Contains(Question));
}

TEST_F(Together, WhatWasWonByNightComesAfterTheGiftsAndBeforeNews) {
  mayLosePushes = true;
  Start({.player = desk::PlayerKind::Veteran});
  Settle();
  GoTo(1101);
  // The end comes after 24 hours and the break lasts 25, so both events have been over for an hour
  // on return.
  LetSquadsAndQuestEndIn(desk::Day);
  TakeBreak(25 * 3600);
  WaitForLobby();
  WatchUntil("the quest's end", [] { return PopupManager::IsPopupDisplaying("QUEST_CHALLENGES_EVENT_ENDED"); });
  Settle();
  auto met = Met();
  EXPECT_THAT(met, IsSupersetOf({Wheel, Wheel, "BILLIONAIRES_DAILY_BONUS", "FB_INCENTIVE_POPUP"}));
  // Position 3 is the fourth: the wheel, its summary and the bonus go before.
  EXPECT_EQ(std::ranges::find(met, "SQUADS_RESULTS_POPUP") - met.begin(), 3) << testing::PrintToString(met);
}

// The day's gifts are taken, and then the squads and a quest have ended.
class WonSinceTheMorning : public Together {
 protected:
  // The first Settle takes the day's gifts, so two hours later none of them stands before the
  // prizes. The list is emptied before the break, and the tests see just what the return brings.
  void Return() {
    mayLosePushes = true;
    Start({.player = desk::PlayerKind::Veteran});
    Settle();
    GoTo(1101);
    LetSquadsAndQuestEndIn(desk::Hour);
    TakeBreak(2 * 3600);
    WaitForLobby();
  }
};

TEST_F(WonSinceTheMorning, ComesBeforeAllElse) {
  Return();
  WatchUntil("the quest's end", [] { return PopupManager::IsPopupDisplaying("QUEST_CHALLENGES_EVENT_ENDED"); });
  Settle();
  auto met = Met();
  EXPECT_THAT(met, IsSupersetOf({"FB_INCENTIVE_POPUP", "COINS_MULTIPLE_POPUP"}));
  EXPECT_EQ(met.at(0), "SQUADS_RESULTS_POPUP") << testing::PrintToString(met);
}

TEST_F(WonSinceTheMorning, ComesAloneToWhoHasGoneToAMachine) {
  // Holds the prize back once, so that the player is at the machine before it appears.
  server.Misbehave("squads/collect_squad_rewards", desk::Fault::Delay(9).Times(1));
  Return();
  EnterMachine(1101);
  WatchUntil("the prize", &IsPopupUp);
  Settle();
  EXPECT_THAT(Met(), ElementsAre("SQUADS_RESULTS_POPUP"));
  for (int wayHome = 0; wayHome < 2; ++wayHome) GoTo(1101);
  EXPECT_THAT(Met(), IsSupersetOf({"FB_INCENTIVE_POPUP", "COINS_MULTIPLE_POPUP"}));
}

TEST_F(WonSinceTheMorning, MayStayAwayAndThenNewsLetWhatIsTappedForComeFirst) {
  Provoke("Code-500");
  server.Misbehave("squads/collect_squad_rewards", desk::Fault::Refusal(500));
  Return();
  // Run taps nothing and stops short of the half minute, so at this point not even news may have
  // come up.
  Run(27);  // they wait for half a minute
  EXPECT_THAT(Met(), IsEmpty());
  // The squads' page is slow to come after the tap. Waiting news would have time to slip in before
  // it, which the expectation of this one page rules out.
  server.Misbehave("squads/get_squad_rankings", desk::Fault::Delay(9).Times(1));
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_SQUADS);
  WatchUntil("a page", &IsPopupUp);
  EXPECT_THAT(Met(), ElementsAre("SQUADS_SCORE_PAGE_POPUP"));
  server.Behave();
  Settle();
}

TEST_F(Together, WhoConnectsBeforeAGiftMeetsTheRestOfTheMorningBehindIt) {
  mayLosePushes = true;
  Start({.player = desk::PlayerKind::Veteran});
  Settle();
  GoTo(1101);
  LetSquadsAndQuestEndIn(desk::Day);
  // Has to follow the call above: it replaces the squads record written there, so that the quest
  // ends by night while new squads begin. The other way round the squads would be over, too.
  LetSquadsBegin();
  Player()["logins"] = 3;  // the next but one brings a sale
  server.Misbehave("vorastore/get_daily_wheel", desk::Fault::Delay(9).Times(1));
  TakeBreak(25 * 3600);
  WaitForLobby();
  WatchUntil("the bonus", &IsPopupUp);
  WatchUntil("its end", [] { return !IsPopupUp(); });
  server.Misbehave("popup/get_multi_popup", desk::Fault::Delay(3).Times(1));  // only then it asks for the wheel again
  Tap("SettingsButton");
  Tap("SocialConnectButton");
  WaitUntil("the link", [] { return !GameState::user->facebookID.empty(); });
  // Drops the bonus already met, which is why it is missing from the names expected below.
  Met();
  Settle();
  auto met = Met();
  EXPECT_THAT(met, UnorderedElementsAre("COINS_MULTIPLE_POPUP", Wheel, Wheel, "SQUADS_EVENT_START_POPUP",
                                        "SQUADS_SCORE_PAGE_POPUP", "QUEST_CHALLENGES_EVENT_ENDED",
                                        "SHOW_LEAGUE_TUTORIAL_POPUP"));
  EXPECT_EQ(std::ranges::find(met, "SQUADS_EVENT_START_POPUP") - met.begin(), 3) << testing::PrintToString(met);
}

// What has waited for the day's gifts comes though one of them stays away.
class WithoutAGift : public Together, public testing::WithParamInterface<const char*> {};
TEST_P(WithoutAGift, TheRestOfTheMorningComes) {
  constexpr const char* Question = "FB_INCENTIVE_POPUP";
  mayLosePushes = true;
  Prepare({.player = desk::PlayerKind::Veteran});
  server.Misbehave(GetParam(), desk::Fault::Refusal(500));
  for (auto* error : {"500", "ownload", "Couldn't load prefab"}) Provoke(error);
  Start({.player = desk::PlayerKind::Veteran});
  Settle();
  GoTo(1101);
  TakeBreak(25 * 3600);
  WaitForLobby();
  WatchUntil("a gift", &IsPopupUp);
  // The break comes while a gift is up, so the morning has to begin again with one gift
  // interrupted and another refused.
  TakeBreak(601);  // called away from it
  WaitForLobby();
  Met();
  WatchUntil("the question", [&] { return PopupManager::IsPopupDisplaying(Question); });
  // The question itself is one of the names, so more than one means that something came before it.
  EXPECT_GT(Met().size(), 1) << "and the other gift before it";
  Settle();
}
INSTANTIATE_TEST_SUITE_P(Refused, WithoutAGift,
                         testing::Values("vorastore/get_daily_wheel", "packages/DAILY_FORTUNE_WHEEL",
                                         "packages/CLUB_DAILY_BONUS"));

// An evening that has left a tour and the question to connect an account, and the next morning, when squads have begun.
class Morning : public LifeOf<Tours> {
 public:
  // InBackground goes on in the same life after a break. The other two begin a second life on the
  // same folder, and the last of them also clears the package cache first.
  enum class Night { InBackground, Killed, KilledAndPackagesLost };
  using LifeOf::LifeOf;

  void PlayEvening(desk::PlayerKind player, bool endsAtMachine) {
    mayLosePushes = true;  // what the team has done by night
    player == desk::PlayerKind::New ? StartAtLevel25() : Start({.player = player});
    Settle();
    GoTo(1101);
    // Leaving the machine is the way home on which the question to connect an account comes, so an
    // evening in the lobby has used it up and one at the machine hasn't.
    if (!endsAtMachine) LeaveMachine();
    Settle();
  }
  void SleepOn(bool endedAtMachine) {
    LetSquadsBegin();
    TakeBreak(SecondsOfNight);
    PlayMorning(endedAtMachine);
  }
  void StartAnew(desk::PlayerKind player, bool endedAtMachine, bool arePackagesLost) {
    mayLosePushes = true;
    if (arePackagesLost) PackageCache::Clear();
    Prepare({.player = player});
    // Must come before the clock is set forward, so that the squads' end counts from the evening
    // and a day of it is left in the morning.
    LetSquadsBegin();
    game.Time().SetUtc(Clock::Utc() + std::chrono::seconds(SecondsOfNight));
    Start({.player = player});
    PlayMorning(endedAtMachine);
  }

 private:
  static constexpr int SecondsOfNight = 25 * 3600;
  static bool IsGift(const std::string& name) { return name == Wheel || name.ends_with("DAILY_BONUS"); }

  // hasWaited says that the evening ended at the machine. The question must then come exactly
  // once, and otherwise not again: the count is compared with true as 1 and false as 0.
  void PlayMorning(bool hasWaited) {
    WaitForLobby();
    WatchUntil("the squads", [] { return PopupManager::IsPopupDisplaying("SQUADS_EVENT_START_POPUP"); });
    Settle();
    auto met = Met();
    SCOPED_TRACE(testing::PrintToString(met));
    // The place of the first pop-up that is no gift is the number of gifts before it. Wheel,
    // wheel, bonus, squads gives 3. The check after it makes sure that no gift follows later.
    auto others = std::ranges::find_if_not(met, IsGift);
    EXPECT_EQ(others - met.begin(), 3) << "the wheel, its prize and the bonus";
    EXPECT_TRUE(std::none_of(others, met.end(), IsGift)) << "gifts come first";
    EXPECT_EQ(std::ranges::count(met, "FB_INCENTIVE_POPUP"), hasWaited);
    // These lives are made by the Mornings test and not by googletest, which therefore doesn't
    // call TearDown on them.
    TearDown();
  }
};

class Mornings : public testing::TestWithParam<std::tuple<desk::PlayerKind, bool, Morning::Night>> {};
TEST_P(Mornings, BeginWithTheirGifts) {
  auto [player, endsAtMachine, night] = GetParam();
  // The process id keeps test processes that run side by side out of each other's folders. Both
  // lives of a night get the same folder, so the second finds what the first has left.
  const std::string folder = (std::filesystem::temp_directory_path() / fmt::format("mornings_{}/", getpid())).string();
  std::filesystem::create_directories(folder + "phone");
  auto begin = [&] { return std::make_unique<Morning>(folder); };
  PlayLife<Morning>(begin, [&](Morning& life) {
    life.PlayEvening(player, endsAtMachine);
    if (night == Morning::Night::InBackground) life.SleepOn(endsAtMachine);
  });
  if (night != Morning::Night::InBackground)
    PlayLife<Morning>(begin, [&](Morning& life) {
      life.StartAnew(player, endsAtMachine, night == Morning::Night::KilledAndPackagesLost);
    });
  std::filesystem::remove_all(folder);
}
// Twelve nights: two players, an end in the lobby or at the machine, and three ways to spend the
// night.
INSTANTIATE_TEST_SUITE_P(Nights, Mornings,
                         testing::Combine(testing::Values(desk::PlayerKind::New, desk::PlayerKind::Veteran),
                                          testing::Bool(),
                                          testing::Values(Morning::Night::InBackground, Morning::Night::Killed,
                                                          Morning::Night::KilledAndPackagesLost)));

TEST_F(Together, TheLobbyShowsNoMachineTwiceAndTheArrowLeadsToEverySideButton) {
  Start({.player = desk::PlayerKind::Veteran});
  Settle();
  WaitFor("SquadsSideButton");  // the last: with each that comes, the strip turns back to its first
  std::vector<Ref<Object>> buttons;
  World::Find("ButtonsContent")->ForEachChild([&](Object& button) {
    if (button.IsActive()) buttons.emplace_back(button);
  });
  // Three buttons are taken off as not hidden: with 8 active ones the text must read "+5".
  EXPECT_EQ(game.Read("moreText"), "+" + std::to_string(buttons.size() - 3));
  for (float scrolled = 0; scrolled < 1 && !buttons.empty(); scrolled += 0.1f) {
    LobbyStage::Instance->GetSlotsScrollRect()->SetHorizontal(scrolled);
    Run(0.7);
    Look("scrolled");
    auto machines = MachinesInSight();
    // A set drops doubles, so the sizes differ as soon as one machine is seen twice.
    EXPECT_EQ(std::set(machines.begin(), machines.end()).size(), machines.size()) << testing::PrintToString(machines);
    // Buttons now within reach are struck off before the arrow turns the strip, so the first view
    // counts as well. Once none is left, the loop ends.
    std::erase_if(buttons, [&](auto& button) { return IsUnderFinger(*button); });
    Tap("ArrowButton");
  }
  // What is still listed was never under the finger at any stop, and each such button fails by
  // name.
  for (auto& button : buttons) ADD_FAILURE() << button->name << " can't be reached";
}

TEST_F(Together, NoFeatureStaysShutForALostAnswer) {
  // Pairs each request with something that shows once its answer has arrived.
  const std::map<std::string, const char*> shownByAnswer{
      {"album/get_active_album", "AlbumButton/timeLeft"},
      {"challenges/get_chase_challenges_data", "VoraChaseSideButton"},
      {"lounge/get_league_challenges_data", "LeagueOfStarsSideButton"},
      {"lounge/mini_game_get_state", "miniGameWidgetLobby/TimerTextTMP"},
      {"pets/get_all_pets", "PetsPodium(Clone)/dragon1_LOBBY"},
      {"popup/get_multi_popup", "NewsButton"},
      {"squads/get_squad_challenges_data", "SquadsSideButton"},
      {"vorastore/check_user_bonus", "LobbyHourlyBonus/readyState"},
      {"vorastore/check_user_bonus_unity", "UpdateVersionWidget/_collectButton"},
      {"vorastore/get_ads_item", "WatchAdSideButton"},
      {"vorastore/get_store_scratch_bonus", "TopBar/_storeBonusReadyIcon"},
  };
  Prepare({.player = desk::PlayerKind::Veteran});
  // Each request is refused once. What it brings can therefore show just if the game asks again.
  for (auto& [endpoint, shown] : shownByAnswer) server.Misbehave(endpoint, desk::Fault::Refusal(500).Times(1));
  Provoke("Code-500");
  Start({.player = desk::PlayerKind::Veteran});
  Settle();
  WaitFor("SquadsSideButton");  // its package comes late
  for (auto& [endpoint, shown] : shownByAnswer) EXPECT_TRUE(game.Shows(shown)) << endpoint;
}

TEST_F(Together, AllPrizesOfOneSpinArrive) {
  Start({.player = desk::PlayerKind::Veteran, .switches = {"squads"}});
  Settle();
  WaitUntil("the lounge's packages", &LoungeListener::CheckIfDownloadedLoungeBundles);  // which show its items
  WaitUntil("the squads' package, which brings their welcome", [] {
    return ReferencerProvider::ManagerAssetsBundle()->IsBundleInStorage(AssetBundleControllerType::SQUADS);
  });
  GoTo(1101);
  Met();
  // The counters are set one step short, so that a single spin fills them all.
  At(Player()["album"], "spins") = desk::gifts::SpinsPerEnvelope - 1;
  At(Player()["lounge"], "staked") = 1'000'000'000'000'000;
  // That makes 712. The next spin is number 713, which both 23 and 31 divide, so both treats fall
  // due at once.
  At(Player()["pets"], "spins") = 23 * 31 - 1;  // a cookie and a juice
  At(Player()["pets"], "towardsPerk") = 1000 * desk::gifts::SpinsPerPetsEnvelope - 1;
  At(Player()["pets"], "awakeUntil") = desk::Now() + desk::Hour;  // full: the big win brings a trick, too
  At(Player()["squads"], "spins") = 59;
  for (auto [feature, list] : {std::pair{"league", "tasks"}, {"season", "daily"}})
    At(At(Player()[feature], list).MakeList().at(0), "numLeft") = 1;
  Player()["keysNext"] = 2;
  Player()["huntItemsNext"] = 3;
  Player()["spinsWithoutChest"] = 100;
  Player()["experience"] = 1'000'000'000'000'000;
  Player()["spinsInPeace"] = 1'000;  // so that all have their turn at once
  auto& pet = Vora::Pets::Service();
  // Taken before the spin, as the check below wants at least two treats more: the cookie and the
  // juice.
  int treats = pet.Cookies + pet.Juice;

  Spin("big win");
  WatchUntil("the league's points", [this] { return game.Shows("_leagueOfStarsSideWidget/_pointsAmountText"); });
  Settle();
  Look("after");
  Names met = Met();
  EXPECT_EQ(met.at(0), "BIG_WIN");
  EXPECT_THAT(met, IsSupersetOf({"RETENTION_BOX_REVEAL", "SLOT_HUNT_COLLECT_GIFTS_POPUP", "LOUNGE_POPUPS",
                                 "MG_ENCOUNTER_SCREEN", "OPEN_STAMPS_ENVELOPE", "PETS_TRICK_ACTIVATION_POPUP",
                                 "PETS_PERK_ACTIVATION_POPUP"}));
  EXPECT_THAT(stacked, Each(AnyOf(Wheel, StartsWith("LOUNGE"), StartsWith("MG_")))) << "with screens of their own";
  EXPECT_EQ(GameState::user->level->levelNumber, desk::Casino::VeteranLevel + 1);
  EXPECT_GE(pet.Cookies + pet.Juice, treats + 2);
  // The game's own count has to agree with the player's record.
  EXPECT_EQ(pet.Cookies, Player()["pets"]["cookies"].Int());
  EXPECT_TRUE(game.Shows("MissionsRoyaleNotificationText"));
  EXPECT_EQ(game.Read("miniGameWidgetSlotWithoutChallenges/NotificationParent/NotificationText"),
            std::to_string(Player()["keyGame"]["keys"].Int()));
}

TEST_F(Together, TheLoungesPackagesComeUnaskedWithTheLoginThatOpensIt) {
  Prepare({.player = desk::PlayerKind::Veteran});
  Player()["level"] = 19;
  Start({.player = desk::PlayerKind::Veteran});
  // By the time this late package is there, the lounge's would have had time to come as well, so
  // their absence means something.
  WaitFor("SquadsSideButton");  // its package comes late
  EXPECT_FALSE(
      ReferencerProvider::ManagerAssetsBundle()->IsBundleInStorage(AssetBundleControllerType::LOUNGE_COLLECTION_ROOMS));
  Player()["level"] = 20;
  // The new level is written to the record alone; the break brings the login at which the game
  // learns of it.
  TakeBreak(601);
  WaitUntil("them", &LoungeListener::CheckIfDownloadedLoungeBundles);
  Settle();
}

TEST_F(Together, ANewPlayersFirstQuarterOfAnHour) {
  Start({.player = desk::PlayerKind::New});
  double begun = Clock::Steady();
  WatchUntil("the tutorial", [] { return PlayState::isTutorialRunning; });
  EXPECT_THAT(Met(), ElementsAre("PRIVACY_POLICY", "WELCOME_POPUP"));
  for (int spin = 0; spin < 5; ++spin) {
    Tap("SpinBtn");
    Settle();
  }
  for (int minutes : {5, 10, 15}) {
    // The minutes count from the beginning, so time spent on the way to a machine is taken from
    // the next stretch and doesn't add up.
    AutoSpinUntil(begun + 60 * minutes);
    Look("played");
    GoTo(NewestMachineAt(desk::LevelOf(Player())));
  }
  EXPECT_FALSE(Player().Has("welcomeMissions"));
  EXPECT_GE(desk::LevelOf(Player()), 6);
  EXPECT_THAT(Met(), SizeIs(Le(60)));

  // Out of coins: an offer, and the lobby's bonus for who buys nothing.
  desk::SetBalance(Player(), 1);
  // The record and the game's own display are both set to one coin, or the game would go on with
  // its old balance.
  header::UpdateVoraCoins(1);
  Tap("SpinBtn");
  Settle();
  EXPECT_THAT(Met(), SizeIs(1));
  LeaveMachine();
  Settle();
  for (const char* lock : {"InboxLock/BreakingLockObj", "ScratchCardsLock/BreakingLockObj"})
    EXPECT_FALSE(game.Shows(lock)) << "it broke long ago";
  // The bonus pays for the spin below, as nothing has been bought.
  Tap("LobbyHourlyBonus/_collectButton");
  GoTo(1101);
  Spin("nothing");
  Settle();
}

TEST_F(Together, OnIosASpinIsPaidAndCoinsAreBought) {
  Device::platform = Platform::Ios;
  Start({.player = desk::PlayerKind::Veteran});
  GoTo(1101);
  Spin("win");
  Settle();
  // Taken after the win has settled, so the later rise comes from the purchase.
  auto before = desk::Coins(Player());
  Tap("CoinStoreButton");
  Tap("buyCoins 0/buyButton");
  WaitFor("collect");
  Settle();
  EXPECT_GT(desk::Coins(Player()), before);
  auto receipts = server.Asked("payment/excute_recipt");
  // An ASSERT, because the next line reads the first receipt and must not run without one.
  ASSERT_THAT(receipts, SizeIs(1));
  EXPECT_EQ(receipts[0].Record()["deviceType"].Int(), static_cast<int>(deviceType::IOS));
}

}  // namespace

// What every machine has to do, over the table of the stand-in server's machines and their features.
#include "desk/game/Documents.h"
#include "desk/game/Wallet.h"
#include "desk/game/slots/Machine.h"
#include "engine/basics/Format.h"
#include "engine/content/Packages.h"
#include "engine/content/Template.h"
#include "engine/drawing/Graphic.h"
#include "engine/scene/Canvas.h"
#include "engine/text/Text.h"
#include "journeys/machines/MachineJourney.h"
#include "player/balance/header.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/JackpotRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/jackpots/JackpotMeters.h"
#include "slots/engine/popups/Paytable.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "slots/tiles/LobbySlotIcons.h"
#include "slots/tiles/LobbyStage.h"
#include "ui/PopupBase.h"
#include "ui/PopupManager.h"

namespace {

using desk::slots::BIG_WIN, desk::slots::BONUS, desk::slots::FREE_SPINS, desk::slots::JACKPOT, desk::slots::Machine;

struct Road {
  int machine = 0;
  std::string feature;
};

// GoogleTest finds this by the type of its argument and uses the result as the test's name, where
// only letters, digits and underscores are allowed. Road{1155, "collect+big win"} becomes
// 1155_collect_big_win. Two features of one machine that differ in signs alone would get the same
// name, which GoogleTest refuses.
void PrintTo(const Road& road, std::ostream* out) {
  std::string name = std::to_string(road.machine) + (road.feature.empty() ? "" : "_" + road.feature);
  std::ranges::replace_if(
      name, [](unsigned char sign) { return !std::isalnum(sign); }, '_');
  *out << name;
}

std::vector<Road> Machines() {
  std::vector<Road> roads;
  for (const auto& machine : Machine::All()) roads.push_back({machine->about.id});
  return roads;
}

// One road for each pair of machine and feature. The lists below start from this one and strike
// out what doesn't fit.
std::vector<Road> Features() {
  std::vector<Road> roads;
  for (const auto& machine : Machine::All())
    for (const auto& feature : machine->Features()) roads.push_back({machine->about.id, feature});
  return roads;
}

// Beside the common bonus, a machine's guide can name features that are played as a bonus of their
// own.
std::vector<Road> BonusGames() {
  auto roads = Features();
  std::erase_if(roads, [](const Road& road) {
    return road.feature != BONUS && std::ranges::count(MachineGuide::Of(road.machine).bonusGames, road.feature) == 0;
  });
  return roads;
}

// Those that the reels themselves win.
std::vector<Road> Meters() {
  auto roads = Features();
  // Keeps jackpots of the classic kind, and drops those for which the machine's guide names a sign
  // of its own.
  std::erase_if(roads, [](const Road& road) {
    bool isOwnPopup = MachineGuide::Of(road.machine).shows.contains(JACKPOT);
    return road.feature != JACKPOT || isOwnPopup ||
           Machine::Find(road.machine)->about.jackpot != desk::slots::JackpotKind::Classic;
  });
  return roads;
}

std::vector<Road> FreeSpins() {
  auto roads = Features();
  std::erase_if(roads, [](const Road& road) { return road.feature != FREE_SPINS; });
  return roads;
}

// Opens the machine of its road before each test. A fixture that must change the player first
// overrides SetUp and calls this one last.
class OnTheRoad : public MachineJourney, public testing::WithParamInterface<Road> {
 protected:
  void SetUp() override { StartAt(GetParam().machine); }

  std::string SignOfFeature() const {
    const std::string& feature = GetParam().feature;
    auto shows = MachineGuide::Of(machine).shows;
    bool isProgressive = Machine::Find(machine)->about.jackpot == desk::slots::JackpotKind::Progressive;
    // Inserting leaves existing keys alone, so what the guide says goes before these defaults.
    // This works on a copy; the guide itself stays as it is.
    shows.insert({{BIG_WIN, "BIG_WIN"},
                  {FREE_SPINS, "FREE_SPINS"},
                  {BONUS, "BONUS_GAME"},
                  {JACKPOT, isProgressive ? "PROGRESSIVE_JACKPOT_WIN" : "CLASSIC_JACKPOT_WIN"}});
    // A feature that neither the guide nor the defaults know stops the test with a hint, instead
    // of a long wait for a sign that can't come.
    if (!shows.contains(feature))
      throw std::runtime_error("Its GUIDE_TO_MACHINE doesn't say what .shows for " + feature);
    return shows[feature];
  }

  // Spins for the feature and returns when its sign shows. On the way it checks that no button but
  // the way home is open before the player has been told of the win.
  void ReachFeature() {
    Spin(GetParam().feature);
    WaitForReels();
    Run(0.6);
    Look("landed");
    // Shortly after the reels have stopped, the winning symbols must still be in plain view.
    if (GetParam().feature == JACKPOT || GetParam().feature == "dive")
      EXPECT_THAT(NamesOfPopups(), testing::IsEmpty()) << "over what has won it";
    std::string open;  // a bet now would be that of what was won already
    PlayUntil(
        SignOfFeature(),
        [&, sign = SignOfFeature()] {
          if (Shows(sign)) return true;
          // Keeps the first buttons that were found open. Later polls don't overwrite them, so a
          // button that was open for a moment is still reported.
          if (open.empty()) open = OpenButtons();
          return false;
        },
        60);
    EXPECT_THAT(open, testing::AnyOf("", "_backButton ")) << "before it was told";
  }

  void TapHome() {
    try {
      // The tap throws when the button can't be reached. The caller tries again later, so this
      // isn't a failure.
      game.Tap("_backButton");
    } catch (const std::runtime_error&) {  // a pop-up covers it
    }
  }

  void ExpectNothingPending() {
    EXPECT_TRUE(Seat()["bonus"].IsNull());
    EXPECT_EQ(Seat()["left"].Int(), 0);
  }

  // The machines play their bonuses through different endpoints. Their sum tells whether a bonus
  // has moved on, without knowing which machine uses which.
  std::size_t BonusSteps() {
    std::size_t steps = 0;
    for (const char* endpoint : {"slot/slots_bonus_game", "slot/spin_bonus_selector_reel", "spin_bonus_selector_reel",
                                 "slot/slots_progress_bar_spin"})
      steps += server.Asked(endpoint).size();
    return steps;
  }
};

// Whatever lasts longer than its spin.
std::vector<Road> LastingFeatures() {
  auto roads = Features();
  std::erase_if(roads, [](const Road& road) {
    return road.feature != BONUS && road.feature != FREE_SPINS && road.feature != "dive" &&
           std::ranges::count(MachineGuide::Of(road.machine).bonusGames, road.feature) == 0;
  });
  return roads;
}

// These fixtures add nothing but a name, which lets each group of tests have its own list of
// roads.
class EveryMachine : public OnTheRoad {};
class EveryFeature : public OnTheRoad {};
class BigBalance : public OnTheRoad {
  void SetUp() override {
    Prepare();
    // Ten to the twentieth is more than a 64-bit integer can hold, hence the decimal. It has to be
    // set before the game starts, so that the first balance it receives is already this large.
    desk::SetBalance(Player(), Decimal::Parse("100000000000000000000").value());
    OnTheRoad::SetUp();
  }
};
class EveryBonusGame : public OnTheRoad {};
class EveryMeter : public OnTheRoad {};
class EveryFreeSpins : public OnTheRoad {};
class EveryStep : public OnTheRoad {};
class BrokenStep : public OnTheRoad {};
INSTANTIATE_TEST_SUITE_P(Slots, EveryMachine, testing::ValuesIn(Machines()), testing::PrintToStringParamName());
INSTANTIATE_TEST_SUITE_P(Slots, BigBalance, testing::ValuesIn(Machines()), testing::PrintToStringParamName());
INSTANTIATE_TEST_SUITE_P(Slots, EveryFeature, testing::ValuesIn(Features()), testing::PrintToStringParamName());
INSTANTIATE_TEST_SUITE_P(Slots, EveryBonusGame, testing::ValuesIn(BonusGames()), testing::PrintToStringParamName());
INSTANTIATE_TEST_SUITE_P(Slots, EveryMeter, testing::ValuesIn(Meters()), testing::PrintToStringParamName());
INSTANTIATE_TEST_SUITE_P(Slots, EveryFreeSpins, testing::ValuesIn(FreeSpins()), testing::PrintToStringParamName());
INSTANTIATE_TEST_SUITE_P(Slots, EveryStep, testing::ValuesIn(LastingFeatures()), testing::PrintToStringParamName());
INSTANTIATE_TEST_SUITE_P(Slots, BrokenStep, testing::Values(Road{1101, BONUS}, Road{1164, BONUS}, Road{1168, BONUS}),
                         testing::PrintToStringParamName());

TEST_P(EveryMachine, LosesWinsAndIsLeftWithoutATrace) {
  // Template faults come to light here, before any of the machine's screens is used.
  EXPECT_THAT(Template::CheckAll(), testing::IsEmpty());
  PlayToTheEnd();
  Look("open");
  Play("nothing");
  Play("win");
  Look("win");
  // The greeting must have given way to a word about the win.
  EXPECT_NE(game.Read("RemarksText"), "Good Luck!");
  const auto& dealt = Slot::instance->SpinResponse->ShownGrid();
  // The grid takes the row first and SymbolAt the reel first. Each visible symbol has to be the
  // one the server dealt, also after the win was shown.
  for (int row = 0; row < Slot::instance->reelViewHeight(); ++row)
    for (int reel = 0; reel < Slot::instance->numberOfReels; ++reel)
      EXPECT_EQ(Slot::instance->SymbolAt(reel, row)->symbolIndex, dealt(row, reel))
          << "row " << row << ", reel " << reel;

  Tap("infoButton");
  WaitForPopup("PAY_TABLE");
  std::set<std::string> jackpots;
  // The insertion fails on a name that is there already, so a jackpot listed twice is reported
  // with its name.
  for (auto& text : PopupManager::popupGO->GetAllInChildren<Text>(true))
    if (text->GetObject().name == "kind") EXPECT_TRUE(jackpots.insert(text->Value()).second) << text->Value();
  const bool hasOwnMeters = machine == 1165;
  // The rule holds for pay tables of the common kind: jackpots are listed exactly when the machine
  // has some. Machine 1165 is left out because of its own meters.
  if (!hasOwnMeters && PopupManager::popupGO->Get<UIlogic::SymbolPaytable>())
    EXPECT_EQ(jackpots.empty(), Machine::Find(machine)->about.jackpot == desk::slots::JackpotKind::None);
  Tap("backToGameBtn");
  WaitForNoPopup();
  LeaveMachine();
  EXPECT_FALSE(World::Find("SlotMachine"));
  EXPECT_FALSE(game.Shows("SpinBtn"));
  // A listener that stays behind would be called by the next machine's spins, with its own machine
  // gone.
  EXPECT_FALSE(Slot::OnSpinDone.HasListeners());
  for (const auto& package : Packages::AllOpen()) EXPECT_FALSE(package->IsScene()) << package->Name();
}

// Who taps STOP on each spin must not learn by it what the reels will bring.
TEST_P(EveryMachine, KeepsItsButtonsWhateverTheReelsWillBring) {
  PlayToTheEnd();
  // Gathers each combination of open buttons that is seen while a reel still turns. As a set it
  // doesn't depend on how long the reels take, just on which states occur.
  auto buttonsDuring = [this](const std::string& outcome) {
    std::set<std::string> seen;
    // A wish left over from an earlier round would be served before the one asked for here.
    Player().Forget("wishes");
    Spin(outcome);
    auto isTurning = [](const auto& reel) { return !reel.second->stopped; };
    while (std::ranges::any_of(Slot::instance->reels, isTurning)) {
      seen.insert(OpenButtons() + (Slot::instance->TakesStop() ? "STOP" : ""));
      // Short steps, so that a button that opens or closes for a moment is noticed.
      Run(0.05);
    }
    PlayToTheEnd();
    return seen;
  };
  const auto usual = buttonsDuring("nothing");
  for (const auto& feature : Machine::Find(machine)->Features()) EXPECT_EQ(buttonsDuring(feature), usual) << feature;
}

// By the home button, at one moment or another. What was won is in the lobby's top bar as soon as the player is there.
TEST_P(EveryMachine, PaysWhoLeavesInTheMiddleOfAFeature) {
  // Spreads the moment of leaving over machines and features without chance, so a failure can be
  // repeated. Machine 1101 starts at 5.5 seconds, as 1101 % 8 is 5; its next features follow at
  // 7.8, 10.1 and 2.1.
  double moment = 0.5 + machine % 8;
  for (const auto& feature : Machine::Find(machine)->Features()) {
    PlayToTheEnd();
    Player().Forget("wishes");
    Spin(feature);
    PlayUntil("the machine to go", [&, next = Clock::Steady() + moment]() mutable {
      // A pop-up may cover the button at the chosen moment, so the tap is repeated every two
      // seconds until the machine is gone. The lambda keeps the time of the next try itself.
      if (Slot::instance && Clock::Steady() >= next) TapHome(), next += 2;
      return !Slot::instance;
    });
    moment = moment > 8 ? moment - 8 : moment + 2.3;
    WaitForLobby();
    // Checked in the lobby before the machine is opened again, since a second visit could put a
    // wrong balance right.
    ExpectServersBalance(feature);
    EnterMachine(machine);
  }
  PlayToTheEnd();
}

TEST_P(BigBalance, ShowsEveryCoinOfEveryFeature) {
  PlayToTheEnd();
  for (const auto& feature : Machine::Find(machine)->Features()) {
    Player().Forget("wishes");
    Spin(feature);
    PlayToTheEnd();
    // At this size a balance that passes through a double or a 64-bit integer would lose coins, so
    // it is compared after each feature.
    ExpectServersBalance(feature);
  }
}

TEST_P(EveryFeature, IsPlayedToItsEnd) {
  ReachFeature();
  if (GetParam().feature == FREE_SPINS) {
    desk::AskFor(Player(), "win");
    // The wish is for the spin after the current one, so the look waits until the server has
    // played two.
    PlayUntil("a free spin", [&] { return Seat()["played"].Int() == 2; });
    Look("free");
  }
  PlayToTheEnd();
  ExpectNothingPending();
  ExpectServersBalance();
  const std::string below = game.Read("RemarksText");
  EXPECT_NE(below, "Good Luck!");
  // A win that still stands beside the reels must not be described as a round in progress.
  if (!game.Read("WinAmountText").empty()) EXPECT_THAT(below, testing::Not(testing::StartsWith("Playing")));
  // One more losing round shows that the machine can still be played after the feature.
  Play("nothing");
}

// Each of them, but for those that are won too seldom to be asked for.
TEST_P(EveryMeter, IsWhatItsJackpotPays) {
  for (std::size_t rank = 1; rank <= Machine::Find(machine)->about.jackpotBets.size(); ++rank) {
    PlayToTheEnd();
    Run(5);  // they fall to where they begin
    // Ranks count from one, the meters from zero.
    auto amount = JackpotClassic::instance->GetJackpotAmountTexts().at(rank - 1);
    std::string meter = amount->Value();
    std::erase(meter, ',');
    // The question mark makes it a request that the server may pass over. Then there is no jackpot
    // in the answer and the rank is skipped.
    Spin(Format("{0} {1}?", JACKPOT, rank));
    WaitForReels();
    auto paid = Slot::instance->SpinResponse->personalJackpotClassicWin;
    if (!paid) continue;
    EXPECT_GE(paid->totalWin, std::stod(meter)) << "jackpot " << rank;
    // The meter may have run on between the reading and the win, hence one hundredth of room: a
    // meter of 1,000,000 allows any payment from there to just below 1,010,000.
    EXPECT_LT(paid->totalWin, std::stod(meter) * 1.01) << "jackpot " << rank;
    PlayUntil("its pop-up", [&] { return Shows(SignOfFeature()); });
    std::string name = game.Shows("rank") ? game.Read("rank") : "";
    // A pop-up that names the jackpot by a number of symbols has no name that could be found at
    // the meter.
    if (name.empty() || std::isdigit(name.front())) continue;  // so many symbols
    EXPECT_THAT(amount->GetObject().Parent()->Find("kind")->Get<Text>()->Value(), testing::HasSubstr(name));
  }
  PlayToTheEnd();
}

TEST_P(EveryBonusGame, HoldsAutoSpinBackUntilItIsPlayed) {
  PlayToTheEnd();
  desk::AskFor(Player(), GetParam().feature);
  // Set by hand and followed by FireSpin, so the round begins as an automatic one and the next
  // would follow by itself.
  Slot::instance->SpinMode = SlotSpinMode::autoSpin;
  Slot::instance->FireSpin();
  auto spins = [&] { return server.Asked("slot/spin").size(); };
  PlayUntil("the bonus", [&, sign = SignOfFeature()] { return Shows(sign); });
  // Whichever comes first ends the wait. If it was another spin, no bonus step has been made and
  // the next line fails.
  PlayUntil("its first step", [&, before = spins()] { return BonusSteps() > 0 || spins() > before; });
  EXPECT_GT(BonusSteps(), 0u) << "a spin has passed it over";
  // Otherwise the machine would go on spinning and not come to an end.
  Slot::instance->SpinMode = SlotSpinMode::none;
  PlayToTheEnd();
  ExpectNothingPending();
}

// A long break takes the player through a new login to the lobby.
TEST_P(EveryBonusGame, OpensOnceForWhoComesBack) {
  ReachFeature();
  const std::size_t steps = BonusSteps();
  TakeBreak(700);
  WaitUntil("the machine to go", [] { return !Slot::instance; });
  EXPECT_EQ(BonusSteps(), steps) << "it went on behind the loading screen";
  WaitForLobby();
  EnterMachine(machine);
  Run(1);
  // Tapping throws when a button can't be used, which is what has to happen while the bonus is
  // open.
  EXPECT_ANY_THROW(game.Tap("BetIncrease")) << "the bonus keeps its bet";
  bool couldSpin = false;  // which would play the bonus at the server
  // Coming to rest before the bonus is back ends the wait too, and leaves couldSpin set for the
  // check that follows.
  PlayUntil(
      "the bonus again",
      [&] { return Shows(SignOfFeature()) || (couldSpin |= Slot::instance && Slot::instance->IsAtRest()); }, 30);
  EXPECT_FALSE(couldSpin);
  Run(3);
  // At most one, not exactly one: where the sign is an ordinary object of the scene, no pop-up
  // bears its name.
  EXPECT_LE(std::ranges::count_if(World::FindAll<PopupBase>(),
                                  [&](auto& popup) { return popup->popupName == SignOfFeature(); }),
            1);
  PlayToTheEnd();
  ExpectNothingPending();
}

// The server pays with its last answer, well before the player is asked to collect.
TEST_P(EveryBonusGame, PaysWhoLeavesBeforeCollectingAndTellsTheSumAtTheNextVisit) {
  ReachFeature();
  const auto before = desk::Coins(Player());
  // A bonus may end without a win. Then the balance stays the same, and the machine's rest ends
  // the wait.
  PlayUntil("the server to pay", [&] { return desk::Coins(Player()) != before || IsAtRest(); });
  const auto won = desk::Coins(Player()) - before;
  const bool hasFreeSpins = Seat()["played"].Int() > 0;  // whose sum is another
  const bool isShownAgain = Seat()["own"]["isPaid"].Bool();
  // The machine's number picks the case. An even one leaves at once and an odd one half a second
  // later; a multiple of three leaves by a long break, the others by the way home. So 1136 goes
  // home at once, and 1137 takes a break after half a second.
  Run(machine % 2 ? 0.5 : 0);  // the answer has come, or is still on its way
  machine % 3 ? header::instance->ReturnToLobby(true) : TakeBreak(700);
  WaitUntil("the machine to go", [] { return !Slot::instance; });
  WaitForLobby();
  EnterMachine(machine);
  if (isShownAgain) {
    Run(2);
    // Such a bonus shows its own end once more, and a second pop-up would tell the same sum twice.
    EXPECT_FALSE(Shows("BONUS_GAME_END")) << "the bonus tells it";
  } else if (won > 0 && !hasFreeSpins) {
    PlayUntil("the sum", [&] { return Shows("BONUS_GAME_END"); });
    // What the pop-up says has to be the difference that the server paid, not a sum the game
    // worked out itself.
    EXPECT_EQ(game.Read("TotalWinAmount"), ToText(won, "N0"));
  }
  PlayToTheEnd();
}

TEST_F(MachineJourney, TheSumOfTheLastVisitIsToldUntilThePlayerHasCollectedIt) {
  StartAt(1117);
  Spin(BONUS);
  const auto before = desk::Coins(Player());
  PlayUntil("the server to pay", [&] { return desk::Coins(Player()) != before; });
  const auto won = ToText(desk::Coins(Player()) - before, "N0");
  auto comeBackLater = [&] {
    TakeBreak(700);
    WaitUntil("the machine to go", [] { return !Slot::instance; });
    WaitForLobby();
    EnterMachine(machine);
  };
  // Leaving without collecting must not use the message up, so it is expected with the same sum at
  // three visits in a row.
  for (int visit = 0; visit < 3; ++visit) {
    comeBackLater();
    WaitForText("TotalWinAmount", won);
  }
  PlayToTheEnd();
  // After it has been collected, the same way back must bring no pop-up at all.
  comeBackLater();
  Run(2);
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
}

// Also the bet, which is one that the player has chosen.
TEST_P(EveryStep, IsFoundAgainAsItWasLeft) {
  PlayToTheEnd();
  // A machine with a first tap asks for its bet on entry, so the bet is chosen there; elsewhere it
  // is lowered by a button.
  const std::string& question = MachineGuide::Of(machine).firstTap;  // for the bet
  if (question.empty()) Tap("BetDecrease");
  ReachFeature();
  auto steps = [&] { return BonusSteps() + server.Asked("slot/spin").size(); };
  // Leaves after each step and comes back, up to four times or until the feature is over, so that
  // several different states are resumed.
  for (int visit = 0; visit < 4 && !IsAtRest(); ++visit) {
    const std::string bet = game.Read("TotalBetAmountText");
    const Json left = Seat();
    // When a drawn result is to be shown again before any free spin was played, the numbers of the
    // seat may differ after the return and are not compared.
    const bool isDrawnAgain = left["own"]["isDrawn"].Bool() && left["played"].Int() == 0;  // to be shown once more
    header::instance->ReturnToLobby(true);
    WaitForLobby();
    EnterMachine(machine);
    Run(0.5);
    EXPECT_EQ(game.Read("TotalBetAmountText"), bet) << "after " << steps() << " steps";
    for (const char* what : {"totalBet", "left", "won"})
      if (!isDrawnAgain) EXPECT_EQ(Seat()[what], left[what]) << what << " after " << steps() << " steps";
    std::string shown;  // once the pop-ups are gone
    PlayUntil("the next step", [&, before = steps()] {
      if (steps() > before || IsAtRest()) return true;
      // Overwritten at each poll, so it ends up with the last text before the next step, and that
      // has to name as many free spins as were left.
      if (Slot::instance->mode == SlotMode::freeSpins && game.Shows("FreeSpinsTooltipText"))
        shown = game.Read("FreeSpinsTooltipText");
      return false;
    });
    if (!shown.empty()) EXPECT_EQ(shown, "FREE SPINS: " + std::to_string(left["left"].Int()));
  }
  PlayToTheEnd();
  ExpectNothingPending();
  ExpectServersBalance();
}

TEST_F(MachineJourney, ABetWithAFractionIsFoundAgainAsItWasPlayed) {
  Prepare().OnDocument("game data", [](desk::Json& data, auto&) {
    // The index counts from zero, so the game starts with 250.5, the bet that has a fraction.
    desk::At(data, "betOptions") = desk::Json::List{100, 250.5, 1000};
    desk::At(data, "defualtBetIndex") = 1;
  });
  StartAt(1101);
  const std::string bet = game.Read("TotalBetAmountText");
  EXPECT_EQ(bet, "5,020");
  Spin("free spins");
  WaitForReels();
  header::instance->ReturnToLobby(true);
  WaitForLobby();
  EnterMachine(machine);
  PlayToTheEnd();
  // The bet travelled to the server and back, and has to read the same after the return.
  EXPECT_EQ(game.Read("TotalBetAmountText"), bet);
}

TEST_F(MachineJourney, WhoComesBackPoorerFindsABetThatTheirCoinsCover) {
  Prepare();
  desk::SetBalance(Player(), 15'000'000);
  // The last bet was 20 million, but just 15 million coins are left. The game has to step down to
  // one that can be paid, here 10 million.
  desk::At(Player()["lastSpins"], "1101/totalPay") = 20'000'000;
  StartAt(1101);
  EXPECT_EQ(game.Read("TotalBetAmountText"), "10,000,000");
  Play("nothing");
}

// As the meters above the reels do: all of them, the highest alone, or each with a bet of its own.
class LocksInPayTables : public MachineJourney, public testing::WithParamInterface<std::pair<int, int>> {};
// Pairs a machine with the number of jackpots that are locked at a low bet.
INSTANTIATE_TEST_SUITE_P(Slots, LocksInPayTables,
                         testing::Values(std::pair{1119, 3}, std::pair{1131, 2}, std::pair{1136, 4}, std::pair{1143, 1},
                                         std::pair{1152, 3}, std::pair{1157, 10}, std::pair{1167, 1}),
                         [](const auto& test) { return std::to_string(test.param.first); });

TEST_P(LocksInPayTables, AreThoseOfTheMeters) {
  const auto [id, locked] = GetParam();
  StartAt(id);
  PlayToTheEnd();
  auto lockedCards = [this] {
    Tap("infoButton");
    WaitForPopup("PAY_TABLE");
    auto texts = PopupManager::popupGO->GetAllInChildren<Text>(true);
    // A card bears this text while its jackpot asks for a higher bet, so counting the texts counts
    // the locks.
    const auto count = std::ranges::count_if(texts, [](auto& text) { return text->GetObject().name == "leastBet"; });
    Tap("backToGameBtn");
    WaitForNoPopup();
    return count;
  };
  const bool hasChosen = !MachineGuide::Of(id).firstTap.empty();  // a bet that is too low for some
  if (!hasChosen) {
    // The lowest bet of all, at which the expected number of locks applies.
    Slot::instance->refs.credits->setBetIndex(0);
    Run(0.5);
  }
  EXPECT_EQ(lockedCards(), locked);
  // The bet of these machines was settled by the first tap, so the comparison with the highest one
  // is left out.
  if (hasChosen) return;
  Tap("MaxBet");
  PlayToTheEnd();
  EXPECT_EQ(lockedCards(), 0);
}

// Who lets the machine spin by itself need not be there when a summary comes up.
class OwnSummary : public MachineJourney, public testing::WithParamInterface<Road> {};
INSTANTIATE_TEST_SUITE_P(Slots, OwnSummary,
                         testing::Values(Road{1155, FREE_SPINS}, Road{1161, FREE_SPINS}, Road{1163, FREE_SPINS},
                                         Road{1167, FREE_SPINS}, Road{1137, BONUS}, Road{1141, BONUS},
                                         Road{1155, BONUS}, Road{1157, BONUS}, Road{1164, BONUS}, Road{1167, BONUS},
                                         Road{1145, JACKPOT}, Road{1152, JACKPOT}, Road{1163, JACKPOT},
                                         Road{1155, "collect+big win"}, Road{1159, FREE_SPINS}, Road{1158, BONUS},
                                         Road{1162, BONUS}, Road{1168, BONUS}),
                         testing::PrintToStringParamName());

TEST_P(OwnSummary, LetsAutoSpinGoOn) {
  StartAt(GetParam().machine);
  PlayToTheEnd();
  WaitUntil("the machine's offer", [this] { return OffersSpin(); });
  desk::AskFor(Player(), GetParam().feature);
  HoldSpinButton();
  // Free spins are asked for at the same endpoint but cost nothing. Two spins that are bets mean
  // that the machine went on after the summary.
  auto isBet = [](const auto& spin) { return !spin.Record()["isFreeSpins"].Bool(); };
  // Waits without playing, so that no tap of the test closes the summary.
  WaitUntil(
      "the next bet", [&] { return std::ranges::count_if(server.Asked("slot/spin"), isBet) > 1; }, 500);
  Slot::instance->SpinMode = SlotSpinMode::none;
  PlayToTheEnd();
  ExpectServersBalance();
}

// The second of them wins a bonus, where that can be, which goes on first.
TEST_P(EveryFreeSpins, AddUpOverTwoVisits) {
  Spin(FREE_SPINS);
  // The wishes are served in this order. The question mark lets a machine without such a bonus go
  // on with an ordinary spin.
  for (const char* outcome : {"win", "bonus?", "win"}) desk::AskFor(Player(), outcome);
  PlayUntil("the second free spin", [&] { return Seat()["played"].Int() == 2; });
  WaitForReels();
  header::instance->ReturnToLobby(true);
  WaitForLobby();
  EnterMachine(machine);
  Run(1);
  EXPECT_FALSE(OffersSpin());
  const bool hasBonus = !Seat()["bonus"].IsNull();
  // A machine without a background of its own for free spins passes at once.
  PlayUntil("their background", [] { return !Slot::instance->FreeSpinsBg || Slot::instance->FreeSpinsBg->IsActive(); });
  // An open bonus must still be open now; had it been played already, it would have run in front
  // of the wrong scenery.
  EXPECT_EQ(!Seat()["bonus"].IsNull(), hasBonus) << "the bonus came before it";
  PlayUntil("the total of both visits", [&] {
    // More than two played means that this visit has added to the sum, and the text has to name
    // the server's whole sum.
    return Seat()["played"].Int() > 2 && game.Read("RemarksText") == Format("Total Win {0:N0}", Seat()["won"].Int());
  });
  PlayToTheEnd();
  ExpectNothingPending();
  ExpectServersBalance();
}

// A spin of the player's would play them at the server, and cost a bet.
TEST_P(EveryFreeSpins, ComeBeforeAnyOtherSpinAlsoOnceAPageOverThemCloses) {
  Spin(FREE_SPINS);
  WaitForReels();
  header::instance->ReturnToLobby(true);
  WaitForLobby();
  // Goes in by single steps and not by EnterMachine, because the settings have to open while the
  // machine is still loading.
  LobbyStage::Instance->ShowTile(*LobbySlotIcons::Instance->GetSlotIcon(machine));
  Run(4);
  game.Tap(fmt::format("SlotsContainer/{}/SlotButton", machine));
  Run(0.1);
  World::Find("SettingsButton")->Get<Button>()->Press();  // as who does it while the machine is fetched
  WaitForPopup("SETTINGS");
  WaitUntil("the machine", [] { return Slot::instance && Slot::instance->Settings; });
  bool couldSpin = false;
  // Notes at each poll whether a bet could have been made, and tells whether the free spins have
  // gone on.
  auto goesOn = [&] {
    couldSpin |= Slot::instance->TakesPlayersBet();
    return Shows("FREE_SPINS") || Seat()["played"].Int() > 0;
  };
  // Polls for three seconds with the page still open. The result is ignored; what matters is that
  // couldSpin is kept up to date.
  for (double end = Clock::Time() + 3; Clock::Time() < end; Run(0.1)) goesOn();
  Tap("SettingsPopup(Clone)/panel/close");
  WaitUntil("the free spins", goesOn);
  EXPECT_FALSE(couldSpin);
  PlayToTheEnd();
}

// The pop-ups go first, as if the player had closed them. The next free spin would pass a bonus over.
TEST_P(EveryFreeSpins, StandStillBehindTheLoadingScreen) {
  Spin(FREE_SPINS);
  desk::AskFor(Player(), "bonus?");
  PlayUntil("the first free spin", [&] { return Seat()["played"].Int() == 1; });
  WaitForReels();
  const auto spins = server.Asked("slot/spin").size();
  // The bonus has to have opened, or at least begun, before the break, or there would be nothing
  // that could wrongly go on.
  if (!Seat()["bonus"].IsNull()) WaitUntil("the bonus", [&] { return !NamesOfPopups().empty() || BonusSteps() > 0; });
  TakeBreak(700);
  WaitUntil("the machine to go", [] { return !Slot::instance; });
  EXPECT_EQ(server.Asked("slot/spin").size(), spins);
}

// It lets the player try again, or tells that it can't go on, and then it comes with the next visit. No spin pays it.
TEST_P(EveryBonusGame, OutlivesARefusedStep) {
  Provoke("there is no such step to take");
  for (const auto& complaint : MachineGuide::Of(machine).complaints) Provoke(complaint);
  // Makes the server refuse a step of the bonus, so the feature is reached normally and fails at
  // its first move.
  Player()["refusesBonusStep"] = true;
  ReachFeature();
  PlayUntil(
      "the refusal", [&] { return BonusSteps() > 0; }, 60);
  const auto spins = server.Asked("slot/spin").size();
  // Both outcomes are allowed: a second try at the step, or a return to the lobby.
  PlayUntil(
      "a way on", [&] { return BonusSteps() > 1 || !Slot::instance; }, 20);
  // Checked before the machine is opened again. A spin here would have taken the place of the open
  // bonus.
  EXPECT_EQ(server.Asked("slot/spin").size(), spins);
  if (!Slot::instance) {
    WaitForLobby();
    EnterMachine(machine);
  }
  PlayToTheEnd();
  ExpectNothingPending();
}

// A tunnel begins with it. The server has heard it all the same.
class LastStep : public MachineJourney, public testing::WithParamInterface<int> {
 protected:
  std::string LoseOfBonus();  // what it has won
};
INSTANTIATE_TEST_SUITE_P(Slots, LastStep, testing::Values(1101, 1137, 1164), testing::PrintToStringParamName());

// Plays the last step of the open bonus so that the server handles it but no answer arrives, and
// returns what was paid, written as the game writes it. A bonus has to be open at the current
// machine when this is called.
std::string LastStep::LoseOfBonus() {
  for (auto* loss : {"ERROR", "error", "fail", "cant reach host"}) Provoke(loss);
  const std::int64_t before = desk::Coins(Player());
  Json& bonus = desk::At(Player()["seats"], std::to_string(machine) + "/bonus");
  // Puts the bonus just before its end with a win of a million, so the next step is the last and
  // surely pays.
  desk::At(bonus, "won") = 1'000'000;
  desk::At(bonus, "order") = Json::List{0, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1};
  desk::At(bonus, "left") = 1;
  // Both endpoints are cut off, as the machines differ in which they use, and often enough that
  // repeated tries fail too.
  for (auto* step : {"slot/slots_bonus_game", "slot/spin_bonus_selector_reel"})
    server.Misbehave(step, desk::Fault::CutOff().Times(4));
  PlayUntil("the lobby", [] { return !Slot::instance; });
  // The bonus is closed at the server although the game has heard nothing of it.
  EXPECT_TRUE(Seat()["bonus"].IsNull());
  WaitForLobby();
  return ToText(desk::Coins(Player()) - before, "N0");
}

TEST_P(LastStep, OfABonusIsToldAtItsMachinesNextVisit) {
  StartAt(GetParam());
  PlayToTheEnd();
  Spin(BONUS);
  const std::string won = LoseOfBonus();
  // The sum belongs to one machine, so a visit to another must neither show it nor use it up.
  EnterMachine(1135);  // which has nothing to tell
  LeaveMachine();
  EnterMachine(machine);
  WaitForText("TotalWinAmount", won);
  PlayToTheEnd();
  Play("win");
}

struct LastStepInFreeSpins : LastStep {};
INSTANTIATE_TEST_SUITE_P(Slots, LastStepInFreeSpins, testing::Values(1101, 1137), testing::PrintToStringParamName());

TEST_P(LastStepInFreeSpins, OfABonusIsToldBesideThoseThatAreLeft) {
  StartAt(GetParam());
  PlayToTheEnd();
  Spin(FREE_SPINS);
  desk::AskFor(Player(), BONUS);
  PlayUntil("the bonus", [this] { return !Seat()["bonus"].IsNull(); });
  const std::string won = LoseOfBonus();
  // The rest of the test needs free spins that are still open, so it stops here without them.
  ASSERT_GT(Seat()["left"].Int(), 0);
  // Clears the faults left from the lost step before the delays are set, so the next visit gets
  // its answers.
  server.Behave();
  for (auto* step : {"slot/slots_bonus_game", "slot/spin_bonus_selector_reel"})
    server.Misbehave(step, desk::Fault::Delay(3).Times(1));
  EnterMachine(machine);
  // The label is read once it shows, as it isn't there before the pop-up opens.
  PlayUntil("the sum", [&] { return game.Shows("TotalWinAmount") && game.Read("TotalWinAmount") == won; });
  Look("told");
  PlayToTheEnd();
  EXPECT_EQ(Seat()["left"].Int(), 0);
}

TEST_F(MachineJourney, AChoiceOfFreeSpinsThatGotLostIsOfferedAgain) {
  constexpr const char* Choose = "slot/start_free_spins_selection";
  for (auto* loss : {"ERROR", "error", "fail", "cant reach host", Choose}) Provoke(loss);
  StartAt(1119);
  Spin(FREE_SPINS);
  server.Misbehave(Choose, desk::Fault::Silence());
  PlayUntil("the lobby", [] { return !Slot::instance; });
  WaitForLobby();
  server.Behave();
  // Remembered before the return, to tell a new offer from a choice that the game makes for the
  // player: five seconds later no further request may have gone out.
  const auto asked = server.Asked(Choose).size();
  EnterMachine(1119);
  Run(5);
  EXPECT_EQ(server.Asked(Choose).size(), asked);
  PlayToTheEnd();
  EXPECT_EQ(Seat()["left"].Int(), 0);
}

// The server has taken it. Another question would take the next one, unseen.
TEST_P(BrokenStep, IsAskedForOnceMoreAsTheSame) {
  const char* endpoint = machine == 1101 ? "slot/slots_bonus_game" : "slot/spin_bonus_selector_reel";
  Provoke("Error parsing JSON");
  // Once only, so that the second try gets through. Machine 1168 gets a refusal with status 500,
  // the others an answer that can't be read.
  server.Misbehave(endpoint, (machine == 1168 ? desk::Fault::Refusal(500) : desk::Fault::Broken()).Times(1));
  ReachFeature();
  PlayUntil("the second try", [&] { return server.Asked(endpoint).size() > 1; });
  // Both requests have to carry the same value, by which the repeat can be told from a new step.
  EXPECT_EQ(server.Asked(endpoint)[0].Record()["tse"].Int(), server.Asked(endpoint)[1].Record()["tse"].Int());
  PlayToTheEnd();
  ExpectNothingPending();
}

TEST_F(MachineJourney, TheSceneryReachesBelowTheBarsOfATablet) {
  // Each bar takes 0.09 of the height, about 138 of 1536 points. The scenery has to begin below
  // 138 and end above 1398.
  constexpr float Height = 1536, Bar = 0.09f * Height;
  Screen::SetSize({2048, Height});
  Start();
  for (const auto& rules : Machine::All()) {
    // Also sets the current machine, on which the helpers that follow depend.
    EnterMachine(machine = rules->about.id);
    auto scenery = World::Find("Backdrop")->Get<SpriteRenderer>()->Bounds();
    auto camera = Camera::Find("machine");
    EXPECT_LT(camera->WorldToScreen(scenery.min).y, Bar) << machine;
    EXPECT_GT(camera->WorldToScreen(scenery.max).y, Height - Bar) << machine;
    // A machine that opens with a question has to have its answer before it can be left.
    if (auto& first = MachineGuide::Of(machine).firstTap; !first.empty()) Tap(first);
    LeaveMachine();
  }
}

class Curtain : public MachineJourney, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Slots, Curtain, testing::Values(1152, 1157, 1168), testing::PrintToStringParamName());

TEST_P(Curtain, OpensOnceTheLabelsAreWritten) {
  Start();
  std::vector<Ref<Text>> blank;
  // Added before the machine is opened, so it notes which labels are still blank when the machine
  // reports that it is setting up.
  Slot::OnInitializing.Add([&] {  // the first to hear of it
    for (auto& label : Slot::instance->GetObject().GetAllInChildren<Text>())
      if (label->Value().empty()) blank.push_back(label);
  });
  EnterMachine(GetParam());
  Run(1);
  // A label that was blank then and has a text now was written too late, when the player could
  // already see it.
  for (auto& label : blank) EXPECT_EQ(label->Value(), "") << label->Name();
}

}  // namespace

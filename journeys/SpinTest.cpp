// The spin itself, on a plain machine: bets, reels, wins, and all that can come between the press and the payment.
#include "desk/game/Prizes.h"
#include "desk/game/Wallet.h"
#include "desk/game/slots/Levels.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/widgets/Input.h"
#include "journeys/machines/MachineJourney.h"
#include "kit/PlayerWaits.h"
#include "network/HttpRequestWrapper.h"
#include "network/socketProvidor.h"
#include "player/balance/CoinLedger.h"
#include "player/balance/header.h"
#include "records/GameState.h"
#include "records/Money.h"
#include "records/User.h"
#include "records/player/LevelRecords.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "services/playerSettings.h"
#include "slots/engine/BetWeightService.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCompute.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/SlotWins.h"
#include "ui/PopupManager.h"

namespace {

using desk::Fault;
using testing::ContainsRegex, testing::ElementsAre, testing::Not;

constexpr const char* SPIN = "slot/spin";

// A veteran's visit to one machine. Press starts a spin and returns while the reels turn,
// WaitForLanding and ExpectDealtGrid look at its end, and tamper changes what the server is about
// to answer.
class Spinning : public MachineJourney {
 protected:
  void SetUp() override {
    // Set up before the game starts, so that the spins of the visit pass through it. The exchange
    // empties tamper before it is called: it changes one answer, and a test that wants two must
    // set it again.
    Prepare().OnSpin([this](desk::Spin& spin, desk::Player&) {
      if (tamper) std::exchange(tamper, {})(spin.answer);
    });
    StartAt(1101);
    PlayToTheEnd();
    // Reels are counted from 1 here, while ReelAt and SymbolAt count them from 0.
    Slot::OnReelLand.Add([this](int reel) { landed.push_back(reel); });
    header::OnOutOfCoins.Add([this] { ++timesOutOfCoins; });
  }

  // Looked up at each call, because leaving empties Slot::instance and the next visit brings
  // another machine. Only to be called inside one.
  static Slot& Machine() { return *Slot::instance; }
  static std::int64_t Bet() { return Machine().refs.credits->totalBet(); }
  // Counts the requests that have reached the server since it last forgot them, not the spins that
  // have landed.
  std::size_t Spins() { return server.Asked(SPIN).size(); }
  // Compares texts, what the header shows with how the desk writes the same balance, and gives the
  // header five seconds to catch up.
  void ExpectServersBalance() {
    WaitUntil(
        "the server's balance", [&] { return ShownBalance() == desk::Balance(Player()).ToText(); }, 5);
  }

  void Press(const std::string& outcome) {
    // Without this the reels of the spin before would count for WaitForLanding, which wants
    // exactly five and would never see that number again. Tests with auto-spin clear it
    // themselves.
    landed.clear();
    desk::AskFor(Player(), outcome);
    Tap("SpinBtn");
  }

  void WaitForLanding(double seconds = 40) {
    WaitUntil(
        "all reels", [&] { return landed.size() == 5; }, seconds);
  }

  // Each symbol is the one that was dealt, and stands where its cell is.
  void ExpectDealtGrid() {
    // Gives the symbols a moment to settle, since their places are measured below.
    Run(0.3);
    const auto& dealt = Machine().SpinResponse->ShownGrid();
    for (int reel = 0; reel < 5; ++reel) {
      // Seven symbols hang on a reel, though only three rows are compared; a reel that lost or
      // gathered symbols while turning would show here.
      EXPECT_EQ(Machine().ReelAt(reel)->symbols.size(), 7u);
      for (int row = 0; row < 3; ++row) {
        auto symbol = Machine().SymbolAt(reel, row);
        // The dealt grid takes the row first, SymbolAt the reel.
        EXPECT_EQ(symbol->symbolIndex, dealt(row, reel)) << row << ", " << reel;
        Vec2 off = symbol->GetPlace().WorldPosition() - Machine().GetSymbolTransformPosition(reel, row);
        EXPECT_LT(off.Length(), 0.5f) << row << ", " << reel;
      }
    }
  }

  void SetCoins(std::int64_t coins) {
    // The server, the client's ledger and the header each hold the balance. All three are set, or
    // the next comparison with the server would fail.
    desk::SetBalance(Player(), coins);
    CoinLedger::Correct({coins});
    header::ShowBalance();
  }

  void PlayOnWith(std::int64_t coins) {
    WaitFor("CoinStore_Modular(Clone)");  // which comes to who has run out of them
    SetCoins(coins);
    // Closes the store as well, so that the spin after it starts from a free machine.
    PlayToTheEnd();
    ExpectNextSpinWorks();
  }

  void OfferHigherBets() {  // as a new level does, with one answer
    // The bets are read when the answer is made, not here. If the highest is 500, the answer adds
    // 1000.
    tamper = [](Json& answer) {
      auto bets = Machine().Settings->betOptions;
      bets.push_back(2 * bets.back());
      answer.MakeObject()["betOptions"] = Json::List(bets.begin(), bets.end());
    };
  }

  // For the win of a spin that ended while the player was away; it is told on entering the machine
  // again.
  void ReadOfUntoldWin() {
    WaitForPopup("BONUS_GAME_END");
    Tap("CloseButton");
    WaitForNoPopup();
  }
  void ExpectNextSpinWorks() {
    // Outcomes that were asked for and not yet dealt would come before this win.
    Player().Forget("wishes");
    Play("win");
    ExpectDealtGrid();
    ExpectServersBalance();
  }

  std::vector<int> landed;
  int timesOutOfCoins = 0;
  std::function<void(Json& answer)> tamper;  // with the next answer
};

// ---- Bets

TEST_F(Spinning, CostsTheBetThatIsShownAndKeepsItForTheNextVisit) {
  std::int64_t first = Bet();
  Tap("BetIncrease");
  EXPECT_GT(Bet(), first);
  Tap("BetDecrease");
  // One step up and two down end one step below the first bet, so the choice differs from what the
  // machine opened with.
  Tap("BetDecrease");
  std::int64_t chosen = Bet(), before = desk::Coins(Player());
  EXPECT_LT(chosen, first);
  EXPECT_EQ(game.Read("TotalBetAmountText"), ToText(chosen, "N0"));

  Press("nothing");
  Machine().IncrementBet();  // not while the reels turn
  PlayToTheEnd();
  // A spin that wins nothing takes exactly the bet, so the difference also shows that the call in
  // mid-spin changed nothing.
  EXPECT_EQ(desk::Coins(Player()), before - chosen);
  LeaveMachine();
  EnterMachine(machine);
  EXPECT_EQ(Bet(), chosen);
}

TEST_F(Spinning, ANewLevelLeavesThePlayersBetAlsoWhereTheyHaveNeverPlayed) {
  const std::int64_t known = Bet();
  Play("nothing");
  LeaveMachine();
  Player()["level"] = 400;
  // The test says something only if the usual bet of level 400 is higher than the player's own;
  // otherwise keeping the bet and raising it would look alike.
  ASSERT_GT(desk::UsualBet(400), known);
  EnterMachine(machine);
  EXPECT_EQ(Bet(), known);
  EXPECT_EQ(game.Read("TotalBetAmountText"), ToText(known, "N0"));
  LeaveMachine();
  EnterMachine(1126);
  EXPECT_EQ(Bet(), known);
  LeaveMachine();
  // One coin short of the known bet, so that the machine must go down to one that the balance
  // covers.
  SetCoins(known - 1);
  EnterMachine(1127);
  EXPECT_EQ(Bet(), known / 2) << "which can still be paid";
  Play("nothing");
}

TEST_F(Spinning, ARequestedTotalTakesTheFirstBetThatReachesIt) {
  auto& credits = *Machine().refs.credits;
  Machine().ChangeBetOptions({0.5, 100, 200, 500});
  credits.setCreditsAndBets(20, -1, 0);
  // With 20 credits the options cost 20, 2000, 4000 and 10,000; the half counts as a whole one.
  // 2400 lies between two totals and takes the higher, 4000 is met exactly, and 99,999 is more
  // than any, so it takes the highest.
  for (auto [asked, chosen] : {std::pair{1, 20}, {2000, 2000}, {2400, 4000}, {4000, 4000}, {99'999, 10'000}}) {
    credits.SetTotalBet(asked);
    EXPECT_EQ(Bet(), chosen);
    EXPECT_EQ(game.Read("TotalBetAmountText"), ToText(chosen, "N0"));
  }
  EXPECT_TRUE(credits.incBetPerLine());
  // From the lowest option a single step leads to 100, and 20 times 100 is 2000.
  credits.setBetIndex(0);
  credits.incBetPerLine();
  EXPECT_EQ(Bet(), 2000);
}

TEST_F(Spinning, TheSecondPressOfMaxBetSpins) {
  // Enough for the highest bet, which the last press really places.
  SetCoins(1'000'000'000'000);
  while (!Machine().refs.credits->IsMinBetReached()) Tap("BetDecrease");
  Tap("MaxBet");
  Tap("BetDecrease");  // which was off at the lowest bet
  EXPECT_FALSE(Machine().refs.credits->IsMaxBetReached());
  // This press only chooses the highest bet, since the one before had been left by BetDecrease;
  // the server must not have heard of a spin yet.
  Tap("MaxBet");
  EXPECT_TRUE(Machine().refs.credits->IsMaxBetReached());
  EXPECT_EQ(Spins(), 0u);
  Tap("MaxBet");
  WaitForLanding();
  // The bet is read from the request itself, so what is asked of the server is checked, not only
  // what the machine shows.
  EXPECT_EQ(server.Asked(SPIN).back().Record()["totalPay"].Int(), Bet());
  PlayToTheEnd();
}

TEST_F(Spinning, NoBetCanBeChosenUntilFreeSpinsAreOver) {
  auto isOpen = [](const char* button) { return World::Find(button)->Get<Button>()->IsInteractable(); };
  // Moves below the highest bet, so that a closed button tells of the free spins and not of the
  // end of the list.
  Tap("BetDecrease");
  Spin("free spins");
  PlayUntil("the free spins", [] { return Machine().mode == SlotMode::freeSpins; });
  // The condition is asked again and again while the spins play, so the buttons are compared all
  // the way to the end, not just there. A failure ends the wait, or it would be reported over and
  // over.
  PlayUntil("their end", [&] {
    bool isOver = Machine().mode == SlotMode::none && Machine().TakesPlayersSpin();
    for (const char* button : {"BetDecrease", "BetIncrease", "MaxBet"}) EXPECT_EQ(isOpen(button), isOver) << button;
    return isOver || HasFailure();
  });
  PlayToTheEnd();
}

TEST_F(Spinning, NoBetCanBeChosenOnceAutoSpinHasWonFreeSpins) {
  // One spin that brings both: the win is on show while the free spins are still to come.
  desk::AskFor(Player(), "free spins+win");
  HoldSpinButton();
  WaitUntil("the win", [] { return Machine().GetSlotState() == SlotState::playingAllwins; });
  // game.Tap throws where a button can't be tapped, which is what is wanted here.
  for (const char* button : {"BetIncrease", "MaxBet", "infoButton"}) EXPECT_ANY_THROW(game.Tap(button)) << button;
  Machine().SpinMode = SlotSpinMode::none;
  PlayToTheEnd();
}

TEST_F(Spinning, NewBetsLeaveTheChosenOneAlone) {
  Tap("BetDecrease");
  std::int64_t chosen = Bet();
  tamper = [](Json& answer) {
    auto bets = Machine().Settings->betOptions;
    // Takes the two lowest bets away. The chosen bet keeps its value but moves two places forward:
    // what was at index 5 is now at 3, and the stored index has to follow.
    answer.MakeObject()["betOptions"] = Json::List(bets.begin() + 2, bets.end());
  };
  Play("nothing");
  EXPECT_EQ(Bet(), chosen);
  EXPECT_EQ(playerSettings::BetIndex, Machine().refs.credits->betPerLineIndex) << "the next machine begins there";
  while (!Machine().refs.credits->IsMinBetReached()) Tap("BetDecrease");
  EXPECT_EQ(Machine().refs.credits->getCurrentBetOption(), Machine().Settings->betOptions.front());
}

TEST_F(Spinning, ABetThatIsNoLongerOfferedGivesWayToTheNextHigher) {
  while (!Machine().refs.credits->IsMinBetReached()) Tap("BetDecrease");
  // The second lowest bet; the answer drops this one and the one below, so the player's bet is
  // gone and the lowest left is the next higher.
  Tap("BetIncrease");
  tamper = [](Json& answer) {
    auto bets = Machine().Settings->betOptions;
    answer.MakeObject()["betOptions"] = Json::List(bets.begin() + 2, bets.end());
  };
  desk::AskFor(Player(), "nothing");
  HoldSpinButton();
  PlayToTheEnd();
  EXPECT_EQ(Spins(), 1u) << "auto-spin goes on with no bet that is higher than the player's";
  EXPECT_TRUE(Machine().refs.credits->IsMinBetReached());
  EXPECT_EQ(game.Read("TotalBetAmountText"), ToText(Bet(), "N0"));
}

// The bet is swapped only when the free spins are over: it is the old one at the third of them,
// and a higher one after the last.
TEST_F(Spinning, FreeSpinsKeepABetThatIsNoLongerOffered) {
  while (!Machine().refs.credits->IsMinBetReached()) Tap("BetDecrease");
  const std::int64_t bet = Bet();
  tamper = [](Json& answer) {
    auto bets = Machine().Settings->betOptions;
    answer.MakeObject()["betOptions"] = Json::List(bets.begin() + 2, bets.end());
  };
  Spin("free spins");
  PlayUntil("the third of them", [&] { return Seat()["played"].Int() == 3; });
  EXPECT_EQ(Bet(), bet);
  PlayToTheEnd();
  EXPECT_GT(Bet(), bet);
}

TEST_F(Spinning, NewBetsOutliveASpinThatFollowsAtOnce) {
  double highest = Machine().betsPerLine.back().value;
  OfferHigherBets();
  Press("win");
  // The second press comes while the win of the first spin still shows, so the new bets have
  // hardly arrived when the next spin begins.
  WaitUntil("the win", [] { return Machine().GetSlotState() == SlotState::playingwins; });
  game.Tap("SpinBtn");
  PlayToTheEnd();
  EXPECT_EQ(Spins(), 2u);
  // The second answer was not changed, for tamper serves only once; the doubled bet must have
  // stayed from the first.
  EXPECT_EQ(Machine().betsPerLine.back().value, 2 * highest);
}

TEST_F(Spinning, TheRocketPulsesWhereverTheBetIsTheHighest) {
  // Checks the bet and the animation together, so that neither can change without the other.
  auto expectRocket = [&](bool pulses) {
    Run(1);
    EXPECT_EQ(Machine().refs.credits->IsMaxBetReached(), pulses);
    EXPECT_EQ(World::Find("MaxBetSagaAnimator")->Get<Animator>()->Playing() == "Win", pulses);
  };
  Tap("MaxBet");
  expectRocket(true);
  OfferHigherBets();
  // The answer brings a bet twice as high, so what was the highest is now the last but one and the
  // rocket has to rest.
  Play("nothing");
  expectRocket(false);
  Tap("MaxBet");
  LeaveMachine();
  EnterMachine(1117);
  Tap("BetDecrease");
  expectRocket(false);
  LeaveMachine();
  // Each machine has its own bet: the lowered one in 1117 must not quiet the rocket here, nor this
  // one start it there.
  EnterMachine(machine);
  expectRocket(true);
  LeaveMachine();
  EnterMachine(1117);
  expectRocket(false);
}

TEST_F(Spinning, BetWeightsStayUntilAnAnswerBringsNewOnes) {
  auto& weights = BetWeightService::Instance();
  ASSERT_TRUE(weights.IsInitialized);
  tamper = [](Json& answer) {
    answer.MakeObject()["teamChallengesQualifiedBet"] = 700;
    answer.MakeObject()["albumsQulifiedBets"] = Json::List{10, 20};
  };
  Play("nothing");
  // Zero and an empty list stand for no news, so the 700 and the 10, 20 of the answer before have
  // to remain.
  tamper = [](Json& answer) {
    answer.MakeObject()["teamChallengesQualifiedBet"] = 0;
    answer.MakeObject()["albumsQulifiedBets"] = Json::List{};
  };
  Play("nothing");
  EXPECT_EQ(weights.GetTeamsQualifiedBet(), 700);
  EXPECT_THAT(weights.GetAlbumQualifiedBet(), ElementsAre(10, 20));
}

// ---- Reels and wins

TEST_F(Spinning, ReelsLandFromTheLeftAndPayingLinesTakeTurnsOnADimmedBoard) {
  Press("win");
  Run(1.3);
  Look("turning");
  WaitForLanding();
  EXPECT_THAT(landed, ElementsAre(1, 2, 3, 4, 5));
  ExpectDealtGrid();
  Look("win");

  // Kept for later: the line is looked for again once the next press should have put it away.
  auto win = Machine().refs.wins->currentWin;
  EXPECT_TRUE(game.Shows(fmt::format("WinLineObject_Line_{}", win->lineNumber)));
  // On the dimmed board the symbols of the current line have their bright colour and all the
  // others the dark one.
  for (auto& symbol : Machine().SymbolsMask->GetAllInChildren<SlotSymbol>()) {
    bool pays = std::ranges::count(win->symbols, Ref<Object>(symbol->GetObject())) > 0;
    EXPECT_EQ(symbol->GetSpriteRenderer()->color, pays ? symbol->onColor : symbol->offColor);
  }
  std::vector<bool> rounds;
  Slot::OnLineWinDisplayed.Add([&](const SlotWinDataPtr&, bool isFirst) { rounds.push_back(isFirst); });
  // The first line is already on show when the listener is added. With three lines it hears true,
  // true and then false as the second round begins, which makes three entries, as many as there
  // are lines.
  WaitUntil("the second round", [&] { return !rounds.empty() && !rounds.back(); });
  EXPECT_EQ(rounds.size(), Machine().refs.compute->lineResultData.size());
  EXPECT_EQ(game.Read("WinAmountText"), ToText(Machine().SpinResponse->totalWin, "N0"));

  Press("nothing");
  // A tenth of a second after the press, long before the reels land, the frames and the line must
  // be gone.
  Run(0.1);
  EXPECT_TRUE(World::FindByTag("winbox_active").empty());
  EXPECT_FALSE(game.Shows(fmt::format("WinLineObject_Line_{}", win->lineNumber)));
  PlayToTheEnd();
}

TEST_F(Spinning, ALineShowsAlsoWhenItPaysTooMuchForANumber) {
  tamper = [](Json& answer) {
    auto& spin = answer.MakeObject();
    // The amount is above 9,223,372,036,854,775,807, the most a signed 64-bit number holds. So the
    // numbers are zero and only the texts tell the win; a line that was shown by its number would
    // stay away.
    spin["totalWin"] = spin["winningLine"].MakeList()[0].MakeObject()["amount"] = 0;
    spin["winningLine"].MakeList().resize(1);
    spin["totalWinStr"] = spin["winningLine"].MakeList()[0].MakeObject()["amountStr"] = "12,000,000,000,000,000,000";
  };
  Press("win");
  WaitForLanding();
  WaitUntil(
      "the line", [&] { return game.Read("RemarksText").ends_with(" PAYS 12,000,000,000,000,000,000"); }, 5);
}

// Counts the symbols that leave the first reel in three seconds of steady turning. At 20 frames a
// second there are only 60 frames for about 91 symbols, so a reel must be able to take more than
// one step in a frame.
TEST_F(Spinning, TakesTheSameStepsAtAnyFrameRate) {
  int steps = 0;
  Slot::OnSymbolReturningToPool.Add([&](const Ref<SlotSymbol>& symbol) { steps += symbol->colIndex == 0; });
  std::vector<int> counted;
  for (double rate : {120, 50, 20}) {
    // Keeps the answer back for longer than the four seconds that are run here, so the reels don't
    // begin to stop while they are counted.
    server.Misbehave(SPIN, Fault::Delay(4.5).Times(1));
    Press("nothing");
    game.Run(1, 1 / rate);
    // The first second is left out, in which the reels get up to speed.
    steps = 0;
    game.Run(3, 1 / rate);
    counted.push_back(steps);
    WaitForLanding();
    ExpectDealtGrid();
  }
  for (int each : counted) EXPECT_NEAR(each, 91, 2);
}

TEST_F(Spinning, WhatItHasEarnedElsewhereShowsOnceTheReelsStand) {
  Spin("nothing");
  // Sent while the reels turn; half a second later nothing may be seen of it, and when the coins
  // do fly the machine is no longer spinning.
  desk::SendPrizes(*casino, {desk::CoinsPrize(5'000'000)}, "chaseChallenge");
  Run(0.5);
  EXPECT_FALSE(game.Shows("CoinAnim(Clone)")) << "coins for a task would tell of the win";
  WaitFor("CoinAnim(Clone)");
  EXPECT_NE(Slot::instance->GetSlotState(), SlotState::spinning);
}

TEST_F(Spinning, APressStopsTheReelsEarlyOnTheSameResult) {
  server.line = {};  // the reels are timed
  auto seconds = [&](bool stopsEarly) {
    double start = Clock::Time();
    Press("win");
    if (stopsEarly) Tap("SpinBtn");
    WaitForLanding();
    double took = Clock::Time() - start;
    ExpectDealtGrid();
    return took;
  };
  // The two spins may be played in either order, as each waits for its own landing. The early stop
  // has to save more than a second.
  EXPECT_LT(seconds(true), seconds(false) - 1);
  // One for each round: the press that stopped the reels was no bet.
  EXPECT_EQ(Spins(), 2u);
}

TEST_F(Spinning, TwoScattersMakeTheNextReelGlowUntilAPressStopsIt) {
  auto glowing = [] {
    return std::ranges::count_if(Machine().reels, [](auto& each) { return each.second->anticipation; });
  };
  Press("free spins");
  WaitUntil("the glow", [&] { return glowing() == 1; });
  Run(0.5);
  Look("anticipation");
  Tap("SpinBtn");
  // The glow ends with the press itself, not with the landing, and the reels then have one second
  // to stand.
  EXPECT_EQ(glowing(), 0);
  WaitForLanding(1);
  ExpectDealtGrid();
  PlayToTheEnd();
}

// ---- Auto-spin

TEST_F(Spinning, HoldingSpinsOnWaitsForABigWinAndEndsWithAPress) {
  // The outcomes are dealt in this order, one to each automatic spin.
  for (const char* outcome : {"nothing", "big win", "win", "nothing"}) desk::AskFor(Player(), outcome);
  HoldSpinButton();
  WaitUntil("the reels' rattle", [] { return IsHeard("reel_spin"); });
  WaitUntil("its rest", [] { return !IsHeard("reel_spin"); });
  EXPECT_EQ(Spins(), 1u) << "it rests while they stand";
  WaitForPopup("BIG_WIN");
  while (PopupManager::IsPopupDisplaying("BIG_WIN")) {  // it closes by itself
    ASSERT_EQ(Spins(), 2u);
    // Keeps the loop from running forever if the pop-up never closes.
    ASSERT_LT(Clock::Time(), 200);
    Run(0.5);
  }
  // With the answer there, the press that follows stops the fourth spin and ends auto-spin; no
  // fifth may come in the eight seconds after it.
  WaitUntil("the fourth spin", [&] { return Spins() == 4 && Machine().SpinResponse; });
  Tap("SpinBtn");
  Run(8);
  EXPECT_EQ(Spins(), 4u);
}

TEST_F(Spinning, APressBetweenTwoAutomaticSpinsEndsThemAndBetsNothing) {
  for (int spin = 0; spin < 2; ++spin) desk::AskFor(Player(), "nothing");
  HoldSpinButton();
  // The counter still reads 0 after the first spin, so this is a pause after the second one or
  // later. The state ready says that no reel turns and the next spin has not begun.
  WaitUntil("a pause", [] { return Machine().GlobalSpinCount > 0 && Machine().GetSlotState() == SlotState::ready; });
  Run(0.3);
  std::size_t spins = Spins();
  Tap("SpinBtn");
  Run(5);
  EXPECT_EQ(Spins(), spins);
  // The first press only ended auto-spin; this one is an ordinary bet again.
  Tap("SpinBtn");
  EXPECT_EQ(Spins(), spins + 1);
  PlayToTheEnd();
}

TEST_F(Spinning, APressEndsAutoSpinBeforeTheServerHasAnswered) {
  HoldSpinButton();
  WaitForLanding();
  // Two seconds without an answer leave room for the press 0.3 seconds into the spin, while there
  // is no result to stop on.
  server.Misbehave(SPIN, Fault::Delay(2).Times(1));
  std::size_t spins = Spins() + 1;
  WaitUntil("the next spin", [&] { return Spins() == spins; });
  Run(0.3);
  // Auto-spin does not go through Press, so the reels of the spins before are still in the list.
  landed.clear();
  Tap("SpinBtn", 0.1);
  WaitForLanding();
  ExpectDealtGrid();
  PlayToTheEnd();
  EXPECT_EQ(Spins(), spins);
}

TEST_F(Spinning, AFreeSpinThatIsStoppedEndsNoAutoSpin) {
  desk::AskFor(Player(), "free spins");
  HoldSpinButton();
  PlayUntil("a free spin",
            [&] { return Seat()["played"].Int() > 0 && Machine().TakesStop() && Machine().SpinResponse; });
  // Stops this one free spin. Auto-spin must survive that and begin a paid spin by itself when the
  // free ones are over.
  Tap("SpinBtn", 0.1);
  PlayUntil(
      "their end", [&] { return Seat()["left"].Int() == 0 && Machine().mode == SlotMode::none; }, 200);
  const std::size_t spins = Spins();
  PlayUntil("the next spin", [&] { return Spins() > spins; });
  Machine().SpinMode = SlotSpinMode::none;
  PlayToTheEnd();
}

TEST_F(Spinning, PayingLinesTakeTurnsAlsoWhenAutoSpinHasEndedOnThem) {
  std::set<int> lines;
  // Gathers line numbers in a set, so a line that is shown again and again counts once.
  Slot::OnLineWinDisplayed.Add([&](const SlotWinDataPtr& win, bool) { lines.insert(win->lineNumber); });
  // Repeated until a win has two lines, since a single one has none to take turns with.
  do {
    desk::AskFor(Player(), "win");
    HoldSpinButton();
    WaitUntil("the win", [] { return Machine().GetSlotState() == SlotState::playingAllwins; });
    Tap("SpinBtn");
    PlayToTheEnd();
  } while (Machine().SpinResponse->winningLine.size() < 2);
  // Forgets the lines shown so far; what is gathered in the next six seconds comes from after the
  // end of auto-spin.
  lines.clear();
  Run(6);
  EXPECT_GT(lines.size(), 1u);
}

// Those that keep the next spin waiting while they show a win.
class SlowMachine : public MachineJourney, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Slots, SlowMachine, testing::Values(1159, 1162), testing::PrintToStringParamName());

TEST_P(SlowMachine, EndsAutoSpinWithAPressWhileAWinShows) {
  StartAt(GetParam());
  Play("nothing");
  desk::AskFor(Player(), "win");
  HoldSpinButton();
  WaitUntil("the win", [] { return Slot::instance->GetSlotState() == SlotState::playingAllwins; });
  Run(0.5);
  // Taken while the win shows, so any automatic spin that starts after the press makes the numbers
  // differ.
  std::size_t spins = server.Asked(SPIN).size();
  Tap("SpinBtn", 0.1);
  PlayToTheEnd();
  EXPECT_EQ(server.Asked(SPIN).size(), spins);
}

// What a spin has won, and how it is told.
struct News {
  // The outcome is asked of the server, and the sign is the object or pop-up that has to appear
  // for it.
  const char *name, *outcome, *sign;
  int machine = 1101;
  friend void PrintTo(const News& news, std::ostream* out) { *out << news.name; }
};
class Told : public MachineJourney, public testing::WithParamInterface<News> {};
INSTANTIATE_TEST_SUITE_P(
    Slots, Told,
    testing::Values(News{"BigWin", "big win", "BIG_WIN"}, News{"FreeSpins", "free spins", "FREE_SPINS"},
                    News{"Bonus", "bonus", "BONUS_GAME"}, News{"Dive", "dive", "GENERAL_POPUP", 1157},
                    News{"DiveWithLevel", "dive+win", "GENERAL_POPUP", 1157}, News{"Level", "win", "NEW_USER_LEVEL_UP"},
                    News{"Hunt", "nothing", "_claimButton"}),
    testing::PrintToStringParamName());

// Nobody bets, spins or leaves between the landing and the news, not for a frame.
TEST_P(Told, KeepsTheMachineClosedFromTheLandingOn) {
  const News& news = GetParam();
  // ends_with also catches DiveWithLevel, where the dive and the level are told after the same
  // spin.
  bool isHunt = news.name == std::string("Hunt"), hasLevel = std::string(news.name).ends_with("Level");
  StartAt(news.machine, Veteran({hasLevel ? "level-up pop-up" : isHunt ? "slot hunt" : "slotFeatures"}));
  if (isHunt) WaitFor("SlotHuntSideButton");
  PlayToTheEnd();
  if (isHunt) Player()["huntItemsNext"] = 3;
  // One level below 150 with experience in plenty, so that the next spin brings the level. Set
  // once the machine is quiet, so that nothing of it is told before.
  if (hasLevel) Player()["level"] = 149, Player()["experience"] = 1'000'000'000'000'000;
  Spin(news.outcome);
  WaitForReels();
  std::map<std::string, int> framesOpen;
  WaitUntil(news.sign, [&] {
    if (Shows(news.sign)) return true;
    // Counts frames for each set of open buttons, so that a failure names what was open and for
    // how long. The frame in which the news appears is not counted.
    if (auto open = OpenButtons(); !open.empty()) ++framesOpen[open];
    return false;
  });
  EXPECT_THAT(framesOpen, testing::IsEmpty());
  PlayToTheEnd();
  LeaveMachine();
}

// Whenever the finger comes down, and however long it stays.
TEST_F(Spinning, StopNeverBetsAndStartsNoAutoSpin) {
  // The place is taken once and pressed as it is, whatever the button has turned into by then.
  Vec2 button = game.ScreenPlaceOf(*World::Find("SpinBtn"));
  int stops = 0;
  // A tap, a longer one, and a press long enough to begin auto-spin if the machine took it for
  // one.
  for (double down : {0.1, 0.3, 1.2}) {
    for (double wait = 0; wait < 2.4; wait += 0.2) {
      desk::AskFor(Player(), "nothing");
      Tap("SpinBtn");
      WaitUntil("STOP", [] { return Machine().TakesStop() && Machine().SpinResponse; });
      Run(wait);
      // The reels have landed before the finger came down, so longer waits have nothing to stop
      // either; the next length begins.
      if (!game.Shows("SpinBtn/StopImage")) break;
      ++stops;
      std::size_t spins = Spins();
      Input::Press(0, button);
      Run(down);
      Input::Release(0, button);
      Run(1);
      EXPECT_EQ(Spins(), spins) << wait << " s after it could be pressed, for " << down << " s";
      PlayToTheEnd();
    }
    PlayToTheEnd();
  }
  // Makes sure that the loops have really stopped reels and did not leave at the first look each
  // time.
  EXPECT_GT(stops, 12);
}

TEST_F(Spinning, APressBetsNothingOnceAnotherFingerHasChangedTheBet) {
  for (auto* held : {"SpinBtn", "MaxBet"}) {
    for (double seconds : {0.1, 1.5}) {  // a tap, and one that would start auto-spin
      // Up to the highest bet and one step down, so the other finger's single step up is sure to
      // change the bet and can be checked.
      Machine().refs.credits->betMaxPerLine();
      Tap("BetDecrease");
      Input::Press(1, game.ScreenPlaceOf(*World::Find(held)));
      Run(0.05);
      Tap("BetIncrease");
      EXPECT_TRUE(Machine().refs.credits->IsMaxBetReached());
      Run(seconds);
      Input::Release(1, game.ScreenPlaceOf(*World::Find(held)));
      Run(2);
      EXPECT_EQ(Spins(), 0u) << held << " for " << seconds << " s";
    }
  }
}

TEST_F(Spinning, NothingIsBetUnderAPopupThatComesWhileTheFingerIsDown) {
  for (double seconds : {0.1, 1.5}) {  // a tap, and one that would start auto-spin
    Input::Press(0, game.ScreenPlaceOf(*World::Find("SpinBtn")));
    // The finger is already down when the pop-up comes, and is lifted while it covers the machine.
    // Neither the release nor a long hold may bet.
    Run(0.05);
    PopupManager::addPopup(
        Popup::New()->WithName("NEWS")->WithPrefabResourcePath("Prefab/popups/FacebookBenefitsPopup"));
    Run(seconds);
    Input::Release(0, game.ScreenPlaceOf(*World::Find("SpinBtn")));
    Run(2);
    EXPECT_TRUE(PopupManager::IsPopupDisplaying("NEWS"));
    EXPECT_EQ(Spins(), 0u);
    PopupManager::removeAllPopupAndCloseCurrent();
    WaitForNoPopup();
  }
}

TEST_F(Spinning, NothingIsBetUnderAPrizeThatComesInTheMiddleOfAutoSpin) {
  for (int spin = 0; spin < 4; ++spin) desk::AskFor(Player(), "nothing");
  HoldSpinButton();
  // Arrives while the first automatic spin is on its way; auto-spin has to pause for it and go on
  // once it is claimed.
  desk::SendPrizes(*casino, {desk::ClawPrize(2)}, "gift");
  WaitForPopup("LUCKY_CLAW_POPUP");
  std::size_t spins = Spins();
  WaitFor("claim");
  Run(5);
  EXPECT_EQ(Spins(), spins);
  Tap("claim");
  WaitUntil("the next spin", [&] { return Spins() > spins; });
  Machine().SpinMode = SlotSpinMode::none;
  PlayToTheEnd();
}

TEST_F(Spinning, NothingIsBetBehindTheCoverOfWhatWasTappedDuringAutoSpin) {
  for (int spin = 0; spin < 4; ++spin) desk::AskFor(Player(), "nothing");
  HoldSpinButton();
  // The cover lasts as long as this object lives; reset takes it away in the middle of the test.
  std::optional<PlayerWaits> league(std::in_place);
  std::size_t spins = Spins();
  // Time enough for the running spin to end and for others to follow if they were not held back.
  Run(12);
  EXPECT_EQ(Spins(), spins);
  league.reset();
  WaitUntil("the next spin", [&] { return Spins() > spins; });
  Machine().SpinMode = SlotSpinMode::none;
  PlayToTheEnd();
}

TEST_F(Spinning, AFingerThatTheSystemTakesAwaySpinsNothingAndOneThatTremblesCounts) {
  Vec2 button = game.ScreenPlaceOf(*World::Find("SpinBtn"));
  Input::Press(0, button);
  Run(0.2);
  // The finger is gone without a release, so the press it began must come to nothing.
  Input::CancelAll();
  Run(1);
  EXPECT_EQ(Spins(), 0u);

  Input::Press(0, button);
  // Long enough to start auto-spin. The small move afterwards must not undo the press: the reels
  // go on while the finger stays, and only its release stops them.
  Run(1.2);
  Input::Move(0, button + Vec2{1, 0});
  WaitUntil("the answer", [] { return bool(Machine().SpinResponse); });
  Run(0.1);
  EXPECT_EQ(Machine().GetSlotState(), SlotState::spinning);
  Input::Release(0, button);
  Run(0.1);
  EXPECT_NE(Machine().GetSlotState(), SlotState::spinning);  // it stops the first one early
  Machine().SpinMode = SlotSpinMode::none;
  PlayToTheEnd();
}

TEST_F(Spinning, WhoPlaysFastDoesSoInTheNextMachine) {
  Tap("FastButton");
  LeaveMachine();
  EnterMachine(1128);
  // Fast mode was switched on in the other machine only, so it must have been carried over.
  WaitUntil("it is fast, too", [this] { return Machine().isFastMode; });
}

TEST_F(Spinning, AnEveningOfAutoSpinLeavesNothingBehind) {
  SetCoins(1'000'000'000'000);
  Tap("FastButton");
  auto countAfter = [&](int spins) {
    int last = Machine().GlobalSpinCount + spins;
    HoldSpinButton();
    while (Machine().GlobalSpinCount < last && Clock::Time() < 2000) game.Frame(0.2);
    Machine().SpinMode = SlotSpinMode::none;
    // Auto-spin ends and a losing spin follows with time to settle, so both counts are taken from
    // a machine in the same state.
    PlayToTheEnd();
    Play("nothing");
    Run(8);
    auto made = [](const char* container) { return World::Find(container)->ChildCount(); };  // as many as were needed
    int frames = World::Find("_SymbolWinboxPool")->ChildCount();
    // Lines and frames are kept for use again and grow with the wins that happen to come, so their
    // number is left out of the comparison.
    return std::array{World::CountObjects() - made("WinLinesContainer") - frames, Jobs::Count(), Tweens::Count()};
  };
  // The first 20 spins make what is made only once; the 150 after them must not add a single
  // object, job or tween.
  auto early = countAfter(20);
  EXPECT_EQ(countAfter(150), early);
  // Shows that the spins were really played and the loop did not end by its time limit.
  EXPECT_GE(Machine().GlobalSpinCount, 170);
  // The last reel must still hang near its place; small errors of many spins would have carried it
  // away.
  EXPECT_LT(std::abs(Machine().ReelAt(4)->GetPlace().LocalPosition().y), 300);
}

// ---- Too few coins

TEST_F(Spinning, TheLastCoinCanBeBetAndThenNoSpinStarts) {
  // Covers exactly two bets, so the third automatic spin is the one that can't be paid.
  SetCoins(2 * Bet());
  for (int i = 0; i < 2; ++i) desk::AskFor(Player(), "nothing");
  HoldSpinButton();
  WaitUntil("the word that the coins are gone", [&] { return timesOutOfCoins == 1; });
  EXPECT_EQ(Spins(), 2u);
  EXPECT_EQ(ShownBalance(), "0");
  EXPECT_EQ(Machine().SpinMode, SlotSpinMode::none);
  PlayOnWith(Bet());
}

TEST_F(Spinning, ABetThatOnlyTheServerFindsUncoveredStopsTheReels) {
  std::int64_t coins = desk::Coins(Player());
  // Only the server knows of this. The client still believes in the old balance, takes the press
  // and lets the reels turn.
  desk::SetBalance(Player(), 5);
  Press("win");
  WaitForLanding();
  EXPECT_EQ(timesOutOfCoins, 1);
  EXPECT_FALSE(PopupManager::IsPopupDisplaying("slots_error_popup"));
  PlayOnWith(coins);

  // The second way to learn of it: an answer that is otherwise whole but names no money before the
  // win.
  tamper = [](Json& answer) { answer.MakeObject()["iMoneyBeforeWin"] = 0; };
  Press("nothing");
  WaitForLanding();
  EXPECT_EQ(timesOutOfCoins, 2);
  PlayOnWith(coins);
}

// ---- Answers that misbehave

TEST_F(Spinning, ALateOrLostAnswerKeepsTheReelsTurningAndIsPaidOnce) {
  // A late answer, a line that is cut and one that stays silent. Each ends after one or two
  // attempts, so a further one brings the result.
  for (Fault fault : {Fault::Delay(7).Times(2), Fault::CutOff().Times(1), Fault::Silence().Times(2)}) {
    std::int64_t before = desk::Coins(Player());
    server.Misbehave(SPIN, fault);
    Press("win");
    Run(4.5);
    // After 4.5 seconds no reel may have landed, since there is no result to land on.
    EXPECT_TRUE(landed.empty());
    WaitForLanding();
    ExpectDealtGrid();
    Run(6);  // for the attempts that are still out
    // One bet and one win, however many attempts there were: with 10,000 coins, a bet of 200 and a
    // win of 500 it is 10,300.
    EXPECT_EQ(desk::Coins(Player()), before - Bet() + Machine().SpinResponse->totalWin);
    ExpectServersBalance();
  }
}

TEST_F(Spinning, AnAnswerThatCanNotBeReadIsAskedForOnceMore) {
  Provoke("Error parsing JSON");
  const std::int64_t before = desk::Coins(Player());
  // Only the first answer is broken, so the second request gets the result; the balance shows that
  // the spin was still charged and paid once.
  server.Misbehave(SPIN, Fault::Broken().Times(1));
  Press("win");
  WaitForLanding();
  ExpectDealtGrid();
  EXPECT_EQ(desk::Coins(Player()), before - Bet() + Machine().SpinResponse->totalWin);
  PlayToTheEnd();
}

TEST_F(Spinning, AnAnswerThatAlsoComesByTheSocketCountsOnce) {
  std::shared_ptr<objectLogic::SpinResponse> copy;
  http::HttpRequestBase::OnAnswer.Add([&](const std::string& endpoint, const HttpAnswer& answer) {
    // Only the first spin's answer is copied; the copy then stays as it is for the late delivery
    // below.
    if (endpoint != SPIN || copy) return;
    copy = objectLogic::convertFromJSON<objectLogic::SpinResponse>(answer.body);
    // Takes the mark of the request it answers, so the copy belongs to the same spin as the
    // original.
    copy->tse = server.Asked(SPIN).back().Record()["tse"].Int();
    copy->answerOrder.arrived = objectLogic::AnswerOrder::Next();
    objectLogic::TellMoney(*copy, objectLogic::Road::Socket);
    socketProvidor::socketDelegate(socketDelegateEnum::SLOTS_SPIN)(copy, nullptr);
  });
  Play("big win");
  // Zero is what the counter reads after one spin; had the copy counted too, it would be 1.
  EXPECT_EQ(Machine().GlobalSpinCount, 0);

  server.Misbehave(SPIN, Fault::Delay(2).Times(1));
  Press("nothing");
  Run(0.5);
  socketProvidor::socketDelegate(socketDelegateEnum::SLOTS_SPIN)(copy, nullptr);  // and once more, far too late
  WaitForLanding();
  // The spin that is running lost; the big win of the old copy must not become its result.
  EXPECT_EQ(Machine().SpinResponse->totalWin, 0);
  // The listener holds copy by reference, which ends with this test.
  http::HttpRequestBase::OnAnswer.RemoveAll();
}

TEST_F(Spinning, ReelsThatNobodyReleasesAndSymbolsThatNobodyKnowsStopAllTheSame) {
  Provoke("Nobody has let the reels stop");
  Provoke("No symbol index on pool");
  Provoke("Couldn't get Symbol object");
  tamper = [](Json& answer) {
    answer.MakeObject()["randomWildsReels"] = 0;
    answer.MakeObject()["finalSymbol"].MakeList()[1].MakeList()[2] = 77;
  };
  Press("nothing");
  WaitForLanding();
  // Where an unknown symbol was dealt, the reel has to show the same one that the machine has
  // written into its own result.
  EXPECT_EQ(Machine().SymbolAt(2, 0)->symbolIndex, Machine().suppliedResult(0, 2));
  ExpectNextSpinWorks();
}

// Carries either a fault of the line or a change to the answer; the other stays empty.
struct Failure {
  const char* name;
  std::optional<Fault> fault;
  std::function<void(Json&)> tamper;
};
void PrintTo(const Failure& failure, std::ostream* out) {
  *out << failure.name;
}

class FailedSpin : public Spinning, public testing::WithParamInterface<Failure> {};
INSTANTIATE_TEST_SUITE_P(
    Spinning, FailedSpin,
    testing::Values(Failure{"Refused", Fault::Refusal(500)}, Failure{"Missing", Fault::Silence()},
                    Failure{"Broken", Fault::Broken()},
                    Failure{
                        "WithoutSymbols", {}, [](Json& answer) { answer.MakeObject()["finalSymbol"] = Json::List{}; }},
                    Failure{"ErrorText",
                            {},
                            [](Json& answer) {
                              answer = Json::Object{{"error", "the reels are jammed"}};
                            }}),
    testing::PrintToStringParamName());

TEST_P(FailedSpin, StopsTheReelsTellsThePlayerOnceAndCostsNoCoin) {
  Provoke("Error parsing JSON");
  Provoke("has no symbols");
  Provoke("BalanceCheck");  // the server has dealt the spin
  // Without a number of times the fault lasts until Behave, so asking again does not help.
  if (GetParam().fault) server.Misbehave(SPIN, *GetParam().fault);
  tamper = GetParam().tamper;
  desk::AskFor(Player(), "win");
  // Started as auto-spin on purpose: after the failure no further spin may begin, and neither a
  // second pop-up nor a sixth landing may come.
  HoldSpinButton();
  WaitForLanding();
  WaitForPopup("slots_error_popup");
  Run(3);
  EXPECT_EQ(PopupManager::CheckForExitingPopupsCount(), 1);
  EXPECT_EQ(landed.size(), 5u);
  EXPECT_EQ(Machine().GetSlotState(), SlotState::ready);

  // The server has to answer properly again before the machine is entered anew.
  server.Behave();
  Tap("answer");
  WaitUntil("the machine to go", [] { return !Slot::instance; });
  Run(2);
  EnterMachine(machine);
  ExpectNextSpinWorks();
}

TEST_F(MachineJourney, AMachineWhoseGameDataDoesNotComeLeadsBackToTheLobby) {
  Provoke("Failed to get getSlotsSettings for slot ID 1101");
  StartAt(1101);
  LeaveMachine();
  server.Misbehave("slot/get_slots_game_data", Fault::Refusal(500).Times(1));
  // Tapped directly, since EnterMachine expects to arrive in the machine and this visit ends at a
  // pop-up.
  Tap("SlotsContainer/1101/SlotButton");
  WaitForPopup("ERROR_SLOT_GAME_NOT_LOAD");
  Tap("close");
  WaitUntil("the machine to go", [] { return !Slot::instance; });
  Run(2);
  // A request that is lost once is made again and the machine opens as usual; only the refusal
  // above leads back to the lobby.
  for (auto& lost : {Fault::CutOff(), Fault::Silence()}) {
    server.Misbehave("slot/get_slots_game_data", Fault(lost).Times(1));
    EnterMachine(machine);
    Play("win");
    LeaveMachine();
  }
}

// ---- Breaks, and leaving

TEST_F(Spinning, GoesOnAfterAShortBreakAndIsPaidAfterALongOne) {
  Press("win");
  Run(1);
  // After 20 seconds the machine is still there and the spin lands in it. After 700 the player is
  // back in the lobby, paid, and hears of the win at the next visit.
  TakeBreak(20);
  WaitForLanding();
  ExpectDealtGrid();

  Press("big win");
  Run(1);
  TakeBreak(700);
  WaitUntil("the machine to go", [] { return !Slot::instance; });
  WaitForLobby();
  ExpectServersBalance();
  Run(2);
  EnterMachine(machine);
  ReadOfUntoldWin();
  ExpectNextSpinWorks();
}

TEST_F(Spinning, WhoLeavesInMidSpinTakesTheWinAlong) {
  // At once, and four seconds late, so that the answer once comes with the machine still open and
  // once when it is gone.
  for (double lateness : {0.0, 4.0}) {
    server.Misbehave(SPIN, Fault::Delay(lateness).Times(1));
    Press("big win");
    Run(0.3);
    header::instance->ReturnToLobby(true);
    WaitUntil("the machine to go", [] { return !Slot::instance; });
    Run(4);
    ExpectServersBalance();
    // The lobby pays without a word; the pop-up that tells of the win waits in the machine.
    EXPECT_FALSE(PopupManager::AnyPopupsLeft());
    EnterMachine(machine);
    ReadOfUntoldWin();
  }
  ExpectNextSpinWorks();
}

TEST_F(Spinning, FreeSpinsGoOnAtTheNextVisitWithTheirOwnBet) {
  Tap("BetDecrease");
  std::int64_t bet = Bet();
  Spin("free spins");
  PlayUntil("the second free spin", [&] { return Seat()["played"].Int() == 2; });
  header::instance->ReturnToLobby(true);
  WaitUntil("the machine to go", [] { return !Slot::instance; });
  Run(2);
  // Read from the server after the leaving, when the spin that was under way is counted too. Then
  // its list is emptied, so that the requests of the next visit alone must equal this number.
  std::int64_t left = Seat()["left"].Int();
  server.ForgetAsked();

  EnterMachine(machine);
  WaitForPopup("FREE_SPINS");
  // The free spins bring back the bet they were won with.
  EXPECT_EQ(Bet(), bet);
  PlayToTheEnd();
  EXPECT_EQ(std::ssize(server.Asked(SPIN)), left);
  EXPECT_EQ(Machine().mode, SlotMode::none);
  ExpectNextSpinWorks();
}

TEST_F(Spinning, ThePlayersOwnBetComesBackAfterFreeSpinsFromALetter) {
  // Two steps down, so that the free spins of the letter come with a higher bet and the two can be
  // told apart.
  for (int steps = 0; steps < 2; ++steps) Tap("BetDecrease");
  Spin("nothing");
  PlayToTheEnd();
  const std::int64_t bet = Bet();
  LeaveMachine();
  desk::SendPrizes(*casino, {desk::FreeSpinsPrize(machine, 2)}, "test");
  PlayUntil("the first free spin", [&] { return Slot::instance && Seat()["played"].Int() == 1; });
  EXPECT_GT(Bet(), bet);
  PlayToTheEnd();
  // The higher bet was only lent for the free spins.
  EXPECT_EQ(Bet(), bet);
  ExpectNextSpinWorks();
}

TEST_F(Spinning, WhoComesBackPoorerToFreeSpinsCanPlayOnAfterThem) {
  Spin("free spins");
  PlayUntil("the first free spin", [&] { return Seat()["played"].Int() == 1; });
  const std::int64_t bet = Bet();
  header::instance->ReturnToLobby(true);
  WaitForLobby();
  // Losses for the spins that are left, so that the player is still poor when they are over.
  for (int left = 10; left > 0; --left) desk::AskFor(Player(), "nothing");
  // Half of the bet is too little for a paid spin at it, but free spins must go on with it all the
  // same.
  desk::SetBalance(Player(), bet / 2);
  TakeBreak(700);
  WaitForLobby();
  EnterMachine(machine);
  PlayUntil("the next free spin", [&] { return Seat()["played"].Int() == 2; });
  EXPECT_EQ(Bet(), bet);
  PlayToTheEnd();
  // With the free spins over, the machine has to choose a bet that the balance covers.
  EXPECT_LE(Bet(), desk::Coins(Player()));
  Player().Forget("wishes");
  ExpectNextSpinWorks();
}

// Two machines that keep the remark of the last spin; under water the win is counted in two steps.
class SpinningOn : public MachineJourney, public testing::WithParamInterface<std::pair<int, std::string>> {};
INSTANTIATE_TEST_SUITE_P(Slots, SpinningOn, testing::Values(std::pair(1158, "nothing"), std::pair(1157, "dive")),
                         [](auto& info) { return std::to_string(info.param.first); });

TEST_P(SpinningOn, AtOnceLeavesNoWinBehindAfterALoss) {
  auto& [id, first] = GetParam();
  StartAt(id);
  PlayToTheEnd();
  // Leaves a remark on the machine, which the win and the loss after it have to replace.
  Play(first);
  for (const char* outcome : {"win", "nothing"}) {
    Spin(outcome);
    Tap("SpinBtn");  // stops the reels
    WaitForReels();
  }
  // Time for a count that is still running to write its number. A digit, a comma and a digit, as
  // in 1,200, would be a win left behind.
  Run(2);
  for (const char* text : {"WinAmountText", "RemarksText"})
    EXPECT_THAT(World::Find(text)->Get<Text>()->Value(), Not(ContainsRegex("[0-9],[0-9]"))) << text;
}

TEST_F(MachineJourney, ANewPlayersSpinsAndLevelsAddUpToTheServersBalance) {
  StartAt(1101, Newcomer());
  // Every third spin wins, beginning with the first. The loop ends at level 5 or after 40 spins,
  // and the balance is compared after each, so a failure names the spin.
  for (int spin = 0; Player()["level"].Int() < 5 && spin < 40; ++spin) {
    Play(spin % 3 ? "nothing" : "win");
    Run(3);  // a level's reward comes with its banner
    ASSERT_EQ(ShownBalance(), desk::Balance(Player()).ToText()) << spin;
  }
  // Without a few new levels the test would say nothing about their rewards.
  EXPECT_GE(Player()["level"].Int(), 3);
}

// The answer's balance lacks the reward of such a level, which its pop-up adds.
TEST_F(MachineJourney, WhoLeavesBeforeALevelsPopupGetsItsRewardOnce) {
  StartAt(1101, Veteran({"level-up pop-up"}));
  std::int64_t won = 0;
  casino->OnWin([&](const desk::Spin& spin, desk::Player&) { won = spin.win; });
  // Level 150 with an answer that comes at once, and level 185 with one that comes two seconds
  // late, after the player has gone.
  for (auto [level, lateness] : {std::pair{150, 0.0}, {185, 2.0}}) {
    PlayToTheEnd();
    // Set one below, with experience in plenty, so that the spin itself brings the level.
    Player()["level"] = level - 1;
    Player()["experience"] = 1'000'000'000'000'000;
    server.Misbehave(SPIN, Fault::Delay(lateness).Times(1));
    Spin("big win");
    Run(0.3);
    header::instance->ReturnToLobby(true);
    WaitUntil("the machine to go", [] { return !Slot::instance; });
    // The end is fixed when the condition is made, 15 seconds of the steady clock from now. Until
    // then pop-ups are played through, the one with the reward among them.
    PlayUntil("the lobby to settle", [end = Clock::Steady() + 15] { return Clock::Steady() > end; });
    ExpectServersBalance("at level " + std::to_string(level));
    EXPECT_EQ(GameState::user->level->levelNumber, level);
    EnterMachine(machine);
    WaitForText("TotalWinAmount", ToText(won, "N0"));  // without the reward, which the lobby has told
    Tap("CloseButton");
    WaitForNoPopup();
  }
  PlayToTheEnd();
}

TEST_F(MachineJourney, ALateBigWinIsToldWithoutTheLevelOfItsBanner) {
  StartAt(1101);
  PlayToTheEnd();
  std::int64_t won = 0;
  // What the desk itself has paid for the spin, without any reward, to compare with the pop-up
  // later.
  casino->OnWin([&](const desk::Spin& spin, desk::Player&) { won = spin.win; });
  Player()["level"] = 149;
  Player()["experience"] = 1'000'000'000'000'000;
  // The answer comes after the player has left, so the lobby is where the new level arrives.
  server.Misbehave(SPIN, Fault::Delay(2).Times(1));
  Spin("big win");
  Run(0.3);
  LeaveMachine();
  Run(5);
  EXPECT_EQ(GameState::user->level->levelNumber, 150);
  EnterMachine(machine);
  // The pop-up of the next visit must name the win alone, not the win and the level's reward
  // together.
  WaitForText("TotalWinAmount", ToText(won, "N0"));
  Tap("CloseButton");
  WaitForNoPopup();
}

}  // namespace

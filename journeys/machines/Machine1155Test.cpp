/*
 * Plays machine 1155 through the game against the test server and compares what the screen shows
 * with the player's seat, the server's record for this machine. Spin and desk::AskFor order the
 * coming outcomes, PlayUntil runs the game until a condition holds, and the checks then read the
 * seat, the log of requests or the symbols on the reels. The link is followed through its own
 * request, which is sent once for a step.
 */
#include "engine/basics/Format.h"
#include "journeys/machines/MachineJourney.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/machines/1155/LinkReel1155.h"

GUIDE_TO_MACHINE(1155, .shows = {{"collect", "Symbol_19(Clone)"}, {"jackpot", "BONUS_JACKPOT"}});

TEST_F(MachineJourney, TheLinkOf1155DoublesCountsItsJackpotsAndLeavesItsCoinsOnTheReels) {
  StartAt(1155);
  Spin("bonus+double+jackpot coin");
  WaitFor("spinsObj");
  Run(1.2);
  Look("start");
  // The flag in the seat changes on the server, the "x" on the screen, so both are needed before
  // the double can be looked at.
  PlayUntil("the double", [&] { return Shows("x") && !Seat()["bonus"]["doubleIsDue"].Bool(); });
  Run(5);
  Look("double");
  engine::Json coins;
  PlayUntil("a jackpot", [&] {
    // The seat has no bonus once the link is over, so the last coins seen are kept for the
    // comparison after the end.
    if (!Seat()["bonus"].IsNull()) coins = Seat()["bonus"]["coins"];
    return Shows("BONUS_JACKPOT");
  });
  PlayToTheEnd();
  Look("after");
  ExpectServersBalance();
  for (const auto& coin : coins.Elements()) {
    // A coin lists its row first, then its column and its symbol, while SymbolAt takes the column
    // first.
    auto number = [&](std::size_t index) { return static_cast<int>(coin[index].Int()); };
    // Symbol 17 lies on the reels as 13, others keep their number: a coin {1, 3, 17} asks for 13
    // in column 3, row 1.
    EXPECT_EQ(Slot::instance->SymbolAt(number(1), number(0))->symbolIndex, number(2) == 17 ? 13 : number(2));
  }
}

TEST_F(MachineJourney, ALinkOf1155AtTheNextVisitOffersNoSpinAndTurnsNoBlankCoin) {
  StartAt(1155);
  Spin("bonus");
  auto steps = [&] { return server.Asked("slot/spin_bonus_selector_reel").size(); };
  PlayUntil("the link", [&] { return steps() == 1; });
  LeaveMachine();
  EnterMachine(machine);
  // The log outlasts the visit. One step was asked before leaving, so the second is the first of
  // the new visit.
  PlayUntil("the link again", [&] { return steps() == 2; });
  EXPECT_FALSE(OffersSpin());
  auto isBlank = [](const Ref<SlotSymbol>& symbol) {
    return symbol->symbolIndex == 13 && symbol->GetObject().Parent()->Get<LinkReel1155>() &&
           symbol->GetInChildren<engine::Text>()->Value().empty();
  };
  PlayUntil("two more spins", [&] {
    // The condition runs again and again while the game plays, so a blank coin is caught at any of
    // these checks and not just after the last spin.
    EXPECT_TRUE(std::ranges::none_of(World::FindAll<SlotSymbol>(), isBlank));
    return HasFailure() || steps() == 4 || IsAtRest();
  });
  PlayToTheEnd();
}

TEST_F(MachineJourney, ALinkOf1155ThatFailsInFreeSpinsWaitsForTheNextVisit) {
  Provoke("there is no such step to take");
  StartAt(1155);
  Spin("free spins");
  desk::AskFor(Player(), "bonus");
  PlayUntil("the link", [] { return Slot::instance->mode == SlotMode::bonusAndFreeSpins; });
  // The count must be the same after the failure: a free spin played past the unfinished link
  // would raise it.
  const auto spins = server.Asked("slot/spin").size();
  PlayUntil("the lobby", [&] {
    Player()["refusesBonusStep"] = true;  // each holds for one step
    return !Slot::instance;
  });
  // A refusal that is left over would meet the first step of the next visit.
  Player().Forget("refusesBonusStep");
  EXPECT_EQ(server.Asked("slot/spin").size(), spins);
  // The bonus has to stay in the seat, as the next visit resumes the link from there.
  EXPECT_FALSE(Seat()["bonus"].IsNull());
  WaitForLobby();
  EnterMachine(machine);
  PlayToTheEnd();
  EXPECT_TRUE(Seat()["bonus"].IsNull());
  EXPECT_EQ(Seat()["left"].Int(), 0);
}

TEST_F(MachineJourney, TheCollectorOf1155TakesTheHighestJackpot) {
  StartAt(1155);
  for (auto* jackpot : {"jackpot 3+big win", "jackpot 2"}) {
    Spin(jackpot);
    WaitForPopup("BONUS_JACKPOT");
    Run(1);
    EXPECT_FALSE(game.Shows("BalanceOnTop")) << "the top bar itself is in sight";
    PlayToTheEnd();
    ExpectServersBalance();
  }
}

TEST_F(MachineJourney, TheTotalOfTheFreeSpinsOf1155IsThatOfTheirSummaryAlsoAfterALink) {
  StartAt(1155);
  Spin("free spins");
  for (const char* outcome : {"win", "bonus", "win"}) desk::AskFor(Player(), outcome);
  // The link came in the second free spin, so the third is the first whose total must include it.
  PlayUntil("the spin after the link", [&] { return Seat()["played"].Int() == 3; });
  WaitForText("RemarksText", engine::Format("Total Win {0:N0}", Seat()["won"].Int()));
  PlayToTheEnd();
}

TEST_F(MachineJourney, ALinkOf1155InTheLastFreeSpinComesBeforeTheirSummary) {
  StartAt(1155);
  Spin("free spins");
  // The eighth outcome is meant for the last free spin, the second brings a collect and the rest
  // plain wins.
  for (int spin = 1; spin <= 8; ++spin) desk::AskFor(Player(), spin == 2 ? "collect" : spin == 8 ? "bonus" : "win");
  PlayUntil("the shower", [&] { return Shows("blackBgSymbols"); });
  Run(1);
  Look("shower");
  PlayUntil("the summary", [&] { return Shows("FREE_SPINS_END"); });
  EXPECT_TRUE(Seat()["bonus"].IsNull());
  PlayToTheEnd();
}

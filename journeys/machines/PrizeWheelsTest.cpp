/*
 * Plays three machines whose bonus is a wheel of prizes, and holds what the wheel shows against
 * what the server has dealt. Most tests win the bonus by Spin, may then change the seat or make
 * the wheel's request fail, and let PlayUntil or PlayToTheEnd tap on. The number of requests for
 * the wheel and for spins tells whether it turned once, and whether a tap began a spin of its own.
 * The jackpot tests at the end leave out 1158.
 */
#include "journeys/machines/MachineJourney.h"
#include "player/balance/header.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/machines/prize_wheel/PrizeWheelMachine.h"

// The taps are tried in turn with the buttons of pop-ups whenever PlayUntil is waiting.
#define GUIDE_TO_WHEEL(id) \
  GUIDE_TO_MACHINE(id, .shows = {{"bonus", "JackpotsAnticipatorObject"}}, .taps = {"WinButton", "WheelSpinButton"})
GUIDE_TO_WHEEL(1158);
GUIDE_TO_WHEEL(1162);
GUIDE_TO_WHEEL(1168);

namespace {

constexpr const char* WheelRequest = "slot/spin_bonus_selector_reel";

class PrizeWheel : public MachineJourney, public testing::WithParamInterface<int> {
 protected:
  void SetUp() override { StartAt(GetParam()); }

  static std::string Words(const std::string& name) { return World::Find(name)->Get<Text>()->Value(); }

  // As "12K", with the letter of its decal.
  static std::string Wedge(int index) {
    auto view = World::Find("wedge" + std::to_string(index))->Get<Jackpot_1158>();
    bool hasDecal = view->AmountDecalImage->GetObject().IsActive();
    // The letter is the last one of the sprite's name, so the text "12" beside a sprite whose name
    // ends in K gives "12K". Without an active decal the text stands alone.
    return view->AmountText->Value() + (hasDecal ? std::string(1, view->AmountDecalImage->sprite->name.back()) : "");
  }
};
INSTANTIATE_TEST_SUITE_P(Slots, PrizeWheel, testing::Values(1158, 1162, 1168), testing::PrintToStringParamName());

TEST_P(PrizeWheel, DoesNotSpinByItselfUnderAPage) {
  Spin("bonus");
  WaitUntil("the wheel", [] { return Slot::instance->IsInBonusMode(); });
  Tap("CoinStoreButton");
  WaitForPopup("OPEN_STORE");
  // Long enough for a wheel that ignores the store to have asked the server.
  Run(40);
  EXPECT_TRUE(server.Asked(WheelRequest).empty());
  Tap("closeButton");
  PlayToTheEnd();
  EXPECT_EQ(server.Asked(WheelRequest).size(), 1u);
}

TEST_P(PrizeWheel, SpinsByItselfStopsOnTheServersWedgeAndPaysWhatItShows) {
  Spin("bonus+win");
  // Spin has waited for the deal, so the seat already holds the wedge on which the wheel has to
  // stop.
  int index = static_cast<int>(Seat()["bonus"]["uiIndex"].Int());
  WaitFor("JackpotsAnticipatorObject");
  std::string promised = Wedge(index);
  Run(5);
  EXPECT_EQ(Words("RemarksText"), "Spin the Wheel!") << "its line has had its say";
  // A tap on the bet while the wheel waits must not change the prize that was promised.
  game.TapAt(WorldToScreen(World::Find("MaxBet")->place.WorldPosition()));
  Look("waiting");
  EXPECT_EQ(Wedge(index), promised);

  WaitFor("PrizeText");
  Run(1.6);
  Look("prize");
  EXPECT_EQ(server.Asked(WheelRequest).size(), 1u);
  // The wedge has to end at 90 degrees, however many full turns were made: 450 - 90 = 360 leaves a
  // remainder of 0, and 89.95 leaves -0.05.
  EXPECT_NEAR(std::remainder(World::Find("wedge" + std::to_string(index))->place.WorldRotation() - 90, 360), 0, 0.1);
  // "12K" becomes "12" and ",000", so PrizeText must read "12,000". This needs a prize large
  // enough to be shown with a letter.
  std::string zeros = promised.back() == 'K' ? ",000" : promised.back() == 'M' ? ",000,000" : ",000,000,000";
  EXPECT_EQ(Words("PrizeText"), promised.substr(0, promised.size() - 1) + zeros);
  PlayToTheEnd();
  for (const char* meter : {"WinAmountText", "RemarksText"})
    EXPECT_EQ(Words(meter), Words("PrizeText")) << "also once its line could have a say again";
}

TEST_P(PrizeWheel, LeavesTheButtonToASpinThatMaxBetBeginsDuringItsIntro) {
  Tap("MaxBet");
  Run(1);
  Tap("MaxBet");
  WaitUntil("STOP", [] { return Slot::instance->TakesStop(); });
  // Looks every 0.2 seconds for as long as the reels spin, so a spin button that shows only for a
  // while is noticed too.
  while (Slot::instance->GetSlotState() == SlotState::spinning) {
    EXPECT_FALSE(game.Shows("SpinBtn/SpinImage"));
    Run(0.2);
  }
  PlayToTheEnd();
  WaitUntil("the spin", [&] { return OffersSpin(); });
}

TEST_P(PrizeWheel, OffersItsFirstSpinOnceTheLastVisitsWinIsTold) {
  if (machine == 1158) return;  // its lines win no jackpot
  Tap("MaxBet");
  PlayToTheEnd();
  Spin("jackpot");
  Run(5);
  // Leaves before the win has been told, so that the next visit has to tell it.
  header::instance->ReturnToLobby(true);
  WaitForLobby();
  EnterMachine(machine);
  WaitForPopup("BONUS_GAME_END");
  Run(8);
  PlayToTheEnd();
  WaitUntil("the spin", [&] { return OffersSpin(); });
}

TEST_P(PrizeWheel, TakesTheSpinButtonAndItsJackpotWedgeIsCollected) {
  Spin("bonus");
  // Changed at the server while the bonus is still open and before the machine is entered again.
  // With wedge 0 the prize waits for a tap on WinButton.
  desk::At(Player()["seats"], std::to_string(machine) + "/bonus/uiIndex") = 0;
  TakeBreak(700);
  Run(1);
  WaitForLobby();
  EnterMachine(machine);
  Tap("SpinBtn");
  WaitFor("WinButton");
  Run(1.6);
  Look("jackpot");
  Tap("WinButton");
  PlayToTheEnd();
  EXPECT_EQ(Words("WinAmountText"), Words("PrizeText"));
  // Still only the spin that won the bonus: the tap on SpinBtn turned the wheel and began no new
  // one.
  EXPECT_EQ(server.Asked("slot/spin").size(), 1u);
  Play("win");
}

TEST_P(PrizeWheel, PausesAutoSpinAndIsKeptByWhoLeavesWhileItTurns) {
  PlayToTheEnd();
  Slot::instance->SpinMode = SlotSpinMode::autoSpin;
  // Asked for before FireSpin, which starts the spin without Spin and its tap.
  desk::AskFor(Player(), "bonus");
  Slot::instance->FireSpin();
  PlayUntil("the wheel to turn", [&] { return !server.Asked(WheelRequest).empty(); });
  Run(1);
  EXPECT_FALSE(OffersSpin());
  EXPECT_EQ(server.Asked("slot/spin").size(), 1u);
  EXPECT_NE(Slot::instance->GetSlotState(), SlotState::spinning);
  LeaveMachine();
  Run(2.5);
  ExpectServersBalance();
}

TEST_P(PrizeWheel, TellsItsSumWhenTheAnswerFindsThePlayerBackAtTheMachine) {
  Spin("bonus");
  // Only the first answer is late, by 10 seconds, which leaves time to go and come back before it
  // arrives.
  server.Misbehave(WheelRequest, desk::Fault::Delay(10).Times(1));
  PlayUntil("the wheel to be asked for", [&] { return !server.Asked(WheelRequest).empty(); });
  LeaveMachine();
  EnterMachine(machine);
  WaitForPopup("BONUS_GAME_END");
  PlayToTheEnd();
}

TEST_P(PrizeWheel, OffersNoTurnThatALostQuestionOfTheLastVisitStillTakes) {
  Spin("bonus");
  // This question is never answered, so the summary has to come without it. The win played at the
  // end shows that the machine spins again.
  server.Misbehave(WheelRequest, desk::Fault::Silence().Times(1));
  PlayUntil("the wheel to be asked for", [&] { return !server.Asked(WheelRequest).empty(); });
  LeaveMachine();
  EnterMachine(machine);
  WaitForPopup("BONUS_GAME_END");
  PlayToTheEnd();
  Play("win");
}

TEST_P(PrizeWheel, TellsItsSumThoughNoAnswerHasCome) {
  for (auto* loss : {"ERROR", "error", "fail"}) Provoke(loss);
  Spin("bonus");
  // Read after the spin was dealt, so the difference below is the wheel's prize alone. The server
  // has paid it although its answers were cut off.
  auto before = desk::Coins(Player());
  server.Misbehave(WheelRequest, desk::Fault::CutOff().Times(4));
  PlayUntil("the wheel to be asked for", [&] { return !server.Asked(WheelRequest).empty(); });
  Tap("NetworkErrorPopup(Clone)/panel/answer", 30);
  WaitForLobby();
  EnterMachine(machine);
  WaitForText("TotalWinAmount", ToText(desk::Coins(Player()) - before, "N0"));
  PlayToTheEnd();
  Play("win");
}

// The third wedge pays five bets.
TEST_P(PrizeWheel, ShortensAmountsAndRoundsNoneUp) {
  const bool hasOnlyDecals = machine == 1158;
  if (!hasOnlyDecals) Provoke("AMOUNT SYMBOL SPRITE");
  // Five bets of 2,469 are 12,345, shown as "12K". Five of 199,999 are 999,995, which must stay
  // "999K" and not become "1M"; 1,500,000 gives "1M" and 2,500,000,000 gives "2B". Where there are
  // only decals, 500 has no letter of its own and becomes "0K".
  for (auto [bet, shown] : {std::pair<std::int64_t, const char*>{100, hasOnlyDecals ? "0K" : "500"},
                            {2'469, "12K"},
                            {199'999, "999K"},
                            {300'000, "1M"},
                            {500'000'000, "2B"}}) {
    Slot::instance->Get<PrizeWheelMachine>()->UpdateWheelPrizes(bet);
    EXPECT_EQ(Wedge(2), shown);
  }
}

class JackpotWheel : public PrizeWheel {};
INSTANTIATE_TEST_SUITE_P(Slots, JackpotWheel, testing::Values(1162, 1168), testing::PrintToStringParamName());

TEST_P(JackpotWheel, PaysItsJackpotAtTheHighestBet) {
  PlayToTheEnd();
  // Kept to check at the end that the camera has come back from the celebration.
  float zoom = Camera::Find("machine")->zoom;
  EXPECT_NE(Words("WOWPay"), "JP");
  Tap("MaxBet");
  EXPECT_EQ(Words("WOWPay"), "JP");
  Spin("jackpot");
  WaitForReels();
  Look("line");
  if (machine == 1168) {  // its camera comes first
    WaitFor("WinButton");
    Run(3);
    Look("celebration");
    // On this machine the pop-up has to wait for the tap on WinButton.
    EXPECT_FALSE(Shows("CLASSIC_JACKPOT_WIN"));
    Tap("WinButton");
  }
  WaitForPopup("CLASSIC_JACKPOT_WIN");
  EXPECT_FALSE(game.Shows("WinButton"));
  PlayToTheEnd();
  Run(2);
  Play("nothing");
  EXPECT_NEAR(Camera::Find("machine")->zoom, zoom, 0.01);
}

TEST_P(JackpotWheel, KeepsItsPromiseWhenANewLevelRaisesTheBets) {
  PlayToTheEnd();
  Tap("MaxBet");
  // Set at the server, so the game learns of it by the next spin. The label must still promise the
  // jackpot after that, and the jackpot must then be paid.
  Player()["level"] = 147;
  Player()["experience"] = 1'000'000'000'000'000;
  Play("nothing");
  EXPECT_EQ(Words("WOWPay"), "JP");
  Play("jackpot");
}

}  // namespace

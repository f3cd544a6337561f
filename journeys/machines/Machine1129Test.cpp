/*
 * Turns the wheel of machine 1129 to chosen wedges by writing the prize into the server's seat
 * between the spin and the turn. One test per wedge compares the pop-up with the table; the others
 * leave in the middle, open an offer first or look into the pay table.
 */
#include "journeys/TopPopup.h"
#include "journeys/machines/MachineJourney.h"
#include "slots/engine/Slot.h"

namespace {

// What the wheel must bring for one prize number: the pop-up, the name of a text in it and the
// words expected there.
struct Wedge {
  int index;
  const char *popup, *text, *says;
};
constexpr Wedge Wedges[] = {
    {0, "BONUS_JACKPOT", "rank", "MAJOR"},       {1, "FREE_SPINS", "caption", "WITH RANDOM WILD FEATURE"},
    {2, "BONUS_JACKPOT", "rank", "GRAND"},       {3, "FREE_SPINS", "caption", "WITH WILD REEL 3 FEATURE"},
    {4, "BONUS_JACKPOT", "rank", "MINOR"},       {5, "FREE_SPINS", "caption", "WITH STICKY WILD FEATURE"},
    {6, "FREE_SPINS", "caption", "ALL WINS X3!"}};

// The index alone, because the printed value becomes part of the test's name, where googletest
// takes letters, digits and underscores.
void PrintTo(const Wedge& wedge, std::ostream* out) {
  *out << wedge.index;
}

class WheelOf1129 : public MachineJourney, public testing::WithParamInterface<Wedge> {};
INSTANTIATE_TEST_SUITE_P(Slots, WheelOf1129, testing::ValuesIn(Wedges), testing::PrintToStringParamName());

TEST_P(WheelOf1129, GivesWhatItsWedgeSays) {
  const Wedge& wedge = GetParam();
  StartAt(1129);
  Spin("bonus");
  // Has to follow the spin, which opens the bonus, and precede the turn, which uses the prize up.
  desk::At(Player()["seats"], "1129/bonus/prize") = wedge.index;
  Tap("startButton", 30);
  Tap("WheelWrapper/SpinButton");
  Run(6.5);
  Look("stopped");
  WaitForPopup(wedge.popup);
  Run(1);
  EXPECT_EQ(game.Read(OnTop(wedge.text)), wedge.says);
  // The jackpot wedges leave no free spins, so this part is for the others.
  if (Seat()["left"].Int() > 0) {
    PlayUntil("the last free spin but one", [&] { return Seat()["left"].Int() == 1; });
    Run(1.5);
    Look("free");
    // Of all the features, the wild reel of wedge 3 is the one that lays a big symbol over the
    // reels.
    EXPECT_EQ(Slot::instance->instatiedRandomBigSymbols.size(), wedge.index == 3 ? 1u : 0u);
  }
  PlayToTheEnd();
}

using Machine1129 = MachineJourney;

TEST_F(Machine1129, AWheelThatNobodySawStopIsTurnedAgainToTheSameWedge) {
  StartAt(1129);
  Spin("bonus");
  desk::At(Player()["seats"], "1129/bonus/prize") = 6;
  // The server has given the free spins by now, though the wheel has yet to stop on the screen.
  PlayUntil("the wheel to turn", [&] { return Seat()["left"].Int() > 0; });
  TakeBreak(700);
  // The old machine must be gone first, or the waits below could be met by what it still shows.
  WaitUntil("the machine to go", [] { return !Slot::instance; });
  WaitForLobby();
  EnterMachine(machine);
  PlayUntil("its prize", [&] { return Shows("FREE_SPINS"); });
  EXPECT_EQ(game.Read(OnTop("caption")), Wedges[6].says);
  PlayToTheEnd();
  EXPECT_EQ(Seat()["played"].Int(), 8);
}

// Two quick taps on a page that closes.
TEST_F(Machine1129, TheWheelWaitsForAnOfferThatWasOpenedBeforeIt) {
  StartAt(1129, Veteran({"season"}));
  Spin("bonus");
  WaitForReels();
  Tap("MissionsRoyaleButton");
  WaitForPopup("MISSIONS_ROYALE_POPUP");
  Tap("stage/head/CloseButton");
  game.Tap("SwapTokensButton");
  Run(4);
  // The bonus is due, but it must not come up beside the offer.
  EXPECT_THAT(NamesOfPopups(), testing::ElementsAre("MISSIONS_ROYALE_SWAP_TOKENS_PURCHASE_POPUP"));
  Tap("SwapTokensPopup(Clone)/board/CloseButton");
  WaitForPopup("BONUS_GAME");
  PlayToTheEnd();
  EXPECT_EQ(Seat()["played"].Int(), 6);
}

TEST_F(Machine1129, StickyWildsAreStillThereWhenThePlayerComesBack) {
  StartAt(1129);
  Spin("bonus");
  desk::At(Player()["seats"], "1129/bonus/prize") = 5;
  for (int spin = 0; spin < 3; ++spin) desk::AskFor(Player(), "win");
  PlayUntil("sticky wilds", [&] { return Seat()["own"]["stuck"].Size() > 0; });
  const Json stuck = Seat()["own"]["stuck"];
  WaitForReels();
  LeaveMachine();
  EnterMachine(machine);
  // The machine that was just entered has no answer until its first spin, so this waits for a new
  // one.
  PlayUntil("a free spin", [] { return bool(Slot::instance->SpinResponse); });
  // Each stuck cell is a row and a reel, the order in which the result is asked for.
  for (const Json& cell : stuck.Elements()) EXPECT_EQ(Slot::instance->suppliedResult(cell[0].Int(), cell[1].Int()), 12);
  PlayToTheEnd();
}

TEST_F(Machine1129, ThePayTableShowsThePlainWild) {
  StartAt(1129);
  Tap("infoButton");
  WaitFor("backToGameBtn");
  std::vector<std::string> pictures;
  for (auto& image : World::Find("pager")->GetAllInChildren<Image>(true))
    if (image->sprite) pictures.push_back(image->sprite->name);
  EXPECT_THAT(pictures, testing::Contains(testing::EndsWith("symbol_10")));
  Tap("backToGameBtn");
  WaitForNoPopup();
}

}  // namespace

/*
 * Plays bonus games in which boxes are picked until an empty one ends them. The first suite
 * follows the boxes themselves: the miss opens at once, the others a little later. The second
 * follows the total, and for that it overwrites the boxes in the server's seat, so that the sum
 * after each pick is known beforehand. Picks go through Pick where they must not get lost while
 * another is being answered.
 */
#include "engine/basics/Format.h"
#include "journeys/machines/MachineJourney.h"

namespace {

class QuickPicks : public MachineJourney, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Slots, QuickPicks, testing::Values(1117, 1126), testing::PrintToStringParamName());

TEST_P(QuickPicks, ShowTheEmptyBoxAndThenEveryOther) {
  StartAt(GetParam());
  Spin("bonus");
  // Read now, since the seat's bonus is null once the game is over.
  const std::size_t boxes = Seat()["bonus"]["order"].Size();
  Tap("startButton", 30);
  Run(1);
  std::string last;
  // Picks from box0 on until the server has closed the bonus, so the last box picked is the empty
  // one.
  for (int box = 0; !Seat()["bonus"].IsNull(); ++box) {
    Look("picking");
    last = "box" + std::to_string(box);
    Tap(last + "/Button");
    Run(0.4);
  }
  WaitFor(last + "/FailedEffectObj");
  const std::string other = "box" + std::to_string(boxes - 1);
  // If the miss lay in the last box, there would be no unpicked one to look at, and the checks
  // below would mean nothing.
  ASSERT_NE(last, other);
  EXPECT_FALSE(Shows(other + "/SucessEffectObj") || Shows(other + "/FailedEffectObj"));
  Look("empty");
  Run(1.4);
  Look("open");
  for (std::size_t box = 0; box < boxes; ++box) {
    std::string name = "box" + std::to_string(box);
    // Of two bools that differ exactly one is true: each box shows either its prize or its miss,
    // never both or neither.
    EXPECT_NE(Shows(name + "/SucessEffectObj"), Shows(name + "/FailedEffectObj")) << name;
  }
  WaitForPopup("BONUS_GAME_END", 1.5);
  PlayToTheEnd();
}

struct Board {
  int machine;
  std::string first, second, total;
};

// Found by GoogleTest, whose PrintToStringParamName makes the test's name of it. The name may hold
// only letters, digits and underscores, so the number alone is printed.
void PrintTo(const Board& board, std::ostream* out) {
  *out << board.machine;
}

class BoardPicks : public MachineJourney, public testing::WithParamInterface<Board> {
 protected:
  void FillBoxes(int prize) {  // 0: they are empty
    auto& boxes = desk::At(Player()["seats"], std::to_string(machine) + "/bonus/order");
    // Keeps the number of boxes and gives all of them the same prize, in bets.
    boxes = desk::Json::List(boxes.Size(), desk::Json(prize));
  }
  void OpenFullBoxes(int id) {
    StartAt(id);
    Spin("bonus");
    // Only after Spin, which has the order dealt that is overwritten here. With 1 in each box, one
    // pick makes one total bet and two make twice that.
    FillBoxes(1);
    Tap("startButton", 30);
    Run(1.5);
  }
};
INSTANTIATE_TEST_SUITE_P(Slots, BoardPicks,
                         testing::Values(Board{1101, "box0/Button", "box1/Button", "winAmountText"},
                                         Board{1127, "box0", "box1", "TotalWinText"}),
                         testing::PrintToStringParamName());

TEST_P(BoardPicks, CountInTheTotalOnceTheyHaveArrivedThere) {
  auto& [id, first, second, total] = GetParam();
  OpenFullBoxes(id);
  server.Misbehave("slot/slots_bonus_game", desk::Fault::Delay(0.1));  // the line may add nothing
  Pick(first);
  Run(0.5);
  Pick(second);
  const std::string one = engine::ToText(Seat()["totalBet"].Int(), "N0");
  WaitForText(total, one, 3);
  WaitUntil(
      "the second",
      [&, both = engine::ToText(2 * Seat()["totalBet"].Int(), "N0")] {
        // Checked at every look: if the count began again at 0, the text would for a time be
        // shorter than the first sum, as "0" is beside "5,000".
        EXPECT_GE(game.Read(total).size(), one.size()) << "it counts on from the first";
        return game.Read(total) == both;
      },
      3);
  PlayToTheEnd();
}

TEST_P(BoardPicks, ShowWhatWasWonBeforeTheMachineWasLeftAlsoAfterAMiss) {
  auto& [id, first, second, total] = GetParam();
  OpenFullBoxes(id);
  Pick(first);
  Run(1);
  const std::string won = engine::ToText(Seat()["totalBet"].Int(), "N0");
  LeaveMachine();
  EnterMachine(id);
  // Now the next pick is a miss, so the total can only show what was won before the machine was
  // left.
  FillBoxes(0);
  Tap("startButton", 30);
  Run(1.5);
  Pick(second);
  WaitForText(total, won);
  PlayToTheEnd();
}

}  // namespace

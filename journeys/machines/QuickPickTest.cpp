#include "journeys/machines/MachineJourney.h"

namespace {

class QuickPicks : public MachineJourney, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Slots, QuickPicks, testing::Values(1117, 1126), testing::PrintToStringParamName());

TEST_P(QuickPicks, ShowEveryBoxAsSoonAsOneIsEmpty) {
  StartAt(GetParam());
  Spin("bonus");
  const std::size_t boxes = Seat()["bonus"]["order"].Size();
  Tap("startButton", 30);
  Run(1);
  for (int box = 0; !Seat()["bonus"].IsNull(); ++box) {
    Look("picking");
    Tap("box" + std::to_string(box) + "/Button");
    Run(0.8);
  }
  Look("open");
  for (std::size_t box = 0; box < boxes; ++box) {
    std::string name = "box" + std::to_string(box);
    EXPECT_NE(Shows(name + "/SucessEffectObj"), Shows(name + "/FailedEffectObj")) << name;
  }
  WaitForPopup("BONUS_GAME_END", 1.5);
  PlayToTheEnd();
}

}  // namespace

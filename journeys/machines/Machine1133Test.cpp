/*
 * Plays the box bonus of machine 1133 with two boards and two prizes, four cases in all. Each
 * opens one box, tries a second and follows the prize to its pop-up; 0 stands for the jackpot, 3
 * for free spins with that multiplier. The camera must end at the zoom it started with.
 */
#include "engine/content/Resources.h"
#include "engine/scene/Canvas.h"
#include "journeys/machines/MachineJourney.h"
#include "slots/engine/Slot.h"

namespace {

// The template of the game, and the prize in the box.
class BoxesOf1133 : public MachineJourney, public testing::WithParamInterface<std::tuple<const char*, int>> {};
INSTANTIATE_TEST_SUITE_P(Slots, BoxesOf1133, testing::Combine(testing::Values("Boxes", "Altar"), testing::Values(0, 3)),
                         [](const auto& info) {
                           // Gives names such as Boxes0 and Altar3.
                           return std::get<0>(info.param) + std::to_string(std::get<1>(info.param));
                         });

TEST_P(BoxesOf1133, TakeOneTapAndGiveTheServersPrize) {
  auto [board, prize] = GetParam();
  const bool isAltar = std::string(board) == "Altar";
  StartAt(1133);
  // The template has to be exchanged before the spin, from which the bonus game is made.
  if (isAltar) Slot::instance->BonusGame = Resources::LoadTemplate("1133/Altar");
  const auto camera = Camera::Find("machine");
  const float restingZoom = camera->zoom;
  Spin("bonus");
  // Replaces the prize that the server drew, before any box is opened.
  desk::At(Player()["seats"], "1133/bonus/prize") = prize;
  Tap("startButton", 30);
  Run(1);
  Tap(isAltar ? "box4" : "box4/Button");
  // A second box is tapped while the first one opens. It must not lead to a second request.
  game.TapAt(WorldToScreen(World::Find("box1")->place.WorldPosition()));
  Run(isAltar ? 6 : 4.5);
  Look("open");
  EXPECT_EQ(server.Asked("slot/spin_bonus_selector_reel").size(), 1u);
  EXPECT_THAT(game.Read(isAltar ? "prize4" : "box4/WinPrizeAmount"), testing::EndsWith(prize ? "X3" : "JACKPOT"));
  WaitForPopup(prize ? "FREE_SPINS" : "BONUS_JACKPOT");
  if (prize) {
    PlayUntil("the multiplier", [&] { return Shows("WinMultiplierText"); });
    Run(0.5);
    Look("wild");
    EXPECT_EQ(Slot::instance->instatiedRandomBigSymbols.size(), 1u);
  }
  PlayToTheEnd();
  EXPECT_NEAR(camera->zoom, restingZoom, 1e-4);
}

}  // namespace

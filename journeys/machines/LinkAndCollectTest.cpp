// What the machines that link and collect coins have in common.
#include "core/Names.h"
#include "desk/game/Documents.h"
#include "desk/game/Prizes.h"
#include "desk/game/Store.h"
#include "desk/game/Wallet.h"
#include "engine/text/Text.h"
#include "journeys/machines/MachineJourney.h"
#include "network/SocketAnswers.h"
#include "ui/PopupManager.h"

namespace {

class FullBoard : public MachineJourney, public testing::WithParamInterface<int> {
 protected:
  // Turns a bonus spin into one whose board is full from the start. The coins go into the seat of
  // the current machine, so StartAt must have run, and they lie under the seat's bonus, so the
  // spin that opens it has to come first.
  void SpinToFullBoard(int coin) {
    Spin("bonus");
    engine::Json::List coins;
    // The first number runs through 0 to 2 for each value 0 to 4 of the second: cell 7 becomes {1,
    // 2, coin, 1000}.
    for (int cell = 0; cell < 15; ++cell) coins.push_back(engine::Json::List{cell % 3, cell / 3, coin, 1000});
    desk::At(Player()["seats"], std::to_string(machine) + "/bonus/coins") = coins;
  }
};
INSTANTIATE_TEST_SUITE_P(Link, FullBoard, testing::Values(1155, 1167), testing::PrintToStringParamName());

TEST_P(FullBoard, WinsTheGrandJackpotBeforeTheEndPopup) {
  StartAt(GetParam());
  Play("nothing");  // from which the jackpots get their share
  SpinToFullBoard(13);
  // Read when the bet has been paid already, so that the difference at the end is the win alone.
  std::int64_t before = desk::Coins(Player());
  std::string meter = game.Read("GrandTexts");

  PlayUntil("the grand jackpot", [&] { return Shows("level"); });
  EXPECT_EQ(World::Find("level")->Get<Text>()->Value(), "GRAND");
  EXPECT_FALSE(Shows("TotalWinAmount"));
  PlayUntil("the end pop-up", [&] { return Shows("TotalWinAmount"); });
  PlayToTheEnd();
  // The fifteen coins make 15,000 by themselves; strictly more means that the jackpot was paid on
  // top.
  EXPECT_GT(desk::Coins(Player()) - before, 15 * 1000);
  EXPECT_LT(game.Read("GrandTexts"), meter) << "it begins anew";
  Play("nothing");
}

TEST_P(FullBoard, ACollectClearsTheWinMeterBeforeItsCoinsCount) {
  StartAt(GetParam());
  // Leaves an amount in the win meter for the collect to clear.
  Play("win");
  Spin("collect");
  WaitForText("WinAmountText", "", 15);
  WaitUntil("its word", [&] { return game.Read("RemarksText").starts_with("PAYS "); });
  PlayToTheEnd();
}

// Derived for the sake of SpinToFullBoard: googletest runs a TEST_P for the suite it names, so the
// tests of FullBoard are not repeated for these two machines.
class JackpotCoins : public FullBoard {};
INSTANTIATE_TEST_SUITE_P(Link, JackpotCoins, testing::Values(1147, 1164), testing::PrintToStringParamName());

TEST_P(JackpotCoins, CoverNothingThatThePlayerHasOpened) {
  StartAt(GetParam());
  SpinToFullBoard(14);
  // The seat loses its bonus before the jackpots have been shown, and the settings are opened in
  // that gap.
  PlayUntil("the last re-spin", [&] { return Seat()["bonus"].IsNull(); });
  Tap("SettingsButton");
  WaitForPopup("SETTINGS");
  Run(15);
  Tap("SettingsPopup(Clone)/panel/close");
  PlayUntil("a jackpot", [&] { return Shows("BONUS_JACKPOT"); });
  PlayToTheEnd();
}

TEST_P(FullBoard, ACollectIsToldOnceItsReelsStand) {
  StartAt(GetParam());
  Spin("collect");
  bool isTold = false;
  // The callback writes to a local of this test, so the round must be over before the test
  // returns.
  socketAPI::TellOnceReelsStand([&] { isTold = true; });
  Run(0.5);
  EXPECT_FALSE(isTold);
  PlayToTheEnd();
  EXPECT_TRUE(isTold);
}

// The queue waits for these bonus games, but what the player opens comes up over them.
class ReSpinsUnderAPage : public MachineJourney, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Link, ReSpinsUnderAPage, testing::Values(1147, 1155, 1164), testing::PrintToStringParamName());

TEST_P(ReSpinsUnderAPage, GoOnOnceItIsClosed) {
  StartAt(GetParam());
  Spin("bonus");
  auto spins = [this] { return server.Asked("slot/spin_bonus_selector_reel").size(); };
  PlayUntil("a re-spin", [&] { return spins() > 0; });
  Tap("CoinStoreButton");
  WaitForPopup("OPEN_STORE");
  // Lets a re-spin that was already on its way be asked for, so that the next five seconds would
  // show new ones alone.
  Run(1);
  auto before = spins();
  Run(5);
  EXPECT_EQ(spins(), before);
  Tap("closeButton");
  PlayToTheEnd();
  EXPECT_TRUE(Seat()["bonus"].IsNull());
}

class LinkEnd : public MachineJourney, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Link, LinkEnd, testing::Values(1155, 1167), testing::PrintToStringParamName());

TEST_P(LinkEnd, IsReachedThoughAVoucherClearsItsPopupAway) {
  StartAt(GetParam());
  Spin("bonus");
  PlayUntil("the last re-spin", [this] { return Seat()["bonus"].IsNull(); });
  WaitUntil(
      "the end", [] { return PopupManager::IsPopupDisplaying("BONUS_JACKPOT_START_POPUP"); }, 60);
  // The meter must have reached its sum when the pop-up comes: half a second later it still has to
  // read the same.
  const std::string counted = game.Read("WinAmountText");
  Run(0.5);
  EXPECT_EQ(game.Read("WinAmountText"), counted) << "with the last coin";
  // The gift leads from its own pop-up to the store, and the end of the bonus must survive both.
  desk::SendPrizes(*casino, {desk::VoucherPrize(desk::VoucherKind::Store, 25)}, "gift");
  WaitForPopup("VOUCHER");
  Tap("_claimButton");
  PlayUntil("the store", [] { return PopupManager::IsPopupDisplaying("OPEN_STORE"); });
  Tap("closeButton");
  PlayToTheEnd();
  Play("nothing");
}

}  // namespace

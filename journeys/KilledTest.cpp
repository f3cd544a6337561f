// The phone ends the program while it is in the background, or it crashes. Whatever the server had paid by then, and
// the player had yet to see, is told at the next start.
#include "desk/game/Prizes.h"
#include "desk/game/Vip.h"
#include "desk/game/slots/Dealer.h"
#include "engine/platform/Preferences.h"
#include "engine/text/Text.h"
#include "journeys/KeptWords.h"
#include "journeys/Life.h"
#include "network/HttpProvider.h"
#include "network/Neighbours.h"
#include "records/AssetBundleControllerType.h"
#include "records/BtnActionType.h"
#include "records/player/LevelRecords.h"
#include "records/slots/SpinRecords.h"
#include "services/GameUtils.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "ui/PopupManager.h"

namespace {

// Two lives share one folder: WinAndLeave is the first and writes the paid sum to the file "won",
// ComeBack is the second and looks for that very sum in the page it gets.
class WinnersLife : public Life {
 public:
  struct Prize {
    const char* name;
    std::set<std::string> switches;
    engine::Json::Object has;  // the player
    // Left out, nothing is done after the start, and the prize must come from what `switches` and
    // `has` have prepared, as with VipRank, PunchCard and MysteryBox.
    void (*win)(WinnersLife& life) = [](auto&) {};
    bool crashes = false;  // else the game is put away first
    friend void PrintTo(const Prize& prize, std::ostream* out) { *out << prize.name; }
  };
  using Life::Life;
  // The balance that the prize is measured against. A `win` function may move it when its own
  // steps change the balance by something other than the prize.
  std::int64_t before = 0;

  void WinAndLeave(const Prize& prize) {
    Prepare(Veteran(prize.switches));
    for (auto& [key, value] : prize.has) Player()[key] = value;
    // Read after the player is prepared but before the start, since some prizes are paid without a
    // further step of the player.
    before = desk::Coins(Player());
    Start();
    prize.win(*this);
    WaitUntil("it is paid", [&] { return desk::Coins(Player()) > before; });
    // Skipped for a game that is put away, because WheelWithoutAnswer holds its answer back on
    // purpose and would be stuck here.
    if (prize.crashes) WaitUntil("the answer", [] { return !HttpProvider::IsAwaitingChange(""); });
    WaitForPushes();
    WaitUntil("the word that its page was seen", [this] { return Player()["news"].Size() == 0; });
    Run(1);
    // The sum is written after `win` has had its chance to move `before`, so it holds just what is
    // still untold.
    Files::WriteSafely(_folder + "won", ToText(desk::Coins(Player()) - before, "N0"));
    // A crash gets no such call: the life ends without the game hearing that it goes to the
    // background.
    if (!prize.crashes) Game::Pause(true);
  }

  void ComeBack() {
    Start(Veteran());
    WaitForPopup("UNTOLD_PRIZES");
    Look("told");
    // The line break in front ties the sum to the start of a line. Without it "500 coins" would
    // also be found in "1500 coins".
    EXPECT_THAT(game.Read("message"), testing::HasSubstr("\n" + Files::Read(_folder + "won") + " coins"));
    Tap("panel/answer");
    WaitForNoPopup();
    // The life is taken down here and not by the fixture, so that the check below sees what is
    // left in the preferences afterwards.
    TearDown();
    Run(1);
    EXPECT_FALSE(Preferences::Has(fmt::format("UntoldPrizes_{}", Player()["guid"].Int()))) << "it is told once";
  }

  static void OpenClassicCard(WinnersLife& life) {
    life.TapUntil("ScratchCardsButton/btn", [] { return PopupManager::IsPopupDisplaying("SCRATCH_CARD"); });
  }
  static void TurnWheel(WinnersLife& life) { life.Tap("SpinButtonAnimator/SpinButton"); }
  static void Buy(WinnersLife& life) {
    life.Tap("CoinStoreButton");
    life.Tap("buyCoins 0/buyButton");
  }
  static void BuyTwoThatAreApprovedTogether(WinnersLife& life) {
    SetDeskPurchases(DeskPurchase::Pay, {.secondsToApprove = 20});
    life.Tap("CoinStoreButton");
    for (const char* package : {"buyCoins 0/buyButton", "buyCoins 1/buyButton"}) {
      life.Tap(package);
      life.Tap("PurchasePopupObject/Button");
    }
    // Counts receipts at the server, not summaries on the screen, so a payment counts here before
    // the player has seen it.
    auto waitForPayments = [&](size_t count) {
      life.WaitUntil("the payment", [&] { return life.Player()["receipts"].Size() == count; });
    };
    waitForPayments(1);
    life.Tap("PurchaseSummary/collect");
    // The first payment has been told and collected, so only the second may be reported later.
    // This must be read before the second is paid, or WinAndLeave would wait in vain for a higher
    // balance.
    life.before = desk::Coins(life.Player());
    waitForPayments(2);
    life.Run(1.5);  // five seconds after the first one
  }
  static void BuyTreasureThatIsApprovedLate(WinnersLife& life) {
    SetDeskPurchases(DeskPurchase::Pay, {.secondsToApprove = 15});
    // The round is the present time counted in spans of three days: day 6 gives 2, day 9 gives 3.
    // With another number the stage set below would not belong to the running round.
    life.Player()["endlessRound"] = desk::Now() / (3 * desk::Day);
    life.Player()["endlessStage"] = 4;
    life.TapUntil("EndlessSaleSideButton/Button", [&] { return life.game.Shows("stage 4/card/_greenButton"); });
    life.Tap("stage 4/card/_greenButton");
    life.Tap("PurchasePopupObject/Button");
    // The offer is closed within the 15 seconds before the approval, so the payment arrives when
    // its seller has gone.
    life.Tap("_closeButton");
  }
  static void EndChapter(WinnersLife& life) {
    GameUtils::OpenGameActionByType(BtnActionType::OPEN_VORASTORY);
    life.Tap("startBtn");
    life.Tap("playButton", 40);
    // Keeps the first task alone and leaves it one spin, so that the single spin below ends the
    // chapter.
    engine::Json spins = life.Player()["storyTasks"][0];
    desk::At(spins, "numLeft") = 1;
    life.Player()["storyTasks"] = engine::Json::List(1, spins);
    desk::AskFor(life.Player(), "nothing");
    // The bet leaves the balance too. With 1,000 coins, a bet of 100 and a prize of 500 the
    // balance ends at 1,400; measured from 900 that gives the 500 which must be told.
    life.before -= Slot::instance->refs.credits->totalBet();
    life.Tap("SpinBtn");
    life.WaitForPopup("FINISHED_CHAPTER");
  }
  static void TurnWheelUnheard(WinnersLife& life) {
    // The server pays at once but its answer is held for 60 seconds, so the game is put away
    // without knowing what it won.
    life.server.Misbehave("vorastore/collect_daily_wheel", desk::Fault::Delay(60).Times(9));
    TurnWheel(life);
  }
};

class Killed : public testing::TestWithParam<WinnersLife::Prize> {
 protected:
  // `folder` is declared further down, yet as a member it is initialised before this body runs.
  Killed() { std::filesystem::create_directories(folder + "phone"); }
  ~Killed() override { std::filesystem::remove_all(folder); }
  void Live(const std::function<void(WinnersLife&)>& play) {
    // Each call makes a new WinnersLife over the same folder, which is how the second one finds
    // what the first has left.
    PlayLife<WinnersLife>([this] { return std::make_unique<WinnersLife>(folder); }, play);
  }
  // The process number keeps test programs that run side by side out of each other's files.
  const std::string folder = (std::filesystem::temp_directory_path() / fmt::format("killed_{}/", getpid())).string();
};

TEST_P(Killed, WhatWasWonIsToldAtTheNextStart) {
  Live([](WinnersLife& life) { life.WinAndLeave(GetParam()); });
  Live([](WinnersLife& life) { life.ComeBack(); });
}

using Prize = WinnersLife::Prize;
constexpr std::int64_t Future = 4'000'000'000'000;
const Prize Prizes[] = {
    {"ClassicCard", {"classic scratch"}, {{"scratchCards", 1}}, &WinnersLife::OpenClassicCard},
    {"VipRank", {"vip"}, {{"vipRank", 1}}},
    {"PunchCard", {}, {{"punches", 5}, {"punchedCents", 2495}, {"punchesEnd", Future}}},
    {"DailyWheel", {"daily wheel"}, {}, &WinnersLife::TurnWheel, true},
    {"WheelWithoutAnswer", {"daily wheel"}, {}, &WinnersLife::TurnWheelUnheard},
    {"StorysChapter", {}, {{"storyDifficulty", 0}, {"storyPage", 2}}, &WinnersLife::EndChapter},
    {"MysteryBox", {"mystery box"}, {{"mysteryBoxes", 1}, {"nextBoxPrize", 1}}},
    {"Purchase", {}, {}, &WinnersLife::Buy, true},
    {"SecondPurchase", {}, {}, &WinnersLife::BuyTwoThatAreApprovedTogether, true},
    {"LatePurchase", {"endless sale"}, {}, &WinnersLife::BuyTreasureThatIsApprovedLate, true},
};
// The names of the tests come from PrintTo, so each `name` in the table must be unique and made of
// letters and digits.
INSTANTIATE_TEST_SUITE_P(Each, Killed, testing::ValuesIn(Prizes), testing::PrintToStringParamName());

// Three ways to end a life around one gift, each followed by a life that checks whether a screen
// names the sum.
class GiftsLife : public Life {
 public:
  using Life::Life;
  void SeeGiftAndCrash() {
    Start(Veteran());
    desk::SendPrizes(*casino, {desk::CoinsPrize(Gift)}, "gift");
    ExpectServersBalance();
    Run(1);
  }
  void CrashBeforeGift() {
    Start(Veteran());
    // The line is slowed just before the gift is sent and no time runs afterwards, so the gift is
    // paid but has not reached the phone.
    server.line = desk::PhoneLine(1, {.slowOneIn = 1, .bytesPerSecond = 500'000});
    desk::SendPrizes(*casino, {desk::CoinsPrize(Gift)}, "gift");
    // The life ends right here, so the player is saved by hand for the next life to find the gift.
    Player().Save();
  }
  void CrashWhileReelsTurn() {
    Start(Veteran());
    EnterMachine(1101);
    Tap("SpinBtn");
    desk::SendPrizes(*casino, {desk::CoinsPrize(Gift)}, "gift");
    Player().Save();
    Run(0.7);
    // If the reels had stopped by now, the gift would no longer be waiting for them and the next
    // life would prove nothing.
    EXPECT_TRUE(neighbours::areReelsTurning());
  }
  void ReadNothing() { EXPECT_FALSE(IsNamed()); }
  void ReadOfGift() { EXPECT_TRUE(IsNamed()); }

 private:
  // It is recognised by its amount alone, so no other text on the way to the lobby may show the
  // same sum.
  static constexpr std::int64_t Gift = 5'555'000;
  // The gift has to be named without a popup that stays, so none may be open after the 8 seconds
  // in either case. Zero as the second argument takes in everything named since the clock began.
  bool IsNamed() {
    Start(Veteran());
    Run(8);
    EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
    return HaveScreensNamed(Gift, 0);
  }
};

TEST(KilledInLobby, AGiftThatHasFlownInIsNotToldAgain) {
  PlayLives({&GiftsLife::SeeGiftAndCrash, &GiftsLife::ReadNothing});
}

TEST(KilledInLobby, AGiftThatHadNotArrivedIsTold) {
  PlayLives({&GiftsLife::CrashBeforeGift, &GiftsLife::ReadOfGift});
}

TEST(KilledInLobby, AGiftThatWaitedForTheReelsIsToldOnce) {
  PlayLives({&GiftsLife::CrashWhileReelsTurn, &GiftsLife::ReadOfGift});
}

// A machine tells of it when the player is there again.
class ClimbersLife : public Life {
 public:
  using Life::Life;
  // The open piggy page keeps the page of the new rank waiting, and the life ends before that one
  // has had its turn.
  void ReachARankUnderAPage() {
    Start(Veteran({"vip"}));
    WaitForPackage(AssetBundleControllerType::PIGGYBANK);
    GameUtils::OpenGameActionByType(BtnActionType::OPEN_PIGGY);
    WaitForPopup("PIGGY_BANK");
    desk::AddVipPoints(*casino, 10'000);
    WaitForPushes();
    Run(5);
  }
  // The general page comes first, and the rank's own page follows only once it is answered. The
  // balance is compared last, after the claim.
  void IsTold() {
    Start(Veteran({"vip"}));
    WaitForPopup("UNTOLD_PRIZES");
    Tap("panel/answer");
    WaitForPopup("VIP_TIER_UP_POPUP");
    Run(1.5);
    Look("told");
    Tap("_claimButton");
    WaitForPopup("VIP_CHARTS_POPUP");
    ExpectServersBalance("its coins have come with it");
  }
  void IsNotToldAgain() {
    Start(Veteran({"vip"}));
    Run(15);
    EXPECT_FALSE(PopupManager::AnyPopupsLeft()) << testing::PrintToString(NamesOfPopups());
  }
};

TEST(KilledInLobby, ANewRankWhosePageStillWaitedIsTold) {
  PlayLives<ClimbersLife>({&ClimbersLife::ReachARankUnderAPage, &ClimbersLife::IsTold, &ClimbersLife::IsNotToldAgain});
}

// The first life stores the win in "won", and the second enters the same machine to read it,
// because a win is told there and not in the lobby.
class SpinnersLife : public Life {
 public:
  using Life::Life;
  void WinBigAndCrash() { Win("big win"); }
  void WinJackpotAndCrash() { Win("jackpot"); }
  void WinGemAndCrash() {
    Win("jackpot", GeodeGrotto);
    // If this were a big win as well, the next visit could tell of it for that reason, and the
    // jackpot alone would stay untried.
    EXPECT_FALSE(Slot::instance->SpinResponse->isBigWin);
  }
  void ReadOfGem() { ReadOfWinAt(GeodeGrotto); }
  void WinLevelWithFreeSpinsAndCrash() {
    Start(Veteran({"level-up pop-up"}));
    EnterMachine(PickMachine);
    Player()["level"] = 149;
    // So much experience that the next spin must raise the level, while the free spins from the
    // same spin put their own page in front.
    Player()["experience"] = 1'000'000'000'000'000;
    desk::AskFor(Player(), "free spins");
    Tap("SpinBtn");
    WaitForPopup("FREE_SPINS");
    Run(1);
    // The bonus is taken from the spin's answer, as the difference in the balance would also hold
    // the bet and the spin's own win.
    const auto& level = Slot::instance->SpinResponse->scoreResult->levelInfo;
    Files::WriteSafely(_folder + "won", ToText(level->levelUpBonus, "N0"));
  }
  void ReadOfLevel() {
    Start(Veteran({"level-up pop-up"}));
    EnterMachine(PickMachine);
    WaitForPopup("BONUS_GAME_END");
    WaitForText("TotalWinAmount", Files::Read(_folder + "won"));
  }
  void SeeJackpotAndCrash() {
    Win("jackpot");
    Tap("collect");  // its sum is counted at once
    Run(1);
    Tap("collect");
    WaitForNoPopup();
    Run(3);
  }
  void ReadNothing() {
    Start(Veteran());
    EnterMachine(Machine);
    Run(3);
    EXPECT_THAT(NamesOfPopups(), testing::IsEmpty()) << "it was seen";
  }
  void ReadOfIt() { ReadOfWinAt(Machine); }

 private:
  static constexpr int PickMachine = 1101, Machine = 1119, GeodeGrotto = 1165;

  void ReadOfWinAt(int machine) {
    Start(Veteran());
    EnterMachine(machine);
    WaitForPopup("BONUS_GAME_END");
    WaitForText("TotalWinAmount", Files::Read(_folder + "won"));
    Tap("CloseButton");
    WaitForNoPopup();
    // A second visit in the same life shows that the telling is used up by the first.
    LeaveMachine();
    EnterMachine(machine);
    Run(3);
    EXPECT_THAT(NamesOfPopups(), testing::IsEmpty()) << "it is told once";
    TearDown();
  }

  void Win(const std::string& outcome, int machine = Machine) {
    Start(Veteran());
    EnterMachine(machine);
    // The bet is taken off beforehand: with 1,000 coins, a bet of 100 and a final balance of
    // 5,900, the win is 5,900 - 900 = 5,000.
    const std::int64_t before = desk::Coins(Player()) - Slot::instance->refs.credits->totalBet();
    desk::AskFor(Player(), outcome);
    Tap("SpinBtn");
    WaitUntil("it is paid", [&] { return desk::Coins(Player()) > before; });
    WaitUntil("the answer", [] { return !HttpProvider::IsAwaitingChange("slot/"); });
    Run(0.6);  // the reels still turn
    Files::WriteSafely(_folder + "won", ToText(desk::Coins(Player()) - before, "N0"));
  }
};

TEST(KilledSpin, ItsBigWinIsToldAtTheNextVisit) {
  PlayLives({&SpinnersLife::WinBigAndCrash, &SpinnersLife::ReadOfIt});
}

TEST(KilledSpin, ItsJackpotIsToldAtTheNextVisit) {
  PlayLives({&SpinnersLife::WinJackpotAndCrash, &SpinnersLife::ReadOfIt});
}

TEST(KilledSpin, ItsGemJackpotIsToldAtTheNextVisit) {
  PlayLives({&SpinnersLife::WinGemAndCrash, &SpinnersLife::ReadOfGem});
}

TEST(KilledSpin, ANewLevelThatWaitedForFreeSpinsIsToldAtTheNextVisit) {
  PlayLives({&SpinnersLife::WinLevelWithFreeSpinsAndCrash, &SpinnersLife::ReadOfLevel});
}

TEST(KilledSpin, AJackpotThatWasSeenIsNotToldAgain) {
  PlayLives({&SpinnersLife::SeeJackpotAndCrash, &SpinnersLife::ReadNothing});
}

}  // namespace

// The machines whose coins stay on the reels, and Storm Titan, which shares their diamonds.
#include <regex>

#include "core/NumberText.h"
#include "desk/game/Wallet.h"
#include "desk/game/slots/HoldAndSpin.h"
#include "engine/basics/Format.h"
#include "engine/platform/Preferences.h"
#include "engine/scene/Canvas.h"
#include "engine/text/Text.h"
#include "journeys/machines/MachineJourney.h"
#include "network/HttpProvider.h"
#include "player/balance/header.h"
#include "records/GameState.h"
#include "records/User.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/machines/1164/RoyalCoin.h"
#include "slots/tiles/LobbyStage.h"
#include "ui/PopupManager.h"

GUIDE_TO_MACHINE(1164, .shows = {{"royal match", "_royalMatchIntroObject"}});

namespace {

using desk::slots::HoldAndSpin;

class CoinJourney : public MachineJourney {
 protected:
  void Await(const std::string& sign, double seconds = 60) {
    PlayUntil(
        sign, [&] { return Shows(sign); }, seconds);
  }
  // Looks a fixed time after the sign first shows, so that the look falls on the same moment of
  // its animation in each run.
  void See(const std::string& sign, double after) {
    Await(sign);
    Run(after);
    Look(sign);
  }
  static std::string TextOf(const char* name) { return World::Find(name)->Get<Text>()->Value(); }
  // Returns with the free spins under way, so a test can then ask for the outcome of the next one
  // or change how many are left.
  void EnterFreeSpins() {
    Spin("free spins");
    PlayUntil("free spins", [] { return Slot::instance->IsFreeSpins(); });
  }
  // The closing check: the server holds no open bonus and no free spins for this seat, and its
  // balance is the expected one.
  void ExpectAllPaid() {
    PlayToTheEnd();
    Run(3);  // coins may still be flying
    EXPECT_TRUE(Seat()["bonus"].IsNull());
    EXPECT_EQ(Seat()["left"].Int(), 0);
    ExpectServersBalance();
  }
  // Gives a reference into the server's own record, so that assigning to it changes what the
  // server will answer next. The key is the id of the current machine, which must be set by then.
  Json& KeptSeat() { return desk::At(Player()["seats"], std::to_string(machine)); }
};

class CoinGames : public CoinJourney, public testing::WithParamInterface<int> {
  void SetUp() override { StartAt(GetParam()); }
};
INSTANTIATE_TEST_SUITE_P(Slots, CoinGames, testing::Values(1136, 1137, 1138, 1141, 1147, 1164),
                         testing::PrintToStringParamName());

// The request for a re-spin is what counts as a step here: while the settings are open, no further
// one may go out.
TEST_P(CoinGames, WhatIsTappedInTheTopBarComesAtOnceAndTheReSpinsWait) {
  Spin("bonus");
  PlayUntil("the first re-spin", [&] { return server.Asked("slot/spin_bonus_selector_reel").size() == 1; });
  Tap("SettingsButton");
  WaitForPopup("SETTINGS", 2);
  // A re-spin that was already on its way when the pop-up opened may still finish, so the count is
  // taken after these seconds and compared after as many again.
  Run(4);
  const auto steps = server.Asked("slot/spin_bonus_selector_reel").size();
  Run(4);
  EXPECT_EQ(server.Asked("slot/spin_bonus_selector_reel").size(), steps);
  Tap("panel/close");
  ExpectAllPaid();
}

// Pairs a machine with the object that shows its number of re-spins, since the machines name it
// differently. The tests are named by the id alone.
class ResumedCount : public CoinJourney, public testing::WithParamInterface<std::pair<int, const char*>> {};
INSTANTIATE_TEST_SUITE_P(Slots, ResumedCount,
                         testing::Values(std::pair{1136, "SpinsRemaining"}, std::pair{1137, "spinsRemainingParent"},
                                         std::pair{1138, "SpinsRemaining"}, std::pair{1141, "SpinsRemaining"},
                                         std::pair{1147, "spinsRemaining_Panel"}, std::pair{1155, "spinsObj"}),
                         [](auto& info) { return std::to_string(info.param.first); });

// Only the server knows it, and three would be a promise.
TEST_P(ResumedCount, OfReSpinsShowsOnceAnAnswerHasNamedIt) {
  auto [id, counter] = GetParam();
  StartAt(id);
  Spin("bonus");
  auto steps = [&] { return server.Asked("slot/spin_bonus_selector_reel").size(); };
  PlayUntil("the first re-spin", [&] { return steps() > 0; });
  // Proves that the counter does show under this name. Without it, the check below that it stays
  // hidden would also pass for a misspelt name.
  WaitUntil("the count", [&, counter = counter] { return Shows(counter); });
  // One re-spin left instead of three, so a counter that starts from a presumed three after the
  // return would be wrong.
  desk::At(KeptSeat(), "bonus/left") = 1;
  header::instance->ReturnToLobby(true);
  WaitForLobby();
  EnterMachine(id);
  bool wasShown = false;
  // The number of steps is taken once, when the lambda is made. The counter is looked for at each
  // poll before the next request ends the wait, so even a short appearance is caught.
  PlayUntil("the next re-spin", [&, counter = counter, before = steps()] {
    wasShown |= Shows(counter);
    return steps() > before;
  });
  EXPECT_FALSE(wasShown);
  ExpectAllPaid();
}

TEST_P(CoinGames, TheCoinsThatWinItDanceBeforeTheScreenDarkens) {
  Spin("bonus");
  Await("BONUS_JACKPOT_START_POPUP");
  // Early enough in the pop-up that its dark background must not exist yet for any open pop-up.
  Run(0.6);
  Look("dance");
  for (auto& popup : World::FindAll<PopupBase>()) EXPECT_FALSE(popup->blackBG_Object) << popup->popupName;
  PlayToTheEnd();
}

// Replaces the coins of a fresh bonus by a full window: three jackpots come from coins, and the
// fourth from having all fifteen cells filled.
TEST_P(CoinGames, AFullWindowShowsEachJackpotOnceAndPaysAtTheEnd) {
  Spin("bonus+nothing");
  Json::List coins;
  // A coin is row, reel, symbol and amount. Cells run down the reels: cell 4 is row 1 of reel 1.
  // Cell 0 is a plain coin, cells 1 to 3 are the three symbols after it with 2000, 3000 and 4000
  // coins, and the rest are plain again.
  for (int cell = 0; cell < 15; ++cell)
    coins.push_back(Json::List{cell % 3, cell / 3, HoldAndSpin::PlainCoin + (cell < 4 ? cell : 0), 1000 * (cell + 1)});
  desk::At(KeptSeat(), "bonus/coins") = coins;
  // Two times ten to the eighteenth still fits into 64 bits with sign, but is beyond what a double
  // holds exactly.
  desk::SetBalance(Player(), 2'000'000'000'000'000'000);  // amounts come as texts, too
  See("BONUS_JACKPOT_START_POPUP", 3.8);
  const std::string before = ShownBalance();
  // Taken while the bonus is open and its bet is already off the balance, so that the later
  // difference is the payment of the bonus alone.
  const std::int64_t kept = desk::Coins(Player());

  for (int jackpot = 0; jackpot < 4; ++jackpot) {
    Await("BONUS_JACKPOT");
    Run(1.2);
    if (jackpot == 3) Look("grand");
    // The jackpots come in the order of their coins: jackpot 0 belongs to cell 1 with 2000 coins,
    // jackpot 2 to cell 3 with 4000. The last one has no coin of its own to compare with.
    if (jackpot < 3) {
      std::string amount = TextOf("amount");
      // std::stoll stops at the first comma and would read "2,000" as 2.
      std::erase(amount, ',');
      EXPECT_LE(std::stoll(amount), 1000 * (jackpot + 2)) << "More than its coin pays";
    }
    PlayUntil("its end", [&] { return !Shows("BONUS_JACKPOT"); });
    // The comma keeps both calls under the condition.
    if (jackpot == 2) Run(3), Look("counting");
  }
  WaitUntil("the end panel", [&] { return Shows("collectBonus"); });
  Run(1.2);
  Look("end");
  // The server has paid by now, but the top bar must still show the old balance while the end
  // panel waits to be collected.
  EXPECT_EQ(ShownBalance(), before);
  const std::string total = TextOf("EndPopupTotalWinText");
  EXPECT_EQ(total, ToText(desk::Coins(Player()) - kept, "N0"));
  ExpectAllPaid();
  // A machine that leaves this field empty has no second place for the total, so there is nothing
  // more to compare.
  if (TextOf("WinAmountText").empty()) return;
  for (auto* field : {"WinAmountText", "RemarksText"}) EXPECT_EQ(TextOf(field), total);
}

TEST_P(CoinGames, CoinsThatLandAtOnceRingOnceAndAreSilentInReSpins) {
  Spin("bonus");
  PlayUntil("a re-spin", [&] {
    // A sound that has played for less than 0.04 seconds counts as just begun. Two of them at one
    // poll would mean that coins landing together each rang.
    EXPECT_LE(std::ranges::count_if(World::FindAll<SoundSource>(),
                                    [](auto& source) {
                                      return source->IsPlaying() && source->Position() < 0.04 &&
                                             source->clip->name.starts_with("special_sound");
                                    }),
              1);
    return !server.Asked("slot/spin_bonus_selector_reel").empty();
  });
  Run(1.5);  // those that have won it ring out
  // A failed expectation ends the wait as well; otherwise the same failure would be reported at
  // each poll until the panel comes.
  PlayUntil("the end panel", [&] {
    for (int hope = 1; hope <= 3; ++hope) EXPECT_FALSE(IsHeard(Format("special_sound_{0}", hope)));
    return Shows("collectBonus") || HasFailure();
  });
  ExpectAllPaid();
}

TEST_P(CoinGames, TheLastFreeSpinMayWinItAndStillHasItsSummary) {
  EnterFreeSpins();
  bool isHuge = machine == 1137 || machine == 1147 || machine == 1164;
  // With two left and two wishes in line, the win takes the first and the bonus falls on the last
  // free spin.
  desk::At(KeptSeat(), "left") = 2;
  desk::AskFor(Player(), "win");
  desk::AskFor(Player(), isHuge ? "bonus+huge coin" : "bonus");
  Run(machine == 1141 ? 6 : 2.5);
  Look("free");
  // The combined mode shows that the bonus runs inside the free spins. Their summary has to follow
  // once it is over, although no free spin is left.
  PlayUntil("the bonus", [] { return Slot::instance->mode == SlotMode::bonusAndFreeSpins; });
  Run(1.2);
  Look("spinning");
  Await("FREE_SPINS_END", 200);
  ExpectAllPaid();
}

TEST_P(CoinGames, AFailedReSpinInFreeSpinsGoesOnAtTheNextVisitAndThenTheyDo) {
  Provoke("there is no such step to take");
  EnterFreeSpins();
  desk::AskFor(Player(), "bonus");
  // The refusal sends the player out of the machine with the bonus still open, so the next visit
  // has to finish first the bonus and then the remaining free spins.
  Player()["refusesBonusStep"] = true;
  PlayUntil("the machine to go", [] { return !Slot::instance; });
  WaitForLobby();
  EnterMachine(machine);
  ExpectAllPaid();
}

TEST_P(CoinGames, FreeSpinsKeepTheirTuneAfterIt) {
  EnterFreeSpins();
  desk::AskFor(Player(), "bonus");
  PlayUntil("the bonus", [] { return Slot::instance->mode == SlotMode::bonusAndFreeSpins; });
  // The mode goes back to plain free spins when the bonus ends, and their tune has to be the one
  // that is heard again.
  PlayUntil("its end", [] { return Slot::instance->mode == SlotMode::freeSpins; });
  Run(1.5);
  EXPECT_TRUE(IsHeard("tune_free"));
}

TEST_F(CoinJourney, TheLastReSpinIsCountedToo) {
  StartAt(1136);
  Spin("bonus");
  PlayUntil("a 0 as the number of spins left", [&] { return game.Shows("SpinsRemaining/zero"); });
  PlayToTheEnd();
}

// A phone ends the program as it likes, and nobody shows what was under way.
TEST_F(CoinJourney, WhoseGameEndsDuringTheCountHearsTheSumAtTheNextVisit) {
  StartAt(1137);
  PlayToTheEnd();
  // The bet of the coming spin is taken off beforehand. With 1000 coins, a bet of 100 and a win of
  // 500 the server ends at 1400, and 1400 less 900 gives the 500 that the note must hold.
  const std::int64_t before = desk::Coins(Player()) - Slot::instance->refs.credits->totalBet();
  Spin("bonus");
  PlayUntil("its payment", [&] { return Seat()["bonus"].IsNull(); });
  // The server's seat changes before the game has received the answer, so the note can't be
  // expected until no request is pending.
  WaitUntil("the answer that tells of it", [] { return !HttpProvider::IsAwaitingChange("slot/"); });
  const std::string note = fmt::format("UntoldWin_{}_1137", GameState::user->guid);
  WaitUntil("it is noted", [&] { return Preferences::Has(note); });
  EXPECT_EQ(Preferences::GetText(note), std::to_string(desk::Coins(Player()) - before));
  PlayToTheEnd();
  // Once the player has seen the sum, the note is emptied, so that it isn't told a second time.
  EXPECT_EQ(Preferences::GetText(note), "");
}

class HeldCoins : public CoinJourney, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Slots, HeldCoins, testing::Values(1136, 1137, 1138, 1141, 1147, 1155, 1164, 1167),
                         testing::PrintToStringParamName());

TEST_P(HeldCoins, LieWhereTheyLayWithTheBetThatHasWonThemWhenTheGameWasStartedAnew) {
  StartAt(GetParam());
  // A bet other than the one the machine starts with, or finding it again would prove nothing.
  Tap("BetDecrease");
  const std::int64_t bet = Slot::instance->refs.credits->totalBet();
  Spin("bonus");
  PlayUntil("a re-spin", [&] { return !server.Asked("slot/spin_bonus_selector_reel").empty(); });
  TakeBreak(700);
  WaitUntil("the machine to go", [] { return !Slot::instance; });
  WaitForLobby();
  // What the device remembers of bets is gone too, which leaves the server's record of the bonus
  // to bring the bet back.
  ForgetBets();
  EnterMachine(machine);
  for (const Json& coin : Seat()["bonus"]["coins"].Elements()) {
    // The record has the row first, while SymbolAt takes the reel first.
    auto symbol = Slot::instance->SymbolAt(static_cast<int>(coin[1].Int()), static_cast<int>(coin[0].Int()));
    EXPECT_EQ(symbol->symbolIndex, coin[2].Int());
    if (coin[2].Int() != HoldAndSpin::PlainCoin) continue;
    // An amount above the symbol's limit is written in the short form, others in full with
    // separators. Jackpot coins were skipped above, as they need not show an amount.
    bool isLong = coin[3].Int() > symbol->MaxAmountOnTextAmount;
    EXPECT_EQ(symbol->GetInChildren<Text>(true)->Value(),
              isLong ? Utils::ToNumberFormatted(coin[3].Int(), 2) : ToText(coin[3].Int(), "N0"));
  }
  Look("back");
  WaitUntil("its bet", [&] { return Slot::instance->refs.credits->totalBet() == bet; });
  ExpectAllPaid();
  for (int cell = 0; cell < 15; ++cell) {
    // Here the cells run along the rows: cell 7 is reel 2 in row 1.
    auto symbol = Slot::instance->SymbolAt(cell % 5, cell / 5);
    EXPECT_EQ(symbol->GetSpriteRenderer()->color, symbol->onColor) << "The bonus leaves the board in the dark";
  }
}

TEST_F(CoinJourney, TheReelsOf1130WaitForItsLightning) {
  StartAt(1130);
  EnterFreeSpins();
  See("Lightning", 3.1);
  // More than three seconds after the lightning began, the reels must still be turning.
  EXPECT_EQ(Slot::instance->GetSlotState(), SlotState::spinning);
  WaitForReels();
  EXPECT_EQ(TextOf("AddedDiamondsCounter"), Seat()["granted"].Int() == 8 ? "150" : "100");
  ExpectAllPaid();
  EXPECT_FALSE(Shows("AddedBg"));
}

TEST_F(CoinJourney, FreeSpinsOf1130GoOnAtTheNextVisitWithoutMoreLightning) {
  StartAt(1130);
  EnterFreeSpins();
  LeaveMachine();
  EnterMachine(machine);
  PlayUntil("free spins", [] { return Slot::instance->IsFreeSpins(); });
  WaitUntil("a spin", [] { return Slot::instance->GetSlotState() == SlotState::spinning; });
  // Nothing holds the reels back in a resumed visit, as the lightning belongs to the start of the
  // free spins.
  EXPECT_FALSE(Slot::instance->waitingForAnimations);
  ExpectAllPaid();
}

TEST_F(CoinJourney, TheTreasureOf1141IsWorthSomethingAlsoAtTheNextVisit) {
  StartAt(1141);
  EnterFreeSpins();
  LeaveMachine();
  EnterMachine(machine);
  PlayUntil("free spins", [] { return Slot::instance->IsFreeSpins(); });
  // Collects the labels that are visible in the scene. A label that is missing or hidden is left
  // out and not taken for a worth of nothing.
  auto lit = [] {
    std::vector<std::string> worth;
    for (int tile = 0; tile < 15; ++tile)
      if (auto label = World::Find(Format("worth{0}", tile)); label && label->IsActiveInScene())
        worth.push_back(label->Get<Text>()->Value());
    return worth;
  };
  WaitUntil("the treasure", [&] { return lit().size() > 3; });
  EXPECT_THAT(lit(), testing::Each(testing::Ne("0")));
  ExpectAllPaid();
}

TEST_F(CoinJourney, TheBonusThat1138DoublesSaysSoAlsoAtTheNextVisit) {
  StartAt(1138);
  EnterFreeSpins();
  desk::AskFor(Player(), "bonus");
  Await("BONUS_JACKPOT_START_POPUP");
  header::instance->ReturnToLobby(true);
  WaitForLobby();
  EnterMachine(machine);
  PlayUntil("the end panel", [&] { return Shows("collectBonus"); });
  EXPECT_TRUE(Shows("EndPopup2xImage"));
  // The separators have to go, as std::stoll would read "12,000" as 12.
  auto total = [] { return std::stoll(std::regex_replace(TextOf("EndPopupTotalWinText"), std::regex(","), "")); };
  // Read as soon as the panel shows, before the doubling, which must have happened 1.5 seconds
  // later.
  const std::int64_t coins = total();
  Run(1.5);
  Look("doubled");
  EXPECT_EQ(total(), 2 * coins) << "before the player's eyes";
  ExpectAllPaid();
}

TEST_F(CoinJourney, TheStartOfABonusGoesWithItsMachine) {
  StartAt(1136);
  Spin("bonus");
  Await("BONUS_JACKPOT_START_POPUP");
  header::instance->ReturnToLobby(true);  // home was tapped just before
  WaitForLobby();
  Run(2);
  // The pop-up was opened by the machine and must not outlive it in the lobby.
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
}

TEST_F(CoinJourney, TheHugeScatterOf1137AddsFreeSpins) {
  StartAt(1137);
  EnterFreeSpins();
  desk::AskFor(Player(), "free spins");
  PlayUntil("the scatter", [] { return Slot::instance->GetSlotState() == SlotState::showingSpecialSymbols; });
  Run(0.6);
  Look("huge");
  // The announcement has to follow within four seconds, while the first free spins are still
  // running.
  Await("FREE_SPINS", 4);
  ExpectAllPaid();
}

TEST_F(CoinJourney, TheCameraOf1138LeapsAtTheMultiplierAndComesBack) {
  StartAt(1138);
  auto camera = LobbyStage::Instance->GetMainCamera();
  // Taken before the free spins, as the zoom to which the camera must return.
  const float zoom = camera->zoom;
  EnterFreeSpins();
  desk::AskFor(Player(), "win");
  See("WinMultiplierText", 0.4);
  EXPECT_GT(camera->zoom, zoom);
  Run(1.5);
  EXPECT_FLOAT_EQ(camera->zoom, zoom);
  PlayToTheEnd();
}

TEST_F(CoinJourney, ThePayTableOf1164EndsWithTheRulesOfItsLink) {
  StartAt(1164);
  Tap("infoButton");
  WaitForPopup("PAY_TABLE");
  for (int tap = 0; tap < 4; ++tap) {
    Tap("nextBtn");
    Run(1.5);
    Look("page");
  }
  EXPECT_EQ(TextOf("linkText"), "Six or more coins stay for three re-spins.\nEach new coin brings the three back.\n");
  Box page = World::Find("luckyLink")->place.WorldBox(), window = World::Find("HorizontalScrollSnap")->place.WorldBox();
  // The centres may differ by one hundredth of the window's width.
  EXPECT_NEAR(page.Center().x, window.Center().x, window.Width() / 100) << "a page of another width shifts them all";
  Tap("backToGameBtn");
  WaitForNoPopup();
}

TEST_F(CoinJourney, WhoIsInAHurryStopsTheReelsOfALink) {
  StartAt(1164);
  Spin("bonus");
  PlayUntil("a re-spin", [&] { return !server.Asked("slot/spin_bonus_selector_reel").empty(); });
  Tap("SpinBtn");
  // Nothing runs between the tap and this check, so the tap itself has to change the state.
  EXPECT_EQ(Slot::instance->GetSlotState(), SlotState::snapping);
  ExpectAllPaid();
}

TEST_F(CoinJourney, WhoCollectsTheLinkOf1164AtOnceSeesAllOfIt) {
  StartAt(1164);
  Spin("bonus");
  // Read after the spin, when its bet is already taken, so the difference further down is the win
  // alone.
  const std::int64_t before = desk::Coins(Player());
  PlayUntil("the summary", [&] { return Shows("collectBonus"); });
  Tap("collectBonus");
  // Checked right after the tap: collecting early has to jump to the full sum and not leave a
  // half-counted one.
  EXPECT_EQ(TextOf("EndPopupTotalWinText"), ToText(desk::Coins(Player()) - before, "N0"));
  ExpectAllPaid();
}

TEST_F(CoinJourney, APopupThatClosesDuringARoyalMatchOf1164StartsNoAutomaticSpin) {
  StartAt(1164);
  Spin("royal match");
  Slot::instance->SpinMode = SlotSpinMode::autoSpin;
  WaitFor("_royalMatchIntroObject");
  // This is the check that follows a closing pop-up. It must not fire the next automatic spin
  // while the royal match is on show.
  PopupManager::CheckForPopups();
  Run(3);
  EXPECT_EQ(server.Asked("slot/spin").size(), 1);
  desk::AskFor(Player(), "nothing");
  PlayUntil("the next spin", [&] { return server.Asked("slot/spin").size() == 2; });
  // Automatic spinning has to be off before the machine can come to rest.
  Slot::instance->SpinMode = SlotSpinMode::none;
  ExpectAllPaid();
}

TEST_F(CoinJourney, ARoyalMatchOf1164CountsItsCoinsBeforeAnythingElseGoesOn) {
  StartAt(1164);
  const std::int64_t before = desk::Coins(Player());
  Spin("royal match+jackpot coin+big win");
  See("_royalMatchIntroObject", 0.8);
  Run(2.2);
  Look("plates");
  // The player must not be able to spin while the coins are still being counted.
  EXPECT_FALSE(Slot::instance->TakesPlayersSpin());
  Await("BONUS_JACKPOT");
  ExpectAllPaid();
  EXPECT_GT(desk::Coins(Player()), before);

  Spin("royal match+free spins");
  Await("FREE_SPINS");
  // The banner is up, but the mode changes later, so nothing of the free spins may have begun.
  EXPECT_FALSE(Slot::instance->IsFreeSpins());
  Run(2.5);
  Look("banner");
  ExpectAllPaid();

  Spin("royal match+bonus");
  See("BONUS_JACKPOT_START_POPUP", 3.8);
  TakeBreak(700);
  WaitUntil("the machine to go", [] { return !Slot::instance; });
  WaitForLobby();
  EnterMachine(machine);
  // The bonus was left at its start, so the return has to show that start again, with the
  // machine's own picture.
  See("BONUS_JACKPOT_START_POPUP", 3.8);
  EXPECT_TRUE(Shows("RoyalLinkStart(Clone)"));
  Await("_luckyLinkWinPanel/scarab", 100);
  WaitUntil(
      "the summary", [&] { return Shows("collectBonus") || Shows("BONUS_JACKPOT"); }, 100);
  ExpectAllPaid();
  for (auto& coin : World::FindAll<RoyalCoin>()) EXPECT_FALSE(coin->Get<SortingGroup>()) << "A copy is left";
}

// The stand-in has none there.
TEST_F(CoinJourney, ARoyalMatchOf1164AmongFreeSpinsLeavesTheirTuneAlone) {
  StartAt(1164);
  EnterFreeSpins();
  // Adds a match to the answer of each free spin: row 1 on reels 0 and 1. Paid spins stay as they
  // are.
  casino->OnSpin([](desk::Spin& spin, desk::Player&) {
    Json::List cells;
    for (int reel : {0, 1}) cells.push_back(Json::Object{{"rowIndex", 1}, {"columnIndex", reel}});
    if (spin.isFree) desk::At(spin.answer, "replacedRows") = Json::List{Json::Object{{"locations", cells}}};
  });
  WaitFor("_royalMatchIntroObject");
  EXPECT_TRUE(IsHeard("tune_free"));
  ExpectAllPaid();
}

}  // namespace

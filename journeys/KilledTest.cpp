// The phone ends the program while it is in the background. Whatever the server had paid by then, and the player had
// yet to see, is told at the next start.
#include "desk/game/Prizes.h"
#include "engine/platform/Preferences.h"
#include "engine/text/Text.h"
#include "journeys/Life.h"
#include "ui/PopupManager.h"

namespace {

class WinnersLife : public Life {
 public:
  struct Prize {
    const char* name;
    std::set<std::string> switches;
    void (*prepare)(desk::Player& player);
    void (*win)(WinnersLife& life);
    friend void PrintTo(const Prize& prize, std::ostream* out) { *out << prize.name; }
  };
  using Life::Life;

  void WinAndLeave(const Prize& prize) {
    Prepare(Veteran(prize.switches));
    prize.prepare(Player());
    const std::int64_t before = desk::Coins(Player());
    Start();
    prize.win(*this);
    WaitUntil("it is paid", [&] { return desk::Coins(Player()) > before; });
    Run(0.4);  // as long as an answer takes
    Files::WriteSafely(_folder + "won", ToText(desk::Coins(Player()) - before, "N0"));
    Game::Pause(true);
  }

  void ComeBack() {
    Start(Veteran());
    WaitForPopup("UNTOLD_PRIZES");
    Look("told");
    EXPECT_THAT(game.Read("message"), testing::HasSubstr("\n" + Files::Read(_folder + "won") + " coins"));
    Tap("panel/answer");
    WaitForNoPopup();
    TearDown();
    Run(1);
    EXPECT_FALSE(Preferences::Has(fmt::format("UntoldPrizes_{}", Player()["guid"].Int()))) << "it is told once";
  }

  static void OpenClassicCard(WinnersLife& life) {
    life.TapUntil("ScratchCardsButton/btn", [] { return PopupManager::IsPopupDisplaying("SCRATCH_CARD"); });
  }
  static void TurnWheel(WinnersLife& life) { life.Tap("SpinButtonAnimator/SpinButton"); }
  static void TurnWheelUnheard(WinnersLife& life) {
    life.server.Misbehave("vorastore/collect_daily_wheel", desk::Fault::Delay(60).Times(9));
    TurnWheel(life);
  }
};

class Killed : public testing::TestWithParam<WinnersLife::Prize> {
 protected:
  Killed() { std::filesystem::create_directories(folder + "phone"); }
  ~Killed() override { std::filesystem::remove_all(folder); }
  void Live(const std::function<void(WinnersLife&)>& play) {
    PlayLife<WinnersLife>([this] { return std::make_unique<WinnersLife>(folder); }, play);
  }
  const std::string folder = (std::filesystem::temp_directory_path() / fmt::format("killed_{}/", getpid())).string();
};

TEST_P(Killed, WhatWasWonIsToldAtTheNextStart) {
  Live([](WinnersLife& life) { life.WinAndLeave(GetParam()); });
  Live([](WinnersLife& life) { life.ComeBack(); });
}
INSTANTIATE_TEST_SUITE_P(
    Prizes, Killed,
    testing::Values(WinnersLife::Prize{"ClassicCard",
                                       {"classic scratch"},
                                       [](desk::Player& player) { player["scratchCards"] = 1; },
                                       &WinnersLife::OpenClassicCard},
                    WinnersLife::Prize{"PunchCard",
                                       {},
                                       [](desk::Player& player) {
                                         player["punches"] = 5;
                                         player["punchedCents"] = 5 * 499;
                                         player["punchesEnd"] = desk::Now() + desk::Day;
                                       },
                                       [](WinnersLife&) {}},
                    WinnersLife::Prize{"DailyWheel", {"daily wheel"}, [](desk::Player&) {}, &WinnersLife::TurnWheel},
                    WinnersLife::Prize{
                        "WheelWithoutAnswer", {"daily wheel"}, [](desk::Player&) {}, &WinnersLife::TurnWheelUnheard},
                    WinnersLife::Prize{"MysteryBox",
                                       {"mystery box"},
                                       [](desk::Player& player) {
                                         player["mysteryBoxes"] = 1;
                                         player["nextBoxPrize"] = 1;
                                       },
                                       [](WinnersLife&) {}}),
    testing::PrintToStringParamName());

}  // namespace

// Coins come by all roads at once, in a machine, on a phone's line. At rest the top bar has the server's balance.
//
//   STORM_ROUNDS=300 STORM_SEED=2 DESK_LINE=2 DESK_LINE_SLOW=3 build/bin/journeys --gtest_filter='Storm.*'
#include "desk/game/Prizes.h"
#include "desk/game/Wallet.h"
#include "engine/basics/Random.h"
#include "journeys/machines/MachineJourney.h"
#include "network/HttpProvider.h"
#include "player/balance/CollectCoins.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "player/balance/header.h"
#include "slots/engine/Slot.h"

namespace {

using objectLogic::VoraCoinsWin;

// All chance is drawn from one generator, so a seed gives the same sequence of draws. An added or
// removed draw shifts all that come after it.
class Storm : public MachineJourney {
 protected:
  // An unset or empty setting gives the usual number; text that doesn't begin with a number makes
  // std::stoi throw.
  static int Number(const char* setting, int usual) {
    return Setting(setting).empty() ? usual : std::stoi(Setting(setting));
  }
  int Below(int limit) { return static_cast<int>(Random::Int(0, limit, _chance)); }
  // The odd tail helps to tell which payment is missing or doubled: 5'000 with a tail of 37 pays
  // 5'037.
  std::int64_t SomeCoins() {
    static const std::vector<std::int64_t> amounts{5'000, 700'000, 3'100'000, 80'300'000};
    return Random::Pick(amounts, _chance) + Below(900);  // each is another number
  }

  void AnswerCollects() {
    casino->On("test/collect",
               [this](const desk::Request&, desk::Player& player) { return desk::Collected(player, SomeCoins()); });
    // Unlike a collect, this answer carries just the added coins, and the client has to add them
    // to what it shows.
    casino->On("test/change", [this](const desk::Request&, desk::Player& player) {
      auto coins = SomeCoins();
      desk::Pay(player, coins);
      return engine::Json::Object{{"voraCoinsAdded", coins}};
    });
  }
  // The callback keeps its own copy of pay, since the reply may come after Ask has returned.
  void Ask(const char* endpoint, std::function<void(const VoraCoinsWin&)> pay) {
    HttpProvider::PostData<VoraCoinsWin>(endpoint, nullptr, http::requestType::Regular, true)
        ->onSuccess([pay](std::shared_ptr<VoraCoinsWin> win) { pay(*win); })
        ->Send();
  }

  // What it was, for whoever has to find out.
  std::string DoSomething() {
    switch (Below(6)) {
      case 0:
      case 1: {
        // While the machine can't take a spin nothing is done, and the empty text leaves no trace
        // in the round's report.
        if (!Slot::instance->TakesPlayersSpin()) return "";
        std::string outcome = Below(2) ? "win" : "nothing";
        // Old wishes are dropped so that this spin gets the outcome just drawn.
        Player().Forget("wishes");
        desk::AskFor(Player(), outcome);
        Slot::instance->FireSpin();
        return outcome + " ";
      }
      case 2:
        desk::SendPrizes(*casino, {desk::CoinsPrize(SomeCoins())}, "test");
        return "push ";
      case 3: {
        // A nonzero first draw means no delay; otherwise a draw of 7 waits 0.7 seconds, and a draw
        // of 0 again means none.
        double wait = Below(3) ? 0 : Below(20) / 10.0;
        // The win is copied into the delayed call, which may outlive the reply.
        Ask("test/collect", [wait](auto& win) { After(wait, nullptr, [win] { PayWin(win, nullptr); }); });
        return wait > 0 ? "late-collect " : "collect ";
      }
      case 4:
        Ask("test/change",
            [](auto& win) { New<SetVoraCoinsCommand>()->WithDeltaVoraCoins(win.voraCoinsAdded).Execute(); });
        return "change ";
      default:
        // This road hands over a total, not a difference, so it can meet deltas still under way.
        Ask("test/collect", [](auto& win) { header::VoraCoinsChangeEvent(win.totalVoraCoins, win.voraCoinsStr); });
        return "purchase ";
    }
  }

 private:
  Random::Generator _chance{static_cast<std::uint64_t>(Number("STORM_SEED", 1))};
};

TEST_F(Storm, LeavesTheServersBalanceInTheTopBar) {
  mayLosePushes = true;
  StartAt(1101);
  AnswerCollects();
  int wrong = 0;
  for (int round = 0; round < Number("STORM_ROUNDS", 20); ++round) {
    std::string done;
    for (int deeds = 1 + Below(4); deeds > 0; --deeds) {
      done += DoSomething();
      // The pauses are short, so deeds may overlap: a draw of 7 runs 0.7 seconds, the other branch
      // just 0.05.
      Run(Below(3) ? Below(14) / 10.0 : 0.05);
    }
    PlayToTheEnd();
    Run(5);
    // Positive when the bar shows too much: 5'100 shown against 5'000 on the server is off by 100.
    auto off = std::stoll(ShownBalance()) - desk::Coins(Player());
    if (off == 0) continue;
    ++wrong;
    fmt::print("Round {}: off by {} after {}\n", round, off, done);
    // Paying one coin and showing the resulting balance sets the bar right, so that one error
    // isn't counted again in the next round.
    header::UpdateVoraCoins(desk::Pay(Player(), 1));
    Run(3);
  }
  // Checked after the last round, so one run reports each round that went wrong.
  EXPECT_EQ(wrong, 0);
}

}  // namespace

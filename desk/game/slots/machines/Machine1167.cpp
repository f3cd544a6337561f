// Thorn & Rose: coins that a kiss collects, or that link. The grand jackpot takes the usual bet.
#include "desk/game/slots/LinkAndCollect.h"

namespace desk::slots {
namespace {

struct ThornAndRose : LinkAndCollect {
  using LinkAndCollect::LinkAndCollect;

  bool MayWin(int meter, const Seat& seat) const override {
    return meter < Grand || LinkAndCollect::MayWin(meter, seat);
  }

  // Its coins lead into the bonus without a dance.
  void AwardFeatures(Round& round) const override {
    LinkAndCollect::AwardFeatures(round);
    if (round.isShown && round.Has(BONUS)) At(round.answer, "bonusGameCombo") = Json::List{};
  }
};
REGISTER_MACHINE(ThornAndRose, {.id = 1167,
                                .title = "Thorn & Rose",
                                .unlockLevel = 48,
                                .payPercent = 50,
                                .freeSpins = {{6}},
                                .jackpot = JackpotKind::Classic,
                                .jackpotBets = {10, 25, 100, 300},
                                .leastJackpotBet = 1});

}  // namespace
}  // namespace desk::slots

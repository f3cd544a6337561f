#include "desk/game/slots/DrawnPrize.h"

namespace desk::slots {

DrawnPrizeMachine::DrawnPrizeMachine(Description description, std::vector<DrawnPrize> prizes)
    : Machine(std::move(description)), _prizes(std::move(prizes)) {
  for (int index = 0; const auto& prize : _prizes) _lots.insert(_lots.end(), prize.weight, index++);
}

// Who comes back before the first free spin draws the same prize again, and so hears of it.
void DrawnPrizeMachine::AddToGameData(Json& data, Seat& seat) const {
  // An older file may say so of a jackpot, which has been paid.
  const bool isDrawn = seat.own["isDrawn"].Bool() && _prizes.at(PrizeOf(seat)).meter < 0;
  if (isDrawn && seat.freeSpins.left > 0 && seat.freeSpins.played == 0) {
    seat.bonus = std::exchange(seat.own, {});
    seat.freeSpins = {};
    At(data, "isBonusGame") = Json::Object{{"gameId", about.id}, {"totalBet", seat.totalBet}};
  }
  if (!seat.bonus.IsNull())
    At(data, "isFreeSpins") = {};  // those that were given meanwhile are told after the bonus
  else if (seat.freeSpins.left > 0)
    At(data, "isFreeSpins/special") =
        Json::Object{{"optionID", PrizeOf(seat)}, {"multiplier", seat.freeSpins.multiplier}};
}

// Free spins win no further bonus.
void DrawnPrizeMachine::StopReels(Round& round) const {
  Machine::StopReels(round);
  if (!round.isFree) return;
  round.seat.own.MakeObject().erase("isDrawn");  // the next series may come by letter
  for (auto [row, reel] : round.window.CellsOf(bonus)) round.window.at[row][reel] = 1 + round.dice.Below(5);
}

void DrawnPrizeMachine::AwardFeatures(Round& round) const {
  TellOwedFreeSpins(round);
  if (round.window.Count(bonus) >= 3) WinBonus(round, round.window.CellsOf(bonus));
}

void DrawnPrizeMachine::BeginBonus(Round& round) const {
  round.seat.bonus = Json::Object{{"prize", round.dice.AnyOf(_lots)}};
}

Json DrawnPrizeMachine::SpinSelector(const Json&, Seat& seat) const {
  if (seat.bonus.IsNull()) return {};
  Json answer = GivePrize(seat);
  At(seat.own, "isDrawn") = _prizes.at(PrizeOf(seat)).meter < 0;  // a jackpot has been paid
  return answer;
}

Json DrawnPrizeMachine::GivePrize(Seat& seat) const {
  seat.own = Json::Object{{"prize", std::exchange(seat.bonus, {})["prize"]}};
  const DrawnPrize& prize = _prizes.at(PrizeOf(seat));
  Json::Object answer{{"selectedId", PrizeOf(seat)}};
  if (prize.meter < 0) {
    GrantFreeSpins(seat, prize.freeSpins);
    answer["freeSpinAmount"] = prize.freeSpins.spins;
    answer["freeSpinsMultiplier"] = prize.freeSpins.multiplier;
    return answer;
  }
  std::int64_t won = TakeJackpot(seat, prize.meter);
  answer["totalVoraCoins"] = seat.Pay(won);
  answer["totalWin"] = won;
  answer["voraCoinsStr"] = seat.CoinsText();
  answer["personalJackpot"] = Meters(seat);
  answer["resetJackpot"] = Meters(seat);
  return answer;
}

void DrawnPrizeMachine::DropRandomWilds(Round& round) const {
  for (int left = 2 + round.dice.Below(3); left > 0; --left) {
    int row = round.dice.Below(about.rows), reel = 1 + round.dice.Below(about.reels - 1);
    if (std::exchange(round.window.at[row][reel], wild) != wild && round.isShown)
      Append(At(round.answer, "randomWilds"), Json::List{row, reel});
  }
}

void TellOwedFreeSpins(Round& round) {
  int owed = round.seat.freeSpins.left;
  if (round.isFree || owed == 0 || !round.isShown) return;
  At(round.answer, "isFreeSpinsWin") = owed;
  At(round.answer, "freeSpinsNumber") = owed;
}

}  // namespace desk::slots

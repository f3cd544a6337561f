/*
 * Serves the player at a slot machine: opens it, spins, takes bonus steps and adds free spins that
 * were won as a prize. The handlers share one Dealer, whose Serve loads the player's seat, runs
 * one step on it and stores it again. A spin settles what is still pending, loads the dice if an
 * outcome is wished for, deals, pays and then tells the casino. AskFor queues such outcomes in the
 * player's "wishes", and each spin uses up one.
 */
#include "desk/game/slots/Dealer.h"

#include "desk/game/Pets.h"
#include "desk/game/slots/Machine.h"
#include "engine/basics/Random.h"

namespace desk {
namespace {

using namespace slots;

// An outcome that was asked for. Without a name: any that has no feature.
class Wish {
 public:
  // Takes parts joined by '+': "win+jackpot 2" asks for a win and for the meter with index 1, and
  // adds JACKPOT to the features. An empty text has no parts, hence no features. Names are copied,
  // so the text need not outlive the call.
  explicit Wish(std::string_view outcome) {
    while (!outcome.empty()) {
      auto part = outcome.substr(0, outcome.find('+'));
      outcome.remove_prefix(std::min(outcome.size(), part.size() + 1));
      if (part == "win" || part == "nothing") {
        _wins = part == "win";
      } else if (part.starts_with("jackpot ") && std::isdigit(part.back())) {
        _meter = part.back() - '1';
        _features.emplace_back(JACKPOT);
      } else {
        _features.emplace_back(part);
      }
    }
  }

  bool IsMetBy(const Round& round, bool mayBringMore) const {
    if (_wins && *_wins != (round.win > 0)) return false;
    if (_meter && round.seat.pots[*_meter] > 0) return false;  // who wins one empties it
    // The strict form wants the named features and no further ones, which for an empty wish means
    // none at all.
    if (!mayBringMore && std::cmp_not_equal(round.featureCount, _features.size())) return false;
    return std::all_of(_features.begin(), _features.end(), [&](const auto& feature) { return round.Has(feature); });
  }

 private:
  std::optional<bool> _wins;
  std::optional<int> _meter;
  std::vector<std::string> _features;
};

// A '?' at the end means that the wish may fail; the spin is then dealt without it. Otherwise a
// wish that can't be met throws.
void Grant(const std::string& outcome, const Machine& machine, Round& coming) {
  constexpr int Tries = 200'000;
  const bool mayFail = outcome.ends_with('?');
  const Wish wish(outcome.substr(0, outcome.size() - mayFail));
  coming.isWished = true;
  // Looks first for a round with just these features, and only then for one that brings others as
  // well. Each search has its own 200,000 tries.
  for (bool mayBringMore : {false, true})
    if (machine.LoadDice(coming, Tries, [&](const Round& each) { return wish.IsMetBy(each, mayBringMore); })) return;
  if (!mayFail) throw std::invalid_argument(machine.about.title + " never deals \"" + outcome + "\"");
}

// Whoever comes back finds the bet that he has left, though the usual one may have risen with his level. Another
// machine begins with the last one, as it does while the game runs. One that is too high by now gives way to the next
// lower.
void ChooseBet(Json& gameData, std::int64_t lineBet, std::int64_t highest) {
  // The options must not be empty and must rise, as the step back is taken for the next lower bet.
  // From 10, 20 and 50, a last bet of 35 finds 20, the first of two equally near, and with a
  // highest of 15 it ends at 10. The first option stays even if it is too high.
  const auto& bets = gameData["betOptions"].Elements();
  auto chosen = std::ranges::min_element(bets, {}, [=](const Json& bet) { return std::abs(bet.Int() - lineBet); });
  while (chosen != bets.begin() && chosen->Int() > highest) --chosen;
  const std::int64_t index = chosen - bets.begin();
  At(gameData, "defualtBetIndex") = index;
}

class Dealer {
 public:
  // Where features may not interrupt, the dice begin with a fixed seed, so a run can be repeated.
  explicit Dealer(Casino& casino)
      : _casino(casino), _dice(casino.MayInterrupt("slotFeatures") ? engine::Random::Shared().Next() : 1) {}

  using Step = std::function<Json(const Machine&, const Json& question, Seat&)>;

  // Seats the player at the machine that the question names, for one step.
  Json Serve(const Json& question, Player& player, const Step& step) {
    const Machine* machine = Machine::Find(static_cast<int>(question["gameId"].Int()));
    if (!machine) return Refusal("no such game");
    const std::string key = std::to_string(machine->about.id);
    // Goes by the level on arrival, so the usual bet holds still while the player rises at the
    // machine.
    Seat seat{&_dice, &player, UsualLineBet(LevelOnArrival(player), machine->about.lines) * machine->about.lines};
    seat.isGrandDoubled = _casino.IsOn("double grand");
    seat.Read(player["seats"][key]);
    Json answer = step(*machine, question, seat);
    // Null is how a step says that it can't be taken: the seat is then not stored. What the step
    // did to the player directly is not undone.
    if (answer.IsNull()) return Refusal("there is no such step to take");
    At(player["seats"], key) = seat.Write();
    return answer;
  }

  Json GameData(const Machine& machine, const Json&, Seat& seat) {
    Json data = machine.GameData(seat);
    int level = LevelOf(*seat.player);
    // A machine that brings its own options keeps them, and its default is not chosen here either.
    const bool hasOwnBets = !data["betOptions"].IsNull();
    if (!hasOwnBets) OfferBets(data, level, machine.about.lines);
    if (Player& player = *seat.player; player["isDev"].Bool()) {
      // The ids begin at 1, which TakeScriptedSpin takes off again to find the feature.
      for (int id = 0; const auto& feature : machine.Features())
        Append(At(data, "adminScriptedSpins/scriptedSpins"), Json::Object{{"id", ++id}, {"name", feature}});
    }
    _openMachine = &machine;
    // Comes before the bet is chosen, so that the index fits the options as the handlers leave
    // them.
    _casino.AddTo("game data", data);  // whose bets go by the usual one
    if (machine.ChooseBet(data, seat)) return data;
    const Json here = (*seat.player)["lastSpins"][std::to_string(machine.about.id)]["totalPay"];
    const std::int64_t last = here.IsNull() ? (*seat.player)["lastBet"].Int() : here.Int();
    // What goes on has a bet of its own, and may bring the coins for the player's.
    const std::int64_t highest = machine.IsMoreToPlay(seat) ? last : Coins(*seat.player);
    // Options are bets on one line: a last bet of 1000 on 20 lines looks for 50. With no last bet
    // the default stays as it is.
    if (!hasOwnBets && last > 0) ChooseBet(data, last / machine.about.lines, highest / machine.about.lines);
    return data;
  }

  Json Spin(const Machine& machine, const Json& question, Seat& seat) {
    Player& player = *seat.player;
    // The game's word is not enough: the seat must have free spins left. Their bet is then the
    // seat's, whatever the question says.
    bool isFree = question["isFreeSpins"].Bool() && seat.freeSpins.left > 0;
    std::int64_t bet = isFree ? seat.totalBet : question["totalPay"].Int();
    if (bet < machine.about.lines || bet > LargestBet) return Refusal("no such bet");
    // Comes after the bet is checked, so a refused one costs nothing.
    if (!isFree && !Charge(player, bet)) return Refusal("not enough money to spin");
    // The old bonus has to be settled and told before this spin replaces "lastSpins", by which
    // TellBonus finds the spin that won it. Its answer goes to nobody.
    machine.FinishWhatIsPending(seat);
    Json untold;
    TellBonus(machine, seat, untold);
    if (!isFree) player["lastBet"] = bet;

    Round round{seat, _dice, bet, 0, isFree, true};
    // Must come before Deal, which plays with the dice that this loads. An empty wish still counts
    // as one; without any, chance decides.
    if (auto outcome = NextWish(question, player, isFree)) Grant(*outcome, machine, round);
    machine.Deal(round);
    PayOut(round);
    if (machine.about.jackpot == JackpotKind::Progressive)
      _casino.Push("send_jackpot_to_client",
                   Json::Object{{"gameId", machine.about.id}, {"amount", machine.JackpotAmount(seat, 0)}});

    desk::Spin spin{machine.about.id, bet,         round.win + round.jackpot, isFree, round.Has(BIG_WIN),
                    question,         round.answer};
    _casino.TellSpin(spin);
    _casino.AddTo("next spin", round.answer);  // once everybody has counted this one
    // Replaced only now, as TellBonus above needed the spin before. GameData takes the bet from
    // here when the player comes back.
    At(player["lastSpins"], std::to_string(machine.about.id)) = Json::Object{
        {"slotsFeatureKey", question["slotsFeatureKey"]}, {"lastLine", question["lastLine"]}, {"totalPay", bet}};
    return std::move(round.answer);
  }

  Json TakeBonusStep(Json (Machine::*step)(const Json&, Seat&) const, const Machine& machine, const Json& question,
                     Seat& seat) {
    // The flag is cleared as it is read, so one step is refused and the next goes through. The
    // empty answer makes Serve leave the seat alone.
    if (std::exchange((*seat.player)["refusesBonusStep"], {}).Bool()) return {};  // as a journey wishes
    Json answer = (machine.*step)(question, seat);
    TellBonus(machine, seat, answer);
    return answer;
  }

  void TakeScriptedSpin(const Json& question, Player& player) const {
    // Also drops wishes that were queued before, so the latest choice is the next to be dealt.
    player.Forget("wishes");
    if (!_openMachine || !player["isDev"].Bool()) return;
    auto features = _openMachine->Features();
    // An id of 0 becomes -1 and, without a sign, a huge number, so one comparison catches ids that
    // are too low or too high.
    if (auto chosen = static_cast<std::size_t>(question["selectedId"].Int() - 1); chosen < features.size())
      AskFor(player, features[chosen] + "?");  // a raised bet may leave it out
  }

 private:
  static constexpr std::int64_t LargestBet = 100'000'000'000'000;  // its largest win still fits a number

  // A bonus game counts where the spin that has won it was played.
  void TellBonus(const Machine& machine, const Seat& seat, Json& answer) {
    const Json wonBy = (*seat.player)["lastSpins"][std::to_string(machine.about.id)];
    desk::Spin bonus{machine.about.id, seat.totalBet, seat.paid, true, false, wonBy, answer, true};
    // A bonus that has paid nothing is not told.
    if (seat.paid > 0) _casino.TellSpin(bonus);
  }

  // Queued wishes go first, in free spins too, and are used up even if they can't be met. Then a
  // paid tutorial spin gets a big win. An empty text stands for a round without features, no value
  // for plain chance.
  std::optional<std::string> NextWish(const Json& question, Player& player, bool isFree) const {
    if (auto& wishes = player["wishes"].MakeList(); !wishes.empty()) {
      std::string outcome = wishes.front().Text();
      wishes.erase(wishes.begin());
      return outcome;
    }
    bool isTaught = player.Has("awaitsTutorial") || IsPetMissionUp(player, PetTrick);
    if (question["isTutorial"].Bool() && isTaught && !isFree) return BIG_WIN;
    if (!_casino.MayInterrupt("slotFeatures")) return "";
    return {};
  }

  // The balance is written down between the payments, so the game can show it before the win,
  // before the jackpot and after both.
  static void PayOut(Round& round) {
    Seat& seat = round.seat;
    Json::Object& answer = round.answer.MakeObject();
    // A 0 would say that the bet was not covered.
    answer["iMoneyBeforeWin"] = seat.Coins() > 0 ? seat.Coins() : -1;
    answer["iMoneyBeforeWinStr"] = seat.CoinsText();
    seat.Pay(round.win);
    answer["voraCoinsStrBeforeJackpot"] = seat.CoinsText();
    seat.Pay(round.jackpot);
    NameBalance(round.answer, *seat.player);
  }

  Casino& _casino;
  Dice _dice;
  const Machine* _openMachine = nullptr;
};

}  // namespace

// Wishes wait in line, one for each spin. "win+jackpot 1?" asks for both and may fail.
void AskFor(Player& player, const std::string& outcome) {
  Append(player["wishes"], outcome);
}

void AnswerSlots(Casino& casino) {
  // Each handler holds a share of the dealer, which therefore lives as long as they do. It refers
  // to the casino, which must outlive it.
  auto dealer = std::make_shared<Dealer>(casino);
  auto answer = [&](const std::string& name, Dealer::Step step) {
    casino.On(name,
              [dealer, step](const Json& question, Player& player) { return dealer->Serve(question, player, step); });
  };
  casino.On("slot/get_slots_game_data", [dealer](const Json& question, Player& player) {
    // Has to be set before Serve, which works out the usual bet from it.
    player["levelOnArrival"] = LevelOf(player);
    return dealer->Serve(question, player, std::bind_front(&Dealer::GameData, dealer));
  });
  answer("slot/spin", std::bind_front(&Dealer::Spin, dealer));
  for (auto [name, step] : {std::pair{"slot/slots_bonus_game", &Machine::Pick},
                            {"slot/spin_bonus_selector_reel", &Machine::SpinSelector},
                            {"spin_bonus_selector_reel", &Machine::SpinSelector},
                            {"slot/slots_progress_bar_spin", &Machine::SpinProgressWheel},
                            {"slot/slots_bet_option_change", &Machine::ChangeBetOption},
                            {"slot/start_free_spins_selection", &Machine::ChooseFreeSpins}})
    answer(name, std::bind_front(&Dealer::TakeBonusStep, dealer, step));

  casino.OnDocument("prize message", [dealer](Json& message, Player& player) {
    const Json& prize = message["freeSpins"];
    if (prize.IsNull()) return;
    dealer->Serve(prize, player, [&](const Machine& machine, const Json&, Seat& seat) {
      // A seat with something still to play keeps its bets. Any other is set to the usual bet of
      // today's level, not that of the arrival.
      if (!machine.IsMoreToPlay(seat)) {
        seat.usualBet = UsualLineBet(LevelOf(player), machine.about.lines) * machine.about.lines;
        seat.locksBy = seat.usualBet;
        seat.totalBet = std::max(seat.totalBet, seat.usualBet);  // the last spin there may have been a beginner's
      }
      machine.GrantFreeSpins(seat, {static_cast<int>(prize["num"].Int())});
      // An empty object and not null, or Serve would not store the free spins.
      return Json::Object{};
    });
  });

  casino.OnDesign(
      "managerDesignUnity/bigWinPopupDesign",
      Json::Object{{"totalAnimationDuration", 9}, {"megaWinPercentage", 0.3}, {"dovededoWinPercentage", 0.62}});
  casino.On("admin_scripted_spin", [dealer](const Json& question, Player& player) {
    dealer->TakeScriptedSpin(question, player);
    return Json::Object{};  // the next choice waits for it
  });
  casino.On("slot_game_unload", [&casino] { casino.TellNews("machine left"); });
  casino.OnLogin([](Json& login, Player&) {
    At(login, "user/enableBySwitch/EnableBetMemory") = true;
    At(login, "user/enableBySwitch/bets_groups") = true;
  });
}

}  // namespace desk

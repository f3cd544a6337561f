/*
 * Runs four wheels: the daily one with its premium twin, the spin of fortune, the wheel of
 * payments and the big win wheel. The first two build rings of prizes from tables of wedges, scale
 * them by a stake, and draw one prize from each ring. The older two pick one of eight wedges and
 * pay through Stop. What waits to be turned is kept in the player's data, so a spin is bought or
 * given in one request and used in a later one. Each wheel registers its own handlers with the
 * casino.
 */
#include "desk/game/Wheels.h"

#include "desk/game/Gifts.h"
#include "desk/game/Openings.h"
#include "desk/game/Promises.h"
#include "desk/game/Purchases.h"
#include "desk/game/Store.h"
#include "desk/game/Turns.h"
#include "desk/game/slots/HighestLevel.h"
#include "engine/basics/Random.h"

namespace desk {
namespace {

constexpr int Regular = 1, Premium = 2;

// ---- Rings

// What the wedges pay, in usual bets. Those of the premium wheel, which is sold, pay more to a higher VIP rank, as the
// store does.
constexpr int Jackpot = -1, Boost = -2, Envelope = -3, Card = -4;
// The jackpot goes in front of the listed wedges, so it is at index 0, and DailyRings counts its
// further jackpots from there.
const std::vector<int> FreeRing = [] {
  std::vector ring(gifts::DailyWheel.begin(), gifts::DailyWheel.end());
  ring.insert(ring.begin(), Jackpot);
  return ring;
}();
// One list for each ring. Positive numbers are usual bets, negative ones the kinds above.
const std::vector<std::vector<int>> PremiumRings{{Jackpot, 60, 200, 80, 400, 100, 250, 70, 300, 120, 500, 150},
                                                 {100, Boost, 200, Envelope, 300, Boost, 150, Card},
                                                 {100, 400, 200, 600}};

std::int64_t JackpotOf(bool isPremium, std::int64_t bet) {
  return (isPremium ? 5000 : gifts::DailyWheelJackpot) * bet;
}

// The jackpot has no case of its own: it is a bag of coins like the plain wedges, and its amount
// has been worked out by the caller.
Json WedgePrize(int kind, std::int64_t coins) {
  if (kind == Envelope) return EnvelopePrize(13);
  if (kind == Card) return ScratchCardPrize();
  if (kind == Boost) return MultiXPPrize(2, 1);
  return BagPrize(coins);
}

// The percent raises plain wedges but not the jackpot: 20 bets of 1'000 at 150 percent make 30'000
// coins. For the other kinds the product is negative, and WedgePrize ignores it.
Json::List Ring(const std::vector<int>& wedges, bool isPremium, std::int64_t bet, int percent = 100) {
  Json::List prizes;
  for (int bets : wedges) {
    std::int64_t coins = bets == Jackpot ? JackpotOf(isPremium, bet) : bets * bet * percent / 100;
    Json prize = WedgePrize(bets, coins);
    // The index is taken before the prize is added, so it counts from 0. A premium wedge of 250
    // bets gets icon 2; the clamp keeps the negative kinds at 0 and large wedges at 5.
    At(prize, "wheelData") = Json::Object{{"index", prizes.size()},
                                          {"isJackpot", bets == Jackpot},
                                          {"coinsIconID", std::clamp(bets / (isPremium ? 100 : 10), 0, 5)}};
    prizes.push_back(prize);
  }
  return prizes;
}

// Works on copies of the tables, as the replacements depend on the player. Both replaced kinds
// become plain wedges of 250 bets, so the number of wedges and their places stay the same.
Json::List Rings(Player& player, bool isPremium, std::int64_t bet) {
  auto rings = isPremium ? PremiumRings : std::vector(1, FreeRing);
  constexpr int Instead = 250;
  bool hasCards = LevelOf(player) >= OpensFor(player, "scratch cards");
  for (auto& ring : rings) {
    if (LevelOf(player) == HighestLevel) std::ranges::replace(ring, Boost, Instead);  // it leads nowhere there
    if (!hasCards) std::ranges::replace(ring, Card, Instead);
  }
  return ListOf(rings, [&](auto& wedges) { return Ring(wedges, isPremium, bet); });
}

// A jackpot has to be drawn twice running.
Json::List Draw(const Json::List& rings) {
  // The second pick stands whatever it is, so a jackpot drawn once may still end as a plain prize.
  // On the premium ring of twelve wedges with one jackpot that makes 1 in 144 if the picks are
  // even. The result has one prize for each ring, in their order.
  return ListOf(rings, [](const Json& ring) {
    const Json& first = engine::Random::Pick(ring.Elements());
    return first["wheelData"]["isJackpot"].Bool() ? engine::Random::Pick(ring.Elements()) : first;
  });
}

// ---- The daily wheel

constexpr std::array DayPercents{100, 120, 150, 200, 250, 300, 500};
// Goes with DayPercents: both are read with the same day, 0 to 6, and must stay equally long,
// since at() throws beyond the end.
constexpr std::array DayJackpots{1, 1, 1, 2, 2, 2, 3};

Json& Today(Player& player) {
  return player["dailyWheel"];
}

// With the login, so that a wheel that is shown pays what it shows also after midnight. One missed day is
// forgiven, and a wheel that wasn't turned waits; so does a premium spin that was paid for.
void BeginDay(Player& player) {
  // A copy, because the object it comes from is replaced below while its old values are still
  // needed.
  const Json last = Today(player);
  std::int64_t date = Now() / Day;
  if (last["date"].Int() == date) return;
  std::int64_t premiumSpins = last["premiumSpins"].Int();
  if (last["premiumSpins"].IsNull())  // of an older file, which has one or none
    premiumSpins = last["isPremiumWheelPurchased"].Bool() && !last["isPremiumWheelCollected"].Bool();
  // A wheel last begun on date 100 with day 3, and turned, has day 4 on date 101 or 102, and day 0
  // from 103 on. If it wasn't turned, it stays at day 3 within that time. The remainder below
  // leads from the seventh day back to the first.
  std::int64_t day = date - last["date"].Int() <= 2 ? last["day"].Int() + last["isDailyWheelCollected"].Bool() : 0;
  Today(player) = Json::Object{{"date", date},
                               {"day", day % std::ssize(DayPercents)},
                               {"isDailyWheelCollected", false},
                               {"isPremiumWheelCollected", false},
                               {"isPremiumWheelPurchased", premiumSpins > 0},
                               {"premiumSpins", premiumSpins},
                               {"endDate", DateText((date + 1) * Day)}};
}

// For the premium wheel it matters whether a spin is already held, so the stake has to be asked
// for before that spin is taken off.
std::int64_t StakeOfToday(Player& player, bool isPremium) {
  if (!isPremium) return BetOf(Today(player), player);
  return PremiumStake(Today(player), player, At(Today(player), "premiumSpins").Int() > 0);
}

// The day's bonus is for the free wheel; the premium one stays at 100 percent.
int PercentOfToday(Player& player, bool isPremium) {
  return isPremium ? 100 : DayPercents.at(At(Today(player), "day").Int());
}

Json::List DailyRings(Player& player, bool isPremium) {
  if (isPremium) return Rings(player, true, StakeOfToday(player, true));
  auto wedges = FreeRing;
  // Index 0 is a jackpot already, so the loop adds the others at every fourth wedge: on day 3
  // there are two, at 0 and 4, on day 6 three, at 0, 4 and 8. The ring needs at least nine wedges
  // for that.
  for (int jackpot = 1; jackpot < DayJackpots.at(At(Today(player), "day").Int()); ++jackpot)
    wedges[4 * jackpot] = Jackpot;
  return Json::List(1, Ring(wedges, false, StakeOfToday(player, false), PercentOfToday(player, false)));
}

// Percents leave here as factors, so 150 becomes 1.5. The stake comes from the same function that
// CollectDailyWheel draws with, so that the wheel shown and the wheel turned agree.
Json DailyWheel(Player& player, bool isPremium) {
  return Json::Object{{"jackpotAmount", JackpotOf(isPremium, StakeOfToday(player, isPremium))},
                      {"dailyWheelOfFortune", Today(player)},
                      {"wheels", DailyRings(player, isPremium)},
                      {"dayMultiplier", PercentOfToday(player, isPremium) / 100.0},
                      {"allDaysMultipliers", ListOf(DayPercents, [&](int percent) { return percent / 100.0; })},
                      {"allDaysJackpotsAmounts", Json::List(DayJackpots.begin(), DayJackpots.end())}};
}

Json CollectDailyWheel(Casino& casino, Player& player, bool isPremium) {
  const char* used = isPremium ? "isPremiumWheelCollected" : "isDailyWheelCollected";
  // Refusals come before anything is changed. Afterwards the wheel is marked as used before its
  // prizes are given, so asking again is refused.
  if (At(Today(player), used).Bool()) return Refusal("this spin is used");
  if (isPremium && !At(Today(player), "isPremiumWheelPurchased").Bool()) return Refusal("this spin is not bought");
  At(Today(player), used) = true;
  const Json::List won = Draw(DailyRings(player, isPremium));
  // Only after the draw, whose stake depends on a premium spin being held. The check keeps the
  // count from going below zero.
  if (Json& left = At(Today(player), "premiumSpins"); isPremium && left.Int() > 0) Add(left, -1);
  player["lastWheelWin"] = won;
  GivePrizes(casino, won, "dailyWheel");
  // Answered after the prizes were given, so the balance is read last.
  return Json::Object{{"prizesData", won},
                      {"totalWin", CoinsIn(won)},
                      {"currentVoracoins", Coins(player)},
                      {"dayMultiplier", PercentOfToday(player, isPremium) / 100.0}};
}

void AnswerDailyWheel(Casino& casino) {
  casino.OnLogin([&casino](Json& answer, Player& player) {
    // Has to come first: the answer below copies today's wheel, which would otherwise still be
    // that of an earlier day.
    BeginDay(player);
    At(answer, "user/enableBySwitch/dailyWheelOfFortune") = casino.IsOpen("daily wheel");
    At(answer, "user/dailyWheel") = Today(player);
    At(answer, "IAPManager/deilyFortuneWheelPreumium") = Product(499);
  });
  // The handlers capture isPremium by value, since they are called long after this loop has ended.
  for (bool isPremium : {false, true}) {
    std::string wheel = isPremium ? "premium_daily_wheel" : "daily_wheel";
    casino.On("vorastore/get_" + wheel, [=](Player& player) { return DailyWheel(player, isPremium); });
    casino.On("vorastore/collect_" + wheel,
              [=, &casino](Player& player) { return CollectDailyWheel(casino, player, isPremium); });
  }
  // The game knows of one. Who has paid for more finds the next on another day's wheel.
  OnPurchase(casino, "buyMegaWheel", [](Purchase&, Player& player) {
    // Clearing the collected mark lets somebody who has used today's premium spin buy and turn
    // another on the same day.
    Add(At(Today(player), "premiumSpins"), 1);
    At(Today(player), "isPremiumWheelPurchased") = true;
    At(Today(player), "isPremiumWheelCollected") = false;
  });
}

// ---- The spin of fortune

constexpr int PremiumSpinItem = 2402;

std::string IdOf(int kind) {
  // Any kind but Premium counts as regular. These ids are keys in the player's data as well as
  // names in the answers, so a change would lose the spins that wait.
  return kind == Premium ? "premium" : "regular";
}

// Gives a reference, through which callers add spins and take them off.
Json& SpinsOf(Player& player, int kind) {
  return At(player["fortuneSpins"], IdOf(kind));
}

// Each kind has its own entry in "fortuneWheels", which CollectSpin empties once the wheel was
// turned.
std::int64_t StakeOfWheel(Player& player, int kind) {
  bool isHeld = SpinsOf(player, kind).Int() > 0;
  Json& wheel = At(player["fortuneWheels"], IdOf(kind));
  return kind == Premium ? PremiumStake(wheel, player, isHeld) : BetOf(wheel, player);
}

// Wraps each ring in an object of its own, unlike the daily wheel, which sends the plain lists. It
// can also be asked for a kind of which no spin is left, to put that wheel on offer.
Json NextWheel(Player& player, int kind) {
  Json::List rings = ListOf(Rings(player, kind == Premium, StakeOfWheel(player, kind)), [&](const Json& ring) {
    return Json::Object{{"availablePrizesData", ring}};
  });
  Json::Object wheel{{"wheelOfFortuneId", IdOf(kind)},
                     {"clientWheelId", kind},
                     {"spinsAvailable", SpinsOf(player, kind).Int()},
                     {"jackpotAmount", JackpotOf(kind == Premium, StakeOfWheel(player, kind))}};
  return Json::Object{{"wheelOfFortune", wheel}, {"wheelsPrizes", rings}};
}

Json AllWheels(Player& player) {
  Json answer = Json::Object{{"wheelsOfFortune", Json::List{}}, {"totalSpinsAvailable", 0}};
  // The order matters: each kind with spins overwrites "nextWheelOfFortune", so the regular wheel
  // comes first when both wait. With 2 premium and 3 regular spins the total is 5 and the regular
  // wheel is next. Without spins that member is missing.
  for (int kind : {Premium, Regular}) {
    std::int64_t spins = SpinsOf(player, kind).Int();
    if (spins < 1) continue;
    Append(At(answer, "wheelsOfFortune"), Json::Object{{"wheelOfFortuneId", IdOf(kind)}, {"spinsAvailable", spins}});
    Add(At(answer, "totalSpinsAvailable"), spins);
    At(answer, "nextWheelOfFortune") = NextWheel(player, kind);
  }
  return answer;
}

// After the last regular spin a premium one is on offer.
Json CollectSpin(Casino& casino, const Json& question, Player& player) {
  // An id that is unknown means the regular wheel, which is still refused when it has no spins.
  int kind = question["wheelOfFortuneId"].Text() == IdOf(Premium) ? Premium : Regular;
  if (SpinsOf(player, kind).Int() < 1) return Refusal("no spin of this wheel is left");
  // Drawn while the spin is still held and the wheel's entry is still there, as the stake rests on
  // both. The lines below then take the spin and empty the entry, before AllWheels describes what
  // comes next.
  const Json::List won = Draw(Rings(player, kind == Premium, StakeOfWheel(player, kind)));
  Add(SpinsOf(player, kind), -1);
  At(player["fortuneWheels"], IdOf(kind)) = Json();  // the next one begins
  const Json::List messages = SendPrizes(casino, won, "spinOfFortune");
  player["lastWheelWin"] = messages;
  Json answer = AllWheels(player);
  At(answer, "prizesData") = messages;
  // The total covers both kinds, so nothing is offered for sale while a premium spin still waits.
  // AllWheels has left the next wheel out in this case, and it is filled in here.
  if (kind == Regular && At(answer, "totalSpinsAvailable").Int() == 0) {
    At(answer, "nextWheelOfFortune") = NextWheel(player, Premium);
    At(answer, "nextWheelPaymentData") = StoreObject(casino, PremiumSpinItem);
  }
  return answer;
}

void AnswerSpinOfFortune(Casino& casino) {
  casino.OnDocument("coin package", [&casino](Json& package, Player&) {
    constexpr int WithWheel = 1999;
    // The price has to match exactly, so packages that cost more don't bring a wheel.
    if (package["cents"].Int() == WithWheel && casino.MayInterrupt("wheel in store"))
      Append(At(package, "availablePrizesData"), WheelPrize(Regular));
  });
  casino.OnLogin([](Json& answer, Player& player) {
    At(answer, "user/enableBySwitch/spinOfFortune") = true;
    At(answer, "user/wheelsOfFortune") = AllWheels(player)["wheelsOfFortune"];
  });
  // The kind comes from the message itself. One without an amount, or with less than 1, still
  // counts as one spin.
  OnPrize(casino, WheelGift, [](const Json& message, Player& player) {
    Add(SpinsOf(player, static_cast<int>(message["clientWheelId"].Int())),
        std::max<std::int64_t>(message["amountOfItems"].Int(), 1));
  });
  // The level only leaves a mark, at 10, 20, 30 and so on. The wheel is sent by the spin handler
  // below, when the features' turns allow it.
  casino.OnNews("level up", [](const Json& news, Player& player) {
    if (news["level"].Int() % 10 == 0) player["hasLevelsWheel"] = true;
  });
  casino.OnSpin([&casino](Spin&, Player& player) {  // such a level brings much else
    // HasTurn comes last because it takes the turn when it says yes. Asked earlier, it would use
    // up turns for players who have no wheel to get.
    if (!player["hasLevelsWheel"].Bool() || !casino.MayInterrupt("spin of fortune") || !HasTurn(casino)) return;
    player["hasLevelsWheel"] = false;
    SendPrizes(casino, {WheelPrize(Regular)}, "levelUp");
  });
  SellStoreItem(casino, {.id = PremiumSpinItem, .name = "premium spin", .cents = 499, .prizes = {WheelPrize(Premium)}});
  casino.On("vorastore/get_all_wheels_of_fortune", AllWheels);
  casino.On("vorastore/collect_wheel_of_fortune", CollectSpin);
}

// ---- The older wheels: eight wedges each, against the clock from the top

constexpr std::array Percents{10, 50, 20, 100, 15, 75, 25, 200};
// Like Percents it needs eight entries, because Stop gives each wedge 45 degrees.
constexpr std::array StarFactors{2, 5, 3, 10, 2, 4, 3, 7};
constexpr int Riches = 2, TimesRicher = 5;

// Pays the win and tells the game where to stop, after five full turns: wedge 3 is at 1'800 + 135
// = 1'935 degrees.
Json Stop(Player& player, std::int64_t wedge, std::int64_t win) {
  return Won(player, win, {{"deg", 5 * 360 + wedge * 45}, {"win", win}});
}

// Empty when no wheel waits, which is also what the login then tells the game.
Json PaymentsWheel(Player& player) {
  if (!player.Has("wheelOfPayments")) return {};
  return Json::Object{{"wopPrize", player["wheelOfPayments"]},
                      {"percents", Json::List(Percents.begin(), Percents.end())}};
}

void AnswerWheelOfPayments(Casino& casino) {
  casino.OnLogin([](Json& answer, Player& player) { At(answer, "user/WOP") = PaymentsWheel(player); });
  OnPurchase(casino, "*", [&casino](Purchase& purchase, Player& player) {
    // Only sales of at least 9.99 bring the wheel, not packages of the store. Whoever buys again
    // before turning it keeps one wheel, with the coins of both purchases added up.
    bool isSale = purchase.item["type"].Text() == "popup";
    if (!isSale || purchase.cents < 999 || !casino.MayInterrupt("wheel of payments")) return;
    Add(player["wheelOfPayments"], purchase.answer["buycoins"].Int());
    At(purchase.answer, "wheelOfPayment") = PaymentsWheel(player);
  });
  TellAgain(casino, "wheelOfPayment", PaymentsWheel);
  casino.OnGivenOnce("spin_wheel_of_payment", [](Player& player) {
    if (!player.Has("wheelOfPayments")) return Json();
    auto wedge = engine::Random::Int(0, std::ssize(Percents));
    // The bought coins are the base and stay with the player: after 1'500'000 coins, wedge 5 with
    // its 75 percent pays 1'125'000 on top. The sum is read here, before it is forgotten below.
    Json result = Stop(player, wedge, player["wheelOfPayments"].Int() * Percents[wedge] / 100);
    At(result, "winPercent") = Percents[wedge];
    player.Forget("wheelOfPayments");
    return result;
  });
}

// Several may wait. The game shows the one that it was told of last.
Json::List& BigWinWheels(Player& player) {
  Json::List& wheels = player["bigWinWheels"].MakeList();
  if (player.Has("bigWinWheel")) wheels.push_back(player["bigWinWheel"]);  // of an older file, which has one
  player.Forget("bigWinWheel");
  return wheels;
}

// The last in the list is the newest. It is given as a copy, which stays valid when the list
// changes.
Json NextBigWinWheel(Player& player) {
  return BigWinWheels(player).empty() ? Json() : BigWinWheels(player).back();
}

void AnswerBigWinWheel(Casino& casino) {
  casino.OnSpin([](Spin& spin, Player& player) {
    if (spin.isBigWin) player["lastBigWin"] = spin.win;
  });
  casino.OnLogin([](Json& answer, Player& player) {
    for (int type : {1, Riches})
      Append(
          At(answer, "IAPManager/wheelOfFortune"),
          Json::Object{{"type", "buyWheelOfFortune"}, {"WofType", type}, {"IAP", Product(type == Riches ? 999 : 299)}});
    At(answer, "user/wheelOfFortune") = NextBigWinWheel(player);
  });
  OnPurchase(casino, "buyWheelOfFortune", [](Purchase& purchase, Player& player) {
    // The last big win sets the prize, but never less than ten usual bets of the player's level,
    // which also serves those who haven't had a big win yet.
    std::int64_t prize = std::max(player["lastBigWin"].Int(), 10 * UsualBet(LevelOf(player)));
    At(purchase.answer, "wheelOfFortune") = GiveBigWinWheel(player, int(purchase.item["WofType"].Int()), prize);
  });
  TellAgain(casino, "wheelOfFortune", NextBigWinWheel);
  casino.OnGivenOnce("spin_wheel_of_fortune", [](Player& player) {
    const Json wheel = NextBigWinWheel(player);
    if (wheel.IsNull()) return Json();
    // Takes off the same wheel that was copied above; an older one, if there is any, becomes the
    // next.
    BigWinWheels(player).pop_back();
    auto wedge = engine::Random::Int(0, std::ssize(StarFactors));
    // The richer type pays five times as much: wedge 3 gives 10 * 5 = 50, so a wheel of 1'000 pays
    // 50'000. Despite its name, "wofMaxPrize" is the base that is multiplied.
    int factor = StarFactors[wedge] * (wheel["wheelType"].Int() == Riches ? TimesRicher : 1);
    Json result = Stop(player, wedge, wheel["wofMaxPrize"].Int() * factor);
    return With(result, {{"multiplier", factor}, {"vipMultiplier", 1}});
  });
}

}  // namespace

// What was just added is the last in the list, so the answer describes this new wheel even when
// others wait.
Json GiveBigWinWheel(Player& player, int type, std::int64_t prize) {
  BigWinWheels(player).push_back(Json::Object{{"wheelType", type}, {"wofMaxPrize", prize}});
  return NextBigWinWheel(player);
}

void AnswerWheels(Casino& casino) {
  AnswerDailyWheel(casino);
  AnswerSpinOfFortune(casino);
  AnswerWheelOfPayments(casino);
  AnswerBigWinWheel(casino);
}

}  // namespace desk

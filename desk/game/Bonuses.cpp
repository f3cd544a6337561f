// The hourly and the daily bonus.
#include <numeric>

#include "desk/game/Gifts.h"
#include "desk/game/Purchases.h"
#include "desk/game/Vip.h"

namespace desk {
namespace {

// ---- Each hour

// Every third bonus has a gift with it.
Json::List ExtraPrize(Casino& casino, Player& player) {
  if (player["hourlyBonusesTaken"].Int() % 3 != 2 || !casino.MayInterrupt("hourly extra")) return {};
  return {BoostOr(player, With(EnvelopePrize(11), {{"giftTypeUi", 1}}))};  // an envelope is shown as a gift
}

// Whoever buys coins, in the store or on sale, has a booster for a day more, which doubles it.
Json Power(Player& player) {
  constexpr int Hours = 24;
  return Json::Object{{"enabled", true}, {"duration", Hours}, {"expirationDate", DateText(player["powerEnds"].Int())}};
}

void AnswerHourlyBonus(Casino& casino) {
  casino.OnLogin([](Json& answer, Player& player) {
    At(answer, "user/hourlyBonus/timeLeft") = TimeTo(player["hourlyBonusDue"]);
    At(answer, "user/voraPower") = Power(player);
    At(answer, "dynamicPopup/managerBoosters/voraPower") = Power(player);
  });
  for (auto* kind : {"buyCoins", "popup"})
    OnPurchase(casino, kind, [](Purchase& purchase, Player& player) {
      player["powerEnds"] = std::max(player["powerEnds"].Int(), Now()) + Day;
      At(purchase.answer, "voraPower") = Power(player);
    });
  TellAgain(casino, "voraPower", Power);
  casino.On("vorastore/check_user_bonus", [&casino](Player& player) {
    return Json::Object{{"name", "HourlyBonus"},
                        {"timeLeft", TimeTo(player["hourlyBonusDue"])},
                        {"bonusAmount", LevelInfo(player, LevelOf(player))["HourlyBonus"]},
                        {"availablePrizes", ExtraPrize(casino, player)}};
  });
  casino.On("vorastore/collect_user_bonus", [&casino](Player& player) -> Json {
    if (auto left = TimeTo(player["hourlyBonusDue"]))
      return With(Refusal("the bonus is not due"), {{"isSucceeded", false}, {"timeLeft", left}});
    std::int64_t bonus =
        (player["powerEnds"].Int() > Now() ? 2 : 1) * LevelInfo(player, LevelOf(player))["HourlyBonus"].Int();
    if (auto extra = ExtraPrize(casino, player); !extra.empty()) SendPrizes(casino, extra, "hourlyBonus");
    Add(player["hourlyBonusesTaken"], 1);
    player["hourlyBonusDue"] = Now() + Hour;
    return With(Collected(player, bonus),
                {{"isSucceeded", true}, {"bonusAmount", bonus}, {"timeLeft", Hour}, {"hours", 1}});
  });
}

// ---- Each day

constexpr int Billionaires = 2;

// Counted from 0; -1 when today's is gone. What the login has offered counts, also after midnight. One missed day is
// forgiven: it may have turned in the middle of an evening.
int DayOnOffer(Player& player) {
  std::int64_t daysSince = player["dailyBonusOffered"].Int() - player["dailyBonusTaken"].Int();
  if (daysSince <= 0) return -1;
  return daysSince <= 2 ? static_cast<int>(player["dailyBonusStreak"].Int() % gifts::DailyBonus.size()) : 0;
}

// Days that were collected keep the sum that was paid, and none of the others falls below what it was.
Json::List AmountsOfTheDays(Player& player) {
  const Json told = player["dailyBonusAmounts"];
  int next = DayOnOffer(player);
  std::int64_t collected = next < 0 ? player["dailyBonusStreak"].Int() : next;
  return ListOf(0, std::ssize(gifts::DailyBonus), [&](std::int64_t day) {
    std::int64_t before = told[static_cast<std::size_t>(day)].Int();
    std::int64_t today = WithRank(player, gifts::DailyBonus[day] * UsualBet(LevelOf(player)));
    return day < collected && before > 0 ? before : std::max(before, today);
  });
}

void AnswerDailyBonus(Casino& casino) {
  casino.OnLogin([&casino](Json& answer, Player& player) {
    if (player["dailyBonusOffered"].Int() != Now() / Day)  // its adverts are new, however lately the last were watched
      for (int index = 0; index < std::ssize(gifts::BesideDailyBonus); ++index)
        player["advertsRestUntil"].MakeObject().erase("daily:" + std::to_string(index));
    player["dailyBonusOffered"] = Now() / Day;
    const Json::List amounts = AmountsOfTheDays(player);
    At(answer, "user/dailyBonus") = casino.MayInterrupt("daily bonus") ? DayOnOffer(player) : -1;
    player["dailyBonusClub"] = At(answer, "user/club/id").Int();
    // Platinum members have all of it without adverts.
    bool isMember = !answer["user"]["platinumClubClientInfo"]["endDateClub"].IsNull();
    player["dailyBonusBeside"] =
        isMember && player["dailyBonusClub"].Int() >= Billionaires
            ? std::reduce(gifts::BesideDailyBonus.begin(), gifts::BesideDailyBonus.end()) * UsualBet(LevelOf(player))
            : 0;
    At(answer, "user/vaultAmount") = amounts.back();
    At(answer, "user/levelInfo/dailyBonus") = player["dailyBonusAmounts"] = amounts;
  });
  casino.On("player/collect_daily_retention", [](Player& player) -> Json {
    int day = DayOnOffer(player);
    if (day < 0) return Refusal("today's bonus was collected");
    player["dailyBonusTaken"] = player["dailyBonusOffered"].Int();
    player["dailyBonusStreak"] = day + 1;
    std::int64_t clubFactor = std::max<std::int64_t>(player["dailyBonusClub"].Int(), 1);
    return Collected(player,
                     clubFactor * player["dailyBonusAmounts"].Elements()[day].Int() + player["dailyBonusBeside"].Int());
  });
}

void AddDailyAdverts(Json& placements, Player& player) {
  constexpr int Rewarded = 0, Gift = 1;
  if (player["dailyBonusClub"].Int() < Billionaires) return;
  for (int index = 0; index < std::ssize(gifts::BesideDailyBonus); ++index)
    Append(placements,
           Json::Object{
               {"placement", "daily:" + std::to_string(index)},
               {"adUnitsID", "desk-rewarded"},
               {"availablePrizes", Json::List{CoinsPrize(gifts::BesideDailyBonus[index] * UsualBet(LevelOf(player)))}},
               {"clientData",
                Json::Object{{"index", index}, {"type", index == 0 ? Gift : Rewarded}, {"openClaimPopup", false}}}});
}

}  // namespace

void AnswerBonuses(Casino& casino) {
  AnswerHourlyBonus(casino);
  AnswerDailyBonus(casino);
  casino.OnDocument("advert placements", AddDailyAdverts);
}

}  // namespace desk

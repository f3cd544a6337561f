// The coin clubs, and the platinum club above them. At a quiet casino only with the switch "clubs".
// A spin or a purchase lifts the player into the club of their balance. Who stays below their club for some spins is
// dropped by the same kind of notice.
#include "desk/game/Promises.h"
#include "desk/game/Purchases.h"
#include "desk/game/Sales.h"

namespace desk {
namespace {

// ---- The coin clubs

struct Club {
  const char* type;
  std::int64_t from, to;
};
constexpr Club Clubs[] = {{"millionaire", 0, 1'000'000'000},
                          {"billionaire", 1'000'000'000, 1'000'000'000'000},
                          {"trillionaire", 1'000'000'000'000, std::numeric_limits<std::int64_t>::max()}};
constexpr int Highest = std::size(Clubs), WelcomeBets = 50, SpinsOfGrace = 25;

// The high rollers sell one that stands for the highest balance.
bool HasPass(Player& player) {
  return player["clubPass"]["ends"].Int() > Now();
}

Json Subscription(Player& player) {
  if (!HasPass(player)) return {};
  return Json::Object{{"id", Highest}, {"endTime", player["clubPass"]["ends"].Int() / Second}};
}

int ClubOfBalance(Player& player) {
  if (HasPass(player)) return Highest;
  int id = Highest;
  while (id > 1 && Coins(player) < Clubs[id - 1].from) --id;
  return id;
}

Json Row(int id) {
  const Club& club = Clubs[id - 1];
  auto benefit = [id](const char* title, int step) {
    return Json::Object{{"title", title}, {"value", std::to_string(100 + step * (id - 1)) + "%"}};
  };
  auto band = [](std::string type, std::int64_t start, std::int64_t end) {
    return Json::Object{
        {"type", type}, {"voraCoinsStart", start}, {"voraCoinsEnd", end}, {"popupKeyUnity", "club_" + type}};
  };
  return Json::Object{
      {"id", id},
      {"type", club.type},
      {"minVoraCoins", club.from},
      {"maxVoraCoins", club.to},
      {"notifications",
       Json::List{band("rise", club.to / 10 * 9, club.to), band("drop", club.from, club.from / 10 * 11)}},
      {"dropNotification", Json::Object{{"popupKeyUnity", "club_left"}}},
      {"clientData", Json::List{benefit("DAILY BONUS", 100), benefit("COIN PACKAGES", 0), benefit("LOBBY BONUS", 50),
                                benefit("MAX BET", 0), benefit("FRIEND GIFTS", 50), benefit("LEVEL UP BONUS", 25)}}};
}

// Each club pays its full welcome once, also when a higher one came first.
std::int64_t Welcome(int id, Player& player) {
  bool isKnown = Holds(player["clubsWelcomed"], id);
  if (!isKnown) Append(player["clubsWelcomed"], id);
  return (isKnown ? 1 : WelcomeBets * id) * UsualBet(LevelOf(player));
}

// The notice; null when the player stays where they are.
Json Move(Player& player) {
  int id = ClubOfBalance(player);
  std::int64_t own = player["club"].Int();
  if (id == own || (id < own && player["spinsBelowClub"].Int() <= SpinsOfGrace)) return {};
  player["spinsBelowClub"] = 0;
  std::int64_t reward = id > own ? Welcome(id, player) : 0;  // without one, nothing is celebrated
  if (HasPass(player)) player["clubBeforePass"] = own;
  player["club"] = id;
  player["bestClub"] = std::max<std::int64_t>(id, player["bestClub"].Int());
  return Json::Object{{"id", id},
                      {"type", Clubs[id - 1].type},
                      {"totalWinAfterUpgradeClub", reward},
                      {"voraCoinsAfterUpgradeClub", Pay(player, reward)},
                      {"voraCoinsStr", CoinsText(player)}};
}

// Who has reached a new club meanwhile is welcomed there with the next spin.
void LeaveBoughtClub(Player& player) {
  int id = ClubOfBalance(player);
  std::int64_t before = player["clubBeforePass"].Int();
  bool isWelcomeDue = before > 0 && id > before && !Holds(player["clubsWelcomed"], id);
  player["club"] = isWelcomeDue ? before : id;
}

// A spin that has pop-ups with a balance of their own leaves it to the next.
void MoveAfterSpin(Spin& spin, Player& player) {
  const Json& answer = spin.answer;
  player["spinsBelowClub"] = ClubOfBalance(player) < player["club"].Int() ? player["spinsBelowClub"].Int() + 1 : 0;
  if (spin.isFree || spin.isBigWin || answer["isBonusGameWin"].Bool() || answer["isFreeSpinsWin"].Int() > 0 ||
      answer["iMoneyCurrent"].Int() != Coins(player))
    return;
  Json notice = Move(player);
  if (notice.IsNull()) return;
  At(spin.answer, "scoreResult/club") = notice;
  At(spin.answer, "scoreResult/iCurrMoney") = Coins(player);
  At(spin.answer, "scoreResult/voraCoinsStr") = CoinsText(player);
}

// At the edges all coins help. Who has fallen far is sold no way back that doesn't lead there.
bool LeadsToClub(const Sale& sale, Player& player) {
  const Club& own = Clubs[std::max<std::int64_t>(player["club"].Int(), 1) - 1];
  return Coins(player) + CoinsOfSale(player, sale.cents.front(), sale.percentMore) >= own.from;
}

void OfferCoinsAtTheEdges(Casino& casino) {
  for (const auto& [key, poster] : std::map<std::string, SalePoster>{
           {"club_rise", {"ALMOST THERE", "Coins for the way up", "blue", "club"}},
           {"club_drop", {"STAY IN THE CLUB", "Keep all your benefits", "green", "club"}},
           {"club_left", {"BACK TO THE CLUB", "Coins for the way back", "red", "club"}}}) {
    Sale sale{.key = key, .poster = poster, .cents = {499}, .more = {{"isDropClubPopup", key == "club_left"}}};
    if (key == "club_left") sale.isOffered = [sale](Player& player) { return LeadsToClub(sale, player); };
    AddSale(casino, sale);
  }
  casino.On("get_popup", [&casino](const Json& question, Player& player) {
    std::string key = question["popupKey"].Text();
    bool isOffered = casino.MayInterrupt("club offers") && !HasPass(player);
    return Json::Object{{"popupKey", key}, {"popup", isOffered ? DescribePopup(casino, key) : Json()}};
  });
}

// What an older file tells in other words: a week that was paid for, and which clubs have paid their welcome.
void TakeOlderFile(Player& player) {
  if (std::int64_t ends = player["trillionairePassEnds"].Int(); ends > Now())
    player["clubPass"] = Json::Object{{"ends", ends}};
  if (player.Has("highestClub"))
    for (auto id = std::max(player["highestClub"].Int(), player["club"].Int()); id > 0; --id)
      Append(player["clubsWelcomed"], id);
  for (auto* key : {"trillionairePassEnds", "highestClub"}) player.Forget(key);
}

// ---- The platinum club: for whoever earns so many VIP points in a week

constexpr int PointsToJoin = 5000, PointsToExtend = 3000, PeriodInDays = 7;

bool IsMember(Player& player) {
  return player["platinumEnds"].Int() > Now();
}

Json Gift(std::int64_t day, Player& player) {
  return CoinsPrize(10 * (day + 2) * player["platinumBet"].Int());
}

// Points beyond the price count for the new week. Of the last one's gifts each could be had until it ended: those that
// are left wait in the inbox.
void BeginPeriod(Casino& casino, Player& player, int price) {
  Json::List left;
  if (player["platinumEnds"].Int() > 0)
    for (auto day = player["platinumGifts"].Int(); day < PeriodInDays; ++day) left.push_back(Gift(day, player));
  SendLetters(casino, left, "Your platinum gifts", "You left this behind, so we kept it for you.");
  player["platinumEnds"] = Now() + PeriodInDays * Day;
  player["platinumPoints"] = std::max<std::int64_t>(player["platinumPoints"].Int() - price, 0);
  player["platinumGifts"] = 0;
  player.Forget("platinumWeekEnds");
}

// There is a week to join, from the first points on. What the game shows of them holds until its next login.
void EndWeekToJoinWhenDue(Player& player) {
  if (!player.Has("platinumWeekEnds") || Now() < player["platinumWeekEnds"].Int()) return;
  player["platinumPoints"] = 0;
  player.Forget("platinumWeekEnds");
}

// One a day, and each after the one before: a claim doesn't say which gift it means.
int GiftsUnlocked(Player& player) {
  if (!IsMember(player)) return 0;
  auto days = PeriodInDays - (player["platinumEnds"].Int() - Now() - 1) / Day;
  return static_cast<int>(std::min<std::int64_t>(days, player["platinumGifts"].Int() + 1));
}

// True when the membership has just ended.
bool EndPeriodWhenDue(Casino& casino, Player& player) {
  if (IsMember(player) || player["platinumEnds"].Int() == 0) return false;
  std::int64_t points = player["platinumPoints"].Int(), ended = player["platinumEnds"].Int();
  bool isExtended = points >= PointsToExtend;
  BeginPeriod(casino, player, PointsToExtend);
  if (isExtended) return false;
  player["platinumEnds"] = 0;
  player["lastPlatinum"] = Json::Object{{"ends", ended}, {"points", points}};
  return true;
}

// A payment of the last week may be approved only after it, and extend the membership all the same. Its own points are
// booked by now.
void CountForLastPeriod(Casino& casino, const Purchase& purchase, Player& player) {
  const Json last = player["lastPlatinum"];
  if (purchase.begun >= last["ends"].Int()) return;
  player.Forget("lastPlatinum");
  Add(player["platinumPoints"], last["points"].Int());
  if (IsMember(player) || player["platinumPoints"].Int() < PointsToExtend) return;
  BeginPeriod(casino, player, PointsToExtend);
  player["hasNewPlatinum"] = true;
}

Json Platinum(Casino& casino, Player& player) {
  bool isDropped = EndPeriodWhenDue(casino, player);
  player["platinumBet"] = UsualBet(LevelOf(player));  // what the gifts promise is paid
  std::int64_t points = player["platinumPoints"].Int();
  Json::List gifts = ListOf(0, PeriodInDays, [&](int day) {
    bool isCollected = day < player["platinumGifts"].Int();
    const Json gift = Gift(day, player);
    return Json::Object{
        {"availablePrizes", Json::List(1, isCollected ? PaidOr(player["platinumDays"], day, gift) : gift)},
        {"isUnlocked", day < GiftsUnlocked(player)},
        {"isCollected", isCollected}};
  });
  bool isExtended = points >= PointsToExtend;  // by then the clock shows the end of the next period
  return Json::Object{
      {"purchaseToJoin", PointsToJoin},
      {"leftPurchaseToJoin", std::max<std::int64_t>(PointsToJoin - points, 0)},
      {"purchaseToExtend", PointsToExtend},
      {"leftPurchaseToExtend", std::max<std::int64_t>(PointsToExtend - points, 0)},
      {"endDateClub",
       IsMember(player) ? Json(DateText(player["platinumEnds"].Int() + isExtended * PeriodInDays * Day)) : Json()},
      {"isDroppedPlatinumClubNow", isDropped},
      {"clubPeriodInDays", PeriodInDays},
      {"dailyBonus", gifts}};
}

void EarnPlatinumPoints(Casino& casino, const Json& news, Player& player) {
  bool isOutside = player["platinumEnds"].Int() == 0;
  if (isOutside && player["platinumWeekEnds"].Int() <= Now()) player["platinumWeekEnds"] = Now() + PeriodInDays * Day;
  Add(player["platinumPoints"], news["points"].Int());
  if (IsMember(player) || player["platinumPoints"].Int() < PointsToJoin) return;
  BeginPeriod(casino, player, PointsToJoin);
  player["hasNewPlatinum"] = true;  // who has joined by a new level hears of it with the next login
}

Json ClaimGift(Casino& casino, Player& player) {
  int day = static_cast<int>(player["platinumGifts"].Int());
  if (day >= GiftsUnlocked(player)) return Refusal("There is no gift to collect");
  Add(player["platinumGifts"], 1);
  KeepPaid(player["platinumDays"], day, Gift(day, player));
  SendPrizes(casino, {Gift(day, player)}, "platinumClub");
  return Json::Object{{"result", Json::Object{{"platinumClubClientInfo", Platinum(casino, player)}}}};
}

}  // namespace

void AnswerClubs(Casino& casino) {
  bool isOpen = casino.MayInterrupt("clubs");
  casino.On("player/get_user_club", [&casino, isOpen](Player& player) {
    player["hasNewPlatinum"] = false;
    if (!isOpen) return Json::Object{{"platinumClubClientInfo", Json()}};
    return Json::Object{{"club", Json::Object{{"id", player["club"]}}},
                        {"currentClubSubscription", Subscription(player)},
                        {"platinumClubClientInfo", Platinum(casino, player)}};
  });
  if (!isOpen) return;

  casino.OnNewPlayer([&casino](Player& player) {
    if (casino.IsOn("platinum")) BeginPeriod(casino, player, 0);
    player["hasNewPlatinum"] = casino.IsOn("platinum") && casino.MayInterrupt("platinum welcome");
  });
  casino.OnLogin([&casino](Json& answer, Player& player) {
    TakeOlderFile(player);
    if (player["club"].IsNull()) player["club"] = ClubOfBalance(player);  // another feature may have looked for it
    At(answer, "user/club/id") = player["bestClub"] = player["club"].Int();
    At(answer, "user/levelInfo") = LevelInfo(player, LevelOf(player));
    EndWeekToJoinWhenDue(player);
    if (HasPass(player)) At(answer, "user/club/currentClubSubscription") = Subscription(player);
    At(answer, "user/platinumClubClientInfo") = Platinum(casino, player);
    At(answer, "user/platinumClubClientInfo/isJoinedPlatinumClubNow") = std::exchange(player["hasNewPlatinum"], false);
    At(answer, "dynamicPopup/managerClubsDataForClient/clubs") = Json::List{Row(1), Row(2), Row(3)};
  });
  casino.AtTheEnd("clubPass", LeaveBoughtClub);
  casino.OnSpin(MoveAfterSpin);
  OnPurchase(casino, "*", [](Casino& casino, Purchase& purchase, Player& player) {
    CountForLastPeriod(casino, purchase, player);
    Json notice = At(purchase.answer, "club") = Move(player);
    casino.TellNews("club bought", notice);
  });
  casino.OnDocument("repeated purchase", [](Json& answer, Player& player) {
    if (answer["club"]["id"].Int() != player["club"].Int()) answer.MakeObject().erase("club");
  });
  casino.OnNews("vip points", EarnPlatinumPoints);
  casino.On("player/collect_platinum_club_daily_reward", ClaimGift);
  OfferCoinsAtTheEdges(casino);
}

}  // namespace desk

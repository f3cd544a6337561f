// Gifts that come by a push or a link, and the friends who follow the player's own links.
#include "desk/game/Gifts.h"
#include "desk/game/Popups.h"
#include "desk/game/Promises.h"

namespace desk {
namespace {

// ---- Coupons: one whose name begins with "daily" pays every two days, any other once ----

constexpr int HoursBetweenDailyCoupons = 48;

// The time of the last payment is kept per coupon name in player["coupons"], and that alone
// decides whether the name pays again. An empty name gets an empty answer and leaves no trace.
Json CollectCoupon(const std::string& coupon, Player& player) {
  if (coupon.empty()) return Json::Object{};
  bool isOneTimeOnly = !coupon.starts_with("daily");
  std::int64_t last = player["coupons"][coupon].Int();
  // What is left of the two days: a coupon paid 47 hours ago has an hour to go, one paid 50 hours
  // ago gives minus two hours and may pay again.
  std::int64_t wait = last + HoursBetweenDailyCoupons * Hour - Now();
  // A time of 0 stands for a name that has never paid, so the first use passes whatever its kind.
  bool pays = last == 0 || (!isOneTimeOnly && wait <= 0);
  Json answer = Json::Object{{"couponRes", Json::Object{{"couponId", coupon},
                                                        {"isSuccess", pays},
                                                        {"isOneTimeOnly", isOneTimeOnly},
                                                        {"title", "Free coins"},
                                                        {"hoursToValidateAgain", HoursBetweenDailyCoupons},
                                                        {"endTime", pays ? 0 : wait}}}};
  if (!pays) return answer;
  // Written only when the coupon pays, so asking too early doesn't make the wait longer.
  player["coupons"].MakeObject()[coupon] = Now();
  // The list's size is read before the letter is appended, so two coupons collected at the same
  // moment still get different ids.
  std::string id = fmt::format("coupon-{}-{}", player["messages"].Size(), Now());
  Append(player["messages"], With(CoinsPrize(25 * UsualBet(LevelOf(player))),
                                  {{"id", id}, {"title", "A gift for you"}, {"date", DateText(Now())}}));
  At(answer, "messages") = player["messages"];
  return answer;
}

// ---- Friends: one joins a minute after each link ----

constexpr int FriendsForGift[] = {1, 3, 6, 12, 20};
constexpr int Gifts = std::size(FriendsForGift);

// Nobody is stored as having joined: the list holds the times at which links were made, and one
// counts once it is a minute old. The number can therefore rise between two requests without any
// write.
int FriendsWhoJoined(Player& player) {
  return static_cast<int>(std::ranges::count_if(player["invitations"].Elements(),
                                                [](const Json& sent) { return sent.Int() + Minute <= Now(); }));
}

// The thresholds ascend, so the count is also the index of the next gift: 7 friends meet 1, 3 and
// 6, which gives 3, and FriendsForGift[3] asks for 12.
int GiftsEarned(Player& player) {
  return static_cast<int>(
      std::ranges::count_if(FriendsForGift, [&](int needed) { return FriendsWhoJoined(player) >= needed; }));
}

Json Gift(int index, Player& player) {
  return CoinsPrize(gifts::FriendWhoJoined * FriendsForGift[index] * BetOf(player["inviteGifts"], player));
}

// The cells of the gifts don't say how many friends each needs.
std::string DescribeNextGift(Player& player) {
  int earned = GiftsEarned(player);
  if (player["inviteGiftsCollected"].Int() < earned) return "Your friends have\nbrought you gifts!";
  // This has to come before the lookup below, which would read past the table once all the gifts
  // are earned.
  if (earned == Gifts) return "All gifts are yours.\nThank you!";
  // With 4 friends two gifts are earned and the third needs 6, so 2 are missing.
  int missing = FriendsForGift[earned] - FriendsWhoJoined(player);
  return missing == 1 ? "One more friend brings\nyour next gift!"
                      : fmt::format("{} more friends bring\nyour next gift!", missing);
}

Json Progress(Player& player) {
  std::int64_t told = player["inviteGifts"]["bet"].Int();  // each look at them tells it anew, but never less
  // Raised before the prizes are listed, because Gift reckons from player["inviteGifts"].
  At(player["inviteGifts"], "bet") = std::max(told, UsualBet(LevelOf(player)));
  std::int64_t collected = player["inviteGiftsCollected"].Int();
  Json::List prizes = ListOf(0, Gifts, [&](int i) { return Json::List(1, Gift(i, player)); });
  // Gifts are collected in order, so one number tells which are taken: those with an index below
  // it.
  Json::List states = ListOf(0, Gifts, [&](int i) {
    return Json::Object{{"isCompleted", i < GiftsEarned(player)}, {"isCollected", i < collected}};
  });
  return Json::Object{{"isSuccess", true},
                      {"subTitle", DescribeNextGift(player)},
                      {"numberOfFriends", std::min(FriendsWhoJoined(player), FriendsForGift[Gifts - 1])},
                      {"rewardsStates", states},
                      {"availablePrizesForClient", prizes},
                      {"isClaimAvailable", collected < GiftsEarned(player)}};
}

Json CollectGifts(Casino& casino, Player& player) {
  // Pays everything between the two counts in one go: with 1 collected and 3 earned, the gifts at
  // index 1 and 2.
  Json::List messages = ListOf(static_cast<int>(player["inviteGiftsCollected"].Int()), GiftsEarned(player),
                               [&](int i) { return GrantPrize(casino, Gift(i, player), "inviteFriends"); });
  if (messages.empty()) return Refusal("There is no gift to collect");
  // Set before Progress is called, so that the answer already shows these gifts as collected.
  player["inviteGiftsCollected"] = GiftsEarned(player);
  return With(Progress(player), {{"readMessageResult", messages}});
}

}  // namespace

void AnswerInvitations(Casino& casino) {
  casino.On("vorastore/collect_notification_gift",
            [](const Json& question, Player& player) { return CollectCoupon(question["gift_coupon"].Text(), player); });

  casino.OnNewPlayer([](Player& player) {
    // These links are a day old and count at once: four friends meet the thresholds 1 and 3, so
    // two gifts are waiting.
    if (player["isVeteran"].Bool()) player["invitations"] = Json::List(4, Now() - Day);
  });
  casino.OnLogin([](Json& answer, Player&) { At(answer, "user/enableBySwitch/inviteFriendsRewards") = true; });
  AddPopup(casino, {.key = "invite_friends",
                    .type = "inviteFriendsReward",
                    .lists = {"rewardsPopups"},
                    .isOffered =
                        [&casino](Player& player) {
                          return MayGreet(casino, "invitations") && Progress(player)["isClaimAvailable"].Bool();
                        },
                    .describe = Progress});
  casino.On("coupon/get_friends_invite_rewards", Progress);
  casino.On("coupon/collect_friends_invite_rewards", CollectGifts);
  casino.On("coupon/create_friend_invite_coupon", [](Player& player) {
    // This entry is what later counts as a friend, a minute from now.
    Append(player["invitations"], Now());
    return Json::Object{{"url", "https://link.voralia.example/?friend_approve=" + player["guid"].Text()}};
  });
}

}  // namespace desk

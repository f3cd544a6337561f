// The season pass. A season lasts four weeks, and its rewards can be claimed for two days more; then the next begins.
// The daily and the extra missions go on meanwhile, but win no crowns. What is complete stays until it is collected,
// with its crowns: after a season's end among the extra missions, since its own are no longer shown.
// A new player joins after the welcome missions. Switch: "season" at a quiet casino, since it opens itself in a
// machine.
#include "desk/game/Gifts.h"
#include "desk/game/Lobby.h"
#include "desk/game/People.h"
#include "desk/game/Promises.h"
#include "desk/game/Purchases.h"
#include "desk/game/Rewards.h"
#include "desk/game/Store.h"
#include "desk/game/Tasks.h"

namespace desk {
namespace {

// The ladder's top is at 20 * 150 = 3'000 crowns, and beyond it each 200 more fill a chest.
constexpr int Rivals = 24, Tiers = 20, CrownsPerTier = 150, CrownsPerBonus = 200;
// Free rewards have the ids 1 to 21, for the tiers 0 to 20. Those of the pass have 101 to 120,
// since its ladder begins at tier 1. Ladder(), Reward() and MayRenew() rely on this.
constexpr int FirstFreeReward = 1, FirstPassReward = 101;  // ids, of the tiers 0 and 1
constexpr int PassPrice = 999, TokenPrice = 99, TokensPerPurchase = 3;
constexpr int Easy = 1, Hard = 2;
constexpr std::int64_t Length = 28 * Day, Grace = 2 * Day, Week = 7 * Day;
// 20 and 68 hours, counted from when the missions are set, not from midnight.
constexpr std::int64_t DailyTime = Day - 4 * Hour, ExtraTime = 3 * Day - 4 * Hour;  // an evening may begin earlier
constexpr const char* Categories[] = {"daily", "missions", "extra"};

// The game collects it by the season's number.
std::string ScoreId(const Json& score) {
  return "season-" + score["seasonCounter"].Text();
}

void OweScore(Player& player, Json score) {
  Json::List prizes = score["availablePrizesData"].Elements();
  prizes.push_back(CoinsPrize(score["totalWin"].Int()));
  Owe(player, "season", With(score, {{"uniqID", ScoreId(score)}}), prizes);
}

// The player's season, brought up to the present. Missions that nobody looks at go on, though their day is over.
class Season {
 public:
  // The order matters. A state has to exist before its end can be read. What is complete among the
  // season's missions has to move to the extra ones before End(), since Begin() writes new
  // missions but carries the extra ones over. The daily and extra missions are set last, so that
  // their sums follow the bet that Begin() may just have stored.
  Season(Casino& casino, Player& player, bool isSeen = true) : _casino(casino), _player(player) {
    if (State().IsNull()) Begin(1);
    if (!IsRunning()) {
      At(State(), "extra") = WithUncollected("missions", State()["extra"].Elements());
      std::erase_if(At(State(), "missions").MakeList(), &Season::IsUncollected);
    }
    // Someone who stays away for months gets one end, not several. The next season begins now and
    // lasts its full four weeks.
    if (Now() >= Get("ends") + Grace) End();
    if (!isSeen) return;
    if (Now() >= Get("dailyEnds")) SetDailyMissions();
    if (Now() >= Get("extraEnds")) SetExtraMissions();
  }

  Json Flags() const {
    return Json::Object{{"isActive", IsRunning()}, {"isEnabled", true}, {"seasonEndDate", DateText(Get("ends"))}};
  }

  // The free rewards rise with the player until they are claimed, and the season's missions until they are done.
  void KeepUp() {
    // In the grace the bet stands still, so the coins of the ranking and of the free rewards stay
    // as they were last reckoned.
    if (!IsRunning()) return;
    At(State(), "bet") = UsualBet(LevelOf(_player));
    for (Json& task : At(State(), "missions").MakeList()) Raise(task);
  }

  Json Describe() const {
    const Json::List free = Ladder(false), premium = Ladder(true);
    // With 520 crowns one is on tier 3 with 70 of 150, which is 46 percent. At the top the bar is
    // full instead of falling back to 0.
    auto inTier = Tier() < Tiers ? Climbed() % CrownsPerTier : CrownsPerTier;
    Json daily = Category("daily", "dailyEnds");
    At(daily, "isPossibleToBuySwapTask") = true;
    return Json::Object{{"seasonCounter", Get("number")},
                        {"seasonGroupId", 0},
                        {"endDateCollectRewards", DateText(Get("ends") + Grace)},
                        {"pointsReward", Get("crowns")},
                        {"tierLevel", Tier()},
                        {"tierCurrentPoints", inTier},
                        {"tierMaxPoints", CrownsPerTier},
                        {"tierLevelPercent", inTier * 100 / CrownsPerTier},
                        {"swapEasyDailyTaskAvailable", Get("tokens")},
                        {"isPremiumChallengesUnlocked", HasPass()},
                        {"notCollectedUnlockedRewardsCounter",
                         std::ranges::count_if(free, Waits) + std::ranges::count_if(premium, Waits) + FullChests()},
                        {"counterCompletedAndNotCollectedTasks", Completed().size()},
                        {"dailyChallenges", daily},
                        {"liveOpsChallenges", Category("extra", "extraEnds")},
                        {"seasonChallenges", Category("missions", "ends")},
                        {"freemiumRewardsByPointsReward", free},
                        {"premiumRewardsByPointsReward", premium},
                        {"infiVoraPassRewards", Bonus()},
                        {"isSeasonResetAvailable", MayRenew()}};
  }

  // ---- Missions

  // The game hears of a mission when it is complete, and at each quarter of its way.
  void Count(const Spin& spin) {
    // The 1 that is added keeps a fresh mission in the same quarter as its first steps. Of 10
    // spins, 10 and 9 left give 40 / 11 = 3 and 36 / 11 = 3, and the game hears of it with 8, 5
    // and 2 left.
    auto quarterOf = [](const Json& task) { return task["numLeft"].Int() * 4 / (task["num"].Int() + 1); };
    Json news;
    for (std::string_view category : Categories) {
      if (category == "missions" && !IsRunning()) continue;
      for (Json& task : At(State(), category).MakeList()) {
        auto quarter = quarterOf(task);
        // The lock has to be tested first, since Advance() already counts the spin. It is tested
        // against the present state: a spin that completes the last easy mission may count for the
        // third daily one as well.
        if (IsLocked(task) || !Advance(task, spin)) continue;
        // The 0 has to be stored. Once the next season runs, the mission would otherwise bring
        // crowns there that were won between the seasons.
        if (task["isComplete"].Bool() && !IsRunning()) At(task, "pointsReward") = 0;
        if (task["isComplete"].Bool() || (news.IsNull() && quarter != quarterOf(task))) news = task;
      }
    }
    if (news.IsNull()) return;
    Json::List told{news};
    bool isComplete = news["isComplete"].Bool();
    if (isComplete)
      std::ranges::copy_if(Completed(), std::back_inserter(told),
                           [&](auto& other) { return other["activityLogID"] != news["activityLogID"]; });
    const char* list = isComplete ? "completedTaskList" : "inProgressTaskList";
    _casino.Push("update_season_challenges_data", Json::Object{{"dailySeasonChallenges", Json::Object{{list, told}}}});
  }

  // The mission is marked as collected while the answer is written, so that the game sees it one
  // last time, and erased afterwards. A second request for it finds nothing and is refused.
  Json CollectMission(const Json& question) {
    for (const char* category : Categories) {
      Json* found = Find(At(State(), category), "activityLogID", question["activityLogID"]);
      if (!found || !(*found)["isComplete"].Bool()) continue;
      At(*found, "isCollectedRewardNow") = true;
      const Json task = *found;
      Add(At(State(), "crowns"), task["pointsReward"].Int());
      // The third daily mission carries a single token as its prize, so the number of prizes is
      // the number of tokens.
      Add(At(State(), "tokens"), std::ssize(task["availablePrizesData"].Elements()));
      const Json season = Describe();
      std::erase(At(State(), category).MakeList(), task);
      return Won(_player, task["reward"].Int(), {{"season", season}});
    }
    return Refusal("There is nothing to collect");
  }

  // An easy Spin mission becomes one of Bet, and a Win or Bet mission becomes one of Spin. Refused
  // are unknown, hard and complete missions, and a player without a token.
  Json ReplaceMission(const Json& question) {
    Json* task = Find(At(State(), "daily"), "activityLogID", question["activityLogID"]);
    if (!task || (*task)["difficulty"].Int() != Easy || (*task)["isComplete"].Bool() || Get("tokens") < 1)
      return Refusal("This mission can't be replaced");
    // Half of what was left to do is to be done for the new one, whatever one bets: each token spares something.
    bool wasSpins = (*task)["id"].Int() == static_cast<int>(MissionKind::Spin);
    std::int64_t own = _player["lastBet"].Int() > 0 ? _player["lastBet"].Int() : Stake();
    // With 20 bets' worth left to win and twice the season's bet as one's own, that is 20 / 2 = 10
    // spins, and (10 + 1) / 2 = 5 are asked for. The larger bet divides here and the smaller one
    // multiplies below, so neither a high nor a low bet makes the new mission longer. At least one
    // spin remains.
    std::int64_t spinsLeft = (*task)["numLeft"].Int() / (wasSpins ? 1 : std::max(own, Stake()));
    std::int64_t spins = std::max<std::int64_t>((spinsLeft + 1) / 2, 1);
    *task = wasSpins ? Mission(MissionKind::Bet, spins * std::min(own, Stake()), 50, Easy)
                     : Mission(MissionKind::Spin, spins, 50, Easy);
    auto index = task - State()["daily"].Elements().data();
    Add(At(State(), "tokens"), -1);
    return Json::Object{{"replacedTaskIndex", index}, {"season", Describe()}};
  }

  // ---- The ladder

  Json Claim(const Json& question) {
    int id = static_cast<int>(question["rewardId"].Int());
    const Json reward = Reward(id);
    if (!Waits(reward)) return Refusal("There is nothing to claim");
    Append(At(State(), "claimed"), id);
    const Json::List& prizes = reward["availablePrizesData"].Elements();
    // What was paid is kept, so the ladder goes on showing it when the bet has risen since.
    KeepPaid(State(), id, prizes);
    SendPrizes(_casino, prizes, "season_inbox_reward");
    return Json::Object{
        {"readMessagesResult", prizes}, {"season", Describe()}, {"showSale", reward["tierLevel"].Int() % 5 == 3}};
  }

  Json CollectBonus(const Json&) {
    auto prizes = TakeChests();
    if (prizes.empty()) return Refusal("There is nothing to collect");
    SendPrizes(_casino, prizes, "season_infi_reward");
    return Json::Object{{"rewardMessages", prizes}, {"season", Describe()}};
  }

  // One pass, one ladder. A second one is for the next.
  void OpenPass() {
    if (HasPass()) return void(At(State(), "hasNextPass") = true);
    // Called for what it does to the state, not for its result. It has to come before hasPass is
    // set, since PassStake() passes that on to PremiumStake().
    PassStake();  // the payment may have taken many levels
    At(State(), "hasPass") = true;
  }

  // Possible when the whole ladder, free and paid, is claimed. The crowns stay, and the new ladder
  // starts from them: renewed at 3'500, its first tier is at 3'650.
  Json Renew(const Json&) {
    if (!MayRenew()) return Refusal("The pass can't be renewed yet");
    SendPrizes(_casino, TakeChests(), "season_inbox_reward");  // else they would be lost
    At(State(), "crownsAtStart") = Get("crowns");
    for (const char* key : {"claimed", "paid", "hasPass"}) At(State(), key) = nullptr;
    // This comes after hasPass is cleared, else OpenPass() would take this one for a second pass
    // and put it aside again.
    if (std::exchange(At(State(), "hasNextPass"), false).Bool()) OpenPass();
    return Describe();
  }

  // ---- The ranking

  // The others gather their crowns evenly over the season. Without any, one has neither rank nor prize.
  Json::List Ranking() const {
    // The start is counted back from the end, so a season with a head start has rivals with a head
    // start too. A day is added, so they have crowns from the first hour. Rival 5 aims at 38'000 /
    // 10 = 3'800 and after 13 days has 14 / 28 of it, 1'900. From the last day on they stand
    // still.
    std::int64_t gone = std::clamp(Now() - (Get("ends") - Length) + Day, Day, Length);
    auto crownsOf = [gone](int rival) { return gone * (38'000 / (5 + rival)) / Length; };
    Json::List ranking = Standings(_player, Get("crowns"), FirstCeleb, Rivals, crownsOf, "pointsReward", "playerRank");
    for (Json& entry : ranking) {
      auto rank = entry["playerRank"].Int();
      bool hasCrowns = entry["pointsReward"].Int() > 0;
      if (!hasCrowns) At(entry, "playerRank") = -1;
      At(entry, "voraCoins") = hasCrowns ? 600 / rank * Stake() : 0;
      if (rank <= 3)
        At(entry, "availablePrizesData") = Json::List{EnvelopePrize(5 - static_cast<int>(rank)), MultiXPPrize(2, 3)};
    }
    return ranking;
  }

 private:
  // The state lives in the player, so a Season can be made anew for each request. Even const
  // methods get it to write on.
  Json& State() const { return _player["season"]; }
  std::int64_t Get(const char* key) const { return State()[key].Int(); }
  std::int64_t Stake() const { return Get("bet"); }
  std::int64_t PassStake() const { return PremiumStake(State(), _player, HasPass()); }
  bool IsRunning() const { return Now() < Get("ends"); }
  bool HasPass() const { return State()["hasPass"].Bool(); }
  std::int64_t Climbed() const { return Get("crowns") - Get("crownsAtStart"); }
  int Tier() const { return static_cast<int>(std::min<std::int64_t>(Climbed() / CrownsPerTier, Tiers)); }
  // That is 21 free rewards and 20 of the pass, so it takes the pass to renew.
  bool MayRenew() const { return IsRunning() && State()["claimed"].Size() == 2 * Tiers + 1; }

  // The number that is kept is of the chests filled in the whole season, not of those taken now.
  // At 3'500 crowns it becomes (3'500 - 3'000) / 200 = 2, and at 3'700 one more is full.
  Json::List TakeChests() {
    auto count = FullChests();
    if (count < 1) return {};
    At(State(), "bonuses") = ChestsFilledBy(Get("crowns"));
    return {CoinsPrize(count * gifts::SeasonChest * Stake()), MultiXPPrize(2, static_cast<int>(count))};
  }

  // A mission that is being collected right now no longer counts, though it is still in its list
  // while CollectMission() describes the season.
  static bool IsUncollected(const Json& task) {
    return task["isComplete"].Bool() && !task["isCollectedRewardNow"].Bool();
  }

  Json::List WithUncollected(const char* category, const Json::List& missions) const {
    Json::List all;
    std::ranges::copy_if(State()[category].Elements(), std::back_inserter(all), &IsUncollected);
    all.insert(all.end(), missions.begin(), missions.end());
    return all;
  }

  void Begin(std::int64_t number) {
    using enum MissionKind;
    bool hasHeadStart = number == 1 && _player["isVeteran"].Bool();
    // A copy, as the state is replaced below. Tier() also has to be asked before that, while it
    // still reads the old crowns.
    Json before = State();
    // Who has bought a pass and climbed no step with it hasn't had it yet.
    bool isPassLeft = before["hasPass"].Bool() && Tier() == 0, hasNextPass = before["hasNextPass"].Bool();
    // What isn't named here is gone with the old season: the claims, what was paid, the chests and
    // the start of the ladder.
    State() = Json::Object{{"number", number},
                           {"ends", Now() + Length - (hasHeadStart ? 3 * Day : 0)},
                           {"crowns", hasHeadStart ? 520 : 0},
                           {"tokens", before["tokens"].Int() + 1},
                           {"hasPass", isPassLeft || hasNextPass},
                           {"hasNextPass", isPassLeft && hasNextPass},
                           {"bet", UsualBet(LevelOf(_player))}};
    for (const char* key : {"daily", "dailyEnds", "extra", "extraEnds"}) At(State(), key) = before[key];
    Json::List missions{Mission(Spin, 300, 250),     Mission(Win, 400 * Stake(), 250), Mission(BigWin, 8, 400),
                        Mission(FreeSpins, 60, 400), Mission(Bet, 900 * Stake(), 400), Mission(Spin, 1000, 500)};
    for (int i : {2, 3}) At(missions[i], "isPremium") = true;
    // In a season of 28 days these two open after one and after two weeks; with the head start
    // after 4 and 11 days.
    At(missions[4], "opens") = Get("ends") - 3 * Week;
    At(missions[5], "opens") = Get("ends") - 2 * Week;
    At(State(), "missions") = missions;
  }

  // What was reached and not claimed is the player's, above all what they have paid for.
  void SendUnclaimed() {
    Json::List prizes = TakeChests();
    for (bool isOfPass : {false, true})
      for (const Json& reward : Ladder(isOfPass))
        if (Waits(reward)) std::ranges::copy(reward["availablePrizesData"].Elements(), std::back_inserter(prizes));
    SendLetters(_casino, prizes, "The season has ended", "You had reached this on its ladder, so here it is.");
  }

  // Letters and ranking are made from the old state, so Begin() has to come last. The rivals have
  // stood still since the season's last day, while crowns that the player collected during the
  // grace still count.
  void End() {
    SendUnclaimed();
    for (const Json& entry : Ranking())
      if (entry["isCurrentPlayer"].Bool() && Get("crowns") > 0)
        OweScore(_player, Json::Object{{"seasonCounter", Get("number")},
                                       {"seasonGroupId", 0},
                                       {"playerRank", entry["playerRank"]},
                                       {"pointsReward", Get("crowns")},
                                       {"totalWin", entry["voraCoins"]},
                                       {"availablePrizesData", entry["availablePrizesData"].Elements()}});
    Begin(Get("number") + 1);
  }

  // 25 crowns go with one bet of coins, so 250 bring 10 bets. Raise() reckons back from this, so
  // the crowns have to stay multiples of 25.
  Json Mission(MissionKind kind, std::int64_t target, int crowns, int difficulty = Hard) const {
    return NewTask(_player, kind, target,
                   {{"difficulty", difficulty}, {"pointsReward", crowns}, {"reward", crowns / 25 * Stake()}});
  }

  // Some open only weeks after they were set. What one has begun to win or to bet stays the sum that it was.
  void Raise(Json& task) const {
    // The old bet isn't stored, but reward / betsPaid gives it back. A Win mission over 400 bets
    // of 1'000 has num 400'000 and reward 10'000, at 250 crowns. When the bet is 2'500, num
    // becomes 400'000 * 10 / 10'000 * 2'500 = 1'000'000, and reward 25'000.
    auto kind = static_cast<MissionKind>(task["id"].Int());
    bool countsCoins = kind == MissionKind::Win || kind == MissionKind::Bet, isBegun = task["numLeft"] != task["num"];
    std::int64_t betsPaid = task["pointsReward"].Int() / 25, reward = task["reward"].Int();
    // Nothing is lowered here. Missions that count coins keep sum and reward once begun, while
    // those that count spins still get the higher reward.
    if (reward >= betsPaid * Stake() || task["isComplete"].Bool() || (countsCoins && isBegun)) return;
    if (countsCoins) {
      const Json raised = NewTask(_player, kind, task["num"].Int() * betsPaid / reward * Stake());
      for (const char* key : {"text", "num", "numLeft"}) At(task, key) = raised[key];
    }
    At(task, "reward") = betsPaid * Stake();
  }

  void SetDailyMissions() {
    KeepUp();
    if (IsRunning()) PremiumStake(State(), _player, false);  // who has the pass rises from day to day, too
    Json last = Mission(MissionKind::Bet, 60 * Stake(), 100);
    At(last, "followsEasyOnes") = true;
    At(last, "availablePrizesData") = Json::List{ItemsPrize(SwapTokenGift)};
    At(State(), "daily") = WithUncollected(
        "daily", {Mission(MissionKind::Spin, 10, 50, Easy), Mission(MissionKind::Win, 20 * Stake(), 50, Easy), last});
    At(State(), "dailyEnds") = Now() + DailyTime;
  }

  void SetExtraMissions() {
    At(State(), "extra") =
        WithUncollected("extra", {Mission(MissionKind::BigWin, 2, 150), Mission(MissionKind::FreeSpins, 15, 150),
                                  Mission(MissionKind::LevelUp, 1, 100)});
    At(State(), "extraEnds") = Now() + ExtraTime;
  }

  // Locks are worked out on a copy each time and not stored, so they open by themselves when their
  // reason is gone.
  Json WithLocks(Json task) const {
    bool isEasyOneOpen = std::ranges::any_of(State()["daily"].Elements(), [](auto& each) {
      return each["difficulty"].Int() == Easy && !each["isComplete"].Bool();
    });
    bool isComplete = task["isComplete"].Bool();
    // Shown as 0, but not stored as 0: an extra mission that is completed once the next season
    // runs brings its crowns there.
    if (!isComplete && !IsRunning()) At(task, "pointsReward") = 0;
    At(task, "disabledByDifficulty") = Json(task["followsEasyOnes"].Bool() && isEasyOneOpen && !isComplete);
    bool isUnderWay = task["numLeft"].Int() < task["num"].Int();  // since before the pass was renewed
    At(task, "isUnlockWithVoraPass") = Json(task["isPremium"].Bool() && !HasPass() && !isUnderWay);
    At(task, "isComingSoon") = Json(Now() < task["opens"].Int());
    At(task, "isPossibleToReplaceTask") = Json(task["difficulty"].Int() == Easy && Get("tokens") > 0);
    return task;
  }

  bool IsLocked(const Json& task) const {
    const Json shown = WithLocks(task);
    return shown["disabledByDifficulty"].Bool() || shown["isUnlockWithVoraPass"].Bool() || shown["isComingSoon"].Bool();
  }

  Json Category(const char* name, const char* ends) const {
    Json::List tasks = ListOf(State()[name].Elements(), [&](const Json& task) { return WithLocks(task); });
    return Json::Object{{"tasksList", tasks}, {"endTime", std::max<std::int64_t>(Get(ends) - Now(), -1)}};
  }

  Json::List Completed() const {
    Json::List tasks;
    for (const char* category : Categories)
      for (const Json& task : State()[category].Elements())
        if (IsUncollected(task)) tasks.push_back(task);
    return tasks;
  }

  Json::List Prizes(int tier, bool isOfPass) const {
    // Claws at the tiers 5 and 13, tokens at 2, 6, 10, 14 and 18, envelopes at 4, 12 and 20; the
    // other tiers bring coins, from 3 bets at tier 0 to 22 at tier 19.
    if (!isOfPass)
      return {tier % 8 == 5   ? ClawPrize(1 + tier / 8)
              : tier % 4 == 2 ? ItemsPrize(SwapTokenGift)
              : tier % 8 == 4 ? EnvelopePrize(1 + tier / 8)
                              : CoinsPrize((3 + tier) * Stake())};
    if (tier == Tiers) return {BagPrize(1000 * PassStake()), EnvelopePrize(5), EnvelopePrize(4), MultiXPPrize(2, 12)};
    if (tier % 5 == 0) return {EnvelopePrize(4), BagPrize(10 * tier * PassStake())};
    if (tier % 5 == 2) return {EnvelopePrize(3)};
    Json bag = BagPrize((20 + 5 * tier) * PassStake());
    if (tier % 5 == 4) return {BoostOr(_player, EnvelopePrize(11), 2), bag};
    return {bag};
  }

  Json::List Ladder(bool isOfPass) const {
    // The flag serves as the first tier, too: false is 0 and true is 1.
    return ListOf(isOfPass, Tiers + 1,
                  [&](int tier) { return Reward(isOfPass ? FirstPassReward + tier - 1 : FirstFreeReward + tier); });
  }

  static bool Waits(const Json& reward) { return reward["isUnlocked"].Bool() && !reward["isCollected"].Bool(); }

  // Null: there is no such reward.
  Json Reward(int id) const {
    // 104 is tier 4 of the pass and 5 is the free tier 4. The ids 22 to 100 give a tier above 20,
    // and so null.
    bool isOfPass = id >= FirstPassReward;
    int tier = isOfPass ? id - FirstPassReward + 1 : id - FirstFreeReward;
    if (tier < 0 || tier > Tiers) return {};
    return Json::Object{{"id", id},
                        {"tierLevel", tier},
                        {"pointsReward", Get("crownsAtStart") + tier * CrownsPerTier},
                        {"isFinalReward", tier == Tiers},
                        {"isUnlocked", tier <= Tier() && (HasPass() || !isOfPass)},
                        {"isCollected", Holds(State()["claimed"], id)},
                        {"availablePrizesData", PaidOr(State(), id, Prizes(tier, isOfPass))}};
  }

  // Whoever has been at the top once goes on filling chests, also while climbing a new ladder.
  static std::int64_t CrownsForChests(std::int64_t crowns) {
    return std::max<std::int64_t>(crowns - Tiers * CrownsPerTier, 0);
  }
  static std::int64_t ChestsFilledBy(std::int64_t crowns) { return CrownsForChests(crowns) / CrownsPerBonus; }
  // A renewal takes all of them. Older files have forgotten how many that were.
  std::int64_t FullChests() const {
    return ChestsFilledBy(Get("crowns")) - std::max(Get("bonuses"), ChestsFilledBy(Get("crownsAtStart")));
  }

  Json Bonus() const {
    auto begun = CrownsForChests(Get("crowns")) % CrownsPerBonus;
    return Json::Object{{"pointsInCurrentRepetition", begun},
                        {"percentInCurrentRepetition", begun * 100 / CrownsPerBonus},
                        {"maxPointsInRepetition", CrownsPerBonus},
                        {"availableRewardsToCollect", FullChests()}};
  }

  Casino& _casino;
  Player& _player;
};

// Needs no Season, since the prizes were put aside and outlast the next one's beginning. The coins
// are paid as one sum through Won(), the other prizes are granted one by one.
Json CollectScore(Casino& casino, const Json& question, Player& player) {
  const Json::List prizes = TakeOwed(player, ScoreId(question));
  if (prizes.empty()) return Refusal("There is nothing to collect");
  Json::List messages;
  for (const Json& prize : prizes)
    if (prize["voraCoins"].IsNull()) messages.push_back(GrantPrize(casino, prize, "season_ranking_reward"));
  return Won(player, CoinsIn(prizes), {{"messageResult", messages}});
}

void Sell(Casino& casino) {
  casino.OnLogin([](Json& answer, Player&) {
    At(answer, "IAPManager/seasonPrice") =
        Json::Object{{"swapToken", Product(TokenPrice)},
                     {"voraPass", Json::List{Json::Object{{"id", 1}, {"IAP", Product(PassPrice)}}}}};
  });
  // Making the Season first settles what is overdue, so a pass that is paid after the grace opens
  // on the new ladder.
  OnPurchase(casino, "voraPass", [](Casino& casino, Player& player) { Season(casino, player).OpenPass(); });
  OnPurchase(casino, "swapChallenges", [](Player& player) { Add(At(player["season"], "tokens"), TokensPerPurchase); });
  OnPrize(casino, SwapTokenGift, [](const Json& message, Player& player) {
    // Without this test a state with nothing but tokens would come into being, and the constructor
    // would take it for a season that has begun.
    if (player.Has("season")) Add(At(player["season"], "tokens"), message["amountOfItems"].Int());
  });
}

}  // namespace

void AnswerSeason(Casino& casino) {
  casino.On("season/is_season_challenges_active", [&casino](Player& player) {
    return casino.MayInterrupt("season") ? Json::Object{{"seasonChallenges", Season(casino, player).Flags()}}
                                         : Json::Object{};
  });
  if (!casino.MayInterrupt("season")) return;

  SendUnasked(casino, "MISSIONS_ROYALE");
  casino.OnLogin([&casino](Json& answer, Player& player) {
    At(answer, "user/enableBySwitch/restartVoraPass") = true;
    if (player.Has("welcomeMissions")) return;
    At(answer, "user/seasonChallenges") = Season(casino, player).Flags();
    for (const Json& score : player["seasonScores"].Elements()) OweScore(player, score);  // of an older file
    player.Forget("seasonScores");
    // Asked last, since making the Season above may have ended one and put its score aside.
    At(answer, "user/seasonScore") = Owed(player, "season");
  });
  casino.OnWin([&casino](Spin& spin, Player& player) {
    if (player.Has("season")) Season(casino, player, false).Count(spin);
  });
  Sell(casino);
  OfferLobbyButton(casino, "MISSIONS_ROYALE");

  // Each question registered through this gets a Season of its own, brought up to the present
  // before the method or lambda is called with it.
  auto answer = [&casino](const std::string& name, std::function<Json(Season&, const Json&)> write) {
    casino.On("season/" + name, [&casino, write](const Json& question, Player& player) {
      Season season(casino, player);
      return write(season, question);
    });
  };
  answer("get_season_challenges_data",
         [&casino, hall = ServePicture(casino, "Desk/season_hall")](Season& season, auto&) {
           season.KeepUp();
           Json described = season.Describe();
           if (casino.IsOn("other halls")) At(described, "clientData/mobileMainBg") = hall();
           return described;
         });
  answer("get_season_rankings", [](Season& season, const Json&) {
    return Json::Object{{"updateDate", DateText(Now())}, {"seasonRanking", season.Ranking()}};
  });
  answer("complete_season_task", &Season::CollectMission);
  answer("replace_season_task", &Season::ReplaceMission);
  answer("collect_season_inbox_reward", &Season::Claim);
  answer("collect_season_infi_reward", &Season::CollectBonus);
  answer("restart_vora_pass", &Season::Renew);
  casino.On("season/collect_season_ranking_rewards", CollectScore);
}

}  // namespace desk

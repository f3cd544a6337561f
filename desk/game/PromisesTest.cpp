// A player reads of a prize, and something comes in between: a level, midnight, a long break, a new login, a restart,
// an answer that is asked for twice, the end of it all. What was named must then be had, once.
//
// For a long evening: PROMISE_ROUNDS=3000 PROMISE_SEED=7 desk_tests --gtest_filter='*Promise*'
#include "desk/game/Promises.h"

#include <filesystem>

#include <gmock/gmock.h>

#include "desk/game/Albums.h"
#include "desk/game/Gifts.h"
#include "desk/game/Login.h"
#include "desk/game/Store.h"
#include "desk/game/Vip.h"
#include "desk/game/slots/Dealer.h"
#include "desk/game/slots/HighestLevel.h"
#include "desk/server/GameSocket.h"
#include "engine/basics/Clock.h"
#include "engine/basics/Format.h"
#include "engine/basics/Random.h"

namespace desk {
namespace {

// A variable that is set must hold a number: std::stoi throws on other text, and on an empty one
// too.
int Setting(const char* name, int usual) {
  const char* value = std::getenv(name);
  return value ? std::stoi(value) : usual;
}

// Asks as the game does, and reads the numbers that its screens show.
class Guest {
 public:
  explicit Guest(std::set<std::string> switches, PlayerKind kind = PlayerKind::Veteran)
      : _settings{.player = kind, .switches = std::move(switches), .isQuiet = true},
        _file((std::filesystem::temp_directory_path() / fmt::format("promises-{}", getpid())).string()) {
    engine::Console::SetPrinting(false);
    // Guests of one process share this name, which carries the process id, so what an earlier
    // guest has saved must go before this one begins. Restart keeps the file, as it calls Begin
    // directly.
    std::filesystem::remove(_file);
    Begin();
  }
  ~Guest() {
    Close();
    std::filesystem::remove(_file);
  }

  Json Ask(const std::string& endpoint, Json::Object question = {}) {
    // A question that brings its own number keeps it, which is how AskTwice sends the same one
    // again; otherwise the count goes up by one. The callback has to run inside server->Ask, since
    // the body is parsed right after it. What isn't JSON comes back as null.
    if (question["tse"].IsNull()) question["tse"] = ++_questions;
    std::string body;
    server->Ask({.method = "POST", .path = "/v3/" + endpoint, .body = Json(question).Write()},
                [&](Server::Response response) { body = response.body; });
    return Json::Parse(body).value_or(Json());
  }
  // The first answer gets lost.
  Json AskTwice(const std::string& endpoint, Json::Object question = {}) {
    // Both questions carry this number, say 8 and 8 rather than 8 and 9, so the server can tell a
    // repeated question from a second wish to collect.
    question["tse"] = ++_questions;
    Ask(endpoint, question);
    return Ask(endpoint, question);
  }
  void LogIn() {
    Ask("login/local_login");
    // Kept as it was before the ten seconds pass. What the server does after the login isn't in
    // it, and a test that needs that has to ask again.
    login = Ask("login/finish_login");
    Pass(10);
  }
  void Rise(int level) {
    // The level is written straight into the record, without experience or the news of a level-up.
    // The login after it has the sums of the new level told.
    Player()["level"] = level;
    LogIn();
  }
  void Restart(std::optional<engine::UtcTime> clock = {}) {
    Pass(1);  // by then all is saved
    Close();
    // The clock is set while no server stands, so the new one finds the changed date at its start,
    // as it would after the computer was off. Without a date, the time simply goes on.
    if (clock) time->SetUtc(*clock);
    Begin();
  }
  // Jumps over all but the last ten seconds, and walks those with four frames and one server step
  // a second. Pass(900) is a jump of 890 and ten steps; Pass(1) takes ten seconds as well. What
  // falls due inside the jump is therefore first seen by the server after it.
  void Pass(double seconds) {
    time->Pass(std::max(seconds - 10, 0.));
    for (int i = 0; i < 10; ++i) {
      time->Pass(1);
      for (int frame = 0; frame < 4; ++frame) engine::Clock::BeginFrame();
      server->Step();
    }
  }
  Json Spin(int machine, const std::string& outcome, Json::Object question = {}) {
    // The order matters: the machine is opened first, then the outcome is asked for, and the spin
    // that shall have it comes last.
    Ask("slot/get_slots_game_data", {{"gameId", machine}});
    AskFor(Player(), outcome);
    question["gameId"] = machine;
    // By default this is the usual bet of the level that the player has now, spread over 20 lines.
    // A caller's own totalPay stays.
    if (question["totalPay"].IsNull()) question["totalPay"] = UsualBet(LevelOf(Player()));
    question["lastLine"] = 20;
    return Ask("slot/spin", question);
  }

  desk::Player& Player() { return casino->GetPlayer(); }
  Json& State(const std::string& key) { return Player()[key]; }
  // All that the player has, and what lies in their inbox.
  std::int64_t Wealth() {
    std::int64_t coins = Coins(Player());
    // Letters count with their coins, so a prize that comes by inbox weighs the same as one that
    // is paid at once. Letters with other gifts add nothing.
    for (const Json& letter : State("messages").Elements()) coins += letter["voraCoins"].Int();
    return coins;
  }

  // Begin hands this to engine::Clock. It outlives a restart, so the time goes on from one server
  // to the next.
  std::shared_ptr<engine::TestTime> time = std::make_shared<engine::TestTime>();
  std::unique_ptr<Server> server;
  std::unique_ptr<Casino> casino;
  Json login;

 private:
  void Begin() {
    // The clock is one for the whole process: where a test has two guests, the one that began last
    // has replaced the other's.
    engine::Clock::Replace(time);
    server = std::make_unique<Server>(ServerSettings{.playerFile = _file, .eventVersion = EventVersion});
    // Comes before the casino is made, so that its features start with the right time. A file that
    // was saved under a later date goes on from there.
    server->GetPlayer().GoOnInTime();
    casino = std::make_unique<Casino>(*server, _settings);
    LogIn();
  }
  void Close() {
    server.reset();
    casino.reset();
  }

  CasinoSettings _settings;
  std::string _file;
  std::int64_t _questions = 0;
};

// What the player has won, bought or half done, how much a screen says that it brings, and how it is collected.
struct Promise {
  // Becomes part of the test's name by way of PrintTo, and GoogleTest takes letters, digits and
  // underscores there, but no spaces.
  const char* name;
  std::set<std::string> switches;
  // Brings the player to the point where the prize is due or nearly so, and gives the coins that
  // are named for it. The storm needs more than zero here.
  std::function<std::int64_t(Guest&)> read;
  // Called twice by the storm. The second call must bring no further coin, so it has to cope with
  // finding nothing left.
  std::function<void(Guest&)> collect;
  double ends = 0;  // seconds, after which it must be there at the latest; 0: it has no end
  friend void PrintTo(const Promise& promise, std::ostream* out) { *out << promise.name; }
};

// The row is a reference into `rows` and good for as long as those live; with an answer straight
// from Ask, that is until the end of the statement. No match throws, so that a test can't go on
// with the zeros of an empty row.
const Json& RowOf(const Json& rows, const char* key, const Json& value) {
  for (const Json& row : rows.Elements())
    if (row[key] == value) return row;
  throw std::runtime_error(std::string("no row with this ") + key);
}

void CollectAll(Guest& guest, const Json& results, const std::string& endpoint) {
  // The results come from the guest's last login, which a collect leaves as it was. A second call
  // therefore names the same ids again, and they have to be refused.
  for (const Json& result : results.Elements()) guest.Ask(endpoint, {{"uniqID", result["uniqID"]}});
}

// Somebody has won the last stage of a round, and has yet to go on.
std::int64_t WinRound(Guest& guest, const char* game, int stage, const std::string& family) {
  for (auto [member, value] : {std::pair{"stage", Json(stage)}, {"isWon", true}, {"captain", "anna"}})
    At(guest.State(game), member) = value;
  // The answer names the stage's win and the round's grand prize apart. Neither is collected here,
  // so the event's end owes their sum.
  const Json state = guest.Ask(family + "get_state");
  return state["stageData"]["totalWin"].Int() + state["grandPrize"].Int();
}

// In seconds, as Guest::Pass takes them. Day, Hour and Minute are for sums with Now().
const double Days = 24 * 3600;
// What would take evenings of play is written into the records, for it is the keeping of a prize
// that is tested, not the way to it. `read` and `collect` share nothing but the guest, so what a
// collect must know from the telling is kept in the player's record.
const Promise Promises[] = {
    {.name = "Tournament",
     .switches = {"tournaments"},
     .read =
         [](Guest& guest) {
           At(At(guest.State("tournaments"), "Golden Cup"), "score") = 10'000'000;
           // First place pays its bets times the tournament's own bet. BetOf writes that bet into
           // the record here, so levels that are gained later must leave the sum alone.
           return gifts::Tournament[0].bets * BetOf(At(guest.State("tournaments"), "Golden Cup"), guest.Player());
         },
     .collect =
         [](Guest& guest) {
           // The login after the end brings the result as a pop-up, and the id inside its object
           // is what the collect must name.
           for (const Json& popup : guest.login["dynamicPopup"]["rewardsPopups"].Elements())
             guest.AskTwice("tournaments/collect_tournament_score", {{"uniqID", popup["object"]["uniqID"]}});
         },
     .ends = 700},
    {.name = "ChampionOfTheDay",
     .switches = {"champion"},
     .read =
         [](Guest& guest) {
           At(guest.State("championsDay"), "win") = 1'000'000'000'000'000;
           return guest.Ask("get_champions")["cotdTotalWin"].Int();
         },
     .collect =
         [](Guest& guest) {
           for (const Json& popup : guest.login["dynamicPopup"]["rewardsPopups"].Elements())
             guest.AskTwice("lounge/collect_cotd_score", {{"uniqID", popup["object"]["uniqID"]}});
         },
     .ends = Days},
    {.name = "Squads",
     .switches = {"squads"},
     .read =
         [](Guest& guest) {
           At(guest.State("squads"), "points") = 1'000'000;
           const Json squads = guest.Ask("squads/get_squad_rankings")["squadRanking"];
           return RowOf(squads[0]["ranking"], "isCurrentPlayer", true)["voraCoins"].Int();
         },
     .collect = [](Guest& guest) { guest.AskTwice("squads/collect_squad_rewards"); },
     .ends = 2 * Days},
    {.name = "League",
     .switches = {"league"},
     .read =
         [](Guest& guest) {
           At(guest.State("league"), "points") = 1'000'000;
           const Json ranking = guest.Ask("lounge/get_league_challenges_data")["ranking"];
           return CoinsIn(RowOf(ranking, "name", "Lucky")["availablePrizes"]);
         },
     .collect =
         [](Guest& guest) {
           CollectAll(guest, guest.login["user"]["leagueChallenges"], "lounge/collect_league_challenges_score");
         },
     .ends = 3 * Days},
    {.name = "SeasonsRanking",
     .switches = {"season"},
     .read =
         [](Guest& guest) {
           At(guest.State("season"), "crowns") = 100'000;
           const Json ranking = guest.Ask("season/get_season_rankings")["seasonRanking"];
           return RowOf(ranking, "isCurrentPlayer", true)["voraCoins"].Int();
         },
     .collect =
         [](Guest& guest) {
           for (const Json& score : guest.login["user"]["seasonScore"].Elements())
             guest.AskTwice("season/collect_season_ranking_rewards", {{"seasonCounter", score["seasonCounter"]}});
         },
     .ends = 27 * Days},
    {.name = "SeasonsLadder",
     .switches = {"season"},
     .read =
         [](Guest& guest) {
           const Json season = guest.Ask("season/get_season_challenges_data");
           std::int64_t coins = 0;
           // Counts the free rewards that are reached and not yet taken. Nobody claims them in
           // this scenario, so their sum has to come when the season ends.
           for (const Json& reward : season["freemiumRewardsByPointsReward"].Elements())
             if (reward["isUnlocked"].Bool() && !reward["isCollected"].Bool())
               coins += CoinsIn(reward["availablePrizesData"]);
           return coins;
         },
     .collect = [](Guest&) {},  // what isn't claimed in time comes by itself
     .ends = 27 * Days},
    {.name = "QuestsChest",
     .switches = {"quests"},
     .read =
         [](Guest& guest) {
           auto& stages = At(guest.State("quest"), "stages").MakeList();
           // The first stage is finished and the next one opened by hand. Reading and collecting
           // both go to index 1 of the lobby's list.
           At(stages[0], "completedAll") = true;
           At(stages[1], "isLocked") = false;
           return CoinsIn(guest.Ask("quest_challenges/get_lobby")["stagesData"][1]["availablePrizesData"]);
         },
     .collect =
         [](Guest& guest) {
           guest.AskTwice("quest_challenges/collect_stage_reward", {{"stageIndex", 1}});
         },
     .ends = 7 * Days},
    {.name = "TeamsSeason",
     .switches = {"teams"},
     .read =
         [](Guest& guest) {
           guest.Ask("teams/add_team_member", {{"teamId", "Lucky Llamas"}});
           // The points go to the player's own entry among the members, which is found by guid.
           // The share is then read from the ranking by the same id.
           for (Json& member : At(guest.State("team"), "members").MakeList())
             if (member["guid"] == guest.State("guid")) At(member, "points") = 1'000'000;
           const Json answer = guest.Ask("teams/get_team");
           return CoinsIn(
               RowOf(answer["ranking"]["playersWithRewards"], "userId", guest.State("guid"))["availablePrizes"]);
         },
     .collect =
         [](Guest& guest) {
           // Out of the team before the question: the season's share belongs to the player, and
           // must not hang on the membership.
           guest.Ask("teams/leave_team");
           guest.AskTwice("teams/collect_season_reward");
         },
     .ends = 14 * Days},
    {.name = "HighRollersWeek",
     .switches = {"high rollers"},
     .read =
         [](Guest& guest) {
           // Asked here for its effect alone, since the week's record has to be there before its
           // points can be set. The second question reads the prize.
           guest.Ask("celebleague/send_celeb_league_state_weekly");
           At(At(guest.State("celebs"), "weekly"), "points") = 1'000'000;
           return guest
               .Ask("celebleague/send_celeb_league_state_weekly")["weeklyCelebLeague"]["info"]["prizes"][0]["voracoins"]
               .Int();
         },
     .collect =
         [](Guest& guest) {
           CollectAll(guest, guest.login["user"]["celebLeagueScore"], "celebleague/collect_celeb_league_score");
         },
     .ends = 7 * Days},
    {.name = "PlatinumGift",
     .switches = {"clubs", "platinum"},
     .read =
         [](Guest& guest) {
           // Names the first of the week's gifts only. The others may come by letter as well,
           // which the storm allows, as it asks for at least the named sum.
           return CoinsIn(guest.login["user"]["platinumClubClientInfo"]["dailyBonus"][0]["availablePrizes"]);
         },
     .collect = [](Guest&) {},  // it waits in the inbox
     .ends = 7 * Days},
    {.name = "AlbumsCollection",
     .switches = {"envelopes"},
     .read =
         [](Guest& guest) {
           // Nine stamps, 101 to 109, fill the first collection. Nobody claims its prize, so it
           // has to come by the album's end at the latest.
           for (int stamp = 101; stamp <= 109; ++stamp) SetCountOfStamp(guest.Player(), stamp, 1);
           return guest.Ask("album/get_active_album")["collections"][0]["totalWin"].Int();
         },
     .collect = [](Guest&) {},
     .ends = 60 * Days},
    {.name = "PrivilegeTask",
     .switches = {"high rollers"},
     .read =
         [](Guest& guest) {
           guest.Ask("celebleague/get_celeb_extra_challenges_data");
           At(At(guest.State("celebs"), "privilege"), "isComplete") = true;
           return guest.Ask("celebleague/get_celeb_extra_challenges_data")["tasksList"][0]["reward"].Int();
         },
     .collect =
         [](Guest& guest) {
           const Json task = guest.State("celebs")["privilege"];
           guest.AskTwice("celebleague/collect_celeb_extra_challenges_task_reward",
                          {{"activityLogID", task["activityLogID"]}});
         }},
    {.name = "MazesLastDoor",
     .switches = {"maze"},
     .read = [](Guest& guest) { return WinRound(guest, "keyGame", 4, "lounge/mini_game_"); },
     .collect = [](Guest&) {},
     .ends = 7 * Days},
    {.name = "MapsRound",
     .switches = {"mini game"},
     .read = [](Guest& guest) { return WinRound(guest, "keyGame", 14, "lounge/mini_game_"); },
     .collect = [](Guest&) {},
     .ends = 7 * Days},
    {.name = "FirstMaze",
     .switches = {"maze ftue"},
     .read = [](Guest& guest) { return WinRound(guest, "firstMaze", 2, "lounge/mini_game_ftue_"); },
     .collect = [](Guest&) {},
     .ends = 7 * Days},
    {.name = "LoungesChest",
     .switches = {"lounge"},
     .read =
         [](Guest& guest) {
           constexpr int AllPoints = 50'000, BetsInChest = gifts::LoungeBar.back();
           Json& lounge = guest.State("lounge");
           Json& task = At(lounge, "tasks").MakeList()[0];
           At(task, "isComplete") = true;
           std::int64_t reward = task["Reward"].Int();
           // The bar is left short by just this task's points. The question that counts the task
           // thus fills the bar as well, and the task's reward and the last chest's bets are owed
           // together.
           At(lounge, "points") = AllPoints - task["RewardPoints"].Int();
           return reward + BetsInChest * BetOf(lounge, guest.Player());
         },
     .collect = [](Guest& guest) { guest.AskTwice("challenges/get_extra_challenges_data"); },
     .ends = 6 * Days},
    {.name = "LoungesBonus",
     .switches = {"lounge"},
     .read = [](Guest& guest) { return guest.login["user"]["roomLoungeData"]["roomBonus"]["TotalWin"].Int(); },
     .collect = [](Guest& guest) { guest.AskTwice("challenges/collect_extra_challenges_room_bonus"); }},
    {.name = "InfiniteChallengesBonus",
     .switches = {"infinite challenges"},
     .read = [](Guest& guest) { return guest.Ask("vorastore/check_user_bonus_infi")["reward"].Int(); },
     .collect = [](Guest& guest) { guest.AskTwice("vorastore/collect_user_bonus_infi"); }},
    {.name = "InfiniteChallengesChest",
     .switches = {"infinite challenges"},
     .read =
         [](Guest& guest) {
           guest.Ask("infi_challenges/get_challenges");
           Json& day = guest.State("infinite");
           // One spin then ends the first task, and its points carry the bar on from 999, so that
           // the chest is named and waits to be opened.
           At(At(day, "tasksList").MakeList()[0], "numLeft") = 1;
           At(day, "pointsRewardMainBar") = 999;
           guest.Spin(1101, "nothing");
           return CoinsIn(guest.Ask("infi_challenges/get_challenges")["mainBarRewards"]);
         },
     .collect = [](Guest& guest) { guest.AskTwice("infi_challenges/collect_infi_rewards"); },
     .ends = Days},
    {.name = "PetsTrick",
     .switches = {"pets"},
     .read =
         [](Guest& guest) {
           guest.State("pets") = Json::Object{{"name", "Ember"}, {"level", 5}, {"awakeUntil", Now() + Hour}};
           std::int64_t percent = guest.Ask("pets/get_all_pets")["clientData"]["trick"].Int();
           // Divided first, which rounds down: 5 percent of a win of 1,050 counts as 50, not 52.
           // The storm accepts more than was named, so the rounding can't make it fail.
           return guest.Spin(1101, "big win")["totalWin"].Int() / 100 * percent;
         },
     .collect = [](Guest& guest) { guest.AskTwice("pets/collect_trick"); }},
    {.name = "PetsMission",
     .switches = {"pets"},
     .read =
         [](Guest& guest) {
           const Json missions = guest.Ask("pet_challenges/get_pet_challenges");
           At(At(guest.State("petMissions"), "tasks").MakeList()[0], "isComplete") = true;
           return CoinsIn(missions["tasksList"][0]["availablePrizesData"]);
         },
     .collect =
         [](Guest& guest) {
           const Json task = guest.State("petMissions")["tasks"][0];
           guest.AskTwice("pet_challenges/complete_pet_task", {{"activityLogID", task["activityLogID"]}});
         },
     .ends = 2 * Days},
    {.name = "Chest",
     .switches = {"chests"},
     .read =
         [](Guest& guest) {
           guest.State("spinsWithoutChest") = 59;
           return guest.Spin(1101, "nothing")["retentionBoxChest"]["totalWin"].Int();
         },
     .collect =
         [](Guest& guest) {
           // Five hours go by before the question. They belong to collecting, so the storm's
           // second call sits through them too.
           guest.Pass(5 * 3600);
           guest.AskTwice("vorastore/collect_retention_box");
         }},
    {.name = "StoreBonus",
     .read = [](Guest& guest) { return guest.login["user"]["storeBonus"]["totalWin"].Int(); },
     .collect = [](Guest& guest) { guest.AskTwice("vorastore/collect_store_bonus"); }},
    {.name = "DailyBonus",
     .switches = {"daily bonus"},
     .read =
         [](Guest& guest) {
           const Json& user = guest.login["user"];
           // The login gives the whole row of days, and beside it the index of the one whose turn
           // it is.
           return user["levelInfo"]["dailyBonus"][static_cast<size_t>(user["dailyBonus"].Int())].Int();
         },
     .collect = [](Guest& guest) { guest.AskTwice("player/collect_daily_retention"); }},
    {.name = "HourlyBonus",
     .read = [](Guest& guest) { return guest.login["user"]["levelInfo"]["HourlyBonus"].Int(); },
     .collect = [](Guest& guest) { guest.AskTwice("vorastore/collect_user_bonus"); }},
    {.name = "NewsFeedsBonus",
     .read = [](Guest& guest) { return guest.Ask("vorastore/check_user_bonus_salesfeed")["reward"].Int(); },
     .collect = [](Guest& guest) { guest.AskTwice("vorastore/collect_user_bonus_salesfeed"); }},
    {.name = "VersionBonus",
     .read = [](Guest& guest) { return guest.Ask("vorastore/check_user_bonus_unity")["reward"].Int(); },
     .collect = [](Guest& guest) { guest.AskTwice("vorastore/collect_user_bonus_unity"); }},
    {.name = "WelcomeBack",
     .switches = {"welcome back"},
     .read =
         [](Guest& guest) {
           // The absence is pretended by the date of the last visit. The clock doesn't move for
           // it, so nothing else runs out meanwhile.
           guest.State("lastSeen") = Now() - 8 * Day;
           guest.LogIn();
           return guest.login["user"]["welcomeBackPopup"]["totalWin"].Int();
         },
     .collect = [](Guest& guest) { guest.AskTwice("popup/collect_welcome_back_popup"); }},
    {.name = "FriendWhoJoined",
     .read =
         [](Guest& guest) {
           guest.State("invitations") = Json::List{Now() - Day};
           return CoinsIn(guest.Ask("coupon/get_friends_invite_rewards")["availablePrizesForClient"][0]);
         },
     .collect = [](Guest& guest) { guest.AskTwice("coupon/collect_friends_invite_rewards"); }},
    {.name = "FriendsGift",
     .read =
         [](Guest& guest) { return guest.Ask("coupon/get_inbox")["friendsAndGifts"]["gifts"][0]["giftAmount"].Int(); },
     .collect =
         [](Guest& guest) {
           const Json gift = guest.Ask("coupon/get_inbox")["friendsAndGifts"]["gifts"][0];
           guest.AskTwice("coupon/collect_gift", {{"giftsData", Json::List{Json::Object{{"id", gift["id"]}}}}});
         }},
    {.name = "StorysEnd",
     .read =
         [](Guest& guest) {
           constexpr int LastPage = 15;
           guest.Ask("select_story_difficulty", {{"difficulty", 1}});
           guest.State("storyPage") = LastPage;
           return guest.Ask("get_story")["storyData"]["pages"][LastPage]["totalWin"].Int();
         },
     .collect = [](Guest& guest) { guest.AskTwice("collect_story_finish"); }},
    {.name = "Advert",
     .switches = {"adverts"},
     .read =
         [](Guest& guest) {
           const Json offer = guest.Ask("vorastore/get_ads_item")["adsClientInfo"];
           // Kept with the player, since the offer may be another one by the time of collecting.
           // Being in the record, it outlives a restart too.
           guest.State("advertOffered") = offer["adsItemId"];
           return CoinsIn(RowOf(offer["placements"], "placement", "lobby")["availablePrizes"]);
         },
     .collect =
         [](Guest& guest) {
           guest.AskTwice(
               "vorastore/collect_ads_placement",
               {{"placement", "lobby"}, {"adsItemId", guest.State("advertOffered")}, {"currentAdId", "advert-1"}});
         }},
    {.name = "MissionWonInABonusGame",
     .switches = {"season"},
     .read =
         [](Guest& guest) {
           Json& tasks = At(guest.State("season"), "daily");
           At(tasks.MakeList()[1], "numLeft") = 1;  // "Win ... coins"
           guest.Spin(1101, "bonus");
           // The spin itself may already have finished the mission, so it is set back to one coin
           // short. What completes it then is the bonus game's win.
           At(At(guest.State("season"), "daily").MakeList()[1], "numLeft") = 1;
           At(At(guest.State("season"), "daily").MakeList()[1], "isComplete") = false;
           for (int box = 0; box < 12; ++box)  // until it is over, and pays
             guest.Ask("slot/slots_bonus_game", {{"gameId", 1101}, {"selectedId", box}});
           return guest.State("season")["daily"][1]["reward"].Int();
         },
     .collect =
         [](Guest& guest) {
           // The copy lives as long as the loops do. A collect changes the season's record, and
           // walking through that one directly could lose its place.
           for (const Json season = guest.State("season"); const char* category : {"daily", "extra"})
             for (const Json& task : season[category].Elements())
               if (task["isComplete"].Bool())
                 guest.AskTwice("season/complete_season_task", {{"activityLogID", task["activityLogID"]}});
         }},
};

class PromiseStorm : public testing::TestWithParam<Promise> {
 protected:
  // Gives what has happened.
  std::string LetSomethingHappen(Guest& guest, double ends) {
    // From 7 on nothing happens, so a round may also have quiet stretches.
    auto chance = engine::Random::Int(0, 8, _dice);
    switch (chance) {
      case 0:
        // No login follows, so the game still shows the numbers of the old level while the server
        // already knows the new one. That is when a sum that goes by the level of the moment would
        // differ from the one told.
        guest.State("level") = LevelOf(guest.Player()) + engine::Random::Int(1, 80, _dice);
        return "levels, ";
      case 1:
        guest.Pass(static_cast<double>(engine::Random::Int(1, 900, _dice)));
        return "some minutes, ";
      case 2:
        // A promise without an end isn't put through a whole day, as it gives no time for which it
        // must stand.
        if (ends == 0) return "";
        guest.Pass(Days);
        return "a day, ";
      case 3:
        guest.LogIn();
        return "a login, ";
      case 4:
        guest.Restart();
        return "a restart, ";
      case 5:
        guest.Spin(1101, "nothing");
        return "a spin, ";
      case 6:
        Add(guest.State("vipPoints"), 100'000);
        return "a rank, ";
      default:
        return "";
    }
  }

  // The fixture is made anew for each promise, so each starts from the seed, and one that fails
  // can be run alone with the same dice.
  engine::Random::Generator _dice{static_cast<std::uint64_t>(Setting("PROMISE_SEED", 1))};
};

TEST_P(PromiseStorm, IsKeptWhateverComesInBetween) {
  const Promise& promise = GetParam();
  // The usual 60 rounds shared among 33 promises would be one each, so three are played: veteran,
  // newcomer, veteran. With PROMISE_ROUNDS=3000 it is 90. The first failure ends the loop, as
  // later rounds would only hide its message.
  int rounds = std::max(Setting("PROMISE_ROUNDS", 60) / static_cast<int>(std::size(Promises)), 3);
  for (int round = 0; round < rounds && !HasFailure(); ++round) {
    bool isNewcomer = round % 2 == 1;
    Guest guest(promise.switches, isNewcomer ? PlayerKind::New : PlayerKind::Veteran);
    if (isNewcomer) guest.Rise(25);
    std::int64_t named = promise.read(guest);
    ASSERT_GT(named, 0);
    std::string between;
    // Taken after the telling, since getting there may itself have cost or won coins.
    std::int64_t staked = 0, before = guest.Wealth();
    for (auto happenings = engine::Random::Int(0, 4, _dice); happenings > 0; --happenings) {
      std::int64_t had = guest.Wealth();
      between += LetSomethingHappen(guest, promise.ends);
      // A spin costs its bet, which says nothing about the prize, so that loss is added back
      // below. Where the spin has brought more than it cost, nothing is added.
      if (between.ends_with("a spin, ")) staked += std::max<std::int64_t>(had - guest.Wealth(), 0);
    }
    // Three days beyond the end give whatever closes the event time to do so. The login after it
    // then tells of what was won, and the collect reads its ids from there.
    if (promise.ends > 0) guest.Pass(promise.ends + 3 * Days);
    guest.LogIn();
    promise.collect(guest);
    guest.Pass(20);
    // With 1,000 coins before, a spin that cost 50 and a prize of 300, the player ends at 1,250,
    // and 1,250 - 1,000 + 50 gives the 300. More is accepted, as other gifts may arrive in the
    // meantime.
    std::int64_t got = guest.Wealth() - before + staked;
    EXPECT_GE(got, named) << "round " << round << ", after " << between;
    // Nothing but this second collect lies between the two readings, so here the sums must be
    // equal to the coin.
    promise.collect(guest);
    EXPECT_EQ(guest.Wealth() - before + staked, got) << "paid twice";
  }
}
INSTANTIATE_TEST_SUITE_P(Desk, PromiseStorm, testing::ValuesIn(Promises), testing::PrintToStringParamName());

// ---- Beside coins

TEST(Promise, AMissionThatIsDoneInTimeWinsItsCrownsAfterTheSeasonToo) {
  Guest guest({"season"});
  guest.Ask("season/get_season_challenges_data");
  Json& season = guest.State("season");
  At(At(season, "daily").MakeList()[0], "isComplete") = true;
  // The end is moved into the past with the first mission done but not collected. Its neighbour,
  // still open, is worth no crowns now, while this one keeps its own. The collect is asked for
  // twice and must add them once.
  At(season, "ends") = Now() - Hour;
  std::int64_t before = season["crowns"].Int();
  const Json tasks = guest.Ask("season/get_season_challenges_data")["dailyChallenges"]["tasksList"];
  EXPECT_EQ(tasks[1]["pointsReward"].Int(), 0) << "nobody wins them any more";
  guest.AskTwice("season/complete_season_task", {{"activityLogID", tasks[0]["activityLogID"]}});
  EXPECT_EQ(guest.State("season")["crowns"].Int(), before + tasks[0]["pointsReward"].Int());
  EXPECT_GT(tasks[0]["pointsReward"].Int(), 0);
}

TEST(Promise, APassThatIsPaidForAfterTheSeasonsEndOpensWhatWasReachedOrElseTheNextLadder) {
  for (bool hasReachedSomething : {true, false}) {
    Guest guest({"season"});
    // Moves the season's end to that long ago and asks anew. An hour after it the old season still
    // stands, while after three days the next has begun, so one purchase is seen from both sides.
    auto hasPassAfter = [&](std::int64_t sinceEnd) {
      At(guest.State("season"), "ends") = Now() - sinceEnd;
      return guest.Ask("season/get_season_challenges_data")["isPremiumChallengesUnlocked"].Bool();
    };
    EXPECT_FALSE(hasPassAfter(Hour));
    if (!hasReachedSomething) At(guest.State("season"), "crowns") = 0;
    Json purchase;
    // Sets off what follows a purchase of the pass, without going through a payment.
    guest.casino->AddTo("purchase voraPass", purchase);
    EXPECT_TRUE(hasPassAfter(Hour));
    EXPECT_EQ(hasPassAfter(3 * Day), !hasReachedSomething) << "the next season has begun";
    // With 150 crowns the new ladder has been climbed, so a pass that was carried over is used
    // there and doesn't go on to a third season.
    At(guest.State("season"), "crowns") = 150;
    EXPECT_FALSE(hasPassAfter(3 * Day)) << "and the one after that";
  }
}

TEST(Promise, APassThatOpensNothingBeforeTheSeasonsEndIsForTheNextAndASecondOneForTheNextLadder) {
  Guest guest({"season"});
  auto hasPass = [&] { return guest.Ask("season/get_season_challenges_data")["isPremiumChallengesUnlocked"].Bool(); };
  Json& season = guest.State("season");
  Json purchase;
  At(season, "crowns") = 3000;
  for (int buy = 0; buy < 2; ++buy) guest.casino->AddTo("purchase voraPass", purchase);
  // Free rewards have the ids 1 to 21, those of the pass 101 to 120. With these claimed and two
  // passes bought, the renewal uses the second one. As nothing has been reached on the new ladder
  // by the season's end, that pass goes over to the next.
  for (int tier = 0; tier <= 20; ++tier) Append(At(season, "claimed"), 1 + tier);
  for (int tier = 1; tier <= 20; ++tier) Append(At(season, "claimed"), 100 + tier);
  EXPECT_TRUE(guest.Ask("season/restart_vora_pass")["isPremiumChallengesUnlocked"].Bool()) << "it was in hand";
  At(season, "ends") = Now() - 3 * Day;
  EXPECT_TRUE(hasPass()) << "nobody had climbed anew";
  At(season, "crowns") = 150;
  At(season, "ends") = Now() - 3 * Day;
  EXPECT_FALSE(hasPass());
}

TEST(Promise, ChestsAndMissionsGoOnThoughThePassIsRenewed) {
  Guest guest({"season"});
  Json& season = guest.State("season");
  auto chests = [&] {
    return guest.Ask("season/get_season_challenges_data")["infiVoraPassRewards"]["availableRewardsToCollect"].Int();
  };
  // At 3390 crowns one chest is due. The renewal pays it and puts the ladder back to tier 0, yet
  // the count of chests must remember what was paid: it stays at 0 until the crowns have grown
  // further, and at 3410 another one is due.
  At(season, "crowns") = 3390;
  At(season, "hasPass") = true;
  for (int tier = 0; tier <= 20; ++tier) Append(At(season, "claimed"), 1 + tier);
  for (int tier = 1; tier <= 20; ++tier) Append(At(season, "claimed"), 100 + tier);
  At(At(season, "missions").MakeList()[2], "numLeft") = 1;
  EXPECT_EQ(chests(), 1);
  const Json renewed = guest.Ask("season/restart_vora_pass");
  EXPECT_EQ(renewed["tierLevel"].Int(), 0);
  // The third mission was begun while there was a pass, and stays open without one. The fourth,
  // which nobody has touched, is locked again.
  EXPECT_FALSE(renewed["seasonChallenges"]["tasksList"][2]["isUnlockWithVoraPass"].Bool());
  EXPECT_TRUE(renewed["seasonChallenges"]["tasksList"][3]["isUnlockWithVoraPass"].Bool());
  EXPECT_EQ(chests(), 0) << "it was paid";
  At(season, "bonuses") = nullptr;
  EXPECT_EQ(chests(), 0) << "a renewal of an older file has forgotten it";
  At(season, "crowns") = 3410;
  EXPECT_EQ(chests(), 1);
}

TEST(Promise, TheSeasonsLadderRisesWithItsPlayerAndItsMissionsOutlastTheirDayAtAMachine) {
  Guest guest({"season"}, PlayerKind::New);
  auto lastCoins = [&] {
    const Json season = guest.Ask("season/get_season_challenges_data");
    return CoinsIn(season["freemiumRewardsByPointsReward"][19]["availablePrizesData"]);
  };
  std::int64_t before = lastCoins();
  guest.State("level") = 20;
  // The ladder's coins follow the usual bet, and the sum told before stands for level 2. It is
  // multiplied first and divided after, so that no fraction is lost early.
  EXPECT_EQ(lastCoins(), before * UsualBet(20) / UsualBet(2));

  Json& season = guest.State("season");
  At(At(season, "daily").MakeList()[0], "numLeft") = 1;
  // The day is over, but no screen has asked for a new one, so the spin must still count for the
  // old missions. The question after it brings three new ones and keeps the finished one, four
  // together.
  At(season, "dailyEnds") = Now() - 1;
  guest.Spin(1101, "nothing");
  EXPECT_TRUE(season["daily"][0]["isComplete"].Bool());
  const Json tasks = guest.Ask("season/get_season_challenges_data")["dailyChallenges"]["tasksList"];
  EXPECT_EQ(tasks.Size(), 4u) << "it waits beside those of the new day";
}

TEST(Promise, AStepOfTheStairsThatWasReachedWaitsOverMidnight) {
  Guest guest({"stairs"});
  // Sets how many steps were taken and how many days ago, and asks for one step's pop-up. Two
  // steps taken yesterday leave the third on offer. After a week the stairs begin again, and after
  // three steps they do so on the next day, but not on the same one.
  auto isOffered = [&](std::int64_t taken, std::int64_t daysAgo, const char* step) {
    guest.State("stairs") = Json::Object{{"day", Now() / Day - daysAgo}, {"taken", taken}};
    return guest.Ask("popup/get_multi_popup", {{"popupKeys", Json::List{step}}})["popups"][0]["popupKey"] == step;
  };
  EXPECT_TRUE(isOffered(2, 1, "stairs_3"));
  EXPECT_TRUE(isOffered(2, 7, "stairs_1"));
  EXPECT_FALSE(isOffered(3, 0, "stairs_1"));
  EXPECT_TRUE(isOffered(3, 1, "stairs_1"));
}

TEST(Promise, AHighRollersWeekOfAnOlderFileIsPaidToo) {
  Guest guest({"high rollers"});
  // Such a file knows the week's number and its points, but no bet. The number is that of last
  // week, so a login has to settle it. The second login checks that the result, which nobody has
  // collected, is told again.
  guest.State("celebs") =
      Json::Object{{"weekly", Json::Object{{"number", Now() / (7 * Day) - 1}, {"points", 1'000'000}}}};
  for (int login = 0; login < 2; ++login) guest.LogIn();
  EXPECT_EQ(guest.login["user"]["celebLeagueScore"][0]["rank"].Int(), 1);
}

TEST(Promise, AWeekInTheClubOfAnOlderFileGoesOnAndNoWelcomeIsPaidAgain) {
  Guest guest({"clubs"});
  // The older file keeps the bought week under these names. While it runs the player is shown in
  // club 3, and the sum named with the spin is one usual bet; a welcome would be 100, as in the
  // next test.
  guest.State("club") = 2;
  guest.State("highestClub") = 3;
  guest.State("trillionairePassEnds") = Now() + Day;
  guest.LogIn();
  EXPECT_EQ(guest.login["user"]["club"]["currentClubSubscription"]["id"].Int(), 3);
  const Json club = guest.Spin(1101, "nothing")["scoreResult"]["club"];
  EXPECT_EQ(club["id"].Int(), 3);
  EXPECT_EQ(club["totalWinAfterUpgradeClub"].Int(), UsualBet(LevelOf(guest.Player())));
}

TEST(Promise, WhoReachesAClubDuringABoughtWeekIsWelcomedThereAfterIt) {
  Guest guest({"clubs"});
  SetBalance(guest.Player(), 500'000'000);
  guest.State("club") = 1;
  guest.LogIn();
  auto moveWithSpin = [&] { return guest.Spin(1101, "nothing")["scoreResult"]["club"]; };
  // The bought week has an hour left and puts the player in club 3. Two hours later the balance of
  // 5 billion alone decides: club 2, where the player has not been welcomed yet, and so its 100
  // bets are paid.
  guest.State("clubPass") = Json::Object{{"ends", Now() + Hour}};
  EXPECT_EQ(moveWithSpin()["id"].Int(), 3);
  SetBalance(guest.Player(), 5'000'000'000);
  guest.Pass(2 * 3600);
  const Json club = moveWithSpin();
  EXPECT_EQ(club["id"].Int(), 2);
  EXPECT_EQ(club["totalWinAfterUpgradeClub"].Int(), 100 * UsualBet(LevelOf(guest.Player())));
}

TEST(Promise, TheSharesOfASquadMakeUpItsGrandPrize) {
  Guest guest({"squads"});
  At(guest.State("squads"), "points") = 1'000'000;
  const Json best = guest.Ask("squads/get_squad_rankings")["squadRanking"][0];
  std::int64_t shared = 0;
  for (const Json& player : best["ranking"].Elements()) shared += player["voraCoins"].Int();
  // Shares are whole coins, so their sum may miss the grand prize a little. A five-hundredth of it
  // is allowed.
  EXPECT_NEAR(double(shared), best["grandPrize"].Number(), best["grandPrize"].Number() / 500);
}

TEST(Promise, KeysAreFoundFromTheLeastBetThatIsNamed) {
  for (int percent : {50, 99, 100, 400}) {
    Guest guest({"maze"});
    const std::int64_t bet = UsualBet(LevelOf(guest.Player())) * percent / 100,
                       before = guest.State("keyGame")["keys"].Int();
    guest.Ask("slot/get_slots_game_data", {{"gameId", 1101}});
    Json question = Json::Object{{"lastLine", 20}}, answer;
    for (int spins = 0; spins < 3000; ++spins) {
      // The spins are told to the features directly, without a question to the server, which makes
      // 3,000 of them quick. Half the usual bet must be enough to find keys, and these may be in
      // the game already or still wait in keysFound.
      Spin dealt{1101, bet, 0, false, false, question, answer};
      guest.casino->TellSpin(dealt);
    }
    EXPECT_GT(guest.State("keyGame")["keys"].Int() + guest.State("keysFound").Int(), before) << percent;
  }
}

// The letters bring a round's boost as well, and the next game begins with all tries.
TEST(Promise, AKeyGameThatIsOverHandsOverItsTriesAndBoosts) {
  struct Standing {
    const char *game, *name;
    int stage;
    bool isWon;
    int tries, boosts;
  };
  for (auto [game, name, stage, isWon, tries, boosts] : {Standing{"keyGame", "maze", 2, false, 0, 0},
                                                         {"keyGame", "maze", 5, false, 0, 1},  // at the last sale
                                                         {"keyGame", "map", 3, true, 1, 0},
                                                         {"keyGame", "map", 6, true, 1, 0},
                                                         {"keyGame", "map", 14, true, 0, 1},
                                                         {"firstMaze", "maze", 2, true, 0, 1}}) {
    Guest guest({"key games", "maze ftue"});
    guest.State("keyGameIs") = name;
    // Puts the first maze behind the player, with no keys left, so that it takes no part. Where it
    // is the game in question, the next line overwrites this with the standing from the table, so
    // the order matters.
    guest.State("firstMaze") = Json::Object{{"keys", 0}, {"ends", Now() - Day}};
    guest.State(game) = Json::Object{{"stage", stage}, {"isWon", isWon}, {"keys", 2}, {"ends", Now() - Day}};
    for (int login = 0; login < 2; ++login) {
      guest.LogIn();
      EXPECT_EQ(std::ranges::count_if(guest.State("messages").Elements(),
                                      [](const Json& letter) { return letter["voraCoins"].IsNull(); }),
                boosts);
      // Three keys of the new game, the two that were left, and the tries from the table: a map
      // that was won at stage 3 gives 3 + 2 + 1 = 6. The second login must find the same number,
      // so nothing is handed over twice.
      EXPECT_EQ(guest.State("keyGame")["keys"].Int(), 3 + 2 + tries) << game << " " << name << " " << stage;
    }
  }
}

TEST(Promise, TriesAndRoundsAreThoseOfTheOneKeyGameThatIsOn) {
  Guest guest({"maze ftue", "key games"});
  for (auto [rounds, game] : {std::pair{1u, "firstMaze"}, {3u, "keyGame"}}) {
    guest.LogIn();
    EXPECT_EQ(guest.login["user"]["miniGamesFTUEData"]["available"].Bool(), rounds == 1);
    EXPECT_EQ(guest.login["user"]["miniGamesData"].IsNull(), rounds == 1);
    EXPECT_EQ(guest.Ask("lounge/mini_game_get_not_finished_rounds")["notFinishedRounds"].Size(), rounds);
    std::int64_t before = guest.State(game)["keys"].Int();
    // The gift names no game, so its keys go to the one that is on. That is the first maze until
    // its round is set to 1 at the end of the first turn, and the key game with its three rounds
    // after that.
    SendPrizes(*guest.casino, {Json::Object{{"giftType", 13}, {"amountOfGameKeys", 10}}}, "salePurchase");
    EXPECT_EQ(guest.State(game)["keys"].Int(), before + 10);
    At(guest.State("firstMaze"), "round") = 1;
  }
}

TEST(Promise, NoInfiniteChallengeIsForNothingOnceTheGreatChestIsWon) {
  Guest guest({"infinite challenges"});
  guest.Ask("infi_challenges/get_challenges");
  // Stands for a main bar that is full in its second round; collecting it wins the great chest.
  // From then on tasks give points for the second bar alone, and the first of them, finished by a
  // spin, adds 40.
  At(guest.State("infinite"), "mainBarRound") = 1;
  At(guest.State("infinite"), "isCompletedNowMainBar") = true;
  guest.Ask("infi_challenges/collect_infi_rewards");
  const Json shown = guest.Ask("infi_challenges/get_challenges");
  EXPECT_EQ(shown["tasksList"].Size(), 5u);
  for (auto& task : shown["tasksList"].Elements()) {
    EXPECT_EQ(task["pointsRewardMainBar"].Int(), 0) << "its bar is full";
    EXPECT_GT(task["pointsRewardSecondaryBar"].Int(), 0);
  }
  At(At(guest.State("infinite"), "tasksList").MakeList()[0], "numLeft") = 1;
  guest.Spin(1101, "nothing");
  EXPECT_EQ(guest.State("infinite")["pointsRewardSecondaryBar"].Int(), 40);
}

// Each ends when the next evening may begin, though that be somewhat earlier than the last.
TEST(Promise, WhoPlaysEachEveningFindsAllThatIsNewEachDayAndAfterThreeANewLeague) {
  Guest guest({"chase", "league", "season", "rapid sale"});
  for (int evening = 1; evening <= 3; ++evening) {
    At(guest.State("chase"), "completedAll") = true;
    At(guest.State("season"), "daily") = Json::List{};  // all are done
    EXPECT_EQ(guest.State("league")["counter"].Int(), 1);
    guest.Ask("vorastore/use_store_scratch_bonus", {{"scratchIndex", 0}});
    // Each evening begins 40 minutes earlier than the last, so three of them take about 70 hours
    // rather than 72. What is new each day, or after three days, has to be ready by then.
    guest.Pass(Days - 40 * 60);
    guest.LogIn();
    EXPECT_FALSE(guest.State("chase")["completedAll"].Bool()) << evening;
    EXPECT_EQ(guest.State("season")["daily"].Size(), 3u) << evening;
    EXPECT_EQ(guest.Ask("vorastore/get_store_scratch_bonus")["numberOfAvailableScratches"].Int(), 1) << evening;
    const Json& sale = guest.login["dynamicPopup"]["rapidSales"][0]["object"]["rapidSalePopupData"];
    EXPECT_GT(sale["durationTimeToClose"].Text(), DateText(Now())) << evening;
  }
  EXPECT_EQ(guest.State("league")["counter"].Int(), 2);
}

TEST(Promise, AWeeksEventEndsBeforeTheEveningNotInItsMidst) {
  Guest guest({"quests", "maze"});
  // Twenty minutes short of a full week, when the player may sit down again. Both events must be
  // over by then, or one more evening would be cut in two.
  guest.Pass(7 * Days - 20 * 60);
  for (const char* event : {"quest", "keyGame"}) EXPECT_LT(guest.State(event)["ends"].Int(), Now()) << event;
}

TEST(Promise, WhoWasAwayWhenSquadsWereDueFindsThemRunning) {
  Guest guest({"squads"});
  auto isRunning = [&](std::int64_t hoursSinceEnd) {
    // Only the end is moved, and the login decides what follows. Six hours after it the next event
    // is merely announced; a day after it that event runs, though the player was not there for its
    // beginning.
    At(guest.State("squads"), "ends") = Now() - hoursSinceEnd * Hour;
    guest.LogIn();
    return guest.login["user"]["squadsData"]["isSquadChallengesActive"].Bool();
  };
  EXPECT_TRUE(isRunning(24));
  EXPECT_FALSE(isRunning(6)) << "it is announced";
}

TEST(Promise, TheMatesGoOnWhileThePlayerIsAway) {
  Guest guest({"teams"});
  auto points = [&] { return guest.Ask("teams/get_team")["teamData"]["totalPoints"].Int(); };
  const std::int64_t before = points();
  // The absence is one jump of the clock, so the mates' work has to be reckoned afterwards from
  // the time that went by. A second question must find the same sum, as that time has been counted
  // already.
  guest.Pass(5 * Days);  // two whole tickets
  guest.LogIn();
  const std::int64_t after = points();
  EXPECT_GT(after, before + 1100);
  EXPECT_EQ(points(), after) << "they are paid once";
  guest.Pass(30 * Days);
  guest.LogIn();
  EXPECT_LT(points(), 200) << "a new season has begun just now";
}

// Their sums and prizes rise, but what was begun to be bet stays as it was.
TEST(Promise, ANewcomersSeasonMissionsAreWorthDoingWhenTheyOpen) {
  Guest guest({"season"});
  guest.Player()["level"] = 1;
  // An empty record makes the season begin at level 1, whatever the login has set up before.
  guest.State("season") = Json();
  auto missions = [&] { return guest.Ask("season/get_season_challenges_data")["seasonChallenges"]["tasksList"]; };
  const Json first = missions();
  // One coin short, this mission has been begun and keeps its target, while the untouched ones are
  // reckoned anew for level 60. They stay the same missions, as the unchanged activityLogID shows.
  At(At(guest.State("season"), "missions").MakeList()[1], "numLeft") = 1;
  guest.Rise(60);
  const Json now = missions();
  std::int64_t bet = UsualBet(60);
  EXPECT_EQ(now[0]["reward"].Int(), 10 * bet) << "300 spins";
  EXPECT_EQ(now[1]["num"].Int(), first[1]["num"].Int()) << "one coin is left to win";
  EXPECT_EQ(now[4]["num"].Int(), 900 * bet);
  EXPECT_EQ(now[4]["text"].Text(), engine::Format("{0:N0} coins", 900 * bet));
  EXPECT_EQ(now[4]["reward"].Int(), 16 * bet);
  EXPECT_EQ(now[4]["activityLogID"], first[4]["activityLogID"]);
  EXPECT_EQ(now[5]["reward"].Int(), 20 * bet) << "1,000 spins, after two weeks";
}

TEST(Promise, TheLoungesNextChallengesCountWithoutALook) {
  Guest guest({"lounge"});
  std::int64_t owed = 0;
  for (Json& task : At(guest.State("lounge"), "tasks").MakeList()) {
    At(task, "numLeft") = 1;
    owed += task["Reward"].Int();
  }
  // The first spin ends the three tasks, and the other 20 count for those that follow, though no
  // screen has been opened in between: of 60 spins, 40 are left.
  for (int spin = 0; spin < 21; ++spin) guest.Spin(1121, "win");
  std::int64_t before = Coins(guest.Player());
  const Json challenges = guest.Ask("challenges/get_extra_challenges_data")["ExtraChallenges"];
  EXPECT_EQ(Coins(guest.Player()), before + owed + gifts::LoungeBar[0] * BetOf(guest.State("lounge"), guest.Player()))
      << "a milestone's";
  EXPECT_EQ(challenges["TasksList"].Size(), 3u) << "those that are done";
  EXPECT_EQ(challenges["taskListReplaced"][1]["text"].Text(), "Spin 60 times");
  EXPECT_EQ(challenges["taskListReplaced"][1]["numLeft"].Int(), 40);
}

TEST(Promise, AnInfiniteChallengeThatWasBegunGoesOnTheNextDay) {
  Guest guest({"infinite challenges"});
  auto tasks = [&] { return guest.Ask("infi_challenges/get_challenges")["tasksList"]; };
  const Json today = tasks();
  // Three fifths are done and two fifths left: 40 of the first task, and 3 * 2 / 5 = 1 of the
  // three big wins. On the next day a target in coins follows the higher bet, and the share that
  // was done stays the same.
  for (Json& task : At(guest.State("infinite"), "tasksList").MakeList())
    At(task, "numLeft") = std::max<std::int64_t>(task["num"].Int() * 2 / 5, 1);
  guest.Pass(Days);
  guest.Rise(LevelOf(guest.Player()) + 200);
  const Json next = tasks();
  EXPECT_EQ(next[0]["numLeft"].Int(), 40);
  EXPECT_GT(next[1]["num"].Int(), today[1]["num"].Int()) << "by the bet of the day";
  EXPECT_EQ(next[1]["numLeft"].Int(), next[1]["num"].Int() * 2 / 5);
  EXPECT_EQ(next[3]["numLeft"].Int(), 1) << "of 3 big wins";
}

TEST(Promise, NobodyIsAskedForALevelAboveTheHighest) {
  Guest guest({"league", "season"});
  auto levelsAskedFor = [&] {
    std::int64_t count = 0;
    // The two lists are counted together. Each must still hold three tasks, so a task that can't
    // be done has to be replaced and not just left out.
    for (const Json& tasks : {guest.Ask("lounge/get_league_challenges_data")["leagueChallengesData"]["tasksList"],
                              guest.Ask("season/get_season_challenges_data")["liveOpsChallenges"]["tasksList"]}) {
      EXPECT_GE(tasks.Size(), 3u);
      count += std::ranges::count(tasks.Elements(), "Level up ", [](auto& task) { return task["title"].Text(); });
    }
    return count;
  };
  guest.Rise(HighestLevel - 1);
  EXPECT_EQ(levelsAskedFor(), 2);
  // So much experience that the next spin reaches the highest level. The coins paid after it cover
  // that spin's bet.
  guest.Player()["experience"] = std::int64_t{1} << 60;
  Pay(guest.Player(), UsualBet(HighestLevel));
  guest.Spin(1101, "nothing");
  ASSERT_EQ(LevelOf(guest.Player()), HighestLevel);
  EXPECT_EQ(levelsAskedFor(), 1) << "the season's, which is done";
  guest.Pass(4 * Day);
  guest.LogIn();
  EXPECT_EQ(levelsAskedFor(), 1) << "it waits to be collected";
}

TEST(Promise, WhoIsAtTheTopIsShownNoWayUp) {
  Guest guest({"vip_news"});
  auto shown = [&] {
    const Json& popups = guest.login["dynamicPopup"];
    return std::pair(popups["managerBoosters"]["maxBetRush"]["enabled"].Bool(), popups["backToLobby"].Size());
  };
  EXPECT_EQ(shown(), std::pair(true, std::size_t{1}));
  // The many points and the highest level together leave nothing to strive for, so both
  // invitations have to go. The bar then stands at 100 percent instead of starting empty.
  guest.State("vipPoints") = 1'000'000;
  guest.Rise(HighestLevel);
  EXPECT_EQ(shown(), std::pair(false, std::size_t{0})) << "more experience, and nearer to the next rank";
  EXPECT_EQ(guest.login["user"]["level"]["experiencePercent"].Number(), 100) << "nothing is left to fill";
}

TEST(Promise, NoPrizeAtTheHighestLevelIsExperienceAlone) {
  Guest guest({"quests", "season", "infinite challenges", "hourly extra", "maze", "reward"});
  auto boostsAlone = [&] {
    std::vector<int> counts;
    for (const Json& prizes :
         {guest.Ask("quest_challenges/get_lobby")["store"], guest.Ask("infi_challenges/get_challenges")["mainBar"]})
      counts.push_back(std::ranges::count_if(prizes.Elements(), [](const Json& each) {
        // The features name their prize lists in one of two ways. What counts here is an entry
        // that holds a boost and nothing else, as that would be worth nothing at the highest
        // level.
        const Json& held = each["availablePrizes"].IsNull() ? each["availablePrizesData"] : each["availablePrizes"];
        return held.Size() == 1 && held[0]["giftType"].Int() == MultiXPGift;
      }));
    return counts;
  };
  auto single = [&] {
    std::vector<std::int64_t> boosts;
    // With two bonuses taken, the next hourly one has a prize beside its coins, which is what the
    // second number below looks at.
    guest.State("hourlyBonusesTaken") = 2;
    const Json state = guest.Ask("lounge/mini_game_get_state");
    const Json ofPass = guest.Ask("season/get_season_challenges_data")["premiumRewardsByPointsReward"];
    for (const Json& prizes : {guest.Ask("vorastore/get_premium_daily_wheel")["wheels"][1],
                               guest.Ask("vorastore/check_user_bonus")["availablePrizes"],
                               state["grandAvailablePrizesOnComplete"], ofPass[3]["availablePrizesData"]})
      boosts.push_back(
          std::ranges::count(prizes.Elements(), MultiXPGift, [](auto& each) { return each["giftType"].Int(); }));
    return boosts;
  };
  EXPECT_EQ(boostsAlone(), (std::vector{1, 1}));
  EXPECT_EQ(single(), (std::vector<std::int64_t>{2, 1, 1, 1}));
  guest.Pass(Days);
  guest.Rise(HighestLevel);
  EXPECT_EQ(boostsAlone(), (std::vector{0, 0}));
  // Sent as a boost, it lies in the inbox as an envelope. The exchange is thus made on sending, so
  // the player never reads of a boost that leads nowhere.
  SendLetters(*guest.casino, {MultiXPPrize(2, 1)}, "An event is over", "This was left");
  EXPECT_EQ(guest.State("messages").Elements().back()["giftType"].Int(), EnvelopeGift);
  guest.Ask("popup/collect_reward_popup_inbox");
  EXPECT_EQ(guest.State("messages").Elements().back()["giftType"].Int(), EnvelopeGift) << "of the weekly reward";
  EXPECT_EQ(single(), (std::vector<std::int64_t>{0, 0, 0, 0}));
}

TEST(Promise, TheAlbumsBoosterDoublesWhatASpinFinds) {
  Guest guest({"envelopes"});
  // At 14 spins the next one finds an envelope. A booster that ended just before changes nothing,
  // and one that still runs makes it two.
  for (auto [ends, found] : {std::pair{Now() - 1, 1u}, {Now() + Hour, 2u}}) {
    guest.State("album") = Json::Object{{"boosterEnds", ends}, {"spins", 14}};
    guest.Spin(1101, "nothing");
    EXPECT_EQ(guest.State("album")["pending"].Size(), found);
  }
}

TEST(Promise, NoWaitMakesUpForTheBetterEnvelopesOfAHigherBet) {
  Guest guest({"envelopes"});
  std::int64_t usual = UsualBet(LevelOf(guest.Player()));
  SetBalance(guest.Player(), 1000 * usual);
  for (int spins : {14, 40, 400})
    for (std::int64_t stars = -1; std::int64_t bet : {usual / 2, usual, usual * 5 / 2, usual * 10}) {
      guest.State("album") = Json::Object{{"spins", spins}};
      guest.Spin(1101, "nothing", {{"totalPay", bet}});
      // The exchange stores this envelope's stars and gives those of the lower bet before it.
      // `stars` starts at -1 for each length of wait, so the first envelope passes even with 0,
      // and the three after it must rise.
      std::int64_t before = std::exchange(stars, guest.State("album")["pending"][0]["typeId"].Int() % 5);
      EXPECT_GT(stars, before) << spins << " " << bet;
    }
}

TEST(Promise, WhatTheHuntHasHiddenWaitsForItsTurn) {
  Guest guest({"slot hunt", "turns"});
  SetBalance(guest.Player(), 1'000'000'000'000);
  // Gives the number of spins it took, or 2000 if it didn't come to that. `isDone` receives the
  // count of hunt items that the spin's answer shows.
  auto spinUntil = [&](auto isDone) {
    int spins = 0;
    while (spins < 2000 && !isDone(guest.Spin(1101, "nothing")["slotsHuntItems"]["countOfHuntItems"].Int())) ++spins;
    return spins;
  };
  // So far below zero that the hunt doesn't get its turn within these spins: what it finds piles
  // up in huntItemsDue. At 40 its turn may come again, and the whole heap must then be shown with
  // one spin.
  guest.State("spinsInPeace") = -2000;
  EXPECT_LT(spinUntil([&](auto) { return guest.State("huntItemsDue").Int() > 0; }), 2000);
  std::int64_t due = guest.State("huntItemsDue").Int();
  EXPECT_GE(due, 3);
  guest.State("spinsInPeace") = 40;
  std::int64_t found = 0;
  EXPECT_LT(spinUntil([&](auto count) { return (found = count) >= 3; }), 60);
  EXPECT_GE(found, due);
}

// It would be told a second time once the player has collected it.
TEST(Promise, WhatEndsWhileNobodyHearsIsToldByTheLoginAlone) {
  Guest guest({"champion"});
  std::string heard;
  auto endDay = [&guest] {
    // The champion's day of yesterday, which ends at this moment with a huge win. Pass(2) takes
    // ten seconds, in which the server sees the end.
    guest.State("championsDay") = Json::Object{{"day", Now() / Day - 1}, {"ends", Now()}, {"win", 1e15}};
    guest.Pass(2);
  };
  auto connect = [&] { guest.server->Connect([&](const std::string& frame) { heard += frame; }, [] {})->Take("40"); };
  endDay();
  // The line is opened after the day's end, so the result is the login's to tell, and a push would
  // make it two. When the day ends again with the lobby open and the line standing, the push is
  // the way it is told.
  connect();
  guest.LogIn();
  for (int i = 0; i < 3; ++i) guest.Pass(10);  // the lobby is there
  EXPECT_EQ(guest.login["dynamicPopup"]["rewardsPopups"].Size(), 1u);
  EXPECT_THAT(heard, testing::Not(testing::HasSubstr("send_cotd_score")));
  connect();
  endDay();
  EXPECT_THAT(heard, testing::HasSubstr("send_cotd_score"));
}

TEST(Promise, StampsThatAreWonAfterAnAlbumsEndAreInTheNext) {
  Guest guest({"envelopes"});
  // The old album is over, but no login has begun the next one. The envelope is opened in between,
  // and after the login its first stamp has to be found with the player.
  At(guest.State("album"), "ends") = Now() - Minute;
  SendEnvelopes(*guest.casino, {10}, "slotsspins");
  const Json envelope = guest.State("album")["pending"][0];
  guest.Ask("delete_peding_envlope", {{"uniqId", envelope["uniqId"]}});  // it was opened
  guest.LogIn();
  EXPECT_GT(CountOfStamp(guest.Player(), static_cast<int>(envelope["stamps"][0]["stampId"].Int())), 0);
}

TEST(Promise, AClosedGlossyEnvelopeHoldsPlainStampsWhereThereAreNoOthers) {
  Guest guest({"envelopes"}), next({"envelopes", "no glossy"});
  SendEnvelopes(*guest.casino, {12, 22}, "payment");
  // Hands one player's closed envelopes to another whose album has no glossy stamps. The plain one
  // of type 12 goes over unchanged. Type 22 becomes 12 with plain stamps, but keeps its uniqId, by
  // which the game speaks of it.
  next.State("album") = guest.State("album");
  next.LogIn();
  const Json before = guest.State("album")["pending"], told = next.login["user"]["pedingEnvelope"];
  ASSERT_EQ(told.Size(), 2u);
  EXPECT_EQ(told[0], before[0]);
  EXPECT_EQ(told[1]["uniqId"], before[1]["uniqId"]);
  EXPECT_EQ(told[1]["typeId"].Int(), 12);
  for (const Json& stamp : told[1]["stamps"].Elements()) EXPECT_FALSE(stamp["isSticky"].Bool());
}

// What was done for the old team still counts for its prizes.
TEST(Promise, WhoLeavesATeamKeepsTheUpgradeOfTheTicket) {
  Guest guest({"teams"});
  guest.Ask("teams/get_team");
  Json& ticket = guest.State("teamTicket");
  At(ticket, "isPremium") = true;
  Json& task = At(ticket, "tasksList").MakeList()[0];
  // The player has to be the one who began the task and the one who finished it. Its 100,000
  // points reach prizes of the pass, and leaving the team pays them.
  for (auto* by : {"startedTaskUserId", "completedTaskUserId"}) At(task, by) = guest.State("guid");
  At(task, "isComplete") = true;
  At(task, "pointsReward") = 100'000;
  std::int64_t before = guest.Wealth();
  guest.Ask("teams/leave_team");
  EXPECT_GT(guest.Wealth(), before) << "prizes of the pass";
  guest.Pass(Days);
  // Joins a team and tells whether its ticket is the upgraded one. The player has brought that
  // along, though the new team had no part in it.
  auto join = [&](const char* team) {
    return guest.Ask("teams/add_team_member", {{"teamId", team}})["allTeamChallengesForUI"]["isPremium"].Bool();
  };
  EXPECT_TRUE(join("Night Owls"));
}

TEST(Promise, WhoGoesOnWithAnotherGameStaysInTheTeamWithTheirTask) {
  Guest guest({"teams", "two-profiles", "quick survivor"});
  auto isInSurvivor = [&] {
    return std::ranges::any_of(guest.State("survivor")["players"].Elements(),
                               [&](auto& each) { return each["guid"].Text() == guest.State("guid").Text(); });
  };
  guest.Ask("tournaments/tr_join");
  ASSERT_TRUE(isInSurvivor());
  const Json task = guest.Ask("teams/get_team")["allTeamChallengesForUI"]["tasksList"][0]["uniqueTaskId"];
  guest.Ask("teams/start_task", {{"uniqueTaskId", task}});
  // Asks for the task that the player has in hand. It is found by the player's id, so it would be
  // lost if the team's records kept the former one.
  auto own = [&] {
    return guest.Ask("teams/get_active_task")["personalTeamChallenges"]["tasksList"][0]["uniqueTaskId"];
  };
  const Json former = guest.State("guid");
  guest.State("experience") = 1'000'000;
  // Leads to another game with a new guid and no experience. The team, the task and the place in
  // the survivor must follow to that guid.
  guest.Ask("login/connect_facebook_to_guest", {{"facebookProfile", Json::Object{{"id", "lucky"}}}});
  guest.LogIn();
  EXPECT_NE(guest.State("guid"), former);
  EXPECT_EQ(guest.State("experience").Int(), 0);
  EXPECT_EQ(own(), task);
  EXPECT_TRUE(isInSurvivor());

  // Here the player has an id that the team's records don't know, and the note of whose they are
  // is gone. The restart has to bring the two together again.
  guest.State("guid") = 3003;  // as an older file has it, whose team kept the former id
  guest.Player().Forget("recordsOf");
  guest.Restart();
  EXPECT_EQ(own(), task);
  EXPECT_TRUE(guest.Ask("teams/leave_team")["isRemoved"].Bool());
}

TEST(Promise, ATeamsTaskThatWasDoneBeforeTheSeasonsEndCountsForIt) {
  Guest guest({"teams"});
  guest.Ask("teams/leave_team");
  guest.Pass(Days);
  guest.Ask("teams/add_team_member", {{"teamId", "Night Owls"}});
  Json& task = At(guest.State("teamTicket"), "tasksList").MakeList()[0];
  for (auto* by : {"startedTaskUserId", "completedTaskUserId"}) At(task, by) = guest.State("guid");
  At(task, "isComplete") = true;  // auto-spin goes on, so the game hasn't shown it yet
  At(task, "pointsReward") = 100;
  // Ends at this very moment, after the task was done. The check that follows is the first to see
  // the end, and has to count the 100 points before the season is closed.
  At(guest.State("teamSeason"), "ends") = Now();
  EXPECT_TRUE(guest.Ask("teams/check_season_reward")["isPossibleToCollect"].Bool());
}

TEST(Promise, AClubsBonusThatWasToldIsPaidToWhoDropsOutOfIt) {
  Guest guest({"clubs"});
  auto spinWith = [&](std::int64_t coins) {
    SetBalance(guest.Player(), coins);
    guest.Spin(1101, "nothing");
  };
  spinWith(2'000'000'000'000);
  std::int64_t told = LevelInfo(guest.Player(), LevelOf(guest.Player()))["HourlyBonus"].Int();
  // Each of these spins begins with the low balance, and after thirty the player is down in club
  // 1. The hourly bonus was told in the higher club and must still be paid by it.
  for (int spin = 0; spin < 30; ++spin) spinWith(500'000'000);
  EXPECT_EQ(guest.State("club").Int(), 1);
  EXPECT_EQ(guest.Ask("vorastore/collect_user_bonus")["bonusAmount"].Int(), told);
}

TEST(Promise, TheNextDaysAdvertsPayThoughThoseOfTheLastWereJustWatched) {
  Guest guest({"adverts", "clubs"});
  // Goes on to about a minute before midnight: what is left of the day, in seconds, less 60. The
  // two minutes that pass later then reach into the next day.
  guest.Pass(static_cast<double>(Day - Now() % Day) / Second - 60);
  auto isPaid = [&](const char* advert) {
    guest.State("dailyBonusClub") = 2;
    return guest
        .Ask("vorastore/collect_ads_placement",
             {{"placement", "daily:0"}, {"adsItemId", 1}, {"currentAdId", advert}})["error"]
        .IsNull();
  };
  EXPECT_TRUE(isPaid("before midnight"));
  EXPECT_FALSE(isPaid("once more"));
  guest.Pass(120);
  guest.LogIn();
  EXPECT_TRUE(isPaid("after midnight"));
}

TEST(Promise, TheLastDaysAdvertsThatWereWatchedAfterMidnightHoldUpNoNewOnes) {
  Guest guest({"adverts", "clubs"});
  guest.Pass(static_cast<double>(Day - Now() % Day) / Second - 60);
  guest.LogIn();
  // Midnight goes by without a login, so the game still shows yesterday's bonus, and its advert is
  // paid as such, once. That must not use up the one that belongs to the bonus of the next login.
  guest.Pass(120);
  auto isPaid = [&](const char* advert) {
    guest.State("dailyBonusClub") = 2;
    return guest
        .Ask("vorastore/collect_ads_placement",
             {{"placement", "daily:0"}, {"adsItemId", 1}, {"currentAdId", advert}})["error"]
        .IsNull();
  };
  EXPECT_TRUE(isPaid("of yesterday's bonus"));
  EXPECT_FALSE(isPaid("once more"));
  guest.LogIn();
  EXPECT_TRUE(isPaid("of today's"));
}

// Only a refusal with a word has the game ask for the answer that it lost.
TEST(Promise, WhatWasCollectedIsRefusedWithAWordAndTheLostAnswerIsKept) {
  Guest guest({});
  guest.State("tickets") = Json::List{Json::Object{{"id", "1"}, {"comments", Json::List{Json::Object{{"id", "2"}}}}}};
  for (const char* endpoint :
       {"vorastore/collect_user_bonus", "vorastore/collect_user_bonus_unity", "popup/collect_reward_popup_automatic",
        "popup/collect_reward_popup_inbox", "social/collect_zendesk_ticket_comment_rewards"}) {
    guest.State("nextReward") = 0;
    auto askAt = [&](std::int64_t stamp) {
      // Stamps above a million keep clear of the guest's own count. The first question, asked
      // again with its stamp, gets the very same answer even after another was refused in between.
      // A new stamp is a new wish to collect, and that is refused with an error.
      return guest.Ask(endpoint, {{"tse", stamp}, {"messageId", "1"}, {"commentId", "2"}});
    };
    const Json lost = askAt(1'000'001);
    EXPECT_TRUE(lost["error"].IsNull()) << endpoint;
    EXPECT_FALSE(askAt(1'000'002)["error"].IsNull()) << endpoint;
    EXPECT_EQ(askAt(1'000'001), lost) << endpoint;
  }
}

TEST(Promise, APrivilegeComesByLetterToWhoIsLetInNoMore) {
  Guest guest({});
  guest.Ask("celebleague/get_celeb_extra_challenges_data");
  // Done, but not collected. While the player may enter the lounge, a login leaves the reward
  // there. At level 40 that way is closed, so it has to come as a letter.
  At(guest.State("celebs"), "privilege/isComplete") = true;
  std::int64_t reward = guest.State("celebs")["privilege"]["reward"].Int(), before = guest.Wealth();
  guest.LogIn();
  EXPECT_EQ(guest.Wealth(), before) << "it can be collected in the lounge";
  guest.Rise(40);
  EXPECT_EQ(guest.Wealth(), before + reward);
}

TEST(Promise, TheBonusesGrowWithTheVipRank) {
  Guest guest({}, PlayerKind::New);
  auto told = [&] {
    const Json& level = guest.login["user"]["levelInfo"];
    return std::vector{level["levelUpBonus"].Int(), level["HourlyBonus"].Int(), level["dailyBonus"][0].Int(),
                       guest.login["user"]["gifts"]["gifts"][0]["giftAmount"].Int()};
  };
  const std::int64_t bet = UsualBet(1);
  EXPECT_EQ(told(), (std::vector{gifts::EarlyLevel * bet, gifts::HourlyBonus * bet, gifts::DailyBonus[0] * bet,
                                 gifts::FriendsGift * bet}));
  for (auto [points, percent] : {std::pair{150, 125}, {1'000'000, 275}}) {
    guest.State("vipPoints") = points;
    guest.LogIn();
    // Divided before it is multiplied, because the sums must match to the coin. A bet of 1,000
    // gives 1,250 at 125 percent and 2,750 at 275.
    const std::int64_t enhanced = bet / 100 * percent;
    EXPECT_EQ(told(), (std::vector{gifts::EarlyLevel * enhanced, gifts::HourlyBonus * enhanced,
                                   gifts::DailyBonus[0] * enhanced, gifts::FriendsGift * enhanced}));
  }

  // Five points short of the rank at 150. The spin raises the level, and the rank along with it.
  // The bonus for the level still goes by the former rank, while the next hourly bonus goes by the
  // new one.
  guest.State("vipPoints") = 145;
  guest.State("experience") = std::int64_t{1} << 60;
  std::int64_t before = guest.Wealth();
  const Json spin = guest.Spin(1101, "nothing"), level = spin["scoreResult"]["levelInfo"];
  EXPECT_EQ(guest.Wealth() - before, level["levelUpBonus"].Int() - bet) << "that of the rank before";
  EXPECT_EQ(level["HourlyBonus"].Int(), gifts::HourlyBonus * UsualBet(2) / 100 * 125) << "that of the new one";
  EXPECT_EQ(guest.Ask("vorastore/check_user_bonus")["bonusAmount"], level["HourlyBonus"]);
  EXPECT_EQ(guest.Ask("vorastore/collect_user_bonus")["bonusAmount"], level["HourlyBonus"]);
}

TEST(Promise, WhoConnectsTheAccountOrInvitesThemFindsFriends) {
  for (bool invites : {false, true}) {
    Guest guest({}, PlayerKind::New);
    auto friends = [&] { return guest.Ask("coupon/get_inbox")["friendsAndGifts"]["friendsWithGiftsData"].Size(); };
    EXPECT_EQ(friends(), 1u);
    if (invites) {
      guest.Ask("coupon/create_friend_invite_coupon");
      // Leaves the invited friend a minute to join, so that the collect has something to bring.
      // Connecting the account shows its friends without such a wait.
      guest.Pass(70);
      guest.Ask("coupon/collect_friends_invite_rewards");
    } else {
      guest.Ask("login/connect_guest_to_facebook_unity", {{"facebookProfile", Json::Object{{"id", "77"}}}});
    }
    EXPECT_EQ(friends(), 5u);
  }
}

TEST(Promise, AnEveningWithTheDateAheadLocksNoBonus) {
  Guest guest({});
  const auto right = guest.time->Utc();
  auto hoursToBonus = [&] { return guest.login["user"]["hourlyBonus"]["timeLeft"].Number() / Hour; };
  // The computer's date is a month ahead for one evening, and the bonus is taken under it. When
  // the date is right again, the next bonus must be due within an hour and not in a month. The
  // game's time goes on from where it was until the computer's has caught up.
  guest.Restart(right + std::chrono::days(30));
  guest.Ask("vorastore/collect_user_bonus");
  guest.Restart(right);
  EXPECT_GT(hoursToBonus(), 0.9);
  EXPECT_LE(hoursToBonus(), 1);
  guest.Restart(right + std::chrono::hours(2));
  EXPECT_EQ(hoursToBonus(), 0) << "time goes on while nobody plays";
  guest.Ask("vorastore/collect_user_bonus");
  guest.Restart(right + std::chrono::days(31));
  EXPECT_EQ(hoursToBonus(), 0);
  EXPECT_EQ(engine::Clock::Utc(), guest.time->Utc()) << "the clock has caught up";

  // Missing, of the wrong kind, negative, or as large as can be: with such values in the file the
  // game must keep to the computer's time.
  for (const Json& damaged : {Json(), Json("soon"), Json(-5), Json(INT64_MAX)}) {
    guest.State("savedAt") = guest.State("clockAhead") = damaged;
    guest.Player().GoOnInTime();
    EXPECT_EQ(engine::Clock::Utc(), guest.time->Utc()) << damaged.Write();
  }
}

TEST(Promise, AFlashSaleLeavesTheVoucherThatItDoesNotShow) {
  Guest guest({"rapid sale", "stairs"});
  GrantPrize(*guest.casino, VoucherPrize(VoucherKind::Sale, 25), "test");
  auto offeredVoucher = [&](const char* sale) {
    const Json answer = guest.Ask("popup/get_multi_popup", {{"popupKeys", Json::List{sale}}});
    const Json prices = answer["popups"][0]["coinsMultiplePrice"][0];
    // Both sales show a single price, so the voucher is what tells them apart. The stairs name its
    // 25 percent, and the flash sale has to report 0.
    EXPECT_EQ(prices["IAPArray"].Size(), 1u) << sale;
    return prices["activePopupVoucher"]["percentMoreUI"].Int();
  };
  EXPECT_EQ(offeredVoucher("stairs_1"), 25);
  EXPECT_EQ(offeredVoucher("rapidsale_flash"), 0);
}

TEST(Promise, TheHigherTheBetTheRarerTheStampsHoweverLongTheWait) {
  std::vector<std::int64_t> stars;
  for (int lineBet : {1, 2, 3, 4}) {
    Guest guest({"envelopes"});
    // The four line bets are also the album's steps, so 40 coins on 20 lines stand on the second.
    // With twice the spins that an envelope takes, the wait has been long, and still the stars go
    // by the step: 2, 3, 4 and 5.
    At(guest.State("album"), "qualifiedBets") = Json::List{1, 2, 3, 4};
    At(guest.State("album"), "spins") = 2 * gifts::SpinsPerEnvelope;
    Json question = Json::Object{{"lastLine", 20}}, answer;
    Spin dealt{1101, 20 * lineBet, 0, false, false, question, answer};
    guest.casino->TellSpin(dealt);
    stars.push_back(guest.State("album")["pending"][0]["typeId"].Int() % 5 + 1);
  }
  EXPECT_EQ(stars, (std::vector<std::int64_t>{2, 3, 4, 5}));
}

TEST(Promise, WhatAPetCantEatOfTheFreeCookiesIsKeptForIt) {
  Guest guest({"pets"});
  // A cookie keeps the pet awake for 20 minutes, and it eats while that stays within the hour.
  // From 0 it eats three, from 15 two, which makes 55, and from 41 none, as that would be 61. What
  // it leaves joins the five in store.
  for (auto [awake, eaten] : {std::pair{0, 3}, {15, 2}, {41, 0}, {59, 0}}) {
    guest.State("pets") =
        Json::Object{{"name", "Ember"}, {"cookies", 5}, {"level", 5}, {"awakeUntil", Now() + awake * Minute}};
    EXPECT_EQ(guest.Ask("pets/use_pet_daily_reward")["cookies"].Int(), 5 + 3 - eaten) << awake;
    EXPECT_EQ(guest.State("pets")["awakeUntil"].Int(), Now() + (awake + eaten * 20) * Minute);
  }
}

TEST(Promise, APetsLevelsBringMoreEnvelopesAndBetterOnesAsDoHigherBets) {
  constexpr int Spins = 100 * gifts::SpinsPerPetsEnvelope;  // a hundred envelopes, and what the level adds
  Guest guest({"pets"});
  guest.Ask("slot/get_slots_game_data", {{"gameId", 1101}});
  std::int64_t given = 0, highest = 10 * UsualBetOnArrival(guest.Player());
  // Catches the envelope's type where the prize is booked, so that the test doesn't depend on how
  // collect_perk words its answer.
  guest.casino->OnDocument("prize message", [&](Json& prize, Player&) { given = prize["envelopeId"].Int(); });
  constexpr int ThreeStars = 12, Gold = 4, ThreeDiamonds = 17, FiveDiamonds = 19;
  for (auto [level, perks, usual, better] :
       {std::tuple{1, 105, ThreeStars, Gold}, {10, 109, Gold, ThreeDiamonds}, {50, 129, ThreeDiamonds, FiveDiamonds}})
    for (std::int64_t bet : {std::int64_t{1000}, highest}) {
      guest.State("pets") = Json::Object{{"name", "Ember"}, {"level", level}, {"awakeUntil", Now() + Day}};
      for (int spin = 0; spin < Spins; ++spin) {
        Json question, answer;
        Spin dealt{1101, bet, 0, false, false, question, answer};
        guest.casino->TellSpin(dealt);
      }
      // A hundred envelopes and what the level adds: 5 at level 1, 9 at level 10 and 29 at level
      // 50. At the highest bet they all count as better ones, at 1,000 none does, and the collect
      // gives the kind that goes with it.
      EXPECT_EQ(guest.State("pets")["perks"].Int(), perks) << level;
      EXPECT_EQ(guest.State("pets")["betterPerks"].Int(), bet == highest ? perks : 0) << level;
      guest.Ask("pets/collect_perk");
      EXPECT_EQ(given, bet == highest ? better : usual) << level;
    }
}

TEST(Promise, AFullPetBoostsABigWinNowAndThenAndSoonAfterItWasHungry) {
  Guest guest({"pets"});
  guest.Ask("slot/get_slots_game_data", {{"gameId", 1101}});
  // Tells big wins one by one and takes the trick's coins after each, so that none is counted
  // twice. A hungry pet does no trick, yet the wins are remembered: after `perTrick` of them, the
  // first one with a full pet brings the trick.
  auto tricks = [&](int bigWins, bool isFull) {
    At(guest.State("pets"), "awakeUntil") = isFull ? Now() + Hour : 0;
    int tricks = 0;
    for (int spin = 0; spin < bigWins; ++spin) {
      Json question, answer;
      Spin dealt{1101, 1000, 15'000, false, true, question, answer};
      guest.casino->TellSpin(dealt);
      tricks += std::exchange(At(guest.State("pets"), "trickCoins"), 0).Int() > 0;
    }
    return tricks;
  };
  for (int level : {1, 50}) {
    guest.State("pets") = Json::Object{{"name", "Ember"}, {"level", level}};
    const int perTrick = gifts::BigWinsPerTrick(level);
    EXPECT_EQ(tricks(3 * perTrick, true), 3) << level;
    EXPECT_EQ(tricks(perTrick, false), 0) << level;
    EXPECT_EQ(tricks(1, true), 1) << level;
  }
}

TEST(Promise, WhoChangesTeamsTakesTheSeasonsDiamondsAlongAndASmallTeamGrows) {
  Guest guest({"teams"});
  auto team = [&] { return guest.Ask("teams/get_team")["teamData"]; };
  auto own = [&] { return RowOf(team()["members"], "guid", guest.State("guid"))["points"].Int(); };
  const std::int64_t earned = own();
  EXPECT_GT(earned, 0);
  guest.Ask("teams/leave_team");
  // Thirteen hours lie between the two teams. The points are the player's own for this season, and
  // must be there unchanged in the new team.
  guest.Pass(13 * 3600);
  guest.Ask("teams/create_team", {{"teamId", "Lone Wolves"}, {"teamLogoId", "1"}, {"description", "Howl"}});
  EXPECT_EQ(own(), earned);
  // One more member each day, from two up to six. The second 6 checks that the team stops growing
  // there.
  for (size_t members : {2, 3, 4, 5, 6, 6}) {
    guest.LogIn();
    for (int wait = 0; wait < 8; ++wait) guest.Pass(10);  // of which the server counts some seconds
    EXPECT_EQ(team()["members"].Size(), members);
    guest.Pass(24 * 3600);
  }
}

TEST(Promise, WhoWinsTheHighRollersWeekReadsAllCoinsThatCome) {
  // The prizes may differ with and without an album, but the score has to name whatever coins are
  // among them. Other tests accept more than was told; here the two must be equal.
  for (const char* album : {"envelopes", "no album"}) {
    Guest guest({"high rollers", album});
    At(At(guest.State("celebs"), "weekly"), "points") = 1'000'000;
    guest.Pass(7 * Days);
    guest.LogIn();
    const Json score = guest.login["user"]["celebLeagueScore"][0];
    const std::int64_t before = guest.Wealth();
    guest.Ask("celebleague/collect_celeb_league_score", {{"uniqID", score["uniqID"]}});
    EXPECT_EQ(guest.Wealth() - before, score["totalWin"].Int()) << album;
  }
}

TEST(Promise, APaymentThatIsApprovedAfterThePlatinumWeekExtendsItAllTheSame) {
  Guest guest({"clubs", "platinum"});
  guest.State("platinumPoints") = 2600;
  const Json item = Json::Object{{"type", "buyCoins"}, {"priceAtCurrency", 4.99}};
  const Json id = guest.Ask("payment/verify_purchase_request", {{"store_object", item}})["uniqID"];
  // The purchase was asked for during the platinum week, and the receipt comes when that week is
  // over and no end is told any more. The approval must still give the club a new end.
  guest.Pass(8 * Days);
  guest.LogIn();
  auto ends = [&] { return guest.Ask("player/get_user_club")["platinumClubClientInfo"]["endDateClub"]; };
  EXPECT_TRUE(ends().IsNull());
  guest.Ask("payment/excute_recipt", {{"receipt", "desk-receipt vora_499 late"}, {"uniqID", id}});
  EXPECT_FALSE(ends().IsNull());
}

TEST(Promise, PointsForThePlatinumClubCountForAWeek) {
  Guest guest({"clubs", "platinum"});
  guest.Pass(8 * Days);
  guest.LogIn();
  // Adds points and gives the sum that counts. It keeps growing past the eighth day while the
  // player is there, and falls to the new 1,000 after eight days in which no point was added.
  auto earn = [&](int points) {
    AddVipPoints(*guest.casino, points);
    return guest.State("platinumPoints").Int();
  };
  EXPECT_EQ(earn(1000), 1000);
  guest.Pass(6 * Days);
  guest.LogIn();
  EXPECT_EQ(earn(1000), 2000);
  guest.Pass(2 * Days);
  EXPECT_EQ(earn(1000), 3000) << "who still plays when the week ends sees them all";
  guest.LogIn();
  EXPECT_EQ(earn(1000), 4000) << "and keeps what is new";
  guest.Pass(8 * Days);
  guest.LogIn();
  EXPECT_EQ(earn(1000), 1000);
}

TEST(Promise, PlatinumGiftsThatWereLeftComeByLetter) {
  Guest guest({"clubs", "platinum"});
  std::int64_t left = 0, before = guest.Wealth();
  // Adds up the gifts of the whole week before it ends. None of them is collected, so the letters
  // must bring exactly this sum.
  for (const Json& gift : guest.login["user"]["platinumClubClientInfo"]["dailyBonus"].Elements())
    left += CoinsIn(gift["availablePrizes"]);
  guest.Pass(8 * 24 * 3600);
  guest.LogIn();
  EXPECT_EQ(guest.Wealth(), before + left);
}

TEST(Promise, OtherTeamsEarnTheirDiamondsInTheSeason) {
  Guest guest({"teams"});
  auto pointsWith = [&](std::int64_t left) {
    // Only the season's end is moved, so a rival team's points have to follow from the time that
    // has gone by. With 14 days left there was less of it than with one.
    At(guest.State("teamSeason"), "ends") = Now() + left;
    return RowOf(guest.Ask("teams/get_team")["ranking"]["topTeamsRanking"], "teamId", "Royal Flush")["points"].Int();
  };
  EXPECT_LT(pointsWith(14 * Day), pointsWith(Day));
}

// Each of these levels has its news, and leaves no peace.
TEST(Promise, WhoRisesFastFindsEnvelopesAllTheSame) {
  constexpr int SpinsPerLevel = 20, Levels = 8;
  Guest guest({"envelopes", "turns"}, PlayerKind::New);
  guest.Player().Forget("welcomeMissions");
  guest.Rise(19);
  SetBalance(guest.Player(), 1'000'000'000);
  for (int spin = 1; spin <= Levels * SpinsPerLevel; ++spin) {
    // Each twentieth spin gets experience enough for a level, eight times in 160 spins. That news
    // claims the turns again and again, and an envelope has to get through all the same.
    if (spin % SpinsPerLevel == 0) guest.State("experience") = 1'000'000'000'000;
    guest.Spin(1101, "nothing");
  }
  EXPECT_GT(guest.State("album")["pending"].Size(), 0u);
}

TEST(Promise, WhoseOlderFileHasDoneAllOfTheLoungesChallengesFindsThoseOfTheSecondRound) {
  Guest guest({"lounge"});
  // No task left and twelve given: that is how the older file says that the first round is done.
  // The question alone must then bring three new ones.
  At(guest.State("lounge"), "tasks") = Json::List{};
  At(guest.State("lounge"), "tasksGiven") = 12;
  const Json answer = guest.Ask("challenges/get_extra_challenges_data");
  EXPECT_EQ(answer["ExtraChallenges"]["TasksList"].Size(), 3u);
}

TEST(Promise, WhatTheLoungeHasNotShownAtItsEndCompletesItsRooms) {
  // Six items complete a room, room n pays n shares, and the second round pays double. 4 and 9
  // hidden make 13, which completes rooms 1 and 2, while 4 and 1 complete none. 28 and 8 complete
  // the fifth at 30, and the six left over complete the first of round two, for 5 + 2.
  for (auto [items, isRoundTwo, hidden, rooms] :
       {std::tuple{4, false, 9, 1 + 2}, {4, false, 1, 0}, {28, false, 8, 5 + 2}, {28, true, 12, 10}}) {
    Guest guest({"lounge"});
    Json& lounge = guest.State("lounge");
    At(lounge, "items") = items;
    At(lounge, "isRoundTwo") = isRoundTwo;
    At(lounge, "hidden") = hidden;
    std::int64_t before = guest.Wealth(), owed = rooms * gifts::LoungeRoom * BetOf(lounge, guest.Player());
    guest.Pass(6 * Days);
    guest.LogIn();
    EXPECT_EQ(guest.Wealth(), before + owed) << items;
  }
}

TEST(Promise, EventsThatBeganWithLargerGiftsPayWhatTheyHaveTold) {
  Guest guest({"league", "squads", "lounge"});
  for (auto [event, former, present] : {std::tuple{"league", 1200, gifts::League}, {"squads", 6000, gifts::Squads}}) {
    // Makes the record look like one of an older file, and the next login raises its bet. Rounding
    // down loses less than one coin of the bet, so the sum may miss by at most `present`. The
    // second login must not raise the bet again.
    guest.State("hasSmallerGifts") = false;
    std::int64_t told = former * BetOf(guest.State(event), guest.Player());
    for (int login = 0; login < 2; ++login) {
      guest.LogIn();
      EXPECT_NEAR(static_cast<double>(present * guest.State(event)["bet"].Int()), static_cast<double>(told), present);
    }
  }
  auto friendsGift = [&] {
    return CoinsIn(guest.Ask("coupon/get_friends_invite_rewards")["availablePrizesForClient"][0]);
  };
  const std::int64_t ofToday = friendsGift();
  guest.State("hasSmallerGifts") = false;
  for (int login = 0; login < 2; ++login) {
    guest.LogIn();
    EXPECT_EQ(friendsGift(), ofToday * 20 / gifts::FriendWhoJoined);
  }
  auto prizesOfTheBest = [&] {
    return guest.Ask("squads/get_squad_rankings")["squadRanking"][0]["availablePrizesDataForWinner"].Size();
  };
  // The event that was under way keeps the scratch card that it has told of. Four days later
  // another one runs, with one prize fewer for the best squad.
  auto before = prizesOfTheBest();
  guest.Pass(4 * Days);
  guest.LogIn();
  EXPECT_EQ(prizesOfTheBest(), before - 1) << "the next event has no scratch card";
}

TEST(Promise, WhatWasCollectedKeepsTheSumThatWasPaid) {
  Guest guest({"daily bonus", "season"}, PlayerKind::New);
  auto told = [&] { return guest.login["user"]["levelInfo"]["dailyBonus"]; };
  auto reward = [&] {
    return CoinsIn(
        guest.Ask("season/get_season_challenges_data")["freemiumRewardsByPointsReward"][0]["availablePrizesData"]);
  };
  // Read on a newcomer's level, before anything is taken. At level 20 the two collected sums must
  // still read as they did, while the bonus that is yet to come has grown.
  const std::int64_t bonus = told()[0].Int(), next = told()[1].Int(), paid = reward();
  guest.Ask("player/collect_daily_retention");
  guest.Ask("season/collect_season_inbox_reward", {{"rewardId", 1}});
  guest.Pass(Days);
  guest.Rise(20);
  EXPECT_EQ(told()[0].Int(), bonus);
  EXPECT_GT(told()[1].Int(), next) << "which is still to come";
  EXPECT_EQ(reward(), paid);
}

TEST(Promise, JuiceThatComesForAGrownUpPetBecomesCookies) {
  Guest guest({"pets"});
  At(guest.State("pets"), "level") = 50;
  At(guest.State("pets"), "juice") = 40;
  // The first login turns the juice into something a grown-up pet can use and sends one letter.
  // The second finds no juice and must send none.
  for (int login = 0; login < 2; ++login) guest.LogIn();
  EXPECT_EQ(guest.State("pets")["juice"].Int(), 0);
  EXPECT_EQ(guest.State("messages").Size(), 1u);
}

// Higher bets hide whole rooms between two turns.
TEST(Promise, ARoomThatCanBeCompletedIsTheLikelierToHaveItsTurn) {
  // A fixed seed, because the count below is a matter of chance. The six hidden items are just
  // enough for the first room, and more than 75 of the 200 spins must give the lounge its turn.
  engine::Random::Seed(1);
  Guest guest({"lounge", "turns"});
  int completed = 0;
  for (int time = 0; time < 200; ++time) {
    guest.State("spinsInPeace") = 40;
    At(guest.State("lounge"), "items") = 0;
    At(guest.State("lounge"), "hidden") = 6;
    guest.Spin(1101, "nothing");
    completed += guest.State("lounge")["items"].Int() == 6;
  }
  EXPECT_GT(completed, 75);
}

TEST(Promise, OneMissedDayIsForgiven) {
  Guest guest({"daily bonus", "daily wheel"});
  // A bonus taken yesterday goes on with day 4, and so does one of two days ago, with a single day
  // missed. After three days it begins again at 0. The wheel was last turned on day 3 and follows
  // the same rule.
  for (auto [daysAgo, day] : {std::pair{1, 4}, {2, 4}, {3, 0}}) {
    std::int64_t date = Now() / Day - daysAgo;
    guest.State("dailyBonusTaken") = date;
    guest.State("dailyBonusStreak") = 4;
    guest.State("dailyWheel") = Json::Object{{"date", date}, {"day", 3}, {"isDailyWheelCollected", true}};
    guest.LogIn();
    EXPECT_EQ(guest.login["user"]["dailyBonus"].Int(), day) << daysAgo;
    EXPECT_EQ(guest.login["user"]["dailyWheel"]["day"].Int(), day) << daysAgo;
  }
}

TEST(Promise, WhoCompletesTheAlbumKeepsTheCrownsOfItsStamps) {
  Guest guest({"envelopes"});
  auto crowns = [&] {
    const Json ranking = guest.Ask("album/get_album_rankings");
    return RowOf(ranking["albumRanking"], "guid", guest.State("guid"))["pointsReward"].Int();
  };
  for (int collection = 1; collection <= 6; ++collection) {
    for (int stamp = 1; stamp <= 9; ++stamp) SetCountOfStamp(guest.Player(), 100 * collection + stamp, 1);
    // Marks the collection as counted already, so that its own crowns don't come in between. The
    // ranking must then rise by the album's 2,500 and lose nothing of what the stamps had brought.
    At(guest.State("album"), "scored/" + std::to_string(collection)) = true;
  }
  std::int64_t before = crowns();
  guest.Ask("album/score_stamps_album");
  EXPECT_EQ(crowns(), before + 2500);
}

// The chapters' challenges ask by the player's level.
TEST(Promise, AStorysEndIsToldAgainToWhoHasLostTheAnswerAndIsPaidOnce) {
  Guest guest({});
  guest.Ask("select_story_difficulty", {{"difficulty", 1}});
  guest.State("storyPage") = 15;
  // Both questions get numbers of their own, so the second answer isn't one that the server has
  // kept for a repeated question. The story itself has to tell the same again, and the equal
  // balance shows that it paid once.
  const Json told = guest.Ask("collect_story_finish");
  EXPECT_TRUE(told["advanceNextPageResponse"]["success"].Bool());
  EXPECT_EQ(guest.Ask("collect_story_finish"), told) << "with the same balance";
}

TEST(Promise, AStoryPaysByTheLevelOnWhichItGoesOn) {
  Guest guest({});
  guest.Rise(11);
  guest.Ask("select_story_difficulty", {{"difficulty", 0}});
  // The difficulty was chosen at level 11, but the pages must go by level 60: the first challenge
  // brings a tenth of the story's bets, at the usual bet of now.
  guest.Rise(60);
  constexpr int FirstChallenge = 2;
  EXPECT_EQ(guest.Ask("get_story")["storyData"]["pages"][FirstChallenge]["totalWin"].Int(),
            gifts::Story / 10 * UsualBet(60));
}

TEST(Promise, ASwapTokenSparesSomethingWhateverOneBets) {
  for (bool isLow : {true, false}) {
    Guest guest({"season"});
    guest.Ask("season/get_season_challenges_data");
    const std::int64_t usual = UsualBet(LevelOf(guest.Player())), bet = isLow ? usual / 5 : usual * 5;
    // The swap goes by the last bet, here a fifth of the usual one or five times as much. For the
    // low bet the new target is in coins and comes to 5 such bets; for the high one it is 2 as it
    // stands.
    guest.State("lastBet") = bet;
    const int place = isLow ? 0 : 1;  // "Spin 10 times", "Win 20 bets"
    const Json task = guest.State("season")["daily"][place];
    guest.Ask("season/replace_season_task", {{"activityLogID", task["activityLogID"]}});
    const std::int64_t left = guest.State("season")["daily"][place]["num"].Int();
    EXPECT_EQ(isLow ? left / bet : left, isLow ? 5 : 2);
  }
}

TEST(Promise, WhoLeavesATeamInTheSeasonsLastHoursStillGetsTheirShare) {
  Guest guest({"teams"});
  // An hour is left when the player goes, so nothing is due yet. The season then closes while they
  // are in no team, and their share has to be there after the next login.
  At(guest.State("teamSeason"), "ends") = Now() + Hour;
  guest.Ask("teams/leave_team");
  const std::int64_t before = guest.Wealth();
  guest.Pass(2 * 3600);
  guest.LogIn();
  EXPECT_GT(guest.Wealth(), before);
}

TEST(Promise, ANewHighestBetIsAnnouncedOnlyWhereItCanBeChosen) {
  Guest guest({"level-up pop-up"}, PlayerKind::New);
  for (int machine : {1101, 1131}) {
    // Back to level 39 for each machine, with experience enough to rise on the next spin. The
    // pop-up is shown at the first machine and not at the second, while the highest bet that is
    // told must in both cases be the last line bet on offer times 20.
    guest.Rise(39);
    guest.State("experience") = 1'000'000'000'000;
    const Json answer = guest.Spin(machine, "nothing");
    const Json& score = answer["scoreResult"];
    EXPECT_EQ(score["isShowLevelUpPopup"].Bool(), machine == 1101);
    EXPECT_EQ(score["levelInfo"]["nextMaxBet"].Int(), answer["betOptions"].Elements().back().Int() * 20);
  }
}

}  // namespace
}  // namespace desk

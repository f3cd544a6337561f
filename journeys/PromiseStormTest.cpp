// The player reads of a prize on the game's own screens, or buys something there, and something comes in between: a
// level, midnight, the end of it all, a break, a new login, a lost answer, or other things to do. What the screens had
// named must then be had, once. PromisesTest.cpp plays the same at the server alone.
//
// For a long evening: PROMISE_ROUNDS=1000 PROMISE_SEED=7 journeys --gtest_filter='*PromiseStorm*/Veteran'. The same
// seed plays the same game; PROMISE_DEAL=League plays that one only, JOURNEY_LOG=1 tells every deed.
// PROMISE_RESTARTS=100 counts the rounds of PromiseRestart, in which the program is killed and started anew.
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "desk/game/Albums.h"
#include "desk/game/teams/Team.h"
#include "engine/widgets/Aim.h"
#include "journeys/KeptWords.h"
#include "journeys/RoughPlay.h"

using namespace rough;
namespace files = std::filesystem;

namespace {

using desk::At;
using desk::Json;
using desk::Now;

// A double in seconds, as the game's clock and Deal::ends take it. desk::Day is another measure:
// it goes with Now(), which counts in milliseconds. The two must not be mixed.
constexpr double Day = 24 * 3600;
// GoOn looks about once a second, so this many looks without a tap make it try a way out.
constexpr int Patience = 8;     // seconds
// After this many taps GoOn leaves the deal's buttons alone until it has tried a way out, or it
// would press the same dead button until its time is up.
constexpr int TapsInVain = 10;  // such as on a page that was opened before the prize was won

// What can be had, and by which taps.
struct Deal {
  const char* name;
  std::set<std::string> switches;
  // Serves twice: as the endpoint whose answers get lost, and as a part that a payment's question
  // must contain to count for this deal.
  const char* paidBy;                              // the question that brings the coins
  // Listed from the lobby inwards. TapLastOf tries them from the end, so the deepest one that can
  // be reached is tapped.
  std::vector<std::string> way;                    // to the screen that names them; none: it comes by itself
  // The first is what CanTake looks for, and once it can be tapped the numbers on the screen are
  // read. It therefore has to appear together with the sum, while later ones may follow after the
  // tap.
  std::vector<std::string> take;                   // the first stands beside the sum
  const char* tile = nullptr;                      // further down the hall, where the way begins
  std::function<void(desk::Player&)> earn = {};    // before the login
  std::function<void(desk::Player&)> win = {};     // once in the lobby
  std::function<void(desk::Player&)> finish = {};  // once the player has read what that will bring
  // Should agree with the end that the server gives the event, since the happening "its end" takes
  // a break of this length and a minute more. With 0 that is a break of one minute.
  double ends = 0;                                 // in so many seconds; 0: never
  // The sum read at the first look doesn't bind such a deal, so CountPayments accepts a sum that
  // any screen has named since the round began. PromiseRestart leaves these deals out.
  bool isDrawn = false;                            // or told anew at each look: any screen may name it
  // More than one payment is then no difference.
  bool areMany = false;                            // of the same kind, and the player takes them all
  bool isForVeterans = false;
  // The payment is raised by this before it is looked for on the screens. With 5,000,000 here, a
  // payment of 2,000,000 has to have been named as 7,000,000.
  double isAddedTo = 0;  // coins that were paid before, and are named with them
};

// The designated initializers have to keep the order in which Deal declares its fields. The
// position in this table, together with the seed, decides which round plays a deal, so a new entry
// changes what a given seed plays.
const Deal Deals[] = {
    {.name = "DailyBonus",
     .switches = {"daily bonus"},
     .paidBy = "player/collect_daily_retention",
     .take = {"board/_collectButton"},
     .earn =
         [](desk::Player& player) {
           // Whole days by integer division: the bonus was last taken yesterday, so it is due
           // today. The streak follows from the date and lies between 0 and 4.
           player["dailyBonusTaken"] = Now() / desk::Day - 1;
           player["dailyBonusStreak"] = Now() / desk::Day % 5;
         },
     .ends = Day,
     .isForVeterans = true},
    {.name = "WelcomeBack",
     .switches = {"welcome back"},
     .paidBy = "popup/collect_welcome_back_popup",
     .take = {"CollectButton"},
     .earn = [](desk::Player& player) { player["lastSeen"] = Now() - 9 * desk::Day; }},
    {.name = "VersionBonus",
     .switches = {"version bonus"},
     .paidBy = "vorastore/collect_user_bonus_unity",
     .take = {"_postUpdatePanel/_collectButton"},
     .isForVeterans = true},
    {.name = "Tournament",
     .switches = {"tournaments"},
     .paidBy = "tournaments/collect_tournament_score",
     .take = {"_amazingButton"},
     .earn =
         [](desk::Player& player) {
           // The event is already over at the login and has points in it, so its result is what
           // the game has to show. League, Squads and HighRollers are set up in the same way.
           At(player["tournaments"], "Wild Rush") =
               Json::Object{{"ends", Now() - 100 * desk::Second}, {"score", 10'000'000}};
         }},
    {.name = "ChampionOfTheDay",
     .switches = {"champion"},
     .paidBy = "lounge/collect_cotd_score",
     .take = {"GetButton"},
     .earn =
         [](desk::Player& player) {
           player["championsDay"] =
               Json::Object{{"day", Now() / desk::Day - 1}, {"ends", Now()}, {"win", 1'000'000'000'000}};
         }},
    {.name = "League",
     .switches = {"league"},
     .paidBy = "lounge/collect_league_challenges_score",
     .take = {"_confirmButton"},
     .earn =
         [](desk::Player& player) {
           player["league"] = Json::Object{{"counter", 4},
                                           {"ends", Now() - desk::Minute},
                                           {"bet", 10'000},
                                           {"points", 5000},
                                           {"tasks", Json::List{}}};
         }},
    {.name = "Squads",
     .switches = {"squads"},
     .paidBy = "squads/collect_squad_rewards",
     .take = {"Squads_Results_Popup(Clone)/_closeButton"},
     .earn =
         [](desk::Player& player) {
           player["squads"] = Json::Object{{"counter", 1}, {"ends", Now() - desk::Hour}, {"points", 2500}};
         }},
    {.name = "HighRollers",
     .switches = {"high rollers"},
     .paidBy = "celebleague/collect_celeb_league_score",
     .take = {"parentObj/CollectButton"},
     .earn =
         [](desk::Player& player) {
           At(player["celebs"], "weekly") =
               Json::Object{{"number", 1}, {"ends", Now() - desk::Minute}, {"points", 99'000}};
         }},
    {.name = "SeasonsMission",
     .switches = {"season"},
     .paidBy = "season/complete_season_task",
     .way = {"SeasonButton/btn", "MissionsTab"},
     .take = {"Daily/CollectButton"},
     .win = [](desk::Player& player) { At(At(player["season"], "daily").MakeList().at(0), "isComplete") = true; },
     .ends = Day},
    {.name = "QuestsChest",
     .switches = {"quests"},
     .paidBy = "quest_challenges/collect_stage_reward",
     .way = {"QuestChallengesLobbySideButton/Button", "PickupMilestone_stageIndex=1/_mainButton"},
     .take = {"PickupMilestone_stageIndex=1/state/ready/_claimButton"},
     .win =
         [](desk::Player& player) {
           auto& stages = At(player["quest"], "stages").MakeList();
           // Written straight into the server's stages in place of playing them: one stage is
           // complete and the next one is open.
           At(stages.at(0), "completedAll") = true;
           At(stages.at(1), "isLocked") = false;
         },
     .ends = 7 * Day},
    {.name = "Letter",
     .switches = {"inbox"},
     .paidBy = "social/read_message",
     .way = {"InboxButton/btn", "updatesTab"},
     .take = {"_readButton"},
     .areMany = true},
    {.name = "FriendsGift",
     .switches = {"inbox"},
     .paidBy = "coupon/collect_gift",
     .way = {"InboxButton/btn", "giftsTab"},
     .take = {"friends/_collectButton"},
     .ends = Day,
     .areMany = true},
    {.name = "FriendWhoJoined",
     .switches = {"inbox"},
     .paidBy = "coupon/collect_friends_invite_rewards",
     .way = {"InboxButton/btn", "inviteTab"},
     .take = {"button_collectRewards"},
     .earn = [](desk::Player& player) { player["invitations"] = Json::List{Now() - desk::Day}; }},
    {.name = "Chest",
     .switches = {"chests"},
     .paidBy = "vorastore/collect_retention_box",
     .take = {"_buttonCollect"},
     .earn =
         [](desk::Player& player) {
           player["chest"] = Json::Object{{"id", 3}, {"coins", 900'000}, {"opens", 0}};
         }},
    {.name = "StoreBonus",
     .switches = {"classic store"},
     .paidBy = "vorastore/collect_store_bonus",
     .way = {"CoinStoreButton"},
     .take = {"BonusButton"}},
    {.name = "PackageOfCoins",
     .paidBy = "recipt",
     .way = {"CoinStoreButton"},
     .take = {"buyCoins 0/buyButton", "collect"},
     .isDrawn = true,
     .areMany = true},
    {.name = "PiggyBank",
     .paidBy = "recipt",
     .way = {"PiggyButton"},
     .take = {"_unlockButton", "collect"},
     .earn = [](desk::Player& player) { player["piggy"] = 3'000'000; },
     .areMany = true},  // it can be bought again at once
    {.name = "Advert",
     .switches = {"adverts"},
     .paidBy = "vorastore/collect_ads_placement",
     .take = {"WatchAdSideButton/Button", "CollectAdRewardPopup(Clone)/panel/_collectButton"},
     .isDrawn = true,
     .areMany = true},
    {.name = "InfiniteChallengesBonus",
     .switches = {"infinite challenges"},
     .paidBy = "vorastore/collect_user_bonus_infi",
     .way = {"LoungeSideButton/Button", "LoungeButton/btn"},
     .take = {"RoomBonusCollectButton"}},
    {.name = "TeamWork",
     .switches = {"teams"},
     .paidBy = "teams/collect_pass_reward",
     .way = {"TeamsButton/btn", "_teamWorkButton"},
     .take = {"_claimButton"},
     .earn =
         [](desk::Player& player) {  // all but one, since its end brings the coins of all in one letter
           for (int level = 2; level <= 15; ++level) desk::Append(At(desk::teams::Season(player), "levels"), level);
         },
     .ends = 14 * Day,
     .isForVeterans = true},
    {.name = "MapsStage",
     .switches = {"mini game"},
     .paidBy = "lounge/mini_game_advance_next_stage",
     .way = {"miniGameWidgetLobby/Button", "exploreBtn"},
     .take = {"MgCompletedStage_Popup(Clone)/board/go"},
     .earn =
         [](desk::Player& player) {
           player["keyGame"] =
               Json::Object{{"round", 0}, {"stage", 6}, {"keys", 1}, {"captain", "anna"}, {"isWon", true}};
         },
     .ends = 7 * Day},
    {.name = "MazesEnd",
     .switches = {"maze"},
     .paidBy = "lounge/mini_game_advance_next_stage",
     .way = {"MazeSideButton/Button"},
     .take = {"_endEventCollectButton"},
     .earn =
         [](desk::Player& player) {
           player["keyGame"] = Json::Object{{"round", 2}, {"stage", 5}, {"keys", 0}};
         },
     .ends = 7 * Day},
    {.name = "NewsFeed",
     .switches = {"news feed"},
     .paidBy = "vorastore/collect_user_bonus_salesfeed",
     .way = {"NewsButton"},
     .take = {"collectBtn"}},
    {.name = "EndlessSale",
     .switches = {"endless sale"},
     .paidBy = "popup/collect_endless_popup_stage",
     .way = {"EndlessSaleSideButton/Button"},
     .take = {"stage 0/card/_greenButton"}},
    {.name = "SaleOfTheDay",
     .switches = {"hot_sale"},
     .paidBy = "recipt",
     .way = {"HotSaleButton"},
     .take = {"BuyButton0", "collect"},
     .isDrawn = true,
     .areMany = true},
    {.name = "SeasonsLadder",
     .switches = {"season"},
     .paidBy = "season/collect_season_inbox_reward",
     .way = {"SeasonButton/btn", "RewardsTab"},
     .take = {"Tier_3/FreePickUpContainer/ClaimButton"},  // at the season's end all come together, as one sum
     .areMany = true,
     .isForVeterans = true},
    {.name = "TeamsSeason",
     .switches = {"teams"},
     .paidBy = "teams/collect_season_reward",
     .take = {"_claimButton"},
     .earn = [](desk::Player& player) { At(desk::teams::Season(player), "ends") = Now() - desk::Hour; },
     .isForVeterans = true},
    {.name = "LoungesBonus",
     .switches = {"lounge"},
     .paidBy = "challenges/collect_extra_challenges_room_bonus",
     .way = {"SlotsContainer/1101/SlotButton", "LoungeButton/btn"},
     .take = {"CollectButton"}},
    {.name = "DailyWheel",
     .switches = {"daily wheel"},
     .paidBy = "vorastore/collect_daily_wheel",
     .take = {"SkipButton", "board/CollectButton"},
     .isDrawn = true,
     .areMany = true},
    {.name = "WheelOfPayments",
     .paidBy = "spin_wheel_of_payment",
     .take = {"parent/SpinButton", "great"},
     .earn = [](desk::Player& player) { player["wheelOfPayments"] = 5'000'000; },
     .isDrawn = true,
     .isAddedTo = 5'000'000},
    {.name = "BigWinWheel",
     .paidBy = "spin_wheel_of_fortune",
     .take = {"SpinBtn", "EndPopupCollectBtn"},
     .earn =
         [](desk::Player& player) {
           player["bigWinWheel"] = Json::Object{{"wheelType", 2}, {"wofMaxPrize", 700'000}};
         },
     .isDrawn = true},
    {.name = "PetsMission",
     .switches = {"pets"},
     .paidBy = "pet_challenges/complete_pet_task",
     .way = {"SlotsContainer/1101/SlotButton"},
     .take = {"PetsMissionsCompletedPopup(Clone)/_collectButton"},
     .earn =
         [](desk::Player& player) {
           // The task is complete before the login, and its prize of 5,500,000 is waiting when the
           // way leads into the machine.
           Json task = Json::Object{{"id", 1},
                                    {"num", 1},
                                    {"isComplete", true},
                                    {"enable", true},
                                    {"activityLogID", "first"},
                                    {"availablePrizesData", Json::List{desk::CoinsPrize(5'500'000)}}};
           player["petMissions"] = Json::Object{{"ends", Now() + 2 * desk::Day}, {"tasks", Json::List{task}}};
         },
     .ends = 2 * Day},
    {.name = "StorysEnd",
     .paidBy = "collect_story_finish",
     .way = {"DynamicLobbyIcon(Clone)/_button"},
     .take = {"finishPage/collectButton"},
     .tile = "DynamicLobbyIcon(Clone)",
     .earn =
         [](desk::Player& player) {
           for (auto [key, value] : {std::pair{"storyDifficulty", 2}, {"storyPage", 15}, {"storyPrize", 9'000'000}})
             player[key] = value;
         }},
    {.name = "Survivor",
     .switches = {"survivor"},
     .paidBy = "tournaments/collect_tournament_score",
     .take = {"RoyaleSurvivor_LostPopup(Clone)/_closeButton"},
     .earn =
         [](desk::Player& player) {
           // The player's score of 5 stands against four rivals with 900,000,000 each, so the
           // player has lost and the popup for that comes.
           Json::List players{Json::Object{{"guid", player["guid"].Text()}, {"score", 5}, {"isBurn", false}}};
           for (int rival = 1; rival < 5; ++rival)
             players.push_back(Json::Object{{"guid", rival}, {"score", 900'000'000}, {"isBurn", false}});
           player["survivor"] =
               Json::Object{{"number", 1}, {"start", Now() - desk::Hour}, {"bet", 50'000}, {"players", players}};
         }},
    {.name = "AlbumsCollection",
     .switches = {"envelopes", "no glossy"},
     .paidBy = "album/score_stamps_collection",
     .way = {"AlbumButton/btn", "StampCollection_1/Button"},
     .take = {"book/CloseButton"},
     .finish =
         [](desk::Player& player) {
           // One of each of the nine stamps completes the collection. This may happen only after
           // its prize has been read, which is why it is a finish and not an earn.
           for (int stamp = 101; stamp <= 109; ++stamp) desk::SetCountOfStamp(player, stamp, 1);
         },
     .ends = 60 * Day,
     .isDrawn = true},
    {.name = "LoungesChest",
     .switches = {"lounge"},
     .paidBy = "challenges/get_extra_challenges_data",
     .way = {"SlotsContainer/1101/SlotButton", "LoungeButton/btn"},
     .take = {"extraChallenges/CloseButton"},
     .win =
         [](desk::Player& player) {
           Json& task = At(player["lounge"], "tasks").MakeList()[0];
           At(task, "isComplete") = true;
           // The points stop short by just what this task brings: with a task of 600 they are
           // 49,400, and taking it makes 50,000.
           At(player["lounge"], "points") = 50'000 - task["RewardPoints"].Int();
         },
     .ends = 6 * Day,
     .isDrawn = true},
    {.name = "InfiniteChallengesChest",
     .switches = {"infinite challenges"},
     .paidBy = "infi_challenges/collect_infi_rewards",
     .way = {"LoungeSideButton/Button", "LoungeButton/btn"},
     .take = {"LoungeGift(Clone)/popupAnimator/CloseButton"},
     .win =
         [](desk::Player& player) {
           Json& today = player["infinite"];
           // The prizes of the bar's third step are copied to those that wait to be collected, so
           // that the sum on the bar and the sum paid come from the same entry.
           At(today, "mainBarRewards") = At(today, "mainBar").MakeList()[2]["availablePrizes"];
           At(today, "pointsRewardMainBar") = 700;
           At(At(today, "tasksList").MakeList()[0], "completedTimes") = 1;
         },
     .ends = Day},
    {.name = "InfiniteChallengesPresent",
     .switches = {"infinite challenges"},
     .paidBy = "infi_challenges/collect_secondary_bar_reward",
     .way = {"LoungeSideButton/Button", "LoungeButton/btn"},
     .take = {"card/_collectButton", "_claimPrizesButton"},
     .win = [](desk::Player& player) { At(player["infinite"], "secondaryBarRewardsToCollect") = 1; },
     .isDrawn = true},
};

// Each round hands the phone to a fresh player, reads what the screens promise, lets one or two
// things come between, and then looks for the payment. Two records are compared: _named holds the
// words from the screens, _paid the payments that the casino reports. Life below plays the same
// round, split over two processes.
class PromiseStorm : public RoughPlay {
 protected:
  PromiseStorm() {
    areErrorsUsual = true;  // answers get lost on any line
    // The line's delays come from the seed as well, so that a seed repeats the whole game.
    if (GetParam().isLineBad) server.line = desk::PhoneLine(static_cast<std::uint64_t>(seed), desk::PhoneLine::Slow);
    for (auto& deal : Deals)
      if (auto only = Setting("PROMISE_DEAL"); only.empty() ? !deal.isForVeterans || !IsNew() : only == deal.name)
        _deals.push_back(&deal);
  }
  // Rounds in which nothing was named are no failures. The tally shows them, with the deals that
  // weren't reached, so that a quiet evening isn't taken for a good one.
  ~PromiseStorm() override {
    fmt::print("{} rounds, {} named nothing, {} differ {}\n", _rounds, _unnamed, _differences,
               testing::PrintToString(_unreached));
  }

  static std::set<std::string> SwitchesOfAll() {
    std::set<std::string> all;
    for (auto& deal : Deals) all.insert(deal.switches.begin(), deal.switches.end());
    return all;
  }
  // To be called once for each fixture, as every call adds a listener. All payments are kept,
  // whatever the deal, because GainsUnasked has to subtract them from the balance.
  void HearOfPayments() {
    casino->OnNews("paid", [this](const Json& news, desk::Player&) {
      _paid.push_back({news["question"].Text(), std::stod(news["coins"].Text())});
    });
  }

  void PlayDeal() {
    // Walks through the deals from the seed onwards and starts over at the end. With ten deals and
    // seed 7 the rounds play the deals at index 7, 8, 9 and then 0. The count goes up here, so
    // reports number the rounds from 1.
    _deal = _deals[(seed + _rounds++) % _deals.size()];
    Begin();
    if (ReadPromise()) {
      for (int happenings = 1 + _hand.Below(2); happenings > 0; --happenings) LetSomethingHappen();
      HavePromise();
    }
    // Faults that weren't used up must not disturb the last comparison of the balance.
    server.Behave();
    if (FindBack()) CheckBalance();
  }

  bool ReadPromise() {
    // A deal that can't be reached in a minute is counted and logged, and PlayDeal then skips the
    // happenings and the search for the payment.
    if (!GoOn([this] { return CanTake(); }, 60)) {
      ++_unnamed, ++_unreached[_deal->name];
      engine::Console::Log("Unreached: {}; can be tapped: {}", fmt::join(NamesOfPopups(), ", "),
                           _hand.WhatCanBeTapped());
      return false;
    }
    game.Run(5, LongFrame);  // until it has counted up
    _named = NumbersThatShow();
    // Level, club and rank at the time of reading. If they change later, IsNamed also accepts sums
    // from newer screens.
    _standing = Standing();
    if (_deal->finish) _deal->finish(Player());
    return true;
  }

  void HavePromise() {
    auto isPaid = [this] { return CountPayments() > 0; };
    // The first try goes without a new login. Only if it brings nothing do up to three logins
    // follow, each with a minute to find the prize, and they stop as soon as it was paid or came
    // in some other way.
    GoOn(isPaid, 40);
    for (int login = 0; login < 3 && !isPaid() && !HasComeUnasked(); ++login) {
      LogIn();
      GoOn(isPaid, 60);
    }
    // The condition is never true, so the whole 12 seconds are played, and the buttons are still
    // tapped if they show. A prize that can be had twice would be had here.
    GoOn([] { return false; }, 12);  // it isn't paid again
    int payments = CountPayments();
    // Without a payment the sum has to have come as a letter or straight into the balance. Several
    // payments are a difference only for a deal that pays once, and only while the day of Earn
    // lasts: after midnight a second daily bonus is rightful.
    if (payments == 0 ? !HasComeUnasked() : payments > 1 && !_deal->areMany && Now() / desk::Day == _day) Differ();
  }

  struct Payment {
    std::string question;
    double coins;
  };

  // What has to be so before the login.
  void Earn() {
    if (IsNew()) {
      Player()["level"] = 25;  // where nearly all is open
      Player()["pets"] = Json::Object{{"name", "Ember"}, {"level", 1}};
    }
    if (_deal->earn) _deal->earn(Player());
    _hand.Note(_deal->name);
    // Taken after earn and before the login, so that whatever the login brings already counts as a
    // gain.
    _coins = static_cast<double>(desk::Coins(Player()));
    _since = desk::DateText(Now());
    _day = Now() / desk::Day;  // the next one may bring it again
  }
  void Win() {
    if (!_deal->win) return;
    game.Run(8, LongFrame);  // the game asks for what is on, and the server sets it up
    _deal->win(Player());
  }
  // The order is fixed: the new player is handed over before Earn writes to it, Earn comes before
  // the login that shows its effect, and Win after it. The records of the former round are cleared
  // first.
  void Begin() {
    server.Behave();
    _paid.clear(), _named.clear(), _between.clear();
    // LogIn starts with a break of this length, so screens from before its end belong to the
    // former player and must not count as having named anything.
    _begun = Clock::Steady() + BreakThatLogsInAgain;
    casino->HandOver({GetParam().player, _deal->switches, true});
    Earn();
    LogIn();
    Win();
  }
  void LogIn() {
    TakeBreak(BreakThatLogsInAgain);
    game.Run(3, LongFrame);
    // Waits up to 45 seconds for the lobby. Not getting there is no failure here: the callers go
    // on, and their own limits decide.
    for (int wait = 0; wait < 90 && !IsInLobby(); ++wait) game.Run(0.5, LongFrame);
  }

  static bool IsNew() { return GetParam().player == desk::PlayerKind::New; }
  static bool CanBeTapped(const std::string& name) {
    try {
      // Aim::At throws a runtime_error for what can't be reached, which is an ordinary "no" here.
      // Any other kind of exception still gets through.
      return engine::Aim::At(name).x >= 0;
    } catch (const std::runtime_error&) {
      return false;
    }
  }
  bool CanTake() const { return CanBeTapped(_deal->take.front()); }
  bool TapLastOf(const std::vector<std::string>& names) {
    // Backwards, so that a step further on wins. For PackageOfCoins "collect" is tapped if it
    // shows, and otherwise the button that buys.
    for (auto name = names.rbegin(); name != names.rend(); ++name) {
      if (!CanBeTapped(*name)) continue;
      _hand.Note(*name);
      game.Tap(*name);
      return true;
    }
    return false;
  }

  // As somebody does who wants to have it.
  bool GoOn(const std::function<bool()>& until, double seconds) {
    // Looks once a second until the condition holds or the time is up. A tap on the deal's own
    // buttons starts the count of looks anew; eight looks without one bring a tap on a way out,
    // which allows the deal's buttons again. The screens are read at each look, so sums that show
    // only briefly on the way are kept too.
    int looks = 0, taps = 0;
    // Measured on the steady clock, so that the jump to midnight doesn't use up the time. The
    // condition is asked before the limit, and success at the last look still counts.
    for (double end = Clock::Steady() + seconds; !until(); game.Run(1, LongFrame)) {
      if (Clock::Steady() > end) return false;
      ReadScreens();
      if (auto tile = _deal->tile && IsHome() ? World::Find(_deal->tile) : nullptr) ScrollTo(tile->place);
      // What can be taken goes before the way to it, or an open prize would be left for another
      // tap in the lobby.
      if (taps < TapsInVain && (TapLastOf(_deal->take) || TapLastOf(_deal->way)))
        ++taps, looks = 0;
      else if (++looks % Patience == 0)
        _hand.TapWayOut(), taps = 0;
    }
    return true;
  }

  // Picks one of nine cases and adds its words to _between, which Differ puts into its report. The
  // changes are made at the server, the clock or the line; what the game makes of them is left to
  // HavePromise.
  void LetSomethingHappen() {
    static const std::vector<Fault> faults{Fault::Delay(8), Fault::Delay(40), Fault::Refusal(500),
                                           Fault::Broken(), Fault::CutOff(),  Fault::Silence()};
    switch (_hand.Below(9)) {
      case 0:
        _between += "levels, ";
        desk::Add(Player()["level"], 1 + _hand.Below(60));
        break;
      case 1:
        _between += "midnight, ";
        // The start of today's UTC day plus 24 hours: at 23:59 the clock moves by a minute, just
        // after midnight by nearly a whole day. It can't go backwards.
        game.Time().SetUtc(UtcTime(std::chrono::floor<std::chrono::days>(Clock::Utc()) + std::chrono::hours(24)));
        game.Run(3, LongFrame);
        break;
      case 2:
        _between += "its end, ";
        TakeBreak(_deal->ends + 60);
        break;
      case 3:
        _between += "a break, ";
        TakeBreak(_hand.Sometimes(2) ? 60 : BreakThatLogsInAgain);
        break;
      case 4:
        _between += "a login from elsewhere, ";
        // The next request, whichever it is, is answered as if the session were no longer valid.
        server.Misbehave("*", Fault::Refusal(401).Times(1));
        break;
      case 5:
        _between += "a lost answer, ";
        // Strikes the request that brings the prize, once or twice in a row. It waits there until
        // that request is made, at the latest until Behave is called.
        server.Misbehave(_deal->paidBy, _hand.OneOf(faults).Times(1 + _hand.Below(2)));
        break;
      case 6:
        _between += "a lost answer, ";
        // One fault, and then on into the next case: the answer is lost while the game is already
        // logging in again.
        server.Misbehave(_deal->paidBy, _hand.OneOf(faults).Times(1));
        [[fallthrough]];
      case 7:
        _between += "a login in the midst of it, ";
        TapLastOf(_deal->take);
        // Between 0 and 1.9 seconds, so that the login hits the request at varying moments: before
        // it has arrived, during it or after its answer.
        game.Run(_hand.Below(20) / 10.0, LongFrame);
        LogIn();
        break;
      default:
        _between += "other things, ";
        for (int tap = 0; tap < 4; ++tap, game.Run(1, LongFrame)) _hand.TapWayOut();
    }
  }

  // Events pay at their end, or leave a letter.
  std::vector<double> GainsUnasked() {
    // The first entry is what the balance has gained beyond all payments heard of: from 1000 to
    // 1500 with payments of 300, it is 200. Letters follow one by one, as each has to match a
    // named sum by itself.
    std::vector gains{static_cast<double>(desk::Coins(Player())) - _coins};
    for (auto& payment : _paid) {
      gains.front() -= payment.coins;
      // A letter that was read has been subtracted with the other payments, yet it may be the very
      // form in which the prize came. So its sum is listed again.
      if (payment.question.find("social/read_message") != payment.question.npos) gains.push_back(payment.coins);
    }
    for (const Json& letter : Player()["messages"].Elements())
      if (letter["couponSource"] != Json("dailyMail") && letter["date"].Text() >= _since)
        gains.push_back(letter["voraCoins"].Number());
    return gains;
  }
  bool HasComeUnasked() {
    return std::ranges::any_of(GainsUnasked(), [this](double coins) { return IsNamed(coins); });
  }
  // With a higher one some offers grow, which the next look at them shows.
  std::string Standing() {
    auto& player = Player();
    return fmt::format("{} {} {}", player["level"].Int(), player["club"].Int(), player["vipRank"].Int());
  }
  bool IsNamed(double coins) {
    // The balance often shows no gain, or a loss after a purchase, and neither can be a promise
    // that was kept.
    if (coins <= 0) return false;
    // After a change of standing a sum from any screen since the round began is enough. Otherwise
    // only the words from the first reading count.
    if (Standing() != _standing && HaveScreensNamed(coins, _begun)) return true;
    return std::ranges::any_of(_named, [&](auto& words) { return Names(words, coins); });
  }
  // Counts the payments that come from the deal's own question and also have a named sum. One with
  // a different sum isn't counted, so a prize paid at the wrong height looks like one that was not
  // paid, and HavePromise reports it.
  int CountPayments() {
    auto isTold = [this](const Payment& payment) {
      return _deal->isDrawn ? HaveScreensNamed(payment.coins + _deal->isAddedTo, _begun) : IsNamed(payment.coins);
    };
    return static_cast<int>(std::ranges::count_if(_paid, [&](const Payment& payment) {
      return payment.question.find(_deal->paidBy) != payment.question.npos && isTold(payment);
    }));
  }

  void Differ() {
    ++_differences;
    std::string paid;
    for (auto& [question, coins] : _paid) paid += fmt::format("{} {}, ", question, coins);
    // Each happening ends with a comma, so this reads like "after midnight, its end, paid 0
    // times".
    Report(fmt::format("Round {}, {}, after {}paid {} times", _rounds, _deal->name, _between, CountPayments()),
           fmt::format("came unasked: {}; paid: {}; named: {}", fmt::join(GainsUnasked(), ", "), paid,
                       fmt::join(_named, " | ")));
  }

  // These point into Deals, which lasts as long as the program.
  std::vector<const Deal*> _deals;
  const Deal* _deal = nullptr;
  int _rounds = 0, _differences = 0, _unnamed = 0;
  std::map<std::string, int> _unreached;
  std::set<std::string> _named;  // words with a number in them
  std::vector<Payment> _paid;
  std::string _between, _since, _standing;
  // The first is on the steady clock, the second the balance at the round's start. In Life::Keep
  // the first stays 0, so all screens since the restart count.
  double _begun = 0, _coins = 0;
  // The number of the day on which the round began, by the player's clock.
  std::int64_t _day = 0;
};

TEST_P(PromiseStorm, BringsWhatTheScreensHadNamed) {
  Start(Veteran(SwitchesOfAll()));  // some features look at theirs only now
  HearOfPayments();
  while (_rounds < NumberSetting("PROMISE_ROUNDS", 6)) PlayDeal();
}

// From one start of the program until it is killed. The phone and the player last longer.
class Life : public PromiseStorm {
 public:
  // Both halves of a round are built with the same seed and round number and therefore choose the
  // same deal. The folder for the phone has to be set before Prepare, so that the game's files
  // land where the next process finds them; the player is stored beside it.
  Life(const std::string& folder, int round) : _folder(folder) {
    files::remove_all(Files::DataFolder());
    Files::SetDataFolder(_folder + "phone/");
    std::erase_if(_deals, &Deal::isDrawn);  // nobody knows what these would have told
    _deal = _deals[(seed + round) % _deals.size()];
    server.GetPlayer() = desk::Player(_folder + "player");
    Prepare({GetParam().player, _deal->switches, true});
    HearOfPayments();
  }

  void Promise() {
    Earn();
    Start();
    Win();
    if (!ReadPromise()) return;
    // In half of the rounds the prize is already being taken, so that the kill can fall between
    // the request and its answer.
    if (_hand.Sometimes(2)) TapLastOf(_deal->take);
    game.Run(_hand.Below(20) / 10.0, LongFrame);
    Json::List named(_named.begin(), _named.end()), paid;
    for (auto& [question, coins] : _paid) paid.push_back(Json::Object{{"question", question}, {"coins", coins}});
    // All that Keep needs and can't find in the player: the balance and date of the start, the
    // promise, and the payments made so far. The standing isn't stored but taken anew after the
    // restart.
    Json state = Json::Object{{"time", Now()}, {"since", _since}, {"coins", _coins}, {"named", named}, {"paid", paid}};
    // Written last, so that a promise that was never read leaves no file and Keep has nothing to
    // look for.
    Files::WriteSafely(_folder + "state", state.Write());
  }
  void Keep() {
    auto state = Json::Parse(Files::Read(_folder + "state"));
    if (!state) return;  // nothing was named
    const Json known = *state;
    // A new process would start with its own clock. This one goes on from the end of the former
    // life, up to 999 seconds later, so that time doesn't run backwards for the player.
    game.Time().SetUtc(UtcTime(std::chrono::milliseconds(known["time"].Int() + _hand.Below(1000) * desk::Second)));
    _since = known["since"].Text();
    _coins = known["coins"].Number();
    _day = Now() / desk::Day;
    for (const Json& words : known["named"].Elements()) _named.insert(words.Text());
    // A payment from before the kill counts as well: a prize paid in the first life must not be
    // paid again in the second.
    for (const Json& each : known["paid"].Elements())
      _paid.push_back({each["question"].Text(), each["coins"].Number()});
    _between = "a restart, ";
    _standing = Standing();
    Start();
    HavePromise();
  }

 private:
  // Life is built by hand within another test and not run by gtest, but testing::Test demands this
  // method.
  void TestBody() override {}
  std::string _folder;
};

// Life asks for GetParam although gtest has set the parameter for this suite. That works because
// WithParamInterface keeps it in a static member for each type, so both suites have to use
// Evening.
class PromiseRestart : public testing::TestWithParam<Evening> {
 protected:
  // As phones do it: nothing is told, and what was not written yet is lost.
  void Live(void (Life::*course)(), int round) {
    // Text still in the buffers would be copied by fork and printed by both processes.
    std::fflush(nullptr);
    pid_t child = fork();
    if (child == 0) {
      Life life(folder, round);
      try {
        (life.*course)();
      } catch (const std::exception& error) {
        // An exception must not leave the child's branch, or the child would go on with the
        // parent's tests. As a failure it decides the exit code instead.
        ADD_FAILURE() << error.what();
      }
      std::fflush(nullptr);
      // Ends the child without running destructors, so neither the game nor life can save anything
      // on the way out. Only the output is flushed before. The result goes to the parent as 0 or
      // 1.
      _exit(HasFailure());
    }
    int end = 0;
    waitpid(child, &end, 0);
    // This is the raw status from waitpid: it is 0 only after an exit with code 0, so a child that
    // was ended by a signal fails here as well.
    EXPECT_EQ(end, 0) << "round " << round;
  }
  // Made in the parent, so both children of a round get the same path, and its process number
  // keeps simultaneous runs apart.
  const std::string folder = (files::temp_directory_path() / fmt::format("promises_{}/", getpid())).string();
};

TEST_P(PromiseRestart, BringsWhatTheScreensHadNamed) {
  for (int round = 0; round < NumberSetting("PROMISE_RESTARTS", 2); ++round) {
    // The folder is new for each round and removed after it, so a state left from one round can't
    // be taken for the promise of the next.
    files::create_directories(folder + "phone");
    Live(&Life::Promise, round);
    Live(&Life::Keep, round);
    files::remove_all(folder);
  }
}

// The names become part of the test names, in which gtest allows letters, digits and underscores.
// The last value decides whether the line is slow.
const auto Evenings = testing::Values(Evening{"Veteran", desk::PlayerKind::Veteran, false},
                                      Evening{"Newcomer", desk::PlayerKind::New, false},
                                      Evening{"VeteranOnSlowLine", desk::PlayerKind::Veteran, true},
                                      Evening{"NewcomerOnSlowLine", desk::PlayerKind::New, true});
INSTANTIATE_TEST_SUITE_P(Evenings, PromiseStorm, Evenings, testing::PrintToStringParamName());
INSTANTIATE_TEST_SUITE_P(Evenings, PromiseRestart, Evenings, testing::PrintToStringParamName());

}  // namespace

// The games that are played with keys. An event lasts a week or until it is finished, and the next login begins
// another: the map and the maze by turns. The switches "mini game" and "maze" choose one, "key challenges" adds tasks
// that award keys, and "maze ftue" puts the short maze of a first time before all of them. One game is on at a time,
// in player["keyGame"] or player["firstMaze"].
//
// Keys may have been bought: those that are left at the end of an event are there in the next. What was won in its last
// stage, and not collected, comes as letters.
//
// Journeys say what comes next in player["keysNext"] (won by a spin) and player["itemNext"] ("part", "coins", "none").
#include "desk/game/Gifts.h"
#include "desk/game/Lobby.h"
#include "desk/game/Openings.h"
#include "desk/game/Promises.h"
#include "desk/game/Purchases.h"
#include "desk/game/Rewards.h"
#include "desk/game/Sales.h"
#include "desk/game/Tasks.h"
#include "desk/game/Turns.h"
#include "engine/basics/Format.h"
#include "engine/basics/Random.h"

namespace desk {
namespace {

using engine::Random;

constexpr int FromLevel = OpensAt("key games"), KeysToBeginWith = 3, BoosterStage = 4;
constexpr std::int64_t Week = 7 * Day - 4 * Hour, TimeToCollect = Minute;

struct Rules {
  int gameType, rounds;
  std::vector<int> items;  // of each stage; 0: a sale
  const char* stateName;
};
const Rules Maze{0, 3, {2, 3, 3, 4, 4, 0}, "keyGame"};
const Rules Map{1, 3, {6, 6, 6, 8, 8, 8, 8, 0, 8, 8, 10, 10, 10, 10, 10}, "keyGame"};
const Rules FirstMaze{3, 1, {2, 2, 3}, "firstMaze"};

// Beside the coins, and in a letter of its own when the round is collected too late.
Json::List GrandPrizes(Player& player, std::int64_t round) {
  return {BoostOr(player, EnvelopePrize(12 + static_cast<int>(round)), static_cast<int>(round) + 1)};
}

Json KeysPrize(int keys) {
  return Json::Object{{"giftType", KeysGift}, {"amountOfGameKeys", keys}, {"clientInfo", engine::Format("x{0}", keys)}};
}

// One player's way through one event.
class KeyGame {
 public:
  KeyGame(Casino& casino, const Rules& rules) : _casino(casino), _player(casino.GetPlayer()), _rules(rules) {}

  Json LoginData() {
    BeginEventIfDue();
    std::int64_t ends = (*this)["ends"].Int();
    Json::List looks = ListOf(0, std::ssize(_rules.items), [&](int stage) {
      return Json::Object{{"stageArtIndex", stage % 2}};
    });
    Json client =
        Json::Object{{"GameType", _rules.gameType}, {"buyKeysPopupId_Mobile", "keys_sale"}, {"webStagesBg", looks}};
    return Json::Object{{"available", !IsOver()}, {"endTime", ends / Second}, {"clientData", client}};
  }

  Json State() {
    const Json state = _player[_rules.stateName];
    Json stage = StageData(Stage());
    bool waitsForCaptain = IsMap() && state["captain"].IsNull();
    Json::List stages = ListOf(0, std::ssize(_rules.items), [&](int each) { return StageData(each); });
    std::int64_t round = std::min<std::int64_t>(Round(), _rules.rounds - 1);
    Json position = Json::Object{{"eventCounter", _player["keyEventsOver"].Int() + 1},
                                 {"round", round},
                                 {"stage", Stage()},
                                 {"captain", state["captain"]},
                                 {"type", IsFinished()      ? "finish"
                                          : waitsForCaptain ? "start"
                                                            : stage["type"]},
                                 {"amountOfKeysAvailable", state["keys"].Int()},
                                 {"amountOfKeysUsedOnCurrentStage", state["opened"].Size()},
                                 {"amountOfMapPartsAvailable", state["isWon"].Bool() ? 1 : 0},
                                 {"items", Items()},
                                 {"totalWin", StageWin(Stage())}};
    return Json::Object{{"isSuccess", true},
                        {"usersStageData", position},
                        {"stageData", stage},
                        {"roundData", Json::Object{{"amountOfRounds", _rules.rounds}, {"stages", stages}}},
                        {"grandPrize", GrandPrize(round)},
                        {"grandAvailablePrizesOnComplete", GrandPrizes(_player, round)},
                        {"voraCoinsStr", CoinsText(_player)}};
  }

  Json Unlock(std::int64_t index) {
    if (IsFinished() || (*this)["isWon"].Bool() || (*this)["isSettled"].Bool()) return Refusal("The stage is over");
    if (index < 0 || index >= _rules.items.at(Stage()) || Items()[index]["state"].Text() == "opened")
      return Refusal("No such item is closed");
    if ((*this)["keys"].Int() < 1) return Refusal("No keys");
    Add((*this)["keys"], -1);
    const Json prize = DrawItem();
    Pay(_player, prize["voraCoins"].Int());
    (*this)["isWon"] = prize["amountOfMapParts"].Int() > 0;
    Append((*this)["opened"], Json::Object{{"itemIndex", index}, {"state", "opened"}, {"itemData", prize}});
    return With(State(), {{"availablePrize", prize}, {"itemIndex", index}});
  }

  Json Advance(const Json& question) {
    if (IsMap() && (*this)["captain"].IsNull()) {
      (*this)["captain"] = question["captain"];
      return State();
    }
    if (!MayAdvance()) return Refusal("The stage is not won");
    std::int64_t round = Round();
    Json::List prizes = PassStage();
    std::int64_t win = CoinsIn(prizes);
    GivePrizes(_casino, prizes, IsMap() ? "mini_game_stage" : "mini_game_picker_stage");
    if (win > 0) prizes.erase(prizes.begin());
    Json answer = State();
    At(answer, "currentVoracoins") = win > 0 ? Coins(_player) : 0;
    if (Round() > round) At(answer, "rewards") = Json::Object{{"totalWin", win}, {"availablePrizesData", prizes}};
    return answer;
  }

  Json RoundsAhead() {
    Json::List rounds = ListOf(Round(), _rules.rounds, [&](int round) {
      return Json::Object{{"roundIndex", round},
                          {"grandPrize", GrandPrize(round)},
                          {"grandAvailablePrizesOnComplete", GrandPrizes(_player, round)},
                          {"isLocked", round > Round()}};
    });
    return Json::Object{{"notFinishedRounds", rounds}};
  }

  Json AddKeys(std::int64_t keys) {
    Add(Keys(), keys);
    return Json::Object{{"currentAmountOfKeys", Keys().Int()}, {"amountOfKeysWon", keys}};
  }

  std::int64_t TakeKeys() { return std::exchange(Keys(), 0).Int(); }

  // Nobody had gone on from the last stage that was won. Behind it may lie a sale, and the end of the round.
  void Settle() {
    Json::List won;
    while (MayAdvance()) std::ranges::copy(PassStage(), std::back_inserter(won));
    for (const Json& prize : won) Add(Keys(), prize["amountOfGameKeys"].Int());
    std::erase_if(won, [](const Json& prize) { return prize["giftType"].Int() == KeysGift; });
    SendLetters(_casino, won, IsMap() ? "The bay has closed" : "The maze has closed",
                "You had won this before the end, so here it is.");
  }

  bool IsFinished() { return Round() >= _rules.rounds; }
  bool IsMap() const { return &_rules == &Map; }  // its tries are cannon balls, those of the maze are keys
  bool IsAtItsEnd() { return Round() == _rules.rounds - 1 && Stage() + 1 == std::ssize(_rules.items); }
  bool IsOver() { return IsFinished() || (!(*this)["ends"].IsNull() && Now() >= (*this)["ends"].Int()); }
  Json& operator[](const char* member) { return At(_player[_rules.stateName], member); }

 private:
  Json& Keys() {
    Json& keys = (*this)["keys"];
    if (keys.IsNull()) keys = KeysToBeginWith;
    return keys;
  }

  std::int64_t Round() { return (*this)["round"].Int(); }
  std::int64_t Stage() { return (*this)["stage"].Int(); }
  std::int64_t Worth(std::int64_t round) { return BetOf(_player[_rules.stateName], _player) * (round + 1); }
  std::int64_t StageWin(std::int64_t stage) {
    return _rules.items.at(stage) ? (gifts::KeyGameStage + stage / 3) * Worth(Round()) : 0;
  }
  std::int64_t GrandPrize(std::int64_t round) { return gifts::KeyGameRound * std::ssize(_rules.items) * Worth(round); }
  bool MayAdvance() { return !IsFinished() && (_rules.items.at(Stage()) == 0 || (*this)["isWon"].Bool()); }

  void BeginEventIfDue() {
    Keys();
    if ((*this)["ends"].IsNull()) (*this)["ends"] = Now() + Week;
    (*this)["stage"] = std::min(Stage(), std::ssize(_rules.items) - 1);
  }

  // Leaves a stage that is won, or a sale. Gives what that brings, the coins first.
  Json::List PassStage() {
    std::int64_t coins = StageWin(Stage());
    Json::List prizes = IsMap() ? StageData(Stage())["availablePrizesOnComplete"].Elements() : Json::List{};
    if (Add((*this)["stage"], 1); Stage() == std::ssize(_rules.items)) {
      coins += GrandPrize(Round());
      std::ranges::copy(GrandPrizes(_player, Round()), std::back_inserter(prizes));
      Add((*this)["round"], 1);
      (*this)["stage"] = 0;
    }
    (*this)["opened"] = Json::List{};
    (*this)["isWon"] = false;
    if (coins > 0) prizes.insert(prizes.begin(), CoinsPrize(coins));
    return prizes;
  }

  // The maze shows a stage's coins as its first prize, the map as its total win.
  Json StageData(std::int64_t stage) {
    int items = _rules.items.at(stage);
    Json::List prizes;
    if (items && !IsMap()) prizes.push_back(CoinsPrize(StageWin(stage)));
    if (items && IsMap() && stage % 3 == 0) prizes.push_back(KeysPrize(1));
    if (items && IsMap() && stage == BoosterStage)  // for an hour spins find twice as many
      prizes.push_back(Json::Object{{"giftType", KeyBoosterGift}, {"clientInfo", "1h"}});
    return Json::Object{{"roundIndex", Round()},
                        {"stageIndex", stage},
                        {"items", items},
                        {"type", items ? "encounter" : "sale"},
                        {"popupIdMobile", items ? "" : "keys_stage_sale"},
                        {"availablePrizesOnComplete", prizes},
                        {"totalWin", StageWin(stage)}};
  }

  Json Items() {
    Json::List items = ListOf(0, _rules.items.at(Stage()), [&](int index) {
      return Json::Object{{"itemIndex", index}, {"state", "closed"}};
    });
    for (const Json& opened : (*this)["opened"].Elements())
      if (auto index = opened["itemIndex"].Int(); index < std::ssize(items)) items[index] = opened;
    return items;
  }

  // The map part is as likely behind one closed item as behind any other.
  Json DrawItem() {
    std::int64_t closed = _rules.items.at(Stage()) - static_cast<std::int64_t>((*this)["opened"].Size());
    Json wished = std::exchange(_player["itemNext"], {});
    if (wished.IsNull()) wished = Random::Int(0, closed) == 0 ? "part" : Random::Int(0, 3) == 0 ? "none" : "coins";
    if (wished.Text() == "part" || closed == 1)
      return Json::Object{{"amountOfMapParts", 1}, {"clientInfo", IsMap() ? "MAP!" : ""}, {"isAutomaticRead", true}};
    // Nobody has told these, so they go by today's bet, which may have risen since the event began.
    std::int64_t bet = std::max(Worth(0), UsualBet(LevelOf(_player)));
    return wished.Text() == "coins" ? CoinsPrize(Random::Int(1, 3) * bet * (Round() + 1)) : Json();
  }

  Casino& _casino;
  Player& _player;
  const Rules& _rules;
};

// ---- Which game is on. The login settles that, until the next one; where it has found none, the first maze begins as
// soon as the player has come to its level.

KeyGame WeeklyGame(Casino& casino) {
  return KeyGame(casino, casino.GetPlayer()["keyGameIs"].Text() == "map" ? Map : Maze);
}

std::optional<KeyGame> GameInPlay(Casino& casino) {
  Player& player = casino.GetPlayer();
  bool isWeekly = player["playsKeyGame"].Bool(), mayBeFirst = casino.IsOn("maze ftue") && LevelOf(player) >= FromLevel;
  KeyGame game = isWeekly ? WeeklyGame(casino) : KeyGame(casino, FirstMaze);
  return (isWeekly || mayBeFirst) && !game.IsOver() ? std::optional(game) : std::nullopt;
}

// Keys belong to it. When it is over they are there in the next.
KeyGame LatestGame(Casino& casino) {
  return GameInPlay(casino).value_or(WeeklyGame(casino));
}

const Rules* ChooseWeeklyRules(Casino& casino, Player& player) {
  if (casino.IsOn("mini game")) return &Map;
  if (casino.IsOn("maze")) return &Maze;
  if (!casino.IsOpen("key games")) return nullptr;
  return (player["keyEventsOver"].Int() + casino.IsVeteran()) % 2 ? &Map : &Maze;
}

// ---- Winning keys

void SetChallenges(KeyGame& game, Player& player) {
  if (game["challenges/day"].Int() == Now() / Day) return;
  using enum MissionKind;
  Json::List tasks = NewTasks(player, UsualBet(LevelOf(player)), {{Spin, 10}, {Win, 30}, {Bet, 60}});
  for (int keys = 2; Json & task : tasks)
    task = With(task, {{"useShowProgressLogic", true}, {"availablePrizesData", Json::List{KeysPrize(keys++)}}});
  game["challenges"] = Json::Object{{"day", Now() / Day}, {"tasksList", tasks}};
}

// Those of the maze count from the bet that may find keys. Those of the map name one of their own, or none.
void CountForChallenges(Casino& casino, const Spin& spin, Player& player) {
  auto game = GameInPlay(casino);
  if (!game || !casino.IsOn("key challenges") || (!game->IsMap() && spin.totalBet < LeastBetToFind(player))) return;
  auto& tasks = (*game)["challenges/tasksList"].MakeList();
  auto task = std::ranges::find_if(tasks, [](const Json& each) { return !each["isComplete"].Bool(); });
  if (task == tasks.end() || !Advance(*task, spin)) return;
  if (!(*task)["isComplete"].Bool()) return casino.Push("update_minigame_task_progress", *task);
  Json prizes = (*task)["availablePrizesData"];
  casino.Push("update_minigame_challenges_data", (*game)["challenges"]);
  SendPrizes(casino, prizes.Elements(), "miniGameChallenge");
}

// Higher bets find more. A find interrupts auto-spin with its game, so it is a rare one of several keys.
void FindKeys(Casino& casino, Spin& spin, Player& player) {
  auto game = GameInPlay(casino);
  if (!game) return;
  std::int64_t usual = UsualBetOnArrival(player);
  std::int64_t percent =
      spin.isFree || spin.totalBet < LeastBetToFind(player) ? 0 : std::clamp<std::int64_t>(spin.totalBet / usual, 1, 3);
  Json wished = std::exchange(player["keysNext"], {});
  std::int64_t keys = wished.IsNull() ? (Random::Int(0, 100) < percent ? 3 : 0) : wished.Int();
  if (Now() < player["keyBoosterEnds"].Int()) keys *= 2;
  Json& found = player["keysFound"];
  Add(found, keys);
  if (found.Int() == 0 || (wished.IsNull() && !HasTurn(casino))) return;
  casino.Push("mini_game_win_keys", game->AddKeys(std::exchange(found, {}).Int()));
}

Json Booster(Player& player) {
  if (Now() >= player["keyBoosterEnds"].Int()) return {};
  return Json::Object{{"miniGameBoosterEndDate", DateText(player["keyBoosterEnds"].Int())},
                      {"miniGameBoosterMultiple", 2}};
}

void BookBooster(Json& message, Player& player) {
  player["keyBoosterEnds"] = std::max(Now(), player["keyBoosterEnds"].Int()) + Hour;
  At(message, "miniGameBoosterData") = Booster(player);
}

void AddFirstMaze(Casino& casino, Json& answer, Player& player) {
  if (!casino.IsOn("maze ftue")) return;
  if (LevelOf(player) < FromLevel) player.Forget("firstMaze");  // its week hasn't begun
  At(answer, "user/miniGamesFTUEData") = KeyGame(casino, FirstMaze).LoginData();
}

void AddWeeklyGame(Casino& casino, Json& answer, Player& player) {
  if (KeyGame last = WeeklyGame(casino); player.Has("keyGame") && last.IsOver()) {
    player["keyGame"] = Json::Object{{"keys", KeysToBeginWith + last.TakeKeys()}};
    Add(player["keyEventsOver"], 1);
  }
  const Rules* rules = ChooseWeeklyRules(casino, player);
  player["playsKeyGame"] = rules != nullptr;
  if (!rules) return;
  player["keyGameIs"] = rules == &Map ? "map" : "maze";
  KeyGame game(casino, *rules);
  // A veteran is under way already, so that the map doesn't open by itself among all that greets them.
  bool isFirst = player["keyEventsOver"].Int() == 0 && game["captain"].IsNull();
  if (casino.IsVeteran() && isFirst && rules == &Map && !casino.IsOn("mini game")) {
    game["captain"] = "marco";
    game["stage"] = 1;
  }
  At(answer, "user/miniGamesData") = game.LoginData();
  if (KeyGame first(casino, FirstMaze); player.Has("firstMaze") && first.IsOver()) game.AddKeys(first.TakeKeys());
  At(answer, "user/miniGamesData/challengeAvailable") = casino.IsOn("key challenges");
  if (casino.IsOn("key challenges")) SetChallenges(game, player);
}

void AddToLogin(Casino& casino, Json& answer, Player& player) {
  At(answer, "user/enableBySwitch/miniGameBetsWeight") = true;
  At(answer, "user/miniGameBoosterData") = Booster(player);
  player["playsKeyGame"] = false;
  AddFirstMaze(casino, answer, player);
  if (!GameInPlay(casino)) AddWeeklyGame(casino, answer, player);
}

void AnswerPlay(Casino& casino, const std::string& family, std::function<KeyGame()> game) {
  casino.On(family + "get_state", [=] { return game().State(); });
  casino.On(family + "advance_next_stage", [=](const Json& question, Player&) { return game().Advance(question); });
  casino.On(family + "unlock_item",
            [=](const Json& question, Player&) { return game().Unlock(question["itemIndex"].Int()); });
}

}  // namespace

void AnswerKeyGames(Casino& casino) {
  if (casino.MayInterrupt("packages")) {
    if (!casino.IsOn("mini game") || casino.IsOn("maze ftue")) SendUnasked(casino, "MAZE");
    if (!casino.IsOn("maze")) SendUnasked(casino, "MINI_GAMES");
  }
  casino.OnLogin(AddToLogin);
  casino.AtTheEnd(
      "firstMaze", [&casino](Player&) { KeyGame(casino, FirstMaze).Settle(); }, TimeToCollect);
  casino.AtTheEnd(
      "keyGame", [&casino](Player&) { WeeklyGame(casino).Settle(); }, TimeToCollect);
  casino.OnWin(CountForChallenges);
  casino.OnSpin(FindKeys);
  if (casino.IsOn("maze ftue"))
    casino.OnDocument("locks", [](Json& locks, Player& player) {
      bool waitsForLogin = LevelOf(player) >= FromLevel && player["playsKeyGame"].Bool();
      if (!waitsForLogin) Append(locks, Json::Object{{"name", "ftueMiniGames"}, {"level", FromLevel}});
    });
  OnPrize(casino, KeyBoosterGift, BookBooster);
  OnPrize(casino, KeysGift, [](Casino& casino, Json& message) {
    At(message, "addKeysResponse") = LatestGame(casino).AddKeys(message["amountOfGameKeys"].Int());
  });
  NameLeastBetToFind(casino, [](Json& data, std::int64_t least, std::int64_t usual) {
    for (int round = 0; round < Map.rounds; ++round)
      Append(At(data, "miniGameBetsByRange"),
             Json::Object{{"roundIndex", round}, {"betsByRange", BetRanges(least, 4 * usual)}});
  });
  casino.OnDocument("game data", [](Json& data, Player& player) {
    std::int64_t usual = UsualBet(LevelOf(player));
    At(data, "qualifiedForMiniGamesKeys") = Json::List{0, usual / 2, 4 * usual};
    At(data, "miniGameBoosterData") = Booster(player);
  });
  AnswerPlay(casino, "lounge/mini_game_", [&casino] { return WeeklyGame(casino); });
  AnswerPlay(casino, "lounge/mini_game_ftue_", [&casino] { return KeyGame(casino, FirstMaze); });
  casino.On("lounge/mini_game_get_not_finished_rounds", [&casino] { return LatestGame(casino).RoundsAhead(); });
  casino.On("challenges/get_minigame_challenges_data", [&casino] { return Json(WeeklyGame(casino)["challenges"]); });
  auto showBalls = [&casino](const char* poster) {
    return [&casino, balls = ServePicture(casino, poster)](Json& record, Player&) {
      if (LatestGame(casino).IsMap()) At(record, "popupDesign/image/src") = balls();
    };
  };
  // The map's merchant has to load again after each sale.
  AddSale(casino, {.key = "keys_sale",
                   .poster = {"MORE TRIES", "Coins, and 10 more tries", "blue", "keys"},
                   .cents = {299},
                   .isOffered =
                       [&casino](Player& player) {
                         return !LatestGame(casino).IsMap() || Now() >= player["keysSoldOutUntil"].Int();
                       },
                   .adjust = showBalls("Desk/sale_blue_balls")});
  OnPurchase(casino, "*", [&casino](Purchase& purchase, Player& player) {
    std::string sale = purchase.item["pupupID"].Text();
    if (sale == "keys_sale") player["keysSoldOutUntil"] = Now() + Hour / 2;
    if (sale != "keys_sale" && sale != "keys_stage_sale") return;
    Append(
        At(purchase.answer, "availablePrizesData"),
        Json::Object{{"giftType", LatestGame(casino).IsMap() ? KeysGift : BoughtKeysGift}, {"amountOfMapParts", 10}});
    SendPrizes(casino, {KeysPrize(10)}, "salePurchase");
  });
  AddSale(casino, {.key = "keys_stage_sale",
                   .poster = {"MERCHANT'S DEAL", "Coins, and 10 more tries", "green", "keys"},
                   .cents = {499},
                   .isOffered = [&casino](Player&) { return !LatestGame(casino).IsAtItsEnd(); },  // no use for tries
                   .adjust = showBalls("Desk/sale_green_balls")});
}

}  // namespace desk

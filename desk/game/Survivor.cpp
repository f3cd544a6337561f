// The survivor tournament. One follows the other: a time to join, four circles that each burn the last, and a short
// rest. The rivals spin by the second; what the player wins in the tournament's machine is their score.

#include "desk/game/Gifts.h"
#include "desk/game/People.h"
#include "desk/game/Promises.h"
#include "desk/server/Rooms.h"
#include "engine/basics/Random.h"

namespace desk {
namespace {

// The numbers in BurnRanks add up to 19, so of twenty seats exactly one is left after the last
// circle. If either is changed, the other has to follow.
constexpr int GroupSize = 20;
constexpr int MachineId = 1130;  // whose own tile is out of sight from the entrance
constexpr std::array BurnRanks{6, 6, 4, 3};
constexpr int Circles = BurnRanks.size();

// In seconds.
struct Pace {
  // Calm, warning and fire make one circle. At the usual pace that is 35 + 5 + 20 = 60 seconds, so
  // a game of four circles lasts 240. At the quick pace it is 8 + 2 + 5 = 15 and 60.
  int joining, calm, warning, fire, rest;
  int Circle() const { return calm + warning + fire; }
  int Game() const { return Circles * Circle(); }
};
constexpr Pace UsualPace{120, 35, 5, 20, 30}, QuickPace{20, 8, 2, 5, 15};

// Coins by the player's level, and a bonus on top for the first three.
Json::List GiftsOf(const PaidRanks& range, std::int64_t bet) {
  // The main prize is the range's number of bets times the round's bet. A range that ends at rank
  // 3 or better gets a tenth of that again in coins: 50 bets of 1,000 give 50,000 and 5,000 more.
  Json::List gifts{BagPrize(range.bets * bet)};
  if (range.to <= 3) gifts.push_back(CoinsPrize(range.bets * bet / 10));
  return gifts;
}

// The round is kept with the player, while this object holds just the pace and two flags. Time
// moves on in CatchUp alone, which plays whatever seconds are due. Each entry point calls it
// before reading or changing the round, so it doesn't matter whether a timer, a spin or a question
// comes first.
class Survivor : public std::enable_shared_from_this<Survivor> {
 public:
  explicit Survivor(Casino& casino) : _casino(casino), _pace(casino.IsOn("quick survivor") ? QuickPace : UsualPace) {}

  // What has happened while the player was away reaches them with the login.
  void OnLogin(Json& answer) {
    if (!_casino.IsOpen(_casino.IsOn("quick survivor") ? "quick survivor" : "survivor", "survivor")) return;
    At(answer, "user/enableBySwitch/tournamentRoyaleSurvival") = true;
    // While this is set, Finish records the prize but doesn't push the result. It has to be
    // cleared before KeepPlaying, so that a game which ends later is announced at once.
    _isAway = true;
    CatchUp();
    _isAway = false;
    KeepPlaying();
  }

  // A question that names a group gets the group alone. Otherwise this is the place where a
  // finished round gives way to the next, once the rest is over. CatchUp comes first because
  // OpenNext replaces the round, and any seconds not yet played would go with it.
  Json Status(const Json& question) {
    CatchUp();
    if (!question["TR_group_id"].IsNull()) return Json::Object{{"TR_group", Group()}};
    if (Now() >= Start() + (_pace.Game() + _pace.rest) * Second) OpenNext();
    return Describe();
  }

  // Seats are given only before the start and only once. Whoever comes later, or asks twice, gets
  // the description without any change to the group.
  Json Join() {
    CatchUp();
    if (Now() < Start() && !HasJoined()) SeatGroup();
    KeepPlaying();
    return Describe();
  }

  void Count(const Spin& spin) {
    if (spin.question["slotsFeatureKey"].Text() != "tr" || spin.machine != MachineId) return;
    // Seconds already due are played before the win is added, so a player whom the fire has taken
    // in the meantime gains nothing from it. The new score shows in the ranks with the next
    // second.
    CatchUp();
    if (!IsPlaying() || Now() < Start()) return;
    for (Json& each : Players())
      if (IsOwn(each) && !each["isBurn"].Bool()) Add(At(each, "score"), spin.win);
  }

 private:
  desk::Player& Player() { return _casino.GetPlayer(); }
  Json& Round() { return Player()["survivor"]; }
  Json::List& Players() { return At(Round(), "players").MakeList(); }  // by rank
  std::int64_t Start() { return Round()["start"].Int(); }
  std::int64_t Played() { return Round()["played"].Int(); }  // seconds
  std::string Room() { return fmt::format("survivor-{}", Round()["number"].Int()); }
  bool HasJoined() { return !Players().empty(); }
  // True from the moment of joining, also while the round still waits for its start, so the timer
  // already runs then.
  bool IsPlaying() { return HasJoined() && Played() < _pace.Game(); }
  bool IsOwn(const Json& each) { return each["guid"].Text() == Player()["guid"].Text(); }

  // The new object drops the former players and the seconds played, which is what makes HasJoined
  // false again. The bet is fixed here, so prizes stay the same even if the player's level rises
  // during the round.
  void OpenNext() {
    std::int64_t number = Round()["number"].Int() + 1, bet = UsualBet(LevelOf(Player()));
    Round() = Json::Object{{"number", number},
                           {"start", Now() + _pace.joining * Second},
                           {"bet", bet},
                           {"rivalsBet", std::max(bet, Player()["lastBet"].Int())}};
  }

  // Seat 0 is the player, under their own guid, by which IsOwn finds them after the sorting. The
  // rivals are "1" to "19".
  void SeatGroup() {
    for (int seat = 0; seat < GroupSize; ++seat) {
      std::string guid = seat == 0 ? Player()["guid"].Text() : std::to_string(seat);
      Players().push_back(
          Json::Object{{"guid", guid}, {"image", FaceOf(seat)}, {"isBurn", false}, {"rank", seat + 1}, {"score", 0}});
    }
  }

  // ---- Playing

  void KeepPlaying() {
    // The flag allows one timer at a time, though login, joining and the timer itself all come
    // through here. IsPlaying is asked first, so that the flag isn't left set when there is
    // nothing to wait for.
    if (!IsPlaying() || std::exchange(_isTicking, true)) return;
    // The callback holds a shared pointer, so the object lives until it has run. It clears the
    // flag before calling KeepPlaying, or the chain would stop after one tick.
    _casino.server.Later(0.25, [self = shared_from_this()] {
      self->_isTicking = false;
      self->CatchUp();
      self->KeepPlaying();
    });
  }

  // Opens the first round if there is none, then plays each missing second in turn. With 1 second
  // played and 3.2 gone since the start, it plays the second and the third and leaves the rest for
  // later.
  void CatchUp() {
    if (Round()["start"].IsNull()) OpenNext();
    while (IsPlaying() && Start() + (Played() + 1) * Second <= Now()) PlaySecond();
  }

  // The fire takes its players a second early, so that the news is there when the game's clock ends the circle.
  void PlaySecond() {
    // Counted first, so the numbers below run from 1. At the usual pace 59 is the last second of
    // circle 0 and burns, 60 opens circle 1, and 240 gives circle 4, which doesn't exist and so
    // means the end.
    Add(At(Round(), "played"), 1);
    int circle = static_cast<int>(Played() / _pace.Circle()), second = static_cast<int>(Played() % _pace.Circle());
    if (circle == Circles) return Finish();
    LetRivalsSpin();
    // Ranking has to come before burning, since Burn takes whoever stands last among the living.
    // The update goes out after both and so already shows who has burnt.
    Rank();
    if (second == _pace.Circle() - 1) Burn(circle);

    Json::List ranks = ListOf(Players(), [&](const Json& each) {
      return Json::List{each["guid"], each["rank"], each["score"], each["isBurn"]};
    });
    Tell("tr_players_update", Json::Object{{"players", ranks}});
    if (second == 0) Tell("tr_circle_start", Circle(circle));
  }

  void LetRivalsSpin() {
    constexpr int SecondsPerWin = 10;
    // The seed depends on the round's start and the second alone, so a second draws the same
    // numbers whether it is played live or caught up on later.
    engine::Random::Generator dice(static_cast<std::uint64_t>(Start() + Played()));
    std::int64_t bet = std::max(Round()["rivalsBet"].Int(), Round()["bet"].Int());
    for (Json& each : Players()) {
      if (IsOwn(each) || each["isBurn"].Bool() || engine::Random::Int(0, SecondsPerWin, dice) != 0) continue;
      // The win is in tenths of the bet: a draw of 25 at a bet of 1,000 adds 2,500. Multiplying
      // before dividing keeps the tenths.
      Add(At(each, "score"), bet * engine::Random::Int(1, 30, dice) / 10);
    }
  }

  // The burnt keep their places.
  void Rank() {
    auto& players = Players();
    // Only the living are sorted, and they fill the front of the list, as Burn takes from their
    // end. The sort is stable, so equal scores keep their former order and don't change places
    // every second.
    std::stable_sort(players.begin(), players.begin() + Alive(),
                     [](const Json& a, const Json& b) { return a["score"].Int() > b["score"].Int(); });
    for (int rank = 0; Json & each : players) At(each, "rank") = ++rank;
  }

  int Alive() {
    return static_cast<int>(std::ranges::count_if(Players(), [](const Json& each) { return !each["isBurn"].Bool(); }));
  }

  // Each turn marks the last of the living, and Alive shrinks by one for the next. In circle 0 the
  // places 20 down to 15 burn and 14 players remain, then 8, 4 and 1. One is left alive in any
  // case.
  void Burn(int circle) {
    Json::List burnt;
    for (int i = 0; i < BurnRanks[circle] && Alive() > 1; ++i) {
      Json& last = Players()[Alive() - 1];
      At(last, "isBurn") = true;
      burnt.push_back(last["guid"]);
    }
    Tell("tr_circle_end", Json::Object{{"burnedPlayers", burnt}});
  }

  // Runs once a round, as the count of seconds has then reached the game's length and IsPlaying
  // turns false. A burnt player is paid as well, by the rank they had when the fire took them, if
  // that rank has a prize.
  void Finish() {
    auto own = std::ranges::find_if(Players(), [this](auto& each) { return IsOwn(each); });
    if (own == Players().end()) return;  // of an older file, where it kept a former id
    std::int64_t rank = (*own)["rank"].Int();
    PaidRanks range = PaidAt(gifts::Survivor, rank);
    if (range.bets == 0) return;
    Json::List gifts = GiftsOf(range, Round()["bet"].Int());
    Json result = Json::Object{
        {"isTournamentRoyal", true}, {"rank", rank}, {"prize", CoinsIn(gifts)}, {"availablePrizes", gifts}};
    // The prize is recorded as owed before anything is pushed, so it doesn't depend on the
    // message.
    result = Owe(Player(), "survivor", result, gifts);
    if (!_isAway) _casino.Push("send_tournament_score", result);
  }

  void Tell(const std::string& event, const Json& message) { _casino.server.Push(event, ForRoom(Room(), message)); }

  // ---- Telling

  Json Circle(int order) const {
    // The order has to be from 0 to 3, as it picks from BurnRanks. PlaySecond returns before it
    // would ask for a fifth circle.
    return Json::Object{{"order", order},
                        {"delay", _pace.calm},
                        {"fire_delay", _pace.warning},
                        {"burning_time", _pace.fire},
                        {"burn_ranks", BurnRanks[order]}};
  }

  // The group's id is also its room's name, and it carries the round's number, so every round
  // speaks in a room of its own.
  Json Group() {
    Json::List players = Players();
    return Json::Object{
        {"io_room", Room()}, {"TR_group_id", Room()}, {"players", players}, {"T_player_cm_factor", Round()["bet"]}};
  }

  Json Describe() {
    std::int64_t end = Start() + _pace.Game() * Second;
    // The status is 1 while joining is possible and 2 from the start on, also during the rest.
    // "nextActiveDate" is the same moment from which Status opens the next round.
    Json status = Json::Object{{"status", Now() < Start() ? 1 : 2},
                               {"slotId", MachineId},
                               {"startDate", DateText(Start() - _pace.joining * Second)},
                               {"gameStartDate", DateText(Start())},
                               {"endDate", DateText(end)},
                               {"nextActiveDate", DateText(end + _pace.rest * Second)},
                               {"isPlayerActive", HasJoined()},
                               {"playersCount", Json::Object{{"max", GroupSize}}}};
    At(status, "circles") = ListOf(0, Circles, [&](int order) { return Circle(order); });
    At(status, "prizes") = ListOf(gifts::Survivor, [bet = Round()["bet"].Int()](auto& range) {
      return Json::Object{{"from", range.from}, {"to", range.to}, {"availablePrizes", GiftsOf(range, bet)}};
    });
    if (HasJoined() && Now() >= Start()) At(status, "TR_group") = Group();
    return status;
  }

  Casino& _casino;
  Pace _pace;
  bool _isTicking = false, _isAway = false;
};

}  // namespace

// The game asks for its status again and again, so a quiet casino has it only with the switch "survivor".
// "quick survivor" plays a whole tournament in a minute.
void AnswerSurvivor(Casino& casino) {
  // The handlers share this one object and so one timer flag. It has to be owned by a shared
  // pointer, because KeepPlaying calls shared_from_this.
  auto survivor = std::make_shared<Survivor>(casino);
  casino.OnDesign(
      "managerDesignUnity/tournamentRoyalDesign",
      Json::Object{{"positionIndex", 2}, {"tvIdleStateDisplayDuration", 5}, {"maxPrizesToShowInWelcomePopup", 3}});
  casino.OnLogin([survivor](Json& answer, Player&) { survivor->OnLogin(answer); });
  casino.OnWin([survivor](Spin& spin, Player&) { survivor->Count(spin); });
  casino.On("tournaments/tr_status", [survivor](const Json& question, Player&) { return survivor->Status(question); });
  casino.On("tournaments/tr_join", [survivor] { return survivor->Join(); });
  casino.On("join_tr_room", [](const Json& question, Player&) { return ForRoom(question["io_room"].Text()); });
  BringOwed(casino, "survivor", 2);
}

}  // namespace desk

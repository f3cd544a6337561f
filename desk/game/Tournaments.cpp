// The slot tournaments, each for a share of the machines, and the champion of the day. Rivals gain as the time passes.
// At a quiet casino no tournament runs but for the switch "tournaments", and the day goes unreported but for
// "champion".
#include "desk/game/Gifts.h"
#include "desk/game/Lobby.h"
#include "desk/game/Openings.h"
#include "desk/game/People.h"
#include "desk/game/Promises.h"
#include "desk/game/Turns.h"
#include "desk/game/Vip.h"
#include "desk/game/slots/Machine.h"

namespace desk {
namespace {

// ---- Rivals

// They bet as much as the player did last, in usual bets: whoever bets more meets others who do.
double RivalsStake(Json& event, Player& player) {
  // A last bet of 5,000 against a usual one of 1,000 gives 5. Anything below the usual bet gives
  // 1, so betting little doesn't make the rivals weaker.
  auto usual = static_cast<double>(BetOf(event, player));
  return std::max(event["rivalsBet"].Number() / usual, 1.0);
}

// The rivals' scores at one moment. None of them is stored: they follow from the seed and the time
// passed, so the same moment always gives the same standings. The seed has to stay the same
// throughout an event, or the rivals would be exchanged midway.
struct Contest {
  const char* score;  // its name in the rows
  int rivals;
  double bestScore;  // at its end
  std::int64_t passed, length;
  std::int64_t seed;

  std::int64_t FirstRival() const { return 100 + seed % 700; }

  // Some begin fast and others finish strongly, so they pass each other.
  std::int64_t ScoreOf(int rival) const {
    // The exponent lies between 0.6 and 1.4, depending on the rival's id. At a share of one half,
    // the fastest starter has about 66% of their final score and the slowest about 38%. At a share
    // of 1 all exponents give 1, and what remains is the 4% between one rival and the next.
    double share = double(PassedForRivals(passed, length)) / double(length);
    double pace = std::pow(std::max(share, 0.02), 0.6 + (FirstRival() + rival) % 9 / 10.);
    // The 1 added here keeps every rival above a player who has no score.
    return 1 + std::llround(bestScore * std::pow(0.96, rival) * pace);
  }

  // -1: without a score the player is not among them.
  int RankOf(std::int64_t ownScore) const {
    if (ownScore == 0) return -1;
    int rank = 1;
    // Only rivals with a higher score count, so in a tie the player has the better rank.
    for (int rival = 0; rival < rivals; ++rival) rank += ScoreOf(rival) > ownScore;
    return rank;
  }
};

// The best first.
Json::List RowsOf(const Contest& contest, Player& player, std::int64_t ownScore) {
  auto scoreOf = [&](int rival) { return contest.ScoreOf(rival); };
  Json::List rows = Standings(player, ownScore, contest.FirstRival(), contest.rivals, scoreOf, contest.score);
  // Without a score the player stands last, since each rival has at least 1, and so the last row
  // is theirs to drop.
  if (ownScore == 0) rows.pop_back();
  for (Json& row : rows) {
    std::string face = FaceOf(row["guid"].Int());
    row = With(row, {{"id", row["guid"].Text()}, {"image", face}, {"PlayerImage", face}});
  }
  return rows;
}

// ---- The slot tournaments. A regular one counts what is won, a wild one what is bet

constexpr const char* Titles[] = {"Golden Cup", "Wild Rush", "Lucky Sprint", "Reel Rally", "Grand Prix", "Star Derby"};
// Wild is an index into Titles. The titles are also the keys under which each tournament's state
// is kept, so renaming one leaves its saved state behind.
constexpr int Count = std::ssize(Titles), Wild = 1, UnlockLevel = OpensAt("tournaments"), PointsPerUsualBet = 100;
constexpr std::int64_t Duration = 10 * Minute, Pause = 20 * Second;
constexpr const char *TournamentPrize = "tournament", *CotdPrize = "champion of the day";  // as they are owed

// Machines are dealt out by their position in the list, not by their id: the one at position 13
// belongs to tournament 13 % 6 = 1. Adding a machine in the middle moves all those after it to
// another tournament.
int TournamentOf(std::int64_t machine) {
  auto& all = slots::Machine::All();
  return int(std::ranges::find(all, machine, [](auto& each) { return each->about.id; }) - all.begin()) % Count;
}

// A light handle, made anew for each request. Everything that lasts is kept with the player under
// the tournament's title, so two handles of the same index see the same state. BeginIfDue has to
// be called before the state is read for play, since nothing here starts a tournament by itself.
class Tournament {
 public:
  Tournament(Casino& casino, int index) : _casino(casino), _player(casino.GetPlayer()), _index(index) {}

  void BeginIfDue() {
    // The first time, the tournaments begin 50 seconds apart, so that they don't all end together:
    // number 3 starts with 150 seconds gone and 450 left.
    if (State()["ends"].IsNull())
      Begin(_index * 50 * Second);
    else if (-Left() >= Pause)
      Begin((-Left() - Pause) % (Duration + Pause));
  }

  bool IsRunning() { return Left() > 0; }

  void Score(const Spin& spin) {
    BeginIfDue();
    // The wild tournament counts the bet and leaves out bonus spins; the others count the win.
    double coins = _index != Wild ? spin.win : spin.isBonus ? 0 : spin.totalBet;
    if (!IsRunning() || coins <= 0) return;
    // Points are hundredths of the usual bet, rounded up. At a bet of 1,000 a win of 250 gives 25
    // points, and a win of a single coin still gives 1.
    At(State(), "score") = OwnScore() + std::int64_t(std::ceil(coins / Bet() * PointsPerUsualBet));
    PushStandings();
  }

  // Rank and prize are read from the state as it stands, so this has to run before Begin puts a
  // new tournament in its place.
  void End() {
    int rank = Rivals().RankOf(OwnScore());
    std::int64_t prize = PrizeOf(rank);
    if (prize == 0) return;
    Json result = Json::Object{
        {"tournamentName", Titles[_index]}, {"rank", rank}, {"prize", prize}, {"isWildTournament", _index == Wild}};
    TakeTurn(_casino);
    _casino.Push("send_tournament_score", Owe(_player, TournamentPrize, result, {CoinsPrize(prize)}));
  }

  // When the tournament is in its pause an empty value is pushed instead of standings.
  void PushStandings() { _casino.Push("get_slots_tournament_data", IsRunning() ? ForThePanel() : Json()); }

  Json ForTheHall() {
    Json::List machines;
    for (auto& machine : slots::Machine::All())
      if (auto& about = machine->about; TournamentOf(about.id) == _index)
        machines.push_back(Json::Object{{"gameID", about.id}, {"unlock", about.unlockLevel}});
    return Json::Object{{"id", std::to_string(_index)},
                        {"name", Titles[_index]},
                        {"gameIDs", machines},
                        {"elapsedTime", Duration - Left()},
                        {"duration", Duration},
                        {"players", int(Ranked().size())},
                        {"prize", BetsInAll(gifts::Tournament) * Bet()}};
  }

 private:
  void Begin(std::int64_t passed) {
    // The whole state is replaced, which also clears the score. The player's last bet is noted
    // here, so raising the bet later doesn't make the rivals of this run stronger.
    State() = Json::Object{{"ends", Now() + Duration - passed}, {"rivalsBet", _player["lastBet"]}};
  }

  Json& State() { return At(_player["tournaments"], Titles[_index]); }
  std::int64_t Bet() { return BetOf(State(), _player); }
  std::int64_t Left() { return State()["ends"].Int() - Now(); }
  std::int64_t OwnScore() { return State()["score"].Int(); }

  Contest Rivals() {
    // At the lowest stake the best rival ends with about 200 * 100 = 20,000 points, as much as 200
    // usual bets. The end time serves as the seed, since it is fixed for the whole run and differs
    // for the next.
    double best = 200. * PointsPerUsualBet * RivalsStake(State(), _player);
    return {"score", 47 + _index * 6, best, Duration - Left(), Duration, State()["ends"].Int() / Second};
  }
  Json::List Ranked() { return RowsOf(Rivals(), _player, OwnScore()); }

  std::int64_t PrizeOf(int rank) { return PaidAt(gifts::Tournament, rank).bets * Bet(); }

  Json ForThePanel() {
    const Json::List players = Ranked();
    const Json::List prizes = ListOf(gifts::Tournament, [this](auto& row) {
      return Json::Object{{"rankStart", row.from}, {"rankEnd", row.to}, {"prize", PrizeOf(row.from)}};
    });
    return Json::Object{{"elapsedTime", Duration - Left()},
                        {"duration", Duration},
                        {"currPlayerIndex", std::max(Rivals().RankOf(OwnScore()) - 1, -1)},
                        {"activePlayerLength", int(players.size())},
                        {"players", players},
                        {"topPlayers", Json::List(players.begin(), players.begin() + 3)},
                        {"prize", BetsInAll(gifts::Tournament) * Bet()},
                        {"prizes", prizes},
                        {"isWildTournament", _index == Wild},
                        {"T_player_cm_factor", Bet()},
                        {"scoreFactor", PointsPerUsualBet}};
  }

  Casino& _casino;
  Player& _player;
  int _index;
};

void AnswerSlotTournaments(Casino& casino) {
  auto isOpen = [&casino](Player& player) {
    return casino.MayInterrupt("tournaments") && LevelOf(player) >= UnlockLevel;
  };
  OfferLobbyButton(casino, "TOURNAMENTS");
  casino.OnLogin([&casino, isOpen](Json&, Player& player) {
    for (int index = 0; index < Count && isOpen(player); ++index) Tournament(casino, index).BeginIfDue();
  });
  // The name is the path at which State keeps this tournament and its "ends". The index is
  // captured by value, since the handler runs long after the loop.
  for (int index = 0; index < Count; ++index)
    casino.AtTheEnd(std::string("tournaments/") + Titles[index],
                    [&casino, index](Player&) { Tournament(casino, index).End(); });
  // Loading a machine ends the former participation, so spins count only after the game has joined
  // again.
  casino.OnDocument("game data", [](Json&, Player& player) { player.Forget("tournamentMachine"); });
  casino.On("tournaments/join_slots_tournament", [&casino, isOpen](const Json& question, Player& player) {
    if (!isOpen(player)) return Json::Object{};
    // This is what OnWin compares with the spin's machine, so spins on any other machine add
    // nothing.
    player["tournamentMachine"] = question["gameID"].Int();
    Tournament tournament(casino, TournamentOf(player["tournamentMachine"].Int()));
    tournament.BeginIfDue();
    tournament.PushStandings();
    return Json::Object{};
  });
  casino.OnWin([&casino](Spin& spin, Player& player) {
    if (player["tournamentMachine"].Int() == spin.machine) Tournament(casino, TournamentOf(spin.machine)).Score(spin);
  });
  casino.On("tournaments/get_active_tournaments", [&casino, isOpen](Player& player) {
    const Json::List running = ListOf(0, isOpen(player) ? Count : 0, [&](int index) {
      Tournament tournament(casino, index);
      tournament.BeginIfDue();
      // A tournament in its pause gives an empty value in place of an entry.
      return tournament.IsRunning() ? tournament.ForTheHall() : Json();
    });
    return Json::Object{{"TournamentsHallList", running}};
  });
}

// ---- The champion of the day

// One for each VIP rank.
constexpr const char* Groups[] = {"Bronze", "Silver", "Gold", "Emerald", "Sapphire", "Ruby", "Amethyst", "Diamond"};

// The one that the login has told.
int GroupOf(Player& player) {
  // Groups are numbered from 1, one more than the id of the VIP rank. The number is kept until the
  // next login, so a player who rises in rank meanwhile stays in the group they were told of.
  if (!player.Has("championsGroup")) player["championsGroup"] = VipRank(player)["id"].Int() + 1;
  return static_cast<int>(player["championsGroup"].Int());
}

std::int64_t ChampionsPrize(Json& day, Player& player) {
  return gifts::ChampionOfTheDay * BetOf(day, player);
}

// So far, or at the day's end.
Contest ContestOf(Json& day, Player& player) {
  std::int64_t number = day["day"].Int();
  // The best rival ends the day with 1,000 usual bets times the stake: 1,000,000 coins at a usual
  // bet of 1,000 and a stake of 1. The day's number is the seed, so the rivals stay the same until
  // midnight of the server's day count.
  double best = 1000 * RivalsStake(day, player) * double(BetOf(day, player));
  return {"totalWin", 24, best, Now() - number * Day, Day, number};
}

Json::List LeadersOf(Json& day, Player& player) {
  return RowsOf(ContestOf(day, player), player, day["win"].Int());
}

void EndDay(Casino& casino, Player& player) {
  std::int64_t today = Now() / Day;
  const Json begun = Json::Object{{"day", today}, {"ends", (today + 1) * Day}, {"rivalsBet", player["lastBet"]}};
  // The new day is put in place first and the old one taken out whole, to be judged below.
  Json day = std::exchange(player["championsDay"], begun);
  // Without this, each day would carry the one before it, and the player's file would grow with
  // every day.
  day.MakeObject().erase("yesterday");
  // After a longer absence the day that ended isn't yesterday, so it isn't kept as such, but it is
  // still judged for the prize.
  if (day["day"].Int() == today - 1) At(player["championsDay"], "yesterday") = day;
  // Only the first rank wins. A day without wins gives -1 and ends here too, which also covers a
  // player's very first day.
  if (ContestOf(day, player).RankOf(day["win"].Int()) != 1) return;
  std::int64_t prize = ChampionsPrize(day, player);
  Json result = Json::Object{{"totalWin", prize}, {"groupName", Groups[GroupOf(player) - 1]}};
  casino.Push("send_cotd_score", Owe(player, CotdPrize, result, {CoinsPrize(prize)}));
}

Json Champions(Player& player) {
  int ownGroup = GroupOf(player);
  Json& today = player["championsDay"];
  Json& yesterday = At(today, "yesterday");
  // Set here because the player may have been away yesterday. With the day's number alone, the
  // rivals' standings can still be worked out.
  At(yesterday, "day") = today["day"].Int() - 1;
  const Json ours = LeadersOf(yesterday, player).front();
  Json::List champions = ListOf(1, std::ssize(Groups) + 1, [&](std::int64_t group) {
    // The other groups' champions are scaled from our own. If group 3 won 3,000,000, group 1 gets
    // 1,000,000 and group 8 gets 8,000,000, plus a sum by id that makes them look less even. The
    // ids lie between 100 and 899, differ among the eight groups and change every day.
    std::int64_t id = 100 + (Now() / Day + group * 131) % 800, win = ours["totalWin"].Int() / ownGroup * group;
    Json theirs =
        With(ours, {{"guid", id}, {"name", NameOf(id)}, {"PlayerImage", FaceOf(id)}, {"totalWin", win + id * 977}});
    return Json::Object{{"id", group}, {"groupName", Groups[group - 1]}, {"user", group == ownGroup ? ours : theirs}};
  });
  return Json::Object{
      {"champions", Json::Object{{"championsList", champions}}},
      {"groupRanks",
       Json::Object{{"id", ownGroup}, {"name", Groups[ownGroup - 1]}, {"players", LeadersOf(today, player)}}},
      {"timeLeftInterval", Day - Now() % Day},
      {"cotdTotalWin", ChampionsPrize(today, player)}};
}

void CountWinOfTheDay(Casino& casino, const Spin& spin, Player& player) {
  Json& today = player["championsDay"];
  // One contest serves both ranks, so the rivals stand still between them and a difference comes
  // from this win alone.
  const Contest contest = ContestOf(today, player);
  const int before = contest.RankOf(today["win"].Int());
  Add(At(today, "win"), spin.win);
  const int rank = contest.RankOf(today["win"].Int());
  // The rank can change only if something was won, so the player then has a row, and the rank is
  // at least 1 and fits as an index.
  if (rank != before && casino.MayInterrupt("champion"))
    casino.Push("send_rank_to_client", Json::Object{{"groupRank", LeadersOf(today, player)[rank - 1]}});
}

void AnswerChampionOfTheDay(Casino& casino) {
  casino.AtTheEnd("championsDay", EndDay);
  casino.OnLogin([&casino](Json& answer, Player& player) {
    Json& today = player["championsDay"];
    // A day without an end gets one from its number. For a new player that lies far in the past,
    // so the next line begins their first day.
    if (today["ends"].IsNull()) At(today, "ends") = (today["day"].Int() + 1) * Day;
    if (today["ends"].Int() <= Now()) EndDay(casino, player);  // the first one begins
    // Forgotten only after EndDay, so the prize for the old day still names the group it was won
    // in. The line below then works out the new group.
    player.Forget("championsGroup");
    At(answer, "user/group/id") = GroupOf(player);
  });
  casino.OnWin(CountWinOfTheDay);
  casino.On("get_champions", Champions);
}

}  // namespace

void AnswerTournaments(Casino& casino) {
  AnswerSlotTournaments(casino);
  AnswerChampionOfTheDay(casino);
  // These have to be the same names under which End and EndDay record their prizes.
  BringOwed(casino, TournamentPrize, 2);
  BringOwed(casino, CotdPrize, 4);
}

}  // namespace desk

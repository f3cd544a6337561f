// Finding, founding and leaving teams, and their chat. Teams take the tournaments' place in the footer, so they are off
// with the switch "no teams". A veteran is in one already, unless "teamless". A "strict team" parts with its new
// member.
#include "desk/game/teams/Team.h"

#include "desk/game/Lobby.h"
#include "desk/game/Openings.h"
#include "desk/game/People.h"
#include "desk/game/Turns.h"

namespace desk::teams {
namespace {

constexpr int UnlockLevel = OpensAt("teams"), PenaltyHours = 12, SecondsBetweenNews = 15;
// News comes every 15 seconds, so the leader goes after ten minutes of it, and a strict team parts
// after one. The count is kept in the team and runs on from one visit to the next.
constexpr int NewsToHandover = 40, NewsToParting = 4;
constexpr size_t MostChatMessages = 60;

struct OtherTeam {
  const char *name, *description;
  int members, pointsEach;
};
// A team's place in this table makes its "_id" and the numbers of its mates, so a new one belongs
// at the end. Veterans are put into the first. Each needs at least two members, as the second says
// the greeting; one with ten is full and cannot be joined.
constexpr OtherTeam Teams[] = {{"Lucky Llamas", "Daily players, friendly chat. We finish every ticket!", 6, 130},
                               {"Royal Flush", "For those who play to win. Top three every season.", 10, 310},
                               {"Night Owls", "We spin when the rest of the world sleeps.", 8, 190},
                               {"Gold Diggers", "Relaxed team, no pressure. Everybody is welcome.", 4, 90},
                               {"Cherry Bombs", "Big bets, big laughs.", 9, 240},
                               {"Reel Friends", "New team looking for new faces.", 2, 60},
                               {"Jackpot Jesters", "Take a task a day and we are happy.", 7, 150}};
constexpr const char* Replies[] = {"Good luck everyone!", "I'll take a hard one next.", "Nice, keep it up!",
                                   "We can finish this ticket today."};

Json Member(std::int64_t guid, const std::string& name, const std::string& face, bool leads, std::int64_t points) {
  return Json::Object{
      {"guid", guid},    {"name", name}, {"img", face}, {"avatar", face}, {"role", leads ? "leader" : "member"},
      {"points", points}};
}

Json Mate(int number, bool leads, int points) {
  return Member(FirstMate + number, NameOf(FirstMate + number), FaceOf(FirstMate + number), leads, points);
}

// Without a guid, the system says it.
Json ChatMessage(const Json& guid, const std::string& text, const std::string& id, std::int64_t time = Now()) {
  return Json::Object{{"guid", guid},
                      {"text", text},
                      {"date", DateText(time)},
                      {"uniqID", id},
                      {"source", guid.IsNull() ? "system" : "user"}};
}

Json NewTeam(const std::string& id, const Json& name, const Json& logo, const Json& description) {
  return Json::Object{{"_id", id},
                      {"name", name},
                      {"teamLogoId", logo},
                      {"description", description},
                      {"totalPoints", 0},
                      {"inviteLink", "https://link.voralia.example/?team_id=" + id},
                      {"personalPointsRewardToUnlockRewards", PointsToQualify}};
}

Json FindOther(const char* key, const Json& value, Player& player) {
  for (auto& team : OtherTeams(player))
    if (team[key] == value) return team;
  return {};
}

bool MayJoin(Player& player) {
  return !IsInTeam(player) && player["teamPenaltyEnds"].Int() <= Now();
}

// The diamonds of the season come along.
void Enter(Player& player, Json team) {
  const std::int64_t points = Season(player)["ownPoints"].Int();
  Append(At(team, "members"),
         Member(player["guid"].Int(), "Lucky", "avatars/0.png", team["members"].Size() == 0, points));
  Add(At(team, "totalPoints"), points);
  Append(At(team, "chat"), ChatMessage({}, "Lucky has joined the team", "joined"));
  player["team"] = team;
  player.Forget("teamTicket");
}

// A small team has company soon, and more of it each day.
void AwaitCompany(Casino& casino) {
  constexpr int FirstNumber = 10, MostWhoCome = 6;
  casino.server.Later(20, [&casino, &player = casino.GetPlayer()] {
    // Asked when the time is up, as the player may have left within the 20 seconds. The player
    // counts as well: two mates and the player get one more on each of three days, a team of six
    // nobody.
    if (!IsInTeam(player) || player["team"]["members"].Size() >= MostWhoCome) return;
    const std::int64_t today = Now() / Day;
    // The day is written as it is compared, so a second login on the same day finds it there and
    // stops.
    if (std::exchange(At(player["team"], "lastCompany"), today).Int() == today) return;
    int number = FirstNumber;
    while (FindMember(player, FirstMate + number)) ++number;
    Json mate = Mate(number, false, 0);
    Append(At(player["team"], "members"), mate);
    casino.Push("new_team_member", mate);
    Say(casino, {}, mate["name"].Text() + " has joined the team");
  });
}

void AddLogin(Casino& casino, Json& answer, Player& player) {
  if (!casino.MayInterrupt("teams") || casino.IsOn("no teams") || LevelOf(player) < UnlockLevel) return;
  BeginSeasonIfDue(casino);
  Json login = Json::Object{
      {"isActive", true}, {"maximumMembers", MostMembers}, {"seasonEndDate", DateText(Season(player)["ends"].Int())}};
  if (IsInTeam(player)) {
    At(login, "teamId") = player["team"]["name"];
    AwaitCompany(casino);
  }
  if (player["teamPenaltyEnds"].Int() > Now()) At(login, "penaltyEndDate") = DateText(player["teamPenaltyEnds"].Int());
  if (Json results = SeasonResults(player); results["isPossibleToCollect"].Bool())
    At(login, "waitingSeasonReward") = results;
  for (int kind = 1; kind <= 4; ++kind)
    Append(
        At(login, "clientData/taskIdToRecommendedGameIds"),
        Json::Object{{"id", kind},
                     {"gameIds", kind % 2 ? Json::List{1101, 1119, 1134, 1117, 1121} : Json::List{1101, 1119, 1121}}});
  At(answer, "user/teamData") = login;
}

// ---- Coming and going

Json Search(const Json& asked, Player& player) {
  auto small = [](std::string text) {
    for (char& letter : text) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    return text;
  };
  // Null stands for a team that does not match. An empty search text is found in every name and
  // rules out none.
  auto ifFound = [&](const Json& team) {
    return small(team["name"].Text()).find(small(asked["name"].Text())) == std::string::npos ? Json() : team;
  };
  return Json::Object{{"teams", ListOf(OtherTeams(player), ifFound)}};
}

// "teamId" holds a name, here as in Join. It is refused if a team in the table has exactly the
// same; case counts, so "night owls" may stand beside "Night Owls".
Json Create(Casino& casino, const Json& asked, Player& player) {
  if (!MayJoin(player) || !FindOther("name", asked["teamId"], player).IsNull())
    return Json::Object{{"isNewTeamCreated", false}};
  Enter(player, NewTeam("own", asked["teamId"], asked["teamLogoId"], asked["description"]));
  AwaitCompany(casino);
  return TeamAnswer(casino, "isNewTeamCreated");
}

Json Join(Casino& casino, const Json& asked, Player& player) {
  Json team = FindOther("name", asked["teamId"], player);
  bool joins = MayJoin(player) && !team.IsNull() && team["members"].Size() < MostMembers;
  if (joins) Enter(player, team);
  return TeamAnswer(casino, "isNewTeamMemberAdded", joins);
}

// The order matters. Leaving the ticket collects the tasks that are done, and their points may
// open a prize, so prizes are sent after it. The player's points are read from the team, which is
// therefore forgotten last.
void Part(Casino& casino, Player& player) {
  LeaveTicket(player);
  SendWhatWasNotCollected(casino);
  // Leave comes here without a team, too. OwnPoints would then be 0 and wipe out the points kept
  // for the next team.
  if (IsInTeam(player)) {
    KeepShare(player);
    At(Season(player), "ownPoints") = OwnPoints(player);
  }
  player.Forget("team");
}

Json Leave(Casino& casino, Player& player) {
  // Noted before Part forgets the team. A strict team calls Part directly, so its player gets no
  // penalty.
  bool leaves = IsInTeam(player);
  if (leaves) player["teamPenaltyEnds"] = Now() + PenaltyHours * Hour;
  Part(casino, player);
  return TeamAnswer(casino, "isRemoved", leaves);
}

Json Remove(Casino& casino, const Json& question, Player& player) {
  std::int64_t guid = question["userId"].Int();
  Json* own = FindMember(player, player["guid"].Int());
  // Leaders cannot remove themselves. That keeps the player among the members of their own team,
  // which TeamAnswer relies on.
  bool may = own && (*own)["role"].Text() == "leader" && guid != player["guid"].Int();
  auto isThem = [=](const Json& member) { return member["guid"].Int() == guid; };
  bool isRemoved = may && std::erase_if(At(player["team"], "members").MakeList(), isThem) > 0;
  // Has to come before TeamAnswer, which moves the ticket on as well: the task would then be freed
  // with no news of it.
  PushWhatMatesDid(casino);  // their task is free again
  return TeamAnswer(casino, "isRemoved", isRemoved);
}

// ---- The chat

Json::List MatesOnline(Player& player) {
  if (!IsInTeam(player)) return {};
  return ListOf(player["team"]["members"].Elements(), [&](const Json& member) {
    // The guid decides who is online, so it is the same mates each time: those whose guid leaves 2
    // when divided by 3 are away.
    return member["guid"] != player["guid"] && member["guid"].Int() % 3 != 2 ? member["guid"] : Json();
  });
}

Json Chat(Casino& casino, const Json& question, Player& player) {
  std::string text = question["text"].Text();
  if (!IsInTeam(player) || text.empty()) return Json::Object{{"isSuccess", false}};
  Say(casino, player["guid"], text);
  casino.server.Later(2, [&casino, &player] {
    auto online = MatesOnline(player);
    if (online.empty()) return;
    // As the chat grows, the turn moves on. With 3 messages it is 1, for the second mate online
    // and the second reply; with 5 it is 2, for the third of each. Both wrap round at the end of
    // their list.
    size_t turn = player["team"]["chat"].Size() / 2;
    Say(casino, online[turn % online.size()], Replies[turn % std::size(Replies)]);
  });
  return Json::Object{{"isSuccess", true}};
}

// The player takes over.
void LeadWhenLeaderLeaves(Casino& casino, Player& player) {
  // A copy, since the member is erased below and still needed for the news. Teams of the table
  // have their leader first. If the player leads already, the first member is the player or a
  // plain member, and nothing happens.
  const Json leader = player["team"]["members"][0];
  if (leader["guid"] == player["guid"] || leader["role"].Text() != "leader") return;
  std::erase(At(player["team"], "members").MakeList(), leader);
  At(*FindMember(player, player["guid"].Int()), "role") = "leader";
  TakeTurn(casino);
  casino.Push("remove_team_member", leader);
  casino.Push("new_team_leader", Json::Object{{"guid", player["guid"]}});
  Say(casino, {}, leader["name"].Text() + " has left the team");
}

void ChangeMembers(Casino& casino, Player& player) {
  if (!IsInTeam(player)) return;
  // The count is compared for equality, so each change comes once per team. A strict team parts at
  // the 4th and does not get to the 40th.
  Add(At(player["team"], "newsTold"), 1);
  std::int64_t told = player["team"]["newsTold"].Int();
  if (told == NewsToHandover) LeadWhenLeaderLeaves(casino, player);
  if (told != NewsToParting || !casino.IsOn("strict team")) return;
  Part(casino, player);
  casino.Push("kicked_from_team", Json::Object{});
}

// Until the player joins the chat anew.
void KeepTelling(Casino& casino, std::weak_ptr<int> visit) {
  casino.server.Later(SecondsBetweenNews, [&casino, visit] {
    if (visit.expired()) return;
    PushWhatMatesDid(casino);
    ChangeMembers(casino, casino.GetPlayer());
    KeepTelling(casino, visit);
  });
}

}  // namespace

// They earn their diamonds as the season goes by, and had begun before the player's first one.
Json::List OtherTeams(Player& player) {
  // The share runs from 1 to 2 in the first season and from 0 to 2 in later ones. Halfway through
  // the first, the leader of Lucky Llamas has 1.5 * 130 * 15 / 12, cut to 243, and the sixth
  // member 162. Halfway through a later one, that leader has 162.
  const double part = PartOfSeason(player), share = Season(player)["counter"].Int() == 1 ? 1 + part : 2 * part;
  Json::List teams;
  for (int number = 0; auto& other : Teams) {
    Json team = NewTeam(fmt::format("team{}", number), other.name, std::to_string(number), other.description);
    for (int i = 0; i < other.members; ++i) {
      int points = static_cast<int>(share * other.pointsEach * (15 - i) / 12);
      Append(At(team, "members"), Mate(number * 20 + i, i == 0, points));
      Add(At(team, "totalPoints"), points);
    }
    const Json greets = team["members"][1]["guid"];  // the first one may leave the team
    Append(At(team, "chat"),
           ChatMessage(greets, "Pick a task when you can, every one counts!", "greeting", Now() - Hour));
    teams.push_back(team);
    ++number;
  }
  return teams;
}

bool IsInTeam(Player& player) {
  return player.Has("team");
}

// The pointer leads into the stored list, so use it before members come or go. It is null without
// a team and for an unknown guid.
Json* FindMember(Player& player, std::int64_t guid) {
  return IsInTeam(player) ? Find(At(player["team"], "members"), "guid", guid) : nullptr;
}

std::int64_t OwnPoints(Player& player) {
  Json* own = FindMember(player, player["guid"].Int());
  return own ? (*own)["points"].Int() : 0;
}

// Guid 0, or that of a mate who has left, raises the team's total alone. Call it only for a player
// in a team, as the total is written without asking.
void AddPoints(Player& player, std::int64_t guid, std::int64_t points) {
  if (Json* member = FindMember(player, guid)) Add(At(*member, "points"), points);
  Add(At(player["team"], "totalPoints"), points);
}

void Say(Casino& casino, const Json& guid, const std::string& text) {
  Player& player = casino.GetPlayer();
  // The count belongs to the player and not to the team, so message ids go on rising from one team
  // to the next.
  Add(player["chatMessages"], 1);
  Json message = ChatMessage(guid, text, "message" + player["chatMessages"].Text());
  auto& chat = At(player["team"], "chat").MakeList();
  chat.push_back(message);
  if (chat.size() > MostChatMessages) chat.erase(chat.begin());
  casino.Push("update_team_chat", message);
}

Json::Object TeamAnswer(Casino& casino, const char* flag, bool value) {
  Player& player = casino.GetPlayer();
  Json::Object answer;
  if (flag) answer[flag] = value;
  Json standing = Standing(casino);
  At(standing, "penaltyHoursOnLeaveTeam") = PenaltyHours;
  if (std::int64_t ends = player["teamPenaltyEnds"].Int(); ends > Now())
    At(standing, "penaltyEndDate") = DateText(ends);
  answer["userTeamData"] = standing;
  if (!IsInTeam(player)) return answer;

  // Comes before the team and its ticket are put into the answer, so that both show what the mates
  // have done up to now.
  MoveTicketOn(casino);
  Json season = Season(player);
  At(*FindMember(player, player["guid"].Int()), "collectedSeasonCounterReward") = season["collected"].Int();
  At(player["team"], "seasonCounter") = season["counter"];
  answer["teamData"] = player["team"];
  answer["allTeamChallengesForUI"] = DescribeTicket(casino, Json(player["teamTicket"]));
  answer["ranking"] = Ranking(player);
  return answer;
}

}  // namespace desk::teams

namespace desk {

void AnswerTeams(Casino& casino) {
  OfferLobbyButton(casino, "TEAMS");
  using namespace teams;
  casino.OnNewPlayer([&casino](Player& player) {
    if (!player["isVeteran"].Bool() || !casino.MayInterrupt("teams") || casino.IsOn("teamless")) return;
    // Set before Enter, which reads it as the points the player brings along.
    At(Season(player), "ownPoints") = 120;
    Enter(player, OtherTeams(player).front());
  });
  casino.OnLogin(AddLogin);
  casino.On("teams/get_team", [](Casino& casino) { return TeamAnswer(casino); });
  casino.On("teams/search_teams", Search);
  casino.On("teams/get_team_by_unique_id", [](const Json& question, Player& player) {
    return Json::Object{{"teamData", FindOther("_id", question["_id"], player)}};
  });
  casino.On("teams/create_team", Create);
  casino.On("teams/add_team_member", Join);
  casino.On("teams/leave_team", Leave);
  casino.On("teams/remove_team_member", Remove);
  casino.On("teams/chat_message", Chat);
  // The new visit takes the place of the last one, whose chain of news ends with that. The first
  // news comes 15 seconds later.
  casino.On("join_team_chat_and_notify_activity", [&casino, visit = std::shared_ptr<int>()](Player& player) mutable {
    KeepTelling(casino, visit = std::make_shared<int>());
    casino.Push("update_active_members", Json::Object{{"activeMemberIds", MatesOnline(player)}});
  });
  AnswerTicket(casino);
  AnswerSeason(casino);
}

}  // namespace desk

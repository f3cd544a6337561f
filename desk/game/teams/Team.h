// The player's team as the stand-in server keeps it, in player["team"]: its members, its chat, its ticket of tasks.
#pragma once

#include "desk/game/Casino.h"

namespace desk::teams {

constexpr int MostMembers = 10, PointsToQualify = 100, TicketUpgradeItem = 1401, PremiumPassItem = 1402;
constexpr std::int64_t SeasonTime = 14 * Day;

// ---- Team.cpp
Json::List OtherTeams(Player& player);
bool IsInTeam(Player& player);
Json* FindMember(Player& player, std::int64_t guid);
std::int64_t OwnPoints(Player& player);
void AddPoints(Player& player, std::int64_t guid, std::int64_t points);
void Say(Casino& casino, const Json& guid, const std::string& text);  // no guid: the system
Json::Object TeamAnswer(Casino& casino, const char* flag = nullptr, bool value = true);

// ---- Ticket.cpp
void MoveTicketOn(Casino& casino);      // time passes: tasks run out, mates do theirs, a new ticket comes
void PushWhatMatesDid(Casino& casino);  // moves it on, too
void CollectDoneTasks(Player& player);  // the player's own, which the game has yet to show, and the mates'
void LeaveTicket(Player& player);
Json DescribeTicket(Casino& casino, const Json& ticket);
void AnswerTicket(Casino& casino);

// ---- Season.cpp
Json& Season(Player& player);
double PartOfSeason(Player& player);  // from 0 at its beginning to 1 at its end
void BeginSeasonIfDue(Casino& casino);
void SendWhatWasNotCollected(Casino& casino);  // of the pass, before the player leaves the team
void KeepShare(Player& player);                // of the season's prizes, before that, too
Json SeasonResults(Player& player);
Json Standing(Casino& casino);
Json Ranking(Player& player);
void AnswerSeason(Casino& casino);

}  // namespace desk::teams

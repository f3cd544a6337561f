// What the server tells a team's members unasked.
#pragma once

#include "records/teams/TeamRecords.h"

namespace Teams {

// The player has completed their task.
struct TeamsTasksData : convertableObjects {
  bool isTeamChallenges = false;
  DateTime endDate;
  // The tasks come whole, not just as ids, so the list can be shown from this push alone.
  std::vector<TeamsTaskData> tasksList;
  bool completedAll = false, collectedAll = false;
  std::string activityLogID;
  int completedTask = 0;
  std::string completedTaskActivityLogID;
  BOOST_DESCRIBE_CLASS(TeamsTasksData, (convertableObjects),
                       (isTeamChallenges, endDate, tasksList, completedAll, collectedAll, activityLogID, completedTask,
                        completedTaskActivityLogID),
                       (), ())
};

// ---- Members

struct JoinTeamChatAndNotifyActivitySocketData : convertableObjects {
  // Carries no fields, so the type itself is the message. It is still described, with its base, so
  // that it can be handled like the others.
  BOOST_DESCRIBE_CLASS(JoinTeamChatAndNotifyActivitySocketData, (convertableObjects), (), (), ())
};
struct UpdateActiveMembersSocketData : convertableObjects {
  // Holds ids alone; names and pictures have to be looked up among the members already known.
  std::vector<int> activeMemberIds;
  BOOST_DESCRIBE_CLASS(UpdateActiveMembersSocketData, (convertableObjects), (activeMemberIds), (), ())
};
// Has the same fields as TeamMember, which lacks the convertableObjects base. The two types are
// not related, so a new member field has to be added to both.
struct NewTeamMemberSocketData : convertableObjects {
  std::string role;
  int guid = 0;
  std::int64_t points = 0;
  std::string img, frameLevel, name, lastName, avatar;
  DateTime updateDate;
  int collectedSeasonCounterReward = 0;
  BOOST_DESCRIBE_CLASS(NewTeamMemberSocketData, (convertableObjects),
                       (role, guid, points, img, frameLevel, name, lastName, avatar, updateDate,
                        collectedSeasonCounterReward),
                       (), ())
};
// Adds nothing to its base. The separate type is what tells an upgrade from an arrival, as both
// bring a full member.
struct UpgradePremiumTeamTicketSocketData : NewTeamMemberSocketData {
  BOOST_DESCRIBE_CLASS(UpgradePremiumTeamTicketSocketData, (NewTeamMemberSocketData), (), (), ())
};
struct RemoveTeamMemberSocketData : convertableObjects {
  // The guid is all there is, so take a name or picture you still need from the member before
  // dropping it from the list.
  int guid = 0;
  BOOST_DESCRIBE_CLASS(RemoveTeamMemberSocketData, (convertableObjects), (guid), (), ())
};
struct NewTeamLeaderSocketData : convertableObjects {
  // Names the new leader only. The change of role for the former one is not in the push and has to
  // be worked out by the receiver.
  int guid = 0;
  std::string name, lastName;
  BOOST_DESCRIBE_CLASS(NewTeamLeaderSocketData, (convertableObjects), (guid, name, lastName), (), ())
};

// ---- The new state of one task

struct StartTeamTaskSocketData : convertableObjects {
  // Four other pushes derive from this one, so a field added here reaches them too.
  int id = 0;
  // None of the dates is optional, so they cannot show by absence that a step has not happened
  // yet. Go by isComplete and isCollected instead.
  DateTime endDate, startDate, collectedDate;
  int completedTaskUserId = 0, startedTaskUserId = 0;
  bool isComplete = false, isCollected = false, isPremium = false;
  // The requests to start and to end a task carry uniqueTaskId, so match on that rather than on
  // id.
  int uniqueTaskId = 0, difficulty = 0;
  BOOST_DESCRIBE_CLASS(StartTeamTaskSocketData, (convertableObjects),
                       (id, endDate, startDate, collectedDate, completedTaskUserId, startedTaskUserId, isComplete,
                        isCollected, isPremium, uniqueTaskId, difficulty),
                       (), ())
};
// Code that takes a StartTeamTaskSocketData by reference accepts this one too, so test for the
// derived type where the difference matters.
struct ExpireTeamTaskSocketData : StartTeamTaskSocketData {
  // The task's fields are reached through the base named here; without it the description would be
  // empty.
  BOOST_DESCRIBE_CLASS(ExpireTeamTaskSocketData, (StartTeamTaskSocketData), (), (), ())
};
struct CollectTeamTaskSocketData : StartTeamTaskSocketData {
  BOOST_DESCRIBE_CLASS(CollectTeamTaskSocketData, (StartTeamTaskSocketData), (), (), ())
};
struct EndTeamTaskSocketData : StartTeamTaskSocketData {
  BOOST_DESCRIBE_CLASS(EndTeamTaskSocketData, (StartTeamTaskSocketData), (), (), ())
};
struct ChangedTeamChallenges : StartTeamTaskSocketData {
  // Whole tickets beside the state of the one task. GetTeamResponseData has the same pair of
  // fields, so a change to their meaning concerns both.
  Shared<AllTeamChallengesForUI> allTeamChallengesForUI, deleteAllTeamChallengesForUI;
  BOOST_DESCRIBE_CLASS(ChangedTeamChallenges, (StartTeamTaskSocketData),
                       (allTeamChallengesForUI, deleteAllTeamChallengesForUI), (), ())
};

}  // namespace Teams

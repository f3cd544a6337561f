/*
 * Checks how TeamsModel turns tickets, chat messages and account changes into events and answers.
 * The fixture signs in a player with id 7 and writes the task events it hears into one string,
 * which a test compares with what it expects. Tickets are spelled as letters, one for each task.
 */
#include "features/teams/TeamsService.h"
#include "records/GameState.h"
#include "records/User.h"

namespace Teams {
namespace {

constexpr int Own = 7, Mate = 8;

class TeamsModelTest : public testing::Test {
 protected:
  TeamsModelTest() {
    GameState::user = std::make_shared<objectLogic::User>();
    GameState::user->guid = Own;
    // The words are appended in the order of the events, so the string checks both which were
    // raised and their order.
    Events().TaskInProgressByUser.AddListener([this] { heard += "started "; });
    Events().NoTaskInProgressByUser.AddListener([this] { heard += "stopped "; });
    Events().OnTicketCompleted.AddListener([this] { heard += "completed "; });
  }

  // A letter for each task: free, the player's own, a mate's, complete, done and collected.
  static TeamsModel::Ticket Ticket(std::string_view tasks, int firstId = 1) {
    auto ticket = TeamsModel::Ticket::New();
    for (char state : tasks) {
      auto& task = ticket->tasksList.emplace_back();
      // Ids count up from firstId: "dd" from 11 gives tasks 11 and 12.
      task.uniqueTaskId = firstId++;
      task.startedTaskUserId = state == 'f' ? 0 : state == 'm' ? Mate : Own;
      task.isComplete = state == 'c' || state == 'd';
      task.isCollected = state == 'd';
    }
    return ticket;
  }

  engine::TestGame game;
  std::string heard;
};

TEST_F(TeamsModelTest, ANewTicketTellsWhatHasChanged) {
  struct Case {
    const char *before, *after, *heard;
  };
  for (auto& each : {Case{"ff", "of", "started "},
                     {"of", "om", ""},
                     {"of", "cf", "stopped "},
                     {"dd", "ff", "completed "},
                     {"dc", "ff", ""},
                     {"", "", ""}}) {
    heard.clear();
    // The second argument serves as the previous ticket, so no case depends on the one before it.
    Model().UpdateTeamChallengesData(Ticket(each.after), Ticket(each.before));
    EXPECT_EQ(heard, each.heard) << each.before << " to " << each.after;
  }
}

TEST_F(TeamsModelTest, MessagesWithoutAnIdAreToldApartByTheirWords) {
  auto team = Shared<TeamData>::New();
  team->chat.resize(2);
  team->chat[0].text = "Welcome!";
  team->chat[1].uniqID = "1";
  Model().UpdateTeamData(team);
  TeamChatMessageData message;
  message.text = "Welcome!";
  EXPECT_TRUE(Model().HasHeard(message));
  message.text = "Good luck!";
  EXPECT_FALSE(Model().HasHeard(message));
  // The words still differ from those of the message with id 1, but the id alone decides.
  message.uniqID = "1";
  EXPECT_TRUE(Model().HasHeard(message));
  Model().UpdateTeamData(nullptr);
}

TEST_F(TeamsModelTest, TasksAreKnownInThisTicketAndTheLast) {
  using enum TaskState;
  // Tasks 1 to 5 are free, own, a mate's, complete and collected. Task 1 is NotAvailable because
  // the player runs task 2.
  Model().UpdateTeamChallengesData(Ticket("fomcd"), Ticket("dd", 11));
  for (auto [id, state] : {std::pair{1, NotAvailable},
                           {2, InProgress},
                           {3, InProgressByOther},
                           {4, Completed},
                           {11, Completed},
                           {99, PendingStart}})
    EXPECT_EQ(Model().GetTaskState(id), state) << id;
  EXPECT_EQ(Model().GetCompletedTasksIds(), std::vector{4});
  // Task 5 is in the current ticket, 11 and 12 in the previous one. Below, task 4 spoils the line
  // because it isn't collected.
  EXPECT_TRUE(Model().IsLineCompleted({5, 11, 12}));
  EXPECT_FALSE(Model().IsLineCompleted({4, 5}));
  EXPECT_FALSE(Model().IsLineCompleted({}));
}

TEST_F(TeamsModelTest, AnotherAccountSeesNothingOfTheTeam) {
  // This takes on account 7 before there is a team, so the next call finds the same account and
  // keeps the team.
  Model().UpdateTeamLoginData();
  Model().UpdateTeamData(Shared<TeamData>::New());
  Model().UpdateTeamLoginData();
  EXPECT_TRUE(Model().IsUserInTeam());
  GameState::user->guid = Mate;
  Model().UpdateTeamLoginData();
  EXPECT_FALSE(Model().IsUserInTeam());
  EXPECT_FALSE(Service().GetUserRankingData());
  EXPECT_FALSE(Service().IsUserEligibleForPersonalRewards());
}

}  // namespace
}  // namespace Teams

/*
 * Plays the teams feature from login to season's end against a simulated casino, and judges it by
 * what the screen reads, what Model() holds and what the server was asked. A journey prepares its
 * player, arranges the faults and answers the casino shall give, starts the game and then taps its
 * way through popups. Player() is the casino's own document of the player: an edit there stands
 * for what mates, other devices or time have done, and the game learns of it only through a push,
 * a fetch or a new login. So the order of edit, push and tap is what most journeys are about. The
 * fixture's helpers open, answer and close the popups that many of them share.
 */
#include "core/ConstPlayerPrefs.h"
#include "desk/game/Documents.h"
#include "desk/game/Prizes.h"
#include "desk/game/Purchases.h"
#include "desk/game/Store.h"
#include "desk/game/Wallet.h"
#include "desk/game/slots/Levels.h"
#include "desk/game/teams/Team.h"
#include "engine/platform/OutsideServices.h"
#include "engine/widgets/Aim.h"
#include "engine/widgets/ScrollView.h"
#include "features/albums/envelopes/EnvelopeOpeningPopup.h"
#include "features/teams/TeamsService.h"
#include "features/teams/home/TeamsChatItems.h"
#include "features/teams/home/TeamsChatMessageWindow.h"
#include "features/teams/joining/WelcomeJoinCreatePopup.h"
#include "features/teams/ticket/TeamTask.h"
#include "journeys/TopPopup.h"
#include "journeys/machines/MachineJourney.h"
#include "kit/PlayerWaits.h"
#include "player/balance/PlayItemFlyEffectCommand.h"
#include "records/BtnActionType.h"
#include "records/design/MachineCatalogue.h"
#include "records/teams/TeamInvitation.h"
#include "services/GameUtils.h"
#include "shell/packages/CacheManager.h"
#include "slots/engine/Slot.h"
#include "slots/tiles/LobbyStage.h"
#include "ui/PopupTurns.h"

namespace {

using Teams::Model;
using testing::HasSubstr;

// These are the names by which PopupManager knows the popups. The objects on the stage have
// others, such as TeamsAnnouncementPopup(Clone), and those belong in paths for Tap and Read.
constexpr const char *Home = "TEAM_MAIN_SCREEN_POPUP", *Search = "TEAM_WELCOME_JOIN_CREATE_POPUP",
                     *Announcement = "TEAMS_ANNOUNCEMENT_POPUP";

// The path of something anywhere below an object.
std::string Inside(const std::string& top, const std::string& name) {
  std::string path;
  // Climbs from the found object up to top and puts each name in front, so that the path is
  // complete and tells apart buttons which several cards or rows have under the same name. Both
  // objects must exist when this is called, and no object between them may bear top's name, as the
  // climb would end there.
  for (auto each = World::Find(top)->FindDeep(name); each->name != top; each = each->Parent())
    path = "/" + each->name + path;
  return top + path;
}

// Helpers for a veteran with teams switched on. They leave the game at rest after an opening,
// since a tap during a popup's entrance might miss what it is meant for.
class TeamsJourney : public MachineJourney {
 protected:
  // Has to come before Start. The switch "teamless" gives a player who is in no team yet; without
  // it they begin as a member.
  void PrepareAs(std::set<std::string> switches = {}) {
    switches.insert("teams");
    Prepare(Veteran(switches));
    // Counts the home's lesson as seen, so that the home opens ready for taps. A journey that is
    // about the lesson must do without this line or delete the preference again.
    Preferences::SetInt(ConstPlayerPrefs::TEAMS_MAIN_SCREEN_TUTORIAL, 1);
  }
  // The limit is for the popup's arrival alone. A caller whose invitation still waits for
  // something slow, such as a package, passes a longer one.
  void CloseInvitation(double seconds = 30) {
    WaitForPopup("TEAM_INVITATION_POPUP", seconds);
    Run(1);
    Tap("_closeButton");
    WaitForNoPopup();
  }
  void OpenHome() {
    Run(1);
    TapUntil("TeamsButton/btn", [] { return PopupManager::IsPopupDisplaying(Home); });
    WaitForPopup(Home);
    Run(1.2);
  }
  void Write(const std::string& field, const std::string& text) {
    Tap(field);
    game.Type(text);
    Run(0.1);
  }
  // Presses the confirming button, so for a question this means yes. It waits only for the
  // announcement itself to go, because the home may still lie below it or another popup may follow
  // at once. Two announcements share this popup, and the headline is what tells them apart.
  void Answer(const std::string& headline) {
    WaitForPopup(Announcement);
    Run(1);
    EXPECT_EQ(game.Read("_headlineText"), headline);
    Tap("_confirmButton");
    WaitUntil("it has gone", [] { return !PopupManager::IsPopupDisplaying(Announcement); });
  }
  void OpenTeamWork() {
    Tap("_teamWorkButton");
    WaitForPopup("TEAM_WORK_POPUP");
    Run(1.2);
  }
  void EndSeason() {  // and with it the pass, which holds nothing more
    desk::At(desk::teams::Season(Player()), "ends") = desk::Now() - desk::Hour;
    // With both levels claimed the pass has nothing left to pay, and a rise of the player's coins
    // can be put down to the season's prize.
    desk::At(desk::teams::Season(Player()), "levels") = engine::Json::List{1, 2};
  }
  void BeginTaskOfOneMinute() {
    PrepareAs();
    Start();
    OpenHome();
    // The first task of the list is the one shown as task11. Its length is changed at the casino,
    // before the tap that starts it, because the time it ends at is reckoned from the start.
    desk::At(desk::At(Player()["teamTicket"], "tasksList").MakeList()[0], "taskDurationMinutes") = 1;
    Tap("task11/_button");
    Tap(Inside("card11", "_startTaskButton"));
  }
  void CloseHome() {
    // The full path is needed since other popups have a _closeButton too. The wait after it also
    // demands that nothing else has come up.
    Tap("Teams_MainScreen(Clone)/stage/_closeButton");
    WaitForNoPopup();
  }
  // Works for a button that disappears once its purchase has been granted; one that stays would
  // let the wait run out.
  void Buy(const std::string& button) {
    Tap(button);
    WaitUntil("the purchase is over", [&] {
      // A prize may ask to be collected before the purchase is over, so each round of the wait
      // taps the button if it shows. It can be gone or out of reach between the look and the tap,
      // which is no failure here: the next round looks again.
      if (game.Shows("collect")) try {
          game.Tap("collect");
        } catch (const std::runtime_error&) {
        }
      return !game.Shows(button);
    });
    Run(1);
  }
};

TEST_F(TeamsJourney, NewsOfWorkMayComeBeforeTheTicketAndAfterIt) {
  PrepareAs({"teamless"});
  Start();
  WaitForPopup(Search);
  Run(1);
  Tap("_continueButton");
  Tap("team0/_joinTeamButton");
  WaitUntil("the player has joined", [] { return Model().IsUserInTeam(); });
  // The push below is of interest only while the team is known and its ticket isn't. Time that
  // passes between the join and this line could bring the ticket and make the journey prove
  // nothing.
  ASSERT_FALSE(Model().AllTeamChallengesDataForUI());
  casino->Push("start_team_task", Player()["teamTicket"]["tasksList"][0]);
  WaitForPopup(Home);
  Run(1.2);
  CloseHome();
  Run(1);
  Teams::Service().LeaveTeam({});
  WaitUntil("the player has left", [] { return !Model().IsUserInTeam(); });
  // By now the model has no team, so this progress belongs to a ticket the player no longer has.
  // Nothing is expected on the screen; the game only has to get over it.
  casino->Push("update_team_task_progress", Json::Object{{"uniqueTaskId", 1}});
  WaitForPushes();
  Run(1);
}

TEST_F(TeamsJourney, ATaskThatIsDoneBeforeTheTicketHasComeIsCelebrated) {
  PrepareAs();
  // For six seconds the team's answer is on its way, which leaves room for the push to bring a
  // ticket first. The celebration may not depend on the team having been fetched.
  server.Misbehave("teams/get_team", desk::Fault::Delay(6).Times(1));
  Start();
  casino->Push("update_team_challenges_data", desk::teams::DescribeTicket(*casino, Player()["teamTicket"]));
  WaitForPopup("TEAM_TICKET_POPUP");
  Tap("_closeButton");
  WaitForNoPopup();
}

TEST_F(TeamsJourney, ATeamIsFoundJoinedAndLeftAtAPrice) {
  // Not by PrepareAs, which would count the lesson as seen, and this journey wants to go through
  // it.
  Start(Veteran({"teams", "teamless"}));
  WaitForPopup(Search);
  Run(1);
  Tap("_continueButton");
  Tap("team1/_joinTeamButton");
  Answer("TEAM IS FULL");
  Tap("team0/plate");
  Run(0.3);
  Look("list");
  // Two letters are below the least of four, so the search must be refused by the field itself,
  // which then shows the rule in place of the text.
  Write("_searchedTeamNameInputField", "ow");
  Tap("_searchButton");
  Run(0.2);
  EXPECT_EQ(game.Read("_searchedTeamNameInputField/text"), "Min 4 Chars And Max 14");
  Write("_searchedTeamNameInputField", "owls");
  Provoke("Error parsing JSON");
  Provoke("search_teams");
  // The search succeeds at the server but its answer can't be read. That must lead to the error
  // popup and not to the sign for an empty result, as the second try then finds the team.
  server.Misbehave("teams/search_teams", desk::Fault::Broken().Times(1));
  Tap("_searchButton");
  Run(1);
  EXPECT_FALSE(game.Shows("_noTeamsFound")) << "nobody knows";
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Tap("_searchButton");
  Run(1);
  Tap("team0/_joinTeamButton");
  WaitForPopup(Home);
  Run(3);
  Tap(Inside("step1", "next"));
  for (int step = 2; step <= 4; ++step) {
    Run(1.2);
    if (step == 2) {
      Look("tutorial");
      // The news comes in the middle of the lesson, where the lesson has lifted the ticket above
      // the rest of the screen.
      casino->Push("new_team_leader", Json::Object{{"guid", Player()["guid"]}});
      WaitFor("TeamsAnnouncementPopup(Clone)");
      Run(1);
      Look("news_over_tutorial");
      // While the announcement is open the lesson has to take its ticket down from its own layer,
      // or it would be drawn over the news. After the answer it must be lifted again, as the
      // lesson goes on from the same step.
      EXPECT_FALSE(World::Find("ticket")->Get<Canvas>()->ownLayer);
      Answer("LIKE A BOSS");
      Run(1);
      EXPECT_TRUE(World::Find("ticket")->Get<Canvas>()->ownLayer);
    }
    Tap("skipButton");
  }
  Run(1);
  EXPECT_TRUE(Preferences::Has(ConstPlayerPrefs::TEAMS_MAIN_SCREEN_TUTORIAL));
  EXPECT_EQ(game.Read("_teamMembersCountDisplay"), "9 / 10 Members");

  // Zero is the lower end of the list, where the player's own row is found.
  World::Find("members")->Get<ScrollView>()->SetVertical(0);
  Tap("ownMember/_optionsButton");
  Run(0.5);
  Tap("_leaveTeamButton");
  Answer("ARE YOU SURE?");
  WaitForNoPopup();
  // Whoever has just left a team gets the penalty's announcement from this button instead of the
  // search.
  Tap("TeamsButton/btn");
  Answer("ACTIVE PENALTY TIME");

  // Thirteen hours later the penalty must be over, and the same button opens the search again.
  game.Time().SetUtc(Clock::Utc() + std::chrono::hours(13));
  Tap("TeamsButton/btn");
  WaitForPopup(Search);
  Tap("_closeButton");
  WaitForNoPopup();
}

TEST_F(TeamsJourney, AFounderLeadsAndARefusedNameCanBeChanged) {
  PrepareAs({"teamless"});
  Start();
  WaitForPopup("TEAM_WELCOME_JOIN_CREATE_POPUP");
  Tap("_continueButton");
  WaitFor("team0");
  // The answer to this search comes only after the player has moved on to founding a team, and
  // must not disturb that screen.
  server.Misbehave("teams/search_teams", desk::Fault::Delay(1).Times(1));
  Tap("_searchButton");
  Tap("_moveToCreateTeamScreenButton");
  Write("_nameInputField", "Night Owls");
  // An unclosed tag in the description goes along to the server, as a player may type whatever
  // they like.
  Write("_descriptionInputField", "<b>We");
  Tap("_selectTeamIconButton");
  Run(0.6);
  Look("logos");
  Tap("logo5");
  Provoke("teams/create_team");
  // The first try fails for a reason that has nothing to do with the name, the second reaches the
  // casino and finds the name taken. Both faults are shown in the name's own field.
  server.Misbehave("teams/create_team", desk::Fault::Refusal(500).Times(1));
  Tap("_createTeamButton");
  WaitUntil("the refusal", [&] { return game.Read("_nameInputField/text") == "An Error Has Occurred"; });
  Look("refused");
  // A tap on another field takes the fault away and brings back the name that was typed, so the
  // second try can go out without typing it again.
  Tap("_descriptionInputField");
  EXPECT_EQ(game.Read("_nameInputField/text"), "Night Owls");
  Tap("_createTeamButton");
  WaitUntil("the refusal", [&] { return game.Read("_nameInputField/text") == "This Name Is Taken"; });
  // The blanks at both ends have to be gone from the founded team's name, as checked below.
  Write("_nameInputField", " Early Birds ");
  Tap("_createTeamButton");
  WaitForPopup(Home);
  EXPECT_EQ(Model().TeamData->name, "Early Birds");
  EXPECT_EQ(Model().TeamData->teamLogoId, "5");

  // A new team holds its founder alone, and the mate arrives some time later, hence the long
  // limit.
  Tap("member9010/_optionsButton", 30);
  Run(0.6);
  Look("menu");
  Provoke("remove_team_member");
  server.Misbehave("teams/remove_team_member", desk::Fault::Refusal(500).Times(1));
  Tap("_removeMemberButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Tap("member9010/_optionsButton");
  // Two seconds of delay keep the request under way at the look after 1.5 seconds, when the game
  // must show that it is waiting.
  server.Misbehave("teams/remove_team_member", desk::Fault::Delay(2).Times(1));
  Tap("_removeMemberButton");
  Run(1.5);
  EXPECT_TRUE(PlayerWaits::DoesAny());
  WaitUntil("they are gone", [&] { return game.Read("_teamMembersCountDisplay") == "1 / 10 Members"; });
  Tap("ownMember/_optionsButton");
  Tap("_leaveTeamButton");
  WaitForPopup(Announcement);
  EXPECT_THAT(game.Read("_descriptionText"), testing::Not(HasSubstr("leadership"))) << "nobody is left to have it";
  Run(1);
  Tap("_cancelButton");
  WaitUntil("they stay", [] { return !PopupManager::IsPopupDisplaying(Announcement); });
  // The player who chose to stay is now sent away by the server. That announcement has another
  // headline and closes the home once it is answered.
  casino->Push("kicked_from_team", engine::Json::Object{});
  Answer("Left team");
  WaitForNoPopup();
}

TEST_F(TeamsJourney, TheTaskOfAMateWhoIsRemovedIsFreeAgain) {
  PrepareAs();
  // The answer itself is of no use here. The call comes first because the lines below search the
  // ticket for a task that a mate holds.
  desk::teams::TeamAnswer(*casino);
  auto& tasks = desk::At(Player()["teamTicket"], "tasksList").MakeList();
  // A task is held if startedTaskUserId isn't zero, and open if it isn't complete. The search
  // starts from whatever the ticket contains, so the journey relies on no fixed mate or place.
  auto held = std::ranges::find_if(
      tasks, [](auto& task) { return task["startedTaskUserId"].Int() > 0 && !task["isComplete"].Bool(); });
  ASSERT_NE(held, tasks.end());
  int id = static_cast<int>((*held)["uniqueTaskId"].Int());
  std::string mate = "member" + (*held)["startedTaskUserId"].Text();
  // Only a leader is offered the button that removes a mate.
  desk::At(*desk::teams::FindMember(Player(), Player()["guid"].Int()), "role") = "leader";
  Start();
  OpenHome();
  EXPECT_EQ(Model().GetTaskState(id), Teams::TaskState::InProgressByOther);
  Tap(mate + "/_optionsButton");
  Tap(Inside(mate, "_removeMemberButton"));
  WaitUntil(
      "it is free", [&] { return Model().GetTaskState(id) == Teams::TaskState::PendingStart; }, 5);
  CloseHome();
}

TEST_F(TeamsJourney, WhoIsSentAwayHearsOfItAfterTheirAnswer) {
  PrepareAs();
  Start();
  OpenHome();
  World::Find("members")->Get<ScrollView>()->SetVertical(0);
  Tap("ownMember/_optionsButton");
  Tap("_leaveTeamButton");
  WaitForPopup(Announcement);
  // The team is taken away while the question about leaving is still open. The news has to wait
  // behind it instead of replacing it or getting lost.
  Player().Forget("team");
  casino->Push("kicked_from_team", engine::Json::Object{});
  WaitForPushes();
  Run(1);
  Tap("_cancelButton");
  // Question and news use the same popup, so its name can't tell whether the first has given way
  // to the second. The headline can.
  WaitForText("_headlineText", "Left team");
  Answer("Left team");
  WaitForNoPopup();
  EXPECT_FALSE(Model().IsUserInTeam());
}

TEST_F(TeamsJourney, WhoIsSentAwayCanPayForNothingMoreInTheTeam) {
  PrepareAs();
  Start();
  OpenHome();
  OpenTeamWork();
  Player().Forget("team");
  casino->Push("kicked_from_team", engine::Json::Object{});
  // After this answer the pass must close along with the home below it, since either would offer
  // purchases for a team the player has left.
  Answer("Left team");
  WaitForNoPopup();
}

TEST_F(TeamsJourney, NewsThatWaitOutliveATapForSomethingElse) {
  PrepareAs();
  StartAt(1101);
  PlayToTheEnd();
  Spin("big win");
  WaitForPopup("BIG_WIN");
  Player().Forget("team");
  casino->Push("kicked_from_team", engine::Json::Object{});
  // The big win holds the screen, so the news stand next in line. From here the journey is about
  // whether they keep that place.
  WaitUntil("the news wait", [] { return PopupManager::GetNextPopupName() == Announcement; });
  // This does what a tap on something else does to the popups in line. The announcement has to
  // come all the same once the win is collected.
  MakeWayForTapped();
  for (int tap = 0; tap < 2; ++tap, Run(1)) Tap("collect");
  Answer("Left team");
  EXPECT_FALSE(game.Shows("TeamsSideButton"));
}

TEST_F(TeamsJourney, WhoseLastPlaceIsTakenMeanwhileIsToldSo) {
  PrepareAs({"teamless"});
  casino->On("teams/add_team_member", [](const desk::Request&, desk::Player&) {
    // The team still looked open in the list. The casino answers without a fault but says that
    // nobody was added, which the game must read as a full team and not as a join.
    return engine::Json::Object{{"isNewTeamMemberAdded", false}};
  });
  Start();
  WaitForPopup(Search);
  Tap("_continueButton");
  Tap("team0/_joinTeamButton");
  Answer("TEAM IS FULL");
  Tap("_closeButton");
  WaitForNoPopup();
}

TEST_F(TeamsJourney, WhoTriesToStartAMatesTaskSeesWhoseItIs) {
  PrepareAs();
  casino->On("teams/start_task", [this](const desk::Request&, desk::Player& player) {
    // The mate gets the task in the same moment in which the player is refused, so the answer
    // carries both the refusal and the new holder. The card can then name Marla without another
    // fetch.
    desk::At(desk::At(player["teamTicket"], "tasksList").MakeList()[0], "startedTaskUserId") = 9000;
    return desk::teams::TeamAnswer(*casino, "isSuccess", false);
  });
  Start();
  OpenHome();
  Tap("task11/_button");
  Tap(Inside("card11", "_startTaskButton"));
  WaitForText(Inside("card11", "_taskInProgressUserName"), "Marla is working on it");
  Tap("card11/dismiss");
  CloseHome();
}

TEST_F(TeamsJourney, WhoHasJoinedOrLeftIsToldThoughTheAnswerWasLost) {
  PrepareAs({"teamless"});
  Start();
  WaitForPopup(Search);
  Tap("_continueButton");
  // Both requests are carried out by the casino while their answers get lost. The game has to find
  // out by other means that the player is in the team, and later that they have left it.
  for (const char* endpoint : {"teams/add_team_member", "teams/leave_team"}) {
    Provoke(endpoint);
    server.Misbehave(endpoint, desk::Fault::CutOff());
  }
  Tap("team0/_joinTeamButton");
  WaitForPopup(Home, 60);
  Run(1.2);
  World::Find("members")->Get<ScrollView>()->SetVertical(0);
  Tap("ownMember/_optionsButton");
  Tap("_leaveTeamButton");
  Answer("ARE YOU SURE?");
  Run(0.5);
  server.DropSockets();  // the next connection finds no team
  WaitForNoPopup(60);
  EXPECT_FALSE(Model().IsUserInTeam());
}

TEST_F(TeamsJourney, WhoHasLostTheirTeamWhileAwayKnowsItBeforeTheyReadAnInvitation) {
  PrepareAs();
  Start();
  ASSERT_TRUE(Model().IsUserInTeam());
  Player().Forget("team");
  Teams::TeamInvitation::Keep("team3");
  // A break of 601 seconds is long enough that the game logs in anew when it comes back. That
  // login tells it that the team is gone.
  TakeBreak(601);
  WaitForPopup("TEAM_INVITATION_POPUP");
  // Had the invitation come up while the old team was still in the model, the player could have
  // been taken for a member who can't join.
  EXPECT_FALSE(Model().IsUserInTeam());
  Run(1);
  Tap("_closeButton");
  WaitForNoPopup();
}

TEST_F(TeamsJourney, AnInvitationLeadsIntoItsTeam) {
  PrepareAs({"teamless"});
  Teams::TeamInvitation::Keep("team3");
  Start();
  WaitForPopup("TEAM_INVITATION_POPUP");
  Run(1);
  Tap("_joinTeamButton");
  WaitForPopup(Home);
  Run(1);
  EXPECT_EQ(game.Read("_teamName"), "Gold Diggers");

  OpenTeamWork();
  // Someone who has just joined has earned nothing for this team yet, so the pass shows how far
  // they are from qualifying and offers no claim.
  EXPECT_EQ(game.Read("_qualificationRowObject/progress/label"), "0 / 100");
  EXPECT_FALSE(game.Shows("_claimButton"));
  Tap(OnTop("stage/_infoButton"));
  Run(0.3);
  Look("rules");
  Tap("_infoCloseButton");
  Tap(OnTop("stage/_closeButton"));
  CloseHome();
}

// Most read their messages while the game lies in the background.
TEST_F(TeamsJourney, AnInvitationThatIsTappedWhileTheGameRunsIsThereAtOnce) {
  PrepareAs({"teamless"});
  // With the welcome screen counted as seen, the search doesn't open by itself and can't stand in
  // the invitation's way.
  Preferences::SetInt(ConstPlayerPrefs::TEAMS_WELCOME_SCREEN, 1);
  Start();
  // After thirty seconds the game goes on where it was; after 601 it logs in again. The link has
  // to work on both ways back.
  for (double away : {30., 601.}) {
    TakeBreak(away);
    AnalyticsService::Get().OnLinkOpened.Raise("https://link.voralia.example/?team_id=team3");
    WaitForPopup("TEAM_INVITATION_POPUP");
    Run(1);
    Tap("_closeButton");
    WaitForNoPopup();
  }
}

TEST_F(TeamsJourney, AnInvitationIsOverOnceATeamWasJoined) {
  PrepareAs({"teamless"});
  Preferences::SetInt(ConstPlayerPrefs::TEAMS_WELCOME_SCREEN, 1);
  Start();
  // The search is already open when the link arrives, so the invitation has to wait for it. By the
  // time the home closes the player has a team, and the invitation must have lapsed.
  TapUntil("TeamsButton/btn", [this] { return game.Shows("team0/_joinTeamButton"); });
  AnalyticsService::Get().OnLinkOpened.Raise("https://link.voralia.example/?team_id=team3");
  Run(4);
  Tap("team0/_joinTeamButton");
  WaitForPopup(Home);
  CloseHome();
  Run(3);
  EXPECT_FALSE(PopupManager::IsPopupDisplaying("TEAM_INVITATION_POPUP"));
}

TEST_F(TeamsJourney, AnInvitationWaitsForALineThatCanTellOfItsTeam) {
  constexpr const char* Question = "teams/get_team_by_unique_id";
  PrepareAs({"teamless"});
  Preferences::SetInt(ConstPlayerPrefs::TEAMS_WELCOME_SCREEN, 1);
  Teams::TeamInvitation::Keep("team3");
  Provoke(Question);
  // The server takes the question and gives no answer at all. The invitation may neither be shown
  // without its team's name nor be thrown away, so it is still there after the next login.
  server.Misbehave(Question, desk::Fault::Silence());
  Start();
  Run(5);
  server.Behave();
  TakeBreak(601);
  CloseInvitation();
}

TEST_F(TeamsJourney, AnInvitationWaitsForAPackageThatIsLongOnItsWay) {
  PrepareAs({"teamless"});
  Preferences::SetInt(ConstPlayerPrefs::TEAMS_WELCOME_SCREEN, 1);
  Teams::TeamInvitation::Keep("team3");
  for (auto* line : {"failed Downloading", "OnFailedDownloading", "Couldn't load prefab"}) Provoke(line);
  server.Misbehave("packages/TEAMS", desk::Fault::Silence());
  Start();
  Run(45);
  // After 45 seconds without the package nothing can be shown, but the invitation must still be
  // kept. The two minutes allowed below leave time for another try at the download.
  EXPECT_EQ(Teams::TeamInvitation::TeamId(), "team3");
  server.Behave();
  CloseInvitation(120);
}

TEST_F(TeamsJourney, ANewcomerReadsThatTheirInvitationWaits) {
  Prepare(Newcomer({"teams"}));
  Teams::TeamInvitation::Keep("team3");
  Start();
  WaitForPopup(Announcement);
  Run(1);
  Look("newcomer");
  Answer("YOU ARE INVITED!");
  WaitForNoPopup();
  TakeBreak(601);
  WaitForLobby();
  Run(3);
  EXPECT_FALSE(PopupManager::IsPopupDisplaying(Announcement)) << "it was told";
  // Raised at the casino only, so the game hears of it at the login after the next break. At this
  // level teams are open to the player, and the invitation that was kept comes up at last.
  Player()["level"] = 14;
  TakeBreak(601);
  CloseInvitation();
}

TEST_F(TeamsJourney, AnInvitationWaitsForWhoHasJustLeftAnotherTeam) {
  PrepareAs({"teamless"});
  Teams::TeamInvitation::Keep("team3");
  // The penalty lasts 1200 seconds. After the first break of 601 it still holds, and the player
  // has been told already, so nothing may appear. The second break takes the time past 1202
  // seconds, and the invitation is free to come.
  Player()["teamPenaltyEnds"] = desk::Now() + 20 * desk::Minute;
  Start();
  Answer("YOU ARE INVITED!");
  WaitForNoPopup();
  TakeBreak(601);
  WaitForLobby();
  Run(3);
  EXPECT_FALSE(PopupManager::IsPopupDisplaying(Announcement)) << "it was told";
  TakeBreak(601);
  CloseInvitation();
}

TEST_F(TeamsJourney, AnInvitationThatIsRefusedKeepsNobodyFromOtherTeams) {
  PrepareAs({"teamless"});
  Provoke("no such team");
  // Asking again would bring the same refusal. An invitation that was kept after this would block
  // the search at each login.
  casino->On("teams/get_team_by_unique_id", [](desk::Player&) { return desk::Refusal("no such team"); });
  Teams::TeamInvitation::Keep("team3");
  Start();
  Run(3);
  TakeBreak(601);
  WaitForPopup(Search);
  Run(1);
  Tap("_closeButton");
  WaitForNoPopup();
}

TEST_F(TeamsJourney, WhoIsInvitedToAFullTeamIsToldSoAndMaySearchForAnother) {
  PrepareAs({"teamless"});
  casino->On("teams/get_team_by_unique_id", [](const desk::Request&, desk::Player&) {
    // Fifty members are more than any team here has room for. They all have the same guid, as only
    // their number counts.
    desk::Json members = desk::Json::List(50, desk::Json::Object{{"guid", 1}});
    return desk::Json::Object{{"teamData", desk::Json::Object{{"name", "Gold Diggers"}, {"members", members}}}};
  });
  Teams::TeamInvitation::Keep("team3");
  Start();
  Answer("TEAM IS FULL");
  WaitForPopup(Search);
  Run(1);
  Tap("_closeButton");
  WaitForNoPopup();
}

TEST_F(TeamsJourney, TheChatShowsWhatWasWrittenAndCountsWhatIsUnread) {
  PrepareAs();
  Start();
  Run(1);
  // The message carries a tag that would blow up its letters and a word of 150 letters without a
  // break, the hardest case for the small preview as well as for the chat.
  desk::teams::Say(*casino, 9001, "<size=900%>" + std::string(150, 'w') + " and so on");
  WaitForText("TeamsButton/badge/count", "1");
  OpenHome();
  CloseHome();
  EXPECT_EQ(game.Read("TeamsButton/badge/count"), "1") << "the chat was not opened";
  OpenHome();
  Tap("_maximizeChatButton");
  Write("_chatTextInputField", " <b>Hello ");
  Provoke("chat_message");
  // The refused message stays in its field. That is why the second tap on the button can send it
  // without typing it again.
  server.Misbehave("teams/chat_message", desk::Fault::Refusal(500).Times(1));
  Tap("_sendChatMessageButton");
  WaitFor("_notSent");
  Run(0.3);
  Look("not_sent");
  Tap("_sendChatMessageButton");
  WaitUntil("a mate answers", [] { return Teams::Service().GetNewMessageCounter() == 1; });
  Run(0.3);
  Look("chat");
  // The blanks around the message are gone, while its tag is shown as plain letters and has no
  // effect.
  EXPECT_EQ(game.Read("TeamChatOwnItem(Clone)/_messageText"), "<b>Hello");
  EXPECT_FALSE(game.Shows("_notSent"));
  Tap("_minimizeChatButton");
  EXPECT_FALSE(game.Shows("_chatNotificationCountText")) << "it was read";
  Tap("_infoButton");
  Run(0.5);
  Look("info");
  Tap("closeBtn");
  CloseHome();
}

TEST_F(TeamsJourney, TheChatTellsThePlayersOwnTime) {
  PrepareAs();
  game.Time().SetLocalOffset(std::chrono::hours(-5));
  // Ninety minutes past midnight UTC, five hours back, is 20:30 on the evening before. The check
  // for "20:3" leaves the start of the game almost ten minutes.
  game.Time().SetUtc(UtcTime(std::chrono::sys_days(std::chrono::year(2026) / 1 / 6) + std::chrono::minutes(90)));
  Start();
  OpenHome();
  desk::teams::Say(*casino, {}, "Carmen has joined the team");
  Tap("_maximizeChatButton");
  WaitFor("TeamChatSystemItem(Clone)");
  EXPECT_THAT(game.Read("TeamChatSystemItem(Clone)/_timeStampText"), testing::StartsWith("20:3"));
  EXPECT_EQ(game.Read("TeamChatSpacer(Clone)/_timeStampText"), "Today");
  // Three and a half hours after 20:30 it is midnight for the player, though in UTC no day has
  // ended. The heading has to change by the local day, and without a new message.
  game.Time().Pass(3.5 * 3600);
  WaitForText("TeamChatSpacer(Clone)/_timeStampText", "Yesterday");
  Tap("_minimizeChatButton");
  CloseHome();
}

TEST_F(TeamsJourney, EachMessageShowsOnceWhicheverWayItComesFirst) {
  using engine::Json;
  auto shown = [] { return World::FindAll<Vora::Features::Teams::TeamsChatUserMessageItem>().size(); };
  PrepareAs();
  Start();
  Run(1);
  // The message is written half a second into this delay, so the team's answer doesn't contain it
  // yet and the push does. When the answer comes it must not wipe out what the push has brought.
  server.Misbehave("teams/get_team", desk::Fault::Delay(1).Times(1));
  Tap("TeamsButton/btn");
  Run(0.5);
  desk::teams::Say(*casino, 9001, "The team that is on its way lacks this");
  WaitForPopup(Home);
  Tap("_maximizeChatButton");
  Run(2);
  EXPECT_EQ(shown(), 2u);

  Json early =
      Json::Object{{"guid", 9001}, {"text", "And knows this already"}, {"uniqID", "early"}, {"source", "user"}};
  // Now the other way round: the message is in the team first, and a push about something else
  // makes the game fetch it. The push of the message itself follows and must be recognised by its
  // uniqID, so the count stays at three.
  desk::Append(desk::At(Player()["team"], "chat"), early);
  casino->Push("new_team_member", Json::Object{});
  WaitUntil("the team tells it", [&] { return shown() == 3; });
  casino->Push("update_team_chat", early);
  WaitForPushes();
  Run(1);
  EXPECT_EQ(shown(), 3u);
  Tap("_minimizeChatButton");
  CloseHome();
}

TEST_F(TeamsJourney, WhoWritesBeforeTheTeamKnowsThemGetsTheirNameWithIt) {
  using engine::Json;
  PrepareAs();
  Start();
  OpenHome();
  Tap("_maximizeChatButton");
  desk::teams::Say(*casino, 9044, "Hi all!");
  auto nameOfLast = [] {
    auto items = World::FindAll<Vora::Features::Teams::TeamsChatUserMessageItem>();
    return items.back()->GetObject().FindDeep("_userNameText")->Get<Text>()->Value();
  };
  WaitUntil("the message", [&] { return nameOfLast() == "Unknown User:"; });
  Json newcomer = Json::Object{{"guid", 9044}, {"name", "Carmen"}, {"points", 0}};
  desk::Append(desk::At(Player()["team"], "members"), newcomer);
  casino->Push("new_team_member", newcomer);
  WaitUntil("the name", [&] { return nameOfLast() == "Carmen:"; });
  Tap("_minimizeChatButton");
  Run(0.5);
  EXPECT_EQ(game.Read("newer/_sourceNameText"), "Carmen:");
  CloseHome();
}

TEST_F(TeamsJourney, WhoReadsOlderMessagesIsLeftToThem) {
  PrepareAs();
  Start();
  // Fifteen messages make the list longer than its window, without which there would be nothing to
  // scroll.
  for (int i = 0; i < 15; ++i) desk::teams::Say(*casino, 9001, fmt::format("Number {}", i));
  Run(1);
  OpenHome();
  Tap("_maximizeChatButton");
  Run(1);
  auto list = World::Find("_maximizeChatButton")
                  ->GetInParents<Vora::Features::Teams::TeamsChatMessageWindow>()
                  ->GetInChildren<ScrollView>(true);
  EXPECT_NEAR(list->Position().y, 0, 0.01f);
  Vec2 middle = game.ScreenPlaceOf(list->GetObject());
  game.Drag(middle, middle - Vec2{0, 100}, 0.5);
  Run(3);
  // Measured by the content's own offset. The list's Position is a share of its whole length and
  // would change with each new message even if the reader's place stayed the same.
  auto place = [&] { return list->content->place.AnchoredPosition().y; };
  float read = place();
  desk::teams::Say(*casino, 9001, "One more");
  Run(1);
  EXPECT_NEAR(place(), read, 1);
  Write("_chatTextInputField", "Hello");
  for (auto* error : {"chat_message", "Error parsing JSON"}) Provoke(error);
  // The casino takes the message but its answer is unreadable. The player's own message has to
  // appear from the casino's news, bring the list down to its end and clear the field, or it would
  // be sent twice.
  server.Misbehave("teams/chat_message", desk::Fault::Broken().Times(1));
  Tap("_sendChatMessageButton");
  WaitUntil("the own message", [&] { return list->Position().y < 0.01f; });
  EXPECT_EQ(game.Read("_chatTextInputField/text"), "") << "though the answer was lost";
  Tap("_minimizeChatButton");
  CloseHome();
}

TEST_F(TeamsJourney, ATaskIsQuitTakenAgainSpunForAndEndsTheTicket) {
  PrepareAs();
  Start();
  OpenHome();
  EXPECT_EQ(server.Asked("teams/get_team").size(), 3u);  // at the login, before the screen, and once for all of it
  Tap("task12/_button");
  Run(0.5);
  Look("card");
  // Each of the two requests fails once, so each button is tapped twice: the first tap ends in the
  // error popup, the second does the work.
  for (auto* task : {"start_task", "end_task"}) {
    Provoke(task);
    server.Misbehave(std::string("teams/") + task, desk::Fault::Refusal(500).Times(1));
  }
  Tap(Inside("card12", "_startTaskButton"));
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Tap(Inside("card12", "_startTaskButton"));
  Tap("_tasksTabButton");
  Tap("task11/_button");
  // With a task of their own under way, the player may look at another one but not start it.
  WaitFor(Inside("card11", "_busyText"));
  Run(0.5);
  Look("busy");
  Tap("card11/dismiss");
  Tap("task12/_button");
  Tap(Inside("card12", "_endTaskButton"));
  Answer("QUIT TASK?");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Tap(Inside("card12", "_endTaskButton"));
  Answer("QUIT TASK?");
  Tap("card12/dismiss");
  Run(0.5);
  Tap("task11/_button");
  server.Misbehave("teams/get_active_task", desk::Fault::Delay(2).Times(1));
  Tap(Inside("card11", "_startTaskButton"));
  WaitFor("_recommendedSlotsContainer/1101");
  EXPECT_EQ(game.Read("_taskDescription"), "Spin 10 times");
  Run(1);
  Look("machines");
  CloseHome();

  // The player's own task is left with two spins to go, while the others are done and collected.
  // So its last spin ends the whole ticket as well.
  for (auto& task : desk::At(Player()["teamTicket"], "tasksList").MakeList()) {
    bool isOwn = task["startedTaskUserId"] == Player()["guid"];
    desk::At(task, "numLeft") = isOwn ? 2 : 0;
    desk::At(task, "isComplete") = !isOwn;
    desk::At(task, "isCollected") = !isOwn;
  }
  std::int64_t before = Model().GetCurrentCurrencyAmount();
  EnterMachine(machine = 1101);
  // One of the two spins that were left is now done, which makes ten less one, the "9 / 10" below.
  Play("nothing");
  EXPECT_EQ(game.Read("_progressBarObject/label"), "9 / 10");
  // Three steps down bring the bet below what the task asks for. The next spin is played and must
  // not count, so the label stays at "9 / 10".
  for (int step = 0; step < 3; ++step) Tap("BetDecrease");
  WaitFor("_raiseYourBetLockLabel");
  Run(0.6);
  Look("widget");
  Play("nothing");
  EXPECT_EQ(game.Read("_progressBarObject/label"), "9 / 10");
  Run(5);
  EXPECT_TRUE(game.Shows("TeamsSideButton/raiseYourBet"));
  Look("too_low");
  Tap("BetIncrease");
  Run(6);
  EXPECT_FALSE(game.Shows("TeamsSideButton/raiseYourBet"));
  Tap("TeamsSideButton/Button");
  WaitFor("TaskInProgressUI");
  EXPECT_FALSE(game.Shows("_raiseYourBetLockLabel"));
  Provoke("teams/get_team");
  // Two things fail just as the task ends: the answer about the collecting is cut off and the next
  // fetch of the team gets no answer. The celebration and the change to the next ticket must come
  // nevertheless.
  server.Misbehave("teams/get_team", desk::Fault::Silence().Times(1));
  server.Misbehave("teams/collect_completed_active_task", desk::Fault::CutOff().Times(1));
  Spin("nothing");
  WaitForPopup("TEAM_TICKET_POPUP");
  EXPECT_NE(Slot::instance->GetSlotState(), SlotState::spinning) << "the reels go first";
  auto widthOf = [](const Ref<Object>& object) { return object->place.WorldBox().Width(); };
  WaitFor("itemTransform");
  Run(0.5);
  Look("points");
  auto points = World::FindAll<IncomingItemExperience>();
  EXPECT_GT(points.size(), 5u);
  // Points that fly are meant to be small beside the task they come from, so each is measured in
  // world units against the task's own width.
  for (auto& point : points)
    EXPECT_LT(widthOf(point->GetObject().FindDeep("itemTransform")),
              widthOf(World::FindFirst<Vora::Features::Teams::TeamTask>()->GetObject()));
  WaitUntil("the next ticket", [&] { return game.Read("_ticketNumberText") == "TICKET #2"; });
  EXPECT_EQ(Teams::Service().GetUserPoints(), 140);
  EXPECT_GE(Model().GetCurrentCurrencyAmount(), before + 20 + 50);
  Tap("_closeButton");
  WaitForNoPopup();
}

TEST_F(TeamsJourney, ATaskGoesFromTheSideButtonWithItsSeason) {
  PrepareAs();
  Start();
  OpenHome();
  Tap("task11/_button");
  Tap(Inside("card11", "_startTaskButton"));
  WaitFor("_recommendedSlotsContainer/1101");
  CloseHome();
  // Of 640 seconds the break uses up 601. The remaining 39 are enough to enter the machine and see
  // the task, and short enough for its end to come within the 40 seconds of the wait below.
  desk::At(desk::teams::Season(Player()), "ends") = desk::Now() + 640 * desk::Second;
  TakeBreak(601);
  WaitForLobby();
  EnterMachine(1101);
  WaitFor("_progressBarObject");
  WaitUntil(
      "the end of the season", [this] { return !game.Shows("_progressBarObject"); }, 40);
  // After the season the ticket has no tasks. A push that describes it must not open the ticket's
  // popup over the machine.
  casino->Push("update_team_challenges_data", desk::teams::DescribeTicket(*casino, Player()["teamTicket"]));
  WaitForPushes();
  Run(2);
  EXPECT_FALSE(PopupManager::currentShownPopup) << "an empty ticket";
  Tap("TeamsSideButton/Button");
  WaitForPopup(Home);  // rather than an offer of tasks
  WaitForPopup("TEAM_ARENA_SEASON_RESULTS_POPUP");
  Run(1);
  Tap("_claimButton");
  Run(4);
  CloseHome();
}

TEST_F(TeamsJourney, ATaskWhoseTimeIsUpIsNoLongerInProgress) {
  BeginTaskOfOneMinute();
  WaitFor("_recommendedSlotsContainer/1101");
  CloseHome();
  EnterMachine(1101);
  WaitFor("_progressBarObject");
  WaitUntil(
      "its end", [this] { return !game.Shows("_progressBarObject"); }, 60);
  WaitFor("_helpYourTeamButton", 2);
  EXPECT_EQ(game.Read("plea"), "Time's up!");
  Run(0.5);
  Look("time_up");
}

// A countdown's last tick may come later than the server's word.
TEST_F(TeamsJourney, WhoseTaskTheServerEndsFirstReadsThatItsTimeIsUp) {
  // Waits until less than a second is left by the casino's clock and then ends the task by a push,
  // so that the server's word overtakes the countdown. The task is looked up anew at each call, so
  // it serves the second try too.
  auto endFirst = [this] {
    const auto& task = Player()["teamTicket"]["tasksList"][0];
    WaitUntil(
        "its last second", [&] { return desk::TimeTo(task["ends"]) < desk::Second; }, 60);
    casino->Push("expire_team_task", Json::Object{{"uniqueTaskId", task["uniqueTaskId"]}});
  };
  BeginTaskOfOneMinute();
  endFirst();
  Answer("TIME'S UP!");
  // Taken before the second start, so it describes the first try with the time at which that one
  // ended. Both tries have the same uniqueTaskId, and that alone doesn't tell which of them late
  // news is about.
  Json firstTry = Player()["teamTicket"]["tasksList"][0];
  desk::At(firstTry, "startedTaskUserId") = 0;
  Tap("task11/_button");
  Tap(Inside("card11", "_startTaskButton"));
  WaitFor("_recommendedSlotsContainer/1101");
  casino->Push("end_team_task", firstTry);  // late, and no news of the second one
  CloseHome();
  EnterMachine(1101);
  WaitFor("_progressBarObject");
  endFirst();
  WaitForText("plea", "Time's up!");
  WaitForPushes();
  Run(1);
  EXPECT_EQ(game.Read("plea"), "Time's up!");
}

TEST_F(TeamsJourney, AMachineTellsAtOnceThatItsBetIsTooLow) {
  PrepareAs();
  casino->OnDocument("game data", [](engine::Json& data, desk::Player&) {
    // The highest bet on offer becomes the least that counts, so whatever bet the machine opens
    // with is likely to be too low. The warning has to be there within three seconds and without a
    // spin.
    desk::At(data, "teamChallengesQualifiedBet") = data["betOptions"].Elements().back();
  });
  Start();
  Run(1);
  EnterMachine(1101);
  WaitFor("_raiseYourBetLockLabel", 3);
  Look("warning");
}

TEST_F(TeamsJourney, ATaskRunsOutAndTheTicketIsUpgraded) {
  Provoke("teams/get_team");
  BeginTaskOfOneMinute();
  Tap("_tasksTabButton");
  Tap("task11/_button");
  Tap(Inside("card11", "_endTaskButton"));
  WaitForText("_headlineText", "QUIT TASK?");
  // The task of one minute ends while the player is still being asked whether to quit it. The
  // question stays, and the news of the end follows only after it is answered.
  Run(60);
  Tap("_cancelButton");
  WaitForText("_headlineText", "TIME'S UP!");
  // The fetch that should show the task as free gets no answer, so the game has to ask again
  // before the wait below can succeed.
  server.Misbehave("teams/get_team", desk::Fault::Silence().Times(1));
  Answer("TIME'S UP!");
  Tap("card11/dismiss");
  WaitUntil("it is free", [] { return !Model().IsUserTaskInProgress(); });
  EXPECT_EQ(game.Read("_upgradeTicketButton/price"), "$2.99");
  Buy("_upgradeTicketButton");
  WaitForText("task11/_winAmountText", "40");
  Look("grand");
  EXPECT_EQ(game.Read("_currencyTextAmount"), ToText(Player()["team"]["totalPoints"].Int(), "N0"))
      << "a mate's task was done before";
  desk::At(Player()["teamTicket"], "ends") = desk::Now();
  WaitForText("_ticketNumberText", "TICKET #2");
  // The second ticket must be for sale again, although the first was upgraded.
  Buy("_upgradeTicketButton");
  CloseHome();
}

TEST_F(TeamsJourney, NobodyCanPayForATicketThatIsOver) {
  PrepareAs();
  Start();
  // Set after the start and before the home asks for the ticket, so the home opens with a few
  // seconds left on it.
  desk::At(Player()["teamTicket"], "ends") = desk::Now() + 8 * desk::Second;
  OpenHome();
  WaitFor("_upgradeTicketButton");
  WaitUntil(
      "its end", [this] { return !game.Shows("_upgradeTicketButton"); }, 10);
  EXPECT_EQ(game.Read("_ticketTimerText"), "ENDED");
  WaitForText("_ticketNumberText", "TICKET #2", 5);
  WaitFor("_upgradeTicketButton");
  CloseHome();
}

TEST_F(TeamsJourney, ATicketIsSoldForTheTimeThatItsSeasonHasLeft) {
  PrepareAs();
  // The season's last hour cuts the ticket short. Both clocks, the ticket's and the offer's, have
  // to show that hour.
  desk::At(desk::teams::Season(Player()), "ends") = desk::Now() + desk::Hour;
  Start();
  OpenHome();
  WaitFor("_upgradeTicketButton");
  for (auto* clock : {"_ticketTimerText", "_upgradeTicketButton/timeLeft"})
    EXPECT_THAT(game.Read(clock), testing::StartsWith("00H 59M"));
  CloseHome();
}

TEST_F(TeamsJourney, ATicketThatEndsWhileItsUpgradeIsBoughtMakesRoomForTheNext) {
  PrepareAs();
  desk::OnPurchase(*casino, "*",
                   [](desk::Purchase&, desk::Player& player) { desk::At(player["teamTicket"], "ends") = desk::Now(); });
  Start();
  OpenHome();
  Tap("_upgradeTicketButton");
  WaitForText("_ticketNumberText", "TICKET #2");
  Tap("task11/_button");
  Tap(Inside("card11", "_startTaskButton"));
  WaitFor("_recommendedSlotsContainer/1101");
  CloseHome();
}

TEST_F(TeamsJourney, TheNextTicketIsForSaleThoughItComesBeforeTheLastOneHasTurnedToGold) {
  PrepareAs();
  Start();
  OpenHome();
  // Ends the ticket at the casino and sends the mates' news, which is how the open home hears of
  // it sooner than by its own countdown.
  auto endTicket = [this](const char* next) {
    desk::At(Player()["teamTicket"], "ends") = desk::Now();
    desk::teams::PushWhatMatesDid(*casino);
    WaitForText("_ticketNumberText", next);
  };
  Tap("_upgradeTicketButton");
  WaitUntil("it turns to gold", [this] { return game.Read("task11/_winAmountText") == "0"; });
  // The upgrade asks for the team, and that answer takes four seconds. Meanwhile the next ticket
  // arrives, and the late answer about the former one must not take away its offer.
  server.Misbehave("teams/get_team", desk::Fault::Delay(4).Times(1));
  endTicket("TICKET #2");
  Run(1);
  EXPECT_TRUE(game.Shows("_upgradeTicketButton"));
  Run(4);

  // This time another question is under way when the upgrade is bought, so the upgrade's own has
  // to wait behind it. The third ticket comes before either has been settled.
  server.Misbehave("teams/get_team", desk::Fault::Delay(4).Times(1));
  Teams::Events().OnRequestTeamsDataUpdate.Invoke();  // the upgrade's own question waits for its turn
  Tap("_upgradeTicketButton");
  WaitUntil("it is paid for", [this] { return Player()["teamTicket"]["isPremium"].Bool(); });
  endTicket("TICKET #3");
  Run(8);
  EXPECT_TRUE(game.Shows("_upgradeTicketButton"));
  CloseHome();
}

TEST_F(TeamsJourney, WhoHasGoneOnHearsOfALatePayment) {
  Provoke("for restore");
  PrepareAs();
  Start();
  OpenHome();
  // The payment stays open for thirty seconds. The player closes the waiting sign and leaves the
  // home, and so the grant has to be told by an announcement of its own.
  SetDeskPurchases(DeskPurchase::Pay, {.secondsToApprove = 30});
  Tap("_upgradeTicketButton");
  WaitFor("_troubleSign");
  Tap("PurchasePopupObject/Button");
  Run(1);
  CloseHome();
  WaitUntil("the approval", [this] { return !server.Asked("payment/excute_recipt").empty(); });
  Answer("GRAND TICKET");
}

TEST_F(TeamsJourney, ABoughtPassIsOwnedBeforeTheTeamIsFetched) {
  Provoke("teams/get_team");
  PrepareAs();
  Start();
  OpenHome();
  OpenTeamWork();
  // Two refused fetches keep the team from telling that the pass is bought. The purchase itself
  // has to be enough for the reopened pass, which is looked at before the third fetch, the one
  // that succeeds.
  server.Misbehave("teams/get_team", desk::Fault::Refusal(500).Times(2));
  auto asked = server.Asked("teams/get_team").size();
  Buy("_premiumPurchaseButton");
  Tap("Teams_TeamWorkPass_Popup(Clone)/stage/_closeButton");
  Run(1);
  OpenTeamWork();
  EXPECT_FALSE(game.Shows("_premiumPurchaseButton"));
  WaitUntil("the team has come", [&] { return server.Asked("teams/get_team").size() == asked + 3; });
  Tap("Teams_TeamWorkPass_Popup(Clone)/stage/_closeButton");
  CloseHome();
}

TEST_F(TeamsJourney, ThePassPaysEachLevelThatWasAskedFor) {
  PrepareAs();
  Start();
  desk::At(Player()["team"], "totalPoints") = 900;  // three levels
  OpenHome();
  OpenTeamWork();
  // The first claim takes three seconds. The second is tapped after half a second and looked at
  // 1.5 seconds later, two seconds in all, when it must still be waiting for its turn.
  server.Misbehave("teams/collect_pass_reward", desk::Fault::Delay(3).Times(1));
  Tap(Inside("level1", "_claimButton"));
  Run(0.5);
  Tap(Inside("level2", "_claimButton"));
  Run(1.5);
  EXPECT_TRUE(World::Find("level2")->FindDeep("WaitingSign(Clone)")) << "it waits for its turn";
  // The order shows that the claims went out one after the other and neither was dropped.
  WaitUntil("both are paid", [&] { return Player()["teamSeason"]["levels"].Write() == "[1,2]"; });
  Run(4);
  Buy("_premiumPurchaseButton");
  Look("premium");
  Tap(Inside("level3", "_premiumClaimButton"));
  Run(4);
  // Three levels were reached with 900 points. The first two were claimed for free and the third
  // through the premium pass, so none is left.
  EXPECT_EQ(Teams::Service().GetUncollectedRewardsCount(), 0);
  Tap("Teams_TeamWorkPass_Popup(Clone)/stage/_closeButton");

  Tap("_arenaButton");
  WaitForPopup("TEAM_ARENA_POPUP");
  Run(1);
  Tap("_toggleButton");
  Tap(OnTop("stage/_infoButton"));
  Tap("_backFromInfoButton");
  Run(0.5);
  EXPECT_TRUE(game.Shows("views/all"));
  Look("teams");
  Tap(OnTop("stage/_closeButton"));
  CloseHome();
}

TEST_F(TeamsJourney, AReopenedPassHearsWhatTheFormerOneHasClaimed) {
  Provoke("collect_pass_reward");
  PrepareAs();
  Start();
  OpenHome();
  OpenTeamWork();
  // The level is paid but the answer is lost. The popup that asked is closed and a new one opened,
  // which still offers the level at first and has to learn the outcome of a claim it didn't make
  // itself.
  server.Misbehave("teams/collect_pass_reward", desk::Fault::CutOff().Times(1));
  Tap(Inside("level1", "_claimButton"));
  WaitUntil("it is asked for", [&] { return server.Asked("teams/collect_pass_reward").size() == 1; });
  Tap("Teams_TeamWorkPass_Popup(Clone)/stage/_closeButton");
  Run(1);
  OpenTeamWork();
  EXPECT_TRUE(game.Shows(Inside("level1", "_claimButton")));
  WaitUntil("it is claimed", [&] { return !game.Shows(Inside("level1", "_claimButton")); });
  Tap("Teams_TeamWorkPass_Popup(Clone)/stage/_closeButton");
  CloseHome();
}

TEST_F(TeamsJourney, ALevelIsClaimedAsSoonAsTheTeamsNewsTellsIt) {
  PrepareAs();
  casino->On("teams/collect_pass_reward", [this](const desk::Request&, desk::Player& player) {
    // The level is marked as claimed as soon as the request comes in, whereas the answer to it is
    // held back by the delay below.
    desk::At(desk::teams::Season(player), "levels") = engine::Json::List{1};  // its coins are still on their way
    return desk::teams::TeamAnswer(*casino, "isSuccess", true);
  });
  Start();
  OpenHome();
  OpenTeamWork();
  server.Misbehave("teams/collect_pass_reward", desk::Fault::Delay(6).Times(1));
  Tap(Inside("level1", "_claimButton"));
  WaitUntil("the sign turns", [] { return World::Find("level1")->FindDeep("WaitingSign(Clone)") != nullptr; });
  Teams::Service().GetTeamData();
  // The limit of four seconds is shorter than the claim's delay of six, so the button can only go
  // because the team that was fetched in between names the level as claimed.
  WaitUntil(
      "it is claimed", [&] { return !game.Shows(Inside("level1", "_claimButton")); }, 4);
  Look("claimed");
  Run(6);
  Tap("Teams_TeamWorkPass_Popup(Clone)/stage/_closeButton");
  CloseHome();
}

TEST_F(TeamsJourney, ALevelThatIsRefusedCountsAsClaimedOnlyIfItWasPaidBefore) {
  PrepareAs();
  casino->On("teams/collect_pass_reward", [this](const desk::Request&, desk::Player&) {
    // Both claims get the same refusal. The difference lies in the season that comes with it,
    // where level 1 counts as claimed and level 2 doesn't.
    return desk::teams::TeamAnswer(*casino, "isSuccess", false);
  });
  Start();
  OpenHome();
  OpenTeamWork();
  desk::At(desk::teams::Season(Player()), "levels") = engine::Json::List{1};  // on another device
  Tap(Inside("level1", "_claimButton"));
  Tap(Inside("level2", "_claimButton"));
  // Only level 2 ends in an error. Its button stays and can be tapped again, while level 1 is
  // taken as settled without a word.
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Run(3);
  EXPECT_FALSE(game.Shows(Inside("level1", "_claimButton")));
  Tap(Inside("level2", "_claimButton"));
  Tap("Teams_TeamWorkPass_Popup(Clone)/stage/_closeButton");
  CloseHome();
}

TEST_F(TeamsJourney, ThePassOpensAtThePrizeThatWaits) {
  PrepareAs();
  Start();
  desk::At(Player()["team"], "totalPoints") = 9000;
  desk::At(desk::teams::Season(Player()), "levels") = engine::Json::List{1, 2, 4, 5, 7, 8};
  OpenHome();
  OpenTeamWork();
  Look("pass");
  // Tapped without any scrolling, so the pass must have opened at this level and not at its
  // beginning.
  Tap(Inside("level10", "_claimButton"));
  Tap("Teams_TeamWorkPass_Popup(Clone)/stage/_closeButton");
  CloseHome();
}

TEST_F(TeamsJourney, EnvelopesThatThePassPaysOpenOverItOneByOne) {
  PrepareAs({"envelopes"});
  Start();
  desk::At(Player()["team"], "totalPoints") = 2000;
  OpenHome();
  OpenTeamWork();
  Tap(Inside("level4", "_claimButton"));
  // One envelope comes from the level and another from the desk right after it. They may not lie
  // on top of each other: the second has to wait until the first is closed.
  desk::SendPrizes(*casino, {desk::EnvelopePrize(2)}, "teamsPass");
  for (int envelope = 0; envelope < 2; ++envelope) {
    WaitForPopup("OPEN_STAMPS_ENVELOPE");
    Run(2);
    EXPECT_EQ(World::FindAll<EnvelopeOpeningPopup>().size(), 1u);
    Tap("parentObj/CloseButton");
  }
  Tap("Teams_TeamWorkPass_Popup(Clone)/stage/_closeButton");
  CloseHome();
}

TEST_F(TeamsJourney, TheOpenHomeFollowsWhatTheMatesDo) {
  using engine::Json;
  PrepareAs();
  Start();
  OpenHome();
  Tap("task11/_button");
  // The second push names another mate for the same task without an end in between. The card has
  // to follow the latest one.
  for (auto [guid, caption] : {std::pair{9000, "Marla is working on it"}, {9002, "Yuki is working on it"}}) {
    casino->Push("start_team_task", Json::Object{{"uniqueTaskId", 110}, {"startedTaskUserId", guid}});
    WaitForText(Inside("card11", "_taskInProgressUserName"), caption);
  }
  casino->Push("end_team_task", Json::Object{{"uniqueTaskId", 110}});
  WaitFor(Inside("card11", "_startTaskButton"));
  // The document is changed before the push, because a fetch that the push sets off must already
  // find the ticket upgraded.
  desk::At(Player()["teamTicket"], "isPremium") = true;
  casino->Push("upgrade_premium_team_ticket", Json::Object{{"guid", 9002}});
  WaitUntil("a mate's purchase counts for all", [this] { return !game.Shows("_upgradeTicketButton"); });

  auto& members = desk::At(Player()["team"], "members").MakeList();
  // The first member is the leader, guid 9000. Once they are gone the game is told that the player
  // leads, and the rows of the mates get their button for removal.
  members.erase(members.begin());
  casino->Push("remove_team_member", Json::Object{{"guid", 9000}});
  WaitUntil("the leader has gone", [&] { return game.Read("_teamMembersCountDisplay") == "6 / 10 Members"; });
  casino->Push("new_team_leader", Json::Object{{"guid", Player()["guid"]}});
  Answer("LIKE A BOSS");
  Tap("member9001/_optionsButton");
  WaitFor(Inside("member9001", "_removeMemberButton"));
  Tap(Inside("member9001", "_openProfileButton"));
  WaitForPopup("PROFILE_POPUP");
  Tap("UserProfile(Clone)/parent/close");
  CloseHome();
}

TEST_F(TeamsJourney, NewsOfTheTeamWaitsForTheEndOfTheSpin) {
  PrepareAs();
  StartAt(1101);
  PlayToTheEnd();
  Spin("big win");
  WaitForPopup("BIG_WIN");
  casino->Push("new_team_leader", Json::Object{{"guid", Player()["guid"]}});
  WaitForPushes();
  Run(1.5);
  // The push has reached the game by now, yet nothing may cover the big win. The announcement
  // comes after the win is collected.
  EXPECT_FALSE(PopupManager::IsPopupDisplaying(Announcement));
  for (int tap = 0; tap < 2; ++tap, Run(1)) Tap("collect");
  Answer("LIKE A BOSS");

  Spin("nothing");
  casino->Push("new_team_leader", Json::Object{{"guid", Player()["guid"]}});
  // Waits out the spin that has just begun.
  Answer("LIKE A BOSS");  // over turning reels it would be an intruder
}

TEST_F(TeamsJourney, WhatHappenedWhileTheConnectionWasLostIsMadeUpFor) {
  PrepareAs();
  Start();
  OpenHome();
  auto joined = [&] { return server.Asked("join_team_chat_and_notify_activity").size(); };
  WaitUntil("the chat", [&] { return joined() == 1; });
  // What is pushed between the loss of the sockets and the next connection reaches nobody, and
  // that is the point of this journey. The fixture must not hold it against the game.
  mayLosePushes = true;
  Provoke("teams/get_team");
  // The first fetch after the loss is refused as well, so a single try at catching up isn't
  // enough.
  server.Misbehave("teams/get_team", desk::Fault::Refusal(500).Times(1));
  server.DropSockets();
  desk::teams::Say(*casino, 9001, "Anybody?");
  desk::teams::Say(*casino, 9002, "Bye!");
  // The team had 1000 points, so the home has to read 1065 without any push having told it of the
  // 65.
  desk::Add(desk::At(Player()["team"], "totalPoints"), 65);
  auto& members = desk::At(Player()["team"], "members").MakeList();
  members.erase(members.begin());
  WaitForText("_teamMembersCountDisplay", "6 / 10 Members");
  EXPECT_EQ(game.Read("_teamPointsTextDisplay"), "1065");
  EXPECT_EQ(game.Read("older/_messageText"), "Anybody?");
  EXPECT_EQ(game.Read("newer/_messageText"), "Bye!");
  EXPECT_EQ(game.Read("_chatNotificationCountText"), "2");
  EXPECT_GE(joined(), 2u) << "each connection joins anew";
  CloseHome();
}

TEST_F(TeamsJourney, WhatWasAskedForWithoutAConnectionIsDoneOnceItIsBack) {
  Provoke("Lost Connection");
  Provoke("teams/get_team");  // may be under way as the line is lost
  PrepareAs();
  Start();
  desk::At(Player()["team"], "totalPoints") = 900;  // three levels
  OpenHome();
  Tap("task11/_button");
  server.SetOnline(false);
  Tap(Inside("card11", "_startTaskButton"));
  // Twelve seconds without a line are enough for the request to fail at least in the eyes of the
  // player. The start must neither be forgotten nor need a second tap.
  Run(12);
  server.SetOnline(true);
  WaitFor("_recommendedSlotsContainer/1101");
  EXPECT_TRUE(Model().IsUserTaskInProgress());

  OpenTeamWork();
  server.SetOnline(false);
  Tap(Inside("level1", "_claimButton"));
  Run(12);
  server.SetOnline(true);
  // Of the three levels reached the first is now paid and the third belongs to the premium pass,
  // so only the second still waits.
  WaitUntil("only one level waits", [] { return Teams::Service().GetUncollectedRewardsCount() == 1; });
  Tap("Teams_TeamWorkPass_Popup(Clone)/stage/_closeButton");
  CloseHome();
}

TEST_F(TeamsJourney, OnceSwitchedOffTheyDoNotComeBackWithTheLine) {
  PrepareAs();
  Start();
  WaitUntil("the team", [] { return Model().IsUserInTeam(); });
  // From the next login on the feature is off. A new connection alone must not bring its button
  // back from what the game knew before.
  casino->OnLogin([](Json& answer, auto&) { desk::At(answer, "user/teamData/isActive") = false; });
  TakeBreak(601);
  WaitForLobby();
  server.DropSockets();
  Run(10);
  EXPECT_FALSE(World::Find("TeamsSideButton"));
}

TEST_F(TeamsJourney, WhoWasSentAwayWhileTheConnectionWasLostIsToldSo) {
  PrepareAs();
  Start();
  OpenHome();
  mayLosePushes = true;
  server.DropSockets();
  Player().Forget("team");
  WaitForPopup(Announcement);
  // The player leaves and returns with the announcement still open. That must not line up the same
  // news a second time.
  TakeBreak(120);
  Run(3);
  Answer("Left team");
  WaitForNoPopup();
  Run(2);
  EXPECT_FALSE(PopupManager::IsPopupDisplaying(Announcement)) << "once is enough";
  EXPECT_FALSE(Model().IsUserInTeam());
}

TEST_F(TeamsJourney, TheOpenTicketShowsAMatesTaskDoneAndGivesWayToTheNext) {
  PrepareAs();
  Start();
  Run(1);
  auto& hardTask = desk::At(Player()["teamTicket"], "tasksList").MakeList()[6];
  // With this task done from the start, the third line lacks only task32, which a mate holds when
  // the home opens.
  for (const char* mark : {"isComplete", "isCollected"}) desk::At(hardTask, mark) = true;
  desk::At(hardTask, "startedTaskUserId") = 9001;
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_TEAMS);
  WaitForPopup(Home);
  WaitFor("task32/states/taken");
  EXPECT_FALSE(game.Shows("line3/_lineAnimator/states/won"));
  Tap("member9001/_optionsButton");
  // Kept to notice whether the row is thrown away and built anew when the team is refreshed, which
  // would close the menu that was opened on it.
  Ref<Object> openMenu = World::Find("member9001");
  // Puts the mates' last move 25 minutes into the past, so the casino has that much work of theirs
  // to make up for. Here it completes task32 and with it the line.
  desk::Add(desk::At(Player()["teamTicket"], "matesMoved"), -25 * desk::Minute);
  WaitFor("task32/states/done");
  WaitFor("line3/_lineAnimator/states/won");
  auto points = [this] { return ToText(Player()["team"]["totalPoints"].Int(), "N0"); };
  EXPECT_EQ(game.Read("_currencyTextAmount"), points());
  EXPECT_EQ(game.Read("member9002/_optionsButton/_userPointsText"), "205");
  EXPECT_TRUE(openMenu) << "it stays open";
  WaitFor("task23/states/taken");
  Tap("task32/_button");
  Run(1);
  Look("mates");
  EXPECT_FALSE(game.Shows("card32/facts/time"));
  Tap("card32/dismiss");
  desk::Add(desk::At(Player()["teamTicket"], "matesMoved"), -25 * desk::Minute);
  WaitUntil("a mate has given up", [&] { return !game.Shows("task23/states/taken"); });

  Tap("task11/_button");
  // The ticket ends while the card of one of its tasks is open. The card must give way, and the
  // same task of the next ticket must open and start as usual.
  desk::At(Player()["teamTicket"], "ends") = desk::Now();
  WaitUntil("the next ticket", [&] { return game.Read("_ticketNumberText") == "TICKET #2"; });
  WaitForText("_currencyTextAmount", points());
  Run(0.5);
  Tap("task11/_button");
  Tap(Inside("card11", "_startTaskButton"));
  WaitUntil("its task runs", [] { return Model().IsUserTaskInProgress(); });

  // The first tap on a machine fetches it, the second opens it.
  Tap("_recommendedSlotsContainer/1101/SlotButton");
  WaitUntil("the machine's package", [] {
    auto package = LobbyStage::GetSlotDataById("1101")->sceneBundle;
    return World::FindFirst<CacheManager>()->IsScenesOnCache(package) == ASSET_BUNDLE_DOWNLOAD_STATUS::COMPLETE;
  });
  EXPECT_TRUE(PopupManager::currentShownPopup) << "the tile stays in sight";
  TakeBreak(601);
  WaitForLobby();
  OpenHome();
  Tap("_recommendedSlotsTabButton");
  Tap("_recommendedSlotsContainer/1101/SlotButton");
  WaitFor("_progressBarObject/label");
  machine = 1101;
  PlayUntil("the machine", IsAtRest, 20);
}

// Adds the high rollers' lounge and the clubs, with which some machines first ask how they shall
// be played.
class TeamsMachines : public TeamsJourney {
 protected:
  static std::string Tile(int machine) { return fmt::format("_recommendedSlotsContainer/{}/SlotButton", machine); }

  // They are offered with the ticket, and the first tap on each only fetches it.
  void FetchMachines(std::initializer_list<int> machines) {
    PrepareAs({"high roller play", "clubs"});
    // Keeps the clubs' own lesson from coming between the taps.
    Preferences::SetInt("CLUBS_TUTORIAL", 1);
    Start();
    OpenHome();
    Tap("task11/_button");
    Tap(Inside("card11", "_startTaskButton"));
    WaitUntil("its task runs", [] { return Model().IsUserTaskInProgress(); });
    for (int each : machines) {
      Tap(Tile(each));
      // Each package is waited for before the next tile is tapped, so the tap that follows in a
      // journey opens the machine instead of fetching it.
      WaitUntil("the machine's package", [each] {
        auto package = LobbyStage::GetSlotDataById(std::to_string(each))->sceneBundle;
        return World::FindFirst<CacheManager>()->IsScenesOnCache(package) == ASSET_BUNDLE_DOWNLOAD_STATUS::COMPLETE;
      });
    }
  }
};

TEST_F(TeamsMachines, WhoIsAskedHowToPlayOneGetsThere) {
  FetchMachines({1119});
  Tap(Tile(1119));
  WaitForPopup("HIGH_ROLLERS_LOUNGE_POPUP");
  Run(1);
  Tap("_playRegularContainerButton");
  machine = 1119;
  PlayUntil("the machine", IsAtRest, 20);
}

TEST_F(TeamsMachines, HowToPlayOneIsNotAskedInAnother) {
  FetchMachines({1119, 1134});
  Tap(Tile(1119));
  Run(0.2);
  // Pressed on the button itself, because a tap at its place on the screen might be caught by what
  // the first machine brings up.
  Aim::Find(Tile(1134)).Get<Button>()->Press();  // with another finger
  WaitUntil("the machine", &IsAtRest);
  EXPECT_EQ(Slot::instance->gameId, 1134);
}

TEST_F(TeamsJourney, AMemberWhoseTeamDidNotComeAtTheLoginStillFindsIt) {
  PrepareAs();
  Provoke("teams/get_team");
  int asked = 0;
  casino->On("teams/get_team", [&](const desk::Request&, desk::Player&) {
    // The fetch at the login fails and later ones succeed. The login has still told the game that
    // there is a team, so its button must lead to the home and not to the search.
    return ++asked > 1 ? desk::teams::TeamAnswer(*casino) : engine::Json::Object{{"error", "busy"}};
  });
  Start();
  OpenHome();
  CloseHome();
}

TEST_F(TeamsJourney, AnEndedSeasonPaysOnce) {
  PrepareAs();
  EndSeason();
  std::int64_t before = desk::Coins(Player());
  Start();
  WaitForPopup("TEAM_ARENA_SEASON_RESULTS_POPUP");
  Run(1);
  server.Misbehave("teams/collect_season_reward", desk::Fault::Delay(2).Times(1));
  Tap("_claimButton");
  WaitUntil("the prize", [&] { return desk::Coins(Player()) > before; });
  Run(4);
  OpenHome();
  EXPECT_FALSE(game.Shows("_offSeasonPopupAnimator")) << "the next one has begun";
  WaitFor("task11");
  CloseHome();
  // The answer took two seconds and the home was opened afterwards. Neither may have led to a
  // second request for the same prize.
  EXPECT_EQ(server.Asked("teams/collect_season_reward").size(), 1u);
}

TEST_F(TeamsJourney, AnEndedSeasonIsOfferedAgainOnlyIfItWasNotPaid) {
  constexpr const char* Results = "TEAM_ARENA_SEASON_RESULTS_POPUP";
  PrepareAs();
  EndSeason();
  std::int64_t before = desk::Coins(Player());
  Start();
  WaitForPopup(Results);
  Run(1);
  Provoke("collect_season_reward");
  // The first claim is refused and pays nothing, so the results must come again, here after the
  // home is closed. The second is made without a line and paid once it is back, after which they
  // must stay away.
  server.Misbehave("teams/collect_season_reward", desk::Fault::Refusal(500).Times(1));
  Tap("_claimButton");
  WaitForPopup("REFUSAL_POPUP");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  OpenHome();
  Tap("Teams_MainScreen(Clone)/stage/_closeButton");
  WaitForPopup(Results);
  Run(1);
  Provoke("Lost Connection");
  server.SetOnline(false);
  Tap("_claimButton");
  Run(12);
  server.SetOnline(true);
  WaitUntil("the prize", [&] { return desk::Coins(Player()) > before; });
  Run(10);
  EXPECT_FALSE(PopupManager::IsPopupDisplaying(Results));
}

TEST_F(TeamsJourney, WhoHasLostTheirTeamSinceTheSeasonsEndGetsItsPrizeAndTheNextSeason) {
  PrepareAs();
  desk::At(desk::teams::Season(Player()), "ends") = desk::Now() - desk::Hour;
  Start();
  WaitForPopup("TEAM_ARENA_SEASON_RESULTS_POPUP");
  // The prize of someone without a team comes as a letter. The letters are counted beforehand so
  // that this one can be told from those already there.
  auto letters = Player()["messages"].Size();
  Player().Forget("team");
  TakeBreak(601);
  WaitForPopup(Search);
  EXPECT_GT(Player()["messages"].Size(), letters);
  EXPECT_TRUE(Model().IsSeasonActive());
  Run(1);
  Tap("_closeButton");
  WaitForPopup("NEW_INBOX");
  Run(1);
  Look("letter");
  Tap("panel/close");
  WaitForNoPopup();
}

TEST_F(TeamsJourney, TheArenaNamesNoPrizeForWhoHasNotHelpedYet) {
  PrepareAs();
  // One point short of qualifying is the closest case that still gets no prize.
  desk::At(*desk::teams::FindMember(Player(), Player()["guid"].Int()), "points") = desk::teams::PointsToQualify - 1;
  Start();
  OpenHome();
  Tap("_arenaButton");
  WaitForPopup("TEAM_ARENA_POPUP");
  Run(1);
  Look("arena");
  auto rows = engine::Aim::Find("own/members/content").Children();
  ASSERT_EQ(rows.size(), 7u);
  // The player's row is the seventh and last, and the mate just above has qualified. So the prizes
  // are missing for this one row and not for the whole list.
  EXPECT_TRUE(rows[5]->FindDeep("_prizes")->IsActive());
  EXPECT_FALSE(rows[6]->FindDeep("_prizes")->IsActive());
  EXPECT_FALSE(game.Shows("_ownMember/_prizes"));  // its copy, for where the seventh lies below the edge
  Tap(OnTop("stage/_closeButton"));
  Run(1);
  CloseHome();
}

TEST_F(TeamsJourney, ALessonThatBeginsBelowTheSeasonsResultsWaitsForThem) {
  PrepareAs();
  Preferences::Delete(ConstPlayerPrefs::TEAMS_MAIN_SCREEN_TUTORIAL);
  // The start and the walk to the button must fit into these thirty seconds, since the home has to
  // be opened just before the season ends.
  desk::At(desk::teams::Season(Player()), "ends") = desk::Now() + 30 * desk::Second;
  Start();
  WaitUntil("its last second", [end = desk::teams::Season(Player())["ends"].Int()] { return desk::Now() > end - 500; });
  // The answer takes three seconds from the season's last half second on, so it arrives when the
  // season is over and the results come up over a home that was about to begin its lesson.
  server.Misbehave("teams/get_team", desk::Fault::Delay(3).Times(1));
  Tap("TeamsButton/btn");
  WaitForPopup("TEAM_ARENA_SEASON_RESULTS_POPUP");
  Run(4);
  Look("results");
  // The lesson shows by the layer that it gives to the team's part of the screen. While the
  // results are open that layer would be drawn over them, so the lift may come only after the
  // claim.
  auto isLifted = [members = Ref<Object>(engine::Aim::Find("Teams_MainScreen(Clone)/stage/team"))] {
    auto canvas = members->Get<engine::Canvas>();
    return canvas && canvas->ownLayer;
  };
  EXPECT_FALSE(isLifted());
  Tap("_claimButton");
  WaitUntil("the lesson", isLifted);
  for (; game.Shows("skipButton"); Run(1)) Tap("skipButton");
  CloseHome();
}

TEST_F(TeamsJourney, WhatItsPassHadEarnedComesAfterTheSeason) {
  PrepareAs();
  auto& season = desk::teams::Season(Player());
  desk::At(season, "ends") = desk::Now() - desk::Hour;
  // The season's own prize counts as collected already, which leaves the letter with nothing but
  // what the pass had earned.
  desk::At(season, "collected") = desk::At(season, "counter");
  desk::At(season, "isPremium") = true;
  desk::At(Player()["team"], "totalPoints") = 900;  // the third level is a premium one
  std::int64_t bet = desk::UsualBet(desk::LevelOf(Player())), sold = desk::CoinsFor(Player(), 1);
  std::int64_t before = desk::Coins(Player());
  Start();
  WaitForPopup("NEW_INBOX");
  Run(1);
  Look("letter");
  EXPECT_EQ(game.Read("_titleText"), "Your team's season");
  Tap("_readButton");
  // Levels 1 and 2 pay five and ten usual bets, fifteen together, and the premium third pays 600
  // times what CoinsFor gives for 1. The sum is exact, so a level that was paid twice or left out
  // would be noticed.
  WaitUntil("it is read", [&] { return desk::Coins(Player()) == before + bet * (1 * 5 + 2 * 5) + sold * 600; });
  Run(1);
  Tap("panel/close");
  WaitForNoPopup();
}

TEST_F(TeamsJourney, TheOpenHomeTellsThatTheSeasonIsOverThoughThePhonesClockIsAhead) {
  // Set before the player is prepared, so that the game runs three seconds ahead of the casino
  // from the start and believes the season over while the casino still denies it.
  desk::PhoneIsAhead = 3 * desk::Second;
  PrepareAs();
  Start();
  desk::At(desk::teams::Season(Player()), "ends") = desk::Now() + 640 * desk::Second;
  TakeBreak(601);
  WaitForLobby();
  // The first question about the prize fails, so the results can come only if the game asks again.
  server.Misbehave("teams/check_season_reward", desk::Fault::Refusal(500).Times(1));
  Provoke("check_season_reward");
  OpenHome();
  EXPECT_FALSE(game.Shows("_offSeasonPopupAnimator"));
  Tap("_teamWorkButton");
  WaitFor("_premiumPurchaseButton");
  // About 39 seconds of the season are left after the break, which this limit covers with a little
  // to spare.
  WaitUntilGone("_premiumPurchaseButton", 45);
  Tap("Teams_TeamWorkPass_Popup(Clone)/stage/_closeButton");
  WaitForPopup("TEAM_ARENA_SEASON_RESULTS_POPUP");
  Run(1);
  Tap("_claimButton");
  Run(4);
  EXPECT_TRUE(game.Shows("_offSeasonPopupAnimator"));
  OpenTeamWork();
  EXPECT_FALSE(game.Shows("_premiumPurchaseButton"));
  EXPECT_TRUE(game.Shows("_premiumPassStatesAnimator/ended"));
  Look("pass_after_season");
  Tap("Teams_TeamWorkPass_Popup(Clone)/stage/_closeButton");
  CloseHome();
}

TEST_F(TeamsJourney, TheHomeShowsThoughItsRefreshFails) {
  PrepareAs();
  Start();
  Run(1);
  Provoke("teams/get_team");
  int asked = 0;
  casino->On("teams/get_team", [&](const desk::Request&, desk::Player&) {
    // Only the login gets the team. The home's own refresh fails and has to fall back on what is
    // known already, instead of staying closed or empty.
    return ++asked == 1 ? desk::teams::TeamAnswer(*casino) : engine::Json::Object{{"error", "busy"}};
  });
  OpenHome();
  WaitFor("task11");
  CloseHome();
}

TEST(TeamNames, AreFourToFourteenPlainLetters) {
  using Screen = Vora::Features::Teams::WelcomeJoinCreatePopup;
  // An empty field is no fault yet. "Fourteen chars" has exactly the fourteen letters that are
  // allowed, blank included.
  for (auto* good : {"", "Owls", "Fourteen chars"}) EXPECT_FALSE(Screen::NameFault(good)) << good;
  // "äöü" is three letters but six bytes in UTF-8, so a count of bytes would let it pass the least
  // of four and report its symbols instead.
  for (auto* bad : {"Owl", "Fifteen letters", "äöü"}) EXPECT_THAT(Screen::NameFault(bad), HasSubstr("Min 4")) << bad;
  // These are of a proper length, so the complaint has to be about the hyphen and the umlaut.
  for (auto* bad : {"Night-Owls", "Eulen ü"}) EXPECT_THAT(Screen::NameFault(bad), HasSubstr("Symbols")) << bad;
}

}  // namespace

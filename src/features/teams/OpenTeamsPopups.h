// The commands that open the teams' screens. All of these come with the package TEAMS.
#pragma once

#include "kit/OpenPopupCommand.h"
#include "records/teams/TeamRequests.h"

namespace Teams {

// Holds what the teams' commands have in common. A derived class gives the template, the pop-up's
// name and the way it is shown, and decides in InternalExecute whether and when to open.
class OpenTeamsPopupCommand : public OpenPopupCommand<OpenTeamsPopupCommand> {
 public:
  // These setters return this base type, so a derived class's own setters must come earlier in the
  // chain, as in WithPayload(...).AsOwed().
  OpenTeamsPopupCommand& SetPopupOpenState(SHOW_POPUP_STATE state) { return WithShowPopupState(state); }
  OpenTeamsPopupCommand& AfterTap() { return Set(_wait, Wait::AfterTap); }
  OpenTeamsPopupCommand& AsOwed() { return Set(_isOwed, true); }

 protected:
  OpenTeamsPopupCommand(const char* templateName, const char* popupName, SHOW_POPUP_STATE state);
  // By default a pop-up that is already open is refused. The main screen and the ticket pass
  // IfOpen::Again instead.
  Plan MakePlan(IfOpen ifOpen = IfOpen::Refuse) const;
  bool IsRefused(const std::string& title) const;  // with a warning, when it is opening, queued or up

  // Only the pointer is kept, so the text must outlive the command; the classes below pass
  // literals.
  const char* _templateName;
  // Made once in the constructor. Its name is also the key by which IsRefused recognises the
  // pop-up.
  PopupPtr _request;
  // How the wait for the screen is shown. MakePlan copies it, but the main screen's command puts
  // its own choice into the plan.
  Wait _wait = Wait::Unseen;
  bool _isOwed = false;
};

// Fetches the team first. Who has none is shown the way to one.
class OpenTeamsMainScreenCommand : public OpenTeamsPopupCommand {
 public:
  OpenTeamsMainScreenCommand()
      : OpenTeamsPopupCommand(TEAMS_MAIN_SCREEN_TEMPLATE_NAME, "TEAM_MAIN_SCREEN_POPUP",
                              SHOW_POPUP_STATE::ADD_AND_SHOW) {}

 private:
  static constexpr const char* TEAMS_MAIN_SCREEN_TEMPLATE_NAME = "Teams_MainScreen";

  void InternalExecute() override;
  // Runs after the opening has begun and has to end it, either with the screen or by giving it up.
  void OnTeam(std::shared_ptr<GetTeamResponseData> answer);
};

// Opens at once and asks the server for nothing.
class OpenTeamsArenaPopupCommand : public OpenTeamsPopupCommand {
 public:
  OpenTeamsArenaPopupCommand()
      : OpenTeamsPopupCommand(TEAMS_ARENA_POPUP_TEMPLATE_NAME, "TEAM_ARENA_POPUP", SHOW_POPUP_STATE::OPEN_IMMEDIATELY) {
  }

 private:
  static constexpr const char* TEAMS_ARENA_POPUP_TEMPLATE_NAME = "TeamsArena_Popup";

  void InternalExecute() override;
};

// Without results it asks the server for them.
class OpenTeamsArenaSeasonResultsPopupCommand : public OpenTeamsPopupCommand {
 public:
  // Results that came with the login may be handed in. Left empty, the command first checks that
  // the player is eligible.
  explicit OpenTeamsArenaSeasonResultsPopupCommand(Shared<WaitingSeasonRewardsLoginData> results = {})
      : OpenTeamsPopupCommand(TEAMS_ARENA_SEASON_RESULTS_TEMPLATE_NAME, "TEAM_ARENA_SEASON_RESULTS_POPUP",
                              SHOW_POPUP_STATE::OPEN_IMMEDIATELY),
        _waitingSeasonRewardsData(std::move(results)) {
    // Set here in the body, as the flag is a member of the base class.
    _isOwed = true;
  }

 private:
  static constexpr const char* TEAMS_ARENA_SEASON_RESULTS_TEMPLATE_NAME = "TeamsArena_ResultsPopup";

  void InternalExecute() override;
  // Gets the login's results as well as the server's answer, and opens only if there is something
  // to collect.
  void OnDataReceived(std::shared_ptr<CheckSeasonRewardResponseData> results);

  Shared<WaitingSeasonRewardsLoginData> _waitingSeasonRewardsData;
};

// Opens without a request, like the arena, and is refused while it is opening, queued or up.
class OpenTeamWorkPopupCommand : public OpenTeamsPopupCommand {
 public:
  OpenTeamWorkPopupCommand()
      : OpenTeamsPopupCommand(TEAM_WORK_POPUP_TEMPLATE_NAME, "TEAM_WORK_POPUP", SHOW_POPUP_STATE::OPEN_IMMEDIATELY) {}

 private:
  static constexpr const char* TEAM_WORK_POPUP_TEMPLATE_NAME = "Teams_TeamWorkPass_Popup";

  void InternalExecute() override;
};

// Looks up the inviting team by its id before anything is shown, and opens only if that team
// exists and has room. Players who already have a team are passed over.
class OpenTeamInvitationPopupCommand : public OpenTeamsPopupCommand {
 public:
  explicit OpenTeamInvitationPopupCommand(std::string id)
      : OpenTeamsPopupCommand(TEAM_INVITATION_POPUP_TEMPLATE_NAME, "TEAM_INVITATION_POPUP",
                              SHOW_POPUP_STATE::ADD_AND_SHOW),
        _id(std::move(id)) {
    _isOwed = true;
  }

 private:
  static constexpr const char* TEAM_INVITATION_POPUP_TEMPLATE_NAME = "Teams_JoinInvitationAnnouncement";

  void InternalExecute() override;
  // With a full or missing team, an announcement that offers a search takes the invitation's
  // place.
  void OnTeam(std::shared_ptr<GetTeamByUniqueIdResponseData> answer);

  std::string _id;
};

// Comes by itself, with the ticket as it is known; only who has just logged in may have to fetch it.
class OpenTeamTicketPopupCommand : public OpenTeamsPopupCommand {
 public:
  OpenTeamTicketPopupCommand()
      : OpenTeamsPopupCommand("TeamTicketPopup", "TEAM_TICKET_POPUP", SHOW_POPUP_STATE::ADD_AND_SHOW) {
    _isOwed = true;  // it collects the task that was done
  }

 private:
  void InternalExecute() override;
  // Called only when the model had no challenges yet. It stores the answer and then opens, or
  // fails if there are still none.
  void OnTeam(std::shared_ptr<GetTeamResponseData> answer);
};

// For players without a team; for a member, executing it does nothing.
class OpenWelcomeJoinCreatePopupCommand : public OpenTeamsPopupCommand {
 public:
  // Public, so that other code can ask for this pop-up by name.
  static constexpr const char* PopupName = "TEAM_WELCOME_JOIN_CREATE_POPUP";

  OpenWelcomeJoinCreatePopupCommand()
      : OpenTeamsPopupCommand(TEAMS_WELCOME_JOIN_CREATE_POPUP_TEMPLATE_NAME, PopupName,
                              SHOW_POPUP_STATE::ADD_AND_SHOW) {
    // Replaces the default Wait::Unseen.
    _wait = Wait::Shown;
  }
  // The callback is stored in the request, so it has to be set before Execute.
  OpenWelcomeJoinCreatePopupCommand& WithPopupClosedCallback(Action<const AnyData&> onClosed) {
    _request->WithDialogResponseObject(std::move(onClosed));
    return *this;
  }

 private:
  static constexpr const char* TEAMS_WELCOME_JOIN_CREATE_POPUP_TEMPLATE_NAME = "TeamsWelcomeJoinCreate_Popup";

  void InternalExecute() override;
};

// A button without a text is left out.
struct TeamAnnouncementPopupPayload {
  std::string HeadlineText, DescriptionText, GreenButtonText, RedButtonText;
  // A callback may stay unset when its button has no text, as with the red one in
  // AnnounceLostPlace.
  Action<> OnGreenButtonClickedCallback, OnRedButtonClickedCallback;
  bool ShowPenaltyTimer = false;
};

// While one is opening or up, others are dropped.
class OpenTeamsAnnouncementPopupCommand : public OpenTeamsPopupCommand {
 public:
  OpenTeamsAnnouncementPopupCommand()
      : OpenTeamsPopupCommand("TeamsAnnouncementPopup", PopupName, SHOW_POPUP_STATE::OPEN_IMMEDIATELY) {}
  // Static, because it asks by name alone: AnnounceNext can look before it creates a command.
  static bool IsUp();
  // Returns the derived type, so it comes first in a chain, before AsOwed, and before Execute.
  OpenTeamsAnnouncementPopupCommand& WithPayload(TeamAnnouncementPopupPayload payload) {
    _request->WithData(std::move(payload));
    return *this;
  }

 private:
  // Used by both the constructor and IsUp, so that the check and the pop-up cannot drift apart.
  static constexpr const char* PopupName = "TEAMS_ANNOUNCEMENT_POPUP";

  void InternalExecute() override;
};

// Shows the payload now or not at all; AnnounceNext waits its turn.
void Announce(TeamAnnouncementPopupPayload payload);
void AnnounceFullTeam(const std::string& name, Action<> onSearch);
// The reason is followed by a fixed sentence, so it should end with a full stop. onSearch runs
// from the green button.
void AnnounceLostPlace(const std::string& headline, const std::string& reason, Action<> onSearch);
void AnnounceNext(TeamAnnouncementPopupPayload payload);  // news, once the player has answered what is up

}  // namespace Teams

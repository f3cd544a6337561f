#include "features/teams/LobbyTeamsButton.h"

#include "features/teams/ChatService.h"
#include "features/teams/OpenTeamsPopups.h"
#include "features/teams/TeamsModel.h"
#include "features/teams/TeamsService.h"

using namespace Teams;

REGISTER_COMPONENT(LobbyTeamsButton);

void LobbyTeamsButton::OnStart() {
  LobbyPackageButton::OnStart();
  Events().OnTeamClearNotifications.AddListener({this, &LobbyTeamsButton::CheckBadge});  // the chat may not be read yet
  // The service may hear of a message after this button, and has counted it only then.
  ChatService::Instance().AddTeamMessagesListener({this, [this](auto&) {
                                                     After(0.01, this, {this, &LobbyTeamsButton::CheckBadge});
                                                   }});
}

void LobbyTeamsButton::OnEnabled() {
  LobbyDynamicButtonBase::OnEnabled();
  CheckBadge();
}

void LobbyTeamsButton::CheckBadge() {
  int unread = Service().GetNewMessageCounter();
  toggleNotification(unread > 0, ToText(unread, "N0"));
}

void LobbyTeamsButton::Open() {
  // A member whose team has not come yet is no newcomer. The command asks for it.
  auto& login = Model().TeamsLoginData;
  bool mayHaveTeam = Model().IsUserInTeam() || (login && login->teamId);
  mayHaveTeam ? New<OpenTeamsMainScreenCommand>()->Execute() : Service().OpenWayToATeam();
}

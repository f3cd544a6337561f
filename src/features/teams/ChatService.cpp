/*
 * Joins the player's socket to the team chat and hands incoming messages to the listeners.
 * RegisterAllSockets, run on the signal set up in Initialize, installs the handlers for the join's
 * answer and for pushed messages. It does not join by itself: JoinTeamsNotificationActivity sends
 * that request.
 */
#include "features/teams/ChatService.h"

#include "core/socketAPIcommand.h"
#include "engine/motion/Job.h"
#include "features/teams/TeamsModel.h"
#include "features/teams/TeamsPush.h"
#include "network/NobodyWaits.h"
#include "network/socketProvidor.h"
#include "records/GameState.h"

void ChatService::Initialize() {
  GameState::OnReceivedManagers.AddOnly(this, &ChatService::RegisterAllSockets);
}

void ChatService::RegisterAllSockets() {
  constexpr double SecondsToAskAgain = 10;
  // Membership is checked when the wait is over, as the player may have left the team meanwhile.
  Action<> joinAgain = [this] {
    if (Teams::Model().IsUserInTeam()) JoinTeamsNotificationActivity();
  };
  socketProvidor::socketDelegate(socketDelegateEnum::TEAMS_JOIN_TEAM_CHAT_AND_NOTIFY_ACTIVITY) = [joinAgain](
                                                                                                     auto, auto error) {
    // Each failed answer plans one more try, so this goes on until a join succeeds or the player
    // has no team.
    if (error) After(SecondsToAskAgain, nullptr, joinAgain);
  };
  Teams::OnPush<Teams::TeamChatMessageData>(socketDelegateEnum::TEAMS_UPDATE_TEAM_CHAT, "ChatService",
                                            "OnUpdateTeamChatSocketReceived",
                                            [this](auto& message) { OnUpdateTeamChatSocketReceived(message); });
}

void ChatService::JoinTeamsNotificationActivity() {
  // Has to live until the end of the method, so that it covers the request below.
  NobodyWaits unseen;
  socketProvidor::emitSocket(socketAPIcommand::TEAMS_JOIN_TEAM_CHAT_AND_NOTIFY_ACTIVITY,
                             std::make_shared<objectLogic::EmptyRequest>(),
                             socketDelegateEnum::TEAMS_JOIN_TEAM_CHAT_AND_NOTIFY_ACTIVITY);
}

void ChatService::OnUpdateTeamChatSocketReceived(const Teams::TeamChatMessageData& message) {
  OnTeamsChatMessageDataReceived(message);
}

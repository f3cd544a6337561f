// Joins the player to their team's chat, and hands on what is said there.
#pragma once

#include "core/VoraSingleton.h"
#include "records/teams/TeamRecords.h"

class ChatService : public VoraSingleton<ChatService> {
 public:
  using TeamsChatSocketDataEventHandler = Action<const Teams::TeamChatMessageData&>;

  // Only subscribes; the handlers are set when the signal comes.
  void Initialize();
  void RegisterAllSockets();
  void JoinTeamsNotificationActivity();
  void AddTeamMessagesListener(TeamsChatSocketDataEventHandler listener) {
    OnTeamsChatMessageDataReceived.Add(listener);
  }
  // Takes the listener to be removed, so who wants to leave must be able to name the same one
  // again.
  void RemoveTeamMessagesListener(const TeamsChatSocketDataEventHandler& listener) {
    OnTeamsChatMessageDataReceived.Remove(listener);
  }
  void OnUpdateTeamChatSocketReceived(const Teams::TeamChatMessageData& message);

 private:
  // Messages are passed by reference: a listener copies what it needs later.
  Event<const Teams::TeamChatMessageData&> OnTeamsChatMessageDataReceived;
};

// The events by which features tell each other what happened, so that a screen can follow a service that it does not
// know.
#pragma once

#include "core/VoraEvent.h"
#include "core/VoraSingleton.h"

namespace Vora::TournamentRoyal {

// Declared only, since the events below pass them by const reference; code that reads their
// members needs the full definitions.
struct TournamentRoyalCircle;
struct TournamentRoyalCircleEnded;
struct TournamentRoyalGroup;

// The survivor tournament's own.
class TournamentRoyalEvents {
 public:
  // The text is the name under which CallListeners logs a failing listener. Giving one also
  // creates the listener list at once, so a copy taken before anybody joined still shares its
  // listeners with the original.
  VoraEvent PlayersUpdated{"Players Updated Event"};
  VoraEvent StatusUpdated{"Status Updated Event"};
  VoraEvent CircleStateChanged{"Circle State Change Event"};
  VoraEvent TournamentJoined{"Joined"};
  VoraEvent TournamentJoinFailed{"Join Failed"};
  VoraEvent TournamentStarted{"Tournament Started"};
  VoraEvent TournamentEnded{"Tournament Ended"};
  VoraEvent IBurned{"I Burned"};
  VoraEvent EnteredTournamentSlot{"Entered Tournament Slot"};
  VoraEvent ExitTournamentSlot{"Exit Tournament Slot"};
  // Unlike the events above, these three hand data to their listeners. They are plain Events
  // without a name, so the logging in NamedEvent::CallListeners doesn't cover them.
  Event<const TournamentRoyalGroup&> GotPlayersUpdateIO;
  Event<const TournamentRoyalCircle&> GotCircleStartedDataUpdateIO;
  Event<const TournamentRoyalCircleEnded&> GotCircleEndedDataUpdateIO;
};

}  // namespace Vora::TournamentRoyal

namespace Vora::General {

// Made at the first call of Instance(). It isn't an IResetable, so it never enters
// VoraSingletonSystem::Resetables, and a reset that walks that list leaves the listeners joined.
class VoraEventSystem : public VoraSingleton<VoraEventSystem> {
 public:
  // Static, so it doesn't belong to the object that Instance() makes: the tournament's events can
  // be joined and raised before the singleton exists.
  static inline auto TournamentRoyalInstance = std::make_shared<TournamentRoyal::TournamentRoyalEvents>();

  // Albums
  VoraEvent AlbumRefresh{"Album Refresh"};

  // Clubs
  VoraEvent PlatinumClubUpdated{"Platinum Club Updated"};
  // Carries no data: a listener learns that something changed, but has to fetch the new state
  // itself.
  VoraEvent ClubUpdated{"Club Updated"};

  // Maze
  VoraEvent MazeLobbyWidgetEvent{"Maze Lobby Widget"};
  VoraEvent MazeSlotWidgetEvent{"Maze Slot Widget"};
  VoraEvent MazeKeyReceived{"Maze Key Received"};
  VoraEvent MazeKeyUsed{"Maze Key Used"};

  // Inbox
  VoraEvent ZendeskMessagePrizesCollectedEvent{"Zendesk Message Prizes Collected"};

  // Pets
  VoraEvent PetsInitializedEvent{"Initialize Pets"};
  // A listener that joins while the event is being raised is first called the next time, because
  // CallListeners goes through a copy of the list.
  VoraEvent PetsDataUpdatedEvent{"Updated Pets Data"};
  // The log calls this one "Updated Pets State" and the next one "Updated Pets Level", so search a
  // log for the text and not for the member's name.
  VoraEvent PetsEnergyStateUpdatedEvent{"Updated Pets State"};
  VoraEvent PetsExperienceUpdatedEvent{"Updated Pets Level"};
  VoraEvent PetLevelUpEvent{"Pet Leveled Up"};
  VoraEvent PetReachedMaxLevelEvent{"Pet Reached Max Level"};
  VoraEvent PetHatchedEvent{"Pet Hatched"};
  VoraEvent PetEvolutionEvent{"Pet Evolved"};
  VoraEvent PetTrickActivatedEvent{"Pet Trick Activated"};
  VoraEvent PetPerkActivatedEvent{"Pet Perk Activated"};
  VoraEvent PetCollectFreebie{"Pet Collect Freebie"};
  VoraEvent PetRoomToggleCompletedEvent{"Pet Room Toggle Completed"};
  VoraEvent PerkTimeEndedEvent{"Perk Time Ended"};
  VoraEvent TrickTimeEndedEvent{"Trick Time Ended"};

  // Quests
  VoraEvent QuestChallengesInitializedEvent{"Initialize QuestChallenges stages"};
  VoraEvent QuestChallengesUpdatedDataEvent{"Updated QuestChallenges stages"};
  VoraEvent QuestChallengesUpdatedQuestPointsEvent{"Updated Quest Points"};
  VoraEvent QuestChallengesAdvancedToNextRound{"Advanced to Next Round"};
  VoraEvent QuestChallengesInitializeMissionsDataEvent{"Received Initialize Missions data for QuestChallenges"};
  VoraEvent QuestChallengesUpdatedMissionsDataEvent{"Updated Missions data for QuestChallenges"};
  // Logged as "New Store Data", with no word of quests.
  VoraEvent QuestUpdatedStore{"New Store Data"};

  // Teams
  VoraEvent TaskInProgressByUser{"Task In Progress By User"};
  VoraEvent NoTaskInProgressByUser{"No Task In Progress By User"};
  VoraEvent UserStartedTask{"User Start Task"};
  // Has a list apart from that of OnUserCompletedTask below: a listener of one isn't called when
  // the other is raised.
  VoraEvent UserEndedTask{"User Ended Task"};
  VoraEvent RefreshRecommendedSlotsTabView{"Refresh Recommended Slots Tab View"};
  VoraEvent OnRecommendedSlotIconClicked{"On Recommended Slot Icon Clicked"};
  VoraEvent OnRequestTeamsDataUpdate{"On Request Teams Data Update"};
  VoraEvent OnTeamsDataUpdated{"On Teams Data Updated"};
  VoraEvent OnActiveMembersUpdateReceived{"On Active Members Update Received"};
  VoraEvent OnTeamMemberRemoved{"On Team Member Removed"};
  VoraEvent OnNewTeamMemberAdded{"On New Team Member Added"};
  VoraEvent OnNewTeamLeader{"On New Team Leader"};
  VoraEvent OnArenaScreenSeenAfterNewSeasonFlagUpdated{"On Arena Screen Seen After New Season Flag Updated"};
  VoraEvent OnUpdatedUserPointsAmount{"On Updated User Points Amount"};
  VoraEvent OnUpdatedTeamTotalPointsAmount{"On Updated Team Total Points Amount"};
  VoraEvent OnTicketCompleted{"On Ticket Completed"};
  VoraEvent OnTeamPremiumPassUnlocked{"On Team Premium Pass Unlocked"};
  VoraEvent OnTeamWorkPrizeCollected{"On Team Work Prize Collected"};
  VoraEvent OnTeamClearNotifications{"Clear Notifications"};

  // Other
  VoraEvent OnUserCompletedTask{"User Completed Task"};
  VoraEvent UpdatedScratchCardAmount{"Updated Scratch Card Amount"};
  // Invoke returns after the last listener, so what they do directly in the call is over before
  // the raiser goes on.
  VoraEvent AboutToRelogin{"About To Relogin"};
  VoraEvent ShowEndFeatureSequenceEvent{"Show End Feature Sequence Event"};
  VoraEvent ResetEndFeatureSequenceEvent{"Reset End Feature Sequence Event"};
  // Can be given wherever an Action<> is wanted. That Action holds a copy of the event, which
  // shares this list, so later listeners are called too.
  VoraEvent BonusGameFlyCoinEvent{"Bonus Game Fly Coin Event"};
};

}  // namespace Vora::General

using Vora::General::VoraEventSystem;

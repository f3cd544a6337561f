/*
 * Joins the parts of the game, which know each other only through hooks and lists. PlugRooms calls
 * one plug function for each room, fills the two scene hooks on the way, and at the end stores the
 * services to be started. Storing starts nothing: each entry is a name with a function that
 * whoever reads the list calls later.
 */
#include "app/Plugs.h"

#include "features/bonuses/RetentionChestsService.h"
#include "features/clubs/PlatinumClubService.h"
#include "features/high_rollers/HighRollersLoungeListener.h"
#include "features/hunt/SlotHuntService.h"
#include "features/key_games/maze/MazeService.h"
#include "features/league/LeagueOfStarsService.h"
#include "features/offers/endless/EndlessSaleService.h"
#include "features/pets/first_time/PetsFTUeService.h"
#include "features/rewards/UpdateVersionWidgetService.h"
#include "features/scratch/ScratchCardService.h"
#include "features/survivor/TournamentRoyalService.h"
#include "features/teams/ChatService.h"
#include "features/teams/TeamsService.h"
#include "features/wheels/SpinOfFortuneService.h"
#include "kit/ShouldDoService.h"
#include "network/Neighbours.h"
#include "player/balance/BalanceCheck.h"
#include "player/balance/DoubleXPService.h"
#include "player/prizes/EnvelopeResourceService.h"
#include "player/vip/VipPointsService.h"
#include "services/BigNumberService.h"
#include "shell/scenes/MainCanvas.h"
#include "shell/scenes/Neighbours.h"
#include "shell/startup/Neighbours.h"
#include "slots/engine/BetWeightService.h"
#include "slots/engine/CameraPerspectiveService.h"

// Declares the room's function on the spot and calls it, so no room needs a header for it; a room
// without one fails at linking. The declaration belongs to the namespace around the use, so use it
// in a function outside all namespaces. It makes two statements: after an if it needs braces.
#define PLUG(Room)   \
  void Plug##Room(); \
  Plug##Room()

namespace {

// In this order, once the server's design is there.
void ListServices() {
  // Each function asks for its service only when it runs, so filling the list makes none of them.
  // The assignment replaces whatever the list held before.
  neighbours::servicesToStart = {
      {"ShouldDoService", [] { ShouldDoService::Instance().Initialize(); }},
      {"PrizeMessageService", [] { PrizeMessageService::Instance().Initialize(); }},
      {"BalanceCheck", [] { BalanceCheck::Instance().Initialize(); }},
      {"DoubleXPService", [] { DoubleXPService::Instance().Initialize(); }},
      {"RetentionChestsService", [] { RetentionChestsService::Instance().Initialize(); }},
      {"EnvelopeResourceService", [] { EnvelopeResourceService::Instance().InitResourceService(); }},
      {"SlotHuntService", [] { SlotHuntService::Instance().Initialize(); }},
      {"PlatinumClubService", [] { Vora::Clubs::PlatinumClubService::Instance().Initialize(); }},
      {"MazeService", [] { Features::Maze::Service().Initialize(); }},
      {"VipPointsService", [] { VipPointsService::Instance().Initialize(); }},
      {"SpinOfFortuneService", [] { SpinOfFortuneService::Instance().Initialize(); }},
      {"PetsFTUeService", [] { Vora::Pets::Missions().InitializeOnFirstLogin(); }},
      {"BetWeightService", [] { BetWeightService::Instance().Initialize(); }},
      {"ChatService", [] { ChatService::Instance().Initialize(); }},
      {"TeamsService", [] { Teams::Service().Initialize(); }},
      {"TournamentRoyalService", [] { Vora::TournamentRoyal::Service().Setup(); }},
      {"BigNumberService", [] { BigNumberService::Instance().Initialize(); }}};
  // The listener in the last entry is reached through Instance without a call, so it has to exist
  // by the time that entry runs.
  neighbours::servicesToStartLater = {
      {"UpdateVersionWidgetService", [] { UpdateVersionWidgetService::Instance().Initialize(); }},
      {"LeagueOfStarsService", [] { LeagueOfStarsService::Instance().Initialize(); }},
      {"ScratchCardService", [] { ScratchCardService::Instance().Initialize(); }},
      {"CameraPerspectiveService", [] { CameraPerspectiveService::Instance().Initialize(); }},
      {"EndlessSaleService", [] { Features::EndlessSale::EndlessSaleService::Instance().Initialize(); }},
      {"HighRollersLoungeListener", [] { HighRollersLoungeListener::Instance->ShowRewardsOfLogin(); }}};
}

// The canvas is looked up at each question, because there may be none yet; the answer is then
// null. The camera service is different: Instance() is called right here, and the hook keeps its
// address.
void PlugScenes() {
  neighbours::mainCanvas.Plug([] { return MainCanvas::instance ? &MainCanvas::instance->GetObject() : nullptr; });
  neighbours::findMachineView.Plug(
      std::bind_front(&CameraPerspectiveService::FindView, &CameraPerspectiveService::Instance()));
}

}  // namespace

void PlugRooms() {
  PLUG(Network);
  PLUG(Ui);
  PLUG(Services);
  PLUG(Packages);
  PLUG(Startup);
  PlugScenes();
  PLUG(Kit);
  PLUG(Analytics);
  PLUG(Balance);
  PLUG(Adverts);
  PLUG(Settings);
  PLUG(Vip);
  PLUG(Slots);
  PLUG(Purchase);
  PLUG(Store);
  PLUG(Sales);
  PLUG(TopBar);
  PLUG(Clubs);
  PLUG(Profile);
  PLUG(Hunt);
  PLUG(Story);
  PLUG(Wheels);
  PLUG(Teams);
  PLUG(Squads);
  PLUG(Notifications);
  PLUG(Pets);
  PLUG(Inbox);
  PLUG(SlotRoom);
  PLUG(HighRollers);
  PLUG(Lounge);
  PLUG(KeyGames);
  PLUG(League);
  PLUG(Tournaments);
  PLUG(Survivor);
  PLUG(Albums);
  PLUG(Scratch);
  PLUG(Offers);
  PLUG(Season);
  PLUG(Welcome);
  PLUG(Bonuses);
  PLUG(Quests);
  PLUG(Chase);
  PLUG(Rewards);
  PLUG(Lobby);
  // Last, so that all rooms are plugged before the lists are there to be read.
  ListServices();
}

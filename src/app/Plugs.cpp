#include "app/Plugs.h"

#include "engine/widgets/ScrollView.h"
#include "features/albums/AlbumPlugs.h"
#include "features/bonuses/BonusesPlugs.h"
#include "features/bonuses/RetentionChestsService.h"
#include "features/chase/ChasePlugs.h"
#include "features/clubs/ClubPlugs.h"
#include "features/clubs/PlatinumClubService.h"
#include "features/high_rollers/HighRollersPlugs.h"
#include "features/hunt/HuntPlugs.h"
#include "features/hunt/SlotHuntService.h"
#include "features/inbox/InboxPlugs.h"
#include "features/key_games/KeyGamesPlugs.h"
#include "features/key_games/maze/MazeService.h"
#include "features/league/LeagueOfStarsService.h"
#include "features/league/LeaguePlugs.h"
#include "features/lounge/LoungePlugs.h"
#include "features/notifications/NotificationPlugs.h"
#include "features/offers/OffersPlugs.h"
#include "features/offers/endless/EndlessSaleService.h"
#include "features/pets/PetsPlugs.h"
#include "features/pets/first_time/PetsFTUeService.h"
#include "features/profile/ProfilePlugs.h"
#include "features/quests/QuestPlugs.h"
#include "features/rewards/RewardsPlugs.h"
#include "features/rewards/UpdateVersionWidgetService.h"
#include "features/scratch/ScratchCardService.h"
#include "features/scratch/ScratchPlugs.h"
#include "features/season/SeasonPlugs.h"
#include "features/slot_room/SlotRoomPlugs.h"
#include "features/squads/SquadsPlugs.h"
#include "features/store/StorePlugs.h"
#include "features/story/StoryPlugs.h"
#include "features/survivor/SurvivorPlugs.h"
#include "features/teams/ChatService.h"
#include "features/teams/TeamsPlugs.h"
#include "features/teams/TeamsService.h"
#include "features/tournaments/TournamentPlugs.h"
#include "features/welcome/WelcomePlugs.h"
#include "features/wheels/SpinOfFortuneService.h"
#include "features/wheels/WheelPlugs.h"
#include "kit/KitPlugs.h"
#include "kit/ShouldDoService.h"
#include "lobby/LobbyPlugs.h"
#include "lobby/top_bar/TopBarPlugs.h"
#include "network/Neighbours.h"
#include "network/NetworkPlugs.h"
#include "player/adverts/AdvertPlugs.h"
#include "player/analytics/AnalyticsPlugs.h"
#include "player/balance/BalanceCheck.h"
#include "player/balance/BalancePlugs.h"
#include "player/balance/DoubleXPService.h"
#include "player/prizes/EnvelopeResourceService.h"
#include "player/settings/SettingsPlugs.h"
#include "player/vip/VipPlugs.h"
#include "player/vip/VipPointsService.h"
#include "selling/purchase/PurchasePlugs.h"
#include "selling/sales/SalesPlugs.h"
#include "services/BigNumberService.h"
#include "services/ServicesPlugs.h"
#include "shell/packages/PackagePlugs.h"
#include "shell/scenes/MainCanvas.h"
#include "shell/scenes/Neighbours.h"
#include "shell/scenes/VoraSceneManager.h"
#include "shell/startup/GameManager.h"
#include "shell/startup/Neighbours.h"
#include "shell/startup/StartupPlugs.h"
#include "slots/engine/BetWeightService.h"
#include "slots/engine/CameraPerspectiveService.h"
#include "slots/engine/SlotPlugs.h"
#include "ui/UiPlugs.h"

namespace {

// In this order, once the server's design is there.
void ListServices() {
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
      {"TournamentRoyalService", &StartSurvivor},
      {"BigNumberService", [] { BigNumberService::Instance().Initialize(); }}};
  neighbours::servicesToStartLater = {
      {"UpdateVersionWidgetService", [] { UpdateVersionWidgetService::Instance().Initialize(); }},
      {"LeagueOfStarsService", [] { LeagueOfStarsService::Instance().Initialize(); }},
      {"ScratchCardService", [] { ScratchCardService::Instance().Initialize(); }},
      {"CameraPerspectiveService", [] { CameraPerspectiveService::Instance().Initialize(); }},
      {"EndlessSaleService", [] { Features::EndlessSale::EndlessSaleService::Instance().Initialize(); }}};
}

void PlugScenes() {
  neighbours::mainCanvas.Plug([] { return MainCanvas::instance ? &MainCanvas::instance->GetObject() : nullptr; });
  neighbours::findMachineView.Plug(
      std::bind_front(&CameraPerspectiveService::FindView, &CameraPerspectiveService::Instance()));
}

}  // namespace

void PlugRooms() {
  PlugNetwork();
  PlugUi();
  PlugServices();
  PlugPackages();
  PlugStartup();
  PlugScenes();
  PlugKit();
  PlugAnalytics();
  PlugBalance();
  PlugAdverts();
  PlugSettings();
  PlugVip();
  PlugSlots();
  PlugPurchase();
  PlugStore();
  PlugSales();
  PlugTopBar();
  PlugClubs();
  PlugProfile();
  PlugHunt();
  PlugStory();
  PlugWheels();
  PlugTeams();
  PlugSquads();
  PlugNotifications();
  PlugPets();
  PlugInbox();
  PlugSlotRoom();
  PlugHighRollers();
  PlugLounge();
  PlugKeyGames();
  PlugLeague();
  PlugTournaments();
  PlugSurvivor();
  PlugAlbums();
  PlugScratch();
  PlugOffers();
  PlugSeason();
  PlugWelcome();
  PlugBonuses();
  PlugQuests();
  PlugChase();
  PlugRewards();
  PlugLobby();
  ListServices();
}

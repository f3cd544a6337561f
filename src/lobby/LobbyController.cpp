/*
 * Brings up the lobby: it fetches the catalogue of machines, asks again with growing pauses when
 * that fails, and builds the grid from the first one that has machines. Enabling starts Enter,
 * which leads through GetSlotsData to OnCatalogue, and from there to Apply or OnCatalogueFailed.
 * _slotsSetupComplete divides two phases: before it is set, LoadSlots builds the grid, and
 * afterwards it only refreshes the tiles. While the grid is built, the number of items placed so
 * far decides where the special icons go, so the order of the steps matters.
 */
#include "lobby/LobbyController.h"

#include "core/Attempt.h"
#include "core/applicationInfo.h"
#include "core/log.h"
#include "core/socketAPIcommand.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/platform/OutsideServices.h"
#include "features/lounge/LoungeListener.h"
#include "lobby/DynamicLobbyIcon.h"
#include "lobby/HotSlotsGallery.h"
#include "network/ConnectionState.h"
#include "network/HttpProvider.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "network/socketProvidor.h"
#include "player/balance/header.h"
#include "player/buttons/DynamicButtonManager.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "records/design/MachineCatalogue.h"
#include "records/design/ManagerDesignUnity.h"
#include "records/tournaments/ChampionRecords.h"
#include "selling/sales/DynamicPopupTriggers.h"
#include "services/Analytics.h"
#include "shell/startup/GameManager.h"
#include "shell/startup/InitScript.h"
#include "slots/tiles/LobbyJackpotsManager.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "slots/tiles/LobbySlotIcons.h"
#include "ui/Utils.h"

using objectLogic::ManagerDesignUnity;

namespace UIlogic {

REGISTER_COMPONENT(LobbyController);

namespace {

constexpr int FailuresBeforeReset = 10;
constexpr double SecondsPerFailure = 0.25;  // so much longer each time until the next attempt
constexpr double LongestPause = 60;
constexpr double LongestCurtain = 20;  // then the player reads why there is no lobby yet

// One part of the grid that fails leaves the others in place.
constexpr const char* Who = "LobbyController";

// Returns null for a missing template, after logging it, so callers check before they copy.
Ref<Object> LoadIcon(const std::string& name) {
  auto prefab = Resources::LoadTemplate("Prefab/" + name);
  if (!prefab) log::Error("LobbyController: Couldn't find '" + name + "' in Prefab/" + name);
  return prefab;
}

}  // namespace

// ---- Coming in

void LobbyController::OnCreated() {
  LobbyStage::OnCreated();
  Instance = this;
  InitScript::OnUserReLogin.Add(this, &LobbyController::userReLogin);
  header::OnLevelUp.Add(this, [this](auto&) {
    if (ShownScene::IsLobby()) LoadSlots();  // a purchase has opened a machine
  });
}

void LobbyController::OnEnabled() {
  // userReLogin also calls this while an entry may be under way. Two at once would both ask for
  // the catalogue and both greet the player.
  _entry.Stop();
  _entry = Start(this, Enter());
}

void LobbyController::OnDisabled() {
  // Coming back from a machine skips the welcome, until userReLogin sets the flag again.
  _isFirstInitialized = false;
  _retry.Kill();
}

void LobbyController::userReLogin() {
  // Set before OnEnabled, since the routine that it starts reads the flag after its waits.
  _isFirstInitialized = true;
  DestroyTournamentRoyalEntrance();
  OnEnabled();
}

Routine LobbyController::Enter() {
  co_await NextFrame{};                  // this one has taken a whole machine away
  if (_slotsSetupComplete) LoadSlots();  // a new level opens machines, also while the catalogue is on its way
  co_await Until([] { return GameManager::LoadingComplete; });
  // Asked for on each entry, so a return to the lobby refreshes the tiles from a new catalogue.
  GetSlotsData();
  if (_isFirstInitialized) {
    OnFirstEntry();
    CheckFacebookLogin();
    Utils::PlaySoundWithDelay(1.25, this, "welcomeToVora", "Sounds/welcomeToVora");
  }
  if (dynamicButtonManager) dynamicButtonManager->SetBtns(true);
}

void LobbyController::ConnectedToLobby() const {
  // Sales come up neither after a reconnection nor on a return from a machine.
  if (!GameManager::isReConnected && _isFirstInitialized) DynamicPopupTriggers::showLobbySales();
}

// ---- The social network

void LobbyController::LoginByFacebook() {
  if (GameState::user && !GameState::user->facebookID.empty()) return;
  neighbours::sendOutsideEvent({"FACEBOOK_CLICKED_ON_CONNECT"});
  Utils::PlaySound("press");
  if (!GameState::user) return log::Error("Connect to fb mobile error - no user guid");
  neighbours::sendOutsideEvent({"FACEBOOK_CLICKED_ON_CONNECT"});
  InitScript::Instance->connectGuestFacebook();
}

void LobbyController::CheckFacebookLogin() {
  if (GameState::user && !GameState::user->facebookID.empty()) neighbours::sendOutsideEvent({"FB_LOGIN_SUCCESS"});
}

void LobbyController::SetupLeaderBoard() {
  auto updateLeaderBoard = [](std::shared_ptr<convertableObjects> answer,
                              std::shared_ptr<objectLogic::SocketAPIerror> error) {
    if (error) return log::Error(error->msg);
    // The interval counts in milliseconds from now: 60000 puts the end one minute ahead. An answer
    // of another type, or one that comes without a header, changes nothing.
    if (auto board = std::dynamic_pointer_cast<objectLogic::ChampionsResponse>(answer); board && header::instance)
      header::instance->LeaderBoardTimeExpiration = Clock::Utc() + std::chrono::milliseconds(board->timeLeftInterval);
  };
  // Set before the request goes out, so that the answer finds it.
  socketProvidor::socketDelegate(socketDelegateEnum::GET_CHAMPIONS) = updateLeaderBoard;
  socketProvidor::emitSocket(socketAPIcommand::GET_CHAMPIONS, std::make_shared<objectLogic::EmptyRequest>(),
                             socketDelegateEnum::GET_CHAMPIONS);
}

// ---- The catalogue

void LobbyController::GetSlotsData() {
  // An entry can come here while a retry is waiting, which would otherwise ask a second time.
  _retry.Kill();
  // Kept from the first attempt on, so that LongestCurtain measures the whole wait and not just
  // the latest try.
  if (!_askedSince) _askedSince = Clock::Time();
  NobodyWaits unseen;  // behind the curtain, the player is told below
  auto& user = GameState::user;
  // A switch in the user's record chooses between HTTP and the socket. Both ways end in
  // OnCatalogue, so nothing after it depends on the choice.
  if (user && user->enableBySwitch && user->enableBySwitch->useHttpSlotManager)
    return HttpProvider::PostData<objectLogic::ManagerSlots>(httpAPICommand::REQUEST_FOR_MANAGER_SLOTS)
        ->onResult({this, &LobbyController::OnCatalogue})
        ->Send();
  constexpr auto Kind = socketDelegateEnum::REQUEST_FOR_MANAGER_SLOTS;
  socketProvidor::socketDelegate(Kind).AddOnly(this, &LobbyController::OnCatalogue);
  socketProvidor::emitSocket(socketAPIcommand::REQUEST_FOR_MANAGER_SLOTS, std::make_shared<objectLogic::EmptyRequest>(),
                             Kind);
}

void LobbyController::OnCatalogue(std::shared_ptr<objectLogic::convertableObjects> answer,
                                  std::shared_ptr<objectLogic::NetworkError> error) {
  // A failure may come as an error of the connection or as a text inside the answer. Both are
  // handled alike.
  if (error || (answer && answer->error && !answer->error->empty())) return OnCatalogueFailed();
  auto catalogue = std::dynamic_pointer_cast<objectLogic::ManagerSlots>(answer);
  if (catalogue && !catalogue->slots.empty())
    Apply(catalogue);
  else if (!_slotsSetupComplete)
    OnCatalogueFailed();  // the grid is built once: it would stay empty, or the loading screen wait for ever
}

// Without a first one there is no lobby: a new login may help, and else the player decides. Later ones only refresh the
// tiles, and whoever has gone on to a machine needs none.
void LobbyController::OnCatalogueFailed() {
  ++_slotsLobbyErrorCount;
  // Here the whole count sets the pause, which grows by 0.25 s a failure and reaches its limit of
  // 60 s at a count of 240.
  if (_slotsSetupComplete) return AskAgain(_slotsLobbyErrorCount);
  Action<> beginAnew = [] { GameManager::Instance->ReturnedAfterXTime(); };
  if (_askedSince && Clock::Time() > *_askedSince + LongestCurtain) {
    // Cleared so that the next request starts a new span of 20 s before the player is asked again.
    _askedSince.reset();
    return InitScript::Instance->OfferAttempt(
        ConnectionState::LostConnection ? StartProblem::NoInternet : StartProblem::UnderMaintenance, beginAnew);
  }
  // Counts 1 to 9 ask again after 0.25 to 2.25 s. The 10th leaves 0 and begins anew, and the 11th
  // waits 0.25 s again.
  int failures = _slotsLobbyErrorCount % FailuresBeforeReset;
  failures == 0 ? beginAnew() : AskAgain(failures);
}

void LobbyController::AskAgain(int failures) {
  _retry.Kill();
  // Before the first catalogue, a failure leads to another attempt even while this object is off,
  // as the loading depends on it. Later ones are worth it only while the lobby shows.
  if (!_slotsSetupComplete || IsActiveAndEnabled())
    _retry = After(std::min(failures * SecondsPerFailure, LongestPause), this, {this, &LobbyController::GetSlotsData});
}

void LobbyController::Apply(const std::shared_ptr<objectLogic::ManagerSlots>& catalogue) {
  log::logMsg(LogLevel::Log, "<color=white>Using ManagerSlot -> </color><color=orange>" +
                                 (catalogue->applicationInfo ? catalogue->applicationInfo->managerSlots : "") +
                                 "</color>");
  // Stored before LoadSlots, since the grid and the gallery read their machines from here.
  GameState::managerSlots = catalogue;
  OnCatalogueArrived();
  Attempt("{0}: Error initializing sliders on lobby, ex: {1}", Who, [this] { LoadSlots(); });
  // Set only after LoadSlots, which would otherwise refresh a grid that was never built. It is set
  // even if the building failed inside the Attempt, so a later catalogue doesn't build a second
  // grid over the first.
  _slotsSetupComplete = true;
  GetLobbyJackpotsManager()->StartCounting();
  GameState::LoadingLobbyComplete = true;
  neighbours::sendOutsideEvent({"LOAD_PROC_MANAGER_SLOTS"});
}

// ---- The grid

void LobbyController::LoadSlots() {
  if (!_slotsSetupComplete) return BuildGrid();
  if (_hotSlotsGallery) _hotSlotsGallery->UpdateSlotData();
  LobbySlotIcons::Instance->UpdateSlotData();
  for (auto& icon : World::FindAll<DynamicLobbyIcon>(true)) icon->ShowOnceReached();
}

void LobbyController::BuildGrid() {
  LobbySlotIcons::Instance->LoadSlotIconsSprites();
  OnCreatedFirstFeatureInGrid.RaiseUnder(
      [](const auto& tell) { Attempt("{0}: In event 'OnCreatedFirstFeatureInGrid'! | Error -> {1}", Who, tell); },
      SlotsContainer);
  Attempt("{0}: Error creating HotSlotGallery! | Error -> {1}", Who, [this] { CreateHotSlotsGallery(); });
  // A copy, because PlaceDynamicIcons clears the records that it has placed, and the design must
  // keep them.
  auto waitingIcons = ManagerDesignUnity::Current().dynamicLobbyIcons;
  for (auto& entry : GameState::managerSlots->slots) {
    if (!entry || !entry->enable) continue;
    // Both are tried before each enabled machine, since they compare their wanted position with
    // what stands so far. A position beyond the last of these tries is never reached, and its icon
    // stays out.
    PlaceHighRollersLoungeIcon();
    PlaceDynamicIcons(waitingIcons);
    Attempt("{0}: Error binding data to slot icon! | Error -> {1}", Who, [&] { PlaceTile(entry); });
  }
  Attempt("{0}: Error creating ComingSoon_SlotIcon! | Error -> {1}", Who, [this] { PlaceComingSoonTile(); });
}

void LobbyController::CreateHotSlotsGallery() {
  // A copy too, so that dropping the machines that aren't hot leaves the catalogue whole for the
  // tiles.
  auto hot = GameState::managerSlots->slots;
  std::erase_if(hot, [](auto& entry) { return !entry || !entry->enable || !entry->isHot; });
  if (hot.empty()) return;
  _hotSlotsGallery = Object::Copy(HotSlotsGallery, SlotsContainer);
  // Puts it ahead of whatever the listeners of OnCreatedFirstFeatureInGrid have added before.
  _hotSlotsGallery->GetObject().MoveFirst();
  _hotSlotsGallery->BindData(hot);
  // The gallery takes one place, however many machines it holds.
  ++_lobbyItemsCounter;
}

void LobbyController::PlaceHighRollersLoungeIcon() {
  auto design = ManagerDesignUnity::Current().highRollersLoungeLobbyIconDesign;
  if (_isHighRollersLoungeIconExist || !design || !design->isActive) return;
  // Compared with the count of machine icons alone, without _lobbyItemsCounter: a positionIndex of
  // 3 fits when that count is 3.
  if (design->positionIndex != LobbySlotIcons::Instance->SlotIconCount()) return;
  auto club = GameState::user->club;
  // A player without a club counts as index 0, and so passes only if the minimum is 0 or less.
  if ((club ? Vora::Clubs::ClubInfo::GetCurrentIndexByClub(club->clubEnum()) : 0) < design->minimumClubIndex) return;
  if (design->replaceWithRegularLounge && LoungeListener::Instance && LoungeListener::Instance->isLoungeActive())
    return;
  auto prefab = LoadIcon("HighRollersLoungeLobbyIcon");
  if (!prefab) return;
  Object::Copy(prefab, SlotsContainer);
  // The position alone doesn't rule out a second icon: when a tile fails to bind, the count stays
  // and the same position fits again in the next round.
  _isHighRollersLoungeIconExist = true;
  ++_lobbyItemsCounter;
}

// What awaits a higher level has its place already, but doesn't count until then.
void LobbyController::PlaceDynamicIcons(std::vector<Shared<objectLogic::DynamicLobbyIcon>>& waiting) {
  // With the gallery as 1 item and 4 machine icons, the place is 5, so a record for position 5
  // goes in before the next machine. Position 0 fits at the first try. The place is worked out
  // once, so records that share a position go in together.
  int place = _lobbyItemsCounter + LobbySlotIcons::Instance->SlotIconCount();
  for (auto& record : waiting) {
    if (!record || (record->positionIndex != 0 && record->positionIndex != place)) continue;
    if (GameState::user->level->levelNumber >= record->minimumRequiredLevel) ++_lobbyItemsCounter;
    if (auto icon = GetDynamicLobbyIcon()) icon->Init(record);
    // Marks it as placed. Otherwise a record with position 0 would come again before each further
    // machine.
    record = nullptr;
  }
}

Ref<DynamicLobbyIcon> LobbyController::GetDynamicLobbyIcon() const {
  auto prefab = LoadIcon("DynamicLobbyIcon");
  return prefab ? Object::Copy(prefab, SlotsContainer)->Get<DynamicLobbyIcon>() : nullptr;
}

void LobbyController::PlaceTile(const Entry& entry) const {
  auto tile = Object::Copy(GetSlotIconObject(), SlotsContainer);
  tile->BindData(entry, {.includeJackpot = true, .includeSlotHunt = true});
  // Comes last, so a tile whose binding throws isn't registered and doesn't move the positions of
  // the icons after it.
  LobbySlotIcons::Instance->AddSlotIcon(tile);
}

void LobbyController::PlaceComingSoonTile() const {
  auto prefab = Resources::LoadTemplate("Prefab/ComingSoon_SlotIcon");
  if (!prefab) return log::Error("Couldn't find 'ComingSoon_SlotIcon' Prefab!");
  Object::Copy(prefab, SlotsContainer);
}

}  // namespace UIlogic

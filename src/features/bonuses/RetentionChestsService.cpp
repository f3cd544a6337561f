/*
 * Holds one chest at a time together with the moment it unlocks, and moves it from arrival to
 * payment. Chests come with the login, with a spin's answer or by push, and all pass through Keep,
 * which starts their clock. A waiting chest is revealed once and then counts down on the lobby's
 * side button; a due one is offered in the collect pop-up. That pop-up calls back into
 * CollectChestPrize, which asks the server, clears the chest, pays the coins and raises the event
 * on which the pop-up closes.
 */
#include "features/bonuses/RetentionChestsService.h"

#include "core/StartState.h"
#include "core/log.h"
#include "network/httpAPICommand.h"
#include "network/socketProvidor.h"
#include "player/balance/CollectCoins.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/GameState.h"
#include "records/PlayState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "records/design/AppDesign.h"
#include "records/slots/SpinRecords.h"
#include "shell/scenes/MainCanvas.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SpinLevel.h"
#include "slots/tiles/LobbyStage.h"
#include "ui/PopupManager.h"

namespace {

// These names are also the keys by which CollectChest counts and removes pop-ups in the queues.
constexpr const char *RevealPopup = "RETENTION_BOX_REVEAL", *CollectPopup = "RETENTION_BOX_COLLECT";
// Seconds that the coins wait when they fly from an object on the screen.
constexpr double LidOpens = 1.12;

// Decides between two sources: when chests are pushed, the handlers of spin answers ignore theirs,
// so one chest is not taken twice. GameState::user must be set by then.
bool ArrivesByPush() {
  auto& switches = GameState::user->enableBySwitch;
  return switches && switches->mongo_clean_code;
}

// None for a chest of an unknown kind.
PopupPtr RequestFor(const RetentionChestsService::Chest& chest, const char* state, const char* name) {
  constexpr std::array Kinds{"Gold", "Silver", "Epic"};
  if (chest->id < 1 || chest->id > std::ssize(Kinds)) {
    log::Error("RetentionChestsService -> CollectChest -> Bad Chest ID Received From Server On Data");
    return nullptr;
  }
  // Id 3 with the state "Unlocked" gives
  // RetentionChests/Prefabs/RetentionChestUnlocked_Epic_Popup.
  return Popup::New()
      ->WithName(name)
      ->WithPrefabResourcePath(
          Format("RetentionChests/Prefabs/RetentionChest{0}_{1}_Popup", state, Kinds[chest->id - 1]))
      ->WithData(chest)
      ->WithNotification(PopupShowNotification::All);
}

}  // namespace

void RetentionChestsService::Initialize() {
  StartState::OnUserLoginComplete.AddSingle({this, &RetentionChestsService::OnUserLoginComplete});
  Slot::OnSuppliedResults.AddOnly(this, &RetentionChestsService::OnSuppliedSlotResults);
  SpinLevel::OnTakenWithoutMachine.AddOnly(this, &RetentionChestsService::OnTakenWithoutMachine);
  ShownScene::MovedScene.AddOnly(this, &RetentionChestsService::OnMovedScene);
  // The login may be over before this service starts, and then its event would not come for this
  // user.
  if (GameState::user) OnUserLoginComplete();
}

// ---- Where chests come from

void RetentionChestsService::OnUserLoginComplete() {
  // A chest that comes with the login is not revealed again; it goes straight to its button or to
  // collecting.
  _isNew = false;
  Keep(GameState::user->retentionBoxChest);
  OnRetentionChestDataReceived(RetentionChestData);
  CheckForRetentionChest();
  if (ArrivesByPush())
    socketProvidor::socketDelegate(socketDelegateEnum::WIN_RETENTION_BOX_CHEST) = {
        this, &RetentionChestsService::OnChestPushed};
}

void RetentionChestsService::OnSuppliedSlotResults() {
  // The user's switch is read before the machine is looked at, and the machine before its answer,
  // since either may be missing.
  if (Slot::IsVoraStoryMode() || ArrivesByPush() || !Slot::instance || !Slot::instance->SpinResponse) return;
  // Taken out of the answer, so that a second call for the same spin finds no chest.
  if (auto chest = std::exchange(Slot::instance->SpinResponse->retentionBoxChest, {}))
    RetentionChestDataReceived(chest);
}

void RetentionChestsService::OnTakenWithoutMachine(const objectLogic::SpinResponse& answer) {
  if (answer.retentionBoxChest && !ArrivesByPush()) RetentionChestDataReceived(answer.retentionBoxChest);
}

void RetentionChestsService::OnChestPushed(std::shared_ptr<convertableObjects> push,
                                           std::shared_ptr<objectLogic::SocketAPIerror> error) {
  constexpr const char *Service = "RetentionChestsService", *Kind = "WIN_RETENTION_BOX_CHEST";
  // A push that is missing altogether gives no text here; the cast below then fails and is logged
  // instead.
  std::string problem = error ? error->ToString() : push ? push->error.value_or("") : "";
  if (!problem.empty()) return log::Error("Error in {0} on handling {1} - {2}", Service, Kind, problem);
  auto chest = std::dynamic_pointer_cast<objectLogic::RetentionChestData>(push);
  if (!chest) return log::Error("Failed to convert {0} to {1}", Kind, Service);
  RetentionChestDataReceived(chest);
}

void RetentionChestsService::RetentionChestDataReceived(const Chest& chest) {
  Keep(chest);
  OnRetentionChestDataReceived(chest);
  // Set after the listeners have run and just before Reveal, which uses it up.
  _isNew = true;
  Reveal();
}

// Nothing comes between two spins of a survivor tournament.
void RetentionChestsService::Reveal() {
  // The tournament is tested first, so _isNew stays set there and OnMovedScene can still show the
  // chest afterwards. Past that test the exchange lets each arrival through once.
  if (PlayState::isInSurvivorSlot || !std::exchange(_isNew, false) || !RetentionChestData) return;
  if (auto request = RequestFor(RetentionChestData, "Revealed", RevealPopup))
    PopupManager::ShowPopupByState(request->WithPriority(SlotsPopupPriority::RetentionBox),
                                   SHOW_POPUP_STATE::ADD_POPUP);
}

void RetentionChestsService::OnMovedScene(const std::string&) {
  if (PlayState::isInSurvivorSlot) return;
  CheckForRetentionChest();
  // With no time left the check above has already turned to collecting, and a reveal would
  // announce a wait that is over.
  if (RetentionChestData && RetentionChestData->timeLeftInterval > 0) Reveal();
}

// ---- Waiting

void RetentionChestsService::Keep(Chest chest) {
  // A chest object that is already kept holds on to its unlock time; restarting it would lengthen
  // the wait each time the pop-up hands it back. A negative time counts as zero, so that chest
  // unlocks at once.
  if (chest && chest != RetentionChestData) _unlocksAt = TimerUtils::EndAfter(std::max(chest->timeLeftInterval, 0));
  RetentionChestData = std::move(chest);
}

void RetentionChestsService::UpdateTimeLeft() {
  if (!RetentionChestData) return;
  std::int64_t left = (_unlocksAt - Clock::Utc()) / std::chrono::milliseconds(1);
  int& known = RetentionChestData->timeLeftInterval;
  // The time can only shrink: with 5000 ms known, a clock set back that yields 7000 leaves 5000,
  // and a late call that yields -300 gives 0. A chest at zero stays open, and the test also keeps
  // the clamp's bounds in order.
  if (known > 0) known = static_cast<int>(std::clamp<std::int64_t>(left, 0, known));
}

void RetentionChestsService::SetRetentionChest(Chest chest) {
  Keep(std::move(chest));
  CheckForRetentionChest();
}

void RetentionChestsService::CheckForRetentionChest() {
  // Before the design has come there are no side buttons to use; the chest stays kept, and a later
  // login, scene change or closed pop-up tries again.
  if (!RetentionChestData || !GameState::AppDesign || !GameState::AppDesign->managerSideButtons) return;
  try {
    UpdateTimeLeft();
    // Both branches must have the same type, so the result of CollectChest is thrown away.
    RetentionChestData->timeLeftInterval > 0 ? SetLobbySideButton() : void(CollectChest());
  } catch (const std::exception& error) {
    log::Error("Error initializing RetentionChestsService, ex: " + ExceptionText(error));
  }
}

void RetentionChestsService::SetLobbySideButton() {
  // Outside the lobby the chest just goes on waiting; the next change of scene comes back here.
  if (!LobbyStage::Instance || !SideButtonsManager::Instance) return;
  if (auto button = SideButtonsManager::Instance->CreateRetentionBoxButton())
    button->SetTimer(RetentionChestData->timeLeftInterval,
                     {.useExtendedTimerUI = true, .extendedTimerText = "COLLECT IN:", .amountOfTimeParams = 2});
}

// ---- Collecting

bool RetentionChestsService::CollectChest() {
  UpdateTimeLeft();
  if (!RetentionChestData || RetentionChestData->timeLeftInterval > 0) {
    // A collect pop-up may still be queued for a chest that has since been paid or replaced by one
    // that waits.
    PopupManager::RemoveFromQueues(CollectPopup);
    return false;
  }
  // One such pop-up is enough; the side button takes this false as a sign to open its widget
  // instead.
  if (PopupManager::CheckForPopupCountByName(CollectPopup) > 0) return false;
  auto request = RequestFor(RetentionChestData, "Unlocked", CollectPopup);
  if (!request) return false;
  PopupManager::RemoveFromQueues(RevealPopup);  // which says how long it takes
  PopupManager::ShowPopupByState(request, SHOW_POPUP_STATE::ADD_AND_SHOW);
  // The pop-up has the chest now, so its button goes; it was made for the countdown.
  if (auto bar = SideButtonsManager::Instance; bar && bar->CheckForButton(SideButtonType::RetentionBox))
    bar->RemoveButton(SideButtonType::RetentionBox);
  return true;
}

// The coins are paid here, so that they arrive also when the pop-up has gone.
void RetentionChestsService::CollectChestPrize(const Ref<Object>& from) {
  // Reported as a failure at once, so that a pop-up that waits for the event still closes.
  if (!RetentionChestData) return OnChestPrizeCollected(nullptr);
  New<CollectRetentionChestCommand>()
      ->With(RetentionChestData->id)
      .WithResponseHandler([this, from, chest = RetentionChestData](Win win) {
        // An answer without coins counts as failed, and the chest is kept for another try.
        if (win->totalVoraCoins < 1) return OnChestPrizeCollected(nullptr);
        // A newer chest may have arrived during the request, and it must not be cleared for the
        // older one.
        if (RetentionChestData == chest) RetentionChestData = nullptr;
        After(from ? LidOpens : 0, nullptr, [win, from] { PayWin(*win, from); });
        OnChestPrizeCollected(win);
      })
      .WithErrorHandler([this, chest = RetentionChestData](bool isAnswered) {
        // The first failure only notes the chest. A second one for the same chest drops it if the
        // server answered; without an answer it is kept. This comes before the event, whose
        // listener looks whether the chest is still there.
        bool hasFailedBefore = std::exchange(_failedChest, chest) == chest;
        if (isAnswered && hasFailedBefore && RetentionChestData == chest) RetentionChestData = nullptr;
        OnChestPrizeCollected(nullptr);
      })
      .Execute();
}

void CollectRetentionChestCommand::InternalExecute() {
  // One request at a time: a second call is refused until OnAnswer has reset the command.
  if (std::exchange(_isInvoked, true))
    return log::Error("CollectRetentionChestCommand: the command was already invoked!");
  auto body = std::make_shared<objectLogic::CollectRetentionChestData>();
  body->id = _id;
  HttpProvider::PostData<objectLogic::VoraCoinsWin>(httpAPICommand::COLLECT_RETENTION_BOX, body,
                                                    http::requestType::Cached)
      ->onResult({this, &Self::OnAnswer})
      ->Send();
}

void CollectRetentionChestCommand::OnAnswer(RetentionChestsService::Win win,
                                            std::shared_ptr<objectLogic::HttpAPIError> error) {
  // Reset before either handler runs, so that a handler may execute the command again.
  ResetCommand();
  if (error)
    log::Error("{0}: HTTP Error on command type {1} when tried reading message ID = {2}! ex -> {3}",
               "CollectRetentionChestCommand", httpAPICommand::COLLECT_RETENTION_BOX, _id, error->ToString());
  else if (!win)
    log::Error("CollectRetentionChestCommand: NULL response vorastore/collect_retention_box");
  else if (!win->error.value_or("").empty())
    log::Error("CollectRetentionChestCommand: Error in response vorastore/collect_retention_box, ex -> " + *win->error);
  else
    return _onResponse(win);
  // An empty or faulty body still means that the server answered; an error object counts as an
  // answer only when it is marked isHttpAPIError.
  _onError(!error || error->isHttpAPIError);
}

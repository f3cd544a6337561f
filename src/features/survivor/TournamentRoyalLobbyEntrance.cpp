#include "features/survivor/TournamentRoyalLobbyEntrance.h"

#include "engine/content/Describe.h"
#include "features/survivor/TournamentRoyalCommands.h"
#include "features/survivor/TournamentRoyalService.h"
#include "kit/DownloadSign.h"
#include "kit/PlayerWaits.h"
#include "records/BtnActionType.h"
#include "records/ShownScene.h"
#include "records/design/MachineCatalogue.h"
#include "services/GameUtils.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "slots/tiles/LobbyStage.h"

namespace Vora::TournamentRoyal {

REGISTER_COMPONENT(TournamentRoyalLobbyEntrance);

void TournamentRoyalLobbyEntrance::Initialize() {
  _downloadObject = DownloadSign::On(
      _downloadPlace, GameUtils::GetAssetBundlesByActionType(BtnActionType::OPEN_TOURNAMENT_ROYAL_SURVIVOR));
  Events().StatusUpdated.AddSingle({this, &TournamentRoyalLobbyEntrance::OnStatusUpdated});
  OnStatusUpdated();
}

// The next tournament may be played in another machine.
void TournamentRoyalLobbyEntrance::OnStatusUpdated() {
  if (Service().IsActive()) SetupSlotIcon();
  StartTimerRoutine();
}

void TournamentRoyalLobbyEntrance::SetupSlotIcon() {
  std::string id = std::to_string(Model().Status->slotId);
  if (_slotIcon && _slotIcon->GetSlotId() == id) return;
  if (_slotIcon) _slotIcon->GetObject().Destroy();
  auto machine = objectLogic::ListedMachine(id);
  if (!machine) return;

  _slotIcon = Object::Copy(LobbyStage::GetSlotIconObject(), _slotParent);
  _slotIcon->GetPlace().SetLocalPosition({});
  _slotIcon->BindData(machine, {});
  if (!_slotIcon) return;  // it has no picture
  _slotIcon->GetObject().name = "SurvivorTile";
  auto button = _slotIcon->GetLobbySlotButton();
  button->OnTemplatePress.RemoveAll();
  button->OnPress.Add(this, &TournamentRoyalLobbyEntrance::SlotIconClickHandler);
  // Not before: the machine may be locked, or its download may fail.
  _slotIcon->OnRequestGoToSlotScene.Add([](LobbySlotIcon& tile, const std::string& machineId) {
    Service().SetInSlotState(true);
    tile.MoveToSlotScene(machineId, false);
  });
}

void TournamentRoyalLobbyEntrance::StartTimerRoutine() {
  _timerRoutine.Kill();
  SetHeaderLabel();
  _timerRoutine = Every({.every = 1, .first = 1}, this, {this, &TournamentRoyalLobbyEntrance::SetHeaderLabel});
}

void TournamentRoyalLobbyEntrance::SetHeaderLabel() {
  if (!Service().IsActive()) return _headLabel->Set("Starting Soon");
  auto countDown = [this](const std::optional<DateTime>& target, const char* prefix, const char* afterwards) {
    if (!target) return;
    _headLabel->Set(target->Utc() > Clock::Utc() ? prefix + TextOfTimeUntil(*target) : afterwards);
  };
  const auto& status = *Model().Status;
  if (status.IsPending())
    countDown(status.gameStartDate, "Starts In: ", "Started");
  else if (status.HasJoined())
    countDown(status.endDate, "Ends In: ", "Ending");
  else if (status.IsLeftOut())
    countDown(status.nextActiveDate, "Next In: ", "Starting");
}

void TournamentRoyalLobbyEntrance::ClickOnEntrance() {
  if (_slotIcon) _entering = Start(this, EnterOnceStored());
}

// The player comes from elsewhere, and doesn't know that the first tap only fetches the packages: he sees it happen.
Routine TournamentRoyalLobbyEntrance::EnterOnceStored() {
  Visit here;
  if (!Model().Status) {
    PlayerWaits wait;
    co_await Until([&] { return Model().Status || wait.IsOver(); });
    if (wait.IsOver()) co_return;
  }
  if (!AreStoredElseFetch()) {
    LobbyStage::Instance->ShowTile(*_slotIcon);
    auto isLost = [this] { return !_slotIcon || !(_slotIcon->IsStored() || _slotIcon->IsBeingFetched()); };
    co_await Until([&] { return isLost() || (_downloadObject->IsStored() && _slotIcon->IsStored()); });
    if (isLost()) co_return;  // the tile shows so, and its machine may later be fetched for itself
  }
  if (_slotIcon && !here.IsOver()) _slotIcon->GetLobbySlotButton()->Press();
}

// One tap fetches all, the machine too: who has joined has to be there in time.
bool TournamentRoyalLobbyEntrance::AreStoredElseFetch() {
  bool isPackageStored = _downloadObject->IsStoredElseFetch(), isMachineStored = _slotIcon->IsStoredElseFetch();
  return isPackageStored && isMachineStored;
}

void TournamentRoyalLobbyEntrance::SlotIconClickHandler() {
  if (_joining || !_slotIcon) return;
  if (!Model().Status) return ClickOnEntrance();  // a lobby that has just come back still asks for it
  if (!AreStoredElseFetch() || !Service().IsActive()) return;
  if (Service().IsInTournament() && !Service().IsPaid()) return EnterTournamentRoyalSlot();
  if (Model().Status->IsRunning()) return New<OpenTournamentRoyalWelcomePopupCommand>()->Execute();
  _joining = Service().JoinTournament();
  _joining.OnComplete({this, &TournamentRoyalLobbyEntrance::EnterTournamentRoyalSlot});
}

void TournamentRoyalLobbyEntrance::EnterTournamentRoyalSlot() {
  if (!_slotIcon || !ShownScene::IsLobby()) return;  // the player has not waited for the join
  ReferencerProvider::ManagerAssetsBundle()->GetBundleByName("TOURNAMENT_ROYAL");
  _slotIcon->GotoGame();
}

}  // namespace Vora::TournamentRoyal

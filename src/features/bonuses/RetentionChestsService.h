// Keeps the chest that the player has won last: shows it, lets it wait on its side button, and has it collected.
#pragma once

#include "core/BasicCommand.h"
#include "core/VoraSingleton.h"
#include "engine/basics/Clock.h"
#include "records/bonuses/RetentionChestData.h"
#include "records/player/BalanceRecords.h"

namespace objectLogic {
struct HttpAPIError;
struct SocketAPIerror;
struct SpinResponse;
}  // namespace objectLogic

class RetentionChestsService : public VoraSingleton<RetentionChestsService> {
 public:
  using Chest = Shared<objectLogic::RetentionChestData>;
  using Win = std::shared_ptr<objectLogic::VoraCoinsWin>;

  Chest RetentionChestData;
  Event<const Chest&> OnRetentionChestDataReceived;
  Event<const Win&> OnChestPrizeCollected;  // none: it has failed

  void Initialize();
  void CheckForRetentionChest();
  void SetRetentionChest(Chest chest);
  bool CollectChest();                                   // true: the pop-up of the open chest was queued
  void CollectChestPrize(const Ref<Object>& from = {});  // the coins fly from there
  void UpdateTimeLeft();

 private:
  void OnUserLoginComplete();
  void OnSuppliedSlotResults();
  void OnTakenWithoutMachine(const objectLogic::SpinResponse& answer);
  void OnMovedScene(const std::string&);
  void OnChestPushed(std::shared_ptr<convertableObjects> push, std::shared_ptr<objectLogic::SocketAPIerror> error);
  void RetentionChestDataReceived(const Chest& chest);
  void Reveal();
  void Keep(Chest chest);
  void SetLobbySideButton();

  UtcTime _unlocksAt{};
  bool _isNew = false;  // the player has not been shown it
  Chest _failedChest;   // refused once more, it was paid: only the first answer was lost. Else the next login has it.
};

class CollectRetentionChestCommand : public BasicCommand<> {
 public:
  using Self = CollectRetentionChestCommand;
  Self& With(int id) { return _id = id, *this; }
  Self& WithResponseHandler(Action<RetentionChestsService::Win> onResponse) { return _onResponse = onResponse, *this; }
  Self& WithErrorHandler(Action<bool> onError) { return _onError = onError, *this; }
  void ResetCommand() { _isInvoked = false; }

 private:
  void InternalExecute() override;
  void OnAnswer(RetentionChestsService::Win win, std::shared_ptr<objectLogic::HttpAPIError> error);

  int _id = 0;
  Action<RetentionChestsService::Win> _onResponse;
  Action<bool> _onError;  // whether the server has answered
  bool _isInvoked = false;
};

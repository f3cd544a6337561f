// The player's pets on the device: what the server said last, the energy that runs down with the clock, and the events
// that all screens of the pets follow.
#pragma once

#include "core/BasicCommand.h"
#include "core/OfLogin.h"
#include "features/pets/PetsUtils.h"
#include "kit/Latest.h"
#include "player/balance/PrizeMessageService.h"
#include "player/balance/StockLedger.h"

namespace Vora::Pets {

class PetsService : public VoraSingleton<PetsService>, public IPrizeMessageSubscriber {
 public:
  static constexpr const char* TRICK_SOURCE = "petsTrick";

  Shared<UserPetData> SelectedPet;
  std::vector<Shared<UserPetData>> AllPets;
  int Cookies = 0, Juice = 0;
  Shared<TrickAndPerkData> ClientData, ClientDataNextLevel;
  Shared<TrickAndPerkData> PreviousClientData, PreviousClientDataNextLevel;  // before the last evolution
  bool ShouldSavePreviousMaxMins = true;  // not from an evolution until it has been shown
  float PreEvolutionMaxMinutes = 0;
  int DailyCookiesReward = 0;
  DateTime DailyCookiesRewardDate;
  std::vector<int> StoreItemIds;
  OfLogin<bool> IsReceivedDuringSession;  // a spin has unlocked the pets

  bool IsEnabled() const;
  bool IsActive() const;
  bool Initialized() const { return _dataInitialized && !AllPets.empty(); }
  bool ShouldDoOnboarding() const { return IsActive() && Initialized() && !SelectedPet && FirstUnlockedPet(); }
  Shared<UserPetData> FirstUnlockedPet() const;

  TimeSpan SelectedPetEnergyDuration() const;
  PetEnergyState SelectedPetState() const;
  bool IsCollectedDailyReward() const;
  std::int64_t GetFreeCookiesDuration() const;  // milliseconds to the next portion; -1 without a date
  const objectLogic::PetAttributesTexts* GetPetAttributesTexts() const;  // none: its kind has no design
  const objectLogic::PetsNotificationsDesign& GetPetsNotificationsDesign() const;
  bool IsJuiceOfUse() const;  // not once every pet has come to its last level

  void Initialize();
  void LookHowItStands(const Action<>& then = {});  // nothing else tells of what was done although its answer got lost
  void UpdateData(const AllPetsResponse& answer);
  void UpdateData(const SelectPetResponse& answer);
  void UpdateDailyCookieData(const CollectPetDailyRewardResponse& answer);
  void TakeCount(const objectLogic::Counted& treats, const convertableObjects& message);

  // The answer is stored also when the screen that asked has gone. The screen hears of it just before, and whether the
  // count changes: only then is there something to show.
  void UseCookie(const Action<bool>& onAnswer, const Action<>& onError);
  void UseJuice(const Action<bool>& onAnswer, const Action<>& onError);

  bool CanHandle(const PrizeMessage& message) override;
  void Handle(const PrizeMessage& message) override;

 private:
  void ForgetPets();
  void CreatePetsPodium();
  void CheckForPetsRestrictionReceived(const std::vector<std::string>& unlocked);
  void InitPetsFeature();
  void GetInitialDataFromServer();
  void CheckForPetsSideButton() const;

  void Store(const PetsResponse& answer, const Shared<UserPetData>& selected);
  void UpdateSelectedPetCalculatedTimes(std::optional<UtcTime> serverDate);
  void CheckPetsEvents(const Shared<UserPetData>& previous);
  void CheckPetEnergyRoutine();

  void OnPetRewardsNotification(std::shared_ptr<convertableObjects> push,
                                std::shared_ptr<objectLogic::SocketAPIerror> error);
  void PayUnshownTricks();

  bool _dataInitialized = false;
  Latest _latest;
  int _player = 0;
  Job _energyLoop;
  PetEnergyState _lastState = PetEnergyState::NONE;
  OfLogin<std::vector<PrizeMessage>> _waitingTricks;  // the next one's balance has them in it
};

inline PetsService& Service() {
  return PetsService::Instance();
}

// The pets' step in the lobby's chain.
class InitializePetsCommand : public BasicCommand<> {
  void InternalExecute() override;
  static void CheckForPetsOnBoarding();
};

}  // namespace Vora::Pets

// Puts the hunt's items on the symbols that the server names, and keeps their prizes for the gift pop-up.
#pragma once

#include "core/OfLogin.h"
#include "engine/motion/Job.h"
#include "engine/scene/Object.h"
#include "player/balance/PrizeMessageService.h"
#include "records/hunt/SlotHuntRecords.h"

class SlotHuntItemCollectible;
class SlotSymbol;
namespace objectLogic {
struct Slot;
struct SlotHuntSpinData;
}  // namespace objectLogic

// Its state has three lifetimes: the login data lasts until the next login, the reward tiers until
// the next machine, and the items with their cells until the next spin.
class SlotHuntService : public VoraSingleton<SlotHuntService>, public IPrizeMessageSubscriber {
 public:
  // Template names within the SLOT_HUNT package.
  static constexpr const char *INDICATOR = "SlotHuntIndicator", *SIDE_BUTTON = "SlotHunt_SideButton",
                              *COLLECTIBLE = "SlotHuntCollectible", *GIFTS_POPUP = "SlotHunt_CollectGiftsPopup";

  Shared<objectLogic::SlotHuntLoginData> SlotHuntLoginData;
  std::vector<objectLogic::ItemCollectibleSlotData> MobileSlotItemData;
  std::vector<objectLogic::SlotHuntAvailableRewardData> CurrentSlotRewardsData;  // of the open machine
  std::vector<Shared<objectLogic::Slot>> SlotHuntSlotsList;
  OfLogin<std::vector<PrizeMessage>> RewardedMessages;  // won, and not claimed yet
  // Chooses the pictures of the gift pop-up. It keeps its value until a later spin finds a
  // matching number.
  int CurrentItemsFound = 0;

  void Initialize();
  bool IsAvailable() const;
  void SetSlotHuntSlotsForService();
  void LoadSlotHuntBundle(const std::string& templateName, Action<Ref<Object>> onLoaded);

  void CreateSlotHuntItemCollectibleOnTargetSymbol(const Ref<SlotSymbol>& symbol, int row, int reelKey);
  // Null without an open machine or an entry for it. The pointer leads into MobileSlotItemData, so
  // it must not be kept across a login.
  const objectLogic::ItemCollectibleSlotData* GetAvailableItemCollectibleDataForCurrentSlot() const;

  bool CanHandle(const PrizeMessage& message) override;
  void Handle(const PrizeMessage& message) override;
  // True while a prize is unclaimed, whether or not a pop-up is on screen.
  bool AlreadyAddedPopup() { return !RewardedMessages->empty(); }
  void ClaimMessageRewards(std::vector<PrizeMessage> messages);
  void CheckForNeedToShowAdditionalPopup();

 private:
  void SetSlotHuntLoginData();
  void OnSlotObjectsReady();
  void AskForRewards(const Action<>& onFailed);
  void SetSlotHuntAvailableRewards(const objectLogic::SlotHuntGetRewardListForSlotResponse& answer);
  void OnSuppliedResults();
  void OnSpinDone();
  void CreateGiftsPopup();
  void ComeAfterLogin();

  Shared<objectLogic::SlotHuntSpinData> _currentSpinHuntLocationData;
  // Items of the running spin; they belong to their symbols and may vanish before the list is
  // cleared.
  std::vector<Ref<SlotHuntItemCollectible>> _currentItemList;
  // Refreshes the lobby's icons when the hunt ends; replaced with a new catalogue.
  Job _end;
};

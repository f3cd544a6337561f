/*
 * Takes a slot hunt from the login's data to the payment of its prizes. Opening a machine fetches
 * its reward tiers and adds a side button; a spin's answer names the cells that get an item, and
 * the end of the spin compares the number of items with the tiers. Prize messages wait in
 * RewardedMessages until the gift pop-up, or the closing of the machine, hands them back to
 * PrizeMessageService. Initialize has to come first, since events that it listens to drive the
 * later steps.
 */
#include "features/hunt/SlotHuntService.h"

#include "core/TimeLeft.h"
#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/basics/Clock.h"
#include "features/hunt/SlotHuntViews.h"
#include "kit/AskUntilAnswered.h"
#include "kit/BringTemplate.h"
#include "kit/ShouldDoService.h"
#include "kit/ShowUntilSeen.h"
#include "network/httpAPICommand.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/design/MachineCatalogue.h"
#include "records/inbox/Message.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "slots/tiles/LobbySlotIcons.h"

namespace {

// Names the pop-up both in the machine's queue and when it is shown after a login.
constexpr const char* PopupName = "SLOT_HUNT_COLLECT_GIFTS_POPUP";

bool MayShow() {
  return ShouldDoService::Instance().ShouldShowSlotHuntPopup();
}

}  // namespace

// The service listens for good: each step asks whether a hunt is on, and the next login may bring a new one.
void SlotHuntService::Initialize() {
  GameState::OnReceivedManagers.AddOnly(this, &SlotHuntService::SetSlotHuntLoginData);
  Slot::OnSlotObjectsReady.AddOnly(this, &SlotHuntService::OnSlotObjectsReady);
  Slot::OnSuppliedResults.AddOnly(this, &SlotHuntService::OnSuppliedResults);
  Slot::OnSpinBegin.AddOnly(this, [this](const SlotWinDataPtr&) {
    _currentItemList.clear();
    // The pointer also tells spins apart: a collectible whose template is still loading finds
    // another one here and is not added.
    _currentSpinHuntLocationData = nullptr;
  });
  Slot::OnDestroySlot.AddOnly(this, [this] {
    Slot::OnSpinDone.RemoveAllOf(this);
    // Outside a machine the gift pop-up cannot come, so prizes still waiting are paid as the
    // machine closes.
    ClaimMessageRewards(RewardedMessages);
  });
  VoraEventSystem::Instance().AboutToRelogin.AddListener({this, &SlotHuntService::ComeAfterLogin});
  // Leaves first, so that a repeated call does not subscribe the service twice.
  PrizeMessageService::Instance().Unsubscribe(this);
  PrizeMessageService::Instance().SubscribeForMessages(this);
  // The managers may have arrived before the service began to listen.
  SetSlotHuntLoginData();
}

// Without a user the data becomes null, and IsAvailable then answers false.
void SlotHuntService::SetSlotHuntLoginData() {
  SlotHuntLoginData = GameState::user ? GameState::user->slotsHuntData : nullptr;
  if (SlotHuntLoginData && SlotHuntLoginData->clientData)
    MobileSlotItemData = SlotHuntLoginData->clientData->mobileSlotItemData;
}

// An end date without a time zone is read as UTC. The hunt is already over at the very moment of
// endDate.
bool SlotHuntService::IsAvailable() const {
  return SlotHuntLoginData && SlotHuntLoginData->available &&
         SlotHuntLoginData->endDate.Utc(DateTime::Unmarked::IsUtc) > Clock::Utc();
}

void SlotHuntService::SetSlotHuntSlotsForService() {
  SetSlotHuntLoginData();  // of a later login, too
  // Comes before the return below, so that the timer of an earlier login also ends when no hunt
  // follows.
  _end.Kill();
  if (!IsAvailable() || !GameState::managerSlots) return;
  SlotHuntSlotsList = GameState::managerSlots->slots;
  // Works on a copy; the catalogue's own list keeps its machines.
  std::erase_if(SlotHuntSlotsList, [](auto& machine) { return !machine || !machine->isSlotInSlotsHunt; });
  log::logMsg(LogLevel::Log, "SlotHuntService: Received Eligible SlotHunt Slots Data");
  auto takeMarksAway = [] { LobbySlotIcons::Refresh(World::FindAll<LobbySlotIcon>(true)); };
  _end = OnDate(SlotHuntLoginData->endDate.Utc(DateTime::Unmarked::IsUtc), nullptr, takeMarksAway);
}

void SlotHuntService::LoadSlotHuntBundle(const std::string& templateName, Action<Ref<Object>> onLoaded) {
  BringTemplateFromPackage(AssetBundleControllerType::SLOT_HUNT, templateName, onLoaded,
                           {.notDownloaded = "SlotHuntService: Slot Hunt Bundle - Failed Attempt"});
}

// ---- In a machine

void SlotHuntService::OnSlotObjectsReady() {
  // Stands before the checks, so that a spin's items are also counted in a machine for which no
  // rewards are asked.
  Slot::OnSpinDone.AddOnly(this, [this](std::int64_t, std::int64_t) { OnSpinDone(); });
  // The tiers of the last machine must not be applied to this one while the answer is on its way.
  CurrentSlotRewardsData.clear();
  auto machine = Slot::instance;
  if (!MayShow() || !IsAvailable() || !machine || !machine->Settings ||
      machine->Settings->slotsHuntQualifiedBets.empty())
    return;
  AskUntilAnswered({machine.Get(), [this](Action<> onFailed) { AskForRewards(onFailed); }});
}

void SlotHuntService::AskForRewards(const Action<>& onFailed) {
  using Answer = objectLogic::SlotHuntGetRewardListForSlotResponse;
  // The machine is captured because the answer may come after it has closed; such an answer is
  // dropped. An error alone leads to onFailed.
  auto take = [=, this, machine = Slot::instance](std::shared_ptr<Answer> answer,
                                                  std::shared_ptr<objectLogic::HttpAPIError> error) {
    if (error) {
      log::Error("{0}: Exception Thrown In SlotHuntService - SetSlotHuntAvailableRewards() Method, ex -> {1}",
                 "SlotHuntService", error->ToString());
      onFailed();
    } else if (answer && machine) {
      SetSlotHuntAvailableRewards(*answer);
    }
  };
  auto body = std::make_shared<objectLogic::SlotHuntGetRewardListForSlotRequest>(Slot::instance->gameId);
  HttpProvider::PostData<Answer>(httpAPICommand::GET_SLOTS_HUNT_REWARD_LIST, body, http::requestType::Regular)
      ->onResult(take)
      ->Send();
}

void SlotHuntService::SetSlotHuntAvailableRewards(const objectLogic::SlotHuntGetRewardListForSlotResponse& answer) {
  // For a machine outside the hunt the tiers stay empty and no side button is made.
  if (!answer.isSlotInSlotsHunt) return;
  CurrentSlotRewardsData = answer.rewardList;
  // The tiers are stored before the button is loaded, as its widget reads them when it is set up.
  LoadSlotHuntBundle(SIDE_BUTTON, [this, machine = Slot::instance](Ref<Object> button) {
    auto bar = SideButtonsManager::Instance;
    if (!machine || !bar) return;
    bar->CreateSlotHuntSideButton(button);
    OnDate(SlotHuntLoginData->endDate.Utc(DateTime::Unmarked::IsUtc), machine.Get(),
           [bar] { bar->RemoveButton(SideButtonType::SlotHunt); });
  });
}

void SlotHuntService::OnSuppliedResults() {
  if (Slot::instance && Slot::instance->SpinResponse)
    _currentSpinHuntLocationData = Slot::instance->SpinResponse->slotsHuntItems;
}

// Called with one symbol and its cell. A cell with row 1 and col 3 puts an item on the symbol
// offered with row 1 and reelKey 3. The item becomes a child of the symbol, and both the symbol
// and the spin are checked again once the template is there.
void SlotHuntService::CreateSlotHuntItemCollectibleOnTargetSymbol(const Ref<SlotSymbol>& symbol, int row, int reelKey) {
  if (!_currentSpinHuntLocationData || !IsAvailable() || !MayShow()) return;
  for (auto& cell : _currentSpinHuntLocationData->coordinates) {
    if (cell.row != row || cell.col != reelKey) continue;
    LoadSlotHuntBundle(COLLECTIBLE, [this, symbol, spin = _currentSpinHuntLocationData](Ref<Object> item) {
      if (symbol && spin == _currentSpinHuntLocationData)
        _currentItemList.push_back(Object::Copy(item, symbol->GetObject())->Get<SlotHuntItemCollectible>());
    });
  }
}

// Game ids are text in the login's data, so the number is turned into text before the search.
const objectLogic::ItemCollectibleSlotData* SlotHuntService::GetAvailableItemCollectibleDataForCurrentSlot() const {
  if (!Slot::instance) return nullptr;
  auto look = std::ranges::find(MobileSlotItemData, std::to_string(Slot::instance->gameId),
                                &objectLogic::ItemCollectibleSlotData::gameId);
  return look == MobileSlotItemData.end() ? nullptr : &*look;
}

void SlotHuntService::OnSpinDone() {
  int found = static_cast<int>(_currentItemList.size());
  if (CurrentSlotRewardsData.empty() && found > 0)
    CurrentItemsFound = found;  // a gift may come before its tier is known
  if (!std::ranges::count(CurrentSlotRewardsData, found, &objectLogic::SlotHuntAvailableRewardData::amountOfHuntItems))
    return;
  CurrentItemsFound = found;
  auto bar = SideButtonsManager::Instance;
  auto button = bar ? bar->CheckForButton(SideButtonType::SlotHunt) : nullptr;
  double delay = 0;
  for (auto& item : _currentItemList) {
    // An item is destroyed when its symbol is disabled, so an entry may have become null.
    if (!item) continue;
    item->ActivateFlashAnimation();
    if (button) item->FlyTo(button->GetObject(), delay += 0.07);
  }
}

// ---- Its prizes

// Outside a machine no gift pop-up would come.
bool SlotHuntService::CanHandle(const PrizeMessage& message) {
  return message->couponSource == "slotsHuntSpin" && MayShow() && Slot::instance;
}

void SlotHuntService::Handle(const PrizeMessage& message) {
  log::logMsg(LogLevel::Log, Format("{0}: Received PrizeService Message From Coupon - {1} With GiftType - {2}",
                                    "SlotHuntService", message->couponSource, NameOf(message->giftType)));
  RewardedMessages->push_back(message);
  // Further messages join the list that the pop-up reads later; just the first one has to ask for
  // it.
  if (RewardedMessages->size() == 1) CreateGiftsPopup();
}

void SlotHuntService::CreateGiftsPopup() {
  LoadTemplateFromPackage(
      AssetBundleControllerType::SLOT_HUNT, GIFTS_POPUP,
      [this](Ref<Object> popup) {
        // While the template was loading, the machine may have closed and the prizes been paid; an
        // empty pop-up is not queued.
        if (AlreadyAddedPopup())
          SlotPendingPopups::Instance().AddPopup(
              SlotPendingPopups::MakePopup(PopupName, popup, SlotsPopupPriority::None));
      },
      [this] { ClaimMessageRewards(RewardedMessages); });
}

// An envelope comes with the login.
void SlotHuntService::ComeAfterLogin() {
  std::erase_if(*RewardedMessages, [](auto& message) { return message->EnvelopeData; });
  if (!AlreadyAddedPopup()) return;
  // The prizes travel inside the callback and are put back before the pop-up is made. With the
  // list empty meanwhile, a machine that closes during the relogin does not pay them.
  ShowAfterLogin(PopupName, [this, unclaimed = std::exchange(*RewardedMessages, {})] {
    *RewardedMessages = unclaimed;
    CreateGiftsPopup();
  });
}

// Takes a copy, because callers pass the very list from which the loop erases.
void SlotHuntService::ClaimMessageRewards(std::vector<PrizeMessage> messages) {
  for (auto& message : messages) {
    // A message that is no longer in the list has been claimed before; skipping it keeps a prize
    // from being paid twice.
    if (!std::erase(*RewardedMessages, message)) continue;
    // CanHandle looks for the plain source, so with this one the message is not taken in again
    // when it is handed back.
    message->couponSource = "slotsHuntSpin_handled";
    PrizeMessageService::Instance().HandleExternalMessage(message);
  }
}

// Prizes that found no room in the last pop-up, or came while it was open, get another one.
void SlotHuntService::CheckForNeedToShowAdditionalPopup() {
  if (AlreadyAddedPopup()) CreateGiftsPopup();
}

// The top bar's answers to the rooms below it, and the prizes that need no feature.
#include "core/OfLogin.h"
#include "core/log.h"
#include "network/Neighbours.h"
#include "player/balance/CoinLedger.h"
#include "player/balance/CollectCoins.h"
#include "player/balance/DoubleXPService.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "player/balance/StockLedger.h"
#include "player/balance/StoreBonusService.h"
#include "player/balance/UntoldPrizes.h"
#include "player/balance/header.h"
#include "records/Neighbours.h"
#include "records/PlayState.h"
#include "records/inbox/Message.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/sales/DynamicPopup.h"
#include "screens/Neighbours.h"
#include "shell/scenes/VoraSceneManager.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

namespace {

// Some name only what they add.
void PayCoins(const PrizeMessage& message, const Ref<Object>& from) {
  bool namesTotal = message->totalVoraCoins > 0 || !message->voraCoinsStr.empty();
  New<SetVoraCoinsCommand>()
      ->WithTotalVoraCoins(message->totalVoraCoins)
      .WithVoraCoinsStr(message->voraCoinsStr)
      .WithDeltaVoraCoins(namesTotal ? 0 : message->voraCoins)
      .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(from).WithTrackTransform().WithDeltaAmount(
          message->voraCoins))  // named also where the top bar has them already
      .Execute();
}

bool IsPrizeUp() {
  auto& shown = PopupManager::currentShownPopup;
  if (!shown || IsPassing(shown)) return false;
  bool isMachines = shown->PopupManagerType == PopupManagerType::Slots;  // it stays there
  return !isMachines || shown->SlotsPopupPriority == SlotsPopupPriority::BigWin;
}

// Claimed, it clears all that is up, so a prize is collected first.
void ShowVoucher(const Shared<objectLogic::Voucher>& voucher) {
  if (IsPrizeUp()) return void(After(1, nullptr, {PresentLogin::Get(), [voucher] { ShowVoucher(voucher); }}));
  PopupManager::ShowPopupByState(Popup::New()
                                     ->WithParent(neighbours::mainCanvas())
                                     ->WithPrefabResourcePath("Prefab/popups/VoucherPopup")
                                     ->WithData(voucher)
                                     ->WithNotification(PopupShowNotification::All)
                                     ->WithName("VOUCHER"),
                                 SHOW_POPUP_STATE::OPEN_IMMEDIATELY);
}

void GiveVoucher(const Shared<objectLogic::Voucher>& voucher) {
  if (!voucher) return;
  objectLogic::DynamicPopup::AddVoucherToUser(voucher);
  ShowVoucher(voucher);
}

// The reels may have stopped under a page that the player has opened.
bool HasMachineMoreToShow() {
  return std::ranges::any_of(PopupManager::PopupQueue(), [](auto& popup) { return AskerOf(popup) == Asker::Machine; });
}

// Nobody is taken out of a spin, a bonus game or a tournament, nor away from the news that have waited for its end.
void LeadToMachine(const std::string& id, bool hasWaited = false) {
  constexpr double NextFrame = 0.001;
  auto& shown = PopupManager::currentShownPopup;
  bool isNewsUp = shown && !IsPassing(shown) && !IsTappedFor(shown);
  bool areNewsLeft = hasWaited ? PopupManager::AnyPopupsLeft() : isNewsUp;
  auto& scenes = VoraSceneManager::Instance;
  bool isOpening = scenes && scenes->IsLoadingScreenSeen();  // a machine that has free spins begins them after that
  if (!isOpening && !IsMachineShowing() && !PlayState::isInSurvivorSlot && !areNewsLeft) {
    bool isFree = !HasMachineMoreToShow();
    if (IsPassing(shown)) PopupManager::CloseCurrentlyOpenedPopup();  // the page on which they were won
    if (isFree) return VoraSceneManager::MoveToSlot(id);
  }
  After(NextFrame, nullptr, {PresentLogin::Get(), [id] { LeadToMachine(id, true); }});
}

void PlayFreeSpins(const PrizeMessage& message, const Ref<Object>&) {
  if (!message->freeSpins || message->freeSpins->gameId <= 0)
    return log::Error("PrizeMessageService: Could not use free spins from inbox!");
  LeadToMachine(std::to_string(message->freeSpins->gameId));
}

void PlugPrizes() {
  using enum AvailablePrizes;
  constexpr auto Set = PrizeMessageService::SetPrize;
  Set(COINS, PayCoins);
  Set(COINSMULTI, PayCoins);
  Set(FREESPINS, PlayFreeSpins);
  Set(MULTIXP, [](auto& message, auto&) { DoubleXPService::Instance().Handle(message); });
  Set(VOUCHER, [](auto& message, auto&) { GiveVoucher(message->voucher); });
  Set(STORE_VOUCHER, [](auto& message, auto&) { GiveVoucher(message->storeVoucher); });
  Set(POPUP_VOUCHER, [](auto& message, auto&) { GiveVoucher(message->popupVoucher); });
}

void PayLevelReward(const Ref<Object>& from) {
  PayLevelBonus(New<PlayCoinFlyEffectCommand>()->WithFrom(from).WithRandom(1));
}

}  // namespace

void PlugBalance() {
  CoinLedger::Listen();
  StockLedger::Listen();
  UntoldPrizes::Watch();
  neighbours::onPopupsCleared.Add(&CoinLedger::ShowPrizes);
  PlugPrizes();
  neighbours::payLevelReward.Plug(PayLevelReward);
  neighbours::showNewStoreBonus.Plug([] { StoreBonusService::Instance().SetBonusStore(false); });
  neighbours::refreshTopBar.Plug([](const std::string& feature) {
    if (header::instance) header::instance->SetButtons(feature);
  });
  neighbours::returnToLobby.Plug([] {
    if (header::instance) header::instance->ReturnToLobby(true);
  });
}

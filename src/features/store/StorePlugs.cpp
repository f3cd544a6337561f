/*
 * Connects the store to the rest of the program. PlugStore fills the hooks through which other
 * code opens the store or asks for the bonus card, and adds listeners for delivered purchases, new
 * user data and cleared popups. The purchase listeners are called for each kind of delivery and
 * pick out their own. PlugStore has to run before these hooks are used.
 */
#include "core/TimeLeft.h"
#include "features/store/CoinStoreService.h"
#include "features/store/StoreCommands.h"
#include "features/store/StoreWidgets.h"
#include "features/store/classic/CoinsStoreController.h"
#include "features/store/modular/CoinStore_Modular.h"
#include "features/store/modular/StoreBonusScratchCard.h"
#include "player/balance/Neighbours.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/store/PiggyBank.h"
#include "selling/purchase/IAPManager.h"
#include "services/GameUtils.h"
#include "ui/Neighbours.h"

namespace {

void CloseStore() {
  // Either of the two store screens may be open, so both are looked for, and one that is not there
  // is skipped.
  if (auto& store = CoinStore_Modular::Instance) store->GetObject().Destroy();
  if (auto& store = UIlogic::CoinsStoreController::Instance) store->GetObject().Destroy();
}

void EmptyBoughtPiggy(PURCHASE_STATE kind, const IAPManager::Answer&) {
  if (kind != PURCHASE_STATE::PIGGY) return;
  // The flags are cleared before the neighbours are told, so that whoever listens already reads an
  // emptied bank.
  GameState::user->isMaxedOutPiggy = false;
  if (auto& bank = GameState::user->piggyBank) bank->isMaxOut = false;
  neighbours::onPiggyPurchase();
}

// The top bar tells of a scratch that was paid late. While the store is open, its card asks.
void FetchBoughtScratch(PURCHASE_STATE kind, const IAPManager::Answer&) {
  if (kind == PURCHASE_STATE::STORE_SCRATCH_BONUS && !World::FindFirst<StoreBonusScratchCard>())
    CoinStoreService::Instance().FetchBonusCard();
}

// The next purchase begins a new one. A full one is still paid.
void EmptyPunchCardInTime() {
  // The job is static because this runs again whenever user data arrives. The old timer is stopped
  // first, even if the new card has no end date.
  static Job end;
  end.Kill();
  auto card = GameState::user->punches;
  if (card && card->endDate)
    end = OnDate(card->endDate.Utc(DateTime::Unmarked::IsUtc), nullptr, [card] {
      // The card may have changed while the timer ran, so its end date and counter are read again.
      // With 5 needed, a counter of 3 goes to 0, while 5 is kept for payment.
      if (!card->endDate || card->counter >= PunchRow::Needed(card)) return;
      card->counter = 0;
      if (auto& store = UIlogic::CoinsStoreController::Instance) store->ResetPunchCards();
    });
}

}  // namespace

void PlugStore() {
  neighbours::openCoinStore.Plug([] { CoinStoreService::Instance().OpenStore(); });
  neighbours::askForStoreScratchBonus.Plug([] { CoinStoreService::Instance().FetchBonusCard(); });
  IAPManager::OnDelivered.Add(&EmptyBoughtPiggy);
  IAPManager::OnDelivered.Add(&FetchBoughtScratch);
  GameState::OnReceivedManagers.Add(&EmptyPunchCardInTime);
  neighbours::onPopupsCleared.Add(&CloseStore);

  GameUtils::SetAction(BtnActionType::OPEN_STORE, [](GameUtils::Data data) {
    // A button without data passes an empty offer type, which the command turns into its default.
    New<OpenStoreAtLocationCommand>()->With(data ? data->storeOfferType : std::nullopt).Execute();
  });
}

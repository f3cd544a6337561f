/*
 * Connects the sales to the rest of the game, and holds no rules of its own. Events of scenes,
 * pop-ups and payments lead to the triggers, hooks that other features call are given their sale
 * functions, and the kinds and lobby steps that sales look after are registered with ServerPopups.
 * It has to run before those events and hooks are used, since what fires earlier finds nothing
 * connected.
 */
#include "selling/purchase/IAPManager.h"
#include "selling/purchase/Neighbours.h"
#include "selling/sales/DynamicPopupManager.h"
#include "selling/sales/DynamicPopupTriggers.h"
#include "selling/sales/SaleCommands.h"
#include "selling/sales/ServerPopups.h"
#include "shell/scenes/Neighbours.h"
#include "shell/scenes/VoraSceneManager.h"
#include "shell/startup/Neighbours.h"
#include "slots/engine/Neighbours.h"
#include "slots/engine/controls/Neighbours.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"

using objectLogic::SalePopup;
using Triggers = DynamicPopupTriggers;

namespace {

void PlugTriggers() {
  using enum EXCITMENT_POPUP_STATE;
  DynamicPopupManager::OnInitialized.Add(&Triggers::StartCounting);
  PopupManager::OnPopupDataCreated.Add(&Triggers::OnShown);
  VoraSceneManager::OnFinishedLoadingScene.Add(&Triggers::GreetInLobby);
  VoraSceneManager::MovedScene.Add([](auto&) { Triggers::BringWhatIsHeld(); });
  neighbours::showBackToLobbySale.Plug(&Triggers::ShowBackToLobbySale);
  neighbours::showAlmostOutOfCoins.Plug(&Triggers::ShowAlmostOutOfCoins);
  neighbours::showOutOfCoinsPopup.Plug(&Triggers::ShowOutOfCoinsPopup);
  neighbours::showEnterGameSale.Plug([](int) { Triggers::showExcitmentSale(ENTER_GAME); });
  // A win of any kind other than AfterFreeSpins brings the ordinary big win sale.
  neighbours::onBigWinClosed.Add([](BigWinKind kind, int) {
    Triggers::showExcitmentSale(kind == BigWinKind::AfterFreeSpins ? BIG_WIN_AFTER_FREE_SPINS : BIG_WIN);
  });
}

// Whatever was bought may have won one.
void OfferWheelOfPayments(PaymentStatus status, const IAPManager::Answer&) {
  if (status == PaymentStatus::succeded) New<CheckForWheelOfPaymentsCommand>()->Execute();
}

// The order of these lines doesn't matter: kinds and steps are kept by their key, and setting one
// again replaces it. Steps of other features are left out here.
void PlugLobbyChain() {
  ServerPopups::SetKind<objectLogic::GeneralPopupObject>(PopupKind::general, &Triggers::OpenGeneralPopup);
  // This kind and clubleft hold the same record, so the flag is what tells OpenSale which of them
  // it opens.
  ServerPopups::SetKind<SalePopup>(PopupKind::coinsMultiple, [](SalePtr sale) { Triggers::OpenSale(sale, false); });
  ServerPopups::SetKind<SalePopup>(PopupKind::clubleft, [](SalePtr sale) { Triggers::OpenSale(sale, true); });
  ServerPopups::SetLobbyStep(LobbyStep::WheelOfFortune, [] { Triggers::checkForWof(false); });
  ServerPopups::SetLobbyStep(LobbyStep::WheelOfPayments, [] { New<CheckForWheelOfPaymentsCommand>()->Execute(); });
  ServerPopups::SetLobbyStep(LobbyStep::PunchCard, &Triggers::checkForPunchesCard);
  ServerPopups::SetLobbyStep(LobbyStep::ShowPopups, [] { PopupManager::showPopups(); });
  ServerPopups::SetLobbyStep(LobbyStep::ForgetChampionOfTheDay, &Triggers::ForgetChampionOfTheDay);
}

}  // namespace

void PlugSales() {
  neighbours::initDynamicPopup.Plug(&DynamicPopupManager::InitDynamicPopup);
  // The type is checked as well as the record, because a clubleft pop-up is a SalePopup too. Data
  // of another sort gives false.
  neighbours::isCoinsMultipleSale.Plug([](const AnyData& data) {
    auto sale = data.As<SalePopup>();
    return sale && sale->type == PopupKind::coinsMultiple;
  });
  neighbours::bringBought.Plug(&Triggers::BringBought);
  IAPManager::OnPaymentResponds.Add(&OfferWheelOfPayments);
  PlugTriggers();
  PlugLobbyChain();
}

// The server says which pop-ups there are, the game when they come up: here is a trigger for each such moment. Most
// fetch what their list names, and show what comes back.
#pragma once

#include "records/sales/DynamicPopup.h"
#include "records/store/PurchaseRecords.h"
#include "selling/sales/SaleNames.h"
#include "ui/Popup.h"

enum class EXCITMENT_POPUP_STATE { ENTER_GAME = 1, BIG_WIN, BIG_WIN_AFTER_FREE_SPINS };

class DynamicPopupTriggers {
 public:
  static constexpr const char* FacebookPreference = "fbIncentivePopup";

  static void StartCounting();  // anew, with each login

  // ---- The lobby
  static void showLobbySales();   // and then the lobby's chain: see LobbyStep
  static void GreetInLobby();     // with what has come of them, once the lobby can be seen
  static void BringWhatIsHeld();  // on each way home: won or paid for, but not used yet
  static void BringBought(PURCHASE_STATE kind);
  static void ShowBackToLobbySale();
  static void ShowHourlyBonusPopup();
  static bool showSalepPopup(SHOW_POPUP_STATE showState);  // false: the top bar has no hot sale
  static Shared<objectLogic::CoinsMultiPopupTimer> TimerOfHotSale();

  // ---- Machines
  static void showExcitmentSale(EXCITMENT_POPUP_STATE state);
  static void ShowAlmostOutOfCoins();
  static void ShowOutOfCoinsPopup();

  // ---- Features
  static void ShowEnvelopeExcitementSale();  // the last envelope was opened
  static bool HasInfiSale();                 // one that this player can have
  static void RefreshInfiSale();             // it came with the login, before the vouchers that the player has by now
  static PopupPtr ShowInfiSale();            // over the infinite challenges; none when there is none

  // ---- Steps of the lobby's chain
  static void checkForWof(bool showPopup);
  static void checkForPunchesCard();
  static void CheckForPendingEnvelope();
  static void ForgetChampionOfTheDay();

  // ---- Openers of the lobby's kinds
  static void OpenGeneralPopup(const Shared<objectLogic::GeneralPopupObject>& popup);
  static void OpenSale(const SalePtr& sale, bool isForClubLeft);
  static void OnShown(UIlogic::PopupBase& popup);

 private:
  static void checkForFacebookConnectPopup();
  static void HandlePopups(objectLogic::DynamicPopup::Popups popups);
  static void dynamicPopupEnd();
  static void DrawExcitementSale(EXCITMENT_POPUP_STATE state);
};

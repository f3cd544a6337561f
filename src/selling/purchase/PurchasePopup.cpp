/*
 * Shows one purchase from the wait for its answer until the player leaves the summary or message.
 * initPopup either gets something already bought and shows it, or starts a wait with a time limit.
 * UpdateStatus then picks by state: the summary, a text, or closing at once for a feature that
 * shows its own goods. Prize messages that come meanwhile are held, and DestroyPopup hands them on
 * and runs what was waiting for the pop-up to go.
 */
#include "selling/purchase/PurchasePopup.h"

#include "core/VoraEventSystem.h"
#include "engine/content/Describe.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "kit/ShowUntilSeen.h"
#include "records/User.h"
#include "records/inbox/Message.h"
#include "records/prizes/AvailablePrizes.h"
#include "selling/purchase/PurchaseSummary.h"
#include "shell/startup/GameManager.h"
#include "ui/PopupManager.h"

REGISTER_COMPONENT(PurchasePopup);

// With no pop-up up, the action runs at once, before this returns.
void PurchasePopup::WhenGone(Action<> action) {
  _onScreen ? _onScreen->_onGone.Add(std::move(action)) : action();
}

bool PurchasePopup::TellsToWait() {
  return _onScreen && (_onScreen->IsPending() || _onScreen->_state == PURCHASE_STATE::RESTORE);
}

void PurchasePopup::initPopup(const AnyData& data) {
  _onScreen = this;
  ErrorText->GetObject().SetActive(false);
  Button->GetObject().SetActive(false);
  Button->OnPress.Add(this, &PurchasePopup::OnExit);
  PrizeMessageService::Instance().SubscribeForMessages(this);  // a prize may come before the answer that it belongs to
  if (auto bought = data.As<Bought>()) return ShowSummary(*bought);
  WaitForAnswer();
}

// Starts the limit afresh; the old timer is killed, so that it can't end the new wait early.
void PurchasePopup::WaitForAnswer() {
  waitingTimeout.Kill();
  waitingTimeout = After(TimeLimit, this, {this, &PurchasePopup::OnTimeOut});
}

// Ends only the waiting: the player reads that the items will come, and a later UpdateStatus can
// still replace that text.
void PurchasePopup::OnTimeOut() {
  DialogResponse(false);
  UpdateStatus(PURCHASE_STATE::PENDING);
}

void PurchasePopup::UpdateStatus(PURCHASE_STATE state, const RewardSummary& rewards, Action<> onExit,
                                 const std::string& totalWin) {
  using enum PURCHASE_STATE;
  // So a restore that gets no answer runs into the time limit and ends as PENDING.
  if (state != RESTORE) waitingTimeout.Kill();  // that one is a wait, too
  OnExitBtn = std::move(onExit);
  _state = state;
  GameManager::BlockPauseTimeOut = false;
  switch (state) {
    case SUCCESS:
    case STOREPRIZE:
      PopupManager::RemoveSalePopups();
      return ShowSummary({rewards, totalWin});
    case VALIDATE_ERROR:
      return ShowMessage(
          "There was a problem validating your purchase.\nPlease send us a message through the 'Contact Us' form in "
          "the Settings menu.");
    case GENERAL_ERROR:
    case BLOCKED:
      return ShowMessage("An error has occurred. Please try again later.");
    case RESTORE:
      return ShowText("Please wait while we are restoring your last purchase.");
    case PENDING:
      return ShowMessage("Your Purchase is pending.\nYou’ll receive the items upon Approval.");
    case CONNECTION_ERROR:
      return ShowMessage(
          "There was a problem connecting to the store. Please try again in order to complete your purchase.");
    default:  // the feature shows what it has sold
      // Copied, since the member may go with the pop-up. The action runs after the closing, so
      // what it opens doesn't meet this pop-up.
      auto exit = OnExitBtn;
      DestroyPopup();
      exit();
  }
}

void PurchasePopup::ShowSummary(const Bought& bought) {
  PurchasePopupObject->SetActive(false);
  PurchaseSummary->ShowPurchaseSummary(bought.rewards, {this, &PurchasePopup::OnExit}, bought.totalWin);
  // From here on OnExit answers the dialog with true; after a mere message it answers false.
  isPurchaseSuccess = true;
  VoraEventSystem::Instance().AboutToRelogin.AddListener({this, [this, bought] { ComeAfterLogin(bought); }});
}

// The new login has counted its VIP points.
void PurchasePopup::ComeAfterLogin(const Bought& bought) {
  // Rewards that were collected aren't shown a second time.
  if (PurchaseSummary->IsCollected()) return;
  // Takes copies and not the pop-up itself, which may be gone by the time this runs.
  ShowAfterLogin(PopupData->PopupName, [request = PopupData, bought] {
    auto again = bought;
    // The first figure stays and the second becomes the user's present total: {50, 1200} turns
    // into {50, 1300} if the login brought 1300. It is read only when this runs, so it is the new
    // one.
    if (auto points = again.rewards.find(Rewards::VipPoints); points != again.rewards.end())
      points->second = {points->second.at(0), GameState::user->level->vipPoints};
    PopupManager::ShowPopupByState(request->WithData(again), SHOW_POPUP_STATE::ADD_AND_SHOW);
  });
}

void PurchasePopup::ShowText(const char* text) {
  TextContainer->SetActive(false);
  ErrorText->Set(text);
  ErrorText->GetObject().SetActive(true);
}

// Adds the button to the text. ShowText alone, as for a restore, leaves the player none to press.
void PurchasePopup::ShowMessage(const char* text) {
  ShowText(text);
  _waitingSign->SetActive(false);
  _troubleSign->SetActive(true);
  PurchaseButtonText->Set("OK");
  Button->GetObject().SetActive(true);
}

void PurchasePopup::OnExit() {
  auto exit = OnExitBtn;
  DialogResponse(isPurchaseSuccess);
  exit();
  PopupBase::OnExit();
}

void PurchasePopup::DestroyPopup() {
  // A newer pop-up may have put itself here in initPopup; it must not be wiped out by the end of
  // an older one.
  if (_onScreen == Ref(this)) _onScreen = {};
  PrizeMessageService::Instance().Unsubscribe(this);
  // While the game shuts down, neither the held messages nor the waiting actions are run.
  if (World::IsRunning()) {
    // The list is emptied before the first message is handed on, so that closing again can't
    // deliver any twice.
    for (auto& message : std::exchange(_handledMessagesList, {}))
      PrizeMessageService::Instance().HandleExternalMessage(message);
    std::exchange(_onGone, {})();
  }
  PopupBase::DestroyPopup();
}

// Claims the prizes that belong to a purchase. Envelopes are left to others whatever their source.
// From BUY_STORE_PRIZE all else is taken but the two team prizes, which HandleStorePrize keeps out
// of the summary as well. Otherwise the source has to match one of the list letter for letter.
bool PurchasePopup::CanHandle(const PrizeMessage& message) {
  using enum AvailablePrizes;
  auto type = message->giftType;
  if (type == ENVELOPE || type == ENVELOPE_PACKAGE) return false;
  if (message->couponSource == PrizeMessageService::BUY_STORE_PRIZE)
    return type != TEAMS_TICKET_UPGRADE && type != TEAMS_PREMIUM_PASS;
  constexpr std::string_view Sources[] = {"storePurchase", PrizeMessageService::SALE_PURCHASE, "endlessSale",
                                          "scratchCardUpgrade"};
  return std::ranges::count(Sources, message->couponSource) > 0;
}

/*
 * Lets a player restart the season's pass: the controller decides whether that is possible and
 * sends the request, and the pop-up merely turns a button press into a yes or no. While a request
 * runs, _isRenewing makes RenewAvailable answer no; both outcomes clear it through the same
 * action.
 */
#include "features/season/offers/PassRenewal.h"

#include "engine/content/Describe.h"
#include "kit/Collect.h"
#include "kit/PlayerWaits.h"
#include "network/httpAPICommand.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/player/PlayerSwitches.h"

REGISTER_COMPONENT(MissionRoyale_RenewPassController);
REGISTER_COMPONENT(RenewMissionsPassPopup);

bool MissionRoyale_RenewPassController::RenewAvailable() {
  auto& user = GameState::user;
  // The switch is only ever added, so a later user record without it does not take the feature
  // away again. The chain stops at the first missing record.
  _featureEnabled |= user && user->enableBySwitch && user->enableBySwitch->restartVoraPass;
  return _featureEnabled && !_isRenewing && MissionsRoyaleListener::Instance->isRenewAvailable();
}

void MissionRoyale_RenewPassController::RenewVoraPass(Action<const SeasonState&> onRenewed) {
  _isRenewing = true;
  Action<> end(this, [this] { _isRenewing = false; });
  Collect<objectLogic::MissionsRoyaleData>(
      {.endpoint = httpAPICommand::RESTART_VORA_PASS,
       .pay = [](auto state) { MissionsRoyaleListener::Instance->RequestUpdatedData(state); },
       .onCollected =
           [=, wait = PlayerWaits()](auto state) {
             // Ends the renewal before the callback runs, so code there that asks RenewAvailable
             // is not refused because of this request.
             end();
             onRenewed(state);
           },
       .onFailed =
           [end] {
             end();
             MissionsRoyaleListener::Instance->SeeWhetherRefused(
                 [](auto& state) { return state.isSeasonResetAvailable; });
           }});
}

void RenewMissionsPassPopup::initPopup(const AnyData&) {
  animator->SetTrigger(START);
  renewButton->OnPress.Add(this, [this] { SendResponseAndClose(true); });
  closeButton->OnPress.Add(this, [this] { SendResponseAndClose(false); });
}

void RenewMissionsPassPopup::SendResponseAndClose(bool renews) {
  // Disabled first, so that one answer is given even if the other button is tapped during the
  // outro.
  SetButtonsInteractable({renewButton, closeButton}, false);
  DialogResponse(renews);
  ClosePopup();
}

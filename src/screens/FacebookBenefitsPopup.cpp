/*
 * Offers guests a login with their social account, and goes at once if the user has a facebookID
 * or the animator is missing. Both buttons end in CloseWithOutro, which destroys the pop-up after
 * its outro. The connect button starts the login first and uses no result of it.
 */
#include "screens/FacebookBenefitsPopup.h"

#include "engine/content/Describe.h"
#include "records/GameState.h"
#include "records/User.h"
#include "screens/Neighbours.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(FacebookBenefitsPopup);

void FacebookBenefitsPopup::initPopup(const AnyData&) {
  bool isLinked = GameState::user && !GameState::user->facebookID.empty();
  if (isLinked || !_popupAnimator) return DestroyPopup();
  InitButtons();
  _popupAnimator->SetTrigger(START);
}

void FacebookBenefitsPopup::InitButtons() {
  // Cleared first, so that a repeated initPopup does not make one press count twice.
  _closeButton->OnPress.RemoveAll();
  _closeButton->OnPress.Add(this, &FacebookBenefitsPopup::OnCloseButtonClicked);
  _facebookConnectButton->OnPress.RemoveAll();
  _facebookConnectButton->OnPress.Add(this, &FacebookBenefitsPopup::OnFacebookConnectButtonClicked);
}

void FacebookBenefitsPopup::OnFacebookConnectButtonClicked() {
  // Disabled before the login starts, so that a second tap cannot start another.
  _facebookConnectButton->SetInteractable(false);
  Utils::DoPressAnimation(_facebookConnectButton);
  neighbours::logInWithSocialNetwork();
  CloseWithOutro();
}

void FacebookBenefitsPopup::OnCloseButtonClicked() {
  _closeButton->SetInteractable(false);
  Utils::DoPressAnimation(_closeButton);
  CloseWithOutro();
}

void FacebookBenefitsPopup::CloseWithOutro() {
  DestroyAfterOutro(_popupAnimator, "Popup_ScaleUpWithRotation_Outro");
}

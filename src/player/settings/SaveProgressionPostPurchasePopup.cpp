/*
 * Offers a guest to connect an account after a purchase. The command drops the offer for a
 * connected player or one who declined today, and puts it off while a slot is open. GoOnInLobby,
 * called on scene changes, runs the check again when one was put off. In the popup, the login
 * buttons start a connection, and closing it stores the day as declined.
 */
#include "player/settings/SaveProgressionPostPurchasePopup.h"

#include "core/OfLogin.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "kit/OnePress.h"
#include "kit/OpenPopupCommand.h"
#include "kit/TourOfTheDay.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "services/DeviceInfo.h"
#include "shell/startup/InitScript.h"

REGISTER_COMPONENT(SaveProgressionPostPurchasePopup);

namespace {

// Connecting begins a new login, which would take the player out of his machine.
OfLogin<bool> waitsForLobby;

constexpr const char* Declined = "SAVE_PROGRESSION_DECLINED";  // on that day: who buys more isn't asked each time

}  // namespace

// After all that comes up in the lobby by itself.
void CheckForSaveProgressionPostPurchasePopupCommand::GoOnInLobby(const std::string&) {
  // The flag is read after the two seconds, not before, so it reflects what has happened
  // meanwhile. If the player is back in a slot by then, InternalExecute sets it again and the
  // offer goes on waiting.
  After(2, nullptr, [] {
    if (*waitsForLobby) New<CheckForSaveProgressionPostPurchasePopupCommand>()->Execute();
  });
}

CheckForSaveProgressionPostPurchasePopupCommand& CheckForSaveProgressionPostPurchasePopupCommand::WithPopupOpenState(
    SHOW_POPUP_STATE state) {
  // Holds for this command alone: one that GoOnInLobby makes later starts with ADD_AND_SHOW.
  _showPopupState = state;
  return *this;
}

void CheckForSaveProgressionPostPurchasePopupCommand::InternalExecute() {
  // Either id is enough to count as connected.
  if (!GameState::user->facebookID.empty() || !GameState::user->appleID.empty()) return;
  if (Preferences::GetText(Declined) == Today()) return;
  *waitsForLobby = ShownScene::IsSlot();
  // The flag was just set to whether a slot is shown, so getting past this line has also cleared
  // it and a later scene change won't ask again.
  if (*waitsForLobby) return;
  constexpr auto Package = AssetBundleControllerType::SAVE_PROGRESSION_POPUP;
  // Behind all that the purchase has brought: connecting begins a new login, which empties the queue.
  OpenPopupFromPackage({Package, "SaveProgressionPostPurchasePopup",
                        Popup::New()
                            ->WithName("SAVE_PROGRESSION_POST_PURCHASE_POPUP")
                            ->WithBundleType(Package)
                            ->WithPriority(SlotsPopupPriority::DynamicVideoPopup)},
                       _showPopupState);
}

void SaveProgressionPostPurchasePopup::initPopup(const AnyData&) {
  using enum FACEBOOK_LOGIN_TYPE_ENUM;
  _popupAnimator->SetTrigger(START);
  _appleLoginButton->GetObject().SetActive(Utils::IsIOS());
  CloseAfter(_appleLoginButton, [] { InitScript::Instance->SetLoginType(LoginPref::APPLE, CONNECT_DIRECT); });
  CloseAfter(_socialLoginButton,
             [] { InitScript::Instance->SetLoginType(LoginPref::FACEBOOK, CHECK_USER_ALREADY_EXIST); });
  // The day is stored by the close button alone; a player who chose to connect is not marked as
  // having declined.
  CloseAfter(_closeButton, [] { Preferences::SetText(Declined, Today()); });
}

void SaveProgressionPostPurchasePopup::CloseAfter(const Ref<Button>& button, Action<> deed) {
  // The deed comes first and the closing after it, in the same press.
  OnOnePress(button, this, [this, deed] {
    deed();
    ClosePopup();
  });
}

void SaveProgressionPostPurchasePopup::ClosePopup() {
  // Locks the buttons while the outro plays, so that a second choice can't follow the first. A
  // button may be missing from the layout, hence the check.
  for (const auto& button : {_appleLoginButton, _googleLoginButton, _socialLoginButton, _closeButton})
    if (button) button->SetInteractable(false);
  DestroyAfterOutro(_popupAnimator, "Popup_ScaleUpWithRotation_Outro");
}

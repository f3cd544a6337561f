/*
 * Asks the player, on the way into a machine, whether to play the regular or the high rollers'
 * game, or offers the sale that unlocks the latter. The command gathers the design, the machine's
 * picture and the two callbacks into the popup's data and has the popup shown. The popup checks
 * that the visit is still on, sets up its buttons and follows the player's club from frame to
 * frame. A choice calls back and closes it, closing releases the machine, and the unlock button
 * runs a chain of request, validation and sale popup on top.
 */
#include "features/high_rollers/PickSlot_HighRollersPopup.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/platform/Preferences.h"
#include "kit/Collect.h"
#include "network/ConnectionWarnings.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/design/FeatureDesigns.h"
#include "records/design/ManagerDesignUnity.h"
#include "screens/ConnectionPopups.h"
#include "selling/sales/DynamicPopupManager.h"
#include "shell/packages/CacheManager.h"
#include "shell/scenes/ReferencerProvider.h"
#include "slots/engine/Slot.h"
#include "ui/PopupManager.h"

using objectLogic::ManagerDesignUnity;
using Vora::Clubs::ClubType;

// NONE covers both a missing user and a user without a club, so callers can compare without null
// checks.
ClubType PlayersClub() {
  return GameState::user && GameState::user->club ? GameState::user->club->clubEnum() : ClubType::NONE;
}

// Each early way out answers the callback with false, so the caller is not left waiting for a
// popup that will not come.
void OpenHighRollersPopupCommand::InternalExecute() {
  constexpr const char* Name = "HIGH_ROLLERS_LOUNGE_POPUP";
  if (PopupManager::CheckForPopupCountByName(Name) > 0) return _callback(false);  // of two machines, the later counts
  auto design = ManagerDesignUnity::Current().highRollerLoungePopupDesign;
  if (!design) {
    log::Error("{0} - Error creating HighRollersLoungePopupData {1}", ClassName(*this), "without its design");
    return _callback(false);
  }

  // The callback is copied into both lambdas, because the popup may be answered long after this
  // command has finished. False means the regular game, true the high rollers' one.
  auto data = std::make_shared<HighRollersLoungePopupData>(
      HighRollersLoungePopupData{.unlockPopupId = design->unlockPopupId,
                                 .slotSprite = _slotSprite,
                                 .regularCallback = [goOn = _callback] { goOn(false); },
                                 .highRollerCallback = [goOn = _callback] { goOn(true); }});
  // The popup's close button responds with true, and only then are the machine packages considered
  // for unloading. After a choice to play they are still needed.
  auto releaseMachine = [](bool isCancelled) {
    auto cache = ReferencerProvider::GetMonoRefByType<CacheManager>(Mono_References::CacheManager);
    if (isCancelled && cache) cache->CheckUnloadAllSlotBundle("lobby");
  };
  PopupManager::ShowPopupByState(
      Popup::New()
          ->WithName(Name)
          ->WithPrefabResourcePath("HighRollersLoungePopup/Prefabs/PickSlot_HighRollersPopup")
          ->WithData(data)
          ->WithNotification(PopupShowNotification::All)
          ->WithDialogResponse(releaseMachine),
      SHOW_POPUP_STATE::SHOW_POPUPS);
}

namespace Features::HighRollersLoungePopup::Scripts {

constexpr const char* HIGH_ROLLER_POPUP_PLAYER_PREFS_OVERRIDE_KEY = Slot::HIGH_ROLLER_OVERRIDE_KEY;

REGISTER_COMPONENT(PickSlot_HighRollersPopup);

void PickSlot_HighRollersPopup::initPopup(const AnyData& data) {
  // Cleared before anything else, so that a choice made for an earlier machine cannot carry over
  // to this one.
  Preferences::Delete(HIGH_ROLLER_POPUP_PLAYER_PREFS_OVERRIDE_KEY);
  if (auto given = data.As<HighRollersLoungePopupData>()) return InitializePopup(*given);
  log::Error("{0} - Wrong popup data", ClassName(*this));
  DestroyPopup();
}

void PickSlot_HighRollersPopup::InitializePopup(const HighRollersLoungePopupData& data) {
  _visit = data.visit;
  if (_visit.IsOver()) return DestroyPopup();  // it has waited, and the player has entered another machine
  // Without the id the unlock button would have nothing to open, so the player goes on to the
  // regular game instead of being held up.
  if (data.unlockPopupId.empty()) {
    log::Error("{0} - Error initializing popup. {1}", ClassName(*this),
               "Popup config did not include unlock popup id!");
    data.regularCallback();
    return DestroyPopup();
  }
  SetSlotImage(data.slotSprite);
  ToggleLockMode();
  SetupButtons(data);
  Get<Animator>()->SetTrigger(START);
}

// Another finger may have chosen another machine just as the question came up, and the way into the club may be paid
// for long after its sale has gone.
void PickSlot_HighRollersPopup::OnFrame() {
  if (_visit.IsOver()) return ClosePopup();
  ToggleLockMode();
}

void PickSlot_HighRollersPopup::SetSlotImage(const SpritePtr& slotSprite) {
  _regularButtonGlass->SetSprite(slotSprite);
  _highRollerButtonGlass->SetSprite(slotSprite);
}

void PickSlot_HighRollersPopup::SetupButtons(const HighRollersLoungePopupData& data) {
  // Wraps every button in the same steps: ignore a press for a visit that is over, switch all four
  // buttons off, then act. Switching off must come before the deed, since a deed that fails at
  // once switches them on again, and the reverse order would leave them dead.
  auto onPress = [this](const Ref<Button>& button, Action<> deed) {
    button->OnPress.Add(this, [this, deed] {
      if (_visit.IsOver()) return;  // this machine's package has gone
      ToggleButtonsInteractible(false);
      deed();
    });
  };
  // The data is captured by value, as the reference given to this method does not last until the
  // press.
  onPress(_playRegularContainerButton, [this, data] {
    data.regularCallback();
    ClosePopup();
  });
  onPress(_playHighRollerContainerButton, [this, data] {
    // Written before the callback, because whoever goes on from there may read the preference
    // rather than the bool.
    Preferences::SetInt(HIGH_ROLLER_POPUP_PLAYER_PREFS_OVERRIDE_KEY, 1);
    data.highRollerCallback();
    ClosePopup();
  });
  // The one button that leaves the popup open: the question is still waiting when the sale has
  // ended.
  onPress(_unlockContainerButton, [this, data] { OpenSalePopup(data.unlockPopupId); });
  // Neither callback is called, so the machine is not entered. The response of true is what lets
  // its package go.
  onPress(_closeButton, [this] {
    DialogResponse(true);
    ClosePopup();
  });
}

void PickSlot_HighRollersPopup::ToggleButtonsInteractible(bool state) {
  SetButtonsInteractable(
      {_playRegularContainerButton, _playHighRollerContainerButton, _unlockContainerButton, _closeButton}, state);
}

// Lower clubs are never asked.
void PickSlot_HighRollersPopup::ToggleLockMode() {
  // Goes by this one club exactly; any other value, NONE included, shows the unlocked side. One of
  // the two sides is visible at a time.
  bool isLocked = PlayersClub() == ClubType::BILLIONAIRE;
  _lockedUI->SetActive(isLocked);
  _unlockedUI->SetActive(!isLocked);
}

// ---- The sale that unlocks

// When there is none, the log says why.
static SalePtr SaleIn(const SaleService::Answer& answer, const SaleService::Failure& error) {
  // Logs the reason and returns an empty pointer, so each check below can leave in one line.
  auto none = [](LogLevel level, const char* complaint, const std::string& failure = "") {
    log::logMsg(level, Format(complaint, "PickSlot_HighRollersPopup", failure));
    return SalePtr();
  };
  // The failure is tested before the answer is looked at. An empty list is an ordinary outcome and
  // is logged at a lower level than a failure or a popup of the wrong kind.
  if (error) return none(LogLevel::Error, "{0}: popup error - {1}", error->ToString());
  if (!answer || answer->popups.empty())
    return none(LogLevel::Log, "{0} - The list of popups from the server is null or empty");
  auto sale = answer->GetResponse<objectLogic::SalePopup>(0);
  return sale ? sale : none(LogLevel::Error, "{0}: popup is not SalePopup");
}

// Asks for the sale by its id, then has it validated before it is shown. The buttons are off all
// this time, so each path that ends without a sale popup must switch them on again.
void PickSlot_HighRollersPopup::OpenSalePopup(const std::string& popupId) {
  auto validate = [this](SaleService::Answer answer, SaleService::Failure error) {
    auto sale = SaleIn(answer, error);
    if (sale) return DynamicPopupManager::ValidatePopup(sale, {this, [this](auto, SalePtr valid) { ShowSale(valid); }});
    ToggleButtonsInteractible(true);
    // A failed request is reported as a connection problem; an answer without a usable sale is
    // reported as a refusal.
    error ? http::TellOfLostConnection() : UIlogic::TellOfRefusal();
  };
  SaleService::Instance().GetMultiPopup(objectLogic::GetMultiPopupRequest({popupId}, "mini_game"), {this, validate});
}

// A null sale means that validation gave none. It takes the same way out as a popup that could not
// be opened: buttons on, and a message.
void PickSlot_HighRollersPopup::ShowSale(const SalePtr& sale) {
  auto request = sale ? DynamicPopupManager::RequestShowDynamicPopup(sale, PopupManagerType::General,
                                                                     SHOW_POPUP_STATE::OPEN_IMMEDIATELY)
                      : nullptr;
  if (!request || !request->script) {
    ToggleButtonsInteractible(true);
    return UIlogic::TellOfRefusal();
  }
  // Runs however the sale ended. If the player's club has changed by then, OnFrame shows the
  // unlocked side by itself.
  request->script->OnPopupEnd.Add(this, [this](auto&, auto&) { ToggleButtonsInteractible(true); });
}

}  // namespace Features::HighRollersLoungePopup::Scripts

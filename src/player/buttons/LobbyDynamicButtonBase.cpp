/*
 * Applies the server's design to a lobby button and runs its badge, countdown and press. BindData
 * stores the entry, and from then on SetTimer and SetNotification show something when both the
 * caller and the entry agree; before a binding the caller alone decides. Presses go through the
 * single handler that setBtn installs: it runs the locked hint, or else raises OnButtonClick and
 * then calls OnButtonClicked, where subclasses add their action. The wanted state of the badge is
 * remembered apart from what is shown, so locking and re-enabling can bring it back.
 */
#include "player/buttons/LobbyDynamicButtonBase.h"

#include "core/TimerUtils.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "kit/DownloadSign.h"
#include "records/BtnActionType.h"
#include "records/design/LobbyDesign.h"
#include "services/GameUtils.h"
#include "services/Pictures.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"

namespace Lobby::Base {

REGISTER_COMPONENT(LobbyDynamicButtonBase);
REGISTER_COMPONENT(LobbyActionButton);

// Shares the scene parts with another component. The two flags, the bound entry, the countdown and
// the lock are not taken over.
void LobbyDynamicButtonBase::TakePartsOf(const LobbyDynamicButtonBase& other) {
  btnType = other.btnType;
  idleAnimator = other.idleAnimator;
  btn = other.btn;
  featureText = other.featureText;
  featureTextPro = other.featureTextPro;
  lobbyButtonNotification = other.lobbyButtonNotification;
  lobbyButtonTimer = other.lobbyButtonTimer;
  icons = other.icons;
}

void LobbyDynamicButtonBase::OnEnabled() {
  OnEnabledGameObj(*this, btnType);
  // Sends the badge's trigger again after the object was off; the empty text leaves the label as
  // it was.
  if (notificationsTriggerState) toggleNotification(true);
}

bool LobbyDynamicButtonBase::IsInStorage(const std::string& packageName) {
  return ReferencerProvider::ManagerAssetsBundle()->IsBundleInStorage(packageName);
}

// ---- What the design says

void LobbyDynamicButtonBase::BindData(const Shared<objectLogic::DynamicButtonData>& entry) {
  try {
    _data = entry;
    // A disabled entry is still stored, so GetBtnData shows it, but nothing on the button is
    // changed.
    if (!entry->enabled) return;
    if (!entry->enableTimer) SetTimer(0, false);
    if (!entry->enableNotification) SetNotification({}, false);
    tryOverridedFeatureText(entry->overrideFeatureText);
    tryDownloadOverridedImages(entry->overrideDeafultImgs);
  } catch (const std::exception& error) {
    log::Error("Failed binding data for dynamic btn - " + ExceptionText(error));
  }
}

void LobbyDynamicButtonBase::tryOverridedFeatureText(const std::string& text) {
  auto caption = featureText ? featureText : featureTextPro;
  if (caption && !text.empty()) caption->Set(text);
}

void LobbyDynamicButtonBase::tryDownloadOverridedImages(const std::vector<std::string>& addresses) {
  // Each icon needs its own address: 2 addresses for 3 icons change nothing. The exchange stores
  // the new list and compares the old one, so binding the same list twice downloads once.
  if (addresses.size() != icons.size() || std::exchange(_ownPictures, addresses) == addresses) return;
  Action<bool> check(this, [this](bool hasCome) {
    if (!hasCome) _ownPictures.clear();  // the next binding tries again
  });
  for (size_t i = 0; i < icons.size(); ++i)
    Utils::DownloadImageFromUrl(addresses[i], icons[i], check, downloadImageWithNaitveSize);
}

// ---- The countdown

void LobbyDynamicButtonBase::SetTimer(std::int64_t milliseconds, bool secondCondition, Action<> onEnd) {
  if (!lobbyButtonTimer.Parent || !lobbyButtonTimer.TimerText) return;
  bool isShown = secondCondition && (!_data || _data->enableTimer);
  ToggleTimerObject(isShown);
  if (isShown) trySetTimer(milliseconds, onEnd);
}

void LobbyDynamicButtonBase::trySetTimer(std::int64_t milliseconds, Action<> onEnd) {
  auto label = lobbyButtonTimer.TimerText;
  if (!lobbyButtonTimer.Parent || !label) return;
  // The old countdown goes first, or two would write to the same label.
  if (_countdown) TimerUtils::RemoveTimer(std::exchange(_countdown, {}));
  // A time that is already over shows the end text but does not call onEnd.
  if (milliseconds < 1) return label->Set("Ended");
  Action<> end(this, [this, label, onEnd] {
    // The id is cleared and the label written before onEnd runs, so onEnd may start a new
    // countdown without having it overwritten.
    _countdown = {};
    label->Set("Ended");
    onEnd();
  });
  _countdown = TimerUtils::SetTimer({.timerName = "Footer Button -> " + GetObject().Parent()->name,
                                     .timerType = TimerUtils::SHORT,
                                     .timeLeftInterval = milliseconds,
                                     .text = label,
                                     .onTimerEnded = end,
                                     .includeDays = true,
                                     .amountOfTimeParams = 2});
}

void LobbyDynamicButtonBase::ToggleTimerObject(bool state) {
  if (lobbyButtonTimer.Parent) lobbyButtonTimer.Parent->SetActive(state);
}

// ---- The badge

void LobbyDynamicButtonBase::SetNotification(const std::string& text, bool secondCondition) {
  if (!lobbyButtonNotification.NotificationText) return;
  bool isShown = secondCondition && (!_data || _data->enableNotification);
  toggleNotification(isShown, isShown ? text : "");
}

void LobbyDynamicButtonBase::toggleNotification(bool state, const std::string& text) {
  auto& [badge, animator, label] = lobbyButtonNotification;
  // While locked, the badge stays hidden, yet the wanted state below is kept for the unlocking.
  if (badge) badge->SetActive(state && !_lockedClick);
  if (label && !text.empty()) label->Set(text);
  if (animator) animator->SetTrigger(state ? NOTIFICATIONS_ON : NOTIFICATIONS_OFF);
  notificationsTriggerState = state;
}

// ---- The click

void LobbyDynamicButtonBase::setBtn() {
  if (!btn) return;
  // setBtn runs at the start and again on each lock change; without this, one press would run
  // several handlers.
  btn->OnPress.RemoveAll();
  btn->OnPress.Add(this, [this] {
    if (_lockedClick) return _lockedClick();
    OnButtonClick();
    OnButtonClicked();
  });
}

void LobbyDynamicButtonBase::SetLockedClick(Action<> showHint) {
  _lockedClick = std::move(showHint);
  // Must follow the change of _lockedClick, which toggleNotification reads: the same call hides
  // the badge on locking and shows it on unlocking.
  if (notificationsTriggerState) toggleNotification(true);  // the badge waits while it is locked
  if (btn) btn->GetObject().GetOrAdd<DownloadSign>()->SetHidden(static_cast<bool>(_lockedClick));
  // A locked button has to keep taking touches, or its hint could not be reached.
  ChangeBtnRaycast(true, true);
}

void LobbyDynamicButtonBase::ChangeBtnRaycast(bool state, bool setBtnMethods) {
  if (!btn) return;
  if (auto picture = btn->Get<Image>()) picture->takesTouches = state;
  if (setBtnMethods) setBtn();
}

void LobbyDynamicButtonBase::OnButtonClicked() {
  if (!btn) return;
  if (idleAnimator && !blockPressTriggerAnimation) idleAnimator->SetTrigger(PRESS);
  // Also clears the remembered state, so the next OnEnabled does not bring the badge back.
  toggleNotification(false);
}

void LobbyActionButton::OnButtonClicked() {
  LobbyDynamicButtonBase::OnButtonClicked();
  if (action != BtnActionType::NONE) GameUtils::OpenGameActionByType(action);
}

}  // namespace Lobby::Base

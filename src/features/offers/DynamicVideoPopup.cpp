/*
 * Decides whether the server's video is still due, plays it in a pop-up and counts the viewing.
 * The command compares the design with the stored count and passes the same design on as the
 * pop-up's data. After initPopup the player's events lead: a prepared video starts, OnFrame moves
 * the clock and brings up the buttons, and the end offers a replay. The count is written on
 * removal, however far the video got.
 */
#include "features/offers/DynamicVideoPopup.h"

#include "core/log.h"
#include "kit/PlayerWaits.h"
#include "records/design/ManagerDesignUnity.h"
#include "services/GameUtils.h"
#include "sound/VoraSoundManager.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"
#include "ui/Utils.h"

using objectLogic::ManagerDesignUnity;

REGISTER_COMPONENT(DynamicVideoPopup);

namespace {

constexpr const char *AddressKey = "DYNAMIC_VIDEO_FEATURE_VIDEO_URL", *CountKey = "DYNAMIC_VIDEO_WATCH_COUNT";

// One address is remembered at a time. With 3 stored for address A, address B gives 0, and once B
// has been counted A starts from 0 again.
int TimesWatched(const std::string& address) {
  return Preferences::GetText(AddressKey) == address ? Preferences::GetInt(CountKey) : 0;
}

}  // namespace

bool OpenDynamicVideoPopupCommand::ShouldShowDynamicVideo(const objectLogic::DynamicVideoPopupFeatureDesign& design) {
  // A WatchCount of zero or less still allows one viewing. With 2, the video is shown at counts 0
  // and 1 and no longer at 2.
  return design.IsActive && !design.VideoUrl.empty() && TimesWatched(design.VideoUrl) < std::max(design.WatchCount, 1);
}

void OpenDynamicVideoPopupCommand::InternalExecute() {
  auto& design = ManagerDesignUnity::Current().DynamicVideoPopupFeatureDesign;
  if (!design || !ShouldShowDynamicVideo(*design)) return;
  PopupManager::AddAndShowPopup(Passing(Popup::New()
                                            ->WithPopupType(PopupType::PopupCanvas)
                                            ->WithData(design)
                                            ->WithPrefabResourcePath("Prefab/popups/DynamicVideoPopup")
                                            ->WithPriority(SlotsPopupPriority::DynamicVideoPopup)));
}

void DynamicVideoPopup::initPopup(const AnyData& data) {
  _popupData = data.As<DynamicVideoPopupData>();
  if (!_popupData || _popupData->VideoUrl.empty()) {
    log::Error("DynamicVideoPopup: initPopup() - Data Is Null Or Missing, Ending Popup");
    return DestroyPopup();
  }
  VoraSoundManager::Instance->Hush(GetObject());
  _actionButtonText->Set(_popupData->ActionButtonText);
  _videoScreenCanvas->SetAlpha(0);
  ShowOnly(nullptr);
  _popupAnimator->SetTrigger(START);
  // An appear time of 0 becomes one second here, and 5 stays 5. OnVideoIsPrepared cancels this
  // wait, and from then on the playing time decides.
  _wayOut = After(std::max(_popupData->CloseButtonAppearTime, 1.f), this,
                  [this] { _closeButton->GetObject().SetActive(true); });
  // The handlers are added before Init, so that an event raised while it runs is not missed.
  _videoPlayerExtension->OnVideoIsPrepared.Add(this, &DynamicVideoPopup::OnVideoIsPrepared);
  _videoPlayerExtension->OnVideoIsFinished.Add(this, &DynamicVideoPopup::OnVideoIsFinished);
  _videoPlayerExtension->OnVideoIsMissing.Add(this, [this] { DestroyPopup(); });
  _videoPlayerExtension->Init(_popupData->VideoUrl);
}

void DynamicVideoPopup::OnRemoved() {
  if (!_popupData) return;
  // The count goes first because TimesWatched compares with the stored address. With A and 3
  // stored, a viewing of B writes 1; were the address written first, B would inherit the 3 and get
  // 4.
  Preferences::SetInt(CountKey, TimesWatched(_popupData->VideoUrl) + 1);
  Preferences::SetText(AddressKey, _popupData->VideoUrl);
}

// ---- Playing

void DynamicVideoPopup::OnVideoIsPrepared() {
  _wayOut.Kill();
  _videoScreenCanvas->SetAlpha(1);
  _loader->SetActive(false);
  PlayVideo();
}

void DynamicVideoPopup::OnFrame() {
  if (!_videoPlayer->IsPlaying()) return;
  double played = _videoPlayer->Position();
  // The length loses its fraction first: 90.7 seconds with 25.4 played leave 64.6, shown as 01:04.
  // In the last 0.7 seconds the difference falls below zero, and max holds it at 00:00.
  int left = static_cast<int>(std::max(std::floor(_videoPlayer->Length()) - played, 0.0));
  _timerText->Set(Format("{0:D2}:{1:D2}", left / 60, left % 60));
  // The buttons are only switched on here, so they stay through a replay, which starts again from
  // zero.
  if (played >= std::floor(_popupData->CloseButtonAppearTime)) _closeButton->GetObject().SetActive(true);
  if (played >= std::floor(_popupData->ActionButtonAppearTime)) _actionButton->GetObject().SetActive(true);
}

// The film may be shorter than its buttons' times.
void DynamicVideoPopup::OnVideoIsFinished() {
  ShowOnly(_replayButton);
  _closeButton->GetObject().SetActive(true);
  _actionButton->GetObject().SetActive(true);
}

// With nullptr all three are hidden, as they are until the video is ready.
void DynamicVideoPopup::ShowOnly(const Ref<Button>& control) {
  for (auto& each : {_playButton, _pauseButton, _replayButton}) each->GetObject().SetActive(each == control);
}

void DynamicVideoPopup::PlayVideo() {
  _videoPlayer->Play();
  ShowOnly(_pauseButton);
}

void DynamicVideoPopup::PauseVideo() {
  _videoPlayer->Pause();
  ShowOnly(_playButton);
}

// ---- The other controls

void DynamicVideoPopup::ToggleSound() {
  _shouldMuteSound = !_shouldMuteSound;
  _videoPlayer->Mute(_shouldMuteSound);
  _SoundOffIcon->SetActive(_shouldMuteSound);
  _SoundOnIcon->SetActive(!_shouldMuteSound);
}

void DynamicVideoPopup::ToggleClickRevealUI() {
  _shouldRevealUI = !_shouldRevealUI;
  _revealUIAnimator->SetTrigger(_shouldRevealUI ? "Reveal" : "Unreveal");
}

void DynamicVideoPopup::OnActionButton() {
  // A second tap during the press animation or the outro would start the whole exit again.
  _actionButton->SetInteractable(false);
  if (_videoPlayer->IsPlaying()) PauseVideo();
  // The action is captured on its own because it is used after DestroyPopup, when the pop-up's
  // fields can no longer be relied on.
  Action<> open(this, [this, action = _popupData->DynamicActionData] {
    PlayerWaits wait;  // what comes up in its place would make way at once, and be lost
    DestroyPopup();
    if (action) GameUtils::OpenGameActionByType(action->type, action.Get());
  });
  After(Utils::DoPressAnimation(_actionButton), this,
        [this, open] { DestroyAfterOutro(_popupAnimator, "VideoPlayerPopup_Intro", open); });
}

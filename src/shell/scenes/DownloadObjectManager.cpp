/*
 * Shows the download of a button's content as an icon, a filling circle and a percentage.
 * StartDownloading(), or the news that one of its packages has started, runs FollowDownload(),
 * which requests the packages and passes their mean progress on in each frame. SwitchState() turns
 * this into animator triggers; once Completed is reached, further progress is ignored, the closing
 * animation plays and OnDownloadCompleted() follows. Failures go to OnDownloadFailed(), which
 * waits before it tells the player.
 */
#include "shell/scenes/DownloadObjectManager.h"

#include "core/log.h"
#include "engine/basics/Words.h"
#include "engine/content/Describe.h"
#include "engine/content/PackageCache.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "network/ConnectionState.h"
#include "network/ConnectionWarnings.h"
#include "records/AssetBundleControllerType.h"
#include "screens/ConnectionPopups.h"
#include "shell/packages/CacheManager.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "ui/Neighbours.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(DownloadObjectManager);

namespace {
// Trigger names, which must match those in the animator.
constexpr const char* START_DOWNLOADING = "Start";
constexpr const char* END_DOWNLOADING = "End";
constexpr const char* RESET_DOWNLOADING = "Reset";
}  // namespace

// ---- What its button tells

void DownloadObjectManager::SetRequiredAssetBundles(const Packages& required) {
  // An empty list is ignored, so the packages set before stay.
  if (!required.empty()) _requiredAssetBundles = required;
}

void DownloadObjectManager::SetSlotAssetBundle(const Shared<objectLogic::SceneBundle>& machine) {
  if (machine) _slotSceneBundle = machine;
}

void DownloadObjectManager::StartDownloading() {
  // Marks a download that the player asked for. One that is followed because another button began
  // it shows no popup when it fails.
  _isAwaited = GetObject().IsActiveInScene();
  Fetch();
}

void DownloadObjectManager::Fetch() {
  if (!GetObject().IsActiveInScene() || currentState == State::Completed) return;
  // Only one routine may drive the bar, so the one before is stopped.
  _downloadCoroutine.Stop();
  _downloadCoroutine = Start(this, FollowDownload());
}

void DownloadObjectManager::UpdateDownloadedProgressBar(float progress) {
  if (currentState == State::Completed) return;
  // Negative progress means that nothing is under way, and it puts the button back to its start.
  if (progress < 0) {
    CircleFill->SetFill(0);
    return SwitchState(State::Downloadable);
  }
  // Without this check the start trigger would be set again in each frame.
  if (currentState != State::Downloading) SwitchState(State::Downloading);
  // The cast cuts off the fraction: 0.999 shows 99%, so 100% appears only at the end.
  PercentText->Set(fmt::format("{}%", static_cast<int>(progress * 100)));
  CircleFill->SetFill(progress);
  if (progress >= 1) SwitchState(State::Completed);
}

void DownloadObjectManager::ToggleDownloadIcon(bool state, bool overrideDefault) {
  // A call with overrideDefault still takes effect itself, then blocks all later ones, also those
  // from SwitchState().
  if (_overrideDefault || !_downloadIcon) return;
  _overrideDefault = overrideDefault;
  _downloadIcon->SetActive(state);
}

void DownloadObjectManager::UpdateObjectScale(float scale) {
  if (_downloadAnimator) _downloadAnimator->GetPlace().SetLocalScale(scale);
}

void DownloadObjectManager::UpdateDownloadIconScale(float scale) {
  auto picture = _downloadIcon ? _downloadIcon->Child(0) : nullptr;
  if (picture) picture->place.SetLocalScale(scale);
}

// ---- Life

void DownloadObjectManager::OnCreated() {
  _downloadAnimator->ResetAllTriggers();
  CircleFill->SetFill(0);
  SwitchState(State::Downloadable);
  auto& packages = ReferencerProvider::ManagerAssetsBundle();
  packages->OnDownloadBundleStarted.Add(this, &DownloadObjectManager::OnPackageStarted);
  packages->OnDownloadBundleCompleted.Add(this, &DownloadObjectManager::OnPackageCompleted);
}

// What was under way when it was hidden may be over by now.
void DownloadObjectManager::OnEnabled() {
  if (currentState != State::Downloading) return;
  if (!_requiredAssetBundles.empty()) return AreStored() ? SwitchState(State::Completed) : Fetch();
  // Without required packages the slot's scenes decide. No routine follows them here, so their
  // progress has to come through UpdateDownloadedProgressBar().
  auto cache = ReferencerProvider::GetMonoRefByType<CacheManager>(Mono_References::CacheManager);
  if (!_slotSceneBundle || !cache) return;
  bool isThere = cache->IsScenesOnCache(_slotSceneBundle) == ASSET_BUNDLE_DOWNLOAD_STATUS::COMPLETE;
  SwitchState(isThere ? State::Completed : State::Downloading);
}

void DownloadObjectManager::OnDestroyed() {
  // When the game closes, the provider may be gone first, and then there is nothing to unsubscribe
  // from.
  if (!ReferencerProvider::Instance) return;
  auto& packages = ReferencerProvider::ManagerAssetsBundle();
  packages->OnDownloadBundleStarted.RemoveAllOf(this);
  packages->OnDownloadBundleCompleted.RemoveAllOf(this);
}

void DownloadObjectManager::SwitchState(State state) {
  currentState = state;
  if (state == State::Completed) return Leave();
  ToggleDownloadIcon(state == State::Downloadable);
  _downloadAnimator->SetTrigger(state == State::Downloadable ? RESET_DOWNLOADING : START_DOWNLOADING);
}

void DownloadObjectManager::Leave() {
  _downloadAnimator->SetTrigger(END_DOWNLOADING);
  // Waits for the length of the closing animation, since destroying the animator's object at once
  // would cut it off.
  After(Utils::GetAnimationDuration(_downloadAnimator, "Downloader_Out"), this, [this] {
    if (_downloadAnimator) _downloadAnimator->GetObject().Destroy();
    OnDownloadCompleted();
  });
}

// ---- The packages

bool DownloadObjectManager::AreStored() const {
  // True for an empty list, so callers rule that out first.
  return ReferencerProvider::ManagerAssetsBundle()->IsFeatureInStorage(_requiredAssetBundles);
}

Routine DownloadObjectManager::FollowDownload() {
  if (_requiredAssetBundles.empty()) {
    log::Error("DownloadObjectManager: Can't start download coroutine without providing requiredAssetBundles! ");
    co_return;
  }
  auto& packages = ReferencerProvider::ManagerAssetsBundle();
  for (auto each : _requiredAssetBundles)
    packages->GetBundleByType(each, {}, {}, {}, false, {this, [this](const auto&) { OnDownloadFailed(); }});
  SwitchState(State::Downloading);
  // Storage ends the loop, not the mean. With one package complete and another half done the bar
  // shows (1 + 0.5) / 2, that is 75%.
  for (; !AreStored(); co_await NextFrame()) UpdateDownloadedProgressBar(Progress());
  UpdateDownloadedProgressBar(1);
}

float DownloadObjectManager::Progress() const {
  return ReferencerProvider::ManagerAssetsBundle()->GetAssetDownloadProgress(_requiredAssetBundles);
}

// It is tried again by itself, and may go on then. Who spins meanwhile is told once the machine rests.
void DownloadObjectManager::OnDownloadFailed() {
  constexpr double UntilNextTry = 6;  // by then it is known, too, whether the line is lost
  // Several packages may fail together, but one wait is enough for all.
  if (!_isAwaited || _patience.IsPending()) return;
  // On a full device waiting won't help, so it is told without delay. Otherwise the progress at
  // the failure is kept: a rise from 0.4 to 0.5 by the end of the wait means that the retry works,
  // and nothing is said.
  _patience = After(PackageDownload::LackedRoom() ? 0 : UntilNextTry, this, [this, before = Progress()] {
    if (AreStored() || Progress() > before || !GetObject().IsActiveInScene() || !neighbours::isGameAtRest()) return;
    // Cleared only when the player is really told, so an early return above leaves the next
    // failure free to wait again.
    _isAwaited = false;
    if (http::TellOfFullDevice()) return;
    ConnectionState::LostConnection ? http::TellOfLostConnection() : UIlogic::TellOfRefusal();
  });
}

// Another button may have asked for the same package.
void DownloadObjectManager::OnPackageStarted(const std::string& name) {
  auto isIt = [&](auto kind) { return IsSameWord(NameOf(kind), name); };
  if (std::none_of(_requiredAssetBundles.begin(), _requiredAssetBundles.end(), isIt)) return;
  // Unsubscribed before Fetch(), whose own requests may start downloads and raise this event
  // again.
  ReferencerProvider::ManagerAssetsBundle()->OnDownloadBundleStarted.RemoveAllOf(this);
  Fetch();
}

void DownloadObjectManager::OnPackageCompleted(Shared<AssetData>) {
  // The event comes for each package, so the bar is closed only when the last required one is
  // stored.
  if (_requiredAssetBundles.empty() || !AreStored()) return;
  _downloadCoroutine.Stop();
  UpdateDownloadedProgressBar(1);
}

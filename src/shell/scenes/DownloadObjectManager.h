// The small sign on a button whose screen comes with a content package: an icon while the package is missing, then the
// download's progress. Once the package is there the sign leaves for good.
#pragma once

#include <vector>

#include "core/Names.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Routine.h"
#include "records/design/MachineCatalogue.h"
#include "shell/packages/AssetData.h"

enum class AssetBundleControllerType : int;

namespace engine {
class Animator;
class Text;
}  // namespace engine

class DownloadObjectManager : public Component {
 public:
  enum class State { NONE = 0, Downloadable = 1, Downloading = 2, Completed = 3 };
  using Packages = std::vector<AssetBundleControllerType>;

  Action<> OnDownloadCompleted;  // the sign has gone

  // A button of a feature names its packages; the tile of a machine gives that machine's, and tells the progress
  // itself.
  void SetRequiredAssetBundles(const Packages& required);  // none change nothing
  void SetSlotAssetBundle(const Shared<objectLogic::SceneBundle>& machine);

  void StartDownloading();  // fetches the required packages for who has tapped, and says why when none comes
  void UpdateDownloadedProgressBar(float progress);                   // 0 to 1; below 0: nothing is under way
  void ToggleDownloadIcon(bool state, bool overrideDefault = false);  // with true for good
  void UpdateObjectScale(float scale);
  void UpdateDownloadIconScale(float scale);
  State GetCurrentState() const { return currentState; }

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDestroyed() override;

 private:
  void SwitchState(State state);
  void Leave();
  void Fetch();
  Routine FollowDownload();
  void OnDownloadFailed();
  float Progress() const;
  void OnPackageStarted(const std::string& name);
  void OnPackageCompleted(Shared<AssetData> package);
  bool AreStored() const;

  Ref<Animator> _downloadAnimator;  // its object is the whole sign
  Ref<Object> _downloadIcon;
  Ref<Image> CircleFill;
  Ref<Text> PercentText;
  State currentState = State::NONE;
  bool _overrideDefault = false;  // the icon stays as it is
  bool _isAwaited = false;        // by who has tapped, until it is there or he knows why not
  Routine _downloadCoroutine;
  Job _patience;
  Packages _requiredAssetBundles;
  Shared<objectLogic::SceneBundle> _slotSceneBundle;
  BOOST_DESCRIBE_CLASS(DownloadObjectManager, (Component), (), (),
                       (_downloadAnimator, _downloadIcon, CircleFill, PercentText, _requiredAssetBundles))
};

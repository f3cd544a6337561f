// Explains the clubs, once.
#pragma once

#include "ui/widgets/pages/PageSwiperBase.h"

namespace AssetBundleFolderIgnore::UserClubsImprove::Scripts {

class UserClubsTutorialController : public PageSwiperBase {
 public:
  Event<> OnEnded;

  void ClickNextScreen(int index);  // of the page's button
  void OnClickedSkip() override { End(); }
  void OnReachedLastPage() override;
  static void ResetPrefsAndCache();

 protected:
  void OnStart() override;
  // Raising OnEnded on destruction means a listener hears of the end even if the object goes away
  // without a skip or a last page.
  void OnDestroyed() override { OnEnded(); }

 private:
  void End();

  std::vector<Ref<Button>> _nextPartButtons;
  Job _step;
  // ClickNextScreen is described along with the buttons, while _step, mere run-time state, is left
  // out.
  BOOST_DESCRIBE_CLASS(UserClubsTutorialController, (PageSwiperBase), (ClickNextScreen), (), (_nextPartButtons))
};

}  // namespace AssetBundleFolderIgnore::UserClubsImprove::Scripts

using AssetBundleFolderIgnore::UserClubsImprove::Scripts::UserClubsTutorialController;

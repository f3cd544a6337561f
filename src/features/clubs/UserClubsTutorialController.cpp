/*
 * Leads the player through the tutorial laid over the levels screen. A press plays the button's
 * animation and then moves one page on; reaching the last page records the tutorial as seen and
 * destroys it. The levels screen reads that record before it loads the tutorial.
 */
#include "features/clubs/UserClubsTutorialController.h"

#include "core/ConstPlayerPrefs.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/platform/Preferences.h"

namespace AssetBundleFolderIgnore::UserClubsImprove::Scripts {

REGISTER_COMPONENT(UserClubsTutorialController);

void UserClubsTutorialController::OnStart() {
  BindData();
  TurnOffOnCurrentPages(nullptr, GetScreenPartByType(_currentViewedPage));
}

void UserClubsTutorialController::ClickNextScreen(int index) try {
  // A pending _step blocks further presses, so one animation can't turn two pages.
  if (_step || index < 0 || index >= std::ssize(_nextPartButtons) || !_nextPartButtons[index]) return;
  auto animator = _nextPartButtons[index]->Get<Animator>();
  if (animator) animator->SetTrigger("Press");
  // Waits for the press clip to end; a button without an animator moves on with no delay.
  _step = After(animator ? animator->ClipLength("IconButton_Press") : 0, this, [this] { OnClickNextScreen(); });
} catch (const std::exception&) {
  log::Error("Exception Was Thrown In UserClubsTutorialController - ClickNextScreen() Method");
}

void UserClubsTutorialController::OnReachedLastPage() {
  PageSwiperBase::OnReachedLastPage();
  End();
}

void UserClubsTutorialController::End() {
  Preferences::SetInt(ConstPlayerPrefs::CLUBS_TUTORIAL, 1);
  GetObject().Destroy();
}

void UserClubsTutorialController::ResetPrefsAndCache() {
  Preferences::Delete(ConstPlayerPrefs::CLUBS_TUTORIAL);
  log::logMsg(LogLevel::Log, "Removed CLUBS_TUTORIAL prefs");
}

}  // namespace AssetBundleFolderIgnore::UserClubsImprove::Scripts

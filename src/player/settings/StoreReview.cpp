/*
 * Runs the review in two steps, prepare and then show, on a temporary object that gets both
 * answers. Each way out destroys that object, and a failed step only writes to the log.
 */
#include "player/settings/StoreReview.h"

#include "core/VoraAppBuildDataManager.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/platform/Device.h"
#include "engine/platform/OutsideServices.h"
#include "services/DeviceInfo.h"

REGISTER_COMPONENT(StoreReview);

void StoreReview::Begin() {
  auto review = Object::Make("StoreReview", World::Scenes().front()->Root())->Add<StoreReview>();
  ShareService::Get().AskForReview({review.Get(), &StoreReview::OnPrepared});
}

void StoreReview::OnPrepared(bool isPrepared) {
  if (!isPrepared) return Fail("Request ReviewInfo");
  ShareService::Get().ShowReview({this, &StoreReview::OnShown});
}

void StoreReview::OnShown(bool isShown) {
  if (!isShown) return Fail("Launch Review Window");
  // A window of the platform takes the focus from the game. If the focus never went, no window
  // came up, and the store page opens.
  if (auto build = VoraAppBuildDataManager::Instance().GetCurrentAppDataForBuild(); build && !_focusChanged)
    Device::OpenAddress(Utils::IsIOS() ? build->AppStoreUrl : build->GooglePlayUrl);
  GetObject().Destroy();
}

void StoreReview::Fail(const char* step) {
  log::Error("{0} - ({1}) Using requestFlowOperation.Error.ToString()", "RateUsPopup", step);
  GetObject().Destroy();
}

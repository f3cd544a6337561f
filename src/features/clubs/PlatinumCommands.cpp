/*
 * Names the endpoints of the platinum requests, passes a claimed gift's new state to
 * PlatinumClubService, and opens platinum pages from the shared package. OpenScreen is the common
 * path for a page: it refuses to open without a state and hands that state to the pop-up as its
 * data.
 */
#include "features/clubs/PlatinumCommands.h"

#include "core/log.h"
#include "features/clubs/PlatinumClubService.h"
#include "network/httpAPICommand.h"
#include "records/AssetBundleControllerType.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"

namespace Vora::Clubs {

std::string HttpGetUserClubCommand::EndPoint() const {
  return httpAPICommand::GET_USER_CLUB;
}

std::string HttpClaimPlatinumDailyGift::EndPoint() const {
  return httpAPICommand::CLAIM_PLATINUM_REWARD;
}

// HandleResponse reads the result without a test, so it depends on this check having passed.
bool HttpClaimPlatinumDailyGift::IsDataValid(const Answer& answer, std::string& message) const {
  message = "no result";
  return static_cast<bool>(answer->result);
}

void HttpClaimPlatinumDailyGift::HandleResponse(const Answer& answer) {
  PlatinumClubService::UpdatePlatinumClub(answer->result->platinumClubClientInfo);
}

void OpenPlatinumPopupCommand::OpenScreen(const std::string& popupName, const std::string& templateName, Wait wait,
                                          const Action<>& onDestroyed) {
  if (!_state) {
    auto name = ClassName(static_cast<const CommandBase&>(*this));
    // Keeps what follows the last dot. Without a dot, rfind gives npos, adding 1 wraps to 0, and
    // the whole name is logged.
    return log::Error("No Platinum Club Data in command " + name.substr(name.rfind('.') + 1));
  }
  auto request = Popup::New()->WithName(popupName)->WithData(_state);
  if (onDestroyed) request->WithPopupDestroyed(onDestroyed);
  Open({.package = AssetBundleControllerType::PLATINUM_CLUB,
        .templateName = templateName,
        .request = request,
        .wait = wait,
        .isOwed = wait == Wait::Unseen});
}

void OpenPlatinumWelcomePopupCommand::InternalExecute() {
  // Joining may already call for the side button, so that check runs when the welcome page is
  // destroyed.
  OpenScreen("WELCOME_PLATINUM", "Club_Platinum_Welcome", Wait::Unseen, &PlatinumClubService::CheckSideButtonCreation);
}

void OpenPlatinumWelcomePopupCommand::OnFailed() {
  constexpr auto Package = AssetBundleControllerType::PLATINUM_CLUB;
  // Only a stored package points to a missing prefab; without the package, the failure is not
  // logged here.
  if (ReferencerProvider::ManagerAssetsBundle()->IsFeatureInStorage({Package}))
    log::Error("No Club_Platinum_Welcome prefab in AssetBundle {0}", NameOf(Package));
}

}  // namespace Vora::Clubs

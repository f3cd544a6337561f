// The platinum club's two questions to the server, and the ways to its seven screens.
#pragma once

#include "features/clubs/ClubState.h"
#include "kit/OpenPopupCommand.h"

namespace Vora::Clubs {

// Asks for the player's UserClubData. A failed call shows no network popup, so whoever sends it
// can't count on the player having seen an error.
class HttpGetUserClubCommand : public HttpCommand<UserClubData> {
  std::string EndPoint() const override;
  bool DisableNetworkPopup() const override { return true; }  // nobody waits for it
};

// PlatinumClubDailyGiftPopup uses the success handler only to make the cell clickable again. The
// gift's new look comes another way, through ShowChange, when PlatinumClubUpdated is raised.
class HttpClaimPlatinumDailyGift : public HttpCommand<ClaimPlatinumRewardResponse> {
  std::string EndPoint() const override;
  http::requestType RequestType() const override { return http::requestType::Cached; }
  void ModifyHttpRequest(const Request& request) override { request->sharesAnswer = false; }  // each is the next gift's
  bool IsDataValid(const Answer& answer, std::string& message) const override;
  void HandleResponse(const Answer& answer) override;  // stores the state, also when the screen has gone
};

class OpenPlatinumPopupCommand : public PopupOpener {
 public:
  // Hands back the base opener for chaining, as in With(state).Execute(). The right screen still
  // opens, since InternalExecute is overridden in the concrete openers.
  OpenPlatinumPopupCommand& With(PlatinumState state) { return _state = std::move(state), *this; }

 protected:
  void OpenScreen(const std::string& popupName, const std::string& templateName, Wait wait = Wait::Unseen,
                  const Action<>& onDestroyed = {});

 private:
  // Give it through With before Execute: PlatinumPopup::initPopup destroys a screen whose data
  // holds no PlatinumClubData.
  PlatinumState _state;
};

// This one and the benefits opener pass Wait::AfterTap; the daily gift, extended, time-up and
// about-to-drop openers take OpenScreen's default, Wait::Unseen.
class OpenPlatinumMainPopupCommand : public OpenPlatinumPopupCommand {
  void InternalExecute() override { OpenScreen("PLATINUM_MAIN", "Club_Platinum_Main", Wait::AfterTap); }
};

class OpenPlatinumBenefitsPopupCommand : public OpenPlatinumPopupCommand {
  void InternalExecute() override { OpenScreen("PLATINUM_BENEFITS", "Club_Platinum_Benefits", Wait::AfterTap); }
};

class OpenPlatinumDailyGiftPopupCommand : public OpenPlatinumPopupCommand {
  void InternalExecute() override { OpenScreen("PLATINUM_DAILYGIFT", "Club_Platinum_DailyGift"); }
};

class OpenPlatinumClubExtendedPopupCommand : public OpenPlatinumPopupCommand {
  void InternalExecute() override { OpenScreen("PLATINUM_EXTENDED", "Club_Platinum_Extended"); }
};

class OpenPlatinumTimeupPopupCommand : public OpenPlatinumPopupCommand {
  void InternalExecute() override { OpenScreen("PLATINUM_TIMEUP", "Club_Platinum_TimeUp"); }
};

// The one opener here that also overrides OnFailed.
class OpenPlatinumWelcomePopupCommand : public OpenPlatinumPopupCommand {
  void InternalExecute() override;
  void OnFailed() override;
};

class OpenClubAboutToDropPopupCommand : public OpenPlatinumPopupCommand {
  void InternalExecute() override { OpenScreen("PLATINUM_ABOUT_TO_DROP", "Club_Platinum_AboutToDrop"); }
};

}  // namespace Vora::Clubs

// The way up through the coin clubs.
#pragma once

#include "core/OfLogin.h"
#include "features/clubs/ClubState.h"
#include "kit/OpenPopupCommand.h"

namespace Vora::Clubs {

// Takes the server's notice of a new club: the welcome, and behind it the levels screen.
class UpgradeClubCommand : public BasicCommand<> {
 public:
  UpgradeClubCommand& With(Shared<ClubInfo> notice) { return _notice = std::move(notice), *this; }
  UpgradeClubCommand& With(SHOW_POPUP_STATE state) { return _state = state, *this; }

 private:
  void InternalExecute() override;
  Shared<ClubInfo> _notice;
  SHOW_POPUP_STATE _state = SHOW_POPUP_STATE::ADD_GLOBAL_POPUP;
};

class WelcomeToClubCommand : public BasicCommand<> {
 public:
  WelcomeToClubCommand(Shared<ClubInfo> notice, SHOW_POPUP_STATE state) : _notice(std::move(notice)), _state(state) {}

 private:
  void InternalExecute() override;
  void ShowWelcome(Ref<Object> prefab);
  void ShowLevels();

  Shared<ClubInfo> _notice;
  SHOW_POPUP_STATE _state;
  Ref<PresentLogin> _login = PresentLogin::Get();
};

struct LostClub {};  // opens the levels screen for who is in a lower club now

class OpenClubBenefitsPopupCommand : public OpenPopupCommand<OpenClubBenefitsPopupCommand> {
 public:
  OpenClubBenefitsPopupCommand() { _showPopupState = SHOW_POPUP_STATE::ADD_GLOBAL_POPUP; }
  OpenClubBenefitsPopupCommand& With(SHOW_POPUP_STATE state) { return WithShowPopupState(state); }
  OpenClubBenefitsPopupCommand& With(ClubType page) { return Set(_page, page); }
  OpenClubBenefitsPopupCommand& AfterLoss(bool isLost) { return Set(_isLost, isLost); }

 private:
  void InternalExecute() override;
  ClubType _page = ClubType::NONE;  // the player's own
  bool _isLost = false;
};

void OnClick_PqnClub();  // the levels screen, at once

// Shows the widget when a rise has passed a milestone on the way to the next club.
class CheckClubMilestoneCommand : public BasicCommand<> {
 public:
  CheckClubMilestoneCommand& With(std::int64_t before, std::int64_t after) {
    return _before = before, _after = after, *this;
  }

 private:
  void InternalExecute() override;
  std::int64_t _before = 0, _after = 0;
};

// Shows it once no pop-up is left.
class ShowClubPromoWidgetCommand : public BasicCommand<> {
 public:
  ShowClubPromoWidgetCommand& WithClubType(ClubType type) { return _type = type, *this; }

 private:
  void InternalExecute() override;
  void OnPopupEnded();
  void Show();

  static inline bool _pendingShowOnPopups = false;
  ClubType _type = ClubType::NONE;  // the player's own
  bool _isTappedFor = false;
};

}  // namespace Vora::Clubs

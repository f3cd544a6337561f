// The ways to the season: in the lobby's footer, and in the side bar. Both count down to its end.
#pragma once

#include "kit/DownloadSign.h"
#include "player/buttons/LobbyDynamicButtonBase.h"
#include "player/buttons/SideButtonBase.h"

// The lobby's way in. Its timer's id and its download sign are kept in the button itself.
class LobbyMissionsRoyaleBtn : public LobbyDynamicButtonBase {
 public:
  using LobbyDynamicButtonBase::SetTimer;
  // The using line above keeps the base's own overloads callable; without it this one, which takes
  // no arguments, would hide them.
  void SetTimer();
  void OnButtonClicked() override;

 protected:
  void OnStart() override;
  void OnEnabled() override;

 private:
  void CheckStatus();
  // At a count of 0 the notification is toggled off, though the text "0" is still passed along.
  void ShowCount(int uncollected) { toggleNotification(uncollected > 0, std::to_string(uncollected)); }

  Ref<DownloadSign> _downloadObject;
  Guid _timerGuid;

  BOOST_DESCRIBE_CLASS(LobbyMissionsRoyaleBtn, (LobbyDynamicButtonBase), (), (), ())
};

class MissionsRoyaleSideButton : public SideButtonBase {
 public:
  Guid SetTimer(std::int64_t milliseconds, const SideTimerOptions&) override;
  void OnButtonClickedHandler() override;
  void ToggleGiftNotification(bool toggle);

 protected:
  void OnStart() override;
  void OnEnabled() override;

 private:
  static constexpr const char *START = "Start", *NONE = "None";

  Ref<Animator> GiftNotificationAnimator;
  Ref<DownloadSign> _downloadObject;
  Guid _timerGuid;

  // Of the fields only the animator is described; the sign and the timer's id are left out.
  BOOST_DESCRIBE_CLASS(MissionsRoyaleSideButton, (SideButtonBase), (), (), (GiftNotificationAnimator))
};

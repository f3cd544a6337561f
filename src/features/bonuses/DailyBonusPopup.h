// The strip of seven days, the last of them a vault. Today's is collected here.
#pragma once

#include "core/OfLogin.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "ui/PopupBase.h"

namespace objectLogic {
struct VoraCoinsWin;
}

// Keeps the answer to a collect in _owed and pays it once, at the end of the day's animation or on
// removal, whichever comes first.
class DailyBonusPopup : public PopupBase {
 public:
  static inline OfLogin<bool> isDayLeft;  // closed in place of collected: it is offered again on the way home

  void initPopup(const AnyData& data) override;

 protected:
  // Pays without a source for the coins; it does nothing if they were paid already.
  void OnRemoved() override { UpdateVoraCoins({}); }

 private:
  // The last day is also the one that opens the vault, so this decides both the range of
  // _currentDay and the branch taken after a collect.
  static constexpr int Days = 7;
  static constexpr const char *DAY_READY_TRIGGER = "Ready", *DAY_COLLECT_TRIGGER = "Collect",
                              *DAY_COLLECTED_TRIGGER = "Collected", *VAULT_OPEN_TRIGGER = "Open";

  void OrClose(const std::function<void()>& step);
  void SetupDataUI();
  void SetDayPrizes();
  void SetVaultAmount();
  void StartDayAnimations();
  void SetupButtons();

  void OnCloseButtonClicked();
  void OnCollectButtonClicked();
  void OnCollectResponseReceived(std::shared_ptr<objectLogic::VoraCoinsWin> win);
  void OnCollectFailed();
  void OpenVault();
  void UpdateVoraCoins(const Ref<Object>& from);  // pays what is owed
  void EndPopup();

  Ref<Animator> _popupAnimator, _vaultAnimator;
  // This list, the prize texts and the coin icons are indexed by day - 1.
  std::vector<Ref<Animator>> _daysAnimators;
  std::vector<Ref<Text>> _daysPrizesTexts;
  std::vector<Ref<Object>> _coinIcons;
  // May be left unset; SetVaultAmount then does nothing.
  Ref<Text> _vaultMegaPrizeText;
  Ref<Button> _closeButton, _collectButton;
  Ref<Object> _vaultFlyingCoinsPositionTransform;
  int _currentDay = 1;  // 1 to 7
  // Set by a successful collect and null again as soon as it is paid.
  std::shared_ptr<objectLogic::VoraCoinsWin> _owed;

  BOOST_DESCRIBE_CLASS(DailyBonusPopup, (PopupBase), (), (),
                       (_popupAnimator, _vaultAnimator, _daysAnimators, _daysPrizesTexts, _coinIcons,
                        _vaultMegaPrizeText, _closeButton, _collectButton, _vaultFlyingCoinsPositionTransform))
};

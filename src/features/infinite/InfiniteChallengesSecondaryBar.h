// The endless bar: each time it fills, a present waits. Its panel shows what the present holds, and keeps the prizes
// from the prize chain until the player claims them.
#pragma once

#include "core/OfLogin.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Routine.h"
#include "engine/motion/Tween.h"
#include "engine/platform/Sound.h"
#include "engine/widgets/Widgets.h"
#include "features/infinite/InfiniteChallengesListener.h"
#include "player/balance/PrizeMessageService.h"
#include "player/prizes/PrizeCell.h"

namespace Features::InfiniteChallenges {

class InfiniteChallengesSecondaryBar : public Component, public IPrizeMessageSubscriber {
 public:
  Action<> OnPrizesPopupEndEvent;

  static bool IsSwitchedOn();
  static void ShowAgain(const Prizes& present);  // that a new login has closed
  bool IsShowingPresent() const { return showingPrizesPopup; }
  void Init(const InfiniteChallengesData& state, int earned);
  void SetSecondaryProgressBar(int current, int earned, int maximum);  // counts up, and over its end
  static int PointsInBar(int points, int maximum);                     // once it has filled, however often; or full
  void OnShownAllCompletedTasksHandler();

  bool CanHandle(const PrizeMessage& message) override;
  void Handle(const PrizeMessage& message) override;

 private:
  static constexpr const char* EMPTY_POPUP_IDENTIFIER = "InfiniteChallenges Collect prizes popup";

  void OnDisabled() override;
  void Show(std::int64_t points, int maximum);
  void IsClaimingRewardsAvailable();
  void ShowCollectButton(int count);
  void OnInfiniteChallengesDataUpdatedHandler(const InfiniteChallengesListener::State& state);

  void Collect();
  void OnRefused();
  void ShowPresent();
  Routine OfferClaim();
  void ComeAfterLogin();
  void ShowUntold();
  void HandleInboxSocket(std::shared_ptr<convertableObjects> push, std::shared_ptr<objectLogic::SocketAPIerror> error);
  void ShowPrize(const PrizeMessage& message);
  void Claim();
  void HandBack();

  Ref<Image> _mainIcon, _progressBarImage;
  Ref<Text> _progressBarProgressionText, _secondaryPrizeCountText;
  Ref<Button> _collectButton, _claimPrizesButton;
  Ref<Object> _secondaryNotification;
  Ref<PrizeRow> _rewardsContainer;
  Ref<Animator> _prizesPopupAnimator;
  SoundClipPtr prizeCollectButtonClickSound, onShowPrizesSound, onShowPrizesEndSound;

  Prizes _shownPrizes;
  std::vector<PrizeMessage> _rewardedMessages;
  bool isInit = false;  // the completions have been shown
  bool showingPrizesPopup = false;
  bool _areAllShown = false;  // after a login: their messages may still come
  Tween _counting;
  Routine _claimOffer;
  static inline OfLogin<Prizes> _untold;

  BOOST_DESCRIBE_CLASS(InfiniteChallengesSecondaryBar, (Component), (), (),
                       (_mainIcon, _progressBarImage, _progressBarProgressionText, _secondaryPrizeCountText,
                        _collectButton, _claimPrizesButton, _secondaryNotification, _rewardsContainer,
                        _prizesPopupAnimator, prizeCollectButtonClickSound, onShowPrizesSound, onShowPrizesEndSound))
};

}  // namespace Features::InfiniteChallenges

// The team-work pass: a track of prizes that the team's points unlock, for members who have earned enough themselves.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/scene/Object.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/teams/TeamsLooks.h"
#include "player/balance/PrizeMessageService.h"
#include "ui/PopupBase.h"

// One level, with the bar that leads to the next.
class TeamWorkProgressionNode : public Component {
 public:
  // The level is required, being a reference, while the next one is a pointer, the same type that
  // SetNodeProgressBar takes to draw the bar between the two.
  void SetProgressionNode(const Teams::PassReward& level, const Teams::PassReward* next);
  void UnlockPremiumNode();
  bool Awaits(const PrizeMessage& message) const;  // it was claimed here
  void Pay(const PrizeMessage& message);           // with a flight from here

 private:
  // One declaration holds these names, so each further name needs its own star. The texts must
  // match the triggers set up in the animator, so rename them in both places.
  static constexpr const char *IN_PROGRESS_TRIGGER = "InProgress", *READY_TRIGGER = "Ready", *CLAIM_TRIGGER = "Claim",
                              *CLAIMED_TRIGGER = "Claimed", *PREMIUM_LOCKED_TRIGGER = "PremiumLocked",
                              *PREMIUM_UNLOCK_TRIGGER = "PremiumUnlock", *PREMIUM_UNLOCKED_TRIGGER = "PremiumUnlocked";

  bool IsReached() const;
  // A premium level answers with _premiumClaimButton, a regular one with _claimButton. The choice
  // rests on _progressionNodeData, so the level has to be stored before this is asked. The result
  // refers to the node's own field and must not outlive the node.
  const Ref<Button>& ClaimButton() const { return _progressionNodeData.isPremium ? _premiumClaimButton : _claimButton; }
  void SetNodeProgressBar(const Teams::PassReward* next);
  void SetPrizeData();
  void SetNodeStatus();
  void ClaimNodeReward();
  void ShowClaim();
  void FollowLevel();
  void OnNodeRewardClaimFailed();
  void InitNode();

  // Held by value, so the node keeps its level even if the list it came from is replaced.
  Teams::PassReward _progressionNodeData;
  // Kept per node and false at first. Like _progressionNodeData it is left out of the description
  // below, so reflection doesn't see it.
  bool _awaitsPrize = false;
  Ref<Animator> _nodeStatusAnimator;
  Ref<Object> _regularNode, _premiumNode, _progressBar, _fillStartPositionObject, _currentPositionPointer;
  Ref<Image> _progressBarFillImage, _prizeIcon, _premiumPrizeIcon;
  Ref<Text> _currentTeamPoints, _prizeAmountText, _premiumPrizeAmountText, _nodeLevelNumber, _nodePoints;
  Ref<Button> _claimButton, _premiumClaimButton;
  // The empty groups are the public and protected members, and the last group names the private
  // ones. A renamed field must be renamed here too, and a new one stays invisible to reflection
  // until it is listed.
  BOOST_DESCRIBE_CLASS(TeamWorkProgressionNode, (Component), (), (),
                       (_regularNode, _premiumNode, _progressBar, _fillStartPositionObject, _currentPositionPointer,
                        _progressBarFillImage, _prizeIcon, _premiumPrizeIcon, _currentTeamPoints, _prizeAmountText,
                        _premiumPrizeAmountText, _nodeLevelNumber, _nodePoints, _claimButton, _premiumClaimButton))
};

// Pictures of the premium prizes, on the offer.
class TeamWorkBundleImageView : public Component {
 protected:
  // Takes no data from outside, so whoever shows this view has nothing to hand it.
  void OnStart() override { SetBundleImageIcons(); }

 private:
  void SetBundleImageIcons();
  std::vector<Ref<Image>> _bundleImageIconsList;
  BOOST_DESCRIBE_CLASS(TeamWorkBundleImageView, (Component), (), (), (_bundleImageIconsList))
};

// The popup is the subscriber to prize messages, but the mark of a waiting claim sits in the
// nodes. FindLevelOf leads from a message to the node concerned.
class TeamWorkPopup : public PopupBase, public IPrizeMessageSubscriber {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;
  bool CanHandle(const PrizeMessage& message) override;
  void Handle(const PrizeMessage& message) override;

 private:
  static constexpr const char *INFO_OPEN_TRIGGER = "InfoOpen", *INFO_CLOSE_TRIGGER = "InfoClose",
                              *ALL_UNLOCKED = "AllUnlocked", *PASS_UNLOCKING = "PassUnlocking",
                              *PREMIUM_UNLOCKING = "PremiumUnlocking", *PASS_LOCK = "PassLock",
                              *SEASON_ENDED = "SeasonEnded", *PASS_UNLOCKED = "PassUnlocked";

  // A Ref can be empty, so test the result before using it.
  Ref<TeamWorkProgressionNode> FindLevelOf(const PrizeMessage& message) const;
  void InitButtons();
  void SetPassItems();
  void ShowNextPrize();
  void SetPassLockState();
  void ShowSeasonEnd();
  void SetPremiumPassStoreItemPriceTag(const Vora::FeatureStore::StoreObject& item);
  void OnUpdatedDataReceived(Teams::TeamsService::TeamAnswer answer);
  void OnPremiumPurchaseButtonClicked();
  void CloseInfoScreen();
  void OpenInfoScreen();

  // Owned by value, so it lives exactly as long as the popup object.
  Teams::Countdown _countdown;
  // Not described below, unlike the container and the template, so its nodes have to be put in by
  // code.
  std::vector<Ref<TeamWorkProgressionNode>> _progressionNodesList;
  Ref<Animator> _popupAnimator, _premiumPassStatesAnimator;
  Ref<Button> _closeButton, _premiumPurchaseButton, _infoButton, _infoCloseButton;
  Ref<Text> _pointsToQualify, _premiumUnlockPriceText, _seasonTimeLeftTextDisplay;
  Ref<Image> _progressFillImage;
  Ref<Object> _qualificationRowObject, _progressionNodeContainer;
  Ref<TeamWorkProgressionNode> _passProgressionNodeTemplate;
  // PopupBase is the one base named here: reflection doesn't learn of IPrizeMessageSubscriber.
  BOOST_DESCRIBE_CLASS(TeamWorkPopup, (PopupBase), (), (),
                       (_popupAnimator, _premiumPassStatesAnimator, _closeButton, _premiumPurchaseButton, _infoButton,
                        _infoCloseButton, _pointsToQualify, _premiumUnlockPriceText, _seasonTimeLeftTextDisplay,
                        _progressFillImage, _qualificationRowObject, _progressionNodeContainer,
                        _passProgressionNodeTemplate))
};

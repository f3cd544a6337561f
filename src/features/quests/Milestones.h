// The stages on the path of the quest, and the stretches that they stand on.
#pragma once

#include "engine/motion/Animator.h"
#include "features/quests/QuestChallengesService.h"
#include "features/quests/RewardWidgets.h"
#include "slots/tiles/LobbySlotIcon.h"

namespace Vora::Features::QuestChallenges {

// Holds the latest stage data and the unlocking that both kinds of milestone share. The screen
// keeps them in one list and works with them through the virtual methods.
class MilestoneBase : public Component {
 public:
  virtual bool UpdateMilestone(const StageData& stage);  // true: this has unlocked it
  virtual void UnlockMilestone();
  // Decides which milestone the map glides to, and for a chest also whether it can be claimed.
  virtual bool IsMilestoneInProgress() const { return false; }

  bool IsLocked() const { return _stageData.isLocked; }
  bool IsUnlockedNow() const { return _isUnlockedNow; }  // it waits to be seen unlocking
  int GetStageIndex() const { return _stageData.stageIndex; }

 protected:
  static constexpr const char *LOCKED = "Locked", *UNLOCKED = "Unlocked";

  Ref<Animator> _animator;
  // A copy, replaced at each update; the difference between old and new is what shows an
  // unlocking.
  StageData _stageData;
  // Set by PickupMilestone alone; a machine that is open when the map is built is shown open at
  // once.
  bool _isUnlockedNow = false;
  BOOST_DESCRIBE_CLASS(MilestoneBase, (Component), (), (_animator), ())
};

// A machine, with the points that were earned in it.
class SlotMilestone : public MilestoneBase {
 public:
  void SetMilestone(const LobbySlotIcon::Entry& machine, const StageData& stage, Action<const std::string&> onChosen);
  // Also renews the points and the request to unlock, even when the lock hasn't changed.
  bool UpdateMilestone(const StageData& stage) override;
  void UnlockMilestone() override;
  bool IsMilestoneInProgress() const override;

 private:
  static constexpr const char *IN_PROGRESS = "InProgress", *COMPLETED = "Completed";

  void ShowPoints();
  void AskToUnlock();
  void OnClick();

  Ref<LobbySlotIcon> _lobbySlotIcon;
  Color _lockedColor;
  Ref<Image> _progressionFill, _currencyIcon;
  Ref<Text> _progressionText;

  LobbySlotIcon::Entry _machine;
  // Tells the map that the player goes to this machine; it gets the machine's id.
  Action<const std::string&> _onChosen;
  // The delayed request to unlock, kept so that the next update can cancel it.
  Job _unlocking;
  BOOST_DESCRIBE_CLASS(SlotMilestone, (MilestoneBase), (), (),
                       (_lobbySlotIcon, _lockedColor, _progressionFill, _currencyIcon, _progressionText))
};

// Prizes to claim.
class PickupMilestone : public MilestoneBase {
 public:
  // To be called once for each copy, as it adds listeners to the buttons without removing earlier
  // ones.
  void SetPickupMilestone(const StageData& stage, Action<> onClaim);
  bool UpdateMilestone(const StageData& stage) override;
  bool IsMilestoneInProgress() const override { return !IsLocked() && _stageData.isCollected == false; }

 private:
  static constexpr const char *CLAIM = "Claim", *CLAIMED = "Claimed";

  void SetPrizes();
  void Claim();
  void OfferAgain();
  void ShowClaimed();

  Ref<Button> _claimButton, _mainButton;
  Ref<Image> _rewardImage;
  Ref<Object> _multiRewardsLayoutContainer;
  std::vector<Ref<Image>> _rewardImages;
  Ref<SingleRewardWidget> _singleRewardWidget;
  Ref<MultiRewardsWidget> _multiRewardsWidget;

  // Points to whichever of the two widgets above fits the number of prizes; SetPrizes chooses it.
  Ref<MilestoneWidgetBase> _milestoneWidget;
  BOOST_DESCRIBE_CLASS(PickupMilestone, (MilestoneBase), (), (),
                       (_claimButton, _mainButton, _rewardImage, _multiRewardsLayoutContainer, _rewardImages,
                        _singleRewardWidget, _multiRewardsWidget))
};

// Six places, each with the trail that leads on from it; the last leads into the next container.
class MilestonesContainer : public Component {
 public:
  // The screen starts a new container after this many milestones, so the prefab needs at least as
  // many places: AddMilestoneObject goes by the places and refuses a milestone beyond them.
  static constexpr int MAX_CONTAINER_SIZE = 6;

  void AddMilestoneObject(MilestoneBase& milestone);
  // For a container that has a successor; AddMilestoneObject shows just the trails between its own
  // places. The list of trails must not be empty.
  void TurnOnLastTrail() { _trailsTransforms.back()->GetObject().SetActive(true); }
  // The index counts within this container, and one out of range throws.
  void UnlockTrailByIndex(int index) { _trailsTransforms.at(index)->SetTrigger("Unlocked"); }
  void OpenTrailsByIndex(int index);  // those before it

 private:
  std::vector<Ref<Object>> _containersTransforms;
  std::vector<Ref<Animator>> _trailsTransforms;
  // Number of filled places, and so the index of the next free one.
  int _placed = 0;
  BOOST_DESCRIBE_CLASS(MilestonesContainer, (Component), (), (), (_containersTransforms, _trailsTransforms))
};

}  // namespace Vora::Features::QuestChallenges

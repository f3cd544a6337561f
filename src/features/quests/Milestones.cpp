/*
 * Draws the stages of the quest's path and reacts to presses on them. The owning screen sets up
 * each milestone once with its stage data, and later data passes through the virtual
 * UpdateMilestone, which compares the old stage with the new one and calls UnlockMilestone when
 * the lock has gone. A machine asks by itself to be unlocked and leads into its slot; a chest
 * claims its prizes by a request and then has the quest data fetched anew. The container puts
 * milestones side by side in its places and shows the trails between them.
 */
#include "features/quests/Milestones.h"

#include "core/log.h"
#include "features/quests/QuestRequests.h"
#include "features/quests/QuestTools.h"
#include "kit/AskUntilAnswered.h"
#include "kit/OnePress.h"
#include "records/ShownScene.h"
#include "screens/ConnectionPopups.h"
#include "shell/scenes/VoraSceneManager.h"

namespace Vora::Features::QuestChallenges {

REGISTER_COMPONENT(MilestoneBase);
REGISTER_COMPONENT(SlotMilestone);
REGISTER_COMPONENT(PickupMilestone);
REGISTER_COMPONENT(MilestonesContainer);

bool MilestoneBase::UpdateMilestone(const StageData& stage) {
  // The exchange stores the new stage and hands back the old one, so this is true just for the
  // update in which the lock goes. The new data is in place before UnlockMilestone runs, and
  // overrides can read it.
  bool unlocks = std::exchange(_stageData, stage).isLocked && !stage.isLocked;
  if (unlocks) UnlockMilestone();
  return unlocks;
}

void MilestoneBase::UnlockMilestone() {
  // Cleared so that the screen, which looks for waiting milestones after its glide, doesn't play
  // the same unlocking twice.
  _isUnlockedNow = false;
  _animator->SetTrigger(UNLOCKED);
}

// ---- A machine

void SlotMilestone::SetMilestone(const LobbySlotIcon::Entry& machine, const StageData& stage,
                                 Action<const std::string&> onChosen) {
  _machine = machine;
  _stageData = stage;
  _onChosen = std::move(onChosen);
  _lobbySlotIcon->BindData(machine, {});
  auto button = _lobbySlotIcon->GetLobbySlotButton();
  // The tile's own reaction to a press is taken off, so that OnClick decides what happens.
  button->OnTemplatePress.RemoveAll();
  button->OnPress.Add(this, &SlotMilestone::OnClick);
  // Not before: its package may be damaged. While it comes again, or if it doesn't, the map stays.
  _lobbySlotIcon->OnRequestGoToSlotScene.Add(this, [this](LobbySlotIcon& tile, const std::string& machineId) {
    // First the map is told, since its handler compares the scene shown now with the chosen
    // machine; the move comes last.
    _onChosen(machineId);
    QuestChallengesService::IsInQuestSlot = true;
    tile.MoveToSlotScene(machineId, false);
  });

  if (IsLocked()) _lobbySlotIcon->GetLobbySlotIconImage()->color = _lockedColor;
  _animator->SetTrigger(IsLocked() ? LOCKED : stage.completedAll ? COMPLETED : IN_PROGRESS);
  ShowPointsIcon(_currencyIcon);
  ShowPoints();
  AskToUnlock();
}

bool SlotMilestone::UpdateMilestone(const StageData& stage) {
  // The base comes first: it stores the stage that ShowPoints and AskToUnlock read.
  bool unlocks = MilestoneBase::UpdateMilestone(stage);
  ShowPoints();
  AskToUnlock();
  return unlocks;
}

void SlotMilestone::AskToUnlock() {
  // A request still waiting from the last update is dropped, so that updates in quick succession
  // don't pile up requests.
  _unlocking.Kill();
  if (!IsLocked() || !_stageData.isPossibleToUnlock) return;
  Action<Action<>> ask(this, [this](Action<> onFailed) {
    // The lock is looked at again when the request is due, because an update may have opened the
    // machine meanwhile.
    if (IsLocked()) Quest().UnlockSlotMilestone(_stageData.gameId, onFailed);
  });
  _unlocking = After(1, this, [ask] { AskUntilAnswered(ask); });
}

void SlotMilestone::UnlockMilestone() {
  MilestoneBase::UnlockMilestone();
  // Leads the picture away from _lockedColor, which SetMilestone has put on it, within a second.
  Tween::Tint(Ref<Graphic>(_lobbySlotIcon->GetLobbySlotIconImage()), Color{}, 1);
}

bool SlotMilestone::IsMilestoneInProgress() const {
  // A locked machine counts as in progress once it can be unlocked, so the map can already glide
  // to it.
  return IsLocked() ? _stageData.isPossibleToUnlock : !_stageData.completedAll;
}

void SlotMilestone::ShowPoints() {
  std::int64_t points = _stageData.userPoints, all = _stageData.maxRewardPoints;
  _progressionText->Set(IsLocked() ? "Locked" : Format("{0:N0} / {1:N0}", points, all));
  // The second value is what is still missing: 300 points of 1000 give {1000, 700}.
  _progressionFill->SetFill(objectLogic::TaskProgress{all, all - points}.Fill());
}

void SlotMilestone::OnClick() {
  if (!_lobbySlotIcon->IsStoredElseFetch() || IsLocked()) return;
  if (_lobbySlotIcon->IsLocked()) return _lobbySlotIcon->ClickOnGame();  // it tells the level, and the map stays
  // The player is elsewhere. _onChosen isn't called here but in the handler that SetMilestone has
  // put on the tile, so the map stays until then.
  if (ShownScene::currentSceneName != "slotGame_" + _machine->id) return _lobbySlotIcon->OpenGameFromQuest();
  // The player is already in this machine: closing the map is enough if the quest is being played
  // there.
  _onChosen(_machine->id);
  if (QuestChallengesService::IsInQuestSlot) return;
  // The player sits at this very machine, but outside the quest: it is entered anew, to get its missions.
  QuestChallengesService::IsInQuestSlot = QuestChallengesService::IsSwitchedBetweenSlots = true;
  VoraSceneManager::SwitchScene(MainScene::Slot, _machine->id);
}

// ---- Prizes

void PickupMilestone::SetPickupMilestone(const StageData& stage, Action<> onClaim) {
  _stageData = stage;
  // A chest that is open but not collected is first shown locked. The screen unlocks it after the
  // glide, when the player can see it.
  _isUnlockedNow = IsMilestoneInProgress();
  _animator->SetTrigger(IsLocked() || _isUnlockedNow ? LOCKED : CLAIMED);
  SetPrizes();
  _claimButton->OnPress.Add(std::move(onClaim));
  // Claim switches nothing back on itself; after a failure OfferAgain makes the button pressable
  // again.
  OnOnePress(_claimButton, this, {this, &PickupMilestone::Claim});
  _mainButton->OnPress.Add(this, [this] {
    _milestoneWidget ? _milestoneWidget->ShowWidget() : log::Error("PickupMilestone: Widget type was not set!");
  });
}

void PickupMilestone::SetPrizes() {
  auto& prizes = _stageData.availablePrizesData;
  // One prize shows its own picture, several show the layout, and with none both stay hidden. Then
  // _milestoneWidget stays unset too, and a press on the main button just logs an error.
  _rewardImage->GetObject().SetActive(prizes.size() == 1);
  _multiRewardsLayoutContainer->SetActive(prizes.size() > 1);
  if (prizes.empty()) {
    log::Error("{0}: Missing AvailablePrizes configs for stage index {1}!", "QuestChallengesMainScreen",
               GetStageIndex());
  } else if (prizes.size() == 1) {
    _rewardImage->SetSprite(AvailablePrizesUtils::GetAvailablePrizeSprite(prizes.front()));
    _singleRewardWidget->SetWidget(prizes.front());
    _milestoneWidget = _singleRewardWidget;
  } else {
    ShowRewardImages(_rewardImages, prizes);
    _multiRewardsWidget->SetWidget(prizes);
    _milestoneWidget = _multiRewardsWidget;
  }
}

// The prizes themselves come down the prize chain. The map may be opened anew before the answer comes.
void PickupMilestone::Claim() {
  // Marks this chest as the source; it is cleared when the claim fails or the screen is removed.
  Quest().SourceTransform = GetObject();
  New<HttpCollectStageRewardCommand>()
      ->With(GetStageIndex())
      .WithResponseHandler([chest = Ref<PickupMilestone>(this)](std::shared_ptr<objectLogic::Message>) {
        // Before the request for new data: with isCollected already set, the coming update doesn't
        // trigger the claim animation a second time.
        if (chest) chest->ShowClaimed();
        Quest().RequestQuestChallengesLobbyData();
      })
      .WithErrorHandler([chest = Ref<PickupMilestone>(this)] {
        if (chest) chest->OfferAgain();
        Quest().RequestQuestChallengesLobbyData([chest] {  // only the answer may have been lost
          // After the fresh data, a refusal is told just if this chest still exists, is still
          // uncollected and hasn't been pressed again meanwhile.
          bool isOffered = chest && chest->_stageData.isCollected != true && chest->_claimButton->IsInteractable();
          if (isOffered) UIlogic::TellOfRefusal();
        });
      })
      .Execute();
}

void PickupMilestone::OfferAgain() {
  Quest().SourceTransform = nullptr;
  _claimButton->SetInteractable(true);
}

bool PickupMilestone::UpdateMilestone(const StageData& stage) {
  // Must come before the base call, which overwrites the stage: afterwards the chest would no
  // longer count as in progress and the animation would be missed.
  if (IsMilestoneInProgress() && stage.isCollected == true) ShowClaimed();
  return MilestoneBase::UpdateMilestone(stage);
}

void PickupMilestone::ShowClaimed() {
  _stageData.isCollected = true;
  _isUnlockedNow = false;  // an answer to an earlier map comes while this one glides in
  _animator->SetTrigger(CLAIM);
}

// ---- Their stretch of the path

void MilestonesContainer::AddMilestoneObject(MilestoneBase& milestone) {
  if (_placed == std::ssize(_containersTransforms))
    return log::Error("MilestonesContainer: Container is full, can't add more milestone objects to it!!");
  // Trail n leads from place n to place n + 1, so it appears when the next place is filled: the
  // third milestone shows trail 1.
  if (_placed > 0) _trailsTransforms[_placed - 1]->GetObject().SetActive(true);
  auto& place = _containersTransforms[_placed++];
  place->SetActive(true);
  milestone.GetObject().SetParent(place, Keep::LocalPlace);
  // The container grows with its content, so a part-filled one leaves no gap at the end: three
  // places of 200 make it 600 wide.
  GetPlace().SetWidth(place->place.Width() * static_cast<float>(_placed));
}

void MilestonesContainer::OpenTrailsByIndex(int index) {
  // The index may lie outside this container. With six trails, 8 opens all six, and a negative
  // number opens none.
  for (int i = 0; i < std::min<int>(index, std::ssize(_trailsTransforms)); ++i)
    _trailsTransforms[i]->SetTrigger("Open");
}

}  // namespace Vora::Features::QuestChallenges

/*
 * Runs the map popup of the quest, from building the path to moving on to the next round. Build
 * makes a milestone for each usable stage, hidden and untouchable; a glide then leads to the
 * current one, and its end unlocks waiting chests and hands the controls to the player. Later data
 * events update the same milestones, or rebuild the map when the round has changed, and then check
 * whether the round is over. Advancing clears the map, asks for the next round and builds again,
 * whether that worked or not. The flag _isAdvancing and the round numbers keep these paths from
 * crossing.
 */
#include "features/quests/QuestChallengesMainScreen.h"

#include "core/ConstPlayerPrefs.h"
#include "core/Replaced.h"
#include "core/TimeLeft.h"
#include "core/log.h"
#include "features/quests/QuestChallengesTutorial.h"
#include "features/quests/QuestPoints.h"
#include "features/quests/QuestPopupCommands.h"
#include "features/quests/QuestTools.h"
#include "kit/OnePress.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/AssetBundleControllerType.h"
#include "records/ShownScene.h"
#include "screens/ConnectionPopups.h"
#include "screens/InfoPopup.h"
#include "sound/VoraSoundManager.h"

namespace Vora::Features::QuestChallenges {

REGISTER_COMPONENT(NextRoundLoader);
REGISTER_COMPONENT(QuestChallengesMainScreen);

namespace {

using Screen = QuestChallengesMainScreen;
constexpr const char* Intro = "Quest_MainScreen_Intro";
constexpr int ContainerSize = MilestonesContainer::MAX_CONTAINER_SIZE;

// Machines carry their id as text, the stage as a number. The result is empty when the data or the
// machine is missing, and MakeMilestone then leaves the stage out.
LobbySlotIcon::Entry FindMachine(int gameId) {
  if (auto machines = Quest().GetQuestChallengesSlotsData())
    for (auto& machine : machines->slots)
      if (machine && machine->id == std::to_string(gameId)) return machine;
  return {};
}

void Rename(Object& copy, const std::string& ending) {
  // "Slot(Clone)" with the ending "_stageIndex=4" becomes "Slot_stageIndex=4", which makes the
  // copies easy to tell apart.
  copy.name = Replaced(copy.name, "(Clone)", ending);
}

}  // namespace

// ---- Coming and going

void Screen::initPopup(const AnyData&) {
  // If any step of the opening throws, the popup is removed, so that no half-built map is left on
  // the screen.
  try {
    BindButtons();
    Events().QuestChallengesUpdatedDataEvent.AddListener({this, &Screen::OnQuestChallengesUpdatedDataEventHandler});
    Events().QuestChallengesAdvancedToNextRound.AddListener({this, &Screen::OnAdvanceEnded});
    // There is one such action for the whole program, so the screen opened last is the one that
    // advances.
    OnStartAdvancingToNextRoundEvent = {this, &Screen::StartAdvancing};
    VoraSoundManager::Instance->PlayMusicClip(_themeMusicControl, GetObject());
    _popupAnimator->SetTrigger(START);
    Build();
    // The glide waits for the intro to end.
    After(Utils::GetAnimationDuration(_popupAnimator, Intro), this, {this, &Screen::SnapToMilestone});
    if (SideButtonsManager::Instance) SideButtonsManager::Instance->CreateQuestChallengesSideButton();
  } catch (const std::exception& error) {
    log::Error("{0}: Error opening popup!, ex -> {1}", "QuestChallengesMainScreen", ExceptionText(error));
    DestroyPopup();
  }
}

void Screen::BindButtons() {
  auto market = [](QuestChallengesMarketTabType tab) {
    return [tab] { New<OpenQuestChallengesMarketPopupCommand>()->With(tab).Execute(); };
  };
  OnOnePress(_closeButton, this, {this, &Screen::ClosePopup});
  OnOnePress(_informationButton, this, {this, &Screen::ShowInformation});
  OnPressed(_nextRoundButton, this, {this, &Screen::OfferNextRound});
  OnPressed(_currencyButton, this, market(QuestChallengesMarketTabType::Buying));
  OnPressed(_marketButton, this, market(QuestChallengesMarketTabType::Trading));
  // The ways out of the map, except closing it, stay shut until the glide is over; the next round
  // opens later, when it is possible.
  _nextRoundButton->SetInteractable(false);
  SetSideButtons(false);
}

void Screen::SetSideButtons(bool areInteractable) {
  SetButtonsInteractable({_informationButton, _currencyButton, _marketButton}, areInteractable);
}

void Screen::ShowInformation() {
  Object::Copy(_informationPopup_PREFAB, GetObject())->Get<InfoPopup>()->InformationPopupDestroyedEvent = {
      // The button is pressable again when the information is closed, so it can be opened again.
      this, [this] { _informationButton->SetInteractable(true); }};
}

void Screen::SetEndTimer() {
  std::int64_t left = MillisecondsUntil(Quest().GetQuestChallengesEndDate());
  // When the quest is over the map closes, whether it has just been built or has been open until
  // that moment.
  if (left <= 0) return ClosePopup();
  RunCountdown(_timerGuid, {.label = _timerText, .milliseconds = left, .onEnd = {this, &Screen::ClosePopup}});
}

void Screen::OnSlotMilestoneClickedHandler(const std::string& machineId) {
  if (SideButtonsManager::Instance) SideButtonsManager::Instance->RemoveButton(SideButtonType::QuestChallengesLobby);
  if (ShownScene::IsSlot() && !ShownScene::currentSceneName.ends_with(machineId))
    QuestChallengesService::IsSwitchedBetweenSlots = true;
  // Just the map goes away here; the caller moves the player to the machine.
  ClosePopup();
}

void Screen::ClosePopup() {
  // Otherwise a round popup that is still waiting for its points could come up over the closing
  // map.
  _roundEnd.Stop();
  _popupAnimator->Get<FadeGroup>()->interactable = false;
  DestroyAfterOutro(_popupAnimator, Intro);
}

void Screen::OnRemoved() {
  // It may point to a chest of this map, which goes with it.
  Quest().SourceTransform = nullptr;
}

// ---- The path

void Screen::Clear() {
  _trailsContainer->GetObject().DestroyChildren();
  // Both lists hold references to the children destroyed above. An empty list of milestones also
  // makes the handler of data updates return at once, which matters while the next round is
  // awaited.
  _questMilestones.clear();
  _milestoneTrailContainers.clear();
}

void Screen::Build() {
  Clear();
  // Remembered so that a later update can tell whether the map still shows the current round.
  _builtRound = Quest().GetQuestChallengesCurrentRound();
  // The path is invisible and can't be touched or scrolled until the glide has shown it and
  // OnSnappedToMilestoneHandler opens it.
  _trailsContainer->SetAlpha(0);
  _trailsContainer->takesTouches = false;
  _ViewPortTransform->SetEnabled(false);
  _currentRoundText->Set(Quest().GetQuestChallengesRound());
  SetStages();
  SetEndTimer();
  // After SetStages, because it asks which milestone is the current one.
  CheckForTutorial();
}

// Gives an empty reference for a stage of another kind or an unknown machine. The copy is made
// under the popup and gets its real parent in AddMilestoneObject.
Ref<MilestoneBase> Screen::MakeMilestone(const StageData& stage) {
  if (stage.IsReward()) {
    auto pickup = Object::Copy(_pickupMilestonePrefab, GetObject())->Get<PickupMilestone>();
    pickup->SetPickupMilestone(stage, {this, [this] { PlayEffect(_claimSoundControl); }});
    return pickup;
  }
  if (!stage.IsMachine()) return {};
  auto machine = FindMachine(stage.gameId);
  if (!machine) {
    log::Error("{0}: Couldn't get slotData for slot id {1}!", "QuestChallengesMainScreen", stage.gameId);
    return {};
  }
  auto slot = Object::Copy(_slotMilestonePrefab, GetObject())->Get<SlotMilestone>();
  slot->SetMilestone(machine, stage, {this, &Screen::OnSlotMilestoneClickedHandler});
  return slot;
}

void Screen::SetStages() {
  auto& containers = _milestoneTrailContainers;
  int reached = 0;
  for (auto& stage : Quest().GetQuestChallengesStagesData()) {
    auto milestone = MakeMilestone(stage);
    if (!milestone) continue;
    Rename(milestone->GetObject(), Format("_stageIndex={0}", stage.stageIndex));
    // Counts the milestones placed so far, not the stage index, so a stage that was left out makes
    // no gap in the path.
    int position = std::ssize(_questMilestones);
    if (position % ContainerSize == 0) {
      // A new container begins at positions 0, 6, 12 and so on; the last trail of the one before
      // now has somewhere to lead.
      if (!containers.empty()) containers.back()->TurnOnLastTrail();
      auto container = Object::Copy(_milestonesContainerPrefab, _trailsContainer->GetObject());
      Rename(*container, Format("_{0}", containers.size()));
      containers.push_back(container->Get<MilestonesContainer>());
    }
    containers.back()->AddMilestoneObject(*milestone);
    _questMilestones.push_back(milestone);
    // Ends as the position of the last unlocked milestone, or 0 if there is none.
    if (!milestone->IsLocked()) reached = position;
  }
  if (containers.empty()) log::Error("QuestChallengesMainScreen: Create milestone objects before creating containers!");
  // Each container gets the position as seen from its own start. With 8 reached, the first gets 8
  // and opens all its trails, the second gets 2 and opens two, and a third gets -4 and opens none.
  for (int i = 0; i < std::ssize(containers); ++i) containers[i]->OpenTrailsByIndex(reached - i * ContainerSize);
}

void Screen::UnlockTrailTo(const Ref<MilestoneBase>& milestone) {
  // The trail that leads to a milestone has the number before it. Position 7 gives trail 6, the
  // first of the second container; position 0 gives -1, as nothing leads there.
  int trail = std::ranges::find(_questMilestones, milestone) - _questMilestones.begin() - 1;
  if (trail >= 0) _milestoneTrailContainers[trail / ContainerSize]->UnlockTrailByIndex(trail % ContainerSize);
}

// Several stages can be in progress at once, such as an unclaimed chest and a machine after it;
// the one with the highest stage index wins. Empty if there is none.
Ref<MilestoneBase> Screen::GetCurrentMilestoneObject() const {
  Ref<MilestoneBase> current;
  for (auto& each : _questMilestones)
    if (each->IsMilestoneInProgress() && (!current || each->GetStageIndex() > current->GetStageIndex())) current = each;
  return current;
}

void Screen::OnQuestChallengesUpdatedDataEventHandler() {
  if (_questMilestones.empty()) return;
  if (_builtRound != Quest().GetQuestChallengesCurrentRound()) return BuildAnew();  // an earlier map has asked for it
  auto& stages = Quest().GetQuestChallengesStagesData();
  for (auto& milestone : _questMilestones) {
    // Matched by stage index, since the positions differ once a stage has been left out. A
    // milestone without a stage in the new data stays as it is.
    auto stage = std::ranges::find(stages, milestone->GetStageIndex(), &StageData::stageIndex);
    if (stage == stages.end() || !milestone->UpdateMilestone(*stage)) continue;
    // From here on the milestone has been unlocked by this very update; one that was open before
    // has been skipped above.
    if (stage->IsMachine()) PlayEffect(_stageUnlockedControl);
    UnlockTrailTo(milestone);
  }
  CheckForNextRound();
}

void Screen::SnapToMilestone() {
  // Without milestones there is no glide whose end would switch the buttons on.
  if (_questMilestones.empty()) return SetSideButtons(true);
  auto target = IsAllStagesCompleted() ? _questMilestones.back() : GetCurrentMilestoneObject();
  if (!target) log::Error("Failed to find a milestone to snap to");
  // If no milestone is in progress, the map still glides, to its beginning, because the glide is
  // also what makes the path visible and usable.
  int position = target ? std::ranges::find(_questMilestones, target) - _questMilestones.begin() : 0;
  After(0.5, this, [this, position] { SnapToTransform(position); });
}

// The map glides in from its far end, so that the player sees the way.
void Screen::SnapToTransform(int position) {
  int count = std::ssize(_questMilestones);
  // The map may have been cleared during the half second before this call.
  if (position >= count) return;
  Place &target = _questMilestones[position]->GetPlace(), &content = _trailsContainer->GetPlace();
  float x = content.WorldToLocal(target.WorldPosition()).x, width = target.Width();
  // At least 1, so that a path that fits the window doesn't lead to a division by zero.
  float window = _ViewPortTransform->GetPlace().Width(), room = std::max(_ViewPortTransform->Room().x, 1.f);
  bool isFarAlong = position >= count / 2;
  // Where in the window the target should stand: near the right edge in the far half of the path,
  // near the left edge in the near half. With a window of 1000 and a width of 200, a far target
  // stands at 400 and the very last at 800; a near one stands at 500 and the first at 100.
  float shownAt = isFarAlong ? window - (position == count - 1 ? 1 : 3) * width : (position == 0 ? 0.5f : 2.5f) * width;
  // The scroll is a share from 0 to 1. For a far target at x = 1700, shown at 400 with a room of
  // 2000, it ends at 1300 / 2000 = 0.65, having started at 0. A target in the near half is reached
  // from 1.
  float start = isFarAlong ? 0 : 1, end = position == 0 ? 0 : std::clamp((x - shownAt) / room, 0.f, 1.f);

  _ViewPortTransform->SetHorizontal(start);
  Tween::Fade(_trailsContainer, 1, 1);
  Tween::Value(this, start, end, 2, [this](double share) { _ViewPortTransform->SetHorizontal(share); })
      .Ease(Ease::InOutSine)
      .OnDone({this, &Screen::OnSnappedToMilestoneHandler});
}

void Screen::OnSnappedToMilestoneHandler() {
  bool hasUnlocked = false;
  for (auto& milestone : _questMilestones) {
    if (!milestone->IsUnlockedNow()) continue;
    // Just chests wait like this. Clearing their mark here keeps a later glide from unlocking them
    // again.
    milestone->UnlockMilestone();
    UnlockTrailTo(milestone);
    hasUnlocked = true;
  }
  // When something has just unlocked, the check is left to the next data update, so that no popup
  // covers the animation.
  if (!hasUnlocked) CheckForNextRound();
  float delay = Quest().GetQuestChallengesDesign().TutorialStartDelay;
  // Without the tutorial the controls open with no delay. With it, the design's delay counts if it
  // is above 0, else 2 seconds.
  After(!_showTutorial ? 0
        : delay > 0    ? delay
                       : 2,
        this, [this] {
          if (_showTutorial) StartTutorial();
          _trailsContainer->takesTouches = true;
          _ViewPortTransform->SetEnabled(true);
          SetSideButtons(true);
        });
}

// ---- The tutorial

void Screen::CheckForTutorial() {
  auto current = GetCurrentMilestoneObject();
  bool isAtStart = Quest().GetQuestChallengesCurrentRound() == 1 && current && current->GetStageIndex() == 0;
  // A player who is past the first stage gets the mark as if the tutorial had been seen, so it
  // won't appear in a later round either.
  if (!isAtStart) Preferences::SetInt(ConstPlayerPrefs::QUEST_CHALLENGES_TUTORIAL, 1);
  _showTutorial = !Preferences::Has(ConstPlayerPrefs::QUEST_CHALLENGES_TUTORIAL);
}

void Screen::StartTutorial() {
  auto tutorial = Object::Copy(_questChallengesTutorial, GetObject())->Get<QuestChallengesTutorial>();
  tutorial->AddTutorialGameObject(
      _marketButton->GetObject(), 1,
      {this, [this, tutorial] { _marketButton->OnPress.Add(tutorial.Get(), &FadingTutorial::DoNextTutorialStep); }});
}

// ---- The next round

bool Screen::IsAllStagesCompleted() {
  auto& stages = Quest().GetQuestChallengesStagesData();
  // all_of is true for an empty list, so missing stages would otherwise pass for a finished round.
  return !stages.empty() && std::ranges::all_of(stages, &StageData::IsDone);
}

void Screen::CheckForNextRound() {
  // During the change the data may still belong to the old round, whose end must not be told
  // again.
  if (_isAdvancing) return;
  if (Quest().IsPossibleToAdvanceNextRound()) return OnPossibleToAdvanceNextRound();
  // The offer is forgotten as soon as advancing isn't possible, so the next opportunity is
  // announced by itself again.
  Preferences::Delete(ConstPlayerPrefs::QUEST_SEEN_NEXT_ROUND_POPUP);
  if (IsAllStagesCompleted()) TellRoundEnd(0, &Screen::TellQuestCompleted);
}

void Screen::OnPossibleToAdvanceNextRound() {
  // With everything done, a popup tells of the finished round or quest, and the button on the map
  // stays as it is. The lines below are for a player who may advance with stages still open.
  if (IsAllStagesCompleted())
    return TellRoundEnd(1.5, [] {
      Quest().IsNextRoundExist() ? New<OpenQuestChallengesCompletedRoundPopupCommand>()->Execute()
                                 : TellQuestCompleted();
    });
  _nextRoundButton->SetInteractable(true);
  _nextRoundAnimator->SetTrigger(NEXT_ROUND_AVAILABLE);
  TellRoundEnd(0, {this, [this] {
                     // The popup comes by itself once; after that the player uses the button. The
                     // mark is read after the wait, in case the button was pressed meanwhile.
                     if (!Preferences::Has(ConstPlayerPrefs::QUEST_SEEN_NEXT_ROUND_POPUP)) OfferNextRound();
                   }});
}

void Screen::TellRoundEnd(double delay, Action<> tell) {
  // At most one announcement waits at a time, although each data update may ask for one.
  _roundEnd.Stop();
  _roundEnd = Start(this, AfterPoints(delay, std::move(tell)));
}

// Points of the chest that has led there are still on their way.
Routine Screen::AfterPoints(double delay, Action<> goOn) {
  co_await Seconds(delay);
  co_await Until([counter = GetInChildren<QuestPointsCounter>()] { return !counter->IsCounting(); });
  goOn();
}

void Screen::OfferNextRound() {
  Preferences::SetInt(ConstPlayerPrefs::QUEST_SEEN_NEXT_ROUND_POPUP, 1);
  New<OpenQuestChallengesNextRoundConfirmPopupCommand>()->Execute();
}

void Screen::TellQuestCompleted() {
  // The exchange sets the mark and gives back its old value, so repeated updates open this popup
  // once.
  if (!std::exchange(Quest().WasQuestCompletedSeenThisSession, true))
    New<OpenQuestChallengesEventCompletedPopupCommand>()->Execute();
}

void Screen::StartAdvancing() {
  if (Quest().IsQuestTimeOver() || !Quest().IsPossibleToAdvanceNextRound()) return;
  // A second call during the change ends here, so the round advances one step at a time.
  if (std::exchange(_isAdvancing, true)) return;
  _roundEnd.Stop();
  Tween::Fade(_trailsContainer, 0, 1);
  auto cover = [this](Ref<Object> prefab) {
    _nextRoundLoaderObject = Object::Copy(prefab, GetObject())->Get<NextRoundLoader>();
    // A third into the loader's animation the map is cleared behind it.
    After(_nextRoundLoaderObject->Duration() / 3, this, {this, &Screen::Advance});
  };
  // The change of round doesn't depend on the loader: the second callback advances without one.
  LoadTemplateFromPackage(AssetBundleControllerType::QUEST_CHALLENGES, "NextRoundLoader", {this, cover},
                          {this, &Screen::Advance});
}

void Screen::Advance() {
  Clear();
  // Taken before the request, so that OnAdvanceEnded can tell whether the round has really
  // changed.
  _roundBefore = Quest().GetQuestChallengesCurrentRound();
  Quest().AdvanceToNextRound({this, &Screen::OnAdvanceEnded});
}

// After a failure it is the old round that is built again.
void Screen::OnAdvanceEnded() {
  // Called both by the request itself and by the event that initPopup listens to. The first call
  // clears the flag, and the second finds nothing to do.
  if (!std::exchange(_isAdvancing, false)) return;
  BuildAnew();
  // The same round as before means that advancing has failed, and the player is told after the map
  // is back.
  if (Quest().GetQuestChallengesCurrentRound() == _roundBefore) UIlogic::TellOfRefusal();
}

void Screen::BuildAnew() {
  _roundEnd.Stop();
  _nextRoundAnimator->SetTrigger(NEXT_ROUND_UNAVAILABLE);
  _nextRoundButton->SetInteractable(false);
  Build();
  After(1, this, [this] {
    SnapToMilestone();
    // The loader is closed when the new map is ready to glide in. The reference is emptied first,
    // so a later rebuild doesn't close it again; a rebuild without a loader skips this.
    if (auto loader = std::exchange(_nextRoundLoaderObject, {})) loader->Close();
  });
}

void NextRoundLoader::OnCreated() {
  if (_texts.empty()) log::Error("NextRoundLoader: Missing texts references in loader object!");
  // The loader is made before the round advances, so the coming round is one more: in round 2 it
  // shows 3.
  for (auto& text : _texts) text->Set(std::to_string(Quest().GetQuestChallengesCurrentRound() + 1));
  _animator->SetTrigger("NextRound");
}

float NextRoundLoader::Duration() const {
  return Utils::GetAnimationDuration(_animator, "NextRound_FadeToBlack");
}

void NextRoundLoader::Close() {
  _animator->SetTrigger("End");
  // The object goes once its closing animation has had time to play.
  After(Utils::GetAnimationDuration(_animator, "NextRound_FadeToBlack_Outro"), this, [this] { GetObject().Destroy(); });
}

}  // namespace Vora::Features::QuestChallenges

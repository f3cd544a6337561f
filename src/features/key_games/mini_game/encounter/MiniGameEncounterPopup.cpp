/*
 * Runs the pop-up in which keys are shot at targets, from its intro to the last stage. initPopup
 * takes the manager out of the pop-up's data and plays the intro, whose callback builds the first
 * stage through SetStages, ShowStage and BuildStage. The spawned stage then reports by events: a
 * shot turns touches off, and its answer turns them on again or, when the stage is won, leads to
 * CompleteStage. From there the way goes through OnAdvanced, which shows the next stage in the
 * same pop-up or closes it. What is shown is read from the manager's current state, so that state
 * has to be stored before any of these steps run.
 */
#include "features/key_games/mini_game/encounter/MiniGameEncounterPopup.h"

#include "core/ConstPlayerPrefs.h"
#include "core/NumberText.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "features/key_games/mini_game/popups/MiniGamePopups.h"
#include "features/key_games/mini_game/popups/PrizeViews.h"
#include "network/NobodyWaits.h"
#include "records/prizes/AvailablePrizes.h"
#include "screens/ConnectionPopups.h"
#include "screens/TimeIsUp.h"
#include "ui/AutoSpin.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(MiniGameIntro);

// Waits for the length of the opening animation plus ANIMATION_OFFSET_TIME before EndIntro: an
// animation of 2 gives a delay of 3. The callback is stored first, because EndIntro calls it.
void MiniGameIntro::InitIntro(Action<> callback) {
  onFinishIntroCallback = std::move(callback);
  GetObject().SetActive(true);
  _animator->SetTrigger(START);
  After(Utils::GetAnimationDuration(_animator, "MGIntro_In") + ANIMATION_OFFSET_TIME, this,
        {this, &MiniGameIntro::EndIntro});
}

// The callback runs as the closing animation starts, not after it, so the stage is already being
// built while the title leaves. FinishIntro hides the object once that animation has had its time.
void MiniGameIntro::EndIntro() {
  _animator->SetTrigger(END);
  After(Utils::GetAnimationDuration(_animator, "MGIntro_Out"), this, {this, &MiniGameIntro::FinishIntro});
  onFinishIntroCallback();
}

namespace Features::MiniGame::Encounter {

REGISTER_COMPONENT(MiniGameStageIndicator);
REGISTER_COMPONENT(MiniGameEncounterPopup);

namespace {

// Matches part of the type, so any type containing "finish" counts. Such an entry is left out of
// the stage count, and reaching it closes the pop-up.
bool OnlyClosesTheList(const Data::StageData& stage) {
  return log::Contains(stage.type, "finish");
}

// The null test guards the log line alone; Fill receives the list as it is, with any null entries.
void ShowPrizesIn(const Ref<Object>& display, const Ref<Object>& prefab, const Data::Prizes& prizes) {
  Popups::MiniGamePrizeItem::Fill(display, prefab, prizes);
  for (auto& prize : prizes)
    if (prize)
      log::logMsg(LogLevel::Log, Format("{0} - Add new prize with giftType : {1} to prizes display",
                                        "MiniGameEncounterPopup", NameOf(prize->giftType)));
}

}  // namespace

void MiniGameStageIndicator::SetOn(bool isOn) {
  _onObject->SetActive(isOn);
  _offObject->SetActive(!isOn);
}

// ---- Opening and closing

void MiniGameEncounterPopup::initPopup(const AnyData& data) {
  _miniGameCoreManager = MiniGameCoreManager::In(data);
  // Without a manager there is no state and no event to listen to, so the pop-up goes before the
  // open flag is set.
  if (!_miniGameCoreManager) return DestroyPopup();
  IsEncounterPopupOpen = true;
  // The manager does not raise this for a failed state request that was sent while NobodyWaits
  // held, so a quiet refresh in the background leaves the pop-up open.
  _miniGameCoreManager->OnAnyHttpErrorEvent.Add(this, &MiniGameEncounterPopup::DestroyPopupWithAnimation);
  OnEventEnd(this, {this, [this] {
                      if (!_finishedEncounter) UIlogic::CloseAtTheEnd(*this);  // a stage that is won still pays
                    }});
  // The stage is built from the intro's callback, so without an intro nothing would ever appear.
  if (!_miniGameIntro) return void(GiveUp("MiniGameEncounterPopup - The intro object is missing"));
  MiniGameCoreManager::PlayMiniGameSound(_stageEncounterBgMusic, GetObject());  // the map's goes on
  _miniGameIntro->InitIntro({this, [this] {
                               try {
                                 // A standard exception from building the stage ends here: it is
                                 // logged and the pop-up removed, instead of passing on into the
                                 // intro's timer.
                                 SetStages();
                               } catch (const std::exception& error) {
                                 GiveUp(Format("{0} Error, ex -> {1}", "MiniGameEncounterPopup", ExceptionText(error)));
                               }
                             }});
}

void MiniGameEncounterPopup::SetStages() {
  // Taken before the stage is built and kept for later, because OnStageLoaded asks about the same
  // preference. It needs both signs: the state still counts as a first time, and the preference is
  // not stored yet.
  _isFirstEncounter = _miniGameCoreManager->IsFirstTimeStageState() &&
                      !Preferences::Has(ConstPlayerPrefs::MINI_GAME_ENCOUNTER_FIRST_TIME_POPUP);
  parent->SetActive(true);
  // On false GiveUp has already destroyed the pop-up, so nothing below may touch it.
  if (!ShowStage()) return;
  _animator->SetTrigger(START);
  CheckForAutoClose();
  Listen();
  // The stage may have been won on an earlier visit that could not advance. There is no shot to
  // watch then, hence no delay.
  if (_miniGameCoreManager->CheckForEndOfStage()) CompleteStage(0);
  if (GoesByItself(PopupData)) return;  // all explanations wait until somebody looks
  // Stays empty unless this is the first encounter. When the rounds are shown as well, it is
  // handed on as their closing callback, so the two explanations come one after the other.
  Action<> explain;
  if (_isFirstEncounter)
    explain = {this, [this] { _miniGameCoreManager->OpenRoundPopupAsChild("MgEncounterFirstTime_Popup"); }};
  // OpenRoundsPopup looks at this when it is called: a failure to fetch the rounds is then logged
  // without telling the player.
  NobodyWaits unseen;  // the rounds come by themselves
  // The counter can be dereferenced here because ShowStage gives up when there is no user stage.
  if (IsFirstTime(ConstPlayerPrefs::MINI_GAME_ROUNDS_POPUP_FIRST_TIME, *_miniGameCoreManager->GetEventCounter()))
    OpenRoundsPopup(explain);
  else
    explain();
}

// Kept out of ShowStage, which runs again for each further stage and would otherwise add every
// handler once more.
void MiniGameEncounterPopup::Listen() {
  infoBtn->OnPress.Add(this, [this] { Popups::MiniGameInfoPopup::Open(miniGameInfoPopupPrefab, GetObject()); });
  closeBtn->OnPress.Add(this, &MiniGameEncounterPopup::OnClickedClose);
  _mgRoundButton->OnPress.Add(this, [this] { OpenRoundsPopup(); });
  _salePopupButton->OnPress.Add(this, &MiniGameEncounterPopup::OfferKeys);
  _miniGameCoreManager->OnKeysUpdatedEvent.Add(this, &MiniGameEncounterPopup::ShowTexts);
}

// Who leaves the very first one without a shot may not have seen what it is about.
void MiniGameEncounterPopup::OnClickedClose() {
  if (!graphicRaycaster->takesTouches) return;  // another finger has shot meanwhile
  _isFirstEncounter && _miniGameCoreManager->IsFirstTimeStageState() ? areYouSure->SetActive(true)
                                                                     : DestroyPopupWithAnimation();
}

// Touches go off before the closing animation, so no target or button reacts while it plays;
// OnClickedClose tests the same flag.
void MiniGameEncounterPopup::DestroyPopupWithAnimation() {
  graphicRaycaster->takesTouches = false;
  DestroyAfterOutro(_animator, "Popuptp_ScaleUp_Outro");
}

// Removes the pop-up at once, without the closing animation. It returns false so that a caller can
// pass the result straight on. An empty reason marks an ordinary end, such as a finished event,
// and is not logged.
bool MiniGameEncounterPopup::GiveUp(const std::string& why) {
  if (!why.empty()) log::Error(why);
  DestroyPopup();
  return false;
}

// Asks for a fresh state on the way out, but only with a manager and while the world is running.
// The dialog response is given in either case, so whoever waits for it is not left hanging.
void MiniGameEncounterPopup::OnRemoved() {
  IsEncounterPopupOpen = false;
  if (_miniGameCoreManager && World::IsRunning()) _miniGameCoreManager->LookForNews();
  DialogResponse(true);
}

// ---- The stage

bool MiniGameEncounterPopup::ShowStage() {
  // This test comes first because a user stage implies that MiniGameStateData is there, which the
  // next test dereferences.
  if (!_miniGameCoreManager->UserStage()) return GiveUp("MiniGameEncounterPopup - The mini game data is null");
  if (!_miniGameCoreManager->MiniGameStateData->roundData)
    return GiveUp("MiniGameEncounterPopup - The stages from round data is null");
  if (_miniGameCoreManager->IsUserFinishedMgFeature()) return GiveUp({});
  // CompleteStage left this flag set and touches off for the stage before; both have to be undone
  // or the new stage could not be played.
  _finishedEncounter = false;
  graphicRaycaster->takesTouches = true;
  // Clears the previous stage's targets, since BuildStage adds the new one under the same parent.
  _stagesParent->DestroyChildren();
  ShowPrizes();
  ShowTexts();
  ShowIndicators();
  return BuildStage();
}

void MiniGameEncounterPopup::ShowPrizes() {
  auto& manager = *_miniGameCoreManager;
  auto stage = manager.MiniGameStateData->stageData;
  // stageData may be null although there is a user stage; an empty list is filled in then.
  ShowPrizesIn(trToSpawnSecondPrizesAt, miniGamePrizeItemPrefab,
               stage ? stage->availablePrizesOnComplete : Data::Prizes{});
  ShowPrizesIn(grandTrToSpawnSecondPrizesAt, grandMiniGamePrizeItemPrefab, manager.GrandAvailablePrizesOnComplete);
  currentEncounterRewardText->Set(Utils::ToNumberFormatted(manager.UserStage()->totalWin, 3));
  grandPrizeRewardText->Set(Utils::ToNumberFormatted(manager.GrandPrize, 3));
  // The stage index counts from zero: index 0 with three playable stages reads "Stage 1/3". Adding
  // 1LL does the sum in a wider type, so even the largest int cannot overflow.
  titleNameText->Set(Format("Stage {0}/{1}", manager.UserStage()->stage + 1LL, CountStages()));
}

// Runs for each new stage, after each answered shot and on every change of keys, and always reads
// the manager's current numbers.
void MiniGameEncounterPopup::ShowTexts() {
  keysAmountText->Set(_miniGameCoreManager->GetCurrentKeysTxt());
  _roundButtonText->Set("Round " + _miniGameCoreManager->GetCurrentPartsTxt());
}

// Four entries of which the last has a type with "finish" in it give 3, for the title as well as
// for the indicators.
int MiniGameEncounterPopup::CountStages() const {
  return static_cast<int>(std::ranges::count_if(_miniGameCoreManager->MiniGameStateData->roundData->stages,
                                                std::not_fn(OnlyClosesTheList)));
}

// Passed stages and the current one are lit: with user stage 1 and a count of 3, the first two are
// on and the third is off.
void MiniGameEncounterPopup::ShowIndicators() {
  _indicatorParent->DestroyChildren();
  for (int stage = 0, count = CountStages(); stage < count; ++stage)
    Object::Copy(_indicator, _indicatorParent)
        ->Get<MiniGameStageIndicator>()
        ->SetOn(_miniGameCoreManager->UserStage()->stage >= stage);
}

bool MiniGameEncounterPopup::BuildStage() {
  // A sale takes the place of targets in this stage. The pop-up stays open, hence true, and
  // OnAdvanced goes on once the sale has been passed.
  if (_miniGameCoreManager->IsInPopupStage()) {
    _miniGameCoreManager->PassSaleStage({this, &MiniGameEncounterPopup::OnAdvanced});
    return true;
  }
  auto& stages = _miniGameCoreManager->MiniGameStateData->roundData->stages;
  int stage = _miniGameCoreManager->UserStage()->stage;
  // std::ssize is signed, so the comparison with an int index holds for negative values too. The
  // log counts from one: index 4 in a list of four is reported as 5.
  if (stage < 0 || stage >= std::ssize(stages)) return GiveUp(Format("Failed find stage for index {0}", stage + 1LL));
  if (OnlyClosesTheList(stages[stage])) return GiveUp({});
  // TargetLooks falls back on the first entry, which has to exist.
  if (_targetDatas.empty())
    return GiveUp("MiniGameEncounterPopup - _targetDatas is null or empty so there is no target sprites");
  auto onFailed = [this] { GiveUp("MiniGameEncounterPopup: Failed getting comp - MgEncounterStageController"); };
  MiniGameCoreManager::LoadObjectOutOfBundle("MGStage", {this, &MiniGameEncounterPopup::OnStageLoaded},
                                             {this, onFailed});
  // The failure callback may have run inside the call above and destroyed the pop-up; the result
  // has to say so, because SetStages goes on only with a living one.
  return !IsDestroyed();
}

// Hooks its events to the controller before Init fills the rows. The stage index is read again
// here, since loading may take time; at() throws if it no longer fits the list.
void MiniGameEncounterPopup::OnStageLoaded(Ref<Object> prefab) {
  _spawnedStage = Object::Copy(prefab, _stagesParent)->Get<MiniGameEncounterStageController>();
  _spawnedStage->OnItemClick.Add(this, &MiniGameEncounterPopup::OnShot);
  _spawnedStage->OnItemResponse.Add(this, &MiniGameEncounterPopup::OnItemResponse);
  _spawnedStage->OnHttpResponseError.Add(this, &MiniGameEncounterPopup::DestroyPopupWithAnimation);
  _spawnedStage->OnMissingAmmoForClick.Add(this, &MiniGameEncounterPopup::OfferKeys);
  int stage = _miniGameCoreManager->UserStage()->stage;
  _spawnedStage->Init(_miniGameCoreManager, _miniGameCoreManager->MiniGameStateData->roundData->stages.at(stage).items,
                      TargetLooks(stage));
  if (_miniGameCoreManager->IsFirstTimeStageState() &&
      IsFirstTime(ConstPlayerPrefs::MINI_GAME_ENCOUNTER_FIRST_TIME_POPUP))
    ShowFTUE();
}

// Goes from the stage to its art index and from there to the entry with that targetId: if stage 1
// has art index 4, the entry with targetId 4 is used. With no client data, no background for the
// stage or no matching entry, it logs and takes the first. The reference points into _targetDatas.
const TargetData& MiniGameEncounterPopup::TargetLooks(int stage) const {
  if (auto client = MiniGameCoreManager::ClientData(); client && stage < std::ssize(client->webStagesBg)) {
    auto looks = std::ranges::find(_targetDatas, client->webStagesBg[stage].stageArtIndex, &TargetData::targetId);
    if (looks != _targetDatas.end()) return *looks;
  }
  log::Error("MiniGameEncounterPopup - No target looks for stage {0}", stage);
  return _targetDatas.front();
}

// The hand points at the middle target, once the rows have been laid out.
void MiniGameEncounterPopup::ShowFTUE() {
  // The middle is found by integer division: five targets give index 2, and so do four.
  auto& items = _spawnedStage->Items();
  if (items.empty() || !IsFirstTime(ConstPlayerPrefs::MINI_GAME_ENCOUNTER_HAND_POINTER)) return;
  // A shot may come before the delay is over. OnShot has emptied ftueObject by then, and the
  // target itself may be gone, so both are tested again.
  After(0.1, this, [this, target = items[items.size() / 2]] {
    if (!target || !ftueObject) return;
    ftueObject->GetObject().SetActive(true);
    _handPointerAnimator->GetPlace().SetWorldPosition(target->GetInChildren<VoraButton>()->GetPlace().WorldPosition());
    _handPointerAnimator->SetTrigger(START);
  });
}

// ---- Playing

void MiniGameEncounterPopup::OnShot() {
  graphicRaycaster->takesTouches = false;
  // Emptying the field makes the hand fade only once, however many shots follow; the callback
  // keeps its own reference to destroy it at the end.
  if (auto hand = std::exchange(ftueObject, {}))
    Tween::Fade(hand, 0, 0.5).OnDone([hand] { hand->GetObject().Destroy(); });
}

void MiniGameEncounterPopup::OnItemResponse() {
  // Once the stage is won, a late answer must not turn touches on again while the pop-up is moving
  // on.
  if (_finishedEncounter) return;
  graphicRaycaster->takesTouches = true;
  ShowTexts();
  // The 3.5 outlasts the 2.5 after which a revealed target credits its coins, so they are credited
  // before the request to advance brings a newer balance.
  if (_miniGameCoreManager->CheckForEndOfStage()) CompleteStage(3.5);
}

// The flag is set at once, not after the delay: from here on the end of the event no longer closes
// the pop-up. The last stage skips the completed-stage pop-up and asks to advance directly.
void MiniGameEncounterPopup::CompleteStage(double delay) {
  _finishedEncounter = true;
  graphicRaycaster->takesTouches = false;
  After(delay, this, [this] {  // the shot is seen to hit first
    if (!_miniGameCoreManager->IsInLastStage()) return OpenCompletedStagePopup();
    _miniGameCoreManager->SendHttpAdvanceToNextPage({this, &MiniGameEncounterPopup::OnAdvanced});
  });
}

void MiniGameEncounterPopup::OfferKeys() {
  CreditTargets();
  _miniGameCoreManager->OpenSalePopup();
}

// Before anything that brings a newer balance, which has their coins already.
void MiniGameEncounterPopup::CreditTargets() {
  // There is no stage before the first one has loaded. Calling this repeatedly does no harm, as a
  // target forgets what it owed when it credits it.
  if (!_spawnedStage) return;
  for (auto& item : _spawnedStage->Items()) item->CreditCoins();
}

void MiniGameEncounterPopup::OpenCompletedStagePopup() {
  MiniGameCoreManager::StopSoundViaSoundControl(_stageEncounterBgMusic);
  // The music stopped above resumes only when the win was collected. Any other closing reaches
  // OnAdvanced with false, which closes the encounter too.
  auto onClosed = [this](bool isCollected) {
    if (isCollected) MiniGameCoreManager::PlayMiniGameSound(_stageEncounterBgMusic, GetObject());
    OnAdvanced(isCollected);
  };
  _miniGameCoreManager->LoadObjFromBundleAndOpenAsPopup(
      "MgCompletedStage_Popup", Popup::New()->WithName("MG_COMPLETED_SCREEN")->WithDialogResponse({this, onClosed}),
      SHOW_POPUP_STATE::OPEN_IMMEDIATELY, {this, &MiniGameEncounterPopup::DestroyPopupWithAnimation});
}

// A stage that could not be passed waits for the next visit.
void MiniGameEncounterPopup::OnAdvanced(bool hasAdvanced) {
  if (!hasAdvanced) return DestroyPopupWithAnimation();
  // IsNextRound remembers the round as it answers, so it may be asked only once for each advance.
  if (_miniGameCoreManager->IsNextRound()) {
    bool isJustWon = bool(_miniGameCoreManager->MiniGameStateData->rewards);  // else on another device
    _miniGameCoreManager->OpenRoundPopupAsChild(isJustWon ? "MgCompletedRound_Popup" : "MgSecondRoundIntro_Popup");
  }
  // Either the end of the event or a finished feature ends the visit. ShowStage's result can be
  // dropped, because it removes the pop-up itself when it fails.
  bool goesOn = MillisecondsLeftOfEvent() > 0 && !_miniGameCoreManager->IsUserFinishedMgFeature();
  goesOn ? void(ShowStage()) : DestroyPopupWithAnimation();
}

void MiniGameEncounterPopup::OpenRoundsPopup(Action<> onClosed) {
  // Disabled until the answer is there, so that repeated taps do not send further requests.
  _mgRoundButton->SetInteractable(false);
  // Whether somebody tapped is captured now, because the caller's NobodyWaits has ended by the
  // time a later answer arrives. On failure onClosed is called directly; otherwise it goes with
  // the pop-up and runs when that is destroyed.
  _miniGameCoreManager->UpdateNotFinishedRound(
      {this, [=, this, isTappedFor = !NobodyWaits::Holds()](bool hasCome) {
         _mgRoundButton->SetInteractable(true);
         if (!hasCome) {
           log::Error("MiniGameEncounterPopup - The data type of the round object is not as expected");
           if (isTappedFor) UIlogic::TellOfRefusal();
           return onClosed();
         }
         // Passing this type as data also makes the manager open the pop-up again although a map
         // of the same name may be open or queued.
         auto rounds = std::make_shared<Data::RoundDataObject>();
         rounds->rounds = _miniGameCoreManager->NotFinishedRoundDataObject->notFinishedRounds;
         rounds->currentRound = _miniGameCoreManager->GetCurrentRound();
         _miniGameCoreManager->LoadObjFromBundleAndOpenAsPopup(
             "MG_Rounds_Popup",
             Popup::New()->WithName(MiniGameCoreManager::MAP_SCREEN)->WithData(rounds)->WithPopupDestroyed(onClosed),
             SHOW_POPUP_STATE::OPEN_IMMEDIATELY);
       }});
}

}  // namespace Features::MiniGame::Encounter

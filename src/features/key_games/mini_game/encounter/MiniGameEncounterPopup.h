// Where keys are spent: the stage with its targets, what it pays, and how far the round has come.
#pragma once

#include "features/key_games/mini_game/encounter/MiniGameEncounterStage.h"
#include "ui/PopupBase.h"

// The title that the encounter opens with. It calls back as it leaves.
class MiniGameIntro : public Component {
 public:
  // The callback is called when the closing animation begins, so the title is still on screen at
  // that moment.
  void InitIntro(Action<> callback);

 private:
  static constexpr const char *START = "Start", *END = "End";
  // Added to the length of the opening animation, which keeps the title standing a little before
  // it leaves.
  static constexpr double ANIMATION_OFFSET_TIME = 1;

  void EndIntro();
  void FinishIntro() { GetObject().SetActive(false); }

  Ref<Animator> _animator;
  Action<> onFinishIntroCallback;
  BOOST_DESCRIBE_CLASS(MiniGameIntro, (Component), (), (), (_animator))
};

namespace Features::MiniGame::Encounter {

// One mark in the row of stages. It switches between two objects, exactly one of which is active
// after SetOn.
class MiniGameStageIndicator : public Component {
 public:
  void SetOn(bool isOn);

 private:
  Ref<Object> _onObject, _offObject;
  BOOST_DESCRIBE_CLASS(MiniGameStageIndicator, (Component), (), (), (_onObject, _offObject))
};

class MiniGameEncounterPopup : public PopupBase {
 public:
  // Shared by all instances: set once initPopup has found a manager, and cleared in OnRemoved,
  // however the pop-up ends.
  static inline bool IsEncounterPopupOpen = false;

  void initPopup(const AnyData& data) override;
  // Closing from outside skips the question that OnClickedClose may put to a first-time player.
  void ClosePopup() override { DestroyPopupWithAnimation(); }
  void DestroyPopupWithAnimation();

 protected:
  void OnRemoved() override;

 private:
  void SetStages();
  void Listen();
  void OnClickedClose();
  bool ShowStage();  // false: there is none, and the pop-up has gone
  void ShowPrizes();
  void ShowTexts();
  void ShowIndicators();
  // Its result has the same meaning as ShowStage's, which passes it on.
  bool BuildStage();
  void OnStageLoaded(Ref<Object> prefab);
  const TargetData& TargetLooks(int stage) const;
  int CountStages() const;
  // Always returns false, for use in a return statement.
  bool GiveUp(const std::string& why);

  void ShowFTUE();
  void OnShot();
  void OnItemResponse();
  void CompleteStage(double delay);
  void OpenCompletedStagePopup();
  void OnAdvanced(bool hasAdvanced);
  // onClosed also runs when the rounds could not be fetched, so a chain of explanations does not
  // break off there.
  void OpenRoundsPopup(Action<> onClosed = {});
  void OfferKeys();
  void CreditTargets();

  Ref<Object> parent, areYouSure;
  Ref<FadeGroup> graphicRaycaster, ftueObject;
  Ref<Text> titleNameText, keysAmountText, currentEncounterRewardText, grandPrizeRewardText, _roundButtonText;
  Ref<VoraButton> infoBtn, closeBtn, _salePopupButton, _mgRoundButton;
  Ref<Object> miniGameInfoPopupPrefab, miniGamePrizeItemPrefab, grandMiniGamePrizeItemPrefab, _indicator;
  Ref<Object> trToSpawnSecondPrizesAt, grandTrToSpawnSecondPrizesAt, _indicatorParent, _stagesParent;
  Ref<MiniGameIntro> _miniGameIntro;
  Ref<Animator> _animator, _handPointerAnimator;
  // Has to hold at least one entry; the first also serves stages without a match.
  std::vector<TargetData> _targetDatas;
  SoundControlPtr _stageEncounterBgMusic;

  Ref<MiniGameCoreManager> _miniGameCoreManager;
  // Null until the first stage has loaded, and replaced with each stage after it.
  Ref<MiniGameEncounterStageController> _spawnedStage;
  // _finishedEncounter is true from the winning answer until the next stage is shown.
  bool _finishedEncounter = false, _isFirstEncounter = false;
  // Lists the references and data members but leaves out the manager, the spawned stage and the
  // two flags, which are set while the pop-up runs.
  BOOST_DESCRIBE_CLASS(MiniGameEncounterPopup, (PopupBase), (), (),
                       (parent, areYouSure, graphicRaycaster, ftueObject, titleNameText, keysAmountText,
                        currentEncounterRewardText, grandPrizeRewardText, _roundButtonText, infoBtn, closeBtn,
                        _salePopupButton, _mgRoundButton, miniGameInfoPopupPrefab, miniGamePrizeItemPrefab,
                        grandMiniGamePrizeItemPrefab, _indicator, trToSpawnSecondPrizesAt, grandTrToSpawnSecondPrizesAt,
                        _indicatorParent, _stagesParent, _miniGameIntro, _animator, _handPointerAnimator, _targetDatas,
                        _stageEncounterBgMusic))
};

}  // namespace Features::MiniGame::Encounter

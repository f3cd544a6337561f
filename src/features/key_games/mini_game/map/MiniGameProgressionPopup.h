// The map: where the player stands in the round, what it pays, and the way into the encounter.
#pragma once

#include "features/key_games/mini_game/map/MiniGameProgressionParts.h"
#include "features/key_games/mini_game/popups/MiniGamePopups.h"
#include "ui/PopupBase.h"
#include "ui/widgets/CurrentRoundToggle.h"
#include "ui/widgets/pages/PageSwiperBase.h"

namespace Features::MiniGame::Popups {

// The pages that the map begins with, once.
class MiniGameTutorialPopup : public PageSwiperBase {
 public:
  // Raised while the pages are still on screen, 0.6 seconds before they are hidden. The map
  // listens to it to start its own movement.
  Event<> OnClickedAccept;

 protected:
  void OnStart() override;

 private:
  static constexpr const char* END_TRIGGER = "End";

  Ref<VoraButton> acceptBtn;
  BOOST_DESCRIBE_CLASS(MiniGameTutorialPopup, (PageSwiperBase), (), (), (acceptBtn))
};

class MiniGameProgressionPopup : public PopupBase {
 public:
  // Shared by all instances: initPopup sets it and OnRemoved clears it, so it holds for one map at
  // a time.
  static inline bool IsProgressionPopupOpen = false;

  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 protected:
  void OnRemoved() override;

 private:
  // Triggers of mapAnimator. MAP plays the move after the tutorial, while FINAL_POS_IDLE goes
  // straight to the end position when there is none.
  static constexpr const char *MAP = "Map", *FINAL_POS_IDLE = "FinalPosIdle";

  void SetUp();
  void Listen();
  void ShowTexts();
  void SetPrizes();
  void ShowHandOnce();
  void ShowTutorial();
  void OnTutorialAccepted();
  void UpdateMgProgressionMap();
  void UpdateMgProgressionPartsControl();
  void CheckIfInSaleStage();
  void OnSaleEnded() { UpdateMgProgressionPartsControl(); }  // and its stage has been passed
  void OnClickedOpenInfo();
  void OnClickedExplore();
  // A purchase takes the map down at once, without the outro that ClosePopup plays.
  void OnPurchaseCallback() { DestroyPopup(); }

  // The info pop-up is copied from the prefab onto mgInfoPopupTransform at each tap on the info
  // button.
  Ref<Object> miniGameInfoPopupPrefab, mgInfoPopupTransform, parent, handPointer;
  Ref<CurrentRoundToggle> mgCurrentRoundToggle;
  Ref<MiniGameProgressionPartsControl> miniGameProgressionPartsControl;
  Ref<Animator> popupAnimator, mapAnimator;
  Ref<MiniGameTutorialPopup> miniGameTutorialParent;
  Ref<MiniGameNextEncounterPopup> miniGameNextEncounterPopup;
  Ref<VoraButton> infoBtn, closeBtn, exploreBtn;
  Ref<Text> keysAmountText, partsFoundText, grandPrizeText;
  // Both must be linked for SetPrizes to do anything; the prefab needs a MiniGamePrizeItem on it.
  Ref<Object> miniGamePrizeItemPrefab, trToSpawnSecondPrizesAt;
  SoundControlPtr _backgroundMusic, _mapMovementSound;

  // Set at the start of initPopup, before SetUp and the listeners that rely on it.
  Ref<MiniGameCoreManager> _miniGameCoreManager;
  bool clickedExplore = false;
  // The pending check for other pop-ups. It is killed before a new one takes its place, so at most
  // one waits.
  Job _markerUpdate;
  // Lists the fields that reflection can see. The manager, the tap flag and the job are left out,
  // since the code sets them at run time.
  BOOST_DESCRIBE_CLASS(MiniGameProgressionPopup, (PopupBase), (), (),
                       (miniGameInfoPopupPrefab, mgInfoPopupTransform, parent, handPointer, mgCurrentRoundToggle,
                        miniGameProgressionPartsControl, popupAnimator, mapAnimator, miniGameTutorialParent,
                        miniGameNextEncounterPopup, infoBtn, closeBtn, exploreBtn, keysAmountText, partsFoundText,
                        grandPrizeText, miniGamePrizeItemPrefab, trToSpawnSecondPrizesAt, _backgroundMusic,
                        _mapMovementSound))
};

}  // namespace Features::MiniGame::Popups

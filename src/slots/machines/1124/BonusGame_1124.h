// The battle of Sands of Glory: two reels draw the fighters, and each tile of the board is a blow or a purse.
#pragma once

#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "slots/engine/popups/Picks.h"
#include "slots/machines/1124/BattleEndPopupManager.h"
#include "slots/machines/1124/ImageReel.h"
#include "slots/machines/common/DrawnBonus.h"

// The references named in the description are not assigned by this class, and initPopup uses them
// at once, so they must be filled before it runs. The popup plays one battle: the opened tiles and
// the total are not reset in between.
class BonusGame_1124 : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  // Sends the index on unchanged; the tile that opens is the one named by the answer.
  void OnBattleButtonSelect(int index);

 private:
  void OnRemoved() override;

  void ResetAnimation();
  void SetResult(DrawnBonus::Answer answer);
  void InitAnimation();
  void OnLeftReelStopped();
  void OnRightReelStopped();
  void OnStartBattleClick();
  void OnPlayNowClick();

  void ToggleBattleButtons(bool isOn);
  // Runs once for a pick, and without an answer closes the popup.
  void selectedResult(Picks::Answer answer);
  void ShowTile(Image& tile, const objectLogic::SlotsBonusGameResponse& answer);
  void ShowPurse(const Object& tile, const objectLogic::SlotsBonusGameResponse& answer);
  void OnReachedEndEvent(int freeSpins);

  // speed is the length of a tween in seconds, so a larger value is slower. startYpos is the
  // height from which the intro drops to 0.
  float startYpos = 1100, speed = 0.6f, secondReelStartDelay = 0.5f;
  Ref<Object> IntroTransform, BattleObject, WinAmountObject, ColosseumBattlePopup, BattleButtonsContainer;
  Ref<Button> StartBattleButton, PlayNowButton;
  Ref<ImageReel> LeftReel, RightReel;
  Ref<Image> BattleBackgroundImage, LeftSideImage, RightSideImage, LeftLifeBar, RightLifeBar, BattleBoardContainer;
  std::vector<SpritePtr> CharactersBigSprites, CharactersSmallSprites;  // by fighter; the last small one is the purse
  // Local x of the two fighters' pictures, before and after they slide in.
  float LeftStartPos = 0, LeftEndPos = 0, RightStartPos = 0, RightEndPos = 0;
  Ref<FadeGroup> LeftLifeWrapper, RightLifeWrapper;
  Ref<Text> LeftName, RightName, TotalWinAmount;
  // The leading :: is needed because the member has the same name as its type and hides it within
  // the class.
  Ref<::BattleEndPopupManager> BattleEndPopupManager;

  std::vector<Ref<Button>> battleButtonsList;
  // Indexes into battleButtonsList, in the order of the answers; ToggleBattleButtons keeps these
  // tiles off.
  std::vector<int> selectedIndexes;
  // Counted from 0; -1 until the draw is answered.
  int LeftCharacterSelect = -1, RightCharacterSelect = -1;
  // Sum of the purses that have landed, not of those still flying.
  std::int64_t _total = 0;

  BOOST_DESCRIBE_CLASS(BonusGame_1124, (PopupBase), (OnBattleButtonSelect), (),
                       (startYpos, speed, secondReelStartDelay, IntroTransform, BattleObject, WinAmountObject,
                        ColosseumBattlePopup, BattleButtonsContainer, StartBattleButton, PlayNowButton, LeftReel,
                        RightReel, BattleBackgroundImage, LeftSideImage, RightSideImage, LeftLifeBar, RightLifeBar,
                        BattleBoardContainer, CharactersBigSprites, CharactersSmallSprites, LeftStartPos, LeftEndPos,
                        RightStartPos, RightEndPos, LeftLifeWrapper, RightLifeWrapper, LeftName, RightName,
                        TotalWinAmount, BattleEndPopupManager))
};

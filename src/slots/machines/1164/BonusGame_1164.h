// The lucky link: coins stay while the reels spin again, and the machine flies them into its panel at the end.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/motion/Routine.h"
#include "engine/text/Text.h"
#include "slots/machines/common/ReSpinRound.h"
#include "sound/SoundControl.h"
#include "ui/PopupBase.h"

class Slot;
class SlotGame_1164;

// A pop-up that lives through the whole feature: start, respins, coin count and summary.
// ReSpinRound does the spinning, while this class keeps the last answer, the spins left and the
// place in the coin count.
class BonusGame_1164 : public PopupBase {
 public:
  // Tells the machine which coin to fly and how much it is worth. It is static, so a listener can
  // subscribe before a bonus pop-up exists.
  static inline Event<const objectLogic::WinTable&, std::int64_t> OnBonusGameFlyCoinEvent;

  void initPopup(const AnyData& data) override;
  void DestroyPopup() override;
  // Closing from outside takes the same guarded way as OnClosePopup, and does nothing until the
  // summary can be collected.
  void ClosePopup() override { OnClosePopup(); }
  void OnClosePopup();

 private:
  static constexpr const char *END_POPUP_NAME = "LinkFeatureEnd", *STOP_TRIGGER = "stopAnim";
  // The spin count at the start; an update that shows this number also plays the scarab-in sound.
  static constexpr int AllSpins = 3;

  void OnStartAnswered();
  Routine SpinReels();
  void SetResult(ReSpinRound::Answer answer);
  void GiveUp();
  void Slot_OnSpinDone(std::int64_t, std::int64_t);
  void UpdateRemainingSpinsIndicator(int count);

  void ShowEndFeature();
  void AnimateEndSymbols();
  void ContinueSymbolProcess();
  void ShowGrandJackpot();
  void ShowSummaryPopup(std::int64_t total, const std::string& text);
  void Unload();

  Ref<Object> StartLinkPopupTemplate, StartLinkWithRoyalMatchPopupTemplate, GrandJackpotTemplate;
  Ref<Object> WinSummaryPopup, EndPopupBg;
  Ref<Text> WinSummaryPopupAmountText;
  Ref<Animator> WinPopupAnimator, _spinsRemainingIndicatorPanelAnimator, JackpotsBgAnim;
  std::vector<Ref<Animator>> _spinsRemainingIndicatorsAnimator;
  SoundControlPtr WinPopupSound, EmptyPopupMusicPlaceholderSound, ScarabInSound, ScarabOutSound;

  Ref<Slot> slot;
  Ref<SlotGame_1164> _slotGame1164;
  ReSpinRound _round;
  // The latest answer, null until the first one arrives; the methods that count the coins rely on
  // it being set.
  ReSpinRound::Answer _results;
  Tween _count;
  // currentWinCounter is raised before it is used, so -1 makes the first coin the one at index 0.
  int _leftSpinsCounter = AllSpins, currentWinCounter = -1;
  // In order: the panel with the spins is up, the grand jackpot has had its turn, and the summary
  // may be closed for its coins.
  bool _isCounting = false, _seenGrandJackpot = false, _canBeCollected = false;

  BOOST_DESCRIBE_CLASS(BonusGame_1164, (PopupBase), (OnClosePopup), (),
                       (StartLinkPopupTemplate, StartLinkWithRoyalMatchPopupTemplate, GrandJackpotTemplate,
                        WinSummaryPopup, EndPopupBg, WinSummaryPopupAmountText, WinPopupAnimator,
                        _spinsRemainingIndicatorPanelAnimator, JackpotsBgAnim, _spinsRemainingIndicatorsAnimator,
                        WinPopupSound, EmptyPopupMusicPlaceholderSound, ScarabInSound, ScarabOutSound))
};

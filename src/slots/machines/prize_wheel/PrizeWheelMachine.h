// Three classic reels with one line, and a prize wheel above them. A spin may win the wheel: the camera goes up, the
// player spins it, it stops on the server's wedge, and the camera comes down again.
#pragma once

#include "engine/basics/Decimal.h"
#include "engine/drawing/Particles.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Canvas.h"
#include "player/balance/PlayCoinFlyEffectCommand.h"
#include "records/slots/BonusGameRecords.h"
#include "records/slots/GameDataRecords.h"
#include "slots/engine/SlotCallbacks.h"
#include "slots/machines/1158/Jackpot_1158.h"
#include "slots/machines/prize_wheel/WheelPaytable.h"
#include "ui/widgets/ButtonCustom.h"

class PrizeWheelMachine : public SlotCallbacks {
 public:
  std::string GetSymbolMultiplier(const std::string& row) const;  // what a row of the pay table pays
  void UpdateWheelPrizes(std::int64_t totalBet);
  int ParticipatingRows() const override { return PayRow; }

 protected:
  static constexpr int PayRow = 2;
  static constexpr int WildSymbol = 1, CherrySymbol = 2, SevenSymbol = 6, TopSymbol = 7, WheelSymbol = 8;

  struct Names {
    std::string className;
    std::string cameraClips;  // what their names begin with
    std::string wheelClip;
    std::string missingPay = "MISSING";
    std::string wheelSymbolSound = "SpinSymbolStop";
  };
  explicit PrizeWheelMachine(Names names) : _names(std::move(names)) {}

  // ---- Coming and going, and the reels (PrizeWheelMachine.cpp)
  void OnSlotObjectsReady() override;
  void OnInitializing() override;
  void OnSlotReady() override;
  void OnDestroySlot() override;
  void OnSpinBegin(const SlotWinDataPtr& data) override;
  void OnSpinDone(std::int64_t totalWon, std::int64_t totalBet) override;
  void OnLineWinDisplayed(const SlotWinDataPtr& win, bool isFirstLoop) override;
  void OnReachedEndOfSpin() override;
  void OnIncrementBetPerLine() override;
  void OnDecrementBetPerLine() override;
  void OnMaxBet() override;
  void OnChangedBet() override;

  using PayLists = std::vector<objectLogic::PayTableList>;
  virtual void ReadPays(PayLists lists) = 0;
  void SetPay(const std::string& row, const PayLists& lists, std::size_t list, std::optional<std::size_t> entry = {});
  virtual void WriteWedge(int index, const Decimal& amount) = 0;
  SpritePtr DecalOf(std::string_view letter) const;
  void LogMissingDecal(const std::string& amount) const;

  virtual void PlayIntro();
  virtual void ResetSlotAnimations();
  virtual bool HasWinToHold() const;
  virtual bool IsShowUnderWay() const { return bool(wheelOfWealthWin); }  // the bet stays as it is

  bool ChainGoesOnWith(int symbol);  // counts it; another symbol than the chain's ends the chain
  virtual void startCameraZoomInEffect(bool zoomsIn);
  void setPaytableAnimation(const std::string& trigger);
  void ShowFirstLine(const std::function<bool(const SlotSymbol&)>& blinks);
  void Highlight(const Ref<SlotSymbol>& symbol, const char* trigger);
  void resetWinningSymbolsAnimation();
  void PlayLater(double seconds, const std::string& sound);
  void LogError(const std::string& text) const;  // after the name of the class
  static void Fire(const Ref<Animator>& animator, std::string_view trigger);
  Routine OfferFirstSpin();
  static void AllowSpin(bool isAllowed);
  static void ClearWinMeter(const std::string& remark);

  // ---- The wheel (PrizeWheelRound.cpp)
  virtual void startBonusGame(float startDelay);
  virtual void MoveCameraUp(float startDelay);
  virtual void OnWheelWaits(bool waits) {}
  virtual bool IsWide(bool isJackpotWedge) const { return isJackpotWedge; }
  virtual void Celebrate(bool isJackpot);
  virtual void onWheelStoppedSpinning() = 0;  // ends in addPrizeToUser
  virtual void ShowBalance();
  virtual void onWinButtonClicked();
  virtual void postWheelWinLogic();

  void addPrizeToUser();
  void SettleBalance(CoinFlight flight = {}) const;
  void OfferWinButton(bool isOffered);
  void EndCelebration();
  void ReturnToReels();
  float CameraSeconds(const std::string& move) const;
  void MoveCamera(const std::string& move, float pause, Action<> after);

  const Names _names;
  Ref<Animator> CameraAnimator, WheelAnimator, BackLightsAnimator, WheelWinMasksAnimator, PaytableAnimator;
  Ref<Object> SymbolsContainer, WheelTransform, JackpotsAnticipatorObject, WheelArrowON, PaylineAnimationObject;
  std::vector<Ref<Jackpot_1158>> JackpotWedgesArray;
  std::vector<SpritePtr> AmountCategorySymbolSpritesArray;  // K, M, B, T, Q, E and S
  Ref<ButtonCustom> WheelSpinButton, WinButton;
  Ref<WheelPaytable> inGamePaytable;
  std::vector<Ref<FadeGroup>> SignsBeside;  // the reels; they make way when the camera comes near
  Ref<Particles> ParticlesConfettiUSD;
  Ref<Text> PrizeText;  // its parent is shown with the prize
  float autoSpinTimeDelay = 15, postWinDelay = 1.5f;

  int previousSymbolIndex = -1, symbolAppearances = 0;      // the chain of like symbols on the line
  Shared<objectLogic::WheelOfFortuneWin> wheelOfWealthWin;  // from when it is won until the camera is back
  std::shared_ptr<objectLogic::SlotsBonusGameSelectionResponse> response;
  bool _resumesAutoSpin = false;

 private:
  void BuildPaytable();
  void ToggleCustomButtons(bool isOn);
  void CheckForPopupsPreCallback(Action<> action);

  Decimal PrizeOf(int wedge) const;

  void PauseAutoSpin();
  void OfferWheel();
  void AllowWheel(bool isAllowed);
  void WaitForPlayer();
  void OnAutoSpinTimeOut();
  void OnMachinesButtonClicked();
  void onSpinButtonClicked();
  void setResult(std::shared_ptr<objectLogic::SlotsBonusGameSelectionResponse> answer);
  void spinWheel();
  void StopOnWedge(int index);
  void toggleWheelArrowBlinkTween(bool isOn);

  std::map<std::string, std::int64_t> symbolsMultipliersDictionary;
  std::vector<objectLogic::WheelWedge> wheelOfWealth;
  std::int64_t _betOfWheel = 0;
  std::vector<Ref<SlotSymbol>> winningSymbolsList;
  std::string lastAnimationState;
  Ref<Camera> mainCamera;
  Tween cameraFOVtween, wheelArrowBlinkSequence;
  Job autoSpinJob, endOfSpinJob;

  BOOST_DESCRIBE_CLASS(PrizeWheelMachine, (SlotCallbacks), (),
                       (CameraAnimator, WheelAnimator, BackLightsAnimator, WheelWinMasksAnimator, PaytableAnimator,
                        SymbolsContainer, WheelTransform, JackpotsAnticipatorObject, WheelArrowON,
                        PaylineAnimationObject, JackpotWedgesArray, SignsBeside, AmountCategorySymbolSpritesArray,
                        WheelSpinButton, WinButton, inGamePaytable, ParticlesConfettiUSD, PrizeText, autoSpinTimeDelay,
                        postWinDelay),
                       ())
};

// Gorilla Gorge: a belt of prizes moves over the reels, and a gorilla takes the one above it.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "slots/engine/SlotCallbacks.h"

// Any other number is worth so many total bets.
enum class PrizeId1152 { FreeSpins = 1000, Mini, Minor, Major, Grand };
BOOST_DESCRIBE_ENUM(PrizeId1152, FreeSpins, Mini, Minor, Major, Grand)

// One place of the belt.
class BeltItem : public Component {
 public:
  int prizeId = 0;
  Ref<Text> text;
  Ref<Image> jpImage;
  BOOST_DESCRIBE_CLASS(BeltItem, (Component), (text, jpImage), (), ())
};

struct PrizeImage {
  PrizeId1152 prizeId = PrizeId1152::Mini;
  SpritePtr sprite;
  Ref<Object> popup;
  BOOST_DESCRIBE_CLASS(PrizeImage, (), (prizeId, sprite, popup), (), ())
};

class SlotGame_1152 : public SlotCallbacks {
 public:
  void OnJPClicked(int index);  // 0 minor, 1 major, 2 grand

 private:
  static constexpr int GORILLA_SYMBOL_ID = 13, DEFAULT_PRIZE_ID = 4;
  static constexpr const char* beltNextTriggerName = "Next";

  void OnSlotObjectsReady() override;
  void OnSlotReady() override;
  void OnChangedBet() override { OnBetChanged(); }
  void OnSpinBegin(const SlotWinDataPtr& data) override;
  void OnSuppliedResults() override;
  void OnShowWin(const SlotWinSpin& win, const Shared<objectLogic::SpinResponse>& answer) override;
  void OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) override;
  void OnReachedEndOfSpin() override;
  void OnFreeSpinsStart(int number, bool fromStart) override;
  void OnFreeSpinsEnd() override;

  void InitBelt(std::vector<int> prizes);
  void SwitchBelt(int nextPrize);
  void UpdatePrize(int place);
  int PrizeAt(int place) const;  // as it would be won
  int PlaceOver(int reelKey) const { return static_cast<int>(beltItems.size()) - 1 - reelKey; }
  const PrizeImage* ImageOf(int prizeId) const;

  void OnBetChanged();
  void UpdateJackpotsArray();
  std::int64_t TotalBet() const;
  std::int64_t MinBet(int index) const;

  int CheckIfGorillaAppearsOnReels() const;  // its reel, or -1
  void ShowBigGorillaAnimation();
  void ShowGorillaSymbolAnimation(int reelKey);
  void PlayBeltWin(int reelKey);
  void ToggleFlameFrame(bool isOn);

  Ref<Animator> gorilla, belt;
  Ref<Object> slotFrame;
  std::vector<Ref<BeltItem>> beltItems;  // from where prizes enter to the leftmost reel
  std::vector<PrizeImage> prizesImages;
  Ref<Object> minorJpLock, majorJpLock, grandJpLock;
  Ref<Text> minorMinBet, majorMinBet, grandMinBet;

  std::vector<std::int64_t> minBetQualifiedArray;
  std::vector<float> _placesX;
  std::int64_t currentBet = 0;  // of the last spin
  int bigPrizeIndex = 0;
  Job endOfSpinJob;
  Tween _beltMove;
  Color offColor{0.5f, 0.5f, 0.5f, 1}, onColor;

  BOOST_DESCRIBE_CLASS(SlotGame_1152, (SlotCallbacks), (OnJPClicked), (),
                       (gorilla, belt, slotFrame, beltItems, prizesImages, minorJpLock, majorJpLock, grandJpLock,
                        minorMinBet, majorMinBet, grandMinBet))
};

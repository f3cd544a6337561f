// The panels around the offers of the classic store.
#pragma once

#include "features/store/StoreWidgets.h"
#include "records/store/StoreRecords.h"

namespace engine {
class SoundClip;
}

// The player's club and VIP rank, and the way to the next one.
class StoreVipPanel : public Designed {
 public:
  // Sets up the club badge, the tooltip and an empty bar, then calls Refresh. Call Refresh alone
  // when only the rank or the points may have changed.
  void Show();
  void Refresh();

 private:
  void VipDataResponse(const objectLogic::VipRoot& ranks);
  // The target is a total of points and not a distance: the distance is worked out inside.
  void TweenVipProgression(std::int64_t points, std::int64_t target);
  void updateLevelFill(double share);

  Ref<Image> ClubButton, VipIconImage, VipProgressbarFillAmount;
  // The order matters: sprites are picked by club index, with platinum at index 3.
  std::vector<SpritePtr> ClubsSprites;
  Ref<Text> VipProgressionText;
  Ref<Object> VipProgressbarEdge;
  TooltipObject VipTooltip;
  // The number last shown, from which the next count starts.
  std::int64_t _pointsToGo = 0;
  BOOST_DESCRIBE_CLASS(StoreVipPanel, (Designed), (), (),
                       (ClubButton, VipIconImage, VipProgressbarFillAmount, ClubsSprites, VipProgressionText,
                        VipProgressbarEdge, VipTooltip))
};

// Free coins, every few hours.
class StoreBonusPanel : public Designed {
 public:
  void Show();

 protected:
  // Wires the button and the service's event; drawing is left to Show.
  void OnEnabled() override;

 private:
  void CollectBonus();

  Ref<Button> BonusButton;
  Ref<Text> ButtonBonusAmountText, BonusAmountText, BonusAmountTimerText;
  Ref<PunchRow> BonusCounterArray;
  // May be empty, in which case collecting is silent.
  std::shared_ptr<SoundClip> HourlyBonusCollectClip;
  BOOST_DESCRIBE_CLASS(StoreBonusPanel, (Designed), (), (),
                       (BonusButton, ButtonBonusAmountText, BonusAmountText, BonusAmountTimerText, BonusCounterArray,
                        HourlyBonusCollectClip))
};

// Shows how many purchases are punched and how many the free one takes, with a popup that explains
// the card.
class StorePunchPanel : public Designed {
 public:
  void Show();
  // Redraws marks and reward for a given count, without touching the stored card, the title or the
  // countdown.
  void UpdatePunchesCard(int punched);

 private:
  void ShowTimeLeft();
  void ShowInfo();
  void HideInfo();

  Ref<PunchRow> PunchesObjects;
  // The first takes the triggers "Activate" and "Reset", the second "Start" and "End".
  Ref<Animator> BigFreeRewardObject, PurchaseCardInfoPopup;
  Ref<Button> PurchaseCardInfoButton, PurchaseCardPanelCloseButton;
  Ref<Text> punchesTimeLeft, punchesCountText;
  BOOST_DESCRIBE_CLASS(StorePunchPanel, (Designed), (), (),
                       (PunchesObjects, BigFreeRewardObject, PurchaseCardInfoPopup, PurchaseCardInfoButton,
                        PurchaseCardPanelCloseButton, punchesTimeLeft, punchesCountText))
};

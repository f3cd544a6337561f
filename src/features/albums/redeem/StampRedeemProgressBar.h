// The chosen tickets as a bar along the three claws, each with its cost and a bubble of what it may bring.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Job.h"
#include "engine/text/Text.h"
#include "records/albums/RedeemRecords.h"

namespace Vora::Albums {

class ClawPrizeWidget : public Designed {
 public:
  // Raised at every showing, even if the bubble is already open, and not on hiding.
  Event<> OnShowActivated;

  void Populate(const StampClawPrize& claw);
  void SetPrizeShow(bool isShown);

 private:
  using Prizes = std::vector<Shared<objectLogic::AvailablePrizesData>>;
  // Slot 0 is for coins, 1 to 3 for envelopes, and 4 onwards for the rest, as far as there are
  // images.
  static constexpr size_t CoinSlot = 0, FirstEnvelopeSlot = 1, FirstOtherSlot = 4;

  // Taken by value because it sorts the list.
  void ShowCoins(Prizes coins);
  void SetPrizesAtIndexRange(const Prizes& prizes, size_t first, size_t end);
  void ShowSlot(size_t slot, const SpritePtr& picture, const std::string& text);

  // Its size is the number of slots. _prizeLabel has to be as long, since one index is used for
  // both.
  std::vector<Ref<Image>> _prizeImage;
  std::vector<Ref<Text>> _prizeLabel;  // each is shown with its parent
  float _autoShowTime = 3.8f;
  // Held so that the next show or hide can cancel the pending one.
  Job _autoHideJob;

  BOOST_DESCRIBE_CLASS(ClawPrizeWidget, (Designed), (), (), (_prizeImage, _prizeLabel, _autoShowTime))
};

class RedeemClawUI : public Designed {
 public:
  Event<> OnShowActivated;

  void Populate(const StampClawPrize& claw);
  void SetTickets(int cost) { _requirementLabel->Set(std::to_string(cost)); }
  void SetClawActive(bool isActive);
  void SetPrizeShow(bool isShown) { _clawWidget->SetPrizeShow(isShown); }
  // Opens the bubble whether or not the claw has been reached.
  void OnClick() { SetPrizeShow(true); }

 private:
  Ref<Text> _requirementLabel;
  Ref<Animator> _clawAnimator;
  Ref<ClawPrizeWidget> _clawWidget;

  BOOST_DESCRIBE_CLASS(RedeemClawUI, (Designed), (), (), (_requirementLabel, _clawAnimator, _clawWidget))
};

// The claws, the marker and the bar's beginning are its children.
class StampRedeemProgressBar : public Designed {
 public:
  void Populate(const std::vector<StampClawPrize>& priceList);
  void Show(int tickets);
  // Counts from 0, and at() throws from 3 on.
  Ref<RedeemClawUI> Claw(size_t index) const { return std::array{_firstClaw, _secondClaw, _thirdClaw}.at(index); }

 private:
  // Gives a local x. Places of claws, marker and beginning can be compared and mixed because they
  // share one parent.
  float PlaceOf(int tickets) const;

  Ref<Text> _totalRedeemLabel;
  Ref<Object> _progressMarker, _zeroBound;
  Ref<Image> _progressFillImage;
  Ref<RedeemClawUI> _firstClaw, _secondClaw, _thirdClaw;
  // Show and PlaceOf expect these to rise from the first claw to the third.
  std::array<int, 3> _costs{};

  BOOST_DESCRIBE_CLASS(StampRedeemProgressBar, (Designed), (), (),
                       (_totalRedeemLabel, _progressMarker, _zeroBound, _progressFillImage, _firstClaw, _secondClaw,
                        _thirdClaw))
};

}  // namespace Vora::Albums

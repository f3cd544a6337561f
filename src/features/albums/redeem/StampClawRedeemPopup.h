// Where duplicates are chosen and traded. The claw's game starts when both the answer and the prize have come.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Job.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/albums/redeem/IRedeemControls.h"
#include "features/albums/redeem/RedeemCommands.h"
#include "features/albums/redeem/StampRedeemGrid.h"
#include "kit/PlayerWaits.h"
#include "player/balance/PrizeMessageService.h"
#include "records/albums/RedeemRecords.h"
#include "screens/InfoPopup.h"
#include "ui/PopupBase.h"

namespace Vora::Albums {

// These two are also defined in StampRedeemGrid.h, which is included above, so for them the
// declaration is a harmless repeat.
class StampRedeemAutoSelector;
class StampRedeemGrid;
class StampRedeemProgressBar;

// What a duplicate of each kind is worth.
class StampRedeemInfoPopup : public InfoPopup {
 public:
  void Populate(const std::map<std::string, int>& stampTypeToTickets);

 private:
  std::vector<Ref<Text>> _stampLabels;  // one to five stars, then the same with diamonds

  BOOST_DESCRIBE_CLASS(StampRedeemInfoPopup, (InfoPopup), (), (), (_stampLabels))
};

class ClawRedeemMenuAnimator : public Designed {
 public:
  Job PlayEnterAnimation();
  Job PlayHideAnimation();

 private:
  Ref<Animator> _animator, _introAnimator;
  std::string _startAnimation, _endAnimation;

  BOOST_DESCRIBE_CLASS(ClawRedeemMenuAnimator, (Designed), (), (),
                       (_animator, _introAnimator, _startAnimation, _endAnimation))
};

// The grid's podiums and the auto selector hold this pop-up as an IRedeemControls and ask it for
// totals and limits instead of keeping their own. It must therefore outlive them, and its answers
// must be current whenever one of them changes the choice.
class StampClawRedeemPopup : public PopupBase, public IRedeemControls, public ClawPrizeSubscriber {
 public:
  // One event for the class rather than for a pop-up, so a listener can subscribe before a pop-up
  // has been opened.
  static inline Event<> OnExitRedeemMenu;

  void initPopup(const AnyData& data) override;
  void OnTargetClawClicked(int claw);  // from 1 to 3
  void Close();
  void Handle(const PrizeMessage& message) override;

  int FirstClawTicketRequirement() const override { return CostOf(ClawType::Silver); }
  int SecondClawTicketRequirement() const override { return CostOf(ClawType::Gold); }
  int ThirdClawTicketRequirement() const override { return CostOf(ClawType::Diamond); }
  int TicketsCollected() const override { return _ticketsCollected; }
  // The auto selector takes the smaller of this and the third claw's cost as the most that can be
  // chosen.
  int TicketsAvailable() const override;
  // Handed out by reference and searched from the front by the auto selector, so the order of the
  // podiums decides whose duplicates go first.
  const std::vector<Ref<StampDuplicatePodium>>& Podiums() const override;

 protected:
  void OnRemoved() override;

 private:
  // The second colour tag takes over from the first, so what fills {0} is yellow and the rest of
  // the line is white.
  static constexpr const char* TOSSED_TEXT_FORMAT = "<color=#FFF600>{0}<color=#fff> of the Tickets\nwill be lost";
  static constexpr double SecondsToWaitForPrize = 10;

  // The enum's value less one is the index: a claw with value 1 reads the first price. at() throws
  // for an index past the list's end.
  int CostOf(ClawType claw) const { return _dataResponse->priceList.at(static_cast<size_t>(claw) - 1).cost; }
  ClawType ReachedClaw() const;
  void CloseWithTheirCollections();
  void UpdateProgress();
  void UpdateTossedText();
  void OnConvertPressed();
  void OnConverted(PostStampConvertCommand::Answer answer);
  void ComeAfterLogin(const std::shared_ptr<StampConvertRequest>& request) const;
  void LeavePrizeToGame();
  void GiveUp();
  void TryStartGame();
  ClawPredefinedData GameOf(const PrizeMessage& prize) const;

  Ref<ClawRedeemMenuAnimator> _menuAnimator;
  Ref<StampRedeemGrid> _menuGrid;
  Ref<StampRedeemProgressBar> _progressBar;
  Ref<StampRedeemAutoSelector> _autoSelector;
  Ref<InfoPopupButton> _infoPopupButton;
  Ref<Text> _totalTicketsLabel, _tossedLabel;
  Ref<Button> _convertButton;
  Ref<Object> _convertButtonDisabledOverlay;
  Ref<Animator> _warnAnimator;  // may be left out

  // CostOf looks through this pointer without a check, so it has to be set before a podium or the
  // selector asks for a claw's requirement.
  std::shared_ptr<GetStampRedeemDataResponse> _dataResponse;
  // The selector's loop ends on this total and Plus stops adding by it. It has to be brought up to
  // date while OnValueChanged is being handled, or the next step would be decided on an old
  // number.
  int _ticketsCollected = 0;
  bool _isClosing = false, _isWarned = false;
  ClawType _warnedOf = ClawType::NONE;  // a lesser one is asked about anew
  ClawType _clawType = ClawType::NONE;
  PostStampConvertCommand::Answer _stampConvertResponse;
  PrizeMessage _impededAvailablePrizeMessage;
  std::optional<PlayerWaits> _wait;  // for the answer
  Job _waitForPrize;

  // Boost.Describe takes the bases, then public, protected and private members. Two public methods
  // are described here beside the references, while running state such as _ticketsCollected is
  // left out.
  BOOST_DESCRIBE_CLASS(StampClawRedeemPopup, (PopupBase), (OnTargetClawClicked, Close), (),
                       (_menuAnimator, _menuGrid, _progressBar, _autoSelector, _infoPopupButton, _totalTicketsLabel,
                        _tossedLabel, _convertButton, _convertButtonDisabledOverlay, _warnAnimator))
};

}  // namespace Vora::Albums

// The win of a raffle sale: its pop-up, and the command that fetches it.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "kit/OpenPopupCommand.h"
#include "ui/PopupBase.h"

namespace objectLogic {
struct PromoScorePopup;
}

// Configured by chained setters and then run with Execute; the win itself must be given to the
// constructor.
class OpenRaffleSalePopupCommand : public OpenPopupCommand<OpenRaffleSalePopupCommand> {
 public:
  static constexpr const char* RAFFLE_PREFAB_NAME = "RaffleSale_WinPopup";

  explicit OpenRaffleSalePopupCommand(Shared<objectLogic::PromoScorePopup> win);
  OpenRaffleSalePopupCommand& WithShowLoadingScreen(bool show) { return Set(_showLoadingScreen, show); }
  // The state is handed to the base and not kept here. The base is a template on this class, so
  // its setter can return this type and the chain goes on.
  OpenRaffleSalePopupCommand& WithPopupOpenState(SHOW_POPUP_STATE state) { return WithShowPopupState(state); }

 private:
  void InternalExecute() override;

  Shared<objectLogic::PromoScorePopup> _rafflePopupData;
  // Off unless the caller turns it on; ResultPopups sets just the open state and leaves this
  // alone.
  bool _showLoadingScreen = false;
};

class RafflePopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 private:
  void Multiply();
  void OnCollectButtonClicked();

  Ref<Animator> _popupAnimator;
  Ref<Text> _amount, _promoName, _multiply;
  Ref<Button> _collectButton;
  Shared<objectLogic::PromoScorePopup> _promoData;
  Tween _count;

  // The win and the tween are left out of the described members.
  BOOST_DESCRIBE_CLASS(RafflePopup, (PopupBase), (), (),
                       (_popupAnimator, _amount, _promoName, _multiply, _collectButton))
};

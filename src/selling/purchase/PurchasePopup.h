// On the screen from the moment the platform is asked: the wait, then what went wrong or what was bought.
#pragma once

#include "player/balance/PrizeMessageService.h"
#include "selling/purchase/RewardSummary.h"
#include "ui/PopupBase.h"

namespace engine {
class Button;
class Text;
}  // namespace engine
class PurchaseSummary;

class PurchasePopup : public PopupBase, public IPrizeMessageSubscriber {
 public:
  static constexpr double TimeLimit = 180;

  static Ref<PurchasePopup> OnScreen() { return _onScreen; }
  static void WhenGone(Action<> action);  // at once when there is none
  static bool TellsToWait();              // what has just failed may yet be paid

  void initPopup(const AnyData& data) override;
  void UpdateStatus(PURCHASE_STATE state, const RewardSummary& rewards = {}, Action<> onExit = {},
                    const std::string& totalWin = {});
  void WaitForAnswer();  // from now on, for as long as the first time
  bool IsPending() const { return _state == PURCHASE_STATE::PENDING; }
  void OnExit() override;
  void DestroyPopup() override;

  // The prizes of the purchase wait until the summary has been seen.
  bool CanHandle(const PrizeMessage& message) override;
  void Handle(const PrizeMessage& message) override { _handledMessagesList.push_back(message); }

 private:
  struct Bought {
    RewardSummary rewards;
    std::string totalWin;
  };

  void ShowSummary(const Bought& bought);
  void ComeAfterLogin(const Bought& bought);  // who was taken away before they had left the summary sees it again
  void ShowText(const char* text);
  void ShowMessage(const char* text);
  void OnTimeOut();

  static inline Ref<PurchasePopup> _onScreen;

  Ref<Object> PurchasePopupObject, TextContainer, _waitingSign, _troubleSign;
  Ref<Text> ErrorText, PurchaseButtonText;
  Ref<engine::Button> Button;
  Ref<::PurchaseSummary> PurchaseSummary;

  Job waitingTimeout;
  std::optional<PURCHASE_STATE> _state;
  bool isPurchaseSuccess = false;
  Action<> OnExitBtn;
  std::vector<PrizeMessage> _handledMessagesList;
  Event<> _onGone;
  BOOST_DESCRIBE_CLASS(PurchasePopup, (PopupBase), (), (),
                       (PurchasePopupObject, TextContainer, _waitingSign, _troubleSign, ErrorText, PurchaseButtonText,
                        Button, PurchaseSummary))
};

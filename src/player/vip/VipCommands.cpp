/*
 * Builds the plans by which the two VIP pop-ups are opened from the VIP package, and passes them
 * to OpenPopupFromPackage. The celebration of a rank also holds back the prize messages of that
 * rank: a subscriber collects them from the moment the command executes, and hands them on when
 * the pop-up's callback is let go.
 */
#include "player/vip/VipCommands.h"

#include "kit/OpenPopupCommand.h"
#include "player/balance/PrizeMessageService.h"
#include "records/AssetBundleControllerType.h"
#include "records/inbox/Message.h"
#include "records/vip/VipRecords.h"

namespace Features::VIP {
namespace {

// What both pop-ups have in common. Each command then changes its own copy of the plan.
PopupOpener::Plan PlanFor(const char* templateName, const char* popupName) {
  constexpr auto Package = AssetBundleControllerType::VIP;
  return {Package, templateName,
          Popup::New()->WithName(popupName)->WithNotification(PopupShowNotification::All)->WithBundleType(Package),
          PopupOpener::Wait::Shown};
}

// A new rank's coins come once its celebration has gone, or will never be.
class RewardOfRank : public IPrizeMessageSubscriber {
 public:
  RewardOfRank() { PrizeMessageService::Instance().SubscribeForMessages(this); }
  ~RewardOfRank() override {
    // Unsubscribes before handing the messages on, or this object could be offered them again.
    PrizeMessageService::Instance().Unsubscribe(this);
    // When the game is shutting down, the held messages are dropped.
    if (!World::IsRunning()) return;
    for (auto& message : _messages) PrizeMessageService::Instance().HandleExternalMessage(message);
  }
  // Takes only messages whose source is "vip". Others are left to other subscribers.
  bool CanHandle(const PrizeMessage& message) override { return message->couponSource == "vip"; }
  void Handle(const PrizeMessage& message) override { _messages.push_back(message); }

 private:
  std::vector<PrizeMessage> _messages;
};

}  // namespace

OpenVipChartsPopupCommand& OpenVipChartsPopupCommand::SetPopupShowState(SHOW_POPUP_STATE state) {
  _showPopupState = state;
  return *this;
}

void OpenVipChartsPopupCommand::InternalExecute() {
  auto plan = PlanFor("VipChartsPopup", "VIP_CHARTS_POPUP");
  plan.wait = PopupOpener::Wait::AfterTap;
  OpenPopupFromPackage(plan, _showPopupState);
}

OpenVipTierUpPopupCommand& OpenVipTierUpPopupCommand::WithData(std::shared_ptr<objectLogic::VipStatus> status) {
  _popupData = std::move(status);
  return *this;
}

OpenVipTierUpPopupCommand& OpenVipTierUpPopupCommand::SetPopupShowState(SHOW_POPUP_STATE state) {
  _showPopupState = state;
  return *this;
}

// Each new rank has its celebration, also when two come together.
void OpenVipTierUpPopupCommand::InternalExecute() {
  auto plan = PlanFor("VipTierUpPopup", "VIP_TIER_UP_POPUP");
  // The callback does nothing itself; it is there to own the RewardOfRank. When the callback is
  // destroyed, whether the pop-up was shown or never came, the destructor releases the coins.
  plan.request->WithData(_popupData)->WithPopupDestroyed([reward = std::make_shared<RewardOfRank>()] {});
  plan.ifOpen = PopupOpener::IfOpen::Again;
  OpenPopupFromPackage(plan, _showPopupState);
}

}  // namespace Features::VIP

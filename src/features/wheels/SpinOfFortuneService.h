// Wheels that are won as prizes. What they pay is held back here until the wheel has stopped.
#pragma once

#include "core/OfLogin.h"
#include "kit/OpenPopupCommand.h"
#include "network/HttpCommand.h"
#include "player/balance/PrizeMessageService.h"
#include "records/wheels/WheelRecords.h"

struct SpinOfFortuneServerEndPoints {
  static constexpr const char* GET_ALL_WHEELS_OF_FORTUNE = "vorastore/get_all_wheels_of_fortune";
  static constexpr const char* COLLECT_WHEEL_OF_FORTUNE = "vorastore/collect_wheel_of_fortune";
};

class SpinOfFortuneService : public VoraSingleton<SpinOfFortuneService>, public IPrizeMessageSubscriber {
 public:
  using Answer = std::shared_ptr<objectLogic::AllWheelsOfFortuneResponse>;
  using Wheels = std::vector<Shared<objectLogic::UserWheelData>>;
  static constexpr const char* SPIN_OF_FORTUNE_COUPON_SOURCE = "spinOfFortune";

  Wheels UserWheelsData;
  Answer AllWheel;
  std::vector<PrizeMessage> RewardedMessages;
  OfLogin<bool> isWheelOwed;  // has not been seen yet, or was paid for: it comes on the way home
  OfLogin<bool> isWheelLeft;  // none is open, and there are spins: it waits in the sign
  Event<> OnWheelWaits;       // one has come that the open wheel may not lead on to

  void Initialize();
  void InitializeSpinOfFortuneService();
  void ShowSpinOfFortuneWheel(const Wheels& wheels, SHOW_POPUP_STATE state);
  void OpenWheel(SHOW_POPUP_STATE state);
  void HandleReceivedWheel(const PrizeMessage& message);
  void UpdateCurrentWheelData(Answer answer) { AllWheel = std::move(answer); }
  void CollectSpinPrize(std::shared_ptr<objectLogic::WheelRequestExtraData> question, Action<Answer> onCollected,
                        Action<> onFailed);

  void RegisterPrizeMessageServiceEvents();
  void RemovePrizeMessageServiceEvents();
  void ClaimAnyRemainingRewards(const Ref<Object>& from = {});
  bool CanHandle(const PrizeMessage& message) override;
  void Handle(const PrizeMessage& message) override { RewardedMessages.push_back(message); }

 private:
  void OnMovedScene(const std::string& scene);

  bool _isListening = false, _isEnabled = false;
};

class GetAllAvailableWheelsCommand
    : public HttpCommand<objectLogic::AllWheelsOfFortuneResponse, GetAllAvailableWheelsCommand> {
  std::string EndPoint() const override { return SpinOfFortuneServerEndPoints::GET_ALL_WHEELS_OF_FORTUNE; }
  bool CanBeSendTwice() const override { return true; }  // several wheels may be won at once
};

class CollectWheelCommand : public HttpCommand<objectLogic::AllWheelsOfFortuneResponse, CollectWheelCommand> {
 public:
  using Question = std::shared_ptr<objectLogic::WheelRequestExtraData>;
  explicit CollectWheelCommand(Question question) : _question(std::move(question)) {}

 private:
  std::string EndPoint() const override { return SpinOfFortuneServerEndPoints::COLLECT_WHEEL_OF_FORTUNE; }
  http::requestType RequestType() const override { return http::requestType::Cached; }
  void ModifyHttpRequest(const Request& request) override { request->addRawData(_question); }

  Question _question;
};

class OpenWheelCommand : public OpenPopupCommand<OpenWheelCommand> {
 public:
  OpenWheelCommand& SetPopupOpenState(SHOW_POPUP_STATE state) { return WithShowPopupState(state); }
  OpenWheelCommand& WithShowLoadingScreen(bool shows = true) { return Set(_wait, shows ? Wait::Shown : Wait::Unseen); }
  OpenWheelCommand& AfterTap() { return Set(_wait, Wait::AfterTap); }

 private:
  void InternalExecute() override;

  Wait _wait = Wait::Unseen;
};

// Trading duplicates for a grab of the claw: opening the choice, posting it, and opening the game.
#pragma once

#include "core/BasicCommand.h"
#include "core/Names.h"
#include "engine/drawing/Sprite.h"
#include "kit/OpenPopupCommand.h"
#include "network/HttpCommand.h"
#include "player/balance/PrizeMessageService.h"
#include "records/albums/RedeemRecords.h"

namespace Vora::Albums {

// One game of the claw. Its end is known before it begins.
struct ClawPredefinedData {
  static ClawPredefinedData For(const PrizeMessage& message, ClawType claw, ClawBallType ball);

  ClawType Claw = ClawType::NONE;
  ClawBallType ClawBall = ClawBallType::Yellow;
  std::string PrizeText;
  SpritePtr PrizeIcon;
  Shared<objectLogic::AvailablePrizesData> RewardPrize;
  PrizeMessage PostponedMessage;
};

// Takes the claw's prizes out of the chain, until they have been shown.
class ClawPrizeSubscriber : public IPrizeMessageSubscriber {
 public:
  bool CanHandle(const PrizeMessage& message) override;
  static void HandOn(const PrizeMessage& message, const Ref<Object>& from = {});  // so that no claw takes it again
};

class GetStampRedeemDataCommand : public HttpCommand<GetStampRedeemDataResponse, GetStampRedeemDataCommand> {
  std::string EndPoint() const override;
  void HandleResponse(const Answer& answer) override;  // the cheapest stamps first
  bool IsDataValid(const Answer& answer, std::string& message) const override;
};

class OpenStampRedeemPopupCommand : public OpenPopupCommand<OpenStampRedeemPopupCommand> {
  void InternalExecute() override;
  void AskForDuplicates();
};

// Unless told otherwise it holds the claw's prizes back until the answer is there.
class PostStampConvertCommand : public BasicCommand<>, public ClawPrizeSubscriber {
 public:
  using Answer = std::shared_ptr<StampConvertResponse>;

  PostStampConvertCommand& WithRequest(std::shared_ptr<StampConvertRequest> request) {
    return _request = request, *this;
  }
  PostStampConvertCommand& WithResponseHandler(Action<Answer> onResponse) { return _onResponse = onResponse, *this; }
  PostStampConvertCommand& WithErrorHandler(Action<> onError) { return _onError = onError, *this; }
  PostStampConvertCommand& WithShouldImpedeAvailablePrizes(bool impedes) { return _shouldImpede = impedes, *this; }

  void Handle(const PrizeMessage& message) override { _impededAvailablePrizeMessages.push_back(message); }

 private:
  void InternalExecute() override;
  void OnResult(Answer answer, std::shared_ptr<objectLogic::HttpAPIError> error);
  void ReleaseMessages();

  std::shared_ptr<StampConvertRequest> _request;
  Action<Answer> _onResponse;
  Action<> _onError;
  bool _shouldImpede = true;
  std::vector<PrizeMessage> _impededAvailablePrizeMessages;
};

}  // namespace Vora::Albums

namespace Vora::Claw {

// Without a message it waits for the claw's next prize. When the game can't be had, the prize goes on without it.
class OpenLuckyClawPopupCommand : public OpenPopupCommand<OpenLuckyClawPopupCommand>,
                                  public Albums::ClawPrizeSubscriber {
 public:
  OpenLuckyClawPopupCommand& With(Albums::ClawPredefinedData data) { return Set(_data, std::move(data)); }
  OpenLuckyClawPopupCommand& WithPostponedMessage(PrizeMessage message) {
    return Set(_postponedMessage, std::move(message));
  }
  OpenLuckyClawPopupCommand& WithOpenPopupCallback(Action<> onEnd) { return WithOnOpened(onEnd).WithOnError(onEnd); }

  void Handle(const PrizeMessage& message) override;

 private:
  void InternalExecute() override;
  void OnOpened() override;
  void OnFailed() override;

  std::optional<Albums::ClawPredefinedData> _data;
  PrizeMessage _postponedMessage;
};

}  // namespace Vora::Claw

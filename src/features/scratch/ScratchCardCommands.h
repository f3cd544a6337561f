// What the scratch cards ask of the server, and how their two screens open.
#pragma once

#include "kit/OpenPopupCommand.h"
#include "network/HttpCommand.h"
#include "network/httpAPICommand.h"
#include "records/scratch/ScratchCardRecords.h"

namespace objectLogic {
struct SocketAPIerror;
}

// Tells the server how far a redesigned card has come.
template <class Response, const char* const& Endpoint>
class ScratchCardReport : public HttpCommand<Response> {
 public:
  explicit ScratchCardReport(std::string uniqID) { _body->uniqID = std::move(uniqID); }

 private:
  using Body = objectLogic::CollectScratchCardRequestExtraData;
  std::string EndPoint() const override { return Endpoint; }
  http::requestType RequestType() const override { return http::requestType::Cached; }
  void ModifyHttpRequest(const typename HttpCommand<Response>::Request& request) override {
    request->addRawData(_body);
  }

  std::shared_ptr<Body> _body = std::make_shared<Body>();
};
using CollectScratchCardCommand =
    ScratchCardReport<objectLogic::CollectScratchCardResponseData, httpAPICommand::COLLECT_SCRATCH_CARD>;
using ScratchCardDisplayedCommand =
    ScratchCardReport<objectLogic::ScratchCardDisplayedResponseData, httpAPICommand::SCRATCH_CARD_DISPLAYED>;

class OpenNewScratchCardPopupCommand : public OpenPopupCommand<OpenNewScratchCardPopupCommand> {
  void InternalExecute() override;
};

// Gathers a classic card: its pay table, its pictures, and its cells if the player holds one. None when anything fails.
// The server counts a card as used when it is dealt, and so does the game.
class GetClassicScratchCardCommand : public BasicCommand<> {
 public:
  using Data = std::shared_ptr<objectLogic::ScratchCardData>;
  explicit GetClassicScratchCardCommand(Action<Data> onReady) : _onReady(std::move(onReady)) {}

 private:
  void InternalExecute() override;
  void OnScratchCardPriceAndPrizesDataReceived(std::shared_ptr<objectLogic::ScratchCardPriceAndPrizes> answer,
                                               std::shared_ptr<objectLogic::HttpAPIError> error);
  void AskForCard();
  void OnScratchCardDataReceived(std::shared_ptr<convertableObjects> answer,
                                 std::shared_ptr<objectLogic::SocketAPIerror> error);
  void Fail(const std::string& why);

  Data _card = std::make_shared<objectLogic::ScratchCardData>();
  std::shared_ptr<objectLogic::EmptyRequest> _question = std::make_shared<objectLogic::EmptyRequest>();
  Action<Data> _onReady;
};

class OpenScratchCardPopupCommand : public OpenPopupCommand<OpenScratchCardPopupCommand> {
 public:
  using Data = GetClassicScratchCardCommand::Data;
  OpenScratchCardPopupCommand& With(Data dealt) { return _dealt = std::move(dealt), *this; }

 private:
  void InternalExecute() override;

  Data _dealt;  // none: the server is asked for one
};

// What the quest asks of the server.
#pragma once

#include "core/log.h"
#include "network/HttpCommand.h"
#include "network/httpAPICommand.h"
#include "records/inbox/Message.h"
#include "records/quests/QuestRecords.h"
#include "records/store/FeatureStore.h"

namespace Vora::Features::QuestChallenges {

class HttpGetQuestChallengesLobbyDataCommand : public HttpCommand<objectLogic::QuestChallengesLobbyData> {
  std::string EndPoint() const override { return httpAPICommand::GET_LOBBY; }
  // The same text fills all three places, so the log reads alike whichever kind of failure occurs.
  // EndPoint() is virtual, so a subclass with another address would be named correctly.
  FailureTexts Failures() const override {
    std::string text = "QuestChallengesService Error initialising QuestChallenges! " + EndPoint() + " ";
    return {text, text, text};
  }
};

// Unseen: after a failure it is asked again.
class HttpRefreshQuestChallengesLobbyDataCommand : public HttpGetQuestChallengesLobbyDataCommand {
  // Address, answer type and failure texts are inherited; only the pop-up about the network is
  // held back.
  bool DisableNetworkPopup() const override { return true; }
};

class HttpAdvanceToNextRoundCommand : public HttpCommand<objectLogic::QuestChallengesLobbyData> {
  std::string EndPoint() const override { return httpAPICommand::ADVANCE_ROUND; }
  http::requestType RequestType() const override { return http::requestType::Cached; }
};

// Asks about the one stage or machine whose number it is given.
template <class Answer, class Body>
class HttpStageCommand : public HttpCommand<Answer, HttpStageCommand<Answer, Body>> {
  using Base = HttpCommand<Answer, HttpStageCommand>;

 public:
  // Must be called before the command is executed. It returns the HttpStageCommand base and not
  // the concrete command, so later calls in a chain see only what the base offers.
  HttpStageCommand& With(int number) { return _number = number, *this; }

 private:
  virtual const char* Complaint() const { return "HttpCommand: Must provide gameID to HTTP request!"; }
  // Without a number no request is made, only the complaint is logged. Just -1 is refused: 0
  // passes, so a first stage with index 0 can be asked about.
  void InternalExecute() override { _number == -1 ? log::Error(Complaint()) : Base::InternalExecute(); }
  http::requestType RequestType() const override { return http::requestType::Cached; }
  // Body can be any record that is constructible from one int; that is all this template asks of
  // it.
  void ModifyHttpRequest(const typename Base::Request& request) override {
    request->addRawData(std::make_shared<Body>(_number));
  }

  // -1 stands for "not given" and can therefore never be sent as a real number.
  int _number = -1;
};

class HttpGetQuestChallengesByGameID
    : public HttpStageCommand<objectLogic::QuestChallengesMissionsData, objectLogic::ServerRequestWithGameID> {
  std::string EndPoint() const override { return httpAPICommand::GET_CHALLENGES_BY_GAME_ID; }
  FailureTexts Failures() const override {
    return FailureTexts::OfCommand("HttpGetQuestChallengesByGameID", EndPoint());
  }
};

// Takes a game ID like the command above, so the default complaint fits. The answer is the whole
// lobby, not the missions of one machine.
class HttpUnlockSlotStageCommand
    : public HttpStageCommand<objectLogic::QuestChallengesLobbyData, objectLogic::ServerRequestWithGameID> {
  std::string EndPoint() const override { return httpAPICommand::UNLOCK_STAGE; }
};

// Here the number is a stage index, hence its own complaint. The answer is a Message and not lobby
// data, so it brings no new lobby state with it.
class HttpCollectStageRewardCommand : public HttpStageCommand<objectLogic::Message, objectLogic::CollectStageReward> {
  std::string EndPoint() const override { return httpAPICommand::COLLECT_STAGE_REWARD; }
  const char* Complaint() const override { return "HttpCommand: Must provide 'stageIndex'!"; }
};

// Pays with quest points.
class TradeStoreItemCommand : public HttpCommand<objectLogic::QuestChallengesLobbyData, TradeStoreItemCommand> {
 public:
  // Takes the offer over without a check; a null one is caught when the command is executed.
  TradeStoreItemCommand& With(Shared<FeatureStore::MarketObject> offer) { return _offer = std::move(offer), *this; }

 private:
  // An empty offer ends here with a log entry and an error to the caller, and nothing is sent.
  // ModifyHttpRequest relies on this, since it reads the offer without a check of its own.
  void InternalExecute() override {
    if (_offer) return HttpCommand::InternalExecute();
    log::Error("Can't execute TradeStoreItemCommand, no store object provided");
    TellError();
  }
  std::string EndPoint() const override { return httpAPICommand::MARKET_TRADE; }
  FailureTexts Failures() const override { return FailureTexts::OfCommand("TradeStoreItemCommand", EndPoint()); }
  http::requestType RequestType() const override { return http::requestType::Cached; }
  void ModifyHttpRequest(const Request& request) override {
    auto body = std::make_shared<FeatureStore::TradeItemData>();
    // Only the id travels. Price and content of the offer are not part of the request.
    body->id = _offer->id;
    request->addRawData(body);
  }

  Shared<FeatureStore::MarketObject> _offer;
};

}  // namespace Vora::Features::QuestChallenges

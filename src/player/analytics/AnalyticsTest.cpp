/*
 * Checks the analytics against a test server and an attribution service that writes down what it
 * is told. Events take two roads: ClientEventsHandler sends them to player/client_events once
 * there is a user, and ClientEventManager hands them to the services whose bits are set, holding
 * them until a service's status is known. The tests read the outcome from the requests the server
 * got, the service's notes and the log.
 */
#include "network/NetworkRoomTest.h"
#include "network/SocketAnswers.h"
#include "player/analytics/AttributionHelper.h"
#include "player/analytics/ClientEventManager.h"
#include "player/analytics/GameEvents.h"
#include "records/User.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Notes each tracked event and global parameter as one line of text, in the order of the calls, so
// that a test can compare the whole history with ElementsAre.
class NotedAttribution : public AttributionService {
 public:
  void Start(const Settings&) override {
    if (failsToStart) throw std::runtime_error("no start");
  }
  void SetEnabled(bool) override {}
  void Track(const AttributionEvent& event) override {
    if (event.token == failingToken) throw std::runtime_error("refused");
    std::string line = event.token;
    // An amount of 1.5 in EUR with the token first1 gives "first1 1.5 EUR".
    if (event.revenue) line += fmt::format(" {} {}", event.revenue->amount, event.revenue->currency);
    for (auto& [key, value] : event.callbackParameters) line += " " + key + "=" + value;
    heard.push_back(line);
  }
  void AddGlobalCallbackParameter(const std::string& key, const std::string& value) override {
    heard.push_back("callback " + key + "=" + value);
  }
  void AddGlobalPartnerParameter(const std::string& key, const std::string& value) override {
    heard.push_back("partner " + key + "=" + value);
  }
  void ResetGlobalParameters() override {}
  void SetPushToken(const std::string&) override {}
  void AskForDeviceId(Action<const std::string&>) override {}
  Json Attribution() const override { return {}; }

  bool failsToStart = false;
  std::string failingToken;
  std::vector<std::string> heard;
};

class Analytics : public NetworkRoomTest {
 protected:
  Analytics() {
    AttributionService::Replace(attribution);
    server.On("player/client_events", [](const desk::Request&, desk::Player&) { return Json::Object{}; });
  }
  // Client events wait until GameState::user is there; the switch record comes with it because one
  // test sets a switch in it.
  void LogIn() {
    GameState::user = std::make_shared<objectLogic::User>();
    GameState::user->enableBySwitch = Shared<objectLogic::EnableBySwitch>::New();
  }
  std::shared_ptr<NotedAttribution> attribution = std::make_shared<NotedAttribution>();
};

TEST_F(Analytics, EventsFromBeforeTheLoginGoAlongWithTheFirstAfterItEachAsItWas) {
  ChaseEvents::SendClickAnalyticsEvent(1);
  Run(1);
  ChaseEvents::SendClickAnalyticsEvent(2);
  Run(1);
  EXPECT_TRUE(server.Asked("player/client_events").empty());

  LogIn();
  ClientEventsHandler::SendEvent(PopupEvents::BigWinImpression);
  ClientEventsHandler::SendEvent(FTUEEvents::LoadedConfirm);
  Run(1);
  auto asked = server.Asked("player/client_events");
  ASSERT_EQ(asked.size(), 2);
  Json events = asked[0].Record()["events"];
  // The two clicks that waited and the first event after the login make 3; the second one after it
  // travels alone in the next request.
  ASSERT_EQ(events.Size(), 3);
  EXPECT_EQ(events[0]["data"]["m_info"].Text(), R"({"event_id":1})");
  EXPECT_EQ(events[0]["data"]["eventTime"].Text(), "2026-01-05T12:00:00.0000000Z");
  // The Run(1) between the two clicks sets their times apart, which shows that each kept its own
  // time instead of the sending's.
  EXPECT_NE(events[1]["data"]["eventTime"], events[0]["data"]["eventTime"]);
  EXPECT_THAT(events[2]["data"].Write(),
              HasSubstr(R"("st2":"big_win","st3":null,"name":"impression","value":null,"win":null)"));
  EXPECT_EQ(asked[1].Record()["events"].Size(), 1);
}

TEST_F(Analytics, ALostBatchIsNotSentAgainAndShowsNothing) {
  LogIn();
  server.Misbehave("player/client_events", desk::Fault::Refusal(500));
  ClientEventsHandler::SendEvent(PopupEvents::BigWinImpression);
  Run(30);
  EXPECT_EQ(server.Asked("player/client_events").size(), 1);
  EXPECT_EQ(happened, "");
  EXPECT_THAT(log, HasSubstr("ClientEventsHandler: Error sending client event!"));
}

TEST_F(Analytics, WhatWaitedForAServiceIsSentOnceEvenWhenOneOfItFails) {
  attribution->failingToken = *AttributionHelper::GetEventByName("FTD");
  // The 5 is 1 + 4: the attribution service and the desk analytics both get the event, each when
  // its own status turns true.
  ClientEventManager::SendEvent(AnalyticEvent("LOGIN").With("id", 5).With("new", true), 5);
  ClientEventManager::SendEvent("FTD", 1);
  ClientEventManager::SendEvent("OPEN_OF_THE_APP", 1);
  ClientEventManager::AddTag("userid", 123, 15);
  ClientEventManager::SetAnalyticStatus(1, false);
  ClientEventManager::SendEvent("SIGN_UP", 1);
  EXPECT_TRUE(attribution->heard.empty());

  ClientEventManager::SetAnalyticStatus(1, true);
  // A second true must bring nothing new: ElementsAre allows exactly these three lines.
  ClientEventManager::SetAnalyticStatus(1, true);
  EXPECT_THAT(attribution->heard,
              ElementsAre("desk20 eventName=LOGIN id=5 new=True", "callback userid=123", "partner userid=123"));
  EXPECT_THAT(log, testing::Not(HasSubstr("Desk analytics: LOGIN")));
  ClientEventManager::SetAnalyticStatus(4, true);
  EXPECT_THAT(log, HasSubstr("Desk analytics: LOGIN"));
}

TEST_F(Analytics, TheServersSwitchDropsEventsButNotThoseItDescribesItself) {
  LogIn();
  GameState::user->enableBySwitch->DisableAdjustAnalytics = true;
  ClientEventManager::SendEvent("LOGIN", 1);
  // A start that succeeds also sets the service's status to true and registers the listener that
  // the push below needs.
  AttributionHelper::initAttribution(false);
  ClientEventManager::SetAnalyticStatus(4, true);
  auto push = objectLogic::convertFromJSON<objectLogic::IncomingAttributionEvents>(R"({"events": [
      {"eventToken": "first1", "eventRevenue": {"amount": 1.5, "currency": "EUR"}},
      {"eventToken": "second", "eventName": "WHALE", "callbackParameters": [{"key": "a", "value": "b"}]}]})");
  socketAPI::InvokeSlot(socketDelegateEnum::ADJUST_EVENT_LISTENER, push, nullptr);
  EXPECT_THAT(attribution->heard, ElementsAre("first1 1.5 EUR", "second a=b"));
  EXPECT_THAT(log, HasSubstr("Desk analytics: WHALE"));
}

TEST_F(Analytics, AServiceThatFailedToStartIsLeftOut) {
  attribution->failsToStart = true;
  // The failed start is caught inside and reported as status false, so LOGIN is not kept for the
  // later true.
  AttributionHelper::initAttribution(true);
  ClientEventManager::SendEvent("LOGIN", 1);
  ClientEventManager::SetAnalyticStatus(1, true);
  EXPECT_TRUE(attribution->heard.empty());
}

}  // namespace

/*
 * Runs HttpProvider, and the commands built on it, against a scripted server and compares what
 * happened with a transcript. Its entries begin with the seconds since `start` and tell of
 * requests, pop-ups and callbacks in their order. Requests under way, the login and the pop-ups
 * are state of the whole process, so a test that runs several cases has to clear away what the
 * case before has left.
 */
#include "network/HttpProvider.h"

#include "network/ConnectionWarnings.h"
#include "network/HttpGetManagersCommand.h"
#include "network/NetworkRoomTest.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "records/User.h"
#include "records/vip/VipRecords.h"

using desk::Fault;
using http::requestType;
using objectLogic::EmptyRequest;
using objectLogic::HttpAPIError;
using objectLogic::UnityError;
using objectLogic::VipStatus;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

// Some expected texts spell this name out, so they change with it.
constexpr const char* Endpoint = "player/get_vip_ranks";

class HttpProviderTest : public NetworkRoomTest {
 protected:
  // An unanswered request is noted as "no answer" alone, without "refused". "nonsense" stands for
  // an answer that came but could not be read: the error callback then gets a null error.
  template <class T>
  void NoteOutcome(const std::shared_ptr<http::HttpRequestWrapper<T>>& request) {
    request->onSuccess([this](std::shared_ptr<T> record) { Note(record ? "good" : "good without a record"); });
    request->onError([this](std::shared_ptr<HttpAPIError> error) {
      Note(error ? fmt::format("refused {}", error->code) : "nonsense");
    });
    request->onNetworkError([this](std::shared_ptr<HttpAPIError>) { Note("no answer"); });
  }
};

enum class Popups { On, Off };
enum class Retry { On, Off };

// Regular attempts follow one another, each with 10 seconds for its answer. Cached ones start at
// 0, 5, 10 and 15 seconds whether or not the earlier ones are answered, and all run out at 20. So
// a cached request can still take the first attempt's answer at 12, while a regular one gives up
// on silence at 10. Without retries a cached request is treated like a regular one and ends at 10
// as well.
TEST_F(HttpProviderTest, AsksAgainAsLongAsThatMayHelp) {
  auto refusals = [](int status, int times) { return std::vector<Fault>{Fault::Refusal(status).Times(times)}; };
  struct Case {
    const char* name;
    requestType type;
    std::vector<Fault> faults;  // then all is well
    std::string expected;
    Popups popups = Popups::On;
    Retry retry = Retry::On;
  };
  const auto Regular = requestType::Regular, Cached = requestType::Cached;
  // Times are rounded. A busy server is asked again after 0, 0.125, 0.25, 0.5, 1, 2 and 4 seconds,
  // which puts the eighth and last attempt at 7.875, shown as 8. A 404 has two waits of 4 seconds,
  // hence 0, 4 and 8. A refusal with 500 ends both types at once, but opens the pop-up for the
  // regular one only.
  const Case cases[] = {
      {"a good answer", Regular, {}, "0 ask, 0 good"},
      {"a hiccup", Regular, refusals(404, 1), "0 ask, 0 slow, 4 ask, 4 slow closed, 4 good"},
      {"not found", Regular, refusals(404, 9), "0 ask, 0 slow, 4 ask, 8 ask, 8 slow closed, 8 lost, 8 refused 404"},
      {"a busy server", Regular, refusals(503, 9),
       "0 ask, 0 slow, 0 ask, 0 ask, 0 ask, 1 ask, 2 ask, 4 ask, 8 ask, 8 slow closed, 8 lost, 8 refused 503"},
      {"a broken server", Regular, refusals(500, 9), "0 ask, 0 lost, 0 refused 500"},
      {"silence", Regular, {Fault::Silence()}, "0 ask, 10 lost, 10 no answer"},
      {"logged in elsewhere", Regular, refusals(401, 9), "0 ask, 0 alert, 0 refused 401"},
      {"no pop-ups wanted", Regular, refusals(404, 9), "0 ask, 4 ask, 8 ask, 8 refused 404", Popups::Off},
      {"no retries wanted", Regular, refusals(503, 9), "0 ask, 0 refused 503", Popups::Off, Retry::Off},

      {"a good answer", Cached, {}, "0 ask, 0 good"},
      {"a late answer",
       Cached,
       {Fault::Delay(12).Times(1), Fault::Silence()},
       "0 ask, 5 ask, 10 slow, 10 ask, 12 slow closed, 12 good"},
      {"silence",
       Cached,
       {Fault::Silence()},
       "0 ask, 5 ask, 10 slow, 10 ask, 15 ask, 20 slow closed, 20 lost, 20 no answer"},
      {"a broken server", Cached, refusals(500, 9), "0 ask, 0 refused 500"},
      {"a busy server", Cached, refusals(503, 9),
       "0 ask, 5 ask, 10 slow, 10 ask, 15 ask, 15 slow closed, 15 refused 503"},
      {"logged in elsewhere, and a late answer",
       Cached,
       {Fault::Delay(7).Times(1), Fault::Refusal(401)},
       "0 ask, 5 ask, 5 alert, 5 refused 401"},
      {"no retries wanted", Cached, {Fault::Silence()}, "0 ask, 10 no answer", Popups::Off, Retry::Off},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(fmt::format("{} {}", each.type == Cached ? "cached" : "regular", each.name));
    server.ForgetAsked();
    server.Behave();
    server.On(Endpoint, [](const desk::Request&, desk::Player&) { return "{}"; });
    for (const Fault& fault : each.faults) server.Misbehave(Endpoint, fault);
    // A case that ended with 401 has ended the login too, and without a new one the next request
    // would never be sent. What these two calls cause is dropped by TakeHappened below.
    HttpProvider::killPopups();
    HttpProvider::BeginLogin();
    start = Clock::UnscaledTime();
    TakeHappened();

    auto request = HttpProvider::PostData<VipStatus>(Endpoint, nullptr, each.type);
    if (each.popups == Popups::Off) request->disableNetworkPopup();
    if (each.retry == Retry::Off) request->disableRetry();
    NoteOutcome(request);
    request->Send();
    // Sending the same request again must change nothing: the transcripts have a single first
    // "ask".
    request->Send();
    Run(30, Endpoint);
    EXPECT_EQ(TakeHappened(), each.expected);
  }
}

TEST_F(HttpProviderTest, ALostConnectionLeadsBackToTheLobby) {
  server.Misbehave("*", Fault::Silence());
  auto request = HttpProvider::PostData<VipStatus>(Endpoint);
  std::shared_ptr<HttpAPIError> error;
  request->onNetworkError([&](auto each) { error = each; });
  request->Send();
  Run(11);
  // Without an answer there is no status, so the error carries 404 and isHttpAPIError is false.
  // That flag tells it from a real 404.
  ASSERT_TRUE(error);
  EXPECT_EQ(error->ToString(), "Code-404, Message-cant reach host, https://game.test/v3/player/get_vip_ranks, Data-");
  EXPECT_FALSE(error->isHttpAPIError);
  answerPopup();
  EXPECT_EQ(happened, "10 lost, 11 lobby, 11 lost closed");
}

// The answer is there at 0 seconds, yet the pop-up stays until 3.
TEST_F(HttpProviderTest, WhyATapHasLedNowhereCanStillBeReadWhenAnAnswerComes) {
  server.On(Endpoint, [](const desk::Request&, desk::Player&) { return "{}"; });
  http::TellOfLostConnection();
  HttpProvider::PostData<VipStatus>(Endpoint)->Send();
  Run(5);
  EXPECT_EQ(happened, "0 lost, 3 lost closed");
}

// The other request is answered at 2 seconds, which calls off the pop-ups due for the silent one
// at 10 and 20. Its own callback still hears of the loss.
TEST_F(HttpProviderTest, OneLostRequestIsNoLostConnectionWhileOthersAreAnswered) {
  server.Misbehave(Endpoint, Fault::Silence());
  auto request = HttpProvider::PostData<VipStatus>(Endpoint, nullptr, requestType::Cached);
  NoteOutcome(request);
  request->Send();
  Run(2);
  server.On("other", [](const desk::Request&, desk::Player&) { return "{}"; });
  HttpProvider::PostData<VipStatus>("other")->Send();
  Run(25);
  EXPECT_EQ(happened, "20 no answer");
}

TEST_F(HttpProviderTest, WhatNobodyWaitsForGetsLostUnseenUntilSomebodyDoes) {
  server.Misbehave(Endpoint, Fault::Silence());
  auto ask = [&] {
    auto request = HttpProvider::PostData<VipStatus>(Endpoint);
    NoteOutcome(request);
    request->Send();
  };
  auto askUnseen = [&] {
    NobodyWaits unseen;
    ask();
  };
  askUnseen();
  Run(11);
  EXPECT_EQ(TakeHappened(), "10 no answer");
  start = Clock::UnscaledTime();
  // The second request joins the unseen one, so both end at 10; had it waited for its turn, it
  // would end at 20, after this run. One visible asker is enough for the pop-up.
  askUnseen();
  ask();
  Run(11);
  EXPECT_EQ(TakeHappened(), "10 lost, 10 no answer, 10 no answer");
}

// The attempt at 5 seconds succeeds while the first stays open until 20. Attempts hold the request
// weakly, so the callback's copy is gone by then and the test's own is the last one.
TEST_F(HttpProviderTest, AnAnsweredRequestKeepsNothingThatItsCallbacksHold) {
  server.On(Endpoint, [](const desk::Request&, desk::Player&) { return "{}"; });
  server.Misbehave(Endpoint, Fault::Silence().Times(1));
  auto waitingSign = std::make_shared<int>();
  HttpProvider::PostData<VipStatus>(Endpoint, nullptr, requestType::Cached)
      ->disableNetworkPopup()
      ->onSuccess([this, waitingSign](auto) { Note("good"); })
      ->Send();
  Run(6);
  EXPECT_EQ(happened, "5 good");
  EXPECT_EQ(waitingSign.use_count(), 1) << "the first attempt is still under way";
}

// The pop-ups of a cached request are planned for 10 and 20 seconds. Waiting for them must not
// keep the refused request alive.
TEST_F(HttpProviderTest, NeitherDoesARefusedOneWhilePopupsAboutItAreDue) {
  server.Misbehave(Endpoint, Fault::Refusal(500).Times(1));
  auto waitingSign = std::make_shared<int>();
  HttpProvider::PostData<VipStatus>(Endpoint, nullptr, requestType::Cached)
      ->onError([this, waitingSign](auto) { Note("refused"); })
      ->Send();
  Run(1);
  EXPECT_EQ(happened, "0 refused");
  EXPECT_EQ(waitingSign.use_count(), 1);
}

TEST_F(HttpProviderTest, AnEarlierFailureKeepsNoPopupBack) {
  // The first request fails at once. After 1 second its planned pop-ups are still to come, after
  // 25 their time is over. In both cases the second request must show its own as if nothing had
  // been before.
  for (double secondsBetween : {1, 25}) {
    HttpProvider::killPopups();
    server.Behave();
    server.Misbehave("*", Fault::Refusal(500).Times(1));
    server.Misbehave("*", Fault::Refusal(404));
    HttpProvider::PostData<VipStatus>(Endpoint, nullptr, requestType::Cached)->Send();
    Run(secondsBetween);
    TakeHappened();
    start = Clock::UnscaledTime();
    HttpProvider::PostData<VipStatus>(Endpoint)->Send();
    Run(30);
    EXPECT_EQ(TakeHappened(), "0 slow, 8 slow closed, 8 lost") << "what tells of a slow connection has no button";
  }
}

TEST_F(HttpProviderTest, NoPopupWhileThePlayerLogsInAgain) {
  neighbours::isInReConnectionProcess.Plug([] { return true; });
  server.Misbehave("*", Fault::Refusal(404));
  HttpProvider::PostData<VipStatus>(Endpoint)->Send();
  // Long enough for the three attempts at 0, 4 and 8 seconds, after which the pop-up would
  // otherwise open.
  Run(12);
  EXPECT_EQ(happened, "");
}

// Within 14 seconds a cached request makes three attempts. They differ in RequestID but share the
// stamp `tse`, by which they can be known as one request.
TEST_F(HttpProviderTest, AllAttemptsAskTheSame) {
  server.Misbehave("*", Fault::Silence());
  GameState::user = std::make_shared<objectLogic::User>();
  GameState::user->dataForTestSpinCacheMobile = GameState::user->dataForTestSpinCacheMobile.New();
  GameState::user->dataForTestSpinCacheMobile->DELAY_FOR_SPIN_TEST_TWO = 9;
  auto body = std::make_shared<UnityError>();
  body->title = "spin";
  auto request = HttpProvider::PostData<VipStatus>(httpAPICommand::SPIN, nullptr, requestType::Cached);
  request->addRawData(body)->Send();
  Run(7);
  // Two things that must not reach the attempt at 10 seconds: a new body for a request already
  // sent, and another request that uses the same record and has a stamp of its own.
  request->addRawData(std::make_shared<EmptyRequest>());
  HttpProvider::PostData<VipStatus>(Endpoint, body)->Send();  // records are shared
  Run(7);
  EXPECT_NE(HttpProvider::PostData<VipStatus>("one", body, requestType::Cached)->tse,
            HttpProvider::PostData<VipStatus>("two", body, requestType::Cached)->tse);

  std::set<std::string> ids, stamps, titles;
  std::string delays;
  for (const auto& asked : server.Asked(httpAPICommand::SPIN)) {
    auto record = asked.Record();
    ids.insert(record["RequestID"].Text());
    stamps.insert(record["tse"].Text());
    titles.insert(record["title"].Text());
    delays += record["delayForSpin"].Text() + ";";
    EXPECT_EQ(asked.headers.First("Content-Type"), "application/json; charset=UTF-8");
    EXPECT_EQ(record["applicationInfo"]["build"].Text(), "7");
  }
  EXPECT_EQ(ids.size(), 3u);
  EXPECT_EQ(stamps.size(), 1u);
  EXPECT_NE(*stamps.begin(), "0");
  EXPECT_THAT(titles, ElementsAre("spin"));
  // The second attempt alone has a delay set. A delay of 0 adds no field, which leaves the other
  // two entries empty.
  EXPECT_EQ(delays, ";9;;");
}

// The number in an answer shows which gift it was. The first loss uses up 1, although four
// attempts were made, as they share a stamp. The wheel gets 2, and then the chest is told 1 again
// instead of a new number. Once that is told, the next request gets 3.
TEST_F(HttpProviderTest, WhatWasGivenInVainIsGivenToWhoAsksAgain) {
  int given = 0;
  for (const char* name : {"chest/collect", "chest/get_all", "wheel/collect"})
    server.On(name, [&](const desk::Request&, desk::Player&) { return "{\"id\":" + std::to_string(++given) + "}"; });
  auto ask = [this](const char* endpoint, const std::string& what = "gold") {
    auto request = HttpProvider::PostData<VipStatus>(endpoint, std::make_shared<objectLogic::NetworkError>(what),
                                                     requestType::Cached);
    request->onResult(
        [this](std::shared_ptr<VipStatus> answer, auto) { happened += answer ? std::to_string(answer->id) : "-"; });
    request->disableNetworkPopup()->Send();
    Run(21);
  };
  auto lose = [&](const char* endpoint) {
    // As many as a cached request has attempts; with fewer, the last one would bring the answer.
    server.Misbehave(endpoint, Fault::CutOff().Times(4));
    ask(endpoint);
  };
  lose("chest/collect");
  ask("wheel/collect");
  ask("chest/collect");
  EXPECT_EQ(TakeHappened(), "-21") << "the first chest, once more";
  ask("chest/collect");
  EXPECT_EQ(TakeHappened(), "3") << "the next one";

  // The loss takes 4, silver 5 and gold 6: the 4 is not told any more.
  lose("chest/collect");
  ask("chest/collect", "silver");
  ask("chest/collect");
  EXPECT_EQ(TakeHappened(), "-56") << "another chest may have changed how things stand";
  lose("chest/collect");
  ask("chest/get_all");
  ask("chest/collect");
  EXPECT_EQ(TakeHappened(), "-89") << "the player has seen that it was given";
  lose("chest/collect");
  Run(310);
  ask("chest/collect");
  EXPECT_EQ(TakeHappened(), "-11") << "so may time";
  lose("chest/get_all");
  ask("chest/get_all");
  EXPECT_EQ(TakeHappened(), "-13") << "a state is always the present one";
}

// Once given, the gift is refused to a new request, so the 7 can only be the answer that was lost
// before. It must be told once: the request after that hears the refusal.
TEST_F(HttpProviderTest, AGiftIsToldOfThoughOtherThingsWereAskedMeanwhile) {
  bool isGiven = false;
  server.On("chest/collect", [&](const desk::Request&, desk::Player&) {
    return std::exchange(isGiven, true) ? R"({"error":"collected already"})" : R"({"id":7})";
  });
  server.On("chest/get_all", [](const desk::Request&, desk::Player&) { return "{}"; });
  auto ask = [this](const char* endpoint) {
    HttpProvider::PostData<VipStatus>(endpoint, nullptr, requestType::Cached)
        ->disableNetworkPopup()
        ->onResult([this](std::shared_ptr<VipStatus> answer, auto) {
          happened += answer ? answer->error ? "refused " : std::to_string(answer->id) + " " : "lost ";
        })
        ->Send();
    Run(25);
  };
  // With 6 seconds a second attempt is sent, at 5, before the first is refused. What comes late
  // for it must not disturb the request.
  for (double secondsForAnswer : {0, 6}) {
    isGiven = false;
    server.Behave();
    server.Misbehave("chest/collect", Fault::CutOff().Times(4));
    ask("chest/collect");
    ask("chest/get_all");
    server.Misbehave("chest/collect", Fault::Delay(secondsForAnswer));
    ask("chest/collect");
    ask("chest/collect");
    EXPECT_EQ(TakeHappened(), "lost 0 7 refused ") << secondsForAnswer;
  }
}

TEST_F(HttpProviderTest, WhoAsksTheSameSharesTheAnswerAndOthersTakeTheirTurn) {
  server.On(Endpoint, [](const desk::Request& asked, desk::Player&) {
    auto what = asked.Record()["msg"].Text();
    return what == "b" ? desk::Reply::Status(500, "no") : desk::Reply("{\"error\":\"" + what + "\"}");
  });
  server.Misbehave(Endpoint, Fault::Delay(1));
  auto ask = [this](const std::string& what, bool canBeSentTwice = false) {
    auto note = [=, this](std::shared_ptr<VipStatus> answer, auto) { Note(what + (answer ? "" : " refused")); };
    HttpProvider::PostData<VipStatus>(Endpoint, std::make_shared<objectLogic::NetworkError>(what), requestType::Regular,
                                      canBeSentTwice)
        ->disableNetworkPopup()
        ->onResult(note)
        ->Send();
  };
  // "a" goes out, the second "a" joins it, "b" and "c" wait, and the second "b" joins the waiting
  // one. "d" may be sent twice and so waits for nobody. Answers take 1 second: "b" is asked at 1
  // and "c" at 2. A refusal is shared like an answer, and does not hold up the next in turn.
  for (const char* what : {"a", "b", "a", "c", "b"}) ask(what);
  ask("d", true);
  Run(5, Endpoint);
  EXPECT_EQ(happened, "0 ask, 0 ask, 1 a, 1 a, 1 d, 1 ask, 2 b refused, 2 b refused, 2 ask, 3 c");
  EXPECT_THAT(errors, IsEmpty());

  // The same question, but for different record types, so they cannot share. With the four
  // requests from above that makes six.
  HttpProvider::PostData<VipStatus>(Endpoint)->Send();
  HttpProvider::PostData<UnityError>(Endpoint)->Send();
  Run(3, Endpoint);
  EXPECT_EQ(server.Asked(Endpoint).size(), 6u) << "each has a record of its own";
}

// The first question is answered at 3 seconds, but the chest is collected at 1. Who asks before
// that shares the first answer. Who asks later shares a second request, which waits until the
// first is answered. The client events do not count as a change, or "shares" would have to wait as
// well.
TEST_F(HttpProviderTest, NobodySharesAnAnswerThatMayBeOlderThanTheLastChange) {
  for (const char* name : {Endpoint, "chest/collect", "player/client_events"})
    server.On(name, [](const desk::Request&, desk::Player&) { return "{}"; });
  server.Misbehave(Endpoint, Fault::Delay(3));
  auto askHowThingsStand = [this](const std::string& who) {
    HttpProvider::PostData<VipStatus>(Endpoint)->onSuccess([=, this](auto) { Note(who); })->Send();
  };
  askHowThingsStand("first");
  HttpProvider::PostData<VipStatus>("player/client_events")->Send();
  Run(1);
  askHowThingsStand("shares");
  HttpProvider::PostData<VipStatus>("chest/collect", nullptr, requestType::Cached)
      ->onSuccess([&](auto) { askHowThingsStand("after the change"); })
      ->Send();
  Run(1);
  askHowThingsStand("shares the new one");
  // The first request went out at 0 seconds; it is noted at 2 because this is the first run that
  // watches the endpoint.
  Run(5, Endpoint);
  EXPECT_EQ(happened, "2 ask, 3 first, 3 shares, 3 ask, 6 after the change, 6 shares the new one");
}

// The chest is collected by the second attempt, at 5 seconds. Both questions were asked at 2 and
// are answered at 6 with the state of 2. The chest's answer is dropped and asked for anew, since
// the first attempt might have changed it already; the pets belong to another family and keep
// theirs.
TEST_F(HttpProviderTest, WhatWasAskedBetweenTheAttemptsOfAChangeIsAskedAnew) {
  for (auto type : {requestType::Regular, requestType::Cached}) {
    bool isCollected = false;
    auto tell = [&](const desk::Request&, desk::Player&) { return fmt::format("{{\"error\":\"{}\"}}", isCollected); };
    server.On("chest/get_state", tell);
    server.On("pets/get_state", tell);
    server.On("chest/collect", [&](const desk::Request&, desk::Player&) { return isCollected = true, "{}"; });
    server.Misbehave("chest/collect", Fault::Silence().Times(1));
    // For the two questions: their answers have to be still on the way when the change is
    // answered.
    server.Misbehave("*", Fault::Delay(4).Times(2));
    start = Clock::UnscaledTime();
    HttpProvider::PostData<VipStatus>("chest/collect", nullptr, requestType::Cached)
        ->onSuccess([this](auto) { Note("collected"); })
        ->Send();
    Run(2);
    for (std::string endpoint : {"chest/get_state", "pets/get_state"})
      HttpProvider::PostData<VipStatus>(endpoint, nullptr, type)
          ->onSuccess([=, this](auto answer) { Note(endpoint + " " + *answer->error); })
          ->Send();
    Run(8);
    EXPECT_EQ(TakeHappened(), "5 collected, 6 pets/get_state false, 6 chest/get_state true");
  }
}

// "second" shares the request of "first", and both must hear the repeated answer. "third" asks
// after the change and gets a request of its own. The renaming is a regular request as well, but
// sending it again could change something twice, so it is asked once.
TEST_F(HttpProviderTest, BesideAChangeOfManyAttemptsOnlyQuestionsAreAskedAnewAndAllHearTheirAnswer) {
  for (auto* name : {"chest/get_state", "chest/collect", "chest/rename"})
    server.On(name, [](const desk::Request&, desk::Player&) { return "{}"; });
  server.Misbehave("chest/collect", Fault::Silence().Times(1));
  for (auto* name : {"chest/get_state", "chest/rename"}) server.Misbehave(name, Fault::Delay(5).Times(1));
  auto ask = [this](const std::string& endpoint, const std::string& who) {
    HttpProvider::PostData<VipStatus>(endpoint)->onSuccess([=, this](auto) { Note(who); })->Send();
  };
  HttpProvider::PostData<VipStatus>("chest/collect", nullptr, requestType::Cached)
      ->onSuccess([=](auto) { ask("chest/get_state", "third"); })
      ->Send();
  Run(2);
  for (auto* who : {"first", "second"}) ask("chest/get_state", who);
  ask("chest/rename", "renamed");
  Run(8);
  EXPECT_THAT(TakeHappened(), testing::AllOf(HasSubstr("first"), HasSubstr("second"), HasSubstr("third")));
  EXPECT_EQ(server.Asked("chest/rename").size(), 1u);
}

// At 2 seconds one request waits for its retry and the other for its answer. Ending the login
// refuses both at once, and no further attempt follows: the server has seen two requests in the
// end.
TEST_F(HttpProviderTest, QuestionsEndWithTheLoginThatHasAskedThem) {
  for (auto* name : {"regular", "cached"}) server.On(name, [](const desk::Request&, desk::Player&) { return "{}"; });
  auto ask = [this](const char* endpoint, requestType type) {
    auto request = HttpProvider::PostData<VipStatus>(endpoint, nullptr, type);
    NoteOutcome(request);
    request->Send();
  };
  server.Misbehave("regular", Fault::Refusal(404).Times(1));
  server.Misbehave("regular", Fault::Refusal(401));
  server.Misbehave("cached", Fault::Delay(7));
  ask("regular", requestType::Regular);
  Run(2);
  ask("cached", requestType::Cached);
  EXPECT_EQ(TakeHappened(), "0 slow");
  HttpProvider::EndLogin();
  EXPECT_EQ(TakeHappened(), "2 slow closed, 2 refused 401, 2 refused 401");
  ask("regular", requestType::Regular);
  ask("cached", requestType::Cached);
  Run(20);
  EXPECT_EQ(TakeHappened(), "") << "nobody is logged in";
  EXPECT_EQ(server.Asked("regular").size() + server.Asked("cached").size(), 2u);
  // The two asked without a login were never sent. They are refused here, not sent under the new
  // login, as they belong to the former one.
  HttpProvider::BeginLogin();
  EXPECT_EQ(TakeHappened(), "22 refused 401, 22 refused 401");
  server.Behave();
  ask("regular", requestType::Regular);
  Run(1);
  EXPECT_EQ(TakeHappened(), "22 good");
}

TEST_F(HttpProviderTest, ReadsTheAnswerAsTheRecordThatWasAskedFor) {
  struct Case {
    const char* body;
    std::string expected;
  };
  // A body without a record counts as success, and so does a field of the wrong type. A list, a
  // torn text or an empty one leads to the error callback.
  for (const Case& each : {Case{"OK", "0 good without a record"},
                           {"null", "0 good without a record"},
                           {"{}", "0 good"},
                           {R"({"id":"none"})", "0 good"},
                           {"[]", "0 nonsense"},
                           {R"({"id":)", "0 nonsense"},
                           {"", "0 nonsense"}}) {
    SCOPED_TRACE(each.body);
    start = Clock::UnscaledTime();
    server.On(Endpoint, [&](const desk::Request&, desk::Player&) { return each.body; });
    auto request = HttpProvider::PostData<VipStatus>(Endpoint, nullptr, requestType::Cached, true);
    NoteOutcome(request);
    request->Send();
    Run(1);
    EXPECT_EQ(TakeHappened(), each.expected);
    // The request has ended and the clock stands at 1, so the same outcome is expected with a 1 in
    // place of the 0.
    NoteOutcome(request);
    EXPECT_EQ(TakeHappened(), "1" + each.expected.substr(1)) << "later callbacks hear of it at once";
    if (!request->result) continue;
    EXPECT_EQ(request->result->tse, request->data->tse);
    EXPECT_EQ(request->result->ServerResponseDate,
              std::chrono::floor<std::chrono::seconds>(Clock::Utc() - std::chrono::milliseconds(960)));
  }
}

// What a success callback throws does not get out of Run: it is logged, and the error callbacks
// are told.
TEST_F(HttpProviderTest, ACallbackThatFailsIsReportedAndTold) {
  server.On(Endpoint, [](const desk::Request&, desk::Player&) { return "{}"; });
  auto request = HttpProvider::PostData<VipStatus>(Endpoint);
  request->onSuccess([](auto) { throw std::runtime_error("a mistake"); });
  request->onError([this](auto) { Note("error"); });
  request->Send();
  Run(1);
  EXPECT_EQ(happened, "0 error");
  EXPECT_THAT(errors, ElementsAre(HasSubstr("http SetResult error -> std.runtime_error: a mistake")));
}

// A regular request is not repeated when no answer comes. The second one is sent by the session
// saving itself, 5 seconds after the loss. Setup has to come first, as it hooks the saving to the
// login and reads the hosts.
TEST_F(HttpProviderTest, EveryLoginSavesTheSession) {
  HttpProvider::Setup();
  server.On("login/save_session_for_http", [](const desk::Request&, desk::Player&) { return "{}"; });
  server.Misbehave("login/save_session_for_http", Fault::CutOff().Times(1));
  StartState::OnUserLoginComplete.Invoke();
  Run(20);
  EXPECT_EQ(server.Asked("login/save_session_for_http").size(), 2u) << "the first one got lost";
  EXPECT_EQ(HttpProvider::GetCommandUri("tournaments/tr_join"), "https://tournaments.test/tournaments/tr_join");
}

class GetRankCommand : public HttpCommand<VipStatus, GetRankCommand> {
  std::string EndPoint() const override { return Endpoint; }
  bool DisableNetworkPopup() const override { return true; }
  void ModifyHttpRequest(const Request& request) override {
    auto body = std::make_shared<UnityError>();
    body->title = "rank";
    request->addRawData(body);
  }
  bool IsDataValid(const Answer& answer, std::string& message) const override {
    // The message is both the verdict and the text for the log: left empty, the answer is valid.
    if (answer->id < 0) message = "no rank";
    return message.empty();
  }
};

// Exactly one of the two handlers is heard. For a refusal OnResponse runs twice, through onResult
// and through onError, hence the two equal lines in the log; TellError empties the handler before
// calling it, so "error;" is there once. The token must be masked in the error text, too.
TEST_F(HttpProviderTest, ACommandEndsWithARecordOrOneError) {
  struct Case {
    desk::Reply reply;
    std::string expected;
    std::vector<std::string> errors;
  };
  const Case cases[] = {
      {R"({"id":3})", "3;", {}},
      {R"({"id":-1})", "error;", {"HttpCommand: Error validating response for player/get_vip_ranks, ex -> no rank"}},
      {R"({"error":"closed"})", "error;", {"HttpCommand: Error in response player/get_vip_ranks, ex -> closed"}},
      {"OK", "error;", {"HttpCommand: Null response player/get_vip_ranks"}},
      {desk::Reply::Status(500, R"({"loginToken":"secret"})"), "error;",
       std::vector<std::string>(2,
                                "HttpCommand: Error requesting player/get_vip_ranks - Code-500, Message-Internal "
                                "Server Error, Data-{\"loginToken\":\"***\"}")},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.reply.body);
    errors.clear();
    server.On(Endpoint, [&](const desk::Request&, desk::Player&) { return each.reply; });
    std::string heard;
    New<GetRankCommand>()
        ->WithResponseHandler([&](std::shared_ptr<VipStatus> rank) { heard += fmt::format("{};", rank->id); })
        .WithErrorHandler([&] { heard += "error;"; })
        .Execute();
    Run(1);
    EXPECT_EQ(heard, each.expected);
    EXPECT_EQ(errors, each.errors);
    EXPECT_EQ(server.Asked(Endpoint).back().Record()["title"].Text(), "rank");
  }
  EXPECT_EQ(happened, "");
  EXPECT_THAT(log, Not(HasSubstr("secret")));
}

// No time passes here, so the second list goes out before the first is answered. The empty one
// fails within Execute and asks nothing.
TEST_F(HttpProviderTest, DocumentsAreAskedForByName) {
  for (const auto& names : {std::vector<std::string>{"managerIAP"}, {"managerCarousel"}, {}}) {
    New<HttpGetManagersCommand>()->With(names).WithErrorHandler([this] { Note("error"); }).Execute();
  }
  EXPECT_EQ(happened, "0 error");
  EXPECT_THAT(errors, ElementsAre("no managers provided as request to HttpGetManagersCommand"));
  std::string asked;
  for (const auto& each : server.Asked("social/economy")) asked += each.Record()["managerNames"].Write();
  EXPECT_EQ(asked, R"(["managerIAP"]["managerCarousel"])");
}

}  // namespace

/*
 * Plays a server and a game in one process, lets simulated time pass and checks what
 * socketProvidor makes of answers, silence, lost connections and new logins. A test usually
 * connects, sets what the server replies or how it misbehaves, emits a request and runs some
 * seconds. Listeners write what reaches a slot into one shared text, each entry led by the seconds
 * since start, rounded, so 3.5 reads as 4. The expected strings thus check order and timing
 * together. Two tests watch the connection probe, and the last one swaps the simulation for a real
 * server and real time.
 */
#include "network/socketProvidor.h"

#include <thread>

#include "core/log.h"
#include "desk/server/InProcess.h"
#include "network/ConnectionState.h"
#include "network/HttpCommand.h"
#include "network/LineTrouble.h"
#include "network/NetworkRoomTest.h"
#include "network/SocketEvents.h"
#include "network/httpAPICommand.h"
#include "records/vip/VipRecords.h"

// Declared outside the unnamed namespace, since inside it would name a different function, local
// to this file, and the call in the loopback test would find no definition.
void PlugNetwork();

using desk::Fault;
using desk::Json;
using objectLogic::EmptyRequest;
using objectLogic::SocketAPIerror;
using objectLogic::VipRoot;
using objectLogic::VipStatus;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using Slot = socketDelegateEnum;

namespace {

// Made while the program starts, before a test runs. PushesReachTheirSlots checks that a slot made
// this way is served like those of the enum.
const Slot BottleFound = socketAPI::NewPush<VipStatus>("bottle_found");

class socketProvidorTest : public NetworkRoomTest {
 protected:
  // Frames must run after connect, because the connection comes up only while the game runs.
  // Resetting start afterwards makes the noted seconds count from the connection, so a test that
  // needs another zero sets start again itself.
  void Connect() {
    socketProvidor::connect("");
    ASSERT_TRUE(game.RunUntil([] { return socketProvidor::isConnected; }));
    start = Clock::UnscaledTime();
  }
  void Answer(const std::string& event, const desk::Reply& reply = "{}") {
    server.On(event, [reply](const desk::Request&, desk::Player&) { return reply; });
  }
  // Notes what reaches the slot: a record, an error's text, or nothing.
  void Listen(Slot slot, const std::string& name) {
    // Assigning removes the other handlers of the slot, so a test that wants a second one has to
    // Add it after this call. A record takes precedence over an error in the note, and a call with
    // neither is noted as nothing.
    socketProvidor::socketDelegate(slot) = [this, name](std::shared_ptr<convertableObjects> record,
                                                        std::shared_ptr<SocketAPIerror> error) {
      Note(name + (record ? "" : error ? ": " + error->msg : ": nothing"));
    };
  }
  // Makes a new record for each call. Tests that need one record to be sent twice, or records that
  // differ in content, call emitSocket themselves.
  static void Emit(const std::string& event, Slot slot) {
    socketProvidor::emitSocket(event, std::make_shared<EmptyRequest>(), slot);
  }
};

TEST_F(socketProvidorTest, AnAnswerReachesTheSlotOfItsRequestOnce) {
  Connect();
  Listen(Slot::GET_VIP_RANKS, "ranks");
  Listen(Slot::MONITOR_POP_UP, "monitor");
  Listen(Slot::EMPTY_SOCKET_RESPONSE, "empty");
  Answer("get_vip_ranks", R"({"vipPoints":7})");
  std::shared_ptr<VipRoot> ranks;
  // Added after Listen, whose assignment would have removed it. Both handlers hear the same
  // answer: one notes it, the other keeps the record.
  socketProvidor::socketDelegate(Slot::GET_VIP_RANKS).Add([&](auto record, auto) {
    ranks = std::dynamic_pointer_cast<VipRoot>(record);
  });
  Emit("get_vip_ranks", Slot::GET_VIP_RANKS);
  Run(1);
  ASSERT_TRUE(ranks);
  EXPECT_EQ(ranks->vipPoints, 7);

  // Answers that come twice, and to nobody's question.
  auto asked = server.Asked("get_vip_ranks").front().Record();
  EXPECT_EQ(asked["socketDelegateEnum"].Int(), 55);
  // The first push repeats the id of a request that is already answered, the second has no id at
  // all. Neither may reach the slot, so a single "0 ranks" remains after five more seconds.
  server.Push("get_vip_ranks_v2", Json::Object{{"RequestID", asked["RequestID"]}});
  server.Push("get_vip_ranks_v2", "{}");
  Run(5);
  EXPECT_EQ(TakeHappened(), "0 ranks");

  // An answer without a record of its own names the slot of the request.
  for (int slot : {67, 0, 127, -3}) {
    // 67 leads to the slot that asked, which notes "monitor". 0, 127 and -3 end in
    // EMPTY_SOCKET_RESPONSE instead, which gives the three "empty", and none of them counts as an
    // error.
    auto reply = desk::Reply(Json::Object{{"socketDelegateEnum", slot}});
    reply.event = "empty_socket_response";
    Answer("monitor_pop_up", reply);
    start = Clock::UnscaledTime();
    Emit("monitor_pop_up", Slot::MONITOR_POP_UP);
    Run(1);
  }
  EXPECT_EQ(TakeHappened(), "0 monitor, 0 empty, 0 empty, 0 empty");
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(socketProvidorTest, EveryRequestEndsWithAnAnswerOrAnError) {
  Connect();
  Listen(Slot::GET_VIP_RANKS, "ranks");
  struct Case {
    const char* name;
    Fault fault;
    std::string reply, expected;
  };
  // Without a usable answer the time-out comes after 4 seconds. The answer delayed by 5 seconds
  // finds its request ended and is dropped. A refusal ends the request at once. An answer that is
  // a list tells the slot its error at once but doesn't complete the request, so the time-out
  // follows at 4.
  for (const Case& each :
       {Case{"silence", Fault::Silence(), "{}", "4 ranks: Request Time Out"},
        {"a late answer", Fault::Delay(5), "{}", "4 ranks: Request Time Out"},
        {"half an answer", Fault::Broken(), "{}", "4 ranks: Request Time Out"},
        {"a refusal", Fault::Refusal(500), "{}", "0 ranks: refused by the desk"},
        {"no record", Fault::Delay(0), "[]", "0 ranks: wants an object, not a list, 4 ranks: Request Time Out"}}) {
    SCOPED_TRACE(each.name);
    Answer("get_vip_ranks", each.reply);
    // The fault is copied because the case is const, and it holds for one request, so that it
    // can't reach into the next case. The 7 seconds below outlast both the time-out and the late
    // answer.
    server.Misbehave("get_vip_ranks", Fault(each.fault).Times(1));
    start = Clock::UnscaledTime();
    Emit("get_vip_ranks", Slot::GET_VIP_RANKS);
    Run(7);
    EXPECT_EQ(TakeHappened(), each.expected);
  }
}

TEST_F(socketProvidorTest, PurchasesWaitLongerForTheirAnswer) {
  Connect();
  Listen(Slot::UNITY_VERIFY_PURCHASE_REQUEST, "verified");
  Listen(Slot::EXCUTE_RECIPT, "receipt");
  Emit("unity_verify_purchase_request", Slot::UNITY_VERIFY_PURCHASE_REQUEST);
  Emit("excute_recipt", Slot::EXCUTE_RECIPT);
  // Long enough for both limits: the receipt gives up after 4 seconds, the verification only after
  // 40.
  Run(50);
  EXPECT_EQ(happened, "4 receipt: Request Time Out, 40 verified: Request Time Out");
}

TEST_F(socketProvidorTest, ARecordMaySendTwoRequests) {
  Connect();
  Listen(Slot::EXCUTE_RECIPT, "receipt");
  auto record = std::make_shared<EmptyRequest>();
  // The same record goes out at 0 and at 2 seconds. Each request keeps its own deadline, so the
  // time-outs come at 4 and 6, and the second request neither extends nor replaces the first.
  socketProvidor::emitSocket("excute_recipt", record, Slot::EXCUTE_RECIPT);
  Run(2);
  socketProvidor::emitSocket("excute_recipt", record, Slot::EXCUTE_RECIPT);
  Run(8);
  EXPECT_EQ(happened, "4 receipt: Request Time Out, 6 receipt: Request Time Out");
}

TEST_F(socketProvidorTest, AsksOnceAtATimeAndNotTooOften) {
  Connect();
  // The server has no reply for this event, so the first request is still open when the second
  // comes, and the second is dropped with a line in the log.
  for (int i = 0; i < 2; ++i) Emit("spin_wheel_of_fortune", Slot::SPIN_WHEEL_OF_FORTUNE);
  EXPECT_THAT(log, HasSubstr("SOCKET EMIT - spin_wheel_of_fortune is already in progress "));
  // Receipts may be under way side by side, so here only the cap applies: 10 of the 12 are sent,
  // and the rest is reported as an error. After 5 more seconds the cap has room again and the
  // eleventh gets through.
  for (int i = 0; i < 12; ++i) Emit("excute_recipt", Slot::EXCUTE_RECIPT);
  Run(1);
  EXPECT_EQ(server.Asked("spin_wheel_of_fortune").size(), 1u);
  EXPECT_EQ(server.Asked("excute_recipt").size(), 10u);
  EXPECT_THAT(errors, Contains(HasSubstr("Event excute_recipt reached the maximum (10) call per sec allowed")));
  Run(5);
  Emit("excute_recipt", Slot::EXCUTE_RECIPT);
  Run(1);
  EXPECT_EQ(server.Asked("excute_recipt").size(), 11u);
}

TEST_F(socketProvidorTest, AnotherQuestionTakesItsTurnAndWhoeverIsRefusedHearsOfIt) {
  Connect();
  // The server sends back what it was asked. The requests are SocketAPIerror records only because
  // these carry a text, which makes one question differ from another under the same event.
  server.On("get_vip_ranks", [](const desk::Request& asked, desk::Player&) { return asked.Record(); });
  server.Misbehave("get_vip_ranks", Fault::Silence().Times(1));
  auto ask = [](const std::string& what) {
    socketProvidor::emitSocket("get_vip_ranks", std::make_shared<SocketAPIerror>(what), Slot::GET_VIP_RANKS);
  };
  Listen(Slot::GET_VIP_RANKS, "ranks");
  // The first "a" meets silence and blocks the others until its time-out at 4 seconds. Then "b"
  // and "c" are sent one after the other. The second "a" equals a question already under way and
  // isn't sent, so the server sees three requests, not four.
  for (const char* what : {"a", "b", "a", "c"}) ask(what);
  Run(6, "get_vip_ranks");
  EXPECT_EQ(TakeHappened(), "0 ask, 4 ranks: Request Time Out, 4 ask, 4 ranks, 4 ranks, 4 ask");

  Run(5);
  // Nine different questions stay below the cap of 10 although they wait for each other. If a
  // question counted once when it is queued and again when it is sent, some of them would be
  // refused.
  for (const char* what : {"1", "2", "3", "4", "5", "6", "7", "8", "9"}) ask(what);
  Run(1);
  EXPECT_EQ(server.Asked("get_vip_ranks").size(), 3u + 9u) << "each counts once";

  Run(5);
  // Equal questions count towards the cap too, even those that aren't sent. The eleventh is
  // refused, and its slot is told so instead of waiting for nothing.
  for (int i = 0; i < 11; ++i) ask("d");
  Run(1);
  EXPECT_THAT(TakeHappened(), HasSubstr("not allowed due max emits per seconds"));
}

TEST_F(socketProvidorTest, WhoeverAsksALostQuestionAgainDoesNotWaitForItsEnd) {
  Connect();
  Answer("get_vip_ranks", "{}");
  Listen(Slot::GET_VIP_RANKS, "ranks");
  server.Misbehave("get_vip_ranks", Fault::Silence().Times(1));
  // Asked at 0, 2 and 3.5 seconds. At 2 the open request is left alone, at 3.5 it is old enough to
  // be sent anew. The server therefore sees two requests, and the answer to the second arrives
  // before the time-out of the first would have been told.
  start = Clock::UnscaledTime();
  Emit("get_vip_ranks", Slot::GET_VIP_RANKS);
  Run(2);
  Emit("get_vip_ranks", Slot::GET_VIP_RANKS);  // the first may still be answered
  Run(1.5);
  Emit("get_vip_ranks", Slot::GET_VIP_RANKS);
  Run(6, "get_vip_ranks");
  EXPECT_EQ(TakeHappened(), "4 ask, 4 ask, 4 ranks");
}

TEST_F(socketProvidorTest, ALateAnswerCountsThoughItsQuestionWasAskedAnew) {
  Connect();
  Answer("get_vip_ranks", "{}");
  Listen(Slot::GET_VIP_RANKS, "ranks");
  server.Misbehave("get_vip_ranks", Fault::Delay(3.75));
  start = Clock::UnscaledTime();
  // Sent at 0, 3.25 and 6.5 seconds, each answered 3.75 later. The answer of 3.75 belongs to the
  // first sending but still ends the question, though it was sent again at 3.25. The answer of 7
  // then finds nothing to end, and the third question gets its own at 10.25, which reads as 10.
  for (int i = 0; i < 3; ++i, Run(3.25)) Emit("get_vip_ranks", Slot::GET_VIP_RANKS);
  Run(6);
  EXPECT_EQ(TakeHappened(), "4 ranks, 10 ranks");
}

TEST_F(socketProvidorTest, WhatIsGivenOnceIsAskedForAnewByTheSameId) {
  Connect();
  server.Misbehave("check_for_scratch_card", Fault::Delay(3.75));
  // The second call comes after 3.25 seconds, late enough to send again. Both copies carry one
  // RequestID, by which they can be told to be the same request.
  for (int i = 0; i < 2; ++i, Run(3.25)) Emit("check_for_scratch_card", Slot::CHECK_FOR_SCRATCH_CARD);
  auto asked = server.Asked("check_for_scratch_card");
  ASSERT_EQ(asked.size(), 2u);
  EXPECT_EQ(asked[0].Record()["RequestID"], asked[1].Record()["RequestID"]);
}

TEST_F(socketProvidorTest, PurchasesWaitForTheFirstConnection) {
  Listen(Slot::EXCUTE_RECIPT, "receipt");
  Listen(Slot::SPIN_WHEEL_OF_FORTUNE, "wheel");
  Answer("excute_recipt");
  auto receipt = std::make_shared<EmptyRequest>();
  // Without a connection the two calls with one record become a single request, and it has no
  // time-out while it waits. The wheel ends after the usual 4 seconds.
  for (int i = 0; i < 2; ++i) socketProvidor::emitSocket("excute_recipt", receipt, Slot::EXCUTE_RECIPT);
  Emit("spin_wheel_of_fortune", Slot::SPIN_WHEEL_OF_FORTUNE);
  Run(10);
  EXPECT_EQ(TakeHappened(), "4 wheel: Request Time Out");

  Connect();
  Run(2);
  // Waiting receipts are sent about 4 seconds after the connection, so 2 seconds are too few.
  // Disconnect must leave them in the list: after the second Connect the receipt goes out once, at
  // 4.
  socketProvidor::Disconnect();  // before they could be sent
  Run(4);
  Connect();
  Run(6, "excute_recipt");
  EXPECT_EQ(server.Asked("excute_recipt").size(), 1u);
  EXPECT_THAT(TakeHappened(), HasSubstr("4 ask"));
}

TEST_F(socketProvidorTest, RequestsOfALostConnectionAreSentWhenItIsBack) {
  struct Case {
    const char* name;
    Fault fault;
    std::string expected;
  };
  Connect();
  Listen(Slot::GET_VIP_RANKS, "ranks");
  for (const Case& each :
       {Case{"an answer", Fault::Delay(0), "0 ranks"}, {"silence", Fault::Silence(), "4 ranks: Request Time Out"}}) {
    SCOPED_TRACE(each.name);
    Answer("get_vip_ranks");
    server.Misbehave("get_vip_ranks", Fault(each.fault).Times(1));
    server.DropSockets();
    // The client notices the loss some frames after the server has dropped the socket. Emitting
    // earlier would test a request sent into a dying connection instead of one held back.
    ASSERT_TRUE(game.RunUntil([] { return !socketProvidor::socketProvider()->IsOpen(); }));
    start = Clock::UnscaledTime();
    Emit("get_vip_ranks", Slot::GET_VIP_RANKS);
    Run(9);
    EXPECT_EQ(TakeHappened(), each.expected);
  }
  // What the second time-out left behind does not block the next request.
  Emit("get_vip_ranks", Slot::GET_VIP_RANKS);
  // Three requests in all: one for each case and this one. If the request that timed out were
  // still listed, this one would be taken for a repetition and not sent.
  Run(1);
  EXPECT_EQ(server.Asked("get_vip_ranks").size(), 3u);
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(socketProvidorTest, WhoeverAsksAgainAsSoonAsTheTimeIsOutIsHeard) {
  Connect();
  Answer("collect_story_finish");
  server.Misbehave("collect_story_finish", Fault::Silence().Times(1));
  socketProvidor::socketDelegate(Slot::GET_STORY_PAGE).Add([&](auto record, auto error) {
    Note(record ? "page" : error->msg);
    // Asks again from inside the error handler. This works only if the old request is off the list
    // before the handlers are told, else the new one would count as already in progress.
    if (error) Emit("collect_story_finish", Slot::GET_STORY_PAGE);
  });
  server.DropSockets();
  ASSERT_TRUE(game.RunUntil([] { return !socketProvidor::socketProvider()->IsOpen(); }));
  start = Clock::UnscaledTime();
  Emit("collect_story_finish", Slot::GET_STORY_PAGE);
  Run(9);
  EXPECT_EQ(happened, "4 Request Time Out, 4 page");
}

TEST_F(socketProvidorTest, AQuestionWhoseAnswerIsLostWithTheConnectionIsAskedAgain) {
  Connect();
  Listen(Slot::GET_VIP_RANKS, "ranks");
  Listen(Slot::GET_STORY_PAGE, "prize");
  for (auto* event : {"get_vip_ranks", "collect_story_finish"}) {
    Answer(event);
    // The server takes the request and the connection breaks before the answer. The ranks only
    // read and are asked again, so they arrive within 3 seconds. The prize may have been given
    // already, so that request isn't repeated and ends with the time-out.
    server.Misbehave(event, Fault::LostSockets().Times(1));
  }
  Emit("get_vip_ranks", Slot::GET_VIP_RANKS);
  Emit("collect_story_finish", Slot::GET_STORY_PAGE);
  Run(5);
  EXPECT_THAT(TakeHappened(), testing::MatchesRegex("[0-3] ranks, 4 prize: Request Time Out"));
}

TEST_F(socketProvidorTest, ANewLoginHasTheOnlyConnection) {
  Connect();
  int pushes = 0;
  socketProvidor::socketDelegate(Slot::UPDATE_VIP_INFO) = [&](auto, auto) { ++pushes; };
  server.DropSockets();
  game.Frame();
  // Disconnect has to stop the attempts to reconnect as well. Neither 20 seconds nor a request
  // made meanwhile may open the socket again.
  socketProvidor::Disconnect();  // while it is lost
  Run(5);
  Emit("slot_game_unload", Slot::SLOT_GAME_UNLOAD);
  Run(15);
  EXPECT_FALSE(socketProvidor::socketProvider()->IsOpen());
  Connect();
  // A further connect while one connection stands. Had it left two of them, the push would be
  // counted twice, and had it lost the first, not at all.
  socketProvidor::connect("ftp://elsewhere.test");
  Run(20);
  server.Push("update_vip_info", "{}");
  Run(1);
  EXPECT_EQ(pushes, 1);
}

TEST_F(socketProvidorTest, QuestionsEndWithTheLoginThatHasAskedThem) {
  Connect();
  Listen(Slot::GET_VIP_RANKS, "ranks");
  Listen(Slot::EXCUTE_RECIPT, "receipt");
  Answer("get_vip_ranks");
  Answer("log_unity_error");
  server.Misbehave("get_vip_ranks", Fault::Silence().Times(1));
  Emit("get_vip_ranks", Slot::GET_VIP_RANKS);
  // Disconnect alone ends no question. EndLogin tells the open ones their error at once, without
  // waiting for a time-out, including the receipt made after the disconnection. The error report
  // stays in the list and is sent after the next login.
  socketProvidor::Disconnect();
  Emit("excute_recipt", Slot::EXCUTE_RECIPT);
  Emit("log_unity_error", Slot::LOG_ERROR);
  socketProvidor::EndLogin();
  EXPECT_EQ(TakeHappened(), "0 ranks: the login has ended, 0 receipt: the login has ended");
  // Asked between two logins, so the following Connect ends it with the same error. Only what is
  // asked afterwards belongs to the new login.
  Emit("get_vip_ranks", Slot::GET_VIP_RANKS);
  Connect();
  EXPECT_EQ(TakeHappened(), "0 ranks: the login has ended");
  Emit("get_vip_ranks", Slot::GET_VIP_RANKS);
  Run(5);
  EXPECT_EQ(TakeHappened(), "0 ranks");
  EXPECT_EQ(server.Asked("excute_recipt").size(), 0u);
  EXPECT_EQ(server.Asked("log_unity_error").size(), 1u) << "a report waits for the next login";
}

TEST_F(socketProvidorTest, AReportWithoutAnAnswerIsNoTroubleOfTheLine) {
  Connect();
  int troubles = 0;
  OnLineTrouble.Add(this, [&] { ++troubles; });
  server.Misbehave("log_unity_error", Fault::Silence());
  server.Misbehave("get_vip_ranks", Fault::Silence());
  // Nobody listens on LOG_ERROR, so 30 seconds of silence don't raise OnLineTrouble. The ranks
  // have a listener, and the same silence raises it once.
  Emit("log_unity_error", Slot::LOG_ERROR);
  Run(30);
  EXPECT_EQ(troubles, 0);
  Listen(Slot::GET_VIP_RANKS, "ranks");
  Emit("get_vip_ranks", Slot::GET_VIP_RANKS);
  Run(30);
  EXPECT_EQ(troubles, 1);
  // The handler refers to a local variable of this test and must not outlive it.
  OnLineTrouble.RemoveAllOf(this);
}

TEST_F(socketProvidorTest, PushesReachTheirSlots) {
  Connect();
  auto throwing = [](auto, auto) { throw std::runtime_error("a mistake"); };
  std::shared_ptr<VipStatus> vip;
  // The exception of the first handler is logged and must not keep the second from its record.
  socketProvidor::socketDelegate(Slot::UPDATE_VIP_INFO) = throwing;
  socketProvidor::socketDelegate(Slot::UPDATE_VIP_INFO).Add([&](auto record, auto) {
    vip = std::dynamic_pointer_cast<VipStatus>(record);
  });
  for (auto [slot, name] : {std::pair(Slot::AUTHORIZE_NOTIFICATIONS, "authorized"),
                            {Slot::UPDATE_CHALLENGES_DATA, "challenges"},
                            {BottleFound, "bottle"}}) {
    Listen(slot, name);
  }
  server.Push("update_vip_info", R"({"id":4,"loginToken":"secret"})");
  // The 5 yields no record, yet the slot is called, with nothing. Both bad pushes of challenges
  // log an error, but only one of them reaches the slot. The unknown event adds no error, so
  // exactly three remain.
  server.Push("authorize_notifications", "5");
  server.Push("update_challenges_data", "[]");
  server.Push("update_challenges_data", R"({"completedAll":"maybe"})");
  server.Push("unheard_of", "{}");
  server.Push("bottle_found", "{}");
  Run(1);
  ASSERT_TRUE(vip);
  EXPECT_EQ(vip->id, 4);
  EXPECT_EQ(happened, "0 authorized: nothing, 0 challenges, 0 bottle");
  EXPECT_THAT(errors,
              ElementsAre(HasSubstr("a mistake"), HasSubstr("The text is no object"), HasSubstr("completedAll wants")));
  // Pushes are logged with their data, and the value of loginToken is masked there.
  EXPECT_THAT(log, HasSubstr("CMD - update_vip_info\ndata - {\"id\":4,\"loginToken\":\"***\"}"));
}

TEST_F(socketProvidorTest, TheProbeReportsALossOnce) {
  Connect();
  Object::Make("probe")->Add<ConnectionState>();
  Run(3);
  EXPECT_FALSE(ConnectionState::LostConnection) << "a server that has no such page was reached";
  // Twice, to see that the report is armed again after a recovery. The count of errors equals the
  // number of losses, however often the probe fails within 7 seconds.
  for (int loss = 1; loss <= 2; ++loss) {
    server.SetOnline(false);
    Run(7);
    EXPECT_TRUE(ConnectionState::LostConnection);
    EXPECT_EQ(errors.size(), static_cast<size_t>(loss));
    server.SetOnline(true);
    Run(3);
    EXPECT_FALSE(ConnectionState::LostConnection);
  }
}

TEST_F(socketProvidorTest, AProbeThatFailsLateIsNoNewLoss) {
  Connect();
  // The first three requests, whatever they ask for, get no answer. Their late failures must not
  // be reported as a loss while the server is otherwise reachable.
  server.Misbehave("*", Fault::Silence().Times(3));
  Object::Make("probe")->Add<ConnectionState>();
  Run(60);
  EXPECT_THAT(errors, IsEmpty());
}

// All of it at once, as the game has it: a real server, a real network, real time.
TEST_F(socketProvidorTest, OverTheLoopback) {
  Clock::Replace(nullptr);
  desk::LeaveProcess();
  server.Listen();
  HttpProvider::HTTP_HOST = server.Address();
  // Server and game take turns on this one thread, so each pass has to step both: waiting in any
  // other way would stop the side that is waited for. After 20 real seconds it gives up and
  // returns the condition as it stands.
  auto until = [&](const std::function<bool()>& condition) {
    for (double end = Clock::Steady() + 20; Clock::Steady() < end && !condition();) {
      server.Step();
      Game::RunFrame();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return condition();
  };

  Answer("player/get_vip_ranks", R"({"id":3})");
  int rank = 0;
  New<HttpCommand<VipStatus>>()
      ->WithEndpoint(httpAPICommand::GET_VIP_RANKS)
      .WithResponseHandler([&](std::shared_ptr<VipStatus> answer) { rank = answer->id; })
      .Execute();
  EXPECT_TRUE(until([&] { return rank == 3; }));

  PlugNetwork();
  socketProvidor::connect(server.Address());
  ASSERT_TRUE(until([] { return socketProvidor::isConnected; }));
  Listen(Slot::GET_VIP_RANKS, "ranks");
  Listen(Slot::AUTHORIZE_NOTIFICATIONS, "push");
  Answer("get_vip_ranks");
  Emit("get_vip_ranks", Slot::GET_VIP_RANKS);
  EXPECT_TRUE(until([&] { return !happened.empty(); }));
  server.Push("authorize_notifications", "{}");
  EXPECT_TRUE(until([&] { return happened.find("push") != happened.npos; }));
  // The same message twice yields one report to the server.
  for (int i = 0; i < 2; ++i) log::Error("The wheel is stuck");
  EXPECT_TRUE(until([&] { return !server.Asked("log_unity_error").empty(); }));
  EXPECT_EQ(server.Asked("log_unity_error").size(), 1u);
  EXPECT_EQ(server.Asked("log_unity_error").front().Record()["errorMsg"].Text(), "Error Message: The wheel is stuck");
}

}  // namespace

/*
 * Pins down when a file is asked for and when its callback hears of it. The tests script how the
 * server misbehaves, let the clock run and compare a transcript in which each entry begins with
 * the seconds since `start`.
 */
#include "network/FetchFile.h"

#include "network/NetworkRoomTest.h"

using desk::Fault;

namespace {

class FetchFileTest : public NetworkRoomTest {};

TEST_F(FetchFileTest, AsksAgainAndTakesWhateverComesFirst) {
  struct Case {
    const char* name;
    // They are used up in this order, one per attempt: in "a late cut" the first attempt is
    // answered after 9 seconds and the second, sent at 8, is cut off, so the answer still comes at
    // 9.
    std::vector<Fault> faults;  // then all is well
    std::string expected;
  };
  server.On("face.png", [](auto&, auto&) { return "face"; });
  for (const Case& each : std::vector<Case>{
           {"a good line", {}, "0 ask, 0 face"},
           {"a late answer", {Fault::Delay(9)}, "0 ask, 8 ask, 9 face"},
           {"a later one", {Fault::Delay(20)}, "0 ask, 8 ask, 16 ask, 20 face"},
           {"a silent loss", {Fault::Silence().Times(1)}, "0 ask, 8 ask, 8 face"},
           {"a cut", {Fault::CutOff().Times(2)}, "0 ask, 1 ask, 3 ask, 3 face"},
           {"a late cut", {Fault::Delay(9).Times(1), Fault::CutOff().Times(1)}, "0 ask, 8 ask, 9 face"},
           {"silence", {Fault::Silence()}, "0 ask, 8 ask, 16 ask, 24 ask, 32 ask, 40 ask, 70 nothing"},
       }) {
    SCOPED_TRACE(each.name);
    server.ForgetAsked();
    server.Behave();
    for (const Fault& fault : each.faults) server.Misbehave("face.png", fault);
    start = Clock::UnscaledTime();
    FetchFile("https://game.test/face.png",
              [this](const HttpAnswer& answer) { Note(answer.answered ? answer.body : "nothing"); });
    Run(90, "face.png");
    EXPECT_EQ(TakeHappened(), each.expected);
  }
}

TEST_F(FetchFileTest, WhatWasFetchedAheadIsAskedForOnce) {
  server.On("badge.png", [](auto&, auto&) { return "badge"; });
  // The file is wanted 2 seconds after it was fetched ahead. An answer that is there already is
  // told at 2; one due at 5 is waited for, without a second request.
  for (auto [late, expected] : {std::pair{0, "0 ask, 2 badge"}, {5, "0 ask, 5 badge"}}) {
    server.ForgetAsked();
    server.Misbehave("badge.png", Fault::Delay(late).Times(1));
    start = Clock::UnscaledTime();
    FetchAhead("https://game.test/badge.png");
    After(2, nullptr, [this] {
      FetchFile("https://game.test/badge.png", [this](const HttpAnswer& answer) { Note(answer.body); });
    });
    Run(10, "badge.png");
    EXPECT_EQ(TakeHappened(), expected);
  }
}

TEST_F(FetchFileTest, AsksNoMoreOnceItsScreenIsClosed) {
  server.Misbehave("film.mp4", Fault::Silence());
  auto screen = Object::Make("screen");
  FetchFile("https://game.test/film.mp4", {screen.Get(), [this](const HttpAnswer&) { Note("film"); }});
  // The callback belongs to the screen. Without that tie the silence would bring further attempts
  // from 8 seconds on.
  screen->DestroyNow();
  Run(90, "film.mp4");
  EXPECT_EQ(TakeHappened(), "0 ask");
}

}  // namespace

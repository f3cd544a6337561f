// The network room in a game without a window, with the stand-in server in the same process. What happens is noted with
// its second: "0 ask, 0 slow, 4 ask, 4 closed, 4 good".
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/configurationManager.h"
#include "desk/server/Server.h"
#include "engine/scene/Game.h"
#include "network/HttpProvider.h"
#include "network/Neighbours.h"
#include "network/socketProvidor.h"
#include "records/GameState.h"

// Fixture for tests that let time pass with Run and read the notes through TakeHappened. Its
// constructor plugs in handlers that write a note in place of the pop-ups, the alert and the way
// to the lobby.
class NetworkRoomTest : public testing::Test {
 protected:
  NetworkRoomTest() {
    Console::SetPrinting(false);
    // Hooked up before the set-up below, so that errors logged during it are collected too.
    _hook = Console::AddHook([this](const std::string& text, const std::string&, LogLevel level) {
      if (level == LogLevel::Error) errors.push_back(text);
      log += text + "\n";
    });
    StartState::_currentEnvironment = Environment::Development;
    configurationManager::AssignConfigWithData({{"AppID", "1"},
                                                {"build", "7"},
                                                {"managerSlots", "slots"},
                                                {"httpHost", "https://game.test/"},
                                                {"httpAPIversion", "3"},
                                                {"tournamentRoyalHost", "https://tournaments.test/"},
                                                {"socketHost", "https://socket.test"},
                                                {"resetEmitCounter", "5"},
                                                {"maxEmitAllowd", "10"},
                                                {"socketTimeOut", "4"}});
    socketProvidor::socketAPIversion = "_v2";
    HttpProvider::Setup();
    GameState::isConnected = true;
    server.AnswerInProcess();

    neighbours::openConnectionPopup.Plug([this](const neighbours::ConnectionPopup& popup) {
      // One side is made a std::string, so the texts are compared and not the pointers. Any other
      // name is noted as "slow".
      std::string name = popup.name == std::string("network_error_popup") ? "lost" : "slow";
      Note(name);
      answerPopup = popup.onAnswer;
      // Both functions outlive this handler and share the one flag, so isOpen gives false once
      // exit has run.
      auto isOpen = std::make_shared<bool>(true);
      return neighbours::OpenedPopup{[isOpen] { return *isOpen; },
                                     [this, isOpen, name] {
                                       *isOpen = false;
                                       Note(name + " closed");
                                     }};
    });
    neighbours::showLoginToMultiPlatformAlert.Plug([this] { Note("alert"); });
    neighbours::returnToLobby.Plug([this] { Note("lobby"); });
  }
  // The hook captures this, so it must go before the fixture does.
  ~NetworkRoomTest() override { Console::RemoveHook(_hook); }

  void Note(const std::string& what) {
    // Seconds are rounded: 3.97 after start, "lost" becomes "4 lost", with a comma before it
    // unless it is the first note.
    happened += fmt::format("{}{:.0f} {}", happened.empty() ? "" : ", ", Clock::UnscaledTime() - start, what);
  }
  // Lets time pass, and notes each time that the server is asked.
  void Run(double seconds, const std::string& endpoint = {}) {
    // Counting starts at 0 in each call, so questions that the server already lists for the
    // endpoint are noted at once.
    size_t asked = 0;
    for (double end = Clock::UnscaledTime() + seconds; Clock::UnscaledTime() < end;) {
      // Looked up before the frame, so what is asked during the last frame of a run isn't noted in
      // that run.
      for (size_t now = server.Asked(endpoint).size(); asked < now; ++asked) Note("ask");
      game.Frame(1 / 32.0);
    }
  }
  // Empties the notes but leaves start as it is, so the seconds go on counting across calls.
  std::string TakeHappened() { return std::exchange(happened, {}); }

  TestGame game;
  // The suffix has to equal socketAPIversion above, as it is part of the reply names that socketIn
  // listens for.
  desk::Server server{{.eventVersion = "_v2"}};
  double start = Clock::UnscaledTime();
  std::string happened, log;
  std::vector<std::string> errors;
  Action<> answerPopup;

 private:
  int _hook;
};

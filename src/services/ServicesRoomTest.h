// What the tests of this room share: a game under a test clock, and what its logger wrote.
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/StartState.h"
#include "engine/scene/Game.h"
#include "records/GameState.h"
#include "records/User.h"

class ServicesRoomTest : public testing::Test {
 protected:
  explicit ServicesRoomTest(GameOptions options = GameOptions::Undrawn()) : game(std::move(options)) {
    Console::SetPrinting(false);
    StartState::_currentEnvironment = Environment::Development;
    // Collects each logged text, whatever its level. The hook holds this fixture, so the
    // destructor must remove it.
    _hook =
        Console::AddHook([this](const std::string& text, const std::string&, LogLevel) { written.push_back(text); });
    // A new user for each test, so that a changed field such as guid does not reach the next one.
    GameState::user = std::make_shared<objectLogic::User>();
    GameState::user->enableBySwitch = Shared<objectLogic::EnableBySwitch>::New();
    GameState::user->winnings = Shared<objectLogic::Winnings>::New();
  }
  ~ServicesRoomTest() override { Console::RemoveHook(_hook); }

  // Returns the lines and empties the list, so the next check sees only newer ones.
  std::vector<std::string> TakeWritten() { return std::exchange(written, {}); }

  std::vector<std::string> written;
  TestGame game;

 private:
  int _hook;
};

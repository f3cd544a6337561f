// What the tests of this room share: a game under a test clock, whose logger tells them what it sends and writes.
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/Names.h"
#include "core/Neighbours.h"
#include "engine/scene/Game.h"

class CoreTest : public testing::Test {
 protected:
  CoreTest() {
    Console::SetPrinting(false);
    neighbours::uploadError.Plug([this](auto&, auto& text) { uploaded.push_back(text); });
    neighbours::isDeveloper.Plug([] { return true; });
    _hook = Console::AddHook([this](auto& text, auto&, LogLevel) { written.push_back(text); });
  }
  ~CoreTest() override {
    Console::RemoveHook(_hook);
    neighbours::uploadError.Unplug();
  }

  std::vector<std::string> uploaded, written;
  TestGame game;

 private:
  int _hook;
};

// What the tests of this room share: a game with its pop-up layers and a player, and a story of what the screens told
// the rest of it.
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/applicationInfo.h"
#include "core/configurationManager.h"
#include "engine/content/Resources.h"
#include "engine/records/EnumNames.h"
#include "engine/scene/Game.h"
#include "network/Neighbours.h"
#include "records/GameState.h"
#include "records/User.h"
#include "screens/Neighbours.h"
#include "services/Analytics.h"
#include "ui/PopupManager.h"

// Sets up the console, the configuration, the player and the pop-up manager, then plugs hooks that
// write to the story. Hooks and GameState are global and outlive a test, so the destructor has to
// empty what was filled here, or the next test would meet leftovers.
class ScreensRoomTest : public testing::Test {
 protected:
  ScreensRoomTest() {
    Console::SetPrinting(false);
    _hook = Console::AddHook([this](const std::string& text, const std::string&, LogLevel level) {
      if (level == LogLevel::Error || level == LogLevel::Exception) errors.push_back(text);
      if (text.starts_with("Would open ")) Tell(text.substr(6));
    });
    StartState::_currentEnvironment = Environment::Development;
    // Some of these values return in expected texts: the build at the end of a bug report, the web
    // site in the addresses that the screens open.
    configurationManager::AssignConfigWithData({{"AppID", "1"},
                                                {"build", "7.2"},
                                                {"managerSlots", "slots"},
                                                {"socketTimeOut", "4"},
                                                {"socketHost", "https://socket.test"},
                                                {"resetEmitCounter", "5"},
                                                {"maxEmitAllowd", "10"},
                                                {"webSite", "https://game.test"}});
    config::applicationInfo::setData();
    GameState::user = std::make_shared<objectLogic::User>();
    GameState::user->guid = 1234;
    GameState::user->levelInfo = Shared<objectLogic::LevelInfo>::New();

    Object::Copy(Resources::LoadTemplate("PopupManager"));
    // Looks the canvas up at each call instead of keeping a reference to it.
    Plug(neighbours::mainCanvas, [] { return PopupManager::GetCanvas(PopupType::MainCanvas); });
    game.Frame();
    GameState::finishedVisualLoading = true;
    GameState::OnLoaderEndedEvent();

    // The parts are joined by dots even if one is empty, hence "signin..impression" in the
    // expected stories.
    Plug(neighbours::sendClientEvent, [this](const neighbours::ClientEvent& event) {
      Tell(event.st2 + "." + event.st3 + "." + NameOf(event.name));
    });
    Plug(neighbours::sendOutsideEvent,
         [this](const neighbours::OutsideEvent& event) { Tell(fmt::format("{}:{}", event.name, event.services)); });
    Plug(neighbours::shareCouponLink, [this](neighbours::ShareType way) { Tell("share " + NameOf(way)); });
    Plug(neighbours::logInWithSocialNetwork, [this] { Tell("social login"); });
  }

  ~ScreensRoomTest() override {
    // The console hook holds this fixture, so it must not outlive it.
    Console::RemoveHook(_hook);
    for (auto& unplug : _unplug) unplug();
    GameState::user = nullptr;
    GameState::AppDesign = nullptr;
    GameState::managerSlots = nullptr;
  }

  // Answers a question of the room until the test ends.
  void Plug(auto& question, auto answer) {
    question.Plug(std::move(answer));
    // Keeps a reference to the hook, not a copy, so the hook has to live longer than the fixture.
    _unplug.push_back([&question] { question.Unplug(); });
  }

  void Tell(const std::string& what) { story += (story.empty() ? "" : ", ") + what; }
  // Hands the story over and leaves it empty, so that the next comparison starts afresh.
  std::string TakeStory() { return std::exchange(story, {}); }

  // Opens it over all others; its answers become part of the story.
  PopupPtr Open(const std::string& path, AnyData data = {}) {
    auto popup = Popup::New()
                     ->WithName(path)
                     ->WithPrefabResourcePath(path)
                     ->WithData(std::move(data))
                     ->WithDialogResponse([this](bool answer) { Tell(answer ? "yes" : "no"); })
                     ->WithDialogResponseObject([this](const AnyData& answer) { Tell(TextOf(answer)); });
    PopupManager::ForceOpenPopup(popup);
    // Lets a second of game time pass. A screen that has nothing to show may be gone by then, with
    // a null script in the returned pop-up.
    game.Run(1);
    return popup;
  }

  std::string story;
  std::vector<std::string> errors;
  // Declared after the story and the errors, so it is destroyed before them and they still exist
  // while it goes.
  TestGame game;

 private:
  static std::string TextOf(const AnyData& answer);

  int _hook = 0;
  std::vector<std::function<void()>> _unplug;
};

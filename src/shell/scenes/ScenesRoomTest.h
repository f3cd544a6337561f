// What the tests of scenes share: a first scene with the parts that it is about, and machines of the tests' own.
#pragma once

#include <filesystem>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/DependencyManager.h"
#include "core/Neighbours.h"
#include "desk/server/Server.h"
#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/platform/Preferences.h"
#include "engine/scene/Game.h"
#include "records/User.h"
#include "records/design/AppDesign.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/startup/GameManager.h"

void PlugPackages();

// Each test gets a fresh first scene, machines written to a temporary folder, and statics set back
// to a known state.
class ScenesRoomTest : public testing::Test {
 protected:
  ScenesRoomTest() {
    Console::SetPrinting(false);
    // Uploaded errors are gathered for the tests to check; of the two arguments only the text is
    // kept.
    neighbours::uploadError.Plug([this](auto&, auto& text) { errors.push_back(text); });
    server.AnswerInProcess();
    PlugPackages();
    DependencyManager::Register();
    // These are static and would carry over from the test before.
    GameState::AppDesign = nullptr;
    GameState::user = std::make_shared<objectLogic::User>();
    GameState::RecentSlotSceneID.clear();
    GameState::isGameResourceReadyToLoad = GameState::isConnected = GameState::LoadingLobbyComplete = false;

    // Two machines exist: 7 with a picture, and 1128, the manager's default. Others, such as 404,
    // have no scene file here and fail to load.
    Write("scenes/slotGame_7.xml", R"(<scene><sprite name="reels" sprite="Machine/reel"/></scene>)");
    Write("scenes/slotGame_1128.xml", R"(<scene><object name="classic"/></scene>)");
    contentKey = Resources::AddFolder(folder);
    World::AddScene("lobby");
    // The registry lists Header twice, and a lookup takes the first entry, System. It has no
    // CacheManager, so MoveToSlot opens machines directly and Reveal skips its check for damage.
    Object::Copy(Template::FromText(R"xml(
      <object name="first">
        <camera name="Camera" kind="machine" component="MainCameraFieldView" _slotCamera="Camera" _uiCamera="none"
                _3DCamera="none" slotsCameraConfigs="CameraSlotsSetup"/>
        <canvas name="MainCanvas" component="MainCanvas FadeGroup" cnvs="MainCanvas">
          <object name="Lobby"/>
          <object name="gradientParent"/>
          <object name="tutorialLobby"/>
          <object name="leavingShade" component="FadeGroup" alpha="0"/>
          <object name="LoadingScreen" component="FadeGroup" active="false"/>
        </canvas>
        <canvas name="System"/>
        <object name="Scenes" component="VoraSceneManager" SystemCanvasTransform="System"/>
        <object name="Registry" component="ReferencerProvider">
          <ReferecDatas>
            <entry Type="MainCanvas" Class="MainCanvas"/>
            <entry Type="Header" Class="System"/>
            <entry Type="Header" Class="MainCanvas"/>
          </ReferecDatas>
        </object>
      </object>)xml",
                                    "first.xml"));
  }
  ~ScenesRoomTest() override {
    World::Clear();
    Resources::RemoveFolder(contentKey);
    std::filesystem::remove_all(folder);
    // The hook writes to errors, so it must be unplugged before the members go.
    neighbours::uploadError.Unplug();
  }

  void Write(const std::string& path, const std::string& text) { Files::WriteSafely(folder + path, text); }

  TestGame game;
  // Declared before server, whose package path is built from it. The process id keeps test runs
  // side by side apart.
  std::string folder = std::filesystem::temp_directory_path() / fmt::format("scenes-{}/", getpid());
  int contentKey = 0;
  desk::Server server{{.folder = "content/pictures", .packages = folder + "packages/"}};
  std::vector<std::string> errors;
};

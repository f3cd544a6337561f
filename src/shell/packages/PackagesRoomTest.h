// What the tests of content packages share: a desk server that packs folders of content, and the services of a game
// that can be started again on the same device.
#pragma once

#include <filesystem>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/Neighbours.h"
#include "desk/server/Server.h"
#include "engine/platform/Preferences.h"
#include "engine/scene/Game.h"
#include "shell/packages/HttpPartitionDownloadManager.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/startup/GameManager.h"

void PlugPackages();

class PackagesRoomTest : public testing::Test {
 protected:
  PackagesRoomTest() {
    Console::SetPrinting(false);
    PlugPackages();
    neighbours::uploadError.Plug([this](auto&, auto& text) { errors.push_back(text); });
    StartAgain();
  }
  ~PackagesRoomTest() override {
    packages = nullptr;
    neighbours::uploadError.Unplug();
    GameState::AppDesign = nullptr;
    std::filesystem::remove_all(folder);
  }

  // A new run of the game on the same device.
  void StartAgain() {
    packages = nullptr;
    provider = nullptr;
    downloads = nullptr;
    downloads = std::make_shared<HttpPartitionDownloadManager>(files, logger);
    index = std::make_shared<LocalStorageManager>(files, logger);
    provider = std::make_shared<GeneralAssetProvider>(index, downloads, files, logger);
    packages = std::make_shared<ManagerAssetsBundle>(provider, index, logger);
  }

  // A package with a template, a scene, and bytes that can't be squeezed.
  void Publish(const std::string& name, const std::string& templateName, size_t size = 100) {
    std::string noise;
    for (std::uint32_t seed = 1; noise.size() < size; seed = seed * 1664525 + 1013904223)
      noise += static_cast<char>(seed >> 24);
    auto write = [&](const std::string& path, const std::string& text) {
      Files::WriteSafely(folder + name + "/" + path, text);
    };
    write("templates/one.xml", "<object name=\"" + templateName + "\"/>");
    write("scenes/" + name.substr(name.rfind('/') + 1) + "_hall.xml", "<scene/>");
    write("sounds/noise.bin", noise);
    // Files that are written within a second would count as one version.
    static auto time = std::filesystem::file_time_type::clock::now();
    std::filesystem::last_write_time(folder + name + "/sounds/noise.bin", time += std::chrono::seconds(2));
  }

  Shared<objectLogic::Bundle> Listed(const std::string& name, int version = 1) {
    auto bundle = Shared<objectLogic::Bundle>::New();
    bundle->bundleName = name;
    bundle->androidUrl = server.Address() + "packages/" + name;
    bundle->androidVersion = version;
    return bundle;
  }
  // The server's list arrives.
  void List(std::vector<Shared<objectLogic::Bundle>> bundles) {
    GameState::AppDesign = std::make_shared<objectLogic::AppDesign>();
    GameState::AppDesign->managerAssetsBundle = Shared<objectLogic::RootObjectBundle>::New();
    GameState::AppDesign->managerAssetsBundle->bundles = std::move(bundles);
    GameManager::OnInitDataReady.Invoke();
  }

  // Asks for a package and notes what is heard: "started", "50%", "Album" (its template) or "failed".
  void Ask(const std::string& name, std::string& story) {
    packages->GetBundleByName(
        name,
        [&story](AssetPackagePtr package) {
          auto album = package->LoadAssetFromPackage<Object>("Album");
          story += album ? "Album " : "nothing ";
        },
        [&story](const std::string&) { story += "started "; }, {}, false,
        [&story](const DownloadRequestPtr&) { story += "failed "; });
  }

  // Over the real network, which knows nothing of the test clock.
  bool RunUntil(const std::function<bool()>& condition) {
    for (int frame = 0; frame < 20000; ++frame) {
      if (condition()) return true;
      server.Step();
      game.Frame(0.002);
      if (server.Address().starts_with("http://127")) std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    return false;
  }
  int TransfersOf(const std::string& name) {
    auto asked = server.Asked("packages/" + name);
    return static_cast<int>(std::count_if(asked.begin(), asked.end(), [](auto& each) { return each.method == "GET"; }));
  }

  TestGame game;
  std::string folder = std::filesystem::temp_directory_path() / fmt::format("packages-{}/", getpid());
  desk::Server server{{.packages = folder}};
  std::vector<std::string> errors;

  std::shared_ptr<IFileSystemProvider> files = std::make_shared<FileSystemProvider>();
  std::shared_ptr<Providers::Logger::ILogger> logger = std::make_shared<Providers::Logger::Log>();
  std::shared_ptr<HttpPartitionDownloadManager> downloads;
  std::shared_ptr<LocalStorageManager> index;
  std::shared_ptr<GeneralAssetProvider> provider;
  std::shared_ptr<ManagerAssetsBundle> packages;
};

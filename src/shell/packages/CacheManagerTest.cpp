// The scenes of machines, from the server to the player and back to the lobby.
#include "shell/packages/CacheManager.h"

#include "engine/scene/Scenes.h"
#include "records/ShownScene.h"
#include "shell/packages/PackagesRoomTest.h"

using Status = ASSET_BUNDLE_DOWNLOAD_STATUS;

namespace {

class Machines : public PackagesRoomTest {
 protected:
  Machines() { server.AnswerInProcess(); }

  // Each call publishes the package anew. The version goes into slotHash alone, so Machine("1104",
  // 2) has the same path as version 1 and differs from it only by its hash.
  CacheManager::SceneBundle Machine(const std::string& id, int version = 1) {
    Publish("slots/" + id, "Reels");
    auto scene = CacheManager::SceneBundle::New();
    scene->sceneName = "slotGame_" + id;
    scene->slotHash = Hash128::Of(fmt::format("{}_Lucky_{}", id, version));
    scene->android = Shared<objectLogic::SceneBundleItem>::New();
    scene->android->path = server.Address() + "packages/slots/" + id;
    return scene;
  }
  // Holds up one answer, so that a test can look at the queue while that download is still under
  // way.
  void Slow(const std::string& id) { server.Misbehave("packages/slots/" + id, desk::Fault::Delay(1).Times(1)); }
  float Progress(const CacheManager::SceneBundle& scene) { return cache->GetDownloadProgress(scene->slotHash); }

  Ref<CacheManager> cache = Object::Make("CacheManager")->Add<CacheManager>();
};

// Adding a bool to told counts only the calls made with true. The start gives 1, asking again for
// the same scene gives 2, and the arrival adds just one more, though two actions were passed for
// it.
TEST_F(Machines, AreFetchedAheadOneByOne) {
  auto first = Machine("1101"), second = Machine("1102");
  Slow("1101");
  EXPECT_EQ(cache->IsScenesOnCache(nullptr), Status::NOT_FOUND);
  EXPECT_EQ(cache->IsScenesOnCache(first), Status::NOT_FOUND);
  EXPECT_EQ(Progress(first), -1);
  int told = 0;
  cache->PreloadSlotBundle(first, [&](bool isUnderWay) { told += isUnderWay; });
  cache->PreloadSlotBundle(second);
  EXPECT_EQ(told, 1);
  EXPECT_EQ(cache->IsScenesOnCache(first), Status::DOWNLOADING);
  EXPECT_EQ(cache->IsScenesOnCache(second), Status::PENDING);
  EXPECT_EQ(Progress(second), 0);
  cache->PreloadSlotBundle(first, [&](bool isUnderWay) { told += isUnderWay; });
  EXPECT_EQ(told, 2) << "it is known already";
  game.Run(0.5);
  // The delayed first scene still holds the only place, so nothing has been asked of the server
  // for the second.
  EXPECT_EQ(TransfersOf("slots/1102"), 0);
  game.Run(1);
  EXPECT_EQ(told, 3);
  // Progress is at most 1 for a scene, so a sum of 2 means that both are there. A finished one
  // reports 1, not the -1 of an unknown one.
  EXPECT_EQ(Progress(first) + Progress(second), 2);
  // Two requests for one scene share a single transfer.
  EXPECT_EQ(TransfersOf("slots/1101"), 1);
  EXPECT_TRUE(Packages::AllOpen().empty());
  EXPECT_THAT(errors, testing::IsEmpty());
}

// Follows one machine at a time being open: from the cache, out of a running preload, after two
// quick taps, and when its version or its address changes.
TEST_F(Machines, OpenForThePlayerAndCloseInTheLobby) {
  auto busy = Machine("1103"), stored = Machine("1104"), next = Machine("1105");
  // This one is in the cache before the others are asked for. Then busy takes the only place and
  // next queues behind it.
  cache->PreloadSlotBundle(stored);
  game.Run(0.2);
  Slow("1103");
  Slow("1105");
  cache->PreloadSlotBundle(busy);
  cache->PreloadSlotBundle(next);
  cache->DownloadSlotBundle(stored, [&] { Scenes::Load("1104_hall"); });
  game.Run(0.2);
  ASSERT_TRUE(cache->LastAssetBundle) << "what is stored need not wait for other downloads";
  EXPECT_EQ(cache->LastAssetBundle->Name(), "slots/1104");
  EXPECT_TRUE(World::FindScene("1104_hall"));

  // The player can't wait for the one that is being fetched.
  int opened = 0;
  cache->DownloadSlotBundle(busy, [&] { ++opened; });
  game.Run(1);
  EXPECT_EQ(opened, 1);
  EXPECT_EQ(cache->LastAssetBundle->Name(), "slots/1103");
  // The player's request joins the preload that was running and starts no second transfer.
  EXPECT_EQ(TransfersOf("slots/1103"), 1);
  // Opening busy has closed stored.
  EXPECT_EQ(Packages::AllOpen().size(), 1u);

  // No frame passes between the two taps, so the later one is the player's choice by the time
  // either could open.
  cache->DownloadSlotBundle(stored, [] { FAIL() << "the player has tapped another one since"; });
  cache->DownloadSlotBundle(busy, [&] { ++opened; });
  game.Run(0.2);
  EXPECT_EQ(opened, 2);
  EXPECT_EQ(Packages::AllOpen().size(), 1u);
  ShownScene::MovedScene("Lounge");
  EXPECT_TRUE(cache->LastAssetBundle);
  ShownScene::MovedScene("lobby");
  EXPECT_FALSE(cache->LastAssetBundle);
  EXPECT_TRUE(Packages::AllOpen().empty());

  // A new version takes the old one's place.
  auto renewed = Machine("1104", 2);
  // The path is known already, but the hash is not, so version 1 in the cache doesn't count as
  // version 2.
  EXPECT_EQ(cache->IsScenesOnCache(renewed), Status::NOT_FOUND);
  cache->DownloadSlotBundle(renewed);
  game.Run(2);
  EXPECT_EQ(cache->IsScenesOnCache(renewed), Status::COMPLETE);
  EXPECT_FALSE(PackageCache::Has(stored->android->path, stored->slotHash));
  auto moved = Machine("1104", 2);
  // Now the hash stays and the path changes, the reverse of the step before. The entry under the
  // old path has to go here as well.
  moved->android->path += "?elsewhere";
  cache->PreloadSlotBundle(moved);
  cache->DownloadSlotBundle(moved);
  game.Run(2);
  EXPECT_TRUE(PackageCache::Has(moved->android->path, moved->slotHash));
  EXPECT_FALSE(PackageCache::Has(renewed->android->path, renewed->slotHash)) << "it came from there before";
  // The entry under the old path is gone by now, so checking that one would prove nothing about
  // ClearCache. The scene that was just found in the cache is checked instead.
  renewed = moved;
  CacheManager::ClearCache();
  EXPECT_FALSE(PackageCache::Has(renewed->android->path, renewed->slotHash));
}

TEST_F(Machines, TellOfFailuresAndMakeRoomForOthers) {
  auto missing = Machine("1106"), damaged = Machine("1107"), fine = Machine("1108");
  // Changed after Machine has published under the plain id, so there is nothing at this address
  // until the test publishes it further down.
  missing->android->path += "_gone";
  // Serves the real package with the lowest bit of its middle byte flipped: the length is right
  // and only the content is wrong.
  server.On("packages/slots/1107", [&](const desk::Request&, desk::Player&) {
    desk::PackageShelf shelf(folder);
    auto package = *shelf.Serve({.method = "GET", .path = "/packages/slots/1107"});
    package.body[package.body.size() / 2] ^= 1;
    return package;
  });
  int failed = 0;
  // With one place for downloads, the last scene can arrive only if both failures before it give
  // the place back.
  for (auto& each : {missing, damaged, fine}) cache->PreloadSlotBundle(each, {}, [&] { ++failed; });
  game.Run(1);
  EXPECT_EQ(failed, 2);
  EXPECT_EQ(cache->IsScenesOnCache(missing), Status::ERROR);
  EXPECT_EQ(cache->IsScenesOnCache(damaged), Status::ERROR);
  EXPECT_EQ(Progress(damaged), -1);
  EXPECT_EQ(cache->IsScenesOnCache(fine), Status::COMPLETE);

  Publish("slots/1106_gone", "Reels");
  // The same scene with the same hash is asked for again, so an ERROR from before must not block a
  // new attempt.
  cache->PreloadSlotBundle(missing);
  game.Run(1);
  EXPECT_EQ(cache->IsScenesOnCache(missing), Status::COMPLETE) << "the player may try again";
}

// An interruption by a pause is no failure: onError stays silent, the downloads finish afterwards,
// and the player's machine still opens.
TEST_F(Machines, AreFetchedAnewAfterAPause) {
  auto preloaded = Machine("1109"), waiting = Machine("1110"), wanted = Machine("1111");
  GameState::AppDesign = std::make_shared<objectLogic::AppDesign>();
  GameState::AppDesign->managerSettingsUnity = Shared<objectLogic::ManagerSettingsUnity>::New();
  auto& settings = GameState::AppDesign->managerSettingsUnity->CacheManagerSettings;
  settings = Shared<objectLogic::CacheManagerSettings>::New();
  // Lets preloaded and wanted run side by side. The setting counts only once OnReceivedManagers
  // has been called.
  settings->maxParallelDownloads = 2;
  GameState::OnReceivedManagers();
  // Their first answers are late, so the pause after 0.2 finds both unfinished.
  for (const char* id : {"1109", "1111"}) Slow(id);
  int failed = 0;
  cache->PreloadSlotBundle(preloaded, {}, [&] { ++failed; });
  bool isOpen = false;
  cache->DownloadSlotBundle(wanted, [&] { isOpen = true; });
  cache->PreloadSlotBundle(waiting, {}, [&] { ++failed; });
  game.Run(0.2);
  EXPECT_EQ(cache->IsScenesOnCache(wanted), Status::DOWNLOADING);
  Game::Pause(true);
  Game::Pause(false);
  game.Run(2);
  EXPECT_EQ(failed, 0);
  for (auto& each : {preloaded, waiting}) EXPECT_EQ(cache->IsScenesOnCache(each), Status::COMPLETE);
  EXPECT_TRUE(isOpen);
}

}  // namespace

/*
 * Runs the package browser against an in-process server and compares its texts with what was
 * published, fetched and opened. The one test sets up packages in different states, lets the
 * loader end so that the list is built, and reads counts, totals and rows. It then unloads
 * everything and checks that the totals follow.
 */
#include "shell/packages/AssetBundlePanelUI.h"

#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/scene/Canvas.h"
#include "shell/packages/CacheManager.h"
#include "shell/packages/PackagesRoomTest.h"
#include "shell/scenes/ReferencerProvider.h"

namespace {

class PackageBrowser : public PackagesRoomTest {
 protected:
  PackageBrowser() { server.AnswerInProcess(); }

  // Makes a slot whose path lies under packages/slots/, where Publish puts a package named slots/
  // and the same id. The hash comes from the id, so two machines do not share a cache entry.
  Shared<objectLogic::Slot> Machine(const std::string& id) {
    auto slot = Shared<objectLogic::Slot>::New();
    slot->id = id;
    slot->sceneBundle = Shared<objectLogic::SceneBundle>::New();
    slot->sceneBundle->slotHash = Hash128::Of(id);
    slot->sceneBundle->android = Shared<objectLogic::SceneBundleItem>::New();
    slot->sceneBundle->android->version = 4;
    slot->sceneBundle->android->path = server.Address() + "packages/slots/" + id;
    return slot;
  }
};

TEST_F(PackageBrowser, ShowsWhatTheDeviceHolds) {
  auto canvas = Template::FromText("<canvas name=\"Screen\"/>", "test");
  Object::Copy(Resources::LoadTemplate("Prefab/devtools/PackageBrowser"), Object::Copy(canvas));
  // No sizes are known yet, so the panel shows its empty view.
  EXPECT_TRUE(game.Shows("emptyBundleView"));

  Publish("STAMPS", "Album", 1'500'000);
  Publish("PETS_LOUNGE", "Album", 2'600'000);
  Publish("VIP", "Album", 400'000);
  Publish("slots/1128", "Reels", 3'000'000);
  // The second machine is not published, so asking for its size must fail.
  auto machine = Machine("1128"), lost = Machine("1131");
  GameState::managerSlots = std::make_shared<objectLogic::ManagerSlots>();
  // The last slot has no scene package, and the count of 2 below shows that it is left out.
  GameState::managerSlots->slots = {machine, lost, Shared<objectLogic::Slot>::New()};

  auto registry = Object::Make("Registry")->Add<ReferencerProvider>();
  auto cache = Object::Make("Cache")->Add<CacheManager>();
  registry->ReferecDatas = {{Mono_References::CacheManager, cache}};
  auto packages = ReferencerProvider::ManagerAssetsBundle();
  auto vip = Listed("VIP", 12), withoutAddress = Listed("FOX");
  vip->isLoadOnDemand = true;
  // Without an address this one is left out too, which makes 4 features of the 5 listed.
  withoutAddress->androidUrl.clear();
  withoutAddress->isLoadOnDemand = true;
  auto obsolete = Listed("OLD_FEATURE");
  obsolete->isLoadOnDemand = true;
  List({Listed("STAMPS", 3), Listed("PETS_LOUNGE"), vip, obsolete, withoutAddress});
  cache->DownloadSlotBundle(machine->sceneBundle);
  game.Run(2);
  // Taking an asset out opens STAMPS, so that it alone counts as loaded among the features.
  packages->GetBundleByName("STAMPS", [](AssetPackagePtr package) { package->LoadAssetFromPackage<Object>("Album"); });

  GameState::OnLoaderEndedEvent();
  game.Run(0.5);
  EXPECT_FALSE(game.Shows("emptyBundleView"));
  EXPECT_EQ(game.Read("assetBundleCount"), "Available Bundles: 4");
  EXPECT_EQ(game.Read("slotBundleCount"), "Available Bundles: 2");
  // STAMPS and PETS_LOUNGE make 4.1 million bytes, cut to 4. VIP is on demand and was not asked
  // for, so its 0.4 is not in the sum.
  EXPECT_EQ(game.Read("assetsCache"), "4.0MB") << "in whole ones";
  EXPECT_EQ(game.Read("assetsLoaded"), "1.0MB");
  EXPECT_EQ(game.Read("slotsCache") + game.Read("slotsLoaded"), "3.0MB3.0MB");
  std::string names;
  for (auto& row : World::FindAll<BundleListItem>()) {
    names += row->GetObject().Find("bundleName")->Get<Text>()->Value() + "=";
    names += row->GetObject().Find("bundleSize")->Get<Text>()->Value() + " ";
  }
  EXPECT_EQ(names,
            "STAMPS=1.5MB PETS_LOUNGE=2.6MB VIP=0.4MB OLD_FEATURE=Bundle Not Found! slots/1128=3.0MB "
            "slots/1131=Bundle Not Found! ");

  // Unloading alone does not redraw the panel; the tap does, through Refresh.
  packages->UnloadAllBundles();
  game.Tap("clearMemory");
  EXPECT_EQ(game.Read("assetsLoaded"), "0.0MB");
}

}  // namespace

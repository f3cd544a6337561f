/*
 * Checks when a feature package may be unloaded as pop-ups made from it come and go. Two pop-ups
 * share STAMPS and a third uses MISSIONS_ROYALE; they are opened together and closed one by one.
 * After each step the test asks the manager which packages are still loaded.
 */
#include "shell/packages/BundleAssetTracker.h"

#include "core/DependencyManager.h"
#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "records/AssetBundleControllerType.h"
#include "shell/packages/PackagesRoomTest.h"
#include "shell/scenes/ReferencerProvider.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"

namespace {

class PopupPackages : public PackagesRoomTest {
 protected:
  PopupPackages() {
    server.AnswerInProcess();
    GameState::finishedVisualLoading = true;
    Object::Make("Registry")->Add<ReferencerProvider>();
    Object::Copy(Resources::LoadTemplate("PopupManager"));
    game.Frame();
    GameState::OnLoaderEndedEvent();
  }
  // The template is made from text, so the pop-up itself needs nothing from the package; only its
  // bundle type ties it to one.
  void Open(const std::string& name, AssetBundleControllerType kind) {
    auto prefab = Template::FromText("<object name=\"Told\" component=\"EmptyPopup\" popupType=\"Feature\"/>", "test");
    PopupManager::AddAndShowPopup(Popup::New()->WithName(name)->WithPrefab(prefab)->WithBundleType(kind));
    game.Frame();
  }
  // The half second gives the next pop-up in the queue time to appear.
  void Close() {
    World::FindFirst<PopupBase>()->DestroyPopup();
    game.Run(0.5);
  }
};

TEST_F(PopupPackages, StayUntilTheLastPopupHasGone) {
  auto stamps = AssetBundleControllerType::STAMPS, royale = AssetBundleControllerType::MISSIONS_ROYALE;
  auto manager = ReferencerProvider::ManagerAssetsBundle();
  auto tracker = PopupManager::GetBundleAssetTracker();
  int removed = 0;
  tracker->OnRemovedLoadedBundleFromTracker.Add([&](PopupBase&) { ++removed; });
  for (const char* name : {"STAMPS", "MISSIONS_ROYALE"}) Publish(name, "Album");
  List({Listed("STAMPS"), Listed("MISSIONS_ROYALE")});
  game.Run(1);
  // Taking an asset out makes both packages count as loaded, without which the later checks would
  // mean nothing.
  for (auto kind : {stamps, royale})
    manager->GetBundleByType(kind, [](AssetPackagePtr package) { package->LoadAssetFromPackage<Object>("Album"); });

  Open("first", stamps);
  Open("second", stamps);
  Open("third", royale);
  // Three were asked for, but only the one on show is tracked; the others wait in the queue.
  EXPECT_EQ(tracker->GetCurrentListOfLoadedBundles().size(), 1u);
  PopupManager::OnPopupDataCreated(*tracker->GetCurrentListOfLoadedBundles()[0]);
  EXPECT_EQ(tracker->GetCurrentListOfLoadedBundles().size(), 1u) << "it is known";
  Close();
  EXPECT_TRUE(manager->IsAssetBundleLoaded(stamps)) << "another waits in the queue";
  // Pretends that a STAMPS pop-up is being made, which must make even a direct UnloadBundle hold
  // back.
  neighbours::isPopupOnItsWay.Plug([=](auto kind) { return kind == stamps; });
  manager->UnloadBundle(stamps);
  EXPECT_TRUE(manager->IsAssetBundleLoaded(stamps)) << "one is just being made from it";
  neighbours::isPopupOnItsWay.Unplug();
  Close();
  // That was the last STAMPS pop-up, and nothing is on its way any more.
  EXPECT_FALSE(manager->IsAssetBundleLoaded(stamps));
  Close();
  // This kind stays loaded even after its last pop-up.
  EXPECT_TRUE(manager->IsAssetBundleLoaded(royale));
  // The event comes for each of the three, whether or not a package was unloaded.
  EXPECT_EQ(removed, 3);
}

}  // namespace

// A button's sign from the missing package to the one that is there.
#include "shell/scenes/DownloadObjectManager.h"

#include "engine/motion/Animator.h"
#include "records/AssetBundleControllerType.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "shell/scenes/ScenesRoomTest.h"

using State = DownloadObjectManager::State;
using Kind = AssetBundleControllerType;

namespace {

class DownloadSignTest : public ScenesRoomTest {
 protected:
  // The package list goes into GameState before OnInitDataReady is called, and the sign is made
  // last, so it starts out with STAMPS already in the catalogue. isLoadOnDemand is set, and the
  // tests expect the package to be missing until somebody asks for it.
  DownloadSignTest() {
    Write("packages/STAMPS/templates/album.xml", R"(<object name="Album"/>)");
    GameState::AppDesign = std::make_shared<objectLogic::AppDesign>();
    auto& list = GameState::AppDesign->managerAssetsBundle = Shared<objectLogic::RootObjectBundle>::New();
    auto package = Shared<objectLogic::Bundle>::New();
    package->bundleName = "STAMPS";
    package->isLoadOnDemand = true;
    package->androidUrl = server.Address() + "packages/STAMPS";
    package->androidVersion = 1;
    list->bundles = {package};
    ReferencerProvider::ManagerAssetsBundle()->OnInitDataReady();
    sign = Make();
  }

  Ref<DownloadObjectManager> Make() {
    return Object::Copy(Resources::LoadTemplate("DownloadIndicator"), World::Find("Lobby"))
        ->Get<DownloadObjectManager>();
  }

  Ref<DownloadObjectManager> sign;
};

// Two signs name the same package, but only one of them is tapped. Both must leave once it has
// come.
TEST_F(DownloadSignTest, FollowsThePackageThatAnybodyAskedFor) {
  auto other = Make();
  sign->SetRequiredAssetBundles({Kind::STAMPS});
  // An empty list must not wipe out the STAMPS of the line above, or StartDownloading would have
  // nothing to fetch.
  sign->SetRequiredAssetBundles({});
  other->SetRequiredAssetBundles({Kind::STAMPS});
  int gone = 0;
  // Both signs raise the same counter, so waiting for 2 further down means that each has told its
  // end once.
  sign->OnDownloadCompleted = other->OnDownloadCompleted = [&] { ++gone; };
  for (bool isShown : {false, true}) sign->GetObject().SetActive(isShown);  // as a lobby that is come back to
  game.Run(1);
  EXPECT_EQ(sign->GetObject().FindDeep("progress")->Get<FadeGroup>()->Alpha(), 0) << "nothing is under way";
  EXPECT_EQ(sign->GetCurrentState(), State::Downloadable);
  EXPECT_TRUE(game.Shows("_downloadIcon"));

  sign->StartDownloading();
  EXPECT_EQ(sign->GetCurrentState(), State::Downloading);
  EXPECT_TRUE(game.RunUntil([&] { return gone == 2; }));
  game.Frame();
  EXPECT_EQ(sign->GetObject().ChildCount(), 0);
  // The state has to stay Completed. A late 0.5 must not bring it back to Downloading.
  sign->UpdateDownloadedProgressBar(0.5f);  // a tile that tells it too late
  EXPECT_EQ(sign->GetCurrentState(), State::Completed);
}

TEST_F(DownloadSignTest, ShowsWhatAMachinesTileTells) {
  // The percentage is cut, not rounded: 99.9 reads "99%", so "100%" cannot appear before the
  // progress is really 1.
  sign->UpdateDownloadedProgressBar(0.999f);
  EXPECT_EQ(game.Read("PercentText"), "99%");
  EXPECT_EQ(sign->GetCurrentState(), State::Downloading);
  EXPECT_FALSE(game.Shows("_downloadIcon"));
  sign->UpdateDownloadedProgressBar(-1);
  EXPECT_EQ(sign->GetCurrentState(), State::Downloadable);
  EXPECT_TRUE(game.Shows("_downloadIcon"));
  // The second argument pins the icon. The same -1 that brought it back a moment ago now leaves it
  // hidden.
  sign->ToggleDownloadIcon(false, true);
  sign->UpdateDownloadedProgressBar(-1);
  EXPECT_FALSE(game.Shows("_downloadIcon"));
  sign->UpdateDownloadedProgressBar(1);
  EXPECT_EQ(game.Read("PercentText"), "100%");
  EXPECT_EQ(sign->GetCurrentState(), State::Completed);
}

TEST_F(DownloadSignTest, DoesNothingWhileHiddenOrWithoutAPackage) {
  // No package has been named yet, so the tap ends in an error in the log.
  sign->StartDownloading();
  EXPECT_THAT(errors, testing::ElementsAre(testing::HasSubstr("without providing requiredAssetBundles")));
  sign->SetRequiredAssetBundles({Kind::STAMPS});
  // A hidden sign ignores the tap even though its package is known, so it stays Downloadable.
  sign->GetObject().SetActive(false);
  sign->StartDownloading();
  EXPECT_EQ(sign->GetCurrentState(), State::Downloadable);
}

}  // namespace

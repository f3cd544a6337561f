// Content packages from the content server to the feature that shows them, over the real loopback.
#include <csignal>

#include <sys/resource.h>

#include "engine/scene/Scenes.h"
#include "records/AssetBundleControllerType.h"
#include "shell/packages/PackagesRoomTest.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Listen() comes before any test body, since Listed() builds each package's URL from the server's
// address.
class FeaturePackages : public PackagesRoomTest {
 protected:
  FeaturePackages() { server.Listen(); }
};

// STAMPS is 3 MB, so that its transfer spans many frames and the progress can be watched. VIP is
// loaded on demand, so the check of the list leaves it alone until Ask() wants it.
TEST_F(FeaturePackages, ArriveInTheBackgroundAndStay) {
  Publish("STAMPS", "Album", 3'000'000);
  Publish("VIP", "Album");
  auto onDemand = Listed("VIP");
  onDemand->isLoadOnDemand = true;
  std::vector<std::string> heard;
  std::vector<float> progress;
  packages->OnDownloadBundleStarted.Add([&](const std::string& name) { heard.push_back("started " + name); });
  packages->OnDownloadBundleCompleted.Add([&](Shared<AssetData> asset) { heard.push_back("got " + asset->Name); });
  packages->OnFinishedCheckingAllBundles.Add([&] { heard.push_back("checked"); });
  List({Listed("STAMPS"), onDemand});
  EXPECT_FALSE(packages->IsBundleInStorage("STAMPS"));
  ASSERT_TRUE(RunUntil([&] {
    progress.push_back(packages->GetAssetDownloadProgress("STAMPS"));
    return packages->IsBundleInStorage(AssetBundleControllerType::STAMPS);
  }));
  // The order matters: the check of the list ends before its first download is announced.
  EXPECT_THAT(heard, ElementsAre("checked", "started STAMPS", "got STAMPS"));
  EXPECT_TRUE(std::is_sorted(progress.begin(), progress.end()));
  EXPECT_EQ(TransfersOf("VIP"), 0);
  EXPECT_FALSE(packages->IsFeatureInStorage({AssetBundleControllerType::STAMPS, AssetBundleControllerType::VIP}));
  // An empty list of kinds counts as stored, so a caller for whom "nothing required" is special
  // has to test for that itself.
  EXPECT_TRUE(packages->IsFeatureInStorage({}));

  std::string story;
  Ask("VIP", story);
  ASSERT_TRUE(RunUntil([&] { return story == "started Album "; })) << story;
  // STAMPS and VIP are complete and count 1 each, FOX and PANDA were never listed and count 0, so
  // the mean is (1 + 1 + 0 + 0) / 4 = 0.5.
  EXPECT_EQ(packages->GetAssetDownloadProgress({AssetBundleControllerType::STAMPS, AssetBundleControllerType::VIP,
                                                AssetBundleControllerType::FOX, AssetBundleControllerType::PANDA}),
            0.5f);

  // The new services find the same files on the device, while the server keeps its record of
  // requests. That is why one transfer in all proves that the second run fetched nothing.
  StartAgain();
  List({Listed("STAMPS"), onDemand});
  Ask("STAMPS", story = "");
  EXPECT_EQ(story, "Album ") << "within the call";
  EXPECT_EQ(TransfersOf("STAMPS"), 1);
}

// Each case spoils the first transfer, then lets the manager's own retry succeed. Ask() is called
// once per case, so the one request hears both the failure and the later package.
TEST_F(FeaturePackages, ComeAllTheSameAfterACutDamageAndAFullDisk) {
  struct Case {
    const char* name;
    std::optional<desk::Fault> fault;
    // Whether the last request carries a Range header, which means that it goes on from the bytes
    // already kept instead of starting from zero.
    bool isContinued;
  };
  // Writing past RLIMIT_FSIZE raises SIGXFSZ, which ends the process by default. Once it is
  // ignored, the write fails with an error instead, much as on a full disk.
  std::signal(SIGXFSZ, SIG_IGN);
  rlimit usual;
  getrlimit(RLIMIT_FSIZE, &usual);
  for (const Case& each : {Case{"CUT", desk::Fault::CutOff(), true}, Case{"DAMAGED", desk::Fault::Broken(), false},
                           Case{"FULL", {}, true}, Case{"GONE", desk::Fault::Refusal(404), false}}) {
    SCOPED_TRACE(each.name);
    std::string name = each.name, story;
    Publish(name, "Album", 1'000'000);
    auto listed = Listed(name);
    // On demand, so that List() doesn't begin the transfer before the limit or the fault is in
    // place.
    listed->isLoadOnDemand = true;
    List({listed});
    // Only the soft limit is lowered, to 300,000 bytes for a package of over 1,000,000. The hard
    // limit stays, because an ordinary process could not raise it again.
    rlimit full{300'000, usual.rlim_max};
    if (!each.fault) setrlimit(RLIMIT_FSIZE, &full);
    if (each.fault) server.Misbehave("packages/" + name, each.fault->Times(2));  // the question for its size, too
    Ask(name, story);
    // EXPECT and not ASSERT, because leaving here would skip the line that restores the limit for
    // the whole process.
    EXPECT_TRUE(RunUntil([&] { return story == "started failed "; })) << story;
    setrlimit(RLIMIT_FSIZE, &usual);
    // After the failure nothing may lie under the package's final name, where a partial file could
    // be taken for the package.
    EXPECT_FALSE(files->CheckIfFileExists(Files::DataFolder() + "Assets/" + name));
    EXPECT_TRUE(RunUntil([&] { return story == "started failed started Album "; })) << story;
    // One transfer that failed and one that brought the package.
    EXPECT_EQ(TransfersOf(name), 2);
    EXPECT_EQ(server.Asked("packages/" + name).back().headers.First("Range") != "", each.isContinued);
  }
}

// Goes through three versions of one list: a first fetch, a renewal with a withdrawal after a
// restart, and a renewal within a run.
TEST_F(FeaturePackages, FollowTheServersList) {
  Publish("STAMPS", "Album");
  Publish("CLUBS", "Album");
  List({Listed("STAMPS"), Listed("CLUBS")});
  auto hasBoth = [&] { return packages->IsBundleInStorage("STAMPS") && packages->IsBundleInStorage("CLUBS"); };
  ASSERT_TRUE(RunUntil(hasBoth));

  // At the next start one has a new version, and the other is withdrawn.
  StartAgain();
  Publish("STAMPS", "NewAlbum");
  auto withdrawn = Listed("CLUBS");
  withdrawn->canBeRemovedFromCache = true;
  List({Listed("STAMPS", 2), withdrawn});
  // No frame has run since List(), so the withdrawn file has to be deleted within that call.
  EXPECT_FALSE(files->CheckIfFileExists(Files::DataFolder() + "Assets/CLUBS"));
  std::string story;
  Ask("CLUBS", story);
  EXPECT_EQ(story, "failed ");
  ASSERT_TRUE(RunUntil([&] { return packages->IsBundleInStorage("STAMPS"); }));
  AssetPackagePtr stamps;
  packages->GetBundleByName("STAMPS", [&](AssetPackagePtr package) { stamps = package; });
  // The new template is there and the old one is not, so the package in storage is really version
  // 2 and not the file of the last run.
  EXPECT_TRUE(stamps->LoadAssetFromPackage<Object>("NewAlbum"));
  EXPECT_FALSE(stamps->LoadAssetFromPackage<Object>("Album"));

  // A login while the game runs brings a third one. Who asks during its download gets it, too.
  Publish("STAMPS", "Album", 1'000'000);
  packages->UnloadAllBundles();
  List({Listed("STAMPS", 3)});
  // List() has already begun the download, so neither request hears "started". Both wait for the
  // same transfer, which makes three in all, one for each version.
  std::string first, second;
  Ask("STAMPS", first);
  Ask("STAMPS", second);
  ASSERT_TRUE(RunUntil([&] { return first + second == "Album Album "; })) << first << second;
  EXPECT_EQ(TransfersOf("STAMPS"), 3);
}

// A sprite that is still held must keep its own picture after its package was unloaded and
// replaced by a newer version.
TEST_F(FeaturePackages, LeaveTheirPicturesToWhoShowsThemWhenTheyAreRenewed) {
  auto fetchCard = [&](int version, const char* color) {
    Files::WriteSafely(folder + "STAMPS/pictures/card.svg",
                       fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" width="4" height="2"><!--{:1000}-->)"
                                   R"(<rect width="4" height="2" fill="{}"/></svg>)",
                                   "", color));
    Publish("STAMPS", "Album", 1000 * version);
    List({Listed("STAMPS", version)});
    SpritePtr card;
    packages->GetBundleByName("STAMPS",
                              [&](AssetPackagePtr package) { card = package->LoadAssetFromPackage<Sprite>("card"); });
    // ASSERT can't be used in a lambda that returns a value, so the null check follows after the
    // calls.
    EXPECT_TRUE(RunUntil([&] { return card != nullptr; }));
    packages->UnloadAllBundles();
    return card;
  };
  auto old = fetchCard(1, "red");
  fetchCard(2, "blue");
  ASSERT_TRUE(old);
  EXPECT_EQ(TransfersOf("STAMPS"), 2);
  // The texture is read only after the blue version has arrived. Red gives 1 in the red channel,
  // blue would give 0.
  EXPECT_EQ(old->texture->Read().At(3, 1).r, 1);
}

// A directory in the place of the index file makes writing that file fail. The renewal of one
// package and the withdrawal of the other must still end with an answer. Nothing is published
// anew, so version 2 brings the same Album.
TEST_F(FeaturePackages, AreRenewedThoughTheIndexCantBeWritten) {
  Publish("STAMPS", "Album");
  Publish("CLUBS", "Album");
  List({Listed("STAMPS"), Listed("CLUBS")});
  ASSERT_TRUE(RunUntil([&] { return packages->IsBundleInStorage("STAMPS") && packages->IsBundleInStorage("CLUBS"); }));
  StartAgain();
  std::string index = Files::DataFolder() + "AssetsData.json", story;
  std::filesystem::remove(index);
  std::filesystem::create_directory(index);
  auto withdrawn = Listed("CLUBS");
  withdrawn->canBeRemovedFromCache = true;
  Ask("STAMPS", story);
  List({Listed("STAMPS", 2), withdrawn});
  EXPECT_TRUE(RunUntil([&] { return story == "Album "; })) << story;
}

TEST_F(FeaturePackages, AlwaysAnswer) {
  std::string first, second, unknown, unsafe;
  Publish("STAMPS", "Album");
  Ask("STAMPS", first);
  Ask("STAMPS", second);
  Ask("NOTHING", unknown);
  Ask("../STAMPS", unsafe);
  EXPECT_EQ(first + unknown, "") << "nobody knows the packages yet";
  // The list names the path that leads out of the folder as well, and the request for it fails all
  // the same.
  List({Listed("STAMPS"), Listed("../STAMPS")});
  EXPECT_EQ(unknown, "failed ");
  EXPECT_EQ(unsafe, "failed ");
  ASSERT_TRUE(RunUntil([&] { return !first.empty() && !second.empty(); }));
  EXPECT_EQ(first, "Album ");
  EXPECT_EQ(second, "Album ");

  StartAgain();
  // STAMPS was fetched in the run before, but the new list is empty, so the waiting request is
  // released with a failure.
  Ask("STAMPS", first = "");
  List({});
  EXPECT_EQ(first, "failed ");
  Job job = packages->GetBundleJob("STAMPS");
  // Neither done nor pending means killed, which is how the job shows a failure.
  EXPECT_FALSE(job.IsDone() || job.IsPending());
}

// The index must hold no entry for such a package. The first run fetches it with a GET, the second
// finds a file of the right size, and TransfersOf() counts GET requests only, so the count stays
// at 1.
TEST_F(FeaturePackages, ThatAreNotCachedAreFetchedInEachRun) {
  Publish("DAILY_BONUS", "Album");
  auto uncached = Listed("DAILY_BONUS");
  uncached->disableCaching = true;
  for (int run = 1; run < 3; ++run) {
    List({uncached});
    ASSERT_TRUE(RunUntil([&] { return packages->IsBundleInStorage("DAILY_BONUS"); }));
    std::string story;
    Ask("DAILY_BONUS", story);
    EXPECT_EQ(story, "Album ");
    EXPECT_FALSE(index->GetAsset("DAILY_BONUS"));
    StartAgain();
  }
  EXPECT_EQ(TransfersOf("DAILY_BONUS"), 1) << "a file of the right size is no transfer";
}

TEST_F(FeaturePackages, OpenTheirScenesAndClose) {
  Publish("LOUNGE_MAIN", "Album");
  List({Listed("LOUNGE_MAIN")});
  ASSERT_TRUE(RunUntil([&] { return packages->IsBundleInStorage("LOUNGE_MAIN"); }));
  auto kind = AssetBundleControllerType::LOUNGE_MAIN;
  packages->LoadSceneAsync(kind, [](const std::string& scene) { Scenes::Load(scene); });
  ASSERT_TRUE(RunUntil([] { return World::FindScene("LOUNGE_MAIN_hall") != nullptr; }));
  EXPECT_TRUE(packages->IsSceneLoaded(kind));
  EXPECT_FALSE(packages->IsAssetBundleLoaded(kind)) << "it was opened for its scene only";
  int unloaded = 0;
  // The package is open for its scene only and was not handed out, so this callback must not run
  // within the call.
  packages->UnloadBundle(kind, [&] { ++unloaded; });
  EXPECT_EQ(unloaded, 0);
  packages->UnloadScene(kind, [&] { ++unloaded; });
  ASSERT_TRUE(RunUntil([] { return World::FindScene("LOUNGE_MAIN_hall") == nullptr; }));

  std::string story;
  Ask("LOUNGE_MAIN", story);
  EXPECT_TRUE(packages->IsAssetBundleLoaded(kind));
  std::vector<std::string> told;
  packages->OnUnloadingBundle.Add([&](const std::string& name) { told.push_back(name); });
  packages->UnloadAllBundles();
  // Exactly one name: the package that Ask() loaded is announced once.
  EXPECT_THAT(told, ElementsAre("LOUNGE_MAIN"));
  EXPECT_FALSE(packages->IsAssetBundleLoaded(kind));
}

TEST_F(FeaturePackages, DamagedOnTheDeviceAreFetchedAgain) {
  Publish("STAMPS", "Album");
  List({Listed("STAMPS")});
  ASSERT_TRUE(RunUntil([&] { return packages->IsBundleInStorage("STAMPS"); }));
  // Four bytes replace the package behind the manager's back. The request has to notice this, drop
  // the file from storage and fetch it anew, so "started" is heard before "Album".
  Files::WriteSafely(Files::DataFolder() + "Assets/STAMPS", "half");
  std::string story;
  Ask("STAMPS", story);
  EXPECT_FALSE(packages->IsBundleInStorage("STAMPS"));
  EXPECT_TRUE(RunUntil([&] { return story == "started Album "; })) << story;
}

}  // namespace

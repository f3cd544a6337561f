/*
 * Opens each page of the developers' menu from inside a machine and closes it again. The player is
 * marked as a developer before the game starts, and a circle drawn with one finger brings up the
 * menu. Two pages are also checked for what they show, the packages page against the one machine
 * that was entered.
 */
#include "engine/scene/Canvas.h"
#include "engine/widgets/Input.h"
#include "journeys/Journey.h"
#include "shell/packages/AssetBundleDownloader.h"

namespace {

using namespace engine;
using Bundles::AssetBundleScripts_Ignore::AssetBundleDownloader;

class DeveloperTools : public Journey {
 protected:
  // Goes once round the middle of the screen at a distance of 200. The angle takes 63 steps of
  // 0.1, from 0 to 6.2, in about 1.3 seconds, and the finger is lifted where it was put down,
  // which closes the ring.
  void DrawCircle() {
    auto at = [middle = Screen::Size() / 2](float angle) {
      return middle + Vec2{std::cos(angle), std::sin(angle)} * 200;
    };
    Input::Press(0, at(0));
    for (float angle = 0; angle < 2 * Pi; angle += 0.1f) {
      Run(0.02);
      Input::Move(0, at(angle));
    }
    Input::Release(0, at(0));
    Run(0.5);
  }
};

TEST_F(DeveloperTools, ACircleOnTheScreenLeadsToEachPage) {
  Prepare();
  Player()["isDev"] = true;
  Start();
  EnterMachine(1101);
  auto open = [this](const std::string& button, const std::string& page) {
    Tap(button);
    WaitFor(page + "(Clone)");
    Run(0.5);
  };
  const std::map<std::string, std::string> pages{
      {"console", "Console"},         {"environments", "Environments"},   {"mailer", "Mailer"},
      {"milestones", "Milestones"},   {"notifications", "Notifications"}, {"packages", "Packages"},
      {"preferences", "Preferences"}, {"statusCodes", "StatusCodes"}};
  for (auto& [button, page] : pages) {
    // The menu may still be there after a page was closed, so the circle is drawn only where its
    // version text is not shown.
    if (!game.Shows("EnvironmentAndVersionText")) DrawCircle();
    open("buttons/" + button, page);
    if (page == "Notifications")
      WaitUntil("what the server was told",
                [this] { return game.Read("notificationStatus").ends_with("subscribed : true"); });
    if (page == "Packages") {
      WaitUntil("the packages' sizes", [] { return AssetBundleDownloader::AreSizesKnown; });
      // Entering 1101 has loaded one slot bundle, and no other machine was opened, so the count
      // must be exactly 1.
      auto isOpen = [](auto& package) { return package->isSlotBundle && package->isLoaded; };
      EXPECT_EQ(std::ranges::count_if(AssetBundleDownloader::AssetBundles, isOpen), 1);
    }
    Tap(page + "(Clone)/closeBtn");
  }
  if (!game.Shows("EnvironmentAndVersionText")) DrawCircle();
  open("buttons/options", "Options");
  open("viewAppData", "AppData");
  Tap("AppData(Clone)/closeBtn");
}

}  // namespace

/*
 * Tries shared building blocks one by one in a running game: popups that are asked for by
 * commands, templates from downloaded packages, a button's download sign, tabs, information pages
 * and a burst of tickets. Small pieces of markup are placed on the main canvas and then tapped by
 * name or driven through their component, while popups report back through callbacks that the
 * tests count. The game must be started before anything is placed, because the canvas comes from
 * its running instance.
 */
#include "engine/platform/Preferences.h"
#include "journeys/Journey.h"
#include "kit/DownloadSign.h"
#include "kit/OpenPopupCommand.h"
#include "kit/TicketAnim.h"
#include "kit/UserClubsInfoController.h"
#include "network/HttpCommand.h"
#include "records/AssetBundleControllerType.h"
#include "records/player/BalanceRecords.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/MainCanvas.h"
#include "shell/scenes/ReferencerProvider.h"
#include "ui/PopupBase.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

namespace {

class Kit : public Journey {
 protected:
  // Returns a copy of the template, and the copy's name ends in "(Clone)", so a test that taps it
  // must use that name.
  static Ref<Object> Place(std::string_view xml) {
    return Object::Copy(Template::FromText(xml, "test"), MainCanvas::instance->GetObject());
  }
};

class GetGiftCommand : public HttpCommand<objectLogic::VoraCoinsWin, GetGiftCommand> {
  std::string EndPoint() const override { return "test/gift"; }
};

class OpenGiftCommand : public OpenPopupCommand<OpenGiftCommand> {
  void InternalExecute() override {
    // The server is asked only when this returns true. A command whose popup is already open or on
    // its way therefore sends no second request.
    if (OpenWhenProvided({.templateName = "Notice", .request = Popup::Named("GIFT"), .wait = Wait::AfterTap}))
      AskWith<GetGiftCommand>({this, [this](auto gift) { Provide(gift); }});
  }
};

TEST_F(Kit, APopupOpensOnceAndAFailureLeavesTheWayFree) {
  Provoke("test/gift");
  Provoke("WILD_GENIE");
  Start();
  int failures = 0;
  // The package exists but the template does not. The failure must not leave the name GIFT taken,
  // or the commands below could never open it.
  OpenPopupFromPackage(
      {AssetBundleControllerType::WILD_GENIE, "NoSuchPopup", Popup::Named("GIFT"), PopupOpener::Wait::Shown},
      SHOW_POPUP_STATE::ADD_AND_SHOW, [&] { ++failures; });
  WaitUntil("it has failed", [&] { return failures == 1; });

  // An answer with "error" in it counts as a failure too, and it is reported once to the command
  // and once to the player.
  server.On("test/gift", [](auto&, auto&) { return Json::Object{{"error", "not today"}}; });
  New<OpenGiftCommand>()->WithOnError([&] { ++failures; }).Execute();
  WaitUntil("it is refused", [&] { return failures == 2; });
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();

  server.On("test/gift", [](auto&, auto&) { return Json::Object{{"totalVoraCoins", 7}}; });
  New<OpenGiftCommand>()->Execute();
  New<OpenGiftCommand>()->Execute();
  WaitForPopup("GIFT");
  New<OpenGiftCommand>()->Execute();
  Run(0.5);
  // One request was refused, and one served all three later commands: two given at the same moment
  // and one while the popup was open.
  EXPECT_EQ(server.Asked("test/gift").size(), 2u);
  EXPECT_EQ(PopupManager::currentShownPopup->prefabObject.As<objectLogic::VoraCoinsWin>()->totalVoraCoins, 7);
  PopupManager::currentShownPopup->script->DestroyPopup();
  WaitForNoPopup();
}

// Executing moves the plan out, so each command of this kind can be executed once.
class OpenNoticeCommand : public OpenPopupCommand<OpenNoticeCommand> {
 public:
  explicit OpenNoticeCommand(Plan plan) : _given(std::move(plan)) {}

 private:
  void InternalExecute() override { Open(std::move(_given)); }
  Plan _given;
};

// Two ask for a page of the same name, the second one at any moment of the first one's life. Then all that has come is
// closed, or a tap, a feature's end or a new login takes it away.
TEST_F(Kit, WhoeverAsksForAPopupHearsOnceWhetherItOpensAndOnceThatItHasGone) {
  using Opener = PopupOpener;
  struct Asker {
    int opened = 0, failed = 0, ended = 0;
    std::string Heard() const { return Format("{0} opened, {1} failed, {2} ended", opened, failed, ended); }
  };
  // The callbacks hold the asker by reference, so it must outlive them. `ended` is expected even
  // from an asker who was refused.
  auto ask = [](Asker& asker, Opener::Wait wait, Opener::IfOpen ifOpen) {
    New<OpenNoticeCommand>(Opener::Plan{.templateName = "Notice",
                                        .request = Popup::Named("PAGE")->WithPopupDestroyed([&] { ++asker.ended; }),
                                        .wait = wait,
                                        .ifOpen = ifOpen})
        ->WithOnOpened([&] { ++asker.opened; })
        .WithOnError([&] { ++asker.failed; })
        .Execute();
  };
  // Closing one popup may bring the next one forward, hence the loop until none is shown.
  auto closeAll = [] {
    while (PopupManager::currentShownPopup) PopupManager::currentShownPopup->script->DestroyPopup();
  };
  // With "opening" no time passes between the two requests. With "closing" the first popup has
  // just been told to go when the second request comes.
  const std::pair<const char*, std::function<void()>> Moments[] = {
      {"opening", [] {}}, {"there", [this] { Run(0.1); }}, {"closing", [=, this] { Run(0.1), closeAll(); }}};
  const std::pair<const char*, std::function<void()>> Ends[] = {
      {"closed", closeAll},
      {"a tap", &MakeWayForTapped},
      {"abandoned", [] { PopupOpener::Abandon("PAGE"); }},
      {"all cleared", [] { PopupOpener::AbandonAll(), PopupManager::removeAllPopupAndCloseCurrent(); }}};
  Start();
  // That makes 2 x 3 x 4 x 3 x 2 x 2 = 288 rounds in one started game, so each round must have
  // cleared away its popups before the next begins.
  for (bool isBehindAnother : {false, true})
    for (auto& [moment, pass] : Moments)
      for (auto& [end, finish] : Ends)
        for (auto wait : {Opener::Wait::Unseen, Opener::Wait::Shown, Opener::Wait::AfterTap})
          for (auto ifOpen : {Opener::IfOpen::Refuse, Opener::IfOpen::Again})
            for (double pause : {0., 0.1}) {
              if (isBehindAnother)
                PopupManager::AddAndShowPopup(Popup::Named("OTHER")->WithPrefab(Resources::LoadTemplate("Notice")));
              Asker first, second;
              ask(first, Opener::Wait::Unseen, ifOpen);
              pass();
              ask(second, wait, ifOpen);
              if (pause > 0) Run(pause);
              finish();
              // Gives up after 15 steps of 0.1 seconds, so a callback that never comes fails the
              // checks below and does not hang the test.
              for (int i = 0; i < 15 && first.ended + second.ended < 2;
                   ++i) {  // after a tap the game's own wait a little
                Run(0.1);
                closeAll();
              }
              // One step more, so that a callback which comes twice is counted as well.
              Run(0.1);
              for (auto* asker : {&first, &second}) {
                EXPECT_EQ(asker->opened + asker->failed, 1);
                EXPECT_EQ(asker->ended, 1) << asker->Heard() << (asker == &first ? ": the first" : ": the second")
                                           << ", asked while " << moment << ", then " << end << ", " << pause;
              }
            }
}

TEST_F(Kit, APackageThatIsDamagedOnTheDeviceIsFetchedAnewForWhoWaits) {
  Start();
  Provoke("damaged");
  // The first round brings a whole package to the device and then spoils its stored file. The
  // second has to notice that and still deliver the piggy to its caller.
  for (int time = 0; time < 2; ++time) {
    Ref<Object> loaded;
    LoadTemplateFromPackage(AssetBundleControllerType::PIGGYBANK, "Piggy", [&](Ref<Object> piggy) { loaded = piggy; });
    WaitUntil("the piggy", [&] { return bool(loaded); });
    // Without this the copy in memory would serve the second round and the spoilt file would not
    // be read.
    ReferencerProvider::ManagerAssetsBundle()->UnloadBundle(AssetBundleControllerType::PIGGYBANK);
    Files::WriteSafely(Files::DataFolder() + "Assets/PIGGYBANK", "half");
  }
}

TEST_F(Kit, TheFirstTapOfASignedButtonFetchesItsPackage) {
  Start();
  auto button = Place(R"(<button name="raffle" anchor="center">Raffle</button>)");
  auto sign = DownloadSign::On(button, {AssetBundleControllerType::RAFFLE_POPUP});
  int opened = 0, stored = 0;
  sign->OnStored.Add([&] { ++stored; });
  // Adds 1 only if the package is stored. The first tap adds 0 and starts the download, the second
  // adds 1.
  button->Get<Button>()->OnPress.Add([&] { opened += sign->IsStoredElseFetch(); });
  Run(2.5);
  Look("sign");
  Tap("raffle(Clone)");
  WaitUntil("the sign has gone", [&] { return stored == 1; });
  Tap("raffle(Clone)");
  EXPECT_EQ(opened, 1);
}

TEST_F(Kit, TabsAndInformationPagesTurnByTaps) {
  Start();
  // `pages` names the two texts in the order of the tab buttons, so the second tab shows "members"
  // and hides "chat".
  auto pages = Place(
      R"(<object name="info" extends="InfoPages"><object name="_animator"><image name="panel"><object name="_pages">
      <object name="one" anchor="stretch">
        <row name="tabs" component="Tabs" pages="chat, members" anchor="stretch top" height="100">
          <button name="chatTab" extends="Tab">Chat</button><button name="membersTab" extends="Tab">Members</button>
        </row>
        <text name="chat" anchor="center">Hello</text><text name="members" anchor="center">Everybody</text>
      </object>
      <text name="two" anchor="stretch">Second</text><text name="three" anchor="stretch">Third</text>
    </object></image></object></object>)");
  Run(0.5);
  Tap("membersTab");
  EXPECT_TRUE(game.Shows("members"));
  EXPECT_FALSE(game.Shows("chat"));
  Look("tabs");
  for (int i = 0; i < 3; ++i) Tap("panel/_nextButton");
  // Pages count from 1 and go round: three taps lead from 1 to 2, to 3 and back to 1.
  EXPECT_EQ(pages->Get<UserClubsInfoController>()->Page(), 1);
  Tap("panel/_closeButton");
  WaitUntil("they have gone", [&] { return !pages; });
}

TEST_F(Kit, ThirteenTicketsFlyAndTheirEffectGoes) {
  Start();
  auto burst = Place(R"(<object name="burst" extends="TicketBurst" x="-400"/>)");
  burst->Get<TicketAnim>()->StartEffect(MainCanvas::instance->GetObject());
  Run(3.5);
  // One child besides the thirteen tickets.
  EXPECT_EQ(burst->ChildCount(), 1 + 13);
  Run(1.5);
  EXPECT_FALSE(burst);
}

}  // namespace

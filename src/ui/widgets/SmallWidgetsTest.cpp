/*
 * Tests small widgets by building each from markup, letting game time pass by hand and reading
 * texts, places and visibility back. Callbacks write words into one shared string, and Told()
 * hands over what has gathered since it was last asked, so the order of events can be compared as
 * text. The popup on show and the plugged neighbours are global, and the tests set them directly.
 */
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"
#include "ui/widgets/CurrentRoundToggle.h"
#include "ui/widgets/HangingSign.h"
#include "ui/widgets/TopBarSaleContainer.h"
#include "ui/widgets/UiProgressFillAmount.h"
#include "ui/widgets/VideoPlayerExtension.h"
#include "ui/widgets/VoraVerticalLayoutView.h"
#include "ui/widgets/WidgetTest.h"
#include "ui/widgets/effects/AnimationEventCapture.h"

namespace {

TEST_F(WidgetTest, ASaleIsOfferedOnceMoreWhenItEnds) {
  neighbours::openSaleOfTopBar.Plug(Tell("sale"));
  struct Case {
    const char* popup;
    const char* told;
  };
  // Only a popup other than COINS_MULTIPLE_POPUP brings the sale again, and it does so before the
  // end is told. With no popup, or with that one, just the zeros come.
  for (auto& [popup, wanted] : std::initializer_list<Case>{
           {"", "00 00 00 00 "}, {"INFO", "sale 00 00 00 00 "}, {"COINS_MULTIPLE_POPUP", "00 00 00 00 "}}) {
    PopupManager::currentShownPopup = *popup ? Popup::New()->WithName(popup) : nullptr;
    auto sale = Open<TopBarSaleContainer>(R"(<object name="sale" component="TopBarSaleContainer"/>)");
    sale->OnTimerEnded.Add([&](const std::string& text) { told += text + " "; });
    sale->Setup(3000);
    // Of 3000 milliseconds 1.5 seconds are left, shown as one full second; the 2 seconds below go
    // past the end.
    game.Run(1.5);
    EXPECT_EQ(game.Read("titleText"), "SALE");
    EXPECT_EQ(game.Read("timerText"), "00m 01s ");
    EXPECT_EQ(Told(), "");
    game.Run(2);
    EXPECT_EQ(Told(), wanted) << popup;
    // The container destroys itself at the end, so the reference has become empty.
    EXPECT_FALSE(sale);
  }
  // The popup is static and would otherwise reach the tests that follow.
  PopupManager::currentShownPopup = nullptr;
}

TEST_F(WidgetTest, BannersTakeTurnsInASignAndATapMeansTheOneThatItWasAimedAt) {
  // The only picture of the first child is inactive, so it gets no turn. The wheel lies one level
  // deeper than its banner, to show that a part of a banner is enough for StayAt.
  Open(R"(
    <object name="sign" component="HangingSign" width="300" height="80">
      <object name="silent" anchor="stretch"><image name="picture" anchor="stretch" active="false"/></object>
      <button name="club" anchor="stretch"/><button name="gift" anchor="stretch"/>
      <object name="lesson" anchor="stretch"><button name="wheel" anchor="stretch"/></object>
    </object>)");
  for (auto* name : {"club", "gift", "wheel"}) World::Find(name)->Get<Button>()->OnPress.Add(Tell(name));
  auto tap = [&](double hold) {
    Input::Press(0, Screen::Size() / 2);
    game.Run(hold);
    Input::Release(0, Screen::Size() / 2);
    game.Run(0.6);
    return Told();
  };
  game.Run(1);
  // Each pass takes 0.1 + 0.6 + 3.3 = 4 seconds, in which the sign moves on by one banner. The
  // fourth tap shows that the order starts over.
  for (auto* name : {"club ", "gift ", "wheel ", "club "}) {
    EXPECT_EQ(tap(0.1), name);
    game.Run(3.3);
  }
  // Nine seconds would be enough for two more turns, yet the press goes to the banner it began on.
  EXPECT_EQ(tap(9), "gift ") << "it stays under the finger";
  HangingSign::StayAt(World::Find("wheel"));
  // Twenty seconds are about five turns, and the sign must not have moved.
  game.Run(20);
  EXPECT_EQ(tap(0.1), "wheel ");
  // After the lesson the club would be next. Hidden, it is passed over, and the gift comes within
  // a second of GoOn.
  World::Find("club")->SetActive(false);
  HangingSign::GoOn(World::Find("wheel"));
  game.Run(1);
  EXPECT_EQ(tap(0.1), "gift ");
  // The banner on show empties during its own turn, so the sign moves on within a second and not
  // after the usual four.
  World::Find("gift")->SetActive(false);
  game.Run(1);
  EXPECT_EQ(tap(0.1), "wheel ") << "nobody waits for an empty turn";
}

TEST_F(WidgetTest, ProgressMovesItsEdgeAndIndicators) {
  auto progress = Open<UiProgressFillAmount>(R"(
    <object name="progress" component="UiProgressFillAmount" fillAmountImage="fill" edgeTr="edge" maxEdgeXPos="200"
            indicatorsToTurnOn="0, 1, 2, 3, 4">
      <image name="fill"/><image name="edge" y="7" width="20" height="20"/>
      <object name="0"/><object name="1"/><object name="2"/><object name="3"/><object name="4"/>
    </object>)");
  auto shown = [&] {
    std::string names;
    for (auto name : {"0", "1", "2", "3", "4"}) names += game.Shows(name) ? name : "";
    return names;
  };
  progress->UpdateProgressBar(0.5f);
  // The fill takes a moment to arrive, so time must pass before it is read; the edge is moved at
  // once.
  game.Run(0.3);
  EXPECT_EQ(World::Find("fill")->Get<Image>()->Fill(), 0.5f);
  // Half of maxEdgeXPos 200 is 100, and the height of 7 from the markup stays.
  EXPECT_EQ(World::Find("edge")->place.AnchoredPosition(), (Vec2{100, 7}));
  progress->UpdateIndcators(1);
  EXPECT_EQ(shown(), "234");
  // Step 4 is the last of five and changes nothing, so the three that step 1 left on are still
  // there.
  progress->UpdateIndcators(4);
  EXPECT_EQ(shown(), "234");
}

TEST_F(WidgetTest, ABannerTellsTheRound) {
  auto banner = Open<CurrentRoundToggle>(R"(
    <object name="banner" component="CurrentRoundToggle" roundSprites="General/star, General/gem"
            roundRightSideSprites="General/star">
      <image name="_leftImage"/><image name="_rightImage"/><text name="currentRoundText"/>
    </object>)");
  // Rounds count from 1: round 2 takes the second sprite on the left. The right list has only one,
  // so that side hides.
  banner->SetRoundState(2);
  EXPECT_EQ(game.Read("currentRoundText"), "2nd");
  EXPECT_EQ(World::Find("_leftImage")->Get<Image>()->sprite->name, "gem");
  EXPECT_FALSE(game.Shows("_rightImage"));
  banner->SetRoundState(0);
  EXPECT_EQ(game.Read("currentRoundText"), "0th");
  EXPECT_FALSE(game.Shows("_leftImage"));
}

TEST_F(WidgetTest, RowsMoveToTheirPlaces) {
  auto column = Open<VoraVerticalLayoutView>(R"(
    <object name="column" component="VoraVerticalLayoutView" width="100" height="10">
      <image width="90" height="100"/><image width="90" height="50"/><image width="90" height="80"/>
    </object>)");
  auto& object = column->GetObject();
  column->LayoutImmediate();
  // The heights 100 + 50 + 80 replace the column's own 10, and the third row begins 150 down.
  EXPECT_EQ(object.place.Height(), 230);
  EXPECT_EQ(object.Child(2)->place.AnchoredPosition(), (Vec2{0, -150}));
  // With the first row at 40 the second has to go from -100 to -40 and the third to -(40 + 50).
  // Right after the call the second still stands at its old place.
  object.Child(0)->place.SetHeight(40);
  column->LayoutAnimate();
  EXPECT_EQ(object.Child(1)->place.AnchoredPosition().y, -100);
  game.Run(0.6);
  EXPECT_EQ(object.Child(1)->place.AnchoredPosition().y, -40);
  EXPECT_EQ(object.Child(2)->place.AnchoredPosition().y, -90);
}

TEST_F(WidgetTest, MomentsOfAClipRunCode) {
  auto capture = Open<AnimationEventCapture>(R"(
    <object name="egg" component="Animator AnimationEventCapture">
      <set><clip name="Open" seconds="1">
        <event at="0.5" call="OnAnimationEvent" text="Shown"/><event at="0.6" call="OnAnimationEvent" text="Other"/>
      </clip></set>
    </object>)");
  // Callbacks of one name run in the order they were added. The middle one clears them all while
  // they are being called, and the last must still run. The clip's other event has no callback and
  // passes unheard.
  capture->SetEventCallback("Shown", Tell("first"));
  capture->SetEventCallback("Shown", [&] { capture->Cleanup(); });
  capture->SetEventCallback("Shown", Tell("last"));
  capture->Get<Animator>()->Play("Open");
  game.Run(0.4);
  EXPECT_EQ(Told(), "");
  game.Run(0.7);
  EXPECT_EQ(Told(), "first last ");
}

TEST_F(WidgetTest, AVideoTellsWhenItCanPlayAndWhenItEnds) {
  auto video = Open<VideoPlayerExtension>(R"(<video name="video" component="VideoPlayerExtension" seconds="2"/>)");
  // Init only prepares; the film runs because this callback starts it. Of its 2 seconds one has
  // passed at the first check, and the end is behind it at the second.
  video->OnVideoIsPrepared.Add([&] {
    told += "prepared ";
    video->PlayVideo();
  });
  video->OnVideoIsFinished.Add(Tell("finished"));
  video->Init("General/background");
  game.Run(1);
  EXPECT_EQ(Told(), "prepared ");
  game.Run(2);
  EXPECT_EQ(Told(), "finished ");
}

TEST_F(WidgetTest, AFilmOfTheContentPlaysAndOneThatIsntThereSaysSo) {
  auto show = [this](const char* clip) {
    auto video = Open<VideoPlayerExtension>(R"(<video name="video" component="VideoPlayerExtension"/>)");
    video->OnVideoIsPrepared.Add(Tell("prepared"));
    video->OnVideoIsMissing.Add(Tell("missing"));
    video->Init(clip);
  };
  EXPECT_TRUE(VideoPlayer::HasClip("video_album"));
  show("video_album");
  // Game time alone gives the other thread no time to work, so real sleeps come between the
  // frames. 3000 of 20 milliseconds allow it at least a minute before the test fails.
  for (int tries = 0; tries < 3000 && told.empty(); ++tries) {  // another thread reads it
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    game.Run(0.1);
  }
  EXPECT_EQ(Told(), "prepared ");

  EXPECT_FALSE(VideoPlayer::HasClip("no_such_film"));
  // No frame runs before the check, so the failure has to be told from within Init.
  show("www.nowhere.test/film.mp4");
  EXPECT_EQ(Told(), "missing ");
}

}  // namespace

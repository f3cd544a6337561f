// The machines among all the widgets that a veteran brings along.
#include "desk/game/slots/Machine.h"
#include "engine/drawing/Graphic.h"
#include "engine/scene/Canvas.h"
#include "engine/text/Text.h"
#include "engine/widgets/Aim.h"
#include "engine/widgets/Input.h"
#include "journeys/Proofreader.h"
#include "journeys/machines/MachineJourney.h"
#include "player/balance/header.h"
#include "player/buttons/SideButtonsManager.h"
#include "shell/startup/SessionParams.h"
#include "slots/engine/Slot.h"
#include "slots/engine/jackpots/JackpotMeters.h"
#include "ui/PopupManager.h"

namespace {

// Every helper here reads the inherited number machine, for entering as well as for its messages,
// so a test sets it first, often right inside the call of EnterMachine.
class BusyMachines : public MachineJourney {
 protected:
  // Each round waits up to 8 for a pop-up and removes what is up. The first wait in which none
  // comes ends the loop, so even an empty screen costs the full 8. After 30 rounds it gives up
  // without failing.
  void ClearScreen() {
    auto isPopupUp = [] { return PopupManager::CheckForExitingPopupsCount() > 0; };
    for (int round = 0; round < 30 && game.RunUntil(isPopupUp, 8); ++round) {
      // A condition that never holds makes this a plain wait: 1 for the pop-up to settle before it
      // is removed, and 1 more afterwards, so that the next round doesn't count one that is still
      // leaving.
      game.RunUntil([] { return false; }, 1);
      PopupManager::removeAllPopupAndCloseCurrent();
      game.RunUntil([] { return false; }, 1);
    }
  }

  // Something may come up while its package is fetched.
  void Enter() {
    try {
      EnterMachine(machine);
    } catch (const std::runtime_error&) {
      // The second try stands outside the try block's reach: if it throws as well, the exception
      // ends the test.
      ClearScreen();
      EnterMachine(machine);
    }
  }

  // Asks the input which object a touch at the control's place would reach. Whatever lies on top
  // and takes touches is answered instead of the control. The controls must exist, as what Find
  // returns is dereferenced unchecked, so call this at a machine.
  void ExpectFreeControls() {
    for (const char* name : {"infoButton", "FastButton", "BetDecrease", "BetIncrease", "MaxBet", "SpinBtn"}) {
      auto control = World::Find(name);
      EXPECT_EQ(Input::ObjectAt(game.ScreenPlaceOf(*control)), control) << name << " of " << machine;
    }
  }

  // Takes a box through its object's own camera to the screen and from there back into the
  // coordinates that the widgets' boxes have. Without this, things of the machine, which has a
  // camera of its own, couldn't be compared with widgets. Only two corners are converted, which is
  // enough as long as the camera doesn't turn.
  static Box OnScreen(const Object& object, Box box) {
    auto camera = Camera::Of(object);
    return {ScreenToWorld(camera->WorldToScreen(box.min)), ScreenToWorld(camera->WorldToScreen(box.max))};
  }

  // As it is seen: around it, its picture is empty.
  static Box Frame() {
    auto frame = World::Find("Frame"), window = World::Find("SymbolsMask");
    Box picture = OnScreen(*frame, frame->Get<SpriteRenderer>()->Bounds());
    Box reels = OnScreen(*window, window->place.WorldBox());
    constexpr float Drawn = 0.47f;  // of what the picture reaches out beyond the reels
    // Each edge moves from the reels towards the picture's edge by 0.47 of the way. With reels
    // from 100 to 900 in a picture from 0 to 1000, the frame reaches from 100 - 47 = 53 to 900 +
    // 47 = 947.
    return {reels.min + (picture.min - reels.min) * Drawn, reels.max + (picture.max - reels.max) * Drawn};
  }

  // Cuts the box by each Clip above the object, so that a card scrolled out of its list comes out
  // empty and covers nothing. The object's own Clip isn't asked, as the walk begins at its parent.
  static Box SeenBox(const Object& object) {
    Box box = object.place.WorldBox();
    for (auto each = object.Parent(); each; each = each->Parent())
      if (auto clip = each->Get<Clip>()) box = box.Intersect(each->place.WorldBox());
    return box;
  }

  // As a machine's own signs do, which crown it; but no notice.
  static bool MayLieOnFrame(const Object& object) {
    // The whole path is searched, so what lies inside a notice counts as part of it, even within
    // the machine.
    return object.GetInParents<Slot>() && Aim::PathOf(object).find("/Notice") == std::string::npos;
  }

  // Looks at images only; a text or a SpriteRenderer over the frame has to be checked by the test
  // itself.
  void ExpectFreeFrame(const std::string& when) {
    const Box frame = Frame().Grow(-3);  // a touch that nobody sees
    for (auto& image : World::FindAll<Image>()) {
      auto& object = image->GetObject();
      // Passed over are glows, which add light and hide nothing, images with neither sprite nor
      // plain colour, hidden ones, and what belongs to the machine.
      if (image->additive || (!image->sprite && !image->plain) || !::Shows(*image) || MayLieOnFrame(object)) continue;
      Box covered = SeenBox(object).Intersect(frame);
      EXPECT_TRUE(covered.IsEmpty()) << when << ", " << Aim::PathOf(object) << " covers " << covered.Width() << " x "
                                     << covered.Height() << " of the frame of " << machine;
    }
  }
};

class BusyMachinesOnEachScreen : public BusyMachines, public testing::WithParamInterface<Vec2> {
 protected:
  // On the page that some machines have for it.
  void ChooseBet() {
    // An empty firstTap means that the machine has no such page. For the others this waits until
    // the page is there, so call it only where one is due: after entering and after a change of
    // bet.
    auto& first = MachineGuide::Of(machine).firstTap;
    if (first.empty()) return;
    PlayUntil("its page, which may come after news", [&] { return game.Shows(first); });
    Tap(first);
  }

  // As in a session that has just begun.
  void ChangeBet(const std::string& button) {
    // The flag is static and outlives a visit, so without this line a later machine would start
    // from what an earlier one left behind.
    SessionParams::IsMaxBetPopupShown = false;
    Tap(button);
    ChooseBet();
    Run(1);
    Look(fmt::format("{}-{}", machine, button));
    ExpectFreeFrame(button);
  }
};

TEST_P(BusyMachinesOnEachScreen, KeepTheirControlsAndTheirFrameFree) {
  // The size is set before the start, so that the game is laid out for it from its first frame.
  Screen::SetSize(GetParam());
  Start({.player = desk::PlayerKind::Veteran});
  for (const auto& rules : desk::slots::Machine::All()) {
    machine = rules->about.id;
    ClearScreen();
    Enter();
    ChooseBet();
    Run(5);  // for the widgets that open by themselves
    // What came up during that wait would otherwise lie over the controls and fail the checks
    // below.
    ClearScreen();
    Look(std::to_string(machine));
    ExpectFreeControls();
    ExpectFreeFrame("at rest");
    ChangeBet("MaxBet");
    ChangeBet("BetDecrease");
    SideButtonsManager::Instance->OpenTournamentPanel();
    Tap("_togglePanelButton");
    Run(1);
    Look(std::to_string(machine) + "-panel");
    // With the panel only the controls are checked, not the frame.
    ExpectFreeControls();
    LeaveMachine();
  }
  ClearScreen();
}

TEST_P(BusyMachinesOnEachScreen, ShowBillionsInLargeLettersWhileNothingElseTakesTheirRoom) {
  Screen::SetSize(GetParam());
  Start();
  for (const auto& rules : desk::slots::Machine::All()) {
    if (rules->about.jackpot == desk::slots::JackpotKind::None) continue;
    EnterMachine(machine = rules->about.id);
    ChooseBet();
    Run(1);
    for (auto& meter : World::FindAll<JackpotMeter>())
      for (auto& sum : meter->GetJackpotAmountTexts()) {
        if (!sum || !sum->IsActiveAndEnabled()) continue;
        // Ten wide digits and three commas: a sum that has to shrink its letters if its sign is
        // too narrow.
        sum->Set("8,888,888,888");
        std::string place = fmt::format("{} of {}", Aim::PathOf(sum->GetObject()), machine);
        WaitUntil("large letters in " + place, [&] { return LettersOf(*sum) >= 44; });  // a late sign still comes up
        // The label is looked for beside the sum, under the same parent. Signs without one are
        // passed over.
        if (auto name = sum->GetObject().Parent()->Find("kind"))
          EXPECT_GE(LettersOf(*name->Get<Text>()), 28) << Aim::PathOf(*name) << " of " << machine;
      }
    LeaveMachine();
  }
}

// The shapes are 16:9, 20:9, 16:10 and 4:3. The sizes become part of the tests' names, where
// GoogleTest allows no dot, so they must be whole numbers.
INSTANTIATE_TEST_SUITE_P(, BusyMachinesOnEachScreen,
                         testing::Values(Vec2{1280, 720}, Vec2{1600, 720}, Vec2{1152, 720}, Vec2{1024, 768}),
                         [](const auto& screen) { return fmt::format("{}x{}", screen.param.x, screen.param.y); });

TEST_F(BusyMachines, HintsWidgetsAndTheRapidSaleKeepOffTheFrame) {
  Start({.player = desk::PlayerKind::Veteran, .switches = {"squads", "rapid sale"}});
  ClearScreen();
  machine = 1101;
  Enter();
  ClearScreen();
  TapUntil("minBgImage", [&] { return game.Shows("saleDynamicBtn"); });  // by now it may have shrunk
  Tap("XPButton");
  for (int page = 0; page < 6; ++page) {
    if (PopupManager::CheckForExitingPopupsCount() > 0) ClearScreen();  // late news
    // Pages 0, 2 and 4 tap MaxBet, the others BetDecrease, so the bet goes up and down rather than
    // being raised again when it is already at its top.
    Tap(page % 2 ? "BetDecrease" : "MaxBet");
    Run(1);
    Look("widgets");
    ExpectFreeFrame("with widgets");
    // Run(1) stands in the loop's step, so it follows each tap, the last one too, and the next
    // page begins at rest.
    for (int step = 0; step < 3; ++step, Run(1)) Tap("ArrowButton");
  }
  Tap("_togglePanelButton");
  EXPECT_TRUE(game.Shows("Title")) << "which gets its place back by itself";
  Tap("MaxBet");
  Run(1.2);
  Look("small");
  ExpectFreeFrame("with a small sale");
}

TEST_F(BusyMachines, FillALongPhoneWithSpinInItsCorner) {
  Screen::SetSize({1600, 720});
  Start(Veteran({"rapid sale", "slot room", "pets"}));
  EnterMachine(machine = 1119);  // jackpots crown it
  WaitFor("saleDynamicBtn");
  Tap("closeRapidSale");
  Tap("BetDecrease");
  Run(1);
  Look("long");
  ExpectFreeControls();
  ExpectFreeFrame("with a small sale");
  // Called directly, as playing up to a new level would take an unknown number of spins.
  header::instance->ShowLevelUp();
  Run(1.6);
  Look("level");
  ExpectFreeFrame("with a new level");
  EXPECT_FALSE(::Shows(*World::Find("grandAmount")->Get<Text>())) << "under the banner";
  auto window = World::Find("SymbolsMask");
  // The window's width times its camera's scale gives pixels. On this screen the reels must be
  // wider than 0.57 * 1600 = 912, and the button below must reach beyond 0.95 * 1600 = 1520.
  EXPECT_GT(window->place.WorldBox().Width() * Camera::Of(*window)->View().xAxis.x / Screen::Size().x, 0.57f);
  EXPECT_GT(WorldToScreen(World::Find("SpinBtn")->place.WorldBox().max).x / Screen::Size().x, 0.95f);
}

TEST_F(BusyMachines, OnATabletTheCountOfFreeSpinsKeepsOffTheFrame) {
  Screen::SetSize({1024, 768});
  StartAt(1101);
  Spin("free spins");
  // The count may already show behind a pop-up, so both are awaited.
  PlayUntil("their count", [this] { return game.Shows("FreeSpinsTooltipText") && NamesOfPopups().empty(); });
  Run(1);
  Look("count");
  EXPECT_LT(World::Find("FreeSpinsTooltip")->place.WorldBox().max.y, World::Find("bar")->place.WorldBox().max.y)
      << "over the frame, which ends right above the bar";
  PlayToTheEnd();
  EXPECT_FALSE(game.Shows("FreeSpinsTooltipText"));
}

TEST_F(BusyMachines, OnATabletTheRapidSaleStandsBetweenTheSeatsAndTheWidgets) {
  Screen::SetSize({1024, 768});
  Start(Veteran({"rapid sale", "slot room"}));
  EnterMachine(machine = 1162);  // where the title is high above its jackpot
  WaitFor("saleDynamicBtn");
  Run(1);
  Look("full");
  EXPECT_FALSE(game.Shows("Title")) << "under the sale";
  auto boxOf = [](const char* name) { return World::Find(name)->place.WorldBox(); };
  WaitUntil("the sale to stand beside the seats, which swell as somebody sits down",
            [=] { return boxOf("maxBgImage").max.x < boxOf("seat1").min.x; });
  // Converted to pixels first, since the limit of 233 is a place on the screen and not in the
  // world.
  EXPECT_GT(WorldToScreen(boxOf("closeRapidSale").min).x, 233) << "where widgets end";
  Tap("closeRapidSale");
  Run(1);
  EXPECT_TRUE(game.Shows("Title"));
}

// From a phone that has unfolded to 16:10 and beyond.
TEST_F(BusyMachines, OnEveryTabletSeatsCoverNoJackpotAndTheFigureEndsBehindTheBar) {
  Start(Veteran({"slot room"}));
  EnterMachine(machine = 1144);  // with five jackpots
  WaitFor("seat4/_nameLabel");
  auto boxOf = [](const char* name) { return World::Find(name)->place.WorldBox(); };
  // At a height of 720 these go from about 1.26:1 to 1.69:1. The machine stays open while the size
  // changes, so its layout has to follow without a new visit.
  for (float width : {904, 960, 1080, 1152, 1217}) {
    Screen::SetSize({width, 720});
    Run(1.5);
    Look(fmt::format("{}", width));
    for (const char* jackpot : {"any5", "any6", "any7", "any8", "any9"})
      for (const char* seat : {"seat1", "seat2", "seat3", "seat4"})
        EXPECT_TRUE(OnScreen(*World::Find(jackpot), boxOf(jackpot)).Intersect(boxOf(seat)).IsEmpty())
            << seat << " covers " << jackpot << " at " << width;
    auto figure = World::Find("Companion");
    // Heights grow upwards: the figure's lower edge must lie below the bar's upper one, or it
    // would end in mid-air.
    EXPECT_LT(OnScreen(*figure, figure->Get<SpriteRenderer>()->Bounds()).min.y,
              World::Find("infoButton")->Parent()->Find("bar")->place.WorldBox().max.y)
        << width;
  }
}

TEST_F(BusyMachines, WhatFreeSpinsCollectStaysInSightOnEveryScreen) {
  Start(Veteran({"slot room"}));
  for (auto [id, scatter] : {std::pair{1156, "firstLamp"}, {1159, "ScatterIcon(Clone)"}}) {
    EnterMachine(machine = id);
    Spin("free spins");
    // The copy called name is needed because a lambda could not capture a structured binding
    // before C++20.
    PlayUntil("a scatter in their bar", [&, name = scatter] { return game.Shows(name); });
    // The delay has to outlast the loop over the screens: 1.5 and seven times 0.5 make 5, within
    // the 9. More screens or longer waits need a longer delay.
    server.Misbehave("slot/spin_bonus_selector_reel", desk::Fault::Delay(9));  // it stays as it is
    Run(1.5);
    auto bar = World::Find("ScatterAccumulationBar"), figure = World::Find("Companion");
    for (Vec2 screen : {Vec2{904, 720}, {1024, 768}, {1152, 720}, {1232, 720}, {1280, 720}, {1024, 600}, {1600, 720}}) {
      Screen::SetSize(screen);
      Run(0.5);
      const std::string when = fmt::format("{} at {}x{}", id, screen.x, screen.y);
      Look(when);
      const Box seen = OnScreen(*bar, bar->place.WorldBox());
      auto piece = World::Find(scatter);
      // Only the middle of the piece has to lie in the bar; its edges may reach out.
      EXPECT_TRUE(seen.Contains(OnScreen(*piece, piece->place.WorldBox()).Center())) << when;
      EXPECT_LT(WorldToScreen(seen.max).x, screen.x) << when;
      EXPECT_TRUE(seen.Intersect(Frame()).IsEmpty()) << when;
      for (const char* other : {"SideButtonsContainer", "seat1", "seat4"})
        EXPECT_TRUE(seen.Intersect(World::Find(other)->place.WorldBox()).IsEmpty()) << other << " covers it, " << when;
      const Box body = OnScreen(*figure, figure->Get<SpriteRenderer>()->Bounds());
      // Holds both ways: the figure must be hidden where the bar would touch it, and must be shown
      // where it wouldn't.
      EXPECT_EQ(game.Shows("Companion"), seen.Intersect(body).IsEmpty()) << "it hides the figure of " << when;
    }
    // Ends the delay before the remaining free spins are played.
    server.Behave();
    PlayToTheEnd();
    EXPECT_TRUE(game.Shows("Companion")) << id;
    LeaveMachine();
  }
}

TEST_F(BusyMachines, ASideButtonsCardStandsBesideItWhereverThereIsRoom) {
  Start(Veteran({"slot hunt"}));
  EnterMachine(machine = 1101);
  for (Vec2 screen : {Vec2{1116, 720}, {1152, 720}, {1280, 720}, {1600, 720}}) {
    Screen::SetSize(screen);
    Tap("BetDecrease");
    WaitFor("_slotHuntWidget");
    Run(1);
    Look(fmt::format("{}", screen.x));
    // Looked up under the card's own parent, as a search of the whole world for so common a name
    // could find another button.
    auto card = World::Find("_slotHuntWidget"), button = card->Parent()->Find("Button");
    EXPECT_TRUE(card->place.WorldBox().Intersect(button->place.WorldBox()).IsEmpty()) << screen.x;
    ExpectFreeFrame(fmt::format("at {}", screen.x));
  }
}

TEST_F(BusyMachines, OnATabletTheNameStandsBesideThePetsCard) {
  Screen::SetSize({1024, 768});
  Start(Veteran({"pets"}));
  EnterMachine(machine = 1101);
  Tap("_togglePanelButton");
  Run(1);
  Look("card");
  auto name = World::Find("Title"), card = World::Find("_petsRoomController");
  EXPECT_TRUE(game.Shows("Title"));
  EXPECT_LT(OnScreen(*name, name->Get<SpriteRenderer>()->Bounds()).max.x, card->place.WorldBox().min.x);
}

TEST_F(BusyMachines, TheRapidSaleGivesWayToTheSignsAndTheWheelOfABonus) {
  Start(Veteran({"rapid sale"}));
  // The size isn't set here, so the test follows the one it is run with: 1280x720 gives 1.78, a
  // phone, and 1024x768 gives 1.33, a tablet, where the sale needn't go.
  bool isPhone = Screen::Aspect() >= 1.5f;  // a tablet has room for both
  for (auto [id, feature] : {std::pair{1138, "bonus"}, {1158, "bonus"}, {1164, "royal match"}}) {
    EnterMachine(machine = id);
    WaitFor("saleDynamicBtn");
    Spin(feature);
    if (isPhone) PlayUntil("the sale to give way", [this] { return !game.Shows("saleDynamicBtn"); });
    Look("feature");
    PlayToTheEnd();
    EXPECT_TRUE(game.Shows("saleDynamicBtn")) << id;
    LeaveMachine();
  }
}

TEST_F(BusyMachines, TheSmallSaleGivesWayToWhatFreeSpinsCollect) {
  Screen::SetSize({1280, 720});  // a tablet has room for both
  StartAt(1156, Veteran({"rapid sale"}));
  WaitFor("saleDynamicBtn");
  Tap("closeRapidSale");
  WaitFor("minBgImage");
  Spin("free spins");
  PlayUntil("their bar", [this] { return game.Shows("ScatterAccumulationBar"); });
  Run(1);
  Look("bar");
  EXPECT_FALSE(game.Shows("minBgImage"));
  // The sale has to be back as soon as the bar is gone, while free spins are still being played,
  // and not just at their end.
  PlayUntil("the next free spin", [this] { return !World::Find("ScatterAccumulationBar"); });
  EXPECT_TRUE(game.Shows("minBgImage"));
  PlayToTheEnd();
}

}  // namespace

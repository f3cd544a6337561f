// The machines among all the widgets that a veteran brings along.
#include "desk/game/slots/Machine.h"
#include "engine/drawing/Graphic.h"
#include "engine/scene/Canvas.h"
#include "engine/widgets/Input.h"
#include "journeys/machines/MachineJourney.h"
#include "player/buttons/SideButtonsManager.h"
#include "ui/PopupManager.h"

namespace {

const std::set<std::string> Balloons{
    "box", "maxBgImage", "minBgImage", "XPTooltip", "MaxBetSagaHint", "MaxBetTooltip", "NewStampsBetIndicator"};

class BusyMachines : public MachineJourney {
 protected:
  void ClearScreen() {
    auto isPopupUp = [] { return PopupManager::CheckForExitingPopupsCount() > 0; };
    for (int round = 0; round < 30 && game.RunUntil(isPopupUp, 8); ++round) {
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
      ClearScreen();
      EnterMachine(machine);
    }
  }

  void ExpectFreeControls() {
    for (const char* name : {"infoButton", "FastButton", "BetDecrease", "BetIncrease", "MaxBet", "SpinBtn"}) {
      auto control = World::Find(name);
      EXPECT_EQ(Input::ObjectAt(game.ScreenPlaceOf(*control)), control) << name << " of " << machine;
    }
  }

  // The window's margin holds no symbol.
  static void ExpectFreeReels() {
    constexpr float Margin = 24;
    auto window = World::Find("SymbolsMask");
    auto seen = [&](Vec2 corner) { return ScreenToWorld(Camera::Of(*window)->WorldToScreen(corner)); };
    Box reels{seen(window->place.WorldBox().min), seen(window->place.WorldBox().max)};
    for (auto& image : World::FindAll<Image>()) {
      auto& object = image->GetObject();
      if (!Balloons.contains(object.name)) continue;
      auto box = object.place.WorldBox();
      EXPECT_TRUE(box.max.x < reels.min.x + Margin || box.min.x > reels.max.x - Margin ||
                  box.min.y > reels.max.y - Margin || box.max.y < reels.min.y + Margin)
          << object.Parent()->name << '/' << object.name << " ends at " << box.max.x << ", the reels begin at "
          << reels.min.x;
    }
  }
};

TEST_F(BusyMachines, KeepTheirControlsFree) {
  Start({.player = desk::PlayerKind::Veteran});
  for (const auto& rules : desk::slots::Machine::All()) {
    machine = rules->about.id;
    ClearScreen();
    Enter();
    if (auto& first = MachineGuide::Of(machine).firstTap; !first.empty()) Tap(first);
    Run(5);  // for the widgets that open by themselves
    ClearScreen();
    Look(std::to_string(machine));
    ExpectFreeControls();
    SideButtonsManager::Instance->OpenTournamentPanel();
    Tap("_togglePanelButton");
    Run(1);
    Look(std::to_string(machine) + "-panel");
    ExpectFreeControls();
    LeaveMachine();
  }
  ClearScreen();
}

TEST_F(BusyMachines, HintsWidgetsAndTheRapidSaleKeepOffTheReels) {
  Start({.player = desk::PlayerKind::Veteran, .switches = {"squads", "rapid sale"}});
  ClearScreen();
  EnterMachine(machine = 1101);
  ClearScreen();
  WaitFor("saleDynamicBtn");
  Tap("XPButton");
  for (int page = 0; page < 6; ++page) {
    Tap(page % 2 ? "BetDecrease" : "MaxBet");
    Run(1);
    Look("widgets");
    ExpectFreeReels();
    for (int step = 0; step < 3; ++step, Run(1)) Tap("ArrowButton");
  }
  Tap("_togglePanelButton");
  Tap("closeRapidSale");
  Tap("MaxBet");
  Run(1.2);
  Look("small");
  ExpectFreeReels();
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
  ExpectFreeReels();
  auto window = World::Find("SymbolsMask");
  EXPECT_GT(window->place.WorldBox().Width() * Camera::Of(*window)->View().xAxis.x / Screen::Size().x, 0.58f);
  EXPECT_GT(WorldToScreen(World::Find("SpinBtn")->place.WorldBox().max).x / Screen::Size().x, 0.95f);
}

TEST_F(BusyMachines, OnATabletTheCountOfFreeSpinsKeepsOffTheFrame) {
  Screen::SetSize({1024, 768});
  StartAt(1101);
  Spin("free spins");
  PlayUntil("their count", [this] { return game.Shows("FreeSpinsTooltipText") && NamesOfPopups().empty(); });
  Run(1);
  Look("count");
  EXPECT_LT(World::Find("FreeSpinsTooltip")->place.WorldBox().max.y, World::Find("bar")->place.WorldBox().max.y)
      << "over the frame, which ends right above the bar";
  PlayToTheEnd();
  EXPECT_FALSE(game.Shows("FreeSpinsTooltipText"));
}

TEST_F(BusyMachines, TheRapidSaleGivesWayToTheSignsAndTheWheelOfABonus) {
  Start(Veteran({"rapid sale"}));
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

}  // namespace

// All features at once, as ./play has them: what comes up unasked, and a new player's first quarter of an hour.
#include "desk/game/slots/Levels.h"
#include "desk/game/slots/Machine.h"
#include "engine/content/ContentFolder.h"
#include "engine/platform/Device.h"
#include "engine/widgets/Input.h"
#include "features/pets/PetsService.h"
#include "journeys/machines/MachineJourney.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/GameState.h"
#include "records/PlayState.h"
#include "records/User.h"
#include "slots/engine/Slot.h"
#include "slots/tiles/LobbyStage.h"
#include "ui/PopupManager.h"

namespace {

using desk::At;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::IsSupersetOf;
using Names = std::vector<std::string>;

constexpr double SecondsToRead = 2;

// A player who reads each pop-up, takes what is free and closes the rest.
class Together : public MachineJourney {
 protected:
  Together() {
    PopupManager::OnPopupDataCreated.Add([this](PopupBase& popup) {
      std::cout << int(Clock::Steady()) << " L" << desk::LevelOf(Player()) << " " << popup.GetObject().name << testing::PrintToString(NamesOfPopups()) << std::endl; //DEBUG
      _met.push_back(popup.popupName);
      _nextTap = Clock::Steady() + SecondsToRead;
    });
  }

  Names Met() { return std::exchange(_met, {}); }  // since it was last asked
  static bool IsPopupUp() { return PopupManager::CheckForExitingPopupsCount() > 0; }

  void Watch(double seconds) {
    for (double end = Clock::Steady() + seconds; Clock::Steady() < end; Run(0.25))
      if (Clock::Steady() >= _nextTap) AnswerPopup();
  }
  void WatchUntil(const std::string& what, const std::function<bool()>& condition, double seconds = 120) {
    for (double end = Clock::Steady() + seconds; !condition() && Clock::Steady() < end;) Watch(0.25);
    WaitUntil(what, condition, 0);
  }
  void Settle() {
    double busyAt = Clock::Steady();
    WatchUntil("peace", [&] {
      if (IsPopupUp() || (Slot::instance && !IsAtRest())) busyAt = Clock::Steady();
      return Clock::Steady() - busyAt > 4;
    }, 300);
  }

  void AutoSpinUntil(const std::string& what, const std::function<bool()>& condition, double seconds) {
    WatchUntil(what, [&] {
      if (condition()) return true;
      if (IsAtRest() && Slot::instance->SpinMode == SlotSpinMode::none) HoldSpinButton();
      return false;
    }, seconds);
    if (Slot::instance) Slot::instance->SpinMode = SlotSpinMode::none;
    Settle();
  }
  void GoTo(int id) {
    if (Slot::instance) LeaveMachine();
    Settle();
    Look("lobby");
    EnterMachine(machine = id);
    Settle();
    Look("machine");
  }

 private:
  void HoldSpinButton() {
    Vec2 button = game.ScreenPlaceOf(*World::Find("SpinBtn"));
    Input::Press(0, button);
    Run(1.1);
    Input::Release(0, button);
  }

  static int Appeal(const Button& button) {
    static const Names words{"skip", "collect", "claim", "accept", "spin", "close", "exit", "later"};
    std::string name = SmallLetters(button.Name());
    return static_cast<int>(words.end() - std::ranges::find_if(words, [&](auto& word) { return name.find(word) != name.npos; }));
  }

  // What has been tapped in vain loses its appeal.
  void AnswerPopup() {
    Ref<Button> best;
    auto appeal = [&](const Ref<Button>& button) { return Appeal(*button) - 4 * std::ranges::count(_tapped, button); };
    for (auto& button : World::FindAll<Button>()) {
      auto popup = button->GetObject().GetInParents<PopupBase>();
      if (!popup || popup->popupName.empty() || !button->IsInteractable()) continue;
      auto hit = Input::ObjectAt(game.ScreenPlaceOf(button->GetObject()));
      if (hit && hit->GetInParents<Button>() == button && (!best || appeal(button) > appeal(best))) best = button;
    }
    if (!best) return;
    std::cout << "      tap " << best->Name() << std::endl; //DEBUG
    _tapped.push_back(best);
    game.TapAt(game.ScreenPlaceOf(best->GetObject()));
    _nextTap = Clock::Steady() + SecondsToRead;
  }

  Names _met;
  std::vector<Ref<Button>> _tapped;
  double _nextTap = 0;
};

TEST_F(Together, AVeteranIsNotFlooded) {
  Start({.player = desk::PlayerKind::Veteran});
  Look("arrived");
  Settle();
  EXPECT_THAT(Met(), ElementsAre());
  Look("lobby");
  for (int step = 0; step < 3; ++step) {
    for (int i = 0; i < 3; ++i) {
      Tap("ArrowButton");
      Run(0.4);
    }
    LobbyStage::Instance->GetSlotsScrollRect()->SetHorizontal(step * 0.45f + 0.1f);
    Run(0.5);
    Look("scrolled");
  }
  for (int visit = 0; visit < 6; ++visit) {
    GoTo(1101);
    std::cout << "visit\n"; //DEBUG
  }
  AutoSpinUntil("five minutes", [end = Clock::Steady() + 300] { return Clock::Steady() > end; }, 310);
  LeaveMachine();
  Settle();
  std::cout << "again\n"; //DEBUG
  TakeBreak(601);
  WaitForLobby();
  Settle();
}

TEST_F(Together, AllPrizesOfOneSpinArrive) {
  Start({.player = desk::PlayerKind::Veteran});
  GoTo(1101);
  Met();
  At(Player()["album"], "spins") = 13;
  At(Player()["lounge"], "staked") = 1'000'000'000'000'000;
  At(Player()["pets"], "spins") = 23 * 31 * 17 - 1;  // a cookie, a juice and the perk
  At(Player()["squads"], "spins") = 9;
  for (auto [feature, list] : {std::pair{"league", "tasks"}, {"season", "daily"}})
    At(At(Player()[feature], list).MakeList().at(0), "numLeft") = 1;
  Player()["keysNext"] = 2;
  Player()["huntItemsNext"] = 3;
  Player()["spinsWithoutChest"] = 100;
  Player()["experience"] = 1'000'000'000'000'000;
  Spin("big win");
  for (int i = 0; i < 12; ++i) {Watch(2); Look("prizes");}
  Settle();
  Look("after");
  EXPECT_THAT(Met(), ElementsAre());
  EXPECT_EQ(GameState::user->level->levelNumber, desk::Casino::VeteranLevel + 1);
  EXPECT_EQ(Vora::Pets::Service().Cookies, Player()["pets"]["cookies"].Int());
  EXPECT_EQ(Vora::Pets::Service().Juice, Player()["pets"]["juice"].Int());
  EXPECT_EQ(game.Read("MissionsRoyaleNotificationText"), "1");
  EXPECT_EQ(game.Read("miniGameWidgetSlotWithoutChallenges/NotificationParent/NotificationText"),
            std::to_string(Player()["keyGame"]["keys"].Int()));
}

TEST_F(Together, ANewPlayersFirstQuarterOfAnHour) {
  Start({.player = desk::PlayerKind::New});
  double begun = Clock::Steady();
  auto minute = [=](int minutes) { return [=] { return Clock::Steady() > begun + 60 * minutes; }; };
  WatchUntil("the tutorial", [] { return PlayState::isTutorialRunning; });
  while (PlayState::isTutorialRunning) {
    Tap("SpinBtn");
    Settle();
  }
  for (int minutes : {4, 8, 12}) {
    AutoSpinUntil("it is time for another machine", minute(minutes), 300);
    Look("played");
    auto isOpen = [&](auto& each) { return each->about.unlockLevel <= desk::LevelOf(Player()); };
    const desk::slots::Machine* newest = nullptr;
    for (auto& each : desk::slots::Machine::All())
      if (isOpen(each) && (!newest || each->about.unlockLevel > newest->about.unlockLevel)) newest = &*each;
    GoTo(newest->about.id);
    std::cout << "machine " << machine << " coins " << desk::Coins(Player()) << " spins " << server.Asked("slot/spin").size() << std::endl; //DEBUG
  }
  AutoSpinUntil("a quarter of an hour", minute(15), 300);
}

TEST_F(Together, OnIosASpinIsPaidAndCoinsAreBought) {
  Device::platform = Platform::Ios;
  Start({.player = desk::PlayerKind::Veteran});
  GoTo(1101);
  Spin("win");
  Settle();
  auto before = desk::Coins(Player());
  Tap("CoinStoreButton");
  Tap("buyCoins 0/buyButton");
  WaitFor("collect");
  Settle();
  EXPECT_GT(desk::Coins(Player()), before);
}

}  // namespace

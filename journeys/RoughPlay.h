// A player who does anything at any time, and must always find back to the lobby and to the server's balance. What they
// do is for the tests to say: see RoughPlayTest.cpp and PromiseStormTest.cpp.
#pragma once

#include "core/StartState.h"
#include "desk/game/Openings.h"
#include "desk/game/Prizes.h"
#include "desk/game/Store.h"
#include "desk/game/slots/Dealer.h"
#include "desk/game/slots/Levels.h"
#include "desk/game/slots/Machine.h"
#include "engine/drawing/Renderer.h"
#include "engine/platform/Device.h"
#include "engine/platform/OutsideServices.h"
#include "journeys/Journey.h"
#include "journeys/RandomHand.h"
#include "network/SocketEvents.h"
#include "network/socketProvidor.h"
#include "player/balance/header.h"
#include "records/PlayState.h"
#include "records/ShownScene.h"
#include "shell/scenes/VoraSceneManager.h"
#include "slots/engine/Slot.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "slots/tiles/LobbySlotIcons.h"
#include "slots/tiles/LobbyStage.h"
#include "ui/PopupManager.h"

namespace rough {

using desk::Fault;

inline constexpr int StepsOfRound = 150, StepsInHaste = 250, RoundsBetweenCounts = 10;
inline constexpr int LevelWithAllServices = desk::OpensAt("endless sale");
inline constexpr int StepsPerLook = 3, LooksAtDeadButton = 4;  // a look at all buttons costs as much as a step
inline constexpr double LongFrame = 0.1, SecondsToFindBack = 900, BreakThatLogsInAgain = 601;

// An unset or empty setting gives the usual number; std::stoi throws on one that does not begin
// with a number.
inline int NumberSetting(const char* name, int usual) {
  return Journey::Setting(name).empty() ? usual : std::stoi(Journey::Setting(name));
}

// Splits at the commas: "a,b,a" gives a and b, and no setting gives an empty set.
inline std::set<std::string> ChosenSwitches() {
  std::set<std::string> switches;
  std::istringstream list(Journey::Setting("ROUGH_SWITCHES"));
  for (std::string each; std::getline(list, each, ',');) switches.insert(each);
  return switches;
}

// What the game logs as an error when a player merely thinks again, when a break outlasts a question or a lounge
// that is being entered or ends a download (why any other has failed is logged as well), when a new login or
// another answer overtakes a question, or when the last free spins end before the package of their summary is there:
// the machine's own one shows then.
inline bool IsUsual(const std::string& error) {
  return std::ranges::any_of(
      std::array{"for restore", "Purchase Failed for product", "User Canceled", "Failed viewing ad",
                 "Error downloading slot", "Request Time Out", "was removed without the timer", "0-error",
                 "get slots data for lounge", "finding mission to replace data", "This mission can't be replaced",
                 "Missed Message handling on Trick", "Generic FreeSpins Summary"},
      [&](const char* text) { return error.find(text) != error.npos; });
}

// Of the events that outlive a login.
inline int CountListeners() {
  // Counts only the listeners that are still alive, summed over the events it is given.
  auto count = [](const auto&... events) {
    return (std::ranges::count_if(events.Listeners(), [](auto& each) { return bool(each); }) + ...);
  };
  auto sum = count(StartState::OnUserReLogin, ShownScene::MovedScene, header::VoraCoinsValueChanged, header::OnFilled,
                   header::OnLevelUp, header::OnOutOfCoins, Slot::OnSuppliedResults, PopupManager::OnPopupSlotsEnd);
  for (auto& events : {socketAPI::Replies, socketAPI::Pushes()})
    for (auto& event : events) sum += count(socketProvidor::socketDelegate(event.slot));
  return static_cast<int>(sum);
}

// Who plays, and whether the line is spoiled. GoogleTest finds PrintTo by its argument's type and
// shows the name instead of the bytes.
struct Evening {
  const char* name;
  desk::PlayerKind player;
  bool isLineBad;
  friend void PrintTo(const Evening& evening, std::ostream* out) { *out << evening.name; }
};

// PlayRound takes random steps, mends the line, finds the way home and compares balances;
// CheckGrowth counts what is alive after a new login. Faults come from the log hook as well as
// from these checks and end up in Report, which fails the test but lets it go on.
class RoughPlay : public Journey, public testing::WithParamInterface<Evening> {
 protected:
  RoughPlay() {
    Random::Seed(seed);
    _logHook = Console::AddHook([this](const std::string& text, const std::string&, LogLevel level) {
      bool isFault = level == LogLevel::Exception || level == LogLevel::Assert;
      // Exceptions and failed asserts count on any line; errors only while areErrorsUsual is false
      // and the text is not a usual one.
      if (isFault || (level == LogLevel::Error && !areErrorsUsual && !IsUsual(text))) Report(text);
      for (const char* secret : {"token-", "desk-receipt"})
        if (text.find(secret) != text.npos) Report("A secret in the log: " + text);
    });
    Provoke("");  // they are reported above, with their step
    mayLosePushes = true;
  }
  ~RoughPlay() override {
    // The hook holds this, so it must go before the members do.
    Console::RemoveHook(_logHook);
    fmt::print("Reached {} machines and {} kinds of pop-ups; {}, {} MB\n", _machinesSeen.size(), _popupsSeen.size(),
               testing::PrintToString(_lastCounts), Device::UsedMemory() / 1'000'000);
  }

  void PlayRound() {
    if (GetParam().isLineBad) SpoilLine();
    for (int i = 0; i < StepsOfRound; ++i, ++step) Step();
    // The line, the shop and the adverts are mended before the way back, for a balance can settle
    // only with a desk that answers. When FindBack fails, it has already reported that and logged
    // in again, so the balance is left alone.
    server.Behave();
    SetDeskPurchases(DeskPurchase::Pay);
    SetDeskAdverts(DeskAdvert::Play);
    if (FindBack()) CheckBalance();
  }

  // Right after a new login, all that lives is the lobby and the services, however long the evening was.
  void CheckGrowth() {
    LogInAgain();
    game.Run(30, LongFrame);
    CheckLeftOvers();
    std::map<std::string, int> counts{{"objects", World::CountObjects()},
                                      {"jobs", Jobs::Count()},
                                      {"tweens", Tweens::Count()},
                                      {"routines", Routines::Count()},
                                      {"textures", Renderer::CountTextures()},
                                      {"listeners", CountListeners()}};
    Console::Log("The count: {}, {} MB", testing::PrintToString(counts), Device::UsedMemory() / 1'000'000);
    _lastCounts = counts;
    // A newcomer's levels start services, until there are as many as a veteran has.
    int level = std::min(desk::LevelOf(Player()), LevelWithAllServices);
    // Counts are compared only at one level: when it has risen, the first ones are thrown away.
    // From LevelWithAllServices on, all levels count as one.
    if (std::exchange(_levelOfFirstCounts, level) != level) _firstCounts.clear();
    // emplace keeps a count that is there already, so the comparison is with the first one and
    // slow growth adds up. The limit leaves room for chance: a first count of 100 allows 220, and
    // 221 is reported.
    for (auto& [what, count] : counts)
      if (int first = _firstCounts.emplace(what, count).first->second; count > 2 * first + 20)
        Report(fmt::format("The {} grow", what), fmt::format("from {} to {}", first, count));
    FindBack();  // a letter may have come
  }

  bool areErrorsUsual = GetParam().isLineBad;
  // ROUGH_SEED goes before PROMISE_SEED, and without either the seed is 1. It must be declared
  // above _hand, which is made from it.
  const int seed = NumberSetting("ROUGH_SEED", NumberSetting("PROMISE_SEED", 1));
  int step = 0;

  void SpoilLine() {
    const std::vector<Fault> faults{Fault::Delay(2),     Fault::Delay(8),     Fault::Delay(40),
                                    Fault::Refusal(500), Fault::Refusal(503), Fault::Broken(),
                                    Fault::CutOff(),     Fault::Silence(),    Fault::LostSockets()};
    auto next = [&] {
      if (_hand.Sometimes(250)) return Fault::Refusal(401);  // which leads to a new login
      return _hand.Sometimes(10) ? _hand.OneOf(faults) : Fault::None();
    };
    // Makes 600 entries for a round of 150 steps, each good for one request. About nine in ten are
    // Fault::None, which spreads the real faults out.
    for (int i = 0; i < 4 * StepsOfRound; ++i) server.Misbehave("*", next().Times(1));
  }

  void Step() {
    // The draws up to TurnScreen are independent, so one step may bring several of these events;
    // the chain after them does exactly one thing.
    if (Slot::instance) _machinesSeen.insert(Slot::instance->gameId);
    if (auto popup = PopupManager::popupGO) _popupsSeen.insert(popup->name);
    if (_hand.Sometimes(12)) WalkToMachine();
    if (_hand.Sometimes(20)) SpinForFeature();
    if (_hand.Sometimes(30)) DisturbPlatform();
    if (_hand.Sometimes(40)) SendPresent();
    if (_hand.Sometimes(40)) TurnScreen();
    if (_hand.Sometimes(150))
      TakeSomeBreak();
    else if (_hand.Sometimes(8))
      _hand.DragAnywhere();
    else if (_hand.Sometimes(15))
      _hand.TapAnywhere();
    else
      _hand.TapSomething();
    // 0.8 stands twice and so comes twice as often as each other wait. With 0.0 the next step
    // follows without a pause.
    static constexpr std::array Waits{0.0, 0.1, 0.4, 0.8, 0.8, 1.5, 3.0};
    game.Run(_hand.OneOf(Waits), LongFrame);
    LookForDeadButtons();
  }

  // Where an answer is awaited, a cover may be unseen for a moment.
  void LookForDeadButtons() {
    if (step % StepsPerLook != 0) return;
    auto dead = _hand.DeadButtons();
    // A button that this look does not find dead starts again from nothing.
    std::erase_if(_deadLooks, [&](auto& each) { return !dead.contains(each.first); });
    for (auto& name : dead) {
      // Equality, not a limit: at the fourth look, nine steps after the first, the button is
      // examined once more and perhaps reported; later looks in the same row pass over it.
      if (++_deadLooks[name] != LooksAtDeadButton) continue;
      game.Run(2, LongFrame);  // each look may have met another turning page
      if (_hand.DeadButtons().contains(name)) Report("A tap does nothing: " + name);
    }
  }

  // Drags alone seldom get to the far end of the hall.
  void WalkToMachine() { WalkTo(_hand.OneOf(desk::slots::Machine::All())->about.id); }
  void WalkTo(int machine) {
    // Tiles can be reached only from a lobby at rest; anywhere else the walk is left out.
    if (!IsHome()) return;
    auto tile = LobbySlotIcons::Instance->GetSlotIcon(machine);
    if (!tile) return;
    ScrollTo(tile->GetPlace());
    // The tile may be gone once the lobby is left, so the reference is asked again before each
    // tap.
    for (int tap = 0; tap < 2 && tile; ++tap) {  // the first may only fetch it
      game.Run(1, LongFrame);
      if (tile) _hand.TapNamed(tile->GetObject().name + "/SlotButton");
    }
  }

  static void ScrollTo(const Place& tile) {
    Place& row = LobbyStage::Instance->GetSlotsContainer()->place;
    // Moves the row by the tile's own distance from x = 0: a tile at 900 shifts it 900 to the
    // left. The height stays.
    row.SetWorldPosition(row.WorldPosition() - Vec2{tile.WorldPosition().x, 0});
  }

  void SpinForFeature() {
    Ref<Slot> slot = Slot::instance;
    // A wish makes sense only for a machine that is loaded, ready for the player's spin and not
    // inside a feature.
    if (!slot || !slot->Settings || !slot->TakesPlayersSpin() || slot->mode != SlotMode::none) return;
    auto features = desk::slots::Machine::Find(slot->gameId)->Features();
    std::ranges::replace(features, std::string("big win"), std::string("win"));  // not every bet can bring one
    desk::AskFor(Player(), _hand.OneOf(features) + "?");
    _hand.TapNamed("SpinBtn");
    game.Run(0.2, LongFrame);
    // If the tap did not spin, the wish would otherwise colour some later spin.
    Player().Forget("wishes");
  }

  void SendPresent() {
    using namespace desk;
    auto machine = _hand.OneOf(slots::Machine::All())->about.id;
    std::vector prizes{CoinsPrize(777),
                       VoucherPrize(VoucherKind::Store, 25),
                       VoucherPrize(VoucherKind::Sale, 25),
                       EnvelopePrize(3),
                       MultiXPPrize(2, 1),
                       FreeSpinsPrize(machine, 2),
                       GeniePrize(1),
                       ScratchCardPrize(),
                       ItemsPrize(CookiesGift, 2),
                       ItemsPrize(JuiceGift, 2)};
    _hand.Note("a present");
    SendPrizes(*casino, {_hand.OneOf(prizes)}, "gift");
  }

  // A phone folds open or shut, a window is drawn narrower.
  void TurnScreen() {
    static constexpr std::array Shapes{Vec2{1600, 720}, Vec2{1280, 720}, Vec2{1133, 744}, Vec2{904, 720}};
    const Vec2 shape = _hand.OneOf(Shapes);
    _hand.Note(fmt::format("a screen of {} x {}", shape.x, shape.y));
    Screen::SetSize(shape);
  }

  void DisturbPlatform() {
    auto answer = static_cast<DeskPurchase>(_hand.Sometimes(2) ? _hand.Below(3) : 0);
    SetDeskPurchases(answer);
    // On a good line only the outcome of purchases varies; late, doubled or incomplete answers,
    // failing adverts and lost sockets belong to the bad one.
    if (!GetParam().isLineBad) return;
    SetDeskPurchases(answer, {.secondsToApprove = _hand.Sometimes(3) ? 600.0 : 0.0,
                              .tellsTwice = _hand.Sometimes(3),
                              .forgetsPayload = _hand.Sometimes(3)});
    SetDeskAdverts(static_cast<DeskAdvert>(_hand.Sometimes(2) ? _hand.Below(7) : 0), _hand.Below(30));
    if (_hand.Sometimes(3)) server.DropSockets();
  }

  void TakeSomeBreak() {
    // From a short pause to more than a day: 601 seconds bring a new login, and 26 hours cross a
    // midnight.
    static constexpr std::array Breaks{5.0, 60.0, 500.0, BreakThatLogsInAgain, 4 * 3600.0, 26 * 3600.0};
    double seconds = _hand.OneOf(Breaks);
    _hand.Note(fmt::format("a break of {} s", seconds));
    TakeBreak(seconds);
  }

  static bool IsPopupUp() { return PopupManager::CheckForExitingPopupsCount() > 0; }
  static bool IsHome() {
    // A pop-up that is still queued counts as much as one that is up, because it could come over
    // the lobby at any moment.
    return ShownScene::IsLobby() && IsInLobby() && !VoraSceneManager::Instance->IsLoadingScreenActive() &&
           !IsPopupUp() && PopupManager::CheckForPopupsCount() == 0 && TakesTouches();
  }

  bool Rests() {
    // Ten looks over 5 seconds and one more at the end, since a pop-up may come some time after
    // the lobby looks free. A single bad look is enough for a no.
    for (int look = 0; look < 10; ++look) {
      if (!IsHome()) return false;
      game.Run(0.5, LongFrame);
    }
    return IsHome();
  }

  bool FindBack() {
    for (double end = Clock::Steady() + SecondsToFindBack; Clock::Steady() < end; game.Run(1.5, LongFrame)) {
      if (Rests()) return true;
      _hand.TapWayOut();
    }
    Look("stuck");
    // Written down before LogInAgain, which leaves this scene and its pop-ups behind.
    std::string where = fmt::format("{} with {}", ShownScene::currentSceneName, fmt::join(NamesOfPopups(), ", "));
    Report("No way back from " + where, fmt::format("next pop-up: {}; can be tapped: {}",
                                                    PopupManager::GetNextPopupName(), _hand.WhatCanBeTapped()));
    LogInAgain();
    return false;
  }

  void LogInAgain() {
    _hand.Note("a new login");
    TakeBreak(BreakThatLogsInAgain);
    game.Run(20, LongFrame);
    // Taps its own way home rather than call FindBack, which calls this method when it fails, so
    // that the two could go round without end.
    for (int tap = 0; tap < 200 && !Rests(); ++tap, game.Run(1.5, LongFrame)) _hand.TapWayOut();
    // Without a lobby no further check means anything, so the exception ends the test.
    if (!IsHome()) throw std::runtime_error(fmt::format("Step {}: even a new login leads to no lobby", step));
  }

  void CheckBalance() {
    auto isRight = [this] { return ShownBalance() == desk::Balance(Player()).ToText(); };
    // Coins may still be in the air or wait in a pop-up, so the game gets up to twelve times 5
    // seconds, with the way home in between.
    for (int wait = 0; wait < 12 && !isRight(); ++wait) {
      game.Run(5, LongFrame);
      FindBack();
    }
    if (isRight()) return;
    Report(fmt::format("The top bar shows {}, the server has {}", ShownBalance(), desk::Balance(Player()).ToText()));
    // Fetches the server's state anew, so that one difference is not carried into the next round.
    LogInAgain();
  }

  void CheckLeftOvers() {
    // In the last entry IsHome() is asked first, so the top bar's layer is judged only in a lobby
    // at rest.
    for (auto [what, isLeft] : {std::pair{"a machine", bool(Slot::instance)},
                                {"a quest's machine", PlayState::isInQuestSlot},
                                {"the survivor's machine", PlayState::isInSurvivorSlot},
                                {"a story", PlayState::isInStory || !PlayState::storyId.empty()},
                                {"a lounge", PlayState::isInLounge || PlayState::isInHighRollersLounge},
                                {"a raised top bar", IsHome() && header::instance->GetCurrentLayerName() != "UI"}})
      if (isLeft) Report(fmt::format("Left over from an earlier login: {}", what));
  }

  void Report(const std::string& fault, const std::string& details = {}) {
    // The first 120 letters are the key: the same fault is reported once per test, however often
    // it comes, and texts that differ only after them count as one.
    if (!_reported.insert(fault.substr(0, 120)).second) return;
    ADD_FAILURE() << fmt::format("Seed {}, step {}, in {}: {}\n  {}\n  after: {}", seed, step,
                                 ShownScene::currentSceneName, fault.substr(0, 400), details, _hand.LastDeeds());
  }

  RandomHand _hand{game, static_cast<std::uint64_t>(seed) + 1};
  std::set<int> _machinesSeen;
  std::set<std::string> _popupsSeen;

 private:
  int _logHook = 0, _levelOfFirstCounts = 0;
  std::set<std::string> _reported;
  std::map<std::string, int> _firstCounts, _lastCounts;
  std::map<std::string, int> _deadLooks;  // in a row
};

}  // namespace rough

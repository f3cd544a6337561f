/*
 * Plays the whole game against a server that answers within the same process, and gathers what
 * goes wrong on the way. The constructor hooks the log, links the server and starts the watchers;
 * Prepare then makes the casino, and Start brings the game to its lobby. Run and WaitUntil go
 * through Frame, which moves the game on and also examines small letters and new pop-ups.
 * Complaints from the log and from the looks at the screen meet in errors, while the socket
 * listeners fill arrivedEvents. TearDown judges both, after it has let the game settle.
 */
#include "journeys/Journey.h"

#include "app/Start.h"
#include "engine/basics/Random.h"
#include "engine/drawing/Renderer.h"
#include "engine/network/SocketIo.h"
#include "engine/platform/OutsideServices.h"
#include "engine/widgets/Aim.h"
#include "engine/widgets/Input.h"
#include "features/survivor/TournamentRoyalSocketProvider.h"
#include "journeys/AbsentFeatures.h"
#include "journeys/ForgottenLoops.h"
#include "journeys/Intruders.h"
#include "journeys/KeptWords.h"
#include "journeys/Pictures.h"
#include "journeys/Possessions.h"
#include "journeys/Proofreader.h"
#include "journeys/Quiet.h"
#include "journeys/TwoTunes.h"
#include "journeys/UnannouncedBets.h"
#include "journeys/UnseenWaits.h"
#include "network/SocketEvents.h"
#include "network/socketProvidor.h"
#include "player/balance/HeaderCoinBalance.h"
#include "player/balance/header.h"
#include "records/AssetBundleControllerType.h"
#include "records/User.h"
#include "records/design/MachineCatalogue.h"
#include "shell/packages/CacheManager.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "shell/scenes/VoraSceneManager.h"
#include "shell/startup/GameManager.h"
#include "slots/engine/Slot.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "slots/tiles/LobbySlotIcons.h"
#include "slots/tiles/LobbyStage.h"
#include "ui/PopupManager.h"

using testing::IsEmpty;

namespace {

constexpr double SecondsUntilPopupRests = 0.9;
constexpr double LongBreak = 600;  // the game logs in anew
constexpr double SecondsBeforeNextTap = 5;
// Counts as an error at whatever level it is logged: see the hook in the constructor.
constexpr const char* MissingSound = "GameSounds: No sound is called";
constexpr float MostDrift = 1;  // in a frame, of what a finger can aim at

// The names of the events that have reached the game, and that it can read.
std::set<std::string> arrivedEvents;

void NoteArrival(SocketIo& socket, const std::string& name) {
  socket.On(name, [name](const SocketMessage&) { arrivedEvents.insert(name); });
}

// Answers are listened for with the version appended to their name, pushes only where their
// reading is that of an answer. The name must match what the server reports as pushed, or
// CheckTraffic takes the event for lost.
void NoteArrivals(SocketIo& socket, std::span<const socketAPI::SocketEvent> events, bool areAnswers) {
  for (const auto& event : events) {
    // A record without make can't be read, so it gets no listener here, and a push of it shows up
    // as missing at the end.
    if (event.record && !event.record->make) continue;
    bool hasVersion = areAnswers || event.reading == socketAPI::Reading::IsAnAnswer;
    NoteArrival(socket, event.name + std::string(hasVersion ? desk::EventVersion : ""));
  }
}

// Calls watch once for a socket, then looks for the next one only when the remembered Ref no
// longer holds. The Ref sits behind a shared pointer because the lambda can't change its own
// captured copies.
void WatchEach(std::function<Ref<SocketIo>()> find, std::function<void(SocketIo&)> watch) {
  Every({}, nullptr, [=, last = std::make_shared<Ref<SocketIo>>()] {
    if (*last) return;
    *last = find();
    if (*last) watch(**last);
  });
}

// Each login brings a socket of its own, and each survivor tournament a second one.
void WatchSockets() {
  using Survivor = Vora::TournamentRoyal::TournamentRoyalSocketProvider;
  arrivedEvents.clear();
  WatchEach([] { return socketAPI::socketProvidor::socketProvider(); },
            [](SocketIo& socket) {
              NoteArrivals(socket, socketAPI::Pushes(), false);
              NoteArrivals(socket, socketAPI::Replies, true);
            });
  WatchEach([] { return Survivor::Instance().Socket(); },
            [](SocketIo& socket) {
              for (auto* name : {Survivor::PLAYER_UPDATE_IO, Survivor::CIRCLE_START, Survivor::CIRCLE_END})
                NoteArrival(socket, name);
            });
}

bool IsBehindCurtain() {
  return VoraSceneManager::Instance->IsLoadingScreenActive();
}

// Aim::At throws when there is nothing to aim at, and that is turned into a plain no. The place
// itself is dropped by the comma.
bool CanBeTapped(const std::string& name) {
  try {
    return Aim::At(name), true;
  } catch (const std::runtime_error&) {
    return false;
  }
}

}  // namespace

Journey::Journey() : game(pictures::Options()) {
  static bool isOver = false;
  // The first journey finds false and leaves true behind; a second one finds true and ends the
  // process, with whatever tests were still to come.
  if (std::exchange(isOver, true)) {
    fmt::print(stderr, "A game starts once in a process, so this program plays one journey at a time: ./test NAME\n");
    std::exit(1);
  }
  Random::Seed(1);  // a journey that fails does so again
  Renderer::SetResting(true);
  Console::SetPrinting(!Setting("JOURNEY_LOG").empty());
  // The watchers report through the log as well: an intruder is written as Assert, which is
  // neither Log nor Warning, and so becomes an error of this journey.
  _logHook = Console::AddHook([this](const std::string& text, const std::string&, LogLevel level) {
    bool isError = level != LogLevel::Log && level != LogLevel::Warning;
    if (isError || text.starts_with(MissingSound)) errors.push_back(text);
  });
  SetDeskPermission(Permission::Allowed);  // else the game begins by asking for it
  server.line = desk::PhoneLine::OfTests();
  server.AnswerInProcess();
  UseDeskServer(server);
  WatchSockets();
  WatchForIntruders();
  WatchForTwoTunes();
  WatchForForgottenLoops();
  WatchForUnseenWaits();
  WatchForUnannouncedBets();
  if (!Setting("JOURNEY_SOUNDS").empty()) Every({.every = 0.1}, nullptr, [this] { _ear.Listen(); });
}

Journey::~Journey() {
  World::Clear();  // an open machine takes its leave of the server, which must still be there
  // The hook holds this journey's address, so it has to go before errors does. Members are
  // destroyed after this body, which also keeps the server alive through the line above.
  Console::RemoveHook(_logHook);
}

// Unset and empty are the same to the callers, who ask only whether the text is empty. Any other
// value switches a setting on, even "0".
std::string Journey::Setting(const char* name) {
  const char* value = std::getenv(name);
  return value ? value : "";
}

// With DESK_LINE_SLOW set, 30 seconds become 90. The setting is read once, at the first call.
double Journey::AtMost(double seconds) {
  static const bool isLineSlow = !Setting("DESK_LINE_SLOW").empty();
  return isLineSlow ? 3 * seconds : seconds;
}

desk::CasinoSettings Journey::Veteran(std::set<std::string> switches) {
  return {desk::PlayerKind::Veteran, std::move(switches), true};
}

desk::CasinoSettings Journey::Newcomer(std::set<std::string> switches) {
  return {desk::PlayerKind::New, std::move(switches), true};
}

desk::Casino& Journey::Prepare(desk::CasinoSettings settings) {
  // The casino is made once, since the watchers keep a reference to it. After an explicit Prepare,
  // the settings given to Start are therefore ignored.
  if (casino) return *casino;
  WatchForBrokenWords(casino.emplace(server, std::move(settings)));
  WatchForAbsentFeatures(*casino);
  return *casino;
}

void Journey::Start(desk::CasinoSettings settings) {
  Prepare(std::move(settings));
  if (!casino->MayInterrupt("social benefits")) SpareInvitationToConnect();
  if (!StartGame()) throw std::runtime_error("the game does not start");
  WaitForLobby(60);
}

// ---- Playing

void Journey::Frame() {
  game.Frame();
  // Before the look at a new pop-up, not after it: letters found by a look are compared in a later
  // frame, so those that are still growing have had time to change.
  CheckLetters();
  LookAtNewPopup();
}

void Journey::Run(double seconds) {
  for (double end = Clock::Steady() + seconds; Clock::Steady() < end;) Frame();
}

void Journey::WaitUntil(const std::string& what, const std::function<bool()>& condition, double seconds) {
  // The condition is tested before the clock, so what is true already costs no frame, and what
  // comes true in the last frame still counts.
  for (double end = Clock::Steady() + AtMost(seconds); !condition(); Frame()) {
    if (Clock::Steady() < end) continue;
    // The picture is taken before the throw, while the screen still shows what the journey was
    // stuck on.
    Look("stuck");
    throw std::runtime_error(
        fmt::format("Waited in vain for {}. Pop-ups: {}", what, testing::PrintToString(NamesOfPopups())));
  }
}

void Journey::WaitFor(const std::string& name, double seconds) {
  WaitUntil(
      name, [&] { return game.Shows(name); }, seconds);
}

void Journey::WaitUntilGone(const std::string& name, double seconds) {
  WaitUntil(
      name + " to go", [&] { return !game.Shows(name); }, seconds);
}

void Journey::WaitForText(const std::string& name, const std::string& text, double seconds) {
  // The order matters: the object is looked up only once it shows, and read only when it has a
  // Text below it.
  auto says = [&] { return game.Shows(name) && Aim::Find(name).GetInChildren<Text>() && game.Read(name) == text; };
  WaitUntil(name + " says " + text, says, seconds);
}

void Journey::WaitForPopup(const std::string& name, double seconds) {
  WaitUntil(
      "the pop-up " + name, [&] { return PopupManager::IsPopupDisplaying(name); }, seconds);
  // One second in all, a little more than LookAtNewPopup waits, so the pop-up normally has its
  // picture before the journey taps it away.
  Run(SecondsUntilPopupRests + 0.1);
}

void Journey::WaitForPushes() {
  Frame();  // they are written after the answer
  WaitUntil("what the server has pushed", [this] { return !server.HasPushesUnderWay(); });
}

void Journey::WaitForNoPopup(double seconds) {
  WaitUntil(
      "all pop-ups to go", [] { return PopupManager::CheckForExitingPopupsCount() == 0; }, seconds);
}

void Journey::WaitForPackage(AssetBundleControllerType package) {
  WaitUntil("its package", [=] { return ReferencerProvider::ManagerAssetsBundle()->IsBundleInStorage(package); });
}

void Journey::WaitForLobby(double seconds) {
  WaitUntil("the lobby", &IsInLobby, seconds);
}

void Journey::Tap(const std::string& name, double seconds) {
  for (double begin = Clock::Steady();; Run(0.1)) {
    try {
      Vec2 place = Aim::At(name);
      Frame();
      // Aims twice with a frame between, and tries again 0.1 seconds later if the target has moved
      // by more than MostDrift. This patience isn't stretched on a slow line: by default a target
      // that keeps moving is tapped after 15 seconds, while one that can't be aimed at is awaited
      // for 45.
      if (Clock::Steady() < begin + seconds && (Aim::At(name) - place).Length() > MostDrift) continue;
      _ear.Feel(name);
      return game.Tap(name);
    } catch (const std::runtime_error&) {
      if (Clock::Steady() < begin + AtMost(seconds)) continue;
      Look("stuck");
      throw;
    }
  }
}

// Taps at most four times: once at first, then up to three times more with 5 seconds between. It
// doesn't tap at all if hasLed is true from the start.
void Journey::TapUntil(const std::string& name, const std::function<bool()>& hasLed) {
  if (!hasLed()) Tap(name);
  for (int more = 0; more < 3 && !hasLed(); ++more) {
    for (double next = Clock::Steady() + SecondsBeforeNextTap; !hasLed() && Clock::Steady() < next;) Frame();
    // Goes straight to the game instead of through Tap, which would wait and then throw. A button
    // that is gone or covered may mean that the earlier tap is already working.
    if (!hasLed() && CanBeTapped(name)) game.Tap(name);
  }
  WaitUntil("what " + name + " leads to", hasLed);
}

void Journey::EnterMachine(int id) {
  auto tile = LobbySlotIcons::Instance->GetSlotIcon(id);
  if (!tile) throw std::runtime_error(fmt::format("The lobby has no tile for {}", id));
  WaitUntil("the tiles to come in", [] { return LobbyStage::Instance->GetSlotsScrollRect()->IsEnabled(); });
  LobbyStage::Instance->ShowTile(*tile);

  std::string button = fmt::format("SlotsContainer/{}/SlotButton", id);
  auto cache = World::FindFirst<CacheManager>();
  auto isStored = [&, package = LobbyStage::GetSlotDataById(tile->GetSlotId())->sceneBundle] {
    return cache->IsScenesOnCache(package) == ASSET_BUNDLE_DOWNLOAD_STATUS::COMPLETE;
  };
  // Without the package, the first tap only fetches it, and the tap after the wait enters. With
  // the package in the cache, there is just the second one.
  if (!isStored()) Tap(button);
  WaitUntil("the machine's package", isStored);
  Tap(button);
  auto isThere = [] { return Slot::instance && Slot::instance->Settings && !IsBehindCurtain(); };
  // The lounge pop-up may come up instead of the machine. It must end the wait too, as the machine
  // comes only after its button is tapped.
  WaitUntil("the machine", [&] { return isThere() || PopupManager::IsPopupDisplaying("HIGH_ROLLERS_LOUNGE_POPUP"); });
  if (!isThere()) {
    Run(SecondsUntilPopupRests);
    Tap("_playRegularContainerButton");
  }
  WaitUntil("the machine", isThere);
}

void Journey::LeaveMachine() {
  Tap("_backButton");
  WaitUntil("the way back", [] { return ShownScene::IsLobby() && !Slot::instance && !IsBehindCurtain(); });
}

void Journey::TakeBreak(double seconds) {
  Game::Pause(true);
  // Strictly longer: a break of exactly 600 seconds keeps its sockets. They are dropped while the
  // game is paused, and WatchEach listens anew on the socket that follows.
  if (seconds > LongBreak) server.DropSockets();  // it has heard nothing for so long
  game.Time().Pass(seconds);
  Game::Pause(false);
}

// The loading screen has gone, the tiles have come in, and nothing takes the player's touches.
bool Journey::IsInLobby() {
  // The black rectangle is looked up only after loading has finished, and it must exist by then.
  return GameManager::IsFinishedLoading() && !GameManager::Instance->IsSplashShown() &&
         !World::Find("blackRectRayCaster")->IsActiveInScene();
}

std::vector<std::string> Journey::NamesOfPopups() {
  std::vector<std::string> names;
  for (const auto& popup : World::FindAll<PopupBase>())
    if (!popup->popupName.empty()) names.push_back(popup->popupName);
  return names;
}

bool Journey::TakesTouches() {
  return std::ranges::any_of(World::FindAll<Button>(), [](const Ref<Button>& button) {
    // A button counts only if a touch at its centre lands on that same button, so one that lies
    // under a pop-up doesn't.
    auto hit = Input::ObjectAt(WorldToScreen(button->GetPlace().WorldBox().Center()));
    return button->IsInteractable() && hit && hit->GetInParents<Button>() == button;
  });
}

std::string Journey::ShownBalance() {
  std::string label = header::instance->CoinBalanceUI()->GetCurrentBalance();
  // "1,234,500" becomes "1234500", to be compared with the server's balance as text.
  std::erase(label, ',');
  return label;
}

// ---- Pictures

void Journey::Look(const std::string& screen) {
  for (const std::string& fault : UnfinishedThingsOnScreen()) errors.push_back(fault);
  // Not errors yet: CheckLetters decides in the next Frame, and then forgets them.
  _smallLetters = SmallLettersOnScreen();
  pictures::Take(game, screen);
}

// Those that the last look has found, if they have kept their size since.
void Journey::CheckLetters() {
  if (_smallLetters.empty()) return;
  for (const std::string& fault : SmallLettersOnScreen())
    if (std::ranges::count(_smallLetters, fault) > 0) errors.push_back(fault);
  _smallLetters.clear();
}

void Journey::LookAtNewPopup() {
  // A pop-up that follows within 0.9 seconds starts the wait anew, and the one before it gets no
  // picture of its own.
  if (PopupManager::popupGO && PopupManager::popupGO != _lastPopup) {
    _lastPopup = PopupManager::popupGO;
    _lookAtPopupAt = Clock::Steady() + SecondsUntilPopupRests;
  }
  if (!_lookAtPopupAt || Clock::Steady() < *_lookAtPopupAt) return;
  // Reset before the look, or every later frame would take the picture again. The pop-up may be
  // gone by now, and then there is none.
  _lookAtPopupAt.reset();
  if (auto popup = _lastPopup ? _lastPopup->Get<PopupBase>() : nullptr) Look(popup->popupName);
}

// ---- The end of every journey

void Journey::Provoke(const std::string& error) {
  // Matched as a part of the error's text, and only in TearDown, so it may be called after the
  // error too. An empty text would excuse every error.
  _provoked.push_back(error);
}

void Journey::TearDown() {
  // Each check asks again for failures, so the first one that fails spares the rest their waiting.
  // A journey ended by an exception has failed as well, and goes straight to the sounds file and
  // the traffic.
  if (casino && !HasFailure()) CheckScreen();
  if (casino && !HasFailure()) CheckSounds();
  if (casino && !HasFailure()) EXPECT_THAT(casino->UnknownSwitches(), IsEmpty()) << "no feature asked for these";
  if (auto folder = Setting("JOURNEY_SOUNDS"); !folder.empty())
    _ear.Write(folder + "/" + pictures::FileNameOfTest() + ".txt");
  CheckTraffic();
  std::erase_if(errors, [&](const std::string& error) {
    return std::ranges::any_of(_provoked, [&](const std::string& text) { return error.find(text) != error.npos; });
  });
  // Drops only repeats that follow each other: A, A, B, A becomes A, B, A. The order in which
  // things went wrong is kept.
  errors.erase(std::unique(errors.begin(), errors.end()), errors.end());
  EXPECT_THAT(errors, IsEmpty());
}

void Journey::ExpectServersBalance(const std::string& when) {
  auto serversBalance = [&] { return desk::Balance(Player()).ToText(); };
  // The server's balance is asked for anew in each round, as it may still change. When time runs
  // out, the comparison below fails and prints both.
  for (double end = Clock::Steady() + AtMost(8); ShownBalance() != serversBalance() && Clock::Steady() < end;) Frame();
  EXPECT_EQ(ShownBalance(), serversBalance()) << when;
}

void Journey::CheckScreen() {
  auto serversBalance = [&] { return desk::Balance(Player()).ToText(); };
  auto isQueueFree = [] {
    return PopupManager::CheckForExitingPopupsCount() + PopupManager::CheckForPopupsCount() == 0;
  };
  // The result isn't used: the expectations below test the same things one by one, and tell which
  // of them failed.
  game.RunUntil([&] { return isQueueFree() && ShownBalance() == serversBalance(); }, AtMost(15));
  Look("end");
  // RunUntil belongs to the game and doesn't pass through Frame, so the small letters of this last
  // look need a Frame of their own to be judged.
  Frame();
  EXPECT_EQ(ShownBalance(), serversBalance());
  game.RunUntil([&] { return UnknownPossessions(*casino).empty(); }, AtMost(5));
  EXPECT_EQ(UnknownPossessions(*casino), "");
  EXPECT_TRUE(isQueueFree()) << testing::PrintToString(NamesOfPopups()) << PopupManager::GetNextPopupName();
  if (!World::FindAll<Button>().empty()) EXPECT_TRUE(game.RunUntil(&TakesTouches, 10)) << "no button can be tapped";
}

void Journey::CheckSounds() {
  // Faults get up to 6 seconds to clear up; only those that remain fail the journey.
  for (double end = Clock::Steady() + 6; !Ear::Faults().empty() && Clock::Steady() < end;) Frame();
  EXPECT_THAT(Ear::Faults(), IsEmpty());
}

void Journey::CheckTraffic() {
  EXPECT_THAT(server.Unanswered(), IsEmpty()) << "the stand-in server does not know these";
  if (mayLosePushes) return;
  // std::ranges::includes needs both sides sorted alike, which arrivedEvents is as a set. The loop
  // below then names each push that is missing.
  game.RunUntil([&] { return std::ranges::includes(arrivedEvents, server.Pushed()); }, AtMost(6));
  for (const std::string& push : server.Pushed())
    EXPECT_TRUE(arrivedEvents.contains(push)) << push << " has not arrived, or the game can't read it";
}

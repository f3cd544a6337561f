#include "ui/PopupManager.h"

#include "core/StartState.h"
#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "engine/widgets/StayPressed.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "records/albums/StampsEnvelope.h"
#include "ui/AutoSpin.h"
#include "ui/Neighbours.h"
#include "ui/PopupTurns.h"
#include "ui/UnseenEnds.h"

REGISTER_COMPONENT(PopupManager);

using Requests = PopupManager::Requests;

namespace {

bool isLoginEnding = false;  // what waits to be opened belongs to that login, and would be gone before it is seen

// The queue itself can be changed by anybody, so empty entries are possible everywhere.
const std::string& NameOf(const PopupPtr& popup) {
  static const std::string none;
  return popup ? popup->PopupName : none;
}

auto IsNamed(const std::string& name) {
  return [&name](const PopupPtr& popup) { return popup && popup->PopupName == name; };
}

template <class Test>
int Count(const Requests& requests, const Test& test) {
  return static_cast<int>(std::count_if(requests.begin(), requests.end(), test));
}

PopupManager& Manager() {
  return *PopupManager::Instance;
}

const PopupPtr& Given(const PopupPtr& popup) {
  if (!popup) throw AbsentReference(typeid(Popup));
  TellEndOf(popup);
  return popup;
}

bool IsOfMachine(const PopupPtr& popup) {
  return popup && popup->PopupManagerType == PopupManagerType::Slots;
}

// Sales count as the machine's, too, but it doesn't wait for them.
bool IsAwaitedByMachine(const PopupPtr& popup) {
  return IsOfMachine(popup) && !IsPassing(popup);
}

bool IsPrize(const PopupPtr& popup) {
  return popup && popup->popupType == PopupType::Prizes;
}

bool IsGames(const PopupPtr& popup) {
  return popup && AskerOf(popup) == Asker::Game;
}

// What was won comes after the machine's own wins, and before a new machine and all other news. In auto-spin what the
// game asks for may wait for many spins. Then news of a high priority, which never end, would hold back all else.
SlotsPopupPriority RankOf(const PopupPtr& popup) {
  if (IsWon(popup)) return SlotsPopupPriority::Paytable;
  return neighbours::isAutoSpinning() && IsGames(popup) ? SlotsPopupPriority::None : popup->SlotsPopupPriority;
}

// Of the sales and adverts that auto-spin holds back the newest is enough.
void MakeRoom(Requests& waiting, const PopupPtr& newest) {
  if (neighbours::isAutoSpinning() && IsPassing(newest))
    std::erase_if(waiting, [](auto& popup) { return IsPassing(popup) && IsGames(popup); });
}

PopupPtr Take(Requests& requests, Requests::iterator place) {
  PopupPtr taken = *place;
  requests.erase(place);
  return taken;
}

PopupPtr TakeFirst(Requests& requests) {
  return Take(requests, requests.begin());
}

// A prize waits for the one before it, but not for the page on which it was claimed.
Requests::iterator FindNextToOpen(Requests& waiting, const Requests& displaying, bool isFree) {
  bool isPrizesTurn = Count(displaying, IsPrize) == 0;
  return std::ranges::find_if(
      waiting, [&](auto& popup) { return (isFree || (isPrizesTurn && IsPrize(popup))) && MayComeOverPage(popup); });
}

// Opened over a game that goes on. What such a page opens itself comes over it, as over one of the main queue, and
// takes its place when it has gone. Two fingers may open two pages.
struct Beside {
  std::weak_ptr<Popup> request, openedBy;
};
std::vector<Beside> besides;

int CountPagesBeside() {
  return static_cast<int>(
      std::ranges::count_if(besides, [](auto& each) { return IsUp(each.request) && !IsUp(each.openedBy); }));
}

bool WasPressedIn(const PopupPtr& page) {
  return std::ranges::count(LastPressedIn(), Ref<Object>(page->script->GetObject())) > 0;
}

std::weak_ptr<Popup> OpenerBeside() {
  for (auto& [request, openedBy] : besides)
    if (IsUp(request) && WasPressedIn(request.lock())) return request;
  return {};
}

void OpenBeside(const PopupPtr& popup) {
  std::erase_if(besides, [](auto& each) { return each.request.expired(); });
  besides.push_back({popup, OpenerBeside()});
  PopupManager::OpenPopup(popup);
}

// The screens of this layer leave the top bar free, and so do the games of a machine, which may last.
bool IsTappedForBeside(const PopupPtr& shown) {
  if (!shown || !shown->script || LastPressedIn().empty() || WasPressedIn(shown)) return false;
  return IsOfMachine(shown) || shown->script->GetObject().Parent() == PopupManager::GetCanvas(PopupType::Feature);
}

// What a page brings comes over it. All else that opens at once waits in a machine, as news do.
bool MayCoverScreen(const PopupPtr& popup) {
  bool isPageUp = PopupManager::CheckForExitingPopupsCount() > (IsOfMachine(PopupManager::currentShownPopup) ? 1 : 0);
  return isPageUp || IsAskedFor(popup) || (!ShownScene::IsSlot() && TurnOf(popup, Moment::Now()) == Turn::Now);
}

void ShowInTurn(const PopupPtr& popup) {
  if (IsAskedFor(popup)) {
    if (!IsAwaitedByMachine(popup) && IsTappedForBeside(PopupManager::currentShownPopup)) {
      PopupManager::RemoveFromQueues(popup);
      return OpenBeside(popup);
    }
    SetAsker(popup, Asker::Player);
  }
  Moment now = Moment::Now();
  if (!now.isSpinOn || TurnOf(popup, now) == Turn::Now) PopupManager::CheckForPopups();
}

void TellAdded(const PopupPtr& popup) {
  log::logDebug(fmt::format("addPopup == > {0} add to popup to queue . Current Count {1}", popup->PopupName,
                            PopupManager::CheckForPopupsCount()));
}

}  // namespace

// ---- Its life

void PopupManager::OnCreated() {
  VoraMonoton::OnCreated();
  if (IsTheInstance()) _bundlePopupRecognizer = neighbours::makeBundleAssetTracker();
}

void PopupManager::OnStart() {
  ShownScene::MovedScene.Add(this, &PopupManager::OnMovedScene);
  VoraEventSystem::Instance().AboutToRelogin.AddListener({this, [] { isLoginEnding = true; }});
  StartState::OnUserReLogin.Add(this, [] {
    isLoginEnding = false;
    removeAllPopupAndCloseCurrent();
  });
  GameState::OnLoaderEndedEvent.Add(this, &PopupManager::EnablePopupManager);
}

// What has only been queued waits for something that shows the queue, such as the end of a spin. An answer, a push or a
// package may come later than that.
void PopupManager::OnFrame() {
  TellUnseenEnds();
  LetUnseenPageGo(_displayingPopups);
  if (!_openPopupsQueue.empty()) ShowNextOpenPopup(Kind::System);
  if (!_isShowingChildPopup && !_childPopups.empty()) ShowNextChildPopup();
  if (currentShownPopup || _popupQueue.empty()) return;
  if (_isDisplayPostponed || (CheckForPopupsCount() > 0 && neighbours::isGameAtRest())) Display();
}

void PopupManager::OnDestroyed() {
  if (!IsTheInstance()) return;
  ClearAllCanvases();
  ForgetUnseenEnds();
  currentShownPopup = currentShownChildPopup = nullptr;
  VoraMonoton::OnDestroyed();
}

// After a new login, too: what was asked for behind the loading screen was only queued. Who is on the way to a machine
// by then meets it there.
void PopupManager::EnablePopupManager() {
  bool isFirstTime = !std::exchange(_lobbyInitFinished, true);
  if (neighbours::isSpinOn()) return;
  if (isFirstTime || (!currentShownPopup && !_popupQueue.empty())) Display();
}

void PopupManager::OnMovedScene(const std::string& scene) {
  auto canvas = scene.starts_with("lobby") ? GetCanvas(PopupType::GamePopups) : nullptr;
  if (canvas) canvas->DestroyChildren();
}

// ---- Asking for pop-ups

void PopupManager::ShowPopupByState(PopupPtr popup, SHOW_POPUP_STATE state) {
  if (!GameState::finishedVisualLoading) return addPopup(popup);
  switch (state) {
    case SHOW_POPUP_STATE::OPEN:
    case SHOW_POPUP_STATE::ADD_AND_SHOW:
      return AddAndShowPopup(popup);
    case SHOW_POPUP_STATE::SHOW_POPUPS:
      showPopups(popup);
      return;
    case SHOW_POPUP_STATE::ADD_POPUP:
      return addPopup(popup);
    case SHOW_POPUP_STATE::ADD_GLOBAL_POPUP:
      return addGlobalPopup(popup);
    case SHOW_POPUP_STATE::OPEN_IMMEDIATELY:
      return MayCoverScreen(popup) ? OpenPopup(popup) : addGlobalPopup(popup);
    case SHOW_POPUP_STATE::ADD_NEXT:
      return addNext(popup);
    case SHOW_POPUP_STATE::ADD_AND_SHOW_NEXT:
      return AddAndShowNextPopup(popup);
    case SHOW_POPUP_STATE::FORCE_OPEN:
      return ForceOpenPopup(popup);
    case SHOW_POPUP_STATE::NONE:
      break;
  }
  const char* name = boost::describe::enum_to_string(state, nullptr);
  log::Error("PopupManager: Trying to open a popup with an undefined state of " +
             (name ? name : std::to_string(static_cast<int>(state))));
}

void PopupManager::addPopup(PopupPtr popup) {
  MakeRoom(Manager()._popupQueue, Given(popup));
  Manager()._popupQueue.push_back(popup);
  OnPopupAdded();
  TellAdded(popup);
}

void PopupManager::AddFirst(PopupPtr popup) {
  auto& queue = Manager()._popupQueue;
  MakeRoom(queue, Given(popup));
  queue.insert(queue.begin(), popup);
  OnPopupAdded();
}

void PopupManager::addNext(PopupPtr popup, bool shouldDisplay) {
  AddFirst(popup);
  TellAdded(popup);
  if (shouldDisplay) ShowInTurn(popup);
}

void PopupManager::AddAndShowPopup(PopupPtr popup) {
  addPopup(popup);
  ShowInTurn(popup);
}

void PopupManager::AddAndShowNextPopup(PopupPtr popup) {
  AddFirst(popup);
  ShowInTurn(popup);
}

bool PopupManager::showPopups(PopupPtr popup) {
  if (popup)
    AddAndShowPopup(std::move(popup));
  else
    CheckForPopups();
  return CheckForPopupsCount() > 0;
}

void PopupManager::CheckForPopups() {
  if (currentShownPopup) return;
  SpinMakesRoom meanwhile;  // a machine calls this as soon as all is shown, or where it has time for them
  if (CheckForPopupsCount() > 0)
    Manager().Display();
  else
    OnPopupSlotsEnd();
}

void PopupManager::addGlobalPopup(PopupPtr popup) {
  ShownScene::IsSlot() ? addPopup(std::move(popup)) : void(showPopups(std::move(popup)));
}

void PopupManager::AddPopupAfterPopupName(PopupPtr popup, const std::string& name) {
  auto& queue = Manager()._popupQueue;
  auto found = std::find_if(queue.begin(), queue.end(), IsNamed(name));
  queue.insert(found == queue.end() ? queue.begin() : found + 1, Given(popup));
  OnPopupAdded();
  log::logMsg(LogLevel::Log, fmt::format("{0} - addPopup == > {1} add to popup to queue . Current Count {2}",
                                         "PopupManager", popup->PopupName, CheckForPopupsCount()));
  ShowInTurn(popup);
}

// ---- The main queue

// The next one comes up. With none left the machine goes on.
void PopupManager::Display() {
  if (!_lobbyInitFinished || _isDisplaying || isLoginEnding) return;
  // A child that was opened from a closing page would lie under the machine's next game, where nobody could close it.
  bool isChildLeft = _isShowingChildPopup && ShownScene::IsSlot() && !IsOfMachine(currentShownChildPopup);
  _isDisplayPostponed = _showingOpenedPopup > 0 || isChildLeft;
  if (_isDisplayPostponed) return;
  std::erase(_popupQueue, nullptr);
  std::stable_sort(_popupQueue.begin(), _popupQueue.end(), [](auto& a, auto& b) { return RankOf(a) < RankOf(b); });
  Moment now = Moment::Now();
  auto mayCome = [&](auto& popup) { return TurnOf(popup, now) == Turn::Now; };
  auto next = std::ranges::find_if(_popupQueue, [&](auto& popup) { return IsTappedFor(popup) && mayCome(popup); });
  if (next == _popupQueue.end()) next = std::ranges::find_if(_popupQueue, mayCome);
  if (next == _popupQueue.end()) {
    _isDisplayPostponed = (now.doesPlayerWait || now.isOnTheWay) && !_popupQueue.empty();
    if (!_isDisplayPostponed && !now.isSpinOn) OnPopupSlotsEnd();
    return;
  }
  PopupPtr popup = Take(_popupQueue, next);
  log::logDebug("Display popup " + popup->PopupName);
  _isDisplaying = true;
  auto script = InitPopup(popup);
  _isDisplaying = false;
  if (!script) return OnPopupEnded(popup);
  currentShownPopup = popup;
  WhenEnded(*script, [this, popup] { OnPopupEnded(popup); });
}

// One that was forgotten meanwhile must not make room while another is up.
void PopupManager::OnPopupEnded(const PopupPtr& popup) {
  log::logDebug("Close popup " + popup->PopupName);
  if (currentShownPopup == popup) currentShownPopup = nullptr;
  OnPopupDestroyed();
  if (!currentShownPopup) Display();
}

// A pop-up may tell its end twice: before its object goes, and then.
void PopupManager::WhenEnded(PopupBase& popup, Action<> action) {
  popup.OnPopupEnd.Add(this, [action, isOver = std::make_shared<bool>(false)](const std::string&, PopupBase&) {
    if (std::exchange(*isOver, true)) return;
    Preferences::Flush();  // what the player has seen once stays seen, whatever becomes of the program
    action();
  });
}

// ---- Over the main queue

void PopupManager::OpenPopup(PopupPtr popup) {
  if (isLoginEnding) return;
  if (IsAskedFor(Given(popup))) SetAsker(popup, Asker::Player);
  auto& manager = Manager();
  manager._openPopupsQueue.push_back(popup);
  manager.ShowNextOpenPopup(Kind::System);
}

bool PopupManager::MayShowNextOpenPopup() const {
  return _showingOpenedPopup <= CountPagesBeside();
}

void PopupManager::ForceOpenPopup(PopupPtr popup) {
  Manager().DisplayOpenPopup(Given(popup), Kind::Forced);
}

void PopupManager::OpenSystemPopup(PopupPtr popup) {
  KeepInTheWay(Given(popup));
  Manager().DisplayOpenPopup(popup, Kind::System);
}

void PopupManager::DisplayOpenPopup(const PopupPtr& popup, Kind kind) {
  log::logDebug("Display (Open) popup " + popup->PopupName);
  if (kind != Kind::Forced) ++_showingOpenedPopup;
  if (auto script = InitPopup(popup)) {
    return WhenEnded(*script, [this, popup, kind] {
      log::logDebug("Close (Open) popup " + popup->PopupName);
      if (kind != Kind::Forced) --_showingOpenedPopup;
      OnPopupDestroyed();
      ShowNextOpenPopup(kind);
    });
  }
  if (kind != Kind::Forced) --_showingOpenedPopup;
  if (kind != Kind::System) log::Error("Failed to init the script on popup " + popup->PopupName);
  ShowNextOpenPopup(kind);
}

// The end of a system pop-up does not set the main queue going, unless its turn came meanwhile.
void PopupManager::ShowNextOpenPopup(Kind kind) {
  bool isFree = MayShowNextOpenPopup();
  auto next = FindNextToOpen(_openPopupsQueue, _displayingPopups, isFree);
  if (next != _openPopupsQueue.end())
    DisplayOpenPopup(Take(_openPopupsQueue, next), isFree ? Kind::Opened : Kind::Forced);
  else if (_isDisplayPostponed || (kind != Kind::System && !_popupQueue.empty()))
    Display();
}

bool PopupManager::showChildPopup(PopupPtr popup) {
  if (isLoginEnding) return false;
  auto& manager = Manager();
  auto& waiting = manager._childPopups;
  if (popup) {
    if (IsAskedFor(popup)) SetAsker(popup, Asker::Player);
    waiting.push_back(Given(popup));
    log::logDebug(fmt::format("showChildPopup (Count {0})", waiting.size()));
    // The child that is up may have outlived its parent, and lie under the pop-up that now waits for it.
    if (auto& shown = currentShownChildPopup; manager._isShowingChildPopup && shown && shown->script)
      shown->script->GetObject().MoveLast();
  }
  manager.ShowNextChildPopup();
  return !waiting.empty();
}

void PopupManager::ShowNextChildPopup() {
  while (!_isShowingChildPopup && !_childPopups.empty() && MayComeOverPage(_childPopups.front())) {
    PopupPtr popup = currentShownChildPopup = TakeFirst(_childPopups);
    _isShowingChildPopup = true;
    if (auto script = InitPopup(popup)) {
      WhenEnded(*script, [this, popup] {
        log::logDebug("Close child popup " + popup->PopupName);
        if (currentShownChildPopup == popup) {  // else it was closed with all others, and another may be up
          _isShowingChildPopup = false;
          ShowNextChildPopup();
        }
        if (_isDisplayPostponed && !currentShownPopup) Display();
      });
    } else {
      _isShowingChildPopup = false;
    }
    log::logDebug("Display child " + popup->PopupName);
  }
}

// ---- Closing and removing

namespace {

void AskToClose(const PopupPtr& popup) {
  if (popup && popup->script) popup->script->ClosePopup();
}

}  // namespace

void PopupManager::CloseCurrentlyOpenedPopup() {
  AskToClose(currentShownPopup);
}

void PopupManager::CloseChildPopups() {
  auto& manager = Manager();
  manager._childPopups.clear();
  manager._isShowingChildPopup = false;
  AskToClose(std::exchange(currentShownChildPopup, nullptr));
}

void PopupManager::RemoveExistingPopup(const PopupPtr& popup) {
  if (Instance) std::erase(Instance->_displayingPopups, popup);
}

void PopupManager::RemoveFromQueues(const std::string& name) {
  auto& manager = Manager();
  manager.HandlePendingEnvelopes(true);
  std::erase_if(manager._popupQueue, IsNamed(name));
  std::erase_if(manager._openPopupsQueue, IsNamed(name));
}

void PopupManager::RemoveFromQueues(const PopupPtr& popup) {
  auto& manager = Manager();
  for (auto* queue : {&manager._popupQueue, &manager._openPopupsQueue, &manager._childPopups})
    std::erase(*queue, popup);
}

void PopupManager::RemoveAllSlotsPopup() {
  auto& manager = Manager();
  auto dropped = std::erase_if(manager._popupQueue, IsOfMachine);
  for (auto* queue : {&manager._openPopupsQueue, &manager._childPopups}) std::erase_if(*queue, IsOfMachine);
  // Any other stays on the screen, so the next one has to wait for it.
  if (IsOfMachine(currentShownPopup)) currentShownPopup = nullptr;
  manager.Display();
  log::logDebug(fmt::format("RemoveAllSlotsPopup ==> deleted {0} slots popups", dropped));
}

void PopupManager::RemoveSalePopups() {
  auto& manager = Manager();
  auto isSale = [](auto& popup) {
    return popup && (popup->PopupName == "NEWS_FEED_POPUP" || neighbours::isCoinsMultipleSale(popup->prefabObject));
  };
  std::erase_if(manager._popupQueue, isSale);
  std::erase_if(manager._openPopupsQueue, isSale);
}

// A machine keeps its own, since it waits for their end. They go when it is left. For what the player has tapped for,
// only what is passing goes, and all others wait until it has come.
void PopupManager::removeAllPopupAndCloseCurrent() {
  auto& manager = Manager();
  try {
    manager.HandlePendingEnvelopes(false);
  } catch (const std::exception& error) {
    log::logMsg(LogLevel::Exception, error, "PopupManager - Could not handle pending envelopes");
  }
  auto isMachines = [](const PopupPtr& popup) {
    return !isLoginEnding && ShownScene::IsSlot() && IsAwaitedByMachine(popup);
  };
  auto isGone = [&](auto& popup) { return !isMachines(popup) && (!IsMakingWay() || IsPassing(popup)); };
  std::erase_if(manager._popupQueue, isGone);
  for (auto& popup : manager._popupQueue)
    if (popup && !isMachines(popup)) SetAsker(popup, Asker::Game);
  if (!isMachines(currentShownPopup)) currentShownPopup = nullptr;
  std::erase_if(manager._openPopupsQueue, IsPassing);
  if (isLoginEnding)
    for (auto* queue : {&manager._openPopupsQueue, &manager._childPopups}) queue->clear();
  manager.spawnedGameObjects.clear();
  manager.ClearAllCanvases();
  neighbours::onPopupsCleared();
  // Each tells its end only with the frame's, and what follows may open the same one anew.
  std::erase_if(manager._displayingPopups, [](auto& popup) { return popup && !popup->script; });
}

// Envelopes that wait to be opened are kept by the player, so that none is lost with its pop-up.
void PopupManager::HandlePendingEnvelopes(bool shouldRemove) const {
  if (!GameState::user) return;
  auto& pending = GameState::user->pedingEnvelope;
  for (auto& popup : _popupQueue) {
    if (NameOf(popup) != "OPEN_STAMPS_ENVELOPE") continue;
    auto queued = popup->prefabObject.As<objectLogic::StampsEnvelope>();
    if (!queued) continue;
    bool isPending = std::any_of(pending.begin(), pending.end(),
                                 [&](auto& envelope) { return envelope && envelope->uniqId == queued->uniqId; });
    if (!isPending)
      pending.push_back(queued);
    else if (shouldRemove)
      std::erase(pending, Shared(queued));
  }
}

// ---- Questions

Requests& PopupManager::PopupQueue() {
  return Manager()._popupQueue;
}

bool PopupManager::AnyPopupsLeft() {
  return !Manager()._popupQueue.empty() || !Manager()._openPopupsQueue.empty() || currentShownPopup ||
         CheckForExitingPopupsCount() > 0;
}

// Pop-ups that come before the machine goes on.
int PopupManager::CheckForPopupsCount() {
  return Count(Manager()._popupQueue,
               [now = Moment::Now()](auto& popup) { return popup && TurnOf(popup, now) <= Turn::AfterSpin; });
}

int PopupManager::CheckForExitingPopupsCount() {
  return static_cast<int>(Manager()._displayingPopups.size());
}

std::string PopupManager::GetNextPopupName() {
  return CheckForPopupsCount() > 0 ? NameOf(Manager()._popupQueue.front()) : "";
}

Requests PopupManager::GetAllPopupsByName(const std::string& name) {
  Requests found;
  std::copy_if(Manager()._popupQueue.begin(), Manager()._popupQueue.end(), std::back_inserter(found), IsNamed(name));
  return found;
}

bool PopupManager::IsPopupDisplaying(const std::string& name) {
  return Count(Manager()._displayingPopups, IsNamed(name)) > 0;
}

int PopupManager::CheckForPopupInQueueCountByName(const std::string& name) {
  return Count(Manager()._popupQueue, IsNamed(name)) + Count(Manager()._openPopupsQueue, IsNamed(name));
}

int PopupManager::CheckForPopupCountByName(const std::string& name) {
  auto& manager = Manager();
  auto count = [&name](Requests& requests, const char* list) {
    if (std::erase(requests, nullptr) > 0)
      log::Error("CheckForPopupCountByName there is a null item in {0} list", list);
    return Count(requests, IsNamed(name));
  };
  return count(manager._popupQueue, "_popupQueue") + count(manager._displayingPopups, "_displayingPopups") +
         count(manager._openPopupsQueue, "_openPopupsQueue");
}

int PopupManager::CheckForPopupCountByAssetBundleType(AssetBundleControllerType type) {
  auto& manager = Manager();
  auto isOfType = [type](auto& popup) { return popup && popup->BundleType == type; };
  return Count(manager._popupQueue, isOfType) + Count(manager._displayingPopups, isOfType) +
         Count(manager._openPopupsQueue, isOfType) + Count(manager._childPopups, isOfType);
}

std::shared_ptr<Bundles::BundleAssetTracker> PopupManager::GetBundleAssetTracker() {
  return Manager()._bundlePopupRecognizer;
}

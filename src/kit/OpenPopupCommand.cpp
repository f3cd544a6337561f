/*
 * Brings a pop-up's template from its package, waits for data too where asked, and hands the
 * finished request to PopupManager. Begin turns away doubles, enters the command in the shared
 * openers list, and starts the deadline and the load. OnLoaded and Provide both lead to
 * ShowWhenComplete, which goes on once both parts are there. Showing and giving up both pass
 * through End, which lets just the first of them go on.
 */
#include "kit/OpenPopupCommand.h"

#include "core/ComesByItself.h"
#include "core/OfLogin.h"
#include "core/log.h"
#include "engine/content/PackageCache.h"
#include "engine/content/Resources.h"
#include "kit/AskUntilAnswered.h"
#include "kit/BringTemplate.h"
#include "network/ConnectionState.h"
#include "network/ConnectionWarnings.h"
#include "records/AssetBundleControllerType.h"
#include "records/ShownScene.h"
#include "screens/ConnectionPopups.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"
#include "ui/UnseenEnds.h"

namespace {

constexpr double LongestUnasked = 3;  // seconds for which the screen is covered though nobody has tapped

// Each is kept alive by its deadline, and leaves the list when it ends.
std::vector<PopupOpener*> openers;

// In whatever queue they wait, they are made from their templates later.
std::vector<std::pair<std::weak_ptr<Popup>, AssetBundleControllerType>> handedOver;

// A request that nobody holds any more counts as made, so that it can't keep its package in use
// for good.
bool IsMade(const std::weak_ptr<Popup>& request) {
  auto kept = request.lock();
  return !kept || kept->script.GetPulse().IsSet();
}

// This command may live on for a while, and an answer may still come. Whoever waits for the end needn't.
PopupPtr LetGo(PopupPtr& request) {
  return std::exchange(request, Popup::New());
}

class OpenPlainPopupCommand : public OpenPopupCommand<OpenPlainPopupCommand> {
 public:
  explicit OpenPlainPopupCommand(Plan plan) : _given(std::move(plan)) {}

 private:
  void InternalExecute() override { Open(std::move(_given)); }
  Plan _given;
};

}  // namespace

void LoadTemplateFromPackage(AssetBundleControllerType package, const std::string& templateName,
                             Action<Ref<Object>> onLoaded, Action<> onFailed, const LoadFailureTexts& texts) {
  // A download that has failed is tried again, and may still bring the package. Nobody waits for it then.
  struct Asker {
    Action<Ref<Object>> onLoaded;
    Action<> onFailed;
  };
  // Shared by all the ways in which the load can end. The first takes the callbacks out, and later
  // ones find nothing to call.
  auto asker = std::make_shared<std::optional<Asker>>(Asker{std::move(onLoaded), std::move(onFailed)});
  Ref login = PresentLogin::Get();
  auto end = [=](const Ref<Object>& loaded, const std::string& failure) {
    auto told = std::exchange(*asker, {});
    if (!told) return;
    if (!login) return told->onFailed();  // what it was for has gone with that login
    if (loaded) return told->onLoaded(loaded);
    log::Error(failure.empty()
                   ? Format("Couldn't load prefab named {0} from AssetBundle {1}!", templateName, NameOf(package))
                   : failure);
    told->onFailed();
  };
  if (package == AssetBundleControllerType::NONE) return end(Resources::LoadTemplate(templateName), texts.missing);
  // A package that failed is tried again by itself. The player waits for that, and on a lost line until it is back.
  constexpr double UntilNextTry = 6;  // by then it is known, too, whether the line is lost
  // The lost connection is told of only while someone still waits for this load, under the same
  // login and with the screen covered.
  auto fail = [=] {
    if (*asker && login && PlayerWaits::DoesAny()) http::TellOfLostConnection();
    end(nullptr, texts.notDownloaded);
  };
  auto giveUp = [=](const auto&) {
    // Waiting wouldn't make room, so this fails at once.
    if (PackageDownload::LackedRoom()) return fail();
    // After 6 seconds it fails if the line was there both at the start and at the end of them;
    // otherwise it waits for PlayerWaits::TimeLimit more. A package that arrives meanwhile still
    // goes to the asker through take.
    After(UntilNextTry, nullptr, [=, wasLost = ConnectionState::LostConnection] {
      After(wasLost || ConnectionState::LostConnection ? PlayerWaits::TimeLimit : 0, nullptr, fail);
    });
  };
  auto take = [=](AssetPackagePtr there) { end(there->LoadAssetFromPackage<Object>(templateName), texts.missing); };
  ReferencerProvider::ManagerAssetsBundle()->GetBundleByType(package, take, {}, {}, false, giveUp);
}

void OpenPopupFromPackage(PopupOpener::Plan plan, SHOW_POPUP_STATE state, Action<> onError) {
  New<OpenPlainPopupCommand>(std::move(plan))->WithShowPopupState(state).WithOnError(std::move(onError)).Execute();
}

bool PopupOpener::IsOpening(const std::string& popupName) {
  return std::ranges::any_of(openers, [&](const PopupOpener* each) {
    return each->_plan.request->PopupName == popupName && !each->IsUnwanted();
  });
}

// One that has passed its deadline but is owed stays in the list, yet no longer counts here.
bool PopupOpener::IsAnyOpening() {
  return std::ranges::any_of(openers, [](auto* each) { return !each->_isLate && !each->IsUnwanted(); });
}

// A pop-up needs its package through three stages: while its opener runs, after it was handed over
// and until it is made, and while it stands in the manager's queue. Unlike IsOpening, this counts
// unwanted openers too.
bool PopupOpener::IsOpeningFrom(AssetBundleControllerType package) {
  std::erase_if(handedOver, [](auto& each) { return IsMade(each.first); });
  auto waits = [&](auto& request) { return request && request->BundleType == package && !IsMade(request); };
  return std::ranges::any_of(openers, [&](auto* each) { return each->_plan.package == package; }) ||
         std::ranges::any_of(handedOver, [&](auto& each) { return each.second == package; }) ||
         std::ranges::any_of(PopupManager::PopupQueue(), waits);
}

std::string PopupOpener::CommandName() const {
  std::string name = ClassName(*this);
  return name.substr(name.rfind('.') + 1);
}

bool PopupOpener::IsAlreadyExecuting(const std::string& popupName) const {
  if (!IsOpening(popupName)) return false;
  log::Warning("Command {0} Is already being executed", CommandName());
  return true;
}

void PopupOpener::AbandonAll() {
  // While way is being made, only the openers whose request is passing are given up.
  Abandon([](auto& each) { return !IsMakingWay() || IsPassing(each._plan.request); });
}

void PopupOpener::AbandonUnwanted() {
  Abandon(&PopupOpener::IsUnwanted);
}

void PopupOpener::UncoverForPopup() {
  for (auto* each : openers)
    if (each->_plan.wait == Wait::Shown) each->_wait.reset();
}

void PopupOpener::Abandon(const std::string& popupName) {
  Abandon([&](auto& each) { return each._plan.request->PopupName == popupName; });
  PopupManager::RemoveFromQueues(popupName);
}

void PopupOpener::Abandon(const std::function<bool(const PopupOpener&)>& isGone) {
  // Giving up removes a command from openers and runs callbacks, so the list can't be walked
  // meanwhile. The shared pointers also keep each command alive until its turn.
  std::vector<std::shared_ptr<CommandBase>> all;
  for (auto* each : openers)
    if (isGone(*each)) all.push_back(each->shared_from_this());
  for (auto& each : all) static_cast<PopupOpener&>(*each).GiveUp();
}

bool PopupOpener::Open(Plan plan) {
  return Begin(std::move(plan));
}

bool PopupOpener::OpenWhenProvided(Plan plan) {
  // Set before Begin, so that a template that comes first doesn't show the pop-up without its
  // data.
  _waitsForData = true;
  return Begin(std::move(plan));
}

bool PopupOpener::Begin(Plan plan) {
  const auto& name = plan.request->PopupName;
  TellEndOf(plan.request);
  if (plan.ifOpen == IfOpen::Refuse && IsOpening(name)) {
    // The new request is refused, but a tap isn't lost: an opener of the same name that came by
    // itself now covers the screen and counts as tapped for.
    for (auto* each : openers) {
      bool isTappedFor = each->_plan.wait == Wait::AfterTap && each->_wait;
      if (plan.wait != Wait::AfterTap || each->_plan.request->PopupName != name || isTappedFor) continue;
      each->_plan.wait = Wait::AfterTap;  // it was coming by itself, and now the player waits for it
      each->_wait.emplace();
      Await(each->_plan.request);
    }
    return _onError(), false;
  }
  if (plan.ifOpen == IfOpen::Refuse && IsUpOrComing(name, plan.wait == Wait::AfterTap)) return _onError(), false;
  _plan = std::move(plan);
  // ShowWhenComplete takes a set Prefab as the sign that the template has come, so one left from
  // earlier must go.
  _plan.request->Prefab = nullptr;
  if (_plan.wait == Wait::AfterTap) Await(Passing(_plan.request));  // until the next tap
  openers.push_back(this);
  // A pop-up that comes by itself covers the screen only in the lobby, and only if no other is
  // shown.
  bool holdsUp = _plan.wait == Wait::Shown && ShownScene::IsLobby() && !PopupManager::currentShownPopup;
  if (_plan.wait == Wait::AfterTap || holdsUp) _wait.emplace();
  SetDeadline();  // whoever waits in vain is told first
  // If a tap has taken the opener over within these seconds, its wait is no longer Shown and the
  // cover stays.
  if (_plan.wait == Wait::Shown)
    After(LongestUnasked, nullptr, {this, [this] {
                                      if (_plan.wait == Wait::Shown) _wait.reset();
                                    }});
  Action<Ref<Object>> take(this, &PopupOpener::OnLoaded);
  // What is owed has no way to fail here, and OnTimeOut gives it a new deadline each time.
  if (_plan.isOwed)
    BringTemplateFromPackage(_plan.package, _plan.templateName, take, _plan.failureTexts);
  else
    LoadTemplateFromPackage(_plan.package, _plan.templateName, take, {this, &PopupOpener::Fail}, _plan.failureTexts);
  return true;
}

void PopupOpener::SetDeadline() {
  _deadline = After(TimeLimit, nullptr, {this, &PopupOpener::OnTimeOut});
}

// The template may just have been read: the pop-up is made in a frame of its own.
void PopupOpener::OnLoaded(Ref<Object> loaded) {
  constexpr double NextFrame = 0.001;
  _plan.request->Prefab = loaded;
  After(NextFrame, nullptr, {this, &PopupOpener::ShowWhenComplete});
}

void PopupOpener::AskForData(const Action<Action<>>& ask) {
  // After a tap, a failed question ends the opening. Otherwise it is asked again, but only while
  // this command is still among the openers.
  if (_plan.wait == Wait::AfterTap) return ask({this, &PopupOpener::Fail});
  AskUntilAnswered({this, [this, ask](Action<> onFailed) {
                      if (std::ranges::count(openers, this) > 0) ask(onFailed);
                    }});
}

void PopupOpener::Provide(const AnyData& data) {
  // Only the first answer counts. If the template isn't there yet, OnLoaded comes back to
  // ShowWhenComplete later.
  if (!std::exchange(_waitsForData, false)) return;
  if (data) _plan.request->prefabObject = data;
  ShowWhenComplete();
}

void PopupOpener::ShowWhenComplete() {
  // End drops the deadline, which may be the last to hold this command.
  auto kept = KeepAlive();
  if (IsUnwanted()) return Fail();
  if (_waitsForData || !_plan.request->Prefab) return;
  if (_plan.wait == Wait::Shown) _wait.reset();
  // End clears _wait, so this copy keeps the cover until the request has been handed over.
  auto tapped = _plan.wait == Wait::AfterTap ? _wait : std::nullopt;  // the queue lets come at once what he waits for
  auto gift = _plan.gift;
  // False when the command was given up before; a template or answer that comes late then shows
  // nothing.
  if (!End()) return;
  PopupPtr request = LetGo(_plan.request);
  // The listener does nothing but hold the gift, which thus lives on with the request after End
  // has let go of it.
  if (gift) request->OnDestroyedAction.AddListener([gift] {});
  // The command has left openers, so from here on this entry tells IsOpeningFrom that the package
  // is needed.
  handedOver.emplace_back(request, _plan.package);
  {
    ComesByItself byItself(!tapped);
    HandOver(request);
  }
  StopAwaiting(request);
  OnOpened();
  _onOpened();
}

void PopupOpener::HandOver(const PopupPtr& request) {
  PopupManager::ShowPopupByState(request, _showPopupState);
}

void PopupOpener::OnTimeOut() {
  _isLate = true;
  _plan.gift = nullptr;
  if (_plan.isOwed) return SetDeadline();
  log::Error("{0}: Timed out opening {1}", ClassName(*this), _plan.templateName);
  Fail();
}

void PopupOpener::Fail() {
  // Asked before GiveUp, which clears _wait. The player is told only if he tapped and his wait
  // isn't over.
  bool isMissed = _plan.wait == Wait::AfterTap && _wait && !_wait->IsOver();
  GiveUp();
  if (isMissed) UIlogic::TellOfRefusal();
}

// Ends the command without a word to the player, as when it is abandoned. A second call does
// nothing, so _onError isn't called again.
void PopupOpener::GiveUp() {
  auto kept = KeepAlive();
  if (!End()) return;
  StopAwaiting(LetGo(_plan.request));
  OnFailed();
  _onError();
}

bool PopupOpener::End() {
  // Being in the list is what marks a command as running, so only the first caller gets true.
  if (std::erase(openers, this) == 0) return false;
  _plan.gift = nullptr;
  std::exchange(_deadline, {}).KillSilently();
  _wait.reset();
  return true;
}

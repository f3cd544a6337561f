/*
 * Leads the player into the lounge once the packages it needs are on the device.
 * WithLoungePackages is the gate for both the pop-up and the scene. LoungeLobbyButton takes over
 * the column's LoungeDynamicButton, gives it a new click action, and moves it between the column
 * and its own object whenever the scene changes, a login completes or the event ends. What a click
 * does depends on where the player is at that moment.
 */
#include "features/lounge/LoungeButtons.h"

#include "core/StartState.h"
#include "core/log.h"
#include "features/lounge/LoungeHelp.h"
#include "features/lounge/LoungeListener.h"
#include "kit/DownloadSign.h"
#include "network/ConnectionWarnings.h"
#include "player/balance/header.h"
#include "player/buttons/DynamicButtonManager.h"
#include "records/AssetBundleControllerType.h"
#include "records/PlayState.h"
#include "records/design/LobbyDesign.h"
#include "records/slots/ClientData.h"
#include "services/Pictures.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "shell/scenes/VoraSceneManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(LoungeSideButton);
REGISTER_COMPONENT(LoungeLobbyButton);

namespace {

// The others have a way back of their own, or belong to something that the player is in the middle of.
bool IsPlainMachine() {
  return ShownScene::IsSlot() && !PlayState::isInLounge && !PlayState::isInHighRollersLounge &&
         !PlayState::isInQuestSlot && !PlayState::isInSurvivorSlot && !PlayState::isInStory;
}

// Unless it also leads to the infinite challenges.
bool HasNowhereToLead() {
  // The list of types holds the pop-ups' package plus one for each running feature, so fewer than
  // two means that no feature runs. Without login data the answer is no.
  return LoungeHelp::Data() && !LoungeListener::Instance->isLoungeActive() &&
         LoungeListener::GetCurrentLoungeTypes().size() < 2;
}

void GoToLoungeScene() {
  // Fetching packages takes time and the player may have gone elsewhere meanwhile, so the place is
  // checked at this moment and not just at the tap.
  if (!IsPlainMachine()) return;
  header::OnClickReturnedToLobbyBtn(true);  // the machine is left as by its home button
  VoraSceneManager::SwitchScene(MainScene::Lounge);
}

}  // namespace

// Takes the last package off the list, fetches it, then calls itself with the rest. With A and B
// in the list, B is fetched first, then A, then goOn runs. An empty list runs goOn at once.
void WithLoungePackages(std::vector<AssetBundleControllerType> packages, Action<> goOn, const PlayerWaits& wait) {
  // Checked in each round, so a wait that ends halfway stops both the remaining packages and goOn.
  if (wait.IsOver()) return;
  if (packages.empty()) return goOn();
  auto next = packages.back();
  packages.pop_back();
  Job package = ReferencerProvider::ManagerAssetsBundle()->GetBundleJob(next);
  // Each fills a frame with what has to be unpacked.
  package.OnComplete([=] { After(0.01, nullptr, [=] { WithLoungePackages(packages, goOn, wait); }); });
  package.OnKill([wait] {
    // A killed job ends the chain without goOn. The player is told only while still waiting for
    // it.
    if (!wait.IsOver()) http::TellOfLostConnection();
  });
}

void FetchAndOpenLounge() {
  WithLoungePackages(LoungeListener::GetCurrentLoungeTypes(), [] { LoungeListener::Instance->OpenLounge(); });
}

// ---- In the side bar

void LoungeSideButton::OnStart() {
  // The sign is tied to the packages needed at this moment, which is why the click handler may run
  // OnStart again.
  _downloadObject = DownloadSign::On(GetObject(), LoungeListener::GetCurrentLoungeTypes(), 0.5f);
}

void LoungeSideButton::OnButtonClickedHandler() {
  // An event that has ended needs fewer.
  auto& packages = ReferencerProvider::ManagerAssetsBundle();
  // The sign may still miss a package that is no longer needed. If everything needed now is
  // stored, a new sign is made from the present list, and this same tap can go through.
  if (!_downloadObject->IsStored() && packages->IsFeatureInStorage(LoungeListener::GetCurrentLoungeTypes())) OnStart();
  if (_downloadObject->IsStoredElseFetch()) SideButtonBase::OnButtonClickedHandler();
}

// ---- In the column

namespace Lobby::Side {

REGISTER_COMPONENT(LoungeDynamicButton);

// The design may keep it between two events.
void LoungeDynamicButton::OnEnabled() {
  // When hidden, the button skips the base class's own enabling.
  HasNowhereToLead() ? GetObject().SetActive(false) : LobbyDynamicButtonBase::OnEnabled();
}

void LoungeDynamicButton::OverrideButtonOnClick(Action<> onClick) {
  if (!btn) return;
  // Earlier actions are dropped, so a press runs only the one given last.
  btn->OnPress.RemoveAll();
  btn->OnPress.Add(onClick);
}

void LoungeDynamicButton::ToggleButtonInteractable(bool state) {
  if (!btn) return;
  btn->SetInteractable(state);
  btn->Get<Image>()->takesTouches = state;
}

void LoungeDynamicButton::KeepCaptionSize() {
  // The inverse cancels the parent's scale: under a parent at 0.5 the caption gets 2, which makes
  // full size again. Only x is read, so the parent should be scaled evenly, and never to 0.
  float scale = 1 / GetObject().Parent()->place.LocalScale().x;
  if (featureTextPro) featureTextPro->GetPlace().SetLocalScale({scale, scale});
}

}  // namespace Lobby::Side

void LoungeLobbyButton::OnStart() {
  loaderObject->SetActive(false);
  auto button = DynamicButtonManager::Instance->GetBtnByType(LobbyButtonTypes::LOUNGE, false);
  loungeDynamicButton = button ? button->Get<Lobby::Side::LoungeDynamicButton>() : nullptr;
  // Without a button in the column nothing below is subscribed, so the handlers can use
  // loungeDynamicButton without checking it.
  if (!loungeDynamicButton) return;
  // Kept before the first move, since OnMovedScene needs it to bring the button back.
  _column = button->GetObject().Parent();
  loaderObject->SetParent(button->GetObject(), Keep::LocalPlace);
  loungeDynamicButton->OverrideButtonOnClick({this, &LoungeLobbyButton::OnClick});
  LoungeListener::ToggleLoungeLobbyButtons.Add(this, &LoungeLobbyButton::toggleButtonInteraction);
  // A login may bring another event, so the picture and the place are both worked out again.
  StartState::OnUserLoginComplete.AddSingle({this, &LoungeLobbyButton::FetchIcon});
  StartState::OnUserLoginComplete.AddSingle({this, &LoungeLobbyButton::OnMovedScene});
  ShownScene::MovedScene.Add(this, [this](auto&) { OnMovedScene(); });
}

// The button keeps its own picture until the server's has come.
void LoungeLobbyButton::FetchIcon() {
  if (!LoungeHelp::Data() || !LoungeHelp::Data()->ClientData) return;
  std::string address = LoungeHelp::Data()->ClientData->lobbySlotIconURL;
  if (address.empty())
    return log::Error("Error: LoungeLobbyButton - missing URL link to LoungeSlotIcon or SideButtonIcon!");
  // Shown during the download only; onEnd hides it whether or not the picture has come.
  loaderObject->SetActive(true);
  auto onEnd = [this, address](bool hasCome) {
    loaderObject->SetActive(false);
    if (!hasCome) log::Error("Error: LoungeLobbyButton - couldn't download LoungeSlotIcon from URL -> " + address);
  };
  Utils::DownloadImageFromUrl(address, loungeDynamicButton->GetButtonImage(), {this, onEnd}, false, true);
}

void LoungeLobbyButton::OnMovedScene() {
  Object& button = loungeDynamicButton->GetObject();
  // The former job is killed first, so one at most is pending however often the scene changes.
  // When the event ends this method runs again, and OnEventEnd then gives an empty job.
  _eventEnd.Kill();
  _eventEnd = LoungeHelp::OnEventEnd(this, {this, &LoungeLobbyButton::OnMovedScene});
  // Only live collections keep the button on a machine. With the infinite challenges alone it goes
  // back to the column.
  if (IsPlainMachine() && LoungeListener::IsCollectionModelsActive()) {
    button.SetParent(GetObject(), Keep::LocalPlace);
    button.SetActive(true);
  } else {
    auto& entry = loungeDynamicButton->GetBtnData();
    button.SetActive(entry && entry->enabled && !HasNowhereToLead());
    // A button already in the column keeps its position; only one that returns is put first.
    if (button.Parent() != _column) {
      button.SetParent(_column, Keep::LocalPlace);
      button.MoveFirst();
    }
  }
  // Comes last because the scale to cancel belongs to the parent, which may just have changed.
  loungeDynamicButton->KeepCaptionSize();
}

void LoungeLobbyButton::OnClick() {
  if (!ShownScene::IsSlot()) return OnClick_OpenLounge();
  auto packages = LoungeListener::GetCurrentLoungeTypes();
  // Asked for only on the way to the scene. As the last in the list it is the first to be fetched.
  packages.push_back(AssetBundleControllerType::LOUNGE_MAIN);
  WithLoungePackages(packages, &GoToLoungeScene);
}

void LoungeLobbyButton::OnClick_OpenLounge() {
  if (click) Utils::PlaySound("voraStoryClick", {}, click);
  FetchAndOpenLounge();
  // Further taps are blocked for two seconds while the lounge opens.
  toggleButtonInteraction(false);
  After(2, this, [this] { toggleButtonInteraction(true); });
}

void LoungeLobbyButton::toggleButtonInteraction(bool state) {
  loungeDynamicButton->ToggleButtonInteractable(state);
}

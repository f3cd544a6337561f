#include "player/buttons/DynamicButtonManager.h"

#include "core/StartState.h"
#include "core/log.h"
#include "engine/basics/Words.h"
#include "engine/content/Describe.h"
#include "engine/records/EnumNames.h"
#include "player/buttons/Neighbours.h"
#include "player/prizes/Neighbours.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "records/design/ManagerDesignUnity.h"

using objectLogic::ManagerDesignUnity;

namespace Lobby::Base {

REGISTER_COMPONENT(DynamicButtonManager);

namespace {

using enum LobbyButtonTypes;

Shared<objectLogic::LobbyDesign> Design() {
  return ManagerDesignUnity::Current().lobbyDesign;
}

}  // namespace

// ---- Life

void DynamicButtonManager::OnCreated() {
  VoraMonoton::OnCreated();
  for (auto& button : footerBtns) GiveOwnClass(button);
  for (auto& button : leftSideBtns) GiveOwnClass(button);
}

// Hidden meanwhile, so that the new component has its parts before its hooks run.
void DynamicButtonManager::GiveOwnClass(ButtonRef& button) {
  auto kind = _kinds.find(button->GetBtnType());
  if (kind == _kinds.end()) return;
  Object& object = button->GetObject();
  bool wasShown = object.IsActive();
  object.SetActive(false);
  auto plain = std::exchange(button, kind->second(object));
  button->TakePartsOf(*plain);
  plain->Destroy();
  object.SetActive(wasShown);
}

void DynamicButtonManager::OnStart() {
  ShownScene::MovedScene.Add(this, &DynamicButtonManager::MovedScene);
  StartState::OnUserReLogin.Add(this, &DynamicButtonManager::OnUserReLogin);
  if (uIRestrictionsController) {
    uIRestrictionsController->OnLockedUI.Add(this, &DynamicButtonManager::OnLockedUI);
    uIRestrictionsController->OnUnlockedUI.Add(this, &DynamicButtonManager::OnUnlockedUI);
  }
  Start(this, BindWhenLoaded());
}

Routine DynamicButtonManager::BindWhenLoaded() {
  co_await Until([this] { return GameState::user && Design() && whenLoadingCompleteObj->IsActive(); });
  After(1, this, [this] {
    for (auto& button : leftSideBtns)
      if (button) button->OnEnabledGameObj.AddOnly(this, &DynamicButtonManager::OnEnabledSideBtnGameObj);
    auto bind = [this] {
      SetBtns(true);
      SetBtns(false);
    };
    bind();
    GameState::OnManagerDesignUnityReady.AddListener({this, bind});  // a later login may bring others
  });
}

// ---- Finding buttons

Ref<LobbyDynamicButtonBase> DynamicButtonManager::GetBtnByType(LobbyButtonTypes type, bool isFooter) const {
  return GetBtnByType(type, isFooter ? footerBtns : leftSideBtns);
}

Ref<LobbyDynamicButtonBase> DynamicButtonManager::GetBtnByType(LobbyButtonTypes type,
                                                               const std::vector<ButtonRef>& buttons) {
  for (auto& button : buttons)
    if (button && button->GetBtnType() == type) return button;
  return {};
}

DynamicButtonManager::Entry DynamicButtonManager::GetDataBtnByType(const std::vector<Entry>& entries,
                                                                   const std::string& typeName) {
  for (auto& entry : entries)
    if (entry && IsSameWord(entry->featureID, typeName)) return entry;
  return {};
}

// ---- Binding

void DynamicButtonManager::SetBtns(bool isFooter) {
  if (auto design = Design()) {
    auto& entries = isFooter ? design->footerButtons : design->leftButtons;
    try {
      for (auto& button : isFooter ? footerBtns : leftSideBtns) {
        auto entry = button ? GetDataBtnByType(entries, NameOf(button->GetBtnType())) : nullptr;
        if (entry) Bind(*button, isFooter ? AdjustForFooter(button->GetBtnType(), entry, entries) : entry);
      }
    } catch (const std::exception& error) {
      log::WriteToConsole(LogLevel::Error, "doLoopBtns dynamicbuttonmanager failed - " + ExceptionText(error));
    }
  }
  CheckForTeamButton();
}

void DynamicButtonManager::Bind(LobbyDynamicButtonBase& button, const Entry& entry) {
  button.BindData(entry);
  button.GetObject().SetActive(entry->enabled);
  if (entry->enabled) CallbackBindItem(button.GetBtnType());
}

// The season pass takes the place of the challenges, and the album that of the sale. The design itself stays as the
// server sent it.
DynamicButtonManager::Entry DynamicButtonManager::AdjustForFooter(LobbyButtonTypes type, const Entry& entry,
                                                                  const std::vector<Entry>& entries) const {
  auto album = GetBtnByType(ENVELOPES, true) ? GetDataBtnByType(entries, NameOf(ENVELOPES)) : nullptr;
  auto adjusted = Entry::New(*entry);
  if (type == MISSIONS_ROYALE) adjusted->enabled &= neighbours::isMissionsRoyaleEnabled();
  if (type == CHALLENGES) adjusted->enabled &= !neighbours::isMissionsRoyaleEnabled();
  if (type == ENVELOPES) adjusted->enabled = IsAlbumDataIsValidAndEnabled(entry);
  if (type == HOTSALE && album) adjusted->enabled = !IsAlbumDataIsValidAndEnabled(album);
  return adjusted;
}

bool DynamicButtonManager::IsAlbumDataIsValidAndEnabled(const Entry& entry) {
  return entry && entry->enabled && GameState::user && GameState::user->isAlbumExist && Design() &&
         ManagerDesignUnity::Current().stampsAlbum;
}

void DynamicButtonManager::CheckForTeamButton() {
  auto teams = GetBtnByType(TEAMS, true), tournaments = GetBtnByType(TOURNAMENTS, true);
  if (!teams || !tournaments) return;
  bool hasTeams = neighbours::isTeamActive();
  teams->GetObject().SetActive(hasTeams);
  tournaments->GetObject().SetActive(!hasTeams && tournaments->GetBtnData());  // unless the design never names it
}

// ---- The column

void DynamicButtonManager::OnEnabledSideBtnGameObj(LobbyDynamicButtonBase&, LobbyButtonTypes) {
  int shown = 0;
  for (auto& button : leftSideBtns)
    if (button && button->GetObject().IsActive() && ++shown > maxBtnsForLeftSide) button->GetObject().SetActive(false);
  if (auto first = GetBtnByType(highestPrioritySideBtn, false)) first->GetObject().MoveFirst();
}

Ref<LobbyDynamicButtonBase> DynamicButtonManager::GetValidLobbySideBtn() const {
  for (auto& button : leftSideGrid->GetAllInChildren<LobbyDynamicButtonBase>(true))
    if (button->GetObject().IsActive()) return button;
  return {};
}

void DynamicButtonManager::MovedScene(const std::string& scene) {
  if (scene == "slotGame_" + GameState::RecentSlotSceneID) {
    auto first = GetValidLobbySideBtn();
    if (!first || first->GetBtnType() != VORACHASE) return;
    currentSideBtnInSlot = first;
    first->GetObject().SetActive(neighbours::isChaseAvailableInSlot());
  } else if (scene == "lobby" && currentSideBtnInSlot) {
    Object& chase = std::exchange(currentSideBtnInSlot, {})->GetObject();
    chase.SetParent(leftSideGrid, Keep::LocalPlace);
    chase.MoveFirst();
    chase.SetActive(true);
  }
}

void DynamicButtonManager::OnUserReLogin() {
  MovedScene(ShownScene::IsLobby() ? "lobby" : ShownScene::currentSceneName);
}

// ---- Level locks

bool DynamicButtonManager::IsCorrectRestrectionType(UIRestrictionsType restriction, LobbyButtonTypes type) {
  if (restriction == UIRestrictionsType::NEW_INBOX) return type == GIFTINBOX;
  return NameOf(restriction) == NameOf(type);
}

void DynamicButtonManager::OnLockedUI(UIRestrictionsType type) {
  for (auto& button : footerBtns)
    if (button && IsCorrectRestrectionType(type, button->GetBtnType()))
      button->SetLockedClick({this, [this, type] { GetUIRestrection()->OnBtnClick(NameOf(type)); }});
}

void DynamicButtonManager::OnUnlockedUI(UIRestrictionsType type) {
  for (auto& button : footerBtns)
    if (button && IsCorrectRestrectionType(type, button->GetBtnType())) button->SetLockedClick({});
}

}  // namespace Lobby::Base

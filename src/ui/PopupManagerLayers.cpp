// How a request becomes a live pop-up on the canvas of its layer.
#include "core/log.h"
#include "engine/basics/Words.h"
#include "engine/content/Resources.h"
#include "engine/drawing/Newcomers.h"
#include "engine/scene/Canvas.h"
#include "network/Neighbours.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

namespace {

constexpr const char* Copied = "(Clone)";

bool IsUp(const Ref<PopupBase>& popup) {
  return popup && !popup->IsDestroyed();
}

// The coin store does, and what a machine shows. Sales count as the machine's, too, but it doesn't wait for them.
bool ClearsItself(const Object& object) {
  if (SmallLetters(object.name).find("coinstore") != std::string::npos) return true;
  auto script = object.Get<PopupBase>();
  auto popup = script ? script->PopupData : nullptr;
  if (IsMakingWay() && StaysInTheWay(popup)) return true;
  return PopupManager::currentShownPopup && popup && popup->PopupManagerType == PopupManagerType::Slots &&
         !IsPassing(popup);
}

}  // namespace

Ref<PopupBase> PopupManager::InitPopup(const PopupPtr& popup) {
  auto script = setPopupScript(popup);
  if (!script) return {};
  try {
    popup->script = script;
    Newcomers::Add(script->GetObject());  // first, so that one which ends in the next line isn't seen to fade
    script->initPopup(popup->prefabObject);
    if (!IsUp(script)) return {};
    _displayingPopups.push_back(popup);
    ComeBefore(_openPopupsQueue, popup);
    OnPopupDataCreated(*script);
  } catch (const std::exception& error) {
    log::Error("{0}: Error initiating popup named '{1}! ex -> {2}", "PopupManager", popup->PopupName,
               ExceptionText(error));
    if (IsUp(script) && !Guard("ending a pop-up that did not start", [&] { script->DestroyPopup(); }))
      script->GetObject().Destroy();
  }
  return IsUp(script) ? script : nullptr;
}

// What fails here counts as ended at once: whoever waits for the end is told, and the queue goes on.
Ref<PopupBase> PopupManager::setPopupScript(const PopupPtr& popup) {
  popupGO = nullptr;
  Ref<Object> object;
  try {
    Ref<Object> prefab = popup->Prefab;
    if (!popup->prefabPath.empty()) {
      prefab = Resources::LoadTemplate(popup->prefabPath);
      if (!prefab) throw std::runtime_error("there is no template " + popup->prefabPath);
    } else if (!prefab) {
      ErrorLoadingPopup();
      popup->OnDestroyedAction.Invoke();
      log::Error("PopupManager: No prefab Path String Or Prefab Object: " + popup->PopupName);
      return {};
    }
    popupGO = object = Object::Copy(prefab);
    spawnedGameObjects.push_back({object, object->name});
    OnPopupSpawned(object, popup->PopupName);

    auto script = object->Get<PopupBase>();
    if (!script) {
      log::Error("Missing SceneManager script on object name " + object->name);
      object->Destroy();
      popup->OnDestroyedAction.Invoke();
      return {};
    }
    Prepare(popup, *script);
    return script;
  } catch (const std::exception& error) {
    log::Error("No prefab Path String Or Prefab Object - {0}", ExceptionText(error));
    if (object) object->Destroy();
    popup->OnDestroyedAction.Invoke();
    return {};
  }
}

void PopupManager::Prepare(const PopupPtr& popup, PopupBase& script) {
  script.PopupData = popup;
  if (auto parent = FindParent(*popup, script)) script.GetObject().SetParent(parent, Keep::LocalPlace);
  if (!script.blackBG_Object && script.DisplayBlackBg && BlackBgPrefab)
    script.SetBlackBG(Object::Copy(BlackBgPrefab, script.GetObject()));
  Notify(*popup, script);
  if (popup->DialogResponse) script.DialogResponse = popup->DialogResponse;
  if (popup->DialogResponseObj) script.DialogResponseObj = popup->DialogResponseObj;
  script.popupName = popup->PopupName;
}

// A layer without a canvas leaves the choice to the request. What is made for a canvas always gets one, since nobody
// would see it without.
Ref<Object> PopupManager::FindParent(const Popup& popup, const PopupBase& script) const {
  if (auto canvas = GetCanvas(popup.popupType == PopupType::DEFAULT ? script.GetPopupType() : popup.popupType))
    return canvas;
  bool isForAnyCanvas =
      popup.Parent ? popup.Parent == neighbours::mainCanvas() : script.GetPlace().IsRect() && !script.Get<Canvas>();
  return isForAnyCanvas ? GetCanvas(PopupType::PopupCanvas) : popup.Parent;
}

// Tells those that are open, or the parent, that this one comes, and when it goes.
void PopupManager::Notify(const Popup& popup, PopupBase& script) {
  std::vector<Ref<PopupBase>> others;
  if (popup.PopupShowNotification == PopupShowNotification::All) others = World::FindAll<PopupBase>();
  if (popup.PopupShowNotification == PopupShowNotification::Parent && popup.Parent)
    others = {popup.Parent->Get<PopupBase>()};
  auto tell = [others, self = Ref<PopupBase>(script)](void (PopupBase::*what)()) {
    try {
      for (auto& other : others)
        if (IsUp(other) && other.GetEvenIfDying() != self.GetEvenIfDying()) ((*other).*what)();
    } catch (const std::exception& error) {
      log::Error(error);
    }
  };
  if (others.empty()) return;
  tell(&PopupBase::onChildPopupStart);
  WhenEnded(script, [tell] { tell(&PopupBase::onChildPopupEnd); });
}

// ---- Layers

Ref<Object> PopupManager::GetCanvas(PopupType type) {
  for (auto& entry : Instance->canvasArray)
    if (entry.Type == type) return entry.Canavs;
  return {};
}

int PopupManager::GetCanvasChildCountByCanvasType(PopupType type) {
  return GetCanvas(type)->ChildCount();
}

void PopupManager::ClearCanvas(PopupType type) const {
  auto canvas = GetCanvas(type);
  if (!canvas) return;
  for (auto& child : canvas->Children())
    if (!ClearsItself(*child)) child->Destroy();
}

void PopupManager::ClearAllCanvases() const {
  for (auto& entry : canvasArray)
    if (entry.Type != PopupType::MainCanvas && entry.Type != PopupType::System) ClearCanvas(entry.Type);
  if (popupGO && !ClearsItself(*popupGO)) popupGO->Destroy();
}

// ---- Those that were made

Ref<Object> PopupManager::GetSpawnedObj(const std::string& name) {
  for (auto& spawned : Instance->spawnedGameObjects)
    if (spawned.name == name + Copied) return spawned.object;
  return {};
}

void PopupManager::ClearSpawnObj(const Ref<Object>& object) {
  if (!Instance) return;
  auto& all = Instance->spawnedGameObjects;
  auto found = std::find_if(all.begin(), all.end(),
                            [&](auto& each) { return each.object.GetEvenIfDying() == object.GetEvenIfDying(); });
  if (found != all.end()) all.erase(found);
}

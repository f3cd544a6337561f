/*
 * Opens and ends placeholder pop-ups by identifier. The dictionary holds a request from its
 * creation until its end, whether that comes through DestroyEmptyPopup or from the pop-up itself,
 * and while it is there a second one under the same identifier is refused with an error.
 */
#include "ui/EmptyPopup.h"

#include "core/StartState.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "network/Neighbours.h"
#include "ui/PopupManager.h"

REGISTER_COMPONENT(EmptyPopup);
REGISTER_COMPONENT(EmptyPopupsManager);

// Pop-ups that waited when a login ended never come up, so they don't tell their end either.
void EmptyPopupsManager::OnStart() {
  StartState::OnUserReLogin.Add(this, [this] { _emptyPopupsDictionary.clear(); });
}

void EmptyPopupsManager::CreateEmptyPopup(const std::string& identifier) {
  if (identifier.empty()) return log::Error("EmptyPopupsManager: Missing EmptyPopup's identifier!!!");
  if (_emptyPopupsDictionary.contains(identifier))
    return log::Error(
        "EmptyPopupsManager: EmptyPopupDictionary already contains an EmptyPopup with an identifier "
        "of '" +
        identifier + "'!");
  auto request = Popup::New()
                     ->WithName("EMPTY_POPUP")
                     ->WithPrefab(_emptyPopupPrefab->GetObject())
                     ->WithParent(neighbours::mainCanvas())
                     ->WithNotification(PopupShowNotification::All)
                     ->WithBlackBackground(true);
  // Whoever hears of its end before this one may have opened another under the same identifier.
  request->WithPopupDestroyed({this, [this, ended = std::weak_ptr(request)] {
                                 // The request holds this handler, so a shared pointer to it in
                                 // here would keep both alive for good.
                                 std::erase_if(_emptyPopupsDictionary,
                                               [&](auto& each) { return each.second == ended.lock(); });
                               }});
  // Entered before OpenPopup, so that the request is already known should anything ask for it
  // during that call.
  _emptyPopupsDictionary[identifier] = request;
  PopupManager::OpenPopup(request);
}

void EmptyPopupsManager::DestroyEmptyPopup(const std::string& identifier) {
  auto found = _emptyPopupsDictionary.find(identifier);
  if (found == _emptyPopupsDictionary.end())
    return log::Error(
        "EmptyPopupsManager: EmptyPopupDictionary doesn't contain an EmptyPopup with an identifier "
        "of '" +
        identifier + "'!");
  // The erase below destroys the dictionary's own pointer, so this one has to keep the request for
  // the steps after it.
  PopupPtr request = found->second;
  _emptyPopupsDictionary.erase(found);
  // Without a script there is no page to destroy yet, and the request is taken out of the queues
  // instead.
  if (request->script)
    request->script->DestroyPopup();
  else
    PopupManager::RemoveFromQueues(request);
}

/*
 * Copies a template line for each queued pop-up and rebuilds the whole list when a pop-up is added
 * or destroyed while the panel is enabled.
 */
#include "shell/devtools/PopupsQueuePanel.h"

#include "engine/content/Describe.h"
#include "ui/PopupManager.h"

REGISTER_COMPONENT(PopupsQueuePanel);

void PopupsQueuePanel::OnEnabled() {
  // The template is hidden and serves only to be copied, which is why CreatePopupsQueue switches
  // each copy on.
  _textObject->GetObject().SetActive(false);
  CreatePopupsQueue();
  PopupManager::OnPopupAdded.Add(this, &PopupsQueuePanel::CreatePopupsQueue);
  if (PopupManager::Instance) PopupManager::Instance->OnPopupDestroyed.Add(this, &PopupsQueuePanel::CreatePopupsQueue);
}

void PopupsQueuePanel::OnDisabled() {
  PopupManager::OnPopupAdded.RemoveAllOf(this);
  if (PopupManager::Instance) PopupManager::Instance->OnPopupDestroyed.RemoveAllOf(this);
}

void PopupsQueuePanel::CreatePopupsQueue() {
  for (auto& text : _textObjects) text->GetObject().Destroy();
  _textObjects.clear();
  if (!PopupManager::Instance) return;
  for (auto& popup : PopupManager::PopupQueue()) {
    auto text = _textObjects.emplace_back(Object::Copy(_textObject, _textsContainer));
    text->Set(popup->PopupName);
    text->GetObject().SetActive(true);
  }
}

#include "features/teams/home/TeamsChatMessageWindow.h"

#include "core/NumberText.h"
#include "engine/widgets/ScrollView.h"
#include "features/teams/TeamsModel.h"
#include "features/teams/TeamsService.h"

namespace Vora::Features::Teams {

REGISTER_COMPONENT(TeamsChatMessageWindow);

void TeamsChatMessageWindow::OnStart() {
  Service().SetNewChatMessageListener({this, &TeamsChatMessageWindow::OnTeamsMessageDataReceived});
  BindButtons();
  if (auto team = Model().TeamData)
    for (auto& message : team->chat) Add(message);
  ShowMinimized();
  ShowUnread();
}

void TeamsChatMessageWindow::BindButtons() {
  _toggleChatButton->OnPress.Add(this, [this] { _isChatMaximized ? MinimizeChatWindow() : MaximizeChatWindow(); });
  _maximizeChatButton->OnPress.Add(this, &TeamsChatMessageWindow::MaximizeChatWindow);
  _minimizeChatButton->OnPress.Add(this, &TeamsChatMessageWindow::MinimizeChatWindow);
  _sendChatMessageButton->OnPress.Add(this, &TeamsChatMessageWindow::OnSendButtonClicked);
  _sendChatMessageButton->SetInteractable(false);
  _chatTextInputField->OnChange.Add(this,
                                    [this](auto& text) { _sendChatMessageButton->SetInteractable(!text.empty()); });
}

// ---- Reading

void TeamsChatMessageWindow::OnTeamsMessageDataReceived(const TeamChatMessageData& message) {
  if (message.guid != TeamsModel::UserId()) ShowUnread();
  Add(message);
  ShowMinimized();
  ScrollToNewest();
}

void TeamsChatMessageWindow::Add(const TeamChatMessageData& message) {
  _latest.push_back(message);
  if (_latest.size() > _minimizedChatItems.size()) _latest.erase(_latest.begin());

  bool isFromSystem = TeamsChatMessageItem::IsFromSystem(message);
  if (!isFromSystem && message.source != "user") return;
  auto& original = isFromSystem                           ? _systemItemTemplate
                   : message.guid == TeamsModel::UserId() ? _ownItemTemplate
                                                          : _memberItemTemplate;
  auto item = Object::Copy(original, _chatComponentTargetWindow);
  item->Show(message);
  if (isFromSystem) AddDaySpacer(message, item->GetObject());
}

// Only the system's messages count: a day begins right after the last one of the day before.
void TeamsChatMessageWindow::AddDaySpacer(const TeamChatMessageData& message, const Ref<Object>& item) {
  auto day = std::chrono::floor<std::chrono::days>(message.date.AsWritten());
  if (!_lastSystemItem || day != _lastSystemDay) {
    auto spacer = Object::Copy(_spacerTemplate, _chatComponentTargetWindow);
    spacer->SetTimerStampSpacerItem(day);
    spacer->GetObject().SetIndex(_lastSystemItem ? _lastSystemItem->Index() + 1 : 0);
  }
  _lastSystemItem = item;
  _lastSystemDay = day;
}

void TeamsChatMessageWindow::ShowMinimized() {
  for (size_t i = 0; i < _minimizedChatItems.size(); ++i) {
    _minimizedChatItems[i]->GetObject().SetActive(i < _latest.size());
    if (i < _latest.size()) _minimizedChatItems[i]->Show(_latest[i]);
  }
}

void TeamsChatMessageWindow::ShowUnread() {
  ShowCount(_chatNotificationObject, _chatNotificationCountText, Service().GetNewMessageCounter());
}

// Once the list is shown and laid out.
void TeamsChatMessageWindow::ScrollToNewest() {
  After(0.05, this, [this] { _chatComponentTargetWindow->GetInParents<ScrollView>()->SetVertical(0); });
}

// ---- Writing. A message shows when the server has pushed it back

void TeamsChatMessageWindow::OnSendButtonClicked() {
  _sendChatMessageButton->SetInteractable(false);
  Action<> clear(this, [this] { _chatTextInputField->SetValue(""); });
  std::string text = Utils::TrimSpaces(_chatTextInputField->Value());
  if (text.empty()) return clear();
  Service().SendChatMessage(text, clear, {this, [this] { _sendChatMessageButton->SetInteractable(true); }});
}

// ---- Its two sizes

void TeamsChatMessageWindow::MaximizeChatWindow() {
  _isChatMaximized = true;
  _chatAnimator->SetTrigger("Max");
  Service().ResetNewMessageCounter();
  ShowUnread();
  ScrollToNewest();
}

void TeamsChatMessageWindow::MinimizeChatWindow() {
  _isChatMaximized = false;
  _chatAnimator->SetTrigger("Min");
}

}  // namespace Vora::Features::Teams

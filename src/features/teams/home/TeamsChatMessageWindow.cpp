/*
 * Runs a team's chat, from the stored messages to new ones and the player's own writing. OnStart
 * adds what the team already has, and later messages come through OnTeamsMessageDataReceived; both
 * ways end in Add, which feeds the large list and the short history of the small window. What the
 * player sends isn't added at once but when it comes back as a message. Until then _written holds
 * it, so that an answer, a failure or the message itself can be matched to it.
 */
#include "features/teams/home/TeamsChatMessageWindow.h"

#include "core/NumberText.h"
#include "engine/widgets/ScrollView.h"
#include "features/teams/TeamsModel.h"
#include "features/teams/TeamsService.h"

namespace Vora::Features::Teams {

REGISTER_COMPONENT(TeamsChatMessageWindow);

void TeamsChatMessageWindow::OnStart() {
  Service().SetNewChatMessageListener({this, &TeamsChatMessageWindow::OnTeamsMessageDataReceived});
  // A sender who was unknown in the small window gets a name once the member is known.
  Events().OnNewTeamMemberAdded.AddListener({this, &TeamsChatMessageWindow::ShowMinimized});
  BindButtons();
  if (auto team = Model().TeamData)
    for (auto& message : team->chat) Add(message);
  ShowMinimized();
  ShowUnread();
}

void TeamsChatMessageWindow::BindButtons() {
  _toggleChatButton->OnPress.Add(this, &TeamsChatMessageWindow::ToggleChatWindow);
  _maximizeChatButton->OnPress.Add(this, &TeamsChatMessageWindow::MaximizeChatWindow);
  _minimizeChatButton->OnPress.Add(this, &TeamsChatMessageWindow::MinimizeChatWindow);
  _sendChatMessageButton->OnPress.Add(this, &TeamsChatMessageWindow::OnSendButtonClicked);
  // The field's changes turn it on. Spaces alone do so too, and OnSendButtonClicked deals with
  // them.
  _sendChatMessageButton->SetInteractable(false);
  _chatTextInputField->OnChange.Add(this, &TeamsChatMessageWindow::OnChatTextInputValueChanged);
}

void TeamsChatMessageWindow::OnChatTextInputValueChanged(const std::string& text) {
  _sendChatMessageButton->SetInteractable(!text.empty());
}

void TeamsChatMessageWindow::ToggleChatWindow() {
  _isChatMaximized ? MinimizeChatWindow() : MaximizeChatWindow();
}

// ---- Reading

void TeamsChatMessageWindow::OnTeamsMessageDataReceived(const TeamChatMessageData& message) {
  // The place in the list is read before Add, which makes the list longer. A message without a
  // guid is not the player's own.
  bool isOwn = message.guid == TeamsModel::UserId(), readsOlder = IsReadingOlderOnes();
  if (!isOwn) ShowUnread();
  if (isOwn && message.text == Utils::TrimSpaces(_written)) ForgetWritten(_written);  // its answer may be lost
  Add(message);
  ShowMinimized();
  // The player's own message is scrolled to in any case; another's leaves a player who has
  // scrolled up where they are.
  if (isOwn || !readsOlder) ScrollToNewest();
}

void TeamsChatMessageWindow::Add(const TeamChatMessageData& message) {
  _chatHistory.push_back(message);
  // One is added at a time, so one removal is enough: with two small items, A and B followed by C
  // become B and C.
  if (_chatHistory.size() > _minimizedChatItems.size()) _chatHistory.erase(_chatHistory.begin());

  CreateChatMessageItem(message);
}

void TeamsChatMessageWindow::CreateChatMessageItem(const TeamChatMessageData& message) {
  if (TeamsChatMessageItem::IsFromSystem(message)) {
    auto item = Object::Copy(_systemItemTemplate, _chatComponentTargetWindow);
    item->SetSystemChatMessageItem(message);
    return AddDaySpacer(message, item->GetObject());
  }
  // Messages from any other source get no line in the large list.
  if (message.source != "user") return;
  if (message.guid == TeamsModel::UserId())
    Object::Copy(_ownItemTemplate, _chatComponentTargetWindow)->SetMainUserMessageItem(message);
  else
    Object::Copy(_memberItemTemplate, _chatComponentTargetWindow)->SetMemberMessageItem(message);
}

// Only the system's messages count: a day begins right after the last one of the day before.
void TeamsChatMessageWindow::AddDaySpacer(const TeamChatMessageData& message, const Ref<Object>& item) {
  auto day = std::chrono::floor<std::chrono::days>(message.date.Local());
  if (!_lastSystemItem || day != _lastSystemDay) {
    auto spacer = Object::Copy(_spacerTemplate, _chatComponentTargetWindow);
    spacer->SetTimerStampSpacerItem(day);
    // The system's item is already in the list. If the last one of the day before has index 7 and
    // members wrote at 8 and 9, the heading goes to 8, above their messages. The first heading of
    // the list goes to 0.
    spacer->GetObject().SetIndex(_lastSystemItem ? _lastSystemItem->Index() + 1 : 0);
  }
  _lastSystemItem = item;
  _lastSystemDay = day;
}

void TeamsChatMessageWindow::ShowMinimized() {
  for (size_t i = 0; i < _minimizedChatItems.size(); ++i) {
    _minimizedChatItems[i]->GetObject().SetActive(i < _chatHistory.size());
    if (i < _chatHistory.size()) _minimizedChatItems[i]->SetMinimizedChatMessageItem(_chatHistory[i]);
  }
}

void TeamsChatMessageWindow::ShowUnread() {
  ShowCount(_chatNotificationObject, _chatNotificationCountText, Service().GetNewMessageCounter());
}

bool TeamsChatMessageWindow::IsReadingOlderOnes() const {
  constexpr float NearEnd = 60;
  auto list = _chatComponentTargetWindow->GetInParents<ScrollView>();
  // Position is a fraction, with 0 at the newest, and the room turns it into a distance: 0.05 of
  // 600 is 30 and counts as the end, 0.2 is 120 and doesn't. A bare fraction would mean more the
  // longer the list gets.
  return list->Position().y * list->Room().y > NearEnd;
}

// Once the list is shown and laid out.
void TeamsChatMessageWindow::ScrollToNewest() {
  After(0.05, this, [this] { _chatComponentTargetWindow->GetInParents<ScrollView>()->SetVertical(0); });
}

// ---- Writing. A message shows when the server has pushed it back

void TeamsChatMessageWindow::OnSendButtonClicked() {
  _notSent->SetActive(false);
  _sendChatMessageButton->SetInteractable(false);
  _written = _chatTextInputField->Value();
  std::string text = Utils::TrimSpaces(_written);
  // Takes a copy of what was written. If another message is sent before this answer comes, the two
  // differ and the late answer changes nothing.
  Action<> forget(this, [this, written = _written] { ForgetWritten(written); });
  // A text of spaces alone isn't sent but just cleared from the field.
  text.empty() ? forget() : Service().SendChatMessage(text, forget, {this, &TeamsChatMessageWindow::OfferAgain});
}

// What has been typed since then stays.
void TeamsChatMessageWindow::ForgetWritten(std::string written) {
  // The parameter is a copy because OnTeamsMessageDataReceived passes _written itself, which is
  // cleared below; through a reference nothing would be left to cut off.
  if (written != _written) return;
  _written.clear();
  _notSent->SetActive(false);
  std::string now = _chatTextInputField->Value();
  // Sent "hi" and now "hi there" leaves " there". If the start has been changed, the field stays
  // whole.
  if (now.starts_with(written)) _chatTextInputField->SetValue(now.substr(written.size()));
}

void TeamsChatMessageWindow::OfferAgain() {
  // The message may have come back before the failure was told. Then _written is empty, and there
  // is nothing to mark as unsent.
  _notSent->SetActive(!_written.empty());
  _sendChatMessageButton->SetInteractable(!_chatTextInputField->Value().empty());
}

// ---- Its two sizes

void TeamsChatMessageWindow::MaximizeChatWindow() {
  _isChatMaximized = true;
  _chatAnimator->SetTrigger(CHAT_MAX_TRIGGER);
  // Before ShowUnread, which reads this counter.
  Service().ResetNewMessageCounter();
  ShowUnread();
  ScrollToNewest();
}

// What has come meanwhile was read.
void TeamsChatMessageWindow::MinimizeChatWindow() {
  _isChatMaximized = false;
  _chatAnimator->SetTrigger(CHAT_MIN_TRIGGER);
  Service().ResetNewMessageCounter();
  ShowUnread();
}

void TeamsChatMessageWindow::OnDestroyed() {
  // Leaving with the large chat open counts as having read it; with the small one the count
  // remains.
  if (_isChatMaximized) Service().ResetNewMessageCounter();
}

}  // namespace Vora::Features::Teams

// The team's chat: small, with its last two messages, or large, with all of them and a field to write in.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/scene/Object.h"
#include "engine/text/Text.h"
#include "engine/widgets/TextField.h"
#include "engine/widgets/Widgets.h"
#include "features/teams/home/TeamsChatItems.h"

namespace Vora::Features::Teams {

// One component for both sizes: each message goes to the large list and the small items whichever
// is shown, so a change of size needs no refilling. The unread count is kept by the service and
// merely shown here.
class TeamsChatMessageWindow : public Component {
 protected:
  void OnStart() override;
  void OnDestroyed() override;

 private:
  static constexpr const char *CHAT_MAX_TRIGGER = "Max", *CHAT_MIN_TRIGGER = "Min";

  void BindButtons();
  void OnTeamsMessageDataReceived(const TeamChatMessageData& message);
  void Add(const TeamChatMessageData& message);
  void CreateChatMessageItem(const TeamChatMessageData& message);
  void AddDaySpacer(const TeamChatMessageData& message, const Ref<Object>& item);
  void ShowMinimized();
  void ShowUnread();
  bool IsReadingOlderOnes() const;
  void ScrollToNewest();
  void OnSendButtonClicked();
  // By value, as the argument may be _written, which it clears.
  void ForgetWritten(std::string written);
  void OfferAgain();
  void MaximizeChatWindow();
  void MinimizeChatWindow();
  void ToggleChatWindow();
  void OnChatTextInputValueChanged(const std::string& text);

  bool _isChatMaximized = false;
  // Held with its outer spaces, just as typed, so that it can be cut from the field; it is trimmed
  // for sending and comparing.
  std::string _written;                           // the message that is on its way, or wasn't sent
  std::vector<TeamChatMessageData> _chatHistory;  // as much of its end as the small window shows
  // Null until the first system message. Together with _lastSystemDay it tells whether a new day
  // has begun and where its heading goes.
  Ref<Object> _lastSystemItem;
  std::chrono::sys_days _lastSystemDay;
  Ref<Animator> _chatAnimator;
  Ref<Button> _toggleChatButton, _maximizeChatButton, _minimizeChatButton, _sendChatMessageButton;
  Ref<Object> _chatNotificationObject, _chatComponentTargetWindow, _notSent;
  Ref<Text> _chatNotificationCountText;
  // The four templates are copied into _chatComponentTargetWindow, one copy for each line of the
  // large list.
  Ref<TeamsChatSystemMessageItem> _systemItemTemplate;
  Ref<TeamsChatMainUserMessageItem> _ownItemTemplate;
  Ref<TeamsChatUserMessageItem> _memberItemTemplate;
  Ref<TeamsChatTimeSpacerItem> _spacerTemplate;
  // Their number is also the limit of _chatHistory, so adding an item lengthens the small window
  // without a change in the code.
  std::vector<Ref<TeamsChatMinimizedMessageItem>> _minimizedChatItems;
  Ref<TextField> _chatTextInputField;
  // Leaves out the running state, such as _written and _chatHistory, and lists just the references
  // to parts of the scene.
  BOOST_DESCRIBE_CLASS(TeamsChatMessageWindow, (Component), (), (),
                       (_chatAnimator, _toggleChatButton, _maximizeChatButton, _minimizeChatButton,
                        _sendChatMessageButton, _chatNotificationObject, _chatComponentTargetWindow,
                        _chatNotificationCountText, _systemItemTemplate, _ownItemTemplate, _memberItemTemplate,
                        _spacerTemplate, _minimizedChatItems, _chatTextInputField, _notSent))
};

}  // namespace Vora::Features::Teams

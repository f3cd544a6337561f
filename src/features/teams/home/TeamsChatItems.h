// The lines of the team's chat.
#pragma once

#include "engine/scene/Object.h"
#include "engine/text/Text.h"
#include "features/teams/TeamsLooks.h"

namespace Vora::Features::Teams {

// A message's text and time. It grows with the text.
class TeamsChatMessageItem : public Component {
 public:
  // A message without a source counts as the system's. Both the large list and the small window
  // choose their look by this, so a change here affects both.
  static bool IsFromSystem(const TeamChatMessageData& message) {
    return message.source.empty() || message.source == "system";
  }

 protected:
  // Sets the text before it measures, since the item's height follows from the laid-out text. The
  // derived items call it before they add a sender.
  void Show(const TeamChatMessageData& message);
  // False: the team doesn't know them.
  static bool ShowSender(const TeamChatMessageData& message, const Ref<Text>& name, const Ref<Image>& face);

 private:
  // Filled by Show alone, so the derived classes have no access to them.
  Ref<Text> _messageText, _timeStampText;
  BOOST_DESCRIBE_CLASS(TeamsChatMessageItem, (Component), (), (), (_messageText, _timeStampText))
};

// Needs no sender: the text and the time are the whole of it. The window also uses these items to
// find where a new day's heading goes.
class TeamsChatSystemMessageItem : public TeamsChatMessageItem {
 public:
  void SetSystemChatMessageItem(const TeamChatMessageData& message) { Show(message); }
  BOOST_DESCRIBE_CLASS(TeamsChatSystemMessageItem, (TeamsChatMessageItem), (), (), ())
};

// The player's own.
class TeamsChatMainUserMessageItem : public TeamsChatMessageItem {
 public:
  // Skips ShowSender, so the player's own messages carry neither name nor face.
  void SetMainUserMessageItem(const TeamChatMessageData& message) { Show(message); }
  BOOST_DESCRIBE_CLASS(TeamsChatMainUserMessageItem, (TeamsChatMessageItem), (), (), ())
};

// Another member's.
class TeamsChatUserMessageItem : public TeamsChatMessageItem {
 public:
  void SetMemberMessageItem(const TeamChatMessageData& message);

 private:
  // Set again if the sender was unknown at first and a new member is announced.
  Ref<Text> _userNameText;
  Ref<Image> _memberPicImage;
  BOOST_DESCRIBE_CLASS(TeamsChatUserMessageItem, (TeamsChatMessageItem), (), (), (_userNameText, _memberPicImage))
};

// One of the two lines that the small window shows.
class TeamsChatMinimizedMessageItem : public TeamsChatMessageItem {
 public:
  void SetMinimizedChatMessageItem(const TeamChatMessageData& message);

 private:
  static constexpr const char* SYSTEM_NAME_TEXT = "System:";

  // Holds "System:" or the sender's name with a colon.
  Ref<Text> _sourceNameText;
  // Of this and _userPicImage one is active at a time. The items are used again for other
  // messages, so both are switched on each filling.
  Ref<Object> _systemPicObject;
  Ref<Image> _userPicImage;
  BOOST_DESCRIBE_CLASS(TeamsChatMinimizedMessageItem, (TeamsChatMessageItem), (), (),
                       (_sourceNameText, _systemPicObject, _userPicImage))
};

// A heading between the days, not a message, and so it stands apart from TeamsChatMessageItem. It
// takes a local calendar day and words it by its distance from today.
class TeamsChatTimeSpacerItem : public Component {
 public:
  void SetTimerStampSpacerItem(std::chrono::sys_days day);

 private:
  Ref<Text> _timeStampText;
  BOOST_DESCRIBE_CLASS(TeamsChatTimeSpacerItem, (Component), (), (), (_timeStampText))
};

}  // namespace Vora::Features::Teams

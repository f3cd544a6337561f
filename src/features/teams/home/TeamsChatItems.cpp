/*
 * Fills the lines of a chat: messages with text and time, their senders' names and faces, and
 * headings for the days. The message items share Show and, where a sender is named, ShowSender,
 * which looks the member up in the team. Two things are brought up to date later: an unknown
 * sender when a member joins, and a day's heading at midnight.
 */
#include "features/teams/home/TeamsChatItems.h"

#include "core/TimeLeft.h"
#include "features/teams/TeamsModel.h"
#include "features/teams/TeamsService.h"

namespace Vora::Features::Teams {

REGISTER_COMPONENT(TeamsChatMessageItem);
REGISTER_COMPONENT(TeamsChatSystemMessageItem);
REGISTER_COMPONENT(TeamsChatMainUserMessageItem);
REGISTER_COMPONENT(TeamsChatUserMessageItem);
REGISTER_COMPONENT(TeamsChatMinimizedMessageItem);
REGISTER_COMPONENT(TeamsChatTimeSpacerItem);

void TeamsChatMessageItem::Show(const TeamChatMessageData& message) {
  _messageText->Set(message.text);
  _timeStampText->Set(ToText(message.date.Local(), "HH:mm"));
  // A text laid out 90 high in a place of 40 lacks 50, and the whole item grows by that. One that
  // sizes itself, or fits, leaves the height as it is.
  float lacking = _messageText->LaidOutSize().y - _messageText->GetPlace().Height();
  if (!_messageText->autoSize && lacking > 0) GetPlace().SetHeight(GetPlace().Height() + lacking);
}

bool TeamsChatMessageItem::ShowSender(const TeamChatMessageData& message, const Ref<Text>& name,
                                      const Ref<Image>& face) {
  // Both are needed for a look-up: a message with a guid, and a player who is in a team. Otherwise
  // the sender is shown as unknown, with id 0 or the guid and no picture.
  auto* member = message.guid && Model().IsUserInTeam() ? Model().GetTeamMemberData(*message.guid) : nullptr;
  name->Set(member ? Format("{0}:", member->name) : "Unknown User:");
  ShowFace(face, message.guid.value_or(0), member ? member->img : "");
  return member;
}

void TeamsChatUserMessageItem::SetMemberMessageItem(const TeamChatMessageData& message) {
  Show(message);
  if (ShowSender(message, _userNameText, _memberPicImage)) return;
  // Who has just joined may write before the team's answer has come.
  Events().OnNewTeamMemberAdded.AddListener({this, [=, this] { ShowSender(message, _userNameText, _memberPicImage); }});
}

void TeamsChatMinimizedMessageItem::SetMinimizedChatMessageItem(const TeamChatMessageData& message) {
  Show(message);
  _systemPicObject->SetActive(IsFromSystem(message));
  _userPicImage->GetObject().SetActive(!IsFromSystem(message));
  if (IsFromSystem(message)) return _sourceNameText->Set(SYSTEM_NAME_TEXT);
  // The result isn't needed here: TeamsChatMessageWindow fills these items again when a member
  // joins.
  ShowSender(message, _sourceNameText, _userPicImage);
}

void TeamsChatTimeSpacerItem::SetTimerStampSpacerItem(std::chrono::sys_days day) {
  auto today = std::chrono::floor<std::chrono::days>(Clock::Local());
  auto daysAgo = (today - day).count();
  _timeStampText->Set(daysAgo == 0 ? "Today" : daysAgo == 1 ? "Yesterday" : ToText(UtcTime(day), "MMM d, yyyy"));
  // Sets itself anew for the next local midnight: at 22:30 that is an hour and a half from now. So
  // "Today" turns into "Yesterday", and then into the date.
  OnDate(Clock::Utc() + (today + std::chrono::days(1) - Clock::Local()), this,
         [this, day] { SetTimerStampSpacerItem(day); });
}

}  // namespace Vora::Features::Teams

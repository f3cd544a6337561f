#include "features/inbox/InboxCommands.h"

#include "core/log.h"
#include "network/Neighbours.h"
#include "network/httpAPICommand.h"
#include "player/balance/header.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "shell/scenes/MainCanvas.h"
#include "ui/PopupManager.h"

namespace Features::NewInbox {

SendGiftCommand::SendGiftCommand(std::vector<int> destUserIds) : InboxCommand(httpAPICommand::NEW_INBOX_SEND_GIFT) {
  _body->creatorId = GameState::user->guid;
  _body->destUserIds = std::move(destUserIds);
}

void OpenNewInboxCommand::InternalExecute() {
  constexpr const char* Name = "NEW_INBOX";
  if (IsOpening(Name)) return log::logMsg(LogLevel::Warning, "OpenNewInboxCommand: Already Opening New Inbox Popup");
  if (PopupManager::CheckForPopupCountByName(Name) > 0)
    return log::logMsg(LogLevel::Warning, "OpenNewInboxCommand: New Inbox Popup Already in Popup Manager");
  OpenWhenProvided({.package = AssetBundleControllerType::NEW_INBOX,
                    .templateName = "InboxPopup",
                    .request = Popup::New()
                                   ->WithName(Name)
                                   ->WithParent(_parentObject ? _parentObject : neighbours::mainCanvas())
                                   ->WithNotification(PopupShowNotification::All),
                    .wait = _wait,
                    .failureTexts = {"OpenNewInboxCommand: Couldn't find prefab named 'InboxPopup' in asset bundle!",
                                     "OpenNewInboxCommand: Failed To Download Bundle"}});
  New<GetInboxDataCommand>()
      ->WithResponseHandler({this, &OpenNewInboxCommand::OnData})
      .WithErrorHandler({this, [this] { Refuse("Received Response Error On Get Inbox Data Request"); }})
      .Execute();
}

void OpenNewInboxCommand::OnData(std::shared_ptr<GetInboxResponseData> answer) {
  if (!answer->inboxData || !answer->friendsAndGifts) return Refuse("Received Gifts Data Is Null");
  std::erase(answer->inboxData->voraMessages, Shared<objectLogic::Message>());
  std::erase(answer->inboxData->zendeskMessages, Shared<ZendeskMessage>());
  std::erase(answer->friendsAndGifts->friendsWithGiftsData, Shared<FriendWithGifts>());
  Provide(answer);
}

void OpenNewInboxCommand::Refuse(const std::string& reason) {
  log::logMsg(LogLevel::Error, "OpenNewInboxCommand: " + reason);
  Fail();
}

void MarkDisplayed(objectLogic::Message& message) {
  message.isDisplayed = true;
  GameState::user->UpdateMessageDisplayedByID(message.id, true);
  header::OnUpdateMessagesEvent();
}

void ShowLoader(bool isShown) {
  if (MainCanvas::instance) MainCanvas::instance->ShowHideLoadingScreen(isShown);
}

Action<const HttpAnswer&> EndingLoader(Action<const HttpAnswer&> take) {
  return [take](const HttpAnswer& answer) {
    ShowLoader(false);
    take(answer);
  };
}

}  // namespace Features::NewInbox

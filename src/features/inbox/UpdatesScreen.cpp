#include "features/inbox/UpdatesScreen.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/inbox/InboxCommands.h"
#include "features/inbox/InboxPopup.h"
#include "player/adverts/AdReports.h"
#include "player/adverts/VoraAdsService.h"
#include "player/balance/header.h"
#include "records/GameState.h"
#include "records/User.h"

namespace Features::NewInbox {

using objectLogic::Message;

REGISTER_COMPONENT(UpdatesScreen);
REGISTER_COMPONENT(UpdatesScreenDetailsPanel);

// ---- The list

void UpdatesScreen::Init(const Shared<InboxData>& inbox) {
  _inbox = inbox;
  _details->OnTimerEndedEvent = {this, [this] { RemoveMessageFromUI(_current->id); }};
  InitUpdatesScreen();
  if (!_updatesScreenItemList.empty()) Select(0);
}

void UpdatesScreen::InitUpdatesScreen() {
  _itemsParent->DestroyChildren();
  _updatesScreenItemList.clear();
  _current = nullptr;
  _details->Clear();
  if (VoraAdsService::Instance().CanWatchAd(AdSource::Inbox, true)) AddRow(_watchAdItem, nullptr);
  SortNewestFirst(_inbox->voraMessages);
  for (auto& message : _inbox->voraMessages)
    AddRow(IsMessageAnnouncement(message->couponSource) ? _announcementItem : _rewardItem, message);
  _noMessagesPanel->SetActive(_updatesScreenItemList.empty());
  _details->GetObject().SetActive(!_updatesScreenItemList.empty());
}

void UpdatesScreen::AddRow(const Ref<InboxMessageItem>& prefab, const Shared<Message>& message) {
  size_t index = _updatesScreenItemList.size();
  _updatesScreenItemList.push_back(Object::Copy(prefab, _itemsParent));
  _updatesScreenItemList.back()->InitMessageItem(message,
                                                 {this, [this, index] { SetClickedUpdatesScreenItemDetails(index); }});
}

void UpdatesScreen::Select(size_t index) {
  auto& chosen = _updatesScreenItemList[index];
  for (auto& row : _updatesScreenItemList) row->SetButtonHighlightedState(row == chosen);
  _current = chosen->GetItemData();
  _details->SetDetailsPanelForMessage(_current);
  chosen->SetMessageDisplayed();
  auto unseen = std::ranges::count_if(_inbox->voraMessages, [](auto& message) { return !message->isDisplayed; });
  GetInParents<InboxPopup>()->SetNotification(InboxPopup::Updates, static_cast<int>(unseen));
}

void UpdatesScreen::SetClickedUpdatesScreenItemDetails(size_t index) {
  if (index >= _updatesScreenItemList.size()) return;
  Select(index);
  if (_current) New<SetMessageDisplayedCommand>(_current->id)->Execute();
}

// ---- Reading and deleting

bool UpdatesScreen::BeginRequest() {
  if (!_current) return false;
  if (std::exchange(_isAsking, true)) {
    log::logMsg(LogLevel::Warning, "ReadMessageCommand: the command was already invoked!");
    return false;
  }
  _messageButtons->interactable = false;
  return true;
}

void UpdatesScreen::EndRequest() {
  _messageButtons->interactable = true;
}

// The prize counts, though the inbox may have gone. After a failure the server still has the message for the next
// visit.
void UpdatesScreen::ReadCurrentMessage() {
  if (!BeginRequest()) return;
  auto end = [screen = Ref<UpdatesScreen>(this), id = _current->id] {
    _isAsking = false;
    if (screen) screen->RemoveMessageFromUI(id);
  };
  auto take = [end, from = Ref<Object>(_messageButtons->GetObject())](std::shared_ptr<Message> prize) {
    end();
    if (prize->giftType != AvailablePrizes::MESSAGE_HAS_BEEN_READ_ON_SERVER)
      PrizeMessageService::Instance().HandleExternalMessage(prize, from);
  };
  New<ReadMessageCommand>(_current->id, _current->gameId)->WithResponseHandler(take).WithErrorHandler(end).Execute();
}

void UpdatesScreen::DeleteCurrentMessage() {
  if (!BeginRequest()) return;
  auto end = [screen = Ref<UpdatesScreen>(this), id = _current->id](bool isDeleted) {
    _isAsking = false;
    if (screen) isDeleted ? screen->RemoveMessageFromUI(id) : screen->EndRequest();
  };
  New<DeleteMessageCommand>(_current->id)
      ->WithResponseHandler([end](auto) { end(true); })
      .WithErrorHandler([end] { end(false); })
      .Execute();
}

void UpdatesScreen::RemoveMessageFromUI(std::string id) {
  GameState::user->DeleteMessage(id);
  header::OnUpdateMessagesEvent();
  std::erase_if(_inbox->voraMessages, [&](auto& message) { return message->id == id; });
  EndRequest();
  InitUpdatesScreen();
  SetClickedUpdatesScreenItemDetails(0);
}

// ---- The chosen message

void UpdatesScreenDetailsPanel::Clear() {
  DisableTimer();
  _watchAdPanelObject->SetActive(false);
  _messagePanelObject->SetActive(false);
}

void UpdatesScreenDetailsPanel::SetDetailsPanelForMessage(const Shared<Message>& message) {
  Clear();
  (message ? _messagePanelObject : _watchAdPanelObject)->SetActive(true);
  if (!message) return;
  bool hasPrize = IsMessageReward(*message);
  SetTexts(*message);
  _prizeItemObject->GetObject().SetActive(hasPrize);
  if (hasPrize) _prizeItemObject->SetPrizeData(message);
  _readButton->GetInChildren<Text>()->Set(hasPrize ? "Collect" : "OK");
  _deleteMessageButton->GetObject().SetActive(IsMessageAnnouncement(message->couponSource));
  SetPrizeExpirationTimer(message->endDate);
}

void UpdatesScreenDetailsPanel::SetTexts(const Message& message) {
  constexpr const char* Claws[] = {"NONE", "Silver", "Gold", "Diamond"};
  auto claw =
      Format("{0} Lucky Claw", message.clawId >= 0 && message.clawId < std::ssize(Claws) ? Claws[message.clawId] : "");
  auto& body = message.mobileDesc.empty() ? message.description : message.mobileDesc;
  _titleText->Set(!message.title.empty() && message.clawId >= 1 ? claw : message.title);
  _bodyText->Set(message.description.empty() ? "" : message.giftType == AvailablePrizes::LUCKY_CLAW ? claw : body);
}

void UpdatesScreenDetailsPanel::SetPrizeExpirationTimer(const DateTime& end) {
  auto left = std::chrono::duration_cast<std::chrono::milliseconds>(end.Utc(DateTime::Unmarked::IsUtc) - Clock::Utc());
  if (!end || left.count() <= 0) return;
  _timerGuid = TimerUtils::SetTimer({.timerName = "Inbox prize expiration timer",
                                     .timerType = TimerUtils::EVENT,
                                     .timeLeftInterval = left.count(),
                                     .text = _timerText,
                                     .onTimerEnded = OnTimerEndedEvent,
                                     .textBeforeTimer = "\nExpires In: ",
                                     .includeDays = true,
                                     .pauseOnDisable = true});
}

void UpdatesScreenDetailsPanel::DisableTimer() {
  if (_timerGuid) TimerUtils::RemoveTimer(std::exchange(_timerGuid, {}));
  _timerText->Set("");
}

void UpdatesScreenDetailsPanel::WatchAd() {
  AdReports::Click(VoraAdsModel::INBOX);
  VoraAdsService::Instance().WatchAdWithoutPopup(AdSource::Inbox);
}

}  // namespace Features::NewInbox

/*
 * Runs the list of inbox letters and the panel that shows the chosen one. Init takes the shared
 * inbox data, subscribes to new messages and to scrolling, and builds the rows. Each rebuild
 * clears the rows, the panel and _current, so a selection has to follow it. Select joins the two
 * halves: it highlights the row, sets _current and hands the message to the panel. Reading and
 * deleting send the id of _current to the server, and their answers remove the letter from the
 * user's messages, the inbox data and the screen.
 */
#include "features/inbox/UpdatesScreen.h"

#include "core/TimerUtils.h"
#include "engine/content/Describe.h"
#include "features/inbox/InboxCommands.h"
#include "features/inbox/InboxPopup.h"
#include "features/inbox/MessageCommands.h"
#include "features/notifications/CollectCouponCommand.h"
#include "player/adverts/VoraAdsService.h"
#include "player/balance/header.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/prizes/AvailablePrizes.h"
#include "screens/ConnectionPopups.h"
#include "ui/AutoSpin.h"

namespace Features::NewInbox {

using namespace Vora::Inbox;
using objectLogic::Message;

REGISTER_COMPONENT(UpdatesScreen);
REGISTER_COMPONENT(UpdatesScreenDetailsPanel);

namespace {

// The message has to go before the event is raised, because listeners such as TakeNewLetters walk
// the user's messages.
void Forget(const std::string& messageId) {
  GameState::user->DeleteMessage(messageId);
  header::OnUpdateMessagesEvent();
}

// The inbox may have closed since the question, or have been opened anew.
void Remove(std::string messageId) {
  // Either way Forget runs once: RemoveMessageFromUI calls it itself and then also clears the
  // letter from the list.
  auto screen = World::FindFirst<UpdatesScreen>(true);
  screen ? screen->RemoveMessageFromUI(messageId) : Forget(messageId);
}

}  // namespace

// ---- The list

void UpdatesScreen::Init(const Shared<InboxData>& inbox) {
  _inboxData = inbox;
  // The timer removes whatever is current when it ends. That is the right letter because choosing
  // another one stops the timer first, and a timer is started only for a real message.
  _details->OnTimerEndedEvent = {this, [this] { RemoveMessageFromUI(_current->id); }};
  // What the user has at opening counts as known, so that the first event does not add it a second
  // time.
  for (auto& message : GameState::user->messages)
    if (message) _knownIds.insert(message->id);
  // Two events lead to the same routine. If both fire for one letter, the second call finds no
  // unknown id and changes nothing.
  header::OnUpdateMessagesEvent.Add(this, &UpdatesScreen::TakeNewLetters);
  CollectCouponCommand::UpdatedMessages.Add(this, &UpdatesScreen::TakeNewLetters);
  auto list = _itemsParent->GetInParents<ScrollView>();
  list->OnMoved.Add(this, [this, list](Vec2 position) {
    // The product is the distance still left below the window, and one window's height of it is
    // the limit. With a room of 2000 and a window of 600, a position of 0.3 leaves 600 and adds
    // nothing, while 0.29 leaves 580 and adds 25 letters.
    if (position.y * list->Room().y < list->GetPlace().Height()) AddLetters(LettersAtOnce);
  });
  InitUpdatesScreen();
  // Select does not check its index, so an empty list must not reach it.
  if (!_updatesScreenItemList.empty()) Select(0);
}

// The player goes on with the one that he reads.
void UpdatesScreen::TakeNewLetters() {
  auto& letters = _inboxData->voraMessages;
  size_t before = letters.size();
  // The insertion is test and record in one. Support tickets are recorded as known too, but they
  // are kept out of this list.
  for (auto& message : GameState::user->messages)
    if (message && _knownIds.insert(message->id).second && !dynamic_cast<ZendeskMessage*>(message.Get()))
      letters.push_back(message);
  // Without new letters there is no rebuild, so the rows and the scrolling stay as they are.
  if (letters.size() == before) return;
  // Kept before the rebuild, which sets _current to null.
  auto reading = _current;
  // New letters may sort in above the old ones, so the count grows with them: 25 shown and 2 new
  // make 27 rows, and the letter being read still has one.
  InitUpdatesScreen(_lettersShown + letters.size() - before);
  // Rows are compared by their message, because the index may have shifted. The advert's row
  // carries none, so a null selection finds it again if it is still offered. Otherwise the first
  // row is taken, which exists because a letter was just added.
  auto row = std::ranges::find(_updatesScreenItemList, reading, [](auto& each) { return each->GetItemData(); });
  Select(row == _updatesScreenItemList.end() ? 0 : row - _updatesScreenItemList.begin());
}

// Leaves nothing selected: every caller chooses a row afterwards, if there is one.
void UpdatesScreen::InitUpdatesScreen(size_t letters) {
  _itemsParent->DestroyChildren();
  _updatesScreenItemList.clear();
  _current = nullptr;
  _details->Clear();
  // The advert's row comes first and is not counted in _lettersShown, so with it the letter at
  // index 0 sits in row 1.
  if (VoraAdsService::Instance().CanWatchAd(AdSource::Inbox, true)) AddRow(_watchAdItem, nullptr, UpdateType::WATCH_AD);
  // Rows are made by position in this list, so the order has to be settled before the first one is
  // added.
  SortNewestFirst(_inboxData->voraMessages);
  _lettersShown = 0;
  AddLetters(letters);
  _noMessagesPanel->SetActive(_updatesScreenItemList.empty());
  _details->GetObject().SetActive(!_updatesScreenItemList.empty());
}

// Some players have hundreds: the next ones get their rows as the last row comes near.
void UpdatesScreen::AddLetters(size_t count) {
  auto& letters = _inboxData->voraMessages;
  // Continues where the last call stopped and ends at the last letter: 60 letters in steps of 25
  // reach 25, 50 and 60, and a further call adds nothing.
  for (size_t end = std::min(_lettersShown + count, letters.size()); _lettersShown < end; ++_lettersShown) {
    auto& message = letters[_lettersShown];
    IsMessageAnnouncement(message->couponSource) ? AddRow(_announcementItem, message, UpdateType::ANNOUNCEMENT)
                                                 : AddRow(_rewardItem, message, UpdateType::REWARD);
  }
}

void UpdatesScreen::AddRow(const Ref<UpdatesTabMessageItem>& prefab, const Shared<Message>& message, UpdateType type) {
  // The row's click remembers its index. That holds because rows are only appended until a rebuild
  // discards them together with their callbacks.
  size_t index = _updatesScreenItemList.size();
  _updatesScreenItemList.push_back(Object::Copy(prefab, _itemsParent));
  _updatesScreenItemList.back()->InitMessageItem(message, type,
                                                 {this, [this, index] { SetClickedUpdatesScreenItemDetails(index); }});
}

// Needs an index within the list. It does not tell the server, which is left to
// SetClickedUpdatesScreenItemDetails.
void UpdatesScreen::Select(size_t index) {
  auto& chosen = _updatesScreenItemList[index];
  for (auto& row : _updatesScreenItemList) row->SetButtonHighlightedState(row == chosen);
  _current = chosen->GetItemData();
  // For the advert's row _current is null here, and the type alone tells the panel what to show.
  _details->SetDetailsPanelForMessage(_current, chosen->GetItemType());
  if (!GoesByItself(GetInParents<InboxPopup>()->PopupData)) chosen->SetMessageDisplayed();  // else nobody may look
  SetUpdatesTabNotifications();
}

void UpdatesScreen::SetUpdatesTabNotifications() {
  // Counted afresh from the letters and not from the rows, so letters further down that have no
  // row yet are included.
  auto unseen = std::ranges::count_if(_inboxData->voraMessages, [](auto& message) { return !message->isDisplayed; });
  GetInParents<InboxPopup>()->BadgeOf(InboxPopup::Updates).SetNotification(static_cast<int>(unseen));
}

void UpdatesScreen::SetClickedUpdatesScreenItemDetails(size_t index) {
  // Makes the call with 0 after a removal harmless when that was the last row.
  if (index >= _updatesScreenItemList.size()) return;
  Select(index);
  // Select may have left the letter unmarked, but here it counts as seen in any case. The badge is
  // therefore counted once more.
  _updatesScreenItemList[index]->SetMessageDisplayed();
  SetUpdatesTabNotifications();
  if (_current) TellDisplayed(_current->id);
}

// ---- Reading and deleting

// After a failure the server still has the message for the next visit.
void UpdatesScreen::ReadCurrentMessage() {
  if (!_current) return;
  if (!ReadMessageCommand::IsUnderWay()) _buttons->interactable = false;
  // The handlers capture the id and not the screen, which may be gone when the answer comes.
  // Remove then looks for whichever screen is open.
  New<ReadMessageCommand>()
      ->From(_messageButtons)
      .With(_current->id, _current->gameId)
      .WithResponseHandler([id = _current->id](auto) { Remove(id); })
      .WithErrorHandler([](const std::string& id) {
        Remove(id);
        UIlogic::TellOfRefusal();  // else it would look as if it had paid
      })
      .Execute();
}

void UpdatesScreen::DeleteCurrentMessage() {
  if (!_current) return;
  // Blocked until the answer. A refusal frees the buttons at once and keeps the letter, while
  // success frees them through RemoveMessageFromUI, after its short pause.
  _buttons->interactable = false;
  New<DeleteMessageCommand>()
      ->With(_current->id)
      .WithResponseHandler([id = _current->id](auto) { Remove(id); })
      .WithErrorHandler({this,
                         [this](auto) {
                           _buttons->interactable = true;
                           UIlogic::TellOfRefusal();
                         }})
      .Execute();
}

// The id is taken by value because the message that owns it may be released by the steps below.
void UpdatesScreen::RemoveMessageFromUI(std::string id) {
  Forget(id);
  // The rows are built from this list, which Forget does not touch, so the letter has to be erased
  // here before the rebuild.
  std::erase_if(_inboxData->voraMessages, [&](auto& message) { return message->id == id; });
  _buttons->interactable = false;  // a second tap was not meant for what shows next
  After(0.4, this, [this] { _buttons->interactable = true; });
  // Goes back to the first 25 letters, which is why the list is also scrolled to its top at the
  // end.
  InitUpdatesScreen();
  SetClickedUpdatesScreenItemDetails(0);
  _itemsParent->GetInParents<ScrollView>()->SetVertical(1);
}

// ---- The chosen message

void UpdatesScreenDetailsPanel::Clear() {
  // The old timer has to stop with its letter, since its end would remove whichever one is current
  // by then.
  DisableTimer();
  _watchAdPanelObject->SetActive(false);
  _messagePanelObject->SetActive(false);
}

void UpdatesScreenDetailsPanel::SetDetailsPanelForMessage(const Shared<Message>& message, UpdateType type) {
  Clear();
  if (type == UpdateType::WATCH_AD) OfferAdvert();
  // The advert's row has no message and ends here, with the message panel still hidden by Clear.
  if (!message) return;
  _messagePanelObject->SetActive(true);
  bool hasPrize = IsMessageReward(*message);
  SetTexts(*message);
  _prizeItemObject->GetObject().SetActive(hasPrize);
  if (hasPrize) _prizeItemObject->SetPrizeData(message);
  // Measures the body, so it has to come after SetTexts.
  MakeRoomForText(hasPrize);
  _readButton->GetInChildren<Text>(true)->Set(hasPrize ? "Collect" : "OK");
  _deleteMessageButton->GetObject().SetActive(type == UpdateType::ANNOUNCEMENT && !hasPrize);  // it would be lost
  SetPrizeExpirationTimer(message->endDate);
}

// The offer goes once it was watched or has failed, so each time there is a new one.
void UpdatesScreenDetailsPanel::OfferAdvert() {
  _watchAdPanelObject->DestroyChildren();
  Object::Copy(Resources::LoadTemplate("InboxWatchAd"), _watchAdPanelObject);
  _watchAdPanelObject->SetActive(true);
}

void UpdatesScreenDetailsPanel::SetTexts(const Message& message) {
  constexpr const char* Claws[] = {"NONE", "Silver", "Gold", "Diamond"};
  // The id is an index into the names: 2 gives "Gold Lucky Claw". One outside the table leaves the
  // kind blank instead of reading past the end.
  auto claw =
      Format("{0} Lucky Claw", message.clawId >= 0 && message.clawId < std::ssize(Claws) ? Claws[message.clawId] : "");
  // The mobile text wins if there is one. For a lucky claw the claw's name replaces the text, but
  // an empty body stays empty.
  auto& body = message.mobileDesc.empty() ? message.description : message.mobileDesc;
  _titleText->Set(!message.title.empty() && message.clawId >= 1 ? claw : message.title);
  _bodyText->Set(body.empty() ? "" : message.giftType == AvailablePrizes::LUCKY_CLAW ? claw : body);
}

// A long one takes the place of the picture below, and scrolls where even that is too small.
void UpdatesScreenDetailsPanel::MakeRoomForText(bool hasPrize) {
  constexpr float Usual = 157, WithoutPicture = 438;  // whole lines of the smallest letters
  Place &window = _body->GetPlace(), &text = _bodyText->GetPlace();
  // The text gets the usual height before it is measured, so the height left by the previous
  // letter plays no part.
  text.SetHeight(Usual);
  bool isLong = !hasPrize && _bodyText->LaidOutSize().y > Usual;
  _middle->SetActive(!isLong);
  window.SetHeight(isLong ? WithoutPicture : Usual);
  text.SetHeight(window.Height());
  // A text of 300 without a prize gets the window of 438 and fills it without scrolling, while one
  // of 600 grows to 600 and scrolls. With a prize the window stays at 157, and anything longer
  // scrolls.
  text.SetHeight(std::max(window.Height(), _bodyText->LaidOutSize().y));
  _body->SetVertical(1);
}

void UpdatesScreenDetailsPanel::SetPrizeExpirationTimer(const DateTime& end) {
  // A date without a zone mark is read as UTC, to match the clock it is compared with.
  auto left = std::chrono::duration_cast<std::chrono::milliseconds>(end.Utc(DateTime::Unmarked::IsUtc) - Clock::Utc());
  // Without an end date, or with one already past, no countdown is started, and the letter is not
  // removed by a timer.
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
  // The id is emptied as it is handed over, so a second call does not remove the same timer again.
  if (_timerGuid) TimerUtils::RemoveTimer(std::exchange(_timerGuid, {}));
  _timerText->Set("");
}

}  // namespace Features::NewInbox

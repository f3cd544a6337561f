/*
 * Lists friends with their gifts and carries out collecting, sending and removing. A row passes
 * its clicks to the screen, which marks the rows concerned, sends a command and writes the answer
 * into the friends' records and the remaining counts. SetButtonsState then derives buttons,
 * progress and badge from these, so it has to follow a change to any of them. In the handlers for
 * collecting and sending, a null answer stands for a failed request.
 */
#include "features/inbox/GiftsScreen.h"

#include "engine/content/Describe.h"
#include "features/inbox/InboxCommands.h"
#include "features/inbox/InboxPopup.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "player/prizes/ProfileSpriteService.h"
#include "records/GameState.h"
#include "records/User.h"
#include "screens/ConnectionPopups.h"

namespace Features::NewInbox {

using Row = GiftsScreenPlayerItem;

REGISTER_COMPONENT(GiftsScreen);
REGISTER_COMPONENT(GiftsScreenPlayerItem);

namespace {

std::string FullName(const auto& person) {
  return person.lname.empty() ? person.fname : person.fname + " " + person.lname;
}

// The sum is found only in the login's gift list. A friend who is not among its senders gets the
// line without a number.
std::string LineAbout(const FriendWithGifts& person) {
  if (auto& received = GameState::user->gifts)
    for (auto& gift : received->gifts)
      if (gift && gift->sender && gift->sender->id == person.id)
        return Format("{0} sent you {1:n0} coins!", FullName(*gift->sender), gift->giftAmount);
  return Format("You got a gift from {0}!", FullName(person));
}

void ShowButton(Button& button, bool isShown, bool isOpen, const char* words) {
  button.GetObject().SetActive(isShown);
  button.SetInteractable(isOpen);
  button.GetInChildren<Text>(true)->Set(words);
}

}  // namespace

// ---- A friend

void Row::InitPlayerItem(const Shared<FriendWithGifts>& data) {
  // The record is shared with the screen's data, so what the screen writes there shows in the row
  // at its next SetButtonsState.
  friendData = data;
  IsAnna() ? _playerAvatarImage->SetSprite(_annaSprite)
           : ProfileSpriteService::Instance().Show(data->image, _playerAvatarImage);
  _playerNameText->Set(LineAbout(*data));
}

void Row::SetButtonsState(bool canCollectMore, bool isEditMode) {
  bool waits = friendData->HasGiftWaiting();
  // A waiting gift shows its button only while the limit allows more and the server has not
  // refused it. Once collected, the button stays, with the word Collected; without any gift data
  // it is hidden.
  ShowButton(*_collectButton, waits ? canCollectMore && !isRefused : static_cast<bool>(friendData->collectGiftData),
             CanCollect(), waits ? "Collect" : "Collected");
  ShowButton(*_sendButton, static_cast<bool>(friendData->sendGiftData), CanSend(),
             friendData->MayGetGift() ? "Send" : "Sent");
  // Anna cannot be removed, so her row keeps its usual options in edit mode.
  _modeEdit->SetActive(isEditMode && !IsAnna());
  _modeOptions->SetActive(!_modeEdit->IsActive());
}

void Row::CollectGift() {
  GetInParents<GiftsScreen>()->Collect({this}, _collectButton->GetObject());
}

void Row::SendGift() {
  GetInParents<GiftsScreen>()->Send({this});
}

void Row::RemoveFriend() {
  GetInParents<GiftsScreen>()->AskToRemove(friendData->id);
}

// ---- The list

void GiftsScreen::Init(const Shared<FriendsAndGiftsData>& gifts) {
  _gifts = gifts;
  // Must precede the making of the rows, whose lines take their sums from the login's list. An
  // empty list from the server leaves that one as it is.
  if (auto& ofLogin = GameState::user->gifts; ofLogin && !gifts->gifts.empty())  // they may have grown since
    ofLogin->gifts.assign(gifts->gifts.begin(), gifts->gifts.end());
  InitGiftsScreen();
}

void GiftsScreen::InitGiftsScreen() {
  for (auto& person : _gifts->friendsWithGiftsData) {
    _giftsScreenItemList.push_back(Object::Copy(_friendItem, _friendsParent));
    _giftsScreenItemList.back()->InitPlayerItem(person);
  }
  SetButtonsState();
}

// Keeps the order of the list: with a limit of 2 and five fitting rows, the first two are
// returned. A limit of 0 or less gives none, which works for negative numbers because ssize is
// signed.
GiftsScreen::Rows GiftsScreen::RowsThat(bool (Row::*can)() const, int atMost) const {
  Rows rows;
  for (auto& row : _giftsScreenItemList)
    if (std::ssize(rows) < atMost && std::invoke(can, *row)) rows.push_back(row);
  return rows;
}

void GiftsScreen::SetButtonsState() {
  // A negative remainder is treated as 0, so the progress never exceeds its maximum.
  int left = _gifts->remainingGiftsToCollect, taken = MAX_GIFTS_TO_COLLECT_VALUE - std::max(left, 0);
  // Counts no further than the limit. Once that is used up the number is 0, which turns off both
  // the button for collecting all and the badge, even if gifts are left.
  int waiting = static_cast<int>(RowsThat(&Row::CanCollect, left).size());
  for (auto& row : _giftsScreenItemList) row->SetButtonsState(left > 0, _isEditMode);
  _collectAllButton->SetInteractable(waiting > 0);
  _sendAllButton->SetInteractable(!RowsThat(&Row::CanSend, _gifts->remainingGiftsToSend).empty());
  ShowButton(*_editButton, true, std::ranges::any_of(_giftsScreenItemList, [](auto& row) { return !row->IsAnna(); }),
             _isEditMode ? "Back" : "Edit");
  _progressText->Set(Format("{0} / {1}", taken, MAX_GIFTS_TO_COLLECT_VALUE));
  _progressBar->SetFill(static_cast<float>(taken) / MAX_GIFTS_TO_COLLECT_VALUE);
  GetInParents<InboxPopup>()->BadgeOf(InboxPopup::Gifts).SetGeneralNotification(waiting > 0);
}

// ---- Collecting

void GiftsScreen::OnCollectAllButtonClicked() {
  Collect(RowsThat(&Row::CanCollect, _gifts->remainingGiftsToCollect), _collectAllButton->GetObject());
}

void GiftsScreen::Collect(const Rows& rows, const Ref<Object>& from) {
  if (rows.empty()) return;
  // The request carries ids instead of rows, because a screen opened anew has made new rows.
  std::vector<CollectedGift> gifts;
  for (auto& row : rows) {
    row->isCollecting = true;
    // Rows passed in must have collectGiftData; it is read without a check.
    gifts.push_back({row->friendData->collectGiftData->id});
  }
  auto show = [gifts](const Answer& answer) {  // the inbox may have been opened anew
    if (auto screen = World::FindFirst<GiftsScreen>(true)) screen->OnCollected(gifts, answer);
  };
  // The new balance is set even if no screen is left to update; the rows come afterwards.
  auto pay = [show, from](Answer answer) {
    New<SetVoraCoinsCommand>()
        ->WithVoraCoinsStr(answer->voraCoinsStr)
        .WithTotalVoraCoins(answer->totalVoraCoins)
        .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(from).WithTrackTransform())
        .Execute();
    show(answer);
  };
  SetButtonsState();
  New<CollectGiftCommand>(gifts)->WithResponseHandler(pay).WithErrorHandler([show] { show(nullptr); }).Execute();
}

// Rows are matched by gift id. After a failed request they are merely released, and their gifts go
// on waiting.
void GiftsScreen::OnCollected(const std::vector<CollectedGift>& gifts, const Answer& answer) {
  if (answer) _gifts->remainingGiftsToCollect = answer->remainingGiftsToCollect;
  for (auto& row : _giftsScreenItemList) {
    if (!row->friendData->collectGiftData) continue;
    auto& waiting = *row->friendData->collectGiftData;
    if (std::ranges::find(gifts, waiting.id, &CollectedGift::id) == gifts.end()) continue;
    row->isCollecting = false;
    if (!answer) continue;
    // A gift that the answer lists without a collectedDate was refused. One with a date, or one
    // not listed, counts as collected.
    row->isRefused = std::ranges::any_of(
        answer->gifts, [&](auto& gift) { return gift && gift->id == waiting.id && !gift->collectedDate; });
    waiting.isCollected = !row->isRefused;
  }
  SetButtonsState();
  if (!answer) UIlogic::TellOfRefusal();
}

// ---- Sending

void GiftsScreen::OnSendAllButtonClicked() {
  Send(RowsThat(&Row::CanSend, _gifts->remainingGiftsToSend));
}

void GiftsScreen::Send(const Rows& rows) {
  if (rows.empty()) return;
  std::vector<int> friends;
  for (auto& row : rows) {
    row->isSending = true;
    friends.push_back(row->friendData->id);
  }
  // Here the rows themselves go along; OnSent passes over those that have been destroyed since,
  // for example with a removed friend.
  Action<Answer> show{this, [this, rows](Answer answer) { OnSent(rows, answer); }};
  SetButtonsState();
  New<SendGiftCommand>(friends)->WithResponseHandler(show).WithErrorHandler([show] { show(nullptr); }).Execute();
}

// Of several, only those that the answer names have got theirs.
void GiftsScreen::OnSent(const Rows& rows, const Answer& answer) {
  if (answer) _gifts->remainingGiftsToSend = answer->remainingGiftsToSend;
  for (auto& row : rows) {
    if (!row) continue;
    auto isTheirs = [&](auto& sent) { return sent && sent->userId == row->friendData->id; };
    row->isSending = false;
    // For a single friend any answer means success. Without an answer isSent becomes false, so the
    // gift is not taken for sent.
    row->friendData->sendGiftData->isSent =
        answer && (rows.size() == 1 || std::ranges::any_of(answer->sendGifts, isTheirs));
  }
  SetButtonsState();
  if (!answer) UIlogic::TellOfRefusal();
}

// ---- Removing a friend

void GiftsScreen::OnEditButtonClicked() {
  _isEditMode = !_isEditMode;
  SetButtonsState();
}

void GiftsScreen::AskToRemove(int friendId) {
  // Remembers the friend until the dialog is confirmed or closed.
  _currentSelectedForDeleteFriendID = friendId;
  _confirmationDialog->SetActive(true);
}

void GiftsScreen::CloseDialog() {
  _currentSelectedForDeleteFriendID = -1;
  _confirmationDialog->SetActive(false);
}

void GiftsScreen::DeleteFriend() {
  // Read before CloseDialog, which resets the field to -1.
  int id = _currentSelectedForDeleteFriendID;
  CloseDialog();
  Action<> remove{this, [this, id] {
                    auto row =
                        std::ranges::find(_giftsScreenItemList, id, [](auto& each) { return each->friendData->id; });
                    if (row == _giftsScreenItemList.end()) return;
                    (*row)->GetObject().Destroy();
                    // The destroyed row has to leave the list before SetButtonsState, which goes
                    // through the rows it holds.
                    _giftsScreenItemList.erase(row);
                    SetButtonsState();
                  }};
  // The handler holds the result of PlayerWaits, which therefore lasts at least as long as the
  // handler does.
  auto take = [remove, wait = PlayerWaits()](std::shared_ptr<DeleteFriendResponseData> answer) {
    // The row stays until the server confirms the removal.
    answer->isSuccess ? remove() : UIlogic::TellOfRefusal();
  };
  New<DeleteFriendCommand>(id)->WithResponseHandler(take).WithErrorHandler(&UIlogic::TellOfRefusal).Execute();
}

}  // namespace Features::NewInbox

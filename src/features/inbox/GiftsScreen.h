// The inbox's third tab: a line for each friend, to collect their gift and to send one back.
#pragma once

#include "core/Names.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "records/inbox/GiftRecords.h"

namespace Features::NewInbox {

// Keeps the state of the gifts tab and declares the steps of its requests. A row wraps one friend,
// and decides from that friend's data and its own flags whether a gift can be collected or sent.
// The screen owns the list of rows and the data behind them; Collect and Send take a list, so a
// single row and a whole batch can go the same way. Their answers come back through OnCollected
// and OnSent.
class GiftsScreenPlayerItem : public Component {
 public:
  Shared<FriendWithGifts> friendData;
  bool isCollecting = false, isSending = false;
  bool isRefused = false;  // the server did not let this gift be collected

  void InitPlayerItem(const Shared<FriendWithGifts>& data);
  void SetButtonsState(bool canCollectMore, bool isEditMode);
  bool IsAnna() const { return friendData->id == Player::Anna; }
  // Reads friendData unchecked, as IsAnna and CanSend do, so the friend must be set first. A
  // refused gift stays uncollectable while isRefused is set, even if the data still shows it
  // waiting.
  bool CanCollect() const { return friendData->HasGiftWaiting() && !isCollecting && !isRefused; }
  bool CanSend() const { return friendData->MayGetGift() && !isSending; }

 private:
  void CollectGift();
  void SendGift();
  void RemoveFriend();

  Ref<Image> _playerAvatarImage;
  SpritePtr _annaSprite;
  Ref<Text> _playerNameText;
  Ref<Button> _collectButton, _sendButton;
  Ref<Object> _modeOptions, _modeEdit;
  BOOST_DESCRIBE_CLASS(GiftsScreenPlayerItem, (Component), (), (),
                       (CollectGift, SendGift, RemoveFriend, _playerAvatarImage, _annaSprite, _playerNameText,
                        _collectButton, _sendButton, _modeOptions, _modeEdit))
};

class GiftsScreen : public Component {
 public:
  using Rows = std::vector<Ref<GiftsScreenPlayerItem>>;
  static constexpr int MAX_GIFTS_TO_COLLECT_VALUE = 50;

  void Init(const Shared<FriendsAndGiftsData>& gifts);
  void Collect(const Rows& rows, const Ref<Object>& from);
  void Send(const Rows& rows);
  void AskToRemove(int friendId);

 private:
  using Answer = std::shared_ptr<FriendsAndGiftsData>;

  void InitGiftsScreen();
  void SetButtonsState();
  // The filter is a pointer to a const row method without arguments, a shape that CanCollect and
  // CanSend both fit.
  Rows RowsThat(bool (GiftsScreenPlayerItem::*can)() const, int atMost) const;
  void OnCollectAllButtonClicked();
  void OnSendAllButtonClicked();
  void OnEditButtonClicked();
  void OnCollected(const std::vector<CollectedGift>& gifts, const Answer& answer);  // none: it failed
  void OnSent(const Rows& rows, const Answer& answer);
  void DeleteFriend();
  void CloseDialog();

  Ref<GiftsScreenPlayerItem> _friendItem;
  Ref<Object> _friendsParent, _confirmationDialog;
  Ref<Button> _collectAllButton, _sendAllButton, _editButton;
  Ref<Image> _progressBar;
  Ref<Text> _progressText;

  Shared<FriendsAndGiftsData> _gifts;
  Rows _giftsScreenItemList;
  bool _isEditMode = false;
  // DeleteFriend takes no argument, so the friend it concerns has to be remembered between the
  // question and the answer. It starts at -1, before one was picked.
  int _currentSelectedForDeleteFriendID = -1;
  BOOST_DESCRIBE_CLASS(GiftsScreen, (Component), (), (),
                       (OnCollectAllButtonClicked, OnSendAllButtonClicked, OnEditButtonClicked, DeleteFriend,
                        CloseDialog, _friendItem, _friendsParent, _confirmationDialog, _collectAllButton,
                        _sendAllButton, _editButton, _progressBar, _progressText))
};

}  // namespace Features::NewInbox

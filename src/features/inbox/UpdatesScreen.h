// The inbox's first tab: rewards to claim, announcements, and an advert.
#pragma once

#include "engine/widgets/ScrollView.h"
#include "features/inbox/InboxItems.h"

namespace Features::NewInbox {

using UpdateType = UpdatesTabMessageItem::eUpdatesTabMessageType;

// The panel knows nothing of the list. It shows what it is given and reports back through its
// event alone, so removing an expired letter stays with UpdatesScreen.
class UpdatesScreenDetailsPanel : public Component {
 public:
  // Has to be set before the first message is shown, because it is handed to the timer when that
  // starts.
  Action<> OnTimerEndedEvent;

  void SetDetailsPanelForMessage(const Shared<objectLogic::Message>& message, UpdateType type);
  void Clear();

 private:
  void OfferAdvert();
  void SetTexts(const objectLogic::Message& message);
  void MakeRoomForText(bool hasPrize);
  void SetPrizeExpirationTimer(const DateTime& end);
  void DisableTimer();

  Ref<Object> _watchAdPanelObject, _messagePanelObject, _middle;
  Ref<ScrollView> _body;
  Ref<Text> _titleText, _bodyText, _timerText;
  Ref<MessagePrizeItem> _prizeItemObject;
  Ref<Button> _readButton, _deleteMessageButton;
  // Empty while no timer runs.
  Guid _timerGuid;
  BOOST_DESCRIBE_CLASS(UpdatesScreenDetailsPanel, (Component), (), (),
                       (_watchAdPanelObject, _messagePanelObject, _middle, _body, _titleText, _bodyText, _timerText,
                        _prizeItemObject, _readButton, _deleteMessageButton))
};

class UpdatesScreen : public Component {
 public:
  void Init(const Shared<InboxData>& inbox);
  // Public because the answers to reading and deleting look up the open screen and call it from
  // outside the class.
  void RemoveMessageFromUI(std::string id);

 private:
  // Both the first portion of rows and each further step while scrolling.
  static constexpr size_t LettersAtOnce = 25;

  void InitUpdatesScreen(size_t letters = LettersAtOnce);
  void AddLetters(size_t count);
  void TakeNewLetters();
  void AddRow(const Ref<UpdatesTabMessageItem>& prefab, const Shared<objectLogic::Message>& message, UpdateType type);
  void Select(size_t index);
  void SetClickedUpdatesScreenItemDetails(size_t index);  // the server hears of it
  void ReadCurrentMessage();
  void DeleteCurrentMessage();
  void SetUpdatesTabNotifications();

  Ref<UpdatesScreenDetailsPanel> _details;
  Ref<UpdatesTabMessageItem> _rewardItem, _announcementItem, _watchAdItem;
  Ref<Object> _itemsParent, _noMessagesPanel, _messageButtons;
  Ref<FadeGroup> _buttons;  // the advert's, too

  // Shared with its other holders, who see the letters that are added or erased here.
  Shared<InboxData> _inboxData;
  // Ids are added and not taken out, so a letter that was removed does not come back as a new one.
  std::set<std::string> _knownIds;  // also of those that were read since
  // The first row may be the advert's, so an index here is not an index into the letters.
  std::vector<Ref<UpdatesTabMessageItem>> _updatesScreenItemList;
  size_t _lettersShown = 0;
  // Null while the advert or nothing is chosen, hence the checks before reading and deleting.
  Shared<objectLogic::Message> _current;
  BOOST_DESCRIBE_CLASS(UpdatesScreen, (Component), (), (),
                       (ReadCurrentMessage, DeleteCurrentMessage, _details, _rewardItem, _announcementItem,
                        _watchAdItem, _itemsParent, _noMessagesPanel, _messageButtons, _buttons))
};

}  // namespace Features::NewInbox

// Looks after the server's sales feed: which of its entries may be shown, and which of them the player has seen.
#pragma once

#include <set>

#include "core/VoraMonoton.h"
#include "records/sales/SalePopup.h"
#include "ui/Popup.h"

namespace Features::NewsFeed {

// One entry: a sale, a general pop-up, the endless sale or a reward.
struct NewsFeedPopupWrapper {
  explicit NewsFeedPopupWrapper(std::shared_ptr<convertableObjects> content);

  std::shared_ptr<convertableObjects> PopupObject;
  std::int64_t PopupKey = -1;  // the id of its monitor
  std::string title;
  std::string localStorageKey;  // while this mark lives, it is left out
  std::int64_t localStorageKeyTTL = 0;
};

class NewsFeedListener : public VoraMonoton<NewsFeedListener> {
 public:
  using Entries = std::vector<NewsFeedPopupWrapper>;
  static constexpr const char* NEWS_FEED_LOCAL_STORAGE_KEY = "NewsFeedPopups";

  static inline Event<> OnNewsFeedIsEmptyOrNull, OnViewedPopupsChanged, OnValidatedAllPopups;

  void OnInitDataIsReady();  // after each login
  // Fetches the feed anew. It finishes however that ends: after a failure, with what it had.
  void ValidatePopupsDatas(Action<> onFinished = {}, Action<> onFailed = {});
  void RefreshPopupData(Action<> onFinished);  // the same, behind the wait
  void OpenNewsFeedPopup(SHOW_POPUP_STATE state);
  const Entries& GetEntries() const { return _validatedNewsFeedPopups; }

  void AddSaleToNewsFeed(const SalePtr& sale);
  void OnPopupTimerEnded(const SalePtr& sale) { RemoveSale(sale); }

  void MarkAsViewed(const NewsFeedPopupWrapper& entry);
  bool IsPopupBeenViewedAlready(std::int64_t key) const { return _viewedPopupKeys.contains(key); }
  int GetPopupsToViewAmount() const;
  bool IsUserSeenAllPopups() const { return !_viewedPopupKeys.empty() && GetPopupsToViewAmount() == 0; }

 private:
  void OnStart() override;
  void FetchNews();
  void Validate(const std::vector<Shared<objectLogic::PopupObject>>& fetched);
  void FinishPass(const Action<>& onFinished);
  void LoadViewedKeys(const std::vector<Shared<objectLogic::PopupObject>>& feed);
  void SaveViewedKeys() const;
  void UpdateOldSaleToNewProgressiveSale(const SalePtr& oldSale, const SalePtr& newSale);
  void RemoveSale(const SalePtr& sale);
  void AwaitNextEnd();
  void Remove(std::int64_t key);
  void RemoveValidatedPopupAndCloseNewsFeed(int monitorId);
  Entries::iterator Find(std::int64_t key);

  Entries _validatedNewsFeedPopups;
  std::set<std::int64_t> _viewedPopupKeys;
  Job _nextEnd;
  std::map<std::int64_t, std::int64_t> _popupsToRevalidate;  // sales that moved on while there were no entries
  BOOST_DESCRIBE_CLASS(NewsFeedListener, (Component), (), (), ())
};

// Opens the feed from the lobby, and tells how many of its entries are new.
class NewsFeedEventsSalesBtn : public Component {
  void OnCreated() override;
  void Show();
  void OnClick();

  Ref<Button> btn;
  Ref<Object> notifcationObj;
  Ref<Text> notifcationText;
  BOOST_DESCRIBE_CLASS(NewsFeedEventsSalesBtn, (Component), (), (), (btn, notifcationObj, notifcationText, OnClick))
};

}  // namespace Features::NewsFeed

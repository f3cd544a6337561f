// The news feed on the screen: a tab and a page for each entry. A page holds the entry's own pop-up.
#pragma once

#include "engine/content/Designed.h"
#include "engine/widgets/ScrollView.h"
#include "features/offers/news_feed/NewsFeedBonus.h"
#include "features/offers/news_feed/NewsFeedListener.h"
#include "ui/PopupBase.h"

namespace Features::NewsFeed {

// Tells its owner about a tap but doesn't select itself: the owner calls Toggle on all tabs, so
// that one is expanded at a time.
class NewsFeedTab : public Designed {
 public:
  void Init(const std::string& title, bool isViewed, Action<> onSelected);
  void Toggle(bool isSelected);

 private:
  Ref<Text> titleText;
  Ref<Animator> notificationAnim;
  Ref<Object> InicatorAnim;  // the entry is new
  // The last state given to Toggle. It starts as false, so a new tab that isn't selected plays
  // nothing.
  bool _isExpanded = false;
  BOOST_DESCRIBE_CLASS(NewsFeedTab, (Designed), (), (), (titleText, notificationAnim, InicatorAnim))
};

class NewsFeedPopupController : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;
  void ToggleExpand();
  void EndPage(int monitorId);  // with the feed, unless somebody reads another page or collects its bonus

 private:
  struct Page {
    // A copy, which stays readable after the listener has dropped its own entry.
    NewsFeedPopupWrapper entry;
    Ref<NewsFeedTab> tab;
    Ref<Object> object;
    // Set when loading starts, not when it ends, and cleared after a purchase to have the page
    // built anew.
    bool isLoaded = false;
  };

  void AddPage(const NewsFeedPopupWrapper& entry);
  void SetViewByIndex(int index);
  void BringTabInSight(int index);
  void LoadPage(const AnyData& content, const Ref<Object>& page);
  void LoadGeneratedPopup(const AnyData& content, const Ref<Object>& page);
  void RemovePage(const Ref<Object>& page);
  void CloseUnlessBonusWaits();
  void OnPurchase();
  // Keeps pop-ups that end during the removal from changing the pages.
  void OnRemoved() override { _isClosing = true; }

  Ref<Object> seperatorPrefab, contentToSpawnPopups, contentToSpawnTabs, raycastBlocker, ExpandedObj, UnExpandedObj;
  Ref<NewsFeedTab> newsFeedTabPrefab;
  Ref<Animator> mainAnimator;
  Ref<Button> closeBtn;
  Ref<NewsFeedBonus> newsFeedBonus;
  Ref<PagedView> scrollSnapRect;

  // In the order of the objects under contentToSpawnPopups. Whoever adds or removes a page has to
  // change both.
  std::vector<Page> _pages;
  bool IsExpanded = false, _isClosing = false;
  // Runs for a moment after each change of size and blocks the next one.
  Job SpamFlag;
  BOOST_DESCRIBE_CLASS(NewsFeedPopupController, (PopupBase), (ToggleExpand), (),
                       (seperatorPrefab, contentToSpawnPopups, contentToSpawnTabs, raycastBlocker, ExpandedObj,
                        UnExpandedObj, newsFeedTabPrefab, mainAnimator, closeBtn, newsFeedBonus, scrollSnapRect))
};

}  // namespace Features::NewsFeed

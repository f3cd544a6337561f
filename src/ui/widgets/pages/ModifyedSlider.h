// A row of pages that tells its owner all that happens to it, and the dots that follow it.
#pragma once

#include "ui/widgets/pages/PageRow.h"

namespace helper::Slider {

class ModifyedSlider : public PageRow {
 public:
  Event<> OnInitializeStart;
  Event<int> OnInitialize;        // with the number of pages
  Event<int> OnMovedPage;         // after each step
  Event<int> OnLerpUpdate;        // while it glides: the page under the view
  Event<int> OnShowSpecificPage;  // it opened there
  Event<int> OnEndDragCall;       // the finger brought another page nearest
  Event<> OnStartDrag, OnEndedDrag;

  int maxPages = 0;
  Ref<Button> prevBtn, nextBtn;
  Ref<ScrollView> scrollRect;  // on the same object
  int swipeThreshold = 50;     // pixels
  float swipeTime = 0.5f;
  float speed = 5;  // by this share of the way left in a second

  void Initialize(int pageCount, int startPage);
  int GetCurrentPageIndex() const { return _page; }
  int GetMaxPages() const { return maxPages; }
  void ChangeSpeedValue(float value) { speed = value; }
  void CheckForSpecificPage(int page);
  void CheckButtonState();
  void SetButtons();

  void OnDragBegin(const Touch& touch) override;
  void OnDragEnd(const Touch& touch) override;

 protected:
  void OnCreated() override { scrollRect = Get<ScrollView>(); }
  void OnStart() override;
  void OnFrame() override;
  void OnDisabled() override;
  const Ref<ScrollView>& View() const override { return scrollRect; }
  bool IsFlick(float pixels, float seconds) const override;
  void OnStep() override { OnMovedPage(_page); }
  void OnDragged() override { OnEndDragCall(_page); }
  void ShowButtons() override { CheckButtonState(); }

 private:
  bool _initialized = false;
  BOOST_DESCRIBE_CLASS(ModifyedSlider, (PageRow), (maxPages, prevBtn, nextBtn, swipeThreshold, swipeTime, speed), (),
                       ())
};

}  // namespace helper::Slider

using helper::Slider::ModifyedSlider;

namespace Vora::Scripts::Helper {

// Makes a dot for each page of the slider on its object, once that knows how many there are.
class ModifyedSliderPaginator : public Component {
 public:
  Event<> OnInitialize;  // the dots are there

  void Initialize();
  bool IsPaginationValid() const { return paginationParent && toggle_PREFAB; }
  void UpdatePaginator(int page);
  void RemoveToggle(const Ref<Toggle>& toggle, int index);  // its object is left to the caller
  Ref<Toggle> GetToggleByIndex(int index) const;

 protected:
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void MakeDots(int pageCount);
  void ShowPage(int page);

  Ref<Toggle> toggle_PREFAB;
  Ref<ToggleGroup> paginationParent;
  std::vector<Ref<Toggle>> _pageToggles;
  Ref<ModifyedSlider> _slider;
  bool _isInitialized = false;
  BOOST_DESCRIBE_CLASS(ModifyedSliderPaginator, (Component), (), (), (toggle_PREFAB, paginationParent))
};

}  // namespace Vora::Scripts::Helper

using Vora::Scripts::Helper::ModifyedSliderPaginator;

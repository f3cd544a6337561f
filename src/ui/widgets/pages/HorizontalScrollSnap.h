// The paging engine of a row of pages with a dot for each and optional arrows.
#pragma once

#include "ui/widgets/pages/PageRow.h"

namespace Assets::SimpleSlider::Scripts {

BOOST_DEFINE_ENUM_CLASS(ScrollType, Horizontal, Vertical)

// Rests until Initialize has run, which Slider does once it has made the dots.
class HorizontalScrollSnap : public PageRow {
 public:
  Event<int> OnInitialize;  // with the last page
  Event<int> MovedPage;     // after each step
  Event<int> DraggedPage;   // the finger brought another page nearest

  ScrollType scrollType = ScrollType::Horizontal;
  float maxOffset = 0.0005f;  // a glide ends when it is so near
  Ref<Button> prevBtn, nextBtn;
  Ref<ScrollView> ScrollRect;  // on the same object
  Ref<Object> Pagination;      // the dots are below it
  int SwipeThreshold = 50;     // pixels
  float SwipeTime = 0.5f;
  int spefcPage = 0;  // to open with

  void Initialize(bool random);
  void ShowSpsefhicPage(int page);  // without gliding
  void ReopenShowSpsefhic(int page);
  void ShowRandom();
  int GetPage() const { return _page; }
  int GetSpsefhic() const { return spefcPage; }
  void SetSpsefhic(int page) { spefcPage = page; }

  void UpdatePaginator(int page);
  void setPageToggles();
  void CheckBtns();
  void RemoveBtns();

 protected:
  void OnCreated() override { ScrollRect = Get<ScrollView>(); }
  void OnFrame() override;
  const Ref<ScrollView>& View() const override { return ScrollRect; }
  bool IsUpright() const override { return scrollType == ScrollType::Vertical; }
  bool IsFlick(float pixels, float seconds) const override;
  void OnStep() override { MovedPage(_page); }
  void OnDragged() override;
  void ShowButtons() override { CheckBtns(); }

 private:
  void JumpTo(int page);
  bool IsDotOff(int page) const;
  int CountDots() const { return static_cast<int>(_pageToggles.size()); }

  std::vector<Ref<Toggle>> _pageToggles;
  bool enable = false;
  BOOST_DESCRIBE_CLASS(HorizontalScrollSnap, (PageRow),
                       (scrollType, maxOffset, prevBtn, nextBtn, Pagination, SwipeThreshold, SwipeTime, spefcPage), (),
                       ())
};

}  // namespace Assets::SimpleSlider::Scripts

using Assets::SimpleSlider::Scripts::HorizontalScrollSnap;

// Equally large pages that snap into place, with an icon for each, and that go on by themselves every few seconds.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Graphic.h"
#include "engine/drawing/Sprite.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/ScrollView.h"

// Stands on the scroll view's object, which scrolls one way only.
class Gallery : public Component, public TouchTarget {
 public:
  static inline Ref<Gallery> instance;  // the one made last

  int startingPage = 0;
  float fastSwipeThresholdTime = 0.3f;
  int fastSwipeThresholdDistance = 100;
  float decelerationRate = 10;
  SpritePtr unselectedPage, selectedPage;  // without both there are no icons
  Ref<Object> pageSelectionIcons;
  float ChangeTime = 2;

  void StartSlider();  // once the pages exist
  void SetPagePositions();
  void SetPage(int index);
  void LerpToPage(int index);
  void NextScreen() { LerpToPage(_currentPage + 1); }
  void PreviousScreen() { LerpToPage(_currentPage - 1); }
  int GetNearestPage() const;
  void InitPageSelection();
  void SetPageSelection(int index);

  bool WantsPresses() const override { return false; }
  bool WantsDrags() const override { return true; }
  void OnDragBegin(const Touch& touch) override;
  void OnDrag(const Touch& touch) override;
  void OnDragEnd(const Touch& touch) override;

 protected:
  void OnCreated() override;
  void OnFrame() override;

 private:
  Place& Content() const { return _container->place; }
  int HoldToPages(int index) const { return std::clamp(index, 0, std::max(_pageCount - 1, 0)); }
  void TurnPage(int direction) { LerpToPage(_currentPage + (_horizontal ? direction : -direction)); }
  void Glide();
  void ShowNearestIcon();
  void ShowIcon(int index, const SpritePtr& sprite);

  Ref<ScrollView> _scrollRectComponent;
  Ref<Object> _container;
  bool _horizontal = true;
  int _pageCount = 0, _currentPage = 0;
  int _fastSwipeThresholdMaxLimit = 0;  // a page's size
  std::vector<Vec2> _pagePositions;     // of the content, to show each page

  bool _lerp = false;
  Vec2 _lerpTo;
  bool _dragging = false;
  float _timeStamp = 0;
  Vec2 _startPosition;
  float timeSinceLast = 1;

  bool _showPageSelection = false;
  int _previousPageSelectionIndex = -1;
  std::vector<Ref<Image>> _pageSelectionImages;
  BOOST_DESCRIBE_CLASS(Gallery, (Component),
                       (startingPage, fastSwipeThresholdTime, fastSwipeThresholdDistance, decelerationRate,
                        unselectedPage, selectedPage, pageSelectionIcons, ChangeTime, StartSlider, NextScreen,
                        PreviousScreen),
                       (), ())
};

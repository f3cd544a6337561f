/*
 * Lays out pages in a scroll view's content and moves that content so that one of them shows.
 * StartSlider reads the view, places the pages and picks the first; the frame and drag handlers
 * have little to do before it. Page turns from the timer, from drags and from callers meet in
 * LerpToPage, which only sets a target, and OnFrame then glides there. The icons follow the page
 * nearest to the content's position.
 */
#include "ui/widgets/pages/Gallery.h"

#include "core/log.h"
#include "engine/basics/Clock.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Graphic.h"

REGISTER_COMPONENT(Gallery);

void Gallery::OnCreated() {
  instance = *this;
}

void Gallery::StartSlider() {
  _scrollRectComponent = Get<ScrollView>();
  _container = _scrollRectComponent->content;
  _pageCount = _container->ChildCount();
  _horizontal = _scrollRectComponent->horizontal;
  // Both directions on or both off says nothing, so the row then counts as horizontal.
  if (_horizontal == _scrollRectComponent->vertical) {
    log::Warning("Confusing setting of horizontal/vertical direction. Default set to horizontal.");
    _horizontal = true;
  }
  _scrollRectComponent->OnPageTurn.AddOnly(this, &Gallery::TurnPage);
  _lerp = false;
  // Positions come before the page, since SetPage ignores an index that has none.
  SetPagePositions();
  SetPage(startingPage);
  InitPageSelection();
  if (_showPageSelection) SetPageSelection(startingPage);
}

// In whole units, so that pictures stay sharp.
void Gallery::SetPagePositions() {
  int page = static_cast<int>(_horizontal ? GetPlace().Width() : GetPlace().Height()), all = page * _pageCount;
  _fastSwipeThresholdMaxLimit = page;
  auto along = [&](int units) {
    auto length = static_cast<float>(units);
    return _horizontal ? Vec2{length, 0} : Vec2{0, length};
  };
  Content().SetSize(along(all));
  Content().SetAnchoredPosition(along(all / 2));

  _pagePositions.clear();
  for (int i = 0; auto& child : _container->Children()) {
    // Three pages of 300 make 900 units, and their middles stand at -300, 0 and 300. The content
    // needs the opposite, 300, 0 and -300, to bring each into view. Upright pages run downwards,
    // hence the other sign.
    int fromMiddle = page / 2 - all / 2 + i++ * page;
    // Such a child still uses up its slot but gets no position, so the list may be shorter than
    // the page count.
    if (!child->place.IsRect()) continue;
    Vec2 position = along(_horizontal ? fromMiddle : -fromMiddle);
    child->place.SetAnchoredPosition(position);
    _pagePositions.push_back(-position);
  }
}

void Gallery::SetPage(int index) {
  index = HoldToPages(index);
  if (index >= static_cast<int>(_pagePositions.size())) return;
  Content().SetAnchoredPosition(_pagePositions[index]);
  _currentPage = index;
}

void Gallery::LerpToPage(int index) {
  index = HoldToPages(index);
  if (index >= static_cast<int>(_pagePositions.size())) return;
  _lerpTo = _pagePositions[index];
  _lerp = true;
  // Changes before the glide is over, so a second NextScreen on the way counts from the target.
  _currentPage = index;
}

// Of two pages equally near, the lower index wins. Without positions the current page stays.
int Gallery::GetNearestPage() const {
  int nearest = _currentPage;
  float least = std::numeric_limits<float>::max();
  for (int i = 0; auto& position : _pagePositions) {
    float distance = (Content().AnchoredPosition() - position).Length();
    if (distance < least) least = distance, nearest = i;
    ++i;
  }
  return nearest;
}

// ---- Each frame

void Gallery::OnFrame() {
  if (_lerp) Glide();
  // Also keeps the remainder below from dividing by zero.
  if (_pageCount == 0) return;
  if (timeSinceLast > ChangeTime) {
    // After the last page comes the first: of three, 2 leads to 0. The wait starts at 1, so with a
    // ChangeTime of 2 the first turn comes about a second early.
    LerpToPage((_currentPage + 1) % _pageCount);
    timeSinceLast = 0;
  }
  timeSinceLast += static_cast<float>(Clock::Delta());
}

void Gallery::Glide() {
  // A share of the way that is left: at rate 10, a frame of 0.02 seconds covers a fifth. The limit
  // of 1 keeps a long frame from overshooting.
  float share = std::clamp(decelerationRate * static_cast<float>(Clock::Delta()), 0.f, 1.f);
  Vec2 position = Lerp(Content().AnchoredPosition(), _lerpTo, share);
  // Shares of a rest never quite reach the end, so the last half unit is skipped.
  if ((position - _lerpTo).Length() < 0.5f) {
    position = _lerpTo;
    _lerp = false;
  }
  Content().SetAnchoredPosition(position);
  _scrollRectComponent->Stop();  // what the finger gave it
  ShowNearestIcon();
}

// ---- Drags

void Gallery::OnDragBegin(const Touch&) {
  // A touch stops the glide. The drag itself counts only from the first OnDrag, which notes its
  // time and place.
  _lerp = _dragging = false;
}

void Gallery::OnDrag(const Touch&) {
  if (!_container) return;
  if (std::exchange(_dragging, true)) return ShowNearestIcon();
  _timeStamp = static_cast<float>(Clock::UnscaledTime());
  _startPosition = Content().AnchoredPosition();
}

void Gallery::OnDragEnd(const Touch&) {
  if (!std::exchange(_dragging, false)) return;
  Vec2 moved = Content().AnchoredPosition() - _startPosition;
  // Positive towards the next page: the content goes left for it, or up when upright.
  float forward = _horizontal ? -moved.x : moved.y;
  // With pages of 300, 150 units in 0.2 seconds turn one page. A slower, shorter or longer pull
  // settles on the nearest.
  bool isFlick = static_cast<float>(Clock::UnscaledTime()) - _timeStamp < fastSwipeThresholdTime &&
                 std::abs(forward) > static_cast<float>(fastSwipeThresholdDistance) &&
                 std::abs(forward) < static_cast<float>(_fastSwipeThresholdMaxLimit);
  if (!isFlick) return LerpToPage(GetNearestPage());
  forward > 0 ? NextScreen() : PreviousScreen();
}

// ---- Icons

void Gallery::InitPageSelection() {
  _showPageSelection = unselectedPage && selectedPage && pageSelectionIcons;
  if (!_showPageSelection) return;
  pageSelectionIcons->SetActive(_pageCount > 1);
  // Icons that are already there are kept, and only those lacking are made.
  while (pageSelectionIcons->ChildCount() < _pageCount) {
    auto icon = Object::Make("icon", pageSelectionIcons)->Add<Image>();
    icon->SetSprite(unselectedPage);
    icon->SetNativeSize();
  }
  // No icon has this index, so the next selection is drawn even for page 0.
  _previousPageSelectionIndex = -1;
  _pageSelectionImages.clear();
  for (auto& child : pageSelectionIcons->Children()) {
    // A missing image keeps its empty place, so that indexes still match the pages; ShowIcon
    // passes over it.
    _pageSelectionImages.push_back(child->Get<Image>());
    if (!_pageSelectionImages.back())
      log::Warning("Page selection icon at position {0} is missing Image component", _pageSelectionImages.size() - 1);
  }
}

void Gallery::ShowIcon(int index, const SpritePtr& sprite) {
  if (index < 0 || index >= static_cast<int>(_pageSelectionImages.size()) || !_pageSelectionImages[index]) return;
  _pageSelectionImages[index]->SetSprite(sprite);
  _pageSelectionImages[index]->SetNativeSize();
}

void Gallery::SetPageSelection(int index) {
  if (index == _previousPageSelectionIndex) return;
  ShowIcon(_previousPageSelectionIndex, unselectedPage);
  ShowIcon(index, selectedPage);
  _previousPageSelectionIndex = index;
}

void Gallery::ShowNearestIcon() {
  if (_showPageSelection) SetPageSelection(GetNearestPage());
}

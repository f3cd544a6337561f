/*
 * Moves a content behind a window by finger, wheel, glide or tween, and builds scroll bars and
 * snapping pages on that. Touch and wheel handlers move the content at once. What takes time is
 * done in OnLateFrame: it measures the finger's speed, glides or springs back, and then tells bars
 * and listeners if something visibly changed. Positions are always worked out anew from where
 * content and window lie, so that others may move or resize them. PagedView sets its position
 * before it lets the base class do its late frame.
 */
#include "engine/widgets/ScrollView.h"

#include "engine/basics/Clock.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Graphic.h"

namespace engine {

REGISTER_COMPONENT(ScrollView);
REGISTER_COMPONENT(ScrollBar);
REGISTER_COMPONENT(PagedView);

namespace {

constexpr float Resistance = 0.55f;    // of an elastic edge against the finger
constexpr float SpringRate = 20;       // with which it comes back, 1 / s
// A glide at 1000 units per second is down to 135 one second later.
constexpr float SpeedKept = 0.135f;    // of a glide, after a second
constexpr float SlowestGlide = 5;      // units per second
constexpr float FastGlide = 300;       // nobody aims at what passes faster
// At 60 frames per second the measured speed takes over about a third of the difference in each
// frame, which evens out jerky touches.
constexpr float VelocityFollows = 25;  // the finger, 1 / s

constexpr int NoFinger = -1;

constexpr float FlickSpeed = 0.4f;  // window lengths per second
constexpr float Unseen = 0.01f;     // units

constexpr double PageTurnSeconds = 0.2;  // what the wheel does meanwhile belongs to the same turn

// How far the content has to move to fill the window again, on one axis.
float WayBack(float contentLow, float contentHigh, float windowLow, float windowHigh) {
  // For a window 0..400, content at 30..530 gives -30 and content at -200..380 gives 20. Both ends
  // can't be inside at once, as ContentBox is at least as large as the window.
  float way = contentLow > windowLow ? windowLow - contentLow : contentHigh < windowHigh ? windowHigh - contentHigh : 0;
  // Rounding errors count as being in place, or the spring would never come to rest.
  return std::abs(way) < Unseen ? 0 : way;
}
Vec2 WayBack(Box content, Box window) {
  return {WayBack(content.min.x, content.max.x, window.min.x, window.max.x),
          WayBack(content.min.y, content.max.y, window.min.y, window.max.y)};
}

// What stays where it is when rows come and go.
Vec2 PivotOf(const Object& content, Box box) {
  Vec2 pivot = content.place.Pivot(), size = box.Size();
  return {box.min.x + size.x * pivot.x, box.min.y + size.y * pivot.y};
}

bool LooksTheSame(Box a, Box b) {
  return (a.min - b.min).Length() < Unseen && (a.max - b.max).Length() < Unseen;
}

// False for NoFinger too, and for a finger that is no longer listed.
bool IsDown(int finger) {
  return std::ranges::any_of(Input::Fingers(), [finger](const Input::Finger& each) {
    return each.touch.finger == finger && each.phase != TouchPhase::Ended && each.phase != TouchPhase::Cancelled;
  });
}

// How far an elastic edge lets itself be pulled by a finger that went so far, and the other way round.
float Yield(float pulled, float length) {
  if (length <= 0) return 0;
  // Grows ever more slowly and never reaches the window's length: a pull of 100 in a window of 100
  // gives 1 - 1 / 1.55, about 35.5 units.
  return std::copysign((1 - 1 / (std::abs(pulled) * Resistance / length + 1)) * length, pulled);
}
float PullOf(float yielded, float length) {
  if (length <= 0) return 0;
  // The cap keeps 1 - share above 0, where the content lies a whole window or more beyond its
  // edge.
  float share = std::min(std::abs(yielded) / length, 0.99f);
  return std::copysign((1 / (1 - share) - 1) * length / Resistance, yielded);
}

}  // namespace

// ---- ScrollView

const Place& ScrollView::Window() const {
  return viewport ? viewport->place : GetPlace();
}

Box ScrollView::ContentBox() const {
  const Place &place = content->place, &window = Window();
  // Goes through the world, so that a scale on the content or between the two counts in its size.
  Matrix toWindow = window.ToWorld().Inverse() * place.ToWorld();
  Box own = place.LocalBox();
  Vec2 a = toWindow * own.min, b = toWindow * own.max;
  Box box = Box{a, a}.Around(b);
  // A smaller one rests where its pivot holds it.
  Vec2 missing = window.Size() - box.Size(), pivot = place.Pivot();
  // Content 100 high in a window of 400 with its pivot at the top gets all 300 added below. It
  // then has no room to scroll, and WayBack brings its top to the window's top. PivotOf still
  // finds the same point in the widened box.
  if (missing.x > 0)
    box = {{box.min.x - missing.x * pivot.x, box.min.y}, {box.max.x + missing.x * (1 - pivot.x), box.max.y}};
  if (missing.y > 0)
    box = {{box.min.x, box.min.y - missing.y * pivot.y}, {box.max.x, box.max.y + missing.y * (1 - pivot.y)}};
  return box;
}

void ScrollView::MoveContent(Vec2 by) {
  // OnLateFrame takes a new Version of the place for movement, so moving by nothing leaves the
  // place alone.
  if (by == Vec2{}) return;
  // Only the direction is converted, from the window's units to those of the content's parent, in
  // which its local position counts.
  Vec2 inWorld = Window().ToWorld().Turn(by);
  Vec2 inParent = content->Parent()->place.ToWorld().Inverse().Turn(inWorld);
  content->place.SetLocalPosition(content->place.LocalPosition() + inParent);
}

void ScrollView::MoveScrolledAxes(Vec2 by) {
  MoveContent({horizontal ? by.x : 0, vertical ? by.y : 0});
}

Vec2 ScrollView::Room() const {
  if (!content) return {};
  Vec2 room = ContentBox().Size() - Window().Size();
  return {std::max(room.x, 0.f), std::max(room.y, 0.f)};
}

Vec2 ScrollView::Position() const {
  Vec2 room = Room();
  if (room == Vec2{}) return {};
  // With a window 0..400 and content at -150..850, 150 of the 600 units of room are hidden: 0.25.
  // Pulled beyond an edge, the result leaves 0..1.
  Vec2 hidden = Window().LocalBox().min - ContentBox().min;
  return {room.x > 0 ? hidden.x / room.x : 0, room.y > 0 ? hidden.y / room.y : 0};
}

void ScrollView::SetPosition(Vec2 position) {
  SetHorizontal(position.x);
  SetVertical(position.y);
}

void ScrollView::SetHorizontal(float position) {
  // No room stands for a refusal here: the finger keeps what it holds.
  float room = _isDragging ? 0 : Room().x;
  // Position solved for the content's low edge. For 0.25 of 600 units it has to lie 150 before the
  // window's. The value is not clamped here.
  if (room > 0) MoveContent({Window().LocalBox().min.x - position * room - ContentBox().min.x, 0});
}

void ScrollView::SetVertical(float position) {
  float room = _isDragging ? 0 : Room().y;
  if (room > 0) MoveContent({0, Window().LocalBox().min.y - position * room - ContentBox().min.y});
}

void ScrollView::Animate(const Tween& motion) {
  _motion.Kill();
  _motion = motion;
  // During a drag the new tween is ended at once, too, or it would pull against the finger.
  if (_isDragging) _motion.Kill();
}

bool ScrollView::IsRolling() const {
  return !_isDragging && _velocity.Length() > FastGlide;
}

// A finger that merely comes down stops the glide. Noting it also blocks the wheel and holds back
// the spring in OnLateFrame until it is lifted. A tween goes on until the drag begins.
void ScrollView::OnDragPossible(const Touch& touch) {
  if (_isDragging) return;
  _finger = touch.finger;
  Stop();
}

void ScrollView::OnDragBegin(const Touch& touch) {
  if (!content || _isDragging) return;
  _isDragging = true;
  _finger = touch.finger;
  _motion.Kill();
  // Taken up beyond its edge, it stays where it is.
  Box box = ContentBox(), window = Window().LocalBox();
  // Points outwards: how far the content lies beyond its edge now.
  Vec2 beyond = -WayBack(box, window);
  // An elastic edge shows less than the finger has pulled, so the pull is worked out from what is
  // seen. At 35.5 units beyond in a window of 100 it is 100 again, and OnDrag turns that back into
  // 35.5.
  Vec2 pulled =
      edge == ScrollEdge::Elastic ? Vec2{PullOf(beyond.x, window.Width()), PullOf(beyond.y, window.Height())} : beyond;
  _lastPivot = PivotOf(*content, box);
  // The distance between finger and pivot as if edges did not resist. It stays fixed for the whole
  // drag.
  _grip = _lastPivot - beyond + pulled - Window().WorldToLocal(touch.world);
  OnDragStarted.Raise();
}

void ScrollView::OnDrag(const Touch& touch) {
  if (!content || !_isDragging || touch.finger != _finger) return;
  Box box = ContentBox(), window = Window().LocalBox();
  // Measured from where the content is now, so steps don't add up errors, and a content moved or
  // resized meanwhile still finds its finger.
  Vec2 way = Window().WorldToLocal(touch.world) + _grip - PivotOf(*content, box);
  if (edge != ScrollEdge::Free) {
    Vec2 back = WayBack({box.min + way, box.max + way}, window);
    // First back to the edge, as a clamped one wants it, then out again by what an elastic one
    // yields. As the grip stays, a finger that went too far has to come back the same way before
    // the content follows.
    way += back;
    if (edge == ScrollEdge::Elastic) way -= {Yield(back.x, window.Width()), Yield(back.y, window.Height())};
  }
  MoveScrolledAxes(way);
}

void ScrollView::OnDragEnd(const Touch& touch) {
  if (!_isDragging || touch.finger != _finger) return;
  _isDragging = false;
  _finger = NoFinger;
  // Otherwise the speed measured during the drag goes on in Glide.
  if (!inertia) Stop();
  OnDragEnded.Raise();
}

void ScrollView::OnWheel(Vec2 by) {
  if (!content || IsDown(_finger)) return;
  // A notch up, y of 1, becomes x of -1 and leads to the left.
  if (!vertical && std::abs(by.y) > std::abs(by.x)) by.x = -by.y;  // most wheels turn one way only
  // With a listener the content doesn't move here: whoever listens turns the page.
  if (OnPageTurn.HasListeners()) return TurnPage(horizontal ? by.x : by.y);
  Stop();
  _motion.Kill();
  MoveScrolledAxes(-by * wheelSpeed);
  // The wheel never leaves the content beyond an edge, not even an elastic or a free one.
  MoveScrolledAxes(WayBack(ContentBox(), Window().LocalBox()));
}

// A touchpad tells of parts of a notch, and of many notches in one go.
void ScrollView::TurnPage(float notches) {
  const double now = Clock::UnscaledTime();
  if (now - _pageTurnedAt < PageTurnSeconds) return;
  // The other direction starts counting anew: after 0.6, a -0.3 leaves -0.3.
  _notches = _notches * notches < 0 ? notches : _notches + notches;
  // Three parts of 0.4 turn the page at the third.
  if (std::abs(_notches) < 1) return;
  _pageTurnedAt = now;
  // Five notches at once still turn one page. The rest is dropped before the listeners run.
  OnPageTurn.Raise(std::exchange(_notches, 0.f) > 0 ? 1 : -1);
}

void ScrollView::OnEnabled() {
  // Makes the next late frame go through even if nothing moved, so that the bars are set. That
  // frame raises no OnMoved.
  _isNew = true;
  _finger = NoFinger;
  if (!content) content = (viewport ? viewport : Ref<Object>(GetObject()))->Child(0);
  // A finger takes hold between the things inside, too; a picture without a sprite only takes touches.
  if (!Get<Graphic>()) GetObject().Add<Image>();
}

void ScrollView::OnDisabled() {
  // A finger that is still down loses its hold: OnDrag and OnDragEnd return early from now on.
  _isDragging = false;
  Stop();
}

// How far the content goes on one axis, with its speed before and after.
float ScrollView::GlideAlong(float& velocity, float wayBack, float seconds) const {
  if (wayBack == 0 || edge == ScrollEdge::Free) {
    // The power of the time makes the glide fade alike at any frame rate.
    velocity *= std::pow(SpeedKept, seconds);
    if (std::abs(velocity) < SlowestGlide) velocity = 0;
    return velocity * seconds;
  }
  if (edge == ScrollEdge::Clamped) {
    velocity = 0;
    return wayBack;
  }
  // A spring that is damped just so much that it does not swing.
  float pull = velocity - SpringRate * wayBack, fading = std::exp(-SpringRate * seconds);
  // The exact solution of the spring, so a long frame can't throw it off. At rest 30 beyond, after
  // 0.05 s: pull is 600, fading 0.368, left about 22, so it moves back by about 8.
  float left = (pull * seconds - wayBack) * fading;
  velocity = (velocity - SpringRate * pull * seconds) * fading;
  // Ends on the edge itself. Without it the last tiny steps would go on and OnLateFrame would find
  // no rest.
  if (std::abs(left) < 0.5f && std::abs(velocity) < SlowestGlide) velocity = left = 0;
  return left + wayBack;
}

void ScrollView::Glide(float seconds) {
  // A speed set for a fixed axis would otherwise count in IsRolling and keep the late frames busy
  // until it faded.
  if (!horizontal) _velocity.x = 0;
  if (!vertical) _velocity.y = 0;
  Box window = Window().LocalBox();
  Vec2 back = WayBack(ContentBox(), window);
  MoveScrolledAxes({GlideAlong(_velocity.x, back.x, seconds), GlideAlong(_velocity.y, back.y, seconds)});
  // The step just made may have passed the edge. It is taken back before anyone is told.
  if (edge == ScrollEdge::Clamped) MoveScrolledAxes(WayBack(ContentBox(), window));
}

void ScrollView::OnLateFrame() {
  if (!content || Window().ToWorld().Determinant() == 0) return;  // what grows out of nothing has no room yet
  const Place &place = content->place, &window = Window();
  bool isStill = place.Version() == _contentVersion && window.Version() == _windowVersion;
  // Uses the boxes told last, which spares a resting view the matrices.
  Vec2 back = edge == ScrollEdge::Free ? Vec2{} : WayBack(_toldContent, _toldWindow);
  const bool isBeyond = (horizontal && back.x != 0) || (vertical && back.y != 0);  // since the last frame
  if (isStill && !_isDragging && !_isNew && !isBeyond && _velocity == Vec2{}) return;
  auto seconds = static_cast<float>(Clock::UnscaledDelta());
  // A finger that never began a drag gets no say in OnDragEnd, so it is forgotten here once it is
  // up.
  if (!IsDown(_finger)) _finger = NoFinger;
  const bool isCaught = isBeyond && _finger != NoFinger;  // and comes back once the finger is lifted
  if (_motion.IsActive())
    Stop();  // else it would slide on afterwards
  else if (!_isDragging && !isCaught)
    Glide(seconds);
  Box box = ContentBox();
  // Without time passed there is no speed to measure, and no division by 0.
  if (_isDragging && seconds > 0) {
    Vec2 pivot = PivotOf(*content, box), velocity = (pivot - _lastPivot) / seconds;
    // Frames of a drag are not skipped, so a finger that rests before it is lifted brings the
    // speed down towards 0, and nothing flies off.
    _velocity = Lerp(_velocity, velocity, 1 - std::exp(-VelocityFollows * seconds));
    _lastPivot = pivot;
  }
  // Taken after the glide, so that the view's own step doesn't look like someone else's in the
  // next frame.
  _contentVersion = place.Version();
  _windowVersion = window.Version();
  // The told boxes stay as they are, so that slow creeping adds up until it is worth telling.
  if (!_isNew && LooksTheSame(box, _toldContent) && LooksTheSame(window.LocalBox(), _toldWindow)) return;
  _toldContent = box;
  _toldWindow = window.LocalBox();
  ShowBars();
  if (!std::exchange(_isNew, false)) OnMoved.Raise(Position());
}

void ScrollView::ShowBars() {
  if (!content) return;
  Vec2 position = Position(), whole = ContentBox().Size(), window = Window().Size();
  auto show = [&](const Ref<ScrollBar>& bar, float value, float seen, float all) {
    if (!bar) return;
    bar->_view = *this;
    // Set directly: SetValue would send the value back and move the view. The clamp is for content
    // pulled beyond its edge.
    bar->_value = std::clamp(value, 0.f, 1.f);
    // A window of 400 on 1000 units gives a handle of 0.4.
    bar->SetHandleSize(all > 0 ? seen / all : 1);
  };
  show(horizontalBar, position.x, window.x, whole.x);
  show(verticalBar, position.y, window.y, whole.y);
}

// ---- ScrollBar

void ScrollBar::SetValue(float value) {
  _value = std::clamp(value, 0.f, 1.f);
  Show();
  // Until ShowBars has given it a view, the bar moves just its handle.
  if (_view) IsUpright() ? _view->SetVertical(_value) : _view->SetHorizontal(_value);
}

void ScrollBar::SetHandleSize(float share) {
  _handleSize = std::clamp(share, 0.f, 1.f);
  Show();
}

bool ScrollBar::IsUpright() const {
  return GetPlace().Height() > GetPlace().Width();
}

void ScrollBar::Show() {
  if (!handle) return;
  // The value spreads over what the handle leaves free: 0.25 with a handle of 0.4 puts it at
  // 0.15..0.55.
  float low = _value * (1 - _handleSize), high = low + _handleSize;
  if (IsUpright())
    handle->place.SetAnchors({0, low}, {1, high});
  else
    handle->place.SetAnchors({low, 0}, {high, 1});
  handle->place.SetAnchoredPosition({});
  handle->place.SetAddedSize({});
}

void ScrollBar::OnDrag(const Touch& touch) {
  // A handle as long as the bar has nowhere to go, and the division below would be by 0.
  if (_handleSize >= 1) return;
  Box box = GetPlace().LocalBox();
  Vec2 point = GetPlace().WorldToLocal(touch.world) - box.min;
  float share = IsUpright() ? point.y / box.Height() : point.x / box.Width();
  // Puts the handle's middle under the finger, the reverse of Show: at 0.35 with a handle of 0.4
  // it is 0.15 / 0.6 = 0.25.
  SetValue((share - _handleSize / 2) / (1 - _handleSize));
}

// ---- PagedView

int PagedView::CountPages() const {
  int count = 0;
  if (content) content->ForEachChild([&](Object& child) { count += child.IsActive(); });
  return count;
}

float PagedView::PageAt() const {
  auto last = static_cast<float>(std::max(CountPages() - 1, 0));
  // Counts on pages as large as the window. Of four pages, position 0.5 is page 1.5. Vertical
  // pages count from the top, where the position is 1.
  return last * (horizontal ? Position().x : 1 - Position().y);
}

void PagedView::ShowAt(float page) {
  auto last = static_cast<float>(CountPages() - 1);
  // One page or none has no way between pages to divide by.
  if (last > 0) horizontal ? SetHorizontal(page / last) : SetVertical(1 - page / last);
}

void PagedView::GoTo(int page, bool atOnce) {
  _page = std::clamp(page, 0, std::max(CountPages() - 1, 0));
  _from = PageAt();
  // With the whole time already used up, the next late frame ends the glide and reports the page.
  _glided = atOnce ? settleSeconds : 0;
  _isGliding = true;
  // A glide left from the finger would pull against the way to the page.
  Stop();
  if (atOnce) ShowAt(static_cast<float>(_page));
}

void PagedView::OnDragBegin(const Touch& touch) {
  _isGliding = false;
  ScrollView::OnDragBegin(touch);
}

void PagedView::OnDragEnd(const Touch& touch) {
  if (!IsDragging()) return;
  // Read before the base class may clear it. Positive leads to later pages: the content then goes
  // left, or up.
  float speed = horizontal ? -Velocity().x : Velocity().y;
  ScrollView::OnDragEnd(touch);
  if (IsDragging()) return;  // that was another finger
  int page = static_cast<int>(std::lround(PageAt()));
  float flick = FlickSpeed * (horizontal ? GetPlace().Width() : GetPlace().Height());
  // Whoever dragged past half a page has turned it already; a flick on top of that would skip one.
  // In a view 500 wide it takes more than 200 units per second.
  if (page == _page && std::abs(speed) > flick) page += speed > 0 ? 1 : -1;
  GoTo(page);
}

void PagedView::OnCreated() {
  // Having a listener is also what makes OnWheel turn pages instead of scrolling. Up is 1 there,
  // but pages count downwards.
  OnPageTurn.Add({this, [this](int direction) { GoTo(_page + (horizontal ? direction : -direction)); }});
}

void PagedView::OnLateFrame() {
  if (_isGliding && !IsDragging()) {
    _glided += static_cast<float>(Clock::UnscaledDelta());
    float left = std::max(1 - _glided / std::max(settleSeconds, 0.001f), 0.f);
    // Fast at first, then slower: halfway in time an eighth of the way is left, so from page 1 to
    // 2 it shows 1.875.
    ShowAt(static_cast<float>(_page) + (_from - static_cast<float>(_page)) * left * left * left);
    if (left == 0) _isGliding = false;
  }
  // After the step above, so that bars and OnMoved get this frame's position.
  ScrollView::OnLateFrame();
  // _told changes only at rest, as the conditions before it end the test early. So passing or
  // returning to the same page reports nothing.
  if (!_isGliding && !IsDragging() && _page != std::exchange(_told, _page)) OnPage.Raise(_page);
}

}  // namespace engine

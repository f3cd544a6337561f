/*
 * Turns what the window reports into calls on the components under each finger. Reports only join
 * a queue; once a frame Step() ages the known fingers, then takes entries from the front until the
 * queue is done or a finger would change twice in one step. A press looks for the uppermost object
 * hit, climbs to the nearest ancestors with components that want presses or drags, and keeps both
 * groups for that finger. Later moves and the release go to those kept groups, wherever the finger
 * is by then. Queue, fingers and focus on boxes share one static state, and handlers may change it
 * while they are being told.
 */
#include "engine/widgets/Input.h"

#include <deque>
#include <optional>

#include "engine/basics/Clock.h"
#include "engine/basics/Console.h"
#include "engine/content/Describe.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Newcomers.h"
#include "engine/drawing/Renderer.h"
#include "engine/scene/Canvas.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/StayPressed.h"
#include "engine/widgets/TextField.h"

namespace engine {

REGISTER_COMPONENT(TouchBox);

Event<const Touch&> Input::OnAnyTouchDown;

namespace {

constexpr float DragInches = 0.06f;       // so far a finger trembles during a tap
constexpr float DoubleTapInches = 0.2f;   // and so far it comes down from the place of its last one
constexpr double DoubleTapSeconds = 0.3;  // nobody can have seen what has opened since

// The floor of 72 keeps the distances usable where the screen reports few or no dots per inch: a
// drag then needs 0.06 * 72 = 4.32 pixels.
float InPixels(float inches) {
  return inches * std::max(Screen::DotsPerInch(), 72.f);
}

bool IsPartOf(const Ref<Object>& hit, const Object& object) {
  return hit && (hit.Get() == &object || hit->IsBelow(object));
}

// All components of one object that hear a touch.
class Listeners {
 public:
  // Of the nearest object, from this one upwards, that has some.
  static Listeners Above(Ref<Object> object, bool (TouchTarget::*wants)() const) {
    Listeners found;
    // The object is noted on each turn, so a fruitless climb ends with the root as object and no
    // targets. Ask Any() whether somebody listens, not the object.
    for (; object && found._targets.empty(); object = object->Parent()) {
      for (auto& component : object->Components()) {
        auto* target = dynamic_cast<TouchTarget*>(component.Get());
        // A component that is off or doesn't want this kind does not stop the climb, so the touch
        // passes on to the parent.
        if (target && component->IsActiveAndEnabled() && (target->*wants)())
          found._targets.push_back({component, target});
      }
      found._object = object;
    }
    return found;
  }

  bool Any() const {
    return std::any_of(_targets.begin(), _targets.end(), [](const Target& each) { return each.Hears(); });
  }
  // Compares the objects, not the targets, so it still works after Clear() or when the targets
  // have gone deaf.
  bool SameObject(const Listeners& other) const { return _object == other._object; }
  bool AreAt(const Ref<Object>& hit) const { return _object && IsPartOf(hit, *_object); }
  void Clear() { _targets.clear(); }

  // Who was hidden or switched off meanwhile lost the touch for good.
  void DropTheDeaf() {
    std::erase_if(_targets, [](const Target& each) { return !each.Hears(); });
  }

  // The type_identity keeps the second argument out of deduction: Told comes from the handler's
  // signature alone, a reference for touches and a plain Vec2 for the wheel.
  template <class Told>
  void Tell(void (TouchTarget::*what)(Told), const std::type_identity_t<Told>& told) const {
    auto targets = _targets;  // the first may change who listens
    for (auto& each : targets)
      if (each.Hears()) Guard("handling a touch", [&] { (each.target->*what)(told); });
  }

 private:
  struct Target {
    Ref<Component> component;
    // The same component seen through its other base. It has no life check of its own, so use it
    // only after Hears().
    TouchTarget* target;
    bool Hears() const { return component && component->IsActiveAndEnabled(); }
  };
  std::vector<Target> _targets;
  Ref<Object> _object;
};

// The two groups may sit on different objects, such as a button inside a scrolling list; Move()
// decides between them once the finger has gone far enough.
struct Held {
  Listeners pressed, dragged;
  bool isOnIt = true;
  bool isDragging = false;
};

struct Happening {
  enum class Kind { Press, Move, Release, Wheel, Key, Text, Erase } kind;
  int finger = 0;
  Vec2 at, by;
  Key key{};
  std::string text;

  // Relies on the order of the enumerators: the three touch kinds must stay in front of the
  // others.
  bool IsTouch() const { return kind <= Kind::Release; }
};

struct LastPress {
  Listeners on;  // may be gone by now
  Vec2 at;
  double time = 0;
};

struct InputState {
  std::deque<Happening> waiting;
  std::optional<LastPress> lastPress;  // that has hit something
  // This list and the next run in parallel: add to and erase from both at the same index.
  std::vector<Input::Finger> fingers;
  std::vector<Held> held;  // what each of the fingers holds
  std::vector<Key> keys;
  std::vector<Ref<TouchBox>> boxes;  // those that are on

  // Also finds a finger that has ended but is still listed until the next step; -1 if there is
  // none.
  int Find(int finger) const {
    for (size_t i = 0; i < fingers.size(); ++i)
      if (fingers[i].touch.finger == finger) return static_cast<int>(i);
    return -1;
  }
};

InputState& State() {
  static InputState state;
  return state;
}

// In the order in which things are drawn, the uppermost first; where no canvas takes a touch, the world does.
Ref<Object> ObjectTouchedAt(Vec2 screen) {
  if (Renderer::AwaitsCover()) return {};  // what is seen has gone
  static DrawList list;                    // keeps its memory
  list.Gather();
  // Backwards, because what is drawn last lies on top.
  for (auto item = list.Items().rbegin(); item != list.Items().rend(); ++item) {
    if (!item->takesTouches || !item->window.Contains(screen)) continue;
    if (!item->hole.IsEmpty() && item->hole.Contains(screen)) continue;
    const Graphic& graphic = *item->graphic;
    Matrix toScreen = list.View(item->view) * graphic.GetPlace().ToWorld();
    // A place scaled to zero has no inverse and so cannot be hit.
    if (toScreen.Determinant() != 0 && graphic.IsHit(toScreen.Inverse() * screen)) return graphic.GetObject();
  }
  return TouchBox::At(screen);
}

// Its layer and its order there.
std::pair<int, int> HeightOf(const TouchBox& box) {
  Layer layer;
  if (auto group = box.GetInParents<SortingGroup>())
    layer = group->layer;
  else if (auto sprite = box.Get<SpriteRenderer>())
    layer = sprite->layer;
  // Pairs compare by their first part, so the order counts only between boxes on the same layer. A
  // sorting group above wins over the object's own sprite.
  return {Layers::IndexOf(layer.name), layer.order};
}

Listeners PressedAt(Vec2 screen) {
  return Listeners::Above(ObjectTouchedAt(screen), &TouchTarget::WantsPresses);
}

// The second half of a double tap is meant for the same thing as the first, not for what has just opened over it, nor
// for what has come to light as it closed.
bool HasChangedUnderFinger(Vec2 at) {
  auto& last = State().lastPress;
  bool isSecond =
      last && Clock::Steady() - last->time < DoubleTapSeconds && (at - last->at).Length() < InPixels(DoubleTapInches);
  // Both spots are tried, since the second tap may land slightly beside a small button. Only if
  // neither leads to the first tap's object has something changed. At 100 dots per inch the taps
  // may be up to 20 pixels apart.
  return isSecond && !PressedAt(at).SameObject(last->on) && !PressedAt(last->at).SameObject(last->on);
}

bool IsMeantForAnother(Vec2 at, const Ref<Object>& hit) {
  return HasChangedUnderFinger(at) || (hit && Newcomers::IsUnseen(*hit));
}

// Then a finger that comes down on something in it taps nothing.
bool StopWhatRolls(Ref<Object> object) {
  bool hasRolled = false;
  // Climbs to the root even after a find, so nested views all stop.
  for (; object; object = object->Parent()) {
    auto view = object->Get<ScrollView>();
    if (!view || !view->IsRolling()) continue;
    view->Stop();
    hasRolled = true;
  }
  return hasRolled;
}

bool IsOver(TouchPhase phase) {
  return phase == TouchPhase::Ended || phase == TouchPhase::Cancelled;
}

void Press(int finger, Vec2 at) {
  auto& state = State();
  Touch touch{finger, at, at, ScreenToWorld(at), {}};
  int index = state.Find(finger);
  // A known index means that this finger was still down when it was pressed again. Step() has
  // cancelled it by then, and its slot is used anew.
  if (index < 0) {
    index = static_cast<int>(state.fingers.size());
    state.fingers.emplace_back();
    state.held.emplace_back();
  }
  state.fingers[index] = {touch, TouchPhase::Began};
  // Emptied before anybody hears of the press, so cancelling from OnAnyTouchDown finds no
  // listeners of an earlier touch.
  state.held[index] = {};

  auto field = TextField::Focused();
  if (field && !IsPartOf(ObjectTouchedAt(at), field->GetObject())) TextField::EndFocusedEdit();
  Input::OnAnyTouchDown(touch);

  if (state.fingers[index].phase != TouchPhase::Began) return;  // cancelled meanwhile

  // Only now: those who heard of it may have changed what is under the finger.
  Ref<Object> hit = ObjectTouchedAt(at);
  // The finger stays listed for those who read Fingers(), but it holds nothing, so its moves and
  // its release reach no component.
  if (IsMeantForAnother(at, hit)) return;
  Held held{Listeners::Above(hit, &TouchTarget::WantsPresses), Listeners::Above(hit, &TouchTarget::WantsDrags)};
  // Only the presses are dropped: the same finger may still drag the view it has just stopped.
  if (StopWhatRolls(hit)) held.pressed.Clear();
  // Stored before the listeners are told, so that a handler which cancels all touches makes Lift()
  // find them.
  state.held[index] = held;
  state.lastPress.reset();
  if (held.pressed.Any()) state.lastPress = {held.pressed, at, Clock::Steady()};
  held.dragged.Tell(&TouchTarget::OnDragPossible, touch);
  held.pressed.Tell(&TouchTarget::OnTouchDown, touch);
}

void Move(int index, Vec2 at) {
  auto& state = State();
  auto& finger = state.fingers[index];
  if (finger.touch.screen == at) return;
  // Adds up, as several moves may fall into one step; Step() sets it back to zero. It needs the
  // old position, so it comes before the next line.
  finger.touch.moved += at - finger.touch.screen;
  finger.touch.screen = at;
  finger.touch.world = ScreenToWorld(at);
  finger.phase = TouchPhase::Moved;
  Touch touch = finger.touch;

  Held& held = state.held[index];
  held.pressed.DropTheDeaf();
  held.dragged.DropTheDeaf();
  // Measured straight from where the finger went down, not along its path. At 150 dots per inch a
  // drag begins beyond 9 pixels.
  if (!held.isDragging && held.dragged.Any() && (at - touch.pressedAt).Length() > InPixels(DragInches)) {
    held.isDragging = true;
    state.lastPress.reset();  // that was no half of a double tap
    // A different object loses the press to the drag and gets its touch up here. The same object
    // stays pressed, and Lift() withholds the tap because of isDragging.
    if (!held.pressed.SameObject(held.dragged)) {
      held.pressed.Tell(&TouchTarget::OnTouchUp, touch);
      held.pressed.Clear();
    }
    held.dragged.Tell(&TouchTarget::OnDragBegin, touch);
  }
  // Follows OnDragBegin at once with the same touch. If that handler cancelled the touches, Lift()
  // has reset this record and no drag is told.
  if (held.isDragging) held.dragged.Tell(&TouchTarget::OnDrag, touch);

  if (!held.pressed.Any()) return;
  bool isOnIt = held.pressed.AreAt(ObjectTouchedAt(at));
  // Stores the new answer and compares it with the old one, so that only crossing the edge is
  // told.
  if (isOnIt == std::exchange(held.isOnIt, isOnIt)) return;
  held.pressed.Tell(isOnIt ? &TouchTarget::OnTouchEnter : &TouchTarget::OnTouchLeave, touch);
}

void Lift(int index, TouchPhase how) {
  auto& state = State();
  // Phase and record are settled before any handler runs, so a nested EndHeldTouches() passes over
  // this finger.
  state.fingers[index].phase = how;
  Touch touch = state.fingers[index].touch;
  Held held = std::exchange(state.held[index], {});
  held.pressed.DropTheDeaf();
  held.dragged.DropTheDeaf();
  // Decided before OnTouchUp, whose handlers may move or hide what is under the finger.
  bool isTap = how == TouchPhase::Ended && !held.isDragging && held.pressed.Any() &&
               held.pressed.AreAt(ObjectTouchedAt(touch.screen));
  held.pressed.Tell(&TouchTarget::OnTouchUp, touch);
  if (isTap) held.pressed.Tell(&TouchTarget::OnTap, touch);
  if (held.isDragging) held.dragged.Tell(&TouchTarget::OnDragEnd, touch);
}

}  // namespace

// ---- TouchBox

Box TouchBox::WorldBox() const {
  return GetPlace().ToWorld().Around({center - size / 2, center + size / 2});
}

bool TouchBox::IsHit(Vec2 world) const {
  if (GetPlace().ToWorld().Determinant() == 0) return false;
  return Box{center - size / 2, center + size / 2}.Contains(GetPlace().WorldToLocal(world));
}

Ref<Object> TouchBox::At(Vec2 screen) {
  Ref<Object> top;
  std::pair<int, int> height;
  for (auto& box : State().boxes) {
    if (!box) continue;
    auto camera = Camera::Of(box->GetObject());
    if (!box->IsHit(camera ? camera->ScreenToWorld(screen) : ScreenToWorld(screen))) continue;
    std::pair here = HeightOf(*box);
    // On equal height the later entry wins, which is the box that was switched on last.
    if (top && here < height) continue;
    top = box->GetObject();
    height = here;
  }
  return top;
}

void TouchBox::OnEnabled() {
  State().boxes.emplace_back(*this);
}
void TouchBox::OnDisabled() {
  std::erase_if(State().boxes, [&](auto& each) { return each.GetEvenIfDying() == this; });
}

// ---- Input

const std::vector<Input::Finger>& Input::Fingers() {
  return State().fingers;
}
bool Input::WasKeyPressed(Key key) {
  auto& keys = State().keys;
  return std::find(keys.begin(), keys.end(), key) != keys.end();
}
Ref<Object> Input::ObjectAt(Vec2 screen) {
  auto hit = ObjectTouchedAt(screen);
  return IsMeantForAnother(screen, hit) ? nullptr : hit;
}

void Input::Press(int finger, Vec2 screen) {
  State().waiting.push_back({Happening::Kind::Press, finger, screen});
}

void Input::Move(int finger, Vec2 screen) {
  auto& waiting = State().waiting;
  // Only the newest entry may be overwritten; merging across a press or another finger's move
  // would change the order. Moves to 10, 12 and 15 leave one to 15, and Move() still counts the
  // whole way.
  if (!waiting.empty() && waiting.back().kind == Happening::Kind::Move && waiting.back().finger == finger)
    waiting.back().at = screen;  // a mouse reports far more often than we draw
  else
    waiting.push_back({Happening::Kind::Move, finger, screen});
}

void Input::Release(int finger, Vec2 screen) {
  State().waiting.push_back({Happening::Kind::Release, finger, screen});
}

void Input::CancelAll() {
  // Wheel, keys and text stay in the queue.
  std::erase_if(State().waiting, [](const Happening& each) { return each.IsTouch(); });
  EndHeldTouches();
}

void EndHeldTouches() {
  auto& state = State();
  // The fingers remain listed as cancelled until the next step removes them.
  for (size_t i = 0; i < state.fingers.size(); ++i)
    if (!IsOver(state.fingers[i].phase)) Lift(static_cast<int>(i), TouchPhase::Cancelled);
}

void Input::Scroll(Vec2 screen, Vec2 by) {
  State().waiting.push_back({Happening::Kind::Wheel, 0, screen, by});
}
void Input::PressKey(Key key) {
  State().waiting.push_back({Happening::Kind::Key, 0, {}, {}, key});
}
void Input::Type(std::string_view text) {
  State().waiting.push_back({Happening::Kind::Text, 0, {}, {}, {}, std::string(text)});
}
void Input::EraseLetter() {
  State().waiting.push_back({Happening::Kind::Erase});
}

void Input::Step() {
  auto& state = State();
  // Backwards, so that erasing does not shift those still to be visited.
  for (size_t i = state.fingers.size(); i-- > 0;) {
    auto& finger = state.fingers[i];
    if (IsOver(finger.phase)) {
      state.fingers.erase(state.fingers.begin() + static_cast<long>(i));
      state.held.erase(state.held.begin() + static_cast<long>(i));
      continue;
    }
    finger.phase = TouchPhase::Still;
    finger.touch.moved = {};
  }
  state.keys.clear();

  // The count is taken beforehand, so what handlers add waits for the next step. The queue can
  // also shrink meanwhile, through CancelAll(), hence the second condition.
  for (size_t count = state.waiting.size(); count > 0 && !state.waiting.empty(); --count) {
    const Happening& next = state.waiting.front();
    int index = next.IsTouch() ? state.Find(next.finger) : -1;
    // Whoever looks at the fingers once a frame shall see each of them come and go.
    if (index >= 0 && (IsOver(state.fingers[index].phase) || state.fingers[index].phase == TouchPhase::Began)) break;
    // Moved out before it is handled, because a handler may erase from the queue.
    Happening now = std::move(state.waiting.front());
    state.waiting.pop_front();
    // Asked anew for each entry, as a press before it may have ended the edit.
    auto field = TextField::Focused();
    switch (now.kind) {
      case Happening::Kind::Press:
        if (index >= 0) Lift(index, TouchPhase::Cancelled);  // its release got lost
        // Without the namespace this would name the member function, which only queues the press
        // again.
        engine::Press(now.finger, now.at);
        break;
      case Happening::Kind::Move:
        // A mouse also moves with no button down; such a move has no finger here and is dropped.
        if (index >= 0) engine::Move(index, now.at);
        break;
      case Happening::Kind::Release:
        if (index < 0) break;
        // The way to the release counts too: a quick flick without any move in between still
        // begins its drag here and ends it in the next line, with no tap.
        engine::Move(index, now.at);
        Lift(index, TouchPhase::Ended);
        break;
      case Happening::Kind::Wheel:
        Listeners::Above(ObjectTouchedAt(now.at), &TouchTarget::WantsWheel).Tell(&TouchTarget::OnWheel, now.by);
        break;
      case Happening::Kind::Key:
        // Noted even if a text field takes the key, so WasKeyPressed() reports it in both cases.
        state.keys.push_back(now.key);
        if (field) field->TakeKey(now.key);
        break;
      case Happening::Kind::Text:
        if (field) field->Insert(now.text);
        break;
      case Happening::Kind::Erase:
        if (field) field->EraseLetter();
        break;
    }
  }
  if (auto field = TextField::Focused()) field->Blink();
}

}  // namespace engine

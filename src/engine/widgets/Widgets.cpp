/*
 * Turns touches into looks, values and events for buttons, toggles and sliders. Touch handlers set
 * two flags, UpdateState() makes one state out of them and other conditions, and OnStateChange()
 * shows it as a tint, a picture or a trigger. Button::Press() notes the pressed button in
 * variables shared by the whole file; StayPressedUntil() reads them to learn for whom it is
 * called, and keeps that button looking pressed until the matter is over. Toggles share their
 * group's list, through which turning one on turns the others off.
 */
#include "engine/widgets/Widgets.h"

#include "engine/basics/Clock.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Routine.h"
#include "engine/text/Text.h"
#include "engine/widgets/StayPressed.h"

namespace engine {

REGISTER_COMPONENT(Widget);
REGISTER_COMPONENT(Button);
REGISTER_COMPONENT(Toggle);
REGISTER_COMPONENT(ToggleGroup);
REGISTER_COMPONENT(Slider);

Color StateColors::Of(ButtonState state) const {
  switch (state) {
    case ButtonState::Normal:
      return normal;
    case ButtonState::Highlighted:
      return highlighted;
    case ButtonState::Pressed:
      return pressed;
    case ButtonState::Selected:
      return selected;
    case ButtonState::Disabled:
      return disabled;
  }
  return normal;
}

// ---- What has asked for something

namespace {

// Without tags, numbers, and what belongs to a number, as in "2h 5m" or "1.5<b>M</b>".
std::string WordsIn(const std::string& text) {
  std::string words;
  bool isInTag = false, isInNumber = false;
  for (char letter : text) {
    // The closing '>' still counts as part of the tag. An unclosed '<' swallows the rest of the
    // text.
    bool isTag = isInTag || letter == '<';
    isInTag = isTag && letter != '>';
    // Leaves isInNumber as it is, so the M in "1.5<b>M</b>" still belongs to the number and is
    // dropped.
    if (isTag) continue;
    bool isDigit = letter >= '0' && letter <= '9', isBetween = std::string_view(" .,:\n").find(letter) != text.npos;
    isInNumber = isDigit || (isInNumber && !isBetween);
    if (!isInNumber && !isBetween) words += letter;
  }
  return words;
}

std::string WordsOn(const Object& button) {
  std::string words;
  for (auto& label : button.GetAllInChildren<Text>()) words += WordsIn(label->Value());
  return words;
}

// By the buttons that a finger is on, or was on last.
struct Said {
  Ref<Button> button;
  std::string words;
};
std::vector<Said> said;

void NoteWords(Button& button) {
  // Keeps one note per button, the newest, and clears out those whose button is gone.
  std::erase_if(said, [&](auto& each) { return !each.button || each.button.Get() == &button; });
  said.push_back({button, WordsOn(button.GetObject())});
}

constexpr double SecondsToSign = 0.8, LongestPressAnimation = 1;

struct Question {
  Ref<Button> button;
  std::function<bool()> isOver;
};
std::vector<Question> questions;
// pressedNow is set only while the events of a press run; lastPressed is kept after them, for
// questions that come late.
Ref<Button> pressedNow, lastPressed;
std::vector<Ref<Object>> lastPressedIn;
double pressedAt = 0;

// A question that is over no longer counts, even before it is erased from the list.
bool HasAsked(const Widget& widget) {
  return std::ranges::any_of(questions,
                             [&](auto& each) { return each.button && each.button.Get() == &widget && !each.isOver(); });
}

// Many a button is switched off by its press, and asks only after its animation.
Ref<Button> WhoAsks() {
  // A button pressed at 10.0 and switched off since then is still the one that asks at 10.5, but
  // not at 11.2.
  bool isInAnimation =
      lastPressed && !lastPressed->IsInteractable() && Clock::Time() < pressedAt + LongestPressAnimation;
  return pressedNow || !isInAnimation ? pressedNow : lastPressed;
}

// One routine serves all questions of a button: it ends when none of them is open, or when the
// button is gone.
Routine ShowWait(Ref<Button> button) {
  auto isOver = [=] { return !button || !HasAsked(*button); };
  ShowWaitOn(button->GetObject(), isOver);
  co_await Until(isOver);
  std::erase_if(questions, [&](auto& each) { return each.button == button; });  // a later one may be on the same matter
  if (button) button->UpdateState();
}

Routine ShowSign(Ref<Object> object, std::function<bool()> isOver) {
  auto hasEnded = [=] { return !object || isOver(); };
  // What is over within this time shows no sign at all.
  co_await Until([=, asked = Clock::Time()] { return hasEnded() || Clock::Time() > asked + SecondsToSign; });
  if (hasEnded()) co_return;
  Ref place = object;  // many a button hides itself, or what it stands on
  while (!place->IsActiveInScene() && place->Parent()) place = place->Parent();
  Ref sign = Object::CopyAt(Resources::LoadTemplate("WaitingSign"), object->place.WorldBox().Center(), place);
  co_await Until(hasEnded);
  // The sign may have gone already, together with the place it was put on.
  if (sign) sign->Destroy();
}

}  // namespace

// Compares with the words noted at touch down. A button without a note counts as unchanged.
bool SaysTheSame(const Button& button) {
  auto then = std::ranges::find_if(said, [&](auto& each) { return each.button.Get() == &button; });
  return then == said.end() || then->words == WordsOn(button.GetObject());
}

void ShowWaitOn(const Ref<Object>& object, std::function<bool()> isOver) {
  ShowSign(object, std::move(isOver));
}

void StayPressedUntil(std::function<bool()> isOver) {
  Ref<Button> button = WhoAsks();
  if (!button) return;
  std::erase_if(questions, [](auto& each) { return !each.button || each.isOver(); });
  // Asked before the new question joins the list and could turn the answer into yes. A routine
  // that waits already takes in the new question by itself, so no second one is started.
  bool waitsAlready = HasAsked(*button);
  questions.push_back({button, std::move(isOver)});
  if (!waitsAlready) ShowWait(button);
}

bool IsCalledByPress() {
  return bool(pressedNow);
}

Ref<Object> LastPressed() {
  return lastPressed ? Ref<Object>(lastPressed->GetObject()) : nullptr;
}

const std::vector<Ref<Object>>& LastPressedIn() {
  return lastPressedIn;
}

// ---- Widget

bool Widget::IsInteractable() const {
  if (!_interactable) return false;
  // Walks up from the widget's own object. A group that ignores its parents still has its own
  // switch checked before it ends the walk, and a disabled group neither blocks nor ends it.
  for (Ref<Object> object = GetObject(); object; object = object->Parent()) {
    auto group = object->Get<FadeGroup>();
    if (!group || !group->IsEnabled()) continue;
    if (!group->interactable) return false;
    if (group->ignoresParents) break;
  }
  return true;
}

void Widget::SetInteractable(bool interactable) {
  _interactable = interactable;
  UpdateState();
}

void Widget::UpdateState() {
  // An inactive widget is left alone, since OnEnabled() works out its state afresh.
  if (!IsActiveAndEnabled()) return;
  // The first match wins: a disabled widget looks disabled even while it is held or has an open
  // question. Held with the finger moved off it, it is Highlighted.
  ButtonState state = !IsInteractable()                               ? ButtonState::Disabled
                      : (_isHeld && _isFingerOnIt) || HasAsked(*this) ? ButtonState::Pressed
                      : _isHeld                                       ? ButtonState::Highlighted
                      : IsSelected()                                  ? ButtonState::Selected
                                                                      : ButtonState::Normal;
  if (state == std::exchange(_state, state)) return;
  OnStateChange(state);
}

void Widget::OnStateChange(ButtonState state) {
  switch (stateChange) {
    case StateChange::None:
      break;
    case StateChange::Tint:
      if (auto graphic = target ? target : Get<Graphic>()) graphic->tint = colors.Of(state);
      break;
    case StateChange::Picture:
      ShowPicture(state);
      break;
    case StateChange::Trigger:
      if (auto animator = Get<Animator>()) {
        // In the order of ButtonState, whose value is the index.
        static constexpr const char* Triggers[] = {"Normal", "Highlighted", "Pressed", "Selected", "Disabled"};
        // All are reset first, so that only the newest state's trigger stays set.
        for (const char* trigger : Triggers) animator->ResetTrigger(trigger);
        animator->SetTrigger(Triggers[static_cast<int>(state)]);
      }
      break;
  }
}

void Widget::ShowPicture(ButtonState state) {
  auto* image = dynamic_cast<Image*>((target ? target : Get<Graphic>()).Get());
  if (!image) return;
  // In the order of ButtonState too. Normal has none, and so falls back to _normalSprite, as does
  // a state whose picture is not set.
  const SpritePtr pictures[] = {nullptr, sprites.highlighted, sprites.pressed, sprites.selected, sprites.disabled};
  // Any other picture was put there by the game, and is the one to come back to.
  bool isOurs =
      image->sprite && std::find(std::begin(pictures), std::end(pictures), image->sprite) != std::end(pictures);
  // With A as the game's picture and P for pressed: a press remembers A and shows P; on release P
  // is found among ours, so A stays remembered and returns.
  if (!isOurs || !_normalSprite) _normalSprite = image->sprite;
  const SpritePtr& picture = pictures[static_cast<int>(state)];
  image->SetSprite(picture ? picture : _normalSprite);
}

void Widget::OnEnabled() {
  // Shown without comparing with the old state, as the graphic may still have another look.
  _state = IsInteractable() ? ButtonState::Normal : ButtonState::Disabled;
  OnStateChange(_state);
}

void Widget::OnDisabled() {
  // Ends the hold, so that a widget hidden under the finger does not come back pressed.
  if (!std::exchange(_isHeld, false)) return;
  _state = ButtonState::Normal;
  OnStateChange(_state);
}

void Widget::OnTouchDown(const Touch&) {
  if (auto* button = dynamic_cast<Button*>(this)) NoteWords(*button);
  _isHeld = _isFingerOnIt = true;
  UpdateState();
}
void Widget::OnTouchUp(const Touch&) {
  _isHeld = false;
  UpdateState();
}
void Widget::OnTouchEnter(const Touch&) {
  _isFingerOnIt = true;
  UpdateState();
}
void Widget::OnTouchLeave(const Touch&) {
  _isFingerOnIt = false;
  UpdateState();
}

// The switch is a plain field, so its change is noticed here, by comparing. Until then the widgets
// below keep their old look.
void FadeGroup::OnLateFrame() {
  if (interactable == std::exchange(_shownInteractable, interactable)) return;
  for (auto& widget : GetObject().GetAllInChildren<Widget>()) widget->UpdateState();
}

// ---- Button

void Button::Press() {
  // A listener may press another button, so the outer press is put back afterwards. The reference
  // also tells, after the events, whether this button still exists.
  Ref<Button> self = this, before = std::exchange(pressedNow, self);
  lastPressed = self;
  lastPressedIn.clear();
  // From the nearest parent outwards, taken before the events can move or destroy the button.
  for (Ref place = GetObject().Parent(); place; place = place->Parent()) lastPressedIn.push_back(place);
  pressedAt = Clock::Time();
  OnTemplatePress.Raise();
  OnPress.Raise();
  pressedNow = before;
  if (self) UpdateState();
}

void Button::OnTap(const Touch&) {
  if (IsActiveAndEnabled() && IsInteractable() && SaysTheSame(*this)) Press();
}

// ---- Toggle

void Toggle::SetOn(bool on) {
  if (_on == on) return;
  // Set before the others go off, so that listeners to their change already find this one on.
  _on = on;
  if (_group) _group->Join(*this);
  // Walks a copy, since listeners may change the group's list meanwhile.
  if (on && _group)
    for (auto& other : std::vector(_group->_toggles))
      if (other && other.Get() != this) other->SetOn(false);
  Show();
  OnTemplateChange.Raise(on);
  OnChange.Raise(on);
}

void Toggle::SetOnQuietly(bool on) {
  _on = on;
  if (_group) _group->Join(*this);
  if (on && _group)
    for (auto& other : _group->_toggles)
      if (other && other.Get() != this) other->_on = false, other->Show();
  Show();
}

void Toggle::SetGroup(Ref<ToggleGroup> group) {
  if (_group) _group->Leave(*this);
  _group = group;
  if (!_group) return;
  // Whoever was on in the group stays on; the newcomer gives way, without an event. It has left
  // the old group before, so it cannot find itself here.
  if (_on && _group->Active()) SetOnQuietly(false);
  _group->Join(*this);
}

void Toggle::OnTap(const Touch&) {
  if (!IsActiveAndEnabled() || !IsInteractable()) return;
  // The one that is on cannot be tapped off, unless the group allows none.
  if (_on && _group && !_group->mayAllBeOff) return;
  SetOn(!_on);
}

void Toggle::Show() {
  if (mark) mark->SetEnabled(_on);
}

void Toggle::OnEnabled() {
  Widget::OnEnabled();
  // A copy comes with its group and its state, but the group does not know it yet.
  if (_group && !_group->Has(*this)) SetGroup(_group);
  Show();
}

Ref<Toggle> ToggleGroup::Active() const {
  for (auto& toggle : _toggles)
    if (toggle && toggle->IsOn()) return toggle;
  return {};
}

bool ToggleGroup::Has(const Toggle& toggle) const {
  return std::any_of(_toggles.begin(), _toggles.end(), [&](auto& each) { return each.Get() == &toggle; });
}

void ToggleGroup::Join(Toggle& toggle) {
  if (!Has(toggle)) _toggles.emplace_back(toggle);
}

void ToggleGroup::Leave(Toggle& toggle) {
  std::erase_if(_toggles, [&](auto& each) { return !each || each.Get() == &toggle; });
}

// ---- Slider

void Slider::SetValue(float value) {
  float before = _value;
  SetValueQuietly(value);
  // Compares what is left after rounding and limits, so a drag within the same step raises
  // nothing.
  if (_value == before) return;
  OnTemplateChange.Raise(_value);
  OnChange.Raise(_value);
}

void Slider::SetValueQuietly(float value) {
  // The old value stays; the limits below would turn a NaN into min.
  if (std::isnan(value)) return;
  if (wholeNumbers) value = std::round(value);
  // If min is above max, min wins.
  _value = std::max(min, std::min(value, max));
  Show();
}

void Slider::OnTouchDown(const Touch& touch) {
  Widget::OnTouchDown(touch);
  Follow(touch);
}

void Slider::OnDrag(const Touch& touch) {
  Follow(touch);
}

void Slider::Follow(const Touch& touch) {
  if (!IsInteractable()) return;
  auto track = knob ? knob->Parent() : Ref<Object>(GetObject());
  Box box = track->place.LocalBox();
  // Without a width there is no share to divide out.
  if (box.Width() <= 0) return;
  float share = (track->place.WorldToLocal(touch.world).x - box.min.x) / box.Width();
  // On a track from -100 to 100 a finger at -50 has a share of 0.25, which is 2.5 between 0 and
  // 10.
  SetValue(min + (max - min) * std::clamp(share, 0.f, 1.f));
}

void Slider::Show() {
  float share = max > min ? (_value - min) / (max - min) : 0;
  if (fill) fill->SetFill(share);
  if (!knob) return;
  Place& place = knob->place;
  // Both anchors get the same x, and the offset from them is cleared, so the knob stays at its
  // share when the track changes its width.
  place.SetAnchors({share, place.AnchorMin().y}, {share, place.AnchorMax().y});
  place.SetAnchoredPosition({0, place.AnchoredPosition().y});
}

void Slider::OnEnabled() {
  Widget::OnEnabled();
  // Brings a value that was set before into the limits and shows it, without an event.
  SetValueQuietly(_value);
}

}  // namespace engine

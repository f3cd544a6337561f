#include "engine/widgets/TextField.h"

#include "engine/basics/Clock.h"
#include "engine/content/Describe.h"

namespace engine {

REGISTER_COMPONENT(TextField);

namespace {

constexpr double BlinkSeconds = 0.5;
constexpr float CursorRoom = 4;  // beside the text

Ref<TextField>& FocusedField() {
  static Ref<TextField> focused;
  return focused;
}

bool IsInsideLetter(char byte) {
  return (static_cast<unsigned char>(byte) & 0xC0) == 0x80;
}

size_t NextLetter(const std::string& text, size_t at) {
  if (at < text.size()) ++at;
  while (at < text.size() && IsInsideLetter(text[at])) ++at;
  return at;
}

size_t LetterBefore(const std::string& text, size_t at) {
  if (at > 0) --at;
  while (at > 0 && IsInsideLetter(text[at])) --at;
  return at;
}

int CountLetters(std::string_view text) {
  return static_cast<int>(std::count_if(text.begin(), text.end(), [](char each) { return !IsInsideLetter(each); }));
}

// Without control characters, and no longer than there is room for.
std::string Accept(std::string_view typed, bool multiLine, int room) {
  std::string accepted;
  for (char each : typed) {
    auto byte = static_cast<unsigned char>(each);
    if ((byte < 0x20 && !(multiLine && each == '\n')) || byte == 0x7F) continue;
    if (!IsInsideLetter(each) && room-- <= 0) break;
    accepted += each;
  }
  return accepted;
}

// How far to move a text so that the cursor is in the window and no room is wasted. All on one axis.
float ScrollTo(float cursor, float now, Vec2 window, Vec2 text) {
  if (text.y - text.x <= window.y - window.x) return 0;
  if (cursor + now < window.x) now = window.x - cursor;
  if (cursor + now > window.y) now = window.y - cursor;
  return std::clamp(now, window.y - text.y, window.x - text.x);
}

}  // namespace

Ref<TextField> TextField::Focused() {
  return FocusedField();
}
bool TextField::IsFocused() const {
  return FocusedField().Get() == this;
}

void TextField::SetValue(std::string value) {
  std::string before = _value;
  SetValueQuietly(std::move(value));
  if (_value == before) return;
  OnTemplateChange.Raise(_value);
  OnChange.Raise(_value);
}

void TextField::SetValueQuietly(std::string value) {
  _value = Accept(value, multiLine, maxLetters > 0 ? maxLetters : INT_MAX);
  _cursor = _value.size();
  Show();
}

void TextField::Focus() {
  if (IsFocused() || !IsActiveAndEnabled() || !IsInteractable()) return;
  EndFocusedEdit();
  FocusedField() = *this;
  _cursor = _value.size();
  Show();
  UpdateState();
}

void TextField::EndFocusedEdit() {
  auto field = std::exchange(FocusedField(), {});
  if (!field) return;
  field->Show();
  field->UpdateState();
  std::string value = field->_value;
  field->OnTemplateEndEdit.Raise(value);
  field->OnEndEdit.Raise(value);
}

void TextField::OnTap(const Touch& touch) {
  if (!IsActiveAndEnabled() || !IsInteractable()) return;
  Focus();
  if (text && !_value.empty()) {
    // Between the two letters that are nearest to the finger.
    Vec2 point = text->GetPlace().WorldToLocal(touch.world);
    float nearest = INFINITY;
    int index = 0;
    for (size_t at = 0;; at = NextLetter(_value, at), ++index) {
      Box letter = text->LetterBox(index);
      float below = std::max({letter.min.y - point.y, point.y - letter.max.y, 0.f});
      float distance = std::abs(letter.min.x - point.x) + 100 * below;
      if (distance < nearest) {
        nearest = distance;
        _cursor = at;
      }
      if (at >= _value.size()) break;
    }
    ShowCursor();
  }
  OnTouched.Raise();
}

void TextField::Insert(std::string_view typed) {
  if (!IsInteractable()) return;
  std::string accepted = Accept(typed, multiLine, maxLetters > 0 ? maxLetters - CountLetters(_value) : INT_MAX);
  if (accepted.empty()) return;
  _value.insert(_cursor, accepted);
  _cursor += accepted.size();
  Edited();
}

void TextField::EraseLetter() {
  if (_cursor == 0 || !IsInteractable()) return;
  size_t from = LetterBefore(_value, _cursor);
  _value.erase(from, _cursor - from);
  _cursor = from;
  Edited();
}

void TextField::Edited() {
  Show();
  std::string value = _value;  // a listener may set another one
  OnTemplateChange.Raise(value);
  OnChange.Raise(value);
}

void TextField::TakeKey(Key key) {
  switch (key) {
    case Key::Left:
      _cursor = LetterBefore(_value, _cursor);
      break;
    case Key::Right:
      _cursor = NextLetter(_value, _cursor);
      break;
    case Key::Enter:
      return multiLine ? Insert("\n") : EndFocusedEdit();
    case Key::Escape:
      return EndFocusedEdit();
    default:
      return;
  }
  ShowCursor();
}

void TextField::Show() {
  if (placeholder) placeholder->SetEnabled(_value.empty());
  if (!text) return;
  if (!multiLine) text->autoSize = text->wraps = !IsFocused();  // read as a whole; while it is written, it scrolls
  std::string shown = _value;
  if (isPassword) {
    shown.clear();
    for (int i = CountLetters(_value); i > 0; --i) shown += "\u2022";
  }
  text->Set(std::move(shown));
  ShowCursor();
}

void TextField::ShowCursor() {
  if (!text) return;
  Place& place = text->GetPlace();
  Vec2 home = place.AnchoredPosition() - _scrolled;
  if (IsFocused()) {
    int index = CountLetters(std::string_view(_value).substr(0, _cursor));
    Box letter = text->LetterBox(index), first = text->LetterBox(0), last = text->LetterBox(CountLetters(_value));
    Box window = place.LocalBox();
    bool mayScroll = text->GetObject().Parent() == Ref<Object>(GetObject());
    if (mayScroll && !multiLine)
      _scrolled = {ScrollTo(letter.min.x, _scrolled.x, {window.min.x, window.max.x}, {first.min.x, last.min.x}), 0};
    if (mayScroll && multiLine)
      _scrolled = {0,
                   ScrollTo(letter.Center().y, _scrolled.y, {window.min.y, window.max.y}, {last.min.y, first.max.y})};
    if (!_cursorLine) {
      _cursorLine = Object::Make("cursor", text->GetObject());
      auto line = _cursorLine->Add<Image>();
      line->plain = true;
      line->takesTouches = false;
      line->color = text->color;
    }
    _cursorLine->place.SetSize({std::max(2.f, letter.Height() * 0.05f), letter.Height()});
    _cursorLine->place.SetLocalPosition({letter.min.x, letter.Center().y});
    _cursorLine->SetActive(true);
    _movedAt = Clock::UnscaledTime();
  } else {
    _scrolled = {};
    if (_cursorLine) _cursorLine->Destroy();
  }
  if (place.AnchoredPosition() != home + _scrolled) place.SetAnchoredPosition(home + _scrolled);
}

void TextField::Blink() {
  if (!_cursorLine) return;
  _cursorLine->SetActive(std::fmod(Clock::UnscaledTime() - _movedAt, 2 * BlinkSeconds) < BlinkSeconds);
}

void TextField::OnEnabled() {
  Widget::OnEnabled();
  if (text) {
    text->rich = false;  // what players write is no markup
    text->wraps = multiLine;
    if (std::exchange(text->autoSize, false)) text->size = std::min(text->size, text->maxSize);
    text->maxSize = text->size;
    if (text->GetObject().Parent() == Ref<Object>(GetObject())) {
      const Place& place = text->GetPlace();
      float free = GetPlace().Width() - place.Width();
      float aside = place.LocalPosition().x + place.LocalBox().Center().x - GetPlace().LocalBox().Center().x;
      GetObject().GetOrAdd<Clip>()->inset = {std::max(free / 2 - std::abs(aside) - CursorRoom, 0.f), 0};
    }
  }
  SetValueQuietly(_value);
}

void TextField::OnDisabled() {
  if (IsFocused()) EndFocusedEdit();
  Widget::OnDisabled();
}

}  // namespace engine

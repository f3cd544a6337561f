/*
 * Edits a text by taps, typed letters and keys, and shows it with a cursor. The value is kept in
 * bytes and the cursor as a byte offset in it, while limits and the layout count letters. Typing
 * and erasing end in Edited, which shows the new value before it tells the listeners; SetValue
 * tells them just of a real change, SetValueQuietly not at all. Show passes the text on and then
 * calls ShowCursor, so value, cursor and focus have to be right before it. While everything is
 * marked, the cursor stands at the end, and erasing relies on that.
 */
#include "engine/widgets/TextField.h"

#include "engine/basics/Clock.h"
#include "engine/basics/Letters.h"
#include "engine/content/Describe.h"
#include "engine/text/TextLayout.h"

namespace engine {

REGISTER_COMPONENT(TextField);

namespace {

constexpr double BlinkSeconds = 0.5;
constexpr float CursorRoom = 4;  // beside the text
constexpr float MarkAlpha = 0.35f;

// One for all fields, so giving the focus to one takes it from another.
Ref<TextField>& FocusedField() {
  static Ref<TextField> focused;
  return focused;
}

bool IsInsideLetter(char byte) {
  // In UTF-8 the further bytes of a letter look like 10xxxxxx. Counting the others counts letters:
  // é is C3 A9, and only C3 counts.
  return (static_cast<unsigned char>(byte) & 0xC0) == 0x80;
}

// The place for the cursor behind the given one, or before it.
size_t PlaceAfter(const std::string& text, size_t at) {
  auto places = TextLayout::CursorPlaces(text);
  // With places 0, 1 and 3, as in "aé", this leads from 1 to 3, and PlaceBefore from 3 to 1: never
  // into the middle of a letter.
  auto next = std::ranges::upper_bound(places, at);
  return next == places.end() ? text.size() : *next;
}

size_t PlaceBefore(const std::string& text, size_t at) {
  auto places = TextLayout::CursorPlaces(text);
  auto next = std::ranges::lower_bound(places, at);
  return next == places.begin() ? 0 : *std::prev(next);
}

int CountLetters(std::string_view text) {
  return static_cast<int>(std::count_if(text.begin(), text.end(), [](char each) { return !IsInsideLetter(each); }));
}

// Without control characters, and no longer than there is room for.
std::string Accept(std::string_view typed, bool multiLine, int room) {
  std::string accepted = WholeLetters(typed);
  // Works byte by byte, as the bytes of longer UTF-8 letters are all 0x80 or more. Tabs go as
  // well.
  std::erase_if(accepted,
                [&](unsigned char byte) { return (byte < 0x20 && !(multiLine && byte == '\n')) || byte == 0x7F; });
  if (CountLetters(accepted) <= room) return accepted;
  size_t end = 0;
  // Cuts at a cursor place, so what belongs together goes or stays as a whole. With room for 2,
  // "abc" ends after the b, as the next step would bring the room to -1.
  for (size_t place : TextLayout::CursorPlaces(accepted)) {
    room -= CountLetters(std::string_view(accepted).substr(end, place - end));
    if (room < 0) break;
    end = place;
  }
  return accepted.substr(0, end);
}

// How far to move a text so that the cursor is in the window and no room is wasted. All on one axis.
float ScrollTo(float cursor, float now, Vec2 window, Vec2 text) {
  // A text that fits stays at home. This also keeps the lower bound of the clamp below its upper
  // one.
  if (text.y - text.x <= window.y - window.x) return 0;
  if (cursor + now < window.x) now = window.x - cursor;
  // With a window 0..100, a text 0..250 and the cursor at 180, the text moves by -80; the clamp
  // would allow -150..0.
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
  // Compared after Accept, so a value that is cut down to the old one tells nobody.
  if (_value == before) return;
  OnTemplateChange.Raise(_value);
  OnChange.Raise(_value);
}

void TextField::SetValueQuietly(std::string value) {
  _value = Accept(value, multiLine, maxLetters > 0 ? maxLetters : INT_MAX);
  _cursor = _value.size();
  _isProposal = _isMarked = false;
  Show();
}

void TextField::Propose(std::string value) {
  SetValueQuietly(std::move(value));
  // Has to follow, as setting the value clears it. Focus then marks the whole proposal, and the
  // first letter typed replaces it.
  _isProposal = true;
}

void TextField::Focus() {
  if (IsFocused() || !IsActiveAndEnabled() || !IsInteractable()) return;
  // The other field's listeners run here, before this one has the focus.
  EndFocusedEdit();
  FocusedField() = *this;
  _cursor = _value.size();
  _isMarked = _isProposal && !_value.empty();
  // Comes after the focus is set: Show and ShowCursor draw a focused field differently.
  Show();
  UpdateState();
}

void TextField::EndFocusedEdit() {
  // Gives up the focus first, so that the field is drawn without it and a listener that ends the
  // edit again finds nothing to end.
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
  // Asked before Focus changes it: the first tap on a proposal leaves it marked, a second one
  // places the cursor.
  bool wasFocused = IsFocused();
  Focus();
  if (text && !_value.empty() && (wasFocused || !_isMarked)) {
    // Between the two letters that are nearest to the finger.
    Vec2 point = text->GetPlace().WorldToLocal(touch.world);
    const TextLayout layout(TextLayout::InputOf(*text));
    float nearest = INFINITY;
    for (size_t place : TextLayout::CursorPlaces(_value)) {
      Box cursor = layout.CursorBox(CountLetters(std::string_view(_value).substr(0, place)));
      float below = std::max({cursor.min.y - point.y, point.y - cursor.max.y, 0.f});
      // A unit above or below the line weighs as much as 100 beside the letter, so the touched
      // line wins over a closer x in another one.
      float distance = std::abs(cursor.min.x - point.x) + 100 * below;
      if (distance > nearest) continue;
      nearest = distance;
      _cursor = place;
    }
    _isMarked = false;
    ShowCursor();
  }
  OnTouched.Raise();
}

void TextField::Insert(std::string_view typed) {
  if (!IsInteractable()) return;
  // Marked text is about to be replaced and takes no room. With 10 allowed and 8 there, 2 more are
  // accepted.
  int kept = _isMarked ? 0 : CountLetters(_value);
  std::string accepted = Accept(typed, multiLine, maxLetters > 0 ? maxLetters - kept : INT_MAX);
  // Leaves before the marked text is cleared: input with nothing usable in it deletes nothing.
  if (accepted.empty()) return;
  if (_isMarked) _value.clear(), _cursor = 0;
  _value.insert(_cursor, accepted);
  _cursor += accepted.size();
  Edited();
}

void TextField::EraseLetter() {
  if (_cursor == 0 || !IsInteractable()) return;
  // With the cursor at the end of marked text, starting from 0 takes out all of it.
  size_t from = _isMarked ? 0 : PlaceBefore(_value, _cursor);
  _value.erase(from, _cursor - from);
  _cursor = from;
  Edited();
}

void TextField::Edited() {
  _isProposal = _isMarked = false;
  Show();
  std::string value = _value;  // a listener may set another one
  OnTemplateChange.Raise(value);
  OnChange.Raise(value);
}

void TextField::TakeKey(Key key) {
  switch (key) {
    case Key::Left:
      _cursor = _isMarked ? 0 : PlaceBefore(_value, _cursor);
      break;
    case Key::Right:
      _cursor = PlaceAfter(_value, _cursor);
      break;
    case Key::Home:
      // In "ab\ncd" the cursor at 5 finds the line break at 2 and goes to 3. At 0 the subtraction
      // would wrap round and search the whole text.
      _cursor = _cursor == 0 ? 0 : _value.rfind('\n', _cursor - 1) + 1;  // npos + 1 is 0
      break;
    case Key::End:
      // Without a further line break find gives npos, and the smaller one is the size.
      _cursor = std::min(_value.find('\n', _cursor), _value.size());
      break;
    case Key::Delete:
      if (!_isMarked && _cursor == _value.size()) return;
      // Deletes forwards by stepping over the letter and erasing back. Marked text already has its
      // cursor at the end, so all of it goes.
      _cursor = PlaceAfter(_value, _cursor);
      return EraseLetter();
    case Key::All:
      _isMarked = !_value.empty();
      _cursor = _value.size();
      return ShowCursor();
    case Key::Enter:
      return multiLine ? Insert("\n") : EndFocusedEdit();
    case Key::Escape:
      return EndFocusedEdit();
    default:
      return;
  }
  // Reached by the keys that move the cursor. They end the marking and keep the text.
  _isMarked = false;
  ShowCursor();
}

void TextField::Show() {
  if (placeholder) placeholder->SetEnabled(_value.empty());
  if (!text) return;
  if (!multiLine) text->autoSize = text->wraps = !IsFocused();  // read as a whole; while it is written, it scrolls
  std::string shown = _value;
  if (isPassword) {
    // One dot for each letter, so that the letter counts of the value also fit the text shown.
    shown.clear();
    for (int i = CountLetters(_value); i > 0; --i) shown += "\u2022";
  }
  text->Set(std::move(shown));
  ShowCursor();
}

void TextField::ShowCursor() {
  if (!text) return;
  Place& place = text->GetPlace();
  // Where the text lies without scrolling. Taking the old scroll off first keeps it from adding up
  // over the calls.
  Vec2 home = place.AnchoredPosition() - _scrolled;
  if (IsFocused()) {
    const TextLayout layout(TextLayout::InputOf(*text));
    int index = CountLetters(std::string_view(_value).substr(0, _cursor));
    Box letter = layout.CursorBox(index), first = layout.CursorBox(0), last = layout.CursorBox(CountLetters(_value));
    Box window = place.LocalBox();
    // In text that runs from right to left the end lies left of the start.
    const auto [left, right] = std::minmax(first.min.x, last.min.x);
    // Just in this case has OnEnabled added the Clip that hides what is scrolled out.
    bool mayScroll = text->GetObject().Parent() == Ref<Object>(GetObject());
    if (mayScroll && !multiLine)
      _scrolled = {ScrollTo(letter.min.x, _scrolled.x, {window.min.x, window.max.x}, {left, right}), 0};
    if (mayScroll && multiLine)
      _scrolled = {0,
                   ScrollTo(letter.Center().y, _scrolled.y, {window.min.y, window.max.y}, {last.min.y, first.max.y})};
    if (!_cursorLine) {
      _cursorLine = Object::Make("cursor", text->GetObject());
      auto line = _cursorLine->Add<Image>();
      line->plain = true;
      // Taps on the cursor are meant for the field.
      line->takesTouches = false;
    }
    Box shown = letter;
    // Grows the line to a box round all cursor places when everything is marked; otherwise i
    // starts at -1 and the loop does nothing.
    for (int i = _isMarked ? CountLetters(_value) : -1; i >= 0; --i)
      shown = shown.Around(layout.CursorBox(i).min).Around(layout.CursorBox(i).max);
    _cursorLine->Get<Image>()->color = text->color.WithAlpha(_isMarked ? MarkAlpha : text->color.a);
    _cursorLine->place.SetSize({std::max({2.f, letter.Height() * 0.05f, shown.Width()}), shown.Height()});
    _cursorLine->place.SetLocalPosition(shown.Center());
    _cursorLine->SetActive(true);
    // Blinking starts anew, so the cursor is visible right after each move.
    _movedAt = Clock::UnscaledTime();
  } else {
    _scrolled = {};
    if (_cursorLine) _cursorLine->Destroy();
  }
  if (place.AnchoredPosition() != home + _scrolled) place.SetAnchoredPosition(home + _scrolled);
}

void TextField::Blink() {
  if (!_cursorLine || _isMarked) return;
  _cursorLine->SetActive(std::fmod(Clock::UnscaledTime() - _movedAt, 2 * BlinkSeconds) < BlinkSeconds);
}

void TextField::OnEnabled() {
  Widget::OnEnabled();
  if (text) {
    text->rich = false;  // what players write is no markup
    text->wraps = multiLine;
    // Fixes the size in use as the largest one: automatic sizing, which Show turns on again for a
    // single line out of focus, may then go below it but not above.
    if (std::exchange(text->autoSize, false)) text->size = std::min(text->size, text->maxSize);
    text->maxSize = text->size;
    if (text->GetObject().Parent() == Ref<Object>(GetObject())) {
      const Place& place = text->GetPlace();
      float free = GetPlace().Width() - place.Width();
      float aside = place.LocalPosition().x + place.LocalBox().Center().x - GetPlace().LocalBox().Center().x;
      // A text 260 wide in the middle of a field of 300 has 20 free on each side, less 4 for the
      // cursor: 16. If it lies 5 aside, the narrower side counts and it is 11.
      GetObject().GetOrAdd<Clip>()->inset = {std::max(free / 2 - std::abs(aside) - CursorRoom, 0.f), 0};
    }
  }
  // Runs the value it already has through Accept and shows it, without telling anyone.
  SetValueQuietly(_value);
}

void TextField::OnDisabled() {
  // Before the widget is off, so that listeners still get the end of the edit and no disabled
  // field keeps the focus.
  if (IsFocused()) EndFocusedEdit();
  Widget::OnDisabled();
}

}  // namespace engine

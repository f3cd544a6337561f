/*
 * Shows the chosen option in a caption and, on a tap, builds a list of rows to pick from. The list
 * is made anew at each opening and destroyed at closing, and _list tells which state holds.
 * Picking a row sets the value, closes the list and then reports the pick. The value is clamped to
 * the options whenever it is set.
 */
#include "engine/widgets/DropDown.h"

#include "engine/content/Describe.h"
#include "engine/scene/Canvas.h"
#include "engine/widgets/ScrollView.h"

namespace engine {

REGISTER_COMPONENT(DropDown);

namespace {

constexpr Color BackColor{0.17f, 0.08f, 0.27f, 1};

constexpr float Frame = 12;  // around the rows

}  // namespace

void DropDown::SetValue(int index) {
  int before = _value;
  SetValueQuietly(index);
  // Compared after clamping: with three options and value 2, asking for 9 raises nothing.
  if (_value == before) return;
  OnTemplateChange.Raise(_value);
  OnChange.Raise(_value);
}

void DropDown::SetValueQuietly(int index) {
  // The cast comes before the subtraction, so no options give -1, then 0, instead of a huge
  // unsigned number.
  _value = std::clamp(index, 0, std::max(0, static_cast<int>(options.size()) - 1));
  Show();
}

void DropDown::SetOptions(std::vector<std::string> newOptions) {
  // Open rows hold texts and indices of the old options, so they go first. A value of 5 then
  // becomes 2 among three options, without an event.
  Close();
  options = std::move(newOptions);
  SetValueQuietly(_value);
}

void DropDown::Show() {
  if (caption) caption->Set(options.empty() ? std::string() : options[static_cast<size_t>(_value)]);
}

void DropDown::Open() {
  if (_list || options.empty() || !IsActiveAndEnabled()) return;
  // The list lies on the canvas itself, above everything else there, on a cover whose press closes it.
  auto canvas = GetInParents<Canvas>();
  // Climbs past nested canvases to one with its own layer or to the outermost.
  while (canvas && !canvas->ownLayer && !canvas->IsOutermost())
    canvas = canvas->GetObject().Parent()->GetInParents<Canvas>();
  _list = Object::Make("list of " + Name(), canvas ? Ref<Object>(canvas->GetObject()) : GetObject().Parent(), false);
  // Has to come before FillList, which measures the room by this box.
  _list->place.Stretch();
  _list->Add<Image>();  // no picture: it only takes touches
  auto cover = _list->Add<Button>();
  cover->stateChange = StateChange::None;
  cover->OnPress.Add(this, &DropDown::Close);
  FillList();
  _list->SetActive(true);
  UpdateState();
}

// Below the drop-down if the list fits there, else where there is more room.
void DropDown::FillList() {
  const Place &own = GetPlace(), &list = _list->place;
  Box box = own.LocalBox(), room = list.LocalBox();
  // Goes through world space, as the drop-down and the list may differ in place and scale.
  Vec2 min = list.WorldToLocal(own.LocalToWorld(box.min)), max = list.WorldToLocal(own.LocalToWorld(box.max));
  float row = max.y - min.y, rows = row * static_cast<float>(options.size()), wanted = rows + 2 * Frame;
  float below = min.y - room.min.y, above = room.max.y - max.y;
  // Five rows of 40 want 200 + 24 = 224. With 150 below and 180 above, the list opens upwards, is
  // 180 high and scrolls.
  bool opensDown = below >= wanted || below >= above;
  float height = std::min(wanted, opensDown ? below : above);

  auto panel = Object::Make("panel", _list);
  panel->place.SetSize({max.x - min.x, height});
  panel->place.SetLocalPosition({(min.x + max.x) / 2, opensDown ? min.y - height / 2 : max.y + height / 2});
  auto back = panel->Add<Image>();
  // Null when the graphic is no Image; the panel is then plain, in BackColor.
  auto* image = dynamic_cast<Image*>(Get<Graphic>().Get());
  back->sprite = image ? image->sprite : nullptr;
  back->plain = !back->sprite;
  back->color = back->sprite ? image->color : BackColor;

  auto window = Object::Make("window", panel);
  window->place.Stretch(Frame);
  window->Add<Clip>();
  auto content = Object::Make("content", window);
  content->place.SetAnchors({0, 1}, {1, 1});
  content->place.SetPivot({0.5f, 1});
  content->place.SetAddedSize({0, rows});
  for (int i = 0; i < static_cast<int>(options.size()); ++i) AddRow(content, i, row);
  auto scroll = window->Add<ScrollView>();
  scroll->content = content;
  scroll->horizontal = false;
  // 1 is the top and 0 the bottom: option 2 of five gives 1 - 2/4 = 0.5. The max keeps a single
  // option from dividing by zero.
  scroll->SetVertical(1 - static_cast<float>(_value) / std::max(1.f, static_cast<float>(options.size()) - 1));
}

void DropDown::AddRow(const Ref<Object>& content, int index, float height) {
  auto row = Object::Make("option " + std::to_string(index), content);
  row->place.SetAnchors({0, 1}, {1, 1});
  row->place.SetPivot({0.5f, 1});
  row->place.SetAddedSize({0, height});
  row->place.SetAnchoredPosition({0, -height * static_cast<float>(index)});

  Ref<Text> text;
  if (caption) {
    // A copy of the caption brings its look along; only the name and the words are set anew.
    text = Object::Copy(caption, row);
  } else {
    text = Object::Make("text", row)->Add<Text>();
    text->GetPlace().Stretch();
  }
  text->GetObject().name = "text";
  text->Set(options[static_cast<size_t>(index)]);

  // A bar of the text's colour behind the chosen one, and behind the one under the finger.
  auto bar = row->Add<Image>();
  bar->plain = true;
  bar->color = text->color.WithAlpha(0.25f);
  auto button = row->Add<Button>();
  button->colors.normal = button->colors.highlighted = Color::White().WithAlpha(index == _value ? 0.5f : 0);
  button->colors.pressed = Color::White();
  // Listeners for a change are called while the list is still there, those for a pick after it has
  // closed. A pick is raised even when the value stays the same.
  button->OnPress.Add(this, [this, index] {
    SetValue(index);
    Close();
    OnPicked.Raise(index);
  });
}

void DropDown::Close() {
  if (!_list) return;
  // Called while the list still exists.
  OnListDestroyed();
  _list->Destroy();
  _list = {};
  UpdateState();
}

// Interactability is asked only here; Open called from code looks just at whether the component is
// active and enabled.
void DropDown::OnTap(const Touch&) {
  if (IsActiveAndEnabled() && IsInteractable()) Open();
}

void DropDown::OnEnabled() {
  Widget::OnEnabled();
  SetValueQuietly(_value);
}

void DropDown::OnDisabled() {
  // The list hangs on the canvas or the parent, not below this object, so it would otherwise stay
  // on the screen.
  Close();
  Widget::OnDisabled();
}

}  // namespace engine

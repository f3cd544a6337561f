/*
 * Marks the chosen tab and shows its page by position: the nth child that has a Button goes with
 * the nth entry of _pages. Select changes the index first, then the display, and tells the
 * listeners last.
 */
#include "kit/Tabs.h"

#include "engine/content/Describe.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"

REGISTER_COMPONENT(Tabs);

void Tabs::OnCreated() {
  int index = 0;
  for (auto& tab : Buttons()) {
    tab->Get<Button>()->OnPress.Add(this, [this, index = index++] { Select(index); });
    if (auto mark = tab->Find("selected")) mark->MoveFirst();  // below the label
  }
  Show();
}

void Tabs::Select(int index) {
  if (index == _selected || index < 0 || index >= std::ssize(Buttons())) return;
  _selected = index;
  Show();
  OnSelected(index);
}

std::vector<Ref<Object>> Tabs::Buttons() const {
  auto children = GetObject().Children();
  std::erase_if(children, [](auto& child) { return !child->template Get<Button>(); });
  return children;
}

void Tabs::Show() const {
  int index = 0;
  for (auto& tab : Buttons()) {
    if (auto mark = tab->Find("selected")) mark->SetActive(index == _selected);
    // With 3 tabs and 2 pages, the third tab shows its mark alone and both pages hide.
    if (index < std::ssize(_pages) && _pages[index]) _pages[index]->SetActive(index == _selected);
    ++index;
  }
}

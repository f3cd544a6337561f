/*
 * Runs a category tab and writes the upright sign of a category. A press locks the tab, selects it
 * and calls the owner only after the selecting animation; unselecting the other tabs is left to
 * the owner.
 */
#include "features/store/classic/StoreTab.h"

#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(StoreTab);
REGISTER_COMPONENT(CategorySignSeperator);

void StoreTab::SetTabName(const std::string& name) {
  for (auto& text : Texts) text->Set(name);
}

void StoreTab::SetOnClickCallback(Action<> onClick) {
  Get<Button>()->OnPress.Add(this, [this, onClick] {
    // Locked until the animation ends, so that one press gives one callback.
    ToggleButton(false);
    Select();
    After(Utils::GetAnimationDuration(Get<Animator>(), "Tab_Selecting"), this, [this, onClick] {
      ToggleButton(true);
      onClick();
    });
  });
}

void StoreTab::ToggleButton(bool isInteractable) {
  Get<Button>()->SetInteractable(isInteractable);
}

void StoreTab::Show(bool selected) {
  // Stores the new state and stops if nothing changed, so the animation isn't triggered twice. A
  // fresh tab counts as unselected.
  if (std::exchange(isSelected, selected) == selected) return;
  _selectedLook->SetActive(selected);
  Get<Animator>()->SetTrigger(selected ? "Select" : "Unselect");
}

void CategorySignSeperator::SetCategorySignSeparator(const std::string& name) {
  std::string upright;
  for (char byte : name) {
    // In UTF-8 the later bytes of a letter look like 10xxxxxx. Breaking only before other bytes
    // turns "AB" into A over B and keeps a letter of several bytes whole.
    bool beginsLetter = (byte & 0xC0) != 0x80;
    if (beginsLetter && !upright.empty()) upright += '\n';
    upright += byte;
  }
  for (auto& text : Texts) text->Set(upright);
}

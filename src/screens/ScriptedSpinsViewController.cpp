/*
 * Flips the menu's flag and fires the animator trigger that fits the new state.
 */
#include "screens/ScriptedSpinsViewController.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(ScriptedSpinsViewController);

void ScriptedSpinsViewController::ToggleDropDownMenu() {
  _isActive = !_isActive;
  _animator->SetTrigger(_isActive ? "In" : "Out");
}

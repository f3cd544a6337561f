// Slides the developers' menu of scripted spins in and out.
#pragma once

#include "core/Names.h"
#include "engine/motion/Animator.h"
#include "engine/widgets/Widgets.h"

class ScriptedSpinsViewController : public Component {
 public:
  void ToggleDropDownMenu();

 protected:
  void OnEnabled() override { _isActive = false; }

 private:
  Ref<Animator> _animator;
  Ref<Button> _toggleButton;
  bool _isActive = false;  // the menu is out
  BOOST_DESCRIBE_CLASS(ScriptedSpinsViewController, (Component), (ToggleDropDownMenu), (), (_animator, _toggleButton))
};

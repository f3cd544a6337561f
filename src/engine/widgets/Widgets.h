// The widgets that players touch: buttons, toggles, sliders. Text fields and drop-downs have files of their own.
#pragma once

#include <vector>

#include "engine/basics/Action.h"
#include "engine/drawing/Graphic.h"
#include "engine/widgets/Input.h"

namespace engine {

class Animator;

BOOST_DEFINE_ENUM_CLASS(ButtonState, Normal, Highlighted, Pressed, Selected, Disabled)

struct StateColors {
  Color normal, highlighted, pressed{0.78f, 0.78f, 0.78f, 1}, selected, disabled{0.55f, 0.55f, 0.6f, 0.85f};
  Color Of(ButtonState state) const;
  BOOST_DESCRIBE_CLASS(StateColors, (), (normal, highlighted, pressed, selected, disabled), (), ())
};

struct StateSprites {
  SpritePtr highlighted, pressed, selected, disabled;
  BOOST_DESCRIBE_CLASS(StateSprites, (), (highlighted, pressed, selected, disabled), (), ())
};

BOOST_DEFINE_ENUM_CLASS(StateChange, None, Tint, Picture, Trigger)

// What all widgets share: a state that shows, and a switch whether they react.
class Widget : public Component, public TouchTarget {
 public:
  StateChange stateChange = StateChange::Tint;
  StateColors colors;
  StateSprites sprites;
  Ref<Graphic> target;  // what shows the state; none: the graphic on the same object

  bool IsInteractable() const;  // its own switch and those of the fade groups above
  void SetInteractable(bool interactable);
  ButtonState State() const { return _state; }
  void UpdateState();  // after something it depends on has changed

  void OnTouchDown(const Touch& touch) override;
  void OnTouchUp(const Touch& touch) override;
  void OnTouchEnter(const Touch& touch) override;
  void OnTouchLeave(const Touch& touch) override;

 protected:
  virtual void OnStateChange(ButtonState state);  // shows it; also each time the widget itself is shown
  virtual bool IsSelected() const { return false; }
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void ShowPicture(ButtonState state);

  bool _interactable = true;
  bool _isHeld = false, _isFingerOnIt = false;
  ButtonState _state = ButtonState::Normal;
  SpritePtr _normalSprite;  // while one of the state's pictures takes its place
  BOOST_DESCRIBE_CLASS(Widget, (Component), (stateChange, colors, sprites, target), (), (_interactable, _normalSprite))
};

// Presses run in the order in which they were added: first those that the template binds, then those of the code.
class Button : public Widget {
 public:
  Event<> OnPress;          // the code's own list: RemoveAll() clears only this one
  Event<> OnTemplatePress;  // filled by the template's press="..."

  void Press();                             // by code: runs both lists, whether or not it is interactable
  void OnTap(const Touch& touch) override;  // every tap that reaches it; both lists when active and interactable
  BOOST_DESCRIBE_CLASS(Button, (Widget), (OnTemplatePress), (), ())
};

class ToggleGroup;

class Toggle : public Widget {
 public:
  Ref<Graphic> mark;  // shown while it is on
  Event<bool> OnChange;
  Event<bool> OnTemplateChange;
  bool IsOn() const { return _on; }
  void SetOn(bool on);  // raises the change, after those that it switches off have raised theirs
  void SetOnQuietly(bool on);
  Ref<ToggleGroup> Group() const { return _group; }
  void SetGroup(Ref<ToggleGroup> group);  // none: it stands alone
  void OnTap(const Touch& touch) override;

 protected:
  void OnEnabled() override;

 private:
  void Show();
  bool _on = false;
  Ref<ToggleGroup> _group;
  BOOST_DESCRIBE_CLASS(Toggle, (Widget), (mark, OnTemplateChange), (), (_on, _group))
};

// At most one of its toggles is on.
class ToggleGroup : public Component {
 public:
  bool mayAllBeOff = false;  // by the player; code may always switch them off
  Ref<Toggle> Active() const;

 private:
  friend class Toggle;
  bool Has(const Toggle& toggle) const;
  void Join(Toggle& toggle);
  void Leave(Toggle& toggle);
  std::vector<Ref<Toggle>> _toggles;
  BOOST_DESCRIBE_CLASS(ToggleGroup, (Component), (mayAllBeOff), (), ())
};

// Goes from the left to the right.
class Slider : public Widget {
 public:
  float min = 0, max = 1;
  bool wholeNumbers = false;
  Ref<Image> fill;   // its fill follows the value
  Ref<Object> knob;  // stands at the value's share of its parent's width, which is then the track
  Event<float> OnChange;
  Event<float> OnTemplateChange;
  float Value() const { return _value; }
  void SetValue(float value);  // held between min and max; raises the change
  void SetValueQuietly(float value);
  bool WantsDrags() const override { return true; }
  void OnTouchDown(const Touch& touch) override;
  void OnDrag(const Touch& touch) override;

 protected:
  void OnEnabled() override;

 private:
  void Follow(const Touch& touch);
  void Show();
  float _value = 0;
  BOOST_DESCRIBE_CLASS(Slider, (Widget), (min, max, wholeNumbers, fill, knob, OnTemplateChange), (), (_value))
};

}  // namespace engine

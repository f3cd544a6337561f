// The widgets that players touch: buttons, toggles, sliders, text fields, drop-downs.
#pragma once

#include <string>
#include <vector>

#include "engine/Action.h"
#include "engine/Graphic.h"
#include "engine/Input.h"
#include "engine/Text.h"

namespace engine {

class Animator;

enum class ButtonState { Normal, Highlighted, Pressed, Selected, Disabled };
BOOST_DESCRIBE_ENUM(ButtonState, Normal, Highlighted, Pressed, Selected, Disabled)

struct StateColors {
  Color normal, highlighted, pressed{0.78f, 0.78f, 0.78f, 1}, selected, disabled{0.55f, 0.55f, 0.6f, 0.85f};
  Color Of(ButtonState state) const;
  BOOST_DESCRIBE_CLASS(StateColors, (), (normal, highlighted, pressed, selected, disabled), (), ())
};

struct StateSprites {
  SpritePtr highlighted, pressed, selected, disabled;
  BOOST_DESCRIBE_CLASS(StateSprites, (), (highlighted, pressed, selected, disabled), (), ())
};

enum class StateChange { None, Tint, Picture, Trigger };
BOOST_DESCRIBE_ENUM(StateChange, None, Tint, Picture, Trigger)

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

  void OnTouchDown(const Touch& touch) override;
  void OnTouchUp(const Touch& touch) override;
  void OnTouchEnter(const Touch& touch) override;
  void OnTouchLeave(const Touch& touch) override;

 protected:
  virtual void OnStateChange(ButtonState state);  // shows it
  void SetState(ButtonState state);
  void OnEnabled() override;
  void OnDisabled() override;
  void OnFrame() override;

 private:
  bool _interactable = true;
  ButtonState _state = ButtonState::Normal;
  BOOST_DESCRIBE_CLASS(Widget, (Component), (stateChange, colors, sprites, target), (), (_interactable))
};

// Presses run in the order in which they were added: first those that the template binds, then those of the code.
class Button : public Widget {
 public:
  Event<> OnPress;          // the code's own list: RemoveAll() clears only this one
  Event<> OnTemplatePress;  // filled by the template's press="..."

  void Press();                             // by code: runs both lists, whether or not it is interactable
  void OnTap(const Touch& touch) override;  // both lists when active and interactable
  BOOST_DESCRIBE_CLASS(Button, (Widget), (), (), ())
};

class ToggleGroup;

class Toggle : public Widget {
 public:
  Ref<Graphic> mark;  // shown while it is on
  Ref<ToggleGroup> group;
  Event<bool> OnChange;
  Event<bool> OnTemplateChange;
  bool IsOn() const { return _on; }
  void SetOn(bool on);  // raises the change
  void SetOnQuietly(bool on);
  void OnTap(const Touch& touch) override;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  bool _on = false;
  BOOST_DESCRIBE_CLASS(Toggle, (Widget), (mark, group), (), (_on))
};

// At most one of its toggles is on.
class ToggleGroup : public Component {
 public:
  bool mayAllBeOff = false;
  Ref<Toggle> Active() const;

 private:
  friend class Toggle;
  std::vector<Ref<Toggle>> _toggles;
  BOOST_DESCRIBE_CLASS(ToggleGroup, (Component), (mayAllBeOff), (), ())
};

class Slider : public Widget {
 public:
  float min = 0, max = 1;
  bool wholeNumbers = false;
  Ref<Image> fill;  // its fill follows the value
  Ref<Object> knob;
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
  BOOST_DESCRIBE_CLASS(Slider, (Widget), (min, max, wholeNumbers, fill, knob), (), (_value))
};

// A line of text that the player writes. A press anywhere else first ends the edit.
class TextField : public Widget {
 public:
  Ref<Text> text;
  Ref<Text> placeholder;
  int maxLetters = 0;  // 0: any number
  bool multiLine = false;
  bool isPassword = false;
  Event<const std::string&> OnChange, OnEndEdit;
  Event<const std::string&> OnTemplateChange, OnTemplateEndEdit;
  Event<> OnTouched;
  const std::string& Value() const { return _value; }
  void SetValue(std::string value);
  void SetValueQuietly(std::string value);
  bool IsFocused() const;
  void Focus();
  static void EndFocusedEdit();
  static Ref<TextField> Focused();
  void OnTap(const Touch& touch) override;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnFrame() override;

 private:
  friend class Input;
  void Show();
  std::string _value;
  BOOST_DESCRIBE_CLASS(TextField, (Widget), (text, placeholder, maxLetters, multiLine, isPassword), (), (_value))
};

class DropDown : public Widget {
 public:
  Ref<Text> caption;
  std::vector<std::string> options;
  Event<int> OnChange;
  Event<int> OnTemplateChange;
  int Value() const { return _value; }
  void SetValue(int index);
  void SetValueQuietly(int index);
  void SetOptions(std::vector<std::string> newOptions);
  void Open();
  void Close();
  void OnTap(const Touch& touch) override;

 protected:
  virtual void OnListDestroyed() {}
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Ref<Object> _list;
  int _value = 0;
  BOOST_DESCRIBE_CLASS(DropDown, (Widget), (caption, options), (), (_value))
};

}  // namespace engine

// A button of machine scenes and bonus games: a sprite in the world with a TouchBox around it.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Graphic.h"
#include "engine/widgets/Input.h"

class ButtonCustom : public Component, public TouchTarget {
 public:
  int id = 0;  // for its owner
  Color buttonHitColor;
  bool IgnoreHitColorChange = false;
  bool IsEnabled = true, IsClickable = true;  // both, or it takes no presses
  Event<> onClicked;
  Action<> Callback;

  void SetColor(Color color);
  void CustomCallback();

  void OnTouchDown(const Touch& touch) override;
  void OnTouchUp(const Touch& touch) override;
  void OnTouchLeave(const Touch& touch) override;
  void OnTap(const Touch& touch) override;

 protected:
  void OnStart() override;
  virtual void OnRelease();

  Ref<SpriteRenderer> buttonIcon;
  Color buttonColor;
  bool isHitting = false;

 private:
  void ShowReleased();
  BOOST_DESCRIBE_CLASS(ButtonCustom, (Component),
                       (id, buttonHitColor, IgnoreHitColorChange, IsEnabled, IsClickable, CustomCallback), (), ())
};

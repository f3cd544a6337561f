// A tap spins, or stops the reels early. Held for a second it starts auto-spin, which the next press ends.
#pragma once

#include "core/Names.h"
#include "engine/motion/Job.h"
#include "engine/widgets/Widgets.h"

class Slot;
enum class SlotState;

class SpinButton : public Button {
 public:
  enum class SpinButtonStates { SPIN = 0, STOP, AUTO };
  static constexpr float autoSpinTime = 1;
  static inline Event<> OnSpinButtonClicked;

  void SetSpinButton(SpinButtonStates face);  // nothing while it shows the auto face
  // Switched off like this, it only ends auto-spin until it is switched on like this.
  void ToggleSpinButton(bool state);
  void StopIfInAutoSpin();
  void CheckIfInAutoSpin();

  void OnTouchDown(const Touch& touch) override;
  void OnTouchUp(const Touch& touch) override;
  void OnTouchLeave(const Touch& touch) override;

 protected:
  void OnCreated() override;
  void OnLateFrame() override;

 private:
  bool IsListening() const;
  bool IsUnder(const Touch& touch) const;
  bool EndsAutoSpin() const;
  void OnHeld();
  void Click();
  void Follow(SlotState state);
  void OnSuppliedResults();
  void SetAction(bool isOn);
  void ShowFaceOfState();
  void SetAuto(bool isAuto);
  void ReportFirstAutoSpin();

  Ref<Image> SpinButtonImage;
  Ref<Object> SpinImage, StopImage, AutoImage;
  Ref<Animator> SpinButtonAnimator;
  Ref<Slot> slot;
  Job autoSpinCheck;
  bool isAutoSpin = false;       // it shows the auto face
  bool mouseDown = false;        // a press is under way, and still counts
  bool _takesSpin = false;       // as it was last looked at
  bool _startsAutoSpin = false;  // the press that is under way: the reels stop as it ends
  bool pixelOnce = false;
  bool _disableButton = false;
  BOOST_DESCRIBE_CLASS(SpinButton, (Button), (), (),
                       (SpinButtonImage, SpinImage, StopImage, AutoImage, SpinButtonAnimator))
};

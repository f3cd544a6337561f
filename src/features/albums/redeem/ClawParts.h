// The moving parts of the claw machine.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "engine/widgets/Input.h"
#include "features/albums/redeem/RedeemCommands.h"

namespace Vora::Albums {

class IClawListener {
 public:
  virtual ~IClawListener() = default;
  virtual void ClawLanded(int position) = 0;
  virtual void ClawMoved(int position) = 0;
};

// Moves the claw from place to place, -3 to 3, while its animator's "Left" or "Right" is set.
class ClawMoveMachineStateBehaviour : public Designed {
 public:
  static constexpr int Farthest = 3;
  void SetCallbacks(IClawListener& listener) { _clawListener = &listener; }

 protected:
  void OnFrame() override;

 private:
  float _stepWidth = 110, _stepSeconds = 0.25f;
  int _clawPosition = 0;
  IClawListener* _clawListener = nullptr;  // the pop-up that it lies in
  Tween _step;

  BOOST_DESCRIBE_CLASS(ClawMoveMachineStateBehaviour, (Designed), (), (), (_stepWidth, _stepSeconds))
};

// A button that counts while it is held: down="..." up="...".
class ClawLever : public Designed, public TouchTarget {
 public:
  Event<> OnTemplateDown, OnTemplateUp;
  void OnTouchDown(const Touch&) override { OnTemplateDown(); }
  void OnTouchUp(const Touch&) override { OnTemplateUp(); }

  BOOST_DESCRIBE_CLASS(ClawLever, (Designed), (OnTemplateDown, OnTemplateUp), (), ())
};

// Only for the eye: the stick leans the way that the player steers.
class ClawDashboard : public Designed {
 public:
  void OnLeftDown() { _dashboardAnimator->SetBool("Left", true); }
  void OnLeftUp() { _dashboardAnimator->SetBool("Left", false); }
  void OnRightDown() { _dashboardAnimator->SetBool("Right", true); }
  void OnRightUp() { _dashboardAnimator->SetBool("Right", false); }
  void Go() { _dashboardAnimator->SetTrigger("Go"); }

 private:
  Ref<Animator> _dashboardAnimator;

  BOOST_DESCRIBE_CLASS(ClawDashboard, (Designed), (OnLeftDown, OnLeftUp, OnRightDown, OnRightUp, Go), (),
                       (_dashboardAnimator))
};

class ClawMachineBall : public Designed {
 public:
  struct BallGraphics {
    SpritePtr BallTop, BallBottom;
    int BallId = 0;
    BOOST_DESCRIBE_CLASS(BallGraphics, (), (BallTop, BallBottom, BallId), (), ())
  };

  void Dress(const ClawPredefinedData& game);
  Ref<Object> PrizePlace() const { return _prizeImage->GetObject(); }

 private:
  std::vector<BallGraphics> _ballGraphics;
  Ref<Image> _ballTop, _ballBottom, _prizeImage;
  Ref<Text> _prizeLabel;

  BOOST_DESCRIBE_CLASS(ClawMachineBall, (Designed), (), (),
                       (_ballGraphics, _ballTop, _ballBottom, _prizeImage, _prizeLabel))
};

class ClawSummaryUI : public Designed {
 public:
  void Show(const ClawPredefinedData& game);

 private:
  Ref<Object> _coins, _others;
  Ref<Text> _coinsText, _otherText;

  BOOST_DESCRIBE_CLASS(ClawSummaryUI, (Designed), (), (), (_coins, _others, _coinsText, _otherText))
};

}  // namespace Vora::Albums

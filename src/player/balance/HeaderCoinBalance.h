// The coins in the top bar. The bar lies under the pop-ups, so a copy comes up over them while the balance changes.
#pragma once

#include <cstdint>
#include <string>

#include "core/Names.h"
#include "engine/motion/Job.h"
#include "engine/motion/Tween.h"

namespace engine {
class Animator;
class FadeGroup;
class Text;
}  // namespace engine

namespace UIlogic {

class HeaderCoinBalance : public Component {
 public:
  void SetCoinTotalAmount(std::int64_t total);
  void SetCoinTotalAmount(const std::string& total);  // it changes behind a flash of light
  void PlayCoinAddedAnim(std::int64_t added);
  void PlayCoinAddedAnimNoText();
  void ShowOnTopLayer(float seconds);  // only while pop-ups are up
  std::string GetCurrentBalance() const;
  float AlphaOver(const Box& place) const;  // of the copy, where it covers that place

 protected:
  void OnStart() override;
  void OnLateFrame() override;
  void OnApplicationPause(bool paused) override;

 private:
  static constexpr const char *StartTrigger = "Start", *StartNoTextTrigger = "Start_NoText";

  Ref<HeaderCoinBalance> _myTopCopy;
  Ref<FadeGroup> _canvasGroup, _coveredAmount;  // only the copy has them
  Ref<Animator> _animator, _quintillionCoverAnimator;
  Ref<Text> _coinAmountLabel, _coinAddedLabel;
  double _tweenEndTime = -1000, _isReadUntil = 0;  // what was added
  Job _coveredChange;
  bool _isOnTop = false;
  Tween _fade;
  BOOST_DESCRIBE_CLASS(HeaderCoinBalance, (Component), (), (),
                       (_myTopCopy, _canvasGroup, _coveredAmount, _animator, _quintillionCoverAnimator,
                        _coinAmountLabel, _coinAddedLabel))
};

}  // namespace UIlogic

using UIlogic::HeaderCoinBalance;

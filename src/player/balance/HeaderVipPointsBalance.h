// The VIP points in the top bar.
#pragma once

#include <cstdint>

#include "core/Names.h"
#include "engine/motion/Tween.h"

namespace engine {
class Animator;
class Text;
}  // namespace engine

namespace UIlogic {

class HeaderVipPointsBalance : public Component {
 public:
  void SetVipPointsTotalAmount(std::int64_t total);
  void ShowNewest();  // by the server's account
  // A second later the player has them. With the server's total, what an answer has told isn't added again.
  void PlayVipPointsAddedAnim(std::int64_t added, std::int64_t total);
  Ref<Object> GetTargetTransform() const { return _targetTransform; }

 private:
  static constexpr const char* StartTrigger = "Start";

  void CountTo(std::int64_t total);

  Ref<Animator> _animator;
  Ref<Text> _vipPointsAmountLabel, _vipPointsAddedLabel;
  Ref<Object> _targetTransform;
  Tween _countUp;
  BOOST_DESCRIBE_CLASS(HeaderVipPointsBalance, (Component), (), (),
                       (_animator, _vipPointsAmountLabel, _vipPointsAddedLabel, _targetTransform))
};

}  // namespace UIlogic

using UIlogic::HeaderVipPointsBalance;

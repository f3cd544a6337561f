// Counts up a new player's first coins, and takes them to their first machine.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "ui/PopupBase.h"

class WelcomeBonusPopup : public PopupBase {
 public:
  static constexpr const char* TUTORIAL_GAME_ID = "1128";

  void initPopup(const AnyData& data) override;
  void StartSlot();
  void EndPopup() { DestroyPopup(); }

 private:
  void GiveUp(const std::string& reason);

  Ref<Animator> _animator;
  Ref<Text> _rewardText;

  BOOST_DESCRIBE_CLASS(WelcomeBonusPopup, (PopupBase), (EndPopup), (), (_animator, _rewardText))
};

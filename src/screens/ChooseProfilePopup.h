// A guest has connected a social account that already has a profile of its own. Only one of the two can go on: the
// answer is true for the account's, false for the guest's.
#pragma once

#include "engine/text/Text.h"
#include "ui/PopupBase.h"

class ChooseProfilePopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;  // without an answer: nothing is connected

 private:
  void Choose(bool takesSocialProfile);

  Ref<Animator> _animator;
  Ref<Text> _guestLevel, _guestCoins, _socialLevel, _socialCoins;
  bool _isClosing = false;
  BOOST_DESCRIBE_CLASS(ChooseProfilePopup, (PopupBase), (), (),
                       (_animator, _guestLevel, _guestCoins, _socialLevel, _socialCoins, Choose))
};

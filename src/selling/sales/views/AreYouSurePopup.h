// The panel inside a sale that asks whether the player really wants to close it.
#pragma once

#include "ui/widgets/VoraButton.h"

namespace General {

class AreYouSurePopup : public Component {
 public:
  static constexpr const char *START_TRIGGER = "Start", *END_TRIGGER = "End";
  Action<> OnConfirmed;        // at once
  Action<> OnClickedCloseBtn;  // once the panel has gone

  // Only the first call sets the texts.
  void InitOnceAndOpen(const std::string& question, const std::string& closeText, const std::string& stayText);
  void EnableWithAnimation();
  void ClosePopupWithAnimation(Action<> callback = {});
  void DeActiveOrDestroyByCurrFlag();

 private:
  bool destroyWhenClose = false;
  Ref<VoraButton> closeBtn, rightBtn;
  Ref<Text> subText;
  bool _init = false;
  Job _closing;
  BOOST_DESCRIBE_CLASS(AreYouSurePopup, (Component), (), (), (destroyWhenClose, closeBtn, rightBtn, subText))
};

}  // namespace General

/*
 * Asks the player once more before a sale is closed. Either button starts the closing animation,
 * and _closing marks that time, so that further presses change nothing until the panel has gone or
 * is opened again.
 */
#include "selling/sales/views/AreYouSurePopup.h"

#include "engine/motion/Animator.h"

namespace General {

REGISTER_COMPONENT(AreYouSurePopup);

void AreYouSurePopup::InitOnceAndOpen(const std::string& question, const std::string& closeText,
                                      const std::string& stayText) {
  // exchange returns the old flag, so reopening does not add the handlers a second time.
  if (!std::exchange(_init, true)) {
    closeBtn->OnPress.Add(this, [this] {
      // Has to be asked before the next call, which sets _closing.
      if (!_closing) OnConfirmed();
      ClosePopupWithAnimation(OnClickedCloseBtn);
    });
    rightBtn->OnPress.Add(this, [this] { ClosePopupWithAnimation(); });
    subText->Set(question);
    closeBtn->SetChildTextToTxt(closeText);
    rightBtn->SetChildTextToTxt(stayText);
  }
  EnableWithAnimation();
}

void AreYouSurePopup::EnableWithAnimation() {
  _closing.KillSilently();  // it has only just faded out
  GetObject().SetActive(true);
  Get<Animator>()->SetTrigger(START_TRIGGER);
}

void AreYouSurePopup::ClosePopupWithAnimation(Action<> callback) {
  if (_closing) return;  // the first answer counts
  Get<Animator>()->SetTrigger(END_TRIGGER);
  _closing = After(0.8, this, [this, callback] {
    callback();
    DeActiveOrDestroyByCurrFlag();
  });
}

void AreYouSurePopup::DeActiveOrDestroyByCurrFlag() {
  destroyWhenClose ? GetObject().Destroy() : GetObject().SetActive(false);
}

}  // namespace General

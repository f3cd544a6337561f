/*
 * Celebrates a level, pays its bonus and leaves by one of two outros. initPopup locks the skip
 * buttons and fills the texts, and AllowSkip unlocks them 1.5 seconds later. Collect and skip both
 * pass through DisableButtons, where _isPaying lets only the first press go on to the payment.
 * Leave plays the outro and destroys the pop-up after it.
 */
#include "features/rewards/LevelUpPopup.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "kit/Collect.h"
#include "player/balance/CollectCoins.h"
#include "records/User.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(LevelUpPopup);

void LevelUpPopup::initPopup(const AnyData& data) {
  auto level = data.As<objectLogic::LevelInfo>();
  if (!level) return;
  try {
    SetButtonsInteractable({_skipButton, _skipBGButton}, false);
    Utils::PlaySound("fanfare", "Sounds/fanfare", nullptr, SOUNDS_NAMES::other, 1);
    Show(*level);
    After(1.5, this, {this, &LevelUpPopup::AllowSkip});
  } catch (const std::exception& error) {
    log::logMsg(LogLevel::Error, error, "Failed To Open Level Up Popup");
  }
}

void LevelUpPopup::Show(const objectLogic::LevelInfo& level) {
  for (auto& label : {_levelUpText, _levelUpFrameText, _levelUpShadowText}) label->Set(std::to_string(level.levelNum));
  _iconLeftText->Set(Format("LEVEL UP BONUS \n{0} COINS", ToText(level.levelUpBonus, "N0")));
  _iconRightText->Set("NEW MAX BET");
  _popupAnimator->SetTrigger(START);
}

void LevelUpPopup::AllowSkip() {
  // Collect can be pressed before the 1.5 seconds are over. Without this check the skip buttons
  // would come back to life during the payment.
  if (_isPaying) return;
  SetButtonsInteractable({_skipButton, _skipBGButton}, true);
  CheckForAutoClose();
}

bool LevelUpPopup::DisableButtons() {
  SetButtonsInteractable({_collectButton, _skipButton, _skipBGButton}, false);
  // exchange hands back the old value: the first press finds false and returns true, a later one
  // finds true and returns false.
  return !std::exchange(_isPaying, true);
}

void LevelUpPopup::OnCollectButtonClicked() {
  if (!DisableButtons()) return;
  After(Utils::DoPressAnimation(_collectButton), this, [this] {
    UpdateVoraCoins();
    After(2, this, [this] { Leave(END); });
  });
  // The payment is already scheduled above, so an exception from the answer is logged and does not
  // stop it.
  try {
    DialogResponse(true);
  } catch (const std::exception& error) {
    log::Error("Level Up Collect Error -{0}", ExceptionText(error));
  }
}

void LevelUpPopup::OnSkipButtonClicked() {
  if (!DisableButtons()) return;
  After(Utils::DoPressAnimation(_skipButton), this, [this] {
    UpdateVoraCoins();
    Leave(SKIP);
  });
}

void LevelUpPopup::UpdateVoraCoins() {
  PayLevelBonus(New<PlayCoinFlyEffectCommand>()->WithFrom(_collectPosition));
}

void LevelUpPopup::Leave(const char* trigger) {
  _popupAnimator->SetTrigger(trigger);
  After(Utils::GetAnimationDuration(_popupAnimator, "PopUp_LevelUp_Outro"), this, {this, &LevelUpPopup::DestroyPopup});
}

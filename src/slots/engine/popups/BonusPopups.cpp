/*
 * Shows the popups around a bonus: one that introduces a linked bonus, and two that show a win and
 * pay it on closing. Both end popups take the server's response as their data, refuse to open
 * without it, and settle through PayBonus. The closing steps can be reached more than once, by a
 * tap, an automatic close or removal, so each popup keeps a flag or empties a field to act a
 * single time.
 */
#include "slots/engine/popups/BonusPopups.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"
#include "records/slots/BonusGameRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/controls/SlotModes.h"

REGISTER_COMPONENT(UIlogic::BonusGameEndPopup);
REGISTER_COMPONENT(UIlogic::LinkedBonusStartPopup);
REGISTER_COMPONENT(FeatureLinkEndPopup);

namespace {

void Refuse(PopupBase& popup) {
  log::Error("BonusGameEndPopup error parsing data");
  popup.DestroyPopup();
}

void ShowTotal(Text& label, std::int64_t coins) {
  label.Set(ToText(coins, "N0"));
  SlotSounds::Play("crowd");
}

// Shows the balance that the response carries; nothing is added up here. The bonus music is
// stopped before the machine's own starts.
void PayBonus(std::int64_t balance, const std::string& balanceText) {
  SlotSounds::Play("coins_use");
  SlotSounds::Stop(SOUNDS_NAMES::bonusGameBg);
  SlotSounds::PlayOwnMusic();
  Slot::ShowBalance(balance, balanceText);
}

}  // namespace

namespace UIlogic {

void BonusGameEndPopup::initPopup(const AnyData& data) {
  response = data.As<objectLogic::SlotsBonusGameResponse>();
  if (!response) return Refuse(*this);
  ShowTotal(*TotalWinAmount, response->currentGameAmount);
}

void BonusGameEndPopup::OnClose() {
  // A second tap during the outro would otherwise pay and reset the mode again.
  if (std::exchange(_isLeaving, true)) return;
  PayBonus(response->newTotal, response->voraCoinsStr);
  if (Ref<Slot> slot = Slot::instance) {
    slot->TintAllSymbols(true);
    // A bonus won during free spins returns to them; any other leaves the machine without a mode.
    slot->setMode(IsInFreeSpins(slot->mode) ? SlotMode::freeSpins : SlotMode::none);
  }
  DestroyAfterOutro(Get<Animator>(), "Popup_Outro");
}

// ---- Linked bonuses

void LinkedBonusStartPopup::initPopup(const AnyData& data) {
  SlotSounds::Play(SOUNDS_NAMES::jackpotSymbolWinAnim);
  SlotSounds::Play(SOUNDS_NAMES::freeSpinsBg);
  // Data that holds no bool counts as a new bonus, so the winning symbols are animated.
  bool isResumed = data.As<bool>() && *data.As<bool>();
  if (!isResumed) AnimateWinningSymbols();
  After(_introDelay, this, [this, isResumed] { PlayIntro(isResumed); });
}

void LinkedBonusStartPopup::AnimateWinningSymbols() {
  Ref<Slot> slot = Slot::instance;
  // The coins come from the last spin's response. Without a machine, a response or a re-spin bonus
  // in it there is nothing to animate.
  if (!slot || !slot->SpinResponse || !slot->SpinResponse->reSpinBonusGame) return;
  for (auto& coin : slot->SpinResponse->reSpinBonusGame->winTable)
    if (auto reel = slot->ReelAt(coin.At().reel)) reel->AnimateSymbol(coin.At().row, false, false, true);
}

void LinkedBonusStartPopup::PlayIntro(bool isResumed) {
  if (!isResumed) Tweens::PlayById("startPopupAnimBg");
  Tweens::PlayById("startPopupAnim");
  Tweens::PlayById("startPopupAnimBtn");
  if (_animator) _animator->SetTrigger(START);
  CheckForAutoClose();
}

void LinkedBonusStartPopup::OnStartPressed() {
  if (std::exchange(_isLeaving, true)) return;
  Tween::Fade(GetObject().GetOrAdd<FadeGroup>(), 0, 0.5);
  // The popup stays alive while it fades and moves, and is destroyed when the move is done.
  Tween::MoveLocalBy(StartPopupBg->GetObject(), {0, 1500}, 0.5)
      .Ease(Ease::OutBack)
      .OnDone({this, &LinkedBonusStartPopup::DestroyPopup});
}

void LinkedBonusStartPopup::DestroyPopup() {
  // The response is taken out of its field before it is called, so whoever waits is not answered
  // twice.
  std::exchange(DialogResponse, {})(true);
  PopupBase::DestroyPopup();
}

}  // namespace UIlogic

void FeatureLinkEndPopup::initPopup(const AnyData& data) {
  response = data.As<objectLogic::SlotsBonusGameSelectionResponse>();
  if (!response) return Refuse(*this);
  // The label shows what the bonus won, deltaVoraCoins, while Pay later shows the whole balance,
  // totalVoraCoins.
  ShowTotal(*TotalWinAmount, response->deltaVoraCoins);
  if (auto animator = Get<Animator>()) animator->SetTrigger(START);
  CheckForAutoClose("LinkFeatureEnd");
}

void FeatureLinkEndPopup::OnClose() {
  Pay();
  DestroyAfterOutro(Get<Animator>(), "BB_Jackpot_Popup_Out");
}

void FeatureLinkEndPopup::Pay() {
  // Emptying the field makes the payment happen once: OnClose pays, and when OnRemoved calls again
  // there is nothing left. The response is also dropped when the machine is gone or the login is
  // ending.
  auto won = std::exchange(response, nullptr);
  if (!won || !Slot::instance || Slot::instance->isLoginEnding) return;
  PayBonus(won->totalVoraCoins, won->voraCoinsStr);
  DialogResponse(true);
}

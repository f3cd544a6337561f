/*
 * Queues a pop-up for the gift that the login brought, counts the sum up and collects it.
 * QueueIfDue passes the gift's record as the pop-up's data, and initPopup closes the pop-up if it
 * gets something else. The collect button appears when the count is done. Success and failure both
 * end in CloseSoon, but a paid gift is also cleared from the user, so that QueueIfDue finds
 * nothing more to show.
 */
#include "features/rewards/WelcomeBackPopupController.h"

#include "core/OfLogin.h"
#include "core/Replaced.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "network/httpAPICommand.h"
#include "player/balance/CollectCoins.h"
#include "records/GameState.h"
#include "records/User.h"
#include "ui/PopupManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(WelcomeBackPopupController);

void WelcomeBackPopupController::QueueIfDue() {
  // Reads the user unchecked, so it has to run after the login has filled it in.
  auto& gift = GameState::user->welcomeBackPopup;
  if (!gift || gift->totalWin <= 0) return;
  PopupManager::addPopup(Popup::New()
                             ->WithName("COINS_MULTIPLE_POPUP")
                             ->WithPrefabResourcePath("prefab/popups/WelcomeBackPopup")
                             ->WithData(gift)
                             ->WithNotification(PopupShowNotification::All));
}

void WelcomeBackPopupController::initPopup(const AnyData& data) {
  auto gift = data.As<objectLogic::WelcomeBackPopup>();
  if (!gift) {
    log::Warning("WelcomeBackPopup > popupData is not WelcomeBackPopup");
    return DestroyPopup();
  }
  try {
    Greet();
    CollectButton->OnPress.Add(this, &WelcomeBackPopupController::CollectWelcomeBackPopupPrize);
    PopupAnim->SetTrigger(START);
    After(0.5, this, [this, gift] { AnimAmount(gift->totalWin); });
    Utils::PlaySound("challengeComplete", "Sounds/challengeComplete", nullptr, SOUNDS_NAMES::other, 1);
  } catch (const std::exception& error) {
    // A pop-up that fails while it is set up is closed and not left half ready; the gift stays
    // with the user.
    log::Error(error);
    DestroyPopup();
  }
}

void WelcomeBackPopupController::Greet() {
  // The label's own text is the template, so it must contain {name} for the player's name to
  // appear.
  DescriptionText->Set(Replaced(DescriptionText->Value(), "{name}", GameState::user->fname));
}

void WelcomeBackPopupController::AnimAmount(std::int64_t amount) {
  amountTween = Utils::TweenTextEffect(PrizeText, amount, maxTweenTime, 0,
                                       {this, [this] { CollectButtonParent->SetActive(true); }});
}

void WelcomeBackPopupController::CollectWelcomeBackPopupPrize() {
  // Keeps a second tap from sending a second request.
  CollectButton->SetInteractable(false);
  CollectCoins({.endpoint = httpAPICommand::COLLECT_WELCOME_BACK_POPUP,
                .isTappedFor = true,
                .pay = [](auto) { GameState::user->welcomeBackPopup = nullptr; },
                .onCollected = {this, [this](auto) { CloseSoon(); }},
                .onFailed = {this, &WelcomeBackPopupController::OnFailed}},
               CoinsAnim);
}

// Refused once more, it was paid: only the first answer was lost. Else the next login has it.
void WelcomeBackPopupController::OnFailed() {
  // Static, so it counts across pop-ups: the first failure makes it 1 and keeps the gift, the
  // second makes it 2 and clears it.
  static OfLogin<int> failures;
  if (++*failures > 1) GameState::user->welcomeBackPopup = nullptr;
  CloseSoon();
}

void WelcomeBackPopupController::CloseSoon() {
  After(2, this, {this, &WelcomeBackPopupController::ClosePopup});
}

void WelcomeBackPopupController::ClosePopup() {
  PopupAnim->SetTrigger(END);
  // Stops a count that is still running, so it does not bring up the collect button during the
  // closing second.
  amountTween.Kill();
  After(1, this, {this, &WelcomeBackPopupController::DestroyPopup});
}

/*
 * Shows the strip of days and collects today's bonus. initPopup fills in the texts and plays the
 * intro; only after that are the days animated and the buttons bound. A tap on collect sends the
 * request, and its answer is kept in _owed until the coins can be paid at the right moment of the
 * animation: from the day's icon, or on the last day from the opened vault. If the pop-up is
 * removed earlier, OnRemoved pays what is still owed.
 */
#include "features/bonuses/DailyBonusPopup.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/bonuses/DailyBonusToCollect.h"
#include "records/GameState.h"
#include "records/User.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(DailyBonusPopup);

// ---- Opening

void DailyBonusPopup::initPopup(const AnyData&) {
  OrClose([this] {
    SetupDataUI();
    SetVaultAmount();
    _popupAnimator->SetTrigger(START);
    Utils::PlaySound("dailyBonus", "Sounds/dailyBonus");
    After(Utils::GetAnimationDuration(_popupAnimator, "Popup_ScaleUpWithRotation_Intro"), this, [this] {
      // This step runs when the outer OrClose has long returned, so it needs its own to have its
      // exceptions caught.
      OrClose([this] {
        StartDayAnimations();
        SetupButtons();
      });
    });
  });
}

// Turns an exception in a step into a closed pop-up, so that none stays half set up. The lookups
// with at() in StartDayAnimations rely on it when there are fewer animators than days.
void DailyBonusPopup::OrClose(const std::function<void()>& step) {
  try {
    step();
  } catch (const std::exception& error) {
    log::Error("{0}: An Exception Was Thrown On initPopup(), Ex: {1}", "DailyBonusPopup", ExceptionText(error));
    DestroyPopup();
  }
}

void DailyBonusPopup::SetupDataUI() {
  int collected = GameState::user->dailyBonus;
  // The record counts the days already collected, so 2 makes today day 3. A value out of range is
  // logged but still gives a usable day: 7 becomes day 7 and -1 becomes day 1, which keeps
  // _currentDay - 1 between 0 and 6 as an index.
  _currentDay = std::clamp(collected, 0, Days - 1) + 1;
  if (collected != _currentDay - 1) log::Error("DailyBonusPopup: There is no day {0}", collected);
  SetDayPrizes();
}

void DailyBonusPopup::SetDayPrizes() {
  auto& amounts = GameState::user->levelInfo->dailyBonus;
  // A day without an amount gets a blank text, and a text that is not set is skipped.
  for (size_t day = 0; day < _daysPrizesTexts.size(); ++day)
    if (_daysPrizesTexts[day]) _daysPrizesTexts[day]->Set(day < amounts.size() ? ToText(amounts[day], "N0") : "");
}

void DailyBonusPopup::SetVaultAmount() {
  if (!_vaultMegaPrizeText) return;
  auto amount = GameState::user->vaultAmount;
  _vaultMegaPrizeText->Set("0");
  // Counts up from 0 for three seconds. The kill handler writes the exact amount, and looks at the
  // text again because it may have gone by then.
  Utils::TweenTextEffect(_vaultMegaPrizeText, amount, 3).OnKill({this, [this, amount] {
                                                                   if (_vaultMegaPrizeText)
                                                                     _vaultMegaPrizeText->Set(ToText(amount, "N0"));
                                                                 }});
}

void DailyBonusPopup::StartDayAnimations() {
  // On day 3 this marks days 1 and 2 as collected and day 3 as ready; days 4 to 7 get no trigger.
  for (int day = 1; day <= _currentDay; ++day)
    _daysAnimators.at(day - 1)->SetTrigger(day == _currentDay ? DAY_READY_TRIGGER : DAY_COLLECTED_TRIGGER);
}

void DailyBonusPopup::SetupButtons() {
  _closeButton->OnPress.AddOnly(this, &DailyBonusPopup::OnCloseButtonClicked);
  _collectButton->OnPress.AddOnly(this, &DailyBonusPopup::OnCollectButtonClicked);
  SetButtonsInteractable({_closeButton, _collectButton}, true);
}

// ---- Collecting, or not

void DailyBonusPopup::OnCloseButtonClicked() {
  // Must be read before the next line disables both buttons, or it would always be false.
  isDayLeft = _collectButton->IsInteractable();
  SetButtonsInteractable({_closeButton, _collectButton}, false);
  Utils::DoPressAnimation(_closeButton);
  Utils::PlaySound("coins_use", "Sounds/coins_use", nullptr, SOUNDS_NAMES::other, 1);
  Utils::PlaySound("bling", "Sounds/bling");
  EndPopup();
}

void DailyBonusPopup::OnCollectButtonClicked() {
  Utils::DoPressAnimation(_collectButton);
  // The request has its own way to pay, which acts only when this pop-up has gone. While it is
  // there, the payment is left to OnCollectResponseReceived.
  auto request = DailyBonusToCollect(this);
  request.buttons = {_collectButton};
  request.onCollected = {this, &DailyBonusPopup::OnCollectResponseReceived};
  request.onFailed = {this, &DailyBonusPopup::OnCollectFailed};
  Collect(request);
}

// Nothing has been put in _owed on this path, so the removal pays nothing.
void DailyBonusPopup::OnCollectFailed() {
  log::Warning("Daily bonus -  no data");
  DestroyPopup();
}

void DailyBonusPopup::OnCollectResponseReceived(std::shared_ptr<objectLogic::VoraCoinsWin> win) {
  // Kept before any animation starts, so that a removal in the middle of it still pays.
  _owed = std::move(win);
  Utils::PlaySound("challengeCompleted", "Sounds/challengeComplete");
  auto today = _daysAnimators.at(_currentDay - 1);
  today->SetTrigger(DAY_COLLECT_TRIGGER);
  // The last day returns before the lookup in _coinIcons, so only days 1 to 6 need an icon there.
  if (_currentDay == Days) return void(After(1, this, {this, &DailyBonusPopup::OpenVault}));
  UpdateVoraCoins(_coinIcons.at(_currentDay - 1));
  After(Utils::GetAnimationDuration(today, "DailyBonus_DaysPanels_Collect") + 1, this,
        {this, &DailyBonusPopup::EndPopup});
}

void DailyBonusPopup::OpenVault() {
  _vaultAnimator->SetTrigger(VAULT_OPEN_TRIGGER);
  After(Utils::GetAnimationDuration(_vaultAnimator, "Vault_DailyBonus_Opening") + 1, this, [this] {
    UpdateVoraCoins(_vaultFlyingCoinsPositionTransform);
    EndPopup();
  });
}

void DailyBonusPopup::UpdateVoraCoins(const Ref<Object>& from) {
  // Emptied before paying, so the call from OnRemoved after a normal end finds nothing left to
  // pay.
  if (auto win = std::exchange(_owed, nullptr)) PayWin(*win, from);
}

void DailyBonusPopup::EndPopup() {
  DestroyAfterOutro(_popupAnimator, "Popup_ScaleUpWithRotation_Outro");
}

#include "lobby/top_bar/HeaderMaxBet.h"

#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "player/balance/HighestLevel.h"
#include "player/balance/header.h"
#include "records/sales/DynamicPopup.h"
#include "shell/startup/GameManager.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "ui/PopupManager.h"

REGISTER_COMPONENT(HeaderMaxBet);

namespace {

// None while it is off, below its level, or where no experience is left to win: then nothing is promised.
Shared<objectLogic::MaxBetRush> ReachedBooster() {
  auto& user = GameState::user;
  auto& data = GameManager::DynamicPopup;
  if (!user || !user->level || !data || !data->managerBoosters || IsAtHighestLevel()) return {};
  auto booster = data->managerBoosters->maxBetRush;
  return booster && booster->enabled && user->level->levelNumber >= booster->fromLevel ? booster : nullptr;
}

}  // namespace

void HeaderMaxBet::OnStart() {
  header::OnFilled.Add(this, [this] { Start(this, SetMaxBetRush()); });
  Slot::OnInitializing.Add(this, &HeaderMaxBet::ToggleMaxBetSaga);
  // Some pop-ups leave the bar free, and have their title where the hint hangs. So has a new level.
  PopupManager::Instance->OnPopupSpawned.Add(this, [this](auto&, auto&) { HideHint(); });
  header::OnLevelUp.Add(this, [this](auto&) {
    HideHint();
    Start(this, SetMaxBetRush());  // it may count from this level on
  });
  Slot::OnSlotStateChangeTo.Add(this, [this](SlotState) { RestBelowHighestBet(); });
  Slot::OnDestroySlot.Add(this, &HeaderMaxBet::HideHint);
}

// A new level may have brought a higher one.
void HeaderMaxBet::RestBelowHighestBet() {
  bool pulses = MaxBetSagaAnimator->Playing() == "Win";
  if (pulses && Slot::instance->TakesPlayersSpin() && !Slot::instance->refs.credits->IsHighestOnOffer())
    MaxBetSagaAnimator->SetTrigger("Disactive");
}

Routine HeaderMaxBet::SetMaxBetRush(Action<> done) {
  if (!GameManager::DynamicPopup) co_await Until([] { return bool(GameManager::DynamicPopup); });
  MaxBetSagaAnimator->GetObject().SetActive(ReachedBooster() != nullptr);
  done();
}

void HeaderMaxBet::SetMaxBetSaga(bool isActive) {
  MaxBetSagaAnimator->SetTrigger(isActive ? "Active" : "Disactive");
  ToggleMaxBetSaga();
}

void HeaderMaxBet::ToggleMaxBetSaga() {
  auto booster = ReachedBooster();
  if (!booster || maxBetSagaHintSequence.IsActive()) return;
  MaxBetSagaHintText->Set(Format(hintPattern, ToText(booster->multiplier * 100, "0.##")));
  MaxBetSagaHint->SetActive(true);
  maxBetSagaHintSequence = Sequence(this)
                               .Append(Tween::MoveLocalY(MaxBetSagaHint, -160, 1).Ease(Ease::OutBack))
                               .Wait(3)
                               .Append(Tween::MoveLocalY(MaxBetSagaHint, 100, 0.7).Ease(Ease::InBack))
                               .OnDone([this] { MaxBetSagaHint->SetActive(false); });
}

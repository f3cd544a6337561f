#include "slots/engine/controls/RaiseYourBet.h"

#include "engine/content/Describe.h"
#include "records/ShownScene.h"
#include "slots/engine/Slot.h"

REGISTER_COMPONENT(RaiseYourBet);

void RaiseYourBet::ShowWhile(std::function<bool()> isBetTooLow) {
  _isBetTooLow = std::move(isBetTooLow);
  Slot::OnInitializing.AddOnly(this, &RaiseYourBet::Check);  // only now there is a bet
  Slot::OnChangedBet.AddOnly(this, &RaiseYourBet::Check);
  ShownScene::MovedScene.AddOnly(this, [this](const std::string&) { Check(); });
  Check();
}

void RaiseYourBet::Check() {
  auto& slot = Slot::instance;
  const bool hasBet = ShownScene::IsSlot() && slot && slot->Settings && slot->refs.credits;
  GetObject().SetActive(hasBet && _isBetTooLow && _isBetTooLow());
}

// The button's clock may come later, and would cover it.
void RaiseYourBet::OnLateFrame() {
  GetObject().MoveLast();
}

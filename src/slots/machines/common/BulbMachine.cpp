/*
 * Plays a light show on two columns of bulbs. A win outside free spins lights them in turn and
 * then flashes them; in free spins they flash at once. StopShow has to come before a new show or a
 * new spin, or the old steps would go on changing the colours.
 */
#include "slots/machines/common/BulbMachine.h"

#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"
#include "slots/machines/common/GuardWinHook.h"

REGISTER_COMPONENT(BulbMachine);
REGISTER_COMPONENT(SevensMachine);

void BulbMachine::OnSpinBegin(const SlotWinDataPtr&) {
  StopShow();
  Switch(_restsLit);
}

void BulbMachine::OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) {
  GuardWinHook(slot->gameId, [&] {
    ShowWinOnCabinet();
    SlotCallbacks::OnAllWinsComputed(win, timesBet);
  });
}

void BulbMachine::ShowWinOnCabinet() {
  StopShow();
  slot->mode == SlotMode::freeSpins ? flashBulbs() : doLightBubbleEffect();
}

void BulbMachine::doLightBubbleEffect() {
  Switch(false);
  tintSequenceLeft = LightInTurn(BulbsLeft);
  // Only the right column leads on to the flashing, whatever the length of the left one.
  tintSequenceRight = LightInTurn(BulbsRight).OnDone({this, &BulbMachine::flashBulbs});
}

// Each takes a little longer to come on than the one before.
Sequence BulbMachine::LightInTurn(const std::vector<Ref<Graphic>>& bulbs) {
  // The waits add up: the first four bulbs come on after 0, 0.05, 0.15 and 0.3 seconds.
  Sequence show(this);
  for (int index = 0; auto& bulb : bulbs)
    show.Wait(0.05 * index++).Call([this, bulb] {
      if (bulb) bulb->color = onColor;
    });
  return show;
}

void BulbMachine::flashBulbs() {
  constexpr double Beat = 0.6;
  Sequence show(this);
  // Three flashes of 1.2 seconds each, 3.6 in all, before the bulbs return to their resting state.
  for (int flash = 0; flash < FLASH_BUBBLE_REAPETRATE; ++flash)
    show.Call([this] { Switch(true); }).Wait(Beat).Call([this] { Switch(false); }).Wait(Beat);
  flashBulbsAnim = show.OnDone([this] { Switch(_restsLit); });
}

void BulbMachine::Switch(bool isOn) {
  for (auto* side : {&BulbsLeft, &BulbsRight})
    for (auto& bulb : *side)
      if (bulb) bulb->color = isOn ? onColor : offColor;
}

void BulbMachine::StopShow() {
  for (auto* show : {&tintSequenceLeft, &tintSequenceRight, &flashBulbsAnim}) show->Kill();
}

void SevensMachine::doJackpotSymbolAnims() {
  Every({.every = 10}, this, [this] {
    for (int turn = 0; auto& icon : JackpotIconsAnim) After(turn++, icon, [icon] { icon->SetTrigger("playwin"); });
  });
}

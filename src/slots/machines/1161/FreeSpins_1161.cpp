/*
 * Pop-ups that lead into free spins and out of them through the water transition. Both play their
 * outro, hide, let the machine travel, and only then start or end the free spins; without a
 * SlotGame_1161 that last step follows at once. The win multiplier becomes 2 when the first pop-up
 * opens and 0 when the second does.
 */
#include "slots/machines/1161/FreeSpins_1161.h"

#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"
#include "slots/machines/1161/SlotGame_1161.h"

REGISTER_COMPONENT(FreeSpins_1161);
REGISTER_COMPONENT(FreeSpinsEnd_1161);

namespace {

constexpr const char* Outro = "Neptune_Popups_FreeSpin_In";

Ref<SlotGame_1161> Machine() {
  return Slot::instance ? Slot::instance->Get<SlotGame_1161>() : nullptr;
}

// In full sight, and what stands around the reels answers meanwhile.
void ChangeLevel(PopupBase& popup, bool goesUnder, Action<> then) {
  popup.GetObject().SetActive(false);
  Machine() ? Machine()->ToggleUnderWaterTransition(goesUnder, then) : then();
}

}  // namespace

void FreeSpins_1161::initPopup(const AnyData& data) {
  FreeSpins::initPopup(data);
  if (Machine()) Slot::instance->SetWinMultiplier(SLOT_MULTI_VALUE);
}

void FreeSpins_1161::OnStartPressed() {
  // A second press does nothing, so the outro and the transition run once.
  if (std::exchange(_isStarting, true)) return;
  playFreeSpinSound();
  DestroyAfterOutro(Get<Animator>(), Outro, [this] {
    ChangeLevel(*this, true, {this, &FreeSpins_1161::StartFreeSpins});
  });
}

void FreeSpinsEnd_1161::initPopup(const AnyData& data) {
  FreeSpinsEndPopup::initPopup(data);
  if (!Machine()) return;
  Slot::instance->SetWinMultiplier(0);
  // The inherited handlers are dropped, so that a press leads only to Surface and its transition.
  CloseButton->OnPress.RemoveAll();
  CloseButton->OnPress.Add(this, &FreeSpinsEnd_1161::Surface);
}

void FreeSpinsEnd_1161::Surface() {
  if (std::exchange(_isClosing, true)) return;
  DestroyAfterOutro(Get<Animator>(), Outro, [this] {
    ChangeLevel(*this, false, {this, &FreeSpinsEnd_1161::EndFreeSpins});
  });
}

void FreeSpinsEnd_1161::EndFreeSpins() {
  if (Slot::instance) Slot::instance->EndFreeSpins();
  OnExit();
}

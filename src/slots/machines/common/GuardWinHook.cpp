#include "slots/machines/common/GuardWinHook.h"

#include "core/log.h"
#include "slots/engine/Slot.h"

void GuardWinHook(int gameId, const std::function<void()>& hook) {
  try {
    hook();
  } catch (const std::exception& error) {
    log::logMsg(LogLevel::Warning, fmt::format("{} > OnAllWinsComputed ex:", gameId), error.what());
    // The default hook may not have been reached, and the spin has to end all the same.
    Ref<Slot> slot = Slot::instance;
    if (!slot) return;
    slot->ShowBalanceAfterSpin();
    Jobs::KillByTag(Slot::END_OF_SPIN_JOB);
    After(0.1, slot, [slot] { slot->CheckForSpecialFeaturesEndOfSpin(); }).Tag(Slot::END_OF_SPIN_JOB);
  }
}

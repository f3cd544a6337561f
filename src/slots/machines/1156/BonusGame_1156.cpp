/*
 * Shows what happens in the re-spins: words on a banner, scatters that fly into the bar, and the
 * fading of it all at the end. The routines are timed by clip lengths and fixed waits, and the
 * bar's lamps are driven by triggers named after the number of scatters.
 */
#include "slots/machines/1156/BonusGame_1156.h"

#include "engine/content/Describe.h"
#include "records/slots/BonusGameRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"

REGISTER_COMPONENT(BonusGame_1156);

namespace {

constexpr const char *PLAY = "Play", *START = "Start", *RESET = "Reset";
constexpr int FlightOrder = 100;

}  // namespace

void BonusGame_1156::ShowStart() {
  Announce("Re-Spin!");
  ScatterAccumulationBar->SetTrigger(START);
}

void BonusGame_1156::Announce(const std::string& words) {
  textAnnouncementTextMeshPro->Set(words);
  // A trigger still waiting from earlier words is dropped, so the banner plays once for the new
  // ones.
  TextAnnouncementObject->ResetTrigger(PLAY);
  TextAnnouncementObject->SetTrigger(PLAY);
}

void BonusGame_1156::ShowResumedScatters(int count) {
  currentScatters = count;
  ScatterAccumulationAnimater->SetTrigger(std::to_string(count));
}

Routine BonusGame_1156::BeginWithScatters(Cells cells) {
  // Runs on its own: the caller goes on after three seconds, whether or not it has finished.
  Start(this, checkForFreeSpinsFromScatters(cells));
  co_await Seconds(3);
}

Routine BonusGame_1156::FlyScatter(objectLogic::Cell cell) {
  // With two scatters so far this sets the trigger "3". It comes before the search for a target,
  // so the lamp lights even when nothing can fly.
  ScatterAccumulationAnimater->SetTrigger(std::to_string(currentScatters + 1));
  auto target = TakeScatterTarget();
  auto copy = target ? CopySymbol(SCATTER_SYMBOL, GetObject(), FlightOrder) : nullptr;
  if (!copy) co_return;
  copy->place.SetWorldPosition(slot->GetSymbolTransformPosition(cell.reel, cell.row));
  co_await Seconds(ScatterAccumulationAnimater->ClipLength("ScatterBar_0to1"));
  // Not awaited, so the copy shrinks during its flight.
  Tween::Scale(copy, 0, 1).Ease(Ease::InCubic);
  Tween flight = Tween::MoveWorld(copy, target->place.WorldPosition(), 1);
  co_await flight;
  SlotSounds::Play(SOUNDS_NAMES::pbFill);
  co_await Seconds(1);
  copy->Destroy();
}

Routine BonusGame_1156::AnnounceFreeSpins(int count) {
  Announce(fmt::format("+{} Free Spins!", count));
  SlotSounds::Play(SOUNDS_NAMES::freeSpinsIntro);
  co_await Seconds(TextAnnouncementObject->ClipLength("TextAnnouncement_ReSpin"));
  ScatterAccumulationAnimater->SetTrigger(RESET);
}

Routine BonusGame_1156::ShowEnd() {
  ScatterAccumulationAnimater->SetTrigger(RESET);
  Tween::Fade(ScatterAccumulationBar->GetObject().GetOrAdd<FadeGroup>(), 0, 1);
  // The fades are not awaited either. Each one holds its own reference to the root, and so does
  // not depend on the map when it ends.
  for (auto& [cell, sticky] : stickySlotSymbols)
    Tween::Fade(Ref<Graphic>(sticky.Container), 0, 0.4).OnDone([root = sticky.Root] { root->Destroy(); });
  SlotSounds::Play("EndBonusSound");
  co_return;
}

std::pair<std::int64_t, std::string> BonusGame_1156::TotalWin() const {
  return {results->deltaVoraCoins, results->deltaVoraCoinsStr};
}

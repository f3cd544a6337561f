/*
 * Three pop-ups that set themselves up in initPopup, leave through the same outro and hand the
 * machine on as they go. The announcement closes by itself, the summary by its button or
 * ClosePopup, the free spins by their start press. The summary keeps its win until Collect, so
 * nothing reaches Slot::ShowWin before then. The free spins hide after their outro and wait until
 * whoever listens to OnDiveWanted calls back.
 */
#include "slots/machines/1157/Popups_1157.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"
#include "slots/machines/1157/SlotGame_1157.h"
#include "sound/SoundComponents.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(AnnouncementPopup_1157);
REGISTER_COMPONENT(BonusGameSummaryPopup_1157);

namespace {

constexpr const char *Intro = "Popup_Intro", *Outro = "Popup_Outro";
constexpr const char* CountSound = "JackpotCountSound";

}  // namespace

void AnnouncementPopup_1157::initPopup(const AnyData& data) {
  auto text = data.As<std::string>();
  if (!text) {
    log::Error("AnnouncementPopup_1157: Error -> 'popupData' is not of type 'string' for 'announcementText'!!!");
    return DestroyPopup();
  }
  AnnouncementText->Set(*text);
  auto animator = Get<Animator>();
  if (animator) animator->SetTrigger(START);
  After(Utils::GetAnimationDuration(animator, Intro) + 1, this,
        [this, animator] { DestroyAfterOutro(animator, Outro); });
}

void BonusGameSummaryPopup_1157::initPopup(const AnyData& data) {
  auto won = data.As<Data>();
  if (!won) return DestroyPopup();
  _totalWin = won->totalWin;
  JackpotsAmountText->Set("X " + std::to_string(won->jackpotsCount));
  CoinsAmountText->Set("0");
  _count = Utils::TweenTextEffect(CoinsAmountText, _totalWin, 3, 0, {this, [] { Utils::StopSound(CountSound); }});
  Fanfare::Play(JackpotPopupSound, GetObject());
  if (JackpotCountSound) Utils::PlaySound(CountSound, {}, JackpotCountSound, SOUNDS_NAMES::other, 1, true);
  Utils::PlaySound("crowd");
  if (auto animator = Get<Animator>()) animator->SetTrigger(START);
  CollectButton->OnPress.RemoveAll();
  CollectButton->OnPress.Add(this, &BonusGameSummaryPopup_1157::Collect);
  CheckForAutoClose();
}

void BonusGameSummaryPopup_1157::ClosePopup() {
  // Collect turns the button off, so a close that comes after a press, while the outro is still
  // due, does nothing.
  if (CollectButton->IsInteractable()) Collect();
}

void BonusGameSummaryPopup_1157::Collect() {
  CollectButton->SetInteractable(false);
  _count.Complete();
  SlotSounds::Play(SlotGame_1157::CrowdWowSound);
  // The win is set to 0 as it is handed over, so a second pass could not add it again.
  Slot::ShowWin(std::exchange(_totalWin, 0), {});
  After(0.5, this, [this] { DestroyAfterOutro(Get<Animator>(), Outro); });
}

void BonusGameSummaryPopup_1157::OnRemoved() {
  // The pop-up may be taken away while the sum still counts, and the sound would outlast it.
  Utils::StopSound(CountSound);
  DialogResponse(true);
}

namespace UIlogic {

REGISTER_COMPONENT(FreeSpins_1157);

void FreeSpins_1157::initPopup(const AnyData& data) {
  FreeSpins::initPopup(data);
  if (!BackgroundImage) return;
  BackgroundImage->SetAlpha(0);
  Tween::Fade(BackgroundImage, 0.6f, 1);
}

void FreeSpins_1157::OnStartPressed() {
  if (std::exchange(_isStarting, true)) return;
  playFreeSpinSound();
  if (BackgroundImage) Tween::Fade(BackgroundImage, 0, 1.5);
  // Set before the dive, so that IsInFeature already holds when CompleteLevelChange picks the
  // music and the bet's label.
  if (Slot::instance) Slot::instance->setMode(SlotMode::freeSpins);
  DestroyAfterOutro(Get<Animator>(), Outro, {this, &FreeSpins_1157::Dive});
}

// The reels dive in full sight, and what stands beside them answers meanwhile.
void FreeSpins_1157::Dive() {
  // With nobody there to dive and call back, the spins would never begin.
  if (!OnDiveWanted.HasListeners()) return StartFreeSpins();
  GetObject().SetActive(false);
  OnDiveWanted({this, &FreeSpins::StartFreeSpins});
}

}  // namespace UIlogic

/*
 * Runs a wheel popup from its start screen to the prize. OnStartClick swaps the start screen for
 * the wheel, OnSpin asks for the drawn result, and SetResult checks it, keeps it in res and turns
 * the wheel. When the wheel has stopped, ShowWinningOption reads the same wedge again and opens a
 * jackpot or free spins popup.
 */
#include "slots/machines/1129/BonusWheel.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"

namespace UIlogic {

REGISTER_COMPONENT(BonusWheel);

namespace {

constexpr int FreeSpinsTemplate = 3;
constexpr const char* Ambience = "workshop_ambience";

// The popup is an index into WinningTemplates: 0 to 2 are jackpots, 3 is free spins.
struct Wedge {
  float stopAngle = 0;
  int popup = FreeSpinsTemplate;
  const char* feature = "";
  std::optional<int> wildReel;
};
// Indexed by selectedId, so the order must match the server's. The stops lie about 51.5 degrees
// apart, a seventh of a circle, and all between three and four full turns. Wild reels count from
// 0: the text says reel 3, the value is 2.
constexpr Wedge Wedges[] = {{-1253.1f, 1},
                            {-1303, FreeSpinsTemplate, "WITH RANDOM WILD FEATURE"},
                            {-1354.5f, 2},
                            {-1406, FreeSpinsTemplate, "WITH WILD REEL 3 FEATURE", 2},
                            {-1097.87f, 0},
                            {-1150, FreeSpinsTemplate, "WITH STICKY WILD FEATURE"},
                            {-1201.5f, FreeSpinsTemplate, "ALL WINS X3!"}};

}  // namespace

void BonusWheel::initPopup(const AnyData&) {
  DrawnBonus::LeaveBonusMode();
  SlotSounds::Play(SOUNDS_NAMES::bonusGameIntro);
}

void BonusWheel::OnRemoved() {
  SlotSounds::Stop(Ambience);
}

void BonusWheel::OnStartClick() {
  // The wheel is active from the first click on, so a second click does nothing.
  if (WheelWrapper->IsActive()) return;
  Tween::Fade(StartPopupBlackBg, 0, 0.4);
  Tween::MoveLocalY(StartPopup, 1400, 0.6).Ease(Ease::InBack).OnDone([this] {
    StartPopup->Parent()->SetActive(false);
  });
  WheelWrapper->SetActive(true);
  SlotSounds::Play(Ambience);
  After(1, this, [] { SlotSounds::Play("spinTheWheel"); });
}

void BonusWheel::OnSpin() {
  // Locked before the request, so that a second press cannot ask again.
  SpinButton->SetInteractable(false);
  DrawnBonus::Ask({this, &BonusWheel::SetResult});
}

void BonusWheel::SetResult(DrawnBonus::Answer answer) {
  if (!answer) return DestroyPopup();
  // Both later uses of Wedges rely on this check: only 0 to 6 may pass.
  if (answer->selectedId < 0 || answer->selectedId >= std::ssize(Wedges)) {
    log::Error("Something went wrong on bonus wheel 1129, ex: there is no wedge {0}", answer->selectedId);
    return DestroyPopup();
  }
  res = answer;
  SlotSounds::Play("bonus_wheel_sound");
  SlotSounds::Play("press_but");
  wheelRotationTween = DrawnBonus::TurnWheel(WheelImage, Wedges[res->selectedId].stopAngle).OnDone([this] {
    After(TimeToDisplayWin, this, {this, &BonusWheel::ShowWinningOption});
  });
  // The dark shape starts to show at 70% of the turn; in a turn of 10 seconds that is after 7.
  Tween::Fade(WheelDarkShape, 1, 0.5).Delay(0.7 * wheelRotationTween.Seconds());
}

void BonusWheel::ShowWinningOption() {
  const Wedge& wedge = Wedges[res->selectedId];
  SlotSounds::Stop(Ambience);
  SlotSounds::Play("win1");
  After(1, this, [] { SlotSounds::Play("elf_merry"); });
  After(1.75, this, [] { SlotSounds::Play("crowd"); });
  Tween::MoveLocalY(WheelWrapper, 1500, 0.4).Delay(0.5);

  // Set before the free spins popup opens. Wedges without a wild reel leave the slot's value
  // alone.
  if (wedge.wildReel) Slot::instance->tableIndexWild = std::vector{*wedge.wildReel};
  if (wedge.popup == FreeSpinsTemplate)
    DrawnBonus::ShowFreeSpins(*this, WinningTemplates.at(wedge.popup), res, wedge.feature);
  else
    DrawnBonus::ShowJackpot(*this, WinningTemplates.at(wedge.popup), DrawnBonus::JackpotOf(res, res->personalJackpot));
}

}  // namespace UIlogic

/*
 * Plays a pick game in which the server decides each step. OnStart asks for the state of the game
 * and a tap on a flower sends its index; both answers reach selectedResult, which opens flowers
 * and then lets GoOn allow the next pick or bring on the jackpot. The latest answer stays in
 * response, from which the later steps read. Steps run under Guarded close the pop-up when they
 * throw.
 */
#include "slots/machines/1143/BonusGame_1143.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/widgets/Widgets.h"
#include "records/slots/GameDataRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotSounds.h"
#include "slots/machines/common/JackpotPick.h"
#include "ui/widgets/effects/ObjectEffects.h"

namespace UIlogic {

REGISTER_COMPONENT(BonusGame_1143);

namespace {

constexpr const char* StartFailed = "{0}: Error starting Panda bonus game!, ex: {1}";

// Beyond all lists for a value that is no jackpot.
std::size_t MeterOf(int value) {
  // LowestValue itself gives meter 0. A value one below it gives -1, which the cast turns into the
  // largest size_t, so an upper bound check is enough to reject it. Widening to 64 bits keeps the
  // subtraction from overflowing.
  return static_cast<std::size_t>(std::int64_t{value} - JackpotPick::LowestValue);
}

}  // namespace

// The complaint needs two placeholders: {0} takes the class name and {1} the text of the
// exception.
void BonusGame_1143::Guarded(const char* complaint, const std::function<void()>& step) {
  try {
    step();
  } catch (const std::exception& error) {
    log::Error(complaint, _className, error.what());
    DestroyPopup();
  }
}

void BonusGame_1143::OnStart() {
  for (const char* sound : {"ClickWin", "BonusBgMusic"}) SlotSounds::Play(sound);
  bonusGamePopup->SetActive(true);
  // If the first answer shows within this second that the game is already complete, GoOn has set
  // the flag and the banner stays hidden.
  After(1, this, [this] { startPopup->SetActive(!_isJackpotShowing); });
  Guarded(StartFailed, [this] { SelectFlower(JackpotPick::StartState); });
}

void BonusGame_1143::OnClick_StartPlay() {
  SlotSounds::Play("CollectSound");
  Picks::FadeStart(startPopup);
  startGame = true;
}

// ---- The server

void BonusGame_1143::SelectFlower(int index) {
  if (index != JackpotPick::StartState) {
    SlotSounds::Play(SOUNDS_NAMES::bonusClickItem);
    // The exchange clears enableButtons within the test, so a second tap stops here until GoOn
    // sets it again. Before the banner is tapped, startGame ends the test early and leaves
    // enableButtons as it was.
    if (!startGame || !std::exchange(enableButtons, false)) return;
  }
  Picks::Send(index, {this, &BonusGame_1143::selectedResult});
}

// The server keeps a game that is given up.
void BonusGame_1143::selectedResult(Picks::Answer answer) {
  if (!answer) return DestroyPopup();
  response = answer;
  auto isLockedGrand = [](auto& entry) { return entry.value == JackpotPick::HighestValue && !entry.qualified; };
  if (std::ranges::any_of(answer->revealed, isLockedGrand)) LockGrand();
  if (answer->index == JackpotPick::StartState)
    Guarded(StartFailed, [this] { StartWithData(); });
  else
    Open(answer->index);
  GoOn();
}

// Reached for a bet below the minimum as well as for an unqualified grand entry. It sets fixed
// states, so a second call changes nothing.
void BonusGame_1143::LockGrand() {
  grandLocked->SetActive(true);
  grandImg->SetEnabled(false);
}

void BonusGame_1143::StartWithData() {
  if (auto& slot = *Slot::instance; slot.refs.credits->totalBet() < slot.Settings->jackpotMinBet) LockGrand();
  // The shorter list sets the limit; a meter without an entry keeps the text it has.
  for (std::size_t i = 0; i < std::min(jackpots.size(), response->personalJackpot.size()); ++i) {
    auto& jackpot = response->personalJackpot[i];
    jackpots[i].AmountText->Set(jackpot.totalWinStr.empty() ? ToText(jackpot.totalWin, "N0") : jackpot.totalWinStr);
  }
  SlotSounds::Play(SOUNDS_NAMES::bonusGameBg);
  // Puts a resumed game back: flowers picked earlier open again and send their sparks, which also
  // refills the meters' dots.
  for (auto& entry : response->revealed)
    if (entry.revealed) Open(entry.index);
}

void BonusGame_1143::GoOn() {
  enableButtons = !response->isCompleted;
  if (!response->isCompleted) return;
  // Set at once, not in the timers below, because OnStart's banner timer may fire before them.
  _isJackpotShowing = true;
  startPopup->SetActive(false);
  After(1, this, [] { SlotSounds::Play(SOUNDS_NAMES::bonusWin); });  // its last star comes on
  // The last spark lights its dot after 1 s, so the pop-up comes a second later. The guard sits
  // inside the callback because an exception thrown there would no longer pass through any guard
  // around this call.
  After(2, this, [this] { Guarded("{0}: Error showing Jackpot of Panda Bonus! ex: {1}", [this] { showJackpot(); }); });
}

// ---- The flowers

void BonusGame_1143::Open(int index) {
  auto* entry = JackpotPick::EntryOf(response, index);
  if (!entry || index < 0 || index >= std::ssize(flowerBtn)) return;
  Ref<Image> flower = flowerBtn[index];
  // Comes before the test for qualification, so an opened flower takes no more touches whichever
  // way it turns out.
  flower->takesTouches = false;
  if (!entry->qualified) {
    flower->Get<Button>()->SetInteractable(false);
    flower->color = unQualifiedColor;
    return;
  }
  // The spark leaves the flower at 0.6 s, so the swap to the opened picture at 0.4 s comes just
  // before it.
  After(0.4, this, [this, flower, index] {
    flower->GetObject().SetActive(false);
    if (index >= std::ssize(flowerOpenedObjs)) return;
    flowerOpenedObjs[index]->SetActive(true);
    SlotSounds::Play("ClickFlower");
  });
  ShotParticle(index, MeterOf(entry->value));
}

void BonusGame_1143::ShotParticle(int flower, std::size_t meter) {
  // Open has already ruled out a negative flower. The meter is checked against both lists, since
  // the flight reads jackpotsPoses and LightDot reads jackpots.
  if (flower >= std::ssize(shotParticlesEffect) || meter >= std::min(jackpots.size(), jackpotsPoses.size())) return;
  Ref<Object> shot = shotParticlesEffect[flower];
  shot->SetActive(true);
  After(0.6, this, [this, shot, meter] { Tween::MoveWorld(shot, jackpotsPoses[meter]->place.WorldPosition(), 0.6); });
  After(1, this, [this, shot, meter] {
    shot->Get<ParticleOnOff>()->TurnOff();
    LightDot(meter);
  });
}

void BonusGame_1143::LightDot(std::size_t meter) {
  auto& jackpot = jackpots[meter];
  SlotSounds::Play("Drum");
  jackpot.Animator->Play(jackpot.AnimationName);
  // With three dots, a fourth spark would still drum and animate, but light nothing.
  if (jackpot.litDots < jackpot.CircleDots.size()) jackpot.CircleDots[jackpot.litDots++]->SetActive(true);
}

// ---- The end

void BonusGame_1143::showJackpot() {
  SlotSounds::Stop("BonusBgMusic");
  auto* won = JackpotPick::WonJackpot(response);
  // Guarded in GoOn catches this, logs it and closes the pop-up; the at() below ends the same way
  // when there is no template for the jackpot.
  if (!won) throw std::runtime_error("the answer names no jackpot");
  auto jackpot = std::make_shared<objectLogic::JackpotObject>();
  jackpot->voraCoinStr = response->voraCoinsStr;
  jackpot->voraCoins = won->totalWin;
  jackpot->personalJackpotClassicWin = std::make_shared<objectLogic::personalJackpotClassicWin>();
  jackpot->personalJackpotClassicWin->totalWin = static_cast<double>(won->totalWin);
  jackpot->personalJackpotClassicWin->totalWinStr = response->totalWinStr;
  jackpot->personalJackpotClassicWin->personalJackpot = response->resetJackpot;
  if (response->resetJackpot) response->resetJackpot->isFromBonusGame = true;  // the spin has ended before
  JackpotPick::ShowJackpot(*this, jackpots_TEMPLATES.at(MeterOf(won->value)), jackpot, {this, &BonusGame_1143::Unload});
}

// Runs when the jackpot pop-up hands back control. If the slot has gone, _isCollected stays false,
// and that is what DestroyPopup then reports to JackpotPick::End.
void BonusGame_1143::Unload() {
  Ref<Slot> slot = Slot::instance;
  if (!slot) return;
  _isCollected = true;
  slot->TintAllSymbols(true);
  if (response->resetJackpot) slot->UpdateJackpots(response->resetJackpot);
}

void BonusGame_1143::DestroyPopup() {
  // Failed steps and missing answers also lead here, so a pop-up that is already destroyed must
  // not report its end again.
  if (IsDestroyed()) return;
  SlotSounds::Stop("BonusBgMusic");
  JackpotPick::End(response, _isCollected);
  PopupBase::DestroyPopup();
}

}  // namespace UIlogic

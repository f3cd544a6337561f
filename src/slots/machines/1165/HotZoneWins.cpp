// The two phases of a spin's wins. The symbols of a phase play side by side, and the first to finish ends it.
#include "engine/basics/Format.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/controls/slotController.h"
#include "slots/machines/1165/GemSymbol.h"
#include "slots/machines/1165/HotZoneHandler.h"
#include "slots/machines/1165/SlotGame_1165.h"

using objectLogic::ExtendedWinTable;

namespace {

constexpr const char* MULTIPLIER_IN_ANIMATION_NAME = "GB_Hotzone_Multiplier_In";
constexpr double MeterSeconds = 0.2;
constexpr const char* SoundOfSymbol[] = {"Diamond", "FreeSpins_Coin", "Mini", "Minor", "Major", "Grand", "Super"};

// The multiplier alone tells where a win lies: 1 or less counts as outside the zone.
bool IsInZone(const ExtendedWinTable& win) {
  return win.multiplier > 1;
}

void PlayCrowdCallingSound(const ExtendedWinTable& win) {
  if (win.isJackpotWin && IsInZone(win)) SlotSounds::Play("Crowd_Calling");
}

}  // namespace

// Keeps the job in _steps as well as starting it; a step begun with After alone would be missing
// from that list.
void HotZoneHandler::Later(double seconds, Action<> step) {
  Job job = After(seconds, this, std::move(step));
  _steps.push_back(job);
}

// ---- The wins that lie open

void HotZoneHandler::OnRegularSymbolLanded(int symbol) const {
  for (auto& win : _winTableWithoutBonus)
    if (win.symbolNumber == symbol) PlayCrowdCallingSound(win);
}

// The sums and flags are cleared first, because PlayRegularWin adds to them as the loop runs.
void HotZoneHandler::OnSpinDone() {
  _slot->SetDisable();
  _totalWinAmount = 0;
  _jackpotWins.clear();
  _isRegularWinsPhaseDone = false;
  // Without wins there is no sound to wait for, so the flag starts out true; otherwise the timer
  // in PlayHighestWinSound sets it.
  _hasCompletedHighestWinSymbolSound = _winTableWithoutBonus.empty();

  bool isAnyPlaying = false;
  // The |= doesn't short-circuit, so the remaining wins still play after one has promised to end
  // the phase.
  for (auto& win : _winTableWithoutBonus) isAnyPlaying |= PlayRegularWin(win);
  // Plain coin wins outside the zone never end the phase themselves, so with nothing but those, or
  // no wins at all, it is ended here.
  if (!isAnyPlaying) EndRegularWinsPhaseProcess();
  // Only one win is heard, the one with the highest symbol number; of equals, the first.
  if (!_winTableWithoutBonus.empty())
    PlayHighestWinSound(*std::ranges::max_element(_winTableWithoutBonus, {}, &Win::symbolNumber));
}

// True when it will end the phase.
bool HotZoneHandler::PlayRegularWin(const Win& win) {
  // Counted before the gem is looked up, so a win whose gem is missing still reaches the total.
  AddWinAmount(win);
  auto symbol = _slot->GetMPFSymbol(win.position);
  Gem gem = symbol ? symbol->Get<GemSymbol>() : nullptr;
  if (!gem) return false;
  if (IsInZone(win)) {
    _slotGame->SetGamePanelMessage(GamePanelMessageType::MESSAGE_MULTI, win.multiplier);
    gem->PlayParticleAnimation(false);
  }
  // Runs when the win animation reports back. Its two branches must match the returned condition:
  // a true without a branch that leads to EndPhase would leave the phase open for good.
  auto goOn = [this, gem, win] {
    if (IsInZone(win))
      StartHotZoneMultiplyProcessForSymbol(gem, win, false);
    else if (win.isFreeSpinWin)
      Later(_freeSpinsNotInHotZoneDelay, [this] { EndRegularWinsPhaseProcess(); });
  };
  gem->PlayWinAnimation(!win.isFreeSpinWin, {this, goOn});
  return IsInZone(win) || win.isFreeSpinWin;
}

// A free-spins win is measured in spins, so it stays out of the coin total.
void HotZoneHandler::AddWinAmount(const Win& win) {
  if (!win.isFreeSpinWin) _totalWinAmount += win.totalWin;
  if (win.isJackpotWin) _jackpotWins.push_back(win);
}

void HotZoneHandler::EndRegularWinsPhaseProcess() {
  Later(0.1, [this] { EndPhase(false); });
}

// Symbol numbers start at 1: number 1 in the zone plays "Diamond_Special", number 7 outside it
// "Super_Regular". Other numbers are silent, but the completion flag is still set after the delay.
void HotZoneHandler::PlayHighestWinSound(const Win& win) {
  if (win.symbolNumber >= 1 && win.symbolNumber <= std::ssize(SoundOfSymbol))
    SlotSounds::Play(fmt::format("{}_{}", SoundOfSymbol[win.symbolNumber - 1], IsInZone(win) ? "Special" : "Regular"));
  double seconds = 0;
  if (GemSymbol::JackpotLevelOf(win.symbolNumber)) seconds = _jackpotWinSymbolSoundDelay;
  if (win.symbolNumber == GemSymbol::FREE_SPINS_SYMBOL && IsInZone(win))
    seconds = _freeSpinsCoinSymbolSpecialSoundDelay;
  EnableHasCompletedJackpotSoundWithDelay(seconds);
}

void HotZoneHandler::EnableHasCompletedJackpotSoundWithDelay(double seconds) {
  Later(seconds, [this] { _hasCompletedHighestWinSymbolSound = true; });
}

// ---- Multiplying

void HotZoneHandler::StartHotZoneMultiplyProcessForSymbol(const Gem& gem, const Win& win, bool isRed) {
  // A diamond's amount is hidden while the badge comes in; RunToAmount shows it again.
  if (win.symbolNumber == GemSymbol::DIAMOND_SYMBOL) gem->ToggleWinAmountText(false);
  auto badge = Object::Copy(_multiplierObject, gem->GetObject());
  badge->name = "MultiplierBadge";
  _riders.push_back({gem->GetObject(), badge});
  if (auto text = badge->GetInChildren<Text>(true)) text->Set(Format("X{0}", win.multiplier));
  auto animator = badge->Get<Animator>();
  if (animator) animator->SetTrigger("Start");

  // Without an animator the wait is zero. The gem is tested again because it may have gone
  // meanwhile, and either way the phase gets its end.
  Later(animator ? animator->ClipLength(MULTIPLIER_IN_ANIMATION_NAME) : 0, [this, gem, win, isRed] {
    bool hasAmount = win.symbolNumber == GemSymbol::DIAMOND_SYMBOL || win.symbolNumber == GemSymbol::FREE_SPINS_SYMBOL;
    return gem && hasAmount ? RunToAmount(gem, win, isRed) : EndPhase(isRed);
  });
}

// Counts the gem from its plain amount to the multiplied one and then ends the phase. With 500
// before and 1500 after, it is set to 500, climbs to 1500 in 2.5 seconds, and EndPhase follows at
// that moment.
void HotZoneHandler::RunToAmount(const Gem& gem, const Win& win, bool isRed) {
  double seconds = win.isFreeSpinWin ? 0.5 : 2.5;
  gem->ToggleWinAmountText(true);
  gem->InitSymbol(SlotGame_1165::AmountBefore(win));
  gem->UpdateWinAmount(SlotGame_1165::FinalAmount(win), seconds);
  Later(seconds, [this, isRed] { EndPhase(isRed); });
}

// Several symbols may arrive here in one phase; the first sets the flag, and later ones only set
// it again and restart the meter.
void HotZoneHandler::EndPhase(bool isRed) {
  UpdateTotalWinAmountOnUI(MeterSeconds);
  (isRed ? _isRedWinsPhaseDone : _isRegularWinsPhaseDone) = true;
}

// The count starts from 0 each time, and the total isn't cleared between the phases: 300 from open
// wins and 200 from under stones make the second count run to 500. A total of zero blanks the
// text.
void HotZoneHandler::UpdateTotalWinAmountOnUI(double seconds) {
  auto write = [](std::int64_t coins) {
    if (slotController::instance) slotController::instance->UpdateWinAmountText(coins > 0 ? ToText(coins, "N0") : "");
  };
  if (_totalWinAmount > 0)
    Tween::Number(this, 0, _totalWinAmount, seconds, write);
  else
    write(0);
}

// ---- The wins that lie under stones

void HotZoneHandler::CheckForRedZone() {
  bool isRed = _hotZoneData && !_hotZoneData->redHotZoneDataArray.empty();
  // Without a red zone both flags are true at once, so nobody waits for a phase that won't run.
  _isRedWinsPhaseDone = _hasCompletedHighestWinSymbolSound = !isRed;
  if (!isRed) return;
  if (_currentHotZoneObject) _currentHotZoneObject->SetHotZoneColor(true);
  SlotSounds::Stop("HotZone_Regular");
  SlotSounds::Play("HotZone_Special");
  _isHotZoneSoundPlaying = true;
  ShowPanelMarker(true);
  Later(0.5, [this] { RevealRedZone(); });
}

void HotZoneHandler::RevealRedZone() {
  bool isAnyPlaying = false, hasFreeSpins = false;
  // Amounts are added even where no stone can be broken, so the total doesn't depend on what is on
  // the reels.
  for (auto& win : _hotZoneData->redHotZoneDataArray) {
    AddWinAmount(win);
    if (!BreakStone(win)) continue;
    isAnyPlaying = true;
    hasFreeSpins |= win.isFreeSpinWin;
  }
  // Only a revealed free-spins coin starts the timer that sets this flag; with none among the
  // wins, it has to be set here.
  if (!hasFreeSpins) _hasCompletedHighestWinSymbolSound = true;
  if (!isAnyPlaying) EndPhase(true);
}

// False when there is no such cell, or no such gem.
bool HotZoneHandler::BreakStone(const Win& win) {
  auto stone = _slot->GetMPFSymbol(win.position);
  auto copy = stone ? _slot->MakeSymbol(win.symbolNumber, stone->Parent()) : nullptr;
  if (!copy) return false;
  copy->name = "RevealedGem";
  copy->place.SetLocalPosition(stone->place.LocalPosition());
  _riders.push_back({stone, copy});
  Gem gem = copy->Get<GemSymbol>();
  if (!gem) return false;

  // The amount stays hidden while the gem appears; PlayRevealedWin shows it for coins, RunToAmount
  // for free spins.
  gem->ToggleWinAmountText(false);
  gem->InitSymbol(SlotGame_1165::AmountBefore(win));
  gem->PlaySpawnAnimation(true);
  if (auto crumbling = stone->Get<StoneSymbol>()) crumbling->PlayWinAnimation(false);
  SlotSounds::Play("Stone_Crumble");
  // Two waits in a row: 0.2 seconds for the stone, then the length of the gem's entry clip, before
  // its win plays.
  Later(0.2, [this, gem, win] {
    gem->PlaySpawnAnimation(false);
    PlayCrowdCallingSound(win);
    Later(gem->ClipLength("Symbol_1_In"), [this, gem, win] { PlayRevealedWin(gem, win); });
  });
  return true;
}

void HotZoneHandler::PlayRevealedWin(const Gem& gem, const Win& win) {
  // Both kinds of win go on to the multiplier, but a free-spins coin does so when its animation
  // reports back, the others after half a second.
  Action<> multiply{this, [this, gem, win] { StartHotZoneMultiplyProcessForSymbol(gem, win, true); }};
  gem->PlayParticleAnimation(false);
  if (win.isFreeSpinWin) {
    gem->PlayWinAnimation(false, multiply);
    SlotSounds::Play("FreeSpins_Coin_Special");
    return EnableHasCompletedJackpotSoundWithDelay(_freeSpinsCoinSymbolInRedZoneSpecialSoundDelay);
  }
  gem->ToggleWinAmountText(true);
  gem->PlayWinAnimation(true);
  Later(0.5, multiply);
}

/*
 * Gives the machine its panel texts, gem amounts, jackpot pop-ups, sounds and scene changes. The
 * engine drives it through the overrides, and the amounts and counters are read from the slot's
 * current answer rather than kept here. The zone's handler and the pop-ups call the public
 * methods, which report back through a callback where something has to wait. The reels are made by
 * SlotOverrides_1165 and compare the bet with the jackpot minimums whenever a symbol is placed.
 */
#include "slots/machines/1165/SlotGame_1165.h"

#include "core/NumberText.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/JackpotRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/controls/slotController.h"
#include "slots/machines/1165/GemSymbol.h"
#include "slots/machines/respin_bonus/CoinGame.h"
#include "sound/VoraSoundManager.h"

REGISTER_COMPONENT(SlotGame_1165);
REGISTER_COMPONENT(SlotOverrides_1165);

using objectLogic::ExtendedWinTable;

namespace {

constexpr const char* MESSAGE_FREE_SPINS = "FREE SPINS: {0}";
constexpr const char* FS_START_ANIM_NAME = "GB_Freespins_In";
constexpr const char* FS_END_ANIM_NAME = "GB_Freespins_Out";

void StopSpinLoop() {
  SlotSounds::Stop("Spin_Loop_Turbo");
  SlotSounds::Stop("Spin_Loop");
}

// BLANK gives an empty string, which clears the panel.
std::string WordsOf(GamePanelMessageType type, std::int64_t value) {
  switch (type) {
    case GamePanelMessageType::MESSAGE_GOOD_LUCK:
      return "GOOD LUCK";
    case GamePanelMessageType::MESSAGE_MULTI:
      return Format("ZONE MULTIPLIER: {0}", value);
    case GamePanelMessageType::MESSAGE_YOU_WIN:
      return Format("YOU WIN {0}", Utils::ToNumberFormatted(value, 3));
    case GamePanelMessageType::MESSAGE_JACKPOT:
      return "JACKPOT!";
    case GamePanelMessageType::FREE_SPINS:
      return Format(MESSAGE_FREE_SPINS, value);
    case GamePanelMessageType::BLANK:
      break;
  }
  return {};
}

// While the flash of light covers it. The engine changes it only afterwards, and then finds it done.
void ChangeBackground(Object& freeSpinsBg, bool toFreeSpins) {
  auto picture = freeSpinsBg.Get<Graphic>();
  // A hidden picture starts transparent, or it would flash up at its old alpha; one that is
  // already showing fades on from where it is.
  if (!freeSpinsBg.IsActiveInScene()) picture->SetAlpha(0);
  freeSpinsBg.SetActive(true);
  // The fade begins at 0.45 seconds and is over at 0.95.
  Tween::Fade(picture, toFreeSpins ? 1 : 0, 0.5).Delay(0.45);
}

}  // namespace

std::int64_t SlotGame_1165::AmountBefore(const ExtendedWinTable& win) {
  return win.isFreeSpinWin ? win.freeSpinsWinAmountBefore : win.totalWinBefore;
}

std::int64_t SlotGame_1165::FinalAmount(const ExtendedWinTable& win) {
  return win.isFreeSpinWin ? win.freeSpinsWinAmount : win.totalWin;
}

// ---- Coming and going

void SlotGame_1165::OnInitializing() {
  if (slotController::instance) slotController::instance->UpdateRemarksText("");
  BindGetAmountForSymbol();
  // The loop normally stops in OnSpinDone; this stops it for a failed spin that goes back to
  // ready.
  Slot::OnSlotStateChangeTo.Add(this, [this](SlotState state) {
    if (state == SlotState::ready && slot->HasSpinFailed()) StopSpinLoop();
  });
  UpdateFreeSpinsCounter();
}

void SlotGame_1165::OnPlayIntroSounds() {
  SlotSounds::Play("GB_bgMusic");
  if (!OpensWithFeature()) After(_introSoundDelay, this, [] { SlotSounds::Play("GB_Intro"); });
}

void SlotGame_1165::OnDestroySlot() {
  SlotSounds::Stop("GB_bgMusic");
  TwoScenesMachine::OnDestroySlot();
}

// ---- A spin

void SlotGame_1165::OnSpinBegin(const SlotWinDataPtr&) {
  SlotSounds::Play(slot->isFastMode ? "Spin_Loop_Turbo" : "Spin_Loop");
}

void SlotGame_1165::OnSuppliedResults() {
  _isInitSlot = false;
  UpdateFreeSpinsCounter();
}

// In the zone a gem begins with its plain amount, and counts up later.
std::int64_t SlotGame_1165::OnGetAmountForSymbol(int rowIndex, int reelKey) {
  if (!slot->SpinResponse) return 0;
  auto& wins = slot->SpinResponse->winTableWithoutBonus;
  auto win = std::ranges::find(wins, objectLogic::Cell{rowIndex, reelKey}, &ExtendedWinTable::At);
  if (win == wins.end()) return 0;
  return win->multiplier > 1 ? AmountBefore(*win) : FinalAmount(*win);
}

void SlotGame_1165::OnSpinDone(std::int64_t, std::int64_t) {
  StopSpinLoop();
}

// The engine would count to the win without its multipliers, against the zone's own count.
void SlotGame_1165::OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) {
  // Only the total's text is passed on; the other fields keep their defaults.
  SlotCallbacks::OnAllWinsComputed({.totalWonStr = win.totalWonStr}, timesBet);
}

void SlotGame_1165::SetGamePanelMessage(GamePanelMessageType type, std::int64_t value) {
  // All three fields must be there, or none is written.
  if (!_gamePanelTextField || !_freeSpinsTextField || !_freeSpinsGamePanelTextField) return;
  std::string words = WordsOf(type, value);
  // The spin count has a field of its own, so it doesn't overwrite the panel's message. Other
  // messages go to the panels of both scenes, so a change of scene finds the same words.
  if (type == GamePanelMessageType::FREE_SPINS) return _freeSpinsTextField->Set(words);
  _gamePanelTextField->Set(words);
  _freeSpinsGamePanelTextField->Set(words);
}

// Calls onClosed at once when no gem's jackpot was won or its prefab is missing, and otherwise
// hands it to the pop-up. Whoever waits for it must be called on each path, or the spin would
// hang.
void SlotGame_1165::CheckForJackpot(const std::shared_ptr<objectLogic::JackpotObject>& jackpot,
                                    const Action<>& onClosed) {
  auto win = jackpot->extendedWinTable;
  auto level = win && win->isJackpotWin ? GemSymbol::JackpotLevelOf(win->symbolNumber) : std::nullopt;
  if (!level) return onClosed();
  if (*level >= std::ssize(_jackpotPrefabs)) {
    log::Error(
        "{0}: CheckForJackpot() - _jackpotPrefabs Is Null Or Requested Jackpot Prefab "
        "Index {1} Does Not Exist",
        "SlotGame_1165", *level);
    return onClosed();
  }
  CoinGame::ShowJackpot(_jackpotPrefabs[*level], jackpot, onClosed);
}

// ---- Free spins

void SlotGame_1165::OnFreeSpinsStart(int, bool) {
  if (slotController::instance) slotController::instance->ToggleFreeSpinsTooltip(true, true);
  SetGamePanelMessage(GamePanelMessageType::FREE_SPINS, slot->freeSpinsLeftSpins);
}

// Spins won during free spins are added once their pop-up has told of them.
void SlotGame_1165::UpdateFreeSpinsCounter() {
  int won = slot->SpinResponse ? slot->SpinResponse->isFreeSpinsWin : 0, left = slot->freeSpinsLeftSpins;
  SetGamePanelMessage(GamePanelMessageType::FREE_SPINS,
                      slot->mode == SlotMode::freeSpins ? left - won : std::max(won, left));
}

void SlotGame_1165::ToggleGemFreeSpinsTransition(bool start, const Action<>& onDone) {
  // Changes as the transition starts, not when it ends, so callers see the scene that is coming.
  _isCurrentlyInFreeSpinsMode = start;
  if (!start) SlotSounds::Stop("Free_Spins_BG_Music");
  auto& transition = *_gemFreeSpinsTransitionAnimator;
  transition.SetTrigger(start ? START : END);
  if (slot->FreeSpinsBg) ChangeBackground(*slot->FreeSpinsBg, start);
  // The caller goes on only when the clip has run its length, so no spin begins under the
  // transition.
  After(transition.ClipLength(start ? FS_START_ANIM_NAME : FS_END_ANIM_NAME), this, onDone);
}

void SlotGame_1165::PlayTransitionSounds(bool start) {
  auto& sound = start ? _startSound : _endSound;
  if (!VoraSoundManager::Instance) return;
  // Running fades are stopped first, even when this direction has no sound to play.
  VoraSoundManager::Instance->StopFades();
  if (sound && sound->audioclip) VoraSoundManager::Instance->PlayClip(sound);
}

// ---- Its reels

void SlotReel_1165::SetSymbolYPos(const Ref<Object>& symbol, int slotPosition) {
  // The base places the symbol first; the dimming is applied at once and again 0.1 seconds later.
  SlotReel::SetSymbolYPos(symbol, slotPosition);
  auto showQualification = [this, symbol] {
    auto level = GemSymbol::JackpotLevelOf(symbol->Get<SlotSymbol>()->symbolIndex);
    if (auto gem = symbol->Get<GemSymbol>(); gem && level) gem->SetSpriteActiveVisibility(IsQualified(*level));
  };
  showQualification();
  After(0.1, this, [=] {
    // The symbol may have gone during the wait.
    if (!symbol) return;
    if (auto animator = symbol->Get<Animator>()) animator->SetTrigger("Visible");
    showQualification();  // the first reels were there before the bet
  });
}

bool SlotReel_1165::IsQualified(int level) const {
  // Levels 0 and 1 are never dimmed. Level 2 is compared with minimums[1], level 3 with
  // minimums[2], and a level beyond the list counts as qualified. A bet equal to the minimum is
  // enough.
  auto& minimums = slot->Settings->minBetQualifiedArray;
  return level <= 1 || level > std::ssize(minimums) || slot->refs.credits->totalBet() >= minimums[level - 1];
}

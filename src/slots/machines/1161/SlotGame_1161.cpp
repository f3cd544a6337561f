/*
 * Runs a slot machine that moves between the surface and an underwater scene. As reels land,
 * jackpot symbols sound; OnAllWinsComputed shows the overlay and raises the symbols, and
 * OnSpinDone lights the meter that was won. Each of these leaves its mark in a field, from which
 * the next OnSpinBegin undoes it. Music goes through PlayTrack and StopTrack, which keep one track
 * at a time in _currentPlayingTrack.
 */
#include "slots/machines/1161/SlotGame_1161.h"

#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "player/balance/CoinAnim.h"
#include "services/Pictures.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/machines/1161/FreeSpins_1161.h"
#include "slots/machines/common/GuardWinHook.h"
#include "slots/machines/common/HasJackpot.h"
#include "sound/VoraSoundManager.h"

REGISTER_COMPONENT(SlotGame_1161);
REGISTER_COMPONENT(AnimatedWinMultiplier_1161);

namespace {

constexpr int JACKPOT_SYMBOL = 11;
constexpr float LANDED_SOUND_VOLUME = 0.5f;
constexpr const char *TRANS_UP_TRIGGER = "TransUp", *UP_ANIMATION_NAME = "Neptune_TransUp";
constexpr const char *TRANS_DOWN_TRIGGER = "TransDown", *DOWN_ANIMATION_NAME = "Neptune_TransDown";
constexpr int RestingOrder = 15, WinningOrder = 16;

}  // namespace

void SlotGame_1161::OnStart() {
  TwoScenesMachine::OnStart();
  if (_waterObject) Utils::FixMaterialUVMode(_waterObject);
}

void SlotGame_1161::OnDestroySlot() {
  TwoScenesMachine::OnDestroySlot();
  jackpotsSymbolsAnimSequenceJob.Kill();
  StopTrack();
}

void SlotGame_1161::ToggleUnderWaterTransition(bool goesUnder, Action<> callback) {
  // Trigger, clip name and sound are chosen together, so that the way down and the way up can't be
  // mixed.
  Travel(goesUnder, _waterTransitionAnimator,
         goesUnder ? Way{TRANS_DOWN_TRIGGER, DOWN_ANIMATION_NAME, GoingUnderWaterSound}
                   : Way{TRANS_UP_TRIGGER, UP_ANIMATION_NAME, GoingAboveWaterSound},
         std::move(callback));
}

// ---- A spin

void SlotGame_1161::OnSpinBegin(const SlotWinDataPtr&) {
  if (slot->mode == SlotMode::freeSpins)
    slot->SetWinMultiplier(FreeSpins_1161::SLOT_MULTI_VALUE);  // each win that shows it uses it up
  else
    PlayTrack(_spinTracks);
  // Puts out the light that OnSpinDone remembered; before the first jackpot the type is NONE and
  // nothing happens.
  EnableDisableJackpotHighlight(currentHighligtType, false);
  // The exchange leaves the list empty for the coming wins while the old sprites go back from
  // order 16 to 15.
  for (auto& sprite : std::exchange(winningSymbolSprites, {}))
    if (sprite) sprite->layer.order = RestingOrder;
  slot->TintAllSymbols(true);
  EnableDisableBlackOverlay(false);
}

void SlotGame_1161::OnReelLand(int reelIndex) {
  SlotCallbacks::OnReelLand(reelIndex);
  int key = objectLogic::ReelKeyOf(reelIndex);
  // A reel beyond the end of the list lands without a sound: with 3 entries only keys 0 to 2 go
  // on.
  if (key >= std::ssize(landedSymbolSounds) || !VoraSoundManager::Instance) return;
  // Each row is asked by itself, so a reel with two jackpot symbols starts its sound twice.
  for (int row = 0; row < 3; ++row)
    if (objectLogic::SymbolAt(slot->suppliedResult, {row, key}) == JACKPOT_SYMBOL)
      VoraSoundManager::Instance->PlayEffect(landedSymbolSounds[key], LANDED_SOUND_VOLUME);
}

void SlotGame_1161::OnSpinDone(std::int64_t, std::int64_t) {
  if (slot->mode != SlotMode::freeSpins) StopTrack();
  if (!slot->SpinResponse || !HasJackpot(*slot->SpinResponse)) return;
  auto& classic = slot->SpinResponse->personalJackpotClassicWin;
  if (!classic || !classic->jackpotNumWin) return;
  // The number of winning symbols is the value of the enum: 7 becomes ANY07. A number without an
  // entry in the meters lights nothing.
  currentHighligtType = static_cast<Highlight>(classic->jackpotNumWin->occur);
  EnableDisableJackpotHighlight(currentHighligtType, true);
}

void SlotGame_1161::OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) {
  GuardWinHook(1161, [&] {
    EnableDisableBlackOverlay(true);
    slot->TintAllSymbols(false);
    // Every symbol is raised, not just those that pay. emplace_back returns the stored sprite, so
    // it is kept for OnSpinBegin and raised in one step.
    for (auto& [key, reel] : slot->reels)
      for (auto& symbol : reel->symbols)
        winningSymbolSprites.emplace_back(symbol->GetSpriteRenderer())->layer.order = WinningOrder;
    SlotCallbacks::OnAllWinsComputed(win, timesBet);
  });
}

void SlotGame_1161::OnShowWinMultiplier() {
  if (_multiplierDisplay) _multiplierDisplay->ShowWinMultiplier();
  CreateCoins(2);
}

// ---- Music

void SlotGame_1161::PlayTrack(const std::vector<SoundControlPtr>& tracks) {
  if (tracks.empty() || !VoraSoundManager::Instance) return;
  auto& track = tracks[Random::Int(0, std::ssize(tracks))];
  // Checked before StopTrack, so a track without a clip leaves the current music playing.
  if (!track || !track->audioclip) return;
  StopTrack();
  VoraSoundManager::Instance->PlayClip(_currentPlayingTrack = track);
}

void SlotGame_1161::StopTrack() {
  // The field is emptied first, so a second call finds nothing to stop.
  auto track = std::exchange(_currentPlayingTrack, nullptr);
  if (track && VoraSoundManager::Instance) VoraSoundManager::Instance->StopClip(track);
}

// ---- Trimmings

void SlotGame_1161::doJackpotSymbolAnims() {
  if (JackpotIconsAnim.empty()) return;
  // In each round of ten seconds the icons dance one after another, a second apart: the first at
  // 0, the third at 2.
  jackpotsSymbolsAnimSequenceJob = Every({.every = 10}, this, [this] {
    for (int seconds = 0; auto& icon : JackpotIconsAnim)
      After(seconds++, this, [icon] { icon->SetTrigger(SlotSymbol::PLAY_WIN); });
  });
}

void SlotGame_1161::CreateCoins(int bursts) {
  if (!CoinsTemplate || !CoinsTrPos) return;
  for (int burst = 0; burst < bursts; ++burst) {
    // With 2 bursts, one comes at once and the other 0.9 seconds later.
    After(burst == 0 ? 0 : 0.9, this, [this] {
      Object::CopyAt(CoinsTemplate, CoinsTrPos->place.WorldPosition(), CoinsTrPos)->Get<CoinAnim>()->RepeatRate = 4;
    });
  }
}

void SlotGame_1161::EnableDisableBlackOverlay(bool shown) {
  if (WinBlackOverlay) WinBlackOverlay->GetObject().SetActive(shown);
}

void SlotGame_1161::EnableDisableJackpotHighlight(Highlight type, bool isLit) {
  // NONE stands for no jackpot so far, and the meters are left alone.
  if (_jackpotController && type != Highlight::NONE) _jackpotController->HighlightSpecificJackpot(type, isLit);
}

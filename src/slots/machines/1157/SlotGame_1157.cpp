// How the machine rides a spin.
#include "slots/machines/1157/SlotGame_1157.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/TweenAnimation.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "services/Pictures.h"
#include "services/playerSettings.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotSounds.h"
#include "slots/machines/1157/BonusGame_1157.h"
#include "slots/machines/1157/Jackpots_1157.h"
#include "slots/machines/1157/Popups_1157.h"
#include "slots/machines/1157/Tooltip1157.h"
#include "slots/machines/common/DarkBoard.h"
#include "sound/VoraSoundManager.h"

REGISTER_COMPONENT(SlotGame_1157);

namespace {

constexpr const char* SpinMusic = "SpinMusicLoop";

}  // namespace

// ---- Coming and going

void SlotGame_1157::OnStart() {
  // This one is just the template: BlowBubbles copies it and shows the copy.
  if (BubblesObject) BubblesObject->SetActive(false);
  if (!WaterObject) return;
  WaterObject->SetActive(true);
  Utils::FixMaterialUVMode(WaterObject);
}

void SlotGame_1157::OnInitializing() {
  BindReachedEndOfSpin();
  Slot::OnSetSpecialFeatures.AddOnly(this, &SlotGame_1157::OnSetSpecialFeatures);
  Slot::OnHitBonusGame.AddOnly(this, &SlotGame_1157::SlotOnHitBonusGame);
  Slot::OnSlotStateChangeTo.Add(this, [this](SlotState state) {
    if (state == SlotState::ready && slot->HasSpinFailed()) SlotSounds::Stop(SpinMusic);
  });
  // If the machine is under water already, SetUnderWaterByResult calls back at once and the free
  // spins begin without a dive.
  UIlogic::FreeSpins_1157::OnDiveWanted.AddOnly(this, [this](Action<> then) { SetUnderWaterByResult(true, then); });

  // Read first, since TakeBet sets the credits anew. defaultBet also needs its value before that
  // call, which falls back on it.
  const std::int64_t chosen = slot->refs.credits->getCurrentBet();
  defaultBet = slot->refs.credits->getBetByIndex(slot->Settings->defualtBetIndex);
  TakeBet(chosen);
  getUpdatedUnderwaterProgressBar(true);
  toggleUnderwaterSpinsTooltip(false, true);
}

// The one that the player has chosen, as everywhere, but none that would empty the beaker: the server names the one
// that has filled it. A dive goes on with its own, which the player may have lowered.
void SlotGame_1157::TakeBet(std::int64_t chosen) {
  double& lastHere = playerSettings::RemeberedLastBetSlotDictionary[slot->gameId];
  auto& water = slot->Settings->underwaterProgressBar;
  // Under water the last bet here returns, rounded up, or defaultBet if none is known. With an
  // empty beaker the chosen bet becomes the limit. Otherwise the limit is at least the bet that
  // has filled the beaker: 50,000 on 25 lines is 2,000 for each, so with a defaultBet of 1,000 a
  // chosen 5,000 comes down to 2,000.
  if (water && water->isUnderwater)
    chosen = lastHere > 0 ? static_cast<std::int64_t>(std::ceil(lastHere)) : defaultBet;
  else if (!water || water->breakerBarPercent <= 0)
    defaultBet = chosen;
  else
    defaultBet = std::max(defaultBet, water->maxBetUnderwater / std::max(slot->Settings->linesNum, 1));
  auto& credits = *slot->refs.credits;
  credits.setCreditsAndBets(slot->Settings->linesNum, -1, std::min(chosen, defaultBet));
  // A balance below even the smallest bet skips the loop, since no step down could ever meet it.
  while (!credits.canPlaceBet() && credits.minBet() <= credits.totalCredits())  // the player may have come back poorer
    credits.setBetIndex(credits.betPerLineIndex - 1);
  lastHere = credits.getCurrentBetOption();
}

void SlotGame_1157::OnSlotReady() {
  updateProgressBar();
  // Free spins that were left over dive when their pop-up is answered, in OnSetSpecialFeatures, so
  // the level is not touched here.
  if (slot->Settings->isFreeSpins) return checkForUnderwaterMultiplier();
  CheckGameStatus();
  for (auto& tooltip : TooltipObjects) tooltip->GetObject().SetActive(false);
  ShowTooltips(0, 1);
}

void SlotGame_1157::OnDestroySlot() {
  SlotCallbacks::OnDestroySlot();
  if (underwaterTooltip) underwaterTooltip->Destroy();
  // These events are static and outlive the machine, so its listeners must go with it.
  Slot::OnSetSpecialFeatures.RemoveAllOf(this);
  Slot::OnHitBonusGame.RemoveAllOf(this);
  UIlogic::FreeSpins_1157::OnDiveWanted.RemoveAllOf(this);
}

bool SlotGame_1157::IsInFeature() const {
  return slot->mode == SlotMode::freeSpins || slot->mode == SlotMode::bonusFeature;
}

void SlotGame_1157::PlayClip(const SoundClipPtr& clip, double delay) {
  if (clip && VoraSoundManager::Instance)
    After(delay, this, [clip] { VoraSoundManager::Instance->PlayEffect(clip, 0.6f); });
}

// ---- The reels turn and land

void SlotGame_1157::OnSpinBegin(const SlotWinDataPtr&) {
  if (!slot->IsInBonusMode()) DarkBoard::Lift(*slot);  // re-spins stay dark, so that the held chests stand out
  SlotSounds::Play(SpinMusic);
  // Under water the limit stays at the bet of the dive, even if the player now bets less.
  if (!isUnderWater) defaultBet = slot->refs.credits->getCurrentBet();
  // Each win that shows the multiplier uses it up.
  slot->SetWinMultiplier(HasUnderwaterSpins() ? currentUnderwaterMultiplier : 0);
}

void SlotGame_1157::OnReelLand(int reelIndex) {
  // The sounds run from ReelStop0 to ReelStop4, and a reel beyond the fifth repeats the last.
  SlotSounds::Play("ReelStop" + std::to_string(std::min(reelIndex, 4)));
}

void SlotGame_1157::OnSpecialSymbolLanded(SetsType type, const Ref<Object>&, int count) {
  // With a MinValue of 3, the first three scatters sound and a fourth does not.
  if (type == SetsType::scatter && count <= slot->FreeSpinsConfig.MinValue)  // from then on one more wins
    SlotSounds::Play(Format("ScatterLand_{0}", count));
  if (type == SetsType::jackpot && slot->mode != SlotMode::bonusFeature)
    SlotSounds::Play(Format("JackpotLand_{0}", std::min(count, 5)));
}

void SlotGame_1157::OnSpinDone(std::int64_t, std::int64_t) {
  SlotSounds::Stop(SpinMusic);
  getUpdatedUnderwaterProgressBar(false);
  auto answer = slot->SpinResponse;
  auto bar = underwaterProgressBar;
  if (!isUnderWater && bar && bar->forceNewBets.value_or(false)) {
    if (bar->isUnderwater && answer) defaultBet = slot->refs.credits->getBetByIndex(answer->defualtBetIndex);
    updateBetOptions();
  }
  checkForUnderwaterSpinsTooltip();
  if (!answer) return;
  if (answer->isFreeSpinsWin > 0) return SlotSounds::Play(CrowdWowSound);
  // What passes is the last spin of a dive that has won no feature, and the machine surfaces now.
  // A won bonus or free spins put that off until they end. A dive from sea level waits for
  // OnReachedEndOfSpin.
  if (IsInFeature() || answer->isBonusGameWin || !isUnderWater || !bar || HasUnderwaterSpins()) return;
  // This changes the answer's own bar, so CheckGameStatus, which reads the answer again, finds it
  // changed and surfaces.
  bar->isUnderwater = false;
  CheckGameStatus();
}

// ---- Its wins

void SlotGame_1157::OnSpinDoneNoWins() {
  auto answer = slot->SpinResponse;
  // A spin that has won a bonus or free spins is no empty one, and the spins of a bonus go without
  // bubbles too.
  if (answer && !answer->isBonusGameWin && answer->isFreeSpinsWin < 1 && slot->mode != SlotMode::bonusFeature)
    BlowBubbles();
  SlotCallbacks::OnSpinDoneNoWins();
}

void SlotGame_1157::BlowBubbles() {
  if (!BubblesObject) return log::Error("SlotGame_1157: Missing 'BubblesObject' template!");
  auto bubbles = Object::Copy(BubblesObject, GetObject());
  bubbles->SetActive(true);
  auto stream = bubbles->GetInChildren<Particles>();
  // The wait hangs on the copy, not on the machine. Without particles it lasts 0 seconds.
  After(stream ? stream->TotalSeconds() : 0, bubbles, [bubbles] { bubbles->Destroy(); });
}

void SlotGame_1157::OnLineWinDisplayed(const SlotWinDataPtr& win, bool isFirstLoop) {
  if (!win) return;
  if (!IsInFeature()) DarkBoard::Lower(*slot);  // first, since it ends every dance
  DarkBoard::Light(*slot, *win);
  SlotCallbacks::OnLineWinDisplayed(win, isFirstLoop);
  SlotSounds::Play("ReDisplayPayline");
}

void SlotGame_1157::OnAllLinesWinDisplayed(const std::vector<SlotWinDataPtr>& data) {
  if (!IsInFeature() && !data.empty()) DarkBoard::Lower(*slot);
  SlotCallbacks::OnAllLinesWinDisplayed(data);
}

void SlotGame_1157::OnShowWinMultiplier() {
  if (!WinMultiplierObject) return;
  for (auto& animation : WinMultiplierObject->GetAll<TweenAnimation>()) animation->Restart();
}

// A bonus and a change of the level each send the machine on when they are over. What the beaker has won is announced
// once it was seen to fill.
void SlotGame_1157::OnReachedEndOfSpin() {
  // There are four ways on. A won bonus starts; a spin of a running bonus goes back to it, with
  // the multiplier brought up to date; a spin without news of the water ends at once; and
  // otherwise the beaker is shown first and FinishSpin follows.
  if (slot->SpinResponse && slot->SpinResponse->isBonusGameWin) return StartBonusGame();
  if (bonusGame1157) {
    checkForUnderwaterMultiplier();
    return bonusGame1157->OnSpinDone();
  }
  if (!HasNewsOfWater()) return FinishSpin();
  slot->setState(SlotState::showingSpecialSymbols);
  updateProgressBar();
  After(slot->Hurried(1.5f), this, {this, &SlotGame_1157::FinishSpin}).Tag(Slot::END_OF_SPIN_JOB);
}

void SlotGame_1157::FinishSpin() {
  CheckGameStatus();
  // If CheckGameStatus has begun a change of level, CompleteLevelChange sends the machine on;
  // doing it here as well would let the game run ahead of the water.
  if (!isPlayingSeaLevelAnimation) SlotCallbacks::OnReachedEndOfSpin();
}

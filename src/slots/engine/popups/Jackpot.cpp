/*
 * Opens on a jackpot win, counts its coins up and pays it out when it is collected. initPopup
 * reads the amount from one of several kinds of data; AnimAmount then runs the count, at once or
 * on the first press, and completeTween ends it. The flag isSkip decides what OnClose does: while
 * it is set a press finishes the count, afterwards a press collects, tells the slot and leaves.
 * _isCounting and _isCollected keep the count and the payment to one run each.
 */
#include "slots/engine/popups/Jackpot.h"

#include "core/log.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "records/slots/JackpotRecords.h"
#include "records/slots/MachineFeatureRecords.h"
#include "services/BigNumberService.h"
#include "shell/scenes/MainCanvas.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/popups/Fanfares.h"
#include "slots/engine/popups/WinEvents.h"
#include "sound/GameSounds.h"
#include "sound/VoraSoundManager.h"
#include "ui/Utils.h"

namespace UIlogic {

REGISTER_COMPONENT(Jackpot);

namespace {

constexpr const char* BIG_WIN_COINS_SOUND = "big_win_coins";
constexpr const char* BIG_WIN_END_SOUND = "big_win_end";
constexpr const char* COINS_USE_SOUND = "coins_use";
constexpr const char* LARGE_CROWD_SOUND = "LargeCrowd";
constexpr const char* COLLECT_LOWER = "Collect";
constexpr const char* COLLECT_UPPER = "COLLECT";

// The machine's own, if it has brought one.
const char* SoundOf(const char* own, const char* usual) {
  return GameSounds::instance && GameSounds::instance->HasSound(own) ? own : usual;
}

// Starting and stopping both ask here, so that they name the same sound.
const char* CountingSound() {
  return SoundOf("Jackpot_Coins_Rolling_Sound", BIG_WIN_COINS_SOUND);
}

const char* CountedSound() {
  return SoundOf("Jackpot_Win_End", BIG_WIN_END_SOUND);
}

// Negative amounts become 0. The upper bound lies just under the 64-bit limit of about 9.22e18,
// since casting a double beyond that limit is undefined: 1e19 becomes 9.2e18, and 12.9 becomes 12.
std::int64_t WholeCoins(double amount) {
  return static_cast<std::int64_t>(std::clamp(amount, 0.0, 9.2e18));
}

}  // namespace

void Jackpot::initPopup(const AnyData& data) {
  if (!data) {
    log::Error("jackpot progress bar object is null or missing");
    return DestroyPopup();
  }
  try {
    // Stays hidden until AnimAmount has written a first text into it.
    WinAmount->GetObject().SetActive(false);
    Read(data);
    if (AnimateAmountOnStart) AnimAmount();
  } catch (const std::exception& error) {
    log::Error(std::string("Error parsing jackpot data on Jackpot - error: ") + error.what());
    return DestroyPopup();
  }
  if (Particles) {
    Particles->loop = true;
    Particles->Play();
  }
  PlayOpeningSounds();
  ReportWin(ClientEvents::WON_JACKPOT);
  if (MainCanvas::instance) MainCanvas::instance->ShowHideLoadingScreen(false);
}

// The first kind that fits is taken. A JackpotObject without a classic win falls through to the
// later tests, and data that fits none leaves winAmount at 0. A bare amount and a ProgressBar
// leave isFromBonusGame false.
void Jackpot::Read(const AnyData& data) {
  if (auto amount = data.As<std::int64_t>()) {
    winAmount = *amount;
  } else if (auto won = data.As<objectLogic::JackpotObject>(); won && won->personalJackpotClassicWin) {
    voraCoinsStr = won->voraCoinStr;
    ReadClassicWin(*won->personalJackpotClassicWin);
  } else if (auto bar = data.As<objectLogic::ProgressBar>()) {
    winAmount = bar->amount;
    winAmountStr = bar->amountStr;
    voraCoinsStr = bar->voraCoinsStr;
  } else if (auto classic = data.As<objectLogic::personalJackpotClassicWin>()) {
    ReadClassicWin(*classic);
  } else if (auto meters = data.As<objectLogic::personalJackpot>()) {
    winAmount = meters->totalWin;
    isFromBonusGame = meters->isFromBonusGame;
    Slot::instance->UpdateJackpots(meters);
  }
}

std::string Jackpot::NameOf(int symbols) const {
  // With leastSymbols at 3, five symbols give rank 2 and so the third name. If ranks is shorter
  // than that, the number is written instead, as "5X" with "X" for afterNumber.
  int rank = symbols - leastSymbols;
  if (rank >= 0 && rank < std::ssize(ranks)) return ranks[static_cast<std::size_t>(rank)];
  return std::to_string(symbols) + afterNumber;
}

void Jackpot::ReadClassicWin(const objectLogic::personalJackpotClassicWin& win) {
  if (SymbolMultiplierText && win.jackpotNumWin && win.jackpotNumWin->occur >= 1)
    SymbolMultiplierText->Set(NameOf(win.jackpotNumWin->occur));
  winAmount = WholeCoins(win.totalWin);
  winAmountStr = win.totalWinStr;
  isFromBonusGame = win.personalJackpot && win.personalJackpot->isFromBonusGame;
  if (win.personalJackpot) Slot::instance->UpdateJackpots(win.personalJackpot);
  // The music hangs on the animator: without one, no win track is started from here.
  auto animator = Get<Animator>();
  if (!animator) return;
  animator->SetTrigger(START);
  PlayJackpotWinMusic();
}

// ---- Sounds

void Jackpot::PlayOpeningSounds() {
  fanfares::MakeRoom();
  SlotSounds::Play(SOUNDS_NAMES::fireworks);
  SlotSounds::Play(SOUNDS_NAMES::jackpotPopup);
  for (auto& clip : JackpotAudioClips)
    if (UseJackpotSound && clip) Utils::PlaySoundWithDelay(1, this, clip->name, {}, clip, SOUNDS_NAMES::other, 1);
}

void Jackpot::PlayJackpotWinMusic() {
  if (_jackpotWinTracks.empty()) return;
  auto& track = Random::Pick(_jackpotWinTracks);
  if (track && track->audioclip) VoraSoundManager::Instance->PlayClip(_currentPlayingTrack = track);
}

// ---- The count

// A big number is there at once, and only the time runs.
void Jackpot::AnimAmount() {
  // Called at the start or from OnClose, whichever comes first; a repeat must not restart the
  // count from 0.
  if (std::exchange(_isCounting, true)) return;
  SlotSounds::Play(CountingSound());
  bool isTold = BigNumberService::IsEnabled() && !winAmountStr.empty();
  auto show = [this, isTold](std::int64_t coins) { WinAmount->Set(isTold ? winAmountStr : ToText(coins, "N0")); };
  show(0);
  WinAmount->GetObject().SetActive(true);
  amountTween = Tween::Number(this, 0, winAmount, maxTweenTime, show).OnDone({this, &Jackpot::completeTween});
}

void Jackpot::completeTween() {
  SlotSounds::Stop(CountingSound());
  SlotSounds::Play(CountedSound());
  if (isSkip) OfferCollect();
  CheckForAutoClose();
}

void Jackpot::OfferCollect() {
  SlotSounds::Stop(SOUNDS_NAMES::jackpotPopup);
  updateCollectText();
  StopEmittingParticles();
  isSkip = false;
}

void Jackpot::updateCollectText() {
  if (CollectBtnText)
    CollectBtnText->Set(COLLECT_LOWER);
  else if (CollectBtnTextMesh)
    CollectBtnTextMesh->Set(COLLECT_UPPER);
}

void Jackpot::StopEmittingParticles() {
  if (Particles) engine::Particles::StopBelow(Particles->GetObject());
}

// ---- The end

void Jackpot::OnClose() {
  // A press before the end of the count starts it if need be, drives it to its last value and
  // returns without paying. isSkip is cleared on the way through completeTween and OfferCollect,
  // so the next press collects.
  if (isSkip) {
    AnimAmount();
    return amountTween.Complete();
  }
  // From here on a repeated press does nothing, so Pay runs once however long the exit clip takes.
  if (std::exchange(_isCollected, true)) return;
  Collect();
  if (Ref<Slot> slot = Slot::instance) {
    // A jackpot from a bonus game leaves out this check but still reports its end to the slot.
    if (!isFromBonusGame) slot->CheckForSpecialSymbolsAnim();
    slot->OnJackpotEnded();
  }
  Leave();
}

void Jackpot::Leave() {
  if (!Anim) return DestroyPopup();
  Anim->SetTrigger("Exit");
}

void Jackpot::Collect() {
  SlotSounds::Play(COINS_USE_SOUND);
  SlotSounds::Stop(SOUNDS_NAMES::fireworks);
  for (auto& clip : JackpotAudioClips)
    if (UseJackpotSound && clip) SlotSounds::Stop(clip->name);
  SlotSounds::Play(LARGE_CROWD_SOUND);
  Pay();
}

void Jackpot::Pay() {
  Slot::ShowWin(winAmount, voraCoinsStr);
}

void Jackpot::DestroyPopup() {
  if (_isCounting) SlotSounds::Stop(CountingSound());  // its tween may have gone before it
  // Emptied as it is stopped, so a second call finds no track.
  if (auto track = std::exchange(_currentPlayingTrack, nullptr); track && VoraSoundManager::Instance)
    VoraSoundManager::Instance->StopClip(track);
  PopupBase::DestroyPopup();
}

}  // namespace UIlogic

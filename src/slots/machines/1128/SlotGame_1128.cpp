/*
 * Adds jackpot lights, landing effects, a darkened win display and coin bursts to the sevens
 * machine. OnSpinDone and ShowWinOnCabinet leave a lit highlight, an overlay and raised sprites
 * behind, and the next OnSpinBegin undoes all three from the members that remember them.
 */
#include "slots/machines/1128/SlotGame_1128.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "player/balance/CoinAnim.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/machines/common/HasJackpot.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(SlotGame_1128);

void SlotGame_1128::OnSpinBegin(const SlotWinDataPtr& data) {
  EnableDisableJackpotHighlight(currentHighligtType, false);
  DoubleFreeSpinWins();
  // The exchange empties the list, so each spin lowers just the sprites raised since the last one.
  for (auto& sprite : std::exchange(winningSymbolSprites, {}))
    if (sprite) sprite->layer.order = 0;
  WinBlackOverlay->SetActive(false);
  SevensMachine::OnSpinBegin(data);
}

void SlotGame_1128::DoubleFreeSpinWins() {
  if (slot->mode == SlotMode::freeSpins) slot->SetWinMultiplier(2);
}

void SlotGame_1128::OnReelLand(int reelIndex) {
  SevensMachine::OnReelLand(reelIndex);
  // A failed effect is only logged here; what the base class throws above still goes on to the
  // caller.
  try {
    DoubleFreeSpinWins();
    GreetSevens(objectLogic::ReelKeyOf(reelIndex));
  } catch (const std::exception& error) {
    log::Error("OnReelLand 1128 effect failed - {0}", ExceptionText(error));
  }
}

void SlotGame_1128::GreetSevens(int reelKey) {
  // A reel beyond the end of the list has no sound, but its sevens are still animated.
  auto sound = reelKey < std::ssize(landedSymbolSounds) ? landedSymbolSounds[reelKey] : nullptr;
  for (int row = 0; row < slot->reelViewHeight(); ++row) {
    if (objectLogic::SymbolAt(slot->suppliedResult, {row, reelKey}) != SEVEN_SYMBOL) continue;
    if (sound) Utils::PlaySound(sound->name, {}, sound, SOUNDS_NAMES::other, LANDED_SOUND_VOLUME);
    slot->ReelAt(reelKey)->AnimateSymbol(row, false, false, true, PLAY_WIN_FAST_TRIGGER);
  }
}

void SlotGame_1128::OnSpinDone(std::int64_t, std::int64_t) {
  auto answer = slot->SpinResponse;
  if (!answer || !HasJackpot(*answer)) return;
  auto classic = answer->personalJackpotClassicWin;
  if (!classic || !classic->jackpotNumWin) return;
  // The count is itself the enum value: 7 becomes ANY07. A count that no container has lights
  // nothing.
  currentHighligtType = static_cast<JackpotHighlightsTypes>(classic->jackpotNumWin->occur);
  EnableDisableJackpotHighlight(currentHighligtType, true);
}

void SlotGame_1128::EnableDisableJackpotHighlight(JackpotHighlightsTypes type, bool isOn) {
  for (auto& highlight : JackpotHighlightContainers)
    if (highlight.Parent && highlight.Type == type) return highlight.Parent->SetActive(isOn);
}

void SlotGame_1128::ShowWinOnCabinet() {
  WinBlackOverlay->SetActive(true);
  // Order 1 raises the symbols of all reels, and the list keeps them so that OnSpinBegin can set
  // them back to 0.
  for (auto& [key, reel] : slot->reels)
    for (auto& symbol : reel->symbols) winningSymbolSprites.emplace_back(symbol->GetSpriteRenderer())->layer.order = 1;
  SevensMachine::ShowWinOnCabinet();
}

void SlotGame_1128::CreateCoins(int count) {
  if (!CoinsTemplate || !CoinsTrPos) return;
  // For a count of 2, one burst comes at once and the other after 0.9 seconds.
  for (int burst = 0; burst < count; ++burst)
    After(burst == 0 ? 0 : 0.9, this,
          [this] { Object::Copy(CoinsTemplate, CoinsTrPos)->Get<CoinAnim>()->RepeatRate = 4; });
}

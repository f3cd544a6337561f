/*
 * Adds a jackpot bar, anticipating reels and jackpot wins to the wheel machine. Symbols that land
 * on the pay row either pass through the base's ChainGoesOnWith or arrive with a count of their
 * own; both ways lead to Anticipate, which readies a reel and zooms the camera in. The jackpot in
 * the spin's answer stops auto-spin and lengthens the end of the spin even without a winning line.
 */
#include "slots/machines/prize_wheel/JackpotWheelMachine.h"

#include "core/NumberText.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/controls/slotController.h"
#include "slots/machines/common/AnticipatingReel.h"
#include "slots/machines/prize_wheel/WheelNames.h"
#include "sound/VoraSoundManager.h"

using namespace wheelNames;

REGISTER_COMPONENT(JackpotWheelMachine);

JackpotWheelMachine::JackpotWheelMachine(Names names) : PrizeWheelMachine(std::move(names)) {
  postWinDelay = 2.5f;
}

void JackpotWheelMachine::OnInitializing() {
  PrizeWheelMachine::OnInitializing();
  AnticipatingReel::OnStartAnticipationEvent.Add(this, &JackpotWheelMachine::OnStartAnticipationEventHandler);
}

void JackpotWheelMachine::ReadPays(PayLists lists) {
  // Bar1 reads list 0, Bar2 list 1, Bar3 list 2 and Seven list 3; with no entry given, SetPay
  // takes the last of the list.
  for (std::size_t list = 0; const char* row : {"Bar1", "Bar2", "Bar3", "Seven"}) SetPay(row, lists, list++);
  // The three cherry rows share list 5: entry 0 for one cherry, entry 1 for two, the last for
  // three.
  SetPay("CherryX1", lists, 5, 0);
  SetPay("CherryX2", lists, 5, 1);
  SetPay("CherryX3", lists, 5);
  SetPay("AnyBar", lists, 6);
  SetPay("WOW", lists, 4);
}

// What stands before the first comma.
void JackpotWheelMachine::WriteWedge(int index, const Decimal& amount) {
  std::string whole = ToText(amount, "N0");
  SpritePtr decal = DecalOf(Utils::GetOrderOfMagnitudeForBigNumber(amount));
  if (!decal) LogMissingDecal(whole);
  // "12,000,000" is written as "12" beside its decal. Without a comma find gives npos, and substr
  // keeps the whole text. A missing decal is logged, but the wedge is still written.
  JackpotWedgesArray[index]->SetJackpotWedge(whole.substr(0, whole.find(',')), decal);
}

// ---- The reels land

void JackpotWheelMachine::OnRegularSymbolLanded(int symbol, int reelIndex, int row) {
  if (row != PayRow) return;
  if (symbol == WheelSymbol) PlayLater(0.1, _names.wheelSymbolSound);
  if (symbol == CherrySymbol) SlotSounds::Play(CHERRY_STOP);
  if (symbol == WildSymbol) SlotSounds::Play(WILD_STOP + ToText(reelIndex));
  // A chain can begin only on reel 1, with a seven or a top symbol; on later reels these count
  // only while a chain is running.
  bool mayChain = (symbol == SevenSymbol || symbol == TopSymbol) && (reelIndex == 1 || symbolAppearances > 0);
  if (mayChain && ChainGoesOnWith(symbol)) Anticipate(symbolAppearances);
}

void JackpotWheelMachine::OnSpecialSymbolLanded(SetsType type, const Ref<Object>& symbolObject, int count) {
  if (type != SetsType::wild || symbolObject->Get<SlotSymbol>()->rowIndex != PayRow) return;
  Anticipate(count);
  PlayLater(0.1, WILD_STOP + ToText(count));
  if (count == 3) PlayLater(0.5, JACKPOT_BELL);
}

void JackpotWheelMachine::Anticipate(int reelKey) {
  // The callers pass the number of matching symbols so far as the key, so after one match
  // ReelAt(1) is asked. A key without a reel leaves just the zoom.
  if (auto reel = slot->ReelAt(reelKey)) reel->SetAnticipation(false, false);
  startCameraZoomInEffect(true);
}

void JackpotWheelMachine::startCameraZoomInEffect(bool zoomsIn) {
  // Several symbols can ask for the zoom in one spin; only the first starts it, or the tween would
  // begin again from the full view. Zooming out is not held back and clears the flag.
  if (zoomsIn && (_isZoomingCamera || slot->GetSlotState() == SlotState::snapping)) return;
  _isZoomingCamera = zoomsIn;
  PrizeWheelMachine::startCameraZoomInEffect(zoomsIn);
}

void JackpotWheelMachine::OnStartAnticipationEventHandler(int reelIndex) {
  _reelsAnticipatorsDictionary.insert(reelIndex);
  // The spin loops stop here so that the anticipation sound is not played over them.
  for (const char* sound : SPIN_SOUNDS) SlotSounds::Stop(sound);
  SlotSounds::Play(ANTICIPATOR_SPIN);
}

void JackpotWheelMachine::OnReelLand(int reelIndex) {
  SlotSounds::Play(REEL_STOP + ToText(reelIndex));
  if (!_reelsAnticipatorsDictionary.contains(reelIndex)) return;
  SlotSounds::Stop(ANTICIPATOR_SPIN);
  SlotSounds::Play(ANTICIPATOR_STOP);
}

void JackpotWheelMachine::OnSpinDone(std::int64_t totalWon, std::int64_t totalBet) {
  for (auto& [key, reel] : slot->reels)
    if (auto own = reel->Get<AnticipatingReel>()) own->ToggleAnticipationObject();
  if (slot->SpinResponse && slot->SpinResponse->personalJackpotClassicWin) StopAutoSpin();
  PrizeWheelMachine::OnSpinDone(totalWon, totalBet);
}

bool JackpotWheelMachine::HasWinToHold() const {
  return PrizeWheelMachine::HasWinToHold() || (slot->SpinResponse && slot->SpinResponse->personalJackpotClassicWin);
}

void JackpotWheelMachine::StopAutoSpin() {
  _resumesAutoSpin = false;
  slotController::instance->SpinBtn->StopIfInAutoSpin();
}

// ---- The wheel

void JackpotWheelMachine::startBonusGame(float startDelay) {
  Fire(JackpotBarAnimator, "Jackpot");
  PrizeWheelMachine::startBonusGame(startDelay);
}

void JackpotWheelMachine::OnWheelWaits(bool waits) {
  // Also reached from OnDestroySlot with false, so the sound and its manager are tested before
  // use.
  if (!WheelWait || !VoraSoundManager::Instance) return;
  waits ? VoraSoundManager::Instance->PlayEffect(WheelWait) : VoraSoundManager::Instance->StopEffect(WheelWait);
}

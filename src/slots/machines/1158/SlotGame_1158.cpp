/*
 * Supplies the pays, wedge texts and landing sounds of one machine to the shared prize wheel base.
 * Suspense builds as symbols land: the second wild sets isAnticipatorSpin, which OnReelLand uses
 * up at reel 3, while a pair of high symbols acts at once on the last reel and the camera. The pay
 * table component reads its figures from the running machine.
 */
#include "slots/machines/1158/SlotGame_1158.h"

#include "core/NumberText.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/machines/prize_wheel/WheelNames.h"

using namespace wheelNames;

REGISTER_COMPONENT(SlotGame_1158);
REGISTER_COMPONENT(Paytable_1158);

void SlotGame_1158::ReadPays(PayLists lists) {
  // Rows are matched by place, so the order matters: the highest num comes first, lists 0 to 5 go
  // to the six rows below, list 6 to the cherries and list 7 to Wild.
  std::ranges::stable_sort(lists, std::greater(), &objectLogic::PayTableList::num);
  for (std::size_t list = 0; const char* row : {"AnyBar", "Diamond", "Seven", "Bar3", "Bar2", "Bar1"})
    SetPay(row, lists, list++);
  SetPay("CherryX1", lists, 6, 0);
  SetPay("CherryX2", lists, 6, 1);
  SetPay("CherryX3", lists, 6);
  SetPay("Wild", lists, 7);
}

// Rounded down to its magnitude. What has no decal of its own is shown in thousands, if that is short.
void SlotGame_1158::WriteWedge(int index, const Decimal& amount) {
  std::string text = Utils::FormatNumberToString(amount, 0, 0, Utils::RoundingType::Floor, true);
  SpritePtr decal = DecalOf(Utils::GetOrderOfMagnitudeForNumber(amount).second);
  // With no decal for its magnitude, 750,400 becomes 750 with the K decal. 1,000,000 would give
  // the four characters 1000, so it keeps the formatted text and goes without a decal.
  if (std::string thousands = (amount / 1000).Truncate().ToText(); !decal && thousands.size() <= 3) {
    text = thousands;
    decal = DecalOf("K");
  }
  if (!decal) LogMissingDecal(text);
  JackpotWedgesArray[index]->SetJackpotWedge(text, decal);
}

void SlotGame_1158::OnRegularSymbolLanded(int symbol, int, int row) {
  if (row != PayRow) return;
  if (symbol == WheelSymbol) PlayLater(0.1, _names.wheelSymbolSound);
  if (symbol == CherrySymbol) SlotSounds::Play(CHERRY_STOP);
  // Tested from left to right: ChainGoesOnWith is asked only about the two high symbols, and
  // symbolAppearances is read after it.
  if ((symbol != SevenSymbol && symbol != TopSymbol) || !ChainGoesOnWith(symbol) || symbolAppearances != 2) return;
  slot->reels.rbegin()->second->SetAnticipation(false, false);
  startCameraZoomInEffect(true);
}

void SlotGame_1158::OnSpecialSymbolLanded(SetsType type, const Ref<Object>&, int count) {
  if (type != SetsType::wild) return;
  PlayLater(0.1, WILD_STOP + ToText(count));
  if (count == 3) PlayLater(0.5, JACKPOT_BELL);
  if (count != 2) return;
  isAnticipatorSpin = true;
  for (const char* sound : SPIN_SOUNDS) SlotSounds::Stop(sound);
  SlotSounds::Play(ANTICIPATOR_SPIN);
  startCameraZoomInEffect(true);
}

void SlotGame_1158::OnReelLand(int reelIndex) {
  // The flag is cleared only when reel 3 lands, so reels 1 and 2 keep their usual stop sound and
  // the next spin starts without it.
  bool wasAwaited = reelIndex == 3 && std::exchange(isAnticipatorSpin, false);
  PlayLater(0.01, wasAwaited ? ANTICIPATOR_STOP : REEL_STOP + ToText(reelIndex));
}

void SlotGame_1158::OnShowWin(const SlotWinSpin& win, const Shared<objectLogic::SpinResponse>& answer) {
  SlotCallbacks::OnShowWin(win, answer);
  if (!answer || answer->winningLine.empty()) return;
  const std::string& type = answer->winningLine.front().winLineType;
  ShowFirstLine([&](auto&) { return type == "Wild" || type == "Seven" || type == "Diamond"; });
}

void SlotGame_1158::onWheelStoppedSpinning() {
  SlotSounds::Stop(WHEEL_SPIN_SOUND);
  for (const char* sound : {WHEEL_WIN, WHEEL_BUTTON_CLICK}) PlayLater(0.1, sound);
  addPrizeToUser();
}

void SlotGame_1158::ShowBalance() {
  SettleBalance(New<PlayCoinFlyEffectCommand>()->WithFrom(WheelSpinButton->GetObject()));
}

void Paytable_1158::OnEnabled() {
  // Without getFromSlot or a running slot the machine is null and the table is left as it is.
  if (auto machine = getFromSlot && Slot::instance ? Slot::instance->Get<SlotGame_1158>() : nullptr)
    FillPopup(*machine);
}

/*
 * Moves a belt of prizes along with the spins and plays the prize above a reel on which the
 * gorilla lands. InitBelt fills the belt, SwitchBelt advances it by one place for each answer, and
 * UpdatePrize draws a place from what PrizeAt makes of it at the present bet. currentBet is the
 * bet to which the belt's prizes belong. CheckIfGorillaAppearsOnReels steers the result, the win
 * and the end of the spin, and its -1 means that they go on without a gorilla.
 */
#include "slots/machines/1152/SlotGame_1152.h"

#include "core/NumberText.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/platform/Device.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"

REGISTER_COMPONENT(BeltItem);
REGISTER_COMPONENT(SlotGame_1152);

namespace {

constexpr int Id(PrizeId1152 prize) {
  return static_cast<int>(prize);
}

bool IsFreeSpins(int id) {
  return id == Id(PrizeId1152::FreeSpins);
}

// Relies on the jackpot ids lying together, with Mini as the lowest and Grand as the highest.
bool IsJpPrize(int id) {
  return id >= Id(PrizeId1152::Mini) && id <= Id(PrizeId1152::Grand);
}

bool IsSpecial(int id) {
  return IsFreeSpins(id) || IsJpPrize(id);
}

}  // namespace

void SlotGame_1152::OnSlotObjectsReady() {
  if (!belt) throw std::runtime_error("belt game object missing");
  if (!gorilla) throw std::runtime_error("gorilla game object missing");
  minBetQualifiedArray = slot->Settings->minBetQualifiedArray;
  // The order of the texts is the order of minBetQualifiedArray: 0 is minor, 1 major and 2 grand.
  for (int index = 0; auto& text : {minorMinBet, majorMinBet, grandMinBet})
    text->Set("MIN BET: " + Utils::ToNumberFormatted(MinBet(index++), 2));
  // The home positions have to be read before the first move, since SwitchBelt puts the items back
  // on them.
  for (auto& item : beltItems) _placesX.push_back(item->GetPlace().LocalPosition().x);
  // Set before InitBelt, which draws the prizes and compares this bet with the total one.
  currentBet = TotalBet();
  InitBelt(slot->Settings->beltSymbols);
  BindReachedEndOfSpin();
  secondsToFanfare = 0.7;  // after the rest at the end of each spin
  ToggleFlameFrame(false);
}

// Free spins that go on have brought back the bet that won them, and with it the prizes on their belt.
void SlotGame_1152::OnSlotReady() {
  const std::int64_t ofBelt = slot->Settings->isFreeSpins ? 0 : slot->Settings->beltBet;
  currentBet = ofBelt > 0 ? ofBelt : TotalBet();
  OnBetChanged();
}

// ---- The belt

void SlotGame_1152::InitBelt(std::vector<int> prizes) {
  _beltMove.Complete();
  // The list is turned round as it is laid out. Prizes a, b, c on five places become default, c,
  // b, a, default: one default is put in front, and resize adds the other. A list that is too long
  // loses its end.
  prizes.insert(prizes.begin(), DEFAULT_PRIZE_ID);
  prizes.resize(beltItems.size(), DEFAULT_PRIZE_ID);
  for (auto prize = prizes.rbegin(); auto& item : beltItems) item->prizeId = *prize++;
  bigPrizeIndex = static_cast<int>(beltItems.size()) / 2;
  OnBetChanged();
}

// The place that leaves on the left comes round to the front, with the next prize on it.
void SlotGame_1152::SwitchBelt(int nextPrize) {
  constexpr double Seconds = 0.5;
  // Finishes a move still under way before the list is rotated beneath it.
  _beltMove.Complete();
  // The last item becomes the first: A, B, C turns into C, A, B. From here on, indexes mean the
  // places after the move.
  std::ranges::rotate(beltItems, beltItems.end() - 1);
  beltItems.front()->prizeId = nextPrize;
  belt->SetTrigger(beltNextTriggerName);
  SlotSounds::Play("slideBelt");

  Sequence move(this);
  for (auto& item : beltItems)
    move.Insert(0, Tween::MoveLocalBy(item->GetObject(), {_placesX.at(1) - _placesX[0], 0}, Seconds));
  _beltMove = move.OnDone([this] {
    // Fixes each item to its exact home. The one that came round has slid on past the end and
    // jumps to place 0 here; its new prize is drawn only now, so the old one stays on it as it
    // leaves.
    for (size_t place = 0; place < beltItems.size(); ++place) beltItems[place]->GetPlace().SetLocalX(_placesX[place]);
    UpdatePrize(0);
  });
  for (int place = 1; place < std::ssize(beltItems); ++place) UpdatePrize(place);
}

// A higher bet can't win the special prizes that a lower one has brought onto the belt.
int SlotGame_1152::PrizeAt(int place) const {
  int id = beltItems[place]->prizeId;
  // Only the reading changes, not the stored prize. With a belt from a bet of 100, a total bet of
  // 200 shows the default, and going back to 100 shows the special prize again.
  if (IsSpecial(id) && TotalBet() > currentBet) id = DEFAULT_PRIZE_ID;
  // The middle place lifts a jackpot by one id, and Grand stays Grand.
  return place == bigPrizeIndex && IsJpPrize(id) ? std::min(id + 1, Id(PrizeId1152::Grand)) : id;
}

void SlotGame_1152::UpdatePrize(int place) {
  BeltItem& item = *beltItems[place];
  const int id = PrizeAt(place), times = place == bigPrizeIndex ? 2 : 1;
  item.text->GetObject().SetActive(!IsJpPrize(id));
  item.jpImage->GetObject().SetActive(IsJpPrize(id));
  if (IsFreeSpins(id)) return item.text->Set(times == 2 ? "20 FREE SPINS" : "10 FREE SPINS");
  // An ordinary id is a multiple of the bet: id 5 at a bet of 1,000 shows 5,000, and 10,000 in the
  // middle.
  if (!IsJpPrize(id)) return item.text->Set(Utils::ToNumberFormatted(TotalBet() * id * times, 2));
  item.jpImage->SetSprite(ImageOf(id) ? ImageOf(id)->sprite : nullptr);
  // The index counts from Minor. A lower id gives a negative index, for which MinBet returns 0, so
  // that jackpot is never greyed for the bet.
  item.jpImage->color = TotalBet() < MinBet(id - Id(PrizeId1152::Minor)) ? offColor : onColor;
}

const PrizeImage* SlotGame_1152::ImageOf(int prizeId) const {
  auto found = std::ranges::find(prizesImages, static_cast<PrizeId1152>(prizeId), &PrizeImage::prizeId);
  return found == prizesImages.end() ? nullptr : &*found;
}

void SlotGame_1152::OnFreeSpinsStart(int, bool) {
  auto answer = slot->SpinResponse;
  // Free spins bring a belt of their own; OnFreeSpinsEnd lays out the ordinary one again.
  answer && answer->beltData ? InitBelt(answer->beltData->newSymbolArrayFS) : OnBetChanged();
}

void SlotGame_1152::OnFreeSpinsEnd() {
  if (auto answer = slot->SpinResponse; answer && answer->beltData) InitBelt(answer->beltData->symbolArray);
}

// ---- Bets and locks

std::int64_t SlotGame_1152::TotalBet() const {
  return slot->refs.credits->totalBet();
}

std::int64_t SlotGame_1152::MinBet(int index) const {
  // An index without an entry means no minimum, so its lock stays off.
  return index >= 0 && index < std::ssize(minBetQualifiedArray) ? minBetQualifiedArray[index] : 0;
}

void SlotGame_1152::OnBetChanged() {
  for (int place = 0; place < std::ssize(beltItems); ++place) UpdatePrize(place);
  UpdateJackpotsArray();
}

void SlotGame_1152::UpdateJackpotsArray() {
  for (int index = 0; auto& lock : {minorJpLock, majorJpLock, grandJpLock})
    lock->SetActive(TotalBet() < MinBet(index++));
}

void SlotGame_1152::OnJPClicked(int index) {
  if (slot->TakesPlayersBet()) slot->refs.credits->UnlockJackpot(MinBet(index));
}

// ---- A spin

void SlotGame_1152::OnSpinBegin(const SlotWinDataPtr&) {
  slot->TintAllSymbols(true);
  // The delayed end of the last spin must not fire into this one.
  endOfSpinJob.Kill();
}

void SlotGame_1152::OnSuppliedResults() {
  // Makes final what PrizeAt has only shown so far. It has to come before currentBet is raised, or
  // the comparison would no longer hold and the special prizes would reappear.
  for (auto& item : beltItems)
    if (TotalBet() > currentBet && IsSpecial(item->prizeId)) item->prizeId = DEFAULT_PRIZE_ID;
  currentBet = TotalBet();
  if (auto data = slot->SpinResponse->beltData)
    SwitchBelt(data->nextBeltSymbol);
  else
    log::Error("error on Slots > supplyResultToSpin. ex: the answer has no belt");

  // Asked after SwitchBelt, so the prize over the reel is read from the belt as it stands after
  // its move.
  int reelKey = CheckIfGorillaAppearsOnReels();
  if (reelKey < 0) return;
  ShowBigGorillaAnimation();
  if (auto* jackpot = ImageOf(PrizeAt(PlaceOver(reelKey)))) slot->Jackpot = jackpot->popup;
}

void SlotGame_1152::OnShowWin(const SlotWinSpin& win, const Shared<objectLogic::SpinResponse>& answer) {
  int reelKey = CheckIfGorillaAppearsOnReels();
  if (reelKey >= 0) ShowGorillaSymbolAnimation(reelKey);
  // Gives the gorilla 2 s before the wins. The captures copy win and answer, because the
  // references may not last until the timer fires.
  After(reelKey < 0 ? 0 : 2, this, [=, this] { SlotCallbacks::OnShowWin(win, answer); });
}

void SlotGame_1152::OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) {
  for (auto& [key, reel] : slot->reels) reel->TintAllSymbolsWithException("Symbol_13", false);
  SlotCallbacks::OnAllWinsComputed(win, timesBet);
}

void SlotGame_1152::OnReachedEndOfSpin() {
  endOfSpinJob.Kill();
  // Both waits are kept in endOfSpinJob, so a new spin can cancel either: 0.5 s of rest, then 2 s
  // more if there is a gorilla.
  endOfSpinJob = After(0.5, this, [this] {
    int reelKey = CheckIfGorillaAppearsOnReels();
    if (reelKey < 0) return SlotCallbacks::OnReachedEndOfSpin();
    ShowGorillaSymbolAnimation(reelKey);
    endOfSpinJob = After(2, this, [this] { SlotCallbacks::OnReachedEndOfSpin(); });
  });
}

// ---- The gorilla

int SlotGame_1152::CheckIfGorillaAppearsOnReels() const {
  // Any result other than -1 has an existing reel and a belt place over it, so callers use
  // PlaceOver without checking again.
  auto result = slot->SpinResponse ? slot->SpinResponse->beltResult : nullptr;
  return result && slot->ReelAt(result->gorillaIndex) && PlaceOver(result->gorillaIndex) >= 0 ? result->gorillaIndex
                                                                                              : -1;
}

void SlotGame_1152::ShowBigGorillaAnimation() {
  Tween::ShakePosition(GetObject(), {0.1f, 0.1f}, 2, 37, 90, false);
  gorilla->SetTrigger("Roar");
  SlotSounds::Play("roar");
  slot->waitingForResult = true;
  ToggleFlameFrame(true);
  Device::Vibrate();
  // The slot is released after 3.5 s, and the flames burn for a second longer.
  After(3.5, this, [this] { slot->waitingForResult = false; });
  After(4.5, this, [this] { ToggleFlameFrame(false); });
}

void SlotGame_1152::ShowGorillaSymbolAnimation(int reelKey) {
  // Dims everything first, so that the gorilla's own symbols can be lit again one by one below.
  slot->TintAllSymbols(false);
  for (int row = 0; row < slot->reelViewHeight(); ++row) {
    if (objectLogic::SymbolAt(slot->SpinResponse->finalSymbol, {row, reelKey}) != GORILLA_SYMBOL_ID) continue;
    slot->SymbolAt(reelKey, row)->Tint(true);
    slot->ReelAt(reelKey)->AnimateSymbol(row, false, false, true);
    SlotSounds::Play("roar");
  }
  PlayBeltWin(reelKey);
}

void SlotGame_1152::PlayBeltWin(int reelKey) {
  beltItems[PlaceOver(reelKey)]->Get<Animator>()->SetTrigger("playwin");
  SlotSounds::Play(reelKey == 2 ? "multi2" : "multi");
}

void SlotGame_1152::ToggleFlameFrame(bool isOn) {
  // The search has to include inactive objects, since the frame is switched off once its flames
  // have faded.
  Ref<Graphic> flames = slotFrame->GetInChildren<SpriteRenderer>(true);
  if (!flames) return;
  // A fade still running would work against the new one.
  Tweens::KillOf(flames);
  // The frame must be active before its flames can be seen fading in; on the way out it stays
  // active until the fade is done.
  if (isOn) slotFrame->SetActive(true);
  Tween::Fade(flames, isOn ? 1 : 0, isOn ? 0.2 : 0.5).OnDone([this, isOn] { slotFrame->SetActive(isOn); });
}

/*
 * Runs a reel machine whose spins can win a turn of a prize wheel. Setup reads the pay table, the
 * wedges and any wheel left from the last visit, and OnSlotReady then starts that wheel or plays
 * the intro. OnSpinBegin clears the highlights and the symbol chain, and OnSpinDone starts the
 * wheel when the answer holds one. wheelOfWealthWin links these steps: while it is set, a change
 * of bet leaves the wedges alone.
 */
#include "slots/machines/prize_wheel/PrizeWheelMachine.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "player/balance/header.h"
#include "records/slots/SpinRecords.h"
#include "shell/scenes/MainCameraFieldView.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/controls/slotController.h"
#include "slots/machines/common/PopupGate.h"
#include "slots/machines/prize_wheel/WheelNames.h"
#include "ui/PopupManager.h"

using namespace wheelNames;

REGISTER_COMPONENT(PrizeWheelMachine);

namespace {

// It changes as the screen turns, also while the camera is under way.
float UsualFieldOfView() {
  return MainCameraFieldView::Instance->OwnFieldOfView();
}

}  // namespace

// ---- Coming and going

void PrizeWheelMachine::OnSlotObjectsReady() {
  try {
    for (auto& [key, reel] : slot->reels) reel->GetObject().SetParent(SymbolsContainer, Keep::LocalPlace);
    BuildPaytable();
    auto& pending = slot->Settings->isBonusGame;
    if (pending) wheelOfWealthWin = pending->wheelOfFortuneWin;
    wheelOfWealth = slot->Settings->wheelOfFortune;
    // A wheel won earlier shows prizes by the bet that won it: with 500 pending and 200 chosen
    // now, 500 counts. Without a positive pending bet the current one is used. The wedges must be
    // read first, since UpdateWheelPrizes writes nothing for an empty list.
    UpdateWheelPrizes(pending && pending->totalBet > 0 ? pending->totalBet : slot->refs.credits->totalBet());
    WheelSpinButton->onClicked.AddOnly(this, &PrizeWheelMachine::onSpinButtonClicked);
    WinButton->onClicked.AddOnly(this, &PrizeWheelMachine::onWinButtonClicked);
  } catch (const std::exception& error) {
    // An exception ends the setup at the step that threw; it is logged and goes no further.
    LogError("Error in 'OnSlotObjectsReady' ex -> " + ExceptionText(error));
  }
}

void PrizeWheelMachine::OnInitializing() {
  Slot::OnHitBonusGame.Add(this, [] {});  // the wheel is no pop-up
  PopupManager::Instance->OnPopupSpawned.Add(this, [this](auto&, auto&) { ToggleCustomButtons(false); });
  PopupManager::Instance->OnPopupDestroyed.Add(this, [this] { ToggleCustomButtons(true); });
  BindReachedEndOfSpin();
  WheelArrowON->SetActive(false);
  AllowWheel(false);
  mainCamera = Camera::Of(GetObject());
  SlotSounds::Play(AMBIANT_SOUND);
}

void PrizeWheelMachine::OnSlotReady() {
  // The button stays barred through the pause, and the intro ends in OfferFirstSpin, which frees
  // it.
  AllowSpin(false);
  if (wheelOfWealthWin) slot->SetDisable();  // also for who plays by the highest bet
  After(1.5, this, [this] {
    if (!wheelOfWealthWin) return PlayIntro();
    CheckForPopupsPreCallback([this] { startBonusGame(0); });
  });
}

void PrizeWheelMachine::PlayIntro() {
  MoveCamera(CAMERA_INTRO, 1, [this] { Start(this, OfferFirstSpin()); });
}

// A pop-up may still tell what the last visit has won. Who presses MAX BET meanwhile spins already.
Routine PrizeWheelMachine::OfferFirstSpin() {
  co_await Until([this] { return slot->TakesPlayersBet() || slot->GetSlotState() == SlotState::spinning; });
  // When the wait has ended because the reels already spin, the button is left as it is.
  if (slot->TakesPlayersBet()) AllowSpin(true);
}

// The camera outlives the machine, and who leaves while the wheel turns has won all the same.
void PrizeWheelMachine::OnDestroySlot() {
  if (mainCamera) mainCamera->SetFieldOfView(UsualFieldOfView());
  for (const char* loop : {AMBIANT_SOUND, ANTICIPATOR_SPIN, WHEEL_SPIN_SOUND}) SlotSounds::Stop(loop);
  OnWheelWaits(false);
  SlotCallbacks::OnDestroySlot();
}

void PrizeWheelMachine::ToggleCustomButtons(bool isOn) {
  // Either button may be missing or have no TouchBox. Only the touch is switched, not the button's
  // object.
  for (auto& button : {WheelSpinButton, WinButton})
    if (auto box = button ? button->Get<TouchBox>() : nullptr) box->SetEnabled(isOn);
}

void PrizeWheelMachine::CheckForPopupsPreCallback(Action<> action) {
  GetObject().GetOrAdd<PopupGate>()->CheckForPopupsPreCallback(std::move(action));
}

// ---- The pay table

void PrizeWheelMachine::BuildPaytable() {
  if (slot->Settings->payTableList.empty()) return;
  try {
    // SetPay uses emplace, which keeps a row that is already there, so without this clearing a
    // second build would show the old pays.
    symbolsMultipliersDictionary.clear();
    ReadPays(slot->Settings->payTableList);
    for (auto& [row, pay] : symbolsMultipliersDictionary) inGamePaytable->UpdateSymbolText(row, std::to_string(pay));
  } catch (const std::exception& error) {
    LogError("Error initiating in-game dynamic paytable! ex -> " + ExceptionText(error));
  }
}

// Without an entry, the list's last one.
void PrizeWheelMachine::SetPay(const std::string& row, const PayLists& lists, std::size_t list,
                               std::optional<std::size_t> entry) {
  // A list or entry that doesn't exist makes at() throw. So does an empty list, whose size less
  // one wraps round to a huge index; BuildPaytable catches both.
  auto& pays = lists.at(list).payList;
  symbolsMultipliersDictionary.emplace(row, pays.at(entry.value_or(pays.size() - 1)).pay);
}

std::string PrizeWheelMachine::GetSymbolMultiplier(const std::string& row) const {
  auto found = symbolsMultipliersDictionary.find(row);
  return found == symbolsMultipliersDictionary.end() ? _names.missingPay : std::to_string(found->second);
}

void PrizeWheelMachine::setPaytableAnimation(const std::string& trigger) {
  // The same trigger twice in a row is sent once. Without an animator the remembered state stays
  // untouched, because the test ends before the exchange.
  if (!PaytableAnimator || std::exchange(lastAnimationState, trigger) == trigger) return;
  // A trigger set earlier and not yet used up could otherwise still fire after the new one.
  PaytableAnimator->ResetAllTriggers();
  PaytableAnimator->SetTrigger(trigger);
}

// ---- The wedges

void PrizeWheelMachine::UpdateWheelPrizes(std::int64_t totalBet) {
  if (totalBet < 0)
    return log::Error("{0} - Cannot update wheel prizes with a negative amount! {1}", _names.className, totalBet);
  // Stored before the wedges are written, because PrizeOf multiplies by it, and also kept when
  // there are no wedges. A bet of 0 is accepted and gives prizes of 0; a negative one leaves the
  // old bet in place.
  _betOfWheel = totalBet;
  if (wheelOfWealth.empty()) return;
  if (wheelOfWealth.size() != JackpotWedgesArray.size())
    return LogError("wheel settings array in couchbase is NOT the same size as texts array!");
  for (int index = 0; index < std::ssize(wheelOfWealth); ++index) {
    float multi = wheelOfWealth[index].multi;
    // Each wedge has its own try, so one that fails is logged and the others are still written.
    try {
      if (JackpotWedgesArray[index]) WriteWedge(index, PrizeOf(index));
    } catch (const std::exception& error) {
      log::logMsg(LogLevel::Exception,
                  Format("{0} - Exception occurred while trying to set wedge ({1} with amount: {2}\n{3}",
                         _names.className, index, fmt::format("{} x {}", multi, totalBet), ExceptionText(error)));
    }
  }
}

Decimal PrizeWheelMachine::PrizeOf(int wedge) const {
  // The multiplier loses its fraction before it is applied: 2.5 with a bet of 1000 gives 2000. A
  // wedge outside the list throws.
  return Decimal(double{std::trunc(wheelOfWealth.at(wedge).multi)}) * _betOfWheel;
}

SpritePtr PrizeWheelMachine::DecalOf(std::string_view letter) const {
  // The letter's place in the string is the index of its sprite: "K" gives 0, "B" gives 2. An
  // empty text needs its own case, since find would report it at 0 and so yield the first sprite;
  // npos fails the size test and gives none.
  std::size_t index = letter.empty() ? std::string_view::npos : std::string_view("KMBTQES").find(letter);
  return index < AmountCategorySymbolSpritesArray.size() ? AmountCategorySymbolSpritesArray[index] : nullptr;
}

void PrizeWheelMachine::LogMissingDecal(const std::string& amount) const {
  LogError("Error trying to find the correct AMOUNT SYMBOL SPRITE for amount -> " + amount);
}

// ---- Bets. A wheel pays by the bet that has won it.

void PrizeWheelMachine::OnIncrementBetPerLine() {
  // While the show is under way the press is dropped, as it is for the two handlers below.
  if (!IsShowUnderWay()) SlotCallbacks::OnIncrementBetPerLine();
}

void PrizeWheelMachine::OnDecrementBetPerLine() {
  if (!IsShowUnderWay()) SlotCallbacks::OnDecrementBetPerLine();
}

void PrizeWheelMachine::OnMaxBet() {
  if (!IsShowUnderWay()) SlotCallbacks::OnMaxBet();
}

void PrizeWheelMachine::OnChangedBet() {
  if (!wheelOfWealthWin) UpdateWheelPrizes(slot->refs.credits->totalBet());
}

// ---- A spin

void PrizeWheelMachine::OnSpinBegin(const SlotWinDataPtr&) {
  if (endOfSpinJob) AllowSpin(true);  // the hold of the spin before was cut short
  // Killed only after the test above, which needs the job to tell that the button is still barred.
  // Left alive, it would report the end of the last spin during this one.
  endOfSpinJob.Kill();
  ResetSlotAnimations();
  SlotSounds::Play(SPIN_SOUNDS[Random::Int(0, 2)]);
  symbolAppearances = 0;
  // -1 stands for no chain, so the next symbol to be checked begins one.
  previousSymbolIndex = -1;
}

void PrizeWheelMachine::ResetSlotAnimations() {
  setPaytableAnimation("Reset");
  resetWinningSymbolsAnimation();
}

bool PrizeWheelMachine::ChainGoesOnWith(int symbol) {
  // A different symbol ends the chain without beginning its own: after two equal ones the count
  // goes from 2 to 0 and the camera returns. Three equal ones count 1, 2, 3, and the third rings
  // the bell.
  if (previousSymbolIndex != -1 && previousSymbolIndex != symbol) {
    symbolAppearances = 0;
    previousSymbolIndex = -1;
    startCameraZoomInEffect(false);
    return false;
  }
  previousSymbolIndex = symbol;
  if (++symbolAppearances == 3) PlayLater(0.5, JACKPOT_BELL);
  return true;
}

void PrizeWheelMachine::startCameraZoomInEffect(bool zoomsIn) {
  if (!mainCamera || (zoomsIn && slot->GetSlotState() == SlotState::snapping)) return;
  // Shares of the usual field of view are animated, not degrees, so a turn of the screen during
  // the move is followed. Zooming in goes from 1 to 0.8 in 4 seconds; zooming out takes 1 second
  // from wherever the camera is. With a usual 60 degrees and the camera at 54, it starts from 0.9.
  float from = zoomsIn ? 1 : mainCamera->FieldOfView() / UsualFieldOfView();
  auto look = [this](double share) {
    mainCamera->SetFieldOfView(static_cast<float>(share) * UsualFieldOfView());
    // The signs fade faster than the camera moves: alpha is 1 at share 1, 0.5 at 0.95 and already
    // 0 at 0.9.
    for (auto& sign : SignsBeside) sign->SetAlpha(static_cast<float>(10 * share - 9));
  };
  // The old tween must stop first, or two would set the field of view against each other.
  cameraFOVtween.Kill();
  cameraFOVtween = Tween::Value(this, from, zoomsIn ? 0.8 : 1, zoomsIn ? 4 : 1, look).Ease(Ease::InSine);
}

void PrizeWheelMachine::OnSpinDone(std::int64_t, std::int64_t) {
  auto answer = slot->SpinResponse;
  if (answer && answer->reSpinBonusGame && answer->reSpinBonusGame->wheelOfFortuneWin) {
    // With a winning line the table's animation is left to ShowFirstLine, which sends the line's
    // own type as the trigger.
    if (answer->winningLine.empty()) setPaytableAnimation("Spin");
    wheelOfWealthWin = answer->reSpinBonusGame->wheelOfFortuneWin;
    PauseAutoSpin();
    slot->setMode(SlotMode::bonusFeature);  // first: news wait for its end
    CheckForPopupsPreCallback([this] { startBonusGame(3); });
  }
  for (const char* sound : SPIN_SOUNDS) SlotSounds::Stop(sound);
  SlotSounds::Stop(ANTICIPATOR_SPIN);
  startCameraZoomInEffect(false);
}

void PrizeWheelMachine::ShowFirstLine(const std::function<bool(const SlotSymbol&)>& blinks) {
  // Callers must have made sure of an answer with at least one winning line; front() on an empty
  // list is undefined.
  auto& line = slot->SpinResponse->winningLine.front();
  PaylineAnimationObject->SetActive(true);
  for (auto& cell : line.list)
    if (auto symbol = slot->SymbolAt(cell.col, cell.row)) Highlight(symbol, blinks(*symbol) ? "WinBlink" : "Win");
  setPaytableAnimation(line.winLineType);
  SlotSounds::Play(LINE_PAYOUT);
}

// Then the remarks belong to the wheel.
void PrizeWheelMachine::OnLineWinDisplayed(const SlotWinDataPtr& win, bool isFirstLoop) {
  if (isFirstLoop || !wheelOfWealthWin) SlotCallbacks::OnLineWinDisplayed(win, isFirstLoop);
}

void PrizeWheelMachine::Highlight(const Ref<SlotSymbol>& symbol, const char* trigger) {
  auto animator = symbol ? symbol->Get<Animator>() : nullptr;
  if (!animator) return;
  // Recorded only after an animator was found, which is why resetWinningSymbolsAnimation can use
  // it without asking again.
  winningSymbolsList.push_back(symbol);
  animator->ResetAllTriggers();
  animator->SetTrigger(trigger);
}

void PrizeWheelMachine::resetWinningSymbolsAnimation() {
  if (PaylineAnimationObject) PaylineAnimationObject->SetActive(false);
  // The list is emptied as it is taken, so a second reset finds nothing. The references are tested
  // because a symbol may be gone by then.
  for (auto& symbol : std::exchange(winningSymbolsList, {}))
    if (symbol) symbol->Get<Animator>()->Reset();
}

bool PrizeWheelMachine::HasWinToHold() const {
  return slot->SpinResponse && !slot->SpinResponse->winningLine.empty();
}

void PrizeWheelMachine::OnReachedEndOfSpin() {
  // Without a win the spin ends at once. Otherwise the button is barred for postWinDelay seconds
  // and the base learns of the end only then, unless OnSpinBegin cuts the hold short.
  if (!HasWinToHold()) return SlotCallbacks::OnReachedEndOfSpin();
  AllowSpin(false);
  endOfSpinJob.Kill();
  endOfSpinJob = After(postWinDelay, this, [this] {
    AllowSpin(true);
    SlotCallbacks::OnReachedEndOfSpin();
  });
}

// ---- Small steps

void PrizeWheelMachine::PlayLater(double seconds, const std::string& sound) {
  // The sound's name is captured by value, as the caller's string may be gone when the delay is
  // over.
  After(seconds, this, [sound] { SlotSounds::Play(sound); });
}

void PrizeWheelMachine::LogError(const std::string& text) const {
  log::Error(_names.className + ": " + text);
}

void PrizeWheelMachine::Fire(const Ref<Animator>& animator, std::string_view trigger) {
  if (animator) animator->SetTrigger(trigger);
}

void PrizeWheelMachine::AllowSpin(bool isAllowed) {
  if (slotController::instance) slotController::instance->ToggleSpinButton(isAllowed);
}

void PrizeWheelMachine::ClearWinMeter(const std::string& remark) {
  slotController::ClearWin();
  slotController::instance->UpdateRemarksText(remark);
}

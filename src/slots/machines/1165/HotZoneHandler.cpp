/*
 * Follows a spin through the events of Slot, draws its hot zone and then runs its end as one
 * routine. OnSuppliedResults clears the old zone, copies the new win data and marks the process as
 * started; OnReachedEndOfSpin takes that mark and starts WaitForProcessToEnd. That routine holds
 * further spins while it waits for the regular wins, shows their jackpots, does the same for the
 * red zone, and then releases the spins and sets the slot ready. The phases report through shared
 * flags, which the routine waits on.
 */
#include "slots/machines/1165/HotZoneHandler.h"

#include <boost/describe/enum_from_string.hpp>

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "records/slots/JackpotRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/SpinHold.h"
#include "slots/engine/controls/slotController.h"
#include "slots/machines/1165/SlotGame_1165.h"
#include "slots/machines/common/PopupGate.h"

REGISTER_COMPONENT(HotZoneHandler);

namespace {

void AllowSpinButton(bool allow) {
  if (slotController::instance) slotController::instance->ToggleSpinButton(allow);
}

}  // namespace

void HotZoneHandler::RegisterEvents() {
  Slot::OnSlotReady.Add(this, &HotZoneHandler::InitHotZoneHandler);
  Slot::OnSpinBegin.Add(this, [this](const SlotWinDataPtr&) { OnSpinBegin(); });
  Slot::OnSuppliedResults.Add(this, &HotZoneHandler::OnSuppliedResults);
  Slot::OnRegularSymbolLanded.Add(this, [this](int symbol, int, int) { OnRegularSymbolLanded(symbol); });
  Slot::OnSymbolReturningToPool.Add(this, &HotZoneHandler::OnSymbolReturningToPool);
  Slot::OnSpinDone.Add(this, [this](std::int64_t, std::int64_t) { OnSpinDone(); });
  Slot::OnReachedEndOfSpin.Add(this, &HotZoneHandler::OnReachedEndOfSpin);
}

void HotZoneHandler::InitHotZoneHandler() {
  _slot = Slot::instance;
  _slotGame = _slot->Get<SlotGame_1165>();
}

void HotZoneHandler::OnSpinBegin() {
  // The list is emptied before the jobs are killed, so steps of the last spin cannot run into this
  // one.
  for (auto& step : std::exchange(_steps, {})) step.Kill();
}

void HotZoneHandler::OnSymbolReturningToPool(const Ref<SlotSymbol>& symbol) {
  // Destroys what was attached to the leaving symbol. A rider is dropped once its object is gone,
  // including one that was destroyed elsewhere.
  std::erase_if(_riders, [left = Ref<Object>(symbol->GetObject())](const Rider& rider) {
    if (rider.object && rider.symbol == left) rider.object->Destroy();
    return !rider.object;
  });
}

// ---- The zone

void HotZoneHandler::OnSuppliedResults() {
  _hasProcessStarted = true;
  // Must come before the copies below, since it clears the very fields they fill.
  ResetCurrentHotZone();
  _slotGame->SetGamePanelMessage(GamePanelMessageType::BLANK);
  FadeZoneSound();
  _winTableWithoutBonus = _slot->SpinResponse->winTableWithoutBonus;
  _hotZoneData = _slot->SpinResponse->hotZoneData;
  CheckForHotZone();
}

void HotZoneHandler::ResetCurrentHotZone() {
  _winTableWithoutBonus.clear();
  _hotZoneData = nullptr;
  _gamePanelMultiTextFieldHotZone->ToggleHotZone(false);
  _freeSpinsPanelMultiTextFieldHotZone->ToggleHotZone(false);
  if (_currentHotZoneObject) _currentHotZoneObject->GetObject().Destroy();
}

void HotZoneHandler::CheckForHotZone() {
  if (!_hotZoneData || !_hotZoneData->startPosition || !_hotZoneData->endPosition) return;
  objectLogic::Cell first = _hotZoneData->startPosition->At(), last = _hotZoneData->endPosition->At();
  // Both corners belong to the zone, hence the + 1: reels 1 to 3 and rows 0 to 1 make 3 by 2.
  auto frame = GetHotZoneTemplate(last.reel - first.reel + 1, last.row - first.row + 1);
  // With no frame for this size the zone is left out altogether: no sound, message or marker.
  if (!frame) return;

  if (!_slotGame->IsCurrentlyInFreeSpinsMode()) {
    SlotSounds::Play("HotZone_Regular");
    _isHotZoneSoundPlaying = true;
  }
  if (_hotZoneData->hotZoneMultiplier > 1)
    _slotGame->SetGamePanelMessage(GamePanelMessageType::MESSAGE_MULTI, _hotZoneData->hotZoneMultiplier);

  // Halfway between the centres of the two corner cells, which is the middle of the zone for even
  // and odd sizes alike.
  Vec2 middle = Lerp(_slot->GetSymbolTransformPosition(first.reel, first.row),
                     _slot->GetSymbolTransformPosition(last.reel, last.row), 0.5f);
  _currentHotZoneObject = Object::CopyAt(frame, middle, _slot->GetObject())->Get<HotZoneView>();
  _currentHotZoneObject->ToggleHotZone(true);
  if (IsExistWinInHotZone()) ShowPanelMarker(false);
}

// Builds a name such as HotZone_3x2 and looks it up among the enumerators of HotZoneType. The
// enumerator's value is the index, so _hotZoneObjects must keep the order of the enum.
Ref<Object> HotZoneHandler::GetHotZoneTemplate(int width, int height) const {
  HotZoneType type{};
  bool isKnown = boost::describe::enum_from_string(fmt::format("HotZone_{}x{}", width, height).c_str(), type);
  if (auto index = static_cast<std::size_t>(type); isKnown && index < _hotZoneObjects.size())
    return _hotZoneObjects[index];
  log::Error("{0}: GetHotZonePrefab() - Error Parsing HotZoneType Object With Size Params - {1}x{2}", "HotZoneHandler",
             width, height);
  return nullptr;
}

bool HotZoneHandler::IsExistWinInHotZone() const {
  return std::ranges::any_of(_winTableWithoutBonus, [](const Win& win) { return win.multiplier > 1; });
}

void HotZoneHandler::ShowPanelMarker(bool isRed) {
  bool isFree = _slotGame->IsCurrentlyInFreeSpinsMode();
  // Switches one panel on and the other off, so a change between normal and free spins leaves no
  // marker behind.
  _gamePanelMultiTextFieldHotZone->ToggleHotZone(!isFree);
  _freeSpinsPanelMultiTextFieldHotZone->ToggleHotZone(isFree);
  (isFree ? _freeSpinsPanelMultiTextFieldHotZone : _gamePanelMultiTextFieldHotZone)->SetHotZoneColor(isRed);
}

void HotZoneHandler::FadeZoneSound() {
  // Taking the flag makes the fade play once per zone, although both new results and the end of
  // the round call this.
  if (!std::exchange(_isHotZoneSoundPlaying, false)) return;
  SlotSounds::Stop("HotZone_Regular");
  SlotSounds::Stop("HotZone_Special");
  SlotSounds::Play("HotZone_Fade");
}

// ---- The end of a spin

// Every jackpot pop-up that closes brings the machine here once more.
void HotZoneHandler::OnReachedEndOfSpin() {
  // Taking the mark lets one call through for each set of results; the later ones return here.
  if (!std::exchange(_hasProcessStarted, false)) return;
  _slot->setState(SlotState::showingSpecialSymbols);
  if (_slot->SpinMode != SlotSpinMode::autoSpin) AllowSpinButton(false);  // else it is the way to end auto-spin
  Start(this, WaitForProcessToEnd());
}

Routine HotZoneHandler::WaitForProcessToEnd() {
  // Pairs with ReleaseSpins below; any new way out of this routine must release the spins too.
  HoldSpins(this);
  co_await Until([this] { return _isRegularWinsPhaseDone && _hasCompletedHighestWinSymbolSound; });
  co_await CheckAndShowJackpots();

  // Starts the second phase after the first one's jackpots have closed, so their pop-ups do not
  // cover the red zone.
  CheckForRedZone();
  co_await Until([this] { return _isRedWinsPhaseDone && _hasCompletedHighestWinSymbolSound; });
  co_await CheckAndShowJackpots();
  _slot->ShowBalanceAfterSpin();
  ReleaseSpins(this);
  EndCurrentRound();
}

Routine HotZoneHandler::CheckAndShowJackpots() {
  co_await PopupGate::NoneShown();
  // Set before the loop, so that a callback arriving during it is counted. Two wins start at 2 and
  // the wait ends after two callbacks; with no wins it is 0 and the wait ends at once.
  _jackpotCounter = static_cast<int>(_jackpotWins.size());
  // Empties the list as it is read, so the call after the red zone does not show the first phase's
  // jackpots again.
  for (auto& win : std::exchange(_jackpotWins, {})) {
    auto jackpot = std::make_shared<objectLogic::JackpotObject>();
    jackpot->extendedWinTable = std::make_shared<Win>(win);
    jackpot->voraCoinStr = _slot->SpinResponse->voraCoinsStr;
    _slotGame->CheckForJackpot(jackpot, {this, &HotZoneHandler::ContinueGameProcess});
  }
  co_await Until([this] { return _jackpotCounter <= 0; });
}

void HotZoneHandler::EndCurrentRound() {
  FadeZoneSound();
  AllowSpinButton(true);
  _slot->setState(SlotState::ready);
  // Free spins show their running total, other modes this spin's win, and that just when it is
  // above 0.
  if (auto controls = slotController::instance; controls && _slot->mode == SlotMode::freeSpins)
    controls->ShowFreeSpinsTotal(_slot->SpinResponse->freeSpinsTotalWins);
  else if (controls && _totalWinAmount > 0)
    controls->UpdateRemarksText(ToText(_totalWinAmount, "N0"));
  // Comes last, so that waiting pop-ups find the slot ready and the spin button released.
  SlotPendingPopups::Instance().ShowPopups();
}

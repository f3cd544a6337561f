/*
 * Fits three shared pop-ups to this machine. The free-spins one delays its spins until the scene
 * transition is over, the jackpot one shows a gem's win without paying it again, and the pay table
 * leaves only after its outro.
 */
#include "slots/machines/1165/Popups1165.h"

#include "engine/content/Describe.h"
#include "records/slots/JackpotRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"
#include "slots/machines/1165/HotZoneHandler.h"
#include "slots/machines/1165/SlotGame_1165.h"
#include "sound/VoraSoundManager.h"

REGISTER_COMPONENT(FreeSpins_1165);
REGISTER_COMPONENT(JackpotWinPopup_1165);
REGISTER_COMPONENT(Paytable_1165);

// ---- Free spins

void FreeSpins_1165::initPopup(const AnyData& data) {
  _slotGame1165 = Slot::instance->Get<SlotGame_1165>();
  // Set ahead of the base call, so that it already holds while the pop-up is being opened. It is
  // false until a spin has been answered in this visit.
  PlayEncourageSound = !_slotGame1165->IsInitSlot();
  FreeSpins::initPopup(data);
  SlotSounds::Play("FS_PopUp_Intro");
}

void FreeSpins_1165::OnStartPressed() {
  // A second press is ignored; it would run the transition again and start the free spins twice.
  if (!_slotGame1165 || std::exchange(_isStarting, true)) return;
  Button->SetInteractable(false);
  if (auto zone = _slotGame1165->Get<HotZoneHandler>()) zone->ResetCurrentHotZone();
  _slotGame1165->SetGamePanelMessage(GamePanelMessageType::FREE_SPINS, _freeSpinsNumber);
  SlotSounds::Stop("FS_PopUp_Intro");
  playFreeSpinSound();
  SlotSounds::Play("Button_Tune");
  SlotSounds::Play("Free_Spins_BG_Music");
  if (_blackBgObject) _blackBgObject->SetActive(false);
  if (auto animator = Get<Animator>()) animator->SetTrigger(END);
  _slotGame1165->ToggleGemFreeSpinsTransition(true, {this, &FreeSpins::StartFreeSpins});
}

// ---- A jackpot

void JackpotWinPopup_1165::Read(const AnyData& data) {
  FanfareJackpot::Read(data);
  auto jackpot = data.As<objectLogic::JackpotObject>();
  _isOfGem = jackpot && jackpot->extendedWinTable;
}

void JackpotWinPopup_1165::PlayOpeningSounds() {
  FanfareJackpot::PlayOpeningSounds();
  if (!UseJackpotSound || !VoraSoundManager::Instance) return;
  After(_restoreSlotBgMusicAfterSeconds, this,
        [this] { VoraSoundManager::Instance->StopClip(_emptyMusicPlaceholderSound); });
}

void JackpotWinPopup_1165::Pay() {
  if (auto answer = Slot::instance ? Slot::instance->SpinResponse : nullptr) {
    bool isLevelUpToCome = answer->scoreResult && answer->scoreResult->isShowLevelUpPopup;
    // With a level-up pop-up still to come, the balance shown is the one from just after the
    // jackpot.
    voraCoinsStr = isLevelUpToCome ? answer->voraCoinsStrAfterJackpot : answer->voraCoinsStr;
    Slot::instance->UpdateJackpots();
  }
  // A gem's jackpot passes a win of 0, so only the balance is handed on.
  _isOfGem ? Slot::ShowWin(0, voraCoinsStr) : CountedJackpot::Pay();
}

// ---- The pay table

void Paytable_1165::initPopup(const AnyData& data) {
  SymbolPaytable::initPopup(data);
  // Comes after the base call, which may add handlers of its own; one left in place would act
  // beside the outro.
  backToGameBtn->OnPress.RemoveAll();
  backToGameBtn->OnPress.Add(this, &Paytable_1165::ClosePaytable);
}

void Paytable_1165::ClosePaytable() {
  DestroyAfterOutro(_animator, "Popuptp_ScaleUp_Outro", {this, &PopupBase::OnExit});
}

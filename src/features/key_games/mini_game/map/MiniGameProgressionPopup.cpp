/*
 * Runs the map screen of the mini-game from opening to the way into an encounter. initPopup takes
 * the manager out of the popup data, and SetUp hooks the listeners, fills texts and prizes, and
 * places the marker where it was. After that either the tutorial runs, or the map waits until
 * other pop-ups are gone and then moves the marker. The marker's arrival leads to
 * CheckIfInSaleStage, which offers the next encounter or passes a sale stage and updates the map
 * again. A tap on explore sends the enter request, and from then on two timers compete to close
 * the map.
 */
#include "features/key_games/mini_game/map/MiniGameProgressionPopup.h"

#include "core/ConstPlayerPrefs.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "features/key_games/mini_game/popups/MiniGamePopups.h"
#include "features/key_games/mini_game/popups/PrizeViews.h"
#include "screens/TimeIsUp.h"
#include "selling/purchase/IAPManager.h"
#include "shell/startup/GameManager.h"
#include "ui/AutoSpin.h"
#include "ui/PopupManager.h"
#include "ui/Utils.h"

namespace Features::MiniGame::Popups {

REGISTER_COMPONENT(MiniGameTutorialPopup);
REGISTER_COMPONENT(MiniGameProgressionPopup);

// The encounter follows the map at once. On a slow line the map doesn't stay for it.
constexpr double SecondsToOpen = 0.25, SecondsForEncounter = 1;

// The button is switched off first, so a second tap can't raise the event again. Listeners hear of
// the tap before the outro starts, and the pages are hidden 0.6 seconds later rather than
// destroyed.
void MiniGameTutorialPopup::OnStart() {
  acceptBtn->OnPress.Add(this, [this] {
    acceptBtn->SetInteractable(false);
    OnClickedAccept();
    Get<Animator>()->SetTrigger(END_TRIGGER);
    After(0.6, this, [this] { GetObject().SetActive(false); });
  });
}

// ---- Opening and closing

void MiniGameProgressionPopup::initPopup(const AnyData& data) {
  _miniGameCoreManager = MiniGameCoreManager::In(data);
  IsProgressionPopupOpen = true;
  try {
    SetUp();
  } catch (const std::exception& error) {
    // A map that throws halfway through SetUp is taken down instead of staying open half built.
    log::Error("Init MgProgressionPopup failed - {0}", ExceptionText(error));
    DestroyPopup();
  }
}

void MiniGameProgressionPopup::SetUp() {
  // A map that goes by itself gets no tutorial: the && then skips the manager's question.
  bool isTutorialDue = !GoesByItself(PopupData) && _miniGameCoreManager->ShouldShowMapTutorial();
  Listen();
  ShowTexts();
  SetPrizes();
  if (_miniGameCoreManager->IsNextRound()) _miniGameCoreManager->OpenRoundPopupAsChild("MgSecondRoundIntro_Popup");
  MiniGameCoreManager::PlayMiniGameSound(_backgroundMusic, GetObject());
  parent->SetActive(true);
  popupAnimator->SetTrigger(START);
  miniGameProgressionPartsControl->ShowWhereItWas(_miniGameCoreManager);
  // With the tutorial due, the rest of SetUp is skipped. OnTutorialAccepted later makes up for the
  // hand and the map update, once the map has moved into place.
  if (isTutorialDue) return ShowTutorial();
  CheckForAutoClose();
  mapAnimator->SetTrigger(FINAL_POS_IDLE);
  ShowHandOnce();
  UpdateMgProgressionMap();
}

void MiniGameProgressionPopup::Listen() {
  // The purchase manager may not exist yet, so the map also opens without it.
  if (GameManager::iAPManager) GameManager::iAPManager->onPurchaseCallback.Add(this, [this] { OnPurchaseCallback(); });
  _miniGameCoreManager->OnAnyHttpErrorEvent.Add(this, &MiniGameProgressionPopup::ClosePopup);
  OnEventEnd(this, {this, [this] { UIlogic::CloseAtTheEnd(*this); }});
  _miniGameCoreManager->OnKeysUpdatedEvent.Add(this, &MiniGameProgressionPopup::ShowTexts);
  miniGameProgressionPartsControl->OnPlayerMarkerReachedPos.Add(this, &MiniGameProgressionPopup::CheckIfInSaleStage);
  // The prompt's button and exploreBtn share one handler, so clickedExplore guards both of them
  // together.
  miniGameNextEncounterPopup->OnClickedBtn.Add(this, &MiniGameProgressionPopup::OnClickedExplore);
  infoBtn->OnPress.Add(this, &MiniGameProgressionPopup::OnClickedOpenInfo);
  closeBtn->OnPress.Add(this, &MiniGameProgressionPopup::ClosePopup);
  exploreBtn->OnPress.Add(this, &MiniGameProgressionPopup::OnClickedExplore);
}

void MiniGameProgressionPopup::ShowTexts() {
  mgCurrentRoundToggle->SetRoundState(_miniGameCoreManager->GetCurrentRound() + 1);
  keysAmountText->Set(_miniGameCoreManager->GetCurrentKeysTxt());
  partsFoundText->Set(_miniGameCoreManager->GetCurrentPartsTxt());
  grandPrizeText->Set(Format("{0:N0}", _miniGameCoreManager->GrandPrize));
  grandPrizeText->GetObject().SetActive(_miniGameCoreManager->GrandPrize > 0);
}

void MiniGameProgressionPopup::SetPrizes() {
  // Missing links cost the map its prizes and no more; SetUp carries on after the log line.
  if (!trToSpawnSecondPrizesAt || !miniGamePrizeItemPrefab)
    return log::Error("MgProgressionPopup - SetPrizes() - Cannot Set Prizes Fix Inspector Links");
  MiniGamePrizeItem::Fill(trToSpawnSecondPrizesAt, miniGamePrizeItemPrefab,
                          _miniGameCoreManager->GrandAvailablePrizesOnComplete);
}

void MiniGameProgressionPopup::OnClickedOpenInfo() {
  MiniGameInfoPopup::Open(miniGameInfoPopupPrefab, mgInfoPopupTransform);
}

void MiniGameProgressionPopup::OnClickedExplore() {
  // exchange gives back the old value: false on the first tap, true on later ones, which stop
  // here. Nothing sets the flag back, so one map sends one enter request.
  if (std::exchange(clickedExplore, true)) return;
  // The answer may come when the map is gone, so the callback holds the manager and a Ref to the
  // map instead of this. The encounter opens through the manager, and the map is touched only if
  // it still exists.
  auto open = [manager = _miniGameCoreManager, map = Ref<MiniGameProgressionPopup>(*this), wait = PlayerWaits()](bool) {
    if (!wait.IsOver()) manager->OpenEncounterPopup(SHOW_POPUP_STATE::ADD_AND_SHOW_NEXT, PopupOpener::Wait::AfterTap);
    if (map) After(SecondsToOpen, map, [map] { map->DestroyPopup(); });
  };
  _miniGameCoreManager->SendHttpPostMgEnterEncounter(open, false);
  // Closes the map even without an answer. An answer at 0.3 seconds destroys it at 0.55, before
  // this timer; with one at 3 seconds, the map has been closing since second 1.
  After(SecondsForEncounter, this, {this, &MiniGameProgressionPopup::ClosePopup});
}

void MiniGameProgressionPopup::ClosePopup() {
  DestroyAfterOutro(popupAnimator, "Popuptp_ScaleUp_Outro");
}

void MiniGameProgressionPopup::OnRemoved() {
  IsProgressionPopupOpen = false;
  // The answer is true whatever made the map go, so it tells that the map is over and not how.
  DialogResponse(true);
}

// ---- The first time

void MiniGameProgressionPopup::ShowHandOnce() {
  if (!_miniGameCoreManager->AdvancedToNextPage && _miniGameCoreManager->IsFirstTimeStageState() &&
      IsFirstTime(ConstPlayerPrefs::MINI_GAME_PROGRESSION_HAND_POINTER))
    handPointer->SetActive(true);
}

void MiniGameProgressionPopup::ShowTutorial() {
  // Noted when the tutorial is shown, not when it is accepted, so leaving it halfway counts as
  // well.
  Preferences::SetInt(ConstPlayerPrefs::MINI_GAME_PROGRESSION_MAP_TUTORIAL, 1);
  exploreBtn->GetObject().SetActive(false);
  miniGameTutorialParent->GetObject().SetActive(true);
  miniGameTutorialParent->BindData();
  miniGameTutorialParent->OnClickedAccept.Add(this, &MiniGameProgressionPopup::OnTutorialAccepted);
}

// The wait is as long as the clip that the trigger starts. The marker update and the explore
// button come after it, so neither gets in while the map still moves.
void MiniGameProgressionPopup::OnTutorialAccepted() {
  mapAnimator->SetTrigger(MAP);
  After(Utils::GetAnimationDuration(mapAnimator, "MapMovement_TutorialToFinalPosition"), this, [this] {
    UpdateMgProgressionMap();
    exploreBtn->GetObject().SetActive(true);
    ShowHandOnce();
  });
}

// ---- The marker

// The map moves on once no other pop-up hides it.
void MiniGameProgressionPopup::UpdateMgProgressionMap() {
  auto& onPopupDestroyed = PopupManager::Instance->OnPopupDestroyed;
  onPopupDestroyed.AddOnly(this, &MiniGameProgressionPopup::UpdateMgProgressionMap);
  // Each call drops the check still pending and starts a new one, so pop-ups closing at 0 and 0.05
  // seconds lead to one check at 0.15.
  _markerUpdate.Kill();
  _markerUpdate = After(0.1, this, [this] {
    // Any other pop-up on these two layers ends the check early. The subscription stays in that
    // case, so the next pop-up to close starts another check; it is removed just before the map
    // moves.
    for (auto layer : {PopupType::PopupCanvas, PopupType::Feature})
      for (auto& other : PopupManager::GetCanvas(layer)->Children())
        if (other->Get<PopupBase>() && other != Ref<Object>(GetObject())) return;
    PopupManager::Instance->OnPopupDestroyed.RemoveAllOf(this);
    UpdateMgProgressionPartsControl();
  });
}

void MiniGameProgressionPopup::UpdateMgProgressionPartsControl() {
  MiniGameCoreManager::PlayMiniGameSound(_mapMovementSound);
  miniGameProgressionPartsControl->UpdateSetup(_miniGameCoreManager);
}

void MiniGameProgressionPopup::CheckIfInSaleStage() {
  // Outside a sale stage the prompt follows the keys: with none left it is hidden.
  if (!_miniGameCoreManager->IsInPopupStage())
    return miniGameNextEncounterPopup->GetObject().SetActive(_miniGameCoreManager->HasKeys());
  exploreBtn->GetObject().Parent()->SetActive(false);
  // The bool is ignored: whatever the sale's outcome, OnSaleEnded updates the map for the stage
  // that follows.
  _miniGameCoreManager->PassSaleStage({this, [this](bool) { OnSaleEnded(); }});
}

}  // namespace Features::MiniGame::Popups

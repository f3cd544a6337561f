/*
 * Shows the mini-game's notices: round and event results, the won stage, the captain's choice, the
 * lack of coins and the info pages. Most take the manager from their data, close when one of its
 * requests fails, and play an outro for a fixed time before they are destroyed. MiniGameBasicPopup
 * holds the shared opening and closing, and its subclasses add their content after calling it.
 * Those that live inside another screen are hidden and shown again instead, through HideAfter. The
 * won stage and the captain's choice also send a request and go on when its answer arrives.
 */
#include "features/key_games/mini_game/popups/MiniGamePopups.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "features/key_games/mini_game/popups/PrizeViews.h"
#include "screens/ConnectionPopups.h"
#include "ui/Utils.h"

namespace Features::MiniGame::Popups {

REGISTER_COMPONENT(MiniGameBasicPopup);
REGISTER_COMPONENT(MiniGameCompletedRoundPopup);
REGISTER_COMPONENT(MiniGameCompletedEventPopup);
REGISTER_COMPONENT(MiniGameEncounterFirstTimePopup);
REGISTER_COMPONENT(MiniGameNextEncounterPopup);
REGISTER_COMPONENT(MiniGameAreYouSurePopup);
REGISTER_COMPONENT(MiniGameCompletedPopup);
REGISTER_COMPONENT(MiniGameSelectionPopup);
REGISTER_COMPONENT(MiniGameOutOfCoinsPopup);
REGISTER_COMPONENT(MiniGameInfoPopup);

// ---- The family

void MiniGameBasicPopup::initPopup(const AnyData& data) {
  // Both early exits leave _miniGameCoreManager empty. Subclasses test it after the base call to
  // learn whether there is anything to fill in.
  if (UIlogic::LacksMemoryFor(*this)) return;
  _miniGameCoreManager = MiniGameCoreManager::In(data);
  if (!_miniGameCoreManager) return DestroyPopup();
  // The method is virtual, so a failed request runs the subclass's version of the closing too.
  _miniGameCoreManager->OnAnyHttpErrorEvent.Add(this, &MiniGameBasicPopup::ClosePopupWithAnimation);
  closeBtn->OnPress.Add(this, &MiniGameBasicPopup::ClosePopupWithAnimation);
  animator->SetTrigger(START);

  int round = _miniGameCoreManager->GetCurrentRound();
  if (_mgCurrentRoundToggle) _mgCurrentRoundToggle->SetRoundState(round);
  if (!_popupText) return;
  constexpr std::string_view Placeholder = "{round}";
  std::string text = _popupText->Value();
  // Replaces every placeholder, and ends because digits can't form a new one. Rounds count from 0,
  // so round 2 turns "{round}" into "3". The 1LL makes the sum 64-bit, which keeps the largest int
  // from overflowing.
  for (size_t at; (at = text.find(Placeholder)) != std::string::npos;)
    text.replace(at, Placeholder.size(), std::to_string(round + 1LL));
  _popupText->Set(text);
}

// OnClickedBtn is raised at once, while the outro still plays; the pop-up itself goes half a
// second later.
void MiniGameBasicPopup::ClosePopupWithAnimation() {
  closeBtn->SetInteractable(false);
  animator->SetTrigger(END);
  OnClickedBtn();
  After(OutroSeconds, this, [this] { DestroyPopup(); });
}

// For a pop-up that will be shown again: the button is switched back on before hiding, or the next
// showing would start with a dead one. The callback runs last, when the object is already hidden.
void MiniGameBasicPopup::HideAfter(double seconds, Action<> then) {
  closeBtn->SetInteractable(false);
  animator->SetTrigger(END);
  After(seconds, this, [this, then] {
    closeBtn->SetInteractable(true);
    GetObject().SetActive(false);
    then();
  });
}

void MiniGameCompletedRoundPopup::initPopup(const AnyData& data) {
  MiniGameBasicPopup::initPopup(data);
  if (!_miniGameCoreManager) return;
  auto& state = _miniGameCoreManager->MiniGameStateData;
  // Without a state or rewards an empty record stands in, so the cell still shows its round.
  auto rewards = state && state->rewards ? *state->rewards : Data::Rewards{};
  _roundCell->InitRoundCell(_miniGameCoreManager->GetCurrentRound(), rewards.totalWin, rewards.availablePrizesData,
                            RoundStatus::Completed);
  // Once the event has no time left, this replaces the text that the base has just filled in.
  if (MillisecondsLeftOfEvent() <= 0) _popupText->Set("DONE");
}

// The last round's prize has no pop-up of its own.
void MiniGameCompletedEventPopup::initPopup(const AnyData& data) {
  MiniGameBasicPopup::initPopup(data);
  if (!_miniGameCoreManager) return;
  auto& state = _miniGameCoreManager->MiniGameStateData;
  // Without rewards the text is emptied, so the prefab's sample doesn't show, and the prize row is
  // left as it is.
  _prizeText->Set(state && state->rewards ? Format("{0:N0}", state->rewards->totalWin) : "");
  if (state && state->rewards) MiniGamePrizeItem::Fill(_prizes, _prizeItem, state->rewards->availablePrizesData, 2);
}

// The widget button goes as soon as the closing starts, not after the outro. This also happens
// when a failed request closes the pop-up.
void MiniGameCompletedEventPopup::ClosePopupWithAnimation() {
  MiniGameBasicPopup::ClosePopupWithAnimation();
  _miniGameCoreManager->RemoveWidgetButton();
}

// Runs at each showing, since the map switches the same object on and off.
void MiniGameNextEncounterPopup::OnEnabled() {
  animator->SetTrigger(START);
}

void MiniGameNextEncounterPopup::OnStart() {
  closeBtn->OnPress.Add(this, &MiniGameNextEncounterPopup::ClosePopupWithAnimation);
}

// Unlike the base, it raises OnClickedBtn after the outro. The map answers that event with
// OnClickedExplore, so closing this prompt enters the encounter.
void MiniGameNextEncounterPopup::ClosePopupWithAnimation() {
  HideAfter(Utils::GetAnimationDuration(animator, "Popuptp_ScaleUp_Outro"), [this] { OnClickedBtn(); });
}

void MiniGameAreYouSurePopup::OnEnabled() {
  animator->SetTrigger(START);
}

void MiniGameAreYouSurePopup::OnStart() {
  // Here closeBtn means leaving: the question is hidden first and then the encounter closes. The
  // other button just hides the question.
  closeBtn->OnPress.Add(this, [this] { HideAfter(OutroSeconds, [this] { miniGameEncounterPopup->ClosePopup(); }); });
  letsPlayBtn->OnPress.Add(this, [this] { HideAfter(OutroSeconds); });
}

// ---- A stage is won

void MiniGameCompletedPopup::initPopup(const AnyData& data) {
  _miniGameInitialListener = MiniGameCoreManager::In(data);
  if (!_miniGameInitialListener || !_miniGameInitialListener->UserStage()) {
    log::Error("MgCompletedPopup init is null");
    return DestroyPopup();
  }
  _miniGameInitialListener->OnAnyHttpErrorEvent.Add(this, &MiniGameCompletedPopup::ClosePopupWithAnimation);
  _totalWinAmount = _miniGameInitialListener->UserStage()->totalWin;
  coinsPrizeText->Set(Format("{0:N0}", _totalWinAmount));
  if (auto stage = _miniGameInitialListener->MiniGameStateData->stageData)
    MiniGamePrizeItem::Fill(trToSpawnPrizesAt, miniGamePrizeItemPrefab, stage->availablePrizesOnComplete, 2);
  _claimButton->OnPress.Add(this, &MiniGameCompletedPopup::OnClickedGreenBtn);
  popupAnimator->SetTrigger(START);
  MiniGameCoreManager::PlayMiniGameSound(_wonSound);
}

// Closing from outside counts as a claim. It does nothing while the button is off, which is so
// while the loot opens or a request is under way; otherwise it sends the request, even if the loot
// was never opened.
void MiniGameCompletedPopup::ClosePopup() {
  if (!_claimButton->IsInteractable()) return;
  _claimButton->SetInteractable(false);
  TrySendHttpAdvanceNextPage();
}

void MiniGameCompletedPopup::OnClickedGreenBtn() {
  _claimButton->SetInteractable(false);
  // The first tap finds false and opens the loot; the second finds true and sends the request. The
  // button is off in between, so a quick double tap can't skip the opening.
  std::exchange(_clickedOpenOnce, true) ? TrySendHttpAdvanceNextPage() : OpenLoot();
}

void MiniGameCompletedPopup::TrySendHttpAdvanceNextPage() {
  _miniGameInitialListener->SendHttpAdvanceToNextPage({this, &MiniGameCompletedPopup::OnAdvanceToNextPageResponse},
                                                      _totalWinAmount, coinsPrizeText->GetObject());
}

// The timers all start together: the coins count at 1.2 seconds, the label changes at 3, and the
// button works again at 3.6, when the new label has been readable for a while.
void MiniGameCompletedPopup::OpenLoot() {
  lootAnimator->SetTrigger(OPEN_LOOT);
  MiniGameCoreManager::PlayMiniGameSound(_reavelSound);
  After(1.2, this, [this] { Utils::TweenTextEffect(coinsPrizeText, _totalWinAmount); });
  After(3, this, [this] { _claimButton->GetInChildren<Text>()->Set("Collect"); });
  After(3.6, this, [this] { _claimButton->SetInteractable(true); });
}

void MiniGameCompletedPopup::OnAdvanceToNextPageResponse(bool isCollected) {
  // The opened flag stays true, so another tap sends the request again instead of replaying the
  // loot.
  if (!isCollected) return _claimButton->SetInteractable(true);
  // Must be set before the pop-up goes, because OnRemoved passes it on as the answer.
  _collectPrize = true;
  MiniGameCoreManager::PlayMiniGameSound(_collectSound);
  lootAnimator->SetTrigger(COLLECT);
  ClosePopupWithAnimation();
}

void MiniGameCompletedPopup::ClosePopupWithAnimation() {
  // With the handlers gone, taps during the 2.5 seconds of outro have no effect.
  _claimButton->OnPress.RemoveAll();
  popupAnimator->SetTrigger(END);
  After(2.5, this, [this] { DestroyPopup(); });
}

// ---- The captain

void MiniGameSelectionPopup::initPopup(const AnyData& data) {
  _miniGameInitialListener = MiniGameCoreManager::In(data);
  if (!_miniGameInitialListener) return DestroyPopup();
  _miniGameInitialListener->OnAnyHttpErrorEvent.Add(this, &MiniGameSelectionPopup::ClosePopup);
  firstCharBtn->OnPress.Add(this, [this] { Select(CAPTAIN_ANNA, FIRST_CHAR_TRIGGER); });
  secondCharBtn->OnPress.Add(this, [this] { Select(CAPTAIN_MARCO, SECOND_CHAR_TRIGGER); });
  mainPopupAnimator->SetTrigger(START);
}

void MiniGameSelectionPopup::Select(const char* captain, const char* trigger) {
  // Touches stay off from here on, as both answers end in ClosePopup. That keeps a second captain
  // from being chosen while the first request runs.
  popupCanvasGroup->takesTouches = false;
  auto onAnswer = [this, trigger](bool isChosen) {
    if (!isChosen) {
      log::Error("OnMiniGameSelectedChar - {0}", "the advance has failed");
      return ClosePopup();
    }
    selectionAnimator->SetTrigger(trigger);
    // Leaves 6 seconds for the chosen captain's animation; with the outro the pop-up goes 6.6
    // seconds after the answer.
    After(6, this, {this, &MiniGameSelectionPopup::ClosePopup});
  };
  _miniGameInitialListener->ChooseCaptain(captain, {this, onAnswer});
}

void MiniGameSelectionPopup::ClosePopup() {
  mainPopupAnimator->SetTrigger(END);
  After(0.6, this, [this] {
    DialogResponse(true);
    DestroyPopup();
  });
}

// ---- Notices

void MiniGameOutOfCoinsPopup::initPopup(const AnyData& data) {
  // The manager matters just for the sound; the notice opens without one as well.
  if (MiniGameCoreManager::In(data)) MiniGameCoreManager::PlayMiniGameSound(_introSound);
  popupAnimator->SetTrigger(START);
  acceptBtn->OnPress.Add(this, &MiniGameOutOfCoinsPopup::ClosePopup);
}

void MiniGameOutOfCoinsPopup::ClosePopup() {
  acceptBtn->SetInteractable(false);
  popupAnimator->SetTrigger(END);
  After(0.7, this, [this] { DestroyPopup(); });
}

void MiniGameInfoPopup::Open(const Ref<Object>& prefab, const Ref<Object>& over) {
  Object::Copy(prefab, over)->Get<MiniGameInfoPopup>()->BindData();
}

void MiniGameInfoPopup::OnStart() {
  // Without an animator the pages couldn't be shown properly, so the copy removes itself.
  if (infoAnimator) return infoAnimator->SetTrigger(START_TRIGGER);
  log::Error("MiniGameInfoPopup - The animator inside the info popup is null");
  GetObject().Destroy();
}

// The page check comes before the base handles the tap, so the animation depends on the page still
// shown. The way back works alike.
void MiniGameInfoPopup::OnClickNextScreen() {
  if (IsAbleToForNextScreen()) infoAnimator->SetTrigger(NEXT_TRIGGER);
  PageSwiperBase::OnClickNextScreen();
}

void MiniGameInfoPopup::OnClickPrevScreen() {
  if (IsAbleToForBackScreen()) infoAnimator->SetTrigger(BACK_TRIGGER);
  PageSwiperBase::OnClickPrevScreen();
}

void MiniGameInfoPopup::OnClickedClose() {
  infoAnimator->SetTrigger(END_TRIGGER);
  // The wait is read from the outro clip, so a longer clip needs no change here.
  After(Utils::GetAnimationDuration(infoAnimator, INFO_OUTRO_ANIMATION_NAME), this, [this] { GetObject().Destroy(); });
}

}  // namespace Features::MiniGame::Popups

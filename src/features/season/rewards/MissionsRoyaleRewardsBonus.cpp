/*
 * Shows the progress towards the next bonus chest, collects full chests from the server and holds
 * back their prize messages until the player has seen them. A press on collect clears
 * _finishedClaiming, so that CanHandle lets the messages in and Handle stores them. The server's
 * answer opens the claim pop-up. The claim button, a failed collect or the end of this object then
 * leads to PayWaitingPrizes, which hands the stored messages back and shuts CanHandle again.
 */
#include "features/season/rewards/MissionsRoyaleRewardsBonus.h"

#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "features/season/MissionsRoyalePopup.h"
#include "kit/Collect.h"
#include "network/httpAPICommand.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/inbox/Message.h"
#include "records/prizes/AvailablePrizes.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(MissionsRoyaleRewardsBonus);

void MissionsRoyaleRewardsBonus::OnStart() {
  _collectButton->OnPress.Add(this, &MissionsRoyaleRewardsBonus::OnCollectClicked);
  _claimButton->OnPress.Add(this, &MissionsRoyaleRewardsBonus::OnClaimClicked);
  PrizeMessageService::Instance().SubscribeForMessages(this);
}

// The next season may begin while the claim pop-up covers the whole season.
void MissionsRoyaleRewardsBonus::OnDestroyed() {
  if (!World::IsRunning()) return;
  PayWaitingPrizes();
  // ShowClaimPopup may have moved the pop-up below the season's object, so it would not go away
  // together with this one.
  if (_claimPopupAnimator) _claimPopupAnimator->GetObject().Destroy();
}

void MissionsRoyaleRewardsBonus::SetBonus(const objectLogic::InfiVoraPassRewards& rewards) {
  _fillImage->SetFill(static_cast<float>(rewards.percentInCurrentRepetition) / 100);
  _progressionText->Set(Format("{0} / {1}", rewards.pointsInCurrentRepetition, rewards.maxPointsInRepetition));
  _bonusAmountText->Set(Format("x{0:N0}", rewards.availableRewardsToCollect));
  SeasonPrizes::FillIn(_mainText, "{count}", std::to_string(rewards.maxPointsInRepetition));
  _collectContainer->SetActive(rewards.availableRewardsToCollect > 0);
}

void MissionsRoyaleRewardsBonus::OnCollectClicked() {
  OnPickUpClaimedEvent(true);
  // Has to happen before the request: after an earlier claim the flag is still true, and CanHandle
  // would turn away the prizes of this collect.
  _finishedClaiming = false;
  _collectButton->SetInteractable(false);
  Collect<objectLogic::MissionsRoyaleBonusTierData>(
      {.endpoint = httpAPICommand::COLLECT_SEASON_INFI_REWARD,
       .onCollected = {this, &MissionsRoyaleRewardsBonus::ShowClaimPopup},
       .ifClosed = [] { MissionsRoyaleListener::Instance->RequestUpdatedData(); },
       .onFailed = {this, &MissionsRoyaleRewardsBonus::OnCollectFailed}});
}

// Only the answer may be lost. Then the prizes are paid without their pop-up.
void MissionsRoyaleRewardsBonus::OnCollectFailed() {
  _collectButton->SetInteractable(true);
  PayWaitingPrizes();
  MissionsRoyaleListener::Instance->SeeWhetherRefused([](auto& state) {
    return state.infiVoraPassRewards && state.infiVoraPassRewards->availableRewardsToCollect > 0;
  });
}

void MissionsRoyaleRewardsBonus::ShowClaimPopup(std::shared_ptr<objectLogic::MissionsRoyaleBonusTierData> answer) {
  SetButtonsInteractable({_collectButton, _claimButton}, true);
  Object& claimPopup = _claimPopupAnimator->GetObject();
  if (auto season = GetInParents<MissionsRoyalePopup>()) claimPopup.SetParent(season->GetObject(), Keep::LocalPlace);
  claimPopup.SetActive(true);
  _claimPopupAnimator->SetTrigger(START);
  if (PresentAnimationSound) Utils::PlaySound("SeasonPresent", {}, PresentAnimationSound);

  // These messages only fill the row of the pop-up. What gets paid are the ones that Handle has
  // stored.
  AvailablePrizesUtils::Prizes prizes;
  for (auto& message : answer->rewardMessages)
    if (message) prizes.push_back(AvailablePrizesUtils::ConvertMessageToAvailablePrizesData(message));
  SeasonPrizes::ShowRow(SeasonPrizes::DisplayOf(prizes), _rewardPrefab, _rewardsContainer);
  if (answer->season && answer->season->infiVoraPassRewards) SetBonus(*answer->season->infiVoraPassRewards);
}

void MissionsRoyaleRewardsBonus::OnClaimClicked() {
  // Stays off until the next ShowClaimPopup, so a second press can't start the leaving again.
  _claimButton->SetInteractable(false);
  PayWaitingPrizes();
  _claimPopupAnimator->SetTrigger(END);
  After(Utils::GetAnimationDuration(_claimPopupAnimator, "Leave"), this,
        [this] { _claimPopupAnimator->GetObject().SetActive(false); });
}

void MissionsRoyaleRewardsBonus::PayWaitingPrizes() {
  _finishedClaiming = true;
  // The exchange empties _messages before the first one is handed back. A later call, such as
  // OnDestroyed after a claim, finds nothing and pays nothing twice.
  for (auto& message : std::exchange(_messages, {}))
    SeasonPrizes::HandBack(message, _claimButton ? Ref<Object>(_claimButton->GetObject()) : nullptr);
}

bool MissionsRoyaleRewardsBonus::CanHandle(const PrizeMessage& message) {
  return message->couponSource == "season_infi_reward" && !_finishedClaiming;
}

void MissionsRoyaleRewardsBonus::Handle(const PrizeMessage& message) {
  // A scratch card message with a total is settled at once. It carries the new total, not a
  // difference, so the value is set and the message does not wait.
  if (message->giftType == AvailablePrizes::SCRATCHCARD && message->totalScratchCardsWithMsgGift)
    return GameState::user->SetScratchCard(*message->totalScratchCardsWithMsgGift);
  _messages.push_back(message);
}

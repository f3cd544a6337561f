/*
 * Shows the player's final rank and prize, and collects the prize when the close button is
 * pressed. The press sends the season's counter and group and starts the outro without waiting for
 * the answer. The answer goes to a free function that gets only the button's object, so it doesn't
 * need the pop-up to be there still.
 */
#include "features/season/MissionsRoyaleSeasonEndedPopup.h"

#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "kit/Collect.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "player/balance/PrizeMessageService.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "records/GameState.h"
#include "records/User.h"

using objectLogic::SeasonScoreResponse;

REGISTER_COMPONENT(MissionsRoyaleSeasonEndedPopup);

namespace {

void OnSeasonScoreResponse(const SeasonScoreResponse& answer, const Ref<Object>& from) {
  auto pay = New<SetVoraCoinsCommand>();
  // Coins fly only for a win above 0, but the new balance is set either way.
  if (answer.totalWin > 0) pay->WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(from));
  pay->WithVoraCoinsStr(answer.voraCoinsStr).WithTotalVoraCoins(answer.voraCoins).Execute();
  PrizeMessageService::Instance().HandlePrizeMessages(answer.messageResult, from);
}

}  // namespace

void MissionsRoyaleSeasonEndedPopup::initPopup(const AnyData& data) {
  auto score = data.As<objectLogic::SeasonScore>();
  if (!score) return DestroyPopup();
  _closeButton->OnPress.Add(this, [this, score] { CollectAndClose(*score); });
  SeasonPrizes::FillIn(_nameText, "{name}", GameState::user->fname);
  SeasonPrizes::FillIn(_rankText, "{rank}", std::to_string(score->playerRank));
  _prizeAmountText->Set(ToText(score->totalWin, "N0"));
  SetRewards(score->availablePrizesData);
  _popupAnimator->SetTrigger(START);
}

void MissionsRoyaleSeasonEndedPopup::SetRewards(AvailablePrizesUtils::Prizes prizes) {
  _extraRewardsObject->SetActive(!prizes.empty());
  // Works on the method's own copy, so the score keeps its order: prizes A, B, C are handed on as
  // C, B, A.
  std::reverse(prizes.begin(), prizes.end());
  SeasonPrizes::ShowPictures(prizes, _rewardPrefab, _prizesContainer, 0.7f);
}

void MissionsRoyaleSeasonEndedPopup::CollectAndClose(const objectLogic::SeasonScore& score) {
  // Keeps a second press during the outro from sending the request again.
  _closeButton->SetInteractable(false);
  auto body = std::make_shared<objectLogic::SeasonScoreRequest>();
  body->seasonCounter = score.seasonCounter;
  body->seasonGroupId = score.seasonGroupId;
  NobodyWaits unseen;  // it closes at once, and another screen follows
  Collect<SeasonScoreResponse>(
      {.endpoint = httpAPICommand::COLLECT_SEASON_RANKING_REWARDS,
       .body = body,
       .untilPaid = true,
       .pay = [from = Ref<Object>(_closeButton->GetObject())](auto answer) { OnSeasonScoreResponse(*answer, from); }});
  DestroyAfterOutro(_popupAnimator, "Popup_ScaleUpWithRotation_Outro");
}

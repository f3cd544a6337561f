#include "features/season/MissionsRoyaleSeasonEndedPopup.h"

#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "kit/AskUntilAnswered.h"
#include "kit/Collect.h"
#include "network/httpAPICommand.h"
#include "player/balance/PrizeMessageService.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "records/GameState.h"
#include "records/User.h"

using objectLogic::SeasonScoreResponse;

REGISTER_COMPONENT(MissionsRoyaleSeasonEndedPopup);

namespace {

constexpr const char* Endpoint = httpAPICommand::COLLECT_SEASON_RANKING_REWARDS;

void OnSeasonScoreResponse(const SeasonScoreResponse& answer, const Ref<Object>& from) {
  auto pay = New<SetVoraCoinsCommand>();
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
  std::reverse(prizes.begin(), prizes.end());
  SeasonPrizes::ShowPictures(prizes, _rewardPrefab, _prizesContainer, 0.7f);
}

// The next season's result may be collected before this one is answered.
void MissionsRoyaleSeasonEndedPopup::CollectAndClose(const objectLogic::SeasonScore& score) {
  _closeButton->SetInteractable(false);
  auto body = std::make_shared<objectLogic::SeasonScoreRequest>();
  body->seasonCounter = score.seasonCounter;
  body->seasonGroupId = score.seasonGroupId;
  AskUntilAnswered([body, from = Ref<Object>(_closeButton->GetObject())](Action<> onFailed) {
    HttpProvider::PostData<SeasonScoreResponse>(Endpoint, body, http::requestType::Cached, true)
        ->onResult([=](auto answer, auto error) {
          if (IsGoodAnswer(Endpoint, answer.get(), error.get())) return OnSeasonScoreResponse(*answer, from);
          if (error) onFailed();
        })
        ->Send();
  });
  DestroyAfterOutro(_popupAnimator, "Popup_ScaleUpWithRotation_Outro");
}

/*
 * Presents the outcome of a finished league and collects its reward, for either protocol. The type
 * of the pop-up's data picks a ShowResult overload, which fills the texts and prizes and stores
 * the id and protocol that Collect needs later. Collect then asks the matching endpoint; once
 * paid, the pop-up waits for the coins to fly and closes, while a failure closes it without that
 * delay.
 */
#include "features/league/LeagueOfStarsResultsPopup.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/league/LeagueOfStarsService.h"
#include "features/league/LeagueRows.h"
#include "kit/OnePress.h"
#include "network/httpAPICommand.h"
#include "player/balance/CollectCoins.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "player/prizes/PrizeCell.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/league/LeagueRecords.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/sales/PrizePopups.h"
#include "ui/AutoSpin.h"

REGISTER_COMPONENT(LeagueOfStarsResultsPopup);

namespace {

constexpr double CoinFlightSeconds = 2;

// Pays out the coin rewards of a new-protocol answer; null rewards and other gift types are
// skipped. The new total comes from the converted prize, but the coin text from the raw reward.
void PayRewards(const objectLogic::LeagueOfStarsRewardsResponse& answer, const Ref<Object>& from) {
  for (auto& reward : answer.rewards) {
    auto prize = reward ? AvailablePrizesUtils::ConvertMessageToAvailablePrizesData(reward) : nullptr;
    if (!prize || prize->giftType != AvailablePrizes::COINSMULTI) continue;
    New<SetVoraCoinsCommand>()
        ->WithVoraCoinsStr(reward->voraCoinsStr)
        .WithTotalVoraCoins(prize->totalVoraCoins)
        .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(from))
        .Execute();
  }
}

}  // namespace

void LeagueOfStarsResultsPopup::initPopup(const AnyData& data) {
  try {
    Background background{.complaint = "LeagueOfStarsResultsPopup: Couldn't download background image!!!"};
    // The new protocol's result sets no background address, so Show brings the pop-up in at once
    // with the template's own picture.
    if (auto ranking = data.As<objectLogic::LeagueOfStarsRanking>()) {
      ShowResult(*ranking);
    } else if (auto score = data.As<objectLogic::leagueScoreData>()) {
      ShowResult(*score);
      if (auto& design = LeagueOfStarsService::Instance().GetLeagueDesign()) background.url = design->resultsPopupURL;
    }
    // Comes after the texts and prizes are filled, since without an address the intro starts
    // within this call.
    Show(_popupAnimator, _backgroundImage, background);
    OnOnePress(_confirmButton, this, {this, &LeagueOfStarsResultsPopup::Collect});
    LeaveByItself(*this, {this, &LeagueOfStarsResultsPopup::Collect});
  } catch (const std::exception& failure) {
    log::Error("{0}: Error opening popup, ex -> {1}", ClassName(*this), failure.what());
    ClosePopup();
  }
}

void LeagueOfStarsResultsPopup::ShowResult(const objectLogic::LeagueOfStarsRanking& result) {
  // The id is a number here but text in the old protocol; as text, both fit the same request body.
  _uniqID = std::to_string(result.uniqID);
  ShowStanding(result.rank);
  bool hasCoins = false;
  for (auto& prize : result.availablePrizes) {
    // Only the first coin prize goes to the big text. With coins, a gift and coins again, exchange
    // returns false for the first and true for the last, so the gift and the second coins become
    // cells.
    if (prize->giftType == AvailablePrizes::COINSMULTI && !std::exchange(hasCoins, true))
      Utils::TweenTextEffect(_coinsAmountText, prize->voraCoins);
    else
      AddPrize(prize);
  }
}

void LeagueOfStarsResultsPopup::ShowResult(const objectLogic::leagueScoreData& result) {
  _uniqID = result.uniqID;
  _isOfOldProtocol = true;
  ShowStanding(result.rank);
  Utils::TweenTextEffect(_coinsAmountText, result.totalWin);
  auto pictures = PicturesOfLeaguePrizes(result.availablePrizes);
  // Runs over the places, not the pictures: with three places and two pictures the third place is
  // hidden, and pictures beyond the last place are not shown.
  for (size_t i = 0; i < _availablePrizesImages.size(); ++i) {
    _availablePrizesImages[i]->GetObject().SetActive(i < pictures.size());
    if (i < pictures.size()) _availablePrizesImages[i]->SetSprite(pictures[i]);
  }
}

void LeagueOfStarsResultsPopup::ShowStanding(int rank) {
  FillLeagueText(_playerNameText, "{NAME}", GameState::user->fname);
  FillLeagueText(_playerRankText, "{RANK}", std::to_string(rank));
}

void LeagueOfStarsResultsPopup::AddPrize(const AvailablePrizesUtils::Prize& prize) {
  Object::Copy(_prizePREFAB, _prizesContainer)->Get<PrizeCell>()->Show(prize);
}

// ---- Collecting

// A result goes back by the road on which it came: only that one knows its id.
void LeagueOfStarsResultsPopup::Collect() {
  if (_isOfOldProtocol) return Ask(httpAPICommand::COLLECT_LEAGUE_SCORE, &PayWin);
  Ask(httpAPICommand::COLLECT_LEAGUE_OF_STARS_SCORE, &PayRewards);
}

// Answer is deduced from the pay function, so the endpoint and that function must belong together.
// The leading :: below is needed because the member Collect hides the free function of that name.
template <class Answer>
void LeagueOfStarsResultsPopup::Ask(const char* endpoint, void (*pay)(const Answer&, const Ref<Object>&)) {
  ::Collect<Answer>({.endpoint = endpoint,
                     .body = std::make_shared<objectLogic::UniqueIdData>(_uniqID),
                     .buttons = {_confirmButton},
                     .untilPaid = true,
                     .pay = [pay, from = Ref(&_coinsAmountText->GetObject())](auto answer) { pay(*answer, from); },
                     .onCollected = {this, [this](auto) { After(CoinFlightSeconds, this, [this] { ClosePopup(); }); }},
                     .onFailed = {this, &LeagueOfStarsResultsPopup::ClosePopup},
                     .failureTexts = {.transport = "Error -> ", .refused = "Error -> "}});
}

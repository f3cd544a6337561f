/*
 * Registers the spin records and turns a spin's answer into money: the balance to show, the
 * separate wins and the bet paid. CoinsOf takes jackpots and a new level's bonus apart from the
 * spin's own win, and VipPointsOf adds the points. Both work from the answer, but the level bonus
 * also depends on the player held in GameState at that moment. Steps of a re-spin bonus are
 * wrapped as spins without a balance.
 */
#include "records/slots/SpinRecords.h"

#include "records/GameState.h"
#include "records/Money.h"
#include "records/User.h"
#include "records/clubs/Club.h"
#include "records/player/LevelRecords.h"
#include "records/slots/BonusGameRecords.h"
#include "records/slots/JackpotRecords.h"

namespace objectLogic {

REGISTER_RECORD(SpinRequest);
REGISTER_RECORD(UserLevel);
REGISTER_RECORD(TierInfo);
REGISTER_RECORD(ScoreResult);
REGISTER_RECORD(SlotHuntSpinData);
REGISTER_RECORD(SpinBalances);
REGISTER_RECORD(SpinSpecialties);
REGISTER_RECORD(SpinResponse);

namespace {

// Has to run before the player in GameState takes on the new level, since an equal level number
// gives 0, as does a missing score or player.
Decimal BonusOfNewLevel(const ScoreResult* score) {
  auto& player = GameState::user;
  bool isNew =
      score && score->levelInfo && player && player->level && player->level->levelNumber < score->levelInfo->levelNum;
  return isNew ? score->levelInfo->levelUpBonus : 0;
}

// Such a gem is part of the win.
bool HasGemJackpot(const SpinResponse& spin) {
  auto hasOne = [](auto& gems) { return std::ranges::any_of(gems, &ExtendedWinTable::isJackpotWin); };
  return hasOne(spin.winTableWithoutBonus) || (spin.hotZoneData && hasOne(spin.hotZoneData->redHotZoneDataArray));
}

// The number of the answer lacks what the pop-ups of a jackpot and of a new level add to it.
Money CoinsOf(const SpinResponse& spin, const SpinRequest* question) {
  auto* score = spin.scoreResult.Get();
  auto& classic = spin.personalJackpotClassicWin;
  // The clamp keeps the double inside the range of int64_t, where the cast is defined, and turns a
  // negative win into 0.
  Decimal jackpots = classic ? static_cast<std::int64_t>(std::clamp(classic->totalWin, 0.0, 9e18)) : 0;
  if (spin.isJackpotWin) jackpots += spin.jackpotWinAmount;
  Decimal level = BonusOfNewLevel(score);
  bool hasLevelsPopup = score && score->isShowLevelUpPopup;

  bool hasClubPaid = score && score->club && score->club->totalWinAfterUpgradeClub > 0 && score->iCurrMoney > 0;
  auto total = hasClubPaid ? Balance::Of(score->iCurrMoney, score->voraCoinsStr)
                           : Balance::Of(spin.iMoneyCurrent, spin.voraCoinsStr);
  // Comes before the fallback below, or a re-spin step would replace the balance with an empty
  // one.
  if (!total && spin.iMoneyCurrent < 0) return {};
  if (!total) total = Balance();
  if (total->text.empty()) total->coins += jackpots + (hasLevelsPopup ? level : 0);

  const bool isFree = question && question->isFreeSpins;  // these tell their sum at their end
  auto beforeWin = Balance::Of(spin.iMoneyBeforeWin, spin.iMoneyBeforeWinStr);
  // Without texts, 900 before, 1000 after and a jackpot of 50 give a total of 1050 and a win of
  // 1050 - 900 - 50 = 100. A level bonus without a pop-up was not added above, yet is subtracted
  // here, because the balance already holds it.
  Decimal win = beforeWin ? total->coins - beforeWin->coins - jackpots - level : Decimal(spin.totalWin);
  Money money{.total = total,
              .won = {std::max(win, Decimal())},
              .isOfMachine = true,
              // Whoever leaves too early is told later.
              .isOfBonus = jackpots > 0 || spin.isBigWin || (!isFree && HasGemJackpot(spin)),
              .tse = spin.tse};
  // An index into won, where 0 is the spin's own win, so it must match the order of the inserts
  // below.
  if (level > 0) money.levelAt = hasLevelsPopup ? 2 : 1;
  if (hasLevelsPopup)
    money.won.insert(money.won.end(), {jackpots, level});
  else
    money.won.insert(money.won.end(), {level, jackpots});
  if (question && !isFree) money.paid = std::int64_t(question->totalPay);
  return money;
}

}  // namespace

static std::vector<Counted> VipPointsOf(const SpinResponse& spin) {
  auto level = spin.scoreResult ? spin.scoreResult->userLevel : nullptr;
  return level && level->vipPoints > 0 ? std::vector<Counted>{{Stock::VipPoints, level->vipPoints}}
                                       : std::vector<Counted>();
}
// The cast gives null for a question of another type, and CoinsOf then leaves the bet unset.
REGISTER_MONEY(SpinResponse, CoinsOf(it, dynamic_cast<const SpinRequest*>(question)).With(VipPointsOf(it)));

SpinRequest::SpinRequest(int gameId, int lines, double bet, bool isFreeSpins, bool isTutorial,
                         std::string slotsFeatureKey, bool isUnderwaterSpin, bool isSpinRedesign)
    : lastLine(lines),
      totalPay(bet),
      gameId(gameId),
      isTutorial(isTutorial),
      isFreeSpins(isFreeSpins),
      slotsFeatureKey(std::move(slotsFeatureKey)),
      isSpinRedesign(isSpinRedesign),
      isUnderwaterSpin(isUnderwaterSpin) {
  if (const auto& player = GameState::user; player && player->club) userClub = player->club->id;
}

std::shared_ptr<SpinResponse> SpinResponse::OfReSpin(Shared<SlotsBonusGameSelectionResponse> step) {
  auto spin = std::make_shared<SpinResponse>();
  spin->reSpinBonusGame = step;
  spin->finalSymbol = step->_aFinalSymbolCombo.empty() ? step->finalSymbol : GridOf(step->_aFinalSymbolCombo);
  spin->winningLine = step->_aWinningLine;
  spin->respinCoinsMultipleArray = step->respinCoinsMultipleArray;
  spin->personalJackpot = step->resetJackpot;
  spin->randomWildsReels = -1;
  // The default 0 would read as a bet that was not covered.
  spin->iMoneyBeforeWin = spin->iMoneyCurrent = -1;
  return spin;
}

}  // namespace objectLogic

#include "records/slots/SpinRecords.h"

#include "records/GameState.h"
#include "records/User.h"
#include "records/slots/BonusGameRecords.h"

namespace objectLogic {

REGISTER_RECORD(SpinRequest);
REGISTER_RECORD(UserLevel);
REGISTER_RECORD(TierInfo);
REGISTER_RECORD(ScoreResult);
REGISTER_RECORD(SlotHuntSpinData);
REGISTER_RECORD(SpinBalances);
REGISTER_RECORD(SpinSpecialties);
REGISTER_RECORD(SpinResponse);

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
  spin->randomWildsReels = -1;
  spin->iMoneyBeforeWin = spin->iMoneyCurrent = -1;
  return spin;
}

}  // namespace objectLogic

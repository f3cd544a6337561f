#include "slots/engine/SpinLevel.h"

#include "player/adverts/VoraAdsService.h"
#include "player/balance/LevelBonus.h"
#include "player/balance/header.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/player/LevelRecords.h"
#include "records/slots/SpinRecords.h"

namespace SpinLevel {

std::int64_t BonusOfPopup(const objectLogic::SpinResponse& answer) {
  auto& score = answer.scoreResult;
  return score && score->isShowLevelUpPopup && score->levelInfo ? score->levelInfo->levelUpBonus : 0;
}

void NoteBonus(const objectLogic::SpinResponse& answer) {
  if (answer.iMoneyCurrent < 0) return;  // it names no balance
  auto reached = answer.scoreResult ? answer.scoreResult->levelInfo : nullptr;
  auto& level = GameState::user->level;
  if (reached && level && level->levelNumber < reached->levelNum && answer.voraCoinsStr.empty())
    LevelBonus::Owe(reached->levelUpBonus, answer.iMoneyCurrent + BonusOfPopup(answer));
  else
    LevelBonus::Forget();  // this answer's balance has an earlier level's
}

void Take(const objectLogic::SpinResponse& answer, const Action<>& celebrateNewLevel) {
  auto score = answer.scoreResult;
  if (!score || !header::instance) return;
  auto& user = *GameState::user;
  if (score->userLevel) {
    header::instance->UpdateLevel(score->userLevel);
    user.updateExperiencePoints(score->userLevel->experiencePoints);
  }
  if (!score->levelInfo) return;
  if (user.level && user.level->levelNumber < score->levelInfo->levelNum) celebrateNewLevel();
  user.setNewLevelInfo(score->levelInfo);
  VoraAdsService::Instance().CheckForLevelUpAd();
}

void TakeWithoutMachine(const objectLogic::SpinResponse& answer) {
  Take(answer, [] { header::instance->ShowLevelUp(true); });
}

}  // namespace SpinLevel

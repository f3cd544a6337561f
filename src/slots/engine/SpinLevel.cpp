/*
 * Carries the experience and level of a spin's answer over to the header and the user's record.
 * Take does this for every caller and leaves the celebration of a new level to the function it is
 * given; TakeWithoutMachine supplies one itself, then passes on unlocked features and raises its
 * event.
 */
#include "slots/engine/SpinLevel.h"

#include "player/adverts/VoraAdsService.h"
#include "player/balance/header.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/player/LevelRecords.h"
#include "records/slots/SpinRecords.h"
#include "ui/UIRestrictionsEvents.h"

namespace SpinLevel {

void TellOfUnlockedFeatures(const objectLogic::SpinResponse& answer) {
  if (auto& score = answer.scoreResult; score && !score->unlockedRestrictions.empty())
    UIRestrictionsEvents::OnFeaturesReached(score->unlockedRestrictions);
}

void Take(const objectLogic::SpinResponse& answer, const Action<>& celebrateNewLevel) {
  static std::int64_t latest = 0;
  std::int64_t asked = answer.answerOrder.asked;
  // With 50 as the latest, an answer asked at 40 is dropped and another one at 50 still counts. An
  // answer whose asked is 0 or less is never held to be old.
  bool isOld = asked > 0 && asked < latest;  // a spin that was left may be answered after newer ones
  auto score = answer.scoreResult;
  if (!score || !header::instance || isOld) return;
  latest = std::max(latest, asked);
  auto& user = *GameState::user;
  if (score->userLevel) {
    header::instance->UpdateLevel(score->userLevel);
    user.updateExperiencePoints(score->userLevel->experiencePoints);
  }
  if (!score->levelInfo) return;
  // Compared before setNewLevelInfo, which would otherwise hide the difference.
  bool isNew = user.level && user.level->levelNumber < score->levelInfo->levelNum;
  user.setNewLevelInfo(score->levelInfo);  // first: who hears of a new level reads it there
  if (isNew) celebrateNewLevel();
  VoraAdsService::Instance().CheckForLevelUpAd();
}

void TakeWithoutMachine(const objectLogic::SpinResponse& answer) {
  Take(answer, [] { header::instance->ShowLevelUp(false); });
  TellOfUnlockedFeatures(answer);
  OnTakenWithoutMachine(answer);
}

}  // namespace SpinLevel

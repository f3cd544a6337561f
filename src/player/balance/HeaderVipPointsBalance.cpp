#include "player/balance/HeaderVipPointsBalance.h"

#include "core/NumberText.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "records/GameState.h"
#include "records/User.h"

namespace UIlogic {

REGISTER_COMPONENT(HeaderVipPointsBalance);

void HeaderVipPointsBalance::SetVipPointsTotalAmount(std::int64_t total) {
  _vipPointsAmountLabel->Set(ToText(total, "N0"));
}

void HeaderVipPointsBalance::TakeTotal(std::int64_t total) {
  auto& user = GameState::user;
  if (user && user->level && total > 0 && total != user->level->vipPoints) AddToPlayer(total - user->level->vipPoints);
}

void HeaderVipPointsBalance::PlayVipPointsAddedAnim(std::int64_t added) {
  After(1, this, [this, added] { AddToPlayer(added); });
  _animator->SetTrigger(StartTrigger);
  _vipPointsAddedLabel->Set(Utils::ToNumberFormatted(added, 2));
}

void HeaderVipPointsBalance::AddToPlayer(std::int64_t added) {
  if (!GameState::user || !GameState::user->level) return;
  auto& points = GameState::user->level->vipPoints;
  auto before = std::exchange(points, points + added);
  _countUp.Kill();
  _countUp = Tween::Number(this, before, points, 2, [this](std::int64_t shown) { SetVipPointsTotalAmount(shown); });
}

}  // namespace UIlogic

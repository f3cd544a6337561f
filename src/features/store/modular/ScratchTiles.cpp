#include "features/store/modular/ScratchTiles.h"

#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "player/prizes/PrizeCell.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(PrizeTileContainer);
REGISTER_COMPONENT(SpriteScratchEffect);

namespace {
constexpr const char* AT_SCRATCH = "Scratch";
constexpr const char* SCRATCH_ANIMATION_NAME = "StoreBonusScratchCard_ScratchAnimtor_Scratch";
}  // namespace

void PrizeTileContainer::SetPrize(const AvailablePrizesUtils::Prizes& prizes, bool isScratchable) {
  Write(prizes);
  animator->GetObject().SetActive(prizes.empty());
  animator->SetTrigger(isScratchable ? "Ready" : "Locked");
}

void PrizeTileContainer::SetSelected(bool isSelected, const AvailablePrizesUtils::Prizes& nextPrize) {
  animator->ResetAllTriggers();
  animator->SetTrigger(isSelected ? "Chosen" : "Locked");
  if (isSelected) Write(nextPrize);
}

void PrizeTileContainer::Write(const AvailablePrizesUtils::Prizes& prizes) {
  _coinRewardText->Set(prizes.empty() ? "" : PrizeCell::AmountOf(prizes.front()));
  _picture->SetSprite(prizes.empty() ? nullptr : AvailablePrizesUtils::GetAvailablePrizeSprite(prizes.front()));
}

void SpriteScratchEffect::ResetLock() {
  _locked = true;
  _isAutoScratching = false;
  fingerId.reset();
  _autoScratch.Kill();
  _fade.Kill();
  targetScratchCover->SetAlpha(1);
  targetScratchCover->Get<ScratchMask>()->Reset();
}

// A tap, since a finger that only scrolls the store means no choice.
void SpriteScratchEffect::OnTap(const Touch&) {
  if (_locked) selected();
}

void SpriteScratchEffect::OnTouchDown(const Touch& touch) {
  if (_locked || _isAutoScratching || fingerId) return;
  _autoScratch.Kill();
  fingerId = touch.finger;
  _brush.reset();
  inProgress(true);
}

void SpriteScratchEffect::OnFrame() {
  if (_isAutoScratching) return RubTo(scratchObject->GetPlace().WorldPosition());
  if (fingerId) FollowFinger();
}

void SpriteScratchEffect::FollowFinger() {
  auto& fingers = Input::Fingers();
  auto finger = std::ranges::find_if(fingers, [this](auto& each) { return each.touch.finger == *fingerId; });
  if (finger != fingers.end() && finger->phase != TouchPhase::Ended && finger->phase != TouchPhase::Cancelled) {
    RubTo(finger->touch.world);
    if (targetScratchCover->Get<ScratchMask>()->ClearedShare() >= _scratchPercentThreshold) CompleteScratch();
    return;
  }
  fingerId.reset();
  inProgress(false);
  _autoScratch = After(_autoScratchDelay, this, {this, &SpriteScratchEffect::AutoScratch});
}

void SpriteScratchEffect::RubTo(Vec2 world) {
  Vec2 point = targetScratchCover->GetPlace().WorldToLocal(world);
  targetScratchCover->Get<ScratchMask>()->Stroke(_brush.value_or(point), point, _brushSize);
  _brush = point;
}

void SpriteScratchEffect::AutoScratch() {
  if (_locked || std::exchange(_isAutoScratching, true)) return;
  inProgress(true);
  _autoScratch.Kill();
  _brush.reset();
  scratchObject->SetTrigger(AT_SCRATCH);
  _autoScratch = After(Utils::GetAnimationDuration(scratchObject, SCRATCH_ANIMATION_NAME), this,
                       {this, &SpriteScratchEffect::CompleteScratch});
}

void SpriteScratchEffect::CompleteScratch() {
  _locked = true;
  _isAutoScratching = false;
  fingerId.reset();
  _fade = Tween::Fade(targetScratchCover, 0, 1);
  completed();
}

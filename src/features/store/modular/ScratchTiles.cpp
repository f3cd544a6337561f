/*
 * Runs one scratchable tile: it shows the prize and turns touches into a choice and then into
 * rubbing. After ResetLock a touch can only choose the tile, which fires selected; once the owner
 * answers with SetSelectedTile, the next touch rubs. The late frame follows the finger or the
 * animated brush, and CompleteScratch locks the tile again before it fires completed.
 */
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

const Input::Finger* Find(int finger) {
  auto& fingers = Input::Fingers();
  auto found = std::ranges::find_if(fingers, [finger](auto& each) { return each.touch.finger == finger; });
  return found == fingers.end() ? nullptr : &*found;
}

bool IsDown(const Input::Finger* finger) {
  return finger && finger->phase != TouchPhase::Ended && finger->phase != TouchPhase::Cancelled;
}

}  // namespace

// An empty list stands for a tile that is still covered, so the cover's object is on just then.
void PrizeTileContainer::SetPrize(const AvailablePrizesUtils::Prizes& prizes, bool isScratchable) {
  Write(prizes);
  animator->GetObject().SetActive(prizes.empty());
  animator->SetTrigger(isScratchable ? "Ready" : "Locked");
}

void PrizeTileContainer::SetSelected(bool isSelected, const AvailablePrizesUtils::Prizes& nextPrize) {
  // A trigger left waiting by SetPrize could otherwise still fire after the new one.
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

void SpriteScratchEffect::OnTouchDown(const Touch& touch) {
  if (_locked) _firstTouch = touch;
  if (_locked || _isAutoScratching || fingerId) return;
  _autoScratch.Kill();
  fingerId = touch.finger;
  // Without this the first stroke would run from where the last finger left off.
  _brush.reset();
  inProgress(true);
}

void SpriteScratchEffect::OnLateFrame() {
  if (_firstTouch) AwaitChoice();
  if (_isAutoScratching) return RubTo(scratchObject->GetPlace().WorldPosition());
  if (fingerId) FollowFinger();
}

// A tap chooses, and so does who rubs at once. A finger that only scrolls the store goes further, and means no choice.
void SpriteScratchEffect::AwaitChoice() {
  auto finger = Find(_firstTouch->finger);
  if (IsDown(finger)) return;
  // The way is measured across the tile alone: on a tile 200 wide, 150 sideways still chooses and
  // 200 doesn't. A cancelled or vanished finger chooses nothing, whatever its way.
  auto xOf = [this](const Touch& touch) { return GetPlace().WorldToLocal(touch.world).x; };
  float way = finger ? std::abs(xOf(finger->touch) - xOf(*_firstTouch)) : 0;
  _firstTouch.reset();
  if (finger && finger->phase == TouchPhase::Ended && way < GetPlace().Width()) selected();
}

void SpriteScratchEffect::FollowFinger() {
  auto finger = Find(*fingerId);
  if (IsDown(finger)) {
    RubTo(finger->touch.world);
    if (targetScratchCover->Get<ScratchMask>()->ClearedShare() >= _scratchPercentThreshold) CompleteScratch();
    return;
  }
  // The finger left before enough was cleared. The tile finishes by itself after the delay, 3
  // seconds by default, unless a new touch kills the job.
  fingerId.reset();
  inProgress(false);
  _autoScratch = After(_autoScratchDelay, this, {this, &SpriteScratchEffect::AutoScratch});
}

void SpriteScratchEffect::RubTo(Vec2 world) {
  Vec2 point = targetScratchCover->GetPlace().WorldToLocal(world);
  // With no last point the stroke begins and ends at the same place.
  targetScratchCover->Get<ScratchMask>()->Stroke(_brush.value_or(point), point, _brushSize);
  _brush = point;
}

void SpriteScratchEffect::AutoScratch() {
  // The exchange is reached only when unlocked, so a locked tile is never marked as scratching,
  // and a second call doesn't restart the animation.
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

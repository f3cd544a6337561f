// One tile of the store's bonus card: what it holds, and its cover.
#pragma once

#include "engine/content/Designed.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Job.h"
#include "engine/motion/Tween.h"
#include "engine/widgets/Input.h"
#include "player/prizes/AvailablePrizesUtils.h"

namespace engine {
class Animator;
class Text;
}  // namespace engine

class PrizeTileContainer : public Designed {
 public:
  void SetPrize(const AvailablePrizesUtils::Prizes& prizes, bool isScratchable);  // none: it is still covered
  void SetSelected(bool isSelected,
                   const AvailablePrizesUtils::Prizes& nextPrize);  // the chosen one has it under its cover

 private:
  void Write(const AvailablePrizesUtils::Prizes& prizes);

  Ref<Text> _coinRewardText;
  Ref<Image> _picture;
  Ref<Animator> animator;  // of the cover
  BOOST_DESCRIBE_CLASS(PrizeTileContainer, (Designed), (), (), (_coinRewardText, _picture, animator))
};

// The first touch chooses it, the next ones rub. Left alone, it finishes by itself.
class SpriteScratchEffect : public Designed, public TouchTarget {
 public:
  Action<> selected;
  Action<bool> inProgress;
  Action<> completed;

  void ResetLock();  // and the cover is whole
  void SetSelectedTile() { _locked = false; }
  void AutoScratch();

  bool WantsDrags() const override { return !_locked; }
  void OnTouchDown(const Touch& touch) override;

 protected:
  void OnLateFrame() override;

 private:
  void AwaitChoice();
  void FollowFinger();
  void RubTo(Vec2 world);
  void CompleteScratch();

  Ref<Image> targetScratchCover;
  Ref<Animator> scratchObject;  // carries the brush when it scratches by itself
  float _autoScratchDelay = 3, _brushSize = 40, _scratchPercentThreshold = 0.75f;

  bool _locked = true, _isAutoScratching = false;
  std::optional<Touch> _firstTouch;
  std::optional<int> fingerId;
  std::optional<Vec2> _brush;  // where it was last
  Job _autoScratch;
  Tween _fade;
  BOOST_DESCRIBE_CLASS(SpriteScratchEffect, (Designed), (), (),
                       (targetScratchCover, scratchObject, _autoScratchDelay, _brushSize, _scratchPercentThreshold))
};

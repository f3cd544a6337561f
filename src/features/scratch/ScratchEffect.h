// A cover that is rubbed away, by one finger or by its screen's coin. It lies on the object of the cover's picture.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/drawing/Graphic.h"

class ScratchCardScreen;

class ScratchEffect : public Designed {
 public:
  static constexpr float ScratchedShare = 0.45f;

  Event<> OnTouched;       // by every movement, also beside the cover
  Event<> ScratchStarted;  // once for each card, as is the next
  Event<> OnScratched;

  void SetCover(const Ref<ScratchCardScreen>& owner, const SpritePtr& picture);
  virtual void ResetCard();
  void FadeTo(float alpha);

 protected:
  void OnLateFrame() override;
  void OnDisabled() override { LiftFinger(); }

 private:
  void FollowFinger();
  void LiftFinger();
  void OnScratch(Vec2 world);
  void EffectOnEffect(float share);

  float brushRadius = 60;
  Ref<ScratchCardScreen> _popup;
  std::optional<int> fingerId;
  std::optional<Vec2> erasePosition;  // where the stroke has come to; none between strokes
  bool _startedScratchingFirstTime = false, isManagerNotified = false;
  BOOST_DESCRIBE_CLASS(ScratchEffect, (Designed), (), (), (brushRadius))
};

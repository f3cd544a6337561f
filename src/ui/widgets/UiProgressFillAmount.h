// A progress bar with a marker at its edge and an indicator for each step.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Graphic.h"

namespace Vora::Scripts::General {

class UiProgressFillAmount : public Component {
 public:
  void UpdateProgressBar(float fill);     // 0..1
  void UpdateIndcators(int currentStep);  // those beyond it show; at the last one all stay as they are
  void DoFadeOnState(float alpha, float duration);

 private:
  Ref<FadeGroup> canvasGroup;
  Ref<Image> fillAmountImage;
  Ref<Object> edgeTr;
  float maxEdgeXPos = 100;  // of the marker when the bar is full
  std::vector<Ref<Object>> indicatorsToTurnOn;
  BOOST_DESCRIBE_CLASS(UiProgressFillAmount, (Component), (UpdateProgressBar, UpdateIndcators), (),
                       (canvasGroup, fillAmountImage, edgeTr, maxEdgeXPos, indicatorsToTurnOn))
};

}  // namespace Vora::Scripts::General

using Vora::Scripts::General::UiProgressFillAmount;

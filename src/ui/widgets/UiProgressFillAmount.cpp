/*
 * Moves the fill of a bar smoothly and its edge at once, and switches the indicators by their
 * index; parts that aren't assigned are passed over.
 */
#include "ui/widgets/UiProgressFillAmount.h"

#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"

namespace Vora::Scripts::General {

REGISTER_COMPONENT(UiProgressFillAmount);

void UiProgressFillAmount::UpdateProgressBar(float fill) {
  fill = std::clamp(fill, 0.f, 1.f);
  if (fillAmountImage) Tween::Fill(fillAmountImage, fill, 0.2);
  if (edgeTr) edgeTr->place.SetAnchoredPosition({maxEdgeXPos * fill, edgeTr->place.AnchoredPosition().y});
}

void UiProgressFillAmount::UpdateIndcators(int currentStep) {
  // Of five indicators, step 1 leaves 2 to 4 on, and step 4 returns here. The cast makes an empty
  // list give -1, not a huge unsigned number.
  if (currentStep >= static_cast<int>(indicatorsToTurnOn.size()) - 1) return;
  for (int i = 0; auto& indicator : indicatorsToTurnOn) {
    bool isBeyond = i++ > currentStep;
    if (indicator) indicator->SetActive(isBeyond);
  }
}

void UiProgressFillAmount::DoFadeOnState(float alpha, float duration) {
  if (canvasGroup) Tween::Fade(canvasGroup, alpha, duration);
}

}  // namespace Vora::Scripts::General

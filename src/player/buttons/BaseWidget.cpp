#include "player/buttons/BaseWidget.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(BaseWidget);

// Shown again with its button, it begins with its closed look.
void BaseWidget::OnEnabled() {
  WidgetAnimator = Get<Animator>();
  isWidgetOpen = false;
  closeWidgetJob.Kill();
}

void BaseWidget::openWidget(bool autoCloseWidget) {
  if (isWidgetOpen) return;
  GetObject().SetActive(true);
  isWidgetOpen = true;
  if (!WidgetAnimator) {
    WidgetAnimator = Get<Animator>();
    WidgetAnimator->ResetAllTriggers();
  }
  WidgetAnimator->SetTrigger(OPEN);
  if (!autoCloseWidget) return;
  closeWidgetJob.Kill();
  closeWidgetJob = After(waitTime, this, {this, &BaseWidget::closeWidget});
}

void BaseWidget::closeWidget() {
  if (!std::exchange(isWidgetOpen, false)) return;
  closeWidgetJob.Kill();
  WidgetAnimator->SetTrigger(CLOSE);
}

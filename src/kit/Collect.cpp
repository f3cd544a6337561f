#include "kit/Collect.h"

void SetButtonsInteractable(const std::vector<Ref<Button>>& buttons, bool isInteractable) {
  for (auto& button : buttons)
    if (button) button->SetInteractable(isInteractable);
}

/*
 * Wires a panel's close button: a press first blocks the button, then animates it and calls
 * onClose. It stays blocked until ToggleCloseButtonInteraction(true).
 */
#include "player/buttons/MachinePanel.h"

#include "engine/content/Describe.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(MachinePanel);

void MachinePanel::SetClosePanelButton(Action<> onClose) {
  if (!closeButton) return;
  closeButton->OnPress.AddOnly(this, [this, onClose] {
    ToggleCloseButtonInteraction(false);
    Utils::DoPressAnimation(closeButton);
    onClose();
  });
}

void MachinePanel::ToggleCloseButtonInteraction(bool state) {
  if (closeButton) closeButton->SetInteractable(state);
}

/*
 * Looks at the keyboard in each frame and acts on at most one of its two keys, the digit first,
 * unless a text field has the focus.
 */
#include "shell/devtools/DeveloperBundleController.h"

#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/TextField.h"
#include "ui/PopupManager.h"

REGISTER_COMPONENT(DeveloperBundleController);

void DeveloperBundleController::OnFrame() {
  if (TextField::Focused()) return;  // they are letters there
  if (Input::WasKeyPressed(Key::Digit0))
    PopupManager::removeAllPopupAndCloseCurrent();
  else if (Input::WasKeyPressed(Key::R))
    Resources::ReleaseUnused();
}

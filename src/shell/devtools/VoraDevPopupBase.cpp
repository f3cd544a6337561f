/*
 * Closes a developers' page: a static one is hidden for reuse, any other is destroyed.
 */
#include "shell/devtools/VoraDevPopupBase.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(VoraDevPopupBase);

void VoraDevPopupBase::RegisterToButtons() {
  closeBtn->OnPress.Add(this, &VoraDevPopupBase::OnClickedClose);
}

void VoraDevPopupBase::OnClickedClose() {
  if (isStatic)
    GetObject().SetActive(false);
  else
    GetObject().Destroy();
}

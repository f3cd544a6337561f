/*
 * Ties the four inbox buttons to one sharing hook, which is told the way: email, WhatsApp,
 * Messenger or the share sheet. Making the link is left to that hook.
 */
#include "screens/OldInboxInvite.h"

#include "engine/content/Describe.h"
#include "screens/Neighbours.h"

REGISTER_COMPONENT(OldInboxInvite);

void OldInboxInvite::OnStart() {
  using neighbours::ShareType;
  btn_gmail->OnPress.Add(this, [] { neighbours::shareCouponLink(ShareType::Email); });
  btn_whatsapp->OnPress.Add(this, [] { neighbours::shareCouponLink(ShareType::WhatsApp); });
  btn_messenger->OnPress.Add(this, [] { neighbours::shareCouponLink(ShareType::Messenger); });
  btn_share->OnPress.Add(this, [] { neighbours::shareCouponLink(ShareType::ShareSheet); });
}

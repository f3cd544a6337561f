// The older way to invite friends: a row of buttons in the inbox that share the link.
#pragma once

#include "core/Names.h"
#include "engine/widgets/Widgets.h"

class OldInboxInvite : public Component {
 protected:
  void OnStart() override;

 private:
  Ref<Button> btn_gmail, btn_whatsapp, btn_messenger, btn_share;
  BOOST_DESCRIBE_CLASS(OldInboxInvite, (Component), (), (), (btn_gmail, btn_whatsapp, btn_messenger, btn_share))
};

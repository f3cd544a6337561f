// Asks for the player's consent to the terms and the privacy policy. No advert is shown before a login has brought it.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/widgets/Widgets.h"
#include "ui/PopupBase.h"
#include "ui/widgets/OpenHyperlinks.h"

class PrivacyPolicyController : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;

 private:
  void OnLinkClicked(const std::string& id);
  void OnAccept();
  void Close();

  Ref<Animator> anim, btnAnim;
  Ref<Button> acceptBtn;
  Ref<OpenHyperlinks> descHyper;
  BOOST_DESCRIBE_CLASS(PrivacyPolicyController, (PopupBase), (), (), (anim, btnAnim, acceptBtn, descHyper))
};

// Two direct lines to support, for players who have reached a high VIP rank.
#pragma once

#include "core/BasicCommand.h"
#include "engine/motion/Animator.h"
#include "engine/widgets/Widgets.h"
#include "ui/PopupBase.h"

namespace Vora::PremiumSupport {

class OpenPremiumSupportPopupCommand : public BasicCommand<> {
 public:
  OpenPremiumSupportPopupCommand& WithVIPLevelCheck(bool check);  // only at the very rank that the design names

 protected:
  void InternalExecute() override;

 private:
  bool _shouldCheckTierLevel = false;
};

class PremiumSupportPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 private:
  void OpenLink(const std::string& link);

  Ref<Animator> _animator;
  Ref<Button> _closeButton, _messengerButton, _emailButton;
  std::string _outAnimation;
  BOOST_DESCRIBE_CLASS(PremiumSupportPopup, (PopupBase), (), (),
                       (_animator, _closeButton, _messengerButton, _emailButton, _outAnimation))
};

}  // namespace Vora::PremiumSupport

using Vora::PremiumSupport::OpenPremiumSupportPopupCommand;

// The base of generated pop-ups: one that is not ready after five seconds closes. It also runs as a part of another
// screen, without a request.
#pragma once

#include "ui/PopupBase.h"

namespace DynamicPopups::StructurePopup::Basic {

class PopupBasicStructure : public PopupBase {
 public:
  static constexpr float POPUP_TIME_OUT = 5;
  Event<> OnPopupDestroyed;

  void initPopup(const AnyData& data) override;
  void Close() { DestroyPopup(); }
  bool IsReady() const { return _finishedBindingData; }

 protected:
  void OnRemoved() override;
  void GiveUp();  // it can't be shown. Who has tapped for it is told

  bool _finishedBindingData = false, _isTappedFor = false;
  BOOST_DESCRIBE_CLASS(PopupBasicStructure, (PopupBase), (), (), ())
};

}  // namespace DynamicPopups::StructurePopup::Basic

#include "selling/sales/generator/PopupBasicStructure.h"

namespace DynamicPopups::StructurePopup::Basic {

REGISTER_COMPONENT(PopupBasicStructure);

void PopupBasicStructure::initPopup(const AnyData& data) {
  if (!data) return Close();
  auto closeUnlessReady = [this] {
    if (!_finishedBindingData) Close();
  };
  RunTimeout(POPUP_TIME_OUT, {this, closeUnlessReady});
}

void PopupBasicStructure::OnRemoved() {
  OnPopupDestroyed();
  DialogResponse(true);
}

}  // namespace DynamicPopups::StructurePopup::Basic

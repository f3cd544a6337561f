/*
 * Closes a pop-up that has no data or isn't bound within the time limit, and on removal tells its
 * listeners before it answers the request.
 */
#include "selling/sales/generator/PopupBasicStructure.h"

#include "core/ComesByItself.h"
#include "kit/PlayerWaits.h"
#include "network/ConnectionWarnings.h"

namespace DynamicPopups::StructurePopup::Basic {

REGISTER_COMPONENT(PopupBasicStructure);

void PopupBasicStructure::initPopup(const AnyData& data) {
  if (!data) return Close();
  // Asked at the start and kept, since the answer may have changed when the time limit runs out.
  _isTappedFor = PlayerWaits::DoesAny() && !ComesByItself::Holds();
  auto closeUnlessReady = [this] {
    if (!_finishedBindingData) GiveUp();
  };
  RunTimeout(POPUP_TIME_OUT, {this, closeUnlessReady});
}

void PopupBasicStructure::GiveUp() {
  if (_isTappedFor) http::TellOfLostConnection();
  Close();
}

void PopupBasicStructure::OnRemoved() {
  OnPopupDestroyed();
  DialogResponse(true);
}

}  // namespace DynamicPopups::StructurePopup::Basic

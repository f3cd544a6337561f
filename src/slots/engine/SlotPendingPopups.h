// Holds the pop-ups that a spin has won until its reels and wins have been shown, then hands them to the queue.
#pragma once

#include "core/VoraSingleton.h"
#include "ui/Popup.h"

class SlotPendingPopups : public VoraSingleton<SlotPendingPopups> {
 public:
  // The request for a pop-up of a machine.
  static PopupPtr MakePopup(std::string name, Ref<Object> prefab, SlotsPopupPriority priority, AnyData data = {});

  // Between the hand-over and the next spin, pop-ups go straight to the queue.
  void AddPopup(PopupPtr popup);
  void AddNextPopup(PopupPtr popup);
  void AddAndShowPopup(PopupPtr popup);
  void ShowPopups();
  void RemoveAllSlotPopups();
  int PendingPopupCount() const { return static_cast<int>(_pendingPopups.size()); }

 private:
  std::vector<PopupPtr> _pendingPopups;
  bool _isShowing = false;
};

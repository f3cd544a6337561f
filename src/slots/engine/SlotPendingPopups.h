// Holds the pop-ups that a spin has won until its reels and wins have been shown, then hands them to the queue. Until
// then no other pop-up that happens to close sends the machine on.
#pragma once

#include "core/VoraSingleton.h"
#include "records/ShownScene.h"
#include "ui/Popup.h"

class SlotPendingPopups : public VoraSingleton<SlotPendingPopups>, public IResetable {
 public:
  // The request for a pop-up of a machine.
  static PopupPtr MakePopup(std::string name, Ref<Object> prefab, SlotsPopupPriority priority, AnyData data = {});

  void HoldUntilShown() { _isSpinShown = false; }  // a spin begins
  bool IsSpinShown() const { return _isSpinShown; }

  // Between the hand-over and the next spin, pop-ups go straight to the queue.
  void AddPopup(PopupPtr popup);
  void AddNextPopup(PopupPtr popup);
  void AddAndShowPopup(PopupPtr popup);
  // For what leads out of the machine: the free spins and bonus games that the spin has won are played first.
  void AddLastPopup(PopupPtr popup) { _lastPopups.push_back(std::move(popup)); }
  bool ShowLastPopups();  // true when there are any
  void ShowPopups();      // all is shown; once the queue is empty, the machine goes on
  void RemoveAllSlotPopups();
  void ResetAppLogic() override { RemoveAllSlotPopups(); }  // their packages go with the login
  int PendingPopupCount() const { return static_cast<int>(_pendingPopups.size()); }

 private:
  std::vector<PopupPtr> _pendingPopups, _lastPopups;
  bool _isSpinShown = true;
  Visit _here;
};

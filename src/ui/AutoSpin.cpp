#include "ui/AutoSpin.h"

#include "engine/widgets/StayPressed.h"
#include "records/design/ManagerSettingsUnity.h"
#include "ui/Neighbours.h"
#include "ui/PopupBase.h"
#include "ui/PopupTurns.h"

// A player who has tapped for a page keeps it; but prizes must never hold up the next spin.
bool GoesByItself(const PopupPtr& popup) {
  bool isKept = popup && popup->popupType != PopupType::Prizes && IsTappedFor(popup);
  return neighbours::isAutoSpinning() && !isKept;
}

// Who has begun to use a page keeps it, too, unless it belongs to the machine.
Job LeaveByItself(PopupBase& page, Action<> leave, const std::string& name) {
  if (!GoesByItself(page.PopupData)) return {};
  int seconds =
      objectLogic::ManagerSettingsUnity::Current().AutoSpinTimeout(name.empty() ? Component::ClassNameOf(page) : name);
  return After(seconds, &page, [data = page.PopupData, leave, before = LastPressed()] {
    bool isOfMachine = data && data->PopupManagerType == PopupManagerType::Slots;
    auto pressed = LastPressed();
    if (isOfMachine || !pressed || pressed == before) leave();
  });
}

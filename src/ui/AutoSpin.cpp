#include "ui/AutoSpin.h"

#include "ui/Neighbours.h"
#include "ui/PopupTurns.h"

// A player who has tapped for a page keeps it; but prizes must never hold up the next spin.
bool GoesByItself(const PopupPtr& popup) {
  bool isKept = popup && popup->popupType != PopupType::Prizes && IsTappedFor(popup);
  return neighbours::isAutoSpinning() && !isKept;
}

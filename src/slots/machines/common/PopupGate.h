// Lets a machine act once no pop-up is queued or shown.
//
//   GetObject().GetOrAdd<PopupGate>()->CheckForPopupsPreCallback({this, &SlotGame_1159::Erupt});
#pragma once

#include "core/Names.h"
#include "engine/motion/Routine.h"

class PopupGate : public Component {
 public:
  static bool CheckForPopups();  // true while there are any

  // For what plays where a pop-up would hide it. Others may be queued.
  static bool IsAnyShown();
  static Until NoneShown();
  static Until OnlyOneShown();  // the bonus game that asks is a pop-up itself

  // At once when there are none. An action that still waits is replaced.
  void CheckForPopupsPreCallback(Action<> action);

 private:
  void OnPopupDestroyed();

  Action<> _waiting;
};

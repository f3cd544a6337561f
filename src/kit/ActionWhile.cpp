/*
 * Registers a button action that checks isThere at each press, not at registration.
 */
#include "kit/ActionWhile.h"

#include "screens/ConnectionPopups.h"
#include "services/GameUtils.h"

void SetActionWhile(std::function<bool()> isThere, BtnActionType type, std::function<void()> open) {
  GameUtils::SetAction(type, [=](auto*) { isThere() ? open() : UIlogic::TellOfRefusal(); });
}

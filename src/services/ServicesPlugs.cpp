// Gives the rooms below the services what they ask of them.
#include "services/GameUtils.h"
#include "services/VoraSdkApiKeys.h"
#include "ui/Neighbours.h"

void PlugServices() {
  VoraSdkApiKeys::SetApiKeys();
  neighbours::openGameAction.Plug(
      [](BtnActionType type, const GeneralActionClickData& data) { GameUtils::OpenGameActionByType(type, &data); });
}

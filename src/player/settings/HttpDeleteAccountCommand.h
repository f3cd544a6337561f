// Asks the server to delete the player's account.
#pragma once

#include "network/HttpCommand.h"
#include "records/settings/SettingsRecords.h"

class HttpDeleteAccountCommand : public HttpCommand<objectLogic::DeleteAccountResponse, HttpDeleteAccountCommand> {
 protected:
  std::string EndPoint() const override { return "player/delete_user"; }
};

/*
 * Keeps one flag that says whether the balance has outgrown a 64-bit number, and picks the text to
 * show by it. The flag is read from the wallet when managers arrive and at a new login, and is
 * changed between those by socket pushes. Initialize has to run before any of these can reach the
 * service.
 */
#include "services/BigNumberService.h"

#include "core/StartState.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "network/socketProvidor.h"
#include "records/GameState.h"
#include "records/User.h"

namespace objectLogic {
REGISTER_RECORD(BigNumberDataObjects);
}

namespace Vora::Core::BigNumbers {

void BigNumberService::Initialize() {
  GameState::OnReceivedManagers.AddOnly(this, &BigNumberService::InitializeBigNumber);
  StartState::OnUserReLogin.AddOnly(this, &BigNumberService::InitializeBigNumber);
  socketProvidor::socketDelegate(socketDelegateEnum::WIN_QUINTILLION) = {
      this, &BigNumberService::UpdateQuintillionQualification};
}

bool BigNumberService::IsEnabled() {
  const auto& user = GameState::user;
  return user && user->enableBySwitch && user->enableBySwitch->voraCoinsQuintillion;
}
// Needs both the player's switch and the flag; GetCoinsString goes by the flag alone.
bool BigNumberService::IsQuintillionQualified() {
  return IsEnabled() && Instance()._isQuintillionQualified;
}

void BigNumberService::InitializeBigNumber() {
  const auto& user = GameState::user;
  // Without a user or wallet the amount is 0, which clears the flag. A quintillion count of 98
  // sets it.
  SetQuintillionQualification(user && user->winnings ? user->winnings->voraCoinsQuintillion : std::int64_t(0));
}

// Each failing branch only logs, so a bad push leaves the flag as it was. The socket's error is
// tested first, as data may be null then.
void BigNumberService::UpdateQuintillionQualification(std::shared_ptr<convertableObjects> data,
                                                      std::shared_ptr<objectLogic::SocketAPIerror> error) {
  auto balance = std::dynamic_pointer_cast<BigNumberDataObjects>(data);
  if (error) {
    log::Error("{0}: Error with data from socket {1}, ex -> {2}", "BigNumberService", "WIN_QUINTILLION",
               error->ToString());
  } else if (!balance) {
    log::Error("BigNumberService: The data object is not as expected");
  } else if (balance->error && !balance->error->empty()) {
    log::Error("BigNumberService: Error, ex -> " + *balance->error);
  } else {
    SetQuintillionQualification(balance->voraCoinsQuintillion);
  }
}

std::string BigNumberService::GetCoinsString() const {
  if (!GameState::user || !GameState::user->winnings) return {};
  const auto& winnings = GameState::user->winnings;
  return _isQuintillionQualified ? winnings->voraCoinsStr : ToText(winnings->voraCoins, "N0");
}

}  // namespace Vora::Core::BigNumbers
